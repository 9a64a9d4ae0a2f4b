/*
 * Checks what stages, sectors and world map regions work out from the rows that refer to them.
 * Stage builds a stage with two sectors, of which 11 uses spawn groups 1 and 2 and 12 uses none,
 * and adds one character of each of five types. Spawn makes the rows that place those characters
 * in a group. Each Load puts a new set of tables in place, so rows must be fetched again with Row
 * after it.
 */
namespace Wardens.Game.Tests;

public sealed class StageRowTests : GameDataTest
{
    static GameData Stage(params object[] spawns)
    {
        var data = new GameData().With(znDataInfoType.Region, new { Key = 1 })
            .With(znDataInfoType.Stage, new { Key = 1, Name = "GT_Cave", RegionKey = 1, Type = "Contents_Gold" })
            .With(znDataInfoType.Sector, new { Key = 11, Index = 1, StageKey = 1, SpawnGroupList = "1,2", Attribute = "Fire" })
            .With(znDataInfoType.Sector, new { Key = 12, Index = 2, StageKey = 1, Attribute = "Dark", CombatRate = 1.5 })
            .With(znDataInfoType.SpawnGroup, new { Key = 1 }).With(znDataInfoType.SpawnGroup, new { Key = 2 })
            .With(znDataInfoType.CharacterStat, new { Key = 1, BaseStat = 1, LevelStat = 1 }).With(znDataInfoType.Stat, new { Key = 1 });
        // The key stands for the type in the tests below: 1 is the monster, 2 the boss, 3 the
        // tree, 4 the object and 5 the scarecrow.
        foreach (var (key, type) in new[] { (1, "Monster"), (2, "Boss"), (3, "Contents_Tree"), (4, "Object"), (5, "Contents_Scarecrow") })
            data.With(znDataInfoType.Character, new
            {
                Key = key, TeamType = "Enemy", ClassType = "None", Attribute = "None",
                CharacterType = type, TribeType = "None", CharacterStat = 1, Rotation = true,
            });
        return spawns.Aggregate(data, (all, spawn) => all.With(znDataInfoType.SpawnData, spawn));
    }

    static object Spawn(int key, int character, int level = 1, int count = 1, bool boss = false, int group = 1, string attribute = "") =>
        new { Key = key, SpawnGroup = group, CharacterKey = character, Level = level, Count = count, IsBoss = boss, Attribute = attribute };

    [Fact]
    public void A_sector_lists_its_monsters_by_key_and_level_and_its_boss()
    {
        // Spawns 1 and 2 share character and level, so they merge into a count of 5; level 11
        // stays an entry of its own. The object is left out of the list.
        Stage(Spawn(1, 1, 10, 3), Spawn(2, 1, 10, 2), Spawn(3, 1, 11), Spawn(4, 4), Spawn(5, 5), Spawn(6, 2, 12, boss: true, group: 2, attribute: "Water")).Load();
        var (sector, all, fighters, things) = (Row<znDataInfoSector>(11), new List<znSpawnCharacter>(), new List<znSpawnCharacter>(), new List<znSpawnCharacter>());
        // The boss is returned and is also the last entry of the list. Its attribute comes from
        // its spawn (Water), not from the sector (Fire).
        Assert.Equal(new znSpawnBoss(2, 12, 1, znAttributeType.Water), sector.GetSpawnCharacterKeyListAndBossKey(all, false));
        Assert.Equal([new(1, 10, 5), new(1, 11, 1), new(5, 1, 1), new(2, 12, 1)], all);
        sector.GetSpawnCharacterKeyList(fighters, false);
        sector.GetSpawnCharacterKeyList(things, true);
        // Here a character is listed once, whatever its levels, so monster 1 does not appear
        // twice. The flag selects the scarecrow instead of the fighters.
        Assert.Equal([1, 2], fighters.Select(found => found.key));
        Assert.Equal([5], things.Select(found => found.key));
        // A sector without spawn groups has no boss and gives -1. A sector without a CombatRate
        // reads as 1.
        Assert.Equal((2, -1), (sector.GetBossKey(), Row<znDataInfoSector>(12).GetBossKey()));
        Assert.Equal((1f, 1.5f), (sector.combatRate, Row<znDataInfoSector>(12).combatRate));
    }

