using System.Text.Json;

namespace Wardens.Game;

/// <summary>Holds the game data: a table for each kind, the constants and the other lists. A document that fails to load leaves what was
/// there.</summary>
public sealed class znDataInfoManager : znSingleton<znDataInfoManager>
{
    OrderedDictionary<int, znDataInfoBase>[] _data_list = NewTables();
    znGlobalConstData _constants = new(RowReader.Empty);
    znOtherDataTable _lists = new();

    public string _data_version { get; private set; } = "";

    /// <summary>True once a document has been loaded.</summary>
    public bool _loaded { get; private set; }

    public static znGlobalConstData otherData => Instance._constants;

    public static znOtherDataTable otherDataList => Instance._lists;

    public static string GetDataFileName() => "GameData_Client";

    /// <summary>Loads a game-data document; false when it is broken, with the reason in the log.</summary>
    public bool LoadData(string json)
    {
        try
        {
            using var document = JsonDocument.Parse(json);
            return LoadData(document.RootElement);
        }
        catch (JsonException broken)
        {
            Log.Error($"The game data is no valid JSON: {broken.Message}");
            return false;
        }
    }

    /// <summary>The row that <see cref="Join"/> is working on, which messages in the log are about.</summary>
    internal (znDataInfoType Table, int Key)? Joining { get; private set; }

    /// <summary>Loads the binary form of the game data, which has no constants.</summary>
    public bool LoadData(byte[] sheets)
    {
        var loader = new znDataLoader();
        return loader.LoadBinary(GetDataFileName(), sheets) && LoadData(loader.ToDocument());
    }

    public bool LoadData(JsonElement data)
    {
        var before = (_data_list, _data_version, _loaded, _constants, _lists);
        var good = false;
        try
        {
            Clear();
            return _loaded = good = Read(data);
        }
        finally
        {
            if (!good) (_data_list, _data_version, _loaded, _constants, _lists) = before;
        }
    }

    /// <summary>Looks all names up again, for another language.</summary>
    public void LoadGameDataText()
    {
        foreach (var table in _data_list)
            foreach (var row in table.Values)
                row.Load_Trans();
    }

    /// <summary>The row with this key, or none; a miss is logged when asked for.</summary>
    public T? GetDataInfo<T>(int iKey, znDataInfoType dataType, bool bError = false) where T : znDataInfoBase
    {
        if (_data_list[(int)dataType].TryGetValue(iKey, out var row)) return (T)row;
        if (bError) Log.Error($"Not Find data type({dataType}) key({iKey})");
        return null;
    }

    /// <summary>The row of class T with this key, or none; the kind is needed where several tables share the class.</summary>
    public static T? Find<T>(int key, znDataInfoType? kind = null) where T : znDataInfoBase => Instance.GetDataInfo<T>(key, kind ?? RowClass<T>.Kind);

    /// <summary>The same for a row that must be there: a miss is logged.</summary>
    public static T? Need<T>(int key, znDataInfoType? kind = null) where T : znDataInfoBase => Instance.GetDataInfo<T>(key, kind ?? RowClass<T>.Kind, true);

    /// <summary>All rows of class T in the order of their table; the kind is needed where several tables share the class.</summary>
    public static IEnumerable<T> All<T>(znDataInfoType? kind = null) where T : znDataInfoBase => Instance.GetDatas(kind ?? RowClass<T>.Kind).Values.Cast<T>();

    /// <summary>The first row with this display name, or none.</summary>
    public T? GetDataInfoByName<T>(string name, znDataInfoType dataType) where T : znDataInfoBase
    {
        foreach (var row in _data_list[(int)dataType].Values)
            if (row._name == name) return (T)row;
        return null;
    }

    /// <summary>A new list of the rows in the order of their table.</summary>
    public List<znDataInfoBase> GetDataList(znDataInfoType type) => [.. _data_list[(int)type].Values];

    public OrderedDictionary<int, znDataInfoBase> GetDatas(znDataInfoType type) => _data_list[(int)type];

    public int GetDataCount(znDataInfoType type) => _data_list[(int)type].Count;

    public string GetDataName(int key, znDataInfoType type) => GetDataInfo<znDataInfoBase>(key, type, true)?.GetName() ?? "";

    static OrderedDictionary<int, znDataInfoBase>[] NewTables() =>
        [.. Enumerable.Range(0, (int)znDataInfoType.Count).Select(_ => new OrderedDictionary<int, znDataInfoBase>())];

    void Clear()
    {
        _data_list = NewTables();
        _constants = new(RowReader.Empty);
        _lists = new();
        _loaded = false;
    }

    bool Read(JsonElement data)
    {
        _data_version = Member(data, "DataNo").ToString();
        Log.Info($"Data Version - {_data_version}");

        var reader = new RowReader();
        var sheets = Member(data, "GameData");
        for (var kind = znDataInfoType.Character; kind < znDataInfoType.Count; kind++)
            if (!_LoadDataInfo(Member(sheets, kind.ToString()), kind, reader)) return false;

        if (!Join(row => row.DoAfterLoad())) return false;

        reader.Open(nameof(znGlobalConstData), Member(data, "OtherDataOne"));
        _constants = new(reader);
        if (reader.Failed) return false;
        _lists.Load(Member(data, "OtherDataList"));

        return Join(row => row.DoSubAfterLoad());
    }

    /// <summary>Lets all rows find those that belong to them.</summary>
    internal bool Join(Predicate<znDataInfoBase> find)
    {
        var good = true;
        for (var table = znDataInfoType.Character; good && table < znDataInfoType.Count; table++)
            foreach (var row in _data_list[(int)table].Values)
            {
                Joining = (table, row._key);
                if (!(good = find(row))) break;
            }
        Joining = null;
        return good;
    }

    bool _LoadDataInfo(JsonElement sheet, znDataInfoType kind, RowReader reader)
    {
        if (sheet.ValueKind == JsonValueKind.Undefined)
        {
            Log.Error($"Error SheetName data! : {kind}");
            return false;
        }
        var table = _data_list[(int)kind];
        if (sheet.ValueKind == JsonValueKind.Array) table.EnsureCapacity(sheet.GetArrayLength());
        foreach (var columns in Rows(sheet))
        {
            reader.Open(kind, columns);
            if (RowClass.Make(kind, reader) is not { } row)
            {
                Log.Error($"Error CreateInfoBase : {kind}");
                return false;
            }
            if (reader.Failed) return false;
            if (table.TryAdd(row._key, row)) continue;
            Log.Error($"duplicate : type ( {kind} ) key ( {row._key} )");
            return false;
        }
        return true;
    }

    internal static JsonElement Member(JsonElement parent, string name) =>
        parent.ValueKind == JsonValueKind.Object && parent.TryGetProperty(name, out var member) ? member : default;

    /// <summary>The rows of a table, which is an array or an object with a member for each row.</summary>
    internal static IEnumerable<JsonElement> Rows(JsonElement sheet) => sheet.ValueKind switch
    {
        JsonValueKind.Array => sheet.EnumerateArray(),
        JsonValueKind.Object => sheet.EnumerateObject().Select(member => member.Value),
        _ => [],
    };
}
