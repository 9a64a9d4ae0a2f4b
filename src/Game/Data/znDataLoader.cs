using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Wardens.Game;

/// <summary>Reads sheets from a binary file or from a text with a line of names, a line of types and a line for each row.</summary>
public sealed class znDataLoader
{
    static readonly Dictionary<string, znDataType> Types = new()
    {
        ["none"] = znDataType.None, ["int"] = znDataType.Int, ["long"] = znDataType.Int, ["string"] = znDataType.String, ["float"] = znDataType.Float,
        ["bool"] = znDataType.Bool, ["stringTrans"] = znDataType.StringTrans,
    };

    public string p_iDataVersion { get; private set; } = "";

    public OrderedDictionary<string, znDataSheet> _dataList { get; } = [];

    public znDataSheet? FindSheet(string name) => _dataList.GetValueOrDefault(name);

    /// <summary>Reads all sheets of a binary file; false with the reason in the log when it is broken.</summary>
    public bool LoadBinary(string fileName, byte[]? bytes)
    {
        // Empty input is turned down before the clearing, so the sheets of an earlier load stay.
        if (bytes is not { Length: > 0 })
        {
            Log.Error($"Error LoadBinary : {fileName}");
            return false;
        }
        _dataList.Clear();
        try
        {
            using var reader = new BinaryReader(new MemoryStream(bytes));
            p_iDataVersion = znBinaryStringReader.ReadString(reader, true);
            for (var sheets = reader.ReadInt32(); sheets > 0; sheets--)
            {
                var sheet = new znDataSheet(znBinaryStringReader.ReadString(reader, true));
                // The column is read in full before AddColum drops a repeated name, so the reader
                // still stands at the right place for the next one.
                for (var columns = reader.ReadInt32(); columns > 0; columns--) sheet.AddColum(ReadColumn(reader));
                // Add throws an ArgumentException on a repeated sheet name, and the catch below
                // turns that into a failed load.
                _dataList.Add(sheet._strName, sheet);
            }
            return true;
        }
        catch (Exception broken) when (broken is IOException or ArgumentException)
        {
            // Sheets read before the break remain in _dataList, so callers must go by the result.
            Log.Error($"DataFormat Load Error - {broken.Message}");
            return false;
        }
    }

    /// <summary>Reads one sheet from a text; false with the reason in the log when it is empty or broken.</summary>
    public bool LoadText(string fileName, string text)
    {
        _dataList.Clear();
        var lines = text.Split('\n').Select(line => line.TrimEnd('\r')).Where(line => line.Length > 0).Select(line => line.Split('\t')).ToList();
        // Two lines are enough and give a sheet without rows.
        if (lines is not [var names, var types, .. var rows])
        {
            Log.Error($"Error LoadText : {fileName}");
            return false;
        }
        var columns = names.Zip(types, (name, type) => new znDataColumn(name, GetDataType(type))).ToList();
        var keys = columns.FindIndex(column => column._strName == "Key");
        foreach (var cells in rows)
        {
            // A row without a readable key gets 0; a second one then fails, because TryAdd finds 0
            // taken.
            var key = keys >= 0 && keys < cells.Length && int.TryParse(cells[keys], CultureInfo.InvariantCulture, out var found) ? found : 0;
            // Zip stops at the shorter side, so a short row leaves its last columns without a
            // value for this key.
            foreach (var (column, cell) in columns.Zip(cells))
                if (column._dataType != znDataType.None && !(TryParse(column._dataType, cell, out var value) && column._dataList.TryAdd(key, value)))
                {
                    Log.Error($"Error LoadText : {fileName} - {column._strName} of {key} holds \"{cell}\"");
                    return false;
                }
        }
        var sheet = new znDataSheet(fileName);
        foreach (var column in columns.Where(column => column._dataType != znDataType.None)) sheet.AddColum(column);
        // Added only once every cell has been read, so a failed load leaves no sheet behind.
        _dataList.Add(fileName, sheet);
        return true;
    }

    /// <summary>The sheets as a game-data document; a binary file has no constants.</summary>
    public string ToDocument()
    {
        using var stream = new MemoryStream();
        // The inner block must end before ToArray: disposing the writer flushes its last bytes
        // into the stream.
        using (var json = new Utf8JsonWriter(stream))
        {
            json.WriteStartObject();
            json.WriteString("DataNo", p_iDataVersion);
            json.WriteStartObject("GameData");
            foreach (var sheet in _dataList.Values) sheet.Write(json);
            json.WriteEndObject();
            json.WriteEndObject();
        }
        return Encoding.UTF8.GetString(stream.ToArray());
    }

    static znDataType GetDataType(string typeName)
    {
        // An unknown name leaves type at its default, None, so the column is logged and then left
        // out of the sheet. Case counts, outer blanks do not: " int " is known, "Int" is not.
        if (!Types.TryGetValue(typeName.Trim(), out var type)) Log.Error($"Data Type not Exist! -{typeName}");
        return type;
    }

    static znDataColumn ReadColumn(BinaryReader reader)
    {
        var column = new znDataColumn(znBinaryStringReader.ReadString(reader, true), (znDataType)reader.ReadInt32());
        // Arguments are evaluated from left to right, so the key is read before the value, and
        // both are read even if the key is a repeat, in which case the first value stays. A type
        // without a case takes no bytes for its value.
        for (var cells = reader.ReadInt32(); cells > 0; cells--)
            column._dataList.TryAdd(reader.ReadInt32(), column._dataType switch
            {
                znDataType.Int => reader.ReadInt32(),
                znDataType.String or znDataType.StringTrans => znBinaryStringReader.ReadString(reader, true),
                znDataType.Float => reader.ReadSingle(),
                znDataType.Bool => reader.ReadBoolean(),
                znDataType.Long => reader.ReadInt64(),
                _ => null,
            });
        return column;
    }

    /// <summary>
    /// Texts pass as they are. Numbers are read by the invariant culture, so "1.5" means the same
    /// on every machine.
    /// </summary>
    static bool TryParse(znDataType type, string cell, out object value)
    {
        var good = true;
        value = cell;
        if (type == znDataType.Int) (good, value) = (int.TryParse(cell, CultureInfo.InvariantCulture, out var number), number);
        else if (type == znDataType.Float) (good, value) = (float.TryParse(cell, CultureInfo.InvariantCulture, out var number), number);
        else if (type == znDataType.Bool) (good, value) = (bool.TryParse(cell, out var flag), flag);
        return good;
    }
}

/// <summary>Reads texts that begin with their length.</summary>
public static class znBinaryStringReader
{
    /// <summary>Reads a text of two bytes a letter, or of one.</summary>
    public static string ReadString(BinaryReader reader, bool bUnicode)
    {
        // Multiplying as long avoids an overflow: 1,500,000,000 letters give 3,000,000,000 bytes,
        // not a negative int.
        var size = reader.ReadInt32() * (bUnicode ? 2L : 1);
        // Checked first because ReadBytes returns fewer bytes at the end of a stream instead of
        // throwing. The exception is an IOException, which LoadBinary catches. Length and Position
        // need a stream that can seek.
        if (size < 0 || size > reader.BaseStream.Length - reader.BaseStream.Position)
            throw new EndOfStreamException($"A text of {size} bytes does not fit into the file.");
        return (bUnicode ? Encoding.Unicode : Encoding.ASCII).GetString(reader.ReadBytes((int)size));
    }
}
