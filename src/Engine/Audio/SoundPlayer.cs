using Microsoft.Xna.Framework.Audio;

namespace Wardens.Engine;

/// <summary>Plays a clip, looped or once, and any number of other sounds on top of it. All of it runs on real time.</summary>
public sealed class SoundPlayer : Component
{
    /// <summary>Copies of one sound that start within this time melt into one and must not add up.</summary>
    internal const double SameMomentSeconds = 0.08;

    readonly List<Voice> _voices = [];

    /// <summary>Voices that have ended, for reuse: a fight is never silent.</summary>
    readonly Stack<Voice> _spare = [];
    Voice? _main;

    /// <summary>What <see cref="Play"/> plays.</summary>
    public Sound? Clip { get; set; }

    public bool Loop { get; set; }

    /// <summary>From 0 to 1; also changes what sounds already.</summary>
    public float Volume
    {
        get;
        set
        {
            field = value;
            Adjust();
        }
    } = 1;

    /// <summary>Silences everything that plays now or later; it goes on unheard.</summary>
    public bool Mute
    {
        get;
        set
        {
            field = value;
            Adjust();
        }
    }

    /// <summary>True while anything of this player sounds.</summary>
    public bool Playing => _voices.Exists(v => !v.HasEnded && !v.IsResting);

    /// <summary>How loud the loudest of its sounds comes out of the device.</summary>
    internal float Loudness => _voices.Count == 0 ? 0 : _voices.Max(voice => voice.Loudness);

    /// <summary>Plays the clip from its start.</summary>
    public void Play()
    {
        End(_main);
        _main = Clip == null ? null : Begin(Clip, 1, Loop);
    }

    /// <summary>Lets what is played sink to a part of its loudness, for something that must be heard; the next change raises it again.</summary>
    public void Dim(float level, float seconds) => _main?.Fade(level, seconds);

    /// <summary>Lets a clip take over: the present one fades out while this one fades in. What was heard before goes on where it was.</summary>
    public void Change(Sound clip, float seconds)
    {
        if (_main is { HasEnded: false } && _main.Sound == clip)
        {
            _main.Fade(1, seconds);
            return;
        }
        _main?.Fade(0, seconds);
        Clip = clip;
        _main = _voices.Find(voice => voice.IsFading && voice.Sound == clip) ?? Begin(clip, 1, Loop, from: 0);
        _main?.Fade(1, seconds);
    }

    /// <summary>Plays a sound once, on top of what sounds already.</summary>
    public void PlayOnce(Sound clip, float volume = 1) => Begin(clip, volume * CopyVolume(Copies(clip)), loops: false);

    /// <summary>Cuts everything that this player plays.</summary>
    public void Stop()
    {
        while (_voices.Count > 0) End(_voices[^1]);
        _main = null;
    }

    /// <summary>Volume of a copy when this many others have only just begun: ten at once are not as loud as two.</summary>
    internal static float CopyVolume(int others) => 1f / ((1 + others) * (1 + others));

    protected override void Update()
    {
        for (var i = _voices.Count - 1; i >= 0; i--)
        {
            var voice = _voices[i];
            if (voice.HasEnded && voice.IsSilent) End(voice);
            else
            {
                voice.Step(App.Current.Clock.RealDelta, Gain);
                voice.Start(Gain);
            }
        }
    }

    protected override void Deactivated() => Stop();

    float Gain => Mute ? 0 : Math.Clamp(Volume, 0, 1);

    int Copies(Sound clip)
    {
        var (now, copies) = (App.Current.Clock.RealNow, 0);
        foreach (var voice in _voices)
            if (voice.Sound == clip && now - voice.Began < SameMomentSeconds) copies++;
        return copies;
    }

    Voice? Begin(Sound sound, float volume, bool loops, float from = 1)
    {
        if (!ActiveInTree) return null;
        if (!_spare.TryPop(out var voice)) voice = new();
        voice.Begin(sound, volume, loops, from);
        _voices.Add(voice);
        voice.Start(Gain);
        return voice;
    }

    void End(Voice? voice)
    {
        if (voice == null) return;
        voice.Stop();
        if (voice == _main) _main = null;
        if (_voices.Remove(voice)) _spare.Push(voice);
    }

    void Adjust()
    {
        foreach (var voice in _voices) voice.Adjust(Gain);
    }

    /// <summary>One sound on its way. The clock says when it ends, the device only lets it be heard.</summary>
    sealed class Voice
    {
        /// <summary>An effect that is ready later than this is left out: it would answer something long past.</summary>
        const double MaxDelaySeconds = 0.25;

        SoundEffectInstance? _instance;
        bool _hasAsked, _loops;
        float _volume, _part, _goal, _pace;

        public Sound Sound { get; private set; } = null!;
        public double Began { get; private set; }
        public bool HasEnded => !_loops && App.Current.Clock.RealNow >= Began + Sound.Length - 1e-4;

        /// <summary>Faded out, or on the way there.</summary>
        public bool IsFading => _goal == 0;

        /// <summary>Faded out, to go on later from here.</summary>
        public bool IsResting => IsFading && _part == 0;

        public bool IsSilent => _instance == null || _instance.State == SoundState.Stopped;

        public float Loudness => _instance?.Volume ?? 0;

        public void Begin(Sound sound, float volume, bool loops, float from)
        {
            (Sound, _volume, _loops, _part, _goal) = (sound, volume, loops, from, from);
            (Began, _hasAsked) = (App.Current.Clock.RealNow, false);
            sound.Users++;
        }

        public void Fade(float goal, float seconds)
        {
            (_goal, _pace) = (goal, 1 / seconds);
            // An instance that could not play, because there were too many sounds, would ask for a place again if it were resumed.
            if (goal > 0 && _instance?.State == SoundState.Paused) _instance.Resume();
        }

        public void Step(float seconds, float gain)
        {
            // Music takes a moment to be made ready, and rises only then.
            if (_part == _goal || _part < _goal && _instance == null) return;
            _part = _goal > _part ? Math.Min(_part + seconds * _pace, _goal) : Math.Max(_part - seconds * _pace, _goal);
            Adjust(gain);
            if (IsResting) _instance?.Pause();
        }

        public void Start(float gain)
        {
            if (IsResting || _instance != null || !_loops && App.Current.Clock.RealNow > Began + MaxDelaySeconds) return;
            if (Sound.Samples is not { } samples)
            {
                // What cannot be made ready stays silent until it is played again.
                if (!_hasAsked) Sound.Load();
                _hasAsked = true;
                return;
            }
            _instance = samples.CreateInstance();
            _instance.IsLooped = _loops;
            Adjust(gain);
            try
            {
                _instance.Play();
            }
            catch (InstancePlayLimitException)
            {
                // With 256 sounds at once this one is not missed.
            }
        }

        public void Adjust(float gain)
        {
            if (_instance != null) _instance.Volume = Math.Clamp(gain * _volume * _part, 0, 1);
        }

        public void Stop()
        {
            _instance?.Dispose();
            _instance = null;
            Sound.Users--;
        }
    }
}
