namespace Wardens.Game;

/// <summary>The stats of one character: what it has by itself and by what it wears, and what others add.</summary>
public sealed class znCharacterStat
{
    const int Count = (int)znE_STAT.Count;

    /// <summary>Where the stats of worn items and runes are looked up.</summary>
    public Func<int, znItemInfoParam?>? CB_GetItemInfoParam;
    public Func<ulong, znRuneInfoParam?>? CB_GetRuneInfoParam;

    readonly float[] runeAddStat = new float[Count], potentialAddStat = new float[Count];

    /// <summary>The captain's levels of single stats.</summary>
    public znStatLevelInfo? statsLevel { get; private set; }

    /// <summary>Level, equipment, runes, potential and grade-ups.</summary>
    public float[] baseStat { get; } = new float[Count];

    /// <summary>What the whole account adds.</summary>
    public float[] addStat { get; } = new float[Count];

    /// <summary>The stats before all buffs.</summary>
    public float[] characterStat { get; } = new float[Count];
    public float[] buffStat { get; } = new float[Count];

    /// <summary>What a summon has from its summoner.</summary>
    public float[] summonAddStat { get; } = new float[Count];

    /// <summary>The stats that count, before caps and conversions.</summary>
    public float[] stat { get; } = new float[Count];

    public znDataInfoCharacter? data { get; private set; }
    public znCharacterInfoParam param { get; private set; } = new();

    /// <summary>The factor of the stats that come with levels.</summary>
    public float statRatio { get; private set; } = 1;

    static znGlobalConstData Const => otherData;

    public void SetData(znCharacterInfoParam? record, znStatLevelInfo? levels, float ratio)
    {
        if (record is null)
        {
            znErrorLog.Print(true, znErrorLog.ERROR_CHARACTER);
            return;
        }
        param = record;
        data = Need<znDataInfoCharacter>(record.key);
        SetStatRatio(ratio);
        if (data?.characterType != znCharacterType.Player) return;
        if (levels is null) znErrorLog.Print(true, znErrorLog.ERROR_CHARACTER_STAT);
        else statsLevel = levels;
    }

    /// <summary>Computes all from the character's record. What buffs, summoner and account add stays as it is.</summary>
    public void ComputeStat()
    {
        if (data?.charStat is not { } rows) return;
        Array.Clear(baseStat);
        Array.Clear(characterStat);
        znGrowthFormula.ComputeLevelStat(baseStat, rows.baseStat, rows.levelStat, param.level, statRatio);
        AddSpecialWeapon();
        if (!AddItems() || !AddRune()) return;
        AddPotential();
        if (data.characterType == znCharacterType.WardenLeader && param.reinforce > 0 && rows.gradeStat is { } grades)
            znGrowthFormula.ComputeReinforceStat(baseStat, grades, param.reinforce + 1);
        ComputeCharacterStat();
        CompleteStat();
    }

    public void ComputeCharacterStat()
    {
        for (var i = 0; i < Count; i++) characterStat[i] = baseStat[i] + summonAddStat[i];
    }

    public void CompleteStat()
    {
        for (var i = 0; i < Count; i++) stat[i] = characterStat[i] + buffStat[i] + addStat[i];
    }

