using System.Globalization;
using System.Text;
using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Wardens.Services;

/// <summary>
/// The local databases, one for each address, together in one file that several games may have open at once.
/// A thread of its own takes the requests in order; those that arrive during a write to the disk are written together.
/// What the disk refuses stays in memory, where every reader sees it, and is tried again with each later request.
/// </summary>
public sealed class DatabaseFile : LocalService, IDisposable
{
    /// <summary>The error of <see cref="Open"/> when a newer version of the game has written the file.</summary>
    public const string NewerVersion = "the database was written by a newer version";

    /// <summary>Suffix of the backup copy. It is written when the file is closed, with the first request after a crash, and when a new day begins.</summary>
    const string CopySuffix = ".copy";

    /// <summary>Suffixes of the file itself and of those that SQLite keeps beside it, in the order in which damaged ones are moved away:
    /// without its log the file would pass for an older one.</summary>
    static readonly string[] Parts = ["", "-wal", "-shm"];

    const int LongestPath = 64;
    static readonly TimeSpan PollInterval = TimeSpan.FromSeconds(0.5);

    /// <summary>Rejects half a surrogate pair in a path, which could never be written.</summary>
    static readonly UTF8Encoding StrictUtf8 = new(false, throwOnInvalidBytes: true);

    readonly string _path;
    readonly Journal _journal;
    readonly Thread _worker;
    readonly object _gate = new();
    List<Action> _waiting = [], _running = [];
    bool _busy, _closed;
    ITimer? _pollTimer;

    // Used by the worker thread alone.
    readonly List<Listener> _listeners = [];

    /// <summary>The places whose values in the tree are not on disk yet.</summary>
    List<string[]> _unsaved = [];

    /// <summary>The callbacks to answer once all of that is on disk.</summary>
    readonly List<Action<Answer<bool>>> _waitingForDisk = [];

    /// <summary>The day of the last copy.</summary>
    DateTime _copied;

    DatabaseFile(string path, Journal journal, ServiceContext context) : base(context)
    {
        (_path, _journal) = (path, journal);
        // A file that was closed has a fresh copy. Otherwise the first request makes one, or a player who only ever switches his machine off would be left with an old one.
        if (journal.NotedCount == 0) _copied = Today;
        _worker = new Thread(Work) { Name = "Database", IsBackground = true };
        _worker.Start();
    }

    /// <summary>Where the file was moved if it was found damaged on opening; null if it was intact or missing.</summary>
    public string? SetAsidePath { get; private init; }

