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

    /// <summary>The span in which the letter lives, in the game's own seconds.</summary>
    public double startTime, endTime;

    /// <summary>True when the letter goes at the end of its time.</summary>
    public bool isRemovePost => startTime < endTime;

    /// <summary>False when it brings less than nothing or more than anybody could count, or names a time that no calendar has.</summary>
    public bool isSound => reward.count >= 0 && reward.count <= (reward.pType == znRewardType.CashProduct ? otherData.gachaBatchMaxCount : int.MaxValue)
        && reward.metaList.TrueForAll(meta => float.IsFinite(meta.value)) && znGameUtil.IsTime(startTime) && znGameUtil.IsTime(endTime);

    /// <summary>Its time has run out.</summary>
    public bool isOver => isRemovePost && endTime < znGameUtil.GetCurrentSeconds();

    /// <summary>How many seconds the letter lives from the moment at which this was set; 0 or less for ever.</summary>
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

    /// <summary>From when on this is no longer needed.</summary>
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
