using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json;

namespace Wardens.Game;

/// <summary>A column as a row reads it: its name in the table, the field that it fills, what it holds, the table that it points to or the
/// enumeration that it names.</summary>
public readonly record struct Column(string Name, int Number, string Field, string ValueKind, znDataInfoType? TargetTable = null, Type? EnumType = null,
    bool IsRequired = false)
{
    /// <summary>What may stand in the column.</summary>
    public string Expected =>
        EnumType is not null ? $"one of {string.Join(", ", EnumType.GetEnumNames())}" : TargetTable is { } to ? $"{ValueKind} of {to}" : ValueKind;

    /// <summary>The name with its number filled in, for numbered columns ("Rate{0}").</summary>
    public string FullName => Number == 0 ? Name : Name.Replace("{0}", Number.ToString(CultureInfo.InvariantCulture));
}

/// <summary>Watches a reader and receives its errors. This is how the content check and the overview of the tables learn which columns each row reads.</summary>
public interface IRowWatcher
{
    void Read(Column column, string text);

    /// <summary>The column holds something else than it should.</summary>
    void Wrong(Column column, string text);

    void Refused(string message);
}

/// <summary>Reads the columns of one table row after another. A column that is missing or empty gives 0, false or the empty text; a wrong
/// one fails the row.</summary>
public sealed class RowReader(IRowWatcher? watcher = null)
{
    readonly HashSet<string> _listed = [];
    readonly string?[] _texts = new string?[4096];
    JsonProperty[] _cells = new JsonProperty[64];
    string _owner = "";
    int _count, _last;

    /// <summary>A row without columns, none of which is reported as missing.</summary>
    public static RowReader Empty => new() { IsListing = true };

    public int RowKey { get; private set; }

    /// <summary>The table that the row stands in; the constants and the small lists have none.</summary>
    public znDataInfoType? Kind { get; private set; }

    public bool Failed { get; private set; }

    /// <summary>True while columns are listed without a row. A row then has to read all its columns, even those that depend on others.</summary>
    public bool IsListing { get; private set; }

    /// <summary>What the row is called in messages.</summary>
    string Owner => Kind is { } kind ? RowClass.FindType(kind)!.Name : _owner;

    public void Open(znDataInfoType kind, JsonElement row) => Open(kind, "", row);

    public void Open(string owner, JsonElement row) => Open(null, owner, row);

    /// <summary>Opens a row that does not exist, so that the watcher learns which columns its class reads.</summary>
    public void List(znDataInfoType? kind)
    {
        Open(kind, "", default);
        _listed.Clear();
        IsListing = true;
    }

    /// <summary>True when the row has the column. While listing, true only the first time.</summary>
    public bool Has(string column, int number = 0) => IsListing ? _listed.Add(column) : Find(new(column, number, "", ""), out _);

    public int Int(string column, int number = 0, [CallerMemberName] string field = "") =>
        Int(new Column(column, number, field, "whole number"));

    /// <summary>The key of a row of another table; 0 when there is none.</summary>
    public int Key(string column, znDataInfoType? to, int number = 0, [CallerMemberName] string field = "") =>
        Int(new Column(column, number, field, "key", to));

    /// <summary>Keys separated by commas. An item that is no number ends the list; with leaveOut it is skipped.</summary>
    public List<int> Keys(string column, znDataInfoType to, bool leaveOut = false, [CallerMemberName] string field = "")
    {
        var keys = new List<int>();
        Cells.IntList(KeyText(column, to, field), keys, leaveOut);
        return keys;
    }

    /// <summary>The text of a cell with keys separated by commas.</summary>
    public string KeyText(string column, znDataInfoType to, [CallerMemberName] string field = "") =>
        Text(new Column(column, 0, field, "keys", to));

    /// <summary>The keys of several numbered columns, without those that are 0.</summary>
    public List<int> Keys(string column, znDataInfoType to, int count, [CallerMemberName] string field = "")
    {
        var keys = new List<int>();
        for (var n = 1; n <= count; n++)
            if (Key(column, to, n, field) is > 0 and var key) keys.Add(key);
        return keys;
    }

