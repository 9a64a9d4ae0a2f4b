namespace Wardens.Engine;

/// <summary>Where a straight way over the ground ends, and the direction in which the wall there faces.</summary>
public readonly record struct WallHit(Vector3 Point, Vector3 Normal);

/// <summary>The ground of the scene and all who walk on it.</summary>
public sealed class Navigation
{
    readonly Clock _clock;
    readonly Deliveries _deliveries;
    List<Vector2[]> _grounds = [], _obstacles = [];
    int _request;
    bool _building;

    internal Navigation(Clock clock, Deliveries deliveries) => (_clock, _deliveries) = (clock, deliveries);

    /// <summary>The ground has been measured, so queries have answers and walkers find their way. Before that they go straight.</summary>
    public bool Ready => Map is not null;

    internal List<Ground> Grounds { get; } = [];

    internal List<Obstacle> Obstacles { get; } = [];

    internal Crowd Crowd { get; } = new();

    internal WalkMap? Map { get; private set; }

    /// <summary>Measures the active grounds and obstacles on another thread. Later changes of obstacles are picked up automatically.</summary>
    public void Build()
    {
        Clear();
        if (Grounds.Count == 0) Log.Warning($"{App.Current.Scene.Name}: there is no ground to walk on");
        _grounds = [.. Grounds.Where(g => g.Enabled).Select(g => g.Outline.ToArray())];
        Measure();
    }

    public void Clear()
    {
        Use(null);
        _building = false;
        _request++;
    }

    /// <summary>The nearest place within a distance where a walker of that radius can stand.</summary>
    public bool TryFindNearest(Vector3 point, float within, out Vector3 free, float radius = 0)
    {
        var found = Map?.Nearest(point.AsVector2(), within, Map.RoomFor(radius));
        free = found is { } place ? new(place, point.Z) : point;
        return found is not null;
    }

    /// <summary>Whether a wall stops a walker of that radius on a straight way, and where.</summary>
    public bool HitsWall(Vector3 from, Vector3 to, out WallHit hit, float radius = 0)
    {
        hit = new(to, Vector3.Zero);
        if (Map is null) return false;
        Vector2 start = from.AsVector2(), end = to.AsVector2();
        var along = Map.FreeShare(start, end, Map.RoomFor(radius));
        if (along >= 1) return false;
        var point = Vector2.Lerp(start, end, along);
        hit = new(new(point, from.Z), Map.AwayFromWall(point).AsVector3());
        return true;
    }

    /// <summary>Moves all walkers on.</summary>
    internal void Step()
    {
        if (Ready && !_building && Changed()) Measure();
        // A long frame is divided, because walkers that meet in a long step would already overlap.
        var parts = (int)MathF.Ceiling(_clock.Delta * 29);
        for (var i = 0; i < parts; i++) Crowd.Step(_clock.Delta / parts);
    }

    bool Changed()
    {
        var count = 0;
        foreach (var obstacle in Obstacles)
        {
            if (!obstacle.Enabled) continue;
            if (count == _obstacles.Count || !obstacle.Outline.AsSpan().SequenceEqual(_obstacles[count])) return true;
            count++;
        }
        return count != _obstacles.Count;
    }

    void Measure()
    {
        _building = true;
        _obstacles = [.. Obstacles.Where(o => o.Enabled).Select(o => o.Outline.ToArray())];
        var (grounds, obstacles, request) = (_grounds, _obstacles, ++_request);
        _deliveries.RunInBackground(() => new PathSearch(new WalkMap(grounds, obstacles)), search =>
        {
            if (request != _request) return;
            _building = false;
            // If the measuring failed, walkers stay on the ground that is already known.
            if (search is not null) Use(search);
        });
    }

    void Use(PathSearch? search)
    {
        Map = search?.Map;
        Crowd.Use(search);
    }
}
