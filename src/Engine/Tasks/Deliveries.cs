using System.Diagnostics;

namespace Wardens.Engine;

/// <summary>Brings results from other threads to the main thread, between two updates and in the order of their arrival.</summary>
/// <remarks>
/// Code that hands local work to another thread calls <see cref="OperationStarted"/> and, once the result is posted,
/// <see cref="OperationCompleted"/>: a stepped test then waits for the work instead of for simulated time.
/// </remarks>
public sealed class Deliveries : SynchronizationContext
{
    readonly Lock _gate = new();
    readonly int _mainThread = Environment.CurrentManagedThreadId;
    List<(SendOrPostCallback Call, object? State)> _arrived = [], _delivering = [];
    int _operations;

    public override void Post(SendOrPostCallback call, object? state)
    {
        lock (_gate) _arrived.Add((call, state));
    }

    public override void Send(SendOrPostCallback call, object? state)
    {
        if (Environment.CurrentManagedThreadId == _mainThread)
        {
            call(state);
            return;
        }
        using var done = new ManualResetEventSlim();
        Post(_ =>
        {
            try { call(state); }
            finally { done.Set(); }
        }, null);
        done.Wait();
    }

    public override SynchronizationContext CreateCopy() => this;

    public override void OperationStarted() => Interlocked.Increment(ref _operations);

    public override void OperationCompleted() => Interlocked.Decrement(ref _operations);

    /// <summary>Runs work on another thread and passes its result on to the main one. If the work fails, the result is null and the log says why.</summary>
    public void RunInBackground<T>(Func<T> work, Action<T?> done)
    {
        OperationStarted();
        ThreadPool.UnsafeQueueUserWorkItem(_ =>
        {
            T? result = default;
            try
            {
                result = work();
            }
            catch (Exception fault)
            {
                Post(_ => Log.Error(fault.ToString()), null);
            }
            Post(_ => done(result), null);
            OperationCompleted();
        }, null);
    }

    /// <summary>Delivers what has arrived until now; what arrives meanwhile waits for the next frame.</summary>
    internal void Deliver()
    {
        lock (_gate) (_arrived, _delivering) = (_delivering, _arrived);
        foreach (var (call, state) in _delivering)
        {
            try { call(state); }
            catch (Exception fault) { Log.Error(fault.ToString()); }
        }
        _delivering.Clear();
    }

    /// <summary>Blocks until no local work is on its way.</summary>
    internal void Settle()
    {
        if (Volatile.Read(ref _operations) == 0) return;
        var since = Stopwatch.GetTimestamp();
        var spin = new SpinWait();
        while (Volatile.Read(ref _operations) > 0)
        {
            if (Stopwatch.GetElapsedTime(since).TotalSeconds > 60)
            {
                Log.Error($"{_operations} pieces of work on other threads have not ended in a minute");
                return;
            }
            spin.SpinOnce();
        }
    }
}
