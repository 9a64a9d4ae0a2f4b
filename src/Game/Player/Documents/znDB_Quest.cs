namespace Wardens.Game;

/// <summary>The quest lists that the player works through: daily, weekly, passes, trial and achievements.</summary>
public sealed class znDB_Quest : znDB_GameBase
{
    public List<znQuestGroupInfoParam> questTypeInfos = [];

    /// <summary>The quests must be there when the first things are reported to them.</summary>
    public override void FirstLogin() => LoadPostProcess();

    public override void LoadPostProcess()
    {
        // Screens find a list by its place, so the first ones stand in the order of their types.
        for (var type = znE_QUEST_GROUP_TYPE.Daily; type < znE_QUEST_GROUP_TYPE.Count; type++)
            if (CheckGroupQuest(type) && GetGroup(type) is null) questTypeInfos.Add(new() { type = type });
        foreach (var group in questTypeInfos)
            if (Repair(group)) SaveData1s(nameof(questTypeInfos));
    }

    public override void OnResetDaily() => Begin(znE_QUEST_GROUP_TYPE.Daily, znE_QUEST_GROUP_TYPE.Pass_Daily, znE_QUEST_GROUP_TYPE.Trial);

    public override void OnResetWeekly() => Begin(znE_QUEST_GROUP_TYPE.Week, znE_QUEST_GROUP_TYPE.Pass_Weekly);

    public override void OnResetWeekly2() => OnResetWeekly();

    public znQuestGroupInfoParam? GetGroup(znE_QUEST_GROUP_TYPE type) => questTypeInfos.Find(group => group.type == type);

    public void Save(znQuestGroupInfoParam group) => SaveData1s(nameof(questTypeInfos), group);

    public void Save(znQuestInfoParam_Server quest)
    {
        if (GetGroup(quest.groupType) is { } group) SaveData1s(nameof(questTypeInfos), group, nameof(group.infoList), quest);
        else Log.Error($"db_quest znQuestGroupInfoParam Find Null! {quest.groupType}");
    }

    /// <summary>True for the lists that stand in this document.</summary>
    public static bool CheckGroupQuest(znE_QUEST_GROUP_TYPE type) => type is < znE_QUEST_GROUP_TYPE.Guide or > znE_QUEST_GROUP_TYPE.CommonPass;

    void Begin(params ReadOnlySpan<znE_QUEST_GROUP_TYPE> groups)
    {
        foreach (var group in groups) Server.QuestResetProcess(group);
    }

    /// <summary>Makes sure that each row of a list has exactly one record, and starts the counting of all quests. True when the list has changed.</summary>
    bool Repair(znQuestGroupInfoParam group)
    {
        var count = group.infoList.Count;
        group.infoList = [.. group.infoList.GroupBy(quest => quest.key).Select(same => same.MaxBy(quest => (quest.level, quest.value))!)];
        var isChanged = group.infoList.Count != count;
        isChanged |= Follow(nameof(questTypeInfos), group.infoList, quest => quest.key, All<znDataInfoQuest>(znGameUtil.GetQuestDataType(group.type)), row => row._key, row =>
        {
            var quest = new znQuestInfoParam_Server();
            quest.NewData(group.type, row, Server);
            return quest;
        }, group.type, isKept: group.type is znE_QUEST_GROUP_TYPE.Achieve or znE_QUEST_GROUP_TYPE.Pass_Achieve);
        if (isChanged) group.infoList.Sort((a, b) => a.key.CompareTo(b.key));
        foreach (var quest in group.infoList)
        {
            quest.groupType = group.type;
            quest.CreateProcessor(Server);
        }
        return isChanged;
    }
}
