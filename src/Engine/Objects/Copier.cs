namespace Wardens.Engine;

/// <summary>Copies a tree of nodes; what pointed into the old tree points into the copy.</summary>
internal sealed class Copier
{
    readonly Dictionary<Entity, Entity> _copies = [];

    /// <summary>Copies a tree without waking it: the caller first puts the copy where it belongs.</summary>
    public Node Copy(Node source)
    {
        var copy = CopyNodes(source, null);
        foreach (var (from, to) in _copies)
            if (from is Component component) CopyValues(component, (Component)to);
        return copy;
    }

    Node CopyNodes(Node source, Node? parent)
    {
        var copy = Node.CreateAsleep(source.Name, parent);
        copy.Layer = source.Layer;
        copy.Active = source.Active;
        copy.DrawOrder = source.DrawOrder;
        _copies[source] = copy;
        foreach (var component in source.Components)
            _copies[component] = copy.Add((Component)Activator.CreateInstance(component.GetType())!);
        copy.CopyTransform(source);
        foreach (var child in source.ChildList) CopyNodes(child, copy);
        return copy;
    }

    /// <summary>Copies the values that the layout gave. In a live tree, the engine's own components also keep their present values.</summary>
    void CopyValues(Component from, Component to)
    {
        foreach (var (member, value) in from.LayoutValues)
        {
            var followed = Follow(value);
            member.Set(to, followed);
            to.LayoutValues.Add(new LayoutValue(member, followed));
        }
        if (from is Rect || !from.Node.Awake || from.GetType().Assembly != typeof(Copier).Assembly) return;
        foreach (var member in Members.Of(from.GetType()).Values) member.Set(to, Follow(member.Get(from)));
    }

    object? Follow(object? value) => value is Entity entity && _copies.TryGetValue(entity, out var copy) ? copy : value;
}
