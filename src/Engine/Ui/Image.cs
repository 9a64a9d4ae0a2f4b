namespace Wardens.Engine;

/// <summary>How much of an image shows, and from where it grows.</summary>
public enum FillFrom { Left, Right, Bottom, Top, Clockwise, CounterClockwise }

/// <summary>A picture in its rectangle; its borders keep their size. Without a picture it is a plain area.</summary>
public sealed class Image : Drawable, IMeasured
{
    static readonly Color Ink = new(0x14, 0x16, 0x2B);

    Sprite? _sprite;

    public Image() => Catches = true;

    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            if (ReferenceEquals(_sprite, value)) return;
            _sprite = value;
            Node?.Rect?.Invalidate();
        }
    }

    /// <summary>What a control shows for a while in place of the picture.</summary>
    internal Sprite? OverrideSprite { get; set; }

    /// <summary>What darkens the picture for a while; its own colour stays what it is.</summary>
    internal Color? Dim { get; set; }

    /// <summary>0 to 1 of the picture shows.</summary>
    public float Amount { get; set; } = 1;

    public FillFrom From { get; set; }

    /// <summary>Keeps the picture's shape within the rectangle.</summary>
    public bool KeepShape { get; set; }

    /// <summary>Keeps the picture's shape and covers the whole rectangle; what is too large extends beyond its sides.</summary>
    public bool Overflows { get; set; }

    /// <summary>How far below the picture its shadow lies; <see cref="OverrideSprite"/> casts none.</summary>
    public float Shadow { get; set; }

    /// <summary>Takes the picture's own size.</summary>
    public void SetNativeSize()
    {
        if (Sprite is not null && Node.Rect is { } rect) rect.Size = Sprite.Size;
    }

    Vector2 IMeasured.Measure(float width) => Sprite?.Size ?? Vector2.Zero;

    protected override void Draw(Painter painter, in Matrix3x2 at, in Look look)
    {
        var sprite = OverrideSprite ?? Sprite;
        // An icon that has not been set yet draws nothing, instead of a white square.
        if (sprite is null && KeepShape) return;
        var box = Node.Rect?.Local ?? Box.Of((sprite?.Size ?? Vector2.Zero) / -2, sprite?.Size ?? Vector2.Zero);
        if ((KeepShape || Overflows) && sprite is not null)
        {
            var (wide, high) = (box.Size.X / sprite.Size.X, box.Size.Y / sprite.Size.Y);
            var size = sprite.Size * (Overflows ? Math.Max(wide, high) : Math.Min(wide, high));
            box = Box.Of(box.Center - size / 2, size);
        }
        if (Shadow != 0 && OverrideSprite is null && !look.IsSilhouette)
        {
            var below = Box.Of(box.Min - new Vector2(0, Shadow), box.Size);
            Paint(painter, sprite, at, below, new Look(new Color(255, 255, 255, look.Tint.A * 35 / 100)) { Flash = Ink, FlashAmount = 1 });
        }
        Paint(painter, sprite, at, box, Dim is { } dim ? look with { Tint = new(look.Tint.ToVector4() * dim.ToVector4()) } : look);
    }

    void Paint(Painter painter, Sprite? sprite, in Matrix3x2 at, Box box, in Look look)
    {
        var corner = Matrix3x2.CreateTranslation(box.Min) * at;
        if (sprite is null) painter.DrawRectangle(corner, box.Size, look, Fill);
        else if (sprite.Borders.None) painter.Draw(sprite, corner, box.Size, look, Fill);
        else painter.DrawSliced(sprite, corner, box.Size, look, Fill);
    }

    Fill Fill => Amount >= 1 ? default : From switch
    {
        FillFrom.Left => Fill.FromLeft(Amount),
        FillFrom.Right => Fill.FromRight(Amount),
        FillFrom.Bottom => Fill.FromBottom(Amount),
        FillFrom.Top => Fill.FromTop(Amount),
        FillFrom.Clockwise => Fill.Clockwise(Amount),
        _ => Fill.CounterClockwise(Amount),
    };
}
