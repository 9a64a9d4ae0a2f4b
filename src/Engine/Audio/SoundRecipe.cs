namespace Wardens.Engine;

/// <summary>A value that moves in straight lines from point to point and then stays.</summary>
public sealed record SoundCurve(params (float Time, float Value)[] Points)
{
    public float End => Points[^1].Time;
    public float Last => Points[^1].Value;

    public float At(float time)
    {
        for (var i = 1; i < Points.Length; i++)
        {
            var (end, value) = Points[i];
            if (time >= end) continue;
            var (start, before) = Points[i - 1];
            return time <= start ? before : before + (value - before) * (time - start) / (end - start);
        }
        return time < Points[0].Time ? Points[0].Value : Last;
    }
}

/// <summary>How a tone is made: a repeated wave, a wave bent by another, hiss, or a string.</summary>
public enum ToneKind { Wave, Bent, Noise, String }

/// <summary>One of the tones that an instrument sounds together.</summary>
public sealed record Tone(ToneKind Kind)
{
    /// <summary>How loud the fundamental and each overtone are.</summary>
    public float[] Harmonics { get; init; } = [1];

    /// <summary>Frequency as a multiple of the note's.</summary>
    public float Tune { get; init; } = 1;

    public float Volume { get; init; } = 1;

    /// <summary>Seconds until the tone has fallen by 60 dB; 0 lasts as long as the note.</summary>
    public float Fade { get; init; }

    /// <summary>Frequency of the bending wave as a multiple of this tone's.</summary>
    public float BendRatio { get; init; } = 1;

    /// <summary>How far the wave is bent: more is brighter.</summary>
    public float Depth { get; init; } = 1;

    /// <summary>Seconds in which the bending dies away; 0 keeps it.</summary>
    public float BendFade { get; init; }

    /// <summary>From 0, a string of felt, to 1, a string of steel.</summary>
    public float Bright { get; init; } = 0.5f;
}

public enum ToneFilterKind { Low, High, Band }

/// <summary>What an instrument lets through; the cutoff is in hertz, or a multiple of the note's frequency.</summary>
public sealed record ToneFilter(ToneFilterKind Kind, SoundCurve Cutoff, bool FollowsNote, float Sharp);

/// <summary>How a note sounds on any instrument.</summary>
public sealed record Instrument(string Name)
{
    public IReadOnlyList<Tone> Tones { get; init; } = [];
    public IReadOnlyList<ToneFilter> Filters { get; init; } = [];
    public SoundCurve Level { get; init; } = new((0, 1));

    /// <summary>Semitones above the written note.</summary>
    public SoundCurve Pitch { get; init; } = new((0, 0));

    /// <summary>Seconds to fall silent once the note has ended; none lets every note ring to its own end.</summary>
    public float? Release { get; init; }

    public float VibratoRate { get; init; }
    public float VibratoDepth { get; init; }
    public float VibratoAfter { get; init; }

    /// <summary>Cents between two players who share each note, one left and one right; 0 is a single player.</summary>
    public float Pair { get; init; }

    /// <summary>Seconds between the notes of a chord.</summary>
    public float Strum { get; init; }

    public float Volume { get; init; } = 1;
    public float Pan { get; init; }

    /// <summary>How much of it goes into the reverb of the room.</summary>
    public float Room { get; init; }

    /// <summary>Seconds from the start of a note of this length to its silence.</summary>
    public float Sounding(float held)
    {
        const float heard = 0.65f; // of the way to -60 dB; the rest cannot be heard
        var ring = Level.Last == 0 ? Level.End : Tones.All(t => t.Fade > 0) ? Tones.Max(t => t.Fade) * heard : float.PositiveInfinity;
        return Release is { } release ? Math.Min(held + release, ring) : ring;
    }
}

/// <summary>One note of a score; pitch 69 is the A of 440 Hz.</summary>
public readonly record struct Note(Instrument Instrument, float Start, float Held, float Pitch, float Volume, float Force, float Pan);

/// <summary>All that is needed to render one sound, read from its recipe.</summary>
public sealed class SoundRecipe
{
    public required string Name { get; init; }

    /// <summary>Music is in stereo and goes round without a seam; an effect is in mono and ends.</summary>
    public required bool IsMusic { get; init; }

    public required float Length { get; init; }

    /// <summary>How many there are in each channel.</summary>
    public int Samples => (int)MathF.Round(Length * Synth.Rate);

    public required IReadOnlyList<Note> Notes { get; init; }

    /// <summary>Length of the room's reverb in seconds.</summary>
    public required float Room { get; init; }

    /// <summary>LUFS of the whole piece, or of the loudest moment of an effect.</summary>
    public required float Loudness { get; init; }

    /// <summary>The written lines behind this sound, its instruments included: the same lines give the same samples.</summary>
    public required string Source { get; init; }

    /// <summary>File in which it is written; effects of one file are one kind.</summary>
    public required string File { get; init; }
}
