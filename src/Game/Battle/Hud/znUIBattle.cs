namespace Wardens.Game;

/// <summary>What stands on the screen during a battle.</summary>
public sealed class znUIBattle : znUIPanel
{
    [Child("BattlePlayTime")] znUIBattlePlayTime _playTime;

    public znUIBattlePlayTime playTime => _playTime;

    /// <summary>What the kind of stage counts; not every kind does.</summary>
    public znUIBattleContentsBase? contentsUI { get; private set; }

    public bool isStop => playTime.stop;

    public override string? Music => null;

    public void StopTime(bool stop) => playTime.Stop(stop);

    /// <summary>The last blow has fallen: the clock stands still.</summary>
    public void SetClear(bool isClear) => playTime.SetClear(isClear);

    /// <summary>The server has counted a second.</summary>
    public void SetTime(bool isEnd) => playTime.SetTime(isEnd);

    protected override void Started()
    {
        if (Player.battleInfo.GetStage() is { } stage) playTime.SetData(stage);
    }
}
