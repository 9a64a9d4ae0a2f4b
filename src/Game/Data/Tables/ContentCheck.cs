/*
 * Builds the document from the tables, then walks each table file beside its part of the document
 * while the game's own row classes read the rows through a RowReader that calls back here. The
 * callbacks carry no position, so _file, _line, _top, _columns and _row hold the current place and
 * have to be set before a row is read. Links are collected on the way and judged at the end of
 * Read, once the keys of all tables are known. Only when that pass finds nothing is the document
 * loaded for real, with messages to the log becoming faults too.
 */
using System.Text.Json;

namespace Wardens.Game;

/// <summary>A fault in a table: its place, the text found there and what was expected.</summary>
public sealed record ContentFault(string File, int Line, string Column, string Found, string Expected)
{
    public override string ToString() => $"{File}{(Line > 0 ? $":{Line}" : "")}{(Column.Length > 0 ? $" {Column}" : "")}: found \"{Found}\", expected {Expected}";
}

/// <summary>Reads all tables of a folder as the game does and names everything that is wrong with them, also what the game itself would let
/// pass.</summary>
public sealed class ContentCheck : IRowWatcher
{
    readonly string _folder;
    readonly Func<string, bool> _hasText, _hasPicture, _hasLayout;
    /// <summary>
    /// Kept apart because _hasText is replaced by a function that accepts everything when none is
    /// given, so it can't tell Load whether there are texts.
    /// </summary>
    readonly bool _hasTexts;
    readonly List<ContentFault> _faults = [];

    /// <summary>The keys of each table, and in which lines they stand.</summary>
    readonly Dictionary<znDataInfoType, Dictionary<int, int>> _keys = [];

    /// <summary>
    /// Each fault is made in advance, while the position of its cell is still known, and is
    /// reported only if the key turns out to be missing.
    /// </summary>
    readonly List<(znDataInfoType To, int Key, ContentFault Fault)> _links = [];
    readonly HashSet<string> _read = [];

    /// <summary>The links from rows to other rows of the same table.</summary>
    readonly Dictionary<(znDataInfoType Table, string Column, int Key), (int Next, ContentFault Fault)> _steps = [];

    (znDataInfoType Table, int Key) _row = (znDataInfoType.Count, 0);
    string _file = "";
    /// <summary>
    /// The line with the column names, where a missing column is reported; 0 for the constants,
    /// which have no such line to point to.
    /// </summary>
    int _top;
    IReadOnlyCollection<string> _columns = [];
    /// <summary>
    /// Gives the line for a column. Rows ignore the name, since all their cells share a line; the
    /// constants look it up, since there each name has a line of its own.
    /// </summary>
    Func<string, int> _line = _ => 0;

    ContentCheck(string folder, Func<string, bool>? hasText, Func<string, bool>? hasPicture, Func<string, bool>? hasLayout) =>
        (_folder, _hasTexts, _hasText, _hasPicture, _hasLayout) = (folder, hasText is not null, hasText ?? (_ => true), hasPicture ?? (_ => true), hasLayout ?? (_ => true));

    /// <summary>Checks the tables of a folder; game texts, pictures and layouts only if a function for them is given. Tables without faults are loaded when it returns.</summary>
    public static IReadOnlyList<ContentFault> Run(string folder, Func<string, bool>? hasText = null, Func<string, bool>? hasPicture = null, Func<string, bool>? hasLayout = null)
    {
        var check = new ContentCheck(folder, hasText, hasPicture, hasLayout);
        // Built before the log handler is set, so an exception here leaves no handler behind; from
        // then on the finally block removes it.
        var document = GameDataBuilder.Build(folder);
        Log.Forget();
        Log.FaultHandler = check.AddFaultFromLog;
        try
        {
            using (var json = JsonDocument.Parse(document)) check.Read(json.RootElement);
            if (check._faults.Count == 0) check.Load(document);
        }
        finally { Log.FaultHandler = null; }
        return check._faults;
    }

    void IRowWatcher.Read(Column column, string text)
    {
        // Noted before the test for empty text, so that a column counts as read whatever it holds.
        _read.Add(column.FullName);
        if (text.Length == 0) return;
        if (column.TargetTable is { } to)
        {
            var keys = new List<int>();
            if (!Cells.IntList(text, keys) && column.ValueKind == "keys") Add(column, text);
            // Keys of 0 or less mean no link and are not looked up.
            _links.AddRange(keys.Where(key => key > 0).Select(key => (to, key, Fault(column.FullName, $"{key}", $"a key of {to}"))));
            // Only a cell with exactly one key makes a step, since a chain can be followed in one
            // direction only. While lists and constants are read, _row.Table is Count, which no
            // target table equals, so they add no steps.
            if (to == _row.Table && keys is [var next]) _steps[(to, column.FullName, _row.Key)] = (next, Fault(column.FullName, text, "a row that does not lead back to this one"));
        }
        else if (column.ValueKind == "text key" && !_hasText(text)) Add(column.FullName, text, "the key of a game text");
        else if (column.ValueKind == "picture" && !_hasPicture(text)) Add(column.FullName, text, "the name of a picture, a figure or a place");
        else if (column.ValueKind == "layout" && !_hasLayout(text)) Add(column.FullName, text, "the name of a layout");
    }

