namespace Wardens.Services.Tests;

/// <summary>The surroundings of a service in a test: a main thread and a clock that are moved by hand, and a folder.</summary>
public sealed class World : IDisposable
{
    public World() => Context = new ServiceContext(Main, Clock, text =>
    {
        lock (Reports) Reports.Add(text);
    });

    public MainThread Main { get; } = new();
    public HandClock Clock { get; } = new();
    public ServiceContext Context { get; }
    public List<string> Reports { get; } = [];
    public string Folder { get; } = Directory.CreateTempSubdirectory("wardens-").FullName;

    public string File(string name) => Path.Combine(Folder, name);

    /// <summary>Lets the time pass in frames of a tenth of a second, each with its deliveries.</summary>
    public void Pass(double seconds)
    {
        for (var frame = 0; frame < Math.Round(seconds * 10); frame++)
        {
            Clock.Advance(TimeSpan.FromSeconds(0.1));
            Main.Deliver();
        }
    }

    /// <summary>Asks, and gives the answer that the next frame delivers.</summary>
    public Answer<T> Ask<T>(Action<Action<Answer<T>>> request)
    {
        var answers = new List<Answer<T>>();
        request(answers.Add);
        Assert.Empty(answers);
        Main.Deliver();
        return Assert.Single(answers);
    }

    /// <summary>Goes on frame by frame until something has come over a network.</summary>
    public T Await<T>(Task<T> task)
    {
        Main.DeliverUntil(() =>
        {
            Pass(0.1);
            return task.IsCompleted;
        });
        return task.GetAwaiter().GetResult();
    }

    public void Dispose() => Directory.Delete(Folder, true);
}

/// <summary>A main thread whose deliveries come when the test calls for them.</summary>
public sealed class MainThread : SynchronizationContext
{
    readonly Queue<(SendOrPostCallback Call, object? State)> _calls = [];
    int _working;

    public override void Post(SendOrPostCallback d, object? state)
    {
        lock (_calls)
        {
            _calls.Enqueue((d, state));
            Monitor.PulseAll(_calls);
        }
    }

    public override void OperationStarted() => Count(1);

    public override void OperationCompleted() => Count(-1);

    void Count(int change)
    {
        lock (_calls)
        {
            _working += change;
            Monitor.PulseAll(_calls);
        }
    }

    /// <summary>Waits for all local work and delivers its results, as a stepped frame does.</summary>
    public void Deliver()
    {
        while (true)
        {
            (SendOrPostCallback Call, object? State) next;
            lock (_calls)
            {
                while (_working > 0) Assert.True(Monitor.Wait(_calls, 30_000), "local work never ended");
                if (!_calls.TryDequeue(out next)) return;
            }
            next.Call(next.State);
        }
    }

    /// <summary>Delivers until something is true that comes over a network.</summary>
    public void DeliverUntil(Func<bool> done)
    {
        var end = DateTime.UtcNow.AddSeconds(30);
        while (!done())
        {
            Deliver();
            lock (_calls)
                if (_calls.Count == 0) Monitor.Wait(_calls, 10);
            Assert.True(DateTime.UtcNow < end, "it never came");
        }
    }
}

/// <summary>A clock that stands still until the test turns it.</summary>
public sealed class HandClock : TimeProvider
{
    readonly List<Timer> _timers = [];
    DateTimeOffset _now = new(2026, 3, 1, 12, 0, 0, TimeSpan.Zero);

    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Utc;
    public override TimeZoneInfo LocalTimeZone => Zone;
    public override DateTimeOffset GetUtcNow() => _now;
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override long GetTimestamp() => _now.Ticks;

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(this, () => callback(state));
        timer.Change(dueTime, period);
        lock (_timers) _timers.Add(timer);
        return timer;
    }

    public void Advance(TimeSpan time)
    {
        var end = _now + time;
        while (true)
        {
            Timer? next;
            lock (_timers) next = _timers.Where(timer => timer.Due <= end).MinBy(timer => timer.Due);
            if (next is null) break;
            _now = next.Due > _now ? next.Due : _now;
            next.Fire();
        }
        _now = end;
    }

    sealed class Timer(HandClock clock, Action fire) : ITimer
    {
        TimeSpan _period;

        public DateTimeOffset Due { get; private set; } = DateTimeOffset.MaxValue;

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            _period = period;
            Due = dueTime < TimeSpan.Zero ? DateTimeOffset.MaxValue : clock._now + dueTime;
            return true;
        }

        public void Fire()
        {
            Due = _period > TimeSpan.Zero ? Due + _period : DateTimeOffset.MaxValue;
            fire();
        }

        public void Dispose()
        {
            lock (clock._timers) clock._timers.Remove(this);
        }

        public ValueTask DisposeAsync()
        {
            Dispose();
            return default;
        }
    }
}
