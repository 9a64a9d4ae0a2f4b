namespace Wardens.Engine;

/// <summary>Walks its node to a destination, around walls and around others.</summary>
/// <remarks>
/// The walker is always where its node is: code that moves the node moves the walker, which goes on from there.
/// A walker that cannot reach its destination goes as near as possible and waits there until a way opens.
/// </remarks>
public sealed class Agent : Component
{
    internal readonly AgentPath Path = new();
    internal Vector2? Goal;
    internal Vector2 Place, Pace;
    internal float WorldRadius, NeededRoom;

    /// <summary>It has nowhere to go, or no way there is open.</summary>
    internal bool IsStanding = true;

    /// <summary>It stands at its goal, or behind others who do: there is nothing left to try.</summary>
    internal bool Settled;

    /// <summary>It walks, close to another walker that will stay where it is.</summary>
    internal bool IsBlocked;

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

    /// <summary>Half its width on the ground, at scale 1; with 0 it blocks no one.</summary>
    public float Radius { get; set; } = 0.4f;

    /// <summary>How tall its figure is, at scale 1, for what hangs above it.</summary>
    public float Height { get; set; } = 2;

    /// <summary>Distance from the destination at which it has arrived.</summary>
    public float StoppingDistance { get; set; }

    /// <summary>A walker with a higher number gives way to one with a lower number; equals share the effort.</summary>
    public int Priority { get; set; } = 50;

    /// <summary>False lets it walk as if it were alone; others still avoid it.</summary>
    public bool Avoids { get; set; } = true;

    /// <summary>It stands still and keeps its destination.</summary>
    public bool Stopped { get; set; }

    /// <summary>Where it is going; its own position until a destination is set.</summary>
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
        Path.Forget();
    }

    /// <summary>Takes over the present position of its node.</summary>
    internal void Read(WalkMap? map, int number)
    {
        _number = number;
        var world = Node.World;
        var place = new Vector2(world.M41, world.M42);
        _moved = Vector2.DistanceSquared(place, Place) > 1e-5f;
        Place = place;
        WorldRadius = Radius * new Vector2(world.M11, world.M12).Length();
        NeededRoom = map?.RoomFor(WorldRadius) ?? 0;
    }

    /// <summary>Moves its node to where it has walked. Its velocity follows from the way really covered, so a walker that was held up counts as slow.</summary>
    internal void Write(float time)
    {
        var now = Node.WorldPosition;
        if (!IsStanding) Pace = (Place - now.AsVector2()) / time;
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
            Path.Forget();
            return;
        }
        if (Vector2.Distance(goal, _tried) > WorldRadius)
        {
            Try(float.MaxValue);
            _pause = 1;
            _tried = goal;
        }
        Path.Follow(search, Place, goal, NeededRoom);
        // Walkers that are pushed aside drift slowly, so a check now and then is enough.
        if (search is not null && (_moved || (_number + step) % 8 == 0)) Path.Check(search, Place, NeededRoom);
    }

    internal void Rest()
    {
        Pace = Vector2.Zero;
        IsStanding = true;
        _wait = 0;
    }

    /// <summary>Decides between going on and waiting, so that no agent treads on the spot or circles a place that is taken.</summary>
    /// <param name="progress">The share of its speed with which it would get nearer.</param>
    /// <param name="motion">The share of its speed with which it would move at all.</param>
    internal bool ShouldWait(float progress, float motion, float left, float time)
    {
        if (IsStanding)
        {
            if (!Settled) _wait -= time;
            if (progress < 0.5f && _wait > 0) return true;
            Try(left);
        }
        if (left < _nearest - WorldRadius / 2) (_nearest, _detour) = (left, 0);
        else _detour += time;
        _stuck = motion < 0.2f ? _stuck + time : 0;
        if (_detour < 1.5f && _stuck < 0.3f) return false;
        IsStanding = true;
        // Each attempt waits longer than the last, and the walkers do not all try at once.
        _wait = _pause * (1 + _number % 7 / 7f);
        _pause = Math.Min(_pause * 2, 30);
        return true;
    }

    void Try(float left)
    {
        IsStanding = false;
        Side = 0;
        _nearest = left;
        _detour = _stuck = 0;
    }

    /// <summary>Its share in moving apart when it overlaps another walker.</summary>
    internal float YieldShare(Agent other) => !Avoids || _moved && IsStanding || Priority < other.Priority || IsStanding && !other.IsStanding ? 0 : 1;
}
