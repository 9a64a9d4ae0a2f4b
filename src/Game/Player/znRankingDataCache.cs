namespace Wardens.Game;

/// <summary>What is known of one ranking, season by season. Season 0 is none.</summary>
public sealed class znRankingDataCache
{
    /// <summary>A list counts as fresh for a minute.</summary>
    const long Fresh = TimeSpan.TicksPerMinute;

    readonly Dictionary<int, List<znRankingScoreData>> _dicRankingTotal = [];
    readonly Dictionary<int, znRankingScoreData> _dicMyRanking = [];
    readonly Dictionary<int, long> _dicRequestTime = [];

    public bool ValidRankingData(int season) =>
        _dicRankingTotal.ContainsKey(season) && _dicRequestTime.GetValueOrDefault(season) + Fresh >= znGameUtil.GetServerTime().Ticks;

    public void SetRequestTime(int season, long ticks) => _dicRequestTime[season] = ticks;

    /// <summary>No list counts as fresh any more.</summary>
    public void ClearRequestTimes() => _dicRequestTime.Clear();

    /// <summary>Forgets a list, to ask for it anew. The player's own record stays until a newer one comes.</summary>
    public void ClearRankingData(int season)
    {
        _dicRankingTotal.Remove(season);
        _dicRequestTime.Remove(season);
    }

    /// <summary>Adds a record, in place of an older one of the same player. Without a game id, only makes sure that there is a list.</summary>
    public void AddRankingData(int season, string gameID, znRankingScoreData? record)
    {
        if (season == 0 || record is null) return;
        if (!_dicRankingTotal.TryGetValue(season, out var list)) _dicRankingTotal[season] = list = [];
        if (gameID.Length == 0) return;
        var index = list.FindIndex(known => known.GameID == gameID);
        if (index < 0) list.Add(record);
        else list[index] = record;
    }

    public void AddMyRankingData(int season, string gameID, znRankingScoreData? record)
    {
        if (season != 0 && record is not null && gameID.Length > 0) _dicMyRanking[season] = record;
    }

    public List<znRankingScoreData>? GetRankingData(int season) => _dicRankingTotal.GetValueOrDefault(season);

    public bool GetMyRankingData(int season, out znRankingScoreData? record) => _dicMyRanking.TryGetValue(season, out record);

    /// <summary>Sorts a list and gives each record its place, the player's own too.</summary>
    public List<znRankingScoreData>? SortData(int season)
    {
        var (list, own) = (GetRankingData(season), _dicMyRanking.GetValueOrDefault(season));
        list?.Sort((one, other) => one.Compare(other));
        for (var i = 0; i < list?.Count; i++)
        {
            list[i].RANKING = i + 1;
            if (own is not null && own.GameID == list[i].GameID) own.RANKING = i + 1;
        }
        return list;
    }

    public znRankingScoreData? GetRankingNo1Data(int season) => SortData(season)?.FirstOrDefault();

    /// <summary>Raises the player's own score; false when it was no better.</summary>
    public bool RefreshMyRankingData(int season, double score)
    {
        if (!GetMyRankingData(season, out var own) || score <= own!.SCORE) return false;
        (own.SCORE, own.LAST_CHANGE_TICKS) = (score, znGameUtil.GetServerTime().Ticks);
        return true;
    }
}
