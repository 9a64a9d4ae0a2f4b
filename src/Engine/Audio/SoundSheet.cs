/*
 * Renders the recipes, measures the results and writes them as a Markdown table with one PNG of
 * spectra beside it. Write builds a SoundMeasure for each recipe, whose properties are computed
 * once, at construction, so that Complaints and Table only read them. Table and Draw take the same
 * ordered list, so rows and pictures come in the same order.
 */
using System.Globalization;
using SkiaSharp;

namespace Wardens.Engine;

/// <summary>What can be measured of a sound. Levels are in decibels below full scale, shares in decibels of the whole.</summary>
public sealed record SoundMeasure(SoundRecipe Recipe, float[][] Samples)
{
    public float Peak { get; } = Decibels(Samples.Max(c => c.Max(MathF.Abs)));
    /// <summary>
    /// Has to choose between Whole and Loudest as Synth.Finish does, or Complaints would compare
    /// the recipe's loudness with another kind of measure.
    /// </summary>
    public float Loudness { get; } = Recipe.IsMusic ? Engine.Loudness.Whole(Samples) : Engine.Loudness.Loudest(Samples);
    public float Offset { get; } = Decibels(Samples.Max(c => MathF.Abs(c.Average())));

    /// <summary>Peak of ten copies that start in ten frames, as a crowded fight plays them.</summary>
    public float TenAtOnce { get; } = Recipe.IsMusic ? float.NegativeInfinity : Decibels(PeakOfTen(Samples[0]));

    /// <summary>Step from the last sample to the first, as a multiple of the largest step nearby: a click is far above 1.</summary>
    public float Seam { get; } = Samples.Max(c => MathF.Abs(c[0] - c[^1]) / Math.Max(1e-4f, Math.Max(Steepest(c[..2000]), Steepest(c[^2000..]))));

    /// <summary>Seconds of the longest stretch below -60 dB.</summary>
    public float Silence { get; } = LongestSilence(Samples);

    /// <summary>Share of what lies above 6 kHz, where sounds get sharp.</summary>
    public float Sharp { get; } = Spectrum.Share(Samples[0], 6000);

    /// <summary>What a listener would complain about; empty when all is well.</summary>
    public IEnumerable<string> Complaints()
    {
        // Synth.Finish bends samples to at most 0.88, which is about -1.1 dB, so a finished sound
        // stays just under this limit.
        if (Peak > -1) yield return "clips";
        if (TenAtOnce > -1) yield return "clips when ten sound at once";
        if (Offset > -50) yield return "has an offset";
        if (Recipe.IsMusic && Seam > 1.5f) yield return "clicks at its seam";
        if (Silence > (Recipe.IsMusic ? 1.5f : 0.25f)) yield return $"is silent for {Silence:0.0} s";
        if (Sharp > -14) yield return "is shrill";
        // Finish sets the volume before it bends the peaks, so a sound with many high peaks ends
        // up quieter than its recipe asks. An infinite loudness is reported here too.
        if (MathF.Abs(Loudness - Recipe.Loudness) > 1) yield return "misses its loudness";
    }

    /// <summary>
    /// The floor turns silence into -120 dB, where the logarithm of zero would be minus infinity. A
    /// level of 0.5 gives about -6 dB.
    /// </summary>
    static float Decibels(float level) => 20 * MathF.Log10(Math.Max(level, 1e-6f));

    static float Steepest(float[] samples) => samples.Zip(samples.Skip(1), (a, b) => MathF.Abs(a - b)).Max();

    static float PeakOfTen(float[] samples)
    {
        const int frame = Synth.Rate / 60;
        // A frame is 44100 / 60 = 735 samples, so the tenth copy starts 6615 samples after the
        // first and needs that much more room.
        var sum = new float[samples.Length + 9 * frame];
        for (var copy = 0; copy < 10; copy++)
        {
            // The count is capped at the frames that fit into SameMomentSeconds, so copies beyond
            // that get the same volume.
            var volume = SoundPlayer.CopyVolume(Math.Min(copy, (int)(SoundPlayer.SameMomentSeconds * 60)));
            for (var i = 0; i < samples.Length; i++) sum[copy * frame + i] += samples[i] * volume;
        }
        return sum.Max(MathF.Abs);
    }

    static float LongestSilence(float[][] samples)
    {
        var (longest, now) = (0, 0);
        for (var i = 0; i < samples[0].Length; i++)
        {
            // A sample counts as silent only if all channels are below 0.001, which is -60 dB; one
            // louder channel starts the count again.
            now = samples.All(c => MathF.Abs(c[i]) < 0.001f) ? now + 1 : 0;
            longest = Math.Max(longest, now);
        }
        return longest / (float)Synth.Rate;
    }
}

