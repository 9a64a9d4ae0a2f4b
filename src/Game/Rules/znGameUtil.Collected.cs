using System.Globalization;

namespace Wardens.Game;

/// <summary>A package of a time reward with the icon to show.</summary>
public sealed record znTimeRewardPackageEntry(znDataInfoRewardPackage data, string atlasName, string iconName)
{
    public int packageKey => data._key;
}

public static partial class znGameUtil
{
    /// <summary>Adds the counts of rewards, by what they give.</summary>
    public static void SummationGoodsInfo(IEnumerable<znDataInfoReward> rewards, OrderedDictionary<int, float> sums, float ratio)
    {
        foreach (var reward in rewards) sums[reward.value] = sums.GetValueOrDefault(reward.value) + reward.count * ratio;
    }

    /// <summary>Adds an empty sum for all that rewards give and that has none yet.</summary>
    public static void AddGoodsInfo(IEnumerable<znDataInfoReward> rewards, OrderedDictionary<int, float> sums)
    {
        foreach (var reward in rewards) sums.TryAdd(reward.value, 0);
    }

    public static void AddTimeRewardInfo(znDataInfoReward reward, List<znRewardInfoParam> rewards, float ratio) =>
        rewards.Add(new() { pValue = reward.value, pCount = MathF.Truncate(reward.count * ratio) });

    public static void AddTimeRewardPackageInfo(
        znDataInfoReward reward, List<znTimeRewardPackageEntry> entries, znDataInfoRewardPackage package)
    {
        var (atlas, icon) = GetRewardIconForContents(reward);
        entries.Add(new(package, atlas, icon));
    }

    /// <summary>Writes a letter that lives for some seconds; 0 for ever.</summary>
    public static znPostInfoParam PostAdd(string title, string message, long time, znRewardInfoParam reward) => new()
    {
        id = Player.GetUID(id => Player.postList.Exists(letter => letter.id == $"{id}")).ToString(CultureInfo.InvariantCulture),
        title = title, message = message, remainTime = time, reward = reward,
    };

    /// <summary>The rewards with equal ones put together; every rune stands for itself. The given records stay as they are.</summary>
    public static List<znRewardInfoParam> CollectReward(IEnumerable<znRewardInfoParam> rewards)
    {
        var collected = new List<znRewardInfoParam>();
        foreach (var reward in rewards)
        {
            if (reward.pType != znRewardType.Rune && collected.Find(reward.isSame) is { } same) same.pCount += reward.pCount;
            else collected.Add(znDeepCopy.Copy(reward));
        }
        return collected;
    }

    /// <summary>The reward for having found something again. A weapon that belongs to somebody has one of its own.</summary>
    public static int GetCollectReward(znCollectType type, int key) => type != znCollectType.SpecialWeapon ? otherData.collectReward
        : Find<znDataInfoSpecialWeapon>(key) is { ownerKey: > 0 } ? otherData.collectRewardExclusiveSpecialWeapon : otherData.collectRewardCommonSpecialWeapon;

    /// <summary>What the events of now add to the time reward, for so much of it.</summary>
    public static List<znTimeRewardInfoParam> GetEventTimeRewardList(double time)
    {
        var rows = new List<znDataInfoReward>();
        foreach (var row in All<znDataInfoEvent>())
            if (row.isOn && Find<znDataInfoEventTimeReward>(row.eventTimeRewardKey) is { } reward)
                Need<znDataInfoRewardGroup>(reward.reward)?.GetAllRewards(rows);
        return [.. from row in rows
            let count = (int)(row.count * time)
            // Less than one of something is not there yet.
            where count > 0
            select new znTimeRewardInfoParam
            {
                data = new(row) { pCount = count }, atlasName = CommonAtlas, iconName = GetGoodsIcon((znE_GOODS_TYPE)row.value), key = row.packageKey, count = count,
            }];
    }

    /// <summary>What has gathered while the player was away, with what his VIP level adds. As where it is paid, a hair less than a whole piece is one.</summary>
    public static double CalcOfflineRewardCount(double count, float rate) =>
        Math.Truncate((float)((count * rate + count) * (1 + Player.VipValueFloatType(znE_VIP_BENEFIT_TYPE.TimeRewardRateInc) / 100d)));

    public static float GetTimeRewardIncreaseByLeaderLevel(int level) => Math.Max(level, 0) * otherData.timeRewardIncreaseByLeaderLevel;

    public static float GetTimeRewardIncreaseByDifficulty(int difficulty) =>
        Math.Max(difficulty, 0) * otherData.timeRewardIncreaseByDifficulty;

    /// <summary>How much of a reward is paid, with a buff for it; a battle without a clear has none.</summary>
    public static float GetNormalRewardProportion(znWorldClearInfoParam? clear, float buff) => clear is null ? 1 : 1 + buff;

    /// <inheritdoc cref="GetNormalRewardProportion"/>
    public static float GetSpecialRewardProportion(znWorldClearInfoParam? clear, float buff) => GetNormalRewardProportion(clear, buff);
}
