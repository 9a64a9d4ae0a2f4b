namespace Wardens.Engine;

/// <summary>A piece of behaviour on a node, with hooks for each turn of its life.</summary>
public abstract class Component : Entity
{
    static int _made;

    internal readonly Hooks Hooks;
    internal readonly int Serial = Interlocked.Increment(ref _made);

    /// <summary>The values that a layout gave it; a copy receives them again.</summary>
    internal List<LayoutValue> LayoutValues = [];

    internal bool IsCreated, IsActive, IsStarted, IsEnded;
    internal long ActiveSince;
    internal int JobCount;

    protected Component() => Hooks = Hooks.Of(GetType());

    public Node Node { get; internal set; } = null!;

    /// <summary>Switched off, it gets no updates and no input events; its jobs go on.</summary>
    public bool Enabled { get; set; } = true;

    /// <summary>Its node and all above are active.</summary>
    public bool ActiveInTree => IsActive;

    /// <summary>Lower ones are updated first; equal ones in the order of their making.</summary>
    protected virtual int UpdateOrder => 0;

    /// <summary>Finds the nodes and components below that it works with, just before it is created; returns the names of those that are missing.</summary>
    protected internal virtual IEnumerable<string> Bind() => ChildAttribute.Bind(this);

    /// <summary>At once when it is made, before the maker's next statement; on inactive nodes too, children before parents.</summary>
    protected virtual void Created() { }

    /// <summary>Each time its node becomes active in the tree.</summary>
    protected virtual void Activated() { }

    /// <summary>Once, in the frame after it first became active, before its first update.</summary>
    protected virtual void Started() { }

    protected virtual void Update() { }

    /// <summary>After all updates, jobs, animations and walkers of the frame.</summary>
    protected virtual void LateUpdate() { }

    /// <summary>Each time its node stops being active in the tree, also before it is destroyed.</summary>
    protected virtual void Deactivated() { }

    protected virtual void Destroyed() { }

    /// <summary>Advances its animation; between the jobs and the late updates of a frame.</summary>
    internal virtual void Animate() { }

    /// <summary>Runs a task that takes a step a frame; its first step runs within this call.</summary>
    public Job Run(IEnumerator<Wait> body) => App.Current.Jobs.Run(this, body);

    /// <summary>The same for a task that is run again and again: if it is kept, as in <c>Run(_fly ??= C_Fly())</c>, a run allocates nothing once the last one has ended.</summary>
    public Job Run(IEnumerable<Wait> body) => Run(body.GetEnumerator());

    /// <summary>Ends all its jobs.</summary>
    public void StopJobs() => App.Current.Jobs.StopAll(this);

    /// <summary>Calls one of its hooks; a fault is logged and stops no other component.</summary>
    /// <param name="everyFrame">The hook runs every frame, so the same fault is logged only once.</param>
    internal void Call(Action<Component> hook, bool everyFrame = false)
    {
        try { hook(this); }
        catch (Exception fault) when (everyFrame) { Log.ErrorOnce($"{this}: {fault}"); }
        catch (Exception fault) { Report(fault); }
    }

    internal void Report(Exception fault) => Log.Error($"{this}: {fault}");

    internal int UpdatePlace => UpdateOrder;

    internal sealed override void DestroyNow()
    {
        if (IsEnded || IsDestroyed) return;
        Lifecycle.Deactivate(this);
        Lifecycle.End(this);
        Node.Remove(this);
        IsDestroyed = true;
    }

    /// <summary>The hooks as values, for <see cref="Call"/>.</summary>
    internal static class Hook
    {
        public static readonly Action<Component> Created = c => c.Created();
        public static readonly Action<Component> Activated = c => c.Activated();
        public static readonly Action<Component> Started = c => c.Started();
        public static readonly Action<Component> Update = c => c.Update();
        public static readonly Action<Component> Animate = c => c.Animate();
        public static readonly Action<Component> LateUpdate = c => c.LateUpdate();
        public static readonly Action<Component> Deactivated = c => c.Deactivated();
        public static readonly Action<Component> Destroyed = c => c.Destroyed();
    }

    public override string ToString() => $"{GetType().Name} on {Node?.Path ?? "no node"}";
}
