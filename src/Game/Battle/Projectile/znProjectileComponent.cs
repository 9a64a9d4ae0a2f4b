namespace Wardens.Game;

/// <summary>A projectile in the air.</summary>
public sealed class znProjectileComponent : Component
{
    /// <summary>Longest flight, in seconds.</summary>
    const float LifeTime = 3;

    /// <summary>Seconds for which it sticks in the target.</summary>
    const float StuckTime = 0.4f;

    /// <summary>Drawn over the actors around it.</summary>
    const int AddLayer = 100;

    /// <summary>Seconds in which the offset of its drawing changes from that of the archer to that of the target.</summary>
    const float AsideTime = 0.3f;

    znProjectile? projectile;
    float accTime;

    /// <summary>What lives on when it has landed: the node "Delay" of its layout.</summary>
    Particles[] _trail = [];

    /// <summary>What is left of it in a target's body, and what lies on the ground where it will land: the nodes "Stuck" and "Goal".</summary>
    Node? _stuck, _goal;

    /// <summary>The actor that it sticks in, and where.</summary>
    znCharacter? _body;
    Vector3 _wound;

    /// <summary>How far beside their places its archer was seen, and its target is.</summary>
    Vector2 _from, _to;

    public znProjectileData data { get; private set; } = null!;

    public void Create(znProjectileData data, znProjectileRequest request)
    {
        (this.data, accTime, _body) = (data, 0, null);
        Node.DrawOffset = _from = _to = request.attacker.Node.DrawOffset;
        Show(true);
        projectile = znProjectile.Create(Node, data, request);
    }

    protected override void Created()
    {
        _trail = [.. Node.Find("Delay")?.GetAll<Particles>() ?? []];
        (_stuck, _goal) = (Node.Find("Stuck"), Node.Find("Goal"));
        _goal?.DrawOrder = znIndicator.Layer;
    }

    /// <summary>Goes on by a frame; false when it has landed.</summary>
    public bool Fly()
    {
        if (projectile is not { } flight) return false;
        accTime += App.Current.Clock.Delta;
        // A shot at the ground must land at its true place.
        if (_goal is not null) _to = default;
        else if (flight.Target is { } target) _to = target.Node.DrawOffset;
        Node.DrawOffset = Vector2.Lerp(_from, _to, Math.Min(accTime / AsideTime, 1));
        Node.DrawOrder = znGameUtil.GetSortingOrderByY(Node.WorldPosition.Y) + AddLayer;
        if (accTime <= LifeTime && flight.Update())
        {
            if (_goal is not null) (_goal.WorldPosition, _goal.DrawOffset, _goal.Rotation) = (flight.Goal, -Node.DrawOffset, Quaternion.Inverse(Node.Rotation));
            return true;
        }
        // Cleared first, because the target may shoot back within this call.
        projectile = null;
        flight.OnEnd();
        if (_trail.Length > 0) Run(C_Remove());
        else if (_stuck is not null && flight.Target is { } hit)
        {
            (_body, _wound, accTime) = (hit, Node.WorldPosition - hit.position, 0);
            Show(false);
        }
        else Remove();
        return false;
    }

    /// <summary>Moves along with the actor that it sticks in.</summary>
    protected override void Update()
    {
        if (_body is null) return;
        accTime += App.Current.Clock.Delta;
        if (accTime < StuckTime && _body && !_body.isDead) (Node.WorldPosition, Node.DrawOffset) = (_body.position + _wound, _body.Node.DrawOffset);
        else Remove();
    }

    void Show(bool isFlying)
    {
        if (_trail.Length > 0 || _stuck is not null)
            foreach (var child in Node.Children) child.Active = child.Name == "Delay" || isFlying != (child == _stuck);
    }

    IEnumerator<Wait> C_Remove()
    {
        Show(false);
        foreach (var particles in _trail) particles.Stop();
        yield return Wait.Until(() => !Array.Exists(_trail, particles => particles.Playing));
        Remove();
    }

    void Remove() => znProjectileManager.Instance.Remove(this);
}

/// <summary>Moves a projectile on, at a fixed point of the frame.
/// That must not depend on its picture, which may be created in advance or stick for a while: an unseen fight would end differently.</summary>
public sealed class znProjectileTurn : Component
{
    public znProjectileComponent projectile { get; set; } = null!;

    protected override void Update()
    {
        if (!projectile.Fly()) znProjectileManager.Instance.Remove(this);
    }
}
