namespace Wardens.Engine;

/// <summary>Knows for each place of a stage how much room there is to the next wall, and answers all questions from that.</summary>
/// <remarks>Room is exact at the points of a grid and interpolated between them, so walls may run in any direction. A map never changes.</remarks>
internal sealed class WalkMap
{
    /// <summary>Room is measured up to this many cells.</summary>
    const int Reach = 16;

    const int MostPoints = 40_000;

    readonly Vector2 _origin;
    readonly int _width, _height;
    readonly float _cell;
    readonly float[] _room;
    readonly float _widest;

    public WalkMap(IReadOnlyList<Vector2[]> grounds, IReadOnlyList<Vector2[]> obstacles)
    {
        var corners = grounds.SelectMany(g => g).DefaultIfEmpty().ToArray();
        Vector2 min = corners.Aggregate(Vector2.Min), size = corners.Aggregate(Vector2.Max) - min;
        _cell = Math.Max(0.25f, MathF.Sqrt(size.X * size.Y / MostPoints));
        // One row of points outside all ground spares every search a check for the end of the grid.
        _origin = min - new Vector2(_cell);
        _width = (int)(size.X / _cell) + 4;
        _height = (int)(size.Y / _cell) + 4;
        _room = new float[_width * _height];
        Array.Fill(_room, Reach * _cell);
        var shapes = new Shapes(grounds, obstacles);
        foreach (var (a, b) in shapes.Walls()) Measure(a, b);
        // Points often lie exactly where two grounds meet, so a place a hair beside them is tested.
        for (var i = 0; i < _room.Length; i++)
            if (!shapes.Free(PointOf(i) + new Vector2(4e-4f, 7e-4f))) _room[i] = -_room[i];
        _widest = _room.Max();
    }

    public int Points => _room.Length;

    public int Width => _width;

    public float Cell => _cell;

    public Vector2 PointOf(int index) => _origin + new Vector2(index % _width, index / _width) * _cell;

    public float RoomAt(int index) => _room[index];

    /// <summary>The distance to the next wall; less than 0 off the ground.</summary>
    public float RoomAround(Vector2 point)
    {
        var at = (point - _origin) / _cell;
        var inside = Vector2.Clamp(at, Vector2.Zero, new(_width - 1.001f, _height - 1.001f));
        int x = (int)inside.X, y = (int)inside.Y, i = y * _width + x;
        float u = inside.X - x, v = inside.Y - y;
        var room = (_room[i] * (1 - u) + _room[i + 1] * u) * (1 - v) + (_room[i + _width] * (1 - u) + _room[i + _width + 1] * u) * v;
        return at == inside ? room : Math.Min(room, 0) - Vector2.Distance(at, inside) * _cell;
    }

    /// <summary>The way in which room grows fastest, away from the next wall; zero where nothing is near.</summary>
    public Vector2 AwayFromWall(Vector2 point)
    {
        var step = _cell / 2;
        var way = new Vector2(RoomAround(point + new Vector2(step, 0)) - RoomAround(point - new Vector2(step, 0)),
            RoomAround(point + new Vector2(0, step)) - RoomAround(point - new Vector2(0, step)));
        return way.LengthSquared() > 1e-8f ? Vector2.Normalize(way) : Vector2.Zero;
    }

    /// <summary>
    /// The room that a walker needs: half a cell less than its radius, so that every gap that is wide enough has a point of the grid in it,
    /// and even less for giants, which must still be able to move on a ground that they nearly fill.
    /// </summary>
    public float RoomFor(float radius) => Math.Max(Math.Min(radius - _cell / 2, _widest / 2), _cell / 25);

    /// <summary>How much of a straight way, from 0 to 1, has that much room. A walker that starts with less may go on as long as it gets no tighter.</summary>
    public float FreeShare(Vector2 from, Vector2 to, float needs)
    {
        var length = Vector2.Distance(from, to);
        if (length < 1e-6f) return 1;
        var way = (to - from) / length;
        needs = Math.Min(needs, RoomAround(from)) - _cell / 100;
        for (float at = 0, last = 0; ;)
        {
            var spare = RoomAround(from + way * at) - needs;
            if (spare < 0) return Between(last, at) / length;
            if (at >= length) return 1;
            last = at;
            at = Math.Min(length, at + Math.Max(spare, _cell / 4));
        }

        float Between(float free, float blocked)
        {
            for (var i = 0; i < 8; i++)
            {
                var middle = (free + blocked) / 2;
                if (RoomAround(from + way * middle) < needs) blocked = middle;
                else free = middle;
            }
            return free;
        }
    }

    public bool IsWayFree(Vector2 from, Vector2 to, float needs) => FreeShare(from, to, needs) >= 1;

    /// <summary>The nearest place with that much room.</summary>
    public Vector2? Nearest(Vector2 point, float within, float needs)
    {
        if (RoomAround(point) >= needs) return point;
        if (NearestPoint(point, within + _cell, needs) is not { } index) return null;
        var found = PointOf(index);
        found += (point - found) * FreeShare(found, point, needs);
        return Vector2.Distance(found, point) <= within ? found : null;
    }

