namespace Wardens.Game;

/// <summary>Describes a buff in words. Each kind of buff has a class of its own with its sentences.</summary>
public class znBuffValueInfo
{
    /// <summary>Makes the texts of a kind; a kind that is missing here has none yet and stays silent.</summary>
    public static Dictionary<znE_BUFF_TYPE, Func<znBuffValueInfo>> Kinds { get; } = [];

    public znDataInfoBuff? data { get; private set; }

    /// <summary>The time to tell when the buff itself has none.</summary>
    public float buffTime { get; set; }

    public static znBuffValueInfo? Create(znDataInfoBuff buff)
    {
        if (buff.type is znE_BUFF_TYPE.None or znE_BUFF_TYPE.Count)
        {
            Log.Error($"BuffText type \uFFFD\uFFFD\uFFFD\uFFFD\uFFFD\uFFFD! {buff.type}");
            return null;
        }
        var text = Kinds.TryGetValue(buff.type, out var make) ? make() : new znBuffValueInfo();
        text.data = buff;
        text.Init_(buff);
        return text;
    }

    /// <summary>True for the stats that are better when they are lower.</summary>
    public static bool IsInverseStat(znE_STAT stat) => stat is znE_STAT.SkillPreDelay or znE_STAT.DamageReduction;

    protected virtual void Init_(znDataInfoBuff buff)
    {
    }

    /// <summary>The buffs of an aura last as long as the aura says.</summary>
    public virtual void SetBuffTime()
    {
        if (data is { skillKey: > 0 } && data.Skill is { type: znSkillType.Aura, param1: > 0 } aura) buffTime = aura.param1;
    }

    public virtual void GetText(int level, List<string> lines)
    {
    }

    public virtual void GetValueText(int level, List<string> lines) => lines.Add("");
}

/// <summary>Describes the stats that a buff of the whole account adds.</summary>
public class znStatBuffText(bool isRatio, znE_ADD_BUFF_APPLY_TYPE applyType, znDataInfoStat baseStat, znDataInfoStat levelStat) : znBuffValueInfo
{
    public bool isRatio { get; } = isRatio;
    public znE_ADD_BUFF_APPLY_TYPE applyType { get; } = applyType;

    /// <summary>The stats that change, with their values at a level.</summary>
    public IEnumerable<(znE_STAT Stat, float Value)> GetValues(int level) =>
        from stat in Enum.GetValues<znE_STAT>().SkipLast(1)
        let first = baseStat.stat[(int)stat]
        let each = levelStat.stat[(int)stat]
        where first != 0 || each != 0
        select (stat, level < 2 ? first : first + each * (level - 1));
}

/// <summary>Describes in words when a buff takes effect.</summary>
public class znBuffConditionTextBase
{
    /// <summary>Makes the texts of a kind of condition; a kind that is missing here stays silent.</summary>
    public static Dictionary<znE_BUFF_CONDITION_TYPE, Func<znBuffConditionTextBase>> Kinds { get; } = [];

    public znDataInfoBuffCondition? data { get; private set; }

    public static znBuffConditionTextBase Create(znDataInfoBuffCondition condition)
    {
        var text = Kinds.TryGetValue(condition.type, out var make) ? make() : new znBuffConditionTextBase();
        text.data = condition;
        return text;
    }

    public virtual void GetText(int level, List<string> lines)
    {
    }

    public virtual void GetValueText(int level, List<string> lines) => lines.Add("");
}
