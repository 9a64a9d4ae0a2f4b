namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>The player's events, to be compared with those that are on.</summary>
    public znResultCode EventInfoCheckData() => Answer(new znEventInfoCheckDataPacket.ResponseData { infoList = GetEvents() });

    public znResultCode EventInfos() => Answer(new znEventInfosPacket2.ResponseData { infoList = GetEvents() });

    /// <summary>Begins events that are running, puts those to rest that are over, and removes duplicate records.</summary>
    public znResultCode AddEventInfo(znEventInfosPacket.RequestData data)
    {
        var events = db_account.eventInfo;
        db_account.InitEvent();
        var known = GetEvents().ConvertAll(info => info.key);
        foreach (var key in data.addList.Except(known))
            if (Find<znDataInfoEvent>(key) is { isOn: true } row && events.HasHad(row.after)) events.NewEventInfo(key, this);
        foreach (var key in data.duplicateList) events.RemoveDuplicateEventInfo(key);
        db_account.SaveEventInfo();
        EventInfos();
        return Answer(new znEventInfosPacket.ResponseData());
    }

    /// <summary>Gives the reward of a quest of one of an event's days.</summary>
    public znResultCode EventQuestReward(znEventQuestPacket.RequestData data)
    {
        if (GetDailyEvent(data.key) is not { } info) return Refuse("Server znEventInfoParam_Server Null!");
        if (OpenDays(info).SelectMany(day => day._questInfoList).FirstOrDefault(quest => quest.key == data.param.key) is not { } quest) return Refuse("Server Find Quest Null!");
        var rewards = new List<znRewardInfoParam>();
        if (!Claim(quest, rewards)) return Refuse("Server IsComplete False!");
        rewards = ProcessRewards(rewards, znLogReason.I_EventQuestReward);
        db_account.SaveEventInfo(info);
        EventInfoItem([info], true);
        return Answer(new znEventQuestPacket.ResponseData { param = quest, rewardList = rewards });
    }

    /// <summary>Gives all rewards that wait in the quests of one day of an event.</summary>
    public znResultCode EventQuestRewardAll(znEventQuestRewardAllPacket.RequestData data)
    {
        if (GetDailyEvent(data.key) is not { } info) return Refuse("Server znEventInfoParam_Server Null!");
        if (OpenDays(info).ElementAtOrDefault(data.index) is not { } day) return Refuse("Server Event Quest Size Over or Zero!");
        var rewards = new List<znRewardInfoParam>();
        if (day._questInfoList.Count(quest => Claim(quest, rewards)) > 0)
        {
            rewards = ProcessRewards(rewards, znLogReason.I_EventQuestRewardAll);
            db_account.SaveEventInfo(info);
            EventInfoItem([info], true);
        }
        return Answer(new znEventQuestRewardAllPacket.ResponseData { rewardList = rewards });
    }

    void EventInfoItem(IEnumerable<znSavedEvent> events, bool isGetReward) =>
        Answer(new znEventInfoItemPacket.ResponseData { infoList = [.. events.Select(ToPlayer)], isGetReward = isGetReward });

    /// <summary>A running event with quests for each day.</summary>
    znEventInfoParam_Server_2? GetDailyEvent(int key) =>
        db_account.eventInfo.eventList_2.Find(info => info.key == key && info.IsVailed() && Find<znDataInfoEvent>(key) is { isOpen: true });

    /// <summary>The days of the event that have begun before its end. Quests of later days cannot pay, even if they are done.</summary>
    static IEnumerable<znQuestInfoParams_Server> OpenDays(znEventInfoParam_Server_2 info) => info.questInfosList
        .Take((int)Math.Min(znEventQuestProgress.DaysSince(info.createTick), Math.Ceiling(TimeSpan.FromTicks(info.endTick - info.createTick).TotalDays)));

    List<znEventInfoParam> GetEvents()
    {
        var events = db_account.eventInfo;
        return [.. events.eventList.Select(ToPlayer), .. events.eventList_2.Select(ToPlayer), .. events.eventList_3.Select(ToPlayer)];
    }

    /// <summary>What the player is told of an event.</summary>
    static znEventInfoParam ToPlayer(znSavedEvent info)
    {
        znEventInfoParam told = info switch
        {
            znEventInfoParam_Server_2 days => new znEventInfoParam_2
            {
                createTick = days.createTick,
                questInfosList = days.questInfosList.ConvertAll(day => new znQuestInfoParams { day = day.day, questInfoList = [.. day._questInfoList] }),
            },
            znEventInfoParam_Server_3 game => new znEventInfoParam_3
            {
                actionTick = game.actionTick, tokenCount = game.tokenCount, pointValue = game.pointValue, lotteryRewardList = game.LotteryrewardList,
            },
            znEventInfoParam_Server followed => new() { _questInfo = followed._questInfo },
            _ => new(),
        };
        (told.key, told.isGetReward, told.startTick, told.endTick, told.rewardList) = (info.key, info.isGetReward, info.startTick, info.endTick, info.rewardList);
        return told;
    }
}
