namespace Wardens.Engine;

/// <summary>Which part of a picture shows: all of it by default, or a share from one side or around the middle.</summary>
public readonly record struct Fill
{
    enum From : byte { Left, Right, Bottom, Top, Clockwise, CounterClockwise }

    readonly From _from;
    readonly float _missing;

    Fill(From from, float amount)
    {
        _from = from;
        _missing = float.IsNaN(amount) ? 1 : 1 - Math.Clamp(amount, 0, 1);
    }

    public static Fill FromLeft(float amount) => new(From.Left, amount);
    public static Fill FromRight(float amount) => new(From.Right, amount);
    public static Fill FromBottom(float amount) => new(From.Bottom, amount);
    public static Fill FromTop(float amount) => new(From.Top, amount);

    /// <summary>A sector that begins at the top and grows clockwise.</summary>
    public static Fill Clockwise(float amount) => new(From.Clockwise, amount);

    /// <summary>A sector that begins at the top and grows the other way: falling from 1 to 0 it uncovers clockwise.</summary>
    public static Fill CounterClockwise(float amount) => new(From.CounterClockwise, amount);

    public bool Whole => _missing <= 0;

    public bool Empty => _missing >= 1;

    /// <summary>The lines that cut the picture of the given size: a point shows where both hold, or either for a sector over half a turn.</summary>
    internal (Edge First, Edge Second, bool Either) Edges(Vector2 size)
    {
        switch (_from)
        {
            case From.Left: return (new Edge(-Vector2.UnitX, -size.X * (1 - _missing)), Edge.None, false);
            case From.Right: return (new Edge(Vector2.UnitX, size.X * _missing), Edge.None, false);
            case From.Bottom: return (new Edge(-Vector2.UnitY, -size.Y * (1 - _missing)), Edge.None, false);
            case From.Top: return (new Edge(Vector2.UnitY, size.Y * _missing), Edge.None, false);
        }
        var side = _from == From.Clockwise ? 1 : -1;
        var (sin, cos) = MathF.SinCos((1 - _missing) * MathF.Tau);
        // The angle counts in the picture's own square, so that half of any picture is half of its area.
        var start = new Vector2(side / size.X, 0);
        var end = new Vector2(-side * cos / size.X, sin / size.Y);
        return (new Edge(start, Vector2.Dot(start, size / 2)), new Edge(end, Vector2.Dot(end, size / 2)), _missing < 0.5f);
    }
}

/// <summary>A half plane: points whose product with the normal is at least the distance lie inside.</summary>
readonly record struct Edge(Vector2 Normal, float Distance)
{
    public static readonly Edge None = new(Vector2.Zero, -1);

    public float DistanceTo(Vector2 point) => Vector2.Dot(point, Normal) - Distance;
}
