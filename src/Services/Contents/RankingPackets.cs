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

/// <summary>Base of the requests about a player's game.</summary>
[MessagePackObject]
public class PKReqGame : PKReqBase
{
    [Key(2)] public string? gameID { get; set; }
}

/// <summary>Base of the replies about a player's game.</summary>
[MessagePackObject]
public class PKResGame : PKResBase
{
    [Key(2)] public string? gameID { get; set; }
}

/// <summary>Base of the requests about a contest.</summary>
[MessagePackObject]
public class PKReqContest : PKReqBase
{
    [Key(2)] public int rankingType { get; set; }
}

/// <summary>Base of the replies and pushes about a contest.</summary>
[MessagePackObject]
public class PKResContest : PKResBase
{
    [Key(2)] public int rankingType { get; set; }
}

/// <summary>Hands a score in, or asks for a ranking.</summary>
[MessagePackObject]
public class znRankingScoreRequest : PKReqGame
{
    [Key(3)] public int rankingType { get; set; }
    [Key(4)] public double score { get; set; }
}

/// <summary>How the player stands after a score.</summary>
[MessagePackObject]
public class PKResRankingScoreUpdate : PKResGame
{
    [Key(3)] public int rankingType { get; set; }
    [Key(4)] public RankingContestUserPacket? rankingContestUserInfo { get; set; } = new();
}

/// <summary>A ranking, the last place first, and the player's own row; a score below 0 means that he has none.</summary>
[MessagePackObject]
public class PKResRankerListGet : PKResGame
{
    [Key(3)] public List<RankingDataPacket>? rankingDataList { get; set; } = [];
    [Key(4)] public RankingDataPacket? myRankingData { get; set; } = new();
    [Key(5)] public int rankingtype { get; set; }
}

/// <summary>Asks for the damage ranking's season.</summary>
[MessagePackObject]
public class PKReqRankingContestEntrance : PKReqContest;

/// <summary>The damage ranking's season and the player's place in it.</summary>
[MessagePackObject]
public class PKResRankingContestEntrance : PKResContest
{
    [Key(3)] public RankingContestDataPacket? rankingContestDataPacket { get; set; } = new();
    [Key(4)] public RankingContestUserPacket? rankingContestUserPacket { get; set; } = new();
}

/// <summary>Tells unasked how the damage ranking's season goes on.</summary>
[MessagePackObject]
public class PKResRankingContestUpdate : PKResContest
{
    [Key(3)] public RankingContestDataPacket? rankingContestDataPacket { get; set; } = new();
}

/// <summary>Tells unasked how the player stands in the damage ranking.</summary>
[MessagePackObject]
public class PKResRankingContestUserUpdate : PKResContest
{
    [Key(3)] public RankingContestUserPacket? rankingContestUserPacket { get; set; } = new();
}

/// <summary>Chooses a castle for the season; castle 0 only asks.</summary>
[MessagePackObject]
public class PKReqCastleContestEntrance : PKReqContest
{
    [Key(3)] public int castleType { get; set; }
}

/// <summary>The castle contest's season and the player's place in it.</summary>
[MessagePackObject]
public class PKResCastleContestEntrance : PKResContest
{
    [Key(3)] public CastleContestDataPacket? castleContestDataPacket { get; set; } = new();
    [Key(4)] public CastleContestUserDataPacket? castleContestUserDataPacket { get; set; } = new();
}

/// <summary>Asks for better supply of the player's castle.</summary>
[MessagePackObject]
public class PKReqCastleSupplyLevelUp : PKReqContest;

/// <summary>The castles after their supply has changed.</summary>
[MessagePackObject]
public class PKResCastleSupplyLevelUp : PKResContest
{
    [Key(3)] public CastleContestDataPacket? castleContestDataPacket { get; set; } = new();
}

/// <summary>Asks for another castle.</summary>
[MessagePackObject]
public class PKReqCastleChange : PKReqContest
{
    [Key(3)] public int chageCastleType { get; set; }
}

/// <summary>How the player stands after a change of castle.</summary>
[MessagePackObject]
public class PKResCastleChange : PKResContest
{
    [Key(3)] public CastleContestUserDataPacket? castleContestUserDataPacket { get; set; } = new();
}

/// <summary>Tells unasked how the castle contest goes on.</summary>
[MessagePackObject]
public class PKResCastleContestUpdate : PKResContest
{
    [Key(3)] public CastleContestDataPacket? castleContestDataPacket { get; set; } = new();
}

/// <summary>Tells unasked how the player stands in the castle contest.</summary>
[MessagePackObject]
public class PKResCastleContestUserUpdate : PKResContest
{
    [Key(3)] public CastleContestUserDataPacket? rankingContestUserPacket { get; set; } = new();
}
