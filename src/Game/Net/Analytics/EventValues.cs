namespace Wardens.Game;

/// <summary>Puts records into the shapes that the evaluations of events expect.</summary>
static class EventValues
{
    public static Dictionary<string, object?> Map(params IEnumerable<(string Key, object? Value)> values) => values.ToDictionary(value => value.Key, value => value.Value);

    /// <summary>A map for each entry, whose keys end in its number.</summary>
    public static List<Dictionary<string, object?>> Numbered<T>(IEnumerable<T> entries, Func<T, (string Key, object? Value)[]> values) =>
        [.. entries.Select((entry, index) => Map(values(entry).Select(value => ($"{value.Key}{index}", value.Value))))];

    /// <summary>All entries side by side, under keys that begin alike and end in the number of the entry.</summary>
    public static IEnumerable<(string, object?)> Flat<T>(string prefix, IEnumerable<T> entries, Func<T, int, (string Key, object? Value)[]> values) =>
        entries.SelectMany((entry, index) => values(entry, index).Select(value => ($"{prefix}{value.Key}{index}", value.Value)));
}
