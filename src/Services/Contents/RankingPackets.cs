using MessagePack;

namespace Wardens.Services;

/// <summary>A row of a ranking.</summary>
[MessagePackObject]
public class RankingDataPacket
{
    [Key(0)] public int rankingType { get; set; }
    [Key(1)] public double score { get; set; }

    /// <summary>The place, from 1, and the same as a percentage of all who took part.</summary>
    [Key(2)] public int ranking { get; set; }
    [Key(3)] public float rankingPer { get; set; }
    [Key(4)] public UserInfoPacket? userInfo { get; set; }
}

/// <summary>One of the best of an earlier season.</summary>
[MessagePackObject]
public class RankerPacket
{
    [Key(0)] public string? _uuid { get; set; }
    [Key(1)] public string? _nick { get; set; }
    [Key(2)] public string? _selfIntroduce { get; set; }
    [Key(3)] public int _portrait_tey { get; set; }
    [Key(4)] public int _portrait_frame_key { get; set; }
    [Key(5)] public int _accountLevel { get; set; }
    [Key(6)] public int _ranking { get; set; }
    [Key(7)] public double _score { get; set; }
}

/// <summary>The season of a contest, in ticks of the server time.</summary>
public interface IContestSeason
{
    int seasonIndex { get; }
    long seasonStartTicks { get; }
    long seasonEndTicks { get; }
    long nextSeasonStartTicks { get; }
    int state { get; }
}

/// <summary>The season of the damage ranking.</summary>
[MessagePackObject]
public class RankingContestDataPacket : IContestSeason
{
    [Key(0)] public int seasonIndex { get; set; }
    [Key(1)] public long seasonStartTicks { get; set; }
    [Key(2)] public long seasonEndTicks { get; set; }
    [Key(3)] public long nextSeasonStartTicks { get; set; }
    [Key(4)] public long stepCheckTicks { get; set; }
    [Key(5)] public int state { get; set; }
    [Key(6)] public int weatherType { get; set; }

    /// <summary>The best of the season before.</summary>
    [Key(7)] public List<RankerPacket>? rankers { get; set; }
}

/// <summary>How the player stands in a contest.</summary>
[MessagePackObject]
public class RankingContestUserPacket
{
    [Key(0)] public string? userUUID { get; set; }
    [Key(1)] public int currentJoinSeason { get; set; }
    [Key(2)] public int prevJoinSeason { get; set; }
    [Key(3)] public double bestScore { get; set; }
    [Key(4)] public double prevBestScore { get; set; }

    /// <summary>The places, from 1; 0 for none.</summary>
    [Key(5)] public int currentRanking { get; set; }
    [Key(6)] public int prevRanking { get; set; }
    [Key(7)] public float currentPer { get; set; }
    [Key(8)] public float prevPer { get; set; }
    [Key(9)] public long totalJoinCount { get; set; }
    [Key(10)] public int dailyJoinCount { get; set; }
    [Key(11)] public long dailyInitTicks { get; set; }
}

/// <summary>The castles of the contest.</summary>
public enum CastleType
{
    eCastletype_none, eCatleType_1, eCatleType_2, eCatleType_3, eCatleType_4, eCatleType_5, eCatleType_6, eCatleType_7, eCatleType_8,
    eCatleType_9, eCatleType_10, eCount
}

/// <summary>What is special about a castle in a season; it chooses the weather.</summary>
public enum CastleProperty
{
    eCastleProperty_none, eCastleProperty_1, eCastleProperty_2, eCastleProperty_3, eCastleProperty_4, eCastleProperty_5, eCastleProperty_6,
    eCastleProperty_7, eCastleProperty_8, eCastleProperty_9, eCastleProperty_10
}

/// <summary>A castle of the contest.</summary>
[MessagePackObject]
public class CastleDataPacket
{
    /// <summary>The account of its master.</summary>
    [Key(0)] public string? ownerUUID { get; set; }
    [Key(1)] public CastleType castleType { get; set; }
    [Key(2)] public int levelSupply { get; set; }
    [Key(3)] public long joinCount { get; set; }
    [Key(4)] public CastleProperty castleProperty { get; set; }
}

/// <summary>The season of the castle contest.</summary>
[MessagePackObject]
public class CastleContestDataPacket : IContestSeason
{
    [Key(0)] public int seasonIndex { get; set; }
    [Key(1)] public long seasonStartTicks { get; set; }
    [Key(2)] public long seasonEndTicks { get; set; }
    [Key(3)] public long nextSeasonStartTicks { get; set; }
    [Key(4)] public long stepCheckTicks { get; set; }
    [Key(5)] public int state { get; set; }
    [Key(6)] public Dictionary<CastleType, CastleDataPacket>? dicCastle { get; set; } = [];

    /// <summary>The best of each castle by their places; the first is its master.</summary>
    [Key(7)] public Dictionary<CastleType, Dictionary<int, UserInfoPacket>?>? dicCastleOwner { get; set; } = [];
}

/// <summary>How the player stands in the castle contest, and for which castle he fights.</summary>
[MessagePackObject]
public class CastleContestUserDataPacket : RankingContestUserPacket
{
    [Key(12)] public int selectCastle { get; set; }
    [Key(13)] public int prevSelectCastle { get; set; }
}
