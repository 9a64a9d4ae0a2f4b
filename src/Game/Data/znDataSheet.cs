using System.Text.Json;

namespace Wardens.Game;

/// <summary>What the cells of a column hold; the numbers are those of the binary file. StringTrans is the key of a game text.</summary>
public enum znDataType { None, Int, String, Float, Bool, StringTrans, Long }

/// <summary>A column of a sheet: a value for each row key.</summary>
public sealed record znDataColumn(string _strName, znDataType _dataType)
{
    public OrderedDictionary<int, object?> _dataList { get; } = [];
}

/// <summary>A table in memory whose columns know their types. A cursor walks over the rows, which are those of the first column.</summary>
public sealed class znDataSheet(string name)
{
    List<int> _key_list = [];
    int _iDataIndex = -1;

    public string _strName { get; } = name;
    public OrderedDictionary<string, znDataColumn> _columList { get; } = [];
    public int p_iDataKey { get; set; }

    public void AddColum(znDataColumn column) => _columList.TryAdd(column._strName, column);

    public void Begin()
    {
        _key_list = _columList.Values.FirstOrDefault()?._dataList.Keys.ToList() ?? [];
        _iDataIndex = 0;
    }

    public bool Next()
    {
        if (_iDataIndex < 0 || _iDataIndex >= _key_list.Count) return false;
        p_iDataKey = _key_list[_iDataIndex++];
        return true;
    }

    /// <summary>Reads a cell of the current row. bTrans says whether the column should hold text keys; error asks for a line in the log
    /// when there is no such column.</summary>
    public bool GetData<T>(string columnName, out T? value, bool bTrans, bool error)
    {
        value = default;
        if (!_columList.TryGetValue(columnName, out var column)) return !error ? false : Wrong($"Not found Colum Name ( {columnName} )");
        if (bTrans != (column._dataType == znDataType.StringTrans))
            return Wrong($"Colum type is {(bTrans ? "not " : "")}STRINGTRANS type( {columnName} )");
        if (!column._dataList.TryGetValue(p_iDataKey, out var cell))
        {
            if (bTrans && "" is T empty) value = empty;
            return bTrans || Wrong($"Not found data type( {columnName} )");
        }
        if (cell is not T found)
            return Wrong($"Not match datatype {columnName} ({cell?.GetType().Name ?? "nothing"} is no {typeof(T).Name})");
        value = found;
        return true;
    }

    /// <summary>Writes the rows as they stand in a game-data document.</summary>
    public void Write(Utf8JsonWriter json)
    {
        json.WriteStartArray(_strName);
        Begin();
        while (Next())
        {
            json.WriteStartObject();
            foreach (var column in _columList.Values)
                if (column._dataList.TryGetValue(p_iDataKey, out var cell))
                {
                    json.WritePropertyName(column._strName);
                    JsonSerializer.Serialize(json, cell);
                }
            json.WriteEndObject();
        }
        json.WriteEndArray();
    }

    bool Wrong(string message)
    {
        Log.Error($"Error DataSheet({_strName}) : {message}");
        return false;
    }
}
