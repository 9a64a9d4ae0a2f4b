namespace Wardens.Engine;

/// <summary>A value that changes over time: keys joined by cubic curves.</summary>
/// <remarks>
/// Keys are written as "0:0 0.18:-12 linear 0.24:16"; a word says how the value gets from the key before it to the one after.
/// Without a word the curve rests at its highest and lowest keys and runs through those in between.
/// </remarks>
public sealed class Curve
{
    public const string EasingNames = "linear, in, out, over or snap";

    // A cubic in t, the time since the key at From: A + Bt + Ct² + Dt³.
    readonly record struct Piece(float From, float A, float B, float C, float D);

    readonly Piece[] _pieces;
    readonly float _wrap;

    /// <param name="ways">How the value arrives at each key; null for the smooth way.</param>
    /// <param name="loop">Length of the loop, after which the first key follows the last; 0 for a curve that ends.</param>
    public Curve(ReadOnlySpan<float> times, ReadOnlySpan<float> values, ReadOnlySpan<string?> ways, float loop)
    {
        var count = times.Length;
        _wrap = loop;
        _pieces = new Piece[count];

        // Key i and its neighbours, across the seam of a loop.
        Span<float> spans = stackalloc float[count], slopes = stackalloc float[count], tangents = stackalloc float[count];
        for (var i = 0; i < count; i++)
        {
            var next = (i + 1) % count;
            spans[i] = i + 1 < count ? times[next] - times[i] : loop > 0 ? loop - times[i] + times[0] : 0;
            slopes[i] = spans[i] > 0 ? (values[next] - values[i]) / spans[i] : 0;
        }
        for (var i = 0; i < count; i++)
        {
            var before = (i + count - 1) % count;
            var runsThrough = ways[i] == null && ways[(i + 1) % count] == null && slopes[before] * slopes[i] > 0;
            if (!runsThrough) continue;
            // The weighted harmonic mean keeps the curve from swinging past its keys.
            float a = 2 * spans[i] + spans[before], b = spans[i] + 2 * spans[before];
            tangents[i] = (a + b) / (a / slopes[before] + b / slopes[i]);
        }
        for (var i = 0; i < count; i++)
        {
            float slope = slopes[i], span = spans[i];
            var next = (i + 1) % count;
            var (start, end) = ways[next] switch
            {
                "linear" => (slope, slope),
                "in" => (0, 2 * slope),
                "out" => (2 * slope, 0),
                "over" => (4.7f * slope, 0),
                _ => (tangents[i], tangents[next]),
            };
            _pieces[i] = span <= 0 || ways[next] == "snap"
                ? new Piece(times[i], values[i], 0, 0, 0)
                : new Piece(times[i], values[i], start, (3 * slope - 2 * start - end) / span, (start + end - 2 * slope) / (span * span));
        }
    }

    public float At(float time)
    {
        var i = _pieces.Length - 1;
        while (i > 0 && time < _pieces[i].From) i--;
        ref readonly var piece = ref _pieces[i];
        var t = time - piece.From;
        if (t < 0)
        {
            if (_wrap == 0) return piece.A;
            piece = ref _pieces[^1];
            t = time + _wrap - piece.From;
        }
        return piece.A + t * (piece.B + t * (piece.C + t * piece.D));
    }
}
