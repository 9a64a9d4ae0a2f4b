namespace Wardens.Game;

/// <summary>A reward of an event, taken or not.</summary>
public sealed class znEventRewardInfoParam
{
    public int key;
    public bool isGetReward;

    public int pKey { get => key; set => key = value; }
    public bool pIsGetReward { get => isGetReward; set => isGetReward = value; }

    public void Clear() => isGetReward = false;
}

/// <summary>What all records of events share, saved ones and copies.</summary>
public abstract class znEventInfoBaseParm
{
    public int key;

    /// <summary>The last reward of the whole event was taken.</summary>
    public bool isGetReward;

    public long startTick, endTick;
    public List<znEventRewardInfoParam> rewardList = [];

    public int pKey { get => key; set => key = value; }
    public bool pIsGetReward { get => isGetReward; set => isGetReward = value; }
    public long pStartTick { get => startTick; set => startTick = value; }
    public long pEndTick { get => endTick; set => endTick = value; }

    public bool IsVailed()
    {
        var now = znGameUtil.GetServerTime().Ticks;
        return startTick <= now && now < endTick;
    }
}

/// <summary>The saved events, by what they count.</summary>
public sealed partial class znEventInfoParamWrapper
{
    public List<znEventInfoParam_Server> eventList = [];
    public List<znEventInfoParam_Server_2> eventList_2 = [];
    public List<znEventInfoParam_Server_3> eventList_3 = [];
}

/// <summary>An event that follows one quest.</summary>
public partial class znEventInfoParam_Server : znEventInfoBaseParm
{
    public znQuestInfoParam_Server _questInfo = new();
}

/// <summary>An event with new quests on each day.</summary>
public sealed partial class znEventInfoParam_Server_2 : znEventInfoParam_Server
{
    public List<znQuestInfoParams_Server> questInfosList = [];

    /// <summary>The midnight before the event began for this player.</summary>
    public long createTick;

    public long pCreateTick { get => createTick; set => createTick = value; }
}

/// <summary>The quests of one day of an event.</summary>
public sealed partial class znQuestInfoParams_Server
{
    public int day;
    public List<znQuestInfoParam_Server> _questInfoList = [];
}

/// <summary>An event without quests: a shop, a roulette, a lottery or a game of timing.</summary>
public sealed partial class znEventInfoParam_Server_3 : znEventInfoBaseParm
{
    /// <summary>When the roulette was last spun; 0 for never.</summary>
    public long actionTick;

    public int tokenCount, pointValue;

    /// <summary>The rewards that lie on the board of the lottery.</summary>
    public List<znEventRewardInfoParam> LotteryrewardList = [];

    public long pActionTick { get => actionTick; set => actionTick = value; }
    public int pTokenCount { get => tokenCount; set => tokenCount = value; }
    public int pPointValue { get => pointValue; set => pointValue = value; }
}
