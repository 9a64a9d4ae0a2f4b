namespace Wardens.Engine;

/// <summary>What has a size of its own: a text, a picture, a group.</summary>
internal interface IMeasured
{
    /// <summary>The size that it would like, at most that wide.</summary>
    Vector2 Measure(float width);
}

/// <summary>Arranges what has changed, once a frame, or one tree at once when a screen needs the sizes now.</summary>
internal sealed class Layout
{
    readonly HashSet<Rect> _changed = [];
    readonly List<Rect> _work = [];
    bool _arranging;

    public void Add(Rect top)
    {
        if (!_arranging) _changed.Add(top);
    }

    public void Run()
    {
        if (_changed.Count == 0) return;
        _work.AddRange(_changed);
        _changed.Clear();
        foreach (var rect in _work)
            if (rect.ActiveInTree) Arrange(rect);
        _work.Clear();
    }

    public void Arrange(Rect rect)
    {
        _arranging = true;
        Settle(rect);
        _arranging = false;
    }

    static void Settle(Rect rect)
    {
        rect.Size = Measure(rect, null);
        rect.Node.Get<Group>()?.Place();
        foreach (var child in rect.Node.ChildList)
            if (child is { Active: true, Rect: { } below }) Settle(below);
    }

    /// <summary>The size that a rectangle takes, on its own or at a width that its group gives it.</summary>
    internal static Vector2 Measure(Rect rect, float? width)
    {
        var size = rect.Size;
        if (width is { } given) size.X = given;
        if (rect.Node.Get<Fit>() is not { Enabled: true } fit) return size;
        var free = fit.Width && width is null;
        var content = Content(rect, free ? fit.MaxWidth : size.X);
        if (free) size.X = Math.Clamp(content.X, fit.MinWidth, fit.MaxWidth);
        if (fit.Height) size.Y = Math.Max(content.Y, fit.MinHeight);
        return size;
    }

    static Vector2 Content(Rect rect, float width)
    {
        var size = Vector2.Zero;
        foreach (var component in rect.Node.Components)
            if (component is IMeasured measured) size = Vector2.Max(size, measured.Measure(width));
        return size;
    }
}

/// <summary>Gives its rectangle the size of what it holds.</summary>
public sealed class Fit : Component
{
    public bool Width { get; set; }

    public bool Height { get; set; }

    public float MinWidth { get; set; }

    public float MaxWidth { get; set; } = 10_000;

    public float MinHeight { get; set; }

    protected override void Created() => Node.Rect!.Arrangers++;
}
