using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Wardens.Game;

/// <summary>Copies records, so that one side can change without the other. What two fields share, their copies share too; rows of the game
/// data and objects of the scene are never copied.</summary>
public static class znDeepCopy
{
    const BindingFlags Fields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly Func<object, object> Clone =
        typeof(object).GetMethod(nameof(MemberwiseClone), Fields)!.CreateDelegate<Func<object, object>>();

    static readonly ConcurrentDictionary<Type, Shape> Shapes = [];

    /// <summary>Each original with its copy, while a copy is made. Reused, because new dictionaries would be most of the garbage.</summary>
    [ThreadStatic] static Dictionary<object, object>? _copies;

    public static T Copy<T>(T original) where T : class
    {
        if (original is null) throw new ArgumentNullException(nameof(original), "Object cannot be null.");
        // Most answers are a few numbers.
        if (IsFlat(original)) return (T)Clone(original);
        var copies = _copies ?? new(ReferenceEqualityComparer.Instance);
        _copies = null;
        var copy = (T)Process(original, copies);
        copies.Clear();
        _copies = copies;
        return copy;
    }

    /// <summary>Copies all fields into an existing object. Objects that the fields refer to are shared.</summary>
    public static void Copy<T>(T original, T copy) where T : class
    {
        foreach (var field in All(original.GetType())) field.SetValue(copy, field.GetValue(original));
    }

    /// <summary>True when an object holds only values, so that a shallow copy shares nothing.</summary>
    public static bool IsFlat(object value) => value is not (Array or IDictionary) && !IsShared(value) && Shapes.GetOrAdd(value.GetType(), Shape.Of).References.Count == 0;

    static object Process(object value, Dictionary<object, object> copies)
    {
        if (IsShared(value)) return value;
        if (copies.TryGetValue(value, out var known)) return known;
        if (value is IDictionary map)
        {
            var entries = (IDictionary)(copies[value] = Activator.CreateInstance(value.GetType())!);
            foreach (DictionaryEntry entry in map) entries.Add(entry.Key, entry.Value is { } item ? Process(item, copies) : null);
            return entries;
        }
        var copy = copies[value] = Clone(value);
        if (copy is Array items)
        {
            if (!items.GetType().GetElementType()!.IsValueType)
                for (var i = 0; i < items.Length; i++)
                    if (items.GetValue(i) is { } item) items.SetValue(Process(item, copies), i);
            return copy;
        }
        foreach (var (field, initial) in Shapes.GetOrAdd(value.GetType(), Shape.Of).References)
            if ((field.GetValue(copy) ?? initial) is { } item) field.SetValue(copy, Process(item, copies));
        return copy;
    }

    static bool IsShared(object value) => value is string or ValueType or Delegate or Type or znDataInfoBase or Entity;

    static IEnumerable<FieldInfo> All(Type? type)
    {
        for (; type is not null; type = type.BaseType)
            foreach (var field in type.GetFields(Fields)) yield return field;
    }

    /// <summary>The reference fields of a class, each with the value that the constructor gives it: a copy gets that where the original has null.</summary>
    sealed record Shape(List<(FieldInfo Field, object? Initial)> References)
    {
        public static Shape Of(Type type)
        {
            var made = type.GetConstructor(Fields, []) is { } constructor ? constructor.Invoke(null) : null;
            return new([.. All(type).Where(field => !field.FieldType.IsValueType && field.FieldType != typeof(string))
                .Select(field => (field, made is null ? null : field.GetValue(made)))]);
        }
    }
}
