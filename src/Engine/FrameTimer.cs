namespace Wardens.Engine;

/// <summary>Measures how long ago the last frame was. On some systems the clock for spans stands still while the machine sleeps: then the date tells how long that was.</summary>
sealed class FrameTimer(TimeProvider time)
{
    /// <summary>Less may be a correction of the date.</summary>
    static readonly TimeSpan ShortestSleep = TimeSpan.FromMinutes(1);

    long _last = time.GetTimestamp();
    DateTimeOffset _date = time.GetUtcNow();

    /// <summary>Real seconds since the last call.</summary>
    public double Next()
    {
        var (now, date) = (time.GetTimestamp(), time.GetUtcNow());
        var (awake, passed) = (time.GetElapsedTime(_last, now), date - _date);
        (_last, _date) = (now, date);
        return (passed - awake > ShortestSleep ? passed : awake).TotalSeconds;
    }
}
