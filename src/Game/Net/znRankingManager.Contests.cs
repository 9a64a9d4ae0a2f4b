namespace Wardens.Game;

public sealed partial class znRankingManager
{
    /// <summary>Asks for all keeps, and chooses none.</summary>
    const int AllBastionMasterData = 0;

    readonly Dictionary<znRankingType, znRankingContentsDataBase> _dicRankingContentsData = [];
    readonly Dictionary<znRankingType, znRankingContentsUserData> _dicRankingContentsUserData = [];

    /// <summary>True once the state of the keep contest is known, or the server has failed to answer.</summary>
    public bool isBastionMasterDataLoginCheck { get; private set; }

    /// <summary>True when the last request for the keeps was answered, so that the saved record is up to date.</summary>
    public bool isBastionMasterDataUpdated { get; private set; }

    /// <summary>The season of the keeps in which the running battle began.</summary>
    public int PlaySeasonIndex { get; set; }

    static znLocalServer Server => znLocalServer.Instance;

    /// <summary>Asks for the keep contest before the player comes into the lobby. Without an answer he comes in all the same.</summary>
    public void LoginRankingDataInfos()
    {
        isBastionMasterDataLoginCheck = false;
        znVirtualServerManager.instance.SendCastleContestEntrance(AllBastionMasterData, _ => isBastionMasterDataLoginCheck = true, () =>
        {
            Log.Warning("The contents server does not answer; the game goes on without contests");
            isBastionMasterDataLoginCheck = true;
        });
    }

    /// <summary>Asks how the damage ranking stands; nothing happens for other kinds. The callback runs even when the request is refused.</summary>
    public void RequestRankingContentsData(znRankingType type, Action completeCB)
    {
        if (type == znRankingType.Ranking_Damage) znVirtualServerManager.instance.SendRankingContestEntrance(reply =>
        {
            if (reply.errorCode == ContentsErrorCode.SUCCESS) Server.Handle(Server.MakeUpForRankingScore);
            completeCB();
        });
    }

    /// <summary>Asks how the keeps stand. The callback gets true when the player's own record had to be reset.</summary>
    public void RequestBastionMasterData(Action<bool> completeCB) =>
        znVirtualServerManager.instance.SendCastleContestEntrance(AllBastionMasterData, reply =>
        {
            isBastionMasterDataUpdated = reply.errorCode == ContentsErrorCode.SUCCESS;
            completeCB(isBastionMasterDataUpdated && EntraceBastionMasterDataAll());
        });

    public bool EntraceBastionMasterDataAll() =>
        GetBastionContentsData() is { } data && Server.Handle(() => Server.EntraceBastionMasterDataCheck(data, GetBastionContentsUserData()));

    /// <summary>Shows on all open screens what a season has left for the player. After a battle he sees it when he returns to the lobby.</summary>
    public void ShowRewards()
    {
        if (znGlobalObject.curScene is not znLobbyScene) return;
        EntraceBastionMasterDataAll();
        Ui.Refill();
    }

    /// <summary>Gives the player the masters' portrait frame if he is one of them, and otherwise takes it away.</summary>
    public void CheckBastionMasterFrame() => Server.Handle(() => Server.BastionMasterFrameSet(GetBastionContentsData()));

    /// <summary>Brings the saved record of the keeps to the player's screens.</summary>
    public void RefreshLocalFBData()
    {
        var key = znDataInfoRankingGroup.GetBastionMasterRankingDataKey();
        if (Server.GetBastionMasterFBData() is { } saved) Player.rankingContentsInfo.Find(info => info.key == key)?.SetData(saved);
    }

    public void UpdateRankingContentsData(RankingContestDataPacket? data, int rankingType)
    {
        if (data is null) return;
        var type = znGameUtil.ConvertRankingType(rankingType);
        if (_dicRankingContentsData.GetValueOrDefault(type) is not znRankingContentsData known) _dicRankingContentsData[type] = known = new();
        known.SetData(data);
        UpdateRankingContents(type);
    }

    public void UpdateRankingContentsUserData(RankingContestUserPacket? record, int rankingType)
    {
        if (record is null) return;
        var type = znGameUtil.ConvertRankingType(rankingType);
        UserData(type).SetData(record);
        UpdateRankingContents(type);
    }

    public void UpdateRankingContentsUserData(RankingDataPacket row, int rankingType)
    {
        var type = znGameUtil.ConvertRankingType(rankingType);
        UserData(type).SetData(row);
        UpdateRankingContents(type);
    }

    /// <summary>All keeps share one season, so they are stored as one contest.</summary>
    public void UpdateBastionMasterContentsData(CastleContestDataPacket? data)
    {
        if (data is null) return;
        if (GetBastionContentsData() is not { } known) _dicRankingContentsData[znRankingType.Ranking_BastionMaster] = known = new();
        known.SetData(data);
    }

