/*
 * Adds the battle-bound buffs and conditions to the factory tables znBuffEffect.Kinds and
 * znBuffCondition.Kinds. Join copies the two private lists into them, pairing each enum value with
 * a function that makes the object. It has to run before these types are looked up there.
 */
using static Wardens.Game.znE_BUFF_CONDITION_TYPE;
using static Wardens.Game.znE_BUFF_TYPE;

namespace Wardens.Game;

/// <summary>The buffs and conditions that need a battle around them.</summary>
public static class BuffKinds
{
    /// <summary>Registers them beside those that work without a battle.</summary>
    public static void Join()
    {
        // Assigning by index replaces an entry that is already there, so calling Join twice does
        // no harm, while Add would throw on a duplicate key.
        foreach (var (type, make) in Buffs) znBuffEffect.Kinds[type] = make;
        foreach (var (type, make) in Conditions) znBuffCondition.Kinds[type] = make;
    }

    /// <summary>
    /// Attribute carries the name of its enum because the bare word also names System.Attribute.
    /// </summary>
    static readonly (znE_BUFF_TYPE, Func<znBuffEffect>)[] Buffs =
    [
        (Empty, () => new znEmptyBuff()),
        (Dot, () => new znDotBuff()),
        (Shield, () => new znShieldBuff()),
        (Summon, () => new znSummonBuff()),
        (Reflect, () => new znReflectBuff()),
        (Dispel, () => new znDispelBuff()),
        (Vampire, () => new znVampireBuff()),
        (Registance, () => new znRegistanceBuff()),
        (CC, () => new znCrowdControlBuff()),
        (Aggro, () => new znAggroBuff()),
        (AttackCount, () => new znAttackCountBuff()),
        (Dead, () => new znDeadBuff()),
        (znE_BUFF_TYPE.Attribute, () => new znAttributeBuff()),
        (Push, () => new znPushBuff()),
        (AddBuff, () => new znAddBuffBuff()),
        (DamageRange, () => new znDamageRangeBuff()),
        (DotTime, () => new znDotTimeBuff()),
        (AttrImmune, () => new znBuff_AttrImmune()),
        (HealDecrease, () => new znHealDecreaseBuff()),
        (ShieldCharge, () => new znShieldChargeBuff()),
        (OverHeal, () => new znOverHealBuff()),
        (DeadBuff, () => new znOnDeadBuff()),
        (Invincible, () => new znInvincibleBuff()),
    ];

    /// <summary>
    /// Each entry makes a new object on every call, because conditions keep state for their own
    /// buff. With a shared znConditionDamageCount, two buffs would count down the same number of
    /// blows.
    /// </summary>
    static readonly (znE_BUFF_CONDITION_TYPE, Func<znBuffCondition>)[] Conditions =
    [
        (DamageCount, () => new znConditionDamageCount()),
        (BuffTime, () => new znConditionBuffTime()),
        (DamageBuffCount, () => new znConditionDamageBuffCount()),
        (DamageCharacterCount, () => new znBuffConditionOnDamage()),
        (DamageRatio, () => new znConditionDamageRatio()),
        (ApplyBuff, () => new znConditionApplyBuff()),
        (DamageCharacterType, () => new znConditionDamageCharacterType()),
        (Cancel, () => new znConditionCancel()),
        (DamageTargetBuffApply, () => new znConditionDamageTargetBuffApply()),
    ];
}
