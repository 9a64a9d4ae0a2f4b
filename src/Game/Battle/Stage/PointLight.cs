namespace Wardens.Game;

/// <summary>A light in a dark place. Captain and wardens carry copies of the one in the spawn layout.</summary>
public sealed class PointLight : Drawable
{
    /// <summary>How far it is bright, and where it ends.</summary>
    public float InnerRadius { get; set; }
    public float OuterRadius { get; set; }

    protected override void Draw(Painter painter, in Matrix3x2 at, in Look look)
    {
        if (App.Current.Assets.LoadNow<Sprite>("Glow") is not { } glow) return;
        foreach (var radius in (ReadOnlySpan<float>)[OuterRadius, InnerRadius])
            painter.Draw(glow, Matrix3x2.CreateTranslation(-radius, -radius) * at, new(radius * 2), look);
    }
}
