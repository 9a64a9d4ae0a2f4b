using System.Security.Cryptography;
using System.Text;
using SkiaSharp;
using Svg.Skia;

namespace Wardens.Engine;

/// <summary>What a sprite is drawn from, on any thread.</summary>
abstract class Art
{
    /// <summary>True if more pixels show more detail.</summary>
    public abstract bool Scales { get; }

    /// <summary>Identifies the content in the cache on disk; null if it is not worth caching.</summary>
    public abstract string? Key { get; }

    public abstract void Draw(SKCanvas canvas, int width, int height);

    /// <summary>Premultiplied pixels, four bytes each.</summary>
    public unsafe byte[] Pixels(int width, int height)
    {
        var pixels = new byte[width * height * 4];
        fixed (byte* at = pixels)
        {
            using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul), (nint)at, width * 4);
            Draw(surface.Canvas, width, height);
            surface.Flush();
        }
        return pixels;
    }
}

sealed class SvgArt(string svg) : Art
{
    // Reading takes far longer than drawing, so further sizes use what was read.
    readonly Lazy<SKPicture> _picture = new(() => Read(svg));
    string? _key;

    public override bool Scales => true;

    public override string Key => _key ??= Convert.ToHexStringLower(SHA1.HashData(Encoding.UTF8.GetBytes(svg)));

    public override void Draw(SKCanvas canvas, int width, int height)
    {
        var box = _picture.Value.CullRect;
        canvas.Scale(width / box.Width, height / box.Height);
        canvas.Translate(-box.Left, -box.Top);
        canvas.DrawPicture(_picture.Value);
    }

    static SKPicture Read(string svg)
    {
        using var document = new SKSvg();
        var drawing = document.FromSvg(svg) ?? throw new InvalidDataException("the SVG holds nothing that can be drawn");
        // The document is large and goes; a recording of its drawing stays.
        using var recorder = new SKPictureRecorder();
        recorder.BeginRecording(drawing.CullRect).DrawPicture(drawing);
        return recorder.EndRecording();
    }
}

sealed class ImageArt(byte[] file) : Art
{
    public override bool Scales => false;

    public override string? Key => null;

    public override void Draw(SKCanvas canvas, int width, int height)
    {
        using var image = SKImage.FromEncodedData(file) ?? throw new InvalidDataException("the image is damaged");
        canvas.DrawImage(image, new SKRect(0, 0, width, height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }
}
