/*
 * Adds the reverb of a sound to two sides, sample by sample. Each sample first passes three short
 * loops that scatter it, then enters eight delay lines whose softened echoes go to the sides and
 * back into all the lines. The lengths and steps are those of Room, worked out here for eight
 * lines at once.
 */
using System.Runtime.Intrinsics;

namespace Wardens.Engine;

/// <summary>The reverb of a small hall: eight echoes of unlike length that feed one another.</summary>
sealed class Reverb
{
    /// <summary>
    /// There must be eight lengths, one for each lane of the vector.
    /// </summary>
    static readonly int[] Lengths = [1103, 1327, 1543, 1789, 2011, 2239, 2459, 2741];
    static readonly int[] Spreads = [225, 341, 556];

    readonly float[][] _lines = [.. Lengths.Select(l => new float[l])], _spread = [.. Spreads.Select(l => new float[l])];
    readonly Vector256<float> _loss;
    readonly int[] _at = new int[8], _spreadAt = new int[3];

    /// <summary>
    /// A longer line loses more on each pass, so that all of them fall to a thousandth after the
    /// given seconds.
    /// </summary>
    public Reverb(float seconds) => _loss = Vector256.Create([.. Lengths.Select(l => MathF.Pow(0.001f, l / (Synth.Rate * seconds)))]);

    /// <summary>Adds the reverb of the sent sound to both sides.</summary>
    public void Apply(ReadOnlySpan<float> sent, Span<float> left, Span<float> right)
    {
        const float dark = 0.42f;
        var soft = Vector256<float>.Zero;
        Span<float> late = stackalloc float[8];
        for (var i = 0; i < sent.Length; i++)
        {
            var input = sent[i];
            for (var s = 0; s < _spread.Length; s++)
            {
                var line = _spread[s];
                ref var at = ref _spreadAt[s];
                var old = line[at];
                // Feeding 0.6 forward and back with opposite signs spreads a click in time but
                // leaves all frequencies equally loud.
                var into = input + 0.6f * old;
                line[at] = into;
                input = old - 0.6f * into;
                if (++at == line.Length) at = 0;
            }

            for (var l = 0; l < 8; l++) late[l] = _lines[l][_at[l]];
            soft += (Vector256.Create<float>(late) * _loss - soft) * (1 - dark);
            soft.CopyTo(late);
            left[i] += late[0] - late[2] + late[4] - late[6];
            right[i] += late[1] - late[3] + late[5] - late[7];
            (soft + Vector256.Create(input - Vector256.Sum(soft) * 0.25f)).CopyTo(late);
            // By now late holds what goes back into the lines and no longer the echoes, which is
            // why the sides are served before.
            for (var l = 0; l < 8; l++)
            {
                var line = _lines[l];
                line[_at[l]] = late[l];
                if (++_at[l] == line.Length) _at[l] = 0;
            }
        }
    }
}
