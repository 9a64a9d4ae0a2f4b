using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;

namespace Wardens.Engine;

/// <summary>How a text is set. Lengths count in units.</summary>
public record struct TextStyle()
{
    public float Size { get; set; } = 18;
    public bool Bold { get; set; }
    public Color Color { get; set; } = Color.White;
    public Color OutlineColor { get; set; } = Color.Black;

    /// <summary>The width of the stroke around each letter; the letter covers its inner half.</summary>
    public float Outline { get; set; }

    /// <summary>The distance of lines in font sizes; 0 takes 1.4, or 1.5 for Chinese, Japanese and Korean.</summary>
    public float LineHeight { get; set; }

    public float LetterSpacing { get; set; }

    /// <summary>Where the text stands in its box: (0, 0) is bottom left, (1, 1) top right.</summary>
    public Vector2 Align { get; set; } = new(0, 1);

    /// <summary>More lines are cut off with an ellipsis; 0 sets no limit.</summary>
    public int MaxLines { get; set; }

    /// <summary>If not 0, a text that does not fit into its box shrinks down to this size.</summary>
    public float MinSize { get; set; }

    /// <summary>Chooses the font; none takes <see cref="Fonts.Language"/>.</summary>
    public string? Language { get; set; }
}

/// <summary>A glyph of a text, with the images that were drawn for it last.</summary>
struct Letter
{
    public FontFace Face;
    public ushort Glyph;
    public int At;
    public float Advance;
    public Vector2 Offset;
    public Color Color;
    public LetterKind Kind;
    public Glyph? Fill, Outline;
}

enum LetterKind : byte { Normal, Joined, Space, BreakBefore, NewClause, NewLine }

/// <summary>
/// A text set in lines, measured exactly and without a window. The only markup is &lt;color=#RRGGBB&gt;…&lt;/color&gt;.
/// Setting the same again costs nothing.
/// </summary>
public sealed class TextLayout
{
    internal readonly record struct Line(int Start, int End, float Width, bool Cut);

    // An invisible character that breaks up a tag.
    const char Joiner = '\u2060';

    internal readonly List<Letter> Letters = [];
    internal readonly List<Line> Lines = [];
    // What the images of the letters were drawn for.
    internal Painter? DrawnBy;
    internal float DrawnSize;
    internal Matrix3x2 DrawnAt;

    readonly List<Color> _colors = [];
    char[] _plain = [];
    int _length;
    bool _hasClauses;
    string? _language;
    TextStyle _style;
    Vector2 _box;

    public TextLayout() { }

    public TextLayout(string text, in TextStyle style, Vector2 box = default) => Set(text, style, box);

    public string Text { get; private set; } = "";

    public TextStyle Style => _style;

    /// <summary>The size that the lines take.</summary>
    public Vector2 Size { get; private set; }

    /// <summary>The font size in use, smaller than the style's if the text had to shrink.</summary>
    public float FontSize { get; private set; }

    /// <summary>Index of the letter at which the text ends and the ellipsis begins.</summary>
    internal int Ellipsis => _length;

    internal float LineHeight { get; private set; }

    /// <summary>Escapes markup characters in what players wrote, so that they show as they are.</summary>
    public static string Escape(string text) => text.Replace("<", $"<{Joiner}");

    /// <summary>Sets a text for a box; a side of the box that is 0 has no limit.</summary>
    public void Set(string text, in TextStyle style, Vector2 box = default)
    {
        var language = style.Language ?? Fonts.Language;
        var sameText = Text == text && language == _language && _style with { Align = style.Align } == style;
        // Centred lines are broken in other places.
        var sameLines = sameText && (box, style.Align.X) == (_box, _style.Align.X);
        _style = style;
        if (sameLines) return;
        _box = box;
        if (!sameText)
        {
            Text = text;
            _language = language;
            Read();
        }
        Fit();
    }

    /// <summary>The size that the text would take at this width, or in its own lines, without shrinking.</summary>
    public Vector2 Measure(float width = 0) => Wrap(_style.Size, width, null, out _);

    void Fit()
    {
        for (FontSize = _style.Size; ; FontSize = Math.Max(_style.MinSize, FontSize - 1))
        {
            Lines.Clear();
            Size = Wrap(FontSize, _box.X, Lines, out var torn);
            // The space above and below a single line may extend beyond the box.
            var height = Lines.Count == 1 ? Math.Min(Spacing, LetterHeight) * FontSize : Size.Y;
            var fits = !torn && (_box.X <= 0 || Size.X <= _box.X + Tolerance) && (_box.Y <= 0 || height <= _box.Y + Tolerance)
                && (_style.MaxLines <= 0 || Lines.Count <= _style.MaxLines);
            if (fits || _style.MinSize <= 0 || FontSize <= _style.MinSize) break;
        }
        LineHeight = FontSize * Spacing;
        if (_style.MaxLines > 0 && Lines.Count > _style.MaxLines) CutOff();
    }

