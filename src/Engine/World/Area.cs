namespace Wardens.Engine;

/// <summary>A piece of the plane that goes with its node: a box, or a polygon where corners are given.</summary>
public abstract class Area : Component
{
    static readonly Vector2[] Box = [new(-0.5f, -0.5f), new(0.5f, -0.5f), new(0.5f, 0.5f), new(-0.5f, 0.5f)];

    Vector2[] _outline = [];
    (Matrix3x2, Vector2, Vector2, Vector2[]) _shape;

    /// <summary>The middle of the box from its node, in the node's units; a polygon is moved by it.</summary>
    public Vector2 Offset { get; set; }

    public Vector2 Size { get; set; } = Vector2.One;

    /// <summary>The outline that holds instead of the box, in the node's units and in any direction; it may be hollow.</summary>
    public Vector2[] Corners { get; set; } = [];

    /// <summary>The lower left end of what it covers in the world.</summary>
    public Vector3 Min => Outline.Aggregate(Vector2.Min).AsVector3();

    /// <summary>The upper right end of what it covers in the world.</summary>
    public Vector3 Max => Outline.Aggregate(Vector2.Max).AsVector3();

    /// <summary>Its corners in the world, as its node stands now.</summary>
    internal Vector2[] Outline
    {
        get
        {
            var shape = (Node.Flat, Offset, Size, Corners);
            if (shape == _shape) return _outline;
            _shape = shape;
            var isBox = Corners.Length < 3;
            var corners = isBox ? Box : Corners;
            if (_outline.Length != corners.Length) _outline = new Vector2[corners.Length];
            for (var i = 0; i < corners.Length; i++)
                _outline[i] = Vector2.Transform((isBox ? corners[i] * Size : corners[i]) + Offset, shape.Flat);
            return _outline;
        }
    }
}
