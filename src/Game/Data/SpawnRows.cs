namespace Wardens.Game;

/// <summary>Monsters that come together.</summary>
public sealed class znDataInfoSpawnGroup(RowReader r) : znDataInfoBase(r)
{
    public List<znDataInfoSpawnData> dataList { get; } = [];

    public void AddSpawnData(znDataInfoSpawnData spawn) => dataList.Add(spawn);
}

/// <summary>One or more monsters of one kind.</summary>
public sealed class znDataInfoSpawnData(RowReader r) : znDataInfoBase(r)
{
    public int spawnGroup { get; } = r.Key("SpawnGroup", znDataInfoType.SpawnGroup);
    public int characterKey { get; } = r.Key("CharacterKey", znDataInfoType.Character);
    public int level { get; } = r.Int("Level");
    public int count { get; } = r.Int("Count");
    public bool isBoss { get; } = r.Bool("IsBoss");

    /// <summary>How many skills they use, and at which level.</summary>
    public int skillCount { get; } = r.Int("SkillCount");
    public int skillLevel { get; } = r.Int("SkillLevel");

    /// <summary>Without one of their own (Count) they take that of the sector.</summary>
    public znAttributeType attribute { get; } = r.Enum("Attribute", znAttributeType.Count, "Attribute Error! key{0} {1}");

    public override bool DoAfterLoad() =>
        Join<znDataInfoSpawnGroup>(spawnGroup, group => group.AddSpawnData(this), "Spawn Data[Key:{0}]의 SpawnGroup DataKey가 비정상!");
}
