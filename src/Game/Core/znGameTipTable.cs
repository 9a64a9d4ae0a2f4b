namespace Wardens.Game;

/// <summary>Groups of short texts, of which one is drawn at a time: hints while loading (group 0), and what a character says in the lobby.</summary>
public sealed class znGameTipTable : znSingleton<znGameTipTable>
{
    const string TIP_LIST = "GameTipList";

    readonly Dictionary<int, List<string>> _dataList = [];

    /// <summary>Which text of a group was drawn last by <see cref="GetRandomTip"/>.</summary>
    readonly Dictionary<int, int> _lastList = [];

    public void Init()
    {
        _dataList.Clear();
        foreach (var group in znXmlDocument.LoadAll(TIP_LIST, "Group"))
        {
            var key = 0;
            group.GetAttr("Key", ref key);
            var tips = new List<string>();
            foreach (var tip in group.GetChilds("GameTip"))
            {
                var text = "";
                if (tip.GetAttr("Key", ref text)) tips.Add(text);
                else tip.ErrorPrint("no Key");
            }
            if (!_dataList.TryAdd(key, tips)) group.ErrorPrint($"{key} GameTip Group 중복!");
        }
    }

    /// <summary>A random text of the group; null when the group does not exist.</summary>
    public string? GetData(int key) => Group(key) switch
    {
        null => null,
        [] => "",
        var tips => znGameText.GetText(tips[DataHost.Now.Random.Next(tips.Count)]),
    };

    /// <summary>A random text of the group, never the same twice in a row unless it is the only one.</summary>
    public string? GetRandomTip(int key)
    {
        if (Group(key) is not { Count: > 0 } tips) return null;
        var dice = DataHost.Now.CosmeticRandom;
        var last = _lastList.TryGetValue(key, out var drawn) ? drawn : dice.Next(tips.Count);
        var next = _lastList[key] = (last + 1 + dice.Next(tips.Count - 1)) % tips.Count;
        return znGameText.GetText(tips[next]);
    }

    /// <summary>The number of a random text of the group, counted from 1.</summary>
    public int Getidx(int key) => Group(key) is { Count: > 0 } tips ? DataHost.Now.CosmeticRandom.Next(tips.Count) + 1 : 1;

    List<string>? Group(int key)
    {
        if (_dataList.TryGetValue(key, out var tips)) return tips;
        Log.Error($"GameTip Data Find Error {key}");
        return null;
    }
}
