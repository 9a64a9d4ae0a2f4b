using SkiaSharp;

namespace Wardens.Engine;

/// <summary>What one image of a glyph shows. Sizes and strokes count in eighths of a pixel, the phase in quarters.</summary>
readonly record struct GlyphKey(FontFace Face, ushort Id, ushort Size, ushort Stroke, byte Phase);

/// <summary>The image of a glyph, white, with its place relative to the pen in pixels, y down.</summary>
sealed class Glyph(GlyphKey key)
{
    public readonly GlyphKey Key = key;
    public Patch? Patch;
    public Vector2 From, Size;
}

/// <summary>Draws glyphs as they are needed, onto the pages of the other pictures, so that texts never end a batch.</summary>
sealed class Glyphs(Textures textures)
{
    readonly Dictionary<GlyphKey, Glyph> _known = [];
    int _most = 10_000;

    /// <summary>The surface on which glyphs are drawn one after another, and the pixels read from it.</summary>
    SKSurface? _sheet;
    byte[] _pixels = [];
    int _side;
    readonly SKPaint _pen = new() { Color = SKColors.White, IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };

    public Glyph Find(in GlyphKey key)
    {
        if (_known.TryGetValue(key, out var glyph)) return glyph;
        if (_known.Count >= _most) Forget();
        Draw(_known[key] = glyph = new Glyph(key));
        return glyph;
    }

    /// <summary>Drops the glyphs that have lost their place on a page, as after the window has had many sizes.</summary>
    void Forget()
    {
        foreach (var (key, glyph) in _known)
            if (glyph.Patch is { Texture: null }) _known.Remove(key);
        _most = Math.Max(_most, _known.Count * 2);
    }

    /// <summary>The glyph's place on a page, drawn again if it was given away; none for a space.</summary>
    public Patch? EnsureDrawn(Glyph glyph)
    {
        if (glyph.Patch is { Texture: null }) Draw(glyph);
        return glyph.Patch;
    }

    unsafe void Draw(Glyph glyph)
    {
        var key = glyph.Key;
        using var path = key.Face.Path(key.Id, key.Size / 8f);
        if (path is null || path.IsEmpty) return;
        path.Transform(SKMatrix.CreateTranslation(key.Phase / 4f, 0));
        var stroke = key.Stroke / 8f;
        var bounds = path.Bounds;
        bounds.Inflate(stroke / 2, stroke / 2);
        // One more pixel on each side, for texts that stand between pixels.
        int left = (int)MathF.Floor(bounds.Left) - 1, top = (int)MathF.Floor(bounds.Top) - 1;
        int width = (int)MathF.Ceiling(bounds.Right) + 1 - left, height = (int)MathF.Ceiling(bounds.Bottom) + 1 - top;
        if (Math.Max(width, height) > _side) NewSheet(Math.Max(width, height) * 2);
        var canvas = _sheet!.Canvas;
        canvas.Save();
        canvas.ClipRect(new SKRect(0, 0, width, height));
        canvas.Clear();
        canvas.Translate(-left, -top);
        (_pen.StrokeWidth, _pen.Style) = (stroke, stroke > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill);
        canvas.DrawPath(path, _pen);
        canvas.Restore();
        fixed (byte* at = _pixels) _sheet.ReadPixels(Info(width, height), (nint)at, width * 4, 0, 0);
        glyph.From = new Vector2(left, top);
        glyph.Size = new Vector2(width, height);
        glyph.Patch = new Patch { Pixels = glyph.Size };
        textures.Upload(glyph.Patch, _pixels, width, height);
    }

    void NewSheet(int side)
    {
        _sheet?.Dispose();
        (_side, _sheet, _pixels) = (side, SKSurface.Create(Info(side, side)), new byte[side * side * 4]);
    }

    static SKImageInfo Info(int width, int height) => new(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
}
