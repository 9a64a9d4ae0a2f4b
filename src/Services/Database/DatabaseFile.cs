using System.Globalization;
using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Wardens.Services;

/// <summary>
/// The local databases, one for each address, together in one file that several games may have open at once.
/// A thread of its own takes the requests in order; those that wait while it writes go to disk together.
/// </summary>
public sealed class DatabaseFile : LocalService, IDisposable
{
    /// <summary>The error of <see cref="Open"/> when a newer version of the game has written the file.</summary>
    public const string NewerVersion = "the database was written by a newer version";

    /// <summary>Added to the name of the file for a copy of all that it held when it was closed last, opened after nobody had closed it, or open as a new day began.</summary>
    const string Copy = ".copy";

    /// <summary>Added to the name of the file for itself and what SQLite keeps beside it. In this order they are set aside: without its log the file would pass for an older one.</summary>
    static readonly string[] Parts = ["", "-wal", "-shm"];

    const int LongestPath = 64;
    static readonly TimeSpan LookAround = TimeSpan.FromSeconds(0.5);

    readonly string _path;
    readonly Journal _journal;
    readonly Thread _worker;
    readonly object _gate = new();
    List<Request> _waiting = [], _running = [];
    bool _busy, _closed;
    ITimer? _lookout;

    // What the worker alone touches.
    readonly List<Listener> _listeners = [];
    readonly List<Action> _afterwards = [];
    string? _failure;

    /// <summary>The day of the last copy.</summary>
    DateTime _copied;

    readonly record struct Request(Action? Run, (string[] Path, string? Json)[] Writes, Action<Answer<bool>>? Done);

    DatabaseFile(string path, Journal journal, ServiceContext context) : base(context)
    {
        (_path, _journal) = (path, journal);
        // A file that was closed has its copy. Else one is made with the first request: whoever switches off his machine each evening would soon have one of last month.
        if (journal.Noted == 0) _copied = Today;
        _worker = new Thread(Work) { Name = "Database", IsBackground = true };
        _worker.Start();
    }

    /// <summary>Where the file went that was found damaged when this one was opened. One that was missing went nowhere.</summary>
    public string? SetAside { get; private init; }

    /// <summary>Whether this one goes on with what the damaged or missing one held, or at least with its copy; else it is new.</summary>
    public bool Recovered { get; private init; }

