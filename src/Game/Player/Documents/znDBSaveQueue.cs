namespace Wardens.Game;

/// <summary>
/// Collects what has changed in the documents. When the first of it is due, all of it is written at once, with the values that it has then:
/// the database never holds half of what the player did. What he was told of is due in the same frame.
/// </summary>
/// <param name="database">Where to write to; nothing while there is none.</param>
public sealed class znDBSaveQueue(Func<IDatabase?> database)
{
    /// <summary>Seconds until a change is written: with the frame, or a moment later while nobody was told of it.</summary>
    public const double SAVE_NOW = 0, SAVE_TIME_1 = 1;

    readonly HashSet<DocumentPart> _updateInfo = [];
    Action? _saved;
    double _time;

    public void Add(DocumentPart part, double delay)
    {
        _time = _updateInfo.Count == 0 ? delay : Math.Min(_time, delay);
        _updateInfo.Add(part);
    }

    /// <summary>Lets what has changed so far be written with this frame.</summary>
    public void Hurry() => _time = SAVE_NOW;

    /// <summary>Does something once all that has changed so far is written.</summary>
    public void WhenSaved(Action act)
    {
        _saved += act;
        Hurry();
    }

    /// <summary>Runs at the end of each frame, with the real seconds since the last one.</summary>
    public void Update(double seconds)
    {
        if (IsIdle) return;
        _time -= seconds;
        if (_time <= 0) SaveAll();
    }

    /// <summary>Writes all that waits. While there is no database to write to, it goes on waiting.</summary>
    public void SaveAll()
    {
        if (IsIdle || database() is not { } open) return;
        var (writes, saved) = (_updateInfo.Select(part => part.Read()).OfType<(IReadOnlyList<string>, string?)>().ToList(), _saved);
        _updateInfo.Clear();
        _saved = null;
        open.SetAll(writes, saved is null ? null : answer =>
        {
            if (answer.Failed) Log.Error($"DB SetValue Error {answer.Error}");
            else saved();
        });
    }

    bool IsIdle => _updateInfo.Count == 0 && _saved is null;
}
