using SkiaSharp;

namespace Wardens.Engine;

/// <summary>What frequencies a sound is made of.</summary>
static class Spectrum
{
    const int Size = 4096;
    const float Lowest = 40, Highest = 16_000;

    /// <summary>The sound from left to right, from 40 Hz at the bottom to 16 kHz at the top, each octave of one height; a line at each of 100, 1,000 and 10,000 Hz.</summary>
    public static SKBitmap Draw(float[] samples, int width, int height)
    {
        var bitmap = new SKBitmap(width, height);
        // A short window shows when the parts of a short sound begin, a long one which tones a long sound has.
        var window = samples.Length < 4 * Synth.Rate ? Size / 4 : Size;
        for (var x = 0; x < width; x++)
        {
            var power = Power(samples, (int)((x + 0.5) * samples.Length / width) - window / 2, window);
            for (var y = 0; y < height; y++)
            {
                var (from, to) = (Frequency(y, height), Frequency(y + 1, height));
                var (first, last) = ((int)(from * Size / Synth.Rate), (int)(to * Size / Synth.Rate));
                var most = 0f;
                for (var i = first; i <= last; i++) most = Math.Max(most, power[i]);
                var isMark = new[] { 100, 1000, 10_000 }.Any(f => from <= f && f < to);
                bitmap.SetPixel(x, height - 1 - y, Paint(Math.Clamp(1 + 10 * MathF.Log10(most + 1e-12f) / 80, isMark ? 0.15f : 0, 1)));
            }
        }
        return bitmap;

        static float Frequency(int y, int height) => Lowest * MathF.Pow(Highest / Lowest, y / (float)height);
    }

    /// <summary>Share of the power above a frequency, in decibels of the whole.</summary>
    public static float Share(float[] samples, float above)
    {
        var (high, all) = (1e-12, 1e-12);
        for (var at = -Size / 2; at < samples.Length; at += Size / 2)
        {
            var power = Power(samples, at, Size);
            for (var i = 1; i < power.Length; i++)
            {
                all += power[i];
                if (i * (float)Synth.Rate / Size > above) high += power[i];
            }
        }
        return (float)(10 * Math.Log10(high / all));
    }

    static SKColor Paint(float level)
    {
        level = MathF.Round(level * 24) / 24; // few colours make a small file
        var (night, ember, light) = (new Vector3(22, 24, 48), new Vector3(190, 84, 40), new Vector3(255, 236, 170));
        var colour = level < 0.6f ? Vector3.Lerp(night, ember, level / 0.6f) : Vector3.Lerp(ember, light, (level - 0.6f) / 0.4f);
        return new SKColor((byte)colour.X, (byte)colour.Y, (byte)colour.Z);
    }

    /// <summary>Power of each frequency in a window of the samples; a full sine is about 1.</summary>
    static float[] Power(float[] samples, int start, int window)
    {
        var values = new Complex[Size];
        for (var i = Math.Max(0, -start); i < window && start + i < samples.Length; i++)
            values[i] = samples[start + i] * (0.5 - 0.5 * Math.Cos(Math.Tau * i / window));
        Transform(values);
        var power = new float[Size / 2];
        for (var i = 0; i < power.Length; i++) power[i] = (float)(Math.Pow(values[i].Magnitude * 4 / window, 2));
        return power;
    }

    /// <summary>The fast Fourier transform, in place.</summary>
    static void Transform(Complex[] values)
    {
        for (int i = 1, j = 0; i < values.Length; i++)
        {
            var bit = values.Length >> 1;
            for (; (j & bit) != 0; bit >>= 1) j ^= bit;
            j ^= bit;
            if (i < j) (values[i], values[j]) = (values[j], values[i]);
        }
        for (var length = 2; length <= values.Length; length *= 2)
        {
            var turn = Complex.FromPolarCoordinates(1, -Math.Tau / length);
            for (var start = 0; start < values.Length; start += length)
            {
                var factor = Complex.One;
                for (var i = start; i < start + length / 2; i++)
                {
                    var (even, odd) = (values[i], values[i + length / 2] * factor);
                    (values[i], values[i + length / 2]) = (even + odd, even - odd);
                    factor *= turn;
                }
            }
        }
    }
}
