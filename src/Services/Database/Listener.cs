namespace Wardens.Services;

/// <summary>Compares a place in the tree before and after each write that touches it, and tells what changed.</summary>
sealed class Listener(string[] path, Change kind, Action<Entry> tell)
{
    string[]? _touched;
    JsonNode? _before;
    string? _value;

    /// <summary>Tells the present state.</summary>
    public void Begin(JsonNode tree)
    {
        if (kind == Change.Value) tell(new(path[^1], _value = tree.Find(path)?.ToString()));
        else if (kind == Change.Added) TellDifference(null, tree.Find(path));
    }

    /// <summary>Tells what has changed after the whole tree was read anew.</summary>
    public void Compare(JsonNode oldTree, JsonNode tree)
    {
        if (kind == Change.Value) TellValue(tree);
        else TellDifference(oldTree.Find(path), tree.Find(path));
    }

    public void BeforeWrite(JsonNode tree, ReadOnlySpan<string> written)
    {
        _touched = null;
        var common = Math.Min(path.Length, written.Length);
        if (!written[..common].SequenceEqual(path.AsSpan(0, common))) return;
        // A write below one child leaves the others alone; one at the place itself or above it replaces them all.
        _touched = written.Length > path.Length ? written[..(path.Length + 1)].ToArray() : path;
        if (kind != Change.Value) _before = tree.Find(_touched);
    }

    public void AfterWrite(JsonNode tree)
    {
        if (_touched is null) return;
        if (kind == Change.Value)
        {
            TellValue(tree);
            return;
        }
        var now = tree.Find(_touched);
        if (_touched == path) TellDifference(_before, now);
        else if (FindChange(_before, now) is { } child) tell(new(_touched[^1], child.ToString()));
        _before = null;
    }

    void TellValue(JsonNode tree)
    {
        var now = tree.Find(path)?.ToString();
        if (now != _value) tell(new(path[^1], _value = now));
    }

    void TellDifference(JsonNode? before, JsonNode? now)
    {
        foreach (var (key, _) in JsonNode.Sorted(kind == Change.Added ? now : before))
            if (FindChange(before?.Find([key]), now?.Find([key])) is { } child) tell(new(key, child.ToString()));
    }

    /// <summary>The child, if it was added or removed, whichever this listener is for.</summary>
    JsonNode? FindChange(JsonNode? before, JsonNode? now) =>
        kind == Change.Added ? before is null ? now : null : now is null ? before : null;
}
