namespace Wardens.Game;

/// <summary>Battle passes of the running seasons. Those of other seasons rest with their points, so that a clock that is wrong for an evening costs no pass.</summary>
public sealed class znDB_BattlePass : znDB_GameBase
{
    /// <summary>The number of the newest season that the player has seen.</summary>
    public int passSeason;

    public znBattlePassInfoWrapper battlePassInfo = new();

    /// <summary>The number of the newest season that runs.</summary>
    int currSeason;

    /// <summary>The seasons whose quests are still to begin.</summary>
    readonly List<int> _seasonsToBegin = [];

    public override void LoadPostProcess()
    {
        var seasons = All<znDataInfoPassRewardSeason>().Where(row => row.IsActive()).ToList();
        currSeason = seasons.Select(GetSaveKey).DefaultIfEmpty(passSeason).Max();
        var before = battlePassInfo.infoList.ToList();
        foreach (var pass in before)
            if (PointsOf(pass) is { } type && !seasons.Exists(row => GetSaveKey(row) == GetSaveKey(pass))) pass.points = Server.db_account.goodsInfo.GetGoods(type);
        Follow(nameof(battlePassInfo), battlePassInfo.infoList, GetSaveKey, seasons, GetSaveKey, row =>
        {
            _seasonsToBegin.Add(row._key);
            return new() { seasonKey = row._key, returns = row.returns };
        });
        // The points of an earlier season are worth nothing in the next.
        foreach (var pass in battlePassInfo.infoList.Except(before))
            if (PointsOf(pass) is { } type) Server.ResetGoods(type, pass.points);
    }

    public override void LoadPostProcessAffter()
    {
        foreach (var season in _seasonsToBegin)
            foreach (var group in (ReadOnlySpan<znE_QUEST_GROUP_TYPE>)[znE_QUEST_GROUP_TYPE.Pass_Weekly, znE_QUEST_GROUP_TYPE.Pass_Achieve])
                Server.QuestResetProcess(group, season);
        _seasonsToBegin.Clear();
        if (!CheckSeason()) SavePassSeason();
    }

    /// <summary>A new season begins before its first day is counted.</summary>
    public override void OnResetDaily()
    {
        LoadPostProcess();
        LoadPostProcessAffter();
    }

    /// <summary>True when the player has seen the newest season.</summary>
    public bool CheckSeason() => passSeason == currSeason;

    public void SavePass() => SaveData1s(nameof(battlePassInfo));

    public void SavePassSeason()
    {
        passSeason = currSeason;
        SaveData1s(nameof(passSeason));
    }

    static znE_GOODS_TYPE? PointsOf(znBattlePassInfoParam pass) => Find<znDataInfoPassRewardSeason>(pass.seasonKey)?.pointType;

    static int GetSaveKey(znBattlePassInfoParam pass) => Term.GetSaveKey(pass.seasonKey, pass.returns);

    static int GetSaveKey(znDataInfoPassRewardSeason row) => Term.GetSaveKey(row._key, row.returns);
}

/// <summary>The attendance pass: a week in which each day brings a reward.</summary>
public sealed class znDB_AttendPass : znDB_GameBase
{
    const long Week = 7 * TimeSpan.TicksPerDay;

    public znAttendPassInfoParam passInfo = new();

    /// <summary>The week before the current one. If the clock was wrong for an evening, the player returns to it and goes on there.</summary>
    public znAttendPassInfoParam lastPassInfo = new();

    static long Today => znGameUtil.GetServerTime().Date.Ticks;

    public override void LoadPostProcess()
    {
        // A pass that was bought while the clock was ahead is kept.
        if (!IsNow(passInfo) && IsNow(lastPassInfo) && !(passInfo.isBuySpecial && passInfo.expireTick > Today))
        {
            lastPassInfo.day = (int)((Today - lastPassInfo.expireTick + Week) / TimeSpan.TicksPerDay) + 1;
            Begin(lastPassInfo);
        }
        else if (passInfo.expireTick == 0 || passInfo.expireTick < Today) NewPeriod();
    }

    public override void OnResetDaily()
    {
        var begun = passInfo.expireTick - Week;
        var isLast = passInfo.day >= All<znDataInfoAttendPassReward>().Count();
        // A week that began while the clock was ahead goes on, too, but ends after its last day instead of on its date.
        if (Today >= passInfo.expireTick || begun > Today && isLast) NewPeriod();
        // A week that began today, with the login, must not lose its first day to the reset that follows.
        else if (begun != Today && !isLast)
        {
            passInfo.day++;
            SavePassInfo();
        }
    }

    public void SavePassInfo() => SaveData1s(nameof(passInfo));

    static bool IsNow(znAttendPassInfoParam week) => Today < week.expireTick && Today >= week.expireTick - Week;

    void NewPeriod() => Begin(new() { expireTick = Today + Week, day = 1, buyCount = passInfo.buyCount });

    void Begin(znAttendPassInfoParam week)
    {
        (passInfo, lastPassInfo) = (week, passInfo);
        SavePassInfo();
        SaveData1s(nameof(lastPassInfo));
    }
}

/// <summary>The common passes, each with a quest that fills it.</summary>
public sealed class znDB_CommonPass : znDB_GameBase
{
    public znCommonPassWrapper passData = new();
    public List<znQuestInfoParam_Server> questList = [];

    public override void LoadPostProcess()
    {
        Follow(nameof(passData), passData.infoList, pass => pass.key, All<znDataInfoCommonPassGroup>(), row => row._key, row => new() { key = row._key });
        Follow(nameof(questList), questList, quest => quest.key, All<znDataInfoCommonPassQuest>(), row => row._key, row =>
        {
            var quest = new znQuestInfoParam_Server();
            quest.NewData(znE_QUEST_GROUP_TYPE.CommonPass, row, Server);
            return quest;
        });
        foreach (var quest in questList) quest.CreateProcessor(Server);
    }

    public void Save(znCommonPassInfoParam pass) => SaveData1s(nameof(passData), nameof(passData.infoList), pass);

    public void Save(znQuestInfoParam_Server quest) => SaveData1s(nameof(questList), quest);
}
