namespace Wardens.Game;

/// <summary>The combat stats; Count stands for none.</summary>
public enum znE_STAT
{
    Attack, AtkIncRate, AtkSpeed, Critical, CriticalDamage, BossDamage, Bastion, SkillPreDelay, SkillCooltime, HP, HPRecovery,
    DamageReduction, MoveSpeed, Count
}

/// <summary>A value for each combat stat, from a column named after each.</summary>
public class znDataInfoStat : znDataInfoBase
{
    public znDataInfoStat(RowReader r) : this(r, false)
    {
        for (var kind = znE_STAT.Attack; kind < znE_STAT.Count; kind++) SetStat(kind, r.Float(kind.ToString(), 0, nameof(stat)));
    }

    protected znDataInfoStat(RowReader r, bool pairs) : base(r)
    {
        if (pairs) ReadPairs(r);
    }

    public float[] stat { get; } = new float[(int)znE_STAT.Count];

    public void SetStat(znE_STAT kind, float value)
    {
        if (kind != znE_STAT.Count) stat[(int)kind] = value;
    }

    /// <summary>Reads pairs of stat and value; a later one replaces an earlier.</summary>
    protected void ReadPairs(RowReader r)
    {
        for (var n = 1; r.Has("Type{0}", n); n++)
            SetStat(r.EnumOr("Type{0}", znE_STAT.Count, null, n, nameof(stat)), r.Float("Value{0}", n, nameof(stat)));
    }
}

/// <summary>The stats of an item: a column for each, or pairs.</summary>
public sealed class znDataInfoItemStat : znDataInfoStat
{
    public znDataInfoItemStat(RowReader r) : base(r) => ReadPairs(r);
}

/// <summary>The stats that a buff changes, as pairs.</summary>
public sealed class znDataInfoBuffStat(RowReader r) : znDataInfoStat(r, true)
{
    /// <summary>True when both rows change the same stats, even by other amounts.</summary>
    public bool IsSameType(znDataInfoBuffStat other) => stat.Zip(other.stat).All(pair => pair.First != 0 == (pair.Second != 0));

    /// <summary>A line for each stat that grows or shrinks.</summary>
    public string GetNameForBuff() => string.Join('\n', from kind in Enum.GetValues<znE_STAT>().SkipLast(1)
                                                        let value = stat[(int)kind]
                                                        where value != 0
                                                        select znGameText.GetText($"GT_Buff_Type_Stat_{(value > 0 ? "Increase" : "Decrease")}")
                                                            .Replace("{0}", znGameText.GetText($"GT_{kind}")));
}

/// <summary>The stats that a buff of the whole account adds, as pairs.</summary>
public sealed class znDataInfoAddBuffStat(RowReader r) : znDataInfoStat(r, true)
{
    /// <summary>The name of the first stat that the row changes.</summary>
    public string GetApplyStat() =>
        Array.FindIndex(stat, value => value != 0) is var first and >= 0 ? znGameText.GetText($"GT_{(znE_STAT)first}") : "";
}

/// <summary>How a character's stats begin and grow, and how far it sees and strikes.</summary>
public sealed class znDataInfoCharacterStat(RowReader r) : znDataInfoBase(r)
{
    public int baseStatKey { get; } = r.Key("BaseStat", znDataInfoType.Stat);
    public int levelStatKey { get; } = r.Key("LevelStat", znDataInfoType.Stat);
    public int gradeStatKey { get; } = r.Key("GradeStat", znDataInfoType.Stat);
    public float attackDistance { get; } = r.Float("AttackDistance");
    public float searchDistance { get; } = r.Float("SearchDistance");

    public znDataInfoStat baseStat { get; private set; } = null!;
    public znDataInfoStat levelStat { get; private set; } = null!;
    public znDataInfoStat? gradeStat { get; private set; }

    public override bool DoAfterLoad() =>
        Join<znDataInfoStat>(baseStatKey, row => baseStat = row, "CharacterState key-{0}의 BaseState-[{1}]가 없음")
        && Join<znDataInfoStat>(levelStatKey, row => levelStat = row, "CharacterState key-{0}의 LevelState-[{1}]가 없음")
        && (gradeStatKey < 1 || Join<znDataInfoStat>(gradeStatKey, row => gradeStat = row, "CharacterState key-{0}의 GradeState-[{1}]가 없음"));
}
