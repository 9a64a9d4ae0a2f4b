namespace Wardens.Game;

/// <summary>The way of a projectile, and the targets that it hits.</summary>
public abstract class znProjectile
{
    static readonly Dictionary<znProjectileType, Func<znProjectile>> Kinds = new()
    {
        [znProjectileType.Bullet] = () => new znBulletProjectile(),
        [znProjectileType.Cannon] = () => new znCannonProjectile(),
        [znProjectileType.Guide] = () => new znGuideProjectile(),
        [znProjectileType.Chain] = () => new znChainProjectile(),
    };

    protected Node goProjectile { get; private set; } = null!;
    protected znProjectileData data { get; private set; } = null!;
    protected znProjectileRequest param { get; private set; } = null!;

    /// <summary>The search for those it can hit; without one it hits enemies.</summary>
    protected znFindTargetData? findData { get; set; }

    /// <summary>The shooter himself is its target.</summary>
    protected bool isStartCollision { get; private set; }

    protected Vector3 toPosition { get; set; }
    protected Vector3 direction { get; set; }
    protected float distance { get; private set; }

    protected Vector3 Position
    {
        get => goProjectile.WorldPosition;
        set => goProjectile.WorldPosition = value;
    }

    protected static float Delta => App.Current.Clock.Delta;

    protected znTargetComponent Aim => param.attacker.comTarget;

    /// <summary>Where it is going to arrive.</summary>
    public Vector3 Goal => toPosition;

    /// <summary>Its target, while he lives.</summary>
    public znCharacter? Target => param.target is { } target && target && !target.isDead ? target : null;

    public static znProjectile Create(Node node, znProjectileData data, znProjectileRequest request)
    {
        var flight = Kinds[data.type]();
        (flight.goProjectile, flight.data, flight.param) = (node, data, request);
        flight.SetFindData();
        flight.SetTarget();
        flight.Init__();
        return flight;
    }

    /// <summary>Goes on by a frame; false when it has arrived.</summary>
    public abstract bool Update();

    /// <summary>Works where it has landed: as a skill, or by a blow.</summary>
    public void OnEnd()
    {
        using var _ = param.damageInfo;
        if (!param.attacker) return;
        if (param.skillIndex > 0) param.attacker.comSkill.Process(param.skillIndex, param.eventData, Position, Vector3.Zero, true, Target);
        else End();
        using var end = znAnimationEventParam.At(Position);
        param.eventData.ProcessGroupEvent(param.attacker, znAnimationEventGroup.OnEndProjectile, end);
    }

    protected virtual void SetFindData()
    {
        findData = param.skillIndex > 0 ? param.attacker.comSkill.GetSkill(param.skillIndex)?.findData : param.eventData.findData;
        if (param.skillIndex < 1) findData = findData?.Fixed(Aim.fixedFindData, true);
    }

    protected virtual void Init__()
    {
    }

    /// <summary>Strikes where it has landed, also the targets that it has hit on the way.</summary>
    void End()
    {
        using var found = TargetList.New();
        if (data.radius > 0) Search(data.radius, found);
        else if (Target is { } target) found.Add(target);
        ProcessTargetList(found);
    }

    protected void Search(float distance, List<znCharacter> found) =>
        znCharacterManager.Instance.SearchCharacter(param.attacker,
            findData is { type: not znFindType.Position and not znFindType.Collider and not znFindType.AITarget and var type } ? type : znFindType.Enemy,
            distance, Position, Vector3.Zero, findData?.ellipse, found);

    protected void ProcessTargetList(List<znCharacter> targets)
    {
        using var place = znAnimationEventParam.At(Position);
        param.eventData.Process_TargetHit(param.attacker, place, param.damageInfo, targets);
    }

    /// <summary>Aims at a target, or without one at the place where the last target stood.</summary>
    protected void SetTarget(znCharacter? target)
    {
        param.target = target;
        if (!target) SetToPosition(Aim.lastTargetPosition);
        else if (target == param.attacker) isStartCollision = true;
        else SetToPosition(AimAt(target));
    }

    protected virtual Vector3 AimAt(znCharacter target) => target.center;

    /// <summary>Goes a step ahead; true when it has come to its place.</summary>
    protected bool Step()
    {
        var next = Position + direction * (data.speed * Delta);
        var isThere = Vector3.Dot(toPosition - next, direction) <= 0;
        Position = isThere ? toPosition : next;
        return isThere;
    }

    protected void Turn(Vector3 way)
    {
        if (way.LengthSquared() > 1e-10f) goProjectile.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.Atan2(way.Y, way.X));
    }

    protected void Head()
    {
        if (toPosition != Position) direction = Vector3.Normalize(toPosition - Position);
        Turn(direction);
    }

    void SetTarget()
    {
        if (findData?.type == znFindType.Position) SetToPosition(Aim.fixedTargetPosition);
        else if (Target is { } target && target != param.attacker) SetTarget(target);
        else SetTarget(Aim.ForceFindTarget() ? Aim.target : null);
    }

    void SetToPosition(Vector3 place)
    {
        toPosition = place;
        distance = Vector3.Distance(place, Position);
        direction = distance > 1e-5f ? (place - Position) / distance : Vector3.Zero;
        Turn(direction);
    }
}

/// <summary>Flies straight on until it meets a target.</summary>
public sealed class znBulletProjectile : znProjectile
{
    public override bool Update()
    {
        using var found = TargetList.New();
        var step = data.speed * Delta;
        if (!isStartCollision)
        {
            Search(step, found);
            Position += direction * step;
        }
        else if (Target is { } target) found.Add(target);
        if (found.Count == 0) return !isStartCollision;
        ProcessTargetList(found);
        return false;
    }
}

/// <summary>Flies after its target. When he dies on the way, it flies to where he stood.</summary>
public sealed class znGuideProjectile : znProjectile
{
    public override bool Update()
    {
        if (isStartCollision) return false;
        if (Target is { } target) toPosition = target.center;
        Head();
        return !Step();
    }
}

/// <summary>Flies from one to the next.</summary>
public sealed class znChainProjectile : znProjectile
{
    /// <summary>Seconds before it leaps on, and after its last blow.</summary>
    const float Rest = 0.1f, LastRest = 0.2f;

    readonly HashSet<ulong> attackedList = [];
    int count;
    float delay;

    public override bool Update()
    {
        if (delay > 0)
        {
            delay -= Delta;
            return delay > 0 || count > 0;
        }
        if (Target is { } target) toPosition = target.center;
        Head();
        return !Step() || Strike();
    }

    protected override void SetFindData()
    {
        base.SetFindData();
        findData = findData?.Copy();
        findData?.SetDistance(data.radius);
    }

    protected override void Init__() => count = data.attackCount;

    bool Strike()
    {
        count--;
        if (Target is { } target)
        {
            attackedList.Add(target.info.uid);
            using var one = TargetList.New();
            one.Add(target);
            ProcessTargetList(one);
        }
        delay = count < 1 ? LastRest : Rest;
        return count < 1 || Next();
    }

    bool Next()
    {
        using var found = TargetList.New();
        Search(data.radius, found);
        found.RemoveAll(actor => attackedList.Contains(actor.info.uid));
        if (found.Count == 0) return false;
        param.target = found.MinBy(actor => Vector3.DistanceSquared(actor.position, Position));
        return true;
    }
}
