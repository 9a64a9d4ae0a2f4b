/*
 * Checks the game tables against each other and against the map prefabs, and gives each fault as a
 * line of text. Run chains the checks of regions, sectors and stories. They are lazy: nothing is
 * checked until the result is enumerated, and enumerating it again repeats the work.
 */
namespace Wardens.Game;

/// <summary>Checks what the road and all that lies beside it ask of places and monsters.</summary>
public static class RoadCheck
{
    /// <summary>Returns all faults. The tables must have been read.</summary>
    public static IEnumerable<string> Run() => All<znDataInfoWorldMapRegion>().SelectMany(OfRegion).Concat(All<znDataInfoSector>().SelectMany(OfSector))
        .Concat(All<znDataInfoStoryGroup>().SelectMany(OfStory));

    static IEnumerable<string> OfRegion(znDataInfoWorldMapRegion region)
    {
        // The prefab is built only to count its stage marks and is destroyed before the first
        // fault is returned.
        var node = new Node(region.prefab);
        var place = node.Add<Place>();
        place.Address = region.prefab;
        var marks = place.Spots("stage").Count();
        node.Destroy();
        // Both ends count: lamps 1 to 10 need 10 marks, so 9 marks are a fault (9 >= 9) and 10 are
        // not.
        foreach (var stretch in region.stageDic.Values)
            if (stretch.endIndex - stretch.startIndex >= marks)
                yield return $"WorldMapStage {stretch._key}: {stretch.endIndex + 1 - stretch.startIndex} lamps, but {region.prefab} has {marks} marks";
    }

    static IEnumerable<string> OfSector(znDataInfoSector sector)
    {
        if (sector.groupList.Sum(group => group.dataList.Sum(spawn => spawn.count)) == 0) yield return $"Sector {sector._key}: nobody waits there";
        // The checks below concern mission stages only; other sectors end here.
        if (sector.GetStage() is not { IsMissionStage: true } road) yield break;
        if (Find<znDataInfoOfflineReward>(sector.index) is null) yield return $"OfflineReward: no row for the lamp {sector.index}";
        if (road.GetMapRegion(sector.index) is null) yield return $"WorldMapStage: no row for the lamp {sector.index}";
    }

    static IEnumerable<string> OfStory(znDataInfoStoryGroup story)
    {
        // A character that is missing altogether is reported here too, as null differs from
        // WardenLeader.
        if (Find<znDataInfoCharacter>(story.characterKey)?.characterType != znCharacterType.WardenLeader)
            yield return $"StoryGroup {story._key}: {story.characterKey} is no warden";
        foreach (var stage in story.storyStageList)
            if (Find<znDataInfoStage>(stage.stageKey)?.GetSector(stage.index) is null) yield return $"StoryStage {stage._key}: stage {stage.stageKey} has no sector {stage.index}";
    }
}
