namespace Wardens.Engine;

/// <summary>A box that points at something, always within the screen, until the player presses anywhere.</summary>
public sealed class Tooltip : Component
{
    // The tip keeps this far from the corners.
    const float Corner = 24;

    /// <summary>The tip below the box, or above it where the box had to go below.</summary>
    public Rect? Tip { get; set; }

    /// <summary>Shows it above a node of the interface, or below where there is no room.</summary>
    public void PointAt(Node target)
    {
        if (target.Rect is not { } rect || Node.Rect is not { } box) return;
        Node.Active = true;
        box.LayoutNow();
        var screen = App.Current.Screen.SafeArea;
        var tip = Tip?.Size.Y ?? 0;
        Vector2 low = rect.FromLocal(rect.Local.Min), high = rect.FromLocal(rect.Local.Max);
        var above = high.Y + tip + box.Size.Y <= screen.Max.Y;
        var middle = (low.X + high.X) / 2;
        var left = Math.Clamp(middle - box.Size.X / 2, screen.Min.X + 8, Math.Max(screen.Min.X + 8, screen.Max.X - 8 - box.Size.X));
        var corner = new Vector2(left, above ? high.Y + tip : low.Y - tip - box.Size.Y);
        Node.WorldPosition = new Vector3(corner + box.Size * box.Pivot, 0);
        if (!Tip) return;
        Tip.Node.Scale = new Vector3(1, above ? 1 : -1, 1);
        var place = Math.Clamp(middle - left, Corner, Math.Max(Corner, box.Size.X - Corner));
        Tip.AnchorMin = Tip.AnchorMax = new Vector2(0, above ? 0 : 1);
        Tip.Place = new Vector2(place, above ? -tip / 2 : tip / 2);
    }

    protected override void Update()
    {
        if (App.Current.Input.WasPressed) Node.Active = false;
    }
}
