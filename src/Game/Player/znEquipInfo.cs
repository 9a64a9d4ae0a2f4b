namespace Wardens.Game;

/// <summary>Which options of a piece of equipment are meant.</summary>
public enum znEquipOptionType { Main, Sub, Count }

/// <summary>A piece of the player's equipment, with its texts.</summary>
public abstract class znEquipInfo
{
    static readonly Color RangeColor = new(0xEF, 0xCF, 0x9C), BetterColor = new(0, 255, 0), WorseColor = new(255, 0, 0);

    public znDataInfoItem? data { get; protected set; }

    public int key => data?._key ?? 0;

    public virtual int level { get => 1; set { } }

    public virtual List<znItemOptionInfoParam>? mainOptions => null;

    public virtual List<znItemOptionInfoParam>? options => null;

    /// <summary>A stat after more levels; none when the equipment does not have it.</summary>
    public string? GetStatString(znE_STAT stat, int addLevel, bool isShowName)
    {
        if (data?.baseStat?.stat[(int)stat] is null or 0) return null;
        var value = 0f;
        znGrowthFormula.getStat(data.baseStat.stat[(int)stat], data.levelStat?.stat[(int)stat] ?? 0, level + addLevel, ref value);
        return znGameUtil.GetStatString(stat, value, isShowName);
    }

    /// <summary>All stats with their names, and the options; with addLevel only the bare values, to be shown beside the present ones.</summary>
    public string[] GetStatValueStrings(int addLevel)
    {
        var lines = Enumerable.Range(0, (int)znE_STAT.Count).Select(stat => GetStatString((znE_STAT)stat, addLevel, addLevel == 0)).OfType<string>().ToList();
        if (addLevel == 0) GetOptionStrings(lines, znEquipOptionType.Sub);
        return [.. lines];
    }

    /// <summary>Appends a line for each option. With another rune to compare, each line also shows the difference to the same stat there.</summary>
    public void GetOptionStrings(List<string> lines, znEquipOptionType type, znRuneInfo? other = null) =>
        AddLines(lines, type, other, GetWorth);

    /// <summary>As <see cref="GetOptionStrings"/>, for a rune on a character of a grade.</summary>
    public void GetRuneOptionStrings(List<string> lines, znEquipOptionType type, int targetGrade, znRuneInfo? other = null) =>
        AddLines(lines, type, other, (option, value) => GetRuneWorth(option, value, targetGrade));

    /// <summary>An option with its grade and the span of its value.</summary>
    public static string GetOptionString(int itemKey, znItemOptionInfoParam option, znEquipOptionType type) =>
        GetLine(itemKey, option, type, GetWorth);

    /// <summary>As <see cref="GetOptionString"/>, with the value that the option has on a character of a grade.</summary>
    public static string GetRuneOptionString(int itemKey, znItemOptionInfoParam option, znEquipOptionType type, int targetGrade) =>
        GetLine(itemKey, option, type, (option, value) => GetRuneWorth(option, value, targetGrade));

    /// <summary>The range of a stat in options of a grade, as it counts on a character of the target grade.</summary>
    public static string GetRuneOptionRange(int grade, znE_STAT stat, int targetGrade)
    {
        otherDataList.GetItemOptionMinAndMax(znE_ITEM_TYPE.None, grade, (int)stat, false, out var min, out var max);
        var (lowest, isPercent) = GetRuneWorth(stat, min, targetGrade);
        return znGameText.GetColorString(BetterColor, znGameText.GetStatRangeString(stat, isPercent, lowest, GetRuneWorth(stat, max, targetGrade).Value));
    }

    static (float Value, bool IsPercent) GetWorth(znItemOptionInfoParam option, float value) => (value, option.isPercent);

    static (float Value, bool IsPercent) GetRuneWorth(znItemOptionInfoParam option, float value, int targetGrade) =>
        option.isPercent ? GetRuneWorth((znE_STAT)option.statType, value, targetGrade) : (value, false);

