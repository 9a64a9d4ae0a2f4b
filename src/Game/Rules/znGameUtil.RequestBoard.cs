namespace Wardens.Game;

/// <summary>What a request can ask for.</summary>
public enum znRequestConditionType { LeaderLevel, LeaderCount, LeaderAttr, LeaderClass, LeaderReinforce, Count }

/// <summary>A line that shows whether the chosen wardens meet one condition of a request.</summary>
public interface IRequestCondition
{
    znRequestConditionType conditionType { get; }

    /// <summary>The class or attribute that the line is about.</summary>
    znRequestRequireTypeInfoParam? typeInfo { get; }

    void SetSatisfied(bool isSatisfied);
}

/// <summary>How far the wardens that were chosen so far meet a request.</summary>
public sealed class znRequestCondtionCheckInfoParam
{
    public bool isLeaderCount, isLevel, isReinforce, isAttr, isClass;

    /// <summary>How many there are, and the highest level and grade-up among them.</summary>
    public int leaderCount, level, reinforce;

    /// <summary>How many of each attribute and class there are.</summary>
    public List<znRequestRequireTypeInfoParam> attrTypeInfoList = [], classTypeInfoList = [];

    /// <summary>True when the required level, rank, attributes and classes are met; there may still be too few wardens.</summary>
    public bool isSatisfied => isLevel && isReinforce && isAttr && isClass;
}

public static partial class znGameUtil
{
    /// <summary>When a request of the board will be done if it begins now.</summary>
    public static long GetRequestEndTicks(int index)
    {
        var row = Need<znDataInfoRequest>(Player.requestInfo.infoList[index].requestKey);
        return GetServerTime().AddMinutes(row?.minute ?? 0).Ticks;
    }

    /// <summary>The crystals that end a request now: a price for each whole minute that is left, and for one at least.</summary>
    public static int GetRequestDoneCost(long endTicks) =>
        otherData.requestImmediatelyDoneCrystalCost * Math.Max(1, (int)TimeSpan.FromTicks(endTicks - GetServerTime().Ticks).TotalMinutes);

    /// <summary>The wardens that are on no request, except for those with the given keys.</summary>
    public static void GetUsableRequestLeaderList(IReadOnlyCollection<int> exceptKeys, List<znCharacterInfo> leaders)
    {
        leaders.Clear();
        leaders.AddRange(Player.leaderInfolist.Where(leader =>
            leader.isActive && !exceptKeys.Contains(leader.key) && Player.requestInfo.CheckUsable(leader.key)));
    }

    /// <summary>True when the chosen wardens meet a request. Also shows on each line whether its condition is met.</summary>
    public static bool CheckRequestConditionAndRefresh(
        znRequestInfoParam request, IReadOnlyCollection<int> leaderKeys, IEnumerable<IRequestCondition> conditions)
    {
        var leaders = leaderKeys.Select(Player.GetCharacterInfo).OfType<znCharacterInfo>().ToList();
        var result = leaderKeys.Count >= request.requireLeaderCount;
        foreach (var condition in conditions)
        {
            var type = condition.typeInfo?.type;
            var isSatisfied = condition.conditionType switch
            {
                znRequestConditionType.LeaderLevel => Highest(leader => leader.level) >= request.requireLeaderLevel,
                znRequestConditionType.LeaderReinforce => Highest(leader => leader.reinforce) >= request.requireLeaderReinforce,
                znRequestConditionType.LeaderAttr =>
                    leaders.Count(leader => AttributeOf(leader) == type) >= CountOf(request.requireLeaderAttrList, type),
                znRequestConditionType.LeaderClass =>
                    leaders.Count(leader => ClassOf(leader) == type) >= CountOf(request.requireLeaderClassList, type),
                _ => false,
            };
            condition.SetSatisfied(isSatisfied);
            result &= isSatisfied;
        }
        return result;

        int Highest(Func<znCharacterInfo, int> value) => leaders.Select(value).DefaultIfEmpty().Max();
    }

