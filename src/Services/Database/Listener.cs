namespace Wardens.Services;

/// <summary>Compares a place in the tree before and after each write that touches it, and tells what changed.</summary>
sealed class Listener(string[] path, Change kind, Action<Entry> tell)
{
    string[]? touched;
    JsonNode? before;
    string? value;

    /// <summary>Tells the present state.</summary>
    public void Begin(JsonNode tree)
    {
        if (kind == Change.Value) tell(new(path[^1], value = tree.Find(path)?.ToString()));
        else if (kind == Change.Added) TellDifference(null, tree.Find(path));
    }

    /// <summary>The whole tree was read anew.</summary>
    public void Compare(JsonNode oldTree, JsonNode tree)
    {
        if (kind == Change.Value) TellValue(tree);
        else TellDifference(oldTree.Find(path), tree.Find(path));
    }

    public void Before(JsonNode tree, ReadOnlySpan<string> written)
    {
        touched = null;
        var common = Math.Min(path.Length, written.Length);
        if (!written[..common].SequenceEqual(path.AsSpan(0, common))) return;
        // A write below one child leaves the others alone; one at the place itself or above it replaces them all.
        touched = written.Length > path.Length ? written[..(path.Length + 1)].ToArray() : path;
        if (kind != Change.Value) before = tree.Find(touched);
    }

    public void After(JsonNode tree)
    {
        if (touched is null) return;
        if (kind == Change.Value)
        {
            TellValue(tree);
            return;
        }
        var now = tree.Find(touched);
        if (touched == path) TellDifference(before, now);
        else if (Came(before, now) is { } child) tell(new(touched[^1], child.ToString()));
        before = null;
    }

    void TellValue(JsonNode tree)
    {
        var now = tree.Find(path)?.ToString();
        if (now != value) tell(new(path[^1], value = now));
    }

    void TellDifference(JsonNode? before, JsonNode? now)
    {
        foreach (var (key, _) in JsonNode.Sorted(kind == Change.Added ? now : before))
            if (Came(before?.Find([key]), now?.Find([key])) is { } child) tell(new(key, child.ToString()));
    }

    /// <summary>The child, if it came or went as this listener wants to hear.</summary>
    JsonNode? Came(JsonNode? before, JsonNode? now) =>
        kind == Change.Added ? before is null ? now : null : now is null ? before : null;
}