    /// <summary>Whether the data of a damaged or missing file was restored, from what could still be read or from the copy.</summary>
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
                if (!File.Exists(path)) File.Delete(path + Journal.NoteSuffix);
                Snapshot? copy = null;
                // A copy proves that there was a game: if the file is missing, empty or unfinished, go on from the copy.
                var journal = Journal.Open(path, () => File.Exists(path + CopySuffix)
                    ? copy = Snapshot.Read(path + CopySuffix) ?? throw new InvalidDataException("nothing is in it, nor in its copy")
                    : start, ref read);
                if (copy is not null) context.Report($"{path} is missing or empty, and the game goes on from its copy.");
                return new(new DatabaseFile(path, journal, context) { Recovered = copy is { Last: > 0 } });
            }
            catch (Exception e) when (IsDamage(e))
            {
                // A file that may not be written is not damaged: opening it fails here, and the error says why.
                foreach (var part in Parts)
                    if (File.Exists(path + part)) File.Open(path + part, FileMode.Open, FileAccess.ReadWrite, FileShare.ReadWrite).Dispose();
                var kept = DamagedName(path, context.Time.GetLocalNow().ToString("yyyyMMdd-HHmmss", CultureInfo.InvariantCulture));
                var copy = Snapshot.Read(path + CopySuffix);
                // An unreadable copy is kept too, because the next copy replaces it.
                if (copy is null && File.Exists(path + CopySuffix)) File.Copy(path + CopySuffix, kept + CopySuffix, overwrite: true);
                // If the damage lies early in the file, the copy may hold more than what could be read before it.
                if (copy is not null && copy.Last >= (read?.Last ?? 0)) read = copy;
                // Save what was read as the copy: if the program ends before the new file is complete, the next start goes on from there.
                else read?.Write(path + CopySuffix);
                foreach (var part in Parts)
                    if (File.Exists(path + part)) File.Move(path + part, kept + part);
                File.Delete(path + Journal.NoteSuffix);
                context.Report($"{path} is damaged: {e.Message}. It is kept as {kept}, and the game goes on with what could be read.");
                var isRecovered = read is { Last: > 0 };
                return new(new DatabaseFile(path, Journal.Open(path, () => read ?? start, ref read), context) { SetAsidePath = kept, Recovered = isRecovered });
            }
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException or ArgumentOutOfRangeException or NotSupportedException)
        {
            return new(null, e.Message);
        }
    }

    /// <summary>Whether an error means that the file is damaged. One that was cut off may still open, but then lacks rows or values.</summary>
    internal static bool IsDamage(Exception e) =>
        e is JsonException or InvalidDataException or InvalidOperationException or InvalidCastException
            or SqliteException { SqliteErrorCode: SQLitePCL.raw.SQLITE_CORRUPT or SQLitePCL.raw.SQLITE_NOTADB or SQLitePCL.raw.SQLITE_ERROR or SQLitePCL.raw.SQLITE_READONLY };

    static string DamagedName(string path, string time) => Path.ChangeExtension(path, $"damaged-{time}{Path.GetExtension(path)}");

    /// <summary>Something is only in memory, for the disk has refused it.</summary>
    public bool IsUnsaved { get; private set; }

    /// <summary>The database of an address. Disposing it ends its listeners.</summary>
    /// <param name="address">The key at the top of the tree under which it lies.</param>
    /// <param name="isPatient">Whether a write that the disk refuses is kept in memory and answered once it is saved. If not, it fails, unless no answer is awaited.</param>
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

    /// <summary>Makes deleted data unreadable: rewrites the file, and deletes damaged ones that were kept. The copy follows when the file is closed.</summary>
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
        // After a fault, null would pass for a new player.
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
        _pollTimer?.Dispose();
        _worker.Join();
        KeepCopy();
        _journal.Dispose();
    }

    DateTime Today => Context.Time.GetLocalNow().Date;

    void KeepCopy()
    {
        _copied = Today;
        // Go on after a fault: if the file has been damaged meanwhile, a copy of what is in memory still saves the evening's progress.
        FaultOf(CatchUp);
        // Make no copy on a nearly full disk: the save needs the room more.
        var fault = FaultOf(() => _journal.Snapshot.Write(_path + CopySuffix, share: 10));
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
                foreach (var key in writes.SelectMany(write => write.Path)) StrictUtf8.GetByteCount(key);
                values = Array.ConvertAll(writes, write => (write.Path, JsonNode.Parse(write.Json)));
            });
            if (fault is null && (isPatient || done is null))
            {
                foreach (var (path, value) in values)
                {
                    _unsaved.Add(path);
                    Put(path, value);
                }
                if (done is not null) _waitingForDisk.Add(done);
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
        // Looks regularly for what other games wrote to the file, and tries again to write what the disk has refused.
        _pollTimer ??= Context.Time.CreateTimer(_ => EnqueueIfOpen(() => { }), null, PollInterval, PollInterval);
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
                // A write to the disk costs as much as a hundred small changes, so those of a steady stream are collected for a moment.
                // A stepped frame waits for its answers, so it never gets this far.
                if (streak > 4 && !_closed) Monitor.Wait(_gate, 5);
                while (_waiting.Count == 0)
                {
                    if (_busy) Context.Main.OperationCompleted();
                    _busy = false;
                    if (_closed) return;
                    // While the game is minimised its clock stands still, so refused writes are tried again by the machine's clock.
                    if (!Monitor.Wait(_gate, IsUnsaved ? PollInterval : Timeout.InfiniteTimeSpan)) break;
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
        // Players who never close the game get a copy each day.
        if (_copied != Today) KeepCopy();
    }

    void Save()
    {
        if (_unsaved.Count > 0 || _waitingForDisk.Count > 0) Commit([]);
    }

    /// <summary>Saves these writes together with what is unsaved, all or nothing. Returns what went wrong, or null.</summary>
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
            // Only now: a write that was refused must not show in the tree.
            foreach (var (path, value) in writes) Put(path, value);
            foreach (var done in _waitingForDisk) Answer(done, new(true));
            _waitingForDisk.Clear();
            _unsaved.Clear();
            if (_journal.IsLong) Tidy();
        }
        else
        {
            FaultOf(_journal.Rollback);
            if (_unsaved.Count > 0 && !IsUnsaved) Context.Report($"Nothing is saved until it can be written: {fault}");
            // Keep each path once, so that the list stops growing however long the disk is full.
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

    /// <summary>Runs a step and returns what went wrong, if anything, so that the player can be told. An exception on this thread would end the game without a word.</summary>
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
            // Go back to the old tree: half a new one is worth less, and only the old one has what is unsaved.
            _journal.Snapshot = before;
            throw;
        }
        foreach (var path in _unsaved) _journal.Tree.Set(path, before.Tree.Find(path));
        foreach (var listener in _listeners) listener.Compare(before.Tree, _journal.Tree);
    }

    void Put(ReadOnlySpan<string> path, JsonNode? value)
    {
        foreach (var listener in _listeners) listener.BeforeWrite(_journal.Tree, path);
        _journal.Tree.Set(path, value);
        foreach (var listener in _listeners) listener.AfterWrite(_journal.Tree);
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
