namespace Wardens.Game;

/// <summary>The dungeons.</summary>
public enum znE_CONTENTS_TYPE { Gold, Exp, Item, Skill, Rune, LavaGolem, InfiniteKill, Count, None }

/// <summary>How often something can be entered, at what price and during which time.</summary>
public abstract class znContentsLimitData(RowReader r) : znDataInfoBase(r)
{
    public int dayCount { get; } = r.Int("DayCount");
    public int maxCount { get; } = r.Int("MaxCount");

    /// <summary>Further entries a day for watching an advertisement.</summary>
    public int adCount { get; } = r.Int("DayAdCount");
    public int index { get; } = r.Int("Index");
    public znE_GOODS_TYPE costType { get; } = r.Enum<znE_GOODS_TYPE>("CostType", "znE_GOODS_TYPE parsing error {2} / key[{0}] / {1}");
    public float costValue { get; } = r.Float("CostValue");
    public int rewardKey { get; } = r.Key("RewardKey", znDataInfoType.RewardGroup);
    public DateTime startTime { get; } = r.Start("StartTime");
    public DateTime endTime { get; } = r.End("EndTime");
    public bool isEvent { get; } = r.Bool("IsEvent");

    /// <summary>The first reward of one roll, or none.</summary>
    public znDataInfoReward? GetReward() => rewardKey == 0 ? null : Need<znDataInfoRewardGroup>(rewardKey)?.GetReward();
}

/// <summary>A kind of dungeon with its floors.</summary>
public sealed class znDataInfoContentsGroup(RowReader r) : znContentsLimitData(r)
{
    public znE_CONTENTS_TYPE type { get; } = r.Enum<znE_CONTENTS_TYPE>("Type", "znE_CONTENTS_TYPE parsing error key[{0}]");
    public string bgName { get; } = r.Picture("UIBG");
    public List<znDataInfoContents> contentsList { get; } = [];

    public void AddContents(znDataInfoContents contents) => contentsList.Add(contents);

    /// <summary>The dungeon at a position in the list; null past the end.</summary>
    public znDataInfoContents? GetContents(int position) => position < contentsList.Count ? contentsList[position] : null;
}

/// <summary>A dungeon: a stage played in steps.</summary>
public sealed class znDataInfoContents(RowReader r) : znDataInfoBase(r)
{
    public int groupKey { get; } = r.Key("GroupKey", znDataInfoType.ContentsGroup);
    public int index { get; } = r.Int("Index");
    public int stage { get; } = r.Key("Stage", znDataInfoType.Stage);
    public string bg { get; } = r.Picture("UIBG");
    public string desc { get; } = r.TextKey("Desc");
    public string subTitle { get; } = r.TextKey("SubTitle");

    public znDataInfoContentsGroup group { get; private set; } = null!;
    public List<znDataInfoContentsStage> stageList { get; } = [];

    public znE_CONTENTS_TYPE type => group.type;
    public int stageCount => stageList.Count;

    public void AddStage(znDataInfoContentsStage step) => stageList.Add(step);

    /// <summary>The step with this number, or none.</summary>
    public znDataInfoContentsStage? GetContents(int index) => stageList.Find(step => step.index == index);

    public override bool DoAfterLoad() =>
        Join<znDataInfoContentsGroup>(groupKey, found => (group = found).AddContents(this), "Contents [{0}]의 ContentsGroup[{1}] 데이터가 비정상!");
}

/// <summary>One step of a dungeon, fought on one sector of its stage.</summary>
public sealed class znDataInfoContentsStage(RowReader r) : znDataInfoBase(r)
{
    public int contentsKey { get; } = r.Key("ContentsKey", znDataInfoType.Contents);
    public int index { get; } = r.Int("Index");
    public int firstClearRewardKey { get; } = r.Key("FirstClearReward", znDataInfoType.RewardGroup);

    /// <summary>The key of the sector.</summary>
    public int sector { get; private set; }

    public override bool DoSubAfterLoad()
    {
        if (Need<znDataInfoContents>(contentsKey) is not { } contents)
            return Fail("znDataInfoContents Data is Not Exist! ContentsStage Key [{0}]");
        if (Need<znDataInfoStage>(contents.stage) is not { } stage)
            return Fail("znDataInfoStage Data is Not Exist! Contents Key [{1}]", contentsKey);
        if (stage.GetSector(index) is not { } found) return Fail("Sector index 비정상! ContentsStage Key [{0}]");
        sector = found._key;
        contents.AddStage(this);
        return true;
    }
}

/// <summary>The screens that can explain themselves.</summary>
public enum znE_CONTENTS_HELP_TYPE
{
    None, Shop, RuneLab, Inventory, Garrison, Castellan, Request, Dungeon, DungeonRune, DungeonGrowth, WorldMap, SubQuest, MemberTraining,
    MainCharacter, Leader, BattleDeck, LeaderDetail, Library, AdventureBook, RelationBook, Collect, Ranking, BastionMaster
}

/// <summary>The explanation of a screen.</summary>
public sealed class znDataInfoContentsHelpGroup(RowReader r) : znDataInfoBase(r)
{
    public znE_CONTENTS_HELP_TYPE type { get; } = r.EnumOr("ContentsType", znE_CONTENTS_HELP_TYPE.None);
    public bool isShow { get; } = r.Bool("IsShow");
    public string prefab { get; } = r.Layout("Prefab");

    public static znDataInfoContentsHelpGroup? GetGroupData(znE_CONTENTS_HELP_TYPE type) =>
        All<znDataInfoContentsHelpGroup>().FirstOrDefault(row => row.type == type);
}

/// <summary>The rewards of the first clears, one for each step.</summary>
public sealed class znDataInfoClearRewardGroup(RowReader r) : znDataInfoBase(r)
{
    public List<znDataInfoClearReward> dataList { get; } = [];

    /// <summary>Adds a reward, unless its step already has one.</summary>
    public void AddReward(znDataInfoClearReward reward)
    {
        if (GetReward(reward.index) is null) dataList.Add(reward);
    }

    public znDataInfoClearReward? GetReward(int step) => dataList.Find(reward => reward.index == step);
}

/// <summary>The reward of the first clear of a step.</summary>
public sealed class znDataInfoClearReward(RowReader r) : znDataInfoBase(r)
{
    public int reward { get; } = r.Key("Reward", znDataInfoType.Reward);
    public int groupKey { get; } = r.Key("GroupKey", znDataInfoType.ClearRewardGroup);
    public int index { get; } = r.Int("Index");

    public override bool DoAfterLoad() =>
        Join<znDataInfoClearRewardGroup>(groupKey, group => group.AddReward(this), "Data 해당 znDataInfoClearRewardGroup 없음! key {0} Package {1}");
}
