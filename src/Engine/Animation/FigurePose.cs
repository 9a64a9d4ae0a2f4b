namespace Wardens.Engine;

/// <summary>One figure in its present pose: where each of its parts lies.</summary>
public sealed class FigurePose
{
    readonly FigureData _figure;
    readonly KitJoint[] _joints;
    readonly int[] _order;
    readonly Matrix3x2[] _places;

    public FigurePose(FigureData figure)
    {
        _figure = figure;
        _joints = [.. figure.Kit.Joints];
        _order = figure.Kit.ParentsFirst;
        _places = new Matrix3x2[_joints.Length];
        Pose = new Pose(_joints.Length);
        Place();
    }

    public Pose Pose { get; }

    /// <summary>Moves a point of a part's picture to where it lies in the figure; y points up.</summary>
    public ref readonly Matrix3x2 this[int part] => ref _places[part];

    /// <summary>Where a bone's joint lies.</summary>
    public Vector2 Joint(int bone) => Vector2.Transform(_figure.Pivots[bone], _places[bone]);

    public void Show(ClipPlayer player)
    {
        Pose.Take(player, _figure.Bind(player.Clip));
        Place();
    }

    public void Show(Clip clip, float time)
    {
        Pose.Take(clip, time, _figure.Bind(clip));
        Place();
    }

    /// <summary>What all parts of a skin cover now, without their glow.</summary>
    /// <param name="withHeld">Also what its hands hold.</param>
    public Box MeasureBounds(FigureSkin skin, bool withHeld = true)
    {
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        for (var i = 0; i < _joints.Length; i++)
        {
            if (skin.Picture(i)?.Solid is not { } solid || !withHeld && _joints[i].Name is "weapon" or "offhand") continue;
            foreach (var corner in (ReadOnlySpan<Vector2>)[solid.Min, solid.Max, new(solid.Min.X, solid.Max.Y), new(solid.Max.X, solid.Min.Y)])
            {
                var at = Vector2.Transform(corner, _places[i]);
                (min, max) = (Vector2.Min(min, at), Vector2.Max(max, at));
            }
        }
        return max.X < min.X ? default : new Box(min, max);
    }

    // Each part moves about its own pivot first, then along with its parent.
    void Place()
    {
        foreach (var i in _order)
        {
            var pivot = _figure.Pivots[i];
            float sx = Pose[i, Channel.ScaleX], sy = Pose[i, Channel.ScaleY], angle = _figure.BaseAngles[i] + Pose[i, Channel.Angle];
            var (sin, cos) = angle == 0 ? (0, 1) : MathF.SinCos(angle * (-MathF.PI / 180));
            if (i == 0) (sx, sy) = (sx * _figure.Size, sy * _figure.Size);
            var own = new Matrix3x2(cos * sx, sin * sx, -sin * sy, cos * sy, 0, 0);
            own.Translation = pivot + new Vector2(Pose[i, Channel.X], Pose[i, Channel.Y]) - Vector2.TransformNormal(pivot, own);
            _places[i] = i == 0 ? own : own * _places[_joints[i].Parent];
        }
    }
}