/// <summary>Shows all sounds as a table and as pictures of their spectra, for those who cannot listen to each.</summary>
public static class SoundSheet
{
    const int Width = 1280, MusicHeight = 120, EffectWidth = 148, EffectHeight = 100, Gap = 10, Label = 18;

    /// <summary>Writes the table to a Markdown file and the pictures beside it.</summary>
    public static void Write(SoundBook book, string file)
    {
        // False sorts before true, so music comes first. AsOrdered keeps that order although the
        // recipes are rendered in parallel.
        var measures = book.Recipes.Values.OrderBy(r => !r.IsMusic).ThenBy(r => r.File, StringComparer.Ordinal)
            .AsParallel().AsOrdered().Select(r => new SoundMeasure(r, Synth.Render(r))).ToList();
        var picture = Path.ChangeExtension(file, ".png");
        File.WriteAllText(file, Table(measures, Path.GetFileName(picture)));
        using var image = Draw(measures);
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        using var stream = File.Create(picture);
        data.SaveTo(stream);
    }

    static string Table(IReadOnlyList<SoundMeasure> measures, string picture)
    {
        FormattableString head = $"""
            # Sounds

            Written by `./wardens shot sounds docs/art/sound.md` from the recipes in content/sound.

            - **peak** and **ten at once**: the highest level of one, and of ten that start one frame apart, in decibels below full scale.
            - **loudness**: in LUFS, of the whole piece for music, of the loudest 0.4 s for effects.
            - **seam**: for music, the step from its end to its start, as a multiple of the largest step nearby. A click is far above 1.
            - **sharp**: the share of the sound above 6 kHz, in decibels.

            ![spectra]({picture})

            | sound | file | seconds | peak | ten at once | loudness | seam | sharp | complaints |
            |---|---|---:|---:|---:|---:|---:|---:|---|

            """;
        // Music has no finite TenAtOnce and an effect has no loop to judge, so those cells stay
        // empty.
        return head.ToString(CultureInfo.InvariantCulture) + string.Concat(measures.Select(m => string.Create(CultureInfo.InvariantCulture,
            $"| {m.Recipe.Name} | {m.Recipe.File} | {m.Recipe.Length:0.00} | {m.Peak:0.0} | {(m.Recipe.IsMusic ? "" : $"{m.TenAtOnce:0.0}")} | {m.Loudness:0.0} | "
            + $"{(m.Recipe.IsMusic ? $"{m.Seam:0.00}" : "")} | {m.Sharp:0} | {string.Join(", ", m.Complaints())} |\n")));
    }

    static SKImage Draw(IReadOnlyList<SoundMeasure> measures)
    {
        var places = new List<SKRectI>();
        var (x, y, low) = (Gap, Gap, 0);
        foreach (var measure in measures)
        {
            var (width, height) = measure.Recipe.IsMusic ? (Width - 2 * Gap, MusicHeight) : (EffectWidth, EffectHeight);
            // A piece of music takes 10 + 1260 + 10 = 1280 and just fits, so whatever follows
            // starts a new row. Of the effects eight fit: the eighth ends at 1274 with its gap, a
            // ninth would reach 1432.
            if (x + width + Gap > Width) (x, y) = (Gap, low + Gap);
            places.Add(SKRectI.Create(x, y + Label, width, height));
            x += width + Gap;
            // The bottom of the last picture serves for the whole row, because music fills a row
            // alone and effects share one height.
            low = y + Label + height;
        }

        using var surface = SKSurface.Create(new SKImageInfo(Width, low + Gap));
        surface.Canvas.Clear(new SKColor(14, 16, 30));
        using var font = new SKFont(Fonts.Find(null, bold: false).Typeface, 12);
        using var ink = new SKPaint { Color = new SKColor(230, 215, 180), IsAntialias = true };
        foreach (var (measure, place) in measures.Zip(places))
        {
            surface.Canvas.DrawText(measure.Recipe.Name, place.Left, place.Top - 4, SKTextAlign.Left, font, ink);
            using var spectrum = Spectrum.Draw(measure.Samples[0], place.Width, place.Height);
            surface.Canvas.DrawBitmap(spectrum, place.Left, place.Top, SKSamplingOptions.Default);
        }
        return surface.Snapshot();
    }
}
