using System.Globalization;

namespace Wardens.Game;

/// <summary>One player's entry in a ranking. Entries of the rankings that the database keeps are saved in this form.</summary>
public abstract class znRankingScoreData
{
    /// <summary>The last place that is shown without its percentage.</summary>
    public const int MAX_RANKING_COUNT = 100;

    const double RANK_DIGIT = 10000, RANK_TIME_DIGIT = 10000;

    static readonly double END_RANKING_DATE = new DateTime(2222, 12, 31).Ticks;

    /// <summary>The place, from 1; 0 for none.</summary>
    public int RANKING;

    /// <summary>What the ranking is sorted by.</summary>
    public double SCORE;
    public string AccountID = "", GameID = "", Nick = "";
    public int PortraitID, PortraitFrameID;

    /// <summary>Of equal scores the older one is better.</summary>
    public long LAST_CHANGE_TICKS;

    /// <summary>Makes the record of a kind of ranking; none for a kind that has no records.</summary>
    public static znRankingScoreData? Create(znRankingType type)
    {
        switch (type)
        {
            case znRankingType.High_Stage: return new znBattleRankingScore();
            case znRankingType.Main_Power or znRankingType.Leader_Power: return new znRankingScoreSimple();
            case >= znRankingType.Contents_Gold and <= znRankingType.Contents_Skill: return new znRankingContentsScore();
            case znRankingType.Ranking_Damage: return new znRankingScoreDetailA();
            case >= znRankingType.Ranking_BastionMaster and <= znRankingType.Ranking_BastionMaster_3: return new znRankingScoreDetailB();
            default:
                znErrorLog.Print(true, znErrorLog.ERROR_TYPE_PROCESS, $"Enter Here {type}");
                return null;
        }
    }

    public static string GetScore(znRankingScoreData? record) => record is null ? "0" : record.GetScore();

    public static string GetRankNo(znRankingScoreData? record) => record is null ? "-" : record.GetRankNo();

    /// <summary>Turns a value into a score: greater values are better and, among equal ones, the one reached earlier.</summary>
    public static double ConvertRankValue(double value) => ConvertRankValue(value, znGameUtil.GetServerTime());

    /// <summary>The same for a value that was reached at another time.</summary>
    public static double ConvertRankValue(double value, DateTime reached) => value == 0 ? 0
        : Math.Round(value) * RANK_DIGIT + RANK_TIME_DIGIT * (END_RANKING_DATE - reached.Ticks) / END_RANKING_DATE;

    /// <summary>Makes it the record of the signed-in player.</summary>
    public void Init(string accountID, string gameID, string nick)
    {
        (AccountID, GameID) = (accountID, gameID);
        UpdateData(nick);
    }

    /// <summary>Updates the player's name, portrait and frame.</summary>
    public void UpdateData(string nick)
    {
        LAST_CHANGE_TICKS = znGameUtil.GetServerTime().Ticks;
        (Nick, PortraitID, PortraitFrameID) = (nick, Player.portraitId, Player.portraitFrameId);
    }

    /// <summary>Below 0 when this record stands before the other.</summary>
    public int Compare(znRankingScoreData other) =>
        SCORE != other.SCORE ? other.SCORE.CompareTo(SCORE) : LAST_CHANGE_TICKS.CompareTo(other.LAST_CHANGE_TICKS);

    /// <summary>Takes a new result and turns it into a score; false when the old one was better.</summary>
    public abstract bool SetData(ref double score, params ReadOnlySpan<object?> parameters);

    /// <summary>Reads a saved record of the same kind.</summary>
    public znRankingScoreData Parsing(string json) => (znRankingScoreData)SavedJson.Read(json, GetType());

    /// <summary>Takes a row of the contents server; none for the kinds that it does not rank.</summary>
    public virtual znRankingScoreData? Parsing(RankingDataPacket row, znRankingType type)
    {
        Log.Error($"znRankingScoreData Parsing 처리요망! {type}");
        return null;
    }

    public string GetScore() => znGameText.GetDamageString(SCORE);

    public virtual string GetRankNo() => znGameText.GetCommaString(RANKING);

    /// <summary>A place, from the hundred-and-first on with its percentage.</summary>
    internal static string GetRankNo(int rank, string percent) =>
        rank <= MAX_RANKING_COUNT ? znGameText.GetCommaString(rank) : $"{znGameText.GetCommaString(rank)}({percent}%)";
}

