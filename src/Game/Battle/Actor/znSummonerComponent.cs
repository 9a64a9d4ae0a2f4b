namespace Wardens.Game;

/// <summary>Knows the places for the summons of an actor: the spawn groups below its node.</summary>
public sealed class znSummonerComponent : Component
{
    List<znSpawnGroup> spawnList = [];

    public bool isSpawnPos => spawnList.Count > 0;

    public int spawnPosCount => spawnList.Count;

    public IReadOnlyList<Node>? GetSpawnPos(int index)
    {
        if (index >= 0 && index < spawnList.Count) return spawnList[index].spawnPointList;
        znErrorLog.Print(true, znErrorLog.ERROR_CHARACTER_SPAWN, "Spawn index 비정상");
        return null;
    }

    protected override void Created() => spawnList = [.. Node.GetAll<znSpawnGroup>()];
}
