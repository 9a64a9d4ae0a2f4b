namespace Wardens.Game;

/// <summary>How characters and equipment grow, what they are worth in battle, and what growing costs. Screens show these numbers and the
/// local server charges them.</summary>
public static class znGrowthFormula
{
    static znGlobalConstData Const => otherData;

    /// <summary>Adds the stats of a character at a level and applies the ratio to the whole; each level weighs a little more than the one
    /// before.</summary>
    public static void ComputeLevelStat(Span<float> stats, znDataInfoStat baseStat, znDataInfoStat levelStat, int level, float ratio)
    {
        for (var i = 0; i < stats.Length; i++)
        {
            getLevelStat(baseStat.stat[i], levelStat.stat[i], level, ref stats[i]);
            stats[i] *= ratio;
        }
    }

    public static void getLevelStat(float baseValue, float perLevel, int level, ref float value) =>
        value += level < 2 ? baseValue : baseValue + perLevel * (level - 1) * (1 + 0.01f * (level - 1));

    /// <summary>Adds the stats of something that grows evenly, and applies the ratio to the whole.</summary>
    public static void ComputeStat(Span<float> stats, znDataInfoStat? baseStat, znDataInfoStat? levelStat, int level, float ratio)
    {
        for (var i = 0; i < stats.Length; i++)
        {
            getStat(baseStat?.stat[i] ?? 0, levelStat?.stat[i] ?? 0, level, ref stats[i]);
            stats[i] *= ratio;
        }
    }

    public static void getStat(float baseValue, float perLevel, int level, ref float value) =>
        value += level < 2 ? baseValue : baseValue + (level - 1) * perLevel;

    /// <summary>Adds what the levels of single stats give.</summary>
    public static void ComputeStat(Span<float> stats, znDataInfoStat levelStat, znStatLevelInfo levels)
    {
        for (var i = 0; i < stats.Length; i++) stats[i] += levelStat.stat[i] * Math.Max(levels.GetLevel((znE_STAT)i) - 1, 0);
    }

    /// <summary>Raises the stats by grade-ups; a step of 1 is none.</summary>
    public static void ComputeReinforceStat(Span<float> stats, znDataInfoStat gradeStat, int reinforce)
    {
        for (var i = 0; i < stats.Length; i++) GetReinforceStat(gradeStat.stat[i], reinforce, ref stats[i]);
    }

    public static void GetReinforceStat(float gradeValue, int reinforce, ref float value)
    {
        if (gradeValue > 0 && reinforce > 1) value *= 1 + (reinforce - 1) * gradeValue;
    }

    /// <summary>The combat power: each stat by its weight.</summary>
    public static float GetCombat(znCharacterStat stat)
    {
        var sum = 0f;
        for (var type = znE_STAT.Attack; type < znE_STAT.Count; type++)
        {
            // GetStat gives a time and a factor for these two, which fall as the stat grows.
            var value = type is znE_STAT.AtkSpeed or znE_STAT.SkillCooltime ? stat.stat[(int)type] : stat.GetStat(type);
            if (znGameUtil.GetStatType(type) == znStatStringType.Percent) value *= 100;
            sum += value * otherDataList.combatPowerValue[(int)type];
        }
        return MathF.Truncate(sum);
    }

    /// <summary>The chance of a critical hit, which nears 1 as the stat grows.</summary>
    public static float GetCriticalRate(float critical) => 1 - Const.criticalConst / (Const.criticalConst + critical);

    /// <summary>The critical stat that is needed for a given chance of critical hits.</summary>
    public static float GetCriticalRate_CalcPercent(float rate) => Inverse(Const.criticalConst, rate);

    /// <summary>The factor of cooldowns, which nears 0 as the stat grows.</summary>
    public static float GetSkillCoolTimeRate(float coolTime) => Const.skillCoolTimeConst / (Const.skillCoolTimeConst + coolTime);

    /// <summary>The cooldown stat that is needed to shorten cooldowns by a given fraction.</summary>
    public static float GetSkillCoolTimeRate_CalcPercent(float rate) => Inverse(Const.skillCoolTimeConst, rate);

    /// <summary>The gold for further levels of the captain.</summary>
    public static double GetNextExp(int level, int addLevel) =>
        SumLevels(level, addLevel, at => Const.mainLevelupCostBase + (double)((float)at * Const.mainLevelupCostAddLevel));

    /// <summary>What further levels of a warden cost; -1 for none.</summary>
    public static float GetLeaderLevelUpGoods(int level, int addLevel) => addLevel == 0 ? -1
        : (float)SumLevels(level, addLevel, at => Const.leaderLevelupCostBase + (double)((float)at * Const.leaderLevelupCostAddLevel));

    /// <summary>The price of a warden's next level; other contents have none.</summary>
    public static double GetNeedGoods(znE_NEED_GOODS_CONTENTS contents, znCharacterInfoParam param, znE_GOODS_TYPE goods)
    {
        if (contents == znE_NEED_GOODS_CONTENTS.LeaderLevelup) return GetLeaderLevelUpGoods(param.level, 1);
        Log.Error($"GetNeedGoods {contents} {goods}");
        return 0;
    }

    /// <summary>The skill points for further levels of a skill; -1 for one that is not learnt.</summary>
    public static double GetSkillLevelUpGoods(int key, int level, int addLevel)
    {
        if (level == 0) return -1;
        var grade = Find<znDataInfoSkill>(key)?.grade ?? 1;
        var factor = (grade - 1) * Const.skillLevelupCostGrade + 1;
        return SumLevels(level, addLevel, at => (Const.skillLevelupCostBase + at * Const.skillLevelupCostAddLevel) * factor);
    }

    /// <summary>The item points for the next level of an item.</summary>
    public static float GetItemLevelUpGoods(int level, int grade, int starGrade, znE_GOODS_TYPE goods)
    {
        if (level == 0) return 0;
        if (goods == znE_GOODS_TYPE.ItemPoint)
            return MathF.Truncate((Const.itemLevelupCostBase + level * Const.itemLevelupCostAddLevel)
                * (Const.itemLevelupCostGrade * (grade - 1) + 1) * (Const.itemLevelupCostStarGrade * (starGrade - 1) + 1));
        znErrorLog.Print(false, znErrorLog.ERROR_ITEM_GOODS_ITEM_POINT, $"GetItemLevelUpGoods {goods}");
        return 0;
    }

    /// <summary>How many of a warden's own stones a grade-up takes, and how many of others of its attribute; -1 for none.</summary>
    public static int GetLeaderGradeUpGoods(int n) => n == 0 ? -1 : (n + 1) / 2;

    /// <inheritdoc cref="GetLeaderGradeUpGoods"/>
    public static int GetLeaderGradeUpOtherTribeGoods(int n) => n == 0 ? -1 : n / 2;

    /// <summary>Each option that is kept makes the next roll of a potential dearer.</summary>
    public static double GetPotentialRollNeedGoods(int lockCount) => 100 * Math.Pow(2, lockCount) + 100;

    /// <summary>The inverse of both curves. They never reach 1, so 1 gives 0.</summary>
    static float Inverse(float constant, float rate) => rate == 1 ? 0 : constant / (1 - rate) - constant;

    static double SumLevels(int level, int addLevel, Func<int, double> cost)
    {
        var sum = 0d;
        for (var at = level; at < level + addLevel; at++) sum += Math.Truncate(cost(at));
        return sum;
    }
}
