/*
 * Draws a laid-out text letter by letter as textured quads. Draw picks the pixel size of the
 * letter images and whether they land on whole pixels, then runs Letters for the outline, if there
 * is one, and again for the fill. The layout keeps state between calls: its last transform,
 * painter and size, and the images found for its letters. Letters divides by that size, so Draw
 * must set it above zero first.
 */
using System.Runtime.InteropServices;

namespace Wardens.Engine;

public sealed partial class Painter
{
    // Distance in font sizes from the middle of a line down to the baseline. It centres both capitals and Chinese characters.
    const float Baseline = 0.365f;

    /// <summary>Draws a text into the box from the origin of <paramref name="at"/> up and right, aligned as its style says.</summary>
    public void Draw(TextLayout text, in Matrix3x2 at, Vector2 box, in Look look = default)
    {
        if (_glyphs is null) return;
        var to = at * View;
        // A text that moves is drawn between pixels and keeps its images; once it rests, it becomes sharp.
        var rests = to == text.DrawnAt || text.DrawnAt == default;
        text.DrawnAt = to;
        var zoom = Zoom(to);
        // Eighths make the size a whole number in the glyph key: 13.3 becomes 13.25, key 106.
        var pixels = MathF.Round(text.FontSize * Scale * (rests ? zoom : Sharpness(zoom)) * 8) / 8;
        if (pixels <= 0) return;
        if (text.DrawnBy != this || text.DrawnSize != pixels)
        {
            foreach (ref var letter in CollectionsMarshal.AsSpan(text.Letters)) letter.Fill = letter.Outline = null;
            text.DrawnBy = this;
            text.DrawnSize = pixels;
        }
        // Rounding to eighths shifts the size by at most 0.0625, so an upright text at rest passes
        // the 0.1 test; the stepped size of a moving one may not.
        var whole = (rests || Snap) && to is { M11: > 0, M12: 0, M21: 0, M22: < 0 } && Math.Abs(pixels - text.FontSize * Scale * zoom) < 0.1f;
        var stroke = (ushort)MathF.Round(text.Style.Outline * pixels / text.FontSize * 8);
        // The outlines of all letters come first, so none covers a neighbour's fill.
        if (stroke > 0) Letters(text, to, box, look.Tinted(text.Style.OutlineColor), stroke, whole);
        Letters(text, to, box, look, 0, whole);
    }

    void Letters(TextLayout text, in Matrix3x2 to, Vector2 box, in Look look, ushort stroke, bool whole)
    {
        var letters = CollectionsMarshal.AsSpan(text.Letters);
        var style = text.Style;
        var size = text.FontSize;
        var pixel = size / text.DrawnSize;
        var height = text.Lines.Count * text.LineHeight;
        // Baseline of the first line, with y up. Box height 100, two lines of 20, Align.Y 0.5 and
        // size 16 give 30 + 40 - 10 - 5.84 = 54.16.
        var y = (box.Y - height) * style.Align.Y + height - text.LineHeight / 2 - size * Baseline;
        var tinted = look;
        var color = Color.White;
        foreach (var line in text.Lines)
        {
            var x = (box.X - line.Width) * style.Align.X;
            // A cut line runs on into the ellipsis at the end of the list: with End 10, Ellipsis
            // 50 and 51 letters, i = 10 reads letter 50.
            var end = line.Cut ? line.End + letters.Length - text.Ellipsis : line.End;
            for (var i = line.Start; i < end; i++)
            {
                ref var letter = ref letters[i < line.End ? i : i - line.End + text.Ellipsis];
                var pen = new Vector2(x, y) + letter.Offset * size;
                x += letter.Advance * size + style.LetterSpacing;
                if (letter.Kind is LetterKind.Space or LetterKind.NewLine) continue;

                byte phase = 0;
                var corner = Vector2.Zero;
                if (whole)
                {
                    corner = Vector2.Transform(pen, to);
                    // 12.3 gives 49 quarters: pixel 12, phase 1. Left of zero, -1 quarter gives
                    // pixel -1, phase 3.
                    var quarters = (int)MathF.Round(corner.X * 4);
                    phase = (byte)(quarters & 3);
                    corner = new Vector2(quarters >> 2, MathF.Round(corner.Y));
                }
                ref var glyph = ref stroke > 0 ? ref letter.Outline : ref letter.Fill;
                if (glyph is null || whole && glyph.Key.Phase != phase)
                    glyph = _glyphs!.Find(new GlyphKey(letter.Face, letter.Glyph, (ushort)(text.DrawnSize * 8), stroke, phase));
                // The pen has already advanced, so a letter without an image leaves a gap and the
                // others keep their places.
                if (_glyphs!.EnsureDrawn(glyph) is not { } patch) continue;
                Use(patch);
                if (stroke == 0 && letter.Color != color) tinted = look.Tinted(color = letter.Color);
                Vector2 uvFrom = new(patch.UvMin.X, patch.UvMax.Y), uvTill = new(patch.UvMax.X, patch.UvMin.Y);
                if (whole)
                {
                    corner += glyph.From;
                    Quad(Matrix3x2.Identity, new Vector2(corner.X, corner.Y + glyph.Size.Y), new Vector2(corner.X + glyph.Size.X, corner.Y), uvFrom, uvTill, tinted);
                }
                else
                {
                    // A kept image may have any phase here, so its quarter shift is taken out
                    // again.
                    var left = pen.X + (glyph.From.X - glyph.Key.Phase / 4f) * pixel;
                    var top = pen.Y - glyph.From.Y * pixel;
                    Quad(to, new Vector2(left, top - glyph.Size.Y * pixel), new Vector2(left + glyph.Size.X * pixel, top), uvFrom, uvTill, tinted);
                }
            }
            y -= text.LineHeight;
        }
    }
}
