namespace Wardens.Game;

/// <summary>Finds what the player can do for a warden.</summary>
public static class znLeaderAlarmCheck
{
    public static znAttrFlags<znLeaderAlarmType> Check(znCharacterInfo info) => CheckLeader(info, new());

    public static bool CheckLeader(znCharacterInfo info) => Check(info).attr != 0;

    /// <summary>The same for the wardens of the current deck, up to the first one with something to do.</summary>
    public static znAttrFlags<znLeaderAlarmType> CheckAll()
    {
        var found = new znAttrFlags<znLeaderAlarmType>();
        if (!otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.WardensLeader)) return found;
        foreach (var place in Player.GetBattleDeckInfo()?.deckList ?? [])
            if (place.key > 0 && place.key != Player.pcInfo.key && Player.GetCharacterInfo(place.key) is { } leader && CheckLeader(leader, found).attr != 0) break;
        return found;
    }

    static znAttrFlags<znLeaderAlarmType> CheckLeader(znCharacterInfo info, znAttrFlags<znLeaderAlarmType> found)
    {
        if (znLeaderLevelAlarmCheck.Check(info).attr != 0) found.SetAttr(znLeaderAlarmType.Stat);
        if (znRuneEquipAlarmCheck.Check(info).attr != 0) found.SetAttr(znLeaderAlarmType.Rune);
        if (znLeaderGradeAlarmCheck.Check(info).attr != 0) found.SetAttr(znLeaderAlarmType.Grade);
        return found;
    }
}

/// <summary>Finds out whether a warden can reach the next level. Only wardens with a place in the level sync are raised by hand; all others follow them.</summary>
public static class znLeaderLevelAlarmCheck
{
    public static znAttrFlags<znLeaderLevelAlarmType> Check(znCharacterInfo info) =>
        Player.levelSyncInfo.HasLeader(info.key) && znGameUtil.CheckBattleDeckInsertableLeaderLevel(info) ? new(znLeaderLevelAlarmType.Levelup) : new();
}

/// <summary>Finds out whether a warden can be graded up.</summary>
public static class znLeaderGradeAlarmCheck
{
    public static znAttrFlags<znGradeUpAlarmType> Check(znCharacterInfo info) =>
        otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.WardenGradeup) && znGameUtil.CheckBattleDeckInsertableGrade(info) ? new(znGradeUpAlarmType.GradeUp) : new();
}

/// <summary>Finds out whether a warden could wear a rune but has none, or whether an unused rune of a higher grade would make him stronger.</summary>
public static class znRuneEquipAlarmCheck
{
    public static znAttrFlags<znRuneAlarmType> Check(znCharacterInfo info) =>
        info.isActive && otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.RuneLab) && (znGameUtil.isEquipableRune(info) || HasBetter(info))
            ? new(znRuneAlarmType.RunAutoEquip) : new();

    static bool HasBetter(znCharacterInfo info)
    {
        if (info.runeEquipInfo is not { uid: > 0 } record || Player.GetRuneInfo(record.uid) is not { } worn) return false;
        var better = Player.runeInfoList.FindAll(rune => rune.param.ownerKey <= 0 && rune.data!.grade > worn.data!.grade);
        if (better.Count == 0) return false;
        // There can be hundreds of runes, and a list asks this for each warden: so all are tried on one copy.
        var (power, copy) = (info.GetCombat(0), znCharacterInfo.Copy(info, 0, 0));
        return better.Exists(rune => copy.WearAndGetCombat(tried => tried.SetEquipRunes(new() { uid = rune.uid })) > power);
    }
}

/// <summary>Finds what the captain can do for himself.</summary>
public static class znMainCharacterAlarmCheck
{
    public static znAttrFlags<znMainCharacterAlarmType> Check()
    {
        var found = new znAttrFlags<znMainCharacterAlarmType>();
        found.SetAttr(znMainCharacterAlarmType.Stat, znMainLevelAlarmCheck.Check().attr != 0);
        found.SetAttr(znMainCharacterAlarmType.Item, znItemAlarmCheck.Check().attr != 0);
        found.SetAttr(znMainCharacterAlarmType.Skill, znSkillNotifyCheck.Check().attr != 0);
        return found;
    }
}

/// <summary>Finds out whether the captain can reach the next level.</summary>
public static class znMainLevelAlarmCheck
{
    public static znAttrFlags<znMainLevelAlarmType> Check() =>
        otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.MainCharacter) && CheckLevel() ? new(znMainLevelAlarmType.Leveup) : new();

    public static bool CheckLevel()
    {
        var level = Player.pcInfo.level;
        return level < otherData.playerMaxLevel && Player.goodsInfo.CheckGoods(znE_GOODS_TYPE.Gold, znGrowthFormula.GetNextExp(level, 1));
    }
}

