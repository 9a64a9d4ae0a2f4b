namespace Wardens.Engine;

/// <summary>What has a size of its own: a text, a picture, a group.</summary>
internal interface IMeasured
{
    /// <summary>The size that it would like, at most that wide.</summary>
    Vector2 Measure(float width);
}

/// <summary>Gives the children of its node their places.</summary>
internal interface IArranger
{
    void Place() { }

    /// <summary>Called when everything below is in its place.</summary>
    void Placed() { }
}

/// <summary>Arranges what has changed, once a frame, or one tree at once when a screen needs the sizes now.</summary>
internal sealed class Layout
{
    // Rounds in a frame: something that comes into sight in one round needs another, and can bring up more.
    const int MaxRounds = 3;

    readonly HashSet<Rect> _changed = [];
    readonly List<Rect> _work = [];
    bool _arranging;

    public void Add(Rect top)
    {
        if (!_arranging) _changed.Add(top);
    }

    /// <summary>Called when something changed its size after everything around it was measured, to arrange that once more.</summary>
    public void ArrangeAgain(Rect rect)
    {
        var outer = _arranging;
        _arranging = false;
        rect.Invalidate();
        _arranging = outer;
    }

    public void Run()
    {
        for (var time = 0; time < MaxRounds && _changed.Count > 0; time++)
        {
            _work.AddRange(_changed);
            _changed.Clear();
            foreach (var rect in _work)
                if (rect.ActiveInTree) Arrange(rect);
            _work.Clear();
        }
    }

    public void Arrange(Rect rect)
    {
        var outer = _arranging;
        _arranging = true;
        var stretched = rect.ParentRect?.Node.Get<Group>() is { Enabled: true, Stretch: true, Flow: Flow.Column };
        rect.Size = Measure(rect, stretched ? rect.Size.X : Room(rect), stretched);
        Settle(rect);
        _arranging = outer;
    }

    static void Settle(Rect rect)
    {
        var components = rect.Node.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is IArranger arranger && components[i].Enabled) arranger.Place();
        var grouped = rect.Node.Get<Group>() is { Enabled: true };
        var children = rect.Node.ChildList;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i] is not { Active: true, Rect: { } below }) continue;
            // A group has already measured its children.
            if (!grouped || below.Node.Get<Loose>() is not null) below.Size = Measure(below, Room(below));
            Settle(below);
        }
        for (var i = 0; i < components.Count; i++)
            if (components[i] is IArranger arranger && components[i].Enabled) arranger.Placed();
    }

    /// <summary>The size that a rectangle takes: its own, or that of its content if it has a <see cref="Fit"/>.</summary>
    /// <param name="room">How wide it may become.</param>
    /// <param name="fill">It takes all of that width.</param>
    internal static Vector2 Measure(Rect rect, float room, bool fill = false)
    {
        var size = rect.Size;
        if (fill) size.X = room;
        if (rect.Node.Get<Fit>() is not { Enabled: true } fit) return size;
        var free = fit.Width && !fill;
        if (!free && !fit.Height) return size;
        var content = Content(rect, free ? Math.Min(fit.MaxWidth, room) : size.X);
        // Content that cannot be broken into lines may be wider than the room.
        if (free) size.X = Math.Max(Math.Min(content.X, fit.MaxWidth), fit.MinWidth);
        if (fit.Height) size.Y = Math.Max(content.Y, fit.MinHeight);
        return size;
    }

    /// <summary>How wide something can become before it leaves its parent.</summary>
    static float Room(Rect rect)
    {
        if (rect.ParentRect is not { Size.X: > 0 } above || rect.AnchorMin.X != rect.AnchorMax.X) return float.MaxValue;
        var away = Math.Abs(rect.Place.X);
        return Math.Max(1, above.Size.X - away - (rect.AnchorMin.X is 0 or 1 ? Math.Min(away, 24) : away));
    }

    static Vector2 Content(Rect rect, float width)
    {
        var size = Vector2.Zero;
        foreach (var component in rect.Node.Components)
            if (component is IMeasured measured) size = Vector2.Max(size, measured.Measure(width));
        return size;
    }
}

/// <summary>Gives its rectangle the size of what it holds, but lets it become no wider than there is room.</summary>
public sealed class Fit : Component
{
    public bool Width { get; set; }

    public bool Height { get; set; }

    public float MinWidth { get; set; }

    public float MaxWidth { get; set; } = 10_000;

    public float MinHeight { get; set; }

    protected override void Created() => Node.Rect!.Arrangers++;
}
