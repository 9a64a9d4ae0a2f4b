namespace Wardens.Game;

/// <summary>The levels of a gacha.</summary>
public sealed class znDataInfoGachaLevelGroup(RowReader r) : znDataInfoBase(r)
{
    public znShopPackageType type { get; } = r.Enum<znShopPackageType>("Type", "GachaLevelGroup Error");
    public string prefab { get; } = r.Layout("Prefab");
    public string banner { get; } = r.Picture("Banner");

    public List<znDataInfoGachaRateInfo> rateInfos { get; } = [];

    public void AddRateInfo(znDataInfoGachaRateInfo level) => rateInfos.Add(level);

    public znDataInfoGachaRateInfo? GetRateInfo(int level) => rateInfos.Find(row => row.level == level);
}

/// <summary>One level of a gacha with the rates of its packages.</summary>
public sealed class znDataInfoGachaRateInfo(RowReader r) : znDataInfoBase(r)
{
    public int groupKey { get; } = r.Key("Group", znDataInfoType.GachaLevelGroup);
    public int level { get; } = r.Int("Level");

    /// <summary>How many draws complete the level.</summary>
    public int exp { get; } = r.Int("Exp");
    public bool isMax { get; } = r.Bool("Max");
    public int rewardKey { get; } = r.Key("Reward", znDataInfoType.RewardGroup);
    public List<float> rateList { get; } = Rates(r);

    public override bool DoSubAfterLoad() =>
        Join<znDataInfoGachaLevelGroup>(groupKey, group => group.AddRateInfo(this), "GachaRateInfo Error");

    static List<float> Rates(RowReader r)
    {
        var rates = r.Floats("Rate{0}", nameof(rateList));
        if (rates.SkipWhile(rate => rate > 0).Any(rate => rate > 0))
            r.WarnContentCheck("a rate of 0 before a positive one gives the later rates to the wrong packages");
        rates.RemoveAll(rate => rate <= 0);
        if (rates.Count == 0) r.Fail("Gacha RateInfo Error");
        return rates;
    }
}

/// <summary>The rewards for the levels of a gacha.</summary>
public sealed class znDataInfoGachaLevelRewardGroup(RowReader r) : znDataInfoBase(r)
{
    public znShopPackageType type { get; } = r.Enum<znShopPackageType>("Type", "GachaLevelRewardGroup Type Error");
    public List<znDataInfoGachaLevelRewardInfo> rewardList { get; } = [];

    public void AddRewardInfo(znDataInfoGachaLevelRewardInfo reward) => rewardList.Add(reward);

    public znDataInfoGachaLevelRewardInfo? GetRewardInfo(int level) => rewardList.Find(row => row.level == level);
}

/// <summary>The reward for reaching one level of a gacha.</summary>
public sealed class znDataInfoGachaLevelRewardInfo(RowReader r) : znDataInfoBase(r)
{
    public int groupKey { get; } = r.Key("Group", znDataInfoType.GachaLevelRewardGroup);
    public int level { get; } = r.Int("Level");
    public int rewardKey { get; } = r.Key("Reward", znDataInfoType.RewardGroup);

    public override bool DoSubAfterLoad() =>
        Join<znDataInfoGachaLevelRewardGroup>(groupKey, group => group.AddRewardInfo(this), "GachaLevelRewardInfo GroupKey Error");
}

/// <summary>The rewards for drawing often from a package in which something is easier to draw for a while.</summary>
public sealed class znDataInfoGachaPickUpRewardGroup(RowReader r) : znDataInfoBase(r)
{
    public int shopPackageKey { get; } = r.Key("ShopPackageKey", znDataInfoType.ShopPackage);
    public List<znDataInfoGachaPickUpRewardInfo> rewardList { get; } = [];

    public void AddRewardInfo(znDataInfoGachaPickUpRewardInfo reward) => rewardList.Add(reward);
}

/// <summary>One of the rewards for drawing often.</summary>
public sealed class znDataInfoGachaPickUpRewardInfo(RowReader r) : znDataInfoBase(r)
{
    /// <summary>The key of the reward group, although the column is named after the shop package.</summary>
    public int packageKey { get; } = r.Key("ShopPackageKey", znDataInfoType.GachaPickUpRewardGroup);

    /// <summary>How many draws it takes.</summary>
    public int value { get; } = r.Int("Value");
    public int reward { get; } = r.Key("Reward", znDataInfoType.Reward);
    public string desc { get; } = r.TextKey("Desc");

    public znDataInfoReward? GetRewardFirst() => Need<znDataInfoReward>(reward);

    public override bool DoSubAfterLoad() =>
        Join<znDataInfoGachaPickUpRewardGroup>(packageKey, group => group.AddRewardInfo(this), "GachaPickUpRewardInfo shopPackage Error");
}
