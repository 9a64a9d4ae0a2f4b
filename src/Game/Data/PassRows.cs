namespace Wardens.Game;

/// <summary>A season of the battle pass.</summary>
public sealed class znDataInfoPassRewardSeason(RowReader r) : znDataInfoBase(r)
{
    readonly Term _term = new(r, r.Start("StartTime"), r.End("EndTime"));

    public DateTime startTime => _term.Start;
    public DateTime endTime => _term.End;
    public int returns => _term.Returns;

    /// <summary>The points for one level.</summary>
    public int levelupCost { get; } = r.Int("LevelupCost");
    public string passIcon { get; } = r.Picture("PassIcon");
    public int premiumShopKey { get; } = r.Key("PremiumShopKey", znDataInfoType.Shop);
    public int specialShopKey { get; } = r.Key("SpecialShopKey", znDataInfoType.Shop);
    public znE_GOODS_TYPE pointType { get; } = r.Enum<znE_GOODS_TYPE>("PointType", "RewardData key{0} Type 비정상 {1}");

    public List<znDataInfoPassReward> rewardList { get; } = [];

    public void AddRewardData(znDataInfoPassReward reward) => rewardList.Add(reward);

    /// <summary>A season still runs at the moment of its end.</summary>
    public bool IsActive() => IsNow(startTime, endTime, true);
}

/// <summary>The rewards of one level of the battle pass.</summary>
public sealed class znDataInfoPassReward(RowReader r) : znDataInfoBase(r)
{
    public int seasonKey { get; } = r.Key("SeasonKey", znDataInfoType.PassRewardSeason);
    public int normalRewardKey { get; } = r.Key("NormalReward", znDataInfoType.RewardGroup);
    public int specialRewardKey { get; } = r.Key("SpecialReward", znDataInfoType.RewardGroup);
    public int premiumRewardKey { get; } = r.Key("PremiumReward", znDataInfoType.RewardGroup);

    /// <summary>The level at which the rewards can be taken.</summary>
    public int needValue { get; } = r.Int("NeedValue");

    public override bool DoAfterLoad() =>
        Join<znDataInfoPassRewardSeason>(seasonKey, season => season.AddRewardData(this), "PassReward {0}: there is no season {1}");
}

/// <summary>The rewards of one day of the attendance pass.</summary>
public sealed class znDataInfoAttendPassReward(RowReader r) : znDataInfoBase(r)
{
    public int day { get; } = r.Int("Day");
    public int rewardKey { get; } = r.Key("Reward", znDataInfoType.RewardGroup);
    public int specialRewardKey { get; } = r.Key("Special_Reward", znDataInfoType.RewardGroup);
}

/// <summary>A pass that follows the progress of one quest.</summary>
public sealed class znDataInfoCommonPassGroup(RowReader r) : znDataInfoBase(r)
{
    public int index { get; } = r.Int("Index");
    public int shopKey { get; } = r.Key("Shop_Key", znDataInfoType.Shop);
    public DateTime startTime { get; } = r.Start("StartTime");
    public DateTime endTime { get; } = r.End("EndTime");
    public int questKey { get; } = r.Key("Quest_Key", znDataInfoType.CommonPassQuest);

    public List<znDataInfoCommonPassRewardInfo> rewardList { get; } = [];

    public bool isValid => IsNow(startTime, endTime);

    /// <summary>Appends the passes that are on now, and sorts the whole list.</summary>
    public static void GetValidPassGroup(List<znDataInfoCommonPassGroup> result)
    {
        result.AddRange(All<znDataInfoCommonPassGroup>().Where(row => row.isValid));
        result.Sort((a, b) => (a.index, a._key).CompareTo((b.index, b._key)));
    }

    public void AddRewardData(znDataInfoCommonPassRewardInfo reward) => rewardList.Add(reward);

    public override bool DoSubAfterLoad()
    {
        rewardList.Sort((a, b) => (a.index, a._key).CompareTo((b.index, b._key)));
        return true;
    }
}

/// <summary>One step of a common pass, reached at a value of its quest.</summary>
public sealed class znDataInfoCommonPassRewardInfo(RowReader r) : znDataInfoBase(r)
{
    public int groupKey { get; } = r.Key("Group", znDataInfoType.CommonPassGroup);
    public int index { get; } = r.Int("Index");
    public int value { get; } = r.Int("Value");
    public int normalReward { get; } = r.Key("Normal", znDataInfoType.RewardGroup);
    public int specialReward { get; } = r.Key("Special", znDataInfoType.RewardGroup);

    public override bool DoAfterLoad() =>
        Join<znDataInfoCommonPassGroup>(groupKey, group => group.AddRewardData(this), LoadError("CommonPassRewardInfo GroupData Error"));
}
