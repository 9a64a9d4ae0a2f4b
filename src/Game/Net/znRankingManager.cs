namespace Wardens.Game;

/// <summary>What became of a question about a ranking.</summary>
public enum znRankingRequestResult
{
    /// <summary>No server was asked, because the player has no name yet.</summary>
    Error,

    /// <summary>The callback comes with the answer.</summary>
    Request,

    /// <summary>What is known is fresh enough; the callback has come already.</summary>
    Done,
}

/// <summary>
/// Knows all rankings: nine that the players' games keep in a database, and those that the contents server holds. What was read stays here, and new
/// scores go out from here.
/// </summary>
public sealed partial class znRankingManager : znSingleton<znRankingManager>
{
    /// <summary>The rankings of the database have one season without an end.</summary>
    public const int RANKING_SEASON = 1;

    const string OrderPath = "SCORE";

    static readonly znRankingType[] Own =
    [
        znRankingType.High_Stage, znRankingType.Main_Power, znRankingType.Leader_Power, znRankingType.Contents_Gold, znRankingType.Contents_Exp,
        znRankingType.Contents_Item, znRankingType.Contents_Rune, znRankingType.Contents_Skill, znRankingType.Contents_LavaGolem,
    ];

    readonly Dictionary<znRankingType, znRankingDataCache> _dicRankingData = [];

    /// <summary>Rankings in which the player's own record was looked up, whether he has one or not. Before that, a new score could replace a better one.</summary>
    readonly HashSet<znRankingType> _isOwnKnown = [];

    static znAccountManager Account => znAccountManager.Instance;

    static znRankingDB Database => znFBManager.Instance.ranking;

    /// <summary>Reads all that the lobby and the lists need of the database, with the captains as they are today.</summary>
    public void Init()
    {
        Database.SendCompany(RANKING_SEASON, znGameUtil.GetServerTime(), Captains.Now);
        foreach (var type in Own) GetMyRanking(type, RANKING_SEASON, null);
        foreach (var type in Own) GetTotalRanking(type, RANKING_SEASON, null);
    }

    /// <summary>Asks for the player's own record.</summary>
    public znRankingRequestResult GetMyRanking(znRankingType type, int season, Action? completeCB)
    {
        if (type == znRankingType.None) return znRankingRequestResult.Done;
        if (Account.nickName.Length == 0 || Account.gameID.Length == 0) return znRankingRequestResult.Error;
        if (znGameUtil.IsServerRankingContents(type)) return GetServerRanking(type, season, completeCB);
        Database.GetMyRanking(type, season, Account.gameID, answer => MyUserRankingQuery(type, answer), completeCB);
        return znRankingRequestResult.Request;
    }

    /// <summary>Asks for the list of a ranking, at most once a minute.</summary>
    public znRankingRequestResult GetTotalRanking(znRankingType type, int season, Action? completeCB)
    {
        if (type == znRankingType.None) return znRankingRequestResult.Done;
        if (znGameUtil.IsServerRankingContents(type)) return GetServerRanking(type, season, completeCB);
        if (IsFresh(type, season, completeCB)) return znRankingRequestResult.Done;
        Database.GetTotalRanking(type, season, OrderPath, znRankingScoreData.MAX_RANKING_COUNT, answer => TotalRankingQuery(type, season, answer), completeCB);
        return znRankingRequestResult.Request;
    }

    /// <summary>Asks who is first; the contents server is asked for whole lists only.</summary>
    public znRankingRequestResult GetRankingNo1(znRankingType type, int season, Action? completeCB)
    {
        if (type == znRankingType.None || znGameUtil.IsServerRankingContents(type)) return znRankingRequestResult.Done;
        Database.GetTotalRanking(type, season, OrderPath, 1, answer => TotalRankingQuery(type, season, answer), completeCB);
        return znRankingRequestResult.Request;
    }

    /// <summary>The list as it was read last, the best first.</summary>
    public IReadOnlyList<znRankingScoreData>? GetCompleteRanking(znRankingType type, int season) => _dicRankingData.GetValueOrDefault(type)?.GetRankingData(season);

    public znRankingScoreData? GetCompleteMyRanking(znRankingType type, int season) =>
        _dicRankingData.GetValueOrDefault(type)?.GetMyRankingData(season, out var record) == true ? record : null;

    public znRankingScoreData? GetCompleteRankingNo1(znRankingType type, int season) => _dicRankingData.GetValueOrDefault(type)?.GetRankingNo1Data(season);

