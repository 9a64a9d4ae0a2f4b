/*
 * Renders a note as a run of blocks that are mixed from the instrument's tones, sent through its
 * filters and shaped by its level. The constructor sets up a state for each tone and filter; Next
 * must then be called with 0, 1, 2 and so on up to Blocks, since phases, strings, noise, filters
 * and level go on from where the last block ended. Pitch and cutoff hold still within a block,
 * while volumes glide across it.
 */
namespace Wardens.Engine;

/// <summary>Plays one note of one player. What changes slowly is worked out once for each small block of samples.</summary>
sealed class NoteRenderer
{
    public const int Block = 64;
    const float Rate = Synth.Rate;

    /// <summary>
    /// A phase counts one period of the wave as the whole range of a uint, so overflow is simply
    /// the start of the next period.
    /// </summary>
    struct ToneState
    {
        public uint Phase, BentPhase, Noise;
        public PluckedString? String;
    }

    readonly Note _note;
    readonly Instrument _instrument;
    readonly float _cents, _length;
    readonly ToneState[] _tones;
    readonly (float First, float Second)[] _filters;
    readonly float[] _block = new float[Block];
    /// <summary>
    /// The level that the last block ended on. It starts at 0, so a note rises from silence within
    /// its first block and does not click.
    /// </summary>
    float _level;

    public NoteRenderer(Note note, float cents, uint seed)
    {
        _note = note;
        _instrument = note.Instrument;
        _cents = cents;
        _length = _instrument.Sounding(note.Held);
        _tones = new ToneState[_instrument.Tones.Count];
        _filters = new (float, float)[_instrument.Filters.Count];
        for (var i = 0; i < _tones.Length; i++)
        {
            // Two players never breathe as one: each begins elsewhere in the wave.
            _tones[i].Phase = cents == 0 ? 0 : seed * 2654435761;
            // Random would stay at 0 forever from a state of 0; the 1 keeps the first tone of seed
            // 0 away from it. The part with i gives the noises of one note different beginnings.
            _tones[i].Noise = seed * 747796405 + (uint)i * 2891336453 + 1;
            // A string is tuned once, to the pitch at time 0; a pitch curve or vibrato that moves
            // later does not reach it.
            if (_instrument.Tones[i] is { Kind: ToneKind.String } tone)
                _tones[i].String = new PluckedString(Frequency(0) * tone.Tune, tone.Fade, tone.Bright, note.Force);
        }
    }

    /// <summary>
    /// Rounded up, so the last block may run past the length; Level is 0 from there on.
    /// </summary>
    public int Blocks => (int)MathF.Ceiling(_length * Rate / Block);

    /// <summary>The next block of samples; the array is used again for the one after it.</summary>
    public float[] Next(int index)
    {
        // Block 3, for example, covers samples 192 to 255, with its end at sample 256, where block
        // 4 begins.
        var (time, end) = (index * Block / Rate, (index + 1) * Block / Rate);
        var frequency = Frequency(time);
        Array.Clear(_block);
        for (var i = 0; i < _tones.Length; i++)
        {
            var tone = _instrument.Tones[i];
            ref var state = ref _tones[i];
            // The volume runs straight from the fade at the start of the block to that at its end.
            // The next block starts at the same value, so no step is heard between them.
            var (from, to) = (tone.Volume * FadeFactor(tone.Fade, time), tone.Volume * FadeFactor(tone.Fade, end));
            // A string gets the bare volume, because its fade is already in the loss of its loop.
            if (state.String is { } plucked) plucked.AddTo(_block, tone.Volume);
            else if (tone.Kind == ToneKind.Noise) Noise(ref state, from, to);
            else if (tone.Kind == ToneKind.Wave) Wave(ref state, Waves.Table(tone.Harmonics, frequency * tone.Tune), frequency * tone.Tune, from, to);
            else Bent(ref state, frequency * tone.Tune, tone.BendRatio, tone.Depth * FadeFactor(tone.BendFade, time) * _note.Force, from, to);
        }
        // The filters work on the mix of all tones, one after another in the order in which they
        // were written.
        for (var i = 0; i < _filters.Length; i++) Filter(ref _filters[i], _instrument.Filters[i], time, frequency);

        var level = Level(end);
        var step = (level - _level) / Block;
        // The level moves on by one step before each sample is multiplied. Setting it to the exact
        // end afterwards keeps rounding errors from adding up over the blocks.
        for (var i = 0; i < Block; i++) _block[i] *= _level += step;
        _level = level;
        return _block;
    }

    /// <summary>
    /// Pitches count semitones, with 69 as 440 Hz, so 81 gives 880 Hz. Vibrato swells from nothing
    /// to its full depth within a third of a second after its delay.
    /// </summary>
    float Frequency(float time)
    {
        var pitch = _note.Pitch + _instrument.Pitch.At(time) + _cents / 100;
        if (_instrument.VibratoDepth > 0)
            pitch += _instrument.VibratoDepth * MathF.Sin(MathF.Tau * _instrument.VibratoRate * time)
                * Math.Clamp((time - _instrument.VibratoAfter) * 3, 0, 1);
        return 440 * MathF.Pow(2, (pitch - 69) / 12);
    }

