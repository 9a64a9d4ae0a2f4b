namespace Wardens.Engine;

/// <summary>A running task of a component; the default one counts as ended.</summary>
public readonly struct Job
{
    internal readonly JobTask? Task;
    internal readonly int Generation;

    internal Job(JobTask task)
    {
        Task = task;
        Generation = task.Generation;
    }

    public bool Running => Task is not null && Task.Generation == Generation;

    /// <summary>Ends it; harmless when it has ended already.</summary>
    public void Stop()
    {
        if (Running) Task!.Stop();
    }
}

/// <summary>The state of one job: its bodies, the innermost on top, and what they wait for.</summary>
internal sealed class JobTask
{
    readonly Stack<IEnumerator<Wait>> _bodies = [];
    Wait _wait;
    double _end;
    bool _stepping, _stopped;

    /// <summary>Goes up when the job ends, because this object is used again: a <see cref="Job"/> from an earlier turn has ended.</summary>
    public int Generation { get; private set; }

    public Component Owner { get; private set; } = null!;

    /// <summary>The frame of its last step: a job takes at most one step a frame.</summary>
    public long LastFrame { get; private set; }

    public void Begin(Component owner, IEnumerator<Wait> body)
    {
        Owner = owner;
        owner.JobCount++;
        _stopped = false;
        _bodies.Push(body);
        Advance();
    }

    /// <summary>Takes the step of this frame if what it waits for has come.</summary>
    public void Step()
    {
        if (IsOver())
        {
            Advance();
            return;
        }
        LastFrame = App.Current.Clock.Frame;
    }

    public void Stop()
    {
        _stopped = true;
        if (!_stepping) End();
    }

    /// <summary>The time on the clock that it waits by.</summary>
    double Now => _wait.What switch
    {
        Wait.Kind.RealSeconds => App.Current.Clock.RealNow,
        Wait.Kind.SmoothSeconds => App.Current.Clock.SmoothNow,
        _ => App.Current.Clock.Now,
    };

    bool IsOver()
    {
        try
        {
            return _wait.What switch
            {
                // Sums of frame times are not exact.
                Wait.Kind.Seconds or Wait.Kind.RealSeconds or Wait.Kind.SmoothSeconds => Now >= _end - 1e-4,
                Wait.Kind.Until => ((Func<bool>)_wait.Subject!)(),
                Wait.Kind.Job => _wait.Subject is not JobTask job || job.Generation != _wait.Generation,
                _ => true,
            };
        }
        catch (Exception fault)
        {
            Fail(fault);
            return false;
        }
    }

    void Advance()
    {
        LastFrame = App.Current.Clock.Frame;
        _stepping = true;
        try
        {
            while (!_stopped && _bodies.TryPeek(out var body))
            {
                if (!body.MoveNext())
                {
                    _bodies.Pop().Dispose();
                    continue;
                }
                _wait = body.Current;
                if (_stopped) break;
                if (_wait.What == Wait.Kind.Body)
                {
                    _bodies.Push((IEnumerator<Wait>)_wait.Subject!);
                    continue;
                }
                _end = Now + _wait.Time;
                if (_wait.What is Wait.Kind.Until or Wait.Kind.Job && IsOver()) continue;
                if (!_stopped) return;
            }
        }
        catch (Exception fault)
        {
            Owner.Report(fault);
        }
        finally
        {
            _stepping = false;
        }
        End();
    }

    void Fail(Exception fault)
    {
        Owner.Report(fault);
        Stop();
    }

    void End()
    {
        if (_bodies.Count == 0 && Owner is null) return;
        // The bodies' own finally blocks run here, innermost first; they may stop this job once more.
        _stepping = true;
        while (_bodies.TryPop(out var body))
        {
            try { body.Dispose(); }
            catch (Exception fault) { Owner!.Report(fault); }
        }
        _stepping = false;
        Owner!.JobCount--;
        Owner = null!;
        _wait = default;
        Generation++;
    }
}
