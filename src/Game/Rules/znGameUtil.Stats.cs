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
    public static znStatStringType GetStringStatType(znE_STAT type) => type == znE_STAT.AtkSpeed ? znStatStringType.Float : GetStatType(type);

    /// <summary>True for the stats whose percentages add up instead of multiplying.</summary>
    public static bool IsPlusStat(znE_STAT type) => type is not (znE_STAT.Attack or znE_STAT.HP or znE_STAT.HPRecovery);

    /// <summary>The key of a stage within a bastion.</summary>
    public static int GetInerKey(int innerKey, int difficulty) => innerKey + difficulty;
}
