namespace Wardens.Engine;

/// <summary>How much of an image shows, and from where it grows.</summary>
public enum FillFrom { Left, Right, Bottom, Top, Clockwise, CounterClockwise }

/// <summary>A picture in its rectangle; its borders keep their size. Without a picture it is a plain area.</summary>
public sealed class Image : Drawable, IMeasured
{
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

    /// <summary>0 to 1 of the picture shows.</summary>
    public float Amount { get; set; } = 1;

    public FillFrom From { get; set; }

    /// <summary>Keeps the picture's shape within the rectangle.</summary>
    public bool KeepShape { get; set; }

    /// <summary>Takes the picture's own size.</summary>
    public void SetNativeSize()
    {
        if (Sprite is not null && Node.Rect is { } rect) rect.Size = Sprite.Size;
    }

    Vector2 IMeasured.Measure(float width) => Sprite?.Size ?? Vector2.Zero;

    protected override void Draw(Painter painter, in Matrix3x2 at, in Look look)
    {
        var box = Node.Rect?.Local ?? Box.Of((Sprite?.Size ?? Vector2.Zero) / -2, Sprite?.Size ?? Vector2.Zero);
        if (KeepShape && Sprite is not null)
        {
            var size = Sprite.Size * Math.Min(box.Size.X / Sprite.Size.X, box.Size.Y / Sprite.Size.Y);
            box = Box.Of(box.Center - size / 2, size);
        }
        var corner = Matrix3x2.CreateTranslation(box.Min) * at;
        if (Sprite is null) painter.DrawRectangle(corner, box.Size, look, Fill);
        else if (Sprite.Borders.None) painter.Draw(Sprite, corner, box.Size, look, Fill);
        else painter.DrawSliced(Sprite, corner, box.Size, look, Fill);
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
