namespace Wardens.Game;

/// <summary>What a quest counts.</summary>
public enum znE_QUEST_TYPE
{
    Character, Goods, Leader, Item, TimeReward, DungionClear, StageClear, ADViewCount, Spawn, Shop, Rune, Guide, Castle, OpenUI, Library,
    SubQuest, Attendance, Collect, ETC, SpecialWeapon, Trial, Artifact, Event, VIP, Count
}

/// <summary>Something to do for a reward.</summary>
public class znDataInfoQuest(RowReader r) : znDataInfoBase(r)
{
    public znE_QUEST_TYPE type { get; } = r.Enum<znE_QUEST_TYPE>("Type", "Quest Type 비정상 {1}");
    public int index { get; } = r.Int("Index");

    /// <summary>For many types the name of a value of another enumeration.</summary>
    public string subType { get; } = r.Text("SubType1");
    public string subType2 { get; } = r.Text("SubType2");

    /// <summary>The count that completes the quest.</summary>
    public int param1 { get; } = r.Int("Param1");
    public int rewardGroupKey { get; } = r.Key("RewardKey", znDataInfoType.RewardGroup);
    public string moveTooltip { get; } = r.TextKey("MoveTooltip");

    /// <summary>The quest of the same list that follows.</summary>
    public int next { get; } = r.Key("Next", r.Kind);
    public string tutorial { get; } = r.Layout("Tutorial");

    /// <summary>A code for the type and sub types. All reports under the same code count for the quest.</summary>
    public int typeCode => field != 0 ? field : field = znGameUtil.GetQuestTypeCode(type, subType, subType2);

    public bool GetSubType<T>(out T value) where T : struct, Enum =>
        Cells.TryEnum(subType, out value) || Fail($"Key {{0}} {_name} SubType {{1}}", subType);
}

/// <summary>A quest whose goal is drawn anew each time: at least Param1, and less than ParamMax.</summary>
public sealed class znDataInfoRepeatQuest(RowReader r) : znDataInfoQuest(r)
{
    public int paramMax { get; } = r.Int("ParamMax");
    public bool isActive { get; } = r.Bool("Active");
}

/// <summary>A quest of the trial.</summary>
public sealed class znDataInfoTrialQuest(RowReader r) : znDataInfoQuest(r);

/// <summary>A quest that unlocks a portrait or a frame.</summary>
public sealed class znDataInfoPortraitQuest(RowReader r) : znDataInfoQuest(r);

/// <summary>A quest of a pass season.</summary>
public sealed class znDataInfoPassQuest(RowReader r) : znDataInfoQuest(r)
{
    public int seasonKey { get; } = r.Key("PassSeasonKey", znDataInfoType.PassRewardSeason);
}

/// <summary>The quest whose progress a common pass follows.</summary>
public sealed class znDataInfoCommonPassQuest(RowReader r) : znDataInfoQuest(r);

/// <summary>A quest of an event.</summary>
public sealed class znDataInfoEventQuest(RowReader r) : znDataInfoQuest(r)
{
    public int groupKey { get; } = r.Key("GroupKey", znDataInfoType.EventQuestGroup);
    public int point { get; } = r.Int("Point");

    public override bool DoAfterLoad() => groupKey <= 0
        || Join<znDataInfoEventQuestGroup>(groupKey, group => group.AddData(this), $"Key {{0}} {_name} znDataInfoEventQuest GroupKey 비정상!");
}

/// <summary>The quests of one day of an event.</summary>
public sealed class znDataInfoEventQuestGroup(RowReader r) : znDataInfoBase(r)
{
    public List<znDataInfoEventQuest> _dataList { get; } = [];

    public void AddData(znDataInfoEventQuest quest) => _dataList.Add(quest);
}
