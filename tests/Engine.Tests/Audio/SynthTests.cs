/*
 * Renders small recipes and measures the samples for loudness, pitch and a clean loop, then checks
 * the cache that keeps renderings on disk. Recipe turns a text into its one recipe and fails on
 * any fault, so that a typing error in a test does not pass for a fault of the synth. Power is the
 * measuring tool for pitch.
 */
namespace Wardens.Engine.Tests;

/// <summary>Measures the samples, because no person listens to each rendering.</summary>
public sealed class SynthTests
{
    static SoundRecipe Recipe(string text)
    {
        var book = new SoundBook([("test.sound", text)]);
        Assert.Empty(book.Faults);
        return book.Recipes.Values.Single();
    }

    [Fact]
    public void The_loudness_of_a_sine_matches_the_standard()
    {
        // By the loudness standard a full-scale sine of 997 Hz in one channel reads -3.01. An
        // amplitude of 0.1 lies 20 dB lower, hence -23.0; the silent second channel adds nothing.
        var sine = Enumerable.Range(0, 3 * Synth.Rate).Select(i => 0.1f * MathF.Sin(i * MathF.Tau * 997 / Synth.Rate)).ToArray();
        Assert.Equal(-23.0, Loudness.Whole(sine, new float[sine.Length]), 0.1);
    }

    [Theory]
    [InlineData("string fade 3 bright .2")]
    [InlineData("string fade 3 bright .9")]
    [InlineData("saw")]
    [InlineData("sine bent 2 by 3")]
    public void An_instrument_plays_in_tune(string tone)
    {
        foreach (var (name, pitch) in new[] { ("D2", 73.416), ("A4", 440), ("D6", 1174.66) })
        {
            var samples = Synth.Render(Recipe($"instrument i\n{tone}\nrelease .1\neffect E 1\ni | {name} |"))[0];
            // Tries each cent from -30 to 30 around the wanted pitch and takes the one with the
            // most power. A cent is 1/1200 of an octave, so the tone may be off by a twentieth of
            // a semitone.
            var best = Enumerable.Range(-30, 61).MaxBy(cents => Power(samples, pitch * Math.Pow(2, cents / 1200d)));
            Assert.InRange(best, -5, 5);
        }
    }

    [Fact]
    public void Music_loops_without_a_seam_at_its_set_loudness()
    {
        var recipe = Recipe("""
            instrument organ
                saw
                release 1.5
                room .5
                pair 6
            music M
                tempo 120
                order a
                loudness -18
            section a
                organ | C3 | G3 |
            """);
        var measure = new SoundMeasure(recipe, Synth.Render(recipe));
        // Two bars of four beats at tempo 120 last 4 s. The release and the room ring on beyond
        // that but must not lengthen the loop.
        Assert.Equal(4 * Synth.Rate, measure.Samples[0].Length);
        Assert.Empty(measure.Complaints());
        Assert.InRange(measure.Seam, 0, 1.1f);
    }

    [Fact]
    public void A_rendered_sound_stays_cached_until_its_recipe_changes()
    {
        var folder = Directory.CreateTempSubdirectory("wardens-").FullName;
        const string text = "instrument i\nsine fade .1\neffect E .1\ni | A4 |";
        var first = Get(text);
        var file = Assert.Single(Directory.GetFiles(folder));
        // The old date serves as a mark: if it is still there after the next Get, the file was
        // read and not written anew. The added remark changes the text but not the notes.
        File.SetLastWriteTimeUtc(file, DateTime.UnixEpoch);
        Assert.Equal(first, Get(text + "   # the same notes"));
        Assert.Equal(DateTime.UnixEpoch, File.GetLastWriteTimeUtc(file));

        // A file cut short must be noticed and rendered again, not handed out.
        File.WriteAllBytes(file, first[..100]);
        Assert.Equal(first, Get(text));

        // As when the machine went out while another sound was written.
        var other = Path.Combine(folder, "Other.0.wav");
        File.Copy(file, other);
        File.Copy(file, other + ".begun");
        foreach (var old in (string[])[other, other + ".begun"]) File.SetLastWriteTimeUtc(old, DateTime.UnixEpoch);
        // The new note makes a new file for the same sound. The old file of that sound and the
        // abandoned .begun file must go, while the finished file of another sound stays.
        Assert.NotEqual(first, Get(text.Replace("A4", "B4")));
        Assert.True(File.Exists(other));
        File.Delete(other);
        Assert.NotEqual(file, Assert.Single(Directory.GetFiles(folder)));
        Directory.Delete(folder, recursive: true);

        byte[] Get(string recipe)
        {
            using var sound = new SoundCache(folder).Open(Recipe(recipe));
            var bytes = new byte[sound.Length];
            sound.ReadExactly(bytes);
            return bytes;
        }
    }

    /// <summary>As when the gallery is open while the game starts.</summary>
    [Fact]
    public void Two_programs_can_cache_the_same_sound_at_once()
    {
        var folder = Directory.CreateTempSubdirectory("wardens-").FullName;
        var recipe = Recipe("instrument i\nsine fade .1\neffect E .1\ni | A4 |");
        var isTold = false;
        void Hear(LogLine line) => isTold |= line.Text.Contains(folder);
        Log.Written += Hear;
        // Each of the 64 calls has a cache object of its own, as separate programs would, so they
        // meet only in the folder. One file must remain, and no line of the log may mention the
        // folder.
        Parallel.For(0, 64, _ => new SoundCache(folder).Open(recipe).Dispose());
        Log.Written -= Hear;
        Assert.Single(Directory.GetFiles(folder));
        Directory.Delete(folder, recursive: true);
        Assert.False(isTold);
    }

    static double Power(float[] samples, double frequency)
    {
        var sum = System.Numerics.Complex.Zero;
        // Turns each sample back by the angle that the frequency has reached at that time. Parts
        // at this frequency then add up in one direction while others cancel out, so the magnitude
        // peaks at the true pitch.
        for (var i = 0; i < samples.Length; i++) sum += samples[i] * System.Numerics.Complex.FromPolarCoordinates(1, -i * Math.Tau * frequency / Synth.Rate);
        return sum.Magnitude;
    }
}
