namespace Wardens.Engine;

/// <summary>The little geometry that queries and walk maps share.</summary>
internal static class Plane
{
    public static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    /// <summary>A quarter turn to the left.</summary>
    public static Vector2 Left(Vector2 way) => new(-way.Y, way.X);

    public static bool Contains(ReadOnlySpan<Vector2> outline, Vector2 point)
    {
        var inside = false;
        for (int i = 0, j = outline.Length - 1; i < outline.Length; j = i++)
        {
            Vector2 a = outline[i], b = outline[j];
            if (a.Y > point.Y != b.Y > point.Y && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X) inside = !inside;
        }
        return inside;
    }

    /// <summary>Where a way first crosses an edge, from 0 to 1; more than 1 where it does not.</summary>
    public static float Crossing(Vector2 from, Vector2 way, Vector2 a, Vector2 b)
    {
        var edge = b - a;
        var turn = Cross(way, edge);
        if (turn == 0) return float.PositiveInfinity;
        float along = Cross(a - from, edge) / turn, across = Cross(a - from, way) / turn;
        return along >= 0 && across is >= 0 and <= 1 ? along : float.PositiveInfinity;
    }

    /// <summary>Whether a way passes an area or begins in it.</summary>
    public static bool Meets(ReadOnlySpan<Vector2> outline, Vector2 from, Vector2 way)
    {
        if (Contains(outline, from)) return true;
        for (int i = 0, j = outline.Length - 1; i < outline.Length; j = i++)
            if (Crossing(from, way, outline[j], outline[i]) <= 1) return true;
        return false;
    }

    /// <summary>Whether two areas share ground.</summary>
    public static bool Overlap(ReadOnlySpan<Vector2> one, ReadOnlySpan<Vector2> other)
    {
        if (Contains(other, one[0])) return true;
        for (int i = 0, j = one.Length - 1; i < one.Length; j = i++)
            if (Meets(other, one[j], one[i] - one[j])) return true;
        return Contains(one, other[0]);
    }
}
