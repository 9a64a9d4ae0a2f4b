namespace Wardens.Engine;

/// <summary>Leads components through their lives, one by one or with the whole tree that they stand in.</summary>
internal static class Lifecycle
{
    /// <summary>Lists for walks through trees whose hooks may change the tree; nested walks each take their own.</summary>
    static readonly Stack<List<Component>> Spare = [];

    /// <summary>Wakes a whole new tree: everything is created, children first, then what is active is activated.</summary>
    public static void Wake(Node root)
    {
        var all = Borrow();
        Collect(root, all, node => node.Awake = true);
        foreach (var component in all) Create(component);
        Return(all);
        root.RefreshActive();
    }

    /// <summary>Activates the components of a subtree whose nodes became active.</summary>
    public static void Activate(Node root)
    {
        var all = Borrow();
        Collect(root, all);
        foreach (var component in all) Activate(component);
        Return(all);
    }

    /// <summary>Deactivates the components of a subtree whose nodes are no longer active.</summary>
    public static void Deactivate(Node root)
    {
        var all = Borrow();
        Collect(root, all);
        foreach (var component in all)
            if (!component.Node.ActiveInTree) Deactivate(component);
        Return(all);
    }

    /// <summary>Runs the last hooks of a subtree that is switched off, then marks all its components as gone.</summary>
    public static void End(Node root)
    {
        var all = Borrow();
        Collect(root, all);
        foreach (var component in all) End(component);
        foreach (var component in all) component.IsDestroyed = true;
        Return(all);
    }

    public static void Create(Component component)
    {
        if (component.IsCreated || component.IsDestroyed || component.IsEnded) return;
        component.IsCreated = true;
        if (string.Join(", ", component.Bind()) is { Length: > 0 } missing) Log.Error($"{component} lacks {missing}");
        component.Call(Component.Hook.Created);
    }

    public static void Activate(Component component)
    {
        if (component.IsActive || component.IsDestroyed || component.IsEnded || !component.IsCreated || !component.Node.ActiveInTree) return;
        component.IsActive = true;
        App.Current.Updates.Add(component);
        component.Call(Component.Hook.Activated);
    }

    public static void Deactivate(Component component)
    {
        if (!component.IsActive) return;
        component.IsActive = false;
        App.Current.Jobs.StopAll(component);
        component.Call(Component.Hook.Deactivated);
    }

    public static void End(Component component)
    {
        if (component.IsEnded || !component.IsCreated) return;
        component.IsEnded = true;
        component.Call(Component.Hook.Destroyed);
    }

    static void Collect(Node node, List<Component> into, Action<Node>? visit = null)
    {
        visit?.Invoke(node);
        foreach (var child in node.ChildList) Collect(child, into, visit);
        into.AddRange(node.Components);
    }

    static List<Component> Borrow() => Spare.TryPop(out var list) ? list : [];

    static void Return(List<Component> list)
    {
        list.Clear();
        Spare.Push(list);
    }
}
