namespace Wardens.Game;

/// <summary>The bits by which lists of wardens are filtered by class.</summary>
public enum znClassFilter { All = 2, Tanker = 4, Archer = 8, Wizard = 16, Warrior = 32, Supporter = 64 }

public static partial class znGameUtil
{
    /// <summary>True when something can be done for a member of the watch: give it a rune, or combine it.</summary>
    public static bool CheckBattleDeckInsertable(znCharacterInfo info) =>
        CheckBattleDeckInsertableRune(info) || CheckBattleDeckInsertableCheckMember(info);

    public static bool CheckBattleDeckInsertableRune(znCharacterInfo info) =>
        info.isActive && otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.RuneLab) && isEquipableRune(info);

    /// <summary>The crystals for more levels of the rune box. Each level costs the base price times its number.</summary>
    public static double GetRuneInventoryCost(int level, int add) => otherData.runeInventoryLevelupCost * (level * (double)add + add * (add + 1d) / 2);

    /// <summary>Members have no levels of their own: they grow by being combined.</summary>
    public static bool CheckBattleDeckInsertableCheckMember(znCharacterInfo info) => CheckCombine(info);

    public static bool CheckCombine(znCharacterInfo info) => info.data.nextKey > 0 && info.count >= otherData.memberCombineCount;

    /// <summary>True when the player can pay for the next level of a warden.</summary>
    public static bool CheckBattleDeckInsertableLeaderLevel(znCharacterInfo info) =>
        info.isActive && info.level < otherDataList.GetLeaderLevel()
        && CheckNeedGoodsForClient(znE_NEED_GOODS_CONTENTS.LeaderLevelup, info.param);

    /// <summary>True when the player has the stones for the next grade-up of a warden.</summary>
    public static bool CheckBattleDeckInsertableGrade(znCharacterInfo info) =>
        info.isActive && info.reinforce != otherData.leaderMaxReinforce
        && Player.goodsInfo.GetLeaderStoneCount(info.key) >= otherDataList.GetLeaderGradeUpGoods(info.grade, info.reinforce + 1);

    /// <summary>True when the player can pay for the next step of a character.</summary>
    public static bool CheckNeedGoodsForClient(znE_NEED_GOODS_CONTENTS type, znCharacterInfoParam param) =>
        GetGoodsList(type) is { Count: > 0 } list
        && list.All(goods => Player.goodsInfo.CheckGoods(goods, znGrowthFormula.GetNeedGoods(type, param, goods)));

    /// <summary>True when the player has these amounts of the goods of a screen, in their order.</summary>
    public static bool CheckNeedGoodsForClient(znE_NEED_GOODS_CONTENTS type, params ReadOnlySpan<int> amounts)
    {
        if (GetGoodsList(type) is not { Count: > 0 } list) return false;
        if (amounts.Length != list.Count)
        {
            znErrorLog.Print(true, znErrorLog.ERROR_CONTENTS_GOODS, type, amounts.Length);
            return false;
        }
        for (var i = 0; i < amounts.Length; i++)
            if (!Player.goodsInfo.CheckGoods(list[i], amounts[i])) return false;
        return true;
    }

    /// <summary>The goods returned for resetting a warden: none, since his level belongs to a place in the level sync. So no reset is offered.</summary>
    public static List<znRewardInfoParam> GetResetLeaderGoods(znCharacterInfo leader) => [];

    /// <summary>True when the player can pay for the next level of an item.</summary>
    public static bool CheckGoodsItemLevelUp(znItemInfo info) => GetGoodsList(znE_NEED_GOODS_CONTENTS.ItemLevelup)!.All(goods =>
        Player.goodsInfo.CheckGoods(goods, znGrowthFormula.GetItemLevelUpGoods(info.level, info.data!.grade, info.data.starGrade, goods)));

    public static znAttributeType GetFilterType(znAttributeType type) =>
        Cells.TryEnum<znAttributeType>($"Filter_{type}", out var filter) ? filter : znAttributeType.None;

    public static znClassFilter GetFilterType(znClassType type) =>
        Cells.TryEnum<znClassFilter>(type.ToString(), out var filter) ? filter : znClassFilter.All;

    /// <summary>The wardens that pass two filters, the strongest first; or the other way round. Those in the level sync are left out
    /// when that is asked for.</summary>
    public static List<znCharacterInfo> GetLeaderList(znAttrFlags<znAttributeType> attribute, znAttrFlags<znClassFilter> classType,
        bool isShowAll = false, bool isRemoveLevelSync = false, bool isSortDeck = false, bool isSortCombat = false, bool isInc = true)
    {
        bool isAllAttributes = attribute.IsAttr(znAttributeType.Filter_All), isAllClasses = classType.IsAttr(znClassFilter.All);
        var deck = isSortDeck ? Player.GetBattleDeckInfo() : null;
        var sorted = Player.leaderInfolist
            .Where(leader => leader.isActive || isShowAll)
            .Where(leader => !isRemoveLevelSync || !Player.levelSyncInfo.HasLeader(leader.key))
            .Where(leader => isAllAttributes || attribute.IsAttr(GetFilterType(leader.attribute)))
            .Where(leader => isAllClasses || classType.IsAttr(GetFilterType(leader.data.classType)))
            .OrderByDescending(leader => leader.isActive)
            .ThenByDescending(leader => deck?.GetLeader(leader.key) is not null)
            .ThenByDescending(leader => isSortCombat ? leader.GetDeckCombat() : 0)
            .ThenByDescending(leader => (leader.grade, leader.level, leader.reinforce))
            .ThenBy(leader => leader.key);
        return [.. isInc ? sorted : sorted.Reverse()];
    }

    public static List<int> GetAvailableReinforceLeaderList(IEnumerable<znCharacterInfo> leaders) =>
        [.. leaders.Where(leader => leader.level != 0 && Player.IsAvailableReinforceLeader(leader, false))
            .Select(leader => leader.key).Order()];

    /// <summary>The best skills that the captain has learnt.</summary>
    public static List<znSkillInfo> GetHighestSkillList(int count, IEnumerable<znSkillInfo> skills) =>
        [.. skills.Where(skill => skill.level > 0).OrderByDescending(skill => (skill.data.grade, skill.level)).ThenBy(skill => skill.key)
            .Take(count)];

    public static List<int> GetAvailableReinforceSkillList(IEnumerable<znSkillInfo> skills) =>
        [.. skills.Where(skill => skill.level != 0 && Player.IsReinforceSkill(skill, true)).Select(skill => skill.key)];

    /// <summary>The places of a warden's potential that the next roll fills anew: open at his rank, and not kept.</summary>
    public static List<int> GetPotentialSlotsToRoll(znPotentialPresetInfoParam preset, int reinforce) =>
        [.. Enumerable.Range(0, otherData.leaderPotentialCount)
            .Where(slot => otherDataList.CheckLeaderPotentialOpenGrade(slot, reinforce, out _) && preset.options.ElementAtOrDefault(slot) is not { isLock: true })];

    /// <summary>The special weapons that have enough copies for their next level.</summary>
    public static List<int> GetAvailableLevelupSpecialWeaponList(IEnumerable<znSpecialWeaponInfo> weapons) =>
        [.. weapons.Where(weapon => weapon.canRaise).Select(weapon => weapon.key)];

    /// <summary>The levels of a gacha whose rewards wait.</summary>
    public static List<int> GetAvailableGachaLevelRewardList(int packageKey)
    {
        if (Player.GetShopGachaLevelInfo(packageKey) is not { } info || Find<znDataInfoShopPackage>(packageKey) is not { } package
            || Find<znDataInfoGachaLevelRewardGroup>(package.gachaLevelRewardKey) is not { } group) return [];
        return [.. group.rewardList.Where(reward => reward.rewardKey != 0 && reward.level <= info.level && !info.IsGetReward(reward.level)).Select(reward => reward.level)];
    }

    /// <summary>The levels of all artifacts of the current grade added up, and the most that they can reach.</summary>
    public static void GetArtifactExp(znArtifactInfoWrapper artifacts, out int total, out int current)
    {
        var held = artifacts.infoList.FindAll(artifact => Find<znDataInfoArtifact>(artifact.key)?.grade == artifacts.level);
        (total, current) = (held.Count * otherData.artifactMaxLevel, held.Sum(artifact => artifact.level));
    }

    /// <summary>The artifacts of a grade that can rise.</summary>
    public static List<int> GetAvailableArtifactLevelupList(IEnumerable<znArtifactInfoParam> artifacts, int grade) =>
        [.. artifacts.Where(artifact => artifact.level != 0 && Find<znDataInfoArtifact>(artifact.key)?.grade == grade
            && artifact.level < otherData.artifactMaxLevel
            && artifact.count >= Need<znDataInfoArtifactLevelInfo>(artifact.level)?.cost).Select(artifact => artifact.key)];

    /// <summary>The loose pages that the player would get back for giving up skills. Unused: no skill can be given up.</summary>
    public static int GetResetSkillPoint(IReadOnlyCollection<znSkillInfo> skills, IReadOnlyCollection<int> keys)
    {
        var paid = 0d;
        foreach (var skill in skills.Where(skill => keys.Contains(skill.key)))
            for (var level = 1; level < skill.level; level++) paid += znGrowthFormula.GetSkillLevelUpGoods(skill.key, level, 1);
        return (int)MathF.Floor(otherData.protagonistResetSkillReturnCostProportion * (float)paid);
    }

    public static bool CheckNickNameChangeable() =>
        Player.goodsInfo.CheckGoods(znE_GOODS_TYPE.Crystal, otherData.nickNameChangeCost);

    /// <summary>True when copies are left of a skill that cannot be graded up any more.</summary>
    public static bool IsSkillExChangeAll() => Player.skillInfoList.Exists(skill => skill.isMaxReinforce && skill.count > 0);
}
