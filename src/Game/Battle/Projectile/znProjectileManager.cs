namespace Wardens.Game;

/// <summary>How a projectile flies.</summary>
public enum znProjectileType
{
    /// <summary>Straight on, until it meets a target.</summary>
    Bullet,

    /// <summary>In an arc to a place.</summary>
    Cannon,

    /// <summary>After its target.</summary>
    Guide,

    /// <summary>The same, and on to the next one.</summary>
    Chain,
}

/// <summary>A kind of projectile.</summary>
public sealed class znProjectileData(znXmlNode node)
{
    public string name { get; } = node.Get("Name");
    public znProjectileType type { get; } = node.Get("Type", znProjectileType.Bullet);

    /// <summary>Units a second.</summary>
    public float speed { get; } = node.Get("Speed", 0f);

    /// <summary>How far around its end it hits; 0 for its target alone. For a chain, how far away the next target may be.</summary>
    public float radius { get; } = node.Get("Radius", 0f);

    /// <summary>Of an arc, in degrees.</summary>
    public float angle { get; } = node.Get("Angle", 0f);

    /// <summary>Its layout.</summary>
    public string prefab { get; } = node.Get("Prefab");

    /// <summary>The part of the attacker that it leaves from.</summary>
    public string fireBone { get; } = node.Get("FireBone");

    /// <summary>How many it hits, one after another.</summary>
    public int attackCount { get; } = node.Get("AttackCount", 0);

    /// <summary>None for one that could never arrive.</summary>
    public static znProjectileData? Load(znXmlNode node)
    {
        var data = new znProjectileData(node);
        node.CheckAttrs();
        if (data.speed > 0 && (data.type != znProjectileType.Cannon || data.angle is > 0 and < 90)) return data;
        node.ErrorPrint(data.speed > 0 ? "Cannon 타입의 발사체 Angle 비정상!" : "without a speed it never arrives");
        return null;
    }
}

/// <summary>The shooter, his target and his projectile.</summary>
public sealed class znProjectileRequest
{
    public znCharacter attacker = null!;
    public znCharacter? target;

    /// <summary>Above 0: the skill that works where it lands.</summary>
    public int skillIndex;

    public znAttackEventProcess eventData = null!;

    /// <summary>Belongs to the projectile, which disposes of it at the end of its flight.</summary>
    public znDamageInfo damageInfo = null!;
}

/// <summary>Lets projectiles fly.</summary>
public sealed class znProjectileManager : znSingleton<znProjectileManager>
{
    readonly Dictionary<string, znProjectileData> dataList = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, znObjectPool<znProjectileComponent>> projectilePool = [];
    readonly Dictionary<string, znObjectPool<znProjectileTurn>> _turns = [];

    Node goProjectileRoot => field ? field : field = new Node("ProjectileRoot");

    public void Init()
    {
        dataList.Clear();
        Clear();
        znXmlDocument.LoadNamed("ProjectileList", "Projectile", znProjectileData.Load, dataList);
    }

    public void Reset() => Init();

    public void Clear()
    {
        foreach (var pool in projectilePool.Values) pool.Clear();
        foreach (var pool in _turns.Values) pool.Clear();
        projectilePool.Clear();
        _turns.Clear();
    }

    /// <summary>Case does not matter.</summary>
    public znProjectileData? GetData(string name)
    {
        if (dataList.TryGetValue(name, out var data)) return data;
        Log.ErrorOnce($"[{name}] 발사체 데이터 없음");
        return null;
    }

    /// <summary>Creates some in advance.</summary>
    public void Ready(int count, string name)
    {
        if (GetData(name) is { } data) Pool(data.prefab).Ready(count);
    }

    /// <summary>Shoots; none when there is no such projectile.</summary>
    public znProjectileComponent? CreateProjectile(znProjectileRequest request)
    {
        if (GetData(request.eventData.projectileKey) is not { } data || Pool(data.prefab).New() is not { } projectile) return null;
        projectile.Node.WorldPosition = FirePosition(request, data);
        projectile.Create(data, request);
        _turns[data.prefab].New()!.projectile = projectile;
        return projectile;
    }

    public void Remove(znProjectileComponent projectile) => Pool(projectile.data.prefab).Remove(projectile);

    public void Remove(znProjectileTurn turn) => _turns[turn.projectile.data.prefab].Remove(turn);

    static Vector3 FirePosition(znProjectileRequest request, znProjectileData data)
    {
        var (attacker, offset) = (request.attacker, request.eventData.offset);
        if (data.fireBone.Length > 0 && attacker.GetBone(data.fireBone) is { } bone) return bone.WorldPosition + Vector3.Transform(offset, bone.Rotation);
        znGameUtil.GetApplyRotationPos(ref offset, attacker.GetForward());
        return attacker.center + offset;
    }

    /// <summary>The pool for a layout. In an unseen battle its projectiles have no picture.</summary>
    znObjectPool<znProjectileComponent> Pool(string prefab)
    {
        if (projectilePool.TryGetValue(prefab, out var pool) && pool.isInit) return pool;
        pool = projectilePool[prefab] = new();
        if (!znBattleSceneBase.isUnseen && App.Current.Assets.Has(prefab)) pool.Init(goProjectileRoot, prefab);
        else pool.Init(new Node("Projectile", goProjectileRoot));
        (_turns[prefab] = new()).Init(new Node("Turn", goProjectileRoot));
        return pool;
    }
}
