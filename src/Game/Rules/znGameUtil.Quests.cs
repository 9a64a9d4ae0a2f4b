namespace Wardens.Game;

public static partial class znGameUtil
{
    /// <summary>The table of the quests of a list; Count for none.</summary>
    public static znDataInfoType GetQuestDataType(znE_QUEST_GROUP_TYPE type)
    {
        switch (type)
        {
            case znE_QUEST_GROUP_TYPE.Daily: return znDataInfoType.DailyQuest;
            case znE_QUEST_GROUP_TYPE.Week: return znDataInfoType.WeekQuest;
            case znE_QUEST_GROUP_TYPE.Achieve: return znDataInfoType.Achieve;
            case znE_QUEST_GROUP_TYPE.Pass_Daily: return znDataInfoType.PassDailyQuest;
            case znE_QUEST_GROUP_TYPE.Pass_Weekly: return znDataInfoType.PassWeeklyQuest;
            case znE_QUEST_GROUP_TYPE.Pass_Achieve: return znDataInfoType.PassAchieveQuest;
            case znE_QUEST_GROUP_TYPE.Guide: return znDataInfoType.GuideQuest;
            case znE_QUEST_GROUP_TYPE.Portrait: return znDataInfoType.PortraitQuest;
            case znE_QUEST_GROUP_TYPE.Repeat: return znDataInfoType.RepeatQuest;
            case znE_QUEST_GROUP_TYPE.Event: return znDataInfoType.EventQuest;
            case znE_QUEST_GROUP_TYPE.CommonPass: return znDataInfoType.CommonPassQuest;
            case znE_QUEST_GROUP_TYPE.Trial: return znDataInfoType.TrialQuest;
            default:
                znErrorLog.Print(false, znErrorLog.ERROR_QUEST_TYPE, $"znE_QUEST_GROUP_TYPE type 비정상 {type}");
                return znDataInfoType.Count;
        }
    }

    /// <summary>The row of a quest. An empty record has none, such as that of an event without a quest of its own.</summary>
    public static znDataInfoQuest? GetQuestData(znQuestInfoParam quest) => quest.key != 0 && GetQuestDataType(quest.groupType) is < znDataInfoType.Count and var type
        ? Need<znDataInfoQuest>(quest.key, type) : null;
}
