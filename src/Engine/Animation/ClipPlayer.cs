namespace Wardens.Engine;

/// <summary>Decides which clip runs and keeps its time; applying the clip to something is up to the caller.</summary>
public sealed class ClipPlayer(ClipSet clips)
{
    // Sums of frame times miss round numbers by a little.
    const float Tolerance = 1e-4f;

    static readonly Clip None = new() { Name = "", Length = 1 };

    readonly Queue<string> _queue = [];
    readonly Dictionary<string, float> _numbers = [];
    Clip? _old;
    float _oldProgress, _fade, _faded;
    int _passes, _nextMark, _run;
    bool _ended = true;

    /// <summary>At the end of every pass, with the name of the state.</summary>
    public event Action<string>? Completed;

    /// <summary>For every mark that is reached, with its name and value.</summary>
    public event Action<string, string>? Marked;

    /// <summary>The clips that can be played. When they are replaced, the state goes on with the new clip of its name.</summary>
    public ClipSet Clips
    {
        get => clips;
        set
        {
            if (clips == value) return;
            clips = value;
            if (Clip != None) Clip = clips[Clip.Name];
            Progress = Progress;
        }
    }

    /// <summary>The clip that is seen, or is being faded in.</summary>
    public Clip Clip { get; private set; } = None;

    /// <summary>Seconds into that clip.</summary>
    public float Time { get; private set; }

    /// <summary>How much of that clip is seen, up to 1.</summary>
    public float FadeWeight => _old == null ? 1 : _faded / _fade;

    /// <summary>Counts the fades that began.</summary>
    public int Fades { get; private set; }

    /// <summary>The current state; during a fade still the one that is fading out.</summary>
    public string State => Current.Name;

    public float Length => Current.Length;

    public bool Loops => Current.Loops;

    /// <summary>Passes of the current state: grows past 1 while it loops.</summary>
    public float Progress
    {
        get => _old == null ? _passes + Time / Clip.Length : _oldProgress;
        set
        {
            _old = null;
            _passes = Clip.Loops ? (int)value : 0;
            Time = Math.Clamp(value - _passes, 0, 1) * Clip.Length;
            _nextMark = 0;
            while (_nextMark < Clip.Marks.Count && Clip.Marks[_nextMark].Time < Time) _nextMark++;
            _ended = Clip == None;
        }
    }

    public float Speed { get; set; } = 1;

    Clip Current => _old ?? Clip;

    /// <summary>Starts a state at its beginning, also when it is the running one.</summary>
    /// <param name="fade">Seconds until only the new state is seen.</param>
    public void Play(string state, float fade = 0)
    {
        _queue.Clear();
        Start(state, fade);
    }

    /// <summary>Plays a state when the present pass ends, after those that already wait.</summary>
    public void Queue(string state)
    {
        if (_ended) Play(state);
        else _queue.Enqueue(state);
    }

    /// <summary>Sets a number by which some states multiply their speed.</summary>
    public void Set(string parameter, float value) => _numbers[parameter] = value;

    /// <summary>Ends the work of a running <see cref="Advance"/>: nothing more is reported in this frame.</summary>
    public void Interrupt() => _run++;

    public void Advance(float seconds)
    {
        seconds *= Speed;
        if (seconds <= 0 || Clip == None) return;
        if (_old != null && (_faded += seconds) >= _fade - Tolerance) _old = null;

        var run = _run;
        while (seconds > 0 && !_ended)
        {
            var speed = Clip.SpeedParameter != null ? _numbers.GetValueOrDefault(Clip.SpeedParameter, 1) : 1;
            if (speed <= 0) return;
            var rest = (Clip.Length - Time) / speed;
            var ends = seconds >= rest - Tolerance;
            Time = ends ? Clip.Length : Time + seconds * speed;
            seconds -= rest;

            while (_nextMark < Clip.Marks.Count && Clip.Marks[_nextMark].Time <= Time + Tolerance)
            {
                var mark = Clip.Marks[_nextMark++];
                Marked?.Invoke(mark.Name, mark.Value);
                if (run != _run) return;
            }
            if (!ends) return;

            _ended = !Clip.Loops && _queue.Count == 0;
            Completed?.Invoke(Clip.Name);
            if (run != _run) return;
            if (_queue.TryDequeue(out var next))
            {
                Start(next, 0);
                run = _run;
            }
            else if (Clip.Loops) (Time, _nextMark, _passes) = (0, 0, _passes + 1);
        }
    }

    void Start(string state, float fade)
    {
        _run++;
        var clip = clips[state];
        if (fade > 0 && Clip != None)
        {
            if (_old == null) (_oldProgress, _old) = (Progress, Clip);
            // A clip that is shorter than the fade must be the current one by the time it ends.
            (_fade, _faded) = (Math.Min(fade, clip.Length), 0);
            Fades++;
        }
        else _old = null;
        (Clip, Time, _passes, _nextMark, _ended) = (clip, 0, 0, 0, false);
    }
}
