namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>How often a request is drawn at most, until there are enough wardens for it.</summary>
    const int MostDraws = 100;

    /// <summary>Replaces a request that has not been started yet, free of charge a limited number of times a day.</summary>
    public znResultCode RequestChange(znRequestChangeAllPacket.RequestData data)
    {
        var board = db_requstboard.requestInfo;
        if (GetRequest(data.index) is not { state: znRequestState.Common } request || Need<znDataInfoRequestLevel>(board.level) is not { } level)
            return Refuse($"There is no request to change in place {data.index}");
        var isFree = board.freeChangeCount > 0;
        // The player pays no more than he was told.
        if (!isFree && (data.cost < otherData.requestChangeCrystalCost
            || !ConsumeGoods(znE_GOODS_TYPE.Crystal, otherData.requestChangeCrystalCost, znLogReason.D_RequestChange))) return Refuse("A changed request was not paid for");
        if (isFree)
        {
            board.freeChangeCount--;
            db_requstboard.SaveRequestFreeChangeCount();
        }
        CreateRequest(level, request);
        db_requstboard.SaveRequestInfo(request);
        return Answer(new znRequestChangeAllPacket.ResponseData { infoList = board.infoList, isFreeChange = isFree, changedInfo = request });
    }

    /// <summary>Sends wardens who are free and meet what the request asks for.</summary>
    public znResultCode RequestStart(znRequestStartPacket.RequestData data)
    {
        if (GetRequest(data.requestIndex) is not { state: znRequestState.Common } request || Need<znDataInfoRequest>(request.requestKey) is not { } row)
            return Refuse($"There is no request to answer in place {data.requestIndex}");
        if (!IsMet(request, data.leaderKeyList)) return Refuse("These wardens cannot answer the request");
        (request.state, request.endTicks, request.leaderKeyList) = (znRequestState.Proceeding, znGameUtil.GetServerTime().AddMinutes(row.minute).Ticks, [.. data.leaderKeyList]);
        db_requstboard.SaveRequestInfo(request);
        UpdateQuest(znE_QUEST_TYPE.Castle, "StartRequest", "", 1);
        return Answer(new znRequestStartPacket.ResponseData { requestIndex = data.requestIndex, endTicks = request.endTicks, leaderKeyList = request.leaderKeyList });
    }

    /// <summary>Calls back the wardens of a running request.</summary>
    public znResultCode RequestCancel(znRequestCancelPacket.RequestData data)
    {
        if (GetRequest(data.requestIndex) is not { state: znRequestState.Proceeding } request || IsAnswered(request)) return Refuse("Nobody is out for this request");
        (request.state, request.endTicks, request.leaderKeyList) = (znRequestState.Common, 0, []);
        db_requstboard.SaveRequestInfo(request);
        return Answer(new znRequestCancelPacket.ResponseData { infoList = db_requstboard.requestInfo.infoList });
    }

    /// <summary>Ends a request for a price by the minutes that are left. One that is answered already costs nothing.</summary>
    public znResultCode RequestImmediatelyDone(znRequestImmediatelyDonePacket.RequestData data)
    {
        if (GetRequest(data.requestIndex) is not { state: znRequestState.Proceeding } request) return Refuse("Nobody is out for this request");
        if (IsAnswered(request)) return Answer<znRequestImmediatelyDonePacket.ResponseData>(null);
        if (data.cost < otherData.requestImmediatelyDoneCrystalCost
            || !ConsumeGoods(znE_GOODS_TYPE.Crystal, znGameUtil.GetRequestDoneCost(request.endTicks), znLogReason.D_RequestImmediatelyDone))
            return Refuse("The end of a request was not paid for");
        request.state = znRequestState.Complete;
        db_requstboard.SaveRequestInfo(request);
        return Answer(new znRequestImmediatelyDonePacket.ResponseData { infoList = db_requstboard.requestInfo.infoList, completeInfo = request });
    }

    /// <summary>Gives the rewards of an answered request, doubled for a watched advertisement, and draws the next request.</summary>
    public znResultCode RequestDone(znRequestDonePacket.RequestData data)
    {
        var board = db_requstboard.requestInfo;
        if (GetRequest(data.requestIndex) is not { } request || !IsAnswered(request)) return Refuse("This request is not answered yet");
        if (data.isAD && !isADView) return Refuse("Nobody has watched an advertisement for this request");
        if (Need<znDataInfoRequestLevel>(board.level) is not { } level) return Refuse("The board's level is unknown");

        var (finished, exp) = (znDeepCopy.Copy(request), Find<znDataInfoRequest>(request.requestKey)?.clearExp ?? 0);
        if (level.levelUpNeedExp > 0) level = AddRequestExp(level, exp);
        Renew(level, request);
        db_requstboard.SaveRequestInfo(request);
        UpdateQuest(znE_QUEST_TYPE.Castle, "EndRequest", "", 1);
        UpdateQuest(znE_QUEST_TYPE.Castle, "Get_RequestExp", "", exp);
        UpdateQuest(znE_QUEST_TYPE.Castle, "RequestLevel", "", 1);

        var rewards = Need<znDataInfoRequestReward>(finished.rewardKey) is { } thanks ? znGameUtil.DrawRewards(thanks.rewardKey) : [];
        if (data.isAD)
        {
            rewards.ForEach(reward => reward.pCount *= 2);
            ADView(false);
        }
        return Answer(new znRequestDonePacket.ResponseData
        {
            infoList = board.infoList, rewardList = ProcessRewards(rewards, znLogReason.I_RequestRewardItem), level = board.level, exp = board.exp, completeInfo = finished,
        });
    }

    /// <summary>Updates the free changes per day when the patron has reached a new step.</summary>
    /// <param name="prevValue">The patron's points before and after a purchase.</param>
    public void CheckRequestCount(double prevValue, double currValue)
    {
        if (NewStep(znE_VIP_BENEFIT_TYPE.RequestInc, prevValue, currValue) is not { } step) return;
        db_requstboard.requestInfo.addChangeCount = (int)step.value;
        db_requstboard.ResetRequestChangeCount();
        RequestBoardInfos();
    }

    /// <summary>Removes a request from the board, frees its wardens, and draws the next one.</summary>
    public void Renew(znDataInfoRequestLevel level, znRequestInfoParam request)
    {
        // If no request can be drawn, the place stays closed until there are some again; a place that the board no longer has stays closed for good.
        (request.state, request.endTicks, request.leaderKeyList) = (znRequestState.None, 0, []);
        if (db_requstboard.requestInfo.infoList.IndexOf(request) < level.requestCount) CreateRequest(level, request);
    }

    /// <summary>Draws a new request for a place of the board, of a rank that the board's level allows.
    /// It only asks for classes and attributes that enough wardens have.</summary>
    public void CreateRequest(znDataInfoRequestLevel level, znRequestInfoParam request)
    {
        var ranks = level.rankRateList.Select((rate, i) => (Rank: i + 1, Rate: rate)).Where(rank => rank.Rate > 0).ToList();
        if (ranks.Count == 0) return;
        var drawn = Draw.PickIndex(ranks, rank => rank.Rate);
        var group = Need<znDataInfoRequestGroup>(ranks[drawn < 0 ? ^1 : drawn].Rank);
        if (group is not { requestDataList.Count: > 0, requestNameDataList.Count: > 0, requestRewardDataList.Count: > 0 }) return;

        var wardens = db_leader.wardensList.Select(leader => Find<znDataInfoCharacter>(leader.key))
            .OfType<znDataInfoCharacter>().CountBy(row => (znGameUtil.ConvertBasicClassType(row.classType), znGameUtil.ConvertBasicAttrType(row.attribute))).ToDictionary();
        var isGood = false;
        for (var i = 0; i < MostDraws && !isGood; i++)
        {
            var row = PickRandom(group.requestDataList);
            (request.requestKey, request.nameKey, request.rewardKey) = (row._key, PickRandom(group.requestNameDataList)._key, PickRandom(group.requestRewardDataList)._key);
            request.requireLeaderLevel = LeaderLevel(row);
            request.requireLeaderCount = RandomBetween(row.minLeaderCount, row.maxLeaderCount);
            request.requireLeaderReinforce = RandomBetween(row.minLeaderReinforce, row.maxLeaderReinforce);
            isGood = DrawTypes(request, row, wardens);
        }
        if (!isGood)
        {
            request.requireLeaderClassList = [];
            request.requireLeaderAttrList = [];
        }
        (request.endTicks, request.state, request.leaderKeyList) = (0, znRequestState.Common, []);
    }

    znRequestInfoParam? GetRequest(int index) => db_requstboard.requestInfo.infoList.ElementAtOrDefault(index);

    /// <summary>True when a request is answered. The player's board marks it when its time is up, but the document does not, so the time decides here.</summary>
    static bool IsAnswered(znRequestInfoParam request) => request.state == znRequestState.Complete
        || request.state == znRequestState.Proceeding && request.endTicks <= znGameUtil.GetServerTime().Ticks;

    bool IsMet(znRequestInfoParam request, List<int> leaderKeys)
    {
        if (leaderKeys.Count != request.requireLeaderCount || leaderKeys.Distinct().Count() != leaderKeys.Count) return false;
        var check = new znRequestCondtionCheckInfoParam();
        foreach (var key in leaderKeys)
        {
            if (GetOwnLeader(key) is not { } leader || !db_requstboard.requestInfo.CheckUsable(key) || Find<znDataInfoCharacter>(key) is not { } row) return false;
            znGameUtil.UpdateRequestCondition(request, row, leader.level, leader.reinforce, check);
        }
        return check.isSatisfied;
    }

    /// <summary>Adds experience to the board, which rises by one level at most and then has more requests.</summary>
    znDataInfoRequestLevel AddRequestExp(znDataInfoRequestLevel level, int exp)
    {
        var board = db_requstboard.requestInfo;
        board.exp += exp;
        db_requstboard.SaveRequestExp();
        if (board.exp < level.levelUpNeedExp || Find<znDataInfoRequestLevel>(board.level + 1) is not { } next) return level;
        board.level++;
        db_requstboard.SaveRequestLevel();
        foreach (var place in board.infoList.Take(next.requestCount).Where(place => place.state == znRequestState.None))
        {
            CreateRequest(next, place);
            db_requstboard.SaveRequestInfo(place);
        }
        return next;
    }

    /// <summary>Draws the classes and attributes that a request asks for. False when the wardens could not meet it.</summary>
    static bool DrawTypes(znRequestInfoParam request, znDataInfoRequest row, Dictionary<(znClassKind, znAttributeKind), int> wardens)
    {
        var classCount = RandomBetween(row.minLeaderClass, row.maxLeaderClass);
        var classKinds = row is { minLeaderClass: > 0, minClassKind: 0 } ? 1 : RandomBetween(row.minClassKind, row.maxClassKind);
        var attrCount = RandomBetween(row.minLeaderAttr, row.maxLeaderAttr);
        var attrKinds = row is { minLeaderAttr: > 0, minAttrKind: 0 } ? 1 : RandomBetween(row.minAttrKind, row.maxAttrKind);
        if (Math.Max(classCount, attrCount) > request.requireLeaderCount || classKinds > classCount || attrKinds > attrCount) return false;

        var classes = request.requireLeaderClassList = [];
        return DrawKinds((int)znClassKind.Count, classKinds, classCount, classes, HasClass)
            && DrawKinds((int)znAttributeKind.Count, attrKinds, attrCount, request.requireLeaderAttrList = [], HasAttr);

        bool HasClass(int type, int count) => wardens.Sum(warden => (int)warden.Key.Item1 == type ? warden.Value : 0) >= count;

        // Each requested class must have enough wardens of the attribute; if no class is requested, any class will do.
        bool HasAttr(int type, int count) => classes.Count > 0
            ? classes.TrueForAll(kind => wardens.GetValueOrDefault(((znClassKind)kind.type, (znAttributeKind)type)) >= count)
            : wardens.Any(warden => (int)warden.Key.Item2 == type && warden.Value >= count);
    }

    /// <summary>Draws some kinds and spreads a count over them, as far as there are enough of each.</summary>
    static bool DrawKinds(int of, int kinds, int count, List<znRequestRequireTypeInfoParam> drawn, Func<int, int, bool> has)
    {
        var types = Enumerable.Range(0, of).Where(type => has(type, 1)).ToArray();
        if (types.Length < kinds) return false;
        DataHost.Now.Random.Shuffle(types);
        drawn.AddRange(types.Take(kinds).Select(type => new znRequestRequireTypeInfoParam { type = type, count = 1 }));
        for (var sum = kinds; sum < count && kinds > 0; sum++)
        {
            var able = drawn.FindAll(kind => has(kind.type, kind.count + 1));
            if (able.Count == 0) return false;
            PickRandom(able).count++;
        }
        return true;
    }

    static int LeaderLevel(znDataInfoRequest row) => row.minLeaderLevel >= row.maxLeaderLevel ? row.minLeaderLevel
        : row.leaderLevelRange < 1 ? RandomBetween(row.minLeaderLevel, row.maxLeaderLevel)
        : row.leaderLevelRange * RandomBetween(row.minLeaderLevel / row.leaderLevelRange, row.maxLeaderLevel / row.leaderLevelRange);

    static int RandomBetween(int min, int max) => znGameUtil.IntRandom(min, max + 1);

    static T PickRandom<T>(List<T> list) => list[DataHost.Now.Random.Next(list.Count)];
}
