namespace Wardens.Engine;

/// <summary>All that lives now: the nodes at the top, in order.</summary>
public sealed class Scene
{
    internal readonly List<Node> RootList = [];

    /// <summary>The name by which the present scene was asked for.</summary>
    public string Name { get; internal set; } = "";

    public IReadOnlyList<Node> Roots => RootList;

    /// <summary>The first active node of that exact name, root after root.</summary>
    public Node? Find(string name)
    {
        foreach (var root in RootList)
            if (root.FindActive(name) is { } found) return found;
        return null;
    }

    /// <summary>Destroys everything that does not outlive its scene.</summary>
    internal void Clear(bool all = false)
    {
        foreach (var root in RootList.ToArray())
            if (all || !root.IsPersistent) root.Destroy();
    }
}
