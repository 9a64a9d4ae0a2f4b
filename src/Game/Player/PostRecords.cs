namespace Wardens.Game;

/// <summary>The player's mail.</summary>
public sealed class znPostInfoWrapper : InfoList<znPostInfoParam>;

/// <summary>A letter with its reward.</summary>
public sealed class znPostInfoParam
{
    public string id = "", title = "", message = "";
    public znPostParam param = new();
    public znRewardInfoParam reward = new();
    public bool isGet;

    /// <summary>Start and end of the letter's time, in the game's own seconds.</summary>
    public double startTime, endTime;

    /// <summary>True when the letter expires.</summary>
    public bool isRemovePost => startTime < endTime;

    /// <summary>False when the reward's amount is negative or too large, or when a time is no valid date.</summary>
    public bool isPlausible => reward.count >= 0 && reward.count <= (reward.pType == znRewardType.CashProduct ? otherData.gachaBatchMaxCount : int.MaxValue)
        && reward.metaList.TrueForAll(meta => float.IsFinite(meta.value)) && znGameUtil.IsTime(startTime) && znGameUtil.IsTime(endTime);

    /// <summary>Its time has run out.</summary>
    public bool isOver => isRemovePost && endTime < znGameUtil.GetCurrentSeconds();

    /// <summary>Seconds until the letter expires, counted from when this is set; 0 or less means never.</summary>
    public double remainTime
    {
        get => endTime - startTime;
        set
        {
            startTime = znGameUtil.GetCurrentSeconds();
            endTime = startTime + value;
        }
    }
}

/// <summary>Where a letter comes from.</summary>
public sealed class znPostParam
{
    public bool isAdminReward, isDaily;
}

/// <summary>The letters of the administrators that this player has had.</summary>
public sealed class znAdminRewardWrapper : InfoList<znAdminRewardInfoParam>;

/// <summary>Keeps a letter of the administrators from being given twice.</summary>
public sealed class znAdminRewardInfoParam
{
    /// <summary>The letter's id, and when it was last given again.</summary>
    public string uid = "", getDate = "";

    /// <summary>The time from which this is no longer needed.</summary>
    public long removeTime;

    public bool isDaily;

    /// <summary>The day of the month on which it was last given.</summary>
    public int day;
}

/// <summary>A letter of the administrators as they wrote it into the database.</summary>
public sealed class znAdminRewardInfo
{
    public string name = "";

    /// <summary>The accounts that get it, separated by commas; empty for all.</summary>
    public string target = "";

    public string vaildData = "", dbRemoveDate = "";
    public int postDays;

    /// <summary>Until when it is given, and when it is deleted.</summary>
    public long period, removeTime;

    public bool daily;

    /// <summary>The hour of the day from which on it is given.</summary>
    public int sendHour;

    public znPostInfoParam rewardInfo = new();
}