/// <summary>The farthest stage of the road.</summary>
public sealed class znBattleRankingScore : znRankingScoreData
{
    public int Index;

    public override bool SetData(ref double score, params ReadOnlySpan<object?> parameters)
    {
        if (parameters is not [znBattleInfoParam battle, ..] || battle.GetStage()?.GetSector(battle.sector) is null || battle.sector < Index) return false;
        Index = battle.sector;
        score = ConvertRankValue(Index * 10);
        return true;
    }
}

/// <summary>A combat power.</summary>
public sealed class znRankingScoreSimple : znRankingScoreData
{
    public float power;

    public override bool SetData(ref double score, params ReadOnlySpan<object?> parameters)
    {
        if (parameters is not [float now, ..] || now < power) return false;
        power = now;
        score = ConvertRankValue(power);
        return true;
    }
}

/// <summary>The farthest step of a dungeon, then its grade, then the count.</summary>
public sealed class znRankingContentsScore : znRankingScoreData
{
    public int index, grade, count, stageKey;

    public static double ConvertContentsScore(int grade, int count, int index) => ConvertRankValue(ValueOf(grade, count, index));

    /// <summary>One number for a result, in which the step counts more than the grade, and the grade more than the count.</summary>
    public static int ValueOf(int grade, int count, int index) => count + grade * 10000 + index * 100000 + 100;

    /// <summary>The parameters are grade, count, step and the key of the stage.</summary>
    public override bool SetData(ref double score, params ReadOnlySpan<object?> parameters)
    {
        var (newGrade, newCount, newIndex) = (Number(parameters, 0), Number(parameters, 1), Number(parameters, 2));
        if ((newIndex, newGrade, newCount).CompareTo((index, grade, count)) < 0) return false;
        (grade, count, index, stageKey) = (newGrade, newCount, newIndex, Number(parameters, 3));
        score = ConvertContentsScore(grade, count, index);
        return true;
    }

    static int Number(ReadOnlySpan<object?> parameters, int place) => place < parameters.Length
        && int.TryParse(Convert.ToString(parameters[place], CultureInfo.InvariantCulture), CultureInfo.InvariantCulture, out var number) ? number : 0;
}

/// <summary>A score of the damage ranking with those who fought for it.</summary>
public class znRankingScoreDetailA : znRankingScoreData
{
    /// <summary>The place in percent of all.</summary>
    public float rankRatio;
    public List<znRankingLeaderInfoParam> leaderList = [];

    public override bool SetData(ref double score, params ReadOnlySpan<object?> parameters)
    {
        leaderList = parameters is [IEnumerable<znRankingLeaderInfoParam> leaders, ..] ? [.. leaders] : [];
        return true;
    }

    public override znRankingScoreData? Parsing(RankingDataPacket row, znRankingType type)
    {
        (RANKING, SCORE, rankRatio, LAST_CHANGE_TICKS) = (row.ranking, row.score, row.rankingPer, znGameUtil.GetServerTime().Ticks);
        var user = row.userInfo ?? new();
        (AccountID, GameID, Nick) = (user.userUUID ?? "", user.gameID ?? "", user.nick ?? "");
        (PortraitID, PortraitFrameID) = (user.portraitID, user.portraitFrameID);
        var deck = user.deckDic?.GetValueOrDefault(type == znRankingType.Ranking_Damage ? 1 : 0) ?? [];
        leaderList = [.. deck.Where(leader => leader.key != 0).Select(leader => new znRankingLeaderInfoParam(leader))];
        return this;
    }

    public override string GetRankNo() => GetRankNo(RANKING, znGameText.GetFloatString(rankRatio));
}

/// <summary>A score of the castle contest with those who fought for it.</summary>
public sealed class znRankingScoreDetailB : znRankingScoreDetailA;

/// <summary>A character of a ranking deck.</summary>
public sealed class znRankingLeaderInfoParam
{
    public int key, reinforce, level;

    public znRankingLeaderInfoParam()
    {
    }

    public znRankingLeaderInfoParam(DeckCharacterPacket packet) => (key, reinforce, level) = (packet.key, packet.reinforce, packet.level);
}

/// <summary>A player's result in a season.</summary>
public sealed record znRankingDataParam(int season, long score, int rankNo, float rankRatio)
{
    public string GetRankNo() => rankNo < 1 ? "-" : znGameText.GetCommaString(rankNo);

    public string GetScore() => znGameText.GetDamageString(score);
}