    /// <summary>The nearest point of the grid with that much room, or in a region.</summary>
    public int? NearestPoint(Vector2 point, float within, float needs, int[]? regions = null, int region = 0)
    {
        var at = (point - _origin) / _cell;
        int x = (int)MathF.Round(at.X), y = (int)MathF.Round(at.Y);
        int? found = null;
        var best = within * within / (_cell * _cell);
        for (var ring = 0; ring <= Math.Sqrt(best) + 1 && ring <= _width + _height + Math.Abs(x) + Math.Abs(y); ring++)
        {
            for (var j = Math.Max(y - ring, 0); j <= Math.Min(y + ring, _height - 1); j++)
            {
                var step = Math.Abs(j - y) == ring ? 1 : 2 * ring;
                for (var i = x - ring; i <= x + ring; i += step)
                {
                    if (i < 0 || i >= _width) continue;
                    var index = j * _width + i;
                    var distance = Vector2.DistanceSquared(at, new(i, j));
                    if (distance > best || (regions is null ? _room[index] < needs : regions[index] != region)) continue;
                    best = distance;
                    found = index;
                }
            }
        }
        return found;
    }

    /// <summary>Lowers the room of all points near a wall.</summary>
    void Measure(Vector2 a, Vector2 b)
    {
        Vector2 low = (Vector2.Min(a, b) - _origin) / _cell - new Vector2(Reach), high = (Vector2.Max(a, b) - _origin) / _cell + new Vector2(Reach);
        var way = b - a;
        var length = way.LengthSquared();
        for (var y = Math.Max(0, (int)low.Y); y <= Math.Min(_height - 1, high.Y); y++)
        {
            for (var x = Math.Max(0, (int)low.X); x <= Math.Min(_width - 1, high.X); x++)
            {
                var to = _origin + new Vector2(x, y) * _cell - a;
                var distance = Vector2.Distance(to, way * Math.Clamp(Vector2.Dot(to, way) / length, 0, 1));
                if (distance < _room[y * _width + x]) _room[y * _width + x] = distance;
            }
        }
    }

    /// <summary>Grounds and obstacles laid over one another.</summary>
    sealed class Shapes(IReadOnlyList<Vector2[]> grounds, IReadOnlyList<Vector2[]> obstacles)
    {
        readonly Shape[] _grounds = [.. grounds.Select(g => new Shape(g))], _obstacles = [.. obstacles.Select(o => new Shape(o))];

        public bool Free(Vector2 point) => Any(_grounds, point) && !Any(_obstacles, point);

        /// <summary>The pieces of all outlines that part free ground from the rest.</summary>
        public IEnumerable<(Vector2 A, Vector2 B)> Walls()
        {
            var edges = _grounds.Concat(_obstacles).SelectMany(s => s.Edges).Where(e => e.A != e.B).ToArray();
            var cuts = new List<float>();
            foreach (var (a, b) in edges)
            {
                var way = b - a;
                cuts.Clear();
                cuts.Add(0);
                cuts.Add(1);
                foreach (var (c, d) in edges)
                {
                    var at = Plane.Crossing(a, way, c, d);
                    if (at is > 0 and < 1) cuts.Add(at);
                    // Outlines that run along one another separate where one of them ends.
                    AddCorner(c);
                }
                cuts.Sort();
                var side = Vector2.Normalize(Plane.Left(way)) * 1e-3f;
                for (var i = 1; i < cuts.Count; i++)
                {
                    var middle = a + way * ((cuts[i - 1] + cuts[i]) / 2);
                    if (cuts[i] > cuts[i - 1] && Free(middle + side) != Free(middle - side)) yield return (a + way * cuts[i - 1], a + way * cuts[i]);
                }

                void AddCorner(Vector2 corner)
                {
                    var at = Vector2.Dot(corner - a, way) / way.LengthSquared();
                    if (at is > 0 and < 1 && Vector2.DistanceSquared(a + way * at, corner) < 1e-6f) cuts.Add(at);
                }
            }
        }

        static bool Any(Shape[] shapes, Vector2 point)
        {
            foreach (var shape in shapes)
                if (shape.Contains(point)) return true;
            return false;
        }
    }

    sealed class Shape(Vector2[] outline)
    {
        readonly Vector2 _min = outline.Aggregate(Vector2.Min), _max = outline.Aggregate(Vector2.Max);

        public IEnumerable<(Vector2 A, Vector2 B)> Edges => outline.Select((corner, i) => (corner, outline[(i + 1) % outline.Length]));

        public bool Contains(Vector2 point) =>
            point.X >= _min.X && point.Y >= _min.Y && point.X <= _max.X && point.Y <= _max.Y && Plane.Contains(outline, point);
    }
}