    public float Float(string column, int number = 0, [CallerMemberName] string field = "") =>
        (float)Number(new Column(column, number, field, "number"));

    /// <summary>The values of numbered columns, as far as there are any.</summary>
    public List<float> Floats(string column, [CallerMemberName] string field = "")
    {
        var values = new List<float>();
        for (var n = 1; Has(column, n); n++) values.Add(Float(column, n, field));
        return values;
    }

    public bool Bool(string column, [CallerMemberName] string field = "")
    {
        var asked = new Column(column, 0, field, "true or false");
        var text = Text(asked);
        if (bool.TryParse(text, out var value) || text is "" or "0") return value;
        if (text != "1") Wrong(asked, text);
        return true;
    }

    public string Text(string column, int number = 0, [CallerMemberName] string field = "") =>
        Text(new Column(column, number, field, "text"));

    /// <summary>The key of a game text.</summary>
    public string TextKey(string column, [CallerMemberName] string field = "") => Text(new Column(column, 0, field, "text key"));

    /// <summary>The name of a picture, a figure or a place.</summary>
    public string Picture(string column, [CallerMemberName] string field = "") => Text(new Column(column, 0, field, "picture"));

    /// <summary>The name of a layout.</summary>
    public string Layout(string column, [CallerMemberName] string field = "") => Text(new Column(column, 0, field, "layout"));

    /// <summary>A member of an enumeration by its name. See <see cref="Fail"/> for the message.</summary>
    public T Enum<T>(string column, string? message = null, int code = 0, [CallerMemberName] string field = "") where T : struct, Enum
    {
        var asked = new Column(column, 0, field, "name", null, typeof(T), true);
        var text = Text(asked);
        if (!Cells.TryEnum<T>(text, out var value)) Wrong(asked, text, message, code);
        return value;
    }

    /// <summary>A member of an enumeration, or the given value for an empty cell.</summary>
    public T Enum<T>(string column, T empty, string? message = null, [CallerMemberName] string field = "") where T : struct, Enum
    {
        var asked = new Column(column, 0, field, "name", null, typeof(T));
        var text = Text(asked);
        if (text.Length == 0) return empty;
        if (!Cells.TryEnum<T>(text, out var value)) Wrong(asked, text, message);
        return value;
    }

    /// <summary>A member of an enumeration, or the given value when the cell names none. The message then reports that; the row still loads.</summary>
    public T EnumOr<T>(string column, T otherwise, string? message = null, int number = 0, [CallerMemberName] string field = "") where T : struct, Enum
    {
        var asked = new Column(column, number, field, "name", null, typeof(T));
        var text = Text(asked);
        if (Cells.TryEnum<T>(text, out var value)) return value;
        if (watcher is null && message is not null) Warn(message, text);
        else if (text.Length > 0) watcher?.Wrong(asked, text);
        return otherwise;
    }

    /// <summary>The moment from which something holds; without a date it has always held.</summary>
    public DateTime Start(string column, [CallerMemberName] string field = "") => DateOr(column, DateTime.MinValue, field);

    /// <summary>The moment until which something holds; without a date it never ends.</summary>
    public DateTime End(string column, [CallerMemberName] string field = "") => DateOr(column, DateTime.MaxValue, field);

    public DateTime DateOr(string column, DateTime otherwise, [CallerMemberName] string field = "")
    {
        var asked = new Column(column, 0, field, "date");
        var text = Text(asked);
        if (Cells.TryDate(text, out var date)) return date;
        if (text.Length > 0) watcher?.Wrong(asked, text);
        return otherwise;
    }

    /// <summary>A date that must be there.</summary>
    public DateTime Date(string column, string? message = null, [CallerMemberName] string field = "")
    {
        var asked = new Column(column, 0, field, "date", IsRequired: true);
        var text = Text(asked);
        if (!Cells.TryDate(text, out var date)) Wrong(asked, text, message);
        return date;
    }

