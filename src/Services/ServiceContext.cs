namespace Wardens.Services;

/// <summary>What every service is made with: the main thread, the clock, and where it reports what no caller hears.</summary>
public sealed record ServiceContext(SynchronizationContext Main, TimeProvider Time, Action<string> Report)
{
    /// <summary>Runs the call on the main thread, never inside this one.</summary>
    public void Post(Action call) => Main.Post(static state => ((Action)state!)(), call);

    /// <summary>Runs the call on the main thread once the time has passed.</summary>
    public void PostAfter(TimeSpan delay, Action call)
    {
        ITimer? timer = null;
        timer = Time.CreateTimer(_ =>
        {
            timer?.Dispose();
            Post(call);
        }, null, delay, Timeout.InfiniteTimeSpan);
    }
}
