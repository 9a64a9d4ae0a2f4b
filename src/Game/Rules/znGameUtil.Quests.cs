/*
 * Finds the data table and row behind a quest, and works out the ceiling of an achievement's
 * count. GetQuestData asks GetQuestDataType for the table and looks up the row only when the quest
 * has a key and the table is a real one. GetQuestEnd stands apart from both: it takes a row that
 * is already loaded and multiplies or adds table sizes and the limits in otherData.
 */
namespace Wardens.Game;

public static partial class znGameUtil
{
    /// <summary>The table of the quests of a list; Count for none.</summary>
    public static znDataInfoType GetQuestDataType(znE_QUEST_GROUP_TYPE type)
    {
        // A new quest group needs a case here, or its quests have no row. GetQuestData tests for
        // key 0 first, so an empty record never gets this far and logs nothing.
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
                // Count fails the "< Count" test in GetQuestData, which then returns null instead
                // of looking in a wrong table.
                znErrorLog.Print(false, znErrorLog.ERROR_QUEST_TYPE, $"znE_QUEST_GROUP_TYPE type 비정상 {type}");
                return znDataInfoType.Count;
        }
    }

    /// <summary>The row of a quest. An empty record has none, such as that of an event without a quest of its own.</summary>
    public static znDataInfoQuest? GetQuestData(znQuestInfoParam quest) => quest.key != 0 && GetQuestDataType(quest.groupType) is < znDataInfoType.Count and var type
        ? Need<znDataInfoQuest>(quest.key, type) : null;

    /// <summary>The highest value that the count of an achievement can reach; null when it has no end.</summary>
    public static int? GetQuestEnd(znDataInfoQuest row)
    {
        // These four counts are taken on each call, even for a row that ends in null, because the
        // last sum, Get_Collection, needs them all.
        var (wardens, skills) = (znDB_WardenLeader.Rows.Count(), All<znDataInfoPlayerSkill>().Count());
        var (items, weapons) = (znDB_Item.Chains().Count(), All<znDataInfoSpecialWeapon>().Count());
        // With 10 skills and a top level of 100, TotalSkillLevel ends at 1000. A stage that is not
        // found gives null, the same as no end, while a SubQuest row whose subType2 matches no
        // type gives 0.
        return (row.type, row.subType) switch
        {
            (znE_QUEST_TYPE.StageClear, _) => Find<znDataInfoStage>(otherData.battleStageKey)?.sectorCount,
            (znE_QUEST_TYPE.Character, "TotalLevel") => otherData.playerMaxLevel,
            (znE_QUEST_TYPE.Character, "TotalSkillLevel") => skills * otherData.playerSkillMaxLevel,
            (znE_QUEST_TYPE.Character, "TotalSkillReinforce") => skills * otherData.playerSkillMaxReinforce,
            (znE_QUEST_TYPE.Leader, "TotalLevel") => wardens * otherData.leaderMaxLevel,
            (znE_QUEST_TYPE.Leader, "TotalGrade") => wardens * otherData.leaderMaxReinforce,
            (znE_QUEST_TYPE.Item, "TypeTotalLevel") => items * otherData.itemMaxLevel,
            (znE_QUEST_TYPE.SpecialWeapon, "TypeCount") => weapons,
            (znE_QUEST_TYPE.Artifact, "TotalLevel") => All<znDataInfoArtifact>().Count() * otherData.artifactMaxLevel,
            (znE_QUEST_TYPE.SubQuest, "ClearCount") => All<znDataInfoSubQuest>().Where(quest => $"{quest.type}" == row.subType2).Sum(quest => quest.stageCount),
            (znE_QUEST_TYPE.Library, "Get_Relation") => All<znDataInfoRelation>().Sum(relation => relation.collectBuff.Count),
            (znE_QUEST_TYPE.ETC, "Get_Collection") => wardens + skills + items + weapons,
            _ => null,
        };
    }
}
