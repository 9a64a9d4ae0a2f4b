using System.Globalization;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Json;

namespace Wardens.Game;

/// <summary>A column as a row reads it: its name in the table, the field that it fills, what it holds and the rows that it points to.</summary>
public readonly record struct Column(string Name, int Number, string Field, string Holds, znDataInfoType? To = null, bool Needed = false)
{
    /// <summary>The name of this one of several numbered columns ("Rate{0}").</summary>
    public string FullName => Number == 0 ? Name : Name.Replace("{0}", Number.ToString(CultureInfo.InvariantCulture));
}

/// <summary>Looks over the shoulder of a reader: the content check and the overview of the tables learn the columns this way.</summary>
public interface IRowWatcher
{
    void Read(Column column, string text);
    void Wrong(Column column, string text);
    void Refused(string message);
}

/// <summary>Reads the columns of one table row after another. A column that is missing or empty gives 0, false or the empty text; one that holds something else than it should fails the row.</summary>
public sealed class RowReader(IRowWatcher? watcher = null)
{
    readonly string?[] _texts = new string?[4096];
    JsonProperty[] _cells = new JsonProperty[64];
    string _owner = "";
    int _count, _last;

    /// <summary>A row without any column.</summary>
    public static RowReader Empty => new();

    public int RowKey { get; private set; }

    public bool Failed { get; private set; }

    /// <summary>True while the columns are listed without a row: then read them all, whatever the cells before them say.</summary>
    public bool Listing { get; private set; }

    public void Open(string owner, JsonElement row)
    {
        _owner = owner;
        _count = 0;
        _last = -1;
        foreach (var cell in row.EnumerateObject())
        {
            if (_count == _cells.Length) Array.Resize(ref _cells, _count * 2);
            _cells[_count++] = cell;
        }
        Failed = Listing = false;
        RowKey = 0;
        RowKey = Int("Key", 0, "_key");
    }

    /// <summary>Opens a row that does not exist, to learn from the watcher which columns its class reads.</summary>
    public void List(string owner)
    {
        _owner = owner;
        _count = 0;
        Failed = false;
        Listing = true;
        Int("Key", 0, "_key");
    }

    public bool Has(string column, int number = 0) => Listing ? number < 2 : Find(new(column, number, "", ""), out _);

    public int Int(string column, int number = 0, [CallerMemberName] string field = "") => Int(new(column, number, field, "whole number"));

    /// <summary>The key of a row of another kind; 0 when there is none.</summary>
    public int Key(string column, znDataInfoType to, int number = 0, [CallerMemberName] string field = "") =>
        Int(new(column, number, field, "key", to));

    /// <summary>Keys separated by commas; the list ends before the first item that is no number.</summary>
    public List<int> Keys(string column, znDataInfoType to, [CallerMemberName] string field = "")
    {
        var keys = new List<int>();
        Cells.IntList(Text(new(column, 0, field, "keys", to)), keys);
        return keys;
    }

    public float Float(string column, int number = 0, [CallerMemberName] string field = "") => (float)Number(new(column, number, field, "number"));

    public bool Bool(string column, [CallerMemberName] string field = "")
    {
        var asked = new Column(column, 0, field, "true or false");
        if (!Find(asked, out var cell)) return false;
        if (cell.ValueKind is JsonValueKind.True or JsonValueKind.False) return cell.ValueKind == JsonValueKind.True;
        var text = Take(cell);
        if (bool.TryParse(text, out var value) || text is "" or "0") return value;
        if (text != "1") Wrong(asked, text);
        return text == "1";
    }

    public string Text(string column, int number = 0, [CallerMemberName] string field = "") => Text(new(column, number, field, "text"));

    /// <summary>The key of a game text.</summary>
    public string TextKey(string column, [CallerMemberName] string field = "") => Text(new(column, 0, field, "text key"));

    /// <summary>The name of a picture.</summary>
    public string Picture(string column, [CallerMemberName] string field = "") => Text(new(column, 0, field, "picture"));

    /// <summary>A member of an enumeration by its name. See <see cref="Fail"/> for the message.</summary>
    public T Enum<T>(string column, string? message = null, int code = 0, [CallerMemberName] string field = "") where T : struct, Enum
    {
        var asked = new Column(column, 0, field, Cells.Names<T>(), Needed: true);
        var text = Text(asked);
        if (!Cells.TryEnum<T>(text, out var value)) Wrong(asked, text, message, code);
        return value;
    }

