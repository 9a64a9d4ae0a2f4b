using System.Globalization;

namespace Wardens.Game;

/// <summary>Where a contest stands; one can only play while it runs.</summary>
public enum znRankingState { None, ING, STOP, CALC, END_CALC }

/// <summary>The season of a contest that the contents server holds.</summary>
public abstract class znRankingContentsDataBase
{
    public int seasonIndex { get; private set; }
    public long seasonStartTicks { get; private set; }
    public long seasonEndTicks { get; private set; }
    public long nextSeasonStartTicks { get; private set; }
    public znRankingState state { get; private set; }

    /// <summary>True while the contest runs; else the player is told where it stands.</summary>
    public bool CheckStat()
    {
        if (state == znRankingState.ING) return true;
        RulesHost.Now.Screens.MessageBox(znGameText.GetText($"GT_RankingSeasonState_{state}"));
        return false;
    }

    protected void SetSeason(IContestSeason season)
    {
        (seasonIndex, state) = (season.seasonIndex, (znRankingState)season.state);
        (seasonStartTicks, seasonEndTicks, nextSeasonStartTicks) = (season.seasonStartTicks, season.seasonEndTicks, season.nextSeasonStartTicks);
    }
}

/// <summary>The season of the damage ranking, with the best three of the one before.</summary>
public sealed class znRankingContentsData : znRankingContentsDataBase
{
    const int Shown = 3;

    public int weatherType { get; private set; }
    public List<znRankerData> prevRankerList { get; private set; } = [];

    /// <summary>The running season as the tables number it; 1 while the contest is not known.</summary>
    public static int GetSeason(znRankingContentsData? data, int rankingKey) => Find<znDataInfoRanking>(rankingKey)?.SeasonOf(GetTotalSeason(data))?.index ?? 1;

    public static int GetTotalSeason(znRankingContentsData? data) => data?.seasonIndex ?? 1;

    public static int GetPrevSeason(znRankingContentsData? data) => data?.seasonIndex - 1 ?? 1;

    public void SetData(RankingContestDataPacket packet)
    {
        SetSeason(packet);
        weatherType = packet.weatherType;
        prevRankerList = [.. (packet.rankers ?? []).Take(Shown).Select(ranker => new znRankerData(ranker)).OrderBy(ranker => ranker.ranking)];
    }
}

/// <summary>One of the best of a season.</summary>
public sealed class znRankerData(RankerPacket packet)
{
    public string accountID { get; } = packet._uuid ?? "";
    public string nick { get; } = packet._nick ?? "";
    public string selfIntroduce { get; } = packet._selfIntroduce ?? "";
    public int portraitKey { get; } = packet._portrait_tey;
    public int portraitFrameKey { get; } = packet._portrait_frame_key;
    public int accountLevel { get; } = packet._accountLevel;
    public int ranking { get; } = packet._ranking;
    public double score { get; } = packet._score;

    public static string GetScore(znRankerData? ranker) => ranker is null ? "0" : znGameText.GetDamageString(ranker.score);
}

/// <summary>The season of the castle contest, with its castles in the order of the server.</summary>
public sealed class znBastionMasterContentsData : znRankingContentsDataBase
{
    public List<znBastionmasterData> bastionData { get; private set; } = [];

    public void SetData(CastleContestDataPacket packet)
    {
        SetSeason(packet);
        bastionData = [.. from castle in packet.dicCastle ?? []
                          select new znBastionmasterData(castle.Key, castle.Value, packet.dicCastleOwner?.GetValueOrDefault(castle.Key))];
    }

    /// <summary>The castle that an account is master of.</summary>
    public znBastionmasterData? GetMasterData(string accountID) => bastionData.Find(castle => castle.accountID == accountID);
}

/// <summary>A castle of the contest with its master and its best fighters by their places.</summary>
public sealed class znBastionmasterData(CastleType key, CastleDataPacket? castle, Dictionary<int, UserInfoPacket>? rankers)
{
    public int bastionKey { get; } = (int)key;
    public string accountID { get; } = castle?.ownerUUID ?? "";
    public CastleType castleType { get; } = castle?.castleType ?? CastleType.eCastletype_none;
    public int levelSupply { get; } = castle?.levelSupply ?? 1;
    public long userCount { get; } = castle?.joinCount ?? 0;
    public CastleProperty castleProperty { get; } = castle?.castleProperty ?? CastleProperty.eCastleProperty_none;
    public Dictionary<int, znBastionmasterInnerRankerData> rankerDic { get; } = (rankers ?? []).ToDictionary(ranker => ranker.Key,
        ranker => new znBastionmasterInnerRankerData(ranker.Value.portraitID, ranker.Value.portraitFrameID, ranker.Value.nick ?? ""));
}