    /// <param name="path">The file; a missing one is made.</param>
    /// <param name="seed">The JSON text with which the database of an address begins in a new file.</param>
    /// <param name="context">The program's main thread and clock.</param>
    public static Answer<DatabaseFile> Open(string path, IReadOnlyDictionary<string, string> seed, ServiceContext context)
    {
        var tree = JsonNode.NewObject();
        foreach (var (address, json) in seed) tree.Set([address], JsonNode.Parse(json));
        var start = new Snapshot(tree, 0);
        Snapshot? read = null;
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
            try
            {
                if (!File.Exists(path)) File.Delete(path + Journal.Note);
                Snapshot? copy = null;
                // Where a copy lies there was a game: a file that is missing, empty or was only begun goes on from there.
                var journal = Journal.Open(path, () => File.Exists(path + Copy)
                    ? copy = Snapshot.Read(path + Copy) ?? throw new InvalidDataException("nothing is in it, nor in its copy")
                    : start, ref read);
                if (copy is not null) context.Report($"{path} is missing or empty, and the game goes on from its copy.");
                return new(new DatabaseFile(path, journal, context) { Recovered = copy is { Last: > 0 } });
            }
            catch (Exception e) when (IsDamage(e))
            {
                // What may not be written is not damaged: this fails, and says so.
                foreach (var part in Parts)
                    if (File.Exists(path + part)) File.Open(path + part, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite).Dispose();
                var kept = DamagedName(path, context.Time.GetLocalNow().ToString("yyyyMMdd-HHmmss", CultureInfo.InvariantCulture));
                var copy = Snapshot.Read(path + Copy);
                // One that nobody can read is written over, at the latest when the game is closed.
                if (copy is null && File.Exists(path + Copy)) File.Copy(path + Copy, kept + Copy, overwrite: true);
                // The damage may lie early in the file, and the copy know more than what could be read before it.
                if (copy is not null && copy.Last >= (read?.Last ?? 0)) read = copy;
                // Until the new file is whole the copy stands for it: when this is cut off, the next start goes on from there.
                else read?.Write(path + Copy);
                foreach (var part in Parts)
                    if (File.Exists(path + part)) File.Move(path + part, kept + part);
                File.Delete(path + Journal.Note);
                context.Report($"{path} is damaged: {e.Message}. It is kept as {kept}, and the game goes on with what could be read.");
                var isRecovered = read is { Last: > 0 };
                return new(new DatabaseFile(path, Journal.Open(path, () => read ?? start, ref read), context) { SetAside = kept, Recovered = isRecovered });
            }
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException or ArgumentOutOfRangeException or NotSupportedException)
        {
            return new(null, e.Message);
        }
    }

    /// <summary>A file that was cut off can still open, and give nothing where there was something.</summary>
    static bool IsDamage(Exception e) =>
        e is JsonException or InvalidDataException or InvalidOperationException or InvalidCastException
            or SqliteException { SqliteErrorCode: SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB or SQLitePCL.raw.SQLITE_ERROR or SQLitePCL.raw.SQLITE_READONLY };

    static string DamagedName(string path, string time) => Path.ChangeExtension(path, $"damaged-{time}{Path.GetExtension(path)}");

    /// <summary>The database of an address; what it listens to ends with it.</summary>
    public IDatabase At(string address) => new Database(this, address);

    public void Flush()
    {
        var written = new ManualResetEventSlim();
        Enqueue(new(() => _afterwards.Add(written.Set), [], null));
        written.Wait();
    }

    /// <summary>Lets nobody read any more what was deleted: neither between the rows of the file nor in one that was set aside. The copy follows when the file is closed.</summary>
    public void Wipe()
    {
        Enqueue(new(() => _journal.IsToBeRewritten = true, [], null));
        Write([], null);
        foreach (var damaged in Directory.GetFiles(Path.GetDirectoryName(Path.GetFullPath(_path))!, $"{Path.GetFileName(DamagedName(_path, "*"))}*")) File.Delete(damaged);
    }

    /// <summary>Blocks until the value is read: for the little that must be known before the first frame.</summary>
    internal string? ReadNow(params string[] path)
    {
        string? json = null, fault = null;
        Enqueue(new(() => fault = FaultOf(() => json = _journal.Tree.Find(path)?.ToString()), [], null));
        Flush();
        // Nothing would be taken for a new player.
        return fault is null ? json : throw new InvalidDataException(fault);
    }

    /// <summary>Writes what waits and closes the file.</summary>
    public void Dispose()
    {
        lock (_gate)
        {
            if (_closed) return;
            _closed = true;
            Monitor.Pulse(_gate);
        }
        _lookout?.Dispose();
        _worker.Join();
        KeepCopy();
        _journal.Dispose();
    }

    DateTime Today => Context.Time.GetLocalNow().Date;

    void KeepCopy()
    {
        _copied = Today;
        var fault = FaultOf(() =>
        {
            CatchUp();
            // On a nearly full disk the save needs the room more.
            _journal.Snapshot.Write(_path + Copy, share: 10);
        });
        if (fault is not null) Context.Report($"No new copy of {_path} was kept: {fault}");
    }

    void Enqueue(Request request)
    {
        lock (_gate)
        {
            ObjectDisposedException.ThrowIf(_closed, this);
            _waiting.Add(request);
            if (_busy) return;
            _busy = true;
            Context.Main.OperationStarted();
            Monitor.Pulse(_gate);
        }
    }

    void Read<T>(Func<JsonNode, T> read, Action<Answer<T>> done)
    {
        if (Accepts(done))
            Enqueue(new(() =>
            {
                T? value = default;
                var fault = FaultOf(() => value = read(_journal.Tree));
                _afterwards.Add(() => Answer(done, new(value, fault)));
            }, [], null));
    }

    void Write((string[] Path, string? Json)[] writes, Action<Answer<bool>>? done)
    {
        if (Accepts(done)) Enqueue(new(null, writes, done));
    }

    /// <summary>Returns what ends the listening.</summary>
    Action Listen(string[] path, Change kind, Action<Entry> changed)
    {
        var silent = false;
        var listener = new Listener(path, kind, entry => _afterwards.Add(() => Context.Post(() =>
        {
            if (!silent) changed(entry);
        })));
        Enqueue(new(() =>
        {
            _listeners.Add(listener);
            listener.Begin(_journal.Tree);
        }, [], null));
        // What other games write to the file is heard at the next look, at the latest.
        _lookout ??= Context.Time.CreateTimer(_ => EnqueueIfOpen(() => { }), null, LookAround, LookAround);
        return () =>
        {
            silent = true;
            EnqueueIfOpen(() => _listeners.Remove(listener));
        };
    }

    void EnqueueIfOpen(Action run)
    {
        lock (_gate)
            if (!_closed) Enqueue(new(run, [], null));
    }

    void Work()
    {
        for (var streak = 0; ; streak++)
        {
            lock (_gate)
            {
                if (_waiting.Count == 0) streak = 0;
                // A trip to the disk costs as much as a hundred small writes: in a steady stream they go together.
                // A stepped frame waits for its answers, so it never gets this far.
                if (streak > 4 && !_closed) Monitor.Wait(_gate, 5);
                while (_waiting.Count == 0)
                {
                    if (_busy) Context.Main.OperationCompleted();
                    _busy = false;
                    if (_closed) return;
                    Monitor.Wait(_gate);
                }
                (_waiting, _running) = (_running, _waiting);
            }
            Process(_running);
            _running.Clear();
        }
    }

    void Process(List<Request> requests)
    {
        _failure = null;
        var writing = requests.Exists(request => request.Run is null);
        Try(() =>
        {
            if (writing) _journal.Begin();
            CatchUp();
        });
        if (_failure is not null && !writing) Context.Report($"What others wrote to the database could not be read: {_failure}");
        var unheard = 0;
        foreach (var request in requests)
        {
            if (request.Run is not null)
            {
                if (FaultOf(request.Run) is { } fault) Context.Report($"The database did not do what it was asked: {fault}");
                continue;
            }
            string? refusal = null;
            if (_failure is null) Try(() => refusal = Apply(request.Writes));
            if (request.Done is { } done)
                _afterwards.Add(() => Answer(done, (refusal ?? _failure) is { } why ? new(false, why) : new(true)));
            else if (refusal is null) unheard++;
            else Context.Report($"Not saved: {string.Join(" > ", request.Writes[0].Path)}: {refusal}");
        }
        if (writing) Save(unheard);
        // Who never closes the game has a copy of each day.
        if (_copied != Today) KeepCopy();

        foreach (var action in _afterwards) action();
        _afterwards.Clear();
    }

    void Save(int unheard)
    {
        if (_failure is null) Try(_journal.Commit);
        if (_failure is not null)
        {
            if (unheard > 0) Context.Report($"{unheard} changes were not saved: {_failure}");
            Try(_journal.Rollback);
            Try(Reload);
        }
        else if (_journal.IsLong)
        {
            Try(() =>
            {
                _journal.Begin();
                CatchUp();
                _journal.Fold();
            });
            if (_failure is null) return;
            // All writes are safe in the journal; it only grows longer for now.
            Context.Report($"The database could not be tidied: {_failure}");
            Try(_journal.Rollback);
            _journal.FoldLater();
            _failure = null;
        }
    }

    /// <summary>Does a step on the file; the first failure of a group is the one to tell.</summary>
    void Try(Action step)
    {
        var fault = FaultOf(step);
        _failure ??= fault;
    }

    /// <summary>Says what has gone wrong in a step, whatever it is: the player can be told then, while an exception on this thread would end the game without a word.</summary>
    string? FaultOf(Action step)
    {
        try
        {
            step();
            return null;
        }
        catch (Exception e)
        {
            if (e is not (SqliteException or JsonException or InvalidDataException or IOException or UnauthorizedAccessException)) Context.Report(e.ToString());
            return e.Message;
        }
    }

    void CatchUp()
    {
        if (!_journal.CatchUp(Put)) Reload();
    }

    void Reload()
    {
        var before = _journal.Tree;
        _journal.Load();
        foreach (var listener in _listeners) listener.Compare(before, _journal.Tree);
    }

    string? Apply((string[] Path, string? Json)[] writes)
    {
        var values = new JsonNode?[writes.Length];
        try
        {
            for (var i = 0; i < writes.Length; i++) values[i] = JsonNode.Parse(writes[i].Json);
        }
        catch (JsonException e)
        {
            return e.Message;
        }
        for (var i = 0; i < writes.Length; i++)
        {
            _journal.Add(writes[i].Path, values[i]);
            Put(writes[i].Path, values[i]);
        }
        return null;
    }

    void Put(ReadOnlySpan<string> path, JsonNode? value)
    {
        foreach (var listener in _listeners) listener.Before(_journal.Tree, path);
        _journal.Tree.Set(path, value);
        foreach (var listener in _listeners) listener.After(_journal.Tree);
    }

    /// <summary>The part of the file that belongs to one address.</summary>
    sealed class Database(DatabaseFile file, string address) : IDatabase
    {
        readonly HashSet<Action> _endings = [];

        public void Get(IReadOnlyList<string> path, Action<Answer<string>> done)
        {
            var place = Place(path);
            file.Read(tree => tree.Find(place)?.ToString()!, done);
        }

        public void Query(IReadOnlyList<string> path, string? byChild, int last, Action<Answer<IReadOnlyList<Entry>>> done)
        {
            var place = Place(path);
            file.Read<IReadOnlyList<Entry>>(tree =>
            {
                var children = JsonNode.Sorted(tree.Find(place), byChild);
                return [.. children.Skip(last > 0 ? children.Count - last : 0).Select(child => new Entry(child.Key, child.Value.ToString()))];
            }, done);
        }

        public void Set(IReadOnlyList<string> path, string? json, Action<Answer<bool>>? done) => file.Write([(Place(path), json)], done);

        public void SetAll(IReadOnlyList<(IReadOnlyList<string> Path, string? Json)> writes, Action<Answer<bool>>? done) =>
            file.Write([.. writes.Select(write => (Place(write.Path), write.Json))], done);

        public IDisposable Listen(IReadOnlyList<string> path, Change kind, Action<Entry> changed)
        {
            var end = file.Listen(Place(path), kind, changed);
            _endings.Add(end);
            return new Subscription(() =>
            {
                if (_endings.Remove(end)) end();
            });
        }

        public void Flush() => file.Flush();

        public void Dispose()
        {
            foreach (var end in _endings) end();
            _endings.Clear();
        }

        string[] Place(IReadOnlyList<string> path)
        {
            ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(path.Count, LongestPath, nameof(path));
            var place = new string[path.Count + 1];
            place[0] = address;
            for (var i = 0; i < path.Count; i++) place[i + 1] = path[i] ?? throw new ArgumentNullException(nameof(path));
            return place;
        }
    }

    sealed class Subscription(Action end) : IDisposable
    {
        public void Dispose() => end();
    }
}