    /// <summary>Hands a score in. The rankings of the database take only what beats the player's own record; the contents server keeps the best by itself.</summary>
    /// <param name="completeCB">Called with the contents server's answer.</param>
    /// <param name="error">Runs when none comes, or nothing could be sent.</param>
    /// <param name="parameters">What the record of the ranking is made of.</param>
    public void SendRanking(znRankingType type, double score, Action<PKResRankingScoreUpdate>? completeCB, Action? error, params object?[] parameters)
    {
        if (type == znRankingType.None)
        {
            error?.Invoke();
            return;
        }
        var isServer = znGameUtil.IsServerRankingContents(type);
        if (!isServer && !_isOwnKnown.Contains(type))
        {
            GetMyRanking(type, RANKING_SEASON, () =>
            {
                if (_isOwnKnown.Contains(type)) SendRanking(type, score, completeCB, error, parameters);
            });
            return;
        }
        if (Account.nickName.Length == 0 || Account.gameID.Length == 0)
        {
            // In the rankings of the database this is no error: the next score is submitted anyway.
            if (isServer) Log.Error("A player without a name cannot stand in a ranking");
            error?.Invoke();
            return;
        }
        var record = GetCompleteMyRanking(type, RANKING_SEASON);
        if (record is null)
        {
            record = znRankingScoreData.Create(type);
            record?.Init(Account.accountID, Account.gameID, Account.nickName);
        }
        record?.SetData(ref score, parameters);
        var isBetter = record is not null && score > record.SCORE;
        if (!isBetter && !isServer) return;
        if (isBetter)
        {
            record!.SCORE = score;
            record.UpdateData(Account.nickName);
        }
        if (isServer) znVirtualServerManager.instance.SendRankingScoreUpdate(znGameUtil.ConvertRankingType(type), score, completeCB, error);
        else
        {
            Database.SendRanking(type, RANKING_SEASON, Account.gameID, record);
            InvalidateCache(type);
        }
        CacheOf(type).AddMyRankingData(RANKING_SEASON, Account.gameID, record);
    }

    /// <summary>Marks a list as out of date, after a new score of the player.</summary>
    public void InvalidateCache(znRankingType type) => _dicRankingData.GetValueOrDefault(type)?.ClearRequestTimes();

    /// <summary>Takes the signed-in player out of the rankings of the database. The contents server forgets him with his name.</summary>
    public void RemovePlayer() => Database.Remove(Own, RANKING_SEASON, Account.gameID);

    /// <summary>Takes in a list of the contents server, which tells the last place first.</summary>
    public void TotalRankingQuery(PKResRankerListGet answer)
    {
        var type = znGameUtil.ConvertRankingType(answer.rankingtype);
        var season = RANKING_SEASON;
        if (znGameUtil.IsBastionType(type))
        {
            if (GetBastionContentsData() is not { } castles) return;
            season = castles.seasonIndex;
        }
        var cache = CacheOf(type);
        foreach (var row in Enumerable.Reverse(answer.rankingDataList ?? []))
            if (row.userInfo is { gameID: { } gameID }) cache.AddRankingData(season, gameID, znRankingScoreData.Create(type)?.Parsing(row, type));
        // Without any row, the list is stored as empty.
        if (cache.GetRankingData(season) is null) cache.AddRankingData(season, "", znRankingScoreData.Create(type));
        if (answer.myRankingData is not { score: >= 0, userInfo.gameID: { } own } mine) return;
        cache.AddMyRankingData(season, own, znRankingScoreData.Create(type)?.Parsing(mine, type));
        UpdateRankingContentsUserData(mine, answer.rankingtype);
    }

    /// <summary>Forgets all that belongs to the signed-in player.</summary>
    public void Clear()
    {
        _dicRankingData.Clear();
        _isOwnKnown.Clear();
        ClearContests();
    }

    void MyUserRankingQuery(znRankingType type, Answer<string> answer)
    {
        if (answer.Failed) return;
        _isOwnKnown.Add(type);
        if (answer.Value is null || znRankingScoreData.Create(type)?.Parsing(answer.Value) is not { } record) return;
        var cache = CacheOf(type);
        cache.AddMyRankingData(RANKING_SEASON, Account.gameID, record);
        // The place in the record is as old as the record, so it is worked out again.
        cache.SortData(RANKING_SEASON);
        znAnalyticsManager.Instance.EventDataRank($"{type}", record);
    }

    void TotalRankingQuery(znRankingType type, int season, Answer<IReadOnlyList<Entry>> answer)
    {
        if (answer.Failed || answer.Value is not { Count: > 0 } rows) return;
        var cache = CacheOf(type);
        foreach (var (gameID, json) in rows)
            if (json is not null) cache.AddRankingData(season, gameID, znRankingScoreData.Create(type)?.Parsing(json));
        cache.SortData(season);
    }

    /// <summary>A list of the contents server brings the player's own row along.</summary>
    znRankingRequestResult GetServerRanking(znRankingType type, int season, Action? completeCB)
    {
        if (IsFresh(type, season, completeCB)) return znRankingRequestResult.Done;
        znVirtualServerManager.instance.SendGetRankerList(znGameUtil.ConvertRankingType(type), _ => completeCB?.Invoke());
        return znRankingRequestResult.Request;
    }

    /// <summary>True when a list is young enough to do; else it is forgotten, since a new one comes.</summary>
    bool IsFresh(znRankingType type, int season, Action? completeCB)
    {
        if (!_dicRankingData.TryGetValue(type, out var cache)) return false;
        if (cache.ValidRankingData(season))
        {
            completeCB?.Invoke();
            return true;
        }
        cache.ClearRankingData(season);
        cache.SetRequestTime(season, znGameUtil.GetServerTime().Ticks);
        return false;
    }

    znRankingDataCache CacheOf(znRankingType type)
    {
        if (!_dicRankingData.TryGetValue(type, out var cache)) _dicRankingData[type] = cache = new();
        return cache;
    }
}
