namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Reports what the player has done to all quests that count it, wherever they stand.</summary>
    public void UpdateQuest(znE_QUEST_TYPE type, string subType, string subType2, double value)
    {
        var code = znGameUtil.GetQuestTypeCode(type, subType, subType2);
        foreach (var group in db_quest.questTypeInfos)
            foreach (var quest in group.infoList)
                if (Counts(quest)) db_quest.Save(quest);
        foreach (var group in db_portrait.portraitInfo.infoList)
            foreach (var portrait in group.list)
                if (Counts(portrait.questInfo)) db_portrait.Save(portrait);
        foreach (var info in db_account.eventInfo.eventList)
            if (info.CheckQuestUpdate(this, code, value)) db_account.SaveEventInfo(info);
        foreach (var info in db_account.eventInfo.eventList_2)
            if (info.CheckQuestUpdate(this, code, value)) db_account.SaveEventInfo(info);
        foreach (var quest in db_commonPass.questList)
            if (Counts(quest)) db_commonPass.Save(quest);
        if (Counts(db_account.guideQuest)) db_account.SaveQuest();

        bool Counts(znQuestInfoParam_Server quest)
        {
            if (quest.typeCode != code) return false;
            quest.SetValue(this, value);
            return true;
        }
    }

    /// <summary>Begins the quests of a list anew.</summary>
    public void QuestResetProcess(znE_QUEST_GROUP_TYPE type)
    {
        if (db_quest.GetGroup(type) is not { } group)
        {
            Log.Error($"There is no list of quests {type} to reset");
            return;
        }
        foreach (var quest in group.infoList) quest.Clear();
        db_quest.Save(group);
    }
}
