namespace Wardens.Engine;

/// <summary>The one time of the game: real time, and scaled time that a battle may slow down or stop.</summary>
public sealed class Clock
{
    /// <summary>The most seconds by which anything moves in one frame or for one picture, however long the machine hung.</summary>
    public const float LongestStep = 0.1f;

    /// <summary>Frames per second of the game, however many of them are drawn. Everything in it is balanced for this rate.</summary>
    internal const int Rate = 60;

    /// <summary>Part of a frame by which the game is behind real time, or ahead of it if negative.</summary>
    double _behind;

    /// <summary>Scaled seconds since the last frame.</summary>
    public float Delta { get; private set; }

    /// <summary>Real seconds since the last frame, all of them.</summary>
    public float RealDelta { get; private set; }

    /// <summary>Real seconds since the last frame, without those for which the machine hung; for what runs on real time but must not jump.</summary>
    public float SmoothDelta { get; private set; }

    /// <summary>Seconds whose input this frame receives: the first frame of a picture gets the input of all its frames, the others get none.</summary>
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

    /// <summary>Divides the real seconds since the last picture into frames of equal length.</summary>
    /// <returns>How many frames there are, and how many real seconds were lost before the first of them.</returns>
    internal (int Frames, double Lost) SplitIntoFrames(double seconds)
    {
        // Rounded, because timers and screens are never exact: a window that draws at the game's rate gets one frame for each picture.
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
    /// <param name="heard">How many frames' input this one receives.</param>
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
