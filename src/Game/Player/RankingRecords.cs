namespace Wardens.Game;

/// <summary>What the player knows of a ranking's seasons.</summary>
public sealed class znRankingContentInfoParam
{
    public znRankingType type;
    public int key;
    public znRankingInfoParam info = new();

    public void SetData(znRankingContentInfoParam other)
    {
        (type, key) = (other.type, other.key);
        info.SetData(other.info);
    }
}

/// <summary>The season of a ranking that the player saw last.</summary>
public sealed class znRankingInfoParam
{
    public znRankingType type;
    public int key;
    public long startSeason, endSeason;

    /// <summary>True when a season has ended and its reward waits.</summary>
    public bool isReward;

    public int seasonIndex;
    public int bastionMasterStep = 1;
    public bool isFirstReward;

    /// <summary>Damage that was sent to the contest but not confirmed yet, and how many of the player's scores the contest had counted before.</summary>
    public long handedIn, countedBefore;

    public void SetData(znRankingInfoParam other)
    {
        (type, key, startSeason, endSeason) = (other.type, other.key, other.startSeason, other.endSeason);
        (isReward, seasonIndex, bastionMasterStep, isFirstReward) = (other.isReward, other.seasonIndex, other.bastionMasterStep, other.isFirstReward);
    }
}

/// <summary>What the castles owe the player: for his place, and each day for his supplies and their tax.</summary>
public sealed class znBastionMasterUserInfoParam
{
    public long lastUpdateTick, lastUpdateTick_Ranking;
    public znBastionMasteUserInfoItem rankingRewardInfo = new(), supplyRewardInfo = new(), supplyRewardTaxInfo = new();

    public void OnDailyReset()
    {
        lastUpdateTick = znGameUtil.GetServerTime().Ticks;
        supplyRewardInfo.OnReset();
        supplyRewardTaxInfo.OnReset();
    }

    public void Clear()
    {
        supplyRewardInfo.OnReset();
        supplyRewardTaxInfo.OnReset();
        rankingRewardInfo.OnReset();
    }
}

/// <summary>A reward of the castles, which can be taken once a day.</summary>
public sealed class znBastionMasteUserInfoItem
{
    const int Granted = 1, Taken = 2;

    public int state;
    public bool isReward;

    /// <summary>The day of the month on which it was taken last.</summary>
    public int day;

    static int Today => znGameUtil.GetServerTime().Day;

    public void OnReset() => (state, isReward, day) = (0, false, 0);

    public void SetReward(bool isSet) => (state, isReward, day) = (Granted, isSet, isSet ? 0 : day);

    public void GetRewarded() => (state, isReward, day) = (Taken, false, Today);

    public bool IsEnableRewrad() => state == Granted && isReward && day != Today;
}
