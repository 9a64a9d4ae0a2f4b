namespace Wardens.Game;

/// <summary>Draws lines into the world for debugging, for one frame or for some seconds of game time.</summary>
public static class znDebugDraw
{
    const int CircleSides = 10;

    static DebugLines? _lines;

    static DebugLines Lines => _lines ? _lines : _lines = new Node(nameof(DebugLines), znGlobalObject.getInstance().Node) { DrawOrder = int.MaxValue }.Add<DebugLines>();

    public static void Line(Vector3 start, Vector3 end, Color color, float drawTime = float.MaxValue) => Lines.Add([start, end], color, drawTime);

    public static void Circle(Vector3 center, float radius, Color color, float drawTime = float.MaxValue) =>
        Lines.Add([.. Enumerable.Range(0, CircleSides + 1)
            .Select(i => center + radius * new Vector3(MathF.Cos(i * MathF.Tau / CircleSides), MathF.Sin(i * MathF.Tau / CircleSides), 0))], color, drawTime);

    /// <param name="size">Half the width and half the height.</param>
    public static void Box2D(Vector2 center, Vector2 size, Color color, float drawTime = float.MaxValue) =>
        Lines.Add([.. ((Vector2[])[new(-1, -1), new(-1, 1), new(1, 1), new(1, -1), new(-1, -1)]).Select(corner => new Vector3(center + corner * size, 0))], color, drawTime);
}

/// <summary>The lines that <see cref="znDebugDraw"/> shows now.</summary>
public sealed class DebugLines : Drawable
{
    const float Pixels = 2;

    readonly List<(Vector3[] Points, Color Color, double End)> _shapes = [];

    internal void Add(Vector3[] points, Color color, float seconds) => _shapes.Add((points, color, App.Current.Clock.Now + Math.Max(seconds, 0)));

    /// <summary>What is drawn for one frame leaves in the next.</summary>
    protected override void Update() => _shapes.RemoveAll(shape => shape.End < App.Current.Clock.Now);

    protected override void Draw(Painter painter, in Matrix3x2 at, in Look look)
    {
        var width = Pixels / painter.View.M11;
        foreach (var (points, color, _) in _shapes)
            for (var i = 1; i < points.Length; i++)
                painter.DrawLine(new(points[i - 1].X, points[i - 1].Y), new(points[i].X, points[i].Y), width, color);
    }
}
