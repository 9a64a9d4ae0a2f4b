namespace Wardens.Game;

/// <summary>A kind of projectile.</summary>
public sealed class znProjectileData
{
    public string name { get; init; } = "";
    public float radius { get; init; }
}

/// <summary>Who shoots at whom with what.</summary>
public sealed class znProjectileRequest
{
    public znCharacter attacker = null!;
    public znCharacter? target;

    /// <summary>Above 0: the skill that works where it lands.</summary>
    public int skillIndex;

    public znAttackEventProcess eventData = null!;
    public znDamageInfo damageInfo = null!;
}

/// <summary>Lets projectiles fly.</summary>
public sealed class znProjectileManager : znSingleton<znProjectileManager>
{
    public void Init()
    {
    }

    public void Reset() => Init();

    public void Clear()
    {
    }

    public znProjectileData? GetData(string name) => null;

    public znProjectileComponent? CreateProjectile(znProjectileRequest? request) => null;

    public void Remove(znProjectileComponent projectile)
    {
    }
}

/// <summary>A projectile in the air.</summary>
public sealed class znProjectileComponent : Component;