    /// <summary>Adds up the stat buffs of a list. A buff that cannot be counted is left out.</summary>
    public void ComputeBuffStat(List<znBuffEffect> buffs)
    {
        Array.Clear(buffStat);
        Span<float> values = stackalloc float[Count], source = stackalloc float[Count];
        foreach (var buff in buffs)
        {
            if (buff is not znStatBuff { data.type: znE_BUFF_TYPE.Stat } statBuff) continue;
            values.Clear();
            znGrowthFormula.ComputeStat(values, statBuff.baseStat, statBuff.levelStat, buff.level, 1);

            var isOwn = buff.data.dataType == znE_BUFF_DATA_TYPE.Data;
            if (isOwn != (buff.data.valueType == znE_BUFF_VALUE_TYPE.Const))
            {
                if (isOwn) znErrorLog.Print(false, znErrorLog.ERROR_BUFF_VALUE_TYPE, $"DataType == TargetStat && ValueType == Percent {buff.key}");
                else Log.ErrorOnce($"ValueType == Percent {buff.key}");
                continue;
            }
            if (!isOwn)
            {
                if ((buff.data.dataType == znE_BUFF_DATA_TYPE.AttackerStat ? buff.attacker : buff.target) is not { } from) continue;
                from.stat.GetStatAll(source, 1, true);
            }
            for (var i = 0; i < Count; i++)
                buffStat[i] += isOwn || znGameUtil.GetStatType((znE_STAT)i) == znStatStringType.Percent ? values[i] : source[i] * values[i];
        }
        CompleteStat();
    }

    public void AddStatAll(ReadOnlySpan<float> values)
    {
        values.CopyTo(addStat);
        CompleteStat();
    }

    public void SummonAddStat(ReadOnlySpan<float> values)
    {
        values.CopyTo(summonAddStat);
        ComputeCharacterStat();
        CompleteStat();
    }

    /// <summary>Takes effect when the stats are computed next.</summary>
    public void SetStatRatio(float ratio) => statRatio = ratio + 1;

    public void SetStatRatioWithComputeStat(float ratio)
    {
        SetStatRatio(ratio);
        ComputeStat();
    }

    /// <summary>A stat as the battle reads it: the attack speed as seconds between attacks, the cooldown as a factor, others within their
    /// bounds.</summary>
    public float GetStat(znE_STAT type)
    {
        var value = stat[(int)type];
        return type switch
        {
            znE_STAT.AtkSpeed => Math.Max(Const.attackSpeed / Math.Max(1 + value, 0.1f), Const.attackSpeedMax),
            znE_STAT.SkillPreDelay => Math.Min(value, 1),
            znE_STAT.SkillCooltime => znGrowthFormula.GetSkillCoolTimeRate(value),
            znE_STAT.DamageReduction => Math.Min(value, Const.damageReductionMax),
            znE_STAT.MoveSpeed => Math.Min(Const.moveSpeed * (1 + value), Const.moveSpeedMax),
            _ => value,
        };
    }

    /// <summary>Writes all stats times a rate; with isBase, those before the buffs.</summary>
    public void GetStatAll(Span<float> values, float rate, bool isBase)
    {
        var from = isBase ? characterStat : stat;
        for (var i = 0; i < Count; i++) values[i] = from[i] * rate;
    }

    /// <summary>The heights of the stat graph, between the lowest and highest that any warden has.</summary>
    public float[] GetGroupStat()
    {
        var values = new float[(int)znStatGroupType.Count];
        if (data?.charStat is not { } rows) return values;
        var skills = data.skillKeyList.Select(key => Need<znDataInfoSkill>(key));
        var skill = skills.FirstOrDefault(skill => skill?.IsActive() == true) ?? skills.LastOrDefault();
        for (var i = 0; i < values.Length; i++)
        {
            var (low, high) = (znGameUtil.statGraphMinList[i], znGameUtil.statGraphMaxList[i]);
            var part = high > low ? Math.Max(znGameUtil.CalcGroupStat(rows.baseStat, skill, (znStatGroupType)i) - low, 0) / (high - low) : 0;
            values[i] = part * (1 - Const.statGraphMin) + Const.statGraphMin;
        }
        return values;
    }

