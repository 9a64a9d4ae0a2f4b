namespace Wardens.Game;

/// <summary>What happened with a hit or a heal; Evade, Damage and Critical stand for either side.</summary>
[Flags]
public enum znDamageAttr
{
    None = 0, AllyEvade = 2, EnemyEvade = 4, Evade = 6, AllyHitDamage = 8, EnemyHitDamage = 16, Damage = 24, AllyHitCritical = 32,
    EnemyHitCrritical = 64, Critical = 96, Reflect = 128, Vampire = 256, Heal = 512, Bastion = 1024, Shield = 2048, OverHeal = 4096,
    BuffText = 262144, SkillAttack = 1048576
}

public enum znDamageValueType
{
    /// <summary>The chance of a critical hit and its factor.</summary>
    Critical, CriticalDamage,

    /// <summary>The factor against bosses, and what is added against buildings.</summary>
    BossAddDamage, BastionDamage,

    /// <summary>The number to show.</summary>
    DamageText,

    /// <summary>The part of a heal that is lost.</summary>
    HealDecrease, Count
}

public enum znDamageBoolType
{
    /// <summary>The attacker cannot see its target.</summary>
    Blindness, Count
}

/// <summary>A hit or a heal on its way from one character to another.
/// The attacker fills it, the buffs of both sides may change it, and the target takes it. It is only lent for one hit, so do not keep it.</summary>
public sealed class znDamageInfo : IDisposable
{
    static readonly znDamageInfo Blank = new();

    readonly float[] fValueArray = new float[(int)znDamageValueType.Count];
    readonly bool[] bValueArray = new bool[(int)znDamageBoolType.Count];

    public int ownerKey;
    public ulong ownerUID;
    public znCharacterType attackerType;
    public znTribeType tribe;
    public znAttributeType attribute;

    /// <summary>Below 0 it heals.</summary>
    public float damage;
    public string? buffName;

    /// <summary>The skill that strikes; 0 when it is none.</summary>
    public int skillKey;

    public znAttrFlags<znDamageAttr> attr { get; } = new();

    /// <summary>True when one of the player's side struck.</summary>
    public bool isAllyAttack => attr.IsAttr(znDamageAttr.EnemyHitDamage);

    public static znDamageInfo New() => SharedPool<znDamageInfo>.New();

    public void Dispose() => SharedPool<znDamageInfo>.Return(SetData(Blank));

    /// <summary>The same hit for another target.</summary>
    public znDamageInfo Copy() => New().SetData(this);

    /// <summary>Makes it ready for another hit of the same attacker.</summary>
    public void Clear()
    {
        damage = 0;
        attr.Clear();
        Array.Clear(fValueArray);
        Array.Clear(bValueArray);
    }

    /// <summary>Copies all values of another hit.</summary>
    public znDamageInfo SetData(znDamageInfo other)
    {
        (ownerKey, ownerUID, attackerType, tribe, attribute) = (other.ownerKey, other.ownerUID, other.attackerType, other.tribe, other.attribute);
        (damage, buffName, skillKey) = (other.damage, other.buffName, other.skillKey);
        attr.SetValue(other.attr.attr);
        other.fValueArray.CopyTo(fValueArray, 0);
        other.bValueArray.CopyTo(bValueArray, 0);
        return this;
    }

    public float GetFloat(znDamageValueType type) => fValueArray[(int)type];

    public void SetFloat(znDamageValueType type, float value) => fValueArray[(int)type] = value;

    public void AddFloat(znDamageValueType type, float value) => fValueArray[(int)type] += value;

    public bool GetBool(znDamageBoolType type) => bValueArray[(int)type];

    public void SetBool(znDamageBoolType type, bool value) => bValueArray[(int)type] = value;
}
