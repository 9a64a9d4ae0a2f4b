/*
 * Draws what a request on the board asks for and writes it into the request object that the caller
 * passes in. CreateRequest picks a rank by its rate, then draws a row and its demands again and
 * again until DrawTypes can meet the classes and attributes. DrawTypes gets distinct kinds from
 * Kinds and has Raise share out the counts, which tests the warden counts before each step.
 */
namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>So often a request is drawn until the player's wardens could do it.</summary>
    const int MostDraws = 100;

    /// <summary>Draws a new request for a place of the board, of a rank that the board's level allows. It asks for what some of all wardens have.</summary>
    public void CreateRequest(znDataInfoRequestLevel level, znRequestInfoParam request)
    {
        // The first rate belongs to rank 1, and a rate of 0 or less takes its rank out. With rates
        // 0, 70 and 30 only ranks 2 and 3 can come up.
        var ranks = level.rankRateList.Select((rate, i) => (Rank: i + 1, Rate: rate)).Where(rank => rank.Rate > 0).ToList();
        if (ranks.Count == 0) return;
        var drawn = Draw.Pick(ranks, rank => rank.Rate);
        // A negative index from the draw falls back to the last rank that is left.
        var group = znDataInfoManager.Instance.GetDataInfo<znDataInfoRequestGroup>(ranks[drawn < 0 ? ^1 : drawn].Rank, znDataInfoType.RequestGroup, true);
        if (group is not { requestDataList.Count: > 0, requestNameDataList.Count: > 0, requestRewardDataList.Count: > 0 }) return;

        // The level is not looked at, so wardens at level 0 are counted too.
        var wardens = db_leader.wardensList.Select(leader => znDataInfoManager.Instance.GetDataInfo<znDataInfoCharacter>(leader.key, znDataInfoType.Character))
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
        // When no draw fits, the request keeps the keys, level and leader count of the last one
        // but asks for no class or attribute.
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
        // Each kind starts with a count of 1, so 3 kinds could not share a count of 2.
        if (Math.Max(classCount, attrCount) > request.requireLeaderCount || classKinds > classCount || attrKinds > attrCount) return false;

        var classes = request.requireLeaderClassList = Kinds((int)znClassKind.Count, classKinds);
        // The classes must be settled before the attributes, because HasAttr reads them.
        if (!Raise(classes, classCount, HasClass)) return false;
        return Raise(request.requireLeaderAttrList = Kinds((int)znAttributeKind.Count, attrKinds), attrCount, HasAttr);

        bool HasClass(int type, int count) => wardens.Sum(warden => (int)warden.Key.Item1 == type ? warden.Value : 0) >= count;

        // Each class that is asked for must have them; or any class, when none is asked for.
        bool HasAttr(int type, int count) => classes.Count > 0
            ? classes.TrueForAll(kind => wardens.GetValueOrDefault(((znClassKind)kind.type, (znAttributeKind)type)) >= count)
            : wardens.Any(warden => (int)warden.Key.Item2 == type && warden.Value >= count);
    }

    static List<znRequestRequireTypeInfoParam> Kinds(int of, int count)
    {
        var types = Enumerable.Range(0, of).ToArray();
        DataHost.Random.Shuffle(types);
        return [.. types.Take(count).Select(type => new znRequestRequireTypeInfoParam { type = type, count = 1 })];
    }

    /// <summary>Spreads a count over the kinds, as far as there are enough of each.</summary>
    static bool Raise(List<znRequestRequireTypeInfoParam> kinds, int total, Func<int, int, bool> has)
    {
        if (kinds.Exists(kind => !has(kind.type, kind.count))) return false;
        // The sum starts at one per kind. For kinds A and B, a total of 3 and a single warden of
        // B, only A can rise and ends at 2; if A could not rise either, the draw fails.
        for (var sum = kinds.Count; sum < total && kinds.Count > 0; sum++)
        {
            var able = kinds.FindAll(kind => has(kind.type, kind.count + 1));
            if (able.Count == 0) return false;
            Any(able).count++;
        }
        return true;
    }

    /// <summary>
    /// Levels 10 to 30 with a range of 5 draw a number from 2 to 6 and multiply it, which gives 10,
    /// 15 and so on up to 30.
    /// </summary>
    static int LeaderLevel(znDataInfoRequest row) => row.minLeaderLevel >= row.maxLeaderLevel ? row.minLeaderLevel
        : row.leaderLevelRange < 1 ? Between(row.minLeaderLevel, row.maxLeaderLevel)
        : row.leaderLevelRange * Between(row.minLeaderLevel / row.leaderLevelRange, row.maxLeaderLevel / row.leaderLevelRange);

    static int Between(int min, int max) => znGameUtil.IntRandom(min, max + 1);

    /// <summary>
    /// An empty list throws, so callers check the count first.
    /// </summary>
    static T Any<T>(List<T> list) => list[DataHost.Random.Next(list.Count)];
}
