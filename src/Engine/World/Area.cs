namespace Wardens.Engine;

/// <summary>A piece of the plane that goes with its node: a box, or a polygon where points are given.</summary>
public abstract class Area : Component
{
    static readonly Vector2[] Square = [new(-0.5f, -0.5f), new(0.5f, -0.5f), new(0.5f, 0.5f), new(-0.5f, 0.5f)];

    Vector2? _size;
    Vector2[] _outline = [];
    (Matrix3x2, Vector2, Vector2, Vector2[]) _shape;

    /// <summary>Moves the box from the middle of the node's rectangle, or the polygon from the node's position, in the node's units.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>That of the node's rectangle unless it is set.</summary>
    public Vector2 Size
    {
        get => _size ?? Node?.Rect?.Size ?? Vector2.One;
        set => _size = value;
    }

    /// <summary>Corners of a polygon that replaces the box, in the node's units and in either direction; it may be concave.</summary>
    public Vector2[] Points { get; set; } = [];

    /// <summary>The lower left end of what it covers in the world.</summary>
    public Vector3 Min => Outline.Aggregate(Vector2.Min).AsVector3();

    /// <summary>The upper right end of what it covers in the world.</summary>
    public Vector3 Max => Outline.Aggregate(Vector2.Max).AsVector3();

    /// <summary>Its corners in the world, as its node stands now.</summary>
    internal Vector2[] Outline
    {
        get
        {
            var isBox = Points.Length < 3;
            var middle = isBox && Node.Rect is { } rect ? rect.Local.Center + Offset : Offset;
            var shape = (Node.Ground, middle, Size, Points);
            if (shape == _shape) return _outline;
            _shape = shape;
            var corners = isBox ? Square : Points;
            if (_outline.Length != corners.Length) _outline = new Vector2[corners.Length];
            for (var i = 0; i < corners.Length; i++)
                _outline[i] = Vector2.Transform((isBox ? corners[i] * Size : corners[i]) + middle, shape.Ground);
            return _outline;
        }
    }
}
