namespace Wardens.Game;

public static partial class znGameUtil
{
    /// <summary>Appends all that a sector can give, and tells how many of it a battle gives.</summary>
    public static int GetRewardInfoParam(znDataInfoStage stage, int sector, List<znRewardInfoParam> rewards)
    {
        if (stage.GetSector(sector) is not { } found)
        {
            znErrorLog.Print(true, znErrorLog.ERROR_SECTOR, stage._key, sector);
            return 0;
        }
        GetRewardInfoParamFromGroup(found.rewardKey, rewards, true);
        return found.rewardCount;
    }

    /// <summary>All that a group can give.</summary>
    public static List<znRewardInfoParam> GetAllRewards(int groupKey)
    {
        var rewards = new List<znRewardInfoParam>();
        GetRewardInfoParamFromGroup(groupKey, rewards, isAll: true);
        return rewards;
    }

    /// <summary>What stands for a group where there is room for one reward: the first that the player does not have yet, since no coat or picture is given twice.</summary>
    public static znDataInfoReward? GetNextReward(int groupKey)
    {
        var rewards = new List<znDataInfoReward>();
        Need<znDataInfoRewardGroup>(groupKey)?.GetRewards(rewards);
        return rewards.Find(reward => !znCostumeInfoWrapper.Has(reward.type, reward.value, Player.costumeList, Player.singleIllustList));
    }

    /// <summary>All that a number of purchases of a product can bring.</summary>
    public static List<znRewardInfoParam> GetAllRewards(znDataInfoShop product, float count)
    {
        var rewards = GetAllRewards(product.rewardKey);
        rewards.ForEach(reward => reward.count *= product.productCount * count);
        return rewards;
    }

    /// <summary>All that a letter can bring: its reward, or what the product in it holds.</summary>
    public static List<znRewardInfoParam> GetAllRewards(znPostInfoParam letter) => letter.reward is not { pType: znRewardType.CashProduct } product ? [letter.reward]
        : ProductOf(product) is { } row ? GetAllRewards(row, product.count) : [];

    /// <summary>The product that lies in a letter.</summary>
    public static znDataInfoShop? ProductOf(znRewardInfoParam reward) => reward.isVIP ? Find<znDataInfoShopVip>(reward.value) : Find<znDataInfoShop>(reward.value);

    /// <summary>True when the tables have what lies in a letter. If not, the letter waits, because a later version may have it again.</summary>
    public static bool IsRewardKnown(znPostInfoParam letter) => letter.reward is var reward && reward.pType == znRewardType.CashProduct
        ? ProductOf(reward) is { } product && Find<znDataInfoRewardGroup>(product.rewardKey) is not null
        : znDataInfoReward.Kind(reward.pType) is not { } kind || znDataInfoManager.Instance.GetDataInfo<znDataInfoBase>(reward.value, kind) is not null;

    /// <summary>What a draw of a group gives, or several draws.</summary>
    public static List<znRewardInfoParam> DrawRewards(int groupKey, int count = 1)
    {
        var rewards = new List<znRewardInfoParam>();
        GetRewardInfoParamFromGroup(groupKey, count, rewards, isAll: false);
        return rewards;
    }

    /// <summary>Appends all that a group can give, or one draw of it. False when there is no such group.</summary>
    public static bool GetRewardInfoParamFromGroup(int groupKey, List<znRewardInfoParam> rewards, bool isAll) =>
        GetRewardInfoParamFromGroup(groupKey, 1, rewards, isAll);

    /// <summary>The same several times.</summary>
    public static bool GetRewardInfoParamFromGroup(int groupKey, int count, List<znRewardInfoParam> rewards, bool isAll) =>
        GetRewardInfoParamFromGroup(RewardGroup(groupKey), count, rewards, isAll);

    public static bool GetRewardInfoParamFromGroup(znDataInfoRewardGroup? group, int count, List<znRewardInfoParam> rewards, bool isAll) =>
        Give(group, count, rewards, isAll ? (from, given) => from.GetAllRewards(given) : (from, given) => from.GetRewards(given));

    /// <summary>As <see cref="GetRewardInfoParamFromGroup(znDataInfoRewardGroup?, int, List{znRewardInfoParam}, bool)"/>, with a weight of
    /// its own for each package.</summary>
    public static bool GetRewardInfoParamFromGroupWithCustomRate(
        znDataInfoRewardGroup? group, int count, List<znRewardInfoParam> rewards, bool isAll, List<float> rates) =>
        Give(group, count, rewards, isAll ? (from, given) => from.GetAllRewards(given) : (from, given) => from.GetRewards(given, rates));