    [Fact]
    public void The_last_monster_counts_as_the_boss_of_a_sector_without_one()
    {
        Stage(Spawn(1, 1, 3), Spawn(2, 1, 4, group: 2)).Load();
        // No spawn is marked as a boss, so the one in the last group, at level 4, is taken. An
        // empty attribute is returned as Count.
        Assert.Equal(new znSpawnBoss(1, 4, 1, znAttributeType.Count), Row<znDataInfoSector>(11).GetSpawnCharacterKeyListAndBossKey([], false));
        Stage(Spawn(1, 1, 3), Spawn(2, 3, 4, boss: true, group: 2)).Load();
        var list = new List<znSpawnCharacter>();
        // The tree is returned as the boss, yet the list holds just one entry for the two spawns.
        Assert.Equal((3, 1), (Row<znDataInfoSector>(11).GetSpawnCharacterKeyListAndBossKey(list, false)!.Value.key, list.Count));
        Stage(Spawn(1, 1, 3)).Load();
        // With group 2 empty, the one monster of group 1 is not promoted, and the result is null.
        Assert.Null(Row<znDataInfoSector>(11).GetSpawnCharacterKeyListAndBossKey([], false));
    }

    [Fact]
    public void Dungeon_steps_find_their_sector_and_sectors_their_dialogs()
    {
        var data = Stage().With(znDataInfoType.ContentsGroup, new { Key = 1, Type = "Gold", CostType = "Gold" })
            .With(znDataInfoType.Contents, new { Key = 1, GroupKey = 1, Stage = 1 })
            .With(znDataInfoType.ContentsStage, new { Key = 1, ContentsKey = 1, Index = 2 });
        // The keys are added out of order and in two tables, so the list must be merged and sorted
        // to read 501, 502, 503.
        foreach (var key in new[] { 503, 501 })
            data.With(znDataInfoType.DialogStory, new { Key = key, SectorKey = 11, Direction = "Left", Type = "Start" });
        data.With(znDataInfoType.Dialog, new { Key = 502, SectorKey = 11, Direction = "Left", Type = "Start" })
            .With(znDataInfoType.Dialog, new { Key = 504, SectorKey = 11, Direction = "Right", Type = "End" }).Load();
        // The step has Index 2, which leads to the sector of that stage with the same Index, key
        // 12.
        Assert.Equal(12, Row<znDataInfoContents>(1).GetContents(2)!.sector);
        Assert.Equal([501, 502, 503], Row<znDataInfoSector>(11).dialogList);
        Assert.Equal([504], Row<znDataInfoSector>(11).endDialogList);
        // After the last sector the next one is 0.
        Assert.Equal((2, 0), (Row<znDataInfoStage>(1).GetNextSector(1), Row<znDataInfoStage>(1).GetNextSector(2)));
        // The stage has no third sector, so loading reports the step.
        Assert.Contains("Sector index 비정상! ContentsStage Key [2]", data.With(znDataInfoType.ContentsStage, new { Key = 2, ContentsKey = 1, Index = 3 }).Load(out _));
    }

    [Fact]
    public void A_stage_of_the_road_is_named_after_its_region()
    {
        Texts(("GT_Region_Difficult", "{0} ({1})"));
        // Stage 2 has no Name of its own, so its name is made from the region whose range holds
        // the sector index.
        Stage().With(znDataInfoType.Stage, new { Key = 2, RegionKey = 1, Type = "MainStage" })
            .With(znDataInfoType.WorldMapRegion, new { Key = 1, Name = "Lamp Road" }).With(znDataInfoType.WorldMapRegion, new { Key = 2, Name = "Reedmere" })
            .With(znDataInfoType.WorldMapStage, new { Key = 1, Region = 1, Difficult = 1, Start_Index = 2, End_Index = 21 })
            .With(znDataInfoType.WorldMapStage, new { Key = 2, Region = 2, Difficult = 1, Start_Index = 22, End_Index = 41 }).Load();
        var road = Row<znDataInfoStage>(2);
        // Index 1 lies before both ranges and gets the tutorial's name. Numbers start again in
        // each region: 2 is the first of its range, and 24 is 24 - 22 + 1 = 3.
        Assert.Equal(["GT_TutoBattle_StageName", "Lamp Road (GT_Difficult_1) 1", "Reedmere (GT_Difficult_1) 3"], new[] { 1, 2, 24 }.Select(road.GetName));
        Assert.Equal("GT_Cave 7", Row<znDataInfoStage>(1).GetName(7));
        // A region without stages gives the largest int, so it never wins a search for the lowest
        // index.
        Assert.Equal((22, int.MaxValue), (Row<znDataInfoWorldMapRegion>(2).MinSectorIndex(), new znDataInfoWorldMapRegion(RowReader.Empty).MinSectorIndex()));
    }
}
