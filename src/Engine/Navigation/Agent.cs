namespace Wardens.Engine;

/// <summary>Walks its node to a destination, around walls and around others.</summary>
/// <remarks>
/// The node's place is the only truth: whoever moves the node moves the walker, who goes on from there.
/// Who cannot arrive goes as near as possible and stands there until a way opens.
/// </remarks>
public sealed class Agent : Component
{
    internal readonly Way Way = new();
    internal Vector2? Goal;
    internal Vector2 Place, Pace;
    internal float Width, Needs;

    /// <summary>It has nowhere to go, or no way there is open.</summary>
    internal bool Stands = true;

    /// <summary>It stands at its goal, or behind others who do: there is nothing left to try.</summary>
    internal bool Settled;

    /// <summary>It walks, and somebody who will stay there is close by.</summary>
    internal bool Barred;

    /// <summary>On which side it goes around others: left is 1, right is -1.</summary>
    internal int Side;

    bool _moved;
    int _number;
    Vector2 _tried;
    float _nearest, _detour, _stuck, _wait, _pause;

    /// <summary>Units a second.</summary>
    public float Speed { get; set; } = 3.5f;

    /// <summary>How fast it reaches that speed, turns and brakes.</summary>
    public float Acceleration { get; set; } = 25;

    /// <summary>Half its width on the ground, at scale 1; one without is in nobody's way.</summary>
    public float Radius { get; set; } = 0.4f;

    /// <summary>How tall its figure is, at scale 1, for what hangs above it.</summary>
    public float Height { get; set; } = 2;

    /// <summary>It has arrived when it is that near.</summary>
    public float StoppingDistance { get; set; }

    /// <summary>Who has a higher number gives way; equals share the effort.</summary>
    public int Priority { get; set; } = 50;

    /// <summary>False for one that goes its way as if it were alone; others still avoid it.</summary>
    public bool Avoids { get; set; } = true;

    /// <summary>It stands still and keeps its destination.</summary>
    public bool Stopped { get; set; }

    /// <summary>Where it wants to be; its own place until somebody sends it somewhere.</summary>
    [NotCopied]
    public Vector3 Destination
    {
        get => Goal is { } goal ? new(goal, Node.WorldPosition.Z) : Node.WorldPosition;
        set => Goal = value.AsVector2();
    }

    /// <summary>Its movement in the last frame, in units a second; zero while it stands.</summary>
    public Vector3 Velocity => Pace.AsVector3();

    protected override void Activated() => App.Current.Navigation.Crowd.Agents.Add(this);

    protected override void Deactivated()
    {
        App.Current.Navigation.Crowd.Agents.Remove(this);
        Rest();
        Way.Forget();
    }

    /// <summary>Takes over where its node is now.</summary>
    internal void Read(WalkMap? map, int number)
    {
        _number = number;
        var world = Node.World;
        var place = new Vector2(world.M41, world.M42);
        _moved = Vector2.DistanceSquared(place, Place) > 1e-5f;
        Place = place;
        Width = Radius * new Vector2(world.M11, world.M12).Length();
        Needs = map?.Needs(Width) ?? 0;
    }

    /// <summary>Puts its node where it has walked. Who was held up is as slow as it looks.</summary>
    internal void Write(float time)
    {
        var now = Node.WorldPosition;
        if (!Stands) Pace = (Place - now.AsVector2()) / time;
        if (Pace.Length() < Math.Min(Speed / 20, Acceleration * time / 2)) Pace = Vector2.Zero;
        if (now.AsVector2() == Place) return;
        Node.WorldPosition = new(Place, now.Z);
        Place = Node.WorldPosition.AsVector2();
    }

    internal void Guide(PathSearch? search, int step)
    {
        if (Stopped || Speed <= 0 || Goal is not { } goal)
        {
            Rest();
            Settled = false;
            Way.Forget();
            return;
        }
        if (Vector2.Distance(goal, _tried) > Width)
        {
            Try(float.MaxValue);
            _pause = 1;
            _tried = goal;
        }
        Way.Follow(search, Place, goal, Needs);
        // Who is pushed aside drifts slowly: a look now and then is enough.
        if (search is not null && (_moved || (_number + step) % 8 == 0)) Way.Check(search, Place, Needs);
    }

    internal void Rest()
    {
        Pace = Vector2.Zero;
        Stands = true;
        _wait = 0;
    }

    /// <summary>Decides between going on and waiting, so that nobody treads on the spot or circles a place that is taken.</summary>
    /// <param name="progress">The share of its speed with which it would get nearer.</param>
    /// <param name="motion">The share of its speed with which it would move at all.</param>
    internal bool Waits(float progress, float motion, float left, float time)
    {
        if (Stands)
        {
            if (!Settled) _wait -= time;
            if (progress < 0.5f && _wait > 0) return true;
            Try(left);
        }
        if (left < _nearest - Width / 2) (_nearest, _detour) = (left, 0);
        else _detour += time;
        _stuck = motion < 0.2f ? _stuck + time : 0;
        if (_detour < 1.5f && _stuck < 0.3f) return false;
        Stands = true;
        // The next attempts come ever later, and not for all at once.
        _wait = _pause * (1 + _number % 7 / 7f);
        _pause = Math.Min(_pause * 2, 30);
        return true;
    }

    void Try(float left)
    {
        Stands = false;
        Side = 0;
        _nearest = left;
        _detour = _stuck = 0;
    }

    /// <summary>How much of the way apart it takes when it stands in another.</summary>
    internal float Yields(Agent other) => !Avoids || _moved && Stands || Priority < other.Priority || Stands && !other.Stands ? 0 : 1;
}
