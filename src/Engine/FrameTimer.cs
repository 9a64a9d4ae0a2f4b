namespace Wardens.Engine;

/// <summary>Measures the time since the last frame. On some systems the timestamp stops while the machine sleeps; then the date tells how long it slept.</summary>
sealed class FrameTimer(TimeProvider time)
{
    /// <summary>A shorter difference may be a correction of the system's date.</summary>
    static readonly TimeSpan ShortestSleep = TimeSpan.FromMinutes(1);

    long _last = time.GetTimestamp();
    DateTimeOffset _date = time.GetUtcNow();

    /// <summary>Real seconds since the last call.</summary>
    public double Lap()
    {
        var (now, date) = (time.GetTimestamp(), time.GetUtcNow());
        var (awake, passed) = (time.GetElapsedTime(_last, now), date - _date);
        (_last, _date) = (now, date);
        return (passed - awake > ShortestSleep ? passed : awake).TotalSeconds;
    }
}
