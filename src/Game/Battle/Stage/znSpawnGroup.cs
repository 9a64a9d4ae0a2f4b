namespace Wardens.Game;

/// <summary>Places at which foes of one group stand: the nodes below it.</summary>
public sealed class znSpawnGroup : Component
{
    public IReadOnlyList<Node> spawnPointList { get; private set; } = [];

    public int count => spawnPointList.Count;

    public Node GetSpawnPoint(int index)
    {
        if (index < count) return spawnPointList[index];
        Log.Error("SpawnPoint 보다 SpawnData값이 더 많음!");
        return Node.Parent!;
    }

    protected override void Created()
    {
        spawnPointList = [.. Node.Children];
        foreach (var point in spawnPointList) point.Active = false;
    }
}

/// <summary>A place for one foe, who stands in no group.</summary>
public sealed class znSpawnPoint : Component
{
    /// <summary>Key of the foe's row in the table SpawnData; 0 for no foe.</summary>
    public int spawnDataKey { get; set; }
}