    /// <summary>As <see cref="Enum{T}(string, string?, int, string)"/>, but an empty cell gives a value of its own.</summary>
    public T Enum<T>(string column, T empty, string? message = null, [CallerMemberName] string field = "") where T : struct, Enum
    {
        var asked = new Column(column, 0, field, Cells.Names<T>());
        var text = Text(asked);
        if (text.Length == 0) return empty;
        if (!Cells.TryEnum<T>(text, out var value)) Wrong(asked, text, message);
        return value;
    }

    /// <summary>A member of an enumeration, or a value of its own for everything that names none.</summary>
    public T EnumOr<T>(string column, T otherwise, [CallerMemberName] string field = "") where T : struct, Enum
    {
        var asked = new Column(column, 0, field, Cells.Names<T>());
        var text = Text(asked);
        if (Cells.TryEnum<T>(text, out var value)) return value;
        if (text.Length > 0) watcher?.Wrong(asked, text);
        return otherwise;
    }

    /// <summary>The moment from which something holds; without a date it has always held.</summary>
    public DateTime Start(string column, [CallerMemberName] string field = "") => Date(column, DateTime.MinValue, field);

    /// <summary>The moment until which something holds; without a date it never ends.</summary>
    public DateTime End(string column, [CallerMemberName] string field = "") => Date(column, DateTime.MaxValue, field);

    public DateTime Date(string column, DateTime otherwise, [CallerMemberName] string field = "")
    {
        var asked = new Column(column, 0, field, "date");
        var text = Text(asked);
        if (Cells.TryDate(text, out var date)) return date;
        if (text.Length > 0) watcher?.Wrong(asked, text);
        return otherwise;
    }

    /// <summary>A date that must be there.</summary>
    public DateTime Date(string column, string? message, [CallerMemberName] string field = "")
    {
        var asked = new Column(column, 0, field, "date", Needed: true);
        var text = Text(asked);
        if (!Cells.TryDate(text, out var date)) Wrong(asked, text, message);
        return date;
    }

    /// <summary>Fails the row. In the message {0} stands for its key, {1} for the text that is wrong, {2} for its class; a code reports it to the player as well.</summary>
    public void Fail(string message, string text = "", int code = 0)
    {
        if (Listing) return;
        if (watcher is not null) watcher.Refused(string.Format(CultureInfo.InvariantCulture, message, RowKey, text, _owner));
        else if (!Failed) znDataInfoBase.Report(message, code, RowKey, text, _owner);
        Failed = true;
    }

    void Wrong(Column column, string text, string? message = null, int code = 0)
    {
        if (Listing) return;
        if (watcher is null) Fail(message ?? $"{{2}} {{0}}: {column.FullName} holds \"{{1}}\" in place of a {column.Holds}", text, code);
        else watcher.Wrong(column, text);
        Failed = true;
    }

    int Int(Column column)
    {
        if (watcher is null && Find(column, out var cell) && cell.ValueKind == JsonValueKind.Number && cell.TryGetInt32(out var value)) return value;
        var number = Number(column);
        if (number is > int.MinValue - 1.0 and < int.MaxValue + 1.0) return (int)number;
        Wrong(column, number.ToString(CultureInfo.InvariantCulture));
        return 0;
    }

    double Number(Column column)
    {
        if (watcher is null && Find(column, out var cell) && cell.ValueKind == JsonValueKind.Number) return cell.GetDouble();
        var text = Text(column);
        if (text.Length == 0 || Cells.TryNumber(text, out var number)) return Cells.TryNumber(text, out number) ? number : 0;
        Wrong(column, text);
        return 0;
    }

    string Text(Column column)
    {
        var text = Find(column, out var cell) ? Take(cell) : "";
        watcher?.Read(column, text);
        return text;
    }

    bool Find(Column column, out JsonElement cell)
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
        var hash = new HashCode();
        hash.AddBytes(raw);
        ref var known = ref _texts[hash.ToHashCode() & (_texts.Length - 1)];
        if (known is not null && Ascii.Equals(raw, known) && !raw.Contains((byte)'\\')) return known;
        return known = cell.ToString();
    }
}