    /// <summary>The stats that a character would have with more levels and grade-ups.</summary>
    public static znCharacterStat Copy(znCharacterStat source, int addReinforce, int addLevel, float ratio)
    {
        var record = znDeepCopy.Copy(source.param);
        record.level += addLevel;
        record.reinforce += addReinforce;
        var copy = new znCharacterStat { CB_GetItemInfoParam = source.CB_GetItemInfoParam, CB_GetRuneInfoParam = source.CB_GetRuneInfoParam };
        source.buffStat.CopyTo(copy.buffStat, 0);
        copy.SetData(record, record.key == Player.pcInfo.key ? Player.statLevel : null, ratio);
        copy.ComputeStat();
        if (copy.data is { } data)
        {
            Array.Clear(copy.addStat);
            Player.addBuffInfo.GetAddBuffStat(copy.characterStat, data.tribeType, data.attribute, copy.addStat);
        }
        copy.CompleteStat();
        return copy;
    }

    void AddSpecialWeapon()
    {
        var key = param.specialWeaponInfo.key;
        if (key <= 0 || Need<znDataInfoSpecialWeapon>(key) is not { } row) return;
        znGrowthFormula.ComputeStat(baseStat, row.baseStat, row.levelStat, Player.GetSpecialWeaponInfo(key)?.level ?? 0, 1);
    }

    bool AddItems()
    {
        if (param.itemEquipInfo.Count == 0) return true;
        if (CB_GetItemInfoParam is null)
        {
            znErrorLog.Print(true, znErrorLog.ERROR_ITEM_EQUIPMENT, "CB_GetItemInfoParam is missing");
            return false;
        }
        foreach (var worn in param.itemEquipInfo)
        {
            if (CB_GetItemInfoParam(worn.key) is not { } item) continue;
            if (Need<znDataInfoItem>(item.key) is { } row)
                znGrowthFormula.ComputeStat(baseStat, row.baseStat, row.levelStat, item.level, 1);
            foreach (var option in item.options) Add(option.statType, option.pValue, option.isPercent, null);
        }
        return true;
    }

    bool AddRune()
    {
        if (CB_GetRuneInfoParam is null)
        {
            znErrorLog.Print(true, znErrorLog.ERROR_ITEM_RUNE, "CB_GetRuneInfoParam is missing");
            return false;
        }
        if (param.runeEquipInfo is not { uid: not 0 } worn || CB_GetRuneInfoParam(worn.uid) is not { } rune) return true;
        Array.Clear(runeAddStat);
        foreach (var option in rune.options)
        {
            // Up to grade 5 a percentage is worth a fixed amount.
            if (option.isPercent && data!.grade < 6 && !znGameUtil.IsPlusStat((znE_STAT)option.statType))
                Add(option.statType, option.pValue * Const.runeConstValue, false, null);
            else Add(option.statType, option.pValue, option.isPercent, runeAddStat);
        }
        Join(runeAddStat);
        return true;
    }

    void AddPotential()
    {
        var (presets, active) = (param.potentialInfo.presetInfo, param.potentialInfo.preset);
        if (active < 0 || active >= presets.Count) return;
        Array.Clear(potentialAddStat);
        foreach (var option in presets[active].options) Add(option.statType, option.pValue, option.isPercent, potentialAddStat);
        Join(potentialAddStat);
    }

    /// <summary>Adds to a stat; a percentage multiplies it. If sums are given, percentages of additive stats are collected there
    /// instead, converted to amounts of the stat.</summary>
    void Add(int type, float value, bool isPercent, float[]? sums)
    {
        // An old save may contain a stat that no longer exists.
        if (type is < 0 or >= Count) return;
        if (!isPercent) baseStat[type] += value;
        else if (sums is null || !znGameUtil.IsPlusStat((znE_STAT)type)) baseStat[type] *= 1 + value;
        else sums[type] += (znE_STAT)type switch
        {
            znE_STAT.Critical => znGrowthFormula.GetCriticalRate_CalcPercent(value),
            znE_STAT.SkillCooltime => znGrowthFormula.GetSkillCoolTimeRate_CalcPercent(value),
            _ => value,
        };
    }

    void Join(float[] sums)
    {
        for (var i = 0; i < Count; i++) baseStat[i] += sums[i];
    }
}