/// <summary>Portrait, frame and name of one of a keep's best fighters.</summary>
public sealed record znBastionmasterInnerRankerData(int portraitID, int portraitFrame, string nickName);

/// <summary>How the player stands in a contest.</summary>
public class znRankingContentsUserData
{
    public string userUUID { get; private set; } = "";
    public int currentJoinSeason { get; private set; }
    public int prevJoinSeason { get; private set; }
    public double bestScore { get; private set; }
    public double prevBestScore { get; private set; }

    /// <summary>Places, counted from 1, and the same as a percentage of all players.</summary>
    public int currentRanking { get; private set; }
    public int prevRanking { get; private set; }
    public float currentPer { get; private set; }
    public float prevPer { get; private set; }
    public long totalJoinCount { get; private set; }
    public int dailyJoinCount { get; private set; }
    public long dailyInitTicks { get; private set; }

    /// <summary>Who fought for the player in this season and in the one before.</summary>
    public List<znRankingLeaderInfoParam> currentPlayLeaderList { get; } = [];
    public List<znRankingLeaderInfoParam> prevPlayLeaderList { get; } = [];

    public static string GetScore(znRankingContentsUserData? data) => data is null ? "0" : znGameText.GetDamageString(data.bestScore);

    public static string GetPrevScore(znRankingContentsUserData? data) => data is null ? "0" : znGameText.GetDamageString(data.prevBestScore);

    public static string GetRankNo(znRankingContentsUserData? data) => data is null or { currentRanking: < 1 } ? "-"
        : znRankingScoreData.GetRankNo(data.currentRanking, data.currentPer.ToString("F2", CultureInfo.InvariantCulture));

    public static string GetPrevRankNo(znRankingContentsUserData? data) =>
        data is null ? "-" : znRankingScoreData.GetRankNo(data.prevRanking, data.prevPer.ToString("F2", CultureInfo.InvariantCulture));

    /// <summary>The season to show; the seasons of the tables come round again and again.</summary>
    public static int GetSeason(znRankingContentsUserData? data)
    {
        var count = znDataInfoManager.Instance.GetDataCount(znDataInfoType.RankingSeason);
        return data is null ? 1 : (count == 0 ? data.currentJoinSeason : data.currentJoinSeason % count) + 1;
    }

    public static int GetTotalSeason(znRankingContentsUserData? data) => data?.currentJoinSeason ?? 1;

    public void SetData(RankingContestUserPacket packet)
    {
        userUUID = packet.userUUID ?? "";
        (currentJoinSeason, prevJoinSeason, bestScore, prevBestScore) = (packet.currentJoinSeason, packet.prevJoinSeason, packet.bestScore, packet.prevBestScore);
        (currentRanking, prevRanking, currentPer, prevPer) = (packet.currentRanking, packet.prevRanking, packet.currentPer, packet.prevPer);
        (totalJoinCount, dailyJoinCount, dailyInitTicks) = (packet.totalJoinCount, packet.dailyJoinCount, packet.dailyInitTicks);
    }

    /// <summary>Takes the score and the place from the player's row of the ranking.</summary>
    public void SetData(RankingDataPacket row) =>
        (userUUID, bestScore, currentRanking, currentPer) = (row.userInfo?.userUUID ?? "", row.score, row.ranking, row.rankingPer);
}

/// <summary>How the player stands in the castle contest.</summary>
public sealed class znBastionMasterContentsUserData : znRankingContentsUserData
{
    /// <summary>The keeps that the player fights for in this season, and in the one before.</summary>
    public int playBastion { get; private set; }
    public int prevPlayBastion { get; private set; }

    /// <summary>The last step that the contest has counted. The best score may come from a ranking list instead, where it also holds the time.</summary>
    public double countedStep { get; private set; }

    public void SetData(CastleContestUserDataPacket packet)
    {
        base.SetData(packet);
        (playBastion, prevPlayBastion, countedStep) = (packet.selectCastle, packet.prevSelectCastle, packet.bestScore);
    }
}