    /// <summary>
    /// With a release, the level falls by the square of the time left once the note is let go: held
    /// for 1 s with a release of 0.4 s, it is down to a quarter at 1.2 s. The clamp brings it to 0
    /// at the end of the length in either case.
    /// </summary>
    float Level(float time)
    {
        var last = _instrument.Release == null ? _length / 4 : 0.04f; // no tone is cut off, however far it still was from silence
        var level = _instrument.Level.At(time) * _note.Volume * _note.Force * Math.Clamp((_length - time) / last, 0, 1);
        if (_instrument.Release is not { } release || time <= _note.Held) return level;
        var left = Math.Max(0, 1 - (time - _note.Held) / release);
        return level * left * left;
    }

    /// <summary>
    /// A fade is the time in which a tone falls to a thousandth, or by 60 dB; 0 means that it does
    /// not fade.
    /// </summary>
    static float FadeFactor(float fade, float time) => fade > 0 ? MathF.Pow(0.001f, time / fade) : 1;

    /// <summary>
    /// The upper bits of the phase choose an entry of the table and the lower ones blend it with
    /// the next. The table therefore needs one entry more than 2 to the power of Waves.Bits.
    /// </summary>
    void Wave(ref ToneState state, float[] table, float frequency, float from, float to)
    {
        const int fraction = 32 - Waves.Bits;
        var (phase, step, change) = (state.Phase, Step(frequency), (to - from) / Block);
        var block = _block;
        for (var i = 0; i < block.Length; i++)
        {
            var at = (int)(phase >> fraction);
            var here = table[at];
            block[i] += from * (here + (table[at + 1] - here) * ((phase & (1u << fraction) - 1) * (1f / (1u << fraction))));
            phase += step;
            from += change;
        }
        state.Phase = phase;
    }

    /// <summary>
    /// One sine shifts the phase of another. The depth is in radians, and swing turns it into phase
    /// units: a depth of 2π would be a whole period.
    /// </summary>
    void Bent(ref ToneState state, float frequency, float by, float depth, float from, float to)
    {
        const int fraction = 32 - Waves.Bits;
        var (phase, step, change) = (state.Phase, Step(frequency), (to - from) / Block);
        var (bentPhase, bentStep) = (state.BentPhase, Step(frequency * by));
        var (block, sine) = (_block, Waves.Sine);
        var swing = depth * (1L << 32) / MathF.Tau;
        for (var i = 0; i < block.Length; i++)
        {
            // The cast goes through long because the shift may be negative; cut down to a uint, it
            // wraps round the period like the phase itself.
            var bent = phase + (uint)(long)(swing * sine[bentPhase >> fraction]);
            block[i] += from * sine[bent >> fraction];
            phase += step;
            bentPhase += bentStep;
            from += change;
        }
        (state.Phase, state.BentPhase) = (phase, bentPhase);
    }

    void Noise(ref ToneState state, float from, float to)
    {
        var (noise, change) = (state.Noise, (to - from) / Block);
        var block = _block;
        for (var i = 0; i < block.Length; i++)
        {
            block[i] += from * Random(ref noise);
            from += change;
        }
        state.Noise = noise;
    }

    /// <summary>
    /// The part of a period that passes in one sample, as a phase: a quarter of the sample rate
    /// gives 2 to the power of 30. The frequency must stay below the sample rate to fit.
    /// </summary>
    static uint Step(float frequency) => (uint)(frequency / Rate * (1L << 32));

    /// <summary>
    /// Three shifts make the next state out of the last, and read as a signed number it gives a
    /// value from about -1 to 1.
    /// </summary>
    static float Random(ref uint state)
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return (int)state * (1f / int.MaxValue);
    }

    void Filter(ref (float First, float Second) state, ToneFilter filter, float time, float frequency)
    {
        var cutoff = filter.Cutoff.At(time) * (filter.FollowsNote ? frequency : 1);
        // A softer note is also duller: a force of 0.5 sets the cutoff to 0.85 of what is written,
        // a force of 1 to 1.2 times.
        if (filter.Kind == ToneFilterKind.Low) cutoff *= 0.5f + 0.7f * _note.Force;
        // The limits keep the tangent finite and above 0, whatever the curve or a high note asks
        // for.
        var g = MathF.Tan(MathF.PI * Math.Clamp(cutoff, 15, 18_000) / Rate);
        var damp = 1 / filter.Sharp;
        var a = 1 / (1 + g * (g + damp));
        // Low, band and high parts come out of one filter together; the kind only says how much of each is kept.
        var (keepLow, keepBand, keepHigh) = filter.Kind switch
        {
            ToneFilterKind.Low => (1f, 0f, 0f),
            ToneFilterKind.Band => (0f, damp, 0f),
            _ => (0f, 0f, 1f),
        };
        var (first, second) = state;
        var block = _block;
        for (var i = 0; i < block.Length; i++)
        {
            // The order matters: band needs high, low needs band, and the two memories are renewed
            // only after all three have used their old values. Scaling band by damp keeps its peak
            // at 1 however sharp the filter is.
            var high = (block[i] - (g + damp) * first - second) * a;
            var band = g * high + first;
            var low = g * band + second;
            first = g * high + band;
            second = g * band + low;
            block[i] = keepLow * low + keepBand * band + keepHigh * high;
        }
        state = (first, second);
    }
}
