using SkiaSharp;

namespace Wardens.Engine;

/// <summary>Plain letters of the engine's own, for a machine without any font: there, too, the game must be able to say what is missing. Small letters are
/// small capitals.</summary>
sealed class PenFace(bool bold) : FontFace
{
    const float Column = 0.105f, Row = 0.117f, Small = 0.8f;

    /// <summary>First the letter, then the points that the pen visits: column 0 to 4 and row 0 to 6 of each, from the bottom left. At a dash it is lifted.</summary>
    const string Strokes = """
        A002640-1232 B00063645443303-3342413000 C4536160501103041 D00062644422000 E46060040-0333 F460600-0333 G453616050110304143-2343
        H0006-4046-0343 I0006 J3631201001 K0006-460340 L060040 M0006234640 N00064046 O100105163645413010 P00063645443303
        Q100105163645413010-2240 R00063645443303-2340 S453616050413334241301001 T0646-2620 U060110304146 V062046 W0610233046
        X0046-0640 Y062346-2320 Z06460040
        0100105163645413010-1135 1052620 205163645440040 30646244241301001 430360242 5460603334241301001 636160501103041423303 7064610
        81304051636454433130201103041423313 910304145361605041343
        .0000 ,1100 :0000-0404 ;1100-1414 !0602-0000 ?05163645442322-2020 '0604 ’0604 ‘0604 "0604-1614 “0604-1614 ”0604-1614
        -0333 –0333 —0343 …0000-2020-4040 (16050110 )06151100 [16060010 ]06161000 /0046 %0046-0606-4040 +0343-2125 =0242-0444 _0040 <350331 >053301
        """;

    const string Unknown = "0006464000";

    static readonly Dictionary<char, string> Letters = Strokes.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).ToDictionary(entry => entry[0], entry => entry[1..]);

    public override SKTypeface Typeface => SKTypeface.Default;

    public override bool Has(int character) => character < char.MaxValue && Letters.ContainsKey(char.ToUpperInvariant((char)character));

    public override void Shape(ReadOnlySpan<char> run, int start, List<Letter> letters)
    {
        for (var i = 0; i < run.Length; i++)
            letters.Add(new Letter
            {
                Face = this, Glyph = run[i], At = start + i,
                Advance = char.IsWhiteSpace(run[i]) ? 3 * Column : (Points(run[i]).Max(point => point.X) + 1.6f * Column) * Size(run[i]),
            });
    }

    public override SKPath? Path(ushort glyph, float pixels)
    {
        if (char.IsWhiteSpace((char)glyph)) return null;
        using var line = new SKPathBuilder();
        var scale = pixels * Size((char)glyph);
        foreach (var point in Points((char)glyph))
        {
            var at = new SKPoint((point.X + 0.8f * Column) * scale, -point.Y * scale);
            if (point.IsFirst) line.MoveTo(at);
            // A short line, so that a stroke of a single point leaves a dot.
            line.LineTo(at.X, at.Y + 0.1f);
        }
        using var pen = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = (bold ? 0.13f : 0.09f) * pixels, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };
        using var path = line.Detach();
        return pen.GetFillPath(path);
    }

    static float Size(char letter) => char.IsLower(letter) ? Small : 1;

    static IEnumerable<(float X, float Y, bool IsFirst)> Points(char letter) =>
        from stroke in Letters.GetValueOrDefault(char.ToUpperInvariant(letter), Unknown).Split('-')
        from i in Enumerable.Range(0, stroke.Length / 2)
        select ((stroke[i * 2] - '0') * Column, (stroke[i * 2 + 1] - '0') * Row, i == 0);
}
