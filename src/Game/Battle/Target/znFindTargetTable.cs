namespace Wardens.Game;

/// <summary>All searches of the scripts, by name.</summary>
public sealed class znFindTargetTable : znSingleton<znFindTargetTable>
{
    readonly Dictionary<string, znFindTargetData> findTargetDataList = new(StringComparer.OrdinalIgnoreCase);

    public void Init()
    {
        findTargetDataList.Clear();
        znXmlDocument.LoadNamed("FindDataList", "FindTarget", node => new(node), findTargetDataList);
    }

    /// <summary>Case does not matter.</summary>
    public znFindTargetData? GetData(string name)
    {
        if (findTargetDataList.TryGetValue(name, out var data)) return data;
        Log.ErrorOnce($"FindData [{name}]을 찾을 수 없음");
        return null;
    }

    /// <summary>The search that an attribute of a script names; none without it, and with a line in the log when there is no such search.</summary>
    public znFindTargetData? GetData(znXmlNode node, string attribute)
    {
        var name = node.Get(attribute);
        if (findTargetDataList.TryGetValue(name, out var data)) return data;
        if (name.Length > 0) node.ErrorPrint($"FindData [{name}]을 찾을 수 없음");
        return null;
    }

    /// <summary>Forgets the fields on the ground that went with their scene.</summary>
    public void ClearIndicator()
    {
        foreach (var data in findTargetDataList.Values) data.ClearIndicator();
    }
}
