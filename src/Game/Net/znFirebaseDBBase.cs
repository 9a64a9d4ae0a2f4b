namespace Wardens.Game;

/// <summary>One of the databases that all players of a server share, opened at its address.</summary>
public class znFirebaseDBBase
{
    IDatabase? _reference;

    /// <summary>True while a caller waits for an answer.</summary>
    public static bool WAIT => znFBManager.Instance.PendingAnswers > 0;

    public IDatabase reference => _reference ?? throw new InvalidOperationException($"{GetType().Name} is not open");

    public bool isComplete => _reference is not null;

    public virtual void Init(string url)
    {
        Clear();
        _reference?.Dispose();
        _reference = GameHost.Services.Database(url);
    }

    /// <summary>Forgets what belongs to the signed-in player.</summary>
    public virtual void Clear()
    {
    }

    /// <summary>Reads the JSON at a path, or null where nothing is. A read that fails tells the player, who tries again.</summary>
    public void GetValue(Action<string?> callback, params string[] path)
    {
        var manager = znFBManager.Instance;
        manager.PendingAnswers++;
        reference.Get(path, answer =>
        {
            manager.PendingAnswers--;
            if (!answer.Failed)
            {
                callback(answer.Value);
                return;
            }
            Log.Error($"DB GetValue Error {string.Join('/', path)} - {answer.Error}");
            manager.AskToRetry(() => GetValue(callback, path));
        });
    }

    /// <summary>Writes a record, or anything else that has a JSON form, as the value at a path.</summary>
    public void SetValue(object value, params string[] path) => SetValues((value, path));

    /// <summary>Writes several at once.</summary>
    public void SetValues(params ReadOnlySpan<(object Value, string[] Path)> entries)
    {
        var writes = new List<(IReadOnlyList<string>, string?)>();
        foreach (var (value, path) in entries) writes.Add((path, SavedJson.Write(value)));
        var first = string.Join('/', entries[0].Path);
        reference.SetAll(writes, answer =>
        {
            if (!answer.Failed) return;
            Log.Error($"DB SetValue Error {first} - {answer.Error}");
            znErrorLog.Print(true, znErrorLog.ERROR_DB_SAVE);
        });
    }
}