    static (float Value, bool IsPercent) GetRuneWorth(znE_STAT stat, float value, int targetGrade) => stat switch
    {
        znE_STAT.Critical => (znGrowthFormula.GetCriticalRate_CalcPercent(value), false),
        znE_STAT.SkillCooltime => (znGrowthFormula.GetSkillCoolTimeRate_CalcPercent(value), false),
        _ when targetGrade >= 6 || znGameUtil.IsPlusStat(stat) => (value, true),
        _ => (value * otherData.runeConstValue, false),
    };

    /// <summary>The difference between two values as the player sees them; empty when both look the same.</summary>
    public static string GetOptionDifference(float value, float other, bool isPercent, znE_STAT stat)
    {
        var isWhole = !isPercent && znGameUtil.GetStatType(stat) == znStatStringType.Decimal;
        var difference = isWhole ? MathF.Truncate(value) - MathF.Truncate(other) : MathF.Round(value, 4) - MathF.Round(other, 4);
        if (difference == 0) return "";
        var size = Math.Abs(difference);
        var text = isPercent ? znGameText.GetShortPercentString(size) : znGameText.GetStatString(stat, size);
        return difference < 0 ? znGameText.GetColorString(WorseColor, $"-{text}") : znGameText.GetColorString(BetterColor, text);
    }

    void AddLines(List<string> lines, znEquipOptionType type, znRuneInfo? other, Func<znItemOptionInfoParam, float, (float Value, bool IsPercent)> getWorth)
    {
        List<znItemOptionInfoParam>? Of(znEquipInfo equipment) => type switch
        {
            znEquipOptionType.Main => equipment.mainOptions,
            znEquipOptionType.Sub => equipment.options,
            _ => null,
        };
        List<znItemOptionInfoParam> theirs = other is null ? [] : [.. Of(other) ?? []];
        foreach (var option in Of(this) ?? [])
        {
            var match = theirs.Find(their => their.statType == option.statType);
            if (match is not null) theirs.Remove(match);
            var line = GetLine(key, option, type, getWorth);
            if (line.Length == 0) znErrorLog.Print(true, znErrorLog.ERROR_ITEM_RUNE_OPTION, key, option.statType);
            else if (other is null) lines.Add(line);
            else
            {
                var (value, isPercent) = getWorth(option, option.pValue);
                lines.Add($"{line} {GetOptionDifference(value, getWorth(option, match?.pValue ?? 0).Value, isPercent, (znE_STAT)option.statType)}");
            }
        }
    }

    /// <summary>Writes the line of an option. getWorth says what a value is worth, and whether that is a percentage.</summary>
    static string GetLine(int itemKey, znItemOptionInfoParam option, znEquipOptionType type, Func<znItemOptionInfoParam, float, (float Value, bool IsPercent)> getWorth)
    {
        var (stat, tables) = ((znE_STAT)option.statType, otherDataList);
        var (value, isPercent) = getWorth(option, option.pValue);
        var text = isPercent ? $"{znGameUtil.GetStatString(stat)} {znGameText.GetShortPercentString(value)}" : znGameUtil.GetStatString(stat, value, true);
        if (type == znEquipOptionType.Sub)
        {
            tables.GetItemOptionMinAndMax(znE_ITEM_TYPE.None, option.grade, option.statType, false, out var min, out var max);
            var label = znGameText.GetColorString(znGameUtil.GetColotByString(znGameUtil.GetRankHexColorCode(option.grade)), $"[{(znE_GRADE)option.grade}]");
            return $"{label} {text} {Range(getWorth(option, min).Value, getWorth(option, max).Value, isPercent)}";
        }
        if (type == znEquipOptionType.Main)
        {
            if (Find<znDataInfoItem>(itemKey) is not { } row)
            {
                znErrorLog.Print(true, znErrorLog.ERROR_ITEM_RUNE, $"Rune Find Data Fail Key - {itemKey}");
                return "";
            }
            tables.GetItemOptionMinAndMax(row.type, row.grade, option.statType, true, out var min, out var max);
            return $"{text} {Range(min, max, option.isPercent)}";
        }
        return text;

        string Range(float min, float max, bool isPercent) => znGameText.GetColorString(RangeColor, znGameText.GetStatRangeString(stat, isPercent, min, max));
    }
}

