/*
 * Renders a recipe to samples in two steps. Mix plays the notes block by block into left, right
 * and room buffers that all notes share, hands these to Reverb, removes the offset and brings the
 * sound to its length. Finish then measures and scales, which has to come last because folding or
 * fading the end changes the loudness.
 */
namespace Wardens.Engine;

/// <summary>Turns recipes into samples. The same recipe gives the same samples on every machine.</summary>
public static class Synth
{
    public const int Rate = 44100;

    /// <summary>One channel for an effect, two for music; no sample is beyond 1.</summary>
    public static float[][] Render(SoundRecipe recipe)
    {
        var channels = Mix(recipe);
        Finish(channels, recipe);
        return channels;
    }

    static float[][] Mix(SoundRecipe recipe)
    {
        var length = recipe.Samples;
        var sounding = recipe.Notes.Max(n => n.Start + n.Instrument.Sounding(n.Held)) + recipe.Room;
        // Blocks are added whole, so the buffers need one block beyond the end of the last sound.
        // They are at least length long, or the cut further down would fail.
        var whole = Math.Max(length, (int)(sounding * Rate) + NoteRenderer.Block);
        var (left, right, room) = (new float[whole], new float[whole], new float[whole]);
        var seed = 0u;
        foreach (var note in recipe.Notes)
        {
            var pair = note.Instrument.Pair;
            // A pair is two copies detuned to either side: 10 cents give -5 and +5. Each copy
            // takes its seed from a running count, so reordering the notes changes their seeds.
            Play(note, -pair / 2, pair > 0 ? note.Pan - 0.6f : note.Pan, ++seed);
            if (pair > 0) Play(note, pair / 2, note.Pan + 0.6f, ++seed);
        }
        new Reverb(recipe.Room).Apply(room, left, right);

        float[][] channels = recipe.IsMusic ? [left, right] : [Join(left, right)];
        for (var c = 0; c < channels.Length; c++)
        {
            RemoveOffset(channels[c]);
            if (recipe.IsMusic) channels[c] = WrapAround(channels[c], length);
            else FadeOutEnd(channels[c] = channels[c][..length]);
        }
        return channels;

        void Play(Note note, float cents, float pan, uint seed)
        {
            var player = new NoteRenderer(note, cents, seed);
            var at = (int)(note.Start * Rate);
            // Pan from -1 to 1 becomes an angle from 0 to a quarter turn, so the squares of both
            // volumes add up to 1: the middle gives 0.71 on each side.
            var angle = (Math.Clamp(pan, -1, 1) + 1) * MathF.PI / 4;
            var (toLeft, toRight, toRoom) = (MathF.Cos(angle), MathF.Sin(angle), note.Instrument.Room * 0.35f);
            for (var block = 0; block < player.Blocks; block++, at += NoteRenderer.Block)
            {
                var samples = player.Next(block);
                Add(left, at, samples, toLeft);
                Add(right, at, samples, toRight);
                if (toRoom > 0) Add(room, at, samples, toRoom);
            }
        }
    }

    static void Add(float[] to, int at, float[] samples, float volume)
    {
        var target = to.AsSpan(at, samples.Length);
        var step = Vector<float>.Count;
        for (var i = 0; i < samples.Length; i += step)
            (new Vector<float>(target[i..]) + new Vector<float>(samples, i) * volume).CopyTo(target[i..]);
    }

    static float[] Join(float[] left, float[] right)
    {
        for (var i = 0; i < left.Length; i++) left[i] = (left[i] + right[i]) * 0.5f;
        return left;
    }

    /// <summary>What still sounds at the end of a piece sounds on over its beginning, so that the loop has no seam.</summary>
    static float[] WrapAround(float[] samples, int length)
    {
        // The remainder lets a tail longer than the piece go round more than once: with a length
        // of 100, sample 250 lands on 50.
        for (var i = length; i < samples.Length; i++) samples[i % length] += samples[i];
        return samples[..length];
    }

    static void FadeOutEnd(float[] samples)
    {
        var fade = Math.Min(Rate / 4, samples.Length / 8);
        for (var i = 0; i < fade; i++) samples[^(i + 1)] *= (float)i / fade;
    }

    static void RemoveOffset(float[] samples)
    {
        var (before, clean) = (0f, 0f);
        for (var i = 0; i < samples.Length; i++)
        {
            var now = samples[i];
            // Only changes pass, and what has passed fades by 0.4% a sample: a constant 1 becomes
            // 1, 0.996, 0.992 and so on towards zero.
            samples[i] = clean = now - before + 0.996f * clean;
            before = now;
        }
    }

    /// <summary>Brings the sound to its loudness and bends the few peaks that would be too high.</summary>
    static void Finish(float[][] channels, SoundRecipe recipe)
    {
        const float straight = 0.6f, most = 0.88f;
        var loudness = recipe.IsMusic ? Loudness.Whole(channels) : Loudness.Loudest(channels);
        if (float.IsInfinity(loudness)) return;
        var volume = MathF.Pow(10, (recipe.Loudness - loudness) / 20);
        foreach (var channel in channels)
            for (var i = 0; i < channel.Length; i++)
            {
                var sample = channel[i] * volume;
                // Up to 0.6 a sample stays as it is; beyond that, tanh starts at the same slope
                // and nears 0.88. A sample of 0.88 becomes about 0.81.
                var over = (MathF.Abs(sample) - straight) / (most - straight);
                channel[i] = over <= 0 ? sample : MathF.CopySign(straight + (most - straight) * MathF.Tanh(over), sample);
            }
    }
}
