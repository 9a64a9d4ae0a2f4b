namespace Wardens.Engine;

/// <summary>The root of a part of the interface: it covers the window and draws its tree over the world.</summary>
public sealed class UiRoot : Component
{
    /// <summary>Higher ones cover lower ones.</summary>
    public int Order { get; set; }

    /// <summary>Whether a node belongs to the interface, and so lives on real time.</summary>
    internal static bool Contains(Node node)
    {
        for (var above = node; above is not null; above = above.Parent)
            if (above.Get<UiRoot>() is not null) return true;
        return false;
    }

    /// <summary>The top of the interface that a node belongs to.</summary>
    internal static Node Of(Node node)
    {
        while (node.Get<UiRoot>() is null && node.Parent is { } above) node = above;
        return node;
    }

    protected override void Created()
    {
        var rect = Node.Rect ?? Node.Add<Rect>();
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        rect.OffsetMin = Vector2.Zero;
        Fill();
    }

    protected override void Activated()
    {
        App.Current.Renderer.Roots.Add(this);
        App.Current.Screen.Changed += Fill;
        Fill();
    }

    protected override void Deactivated()
    {
        App.Current.Renderer.Roots.Remove(this);
        App.Current.Screen.Changed -= Fill;
    }

    void Fill() => Node.Rect!.OffsetMax = App.Current.Screen.Size;
}