    /// <summary>Fails the row. In the message {0} stands for its key, {1} for the text that is wrong, {2} for its class; with a code, the player sees it too.</summary>
    public void Fail(string message, string text = "", int code = 0)
    {
        if (!Failed) Warn(message, text, code);
        Failed = watcher is null && !IsListing;
    }

    /// <summary>Reports something wrong with the row, which still loads. See <see cref="Fail"/> for the message.</summary>
    public void Warn(string message, string text = "", int code = 0)
    {
        if (IsListing) return;
        if (watcher is null) znDataInfoBase.Report(message, code, RowKey, text, Owner);
        else watcher.Refused(znDataInfoBase.Fill(message, RowKey, text, Owner));
    }

    /// <summary>Tells the content check about a value that loads but is probably a mistake.</summary>
    public void WarnContentCheck(string message)
    {
        if (!IsListing) watcher?.Refused(message);
    }

    void Open(znDataInfoType? kind, string owner, JsonElement row)
    {
        Kind = kind;
        _owner = owner;
        _count = 0;
        _last = -1;
        Failed = IsListing = false;
        if (row.ValueKind == JsonValueKind.Object)
            foreach (var cell in row.EnumerateObject())
            {
                if (_count == _cells.Length) Array.Resize(ref _cells, _count * 2);
                _cells[_count++] = cell;
            }
        RowKey = 0;
        RowKey = Int("Key", 0, "_key");
    }

    void Wrong(in Column column, string text, string? message = null, int code = 0)
    {
        if (watcher is null) Fail(message ?? $"{{2}} {{0}}: {column.FullName} holds \"{{1}}\", expected: {column.Expected}", text, code);
        else if (!IsListing) watcher.Wrong(column, text);
    }

    int Int(in Column column)
    {
        if (watcher is null && Find(column, out var cell) && cell.ValueKind == JsonValueKind.Number && cell.TryGetInt32(out var value))
            return value;
        var number = Number(column);
        if (number is > int.MinValue - 1.0 and < int.MaxValue + 1.0) return (int)number;
        Wrong(column, number.ToString(CultureInfo.InvariantCulture));
        return 0;
    }

    double Number(in Column column)
    {
        if (watcher is null && Find(column, out var cell) && cell.ValueKind == JsonValueKind.Number) return cell.GetDouble();
        var text = Text(column);
        if (!Cells.TryNumber(text, out var number) && text.Length > 0) Wrong(column, text);
        return number;
    }

    string Text(in Column column)
    {
        var text = Find(column, out var cell) ? Take(cell) : "";
        watcher?.Read(column, text);
        return text;
    }

    bool Find(in Column column, out JsonElement cell)
    {
        var name = column.FullName;
        for (var i = 0; i < _count; i++)
        {
            // Columns are mostly read in the order in which they stand.
            if (++_last >= _count) _last = 0;
            if (!Ascii.Equals(JsonMarshal.GetRawUtf8PropertyName(_cells[_last]), name)) continue;
            cell = _cells[_last].Value;
            return true;
        }
        cell = default;
        return false;
    }

    string Take(JsonElement cell)
    {
        var raw = JsonMarshal.GetRawUtf8Value(cell);
        if (cell.ValueKind == JsonValueKind.String) raw = raw[1..^1];
        if (raw.IsEmpty || cell.ValueKind == JsonValueKind.Null) return "";

        // Many rows name the same icon or group: they share one text.
        var hash = raw.Length;
        foreach (var letter in raw[Math.Max(raw.Length - 8, 0)..]) hash = hash * 31 + letter;
        ref var known = ref _texts[hash & (_texts.Length - 1)];
        if (known is not null && Ascii.Equals(raw, known) && !raw.Contains((byte)'\\')) return known;
        return known = cell.ToString();
    }
}
