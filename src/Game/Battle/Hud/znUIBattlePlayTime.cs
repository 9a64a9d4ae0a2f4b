namespace Wardens.Game;

/// <summary>The clock of a battle: it tells the server each second, and ends the battle when it has run out.</summary>
public sealed class znUIBattlePlayTime : Widget
{
    /// <summary>Seconds before the end at which the player is warned.</summary>
    const int LastSeconds = 10;

    [Child] Text? RemainTime;

    Job _co;
    znDataInfoStage? _stage;
    bool _isClear;

    /// <summary>What it shows for each second that can be left, written ahead.</summary>
    string[] _times = [];

    /// <summary>Seconds of the battle so far.</summary>
    public float accTime { get; private set; }

    /// <summary>Seconds that are left, as the player sees them.</summary>
    public int remainTime { get; private set; }

    /// <summary>It stands still for a while.</summary>
    public bool stop { get; private set; }

    public void SetData(znDataInfoStage stage)
    {
        (_stage, accTime, stop, _isClear) = (stage, 0, false, false);
        _times = [.. Enumerable.Range(0, stage.playTime + 1).Select(static left => znGameText.GetTimeTwoPartShortString(left))];
        _co.Stop();
        _co = Run(C_Time(stage));
    }

    public void Stop(bool stop) => this.stop = stop;

    /// <summary>The last blow has fallen: it stands still for good.</summary>
    public void SetClear(bool isClear)
    {
        _isClear = isClear;
        if (isClear) Finish(false);
    }

    /// <summary>The server has heard of another second.</summary>
    /// <param name="isEnd">It was the last one.</param>
    public void SetTime(bool isEnd)
    {
        if (_stage is null) return;
        remainTime = (int)MathF.Round(_stage.playTime - accTime);
        RemainTime?.Value = _times[Math.Max(0, remainTime)];
        // After a victory there is nothing to warn of.
        if (remainTime <= LastSeconds && znBattleScene.battle?.uiBattle is { } screen) screen.countdown.SetCount(_isClear ? 0 : remainTime);
        if (remainTime > 0 || _isClear && isEnd) return;
        if (_isClear)
        {
            Finish(true);
            return;
        }
        _co.Stop();
        znBattleElapsedTimeSetPacket.Request(_stage.playTime);
        if (znBattleScene.battle is { } battle) battle.BattleEnd(znBattleEndReason.TimeOver);
    }

    void Finish(bool isEnd)
    {
        _co.Stop();
        if (_stage is not null) znBattlePlayTimeUIPacket.Request(accTime, _stage.type, isEnd);
    }

    IEnumerator<Wait> C_Time(znDataInfoStage stage)
    {
        znBattlePlayTimeUIPacket.Request(accTime, stage.type, false);
        while (true)
        {
            while (stop || znBattleScene.battle is not { isBattleActive: true }) yield return Wait.NextFrame;
            znBattlePlayTimeUIPacket.Request(accTime, stage.type, false);
            accTime++;
            yield return Wait.Seconds(1);
        }
    }
}
