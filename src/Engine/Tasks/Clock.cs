namespace Wardens.Engine;

/// <summary>The one time of the game: real time, and scaled time that a battle may slow down or stop.</summary>
public sealed class Clock
{
    /// <summary>No frame moves the game by more than this, however long the machine hung.</summary>
    public const float LongestStep = 0.1f;

    /// <summary>Scaled seconds since the last frame.</summary>
    public float Delta { get; private set; }

    /// <summary>Real seconds since the last frame, all of them.</summary>
    public float RealDelta { get; private set; }

    /// <summary>Scaled seconds since the start.</summary>
    public double Now { get; private set; }

    /// <summary>Real seconds since the start.</summary>
    public double RealNow => RealNowField;

    /// <summary>Other threads read the time through this.</summary>
    internal double RealNowField;

    public long Frame { get; private set; }

    /// <summary>How fast scaled time runs; 0 stands still.</summary>
    public float Scale { get; set; } = 1;

    /// <summary>Frames a second that the window aims at.</summary>
    public int TargetRate { get; set; } = 60;

    /// <summary>What moves on real time but must not jump: real seconds since the last frame, within <see cref="LongestStep"/>.</summary>
    public float SmoothDelta => Math.Min(RealDelta, LongestStep);

    internal void Advance(double seconds)
    {
        Frame++;
        RealDelta = (float)seconds;
        Volatile.Write(ref RealNowField, RealNowField + seconds);
        var scaled = Math.Min(seconds, LongestStep) * Scale;
        Delta = (float)scaled;
        Now += scaled;
    }
}
