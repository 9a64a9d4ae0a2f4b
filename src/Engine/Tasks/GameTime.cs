namespace Wardens.Engine;

/// <summary>The date and the timers of .NET, driven by the real time of the game's clock: a test that turns the clock turns them too.</summary>
public sealed class GameTime(Clock clock, DateTimeOffset start, TimeZoneInfo? zone = null) : TimeProvider
{
    readonly Lock _gate = new();
    readonly List<Timer> _timers = [];

    public override TimeZoneInfo LocalTimeZone => zone ?? TimeZoneInfo.Local;

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override long GetTimestamp() => (long)Math.Round(Volatile.Read(in clock.RealNowField) * TimeSpan.TicksPerSecond);

    public override DateTimeOffset GetUtcNow() => start.ToUniversalTime().AddTicks(GetTimestamp());

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(this, callback, state);
        timer.Change(dueTime, period);
        lock (_gate) _timers.Add(timer);
        return timer;
    }

    /// <summary>Fires what is due, in the order of the times; called between two updates.</summary>
    internal void Fire()
    {
        if (_timers.Count == 0) return;
        var now = GetTimestamp();
        while (Due(now) is { } timer) timer.Fire(now);
    }

    Timer? Due(long now)
    {
        lock (_gate)
        {
            Timer? first = null;
            foreach (var timer in _timers)
                if (timer.Next <= now && (first is null || timer.Next < first.Next)) first = timer;
            return first;
        }
    }

    sealed class Timer(GameTime time, TimerCallback callback, object? state) : ITimer
    {
        TimeSpan _period;

        public long Next { get; private set; } = long.MaxValue;

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            _period = period;
            // A timer that restarts itself without a delay would fire for ever within one frame.
            Next = dueTime < TimeSpan.Zero ? long.MaxValue : time.GetTimestamp() + Math.Max(1, dueTime.Ticks);
            return true;
        }

        public void Fire(long now)
        {
            // A period of zero would fire for ever within one frame.
            Next = _period > TimeSpan.Zero ? Math.Max(Next + _period.Ticks, now + 1) : long.MaxValue;
            try { callback(state); }
            catch (Exception fault) { Log.Error(fault.ToString()); }
        }

        public void Dispose()
        {
            lock (time._gate) time._timers.Remove(this);
        }

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}