    void IRowWatcher.Wrong(Column column, string text) => Add(column, text);

    void IRowWatcher.Refused(string message) => Add("", "", $"a row that loads: {message}");

    void Read(JsonElement document)
    {
        CheckFiles();
        var (sheets, lists) = (document.GetProperty("GameData"), document.GetProperty("OtherDataList"));
        for (var kind = znDataInfoType.Character; kind < znDataInfoType.Count; kind++)
        {
            var keys = _keys[kind] = [];
            var sheet = sheets.GetProperty(kind.ToString());
            foreach (var reader in Rows(GameDataBuilder.FileOf(kind), TableColumns.Of(kind), sheet, (reader, row) => reader.Open(kind, row)))
            {
                // The first row keeps its line in the dictionary; the fault goes to the later one,
                // which is the row now open.
                if (!keys.TryAdd(reader.RowKey, _line("Key"))) Add("Key", $"{reader.RowKey}", "a key that no other row has");
                // Has to stand between opening the row and making its object: the key is known
                // only after the first, and the second triggers the callbacks that use _row.
                _row = (kind, reader.RowKey);
                if (RowClass.Make(kind, reader) is znDataInfoBuff buff && !BuffSentence.ByType.ContainsKey(buff.type))
                    Add("BuffType", $"{buff.type}", "a kind that BuffSentence.ByType tells");
            }
        }
        _row = (znDataInfoType.Count, 0);
        _faults.AddRange(_steps.Where(step => IsCircular(step.Key)).Select(step => step.Value.Fault));
        new znOtherDataTable().Load(new ListReader(list => Rows(GameDataBuilder.FileOf(list), TableColumns.Of(list),
            lists.GetProperty(list.ToString()), (reader, row) => reader.Open(list.ToString(), row))));
        ReadConstants(document.GetProperty("OtherDataOne"));
        // Comes last because lists and constants add links as well, and a row may point to a table
        // that is read after its own.
        _faults.AddRange(_links.Where(link => !_keys[link.To].ContainsKey(link.Key)).Select(link => link.Fault));
    }

    /// <summary>True when a chain of rows leads back to its start. Code that follows it, such as combining all items, would never end.</summary>
    bool IsCircular((znDataInfoType Table, string Column, int Key) start)
    {
        // With 1 → 2 → 1 the walk from 1 stops when 1 comes up again, and is true. With 3 → 1 → 2
        // → 1 the walk from 3 also stops at 1, which is not 3, so only rows within the ring are
        // reported. A chain that ends stops at a row without a step.
        var (at, seen) = (start, new HashSet<int>());
        while (seen.Add(at.Key) && _steps.TryGetValue(at, out var step)) at.Key = step.Next;
        return at.Key == start.Key;
    }

    void CheckFiles()
    {
        // The last enum value is skipped, as it only marks the end. Names of lists include their
        // subfolder, to match the relative paths below.
        var known = Enum.GetNames<znDataInfoType>().SkipLast(1).Select(name => $"{name}.tsv").Append(GameDataBuilder.ConstantsFile)
            .Concat(Enum.GetValues<znOtherDataType>().SkipLast(1).Select(GameDataBuilder.FileOf)).ToHashSet();
        foreach (var path in Directory.EnumerateFiles(_folder, "*", SearchOption.AllDirectories).Select(path => Path.GetRelativePath(_folder, path)))
            if (!known.Contains(path)) _faults.Add(new(path, 0, "", path, "the name of a table"));
    }

