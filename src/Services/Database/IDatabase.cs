namespace Wardens.Services;

/// <summary>One child of a place in the database: its key and its JSON text, or null when nothing is there.</summary>
public readonly record struct Entry(string Key, string? Json);

/// <summary>What a listener wants to hear: the value itself, new children, or children that went away.</summary>
public enum Change { Value, Added, Removed }

/// <summary>
/// A tree of JSON values, read and written by path. A path is the list of keys from the top; elements of a list go by their index.
/// </summary>
public interface IDatabase : IDisposable
{
    /// <summary>Answers the raw JSON text, or null when nothing is there.</summary>
    void Get(IReadOnlyList<string> path, Action<Answer<string>> done);

    /// <summary>Answers the children in ascending order of their keys or of a child's value: only the last <paramref name="last"/>, or all if that is 0.</summary>
    void Query(IReadOnlyList<string> path, string? byChild, int last, Action<Answer<IReadOnlyList<Entry>>> done);

    /// <summary>Replaces what is at the path; null removes it. Answers once it is safe on disk.</summary>
    void Set(IReadOnlyList<string> path, string? json, Action<Answer<bool>>? done = null);

    /// <summary>Writes all or nothing.</summary>
    void SetAll(IReadOnlyList<(IReadOnlyList<string> Path, string? Json)> writes, Action<Answer<bool>>? done = null);

    /// <summary>Hears the present state first, then every change, until it is disposed.</summary>
    IDisposable Listen(IReadOnlyList<string> path, Change kind, Action<Entry> changed);

    /// <summary>Blocks until all that was written is on disk, or the disk has refused it.</summary>
    void Flush();
}
