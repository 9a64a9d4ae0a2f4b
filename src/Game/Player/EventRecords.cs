namespace Wardens.Game;

/// <summary>A reward of an event, taken or not.</summary>
public sealed class znEventRewardInfoParam
{
    public int key;
    public bool isGetReward;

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

    public bool IsVailed()
    {
        var now = znGameUtil.GetServerTime().Ticks;
        return startTick <= now && now < endTick;
    }
}
