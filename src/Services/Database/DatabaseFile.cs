using System.Globalization;
using System.Text;
using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Wardens.Services;

/// <summary>
/// The local databases, one for each address, together in one file that several games may have open at once.
/// A thread of its own takes the requests in order; what is written while it is at the disk goes there together.
/// What the disk refuses stays in memory, where everybody reads it, and goes along with whatever is asked next.
/// </summary>
public sealed class DatabaseFile : LocalService, IDisposable
{
    /// <summary>The error of <see cref="Open"/> when a newer version of the game has written the file.</summary>
    public const string NewerVersion = "the database was written by a newer version";

    /// <summary>Added to the name of the file for a copy of all that it held when it was closed last, opened after nobody had closed it, or open as a new day began.</summary>
    const string Copy = ".copy";

    /// <summary>Added to the name of the file for itself and what SQLite keeps beside it. In this order they are set aside: without its log the file
    /// would pass for an older one.</summary>
    static readonly string[] Parts = ["", "-wal", "-shm"];

    const int LongestPath = 64;
    static readonly TimeSpan LookAround = TimeSpan.FromSeconds(0.5);

    /// <summary>Finds half a letter in a path, which could never be written.</summary>
    static readonly UTF8Encoding Letters = new(false, throwOnInvalidBytes: true);

    readonly string _path;
    readonly Journal _journal;
    readonly Thread _worker;
    readonly object _gate = new();
    List<Action> _waiting = [], _running = [];
    bool _busy, _closed;
    ITimer? _lookout;

    // What the worker alone touches.
    readonly List<Listener> _listeners = [];

    /// <summary>The places whose values in the tree are not on disk yet.</summary>
    List<string[]> _unsaved = [];

    /// <summary>Who is told once all of that is on disk.</summary>
    readonly List<Action<Answer<bool>>> _unheard = [];

    /// <summary>The day of the last copy.</summary>
    DateTime _copied;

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
    internal static bool IsDamage(Exception e) =>
        e is JsonException or InvalidDataException or InvalidOperationException or InvalidCastException
            or SqliteException { SqliteErrorCode: SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB or SQLitePCL.raw.SQLITE_ERROR or SQLitePCL.raw.SQLITE_READONLY };

    static string DamagedName(string path, string time) => Path.ChangeExtension(path, $"damaged-{time}{Path.GetExtension(path)}");

    /// <summary>Something is only in memory, for the disk has refused it.</summary>
    public bool IsUnsaved { get; private set; }

    /// <summary>The database of an address; what it listens to ends with it.</summary>
    /// <param name="address">Where it is found.</param>
    /// <param name="isPatient">What the disk refuses counts all the same, and is answered once there is room for it. Else that is so only where nobody asks for an answer.</param>
    public IDatabase At(string address, bool isPatient = false) => new Database(this, address, isPatient);

    public void Flush()
    {
        var written = new ManualResetEventSlim();
        Enqueue(() =>
        {
            Save();
            written.Set();
        });
        written.Wait();
    }

    /// <summary>Lets nobody read any more what was deleted: neither between the rows of the file nor in one that was set aside. The copy follows when the file is closed.</summary>
    public void Wipe()
    {
        Enqueue(() =>
        {
            _journal.IsToBeRewritten = true;
            Commit([]);
        });
        foreach (var damaged in Directory.GetFiles(Path.GetDirectoryName(Path.GetFullPath(_path))!, $"{Path.GetFileName(DamagedName(_path, "*"))}*")) File.Delete(damaged);
    }

    /// <summary>Blocks until the value is read: for the little that must be known before the first frame.</summary>
    internal string? ReadNow(params string[] path)
    {
        string? json = null, fault = null;
        Enqueue(() => fault = FaultOf(() => json = _journal.Tree.Find(path)?.ToString()));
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
            // One more try for what is unsaved.
            Enqueue(() => { });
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
        // Where the file has been damaged meanwhile, the copy of what is in memory saves the evening.
        FaultOf(CatchUp);
        // On a nearly full disk the save needs the room more.
        var fault = FaultOf(() => _journal.Snapshot.Write(_path + Copy, share: 10));
        if (fault is not null) Context.Report($"No new copy of {_path} was kept: {fault}");
    }

