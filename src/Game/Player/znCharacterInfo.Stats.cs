namespace Wardens.Game;

public sealed partial class znCharacterInfo
{
    public float GetStat(znE_STAT type) => stat.GetStat(type);

    /// <summary>The chance of a critical hit.</summary>
    public float GetCriticalRate() => znGrowthFormula.GetCriticalRate(stat.GetStat(znE_STAT.Critical));

    /// <summary>The fraction by which a cooldown stat shortens cooldowns.</summary>
    public float GetSkillCoolTimeRate(float value) => Math.Max(1 - znGrowthFormula.GetSkillCoolTimeRate(value), 0);

    public void GetStatAll(Span<float> values, float rate, bool isBase) => stat.GetStatAll(values, rate, isBase);

    /// <summary>Sets what a summon has from its summoner, and heals it.</summary>
    public void SummonAddStat(ReadOnlySpan<float> values)
    {
        stat.SummonAddStat(values);
        UpdateHP();
    }

    /// <summary>Sets what the whole account adds, and heals the character.</summary>
    public void AddStatAll(ReadOnlySpan<float> values)
    {
        stat.AddStatAll(values);
        UpdateHP();
    }

    /// <summary>A stat as screens show it. None for a value of 0 (isCheckValue), or for a stat that no level raises (isCheckLevelup).</summary>
    public string? GetStatString(znCharacterStat stat, znE_STAT type, bool isShowName, bool isCheckValue, bool isCheckLevelup)
    {
        var value = stat.stat[(int)type];
        if (isCheckValue && value == 0 || isCheckLevelup && data.charStat?.levelStat.stat[(int)type] is null or 0) return null;
        var text = znGameUtil.GetStatString(type, type == znE_STAT.AtkSpeed ? 1 / stat.GetStat(type) : value, isShowName);
        return type switch
        {
            znE_STAT.SkillCooltime => $"{text} ({Percent(GetSkillCoolTimeRate(value))})",
            znE_STAT.Critical => $"{text} ({Percent(znGrowthFormula.GetCriticalRate(value))})",
            _ => text,
        };

        // These values come from a curve, where more than one decimal means nothing to the player.
        static string Percent(float rate) => znGameText.GetPercentString(MathF.Round(rate, 3));
    }

    public string? GetStatString(znE_STAT type, bool isShowName, bool isCheckValue, bool isCheckLevelup) =>
        GetStatString(stat, type, isShowName, isCheckValue, isCheckLevelup);

    /// <summary>The texts of all stats by <see cref="znE_STAT"/>.</summary>
    public string?[] GetStatValueStringsForWarden(znCharacterStat stat, bool isShowName, bool isCheckValue, bool isCheckLevelup) =>
        [.. Enumerable.Range(0, (int)znE_STAT.Count).Select(type => GetStatString(stat, (znE_STAT)type, isShowName, isCheckValue, isCheckLevelup))];

    public string?[] GetStatValueStringsForWarden(bool isCheckValue, bool isCheckLevelup) =>
        GetStatValueStringsForWarden(stat, true, isCheckValue, isCheckLevelup);
}
