/*
 * Builds the tree of side quests: groups hold quests, quests hold steps, and a step is tied to one
 * sector of its quest's stage. The links are made in two passes. In DoAfterLoad a quest joins its
 * group; in DoSubAfterLoad a step finds its quest, that quest's stage and the sector, then joins
 * the quest. The step has to wait because a stage gets its sectors in the sectors' own
 * DoAfterLoad.
 */
namespace Wardens.Game;

public enum znE_SUBQUEST_GROUP_TYPE { None, Manual, WardenStory, SubStory_1, SubStory_2, Count }

public enum znSubQuestPlayType { NoCost, Cost }

public enum znSubQuestSubType { SubQuest, EventMission }

public enum znSubQuestConditionType { None, Have_Warden, GuideQuest, BastionClear }

/// <summary>Side quests that are listed together.</summary>
public sealed class znDataInfoSubQuestGroup : znDataInfoBase
{
    public znDataInfoSubQuestGroup(RowReader r) : base(r)
    {
        type = r.Enum<znE_SUBQUEST_GROUP_TYPE>("Type", null, 0, nameof(type));
        playType = r.Enum<znSubQuestPlayType>("PlayType", null, 0, nameof(playType));
        subType = r.Enum<znSubQuestSubType>("SubType", null, 0, nameof(subType));
        // The ticket columns are read for a Cost group, or for any group while IsListing is set,
        // so playType must be read first. Otherwise costType keeps its zero value and the three
        // numbers stay 0.
        if (playType == znSubQuestPlayType.Cost || r.IsListing)
        {
            costType = r.Enum<znE_GOODS_TYPE>("CostType", null, 0, nameof(costType));
            dayCount = r.Int("DayCount", 0, nameof(dayCount));
            maxCount = r.Int("MaxCount", 0, nameof(maxCount));
            costValue = r.Int("CostValue", 0, nameof(costValue));
        }
        // One Term takes both dates; startTime, endTime and returns all read from it.
        _term = new(r, r.Start("StartTime", nameof(startTime)), r.End("EndTime", nameof(endTime)));
        uiPrefabName = r.Layout("UIPrefabName", nameof(uiPrefabName));
        desc = r.TextKey("Desc", nameof(desc));
        icon = r.Picture("Icon", nameof(icon));
    }

    readonly Term _term;

    public znE_SUBQUEST_GROUP_TYPE type { get; }
    public znSubQuestPlayType playType { get; }
    public znSubQuestSubType subType { get; }

    /// <summary>The tickets, for a group that costs some: their kind, how many each play takes and each day brings, and the most that the player can hold.</summary>
    public znE_GOODS_TYPE costType { get; }
    public int costValue { get; }
    public int dayCount { get; }
    public int maxCount { get; }
    public DateTime startTime => _term.Start;
    public DateTime endTime => _term.End;
    public int returns => _term.Returns;
    public string uiPrefabName { get; }
    public string desc { get; }
    public string icon { get; }

    /// <summary>
    /// Filled by the quests' DoAfterLoad, in the order in which they join. GetContents goes by
    /// place in this list, not by the quest's index column.
    /// </summary>
    public List<znDataInfoSubQuest> subQuestList { get; } = [];

    public int subQuestCount => subQuestList.Count;

    public void AddSubQuest(znDataInfoSubQuest quest) => subQuestList.Add(quest);

    /// <summary>The quest at a position in the list; null past the end.</summary>
    public znDataInfoSubQuest? GetContents(int position) => position < subQuestList.Count ? subQuestList[position] : null;

    /// <summary>
    /// Searches by row key and gives null when the quest is not in this group.
    /// </summary>
    public znDataInfoSubQuest? GetContentsByKey(int key) => subQuestList.Find(quest => quest._key == key);

    public string GetDesc() => znGameText.GetText(desc);
}

