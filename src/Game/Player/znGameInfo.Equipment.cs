namespace Wardens.Game;

public sealed partial class znGameInfo
{
    public znItemInfo? GetItemByKey(int key)
    {
        foreach (var item in itemInfoList)
            if (item.key == key) return item;
        return null;
    }

    public znInventoryItemInfo? GetInventoryItemInfo(int key) => inventory.Find(item => item.key == key);

    public znRuneInfo? GetRuneInfo(ulong uid)
    {
        foreach (var rune in runeInfoList)
            if (rune.uid == uid) return rune;
        return null;
    }

    public znSkillInfo? GetSkillByKey(int key)
    {
        var found = skillInfoList.Find(skill => skill.key == key);
        if (found is null) znErrorLog.Print(false, znErrorLog.ERROR_SKILL_NOT_FOUND, $"znSkillInfo Key {key}");
        return found;
    }

    public znSpecialWeaponInfo? GetSpecialWeaponInfo(int key)
    {
        foreach (var weapon in specialWeaponInfoList)
            if (weapon.key == key) return weapon;
        return null;
    }

    public znItemInfoParam? GetItemParamByKey(int key)
    {
        var found = GetItemByKey(key);
        if (found is null) znErrorLog.Print(false, znErrorLog.ERROR_ITEM, $"GetItemParamByKey {key}");
        return found?.param;
    }

    public znRuneInfoParam? GetRuneParam(ulong uid)
    {
        var found = GetRuneInfo(uid);
        if (found is null) znErrorLog.Print(false, znErrorLog.ERROR_ITEM_RUNE, $"GetRuneParamByKey {uid}");
        return found?.param;
    }

    public bool isEquipSkill(int key) => pcInfo.skillInfoList.Exists(slot => slot.data._key == key);

    /// <summary>The captain's skill of a kind, active or passive.</summary>
    public znSkillSlot? GetEquipSkill(znSkillType type) =>
        pcInfo.skillInfoList.Find(slot => znGameUtil.ConvertUISkillType(slot.data.type) == znGameUtil.ConvertUISkillType(type));

    public bool isEquipSkillType(znSkillType type) => GetEquipSkill(type) is not null;

    public bool isEquipItem(int key) => pcInfo.itemEquipInfo.Exists(item => item.key == key);

    /// <summary>How many active skills the captain has learnt.</summary>
    public int GetLearnActiveSkillCount() => skillInfoList.Count(skill => skill is { level: > 0, isActive: true });

    public int GetRuneInventoryMax() =>
        (int)(otherData.runeMaxCount + runeInventoryLevel * otherData.runeInventoryAddPerLevel);

    public bool IsSkillMaxLevel(znSkillInfo info) => info.level >= otherData.playerSkillMaxLevel;

    public bool IsSkillMaxReinforce(znSkillInfo info) => info.isMaxReinforce;

    /// <summary>True when the skill points for another level are there.</summary>
    public bool IsLevelSkill(znSkillInfo info, bool checkMaxLevel) => !(checkMaxLevel && IsSkillMaxLevel(info))
        && goodsInfo.CheckGoods(znE_GOODS_TYPE.SkillPoint, znGrowthFormula.GetSkillLevelUpGoods(info.key, info.level, 1));

    /// <summary>True when the copies for another grade-up are there.</summary>
    public bool IsReinforceSkill(znSkillInfo info, bool checkMaxReinforce) => !(checkMaxReinforce && info.isMaxReinforce)
        && info.count >= otherDataList.GetSkillReinforceCost(info.reinforce, info.data.grade);

    /// <summary>Appends the runes that can be combined; 0 stands for any grade or type.
    /// Leaves out runes that carry one of the marks and, without ShowMaxGrade, those of the highest grade.</summary>
    public void GetRuneCombineEnableList(int grade, int type, List<znRuneInfo> runeList, znRuneListAttr attr) =>
        runeList.AddRange(runeInfoList.Where(rune => rune.param is { ownerKey: <= 0, isLock: false }
            && (rune.data!.grade != 6 || attr.HasFlag(znRuneListAttr.ShowMaxGrade))
            && (grade == 0 || rune.data.grade == grade) && (type == 0 || rune.param.itemType == type) && !rune.attr.IsAttr(attr)));

    /// <inheritdoc cref="GetRuneCombineEnableList(int, int, List{znRuneInfo}, znRuneListAttr)"/>
    public void GetRuneCombineEnableList(int grade, int type, List<ulong> uidList)
    {
        var runes = new List<znRuneInfo>();
        GetRuneCombineEnableList(grade, type, runes, znRuneListAttr.None);
        uidList.AddRange(runes.Select(rune => rune.uid));
    }

    /// <summary>Adds the runes that can be combined, for each grade that passes the filter and is not listed yet.
    /// Only those of the same type as the first rune of that grade.</summary>
    public void GetRuneCombineAllEnableList(Dictionary<int, List<ulong>> uidDic, ulong gradeFilter)
    {
        foreach (var rune in runeInfoList)
        {
            var grade = rune.data!.grade;
            if (!znGameUtil.IsValue(gradeFilter, (ulong)(znE_FILTER_GRADE.None | znGameUtil.ConvertGrade(grade))) || uidDic.ContainsKey(grade)) continue;
            var runes = uidDic[grade] = [];
            GetRuneCombineEnableList(grade, rune.param.itemType, runes);
        }
    }
}
