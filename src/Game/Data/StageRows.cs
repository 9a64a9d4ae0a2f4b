namespace Wardens.Game;

public enum znE_STAGE_TYPE
{
    None, MainStage, Contents_Gold, Contents_Exp, Contents_Item, Contents_Warden, Contents_Skill, Contents_Rune, Contents_LavaGolem,
    SubQuest_Kill_Boss, SubQuest_Kill_All, SubQuest_Time, SubQuest_Kill_Object, SubQuest_Kill_Count, Ranking_Damage, Trial_Kill_Boss,
    Contents_InfiniteKill, Ranking_BastionMaster, Contents_Story
}

/// <summary>The stages of one part of the country.</summary>
public sealed class znDataInfoRegion(RowReader r) : znDataInfoBase(r)
{
    public List<znDataInfoStage> stageList { get; } = [];

    public void AddStage(znDataInfoStage stage) => stageList.Add(stage);

    public znDataInfoStage? GetStage(int key) => stageList.Find(stage => stage._key == key);
}

/// <summary>A run of sectors. Each battle is fought on one of them.</summary>
public sealed class znDataInfoStage(RowReader r) : znDataInfoBase(r)
{
    public int region { get; } = r.Key("RegionKey", znDataInfoType.Region);
    public int supplyReward { get; } = r.Key("SupplyReward", znDataInfoType.RewardGroup);
    public int bastionKey { get; } = r.Int("BastionKey");
    public string bg { get; } = r.Picture("Bg");

    /// <summary>The seconds that a battle may take.</summary>
    public int playTime { get; } = r.Int("PlayTime");
    public znE_STAGE_TYPE type { get; } = r.Enum<znE_STAGE_TYPE>("Type", "znE_STAGE_TYPE 파싱 실패 Key [{0}] [{1}]");

    public List<znDataInfoSector> sectorList { get; } = [];

    public int sectorCount => sectorList.Count;

    public bool IsMissionStage => type == znE_STAGE_TYPE.MainStage;
    public bool IsContentsStage =>
        type is >= znE_STAGE_TYPE.Contents_Gold and <= znE_STAGE_TYPE.Contents_LavaGolem or znE_STAGE_TYPE.Contents_InfiniteKill;
    public bool IsSubQuestStage => type is >= znE_STAGE_TYPE.SubQuest_Kill_Boss and <= znE_STAGE_TYPE.SubQuest_Kill_Count;
    public bool IsRankingStage => type == znE_STAGE_TYPE.Ranking_Damage;
    public bool IsTrialStage => type == znE_STAGE_TYPE.Trial_Kill_Boss;
    public bool IsBastionMasterStage => type == znE_STAGE_TYPE.Ranking_BastionMaster;
    public bool IsStoryStage => type == znE_STAGE_TYPE.Contents_Story;

    public void AddSector(znDataInfoSector sector) => sectorList.Add(sector);

    /// <summary>The sector with this number, or none.</summary>
    public znDataInfoSector? GetSector(int index) => sectorList.Find(sector => sector.index == index);

    /// <summary>The number of the next sector, or 0 after the last.</summary>
    public int GetNextSector(int index) => GetSector(index + 1) is null ? 0 : index + 1;

    /// <summary>The name of one of the stage's sectors. Those of the road are named after the region of the map that they lie in; one that lies in none has its own.</summary>
    public string GetName(int index)
    {
        if (!IsMissionStage) return $"{_name} {index}";
        if (index < 2) return znGameText.GetText("GT_TutoBattle_StageName");

        var (name, difficulty, number) = ("", 0, 0);
        foreach (var region in All<znDataInfoWorldMapRegion>())
            if (region.stageDic.Values.FirstOrDefault(stage => stage.startIndex <= index && index <= stage.endIndex) is { } found)
                (name, difficulty, number) = (region._name, found.difficult, index + 1 - found.startIndex);
        return number == 0 ? GetSector(index)?._name ?? "" : $"{znGameText.GetText("GT_Region_Difficult", name, znGameText.GetText($"GT_Difficult_{difficulty}"))} {number}";
    }

    /// <summary>The region of the map in which a lamp of the road stands; none for all other battles.</summary>
    public znDataInfoWorldMapRegion? GetMapRegion(int index) => !IsMissionStage ? null
        : All<znDataInfoWorldMapRegion>().FirstOrDefault(region => region.stageDic.Values.Any(stage => stage.startIndex <= index && index <= stage.endIndex));

    /// <summary>All rewards in the first packages of the stage's supplies, one package for each level. Unused: no stage has supplies.</summary>
    public List<znRewardInfoParam> GetSupplyReward(int level)
    {
        var rewards = new List<znDataInfoReward>();
        Need<znDataInfoRewardGroup>(supplyReward)?.GetRewards(level, rewards);
        return [.. rewards.Select(reward => reward.GetInfoParam())];
    }

    public override bool DoAfterLoad() =>
        Join<znDataInfoRegion>(region, found => found.AddStage(this), "Stage Data[Key:{0}]의 Region DataKey가 비정상!");
}

