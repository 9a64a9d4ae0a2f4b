namespace Wardens.Game;

/// <summary>All searches of the scripts, by name.</summary>
public sealed class znFindTargetTable : znSingleton<znFindTargetTable>
{
    readonly Dictionary<string, znFindTargetData> findTargetDataList = new(StringComparer.OrdinalIgnoreCase);

    public void Init()
    {
        findTargetDataList.Clear();
        foreach (var element in znXmlDocument.LoadAll("FindDataList", "FindTarget"))
            if (znFindTargetData.Load(element) is var data && !findTargetDataList.TryAdd(data.name, data)) element.ErrorPrint("the name is taken");
    }

    public void Reset() => Init();

    /// <summary>Case does not matter.</summary>
    public znFindTargetData? GetData(string name)
    {
        if (findTargetDataList.TryGetValue(name, out var data)) return data;
        Log.Error($"FindData [{name}]을 찾을 수 없음");
        return null;
    }

    /// <summary>Forgets the fields on the ground that went with their scene.</summary>
    public void ClearIndicator()
    {
        foreach (var data in findTargetDataList.Values) data.ClearIndicator();
    }
}
