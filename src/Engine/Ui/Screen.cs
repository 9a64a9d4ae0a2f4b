namespace Wardens.Engine;

/// <summary>A rectangle with its origin at the bottom left.</summary>
public readonly record struct Box(Vector2 Min, Vector2 Max)
{
    public Vector2 Size => Max - Min;

    public Vector2 Center => (Min + Max) / 2;

    public bool Contains(Vector2 point) => point.X >= Min.X && point.Y >= Min.Y && point.X <= Max.X && point.Y <= Max.Y;

    public bool Crosses(Box other) => Min.X < other.Max.X && Max.X > other.Min.X && Min.Y < other.Max.Y && Max.Y > other.Min.Y;

    public static Box Of(Vector2 min, Vector2 size) => new(min, min + size);
}

/// <summary>The window in the units of the interface: 1280 × 720 at 16:9, more of one side in any other shape.</summary>
public sealed class Screen
{
    public static readonly Vector2 Reference = new(1280, 720);

    public Vector2 Size { get; private set; } = Reference;

    public Vector2 PixelSize { get; private set; } = Reference;

    /// <summary>Pixels for each unit.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>0 when the width sets the scale (windows taller than 16:9), 1 when the height does.</summary>
    public float Match => PixelSize.X * Reference.Y >= PixelSize.Y * Reference.X ? 1 : 0;

    /// <summary>The part that no edge of the device covers: all of a window.</summary>
    public Box SafeArea => new(Vector2.Zero, Size);

    public event Action? Changed;

    public void Resize(int width, int height)
    {
        var pixels = new Vector2(Math.Max(1, width), Math.Max(1, height));
        if (pixels == PixelSize) return;
        PixelSize = pixels;
        Scale = Math.Min(pixels.X / Reference.X, pixels.Y / Reference.Y);
        Size = pixels / Scale;
        Changed?.Invoke();
    }

    /// <summary>From a place in the window, y down, to units, y up.</summary>
    public Vector2 ToUnits(Vector2 pixel) => new(pixel.X / Scale, Size.Y - pixel.Y / Scale);

    public Vector2 ToPixels(Vector2 unit) => new(unit.X * Scale, PixelSize.Y - unit.Y * Scale);
}
