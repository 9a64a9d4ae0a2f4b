namespace Wardens.Engine;

/// <summary>Copies a tree of nodes; what pointed into the old tree points into the copy.</summary>
internal sealed class Copier
{
    readonly Dictionary<Entity, Entity> _copies = [];

    /// <summary>The copy is asleep: the caller wakes it where it belongs.</summary>
    public Node Copy(Node source)
    {
        var copy = CopyNodes(source, null);
        foreach (var (from, to) in _copies)
            if (from is Component component) CopyValues(component, (Component)to);
        return copy;
    }

    Node CopyNodes(Node source, Node? parent)
    {
        var copy = Node.Asleep(source.Name, parent);
        copy.Layer = source.Layer;
        copy.Active = source.Active;
        copy.Position = source.Position;
        copy.Rotation = source.Rotation;
        copy.Scale = source.Scale;
        copy.DrawOrder = source.DrawOrder;
        _copies[source] = copy;
        foreach (var component in source.Components)
            _copies[component] = copy.Add((Component)Activator.CreateInstance(component.GetType())!);
        foreach (var child in source.ChildList) CopyNodes(child, copy);
        return copy;
    }

    /// <summary>A template's components hold just what the layout said; of living ones the engine's own keep their present values.</summary>
    void CopyValues(Component from, Component to)
    {
        to.LayoutValues = from.LayoutValues.Count == 0 ? [] : [.. from.LayoutValues.Select(v => v with { Value = Follow(v.Value) })];
        foreach (var value in to.LayoutValues) value.Member.Set(to, value.Value);
        if (!from.Node.Awake || from.GetType().Assembly != typeof(Copier).Assembly) return;
        foreach (var member in Members.Of(from.GetType()).Values) member.Set(to, Follow(member.Get(from)));
    }

    object? Follow(object? value) => value is Entity entity && _copies.TryGetValue(entity, out var copy) ? copy : value;
}
