namespace Wardens.Game;

/// <summary>
/// Collects changes to the documents. When the first one is due, all are written together with their current values, so that the database never holds half of an action.
/// Changes that the player has been told of are due in the same frame.
/// </summary>
/// <param name="database">Returns the database to write to; null while there is none.</param>
public sealed class znDBSaveQueue(Func<IDatabase?> database)
{
    /// <summary>Seconds until a change is written: at the end of the frame, or a second later while the player has not been told of it.</summary>
    public const double SAVE_NOW = 0, SAVE_TIME_1 = 1;

    readonly HashSet<DocumentPart> _updateInfo = [];
    Action? _saved;
    double _time;

    public void Add(DocumentPart part, double delay)
    {
        _time = _updateInfo.Count == 0 ? delay : Math.Min(_time, delay);
        _updateInfo.Add(part);
    }

    /// <summary>Makes all changes so far due at the end of this frame.</summary>
    public void SaveThisFrame() => _time = SAVE_NOW;

    /// <summary>Does something once all that has changed so far is written.</summary>
    public void WhenSaved(Action act)
    {
        _saved += act;
        SaveThisFrame();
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