/// <summary>A weapon, armour or accessory.</summary>
public sealed class znItemInfo : znEquipInfo
{
    public znItemInfoParam param { get; private set; } = new();

    public float count { get => param.count; set => param.count = value; }
    public override int level { get => param.level; set => param.level = value; }
    public override List<znItemOptionInfoParam> options => param.options;

    public void SetData(znItemInfoParam record)
    {
        data = Need<znDataInfoItem>(record.key);
        SetParam(record);
    }

    public void SetParam(znItemInfoParam record) => param = znDeepCopy.Copy(record);
}

/// <summary>How lists show a rune.</summary>
[Flags]
public enum znRuneListAttr { None, Select = 1, ShowMaxGrade = 2, SortInc = 4 }

/// <summary>A rune.</summary>
public sealed class znRuneInfo : znEquipInfo
{
    public znRuneInfoParam param { get; private set; } = new();
    public znAttrFlags<znRuneListAttr> attr { get; } = new();

    /// <summary>The places of the options that the last change replaced.</summary>
    public List<int> optionChangeIndex { get; } = [];

    public ulong uid => param.uid;
    public override List<znItemOptionInfoParam> mainOptions { get; } = [];
    public override List<znItemOptionInfoParam> options => param.options;

    /// <summary>False when there is no such rune; nothing is taken over then.</summary>
    public bool SetData(znRuneInfoParam record)
    {
        data = Need<znDataInfoItem>(record.key);
        if (data is null) return false;
        SetParam(record);
        return true;
    }

    public void SetParam(znRuneInfoParam record) => param = znDeepCopy.Copy(record);

    public int GetOptionLockCount() => param.GetLockOption().Count;

    /// <summary>True when a change would lose an option of a high grade.</summary>
    public bool IsHaveHighGradeOption() => options.Exists(option => !option.isLock && option.grade > 4);
}

/// <summary>A weapon with a skill, made for one character.</summary>
public sealed class znSpecialWeaponInfo : znEquipInfo
{
    /// <summary>None until the player has a record of it.</summary>
    public znSpecialWeaponInfoParam? param { get; private set; }
    public znDataInfoSpecialWeapon? specialWeaponData => data as znDataInfoSpecialWeapon;

    public float count => param?.count ?? 0;
    public int equipCount => param?.equipCount ?? 0;
    public override int level { get => param?.level ?? 0; set { } }
    public bool isActive => level > 0;
    public bool isMaxLevel => param is not null && level >= otherData.specialWeaponMaxLevel;

    /// <summary>True when it has copies to spare at the highest level. The last one always stays.</summary>
    public bool hasSpareCopies => isMaxLevel && count > 1;
    public int NextLevelupCost => otherDataList.GetSpecialWeaponLevelupCost(data?.grade ?? 0, level);

    /// <summary>The copies needed for the next level, including the one that always stays; 1 for a weapon that the player does not have.</summary>
    public int neededCopies => isActive ? NextLevelupCost + 1 : 1;

    public bool canRaise => isActive && !isMaxLevel && count >= neededCopies;

    /// <inheritdoc cref="znRuneInfo.SetData"/>
    public bool SetData(znSpecialWeaponInfoParam record)
    {
        data = Need<znDataInfoSpecialWeapon>(record.key);
        if (data is null) return false;
        SetParam(record);
        return true;
    }

    public void SetParam(znSpecialWeaponInfoParam record) => param = znDeepCopy.Copy(record);
}

/// <summary>A kind of usable item in the player's bag.</summary>
public sealed class znInventoryItemInfo
{
    public znDataInfoInventory? data { get; private set; }
    public znInventoryItemInfoParam param { get; private set; } = new();

    public int key => param.key;
    public float count => param.count;

    /// <inheritdoc cref="znRuneInfo.SetData"/>
    public bool SetData(znInventoryItemInfoParam record)
    {
        data = Need<znDataInfoInventory>(record.key);
        if (data is null) return false;
        SetParam(record);
        return true;
    }

    public void SetParam(znInventoryItemInfoParam record) => param = record;
}
