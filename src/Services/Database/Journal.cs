using System.Buffers;
using System.Buffers.Binary;
using System.Globalization;
using System.Numerics;
using System.Text;
using System.Text.Json;
using System.Text.Unicode;
using Microsoft.Data.Sqlite;
using Microsoft.Win32.SafeHandles;

namespace Wardens.Services;

/// <summary>All that a database holds, and how many groups of writes have made it so.</summary>
sealed record Snapshot(JsonNode Tree, long Last)
{
    /// <summary>Reads a copy that was kept; null where there is none or nothing in it can be trusted.</summary>
    public static Snapshot? Read(string path)
    {
        if (!File.Exists(path)) return null;
        // Replaces invalid UTF-8: it is no reason to lose the rest, but would fail when it is read later.
        var text = Encoding.UTF8.GetBytes(File.ReadAllText(path));
        var line = text.AsSpan().IndexOf((byte)'\n');
        try
        {
            return line > 0 && long.TryParse(text.AsSpan(0, line), CultureInfo.InvariantCulture, out var last)
                && JsonNode.Parse(text[line..], JsonNode.Depth) is { } tree ? new(tree, last) : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>Replaces the copy when the new one is safe on disk.</summary>
    /// <param name="path">The copy.</param>
    /// <param name="share">How much space must stay free on the disk, as a multiple of what the copy has grown by.</param>
    public void Write(string path, int share = 0)
    {
        var fresh = path + ".new";
        var text = Encoding.UTF8.GetBytes(string.Create(CultureInfo.InvariantCulture, $"{Last}\n{Tree}"));
        var more = File.Exists(path) ? Math.Max(0, text.Length - new FileInfo(path).Length) : text.Length;
        // The player's folder may have been deleted while the game ran; then this copy is all that is left.
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        try
        {
            using (var file = File.Create(fresh))
            {
                file.Write(text);
                // Tests the free space by writing to it, because what a disk reports is not always true.
                file.Write(new byte[more * share]);
                file.SetLength(text.Length);
                file.Flush(flushToDisk: true);
            }
            File.Move(fresh, path, overwrite: true);
        }
        finally
        {
            File.Delete(fresh);
        }
    }
}

/// <summary>
/// The SQLite file behind the database: one row with a whole tree, and a journal of what was written since, a row for each group of writes.
/// A small change to a large document is a small row; several processes follow each other by the journal's numbers.
/// SQLite does not notice changed bytes, so each text ends with a checksum. It is written in spaces and tabs, which older versions of the game ignore;
/// texts that those have written have none.
/// </summary>
sealed class Journal : IDisposable
{
    const int Version = 1;

    /// <summary>Suffix of a small file that notes how many groups of writes there are, because SQLite silently drops the end of a damaged log.</summary>
    public const string NoteSuffix = ".last";

    readonly SqliteConnection _connection;
    readonly SqliteCommand _begin, _commit, _version, _treeEntry, _newer, _insert;
    readonly ArrayBufferWriter<byte> _group = new(1 << 16);
    readonly SafeFileHandle _note;
    long _seenVersion, _last, _journalSize, _treeSize;

    /// <summary>The journal is folded into the tree when it is this much longer than the tree.</summary>
    long _slack = 1 << 20;

    Journal(SqliteConnection connection, string path)
    {
        _connection = connection;
        _note = File.OpenHandle(path + NoteSuffix, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.ReadWrite);
        (_begin, _commit) = (Command("BEGIN IMMEDIATE"), Command("COMMIT"));
        _version = Command("PRAGMA data_version");
        _treeEntry = Command("SELECT entry FROM tree");
        // Not by "entry": if a wrong bit in the schema makes it an ordinary column, it is empty in each row, and all rows would be skipped.
        _newer = Command("SELECT rowid, writes FROM journal WHERE rowid > $last ORDER BY rowid", "$last");
        _insert = Command("INSERT INTO journal VALUES ($entry, CAST($text AS TEXT))", "$entry", "$text");
    }

    public JsonNode Tree { get; private set; } = JsonNode.NewObject();

    public Snapshot Snapshot
    {
        get => new(Tree, _last);
        set => (Tree, _last) = value;
    }

    /// <summary>Opens the file or makes a new one that starts with the given state.</summary>
    /// <param name="read">Gets what could be read, also when the rest turns out to be damaged.</param>
    /// <exception cref="NotSupportedException">A newer version has written the file, which is left as it is.</exception>
    public static Journal Open(string path, Func<Snapshot> start, ref Snapshot? read)
    {
        for (var tries = 1; ; tries++)
            try
            {
                return OpenOnce(path, start, ref read);
            }
            catch (Exception e) when (tries < 20 && e is IOException or SqliteException { SqliteErrorCode: SQLitePCL.raw.SQLITE_READONLY })
            {
                // A virus scanner or a backup may hold the file for a moment. On Windows a good file is then read-only, and would pass for damaged.
                Thread.Sleep(50);
            }
            catch (Exception e) when (tries < 4 && (DatabaseFile.IsDamage(e) || e is SqliteException { SqliteErrorCode: SQLitePCL.raw.SQLITE_IOERR }))
            {
                // A disk may fail to read a part at first.
                Thread.Sleep(50);
            }
    }

    static Journal OpenOnce(string path, Func<Snapshot> start, ref Snapshot? read)
    {
        var connection = Connect(path);
        Journal? journal = null;
        try
        {
            KeepLog(connection, true);
            // The version stands there twice, so that one wrong bit does not lock a player out.
            if ((long)Ask(connection, "SELECT min(user_version, application_id) FROM pragma_user_version, pragma_application_id")! > Version)
                throw new NotSupportedException(DatabaseFile.NewerVersion);
            // Every commit is flushed to the disk: what was confirmed also survives a power cut.
            Execute(connection, "PRAGMA busy_timeout = 5000; PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL");
            journal = new Journal(connection, path);
            journal._begin.ExecuteNonQuery();
            // Only in a new file: where a table or the tree is missing later, it is damaged.
            if (Ask(connection, "PRAGMA user_version") is 0L)
            {
                Execute(connection, """
                    CREATE TABLE IF NOT EXISTS tree (entry INTEGER NOT NULL, json TEXT NOT NULL);
                    CREATE TABLE IF NOT EXISTS journal (entry INTEGER PRIMARY KEY, writes TEXT NOT NULL);
                    """);
                if (journal._treeEntry.ExecuteScalar() is null) journal.PutTree(start());
            }
            Execute(connection, $"PRAGMA user_version = {Version}; PRAGMA application_id = {Version}");
            try
            {
                journal.Load();
            }
            finally
            {
                // An earlier try may have come further.
                if (journal._treeSize > 0 && !(read?.Last > journal._last)) read = journal.Snapshot;
            }
            if (Ask(connection, "PRAGMA quick_check(1)") is not "ok" and var fault) throw new InvalidDataException($"{fault}");
            if (journal.NotedCount > journal._last) throw new InvalidDataException($"of {journal.NotedCount} changes {journal._last} are left");
            journal._commit.ExecuteNonQuery();
            KeepLog(connection, false);
            return journal;
        }
        catch
        {
            journal?._note.Dispose();
            connection.Dispose();
            throw;
        }
    }

    /// <summary>Whether the log stays as it is when the file is closed: a damaged one may still be of use.</summary>
    static void KeepLog(SqliteConnection connection, bool isKept) =>
        SQLitePCL.raw.sqlite3_db_config(connection.Handle!, SQLitePCL.raw.SQLITE_DBCONFIG_NO_CKPT_ON_CLOSE, isKept ? 1 : 0, out _);

    /// <summary>How many groups of writes there were at least. Written without waiting for the disk, it may say too little, but never too much;
    /// 0 once the file was closed.</summary>
    public long NotedCount
    {
        get
        {
            Span<byte> note = stackalloc byte[sizeof(long)];
            return RandomAccess.Read(_note, note, 0) == note.Length ? BinaryPrimitives.ReadInt64LittleEndian(note) : 0;
        }
        private set
        {
            Span<byte> note = stackalloc byte[sizeof(long)];
            BinaryPrimitives.WriteInt64LittleEndian(note, value);
            try
            {
                RandomAccess.Write(_note, note, 0);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException or ArgumentOutOfRangeException)
            {
                // The old number stays. The writes themselves are safe, and must not be reported as refused.
            }
        }
    }

    /// <summary>Reads the whole file anew.</summary>
    public void Load()
    {
        // A load that fails halfway must not count as up to date, or half a tree would go into the copy.
        _seenVersion = 0;
        var now = (long)_version.ExecuteScalar()!;
        using (var command = Command("SELECT entry, CAST(json AS BLOB) FROM tree"))
        using (var row = command.ExecuteReader())
        {
            row.Read();
            var json = TextOf(row);
            Tree = JsonNode.Parse(json, JsonNode.Depth) ?? throw new JsonException("the tree is empty");
            (_last, _treeSize, _journalSize) = (row.GetInt64(0), json.Length, 0);
        }
        ReadNewer(Tree.Set);
        _seenVersion = now;
    }

    /// <summary>Hands over what other processes wrote. False: they have folded the journal meanwhile, and all must be loaded anew.</summary>
    public bool CatchUp(Write write)
    {
        var now = (long)_version.ExecuteScalar()!;
        if (now == _seenVersion) return true;
        if ((long)_treeEntry.ExecuteScalar()! > _last) return false;
        ReadNewer(write);
        _seenVersion = now;
        return true;
    }

    public delegate void Write(ReadOnlySpan<string> path, JsonNode? value);

    void ReadNewer(Write write)
    {
        _newer.Parameters[0].Value = _last;
        using var rows = _newer.ExecuteReader();
        while (rows.Read())
        {
            // If an older file was put back beside the log of a later evening, some changes are missing in between.
            if (rows.GetInt64(0) != _last + 1) throw new InvalidDataException($"after change {_last} comes {rows.GetInt64(0)}");
            var json = TextOf(rows);
            // Read to the end before anything is applied: a group counts as a whole or not at all.
            var writes = JsonNode.Parse(json, JsonNode.Depth)!.Children
                .Select(item => (Path: item.Value.Find(["0"])!.Children.Select(key => key.Value.AsText()).ToArray(), Value: item.Value.Find(["1"])))
                .ToList();
            foreach (var (path, value) in writes) write(path, value);
            _last = rows.GetInt64(0);
            _journalSize += json.Length;
        }
    }

    /// <summary>The text of a row, which must be as it was written.</summary>
    byte[] TextOf(SqliteDataReader row)
    {
        var (entry, text) = (row.GetInt64(0), row.GetFieldValue<byte[]>(1));
        var end = text.AsSpan().TrimEnd(" \t\r\n"u8).Length;
        var hasSum = end < text.Length;
        IsToBeRewritten |= !hasSum;
        // JSON is parsed only where it is needed, so invalid UTF-8 in a name would fail much later.
        if (hasSum ? !text.AsSpan(end).SequenceEqual(SumOf(entry, text.AsSpan(0, end))) : !Utf8.IsValid(text))
            throw new InvalidDataException($"change {entry} is not as it was written");
        return text;
    }

    /// <summary>The checksum of a text and its number, as a space or a tab for each bit.</summary>
    static byte[] SumOf(long entry, ReadOnlySpan<byte> text)
    {
        var sum = BitOperations.Crc32C(0, (ulong)entry);
        foreach (var one in text) sum = BitOperations.Crc32C(sum, one);
        return Encoding.ASCII.GetBytes($"{sum:b32}".Replace('0', ' ').Replace('1', '\t'));
    }

    static void Put(SqliteCommand command, long entry, ArrayBufferWriter<byte> text)
    {
        text.Write(SumOf(entry, text.WrittenSpan));
        (command.Parameters[0].Value, command.Parameters[1].Value) = (entry, text.WrittenSpan.ToArray());
        command.ExecuteNonQuery();
    }

    /// <summary>Writes the whole tree into one row, and empties the journal.</summary>
    void PutTree(Snapshot all)
    {
        var output = new ArrayBufferWriter<byte>((int)_treeSize + 1024);
        all.Tree.Write(output);
        using var command = Command("DELETE FROM journal; DELETE FROM tree; INSERT INTO tree VALUES ($entry, CAST($text AS TEXT))", "$entry", "$text");
        Put(command, all.Last, output);
        (_treeSize, _journalSize) = (output.WrittenCount, 0);
    }

    /// <summary>Opens a group of writes; other writers wait until it is committed.</summary>
    public void Begin()
    {
        _group.ResetWrittenCount();
        _begin.ExecuteNonQuery();
    }

    public void Add(ReadOnlySpan<string> path, JsonNode? value)
    {
        _group.Write(_group.WrittenCount == 0 ? "[[["u8 : ",[["u8);
        for (var i = 0; i < path.Length; i++)
        {
            if (i > 0) _group.Write(","u8);
            JsonNode.WriteText(_group, path[i]);
        }
        _group.Write("],"u8);
        if (value is null) _group.Write("null"u8);
        else value.Write(_group);
        _group.Write("]"u8);
    }

    public void Commit()
    {
        if (_group.WrittenCount > 0)
        {
            _group.Write("]"u8);
            Put(_insert, _last + 1, _group);
        }
        _commit.ExecuteNonQuery();
        if (_group.WrittenCount == 0) return;
        NotedCount = ++_last;
        _journalSize += _group.WrittenCount;
    }

    public void Rollback()
    {
        // If the commit reached the disk after all, the next look finds it.
        _seenVersion = 0;
        // Some failures end the transaction by themselves.
        if (SQLitePCL.raw.sqlite3_get_autocommit(_connection.Handle!) == 0) Execute(_connection, "ROLLBACK");
    }

    /// <summary>Whether the next save rewrites the whole file, because deleted data can still be read between the rows or a text has no checksum.</summary>
    public bool IsToBeRewritten { get; set; }

    public bool IsLong => IsToBeRewritten || _journalSize > _treeSize + _slack;

    /// <summary>Folds the journal into the tree. Begin and CatchUp come before.</summary>
    public void Fold()
    {
        PutTree(Snapshot);
        _commit.ExecuteNonQuery();
        if (!IsToBeRewritten) return;
        Execute(_connection, "VACUUM; PRAGMA wal_checkpoint(TRUNCATE)");
        IsToBeRewritten = false;
    }

    public void FoldLater() => _slack *= 2;

    public void Dispose()
    {
        _connection.Dispose();
        // Unless the disk is full, closing leaves no log that could be lost. Without the note, a player can put an older file here and go on with that.
        if (!File.Exists(_connection.DataSource + "-wal")) NotedCount = 0;
        _note.Dispose();
    }

    static SqliteConnection Connect(string path)
    {
        // Else each step would wait half a minute for another program that holds the file.
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = path, Pooling = false, DefaultTimeout = 5 }.ToString());
        try
        {
            connection.Open();
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }

    SqliteCommand Command(string text, params ReadOnlySpan<string> parameters)
    {
        var command = _connection.CreateCommand();
        command.CommandText = text;
        foreach (var name in parameters) command.Parameters.Add(new SqliteParameter(name, null));
        return command;
    }

    static void Execute(SqliteConnection connection, string text)
    {
        using var command = connection.CreateCommand();
        command.CommandText = text;
        command.ExecuteNonQuery();
    }

    static object? Ask(SqliteConnection connection, string text)
    {
        using var command = connection.CreateCommand();
        command.CommandText = text;
        return command.ExecuteScalar();
    }
}
