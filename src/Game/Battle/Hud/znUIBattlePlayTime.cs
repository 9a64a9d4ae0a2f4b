namespace Wardens.Game;

/// <summary>The clock of a battle. When it has run out, the battle is over.</summary>
public sealed class znUIBattlePlayTime : Widget
{
    /// <summary>Seconds of the battle so far.</summary>
    public float accTime { get; private set; }

    public bool stop { get; private set; }

    public void SetData(znDataInfoStage stage)
    {
    }

    public void Stop(bool stop) => this.stop = stop;

    public void SetClear(bool isClear)
    {
    }

    public void SetTime(bool isEnd)
    {
    }
}
