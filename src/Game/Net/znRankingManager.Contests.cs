namespace Wardens.Game;

public sealed partial class znRankingManager
{
    /// <summary>Asks for all castles, and chooses none.</summary>
    const int AllBastionMasterData = 0;

    readonly Dictionary<znRankingType, znRankingContentsDataBase> _dicRankingContentsData = [];
    readonly Dictionary<znRankingType, znRankingContentsUserData> _dicRankingContentsUserData = [];

    /// <summary>The castle contest is known, or the server does not answer.</summary>
    public bool isBastionMasterDataLoginCheck { get; private set; }

    /// <summary>The last look at the castles was answered, and the saved record follows them.</summary>
    public bool isBastionMasterDataUpdated { get; private set; }

    /// <summary>The season of the castles in which the running battle began.</summary>
    public int PlaySeasonIndex { get; set; }

    static znLocalServer Server => znLocalServer.Instance;

    /// <summary>Asks for the castle contest before the player comes into the lobby. Without an answer he comes in all the same.</summary>
    public void LoginRankingDataInfos()
    {
        isBastionMasterDataLoginCheck = false;
        znVirtualServerManager.instance.SendCastleContestEntrance(AllBastionMasterData, _ => isBastionMasterDataLoginCheck = true, () =>
        {
            Log.Warning("The contents server does not answer; the game goes on without contests");
            isBastionMasterDataLoginCheck = true;
        });
    }

    /// <summary>Asks how the damage ranking stands; other kinds have no such answer. What is refused tells nothing new.</summary>
    public void RequestRankingContentsData(znRankingType type, Action completeCB)
    {
        if (type == znRankingType.Ranking_Damage) znVirtualServerManager.instance.SendRankingContestEntrance(reply =>
        {
            if (reply.errorCode == ContentsErrorCode.SUCCESS) Server.Handle(Server.MakeUpForRankingScore);
            completeCB();
        });
    }

    /// <summary>Asks how the castles stand. The callback hears whether the player's own record had to begin anew.</summary>
    public void RequestBastionMasterData(Action<bool> completeCB) =>
        znVirtualServerManager.instance.SendCastleContestEntrance(AllBastionMasterData, reply =>
        {
            isBastionMasterDataUpdated = reply.errorCode == ContentsErrorCode.SUCCESS;
            completeCB(isBastionMasterDataUpdated && EntraceBastionMasterDataAll());
        });

    public bool EntraceBastionMasterDataAll() =>
        GetBastionContentsData() is { } data && Server.Handle(() => Server.EntraceBastionMasterDataCheck(data, GetBastionContentsUserData()));

    /// <summary>Shows what a season has left for the player, wherever he looks at it. Whoever still fights hears of it when he comes back.</summary>
    public void ShowRewards()
    {
        if (znGlobalObject.curScene is not znLobbyScene) return;
        EntraceBastionMasterDataAll();
        Ui.Refill();
    }

    /// <summary>Gives the frame of the masters to whoever is one, and takes it from others.</summary>
    public void CheckBastionMasterFrame() => Server.Handle(() => Server.BastionMasterFrameSet(GetBastionContentsData()));

    /// <summary>Brings the saved record of the castles to the player's screens.</summary>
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

    /// <summary>Whatever a packet says, the castles have one season together.</summary>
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

    /// <summary>A castle by its place among them; the first is 1.</summary>
    public znBastionmasterData? GetBastionContentsData(int castle) => GetBastionContentsData()?.bastionData.ElementAtOrDefault(castle - 1);

    public znBastionmasterData? GetBastionMasterData(string accountID) => GetBastionContentsData()?.GetMasterData(accountID);

    /// <summary>The player's record of the running season; none before he has fought in it.</summary>
    public znRankingContentsUserData? GetCurrentRecord(znRankingType type) =>
        GetRankingContentsUserData(type) is { } record && IsSameSeason(GetRankingContentsData(type), record) ? record : null;

    /// <summary>The player's best score of the running season.</summary>
    public double GetCurrentRankingScroe(znRankingType type) => GetCurrentRecord(type)?.bestScore ?? 0;

    /// <summary>The same at the keeps, where it can be that of a list. Who climbs goes by the steps that were counted, so nobody asks.</summary>
    public double GetCurrentBastionMasterScroe() => GetBastionContentsUserData() is { } record && IsSameSeason(record) ? record.bestScore : 0;

    public int GetCurrentBastionMasterRanking() => GetBastionContentsUserData() is { } record && IsSameSeason(record) ? Math.Max(0, record.currentRanking) : 0;

    public static bool IsSameSeason(znRankingContentsDataBase? data, znRankingContentsUserData? record) => data is not null && record?.currentJoinSeason == data.seasonIndex;

    public bool IsSameSeason(znBastionMasterContentsUserData? record) => IsSameSeason(GetBastionContentsData(), record);

    /// <summary>The player's place in the castle contest of the season just before; 0 without one.</summary>
    public long GetPrevRanking() => GetBastionContentsUserData() is { } record && GetBastionContentsData()?.seasonIndex == record.prevJoinSeason + 1 ? record.prevRanking : 0;

    public int GetPrevBastionPlayIndex() => GetPrevRanking() > 0 ? GetBastionContentsUserData()!.prevPlayBastion : 0;

    /// <summary>The player has not chosen a castle yet.</summary>
    public bool IsEnablePlayBastionMaster() => GetBastionContentsUserData() is { playBastion: 0 };

    /// <summary>The player has chosen a castle for the season that runs.</summary>
    public bool HasCastle => GetBastionContentsUserData() is { playBastion: > 0 } own && IsSameSeason(own);

    public bool IsPlayingBastionMaster() => GetBastionContentsUserData() is { playBastion: not 0 };

    public bool EnableDailyMasterSupply() => GetBastionMasterData(Account.accountID) is not null;

    public void RequestSupplyLevelUp(Action cb) => znVirtualServerManager.instance.SendCastleSupplyLevelUp(_ => cb());

    /// <summary>The contents server has no reset; who asks for one goes on at once.</summary>
    public void RequestBastionMasterReset(znBastionMasterResetPacket.RequestData data, Action cb) => cb();

    void ClearContests()
    {
        _dicRankingContentsData.Clear();
        _dicRankingContentsUserData.Clear();
        isBastionMasterDataLoginCheck = false;
    }

    /// <summary>The first castle shares its kind with the whole contest, whose record knows more.</summary>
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