    // A box that was made from the text's own size must hold it.
    const float Tolerance = 0.05f;

    // Height of the letters in a line, in font sizes.
    const float LetterHeight = 1.2f;

    float Spacing => _style.LineHeight > 0 ? _style.LineHeight : Fonts.HasSquareGlyphs(_language) ? 1.5f : 1.4f;

    Vector2 Wrap(float size, float width, List<Line>? lines, out bool torn)
    {
        torn = false;
        if (width <= 0) width = float.PositiveInfinity;
        var letters = CollectionsMarshal.AsSpan(Letters)[.._length];
        var (widest, count) = (0f, 0);
        for (int start = 0, end; start <= letters.Length; start = end + 1)
        {
            end = start;
            while (end < letters.Length && letters[end].Kind != LetterKind.NewLine) end++;
            var before = lines?.Count ?? 0;
            var block = Break(start, end, size, width, lines);
            if (block is { Count: > 1, Torn: false })
            {
                // Lines that end with a clause read best, as long as that takes no further line.
                var clauses = _hasClauses ? Break(start, end, size, width, null, byClause: true) : default;
                var byClause = clauses.Count == block.Count && !clauses.Torn;
                var even = BalancedWidth(start, end, size, width, byClause ? clauses : block, byClause);
                if (byClause || even < width)
                {
                    lines?.RemoveRange(before, lines.Count - before);
                    block = Break(start, end, size, even, lines, byClause);
                }
            }
            widest = Math.Max(widest, block.Widest);
            count += block.Count;
            torn |= block.Torn;
        }
        return new Vector2(widest, count * size * Spacing);
    }

    /// <summary>Lines of a paragraph: how many, the width of the widest and of the last one, and whether a word had to be cut.</summary>
    readonly record struct Block(int Count, float Widest, float Last, bool Torn)
    {
        /// <summary>A word alone in the last line looks forgotten.</summary>
        public bool IsLonely => Last < Widest * 0.4f;
    }

    /// <summary>
    /// The width at which a paragraph reads best without taking more lines. Centred lines become about equally long; otherwise the last line
    /// gets more than a single word, if possible.
    /// </summary>
    float BalancedWidth(int start, int end, float size, float width, Block block, bool byClause)
    {
        var isCentred = _style.Align.X == 0.5f;
        if (!isCentred && !block.IsLonely) return width;
        var (least, most, best) = (block.Widest / 2, block.Widest, width);
        for (var step = 0; step < 7; step++)
        {
            var middle = (least + most) / 2;
            var tried = Break(start, end, size, middle, null, byClause);
            var isTooNarrow = tried.Torn || tried.Count > block.Count;
            if (!isTooNarrow && (isCentred || !tried.IsLonely)) best = middle;
            // Centred lines want to be as short as they can, others as long.
            if (isTooNarrow || !isCentred && !tried.IsLonely) least = middle;
            else most = middle;
        }
        return best;
    }

    /// <summary>Breaks one paragraph where it reaches a width.</summary>
    /// <param name="byClause">Only where a clause or a sentence begins.</param>
    Block Break(int start, int end, float size, float width, List<Line>? lines, bool byClause = false)
    {
        var letters = CollectionsMarshal.AsSpan(Letters);
        int count = 0, possible = 0;
        float x = 0, seen = 0, seenThere = 0, widest = 0;
        var torn = false;
        for (var i = start; i < end; i++)
        {
            var kind = letters[i].Kind;
            var advance = letters[i].Advance * size + _style.LetterSpacing;
            if ((kind == LetterKind.NewClause || kind == LetterKind.BreakBefore && !byClause) && i > start) (possible, seenThere) = (i, seen);
            if (kind is not (LetterKind.Space or LetterKind.Joined) && i > start && x + advance - _style.LetterSpacing > width + Tolerance)
            {
                if (possible > start)
                {
                    End(possible, seenThere);
                    i = start = possible;
                    advance = letters[i].Advance * size + _style.LetterSpacing;
                    kind = letters[i].Kind;
                }
                else
                {
                    torn = true;
                    End(i, seen);
                    start = i;
                }
            }
            x += advance;
            if (kind != LetterKind.Space) seen = x - _style.LetterSpacing;
        }
        var last = seen;
        End(end, last);
        return new(count, widest, last, torn);

        void End(int at, float lineWidth)
        {
            lines?.Add(new Line(start, at, lineWidth, false));
            widest = Math.Max(widest, lineWidth);
            count++;
            x = seen = 0;
        }
    }