    public void UpdateBastionMasterContentsUserData(CastleContestUserDataPacket? data)
    {
        if (data is not null) ((znBastionMasterContentsUserData)UserData(znRankingType.Ranking_BastionMaster)).SetData(data);
    }

    public znRankingContentsData? GetRankingContentsData(znRankingType type) => _dicRankingContentsData.GetValueOrDefault(type) as znRankingContentsData;

    public znRankingContentsUserData? GetRankingContentsUserData(znRankingType type) => _dicRankingContentsUserData.GetValueOrDefault(type);

    public znBastionMasterContentsData? GetBastionContentsData() => _dicRankingContentsData.GetValueOrDefault(znRankingType.Ranking_BastionMaster) as znBastionMasterContentsData;

    public znBastionMasterContentsUserData? GetBastionContentsUserData() =>
        _dicRankingContentsUserData.GetValueOrDefault(znRankingType.Ranking_BastionMaster) as znBastionMasterContentsUserData;

    /// <summary>A keep by its place among them; the first is 1.</summary>
    public znBastionmasterData? GetBastionContentsData(int castle) => GetBastionContentsData()?.bastionData.ElementAtOrDefault(castle - 1);

    public znBastionmasterData? GetBastionMasterData(string accountID) => GetBastionContentsData()?.GetMasterData(accountID);

    /// <summary>The player's record of the running season; none before he has fought in it.</summary>
    public znRankingContentsUserData? GetCurrentRecord(znRankingType type) =>
        GetRankingContentsUserData(type) is { } record && IsSameSeason(GetRankingContentsData(type), record) ? record : null;

    /// <summary>The player's best score of the running season.</summary>
    public double GetCurrentRankingScroe(znRankingType type) => GetCurrentRecord(type)?.bestScore ?? 0;

    /// <summary>The same for the keeps. Not used: the climb goes by the steps that this game has counted.</summary>
    public double GetCurrentBastionMasterScroe() => GetBastionContentsUserData() is { } record && IsSameSeason(record) ? record.bestScore : 0;

    public int GetCurrentBastionMasterRanking() => GetBastionContentsUserData() is { } record && IsSameSeason(record) ? Math.Max(0, record.currentRanking) : 0;

    public static bool IsSameSeason(znRankingContentsDataBase? data, znRankingContentsUserData? record) => data is not null && record?.currentJoinSeason == data.seasonIndex;

    public bool IsSameSeason(znBastionMasterContentsUserData? record) => IsSameSeason(GetBastionContentsData(), record);

    /// <summary>The player's place in the keep contest of the season just before; 0 without one.</summary>
    public long GetPrevRanking() => GetBastionContentsUserData() is { } record && GetBastionContentsData()?.seasonIndex == record.prevJoinSeason + 1 ? record.prevRanking : 0;

    public int GetPrevBastionPlayIndex() => GetPrevRanking() > 0 ? GetBastionContentsUserData()!.prevPlayBastion : 0;

    /// <summary>The player has not chosen a keep yet.</summary>
    public bool IsEnablePlayBastionMaster() => GetBastionContentsUserData() is { playBastion: 0 };

    /// <summary>The player has chosen a keep for the season that runs.</summary>
    public bool HasCastle => GetBastionContentsUserData() is { playBastion: > 0 } own && IsSameSeason(own);

    public bool IsPlayingBastionMaster() => GetBastionContentsUserData() is { playBastion: not 0 };

    public bool EnableDailyMasterSupply() => GetBastionMasterData(Account.accountID) is not null;

    public void RequestSupplyLevelUp(Action cb) => znVirtualServerManager.instance.SendCastleSupplyLevelUp(_ => cb());

    /// <summary>The contents server has no reset, so the callback runs at once.</summary>
    public void RequestBastionMasterReset(znBastionMasterResetPacket.RequestData data, Action cb) => cb();

    void ClearContests()
    {
        _dicRankingContentsData.Clear();
        _dicRankingContentsUserData.Clear();
        isBastionMasterDataLoginCheck = false;
    }

    /// <summary>The first keep has the same type as the whole contest, which needs the larger record.</summary>
    znRankingContentsUserData UserData(znRankingType type)
    {
        if (!_dicRankingContentsUserData.TryGetValue(type, out var record))
            _dicRankingContentsUserData[type] = record = type == znRankingType.Ranking_BastionMaster ? new znBastionMasterContentsUserData() : new znRankingContentsUserData();
        return record;
    }

    /// <summary>Lets the saved records follow the season of a contest.</summary>
    void UpdateRankingContents(znRankingType type)
    {
        var key = All<znDataInfoRankingGroup>().FirstOrDefault(group => group.type == type)?.data?._key ?? 0;
        if (GetRankingContentsData(type) is { } data) Server.Handle(() => Server.UpdateRankingInfo(key, data));
    }
}
