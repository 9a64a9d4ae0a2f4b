/*
 * Makes the sound of a string with a delay line that is read and rewritten in a loop. The
 * constructor works out loss, softening and tuning for the pitch and fills the line through Pluck;
 * AddTo then plays on from the stored position, so successive blocks join up.
 */
namespace Wardens.Engine;

/// <summary>A plucked string: the shape that the finger leaves runs round a line as long as one period and softens on the way.</summary>
sealed class PluckedString
{
    readonly float[] _line;
    readonly float _loss, _soft, _tuning;
    int _at;
    float _before, _tuned, _untuned;

    public PluckedString(float frequency, float fade, float bright, float force)
    {
        var period = Synth.Rate / frequency;
        // The loop is passed frequency × fade times within the fade, so this loss for each round
        // adds up to a thousandth.
        _loss = MathF.Pow(0.001f, 1 / (frequency * fade));
        _soft = 0.5f - 0.42f * bright;
        _line = new float[(int)(period - _soft - 0.2f)];
        // What whole samples cannot hold, from 0.2 to 1.2 of a sample, is left to the tuning
        // filter: a period of 100.5 with a softening of 0.1 gives a line of 100 and a rest of 0.4.
        var rest = period - _soft - _line.Length;
        _tuning = (1 - rest) / (1 + rest);
        Pluck(Math.Clamp(bright * (0.5f + force), 0, 1));
    }

    public void AddTo(float[] block, float volume)
    {
        var (line, at, before, tuned, untuned) = (_line, _at, _before, _tuned, _untuned);
        for (var i = 0; i < block.Length; i++)
        {
            var now = line[at];
            var softened = _loss * (now + _soft * (before - now));
            before = now;
            tuned = _tuning * (softened - tuned) + untuned;
            untuned = softened;
            line[at] = tuned;
            if (++at == line.Length) at = 0;
            block[i] += volume * now;
        }
        (_at, _before, _tuned, _untuned) = (at, before, tuned, untuned);
    }

    void Pluck(float bright)
    {
        const float place = 0.21f;
        var (first, second, open) = (0f, 0f, 0.15f + 0.85f * bright);
        // The second round only serves to let the softened shape close in itself.
        for (var i = -_line.Length; i < _line.Length; i++)
        {
            var pulled = (i + _line.Length) % _line.Length < _line.Length * place ? 1 - place : -place;
            first += (pulled - first) * open;
            second += (first - second) * open;
            if (i >= 0) _line[i] = second;
        }
        // Taking the mean away keeps a constant offset from going round with the sound.
        var mean = _line.Average();
        for (var i = 0; i < _line.Length; i++) _line[i] -= mean;
    }
}
