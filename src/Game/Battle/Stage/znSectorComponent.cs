/*
 * Fills a battle ground with foes and takes them away again. The group places and the single
 * places are gathered once, on creation. SetData then spawns at both through the callback that
 * znStageManager holds; without that callback nobody appears. Clear removes whoever was recorded
 * in spawnList and must come before the next SetData, which only adds to that list. In between
 * data is set, and by this znStageComponent knows which sectors to clear.
 */
namespace Wardens.Game;

/// <summary>Holds the places of all fighters on a battle ground, and lets the foes of a sector appear there.</summary>
public sealed class znSectorComponent : Component
{
    [Child("Start")] Node _start;
    [Child("Next")] Node _next;

    readonly List<znCharacter> spawnList = [];
    List<znSpawnGroup> spawnPoint = [];
    List<znSpawnPoint> spawnCharacter = [];

    public znDataInfoSector? data { get; private set; }

    /// <summary>Where the player's side begins, and where it would go on.</summary>
    public Node startPoint => _start;
    public Node nextPoint => _next;

    /// <summary>Names the figures of all who will appear.</summary>
    public static void GetPreloadData(znDataInfoSector sector, List<string> names)
    {
        foreach (var spawn in sector.groupList.SelectMany(group => group.dataList))
            if (Need<znDataInfoCharacter>(spawn.characterKey) is { } row) names.Add(row.model);
    }

    public void SetData(znDataInfoSector sector)
    {
        Node.Active = true;
        data = sector;
        SpawnGroupList(sector);
        // A foe at a single place gets no added level, unlike those in groups.
        foreach (var place in spawnCharacter)
            if (place.spawnDataKey != 0 && sector.GetSpawnData(place.spawnDataKey) is { } spawn) Spawn(spawn, place.Node, 0);
    }

    public void Clear()
    {
        foreach (var actor in spawnList)
        {
            if (!actor) continue;
            // The dead were counted when they fell.
            if (!actor.isDead) actor.Dead(false);
            znCharacterManager.Instance.RemoveCharacter(actor, 0);
        }
        spawnList.Clear();
        data = null;
        Node.Active = false;
    }

    protected override void Created()
    {
        // The start place may be a group itself, and foes must not be dealt to it.
        spawnPoint = [.. Node.GetAll<znSpawnGroup>().Where(group => group.Node != startPoint)];
        spawnCharacter = [.. Node.GetAll<znSpawnPoint>()];
    }

    void SpawnGroupList(znDataInfoSector sector)
    {
        var groups = sector.groupList;
        if (spawnPoint.Count != groups.Count) Log.Warning($"{sector.spawnPrefab} has places for {spawnPoint.Count} groups, and {groups.Count} come");
        List<int> order = [.. Enumerable.Range(0, groups.Count)];
        if (sector.GetStage() is { } stage) znGameUtil.SpawnGroupIndexSuffle(stage, order);
        var addLevel = Player.GetStageAddLevel();
        // Place i receives group order[i]: with the order 2, 0, 1 the first place gets group 2.
        // Surplus places or groups are left out.
        for (var i = 0; i < Math.Min(spawnPoint.Count, groups.Count); i++)
        {
            // Counts on through all rows of the group: rows of 2 and 3 foes take points 0 to 1 and
            // 2 to 4.
            var point = 0;
            foreach (var spawn in groups[order[i]].dataList)
                for (var n = 0; n < spawn.count; n++) Spawn(spawn, spawnPoint[i].GetSpawnPoint(point++), addLevel);
        }
    }

    void Spawn(znDataInfoSpawnData spawn, Node place, int addLevel)
    {
        if (znStageManager.Instance.cbSpawnCharacter?.Invoke(spawn, place, addLevel) is not { } actor) return;
        actor.comAI.orderGroup = spawn.spawnGroup;
        if (place.Get<znTriggerCondition>() is { } condition) condition.SetData(actor);
        if (place.Get<znTriggerExecute>() is { } execute) execute.SetData(actor);
        spawnList.Add(actor);
    }
}
