using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wardens.Game.Tests;

/// <summary>Tests that load game data run one after another, since there is one manager.</summary>
[CollectionDefinition(nameof(GameData), DisableParallelization = true)]
public sealed class GameDataTests;

/// <summary>A game-data document with a few rows; all other tables are empty.</summary>
sealed class GameData
{
    readonly JsonObject _sheets = [];
    readonly JsonObject _lists = [];
    readonly JsonObject _constants = [];

    public static znDataInfoManager Manager => znDataInfoManager.Instance;

    public GameData()
    {
        for (var kind = znDataInfoType.Character; kind < znDataInfoType.Count; kind++) _sheets[kind.ToString()] = new JsonArray();
    }

    /// <summary>Adds a row; its columns are the members of an anonymous object.</summary>
    public GameData With(znDataInfoType kind, object row)
    {
        ((JsonArray)_sheets[kind.ToString()]!).Add(Node(row));
        return this;
    }

    public GameData Without(znDataInfoType kind)
    {
        _sheets.Remove(kind.ToString());
        return this;
    }

    public GameData List(string type, params object[] entries)
    {
        _lists[type] = new JsonArray([.. entries.Select(Node)]);
        return this;
    }

    public GameData Constant(string name, object value)
    {
        _constants[name] = Node(value);
        return this;
    }

    public string Text => new JsonObject
    {
        ["DataNo"] = "7", ["GameData"] = _sheets.DeepClone(), ["OtherDataOne"] = _constants.DeepClone(), ["OtherDataList"] = _lists.DeepClone(),
    }.ToJsonString();

    /// <summary>Loads the document, and returns the errors and warnings of the log.</summary>
    public List<string> Load(out bool good)
    {
        var loaded = false;
        var lines = Lines(() => loaded = Manager.LoadData(Text));
        good = loaded;
        return lines;
    }

    /// <summary>Loads a document that must be good.</summary>
    public void Load() => Assert.Equal([], Load(out _));

    /// <summary>The errors and warnings that an action logs.</summary>
    public static List<string> Lines(Action action)
    {
        var lines = new List<string>();
        void Hear(LogLine line)
        {
            if (line.Level != LogLevel.Info) lines.Add(line.Text);
        }
        Log.Written += Hear;
        try { action(); }
        finally { Log.Written -= Hear; }
        return lines;
    }

    static JsonNode? Node(object value) => JsonSerializer.SerializeToNode(value);
}
