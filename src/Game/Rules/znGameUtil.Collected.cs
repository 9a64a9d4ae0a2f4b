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

    /// <summary>Adds a sum of 0 for everything that the rewards give and that has no sum yet.</summary>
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

    /// <summary>Writes a letter that is deleted after some seconds, or never with 0.</summary>
    public static znPostInfoParam PostAdd(string title, string message, long time, znRewardInfoParam reward) => new()
    {
        id = Player.GetUID(id => Player.postList.Exists(letter => letter.id == $"{id}")).ToString(CultureInfo.InvariantCulture),
        title = title, message = message, remainTime = time, reward = reward,
    };

    /// <summary>Adds up equal rewards, except for runes. The given records stay unchanged.</summary>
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

    /// <summary>The key of the reward for collecting something. Special weapons have another one, and those made for a character a third.</summary>
    public static int GetCollectReward(znCollectType type, int key) => type != znCollectType.SpecialWeapon ? otherData.collectReward
        : Find<znDataInfoSpecialWeapon>(key) is { ownerKey: > 0 } ? otherData.collectRewardExclusiveSpecialWeapon : otherData.collectRewardCommonSpecialWeapon;

    /// <summary>What the current events add to the time reward for a number of seconds.</summary>
    public static List<znTimeRewardInfoParam> GetEventTimeRewardList(double time)
    {
        var rows = new List<znDataInfoReward>();
        foreach (var row in All<znDataInfoEvent>())
            if (row.isOn && Find<znDataInfoEventTimeReward>(row.eventTimeRewardKey) is { } reward)
                Need<znDataInfoRewardGroup>(reward.reward)?.GetAllRewards(rows);
        return [.. from row in rows
            let count = (int)(row.count * time)
            // Amounts below one are left out.
            where count > 0
            select new znTimeRewardInfoParam
            {
                data = new(row) { pCount = count }, atlasName = CommonAtlas, iconName = GetGoodsIcon((znE_GOODS_TYPE)row.value), key = row.packageKey, count = count,
            }];
    }

    /// <summary>What has gathered while the player was away, with the bonus of his VIP level. Like the payout, it counts a tiny bit less than a whole piece as one.</summary>
    public static double CalcOfflineRewardCount(double count, float rate) =>
        Math.Truncate((float)((count * rate + count) * (1 + Player.VipValueFloatType(znE_VIP_BENEFIT_TYPE.TimeRewardRateInc) / 100d)));

    public static float GetTimeRewardIncreaseByLeaderLevel(int level) => Math.Max(level, 0) * otherData.timeRewardIncreaseByLeaderLevel;

    public static float GetTimeRewardIncreaseByDifficulty(int difficulty) =>
        Math.Max(difficulty, 0) * otherData.timeRewardIncreaseByDifficulty;

    /// <summary>The factor on a reward: 1 plus the buff, or just 1 without a clear.</summary>
    public static float GetNormalRewardProportion(znWorldClearInfoParam? clear, float buff) => clear is null ? 1 : 1 + buff;

    /// <inheritdoc cref="GetNormalRewardProportion"/>
    public static float GetSpecialRewardProportion(znWorldClearInfoParam? clear, float buff) => GetNormalRewardProportion(clear, buff);
}