    /// <summary>Appends all that the first packages can give, one package for each level.</summary>
    public static bool GetRewardInfoParamFromGroupForLevel(int groupKey, List<znRewardInfoParam> rewards, int level) =>
        Give(RewardGroup(groupKey), 1, rewards, (from, given) => from.GetRewards(level, given));

    /// <summary>Appends one draw and sets the index of its package. The index stays unchanged when all packages give something.</summary>
    public static bool GetRewardAndIndexByPacageRate(int groupKey, List<znRewardInfoParam> rewards, ref int index)
    {
        var drawn = index;
        var found = Give(RewardGroup(groupKey), 1, rewards, (from, given) => from.GetRewardsAndIndex(given, ref drawn));
        index = drawn;
        return found;
    }

    /// <summary>Draws each reward that has a rate of 100 by itself, with its package's rate as the chance in percent.</summary>
    public static bool GetRewardInfoParamFromGroupByPackageRate(int groupKey, List<znRewardInfoParam> rewards) =>
        Give(RewardGroup(groupKey), 1, rewards, (from, given) => from.GetRewardsByPackageRate(given));

    public static void GetRouletteReward(int groupKey, List<znRewardInfoParam> rewards) =>
        GetRewardInfoParamFromGroup(groupKey, rewards, false);

    /// <summary>How the packages of a group give their rewards; Count when there is no group or they differ.</summary>
    public static znRewardGetType GetRewardGroupGetType(int groupKey)
    {
        if (RewardGroup(groupKey) is { } group) return group.GetRewardGetType();
        znErrorLog.Print(true, znErrorLog.ERROR_REWARD_GROUP, groupKey);
        return znRewardGetType.Count;
    }

    /// <summary>Appends the rewards with these keys; a key without one is logged and left out.</summary>
    public static void ConvertRewardInfoParam(List<int> keys, List<znRewardInfoParam> rewards) =>
        ConvertRewardInfoParam([.. keys.Select(key => Need<znDataInfoReward>(key)).OfType<znDataInfoReward>()], rewards);

    public static void ConvertRewardInfoParam(List<znDataInfoReward> rows, List<znRewardInfoParam> rewards) =>
        rewards.AddRange(rows.Select(row => row.GetInfoParam()));

    /// <summary>The chance of a reward in its package, in percent.</summary>
    public static double GetRewardRate(float rewardTotal, float rewardValue) => Math.Round((double)(rewardValue / rewardTotal * 100), 4);

    /// <summary>The chance that a package is drawn and then a reward in it, in percent.</summary>
    public static double GetRewardRate(float packageTotal, float packageValue, float rewardTotal, float rewardValue, int decimals)
    {
        var package = packageValue / packageTotal * 100;
        var reward = rewardValue / rewardTotal * 100;
        return Math.Round((double)(package * (reward / 100)), Math.Max(decimals, 0));
    }

    /// <summary>The grade of an item, rune or special weapon; 1 for all else.</summary>
    public static int GetRewardGrade(znRewardType type, int key) => type switch
    {
        znRewardType.Item or znRewardType.Rune => Need<znDataInfoItem>(key)?.grade ?? 1,
        znRewardType.SpecialWeapon => Need<znDataInfoSpecialWeapon>(key)?.grade ?? 1,
        _ => 1,
    };

    /// <summary>The grade of a reward; null for kinds that have none.</summary>
    public static int? FindRewardGrade(znRewardType type, int key) => type switch
    {
        znRewardType.Item or znRewardType.Rune => Find<znDataInfoItem>(key)?.grade,
        znRewardType.Leader => Find<znDataInfoCharacter>(key)?.grade,
        znRewardType.SpecialWeapon => Find<znDataInfoSpecialWeapon>(key)?.grade,
        znRewardType.Skill => Find<znDataInfoPlayerSkill>(key) is { } learnt ? Find<znDataInfoSkill>(learnt.skillId)?.grade : null,
        znRewardType.Artifact => Find<znDataInfoArtifact>(key)?.grade,
        _ => null,
    };

    static znDataInfoRewardGroup? RewardGroup(int key) => Find<znDataInfoRewardGroup>(key);

    static bool Give(
        znDataInfoRewardGroup? group, int count, List<znRewardInfoParam> rewards, Action<znDataInfoRewardGroup, List<znDataInfoReward>> draw)
    {
        if (group is null)
        {
            znErrorLog.Print(true, znErrorLog.ERROR_REWARD_GROUP);
            return false;
        }
        var given = new List<znDataInfoReward>();
        for (var i = 0; i < count; i++) draw(group, given);
        ConvertRewardInfoParam(given, rewards);
        return true;
    }
}
