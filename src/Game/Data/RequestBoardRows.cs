namespace Wardens.Game;

/// <summary>What a request of one rank (its key) is made of.</summary>
public sealed class znDataInfoRequestGroup(RowReader r) : znDataInfoBase(r)
{
    public List<znDataInfoRequest> requestDataList { get; } = [];
    public List<znDataInfoRequestName> requestNameDataList { get; } = [];
    public List<znDataInfoRequestReward> requestRewardDataList { get; } = [];

    public void AddRequestData(znDataInfoRequest request) => requestDataList.Add(request);

    public void AddRequestNameData(znDataInfoRequestName name) => requestNameDataList.Add(name);

    public void AddRequestRewardData(znDataInfoRequestReward reward) => requestRewardDataList.Add(reward);
}

/// <summary>Which wardens a request asks for, and how long it takes. Values with a minimum and a maximum are drawn, both included.</summary>
public sealed class znDataInfoRequest(RowReader r) : znDataInfoBase(r)
{
    public int rank { get; } = r.Key("Rank", znDataInfoType.RequestGroup);
    public int minute { get; } = r.Int("Minute");
    public int minLeaderLevel { get; } = r.Int("MinLeaderLevel");
    public int maxLeaderLevel { get; } = r.Int("MaxLeaderLevel");

    /// <summary>The required level is a multiple of this; below 1 it can be any level.</summary>
    public int leaderLevelRange { get; } = r.Int("LeaderLevelRange");
    public int minLeaderCount { get; } = r.Int("MinLeaderCount");
    public int maxLeaderCount { get; } = r.Int("MaxLeaderCount");
    public int minLeaderClass { get; } = r.Int("MinLeaderClass");
    public int maxLeaderClass { get; } = r.Int("MaxLeaderClass");
    public int minClassKind { get; } = r.Int("MinClassKind");
    public int maxClassKind { get; } = r.Int("MaxClassKind");
    public int minLeaderAttr { get; } = r.Int("MinLeaderAttr");
    public int maxLeaderAttr { get; } = r.Int("MaxLeaderAttr");
    public int minAttrKind { get; } = r.Int("MinAttrKind");
    public int maxAttrKind { get; } = r.Int("MaxAttrKind");
    public int minLeaderReinforce { get; } = r.Int("MinLeaderReinforce");
    public int maxLeaderReinforce { get; } = r.Int("MaxLeaderReinforce");
    public int clearExp { get; } = r.Int("ClearExp");

    public override bool DoAfterLoad() =>
        Join<znDataInfoRequestGroup>(rank, group => group.AddRequestData(this), "RequestData RequestGroup key 비정상! {0}");
}

/// <summary>A name for requests of a rank.</summary>
public sealed class znDataInfoRequestName(RowReader r) : znDataInfoBase(r)
{
    public int rank { get; } = r.Key("Rank", znDataInfoType.RequestGroup);

    public override bool DoAfterLoad() =>
        Join<znDataInfoRequestGroup>(rank, group => group.AddRequestNameData(this), "RequestNameData RequestGroup key 비정상! {0}");
}

/// <summary>A reward for requests of a rank.</summary>
public sealed class znDataInfoRequestReward(RowReader r) : znDataInfoBase(r)
{
    public int rank { get; } = r.Key("Rank", znDataInfoType.RequestGroup);
    public int rewardKey { get; } = r.Key("RewardKey", znDataInfoType.RewardGroup);

    public override bool DoAfterLoad() =>
        Join<znDataInfoRequestGroup>(rank, group => group.AddRequestRewardData(this), "RequestRewardData RequestGroup key 비정상! {0}");
}

/// <summary>What the request board offers at a level (its key).</summary>
public sealed class znDataInfoRequestLevel(RowReader r) : znDataInfoBase(r)
{
    public int requestCount { get; } = r.Int("RequestCount");

    /// <summary>The experience at which the next level begins, and that at which this one did.</summary>
    public int levelUpNeedExp { get; } = r.Int("LevelUpNeedExp");
    public int prevNeedExp { get; } = r.Int("PrevNeedExp");

    /// <summary>The weights of the ranks, from rank 1.</summary>
    public List<float> rankRateList { get; } = ParsingRate(r);

    public float totalRate => rankRateList.Sum();

    static List<float> ParsingRate(RowReader r)
    {
        var rates = r.Floats("RankRate{0}", nameof(rankRateList));
        if (rates.Count == 0) r.Fail("RequestLevelData Rate 비정상! 키 {0}");
        return rates;
    }
}
