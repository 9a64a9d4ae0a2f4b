namespace Wardens.Engine;

/// <summary>What a job waits for before its next step.</summary>
public readonly struct Wait
{
    internal enum Kind { NextFrame, Seconds, RealSeconds, SmoothSeconds, Until, Job, Body }

    internal readonly Kind What;
    internal readonly float Time;
    internal readonly object? Subject;
    internal readonly int Generation;

    Wait(Kind what, float time = 0, object? subject = null, int generation = 0)
    {
        What = what;
        Time = time;
        Subject = subject;
        Generation = generation;
    }

    public static readonly Wait NextFrame;

    /// <summary>Scaled seconds; never ends in the frame in which it began.</summary>
    public static Wait Seconds(float seconds) => new(Kind.Seconds, seconds);

    /// <summary>Real seconds; never ends in the frame in which it began.</summary>
    public static Wait RealSeconds(float seconds) => new(Kind.RealSeconds, seconds);

    /// <summary>Real seconds without those for which the machine hung. For waits in a battle, whose course must not depend on the machine.</summary>
    public static Wait SmoothSeconds(float seconds) => new(Kind.SmoothSeconds, seconds);

    /// <summary>Tested once a frame; goes on at once if it already holds.</summary>
    public static Wait Until(Func<bool> test) => new(Kind.Until, subject: test);

    /// <summary>Goes on when that job has ended, however it did.</summary>
    public static Wait For(Job job) => new(Kind.Job, subject: job.Task, generation: job.Generation);

    /// <summary>Runs another body to its end as a part of this job.</summary>
    public static Wait For(IEnumerator<Wait> body) => new(Kind.Body, subject: body);

    /// <summary>The same for a body that is kept and run again, as in <see cref="Component.Run(IEnumerable{Wait})"/>.</summary>
    public static Wait For(IEnumerable<Wait> body) => For(body.GetEnumerator());
}
