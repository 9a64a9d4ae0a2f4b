namespace Wardens.Game;

/// <summary>Keeps what a camera sees inside a box of the world.</summary>
public sealed class znCameraBound
{
    Vector2 _center, _extents, _halfSize, _clampMin, _clampMax;

    /// <summary>Half the height that is seen.</summary>
    public float size => _halfSize.Y;

    /// <summary>How far across the allowed range the last place was: 0 at the left, 1 at the right.</summary>
    public float posRatioX { get; private set; }

    public void SetData(Area box)
    {
        Vector2 min = box.Min.AsVector2(), max = box.Max.AsVector2();
        (_center, _extents) = ((min + max) / 2, (max - min) / 2);
    }

    /// <summary>Sets half the height that is seen, as far as the box allows, and returns the result; 0 without a box.</summary>
    public float SetSize(float size)
    {
        _halfSize = new Vector2(znResolution.ratio * size, size);
        if (_extents.X == 0) return 0;
        var held = Math.Min(Math.Min(_extents.X / znResolution.ratio, _extents.Y), size);
        _halfSize = new Vector2(held * znResolution.ratio, held);
        var free = Vector2.Max(Vector2.Zero, _extents - _halfSize);
        (_clampMin, _clampMax) = (_center - free, _center + free);
        return held;
    }

    /// <summary>The nearest place from which nothing outside of the box is seen.</summary>
    public Vector3 GetPos(Vector3 pos)
    {
        if (_extents.X == 0) return pos;
        var held = Vector2.Clamp(pos.AsVector2(), _clampMin, _clampMax);
        posRatioX = _clampMax.X > _clampMin.X ? (held.X - _clampMin.X) / (_clampMax.X - _clampMin.X) : 0;
        return new Vector3(held, pos.Z);
    }
}