    /// <summary>Opens one row after another, and reports the columns that no row reads.</summary>
    IEnumerable<RowReader> Rows(string name, IReadOnlyList<Column> columns, JsonElement rows, Action<RowReader, JsonElement> open)
    {
        // A missing file yields no rows and no fault, just as the builder writes an empty array
        // for it.
        if (TableFile.Read(Path.Combine(_folder, name)) is not { } file) yield break;
        (_file, _top) = (name, file.Line);
        _line = _ => file.Line;
        // Uses the names of the document, since the readers report columns by those and not by the
        // field names that list files may use.
        _columns = [.. file.Columns.Select(column => GameDataBuilder.NameOf(column, columns))];
        foreach (var column in _columns)
            if (!column.StartsWith('#') && !columns.Any(known => Matches(known, column)))
                Add(column, column, $"one of {string.Join(", ", columns.Select(known => known.Name).Distinct())}");
        foreach (var twice in _columns.GroupBy(column => column).Where(group => group.Count() > 1))
            Add(twice.Key, twice.Key, "a column that stands there once");

        var reader = new RowReader(this);
        // Pairs by position. This holds because the builder writes one object for each row of the
        // file, in the same order, even for a row whose cells are all notes.
        foreach (var ((line, cells), row) in file.Rows.Zip(rows.EnumerateArray()))
        {
            _line = _ => line;
            if (cells.Length > file.Columns.Length)
                Add("", string.Join(' ', cells[file.Columns.Length..]), "nothing behind the last column");
            _read.Clear();
            open(reader, row);
            // The caller reads the row while this method is paused. The check below runs only when
            // the next row is asked for, so a caller has to go through to the end.
            yield return reader;
            // The document holds filled cells only, so an empty cell is never called superfluous.
            // Unknown columns are passed over, having been named once above.
            foreach (var cell in row.EnumerateObject())
                if (!_read.Contains(cell.Name) && columns.Any(known => Matches(known, cell.Name)))
                    Add(cell.Name, cell.Value.ToString(), "nothing, for this row does not read it");
        }
    }

    void ReadConstants(JsonElement constants)
    {
        if (TableFile.Read(Path.Combine(_folder, GameDataBuilder.ConstantsFile)) is not { } file) return;
        (_file, _top) = (file.Name, 0);
        _columns = [.. file.Rows.Select(row => row.Cells[0])];
        // For a name without a line, Find returns a default tuple, so the line is 0 and is left
        // out of the message.
        _line = name => file.Rows.Find(row => row.Cells[0] == name).Line;
        var known = TableColumns.Constants().Where(column => column.Name != "Key").Select(column => column.Name).ToList();
        foreach (var name in _columns.Except(known)) Add(name, name, "the name of a constant");
        foreach (var name in known.Except(_columns)) Add(name, "", "a line for this constant");

        var reader = new RowReader(this);
        reader.Open("", constants);
        // The object is dropped; making it has the reader report every constant that the game
        // reads.
        _ = new znGlobalConstData(reader);
    }

    /// <summary>Loads the document for real, to find faults that only show when the rows are joined.</summary>
    void Load(string document)
    {
        var manager = znDataInfoManager.Instance;
        // The descriptions are thrown away as well. What counts are the messages that looking up
        // their texts sends to AddFaultFromLog.
        if (manager.LoadData(document) && _hasTexts)
            manager.Join(row =>
            {
                (row as znDataInfoBuff)?.GetDesc(1, []);
                return true;
            });
    }

    /// <summary>Turns a message for the game's log into a fault of the row that it is about.</summary>
    void AddFaultFromLog(string text)
    {
        // While rows are joined, the message belongs to the joined row, whose line _keys still
        // knows. Otherwise the position left by reading stays.
        if (znDataInfoManager.Instance.Joining is var (table, key)) (_file, _line) = (GameDataBuilder.FileOf(table), _ => _keys[table][key]);
        // Only buffs look up texts meanwhile. Their kind decides the key.
        if (text.StartsWith(znGameText.Missing, StringComparison.Ordinal)) Add("BuffType", text[znGameText.Missing.Length..], "the key of a game text");
        else Add("", text, "a load without a word");
    }

    static bool Matches(Column known, string name)
    {
        // For a numbered column such as `Rate{0}`, `Rate12` matches and `Rate` or `RateX` does
        // not. Its name must contain a brace, or the slice below throws.
        if (known.Number == 0) return known.Name == name;
        var before = known.Name.IndexOf('{');
        return name.StartsWith(known.Name[..before], StringComparison.Ordinal) && int.TryParse(name.AsSpan(before), out _);
    }

    /// <summary>A wrong cell. A column that is missing altogether is named once, not for each row.</summary>
    void Add(Column column, string found)
    {
        if (_columns.Contains(column.FullName)) Add(column.FullName, found, column.Expected);
        else if (!_faults.Exists(fault => fault.File == _file && fault.Line == _top && fault.Column == column.FullName))
            _faults.Add(new(_file, _top, column.FullName, "", $"this column, with {column.Expected}"));
    }

    void Add(string column, string found, string expected) => _faults.Add(Fault(column, found, expected));

    /// <summary>
    /// Takes the position at the moment of the call, so faults that are kept for later must be made
    /// while their row is current.
    /// </summary>
    ContentFault Fault(string column, string found, string expected) => new(_file, _line(column), column, found, expected);
}
