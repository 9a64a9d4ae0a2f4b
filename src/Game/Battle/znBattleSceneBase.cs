namespace Wardens.Game;

/// <summary>How far a battle has come.</summary>
public enum znBattleState { None, Loading, LoadComplete, Dialog, Play, Pause, End }

/// <summary>What the player can call to his wardens.</summary>
public enum znBattleOrderType { Call, Call_All, Move_Point }

/// <summary>A scene in which there is a fight. Its state alone decides whether the time of the battle goes on.</summary>
public abstract class znBattleSceneBase : znSceneBase
{
    public znBattleState state { get; private set; }

    public znBattleState prevState { get; private set; }

    public bool isStop { get; private set; }

    /// <summary>Sets the pace that the player chose.</summary>
    public virtual void Init() => znGlobalObject.SetGameSpeed(znGameInfo.Instance.isSpeedX2, 0);

    public void SetState(znBattleState next)
    {
        (prevState, state) = (state, next);
        if (next is znBattleState.Dialog or znBattleState.Pause) BattleStop(true);
        else if (next == znBattleState.Play) BattleStop(false);
    }

    /// <summary>Holds the battle, or lets it go on at its pace; who was away for too long starts again at the login.</summary>
    public virtual void BattleStop(bool stop)
    {
        isStop = stop;
        if (stop)
        {
            if (znGlobalObject.pauseTicks < 1) znGlobalObject.pauseTicks = znGameUtil.GetServerTime().Ticks;
            znGlobalObject.TimeSleep(0);
            return;
        }
        if (znGlobalObject.pauseTicks > 0) znGlobalObject.getInstance().CheckPauseReboot();
        znGlobalObject.TimeSleep(znGlobalObject.prevTimeScale);
    }
}
