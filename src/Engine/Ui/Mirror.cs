namespace Wardens.Engine;

/// <summary>Shows something of the interface once more, above all that covers it: exactly where it stands, and as it is now.</summary>
public sealed class Mirror : Drawable
{
    Node? _of, _opens;

    /// <summary>What it shows; none once that is gone.</summary>
    public Node? Original
    {
        get => _of ? _of : null;
        set
        {
            _of = value;
            Follow();
        }
    }

    /// <summary>The part of it that can be pressed through the mirror; without one it can only be looked at.</summary>
    public Node? PressTarget
    {
        get => _opens ? _opens : null;
        set => _opens = value;
    }

    protected override void LateUpdate() => Follow();

    protected override void Draw(Painter painter, in Matrix3x2 at, in Look look)
    {
        if (Original is not { ActiveInTree: true } shown) return;
        var tint = look.Tint;
        for (var above = shown.Parent; above is not null; above = above.Parent) tint = Veil.Over(above, tint);
        App.Current.Renderer.DrawUi(shown, tint);
    }

    /// <summary>Lays its own rectangle over that of the node it shows, for the children that stand on it.</summary>
    void Follow()
    {
        if (Original is not { Rect: { } rect } shown || Node.Rect is not { } own || Node.Parent is not { } parent) return;
        (own.Pivot, own.Size) = (rect.Pivot, rect.Size);
        Matrix4x4.Decompose(shown.World * parent.Inverse, out var scale, out var rotation, out var position);
        (Node.Scale, Node.Rotation, Node.Position) = (scale, rotation, position);
    }
}