/// <summary>One battle ground of a stage: its map, its monsters and what it gives.</summary>
public sealed class znDataInfoSector(RowReader r) : znDataInfoBase(r)
{
    /// <summary>The sector's number in its stage.</summary>
    public int index { get; } = r.Int("Index");
    public int stageKey { get; } = r.Key("StageKey", znDataInfoType.Stage);
    public List<int> groupKeyList { get; } = r.Keys("SpawnGroupList", znDataInfoType.SpawnGroup);
    public string mapPrefab { get; } = r.Picture("Map_Prefab");
    public string spawnPrefab { get; } = r.Layout("Spawn_Prefab");
    public float cameraSize { get; } = r.Float("CameraSize");
    public int rewardKey { get; } = r.Key("Reward", znDataInfoType.RewardGroup);
    public int rewardCount { get; } = r.Int("RewardCount");
    public string storyDescKey { get; } = r.TextKey("StoryDescKey");

    /// <summary>The factor of the recommended combat power.</summary>
    public float combatRate { get; } = r.Float("CombatRate") switch { 0 => 1, var rate => rate };
    public znAttributeType attribute { get; } = r.Enum<znAttributeType>("Attribute", "Attribute Error! key{0} {1}");

    public List<znDataInfoSpawnGroup> groupList { get; } = [];

    /// <summary>The lines that open the battle and those that close it.</summary>
    public List<int> dialogList { get; } = [];
    public List<int> endDialogList { get; } = [];

    /// <summary>True when there are no waves, or no monsters in the last one.</summary>
    bool IsEmpty => groupList is [] or [.., { dataList: [] }];

    IEnumerable<znDataInfoSpawnData> Spawns => groupList.SelectMany(group => group.dataList);

    public znDataInfoStage? GetStage() => Need<znDataInfoStage>(stageKey);

    /// <summary>The attribute that a fighter has here: his own, or that of the sector when his own is Count.</summary>
    public znAttributeType AttributeOf(znAttributeType own) => own == znAttributeType.Count ? attribute : own;

    public void AddSpawnGroup(znDataInfoSpawnGroup group) => groupList.Add(group);

    public void AddDialogKey(int key) => dialogList.Add(key);

    public void AddEndDialogKey(int key) => endDialogList.Add(key);

    public znDataInfoSpawnData? GetSpawnData(int key) => Spawns.FirstOrDefault(spawn => spawn._key == key);

    /// <summary>Appends each kind of monster once: the fighters, or with `contents` the special targets of dungeons.</summary>
    public void GetSpawnCharacterKeyList(List<znSpawnCharacter> list, bool contents)
    {
        foreach (var spawn in Spawns)
        {
            if (list.Exists(known => known.key == spawn.characterKey) || TypeOf(spawn) is not { } type || type == znCharacterType.Object)
                continue;
            if (contents ? type >= znCharacterType.Contents_Scarecrow : type < znCharacterType.Contents)
                list.Add(new(spawn.characterKey, spawn.level, spawn.count));
        }
    }

    /// <summary>Appends the monsters by kind and level, and returns the boss, or the last monster when there is no boss.</summary>
    public znSpawnBoss? GetSpawnCharacterKeyListAndBossKey(List<znSpawnCharacter> list, bool contents)
    {
        if (IsEmpty) return null;
        znSpawnBoss? boss = null;
        foreach (var spawn in Spawns.Where(spawn => spawn.count != 0 || spawn.isBoss))
        {
            var same = list.FindIndex(known => known.key == spawn.characterKey && known.level == spawn.level);
            if (same >= 0)
            {
                list[same] = list[same] with { count = list[same].count + spawn.count };
                continue;
            }
            if (TypeOf(spawn) is not (znCharacterType.Object or znCharacterType.Contents_Tree))
                list.Add(new(spawn.characterKey, spawn.level, spawn.count));
            if (spawn.isBoss) boss = new(spawn.characterKey, spawn.level, spawn.count, spawn.attribute);
        }
        return boss ?? (list is [.., var last] ? new(last.key, last.level, last.count, znAttributeType.Count) : null);
    }

    /// <summary>The character of the first boss, or -1.</summary>
    public int GetBossKey() => IsEmpty ? -1 : Spawns.FirstOrDefault(spawn => spawn.isBoss)?.characterKey ?? -1;

    public override bool DoAfterLoad() =>
        Join<znDataInfoStage>(stageKey, stage => stage.AddSector(this), "Sector Data[Key:{0}]의 Stage DataKey가 비정상!")
        && groupKeyList.TrueForAll(key => Join<znDataInfoSpawnGroup>(key, AddSpawnGroup, "Sector Data[Key:{0}]의 SpawnGroupList Data 가 비정상! [{1}]"));

    public override bool DoSubAfterLoad()
    {
        dialogList.Sort();
        endDialogList.Sort();
        return true;
    }

    static znCharacterType? TypeOf(znDataInfoSpawnData spawn) => Need<znDataInfoCharacter>(spawn.characterKey)?.characterType;
}

/// <summary>Monsters of one kind and level, as screens list them.</summary>
public readonly record struct znSpawnCharacter(int key, int level, int count);

/// <summary>The boss of a sector. The attribute Count stands for that of the sector.</summary>
public readonly record struct znSpawnBoss(int key, int level, int count, znAttributeType attribute);
