/*
 * Adds the echoes of a hall to two sides, sample by sample. Three short loops scatter the input,
 * and eight delay lines then hold it, each losing some level and brightness on every pass. Lines,
 * positions and softened values are kept in fields, so a sound may be sent in several pieces, in
 * order.
 */
namespace Wardens.Engine;

/// <summary>The answer of a small hall: eight echoes of unlike length that feed one another.</summary>
sealed class Room
{
    static readonly int[] Lengths = [1103, 1327, 1543, 1789, 2011, 2239, 2459, 2741];
    static readonly int[] Spreads = [225, 341, 556];

    readonly float[][] _lines = [.. Lengths.Select(l => new float[l])], _spread = [.. Spreads.Select(l => new float[l])];
    readonly float[] _loss;
    readonly float[] _soft = new float[8];
    readonly int[] _at = new int[8], _spreadAt = new int[3];

    /// <summary>
    /// Each pass costs a line its share of the fall to a thousandth in the given seconds, so long
    /// and short lines die away together.
    /// </summary>
    public Room(float seconds) => _loss = [.. Lengths.Select(l => MathF.Pow(0.001f, l / (Synth.Rate * seconds)))];

    /// <summary>Adds the answer to what was sent to both sides.</summary>
    public void Answer(ReadOnlySpan<float> sent, Span<float> left, Span<float> right)
    {
        const float dark = 0.42f;
        Span<float> heard = stackalloc float[8];
        for (var i = 0; i < sent.Length; i++)
        {
            var input = sent[i];
            for (var s = 0; s < _spread.Length; s++)
            {
                var line = _spread[s];
                ref var at = ref _spreadAt[s];
                var late = line[at];
                var into = input + 0.6f * late;
                line[at] = into;
                input = late - 0.6f * into;
                if (++at == line.Length) at = 0;
            }

            var sum = 0f;
            for (var l = 0; l < 8; l++)
            {
                var late = _lines[l][_at[l]] * _loss[l];
                // Each value moves only 58% of the way to the new echo, which takes away high
                // frequencies a little more on every round.
                heard[l] = _soft[l] += (late - _soft[l]) * (1 - dark);
                sum += heard[l];
            }
            // A quarter is two eighths: taking twice the mean from each of the eight mixes the
            // lines without adding or losing power, so only the loss and the softening let the
            // hall fade.
            sum *= 0.25f;
            for (var l = 0; l < 8; l++)
            {
                _lines[l][_at[l]] = input + heard[l] - sum;
                if (++_at[l] == _lines[l].Length) _at[l] = 0;
            }
            left[i] += heard[0] - heard[2] + heard[4] - heard[6];
            right[i] += heard[1] - heard[3] + heard[5] - heard[7];
        }
    }
}
