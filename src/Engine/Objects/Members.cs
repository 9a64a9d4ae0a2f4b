using System.Reflection;

namespace Wardens.Engine;

/// <summary>A property or field of a component that a layout can set and a copy takes over.</summary>
internal sealed class Member(MemberInfo info)
{
    readonly PropertyInfo? _property = info as PropertyInfo;
    readonly FieldInfo? _field = info as FieldInfo;

    public Type Type => _property?.PropertyType ?? _field!.FieldType;

    public object? Get(object target) => _property is not null ? _property.GetValue(target) : _field!.GetValue(target);

    public void Set(object target, object? value)
    {
        if (_property is not null) _property.SetValue(target, value);
        else _field!.SetValue(target, value);
    }
}

/// <summary>A value that a layout gave to a member of a component.</summary>
internal readonly record struct LayoutValue(Member Member, object? Value);

/// <summary>Keeps a public member out of layouts and copies: one that follows from others, or that holds listeners.</summary>
[AttributeUsage(AttributeTargets.Property | AttributeTargets.Field)]
public sealed class NotCopiedAttribute : Attribute;

/// <summary>The members of each component class that can be set.</summary>
internal static class Members
{
    static readonly Dictionary<Type, Dictionary<string, Member>> Known = [];
    static readonly Dictionary<Type, Member[]> KnownListeners = [];

    /// <summary>Members by name, in upper or lower case.</summary>
    public static IReadOnlyDictionary<string, Member> Of(Type type)
    {
        lock (Known)
        {
            if (Known.TryGetValue(type, out var members)) return members;
            members = new Dictionary<string, Member>(StringComparer.OrdinalIgnoreCase);
            foreach (var info in type.GetMembers(BindingFlags.Instance | BindingFlags.Public))
                if (CanSet(info)) members.TryAdd(info.Name, new Member(info));
            return Known[type] = members;
        }
    }

    /// <summary>The fields that hold the listeners of its events, and other calls.</summary>
    public static IReadOnlyList<Member> Listeners(Type type)
    {
        lock (Known)
        {
            if (KnownListeners.TryGetValue(type, out var listeners)) return listeners;
            var found = new List<Member>();
            for (var level = type; level is not null; level = level.BaseType)
                foreach (var field in level.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
                    if (typeof(Delegate).IsAssignableFrom(field.FieldType)) found.Add(new Member(field));
            return KnownListeners[type] = [.. found];
        }
    }

    static bool CanSet(MemberInfo info) => !info.IsDefined(typeof(NotCopiedAttribute)) && info switch
    {
        PropertyInfo { SetMethod.IsPublic: true, GetMethod.IsPublic: true } property =>
            property.GetIndexParameters().Length == 0 && !typeof(Delegate).IsAssignableFrom(property.PropertyType),
        FieldInfo { IsInitOnly: false } field => !typeof(Delegate).IsAssignableFrom(field.FieldType),
        _ => false,
    };
}
