using System.Reflection;

namespace Wardens.Engine;

/// <summary>Fills a field, before the created step, with the node or component below that has the field's name.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ChildAttribute(string? name = null) : Attribute
{
    static readonly Dictionary<Type, (FieldInfo Field, string Name)[]> Plans = [];

    /// <summary>The node's name where the field is called otherwise, as <see cref="Node.Find"/> takes it.</summary>
    public string? Name => name;

    /// <summary>Finds all children that a component asks for, and answers with those that are missing.</summary>
    internal static IEnumerable<string> Bind(Component component)
    {
        List<string>? missing = null;
        foreach (var (field, name) in Plan(component.GetType()))
        {
            var node = component.Node.Find(name);
            object? found = field.FieldType == typeof(Node) ? node : node?.Components.Find(field.FieldType.IsInstanceOfType);
            if (found is null) (missing ??= []).Add($"{field.FieldType.Name} '{name}'");
            else field.SetValue(component, found);
        }
        return missing ?? [];
    }

    static (FieldInfo Field, string Name)[] Plan(Type type)
    {
        if (Plans.TryGetValue(type, out var plan)) return plan;
        var fields = new List<(FieldInfo, string)>();
        for (var level = type; level != typeof(Component) && level is not null; level = level.BaseType)
            foreach (var field in level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                if (field.GetCustomAttribute<ChildAttribute>() is { } child) fields.Add((field, child.Name ?? field.Name));
        return Plans[type] = [.. fields];
    }
}