    void CutOff()
    {
        Lines.RemoveRange(_style.MaxLines, Lines.Count - _style.MaxLines);
        var letters = CollectionsMarshal.AsSpan(Letters);
        var dots = 0f;
        foreach (ref readonly var dot in letters[_length..]) dots += dot.Advance * FontSize + _style.LetterSpacing;
        var line = Lines[^1];
        int end = line.Start;
        float x = 0, width = 0;
        for (var i = line.Start; i < line.End; i++)
        {
            x += letters[i].Advance * FontSize + _style.LetterSpacing;
            if (_box.X > 0 && x + dots > _box.X + Tolerance) break;
            if (letters[i].Kind != LetterKind.Space) (end, width) = (i + 1, x);
        }
        Lines[^1] = new Line(line.Start, end, width + dots, true);
        var widest = 0f;
        foreach (var shown in Lines) widest = Math.Max(widest, shown.Width);
        Size = new Vector2(widest, Lines.Count * LineHeight);
    }

    void Read()
    {
        Letters.Clear();
        DrawnBy = null;
        DrawnAt = default;
        ReadMarkup(out var count);
        var text = _plain.AsSpan(0, count);
        var font = Fonts.Find(_language, _style.Bold);
        for (int start = 0, at = 0; start < count; start = at)
        {
            if (text[at] == '\n')
            {
                Letters.Add(new Letter { Face = font, At = at++, Kind = LetterKind.NewLine });
                continue;
            }
            var face = FaceOf(font, text, at, out var step);
            do at += step;
            while (at < count && text[at] != '\n' && FaceOf(font, text, at, out step) == face);
            face.Shape(text[start..at], start, Letters);
        }
        (_length, _hasClauses) = (Letters.Count, false);
        var letters = CollectionsMarshal.AsSpan(Letters);
        for (var i = 0; i < letters.Length; i++)
        {
            ref var letter = ref letters[i];
            letter.Color = _colors[letter.At];
            if (letter.Kind == LetterKind.NewLine) continue;
            letter.Kind = i > 0 && letters[i - 1].At == letter.At ? LetterKind.Joined
                : LineBreaks.IsSpace(text[letter.At]) ? LetterKind.Space
                : !LineBreaks.Allowed(text, letter.At) ? LetterKind.Normal
                : LineBreaks.IsClause(text, letter.At) ? LetterKind.NewClause : LetterKind.BreakBefore;
            _hasClauses |= letter.Kind == LetterKind.NewClause;
        }
        if (_style.MaxLines <= 0) return;
        font.Shape("…", 0, Letters);
        foreach (ref var dot in CollectionsMarshal.AsSpan(Letters)[_length..]) dot.Color = _style.Color;
    }

    FontFace FaceOf(FontFace font, ReadOnlySpan<char> text, int at, out int step)
    {
        Rune.DecodeFromUtf16(text[at..], out var rune, out step);
        return rune.Value < 0x250 || Rune.IsWhiteSpace(rune) || font.Has(rune.Value) ? font : Fonts.Substitute(rune.Value, _style.Bold) ?? font;
    }

    void ReadMarkup(out int count)
    {
        if (_plain.Length < Text.Length) _plain = new char[Text.Length + 16];
        _colors.Clear();
        count = 0;
        Color color = _style.Color;
        Stack<Color>? outer = null;
        for (var i = 0; i < Text.Length; i++)
        {
            var rest = Text.AsSpan(i);
            if (rest[0] == '<')
            {
                if (rest.StartsWith("<color=#") && rest.Length > 14 && rest[14] == '>'
                    && int.TryParse(rest[8..14], NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var rgb))
                {
                    (outer ??= new()).Push(color);
                    color = new Color(rgb >> 16, rgb >> 8 & 255, rgb & 255);
                    i += 14;
                    continue;
                }
                if (rest.StartsWith("</color>") && outer?.Count > 0)
                {
                    color = outer.Pop();
                    i += 7;
                    continue;
                }
            }
            if (rest[0] is '\r' or Joiner) continue;
            _plain[count++] = rest[0] == '\t' ? ' ' : rest[0];
            _colors.Add(color);
        }
    }
}
