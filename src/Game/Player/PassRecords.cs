namespace Wardens.Game;

/// <summary>A week of the attendance pass. Days count from 1; a reward day of 0 means that none was taken.</summary>
public sealed class znAttendPassInfoParam
{
    /// <summary>The midnight at which the week is over; 0 when none has begun.</summary>
    public long expireTick;

    public int day, rewardDay, specialRewardDay;
    public bool isBuySpecial;
    public int buyCount;

    public bool AvailableNormalReward() => rewardDay < day;

    public bool AvailableSpecialReward() => isBuySpecial && specialRewardDay < day;

    public bool AvailableReward() => AvailableNormalReward() || AvailableSpecialReward();

    public bool AvailableNormalReward(int day) => rewardDay < day && this.day >= day;

    public bool AvailableSpecialReward(int day) => isBuySpecial && specialRewardDay < day && this.day >= day;

    public bool IsGetReward(int day) => rewardDay >= day;

    public bool IsGetSpecialReward(int day) => specialRewardDay >= day;
}

/// <summary>The common passes.</summary>
public sealed class znCommonPassWrapper : InfoList<znCommonPassInfoParam>
{
    public znCommonPassInfoParam? GetInfo(int key) => infoList.Find(info => info.key == key);

    public znCommonPassInfoParam? GetInfo(znDataInfoCommonPassGroup data) => GetInfo(data._key);
}

/// <summary>A common pass with the last steps that were taken; 0 means none.</summary>
public sealed class znCommonPassInfoParam
{
    public int key;
    public bool isBuySpecial;
    public int normalRewardIndex, specialRewardIndex;

    public bool IsAvailableNormalReward(znDataInfoCommonPassRewardInfo reward, int questValue) =>
        questValue >= reward.value && !IsGetNormalReward(reward.index);

    public bool IsAvailableSpecialReward(znDataInfoCommonPassRewardInfo reward, int questValue) =>
        isBuySpecial && questValue >= reward.value && !IsGetSpecialReward(reward.index);

    public bool IsAvailableReward(znDataInfoCommonPassRewardInfo reward, int questValue) =>
        IsAvailableNormalReward(reward, questValue) || IsAvailableSpecialReward(reward, questValue);

    public bool IsGetNormalReward(int index) => normalRewardIndex >= index;

    public bool IsGetSpecialReward(int index) => isBuySpecial && specialRewardIndex >= index;
}

/// <summary>The battle passes of the seasons that run.</summary>
public sealed class znBattlePassInfoWrapper : InfoList<znBattlePassInfoParam>;

/// <summary>The battle pass of a season with the rewards that were taken.</summary>
public sealed class znBattlePassInfoParam
{
    public int seasonKey;

    /// <summary>How often the season has come back: 0 in its first year.</summary>
    public int returns;

    public List<int> normalRewardList = [], specialRewardList = [], premiumRewardList = [];
    public bool buyPremium, buySpecial;

    /// <summary>The points of this season, kept while another one runs.</summary>
    public double points;
}

/// <summary>A pass that is on sale for one day, and pays on three days.</summary>
public sealed class znThreeDayPassWrapper
{
    public long expireBuyChanceTick;
    public bool isBuy;
    public int day, rewardDay;

    /// <summary>True when the pass was not bought in time.</summary>
    public bool IsEndBuyChance() => znGameUtil.GetServerTime().Ticks >= expireBuyChanceTick && !isBuy;
}
