namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>The most tiers of an achievement that are paid at once; the rest is paid the next time.</summary>
    const int MostTiers = 100;

    /// <summary>Reports what the player has done to all quests that count it, wherever they stand, and brings their progress to the screens.</summary>
    public void UpdateQuest(znE_QUEST_TYPE type, string subType, string subType2, double value)
    {
        if (!QuestRule.IsName(type, subType)) Log.ErrorOnce($"No quest counts {type} \"{subType}\"");
        var code = znGameUtil.GetQuestTypeCode(type, subType, subType2);
        var quests = db_quest.questTypeInfos.SelectMany(group => group.infoList).Where(Counts).ToList();
        quests.ForEach(db_quest.Save);
        var portraits = db_portrait.portraitInfo.infoList.SelectMany(group => group.list).Where(portrait => Counts(portrait.questInfo)).ToList();
        portraits.ForEach(db_portrait.Save);
        var events = db_account.eventInfo.eventList.FindAll(info => info.CheckQuestUpdate(this, code, value));
        events.ForEach(db_account.SaveEventInfo);
        var dailyEvents = db_account.eventInfo.eventList_2.FindAll(info => info.CheckQuestUpdate(this, code, value));
        dailyEvents.ForEach(db_account.SaveEventInfo);
        var passQuests = db_commonPass.questList.FindAll(Counts);
        passQuests.ForEach(db_commonPass.Save);
        var isGuided = Counts(db_account.guideQuest);
        if (isGuided) db_account.SaveQuest();

        // While the documents are made ready, the player has no quests yet.
        if (!posComplete) return;
        if (isGuided) GuideQuestInfo();
        if (quests.Count > 0) Answer(new znQuestInfoItemPacket.ResponseData { list = [.. quests] });
        if (portraits.Count > 0) PortraitInfoItem(portraits);
        if (events.Count + dailyEvents.Count > 0) EventInfoItem([.. events, .. dailyEvents], false);
        if (passQuests.Count > 0) Answer(new znCommonPassQuestItemsPacket.ResponseData { questList = [.. passQuests] });

        bool Counts(znQuestInfoParam_Server quest)
        {
            if (quest.typeCode != code) return false;
            quest.SetValue(this, value);
            return true;
        }
    }

    /// <summary>True while the guide's current quest asks for this and is not done.</summary>
    bool IsGuidedTo(znE_QUEST_TYPE type, string subType = "") => !db_account.guideQuest.IsComplete()
        && Find<znDataInfoQuest>(db_account.guideQuest.key, znDataInfoType.GuideQuest) is { } row && (row.type, row.subType) == (type, subType);

    /// <summary>Takes a screen's report that it was opened. Screens may report nothing else.</summary>
    public znResultCode ReportQuest(znGuideQuestInfoPacket.RequestData data)
    {
        if (data is not { type: znE_QUEST_TYPE.OpenUI, value: 1 }) return Refuse($"A screen reports {data.type} {data.subType} {data.value}");
        UpdateQuest(data.type, data.subType, data.subType2, data.value);
        return Answer(new znGuideQuestInfoPacket.ResponseData());
    }

    /// <summary>Gives the reward of a quest.</summary>
    public znResultCode QuestReward(znQuestRewardPacket.RequestData data)
    {
        var type = data.param.groupType;
        if (db_quest.GetGroup(type) is not { } group) return Refuse($"There is no list of quests {type}");
        if (group.infoList.Find(quest => quest.key == data.param.key) is not { } quest) return Refuse($"The list {type} has no quest {data.param.key}");
        var rewards = new List<znRewardInfoParam>();
        if (!Claim(quest, rewards)) return Refuse(quest.isGetReward ? "The quest was paid before" : $"Quest {quest.key} is not done: {quest.value} of {quest._destValue}");
        rewards = PayQuests(type, [quest], rewards, znLogReason.I_QuestReward);
        znAnalyticsManager.Instance.EventDataQuestComplete(type, quest.key);
        return Answer(new znQuestRewardPacket.ResponseData { param = quest, rewardList = rewards });
    }

    /// <summary>Gives all rewards that wait in a list of quests.</summary>
    public znResultCode QuestRewardAll(znQuestRewardAllPacket.RequestData data)
    {
        if (db_quest.GetGroup(data.type) is not { } group) return Refuse($"There is no list of quests {data.type}");
        var rewards = new List<znRewardInfoParam>();
        var paid = group.infoList.FindAll(quest =>
        {
            var tiers = 0;
            while (tiers < MostTiers && Claim(quest, rewards)) tiers++;
            return tiers > 0;
        });
        if (paid.Count > 0)
        {
            rewards = PayQuests(data.type, paid, rewards, znLogReason.I_QuestRewardAll);
            znAnalyticsManager.Instance.EventDataQuestComplete(data.type);
        }
        return Answer(new znQuestRewardAllPacket.ResponseData { type = data.type, rewardList = rewards });
    }

    /// <summary>Gives the reward of the guide quest and goes on to the next one; after the last one, repeating quests follow.</summary>
    public znResultCode GuideQuestReward()
    {
        var guide = db_account.guideQuest;
        if (guide.key == 0) return Refuse("There is no guide quest");
        var rewards = new List<znRewardInfoParam>();
        if (!Claim(guide, rewards, isAll: true)) return Refuse($"The guide's quest {guide.key} is not done: {guide.value} of {guide._destValue}");
        rewards = ProcessRewards(rewards, guide.groupType == znE_QUEST_GROUP_TYPE.Repeat ? znLogReason.I_RepeatQuest : znLogReason.I_GuideQuest);
        znAnalyticsManager.Instance.EventDataGameGuideClear(guide.key);

        var answer = new znGuideQuestRewardPacket.ResponseData { param = guide, rewardList = rewards, prevKey = guide.key };
        if (Find<znDataInfoQuest>(guide.next, znDataInfoType.GuideQuest) is { } next)
        {
            guide.NewData(znE_QUEST_GROUP_TYPE.Guide, next, this);
            answer.openThreeDayPass = next.index == otherData.threeDayPassOpenGuide;
        }
        else db_account.GetNewRepeatQuest();
        guide.TutoDone(false);
        if (answer.openThreeDayPass)
        {
            db_account.CreateThreeDayPass();
            answer.threeDayPassInfo = db_account.threeDayPassInfo;
        }
        db_account.SaveQuest();
        UpdateQuest(znE_QUEST_TYPE.Guide, "", "", 1);
        return Answer(answer);
    }

    /// <summary>Notes that the tutorial of the guide quest has been played.</summary>
    public znResultCode GuideTutorialDone()
    {
        if (db_account.guideQuest.key == 0) return Refuse("There is no guide quest");
        db_account.guideQuest.TutoDone(true);
        db_account.SaveQuest();
        return Answer(new znGuideQuestTutorialPacket.ResponseData { tutorialDone = true });
    }

    /// <summary>Notes that the tutorial of a feature has been played.</summary>
    public znResultCode TutorialDone(znTutorialDonePacket.RequestData data)
    {
        var done = db_account.tutoDoneInfo.infoList;
        if (data.type is < 0 or >= znE_CONTENTS_OPEN_TYPE.Count || done.Exists(known => known.type == (int)data.type))
            return Refuse($"There is no tutorial {data.type} to be done");
        done.Add(new() { type = (int)data.type });
        db_account.SaveTutoDoneInfo();
        return Answer(new znTutorialDonePacket.ResponseData { infoList = done });
    }

    /// <summary>Restarts the quests of a list; with a season, only those of its pass.</summary>
    public void QuestResetProcess(znE_QUEST_GROUP_TYPE type, int season = 0)
    {
        if (db_quest.GetGroup(type) is not { } group)
        {
            Log.Error($"There is no list of quests {type} to reset");
            return;
        }
        foreach (var quest in group.infoList)
            if (season == 0 || znGameUtil.GetQuestData(quest) is znDataInfoPassQuest row && row.seasonKey == season) quest.Clear();
        db_quest.Save(group);
    }

    /// <summary>Marks a quest as paid, and adds its reward, if it has one. False when it is not done, was paid before, or its season is over.</summary>
    /// <param name="isAll">Adds all rewards of the group instead of drawing one.</param>
    bool Claim(znQuestInfoParam_Server quest, List<znRewardInfoParam> rewards, bool isAll = false)
    {
        if (quest.isGetReward || !quest.IsComplete() || znGameUtil.GetQuestData(quest) is not { } row) return false;
        if (row is znDataInfoPassQuest { seasonKey: var season } && !db_battlepass.battlePassInfo.infoList.Exists(pass => pass.seasonKey == season)) return false;
        if (row.rewardGroupKey > 0)
            if (isAll) znGameUtil.GetRewardInfoParamFromGroup(row.rewardGroupKey, rewards, true);
            else if (Need<znDataInfoRewardGroup>(row.rewardGroupKey)?.GetReward() is { } reward) rewards.Add(reward.GetInfoParam());
        if (quest.groupType == znE_QUEST_GROUP_TYPE.Achieve) quest.level++;
        else quest.isGetReward = true;
        return true;
    }

    /// <summary>Gives the rewards of finished quests, and reports them to the quests that count finished quests.</summary>
    List<znRewardInfoParam> PayQuests(znE_QUEST_GROUP_TYPE type, List<znQuestInfoParam_Server> paid, List<znRewardInfoParam> rewards, znLogReason reason)
    {
        var given = ProcessRewards(rewards, reason);
        paid.ForEach(db_quest.Save);
        Answer(new znQuestInfoItemPacket.ResponseData { list = [.. paid] });
        if (type is znE_QUEST_GROUP_TYPE.Daily or znE_QUEST_GROUP_TYPE.Week)
        {
            UpdateQuest(znE_QUEST_TYPE.ETC, type == znE_QUEST_GROUP_TYPE.Daily ? "Daily_Quest_Clear" : "Weekly_Quest_Clear", "", 0);
            UpdateQuest(znE_QUEST_TYPE.ETC, "Any_Quest_Clear", "", paid.Count);
        }
        return given;
    }
}
