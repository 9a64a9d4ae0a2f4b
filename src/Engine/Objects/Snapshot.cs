namespace Wardens.Engine;

/// <summary>Remembers how a living tree looks and who listens to it, and brings that back.</summary>
/// <remarks>It covers the nodes and the engine's components; those of the game keep their state.</remarks>
internal sealed class Snapshot
{
    readonly List<(Node Node, bool Active, Vector3 Scale, Quaternion Rotation)> _nodes = [];
    readonly List<(Component Component, Member Member, object? Value)> _values = [];

    public Snapshot(Node root) => Take(root, isRoot: true);

    public void Restore()
    {
        foreach (var (node, active, scale, rotation) in _nodes)
            if (node) (node.Active, node.Scale, node.Rotation) = (active, scale, rotation);
        foreach (var (component, member, value) in _values)
            if (component && !Equals(member.Get(component), value)) member.Set(component, value);
    }

    /// <summary>The root's position and whether it is active are left out, because they are up to its owner.</summary>
    void Take(Node node, bool isRoot)
    {
        if (!isRoot) _nodes.Add((node, node.Active, node.Scale, node.Rotation));
        foreach (var component in node.Components)
        {
            if (component.GetType().Assembly != typeof(Snapshot).Assembly || isRoot && component is Rect) continue;
            foreach (var member in Members.Of(component.GetType()).Values) _values.Add((component, member, member.Get(component)));
            foreach (var member in Members.Listeners(component.GetType())) _values.Add((component, member, member.Get(component)));
        }
        foreach (var child in node.ChildList) Take(child, isRoot: false);
    }
}
