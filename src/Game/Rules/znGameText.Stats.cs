namespace Wardens.Game;

public static partial class znGameText
{
    /// <summary>The value of a stat as it is shown.</summary>
    public static string GetStatString(znE_STAT type, float value) => GetStatString(znGameUtil.GetStringStatType(type), value);

    /// <summary>The span of a stat: [5~10%].</summary>
    public static string GetStatRangeString(znE_STAT type, bool isPercent, float minValue, float maxValue)
    {
        var kind = isPercent ? znStatStringType.Percent : znGameUtil.GetStatType(type);
        return $"[{GetStatString(kind, minValue).TrimEnd('%')}~{GetStatString(kind, maxValue)}]";
    }

    /// <summary>A fraction as a percentage that reads at a glance, with two decimals at most: 0.253891 is 25.39%.</summary>
    public static string GetShortPercentString(float value) => GetPercentString(MathF.Round(value, 4));

    static string GetStatString(znStatStringType kind, float value) => kind switch
    {
        znStatStringType.Percent => GetShortPercentString(value),
        znStatStringType.Float => GetFloatString(MathF.Round(value, 2)),
        _ => GetCommaString(MathF.Truncate(value)),
    };
}
