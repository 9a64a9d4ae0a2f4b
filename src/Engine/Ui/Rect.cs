namespace Wardens.Engine;

/// <summary>The rectangle of a node of the interface: its corners hang on anchors in the parent's rectangle.</summary>
/// <remarks>A node's own place is its pivot, so that it turns and grows around it.</remarks>
public sealed class Rect : Component
{
    Vector2 _anchorMin = new(0.5f), _anchorMax = new(0.5f), _pivot = new(0.5f);
    Vector2 _offsetMin = new(-50), _offsetMax = new(50), _extent = new(100);
    bool _placing;

    /// <summary>Where the lower left corner hangs: 0 to 1 of the parent.</summary>
    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set => Set(ref _anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set => Set(ref _anchorMax, value);
    }

    /// <summary>The point, 0 to 1 of itself, around which it turns and grows.</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set => Set(ref _pivot, value);
    }

    /// <summary>From the lower left anchor to the corner.</summary>
    public Vector2 OffsetMin
    {
        get => _offsetMin;
        set => Set(ref _offsetMin, value);
    }

    public Vector2 OffsetMax
    {
        get => _offsetMax;
        set => Set(ref _offsetMax, value);
    }

    /// <summary>From the anchor to the pivot.</summary>
    [NotCopied]
    public Vector2 Place
    {
        get => Vector2.Lerp(_offsetMin, _offsetMax, _pivot);
        set => Shift(value - Place);
    }

    /// <summary>The real width and height; setting them leaves the pivot in its place.</summary>
    [NotCopied]
    public Vector2 Size
    {
        get => _extent;
        set
        {
            var more = value - _extent;
            if (more == Vector2.Zero) return;
            _offsetMin -= more * _pivot;
            _offsetMax += more * (Vector2.One - _pivot);
            Refresh();
        }
    }

    /// <summary>Its corners in its node's own space.</summary>
    public Box Local => Box.Of(-_pivot * _extent, _extent);

    /// <summary>Converts a place of the interface to the node's own space.</summary>
    public Vector2 ToLocal(Vector2 position) => Matrix3x2.Invert(Node.Flat, out var inverse) ? Vector2.Transform(position, inverse) : new Vector2(float.NaN);

    public Vector2 FromLocal(Vector2 place) => Vector2.Transform(place, Node.Flat);

    /// <summary>The parent's rectangle, if it has one.</summary>
    internal Rect? ParentRect => Node.Parent?.Rect;

    /// <summary>How many components of its node arrange it or its children.</summary>
    internal int Arrangers { get; set; }

    /// <summary>Something here has changed that a group or a fit depends on.</summary>
    public void Invalidate()
    {
        if (!Node.Awake) return;
        Rect? top = null;
        for (var rect = this; rect is not null; rect = rect.ParentRect)
        {
            if (rect.Arrangers > 0) top = rect;
            else if (!ReferenceEquals(rect, this)) break;
        }
        if (top is not null) App.Current.Layout.Add(top);
    }

    /// <summary>Arranges this subtree now, for a screen that needs its sizes within the frame.</summary>
    public void LayoutNow() => App.Current.Layout.Arrange(this);

    protected override void Activated() => Invalidate();

    protected override void Deactivated() => ParentRect?.Invalidate();

    /// <summary>Works out extent and place from the parent's rectangle, and tells the children.</summary>
    internal void Refresh()
    {
        var above = ParentRect;
        var space = above?._extent ?? Vector2.Zero;
        var min = _anchorMin * space + _offsetMin;
        var extent = _anchorMax * space + _offsetMax - min;
        var place = min + extent * _pivot - (above is null ? Vector2.Zero : above._pivot * space);
        _placing = true;
        Node.Position = new Vector3(place, Node.Position.Z);
        _placing = false;
        if (extent == _extent) return;
        _extent = extent;
        RefreshChildren();
        Invalidate();
    }

    internal void Take(Rect other)
    {
        (_anchorMin, _anchorMax, _pivot) = (other._anchorMin, other._anchorMax, other._pivot);
        (_offsetMin, _offsetMax, _extent) = (other._offsetMin, other._offsetMax, other._extent);
    }

    /// <summary>Called when code moves the node: the rectangle goes with it.</summary>
    internal void Follow(Vector2 by)
    {
        if (_placing) return;
        _offsetMin += by;
        _offsetMax += by;
    }

    void Shift(Vector2 by)
    {
        if (by != Vector2.Zero) Node.Position += new Vector3(by, 0);
    }

    void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        Refresh();
        RefreshChildren();
    }

    void RefreshChildren()
    {
        foreach (var child in Node.ChildList) child.Rect?.Refresh();
    }
}