    /// <summary>Counts one more warden towards a request. What is met stays so.</summary>
    public static void UpdateRequestCondition(znRequestInfoParam request, znCharacterInfo leader, znRequestCondtionCheckInfoParam check) =>
        UpdateRequestCondition(request, leader.data, leader.level, leader.reinforce, check);

    public static void UpdateRequestCondition(
        znRequestInfoParam request, znDataInfoCharacter leader, int level, int reinforce, znRequestCondtionCheckInfoParam check)
    {
        if (!check.isLeaderCount) check.leaderCount++;
        if (!check.isLevel) check.level = Math.Max(check.level, level);
        if (!check.isReinforce) check.reinforce = Math.Max(check.reinforce, reinforce);
        if (!check.isAttr) Add(check.attrTypeInfoList, (int)ConvertBasicAttrType(leader.attribute));
        if (!check.isClass) Add(check.classTypeInfoList, (int)ConvertBasicClassType(leader.classType));
        SetRequestCondition(request, check);

        static void Add(List<znRequestRequireTypeInfoParam> list, int type)
        {
            if (list.Find(info => info.type == type) is { } known) known.count++;
            else list.Add(new() { type = type, count = 1 });
        }
    }

    public static void SetRequestCondition(znRequestInfoParam request, znRequestCondtionCheckInfoParam check)
    {
        check.isLeaderCount |= check.leaderCount >= request.requireLeaderCount;
        check.isLevel |= check.level >= request.requireLeaderLevel;
        check.isReinforce |= check.reinforce >= request.requireLeaderReinforce;
        check.isAttr |= IsMet(request.requireLeaderAttrList, check.attrTypeInfoList);
        check.isClass |= IsMet(request.requireLeaderClassList, check.classTypeInfoList);

        static bool IsMet(List<znRequestRequireTypeInfoParam> required, List<znRequestRequireTypeInfoParam> gathered) =>
            required.TrueForAll(info => CountOf(gathered, info.type) >= info.count);
    }

    /// <summary>Says how much a warden helps with a request, to sort by. Once the request is met, the weakest go first.</summary>
    public static long GetRequestConditionValue(
        znRequestInfoParam request, znCharacterInfo leader, znRequestCondtionCheckInfoParam? check = null)
    {
        const long step = 100_000_000;
        var strength = (leader.reinforce + 1) * 10_000_000L + leader.level * 10_000L;
        if (check is { isSatisfied: true }) return -strength - step;

        var isLevel = request.requireLeaderLevel > 0 && leader.level >= request.requireLeaderLevel;
        var isReinforce = request.requireLeaderReinforce > 0 && leader.reinforce >= request.requireLeaderReinforce;
        if (check is null)
        {
            var types = request.requireLeaderAttrList.Count(required => required.type == AttributeOf(leader))
                + request.requireLeaderClassList.Count(required => required.type == ClassOf(leader));
            return strength + (1 + (isLevel ? 10 : 0) + (isReinforce ? 10 : 0) + types * 11) * step;
        }
        var value = 1;
        if (!check.isLevel && isLevel) value++;
        if (!check.isReinforce && isReinforce) value++;
        if (!check.isAttr && IsMissing(request.requireLeaderAttrList, check.attrTypeInfoList, AttributeOf(leader))) value++;
        if (!check.isClass && IsMissing(request.requireLeaderClassList, check.classTypeInfoList, ClassOf(leader))) value++;
        return strength + value * step;

        static bool IsMissing(List<znRequestRequireTypeInfoParam> required, List<znRequestRequireTypeInfoParam> gathered, int type) =>
            CountOf(gathered, type) < CountOf(required, type);
    }

    static int AttributeOf(znCharacterInfo leader) => (int)ConvertBasicAttrType(leader.attribute);

    static int ClassOf(znCharacterInfo leader) => (int)ConvertBasicClassType(leader.data.classType);

    static int CountOf(List<znRequestRequireTypeInfoParam> list, int? type) => list.Find(info => info.type == type)?.count ?? 0;
}
