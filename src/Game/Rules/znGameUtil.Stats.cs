namespace Wardens.Game;

/// <summary>How the value of a stat is shown.</summary>
public enum znStatStringType { Decimal, Float, Percent }

public static partial class znGameUtil
{
    public static znStatStringType GetStatType(znE_STAT type) => type switch
    {
        znE_STAT.AtkIncRate or znE_STAT.AtkSpeed or znE_STAT.CriticalDamage or znE_STAT.BossDamage or znE_STAT.Bastion
            or znE_STAT.SkillPreDelay or znE_STAT.DamageReduction or znE_STAT.MoveSpeed => znStatStringType.Percent,
        znE_STAT.HPRecovery => znStatStringType.Float,
        _ => znStatStringType.Decimal,
    };

    /// <summary>As <see cref="GetStatType"/>, but the attack speed reads as a number.</summary>
    public static znStatStringType GetStringStatType(znE_STAT type) =>
        type == znE_STAT.AtkSpeed ? znStatStringType.Float : GetStatType(type);

    /// <summary>The larger time rewards are shown in percent.</summary>
    public static znStatStringType GetBuffType(znE_COLLECT_BUFF_TYPE type) =>
        type is znE_COLLECT_BUFF_TYPE.NormalTimeRewardInc or znE_COLLECT_BUFF_TYPE.SpecialTimeRewardInc
            ? znStatStringType.Percent : znStatStringType.Decimal;

    /// <summary>True for the stats whose percentages add up instead of multiplying.</summary>
    public static bool IsPlusStat(znE_STAT type) => type is not (znE_STAT.Attack or znE_STAT.HP or znE_STAT.HPRecovery);

    public static string GetStatString(znE_STAT type) => znGameText.GetText($"GT_{type}");

    /// <summary>The value of a stat, with the stat's name before it if wanted.</summary>
    public static string GetStatString(znE_STAT type, float value, bool isShowName)
    {
        var text = znGameText.GetStatString(type, value);
        return isShowName ? $"{GetStatString(type)} {text}" : text;
    }

    /// <summary>The stats of a thing after addLevel more levels. With 0, each value comes with the name of its stat.</summary>
    public static string[] GetCurStatValueString(float[] current, float[] perLevel, int addLevel) =>
        [.. from type in StatsOf(current) select GetStatString(type, current[(int)type] + addLevel * perLevel[(int)type], addLevel == 0)];

    /// <summary>Appends the stats that something has at a level.</summary>
    public static void GetStatValueString(float[] baseValue, float[] perLevel, int level, List<string> list) =>
        list.AddRange(StatsOf(baseValue).Select(type =>
        {
            var value = 0f;
            znGrowthFormula.getStat(baseValue[(int)type], perLevel[(int)type], level, ref value);
            return GetStatString(type, value, true);
        }));

    public static string[] GetStatPercentString(znDataInfoStat baseStat, znDataInfoStat levelStat, int level)
    {
        var list = new List<string>();
        GetStatValueString(baseStat.stat, levelStat.stat, level, list);
        return [.. list];
    }

    /// <summary>An option of a warden's potential: its grade, what it gives, and what one of its grade can give.</summary>
    public static string GetPotentialOptionString(znPotentialOptionInfoParam option)
    {
        var type = (znE_STAT)option.statType;
        var curve = PercentCurve(type);
        var stat = !option.isPercent ? GetStatString(type, option.pValue, true)
            : curve is not null ? GetStatString(type, curve(option.pValue), true)
            : $"{GetStatString(type)} {znGameText.GetShortPercentString(option.pValue)}";

        otherDataList.GetPotentialOptionMinAndMax(znE_ITEM_TYPE.None, option.grade, option.statType, out var min, out var max);
        var range = curve is null ? znGameText.GetStatRangeString(type, option.isPercent, min, max)
            : znGameText.GetStatRangeString(type, false, curve(min), curve(max));
        var rank = znGameText.GetColorString(GetColotByString(GetRankHexColorCode(option.grade)), $"[{(znE_GRADE)option.grade}]");
        return $"{rank} {stat} {znGameText.GetColorString(GetColotByString("#EFCF9C"), range)}";
    }

    /// <summary>The name of a stat and the range that a potential can give of it.</summary>
    public static string GetPotentialRangeString(znE_STAT type, float min, float max)
    {
        var range = PercentCurve(type) is { } curve ? znGameText.GetStatRangeString(type, false, curve(min), curve(max)) : znGameText.GetStatRangeString(type, true, min, max);
        return $"{GetStatString(type)} {znGameText.GetColorString(GetColotByString("#7FE09B"), range)}";
    }

    /// <summary>How the points of a stat become percents; none where they are shown as they are.</summary>
    static Func<float, float>? PercentCurve(znE_STAT type) => type switch
    {
        znE_STAT.Critical => znGrowthFormula.GetCriticalRate_CalcPercent,
        znE_STAT.SkillCooltime => znGrowthFormula.GetSkillCoolTimeRate_CalcPercent,
        _ => null,
    };

    static IEnumerable<znE_STAT> StatsOf(float[] values) =>
        Enumerable.Range(0, (int)znE_STAT.Count).Where(i => values[i] != 0).Select(i => (znE_STAT)i);
}