    void Enqueue(Action request)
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
            Enqueue(() =>
            {
                T? value = default;
                var fault = FaultOf(() => value = read(_journal.Tree));
                Answer(done, new(value, fault));
            });
    }

    void Write((string[] Path, string? Json)[] writes, Action<Answer<bool>>? done, bool isPatient)
    {
        if (!Accepts(done)) return;
        Enqueue(() =>
        {
            (string[] Path, JsonNode? Value)[] values = [];
            var fault = FaultOf(() =>
            {
                foreach (var key in writes.SelectMany(write => write.Path)) Letters.GetByteCount(key);
                values = Array.ConvertAll(writes, write => (write.Path, JsonNode.Parse(write.Json)));
            });
            if (fault is null && (isPatient || done is null))
            {
                foreach (var (path, value) in values)
                {
                    _unsaved.Add(path);
                    Put(path, value);
                }
                if (done is not null) _unheard.Add(done);
                return;
            }
            fault ??= Commit(values);
            if (done is not null) Answer(done, new(fault is null, fault));
            else Context.Report($"Not saved: {string.Join(" > ", writes[0].Path)}: {fault}");
        });
    }

    /// <summary>Returns what ends the listening.</summary>
    Action Listen(string[] path, Change kind, Action<Entry> changed)
    {
        var silent = false;
        var listener = new Listener(path, kind, entry => Context.Post(() =>
        {
            if (!silent) changed(entry);
        }));
        Enqueue(() =>
        {
            _listeners.Add(listener);
            listener.Begin(_journal.Tree);
        });
        // What other games write to the file is heard at the next look, at the latest, and what the disk has refused is tried again.
        _lookout ??= Context.Time.CreateTimer(_ => EnqueueIfOpen(() => { }), null, LookAround, LookAround);
        return () =>
        {
            silent = true;
            EnqueueIfOpen(() => _listeners.Remove(listener));
        };
    }

    void EnqueueIfOpen(Action request)
    {
        lock (_gate)
            if (!_closed) Enqueue(request);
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
                    // While the game is minimised its clock stands still, and what the disk has refused is tried again by the machine's.
                    if (!Monitor.Wait(_gate, IsUnsaved ? LookAround : Timeout.InfiniteTimeSpan)) break;
                }
                (_waiting, _running) = (_running, _waiting);
            }
            Process(_running);
            _running.Clear();
        }
    }

    void Process(List<Action> requests)
    {
        if (FaultOf(CatchUp) is { } unread && !IsUnsaved) Context.Report($"What others wrote to the database could not be read: {unread}");
        foreach (var request in requests)
            if (FaultOf(request) is { } fault) Context.Report($"The database did not do what it was asked: {fault}");
        Save();
        // Who never closes the game has a copy of each day.
        if (_copied != Today) KeepCopy();
    }

    void Save()
    {
        if (_unsaved.Count > 0 || _unheard.Count > 0) Commit([]);
    }

    /// <summary>Brings to disk what is unsaved, and these writes along with it: all of it or nothing. Says what has kept it from that.</summary>
    string? Commit((string[] Path, JsonNode? Value)[] writes)
    {
        var fault = FaultOf(() =>
        {
            _journal.Begin();
            CatchUp();
            foreach (var path in _unsaved) _journal.Add(path, _journal.Tree.Find(path));
            foreach (var (path, value) in writes) _journal.Add(path, value);
            _journal.Commit();
        });
        if (fault is null)
        {
            // Not before: what is refused was never there.
            foreach (var (path, value) in writes) Put(path, value);
            foreach (var done in _unheard) Answer(done, new(true));
            _unheard.Clear();
            _unsaved.Clear();
            if (_journal.IsLong) Tidy();
        }
        else
        {
            FaultOf(_journal.Rollback);
            if (_unsaved.Count > 0 && !IsUnsaved) Context.Report($"Nothing is saved until it can be written: {fault}");
            // However long the disk stays full, no more waits than the save has places.
            _unsaved = [.. _unsaved.DistinctBy(path => string.Join('\0', path))];
        }
        IsUnsaved = _unsaved.Count > 0;
        return fault;
    }

    void Tidy()
    {
        var fault = FaultOf(() =>
        {
            _journal.Begin();
            CatchUp();
            _journal.Fold();
        });
        if (fault is null) return;
        // All writes are safe in the journal; it only grows longer for now.
        Context.Report($"The database could not be tidied: {fault}");
        FaultOf(_journal.Rollback);
        _journal.FoldLater();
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
        var before = _journal.Snapshot;
        try
        {
            _journal.Load();
        }
        catch
        {
            // Half a tree is worth less than the one from before, which alone has what is unsaved.
            _journal.Snapshot = before;
            throw;
        }
        foreach (var path in _unsaved) _journal.Tree.Set(path, before.Tree.Find(path));
        foreach (var listener in _listeners) listener.Compare(before.Tree, _journal.Tree);
    }

    void Put(ReadOnlySpan<string> path, JsonNode? value)
    {
        foreach (var listener in _listeners) listener.Before(_journal.Tree, path);
        _journal.Tree.Set(path, value);
        foreach (var listener in _listeners) listener.After(_journal.Tree);
    }

    /// <summary>The part of the file that belongs to one address.</summary>
    sealed class Database(DatabaseFile file, string address, bool isPatient) : IDatabase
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

        public void Set(IReadOnlyList<string> path, string? json, Action<Answer<bool>>? done) => file.Write([(Place(path), json)], done, isPatient);

        public void SetAll(IReadOnlyList<(IReadOnlyList<string> Path, string? Json)> writes, Action<Answer<bool>>? done) =>
            file.Write([.. writes.Select(write => (Place(write.Path), write.Json))], done, isPatient);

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
