/*
 * Turns the lines of a recipe block into an Instrument, one line at a time. The public Read hands
 * each line to the private one, which picks a property by the first word and returns a changed
 * copy; tones and filters go through Options and Filter, which use up the rest of the line. Once
 * the lines are read, the result must have a tone and must end at some time.
 */
namespace Wardens.Engine;

/// <summary>Reads the lines below the heading of an instrument.</summary>
static class InstrumentReader
{
    /// <summary>
    /// Volumes of the overtones, the fundamental first. A triangle begins 1, 0, -1/9, 0, 1/25 and a
    /// square 1, 0, 1/3, so both have odd overtones only.
    /// </summary>
    static readonly Dictionary<string, float[]> Shapes = new()
    {
        ["sine"] = [1],
        ["triangle"] = Overtones(n => n % 2 == 0 ? 0 : (n % 4 == 1 ? 1f : -1f) / (n * n)),
        ["square"] = Overtones(n => n % 2 == 0 ? 0 : 1f / n),
        ["saw"] = Overtones(n => 1f / n),
    };

    public static Instrument Read(SoundBook book, RecipeBlock block)
    {
        var instrument = new Instrument(block.Name);
        foreach (var line in block.Lines)
            book.Try(() =>
            {
                // A fault inside Read leaves the instrument as the lines before had made it,
                // because the assignment is not reached. Surplus words are found by End only after
                // the change is taken over.
                instrument = Read(instrument, line);
                line.End();
            });
        if (instrument.Tones.Count == 0) throw block.Heading.Fault($"\"{block.Name}\" needs a tone: {string.Join(", ", Shapes.Keys)}, harmonics, string or noise");
        // Even a note held for 0 seconds must have a finite length when there is no release, since
        // NoteRenderer counts its blocks from that length.
        if (instrument.Release == null && float.IsInfinity(instrument.Sounding(0)))
            throw block.Heading.Fault($"\"{block.Name}\" would never fall silent: it needs a release, a level that ends at 0, or a fade on each tone");
        return instrument;
    }

    static Instrument Read(Instrument i, RecipeLine line)
    {
        var word = line.Word("a property");
        // Tones and filters are added to those already there, while a property written twice keeps
        // its last value. A string starts with a fade of 2 because PluckedString divides by the
        // fade; a "fade" behind it replaces that.
        return word switch
        {
            "harmonics" => i with { Tones = [.. i.Tones, Options(new Tone(ToneKind.Wave) { Harmonics = line.Numbers("how loud each overtone is") }, line)] },
            "noise" => i with { Tones = [.. i.Tones, Options(new Tone(ToneKind.Noise), line)] },
            "string" => i with { Tones = [.. i.Tones, Options(new Tone(ToneKind.String) { Fade = 2 }, line)] },
            "low" => Filter(i, ToneFilterKind.Low, line),
            "high" => Filter(i, ToneFilterKind.High, line),
            "band" => Filter(i, ToneFilterKind.Band, line),
            "level" => i with { Level = line.Curve("levels from 0 to 1", out _) },
            "pitch" => i with { Pitch = line.Curve("semitones", out _) },
            "release" => i with { Release = line.Number("seconds") },
            "vibrato" => i with
            {
                VibratoRate = line.Number("swings a second"),
                VibratoDepth = line.Number("semitones"),
                VibratoAfter = line.Take("after") ? line.Number("seconds") : 0,
            },
            "pair" => i with { Pair = line.Number("cents") },
            "strum" => i with { Strum = line.Number("seconds") },
            "volume" => i with { Volume = line.Number("a volume") },
            "pan" => i with { Pan = line.Number("a place from -1 (left) to 1 (right)") },
            "room" => i with { Room = line.Number("a part of the sound") },
            _ when Shapes.TryGetValue(word, out var shape) => i with { Tones = [.. i.Tones, Options(new Tone(ToneKind.Wave) { Harmonics = shape }, line)] },
            _ => throw line.Fault($"expected a tone, a filter or a property of an instrument, found \"{word}\""),
        };
    }

    /// <summary>
    /// Reads pairs of a word and a number up to the end of the line, in whatever order; the last of
    /// a kind counts. "bent" also changes the kind of the tone, so NoteRenderer then bends a plain
    /// sine and leaves the harmonics aside.
    /// </summary>
    static Tone Options(Tone tone, RecipeLine line)
    {
        while (!line.AtEnd)
            tone = line.Word() switch
            {
                "tune" => tone with { Tune = line.Number("a multiple of the note's frequency") },
                "volume" => tone with { Volume = line.Number("a volume") },
                "fade" => tone with { Fade = line.Number("seconds") },
                "bright" => tone with { Bright = line.Number("a number from 0 to 1") },
                "bent" => tone with { Kind = ToneKind.Bent, Depth = line.Number("how far the wave is bent") },
                "by" => tone with { BendRatio = line.Number("a multiple of the tone's frequency") },
                "dull" => tone with { BendFade = line.Number("seconds") },
                var other => throw line.Fault($"expected tune, volume, fade, bright, bent, by or dull, found \"{other}\""),
            };
        return tone;
    }

    static Instrument Filter(Instrument i, ToneFilterKind kind, RecipeLine line)
    {
        // The curve stops at the first word that is no number, which leaves "sharp" to be taken
        // after it: "low 2x 6x@.1 sharp 3" gives two points that follow the note and a sharpness
        // of 3.
        var cutoff = line.Curve("a frequency", out var follows);
        return i with { Filters = [.. i.Filters, new ToneFilter(kind, cutoff, follows, line.Take("sharp") ? line.Number("a number from 0.5") : 0.7f)] };
    }

    static float[] Overtones(Func<int, float> volume) => [.. Enumerable.Range(1, 64).Select(volume)];
}
