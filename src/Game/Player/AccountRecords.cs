namespace Wardens.Game;

/// <summary>The buffs that the player can switch on for a while.</summary>
public sealed class znAccountBuffInfoWrapper : InfoList<znAccountBuffInfoParam>;

/// <summary>A buff for the whole account, with the charges that are left today.</summary>
public sealed class znAccountBuffInfoParam
{
    public int index, level, count;
    public bool isBuyPlus;
}

/// <summary>The wardens of the player's profile, and the one that is its head.</summary>
public sealed class znAccountProfileLeaderListWrapper : InfoList<int>
{
    public int HeadKey;
}

/// <summary>The tutorials that are done.</summary>
public sealed class znTutorialDoneInfoWrapper : InfoList<znTutorialDoneInfoInfoParam>;

/// <summary>A tutorial that is done.</summary>
public sealed class znTutorialDoneInfoInfoParam
{
    public int type;
}

/// <summary>When time rewards were taken, and how many were bought since the last reset.</summary>
public sealed class znTimeRewardWrapper
{
    public int buyCount;

    /// <summary>When the reward was last taken; the second time is earlier by the seconds that were not paid.</summary>
    public long timeRewardTakeitTime, timeRewardTakeitTime2;

    /// <summary>True when the first one, which is free, has been used.</summary>
    public bool firstBuyFree;

    public void CountReset() => buyCount = 0;

    /// <summary>Sets times that lie in the future to now. True when there were any.</summary>
    public bool PullBack(long now)
    {
        if (timeRewardTakeitTime <= now && timeRewardTakeitTime2 <= now) return false;
        (timeRewardTakeitTime, timeRewardTakeitTime2) = (Math.Min(timeRewardTakeitTime, now), Math.Min(timeRewardTakeitTime2, now));
        return true;
    }
}

/// <summary>A reset that is due.</summary>
public sealed class znTimerInfoParam
{
    public znE_TIMER_TYPE type;
    public double remainTime;
}
