namespace Wardens.Engine;

/// <summary>Measures how loud samples are to the ear, in LUFS: power weighted by frequency, silence left out.</summary>
public static class Loudness
{
    /// <summary>The whole of a piece: its silent and very quiet passages do not count.</summary>
    public static float Whole(params float[][] channels)
    {
        var blocks = Blocks(channels).Where(p => Lufs(p) > -70).ToList();
        if (blocks.Count == 0) return float.NegativeInfinity;
        var gate = Lufs(blocks.Average()) - 10;
        return Lufs(blocks.Where(p => Lufs(p) > gate).Average());
    }

    /// <summary>The loudest moment of 0.4 s.</summary>
    public static float Loudest(params float[][] channels) => Lufs(Blocks(channels).Max());

    static float Lufs(double power) => power > 0 ? (float)(-0.691 + 10 * Math.Log10(power)) : float.NegativeInfinity;

    /// <summary>Power of each 0.4 s, one beginning every 0.1 s. One channel is heard from two speakers.</summary>
    static List<double> Blocks(float[][] channels)
    {
        const int part = Synth.Rate / 10;
        var parts = new double[(channels[0].Length + part - 1) / part];
        foreach (var channel in channels)
        {
            var ear = new HearingFilter();
            for (var i = 0; i < channel.Length; i++)
            {
                var heard = ear.Filter(channel[i]);
                parts[i / part] += heard * heard * (channels.Length == 1 ? 2 : 1) / (4 * part);
            }
        }
        var blocks = new List<double>();
        for (var i = 0; i == 0 || i + 4 <= parts.Length; i++) blocks.Add(parts.Skip(i).Take(4).Sum());
        return blocks;
    }

    /// <summary>The two filters of ITU-R BS.1770: the head lifts what is high, the ear hardly hears what is very low.</summary>
    struct HearingFilter
    {
        static readonly (double[] B, double[] A) Head = MakeHead(), Low = MakeLow();

        double _x1, _x2, _y1, _y2, _z1, _z2;

        public double Filter(double x)
        {
            var y = Head.B[0] * x + Head.B[1] * _x1 + Head.B[2] * _x2 - Head.A[0] * _y1 - Head.A[1] * _y2;
            var z = y - 2 * _y1 + _y2 - Low.A[0] * _z1 - Low.A[1] * _z2;
            (_x2, _x1, _y2, _y1, _z2, _z1) = (_x1, x, _y1, y, _z1, z);
            return z;
        }

        static (double[], double[]) MakeHead()
        {
            var (k, q, high) = (Math.Tan(Math.PI * 1681.974450955533 / Synth.Rate), 0.7071752369554196, Math.Pow(10, 3.999843853973347 / 20));
            var band = Math.Pow(high, 0.4996667741545416);
            var a = 1 + k / q + k * k;
            return ([(high + band * k / q + k * k) / a, 2 * (k * k - high) / a, (high - band * k / q + k * k) / a],
                [2 * (k * k - 1) / a, (1 - k / q + k * k) / a]);
        }

        static (double[], double[]) MakeLow()
        {
            var (k, q) = (Math.Tan(Math.PI * 38.13547087602444 / Synth.Rate), 0.5003270373238773);
            var a = 1 + k / q + k * k;
            return ([1, -2, 1], [2 * (k * k - 1) / a, (1 - k / q + k * k) / a]);
        }
    }
}
