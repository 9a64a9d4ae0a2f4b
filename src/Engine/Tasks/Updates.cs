/*
 * Runs the hooks of active components frame by frame, in a fixed order. Add only queues a
 * component; a Start in a later frame sorts it into one list per hook it has. Update, Animate and
 * LateUpdate then walk their own list through Call, which also drops whatever has become inactive.
 */
namespace Wardens.Engine;

/// <summary>The components that take part in frames, in the order in which they do.</summary>
internal sealed class Updates(Clock clock)
{
    List<Component> _new = [], _starting = [];
    readonly List<Component> _updates = [], _lates = [], _animated = [];

    /// <summary>Called when a component becomes active: it takes part from the next frame on.</summary>
    public void Add(Component component)
    {
        component.ActiveSince = clock.Frame;
        _new.Add(component);
    }

    /// <summary>Starts what became active in an earlier frame and lets it into the lists.</summary>
    public void Start()
    {
        (_starting, var again) = (_new, _starting);
        // The lists trade places, so an Add from a Started hook goes to the other list and does
        // not disturb the loops below.
        _new = again;
        foreach (var component in _starting)
        {
            if (!component.IsActive) continue;
            // Added in frame 7, a component is put back by a Start in frame 7 and let in by one in
            // frame 8.
            if (component.ActiveSince >= clock.Frame)
            {
                _new.Add(component);
                continue;
            }
            if (component.Hooks.Update) Insert(_updates, component);
            if (component.Hooks.LateUpdate) Insert(_lates, component);
            if (component.Hooks.Animate) Insert(_animated, component);
        }
        // A second pass, so that all are in their lists before the first Started hook runs. Such a
        // hook may switch others off or on again, hence the repeated tests.
        foreach (var component in _starting)
        {
            if (component.IsStarted || !component.IsActive || component.ActiveSince >= clock.Frame) continue;
            component.IsStarted = true;
            if (component.Hooks.Started) component.Call(Component.Hook.Started);
        }
        _starting.Clear();
    }

    public void Update() => Call(_updates, Component.Hook.Update);

    public void Animate() => Call(_animated, Component.Hook.Animate);

    public void LateUpdate() => Call(_lates, Component.Hook.LateUpdate);

    void Call(List<Component> components, Action<Component> hook)
    {
        var kept = 0;
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (!component.IsActive) continue;
            // Closes gaps in place: of A, B, C with B inactive, A and C move to the front and the
            // last entry is cut off. Disabled ones keep their place.
            components[kept++] = component;
            if (!component.Enabled || component.ActiveSince >= clock.Frame) continue;
            component.Call(hook, everyFrame: true);
        }
        components.RemoveRange(kept, components.Count - kept);
    }

    static void Insert(List<Component> components, Component component)
    {
        int low = 0, high = components.Count;
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (Compare(components[middle], component) < 0) low = middle + 1;
            else high = middle;
        }
        // A component switched off and on again between two calls is still listed, and must not
        // run twice.
        if (low == components.Count || !ReferenceEquals(components[low], component)) components.Insert(low, component);
    }

    static int Compare(Component a, Component b)
    {
        // Serial breaks ties, so the search in Insert meets the same component again. Both values
        // must stay unchanged while it is listed.
        var order = a.UpdatePlace.CompareTo(b.UpdatePlace);
        return order != 0 ? order : a.Serial.CompareTo(b.Serial);
    }
}
