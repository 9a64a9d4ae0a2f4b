namespace Wardens.Engine;

/// <summary>Finds ways over a walk map: short ones, with few corners, that keep off walls where there is room.</summary>
internal sealed class PathSearch(WalkMap map)
{
    /// <summary>Distance that a way keeps from walls where it can, beyond what its walker needs.</summary>
    readonly float _comfort = map.Cell;

    readonly Dictionary<float, int[]> _regions = [];
    readonly PriorityQueue<int, float> _open = new();
    readonly float[] _cost = new float[map.Points];
    readonly int[] _from = new int[map.Points], _round = new int[map.Points];
    readonly Step[] _steps = [.. new[] { (1, 0), (-1, 0), (0, 1), (0, -1), (1, 1), (1, -1), (-1, 1), (-1, -1) }
        .Select(s => new Step(s.Item1 + s.Item2 * map.Width, s.Item1, MathF.Sqrt(s.Item1 * s.Item1 + s.Item2 * s.Item2)))];
    readonly List<Vector2> _way = [];
    readonly Stack<int> _spread = [];
    int _rounds;

    /// <summary>A step to one of the eight points around another; <paramref name="Across"/> is its horizontal part.</summary>
    readonly record struct Step(int Way, int Across, float Length);

    public WalkMap Map => map;

    /// <summary>Points looked at since the start: a measure of work that is the same on every machine.</summary>
    public long VisitedPoints { get; private set; }

    /// <summary>Fills in the corners up to the goal, or to the nearest place that can be reached. False where there is no ground at all.</summary>
    public bool Find(Vector2 from, Vector2 goal, float needs, List<Vector2> corners)
    {
        corners.Clear();
        VisitedPoints++;
        var regions = Regions(needs);
        if (map.NearestPoint(from, float.MaxValue, needs) is not { } start) return false;
        var region = regions[start];
        var end = map.NearestPoint(goal, float.MaxValue, needs, regions, region)!.Value;
        var last = map.PointOf(end);
        last += (goal - last) * map.FreeShare(last, goal, needs);
        Search(start, end, needs);
        Straighten(from, end, last, needs, corners);
        return true;
    }

    /// <summary>Numbers the regions of the ground; a walker that needs this much room cannot get from one to another.</summary>
    int[] Regions(float needs)
    {
        if (_regions.TryGetValue(needs, out var regions)) return regions;
        _regions[needs] = regions = new int[map.Points];
        var region = 0;
        for (var i = 0; i < regions.Length; i++)
        {
            if (regions[i] != 0 || map.RoomAt(i) < needs) continue;
            regions[i] = ++region;
            _spread.Push(i);
            while (_spread.TryPop(out var at))
            {
                foreach (var step in _steps)
                {
                    if (regions[at + step.Way] != 0 || !Open(at, step, needs)) continue;
                    regions[at + step.Way] = region;
                    _spread.Push(at + step.Way);
                }
            }
        }
        return regions;
    }

    /// <summary>Whether a step has room at its end and half way, where a diagonal one between two walls has less.</summary>
    bool Open(int at, Step step, float needs) =>
        map.RoomAt(at + step.Way) >= needs
        && map.RoomAt(at) + map.RoomAt(at + step.Way) + map.RoomAt(at + step.Across) + map.RoomAt(at + step.Way - step.Across) >= 4 * needs;

    /// <summary>Finds the best way and leaves it in <see cref="_from"/>, from the end to the start.</summary>
    void Search(int start, int end, float needs)
    {
        _rounds++;
        _open.Clear();
        _cost[start] = 0;
        _from[start] = start;
        _round[start] = _rounds;
        _open.Enqueue(start, 0);
        int endX = end % map.Width, endY = end / map.Width;
        while (_open.TryDequeue(out var at, out var guess) && at != end)
        {
            VisitedPoints++;
            var cost = _cost[at];
            if (guess > cost + Left(at) + 1e-3f) continue;
            foreach (var step in _steps)
            {
                var next = at + step.Way;
                var total = cost + step.Length * (map.RoomAt(next) < needs + _comfort ? 1.5f : 1);
                if (_round[next] == _rounds && _cost[next] <= total || !Open(at, step, needs)) continue;
                _round[next] = _rounds;
                _cost[next] = total;
                _from[next] = at;
                _open.Enqueue(next, total + Left(next));
            }
        }

        float Left(int point)
        {
            int x = Math.Abs(point % map.Width - endX), y = Math.Abs(point / map.Width - endY);
            return Math.Max(x, y) + (MathF.Sqrt(2) - 1) * Math.Min(x, y);
        }
    }

    /// <summary>Keeps only the corners that are needed to see the next one.</summary>
    void Straighten(Vector2 from, int end, Vector2 last, float needs, List<Vector2> corners)
    {
        _way.Clear();
        _way.Add(last);
        for (var at = end; ; at = _from[at])
        {
            _way.Add(map.PointOf(at));
            if (_from[at] == at) break;
        }
        for (var i = _way.Count - 1; i > 0;)
        {
            // Looks ahead in growing strides and then closes in, for most ways are long and have few corners.
            int near = i - 1, stride = 1;
            while (near > 0 && Sees(Math.Max(0, near - stride)))
            {
                near = Math.Max(0, near - stride);
                stride *= 2;
            }
            for (; stride > 0 && near > 0; stride /= 2)
                if (near - stride >= 0 && Sees(near - stride)) near -= stride;
            corners.Add(_way[near]);
            from = _way[near];
            i = near;
        }

        bool Sees(int ahead) => this.IsWayFree(from, _way[ahead], needs);
    }

    /// <summary>Whether a straight way keeps its distance from walls, as far as its end allows.</summary>
    public bool IsWayFree(Vector2 from, Vector2 to, float needs) => map.IsWayFree(from, to, Math.Min(needs + _comfort, map.RoomAround(to)));
}
