using Microsoft.Xna.Framework.Graphics;
using SkiaSharp;

namespace Wardens.Engine;

/// <summary>A picture that a <see cref="Painter"/> draws into and that can be drawn like any sprite.</summary>
public sealed class RenderTexture : IDisposable
{
    /// <summary>Without a device it takes that of the painter which first draws into it.</summary>
    public RenderTexture(GraphicsDevice? device, int width, int height)
    {
        Width = width;
        Height = height;
        Sprite = new Sprite("render texture", new Vector2(width, height), default, null);
        if (device is not null) Make(device);
    }

    internal RenderTarget2D? Target { get; private set; }

    public int Width { get; }

    public int Height { get; }

    /// <summary>What was drawn, as a picture of one unit for each pixel.</summary>
    public Sprite Sprite { get; }

    /// <summary>Premultiplied pixels from the top left, for tests; none without a graphics device.</summary>
    public Color[] Read()
    {
        var pixels = new Color[Target is null ? 0 : Width * Height];
        Target?.GetData(pixels);
        return pixels;
    }

    /// <summary>Writes the picture as a PNG file.</summary>
    public unsafe void Save(string path)
    {
        if (Target is null) throw new InvalidOperationException("A picture can only be saved where a graphics device draws it.");
        fixed (Color* pixels = Read())
        {
            var info = new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul);
            using var image = SKImage.FromPixels(info, (nint)pixels);
            using var png = image.Encode(SKEncodedImageFormat.Png, 100);
            using var file = File.Create(path);
            png.SaveTo(file);
        }
    }

    internal void Make(GraphicsDevice device)
    {
        Target = new RenderTarget2D(device, Width, Height, false, SurfaceFormat.Color, DepthFormat.None, 0, RenderTargetUsage.PreserveContents);
        Sprite.Live = new Patch { Texture = Target, Pixels = new Vector2(Width, Height) };
    }

    public void Dispose()
    {
        Sprite.Live = null;
        Target?.Dispose();
    }
}
