/*
 * Runs the jobs of components and destroys entities after a delay in scaled time. Run takes a
 * spare task and steps it at once; Step then does the due destructions, followed by the later
 * steps of the jobs. A task that ends loses its owner but keeps its place in the list until the
 * sweep at the end of Step makes it reusable.
 */
namespace Wardens.Engine;

/// <summary>All running jobs, oldest first, and what is to be destroyed later.</summary>
internal sealed class Jobs(Clock clock)
{
    readonly List<JobTask> _running = [];
    readonly Stack<JobTask> _spare = [];
    readonly List<(Entity What, double When)> _doomed = [];

    public Job Run(Component owner, IEnumerator<Wait> body)
    {
        if (owner.IsDestroyed) return default;
        if (!owner.IsActive)
        {
            Log.Error($"{owner} is not active: no job can run on it");
            return default;
        }
        var task = _spare.TryPop(out var old) ? old : new JobTask();
        _running.Add(task);
        // Made before Begin, which may already end the job and raise the generation: a handle made
        // afterwards would match the task's next use.
        var job = new Job(task);
        task.Begin(owner, body);
        return job;
    }

    public void StopAll(Component owner)
    {
        for (var i = 0; i < _running.Count && owner.JobCount > 0; i++)
            if (ReferenceEquals(_running[i].Owner, owner)) _running[i].Stop();
    }

    public void DestroyLater(Entity what, float delay) => _doomed.Add((what, clock.Now + delay));

    public void Step()
    {
        for (var i = 0; i < _doomed.Count; i++)
        {
            if (clock.Now < _doomed[i].When - 1e-4) continue;
            var what = _doomed[i].What;
            // Stepping back keeps the entry that slides into this place from being skipped.
            _doomed.RemoveAt(i--);
            what.Destroy();
        }
        // Jobs started during the loop land beyond this count; Begin has already given them their
        // step.
        var count = _running.Count;
        for (var i = 0; i < count; i++)
            if (_running[i] is { Owner: not null } task && task.LastFrame < clock.Frame) task.Step();
        Sweep();
    }

    void Sweep()
    {
        // Survivors move down in order, since kept never overtakes i.
        var kept = 0;
        for (var i = 0; i < _running.Count; i++)
        {
            if (_running[i].Owner is null) _spare.Push(_running[i]);
            else _running[kept++] = _running[i];
        }
        _running.RemoveRange(kept, _running.Count - kept);
    }
}
