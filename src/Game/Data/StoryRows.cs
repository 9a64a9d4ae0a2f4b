/*
 * Holds character stories as a two-level tree: a group carries the character, the cost, the reward
 * and the period, and its stages hang below it. A stage holds just the key of its group, so
 * DoAfterLoad looks the group up and appends the stage to the group's list. FindThisStoryCharacter
 * goes the other way, from a stage up to its group.
 */
namespace Wardens.Game;

/// <summary>The story of a character, told in stages.</summary>
public sealed class znDataInfoStoryGroup(RowReader r) : znDataInfoBase(r)
{
    public int characterKey { get; } = r.Key("CharacterKey", znDataInfoType.Character);
    public int index { get; } = r.Int("Index");
    public znE_GOODS_TYPE costType { get; } = r.Enum<znE_GOODS_TYPE>("CostType", "znE_GOODS_TYPE parsing error key[{0}]");
    public int costValue { get; } = r.Int("CostValue");
    public int rewardKey { get; } = r.Key("RewardKey", znDataInfoType.RewardGroup);
    public string uiBG { get; } = r.Picture("UIBG");
    public DateTime startTime { get; } = r.Start("StartTime");
    public DateTime endTime { get; } = r.End("EndTime");
    public bool isEvent { get; } = r.Bool("IsEvent");

    /// <summary>
    /// Empty until the stages' DoAfterLoad has run. The order is the one in which they join;
    /// nothing here sorts by index.
    /// </summary>
    public List<znDataInfoStoryStage> storyStageList { get; } = [];

    public void AddStoryStage(znDataInfoStoryStage stage) => storyStageList.Add(stage);
}

/// <summary>One stage of a story.</summary>
public sealed class znDataInfoStoryStage(RowReader r) : znDataInfoBase(r)
{
    public int storyGroupKey { get; } = r.Key("StoryGroupKey", znDataInfoType.StoryGroup);
    public int stageKey { get; } = r.Key("StageKey", znDataInfoType.Stage);
    public int index { get; } = r.Int("Index");
    public float recommandCombat { get; } = r.Float("RecommandCombat");
    public int openGrade { get; } = r.Int("OpenGrade");
    public string summary { get; } = r.TextKey("Summary");
    public bool lastStage { get; } = r.Bool("LastStage");
    public int lastStageMileage { get; } = r.Int("LastStageMileage");
    public int lastStageMileageReward { get; } = r.Key("LastStageMileageReward", znDataInfoType.RewardGroup);

    /// <summary>The character whose story the stage belongs to, or 0.</summary>
    public int FindThisStoryCharacter()
    {
        // Looks the group up by key on each call, because the stage keeps no reference to it.
        if (Need<znDataInfoStoryGroup>(storyGroupKey) is { } group) return group.characterKey;
        // The result of Fail is dropped here, since the caller expects a character key and not a
        // load status.
        Fail("FindThisStoryCharacter storyGroupKey not Exist in storyStageData : {0}");
        return 0;
    }

    public override bool DoAfterLoad() =>
        Join<znDataInfoStoryGroup>(storyGroupKey, group => group.AddStoryStage(this), "storyGroupKey not Exist in storyStageData : {0}");
}
