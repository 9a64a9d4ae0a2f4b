namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>So often a request is drawn until the player's wardens could do it.</summary>
    const int MostDraws = 100;

    /// <summary>Draws a new request for a place of the board, of a rank that the board's level allows. It asks for what some of all wardens have.</summary>
    public void CreateRequest(znDataInfoRequestLevel level, znRequestInfoParam request)
    {
        var ranks = level.rankRateList.Select((rate, i) => (Rank: i + 1, Rate: rate)).Where(rank => rank.Rate > 0).ToList();
        if (ranks.Count == 0) return;
        var drawn = Draw.Pick(ranks, rank => rank.Rate);
        var group = Need<znDataInfoRequestGroup>(ranks[drawn < 0 ? ^1 : drawn].Rank);
        if (group is not { requestDataList.Count: > 0, requestNameDataList.Count: > 0, requestRewardDataList.Count: > 0 }) return;

        var wardens = db_leader.wardensList.Select(leader => Find<znDataInfoCharacter>(leader.key))
            .OfType<znDataInfoCharacter>().CountBy(row => (znGameUtil.ConvertBasicClassType(row.classType), znGameUtil.ConvertBasicAttrType(row.attribute))).ToDictionary();
        var isGood = false;
        for (var i = 0; i < MostDraws && !isGood; i++)
        {
            var row = Any(group.requestDataList);
            (request.requestKey, request.nameKey, request.rewardKey) = (row._key, Any(group.requestNameDataList)._key, Any(group.requestRewardDataList)._key);
            request.requireLeaderLevel = LeaderLevel(row);
            request.requireLeaderCount = Between(row.minLeaderCount, row.maxLeaderCount);
            request.requireLeaderReinforce = Between(row.minLeaderReinforce, row.maxLeaderReinforce);
            isGood = DrawTypes(request, row, wardens);
        }
        if (!isGood)
        {
            request.requireLeaderClassList = [];
            request.requireLeaderAttrList = [];
        }
        (request.endTicks, request.state, request.leaderKeyList) = (0, znRequestState.Common, []);
    }

    /// <summary>Draws the classes and attributes that a request asks for. False when the wardens could not meet it.</summary>
    static bool DrawTypes(znRequestInfoParam request, znDataInfoRequest row, Dictionary<(znClassKind, znAttributeKind), int> wardens)
    {
        var classCount = Between(row.minLeaderClass, row.maxLeaderClass);
        var classKinds = row is { minLeaderClass: > 0, minClassKind: 0 } ? 1 : Between(row.minClassKind, row.maxClassKind);
        var attrCount = Between(row.minLeaderAttr, row.maxLeaderAttr);
        var attrKinds = row is { minLeaderAttr: > 0, minAttrKind: 0 } ? 1 : Between(row.minAttrKind, row.maxAttrKind);
        if (Math.Max(classCount, attrCount) > request.requireLeaderCount || classKinds > classCount || attrKinds > attrCount) return false;

        var classes = request.requireLeaderClassList = [];
        return DrawKinds((int)znClassKind.Count, classKinds, classCount, classes, HasClass)
            && DrawKinds((int)znAttributeKind.Count, attrKinds, attrCount, request.requireLeaderAttrList = [], HasAttr);

        bool HasClass(int type, int count) => wardens.Sum(warden => (int)warden.Key.Item1 == type ? warden.Value : 0) >= count;

        // Each class that is asked for must have them; or any class, when none is asked for.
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
            Any(able).count++;
        }
        return true;
    }

    static int LeaderLevel(znDataInfoRequest row) => row.minLeaderLevel >= row.maxLeaderLevel ? row.minLeaderLevel
        : row.leaderLevelRange < 1 ? Between(row.minLeaderLevel, row.maxLeaderLevel)
        : row.leaderLevelRange * Between(row.minLeaderLevel / row.leaderLevelRange, row.maxLeaderLevel / row.leaderLevelRange);

    static int Between(int min, int max) => znGameUtil.IntRandom(min, max + 1);

    static T Any<T>(List<T> list) => list[DataHost.Now.Random.Next(list.Count)];
}