/// <summary>A side quest: one stage in steps of rising difficulty.</summary>
public sealed class znDataInfoSubQuest(RowReader r) : znDataInfoBase(r)
{
    public string subTitle { get; } = r.TextKey("SubTitle");
    public int groupKey { get; } = r.Key("GroupKey", znDataInfoType.SubQuestGroup);
    public int index { get; } = r.Int("Index");
    /// <summary>
    /// Only the key is kept; the steps resolve it when they look for their sectors.
    /// </summary>
    public int stage { get; } = r.Key("Stage", znDataInfoType.Stage);
    public string uiAtlas { get; } = r.Text("UIAtlas");
    public string bg { get; } = r.Picture("UIBG");
    public string desc { get; } = r.TextKey("Desc");
    public string subDesc { get; } = r.TextKey("SubDesc");

    /// <summary>The reward for clearing all steps.</summary>
    public int finalRewardKey { get; } = r.Key("FinalRewardKey", znDataInfoType.Reward);
    public znSubQuestConditionType conditionType { get; } =
        r.Enum<znSubQuestConditionType>("ConditionType", "SubQuest Condition Type Check~");
    public int conditionValue { get; } = r.Int("ConditionValue");

    /// <summary>The value that the text of a locked quest names.</summary>
    public int viewOepnValue { get; } = r.Int("ViewOepnValue");

    /// <summary>
    /// Null until DoAfterLoad has found the group, so type and playType, which read through it,
    /// must not be used earlier.
    /// </summary>
    public znDataInfoSubQuestGroup group { get; private set; } = null!;
    public List<znDataInfoSubQuestStage> stageList { get; } = [];

    public znE_SUBQUEST_GROUP_TYPE type => group.type;
    public znSubQuestPlayType playType => group.playType;
    /// <summary>
    /// Counts the steps that found their sector, since a step joins only after that; it is 0 before
    /// DoSubAfterLoad has run.
    /// </summary>
    public int stageCount => stageList.Count;

    public void AddStage(znDataInfoSubQuestStage step) => stageList.Add(step);

    /// <summary>The step with this number, or none.</summary>
    public znDataInfoSubQuestStage? GetContents(int index) => stageList.Find(step => step.index == index);

    public string GetDesc() => znGameText.GetText(desc);

    public string GetSubDesc() => znGameText.GetText(subDesc);

    /// <summary>
    /// Sets the back reference and joins the group's list in one callback, so the two links are
    /// made together.
    /// </summary>
    public override bool DoAfterLoad() =>
        Join<znDataInfoSubQuestGroup>(groupKey, found => (group = found).AddSubQuest(this), "SubQuest Group key Check Key : {0}");
}

/// <summary>One step of a side quest, fought on one sector of its stage.</summary>
public sealed class znDataInfoSubQuestStage(RowReader r) : znDataInfoBase(r)
{
    public int subQuestKey { get; } = r.Key("SubQuestKey", znDataInfoType.SubQuest);
    /// <summary>
    /// Serves twice: as the step's number within the quest and as the number of the sector in the
    /// stage. Step 3 of a quest on stage 20 is fought on the sector of stage 20 whose index is 3.
    /// </summary>
    public int index { get; } = r.Int("Index");

    /// <summary>The key of the sector.</summary>
    public int sector { get; private set; }

    public override bool DoSubAfterLoad()
    {
        if (Need<znDataInfoSubQuest>(subQuestKey) is not { } quest)
            return Fail("SubQuestStage [{0}]: there is no SubQuest [{1}]", subQuestKey);
        if (Need<znDataInfoStage>(quest.stage) is not { } stage)
            return Fail("SubQuestStage [{0}]: the stage of SubQuest [{1}] does not exist", subQuestKey);
        if (stage.GetSector(index) is not { } found) return Fail("SubQuestStage [{0}]: its stage has no sector {1}", index);
        // Keeps the sector's row key, not its number, which counts only within one stage.
        sector = found._key;
        // Comes last, so a step that failed a lookup above never appears in the quest's list.
        quest.AddStage(this);
        return true;
    }
}
