using System.Reflection;

namespace Wardens.Engine;

/// <summary>Fills a field, before the created step, with the node or component below that has the field's name.</summary>
/// <remarks>
/// A nullable field stays empty if there is no such child. A component of the game that the child lacks is added to it, so that
/// layouts need to name only the classes that no field asks for.
/// </remarks>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ChildAttribute(string? name = null) : Attribute
{
    static readonly Dictionary<Type, ChildField[]> Plans = [];

    /// <summary>The name of the node, as in <see cref="Node.Find"/>, if the field is called something else.</summary>
    public string? Name => name;

    readonly record struct ChildField(FieldInfo Field, string Name, bool IsOptional)
    {
        public object? Find(Node root)
        {
            if (root.Find(Name) is not { } node || Field.FieldType == typeof(Node)) return root.Find(Name);
            return node.Components.Find(Field.FieldType.IsInstanceOfType)
                ?? (Field.FieldType is { IsAbstract: false } type && type.Assembly != typeof(Component).Assembly ? node.Add(type) : null);
        }
    }

    /// <summary>Finds all children that a component asks for, and answers with those that are missing.</summary>
    internal static IEnumerable<string> Bind(Component component)
    {
        List<string>? missing = null;
        foreach (var wish in Plan(component.GetType()))
        {
            if (wish.Find(component.Node) is { } found) wish.Field.SetValue(component, found);
            else if (!wish.IsOptional) (missing ??= []).Add($"{wish.Field.FieldType.Name} '{wish.Name}'");
        }
        return missing ?? [];
    }

    static ChildField[] Plan(Type type)
    {
        if (Plans.TryGetValue(type, out var plan)) return plan;
        var nulls = new NullabilityInfoContext();
        var fields = new List<ChildField>();
        for (var level = type; level != typeof(Component) && level is not null; level = level.BaseType)
            foreach (var field in level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (field.GetCustomAttribute<ChildAttribute>() is { } child)
                    fields.Add(new ChildField(field, child.Name ?? field.Name, nulls.Create(field).ReadState == NullabilityState.Nullable));
        return Plans[type] = [.. fields];
    }
}
