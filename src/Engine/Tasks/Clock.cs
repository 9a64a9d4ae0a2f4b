namespace Wardens.Engine;

/// <summary>The one time of the game: real time, and scaled time that a battle may slow down or stop.</summary>
public sealed class Clock
{
    /// <summary>Nothing moves further at once, or for one picture, than it does in this time, however long the machine hung.</summary>
    public const float LongestStep = 0.1f;

    /// <summary>Frames that the game takes in a second, however many of them are drawn. All that happens in it was weighed at that pace.</summary>
    internal const int Rate = 60;

    /// <summary>Frames by which the game is behind the real time, or ahead of it.</summary>
    double _behind;

    /// <summary>Scaled seconds since the last frame.</summary>
    public float Delta { get; private set; }

    /// <summary>Real seconds since the last frame, all of them.</summary>
    public float RealDelta { get; private set; }

    /// <summary>What moves on real time but must not jump: real seconds since the last frame, without those that the machine hung.</summary>
    public float SmoothDelta { get; private set; }

    /// <summary>The same for what the pointer has done: of the frames of a picture the first hears all of it, and the others nothing.</summary>
    internal float HeardDelta { get; private set; }

    /// <summary>Scaled seconds since the start.</summary>
    public double Now { get; private set; }

    /// <summary>Real seconds since the start.</summary>
    public double RealNow => RealNowField;

    /// <summary>Other threads read the time through this.</summary>
    internal double RealNowField;

    /// <summary>The sum of all <see cref="SmoothDelta"/>.</summary>
    internal double SmoothNow { get; private set; }

    public long Frame { get; private set; }

    /// <summary>How fast scaled time runs; 0 stands still.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>Pictures a second that the window aims at.</summary>
    public int TargetRate { get; set; } = 60;

    /// <summary>Shares the real seconds since the last picture out among frames that all move the game by the same.</summary>
    /// <returns>How many frames there are, and how many real seconds were lost before the first of them.</returns>
    internal (int Frames, double Lost) Share(double seconds)
    {
        // Timers tremble, and no screen is exact: whoever draws as often as the game goes on gets one frame for each picture.
        var due = Math.Round(seconds * Rate);
        _behind += seconds * Rate - due;
        var whole = Math.Truncate(_behind);
        _behind -= whole;
        due += whole;
        var frames = Math.Min(due, Math.Round(LongestStep * Rate));
        return ((int)frames, (due - frames) / Rate);
    }

    /// <summary>Begins a frame of the usual length.</summary>
    /// <param name="lost">Real seconds before it in which nothing moved.</param>
    /// <param name="heard">The frames in which its input has come.</param>
    internal void AdvanceOne(double lost, int heard) => Advance(lost + 1d / Rate, 1d / Rate, (double)heard / Rate);

    /// <summary>Begins a frame of any length.</summary>
    internal void Advance(double seconds)
    {
        var smooth = Math.Min(seconds, LongestStep);
        Advance(seconds, smooth, smooth);
    }

    void Advance(double seconds, double smooth, double heard)
    {
        Frame++;
        RealDelta = (float)seconds;
        Volatile.Write(ref RealNowField, RealNowField + seconds);
        (SmoothDelta, HeardDelta) = ((float)smooth, (float)heard);
        SmoothNow += smooth;
        Delta = (float)(smooth * Scale);
        Now += smooth * Scale;
    }
}