/// <summary>Finds gear that can be combined, and better gear than what the captain wears.</summary>
public static class znItemAlarmCheck
{
    static readonly (znE_ITEM_TYPE Type, znItemAlarmType Combine, znItemAlarmType Equip)[] Kinds =
    [
        (znE_ITEM_TYPE.Weapon, znItemAlarmType.Weapon | znItemAlarmType.Combine_Weapon, znItemAlarmType.Equip_Weapon),
        (znE_ITEM_TYPE.Armor, znItemAlarmType.Armor | znItemAlarmType.Combine_Armor, znItemAlarmType.Equip_Armor),
        (znE_ITEM_TYPE.Accessory, znItemAlarmType.Accessory | znItemAlarmType.Combine_Accessory, znItemAlarmType.Equip_Accessory),
    ];

    public static znAttrFlags<znItemAlarmType> Check()
    {
        var found = new znAttrFlags<znItemAlarmType>();
        if (!otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.MainCharacter) || !otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.MainCharacterItem)) return found;
        foreach (var (type, combine, equip) in Kinds)
        {
            if (Player.itemInfoList.Exists(item => item.data?.type == type && item.level != 0 && CheckCombine(item))) found.SetAttr(combine);
            if (CheckAutoEquip(type)) found.SetAttr(equip);
        }
        return found;
    }

    /// <summary>An item can be combined, or it is worn and can be raised.</summary>
    public static bool CheckItem(znItemInfo item) => CheckCombine(item) || Player.isEquipItem(item.key) && CheckLevel(item);

    public static bool CheckCombine(znItemInfo item) => item.data is { nextKey: not 0 } && item.count >= otherData.itemCombineCount;

    public static bool CheckLevel(znItemInfo item) => item.level < otherData.itemMaxLevel && znGameUtil.CheckGoodsItemLevelUp(item);

    /// <summary>True when the best item of a kind is not worn, and can be raised until it beats the one that is.</summary>
    public static bool CheckAutoEquip(znE_ITEM_TYPE type) => znGameUtil.GetHighestItem(type, Player.itemInfoList) is { } best && !Player.isEquipItem(best.key)
        && (Player.itemInfoList.Find(item => item.data?.type == type && Player.isEquipItem(item.key)) is not { } worn || znGameUtil.CanOutdo(best, worn));
}

/// <summary>Finds what the captain can do for his skills.</summary>
public static class znSkillNotifyCheck
{
    static bool IsOpen => otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.MainCharacter) && otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.MainCharacterSkill);

    public static znAttrFlags<znSkillAlarmType> Check()
    {
        var found = new znAttrFlags<znSkillAlarmType>();
        if (!IsOpen) return found;
        found.SetAttr(znSkillAlarmType.Levelup, Player.skillInfoList.Exists(CheckSkillLevelup));
        found.SetAttr(znSkillAlarmType.Reinforce | znSkillAlarmType.Auto_Reinforce, Player.skillInfoList.Exists(CheckSkillReinforce));
        var active = Player.pcInfo.skillInfoList.Count(slot => slot.isActive);
        found.SetAttr(znSkillAlarmType.Auto_Equip, active < znDB_Skill.MaxEquipped && active < Player.GetLearnActiveSkillCount());
        return found;
    }

    /// <summary>True when a skill that the captain has equipped can be raised.</summary>
    public static bool CheckSkillLevelup(znSkillInfo skill) => IsOpen && Player.isEquipSkill(skill.key) && Player.IsLevelSkill(skill, checkMaxLevel: true);

    public static bool CheckSkillReinforce(znSkillInfo skill) => IsOpen && skill.level > 0 && Player.IsReinforceSkill(skill, checkMaxReinforce: true);

    public static bool CheckSkill(znSkillInfo skill) => CheckSkillLevelup(skill) || CheckSkillReinforce(skill);
}

/// <summary>Finds owned things whose collection reward the player has not taken yet.</summary>
public static class znCollectAlarmCheck
{
    public static znAttrFlags<znCollectAlarmType> Check()
    {
        var found = new znAttrFlags<znCollectAlarmType>();
        if (!otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.Collection)) return found;
        found.SetAttr(znCollectAlarmType.Leader, Check(znCollectType.Leader));
        found.SetAttr(znCollectAlarmType.Item, Check(znCollectType.Item));
        found.SetAttr(znCollectAlarmType.SpecialWeapon, Check(znCollectType.SpecialWeapon));
        return found;
    }

    public static bool Check(znCollectType type)
    {
        var waiting = new List<int>();
        if (type < znCollectType.Skill) Player.GetCollectRewardAll(type, waiting);
        return waiting.Count > 0;
    }
}

/// <summary>Finds a relation whose wardens are all strong enough for a further level.</summary>
public static class znRelationAlarmCheck
{
    public static bool Check() => otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.Relation) && Player.relation.Exists(CheckAvailable);

    public static bool CheckAvailable(znRelationInfo relation) =>
        relation.data is { } row && Enumerable.Range(0, row.collectBuff.Count).Any(index => CheckAvailable(relation, index));

    public static bool CheckAvailable(znRelationInfo relation, int index) => relation.data is { } row && !relation.param.activeLevelList.Contains(index)
        && row.leaderKeyList.TrueForAll(key => Player.GetCharacterInfo(key) is { isActive: true } leader && leader.reinforce >= row.collectBuff[index].Level);
}
