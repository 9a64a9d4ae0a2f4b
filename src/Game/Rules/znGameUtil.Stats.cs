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
}
