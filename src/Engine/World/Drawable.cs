namespace Wardens.Engine;

/// <summary>What can be seen: it draws where its node stands, in the interface or in the world.</summary>
public abstract class Drawable : Component
{
    /// <summary>Tint, flash, grey, dissolve and glow of this one.</summary>
    [NotCopied]
    public Look Look { get; set; }

    public Color Color
    {
        get => Look.Tint;
        set => Look = Look with { Tint = value };
    }

    /// <summary>0 shows colours, 1 only brightness.</summary>
    public float Grey
    {
        get => Look.Grey;
        set => Look = Look with { Grey = value };
    }

    /// <summary>1 adds its light to what is behind instead of covering it.</summary>
    public float Glow
    {
        get => Look.Additive;
        set => Look = Look with { Additive = value };
    }

    /// <summary>The width of the line around it.</summary>
    public virtual float Outline { get; set; }

    public virtual Color OutlineColor { get; set; } = Color.Black;

    /// <summary>The pointer stops here and does not reach what lies behind.</summary>
    public virtual bool Catches { get; set; }

    /// <summary>The box of the world, or of the screen, to which it is cut.</summary>
    [NotCopied]
    public Box? Clip { get; set; }

    /// <summary>Height above the lower edge of that box over which it fades out.</summary>
    [NotCopied]
    public float ClipFoot { get; set; }

    /// <summary>Draws in its node's own space; the look holds what it inherits.</summary>
    protected abstract void Draw(Painter painter, in Matrix3x2 at, in Look look);

    /// <summary>Draws it under the tint of its parents; a fault is named once and costs only this picture.</summary>
    internal void DrawNow(Painter painter, Color inherited)
    {
        try
        {
            var look = inherited == Color.White ? Look : Look.Tinted(inherited);
            if (Clip is { } box) painter.PushClip(box.Min, box.Max, ClipFoot);
            if (Outline > 0) DrawOutline(painter, Node.Flat, look);
            Draw(painter, Node.Flat, look);
        }
        catch (Exception fault)
        {
            Log.ErrorOnce($"{this}: {fault}");
        }
        if (Clip is not null) painter.PopClip();
    }

    /// <summary>Draws its silhouette shifted to all sides; the picture then covers all but an outline.</summary>
    private protected virtual void DrawOutline(Painter painter, in Matrix3x2 at, in Look look)
    {
        const int sides = 12;
        var line = new Look(new Color(Color.White, (int)look.Tint.A)) { Flash = OutlineColor, FlashAmount = 1, Dissolve = look.Dissolve, IsSilhouette = true };
        for (var i = 0; i < sides; i++)
        {
            var (y, x) = MathF.SinCos(i * MathF.Tau / sides);
            Draw(painter, at * Matrix3x2.CreateTranslation(x * Outline, y * Outline), line);
        }
    }

    /// <summary>Whether a point of its node's space lies on it.</summary>
    internal virtual bool Covers(Vector2 point) => Node.Rect?.Local.Contains(point) ?? false;
}

/// <summary>Sets opacity, tint, and whether the pointer gets through, for a node and all below it.</summary>
public sealed class Veil : Component
{
    public float Opacity { get; set; } = 1;

    /// <summary>How far the node has come in, from 0 to 1. Kept apart from <see cref="Opacity"/>, which other code may set meanwhile.</summary>
    internal float Entered { get; set; } = 1;

    public Color Color { get; set; } = Color.White;

    /// <summary>False lets the pointer through to what lies behind.</summary>
    public bool Catches { get; set; } = true;

    /// <summary>False makes every control below deaf, though they still catch the pointer.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>The tint that reaches the pictures of a node and all below it.</summary>
    internal static Color Over(Node node, Color inherited)
    {
        foreach (var component in node.Components)
            if (component is Veil { Enabled: true } veil) inherited = veil.Over(inherited);
        return inherited;
    }

    Color Over(Color inherited)
    {
        var opacity = Opacity * Entered;
        if (opacity >= 1 && Color == Color.White) return inherited;
        return new Color(inherited.R * Color.R / 255, inherited.G * Color.G / 255, inherited.B * Color.B / 255,
            (int)(inherited.A * Color.A / 255f * Math.Clamp(opacity, 0, 1) + 0.5f));
    }
}

/// <summary>Cuts what lies below it to its rectangle.</summary>
public sealed class Mask : Component
{
    /// <summary>Margin above and beside it in which things still show, such as a mark that stands out at their corner.</summary>
    public float Edge { get; set; }

    /// <summary>Height above the lower edge over which things fade out.</summary>
    public float Foot { get; internal set; }

    /// <summary>The same at the upper edge.</summary>
    public float Head { get; internal set; }
}
