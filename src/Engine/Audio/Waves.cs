/*
 * Builds wave tables by adding up sines and keeps them, so that notes of similar pitch can share
 * one.
 */
using System.Collections.Concurrent;

namespace Wardens.Engine;

/// <summary>One period of a wave in a table, with only as many overtones as a pitch can carry without false tones.</summary>
static class Waves
{
    public const int Bits = 12, Size = 1 << Bits;

    static readonly int[] Counts = [1, 2, 3, 4, 6, 8, 12, 16, 24, 32, 48, 64];
    static readonly ConcurrentDictionary<(float[] Harmonics, int Count), float[]> Tables = [];

    /// <summary>
    /// Has to stand below Counts and Tables, because static fields are set in the order of the text
    /// and Table uses both.
    /// </summary>
    public static readonly float[] Sine = Table([1], 20);

    public static float[] Table(float[] harmonics, float frequency)
    {
        const float highest = 14_000;
        // At 440 Hz, 31.8 harmonics fit below 14 kHz; if 64 are given, the count is rounded down
        // to 24.
        var most = Math.Min(harmonics.Length, highest / frequency);
        return Tables.GetOrAdd((harmonics, Counts.LastOrDefault(c => c <= most, 1)), static key => Make(key.Harmonics.AsSpan(0, key.Count)));
    }

    static float[] Make(ReadOnlySpan<float> harmonics)
    {
        var table = new float[Size + 1];
        for (var h = 0; h < harmonics.Length; h++)
            if (harmonics[h] != 0)
                for (var i = 0; i <= Size; i++)
                    table[i] += harmonics[h] * MathF.Sin(i * (h + 1) % Size * (MathF.Tau / Size));
        return table;
    }
}
