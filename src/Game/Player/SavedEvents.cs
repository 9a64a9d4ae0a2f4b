namespace Wardens.Game;

/// <summary>The events that the player takes part in, as they are saved: those with one quest, with quests for each day, and without quests.</summary>
public sealed class znEventInfoParamWrapper
{
    public List<znEventInfoParam_Server> eventList = [];
    public List<znEventInfoParam_Server_2> eventList_2 = [];
    public List<znEventInfoParam_Server_3> eventList_3 = [];

    /// <summary>An event with quests, or none.</summary>
    public znEventInfoParam_Server? GetEventInfo(int key) => eventList.Find(info => info.key == key) ?? eventList_2.Find(info => info.key == key);

    /// <summary>An event without quests, or none.</summary>
    public znEventInfoParam_Server_3? GetEventInfo_NonQuest(int key) => eventList_3.Find(info => info.key == key);

    /// <summary>Begins an event, if it is open.</summary>
    public void NewEventInfo(int key, znLocalServer server)
    {
        if (znEventInfoBaseParm.RowOf(key) is not { isOpen: true } row) return;
        switch (row.type)
        {
            case <= znE_EVENT_UI_TYPE.UIType4: eventList.Add(Begin(new znEventInfoParam_Server())); break;
            case znE_EVENT_UI_TYPE.UIType5: eventList_2.Add(Begin(new znEventInfoParam_Server_2())); break;
            default: eventList_3.Add(Begin(new znEventInfoParam_Server_3())); break;
        }

        T Begin<T>(T info) where T : znSavedEvent
        {
            info.InitEvent(row, server);
            return info;
        }
    }

    public void RemoveEventInfo(int key)
    {
        eventList.RemoveAll(info => info.key == key);
        eventList_2.RemoveAll(info => info.key == key);
        eventList_3.RemoveAll(info => info.key == key);
    }

    /// <summary>Of several records of one event keeps the one that has come furthest.</summary>
    public void RemoveDuplicateEventInfo(int key)
    {
        var best = eventList.Where(info => info.key == key).MaxBy(info => info._questInfo.value);
        eventList.RemoveAll(info => info.key == key && info != best);
    }
}

/// <summary>Base of the saved events.</summary>
public abstract class znSavedEvent : znEventInfoBaseParm
{
    public virtual void InitEvent(znDataInfoEvent row, znLocalServer server)
    {
        key = row._key;
        CheckRenewalEvent(row);
    }

    /// <summary>Takes over period and rewards from the row; what was taken stays taken. True when anything changed.</summary>
    public bool CheckRenewalEvent(znDataInfoEvent row)
    {
        var before = (startTick, endTick, rewardList.Count);
        (startTick, endTick) = (row.startTime.Ticks, row.endTime.Ticks);
        if (rewardList.Count > row.rewardList.Count) rewardList.RemoveRange(row.rewardList.Count, rewardList.Count - row.rewardList.Count);
        var isNewKey = false;
        foreach (var (reward, wanted) in rewardList.Zip(row.rewardList))
        {
            isNewKey |= reward.key != wanted._key;
            reward.key = wanted._key;
        }
        rewardList.AddRange(row.rewardList.Skip(rewardList.Count).Select(reward => new znEventRewardInfoParam { key = reward._key }));
        return isNewKey || before != (startTick, endTick, rewardList.Count);
    }

    public virtual void Reset(znLocalServer server)
    {
        isGetReward = false;
        foreach (var reward in rewardList) reward.Clear();
    }
}

/// <summary>An event that follows one quest.</summary>
public class znEventInfoParam_Server : znSavedEvent
{
    public znQuestInfoParam_Server _questInfo = new();

    protected virtual bool HasQuests => _questInfo.key != 0;

    public override void InitEvent(znDataInfoEvent row, znLocalServer server)
    {
        base.InitEvent(row, server);
        Renew(row, server);
    }

    /// <summary>Runs at each login: brings the event in line with its row, and lets its quests count while it is on. True when it is to be saved.</summary>
    public bool Prepare(znLocalServer server)
    {
        if (RowOf(key) is not { } row || HasQuests && !IsVailed()) return false;
        var isChanged = CheckRenewalEvent(row) | Renew(row, server);
        StartQuests(server);
        return isChanged;
    }

    /// <summary>Takes a report for the quests that count such things. False when there is none.</summary>
    public virtual bool CheckQuestUpdate(znLocalServer server, int typeCode, double value) => Count(server, _questInfo, typeCode, value);

    public override void Reset(znLocalServer server)
    {
        base.Reset(server);
        _questInfo.ResetValue(server);
    }

    /// <summary>Adds the quests that the row has and the record lacks, and drops what the row has no longer.</summary>
    protected virtual bool Renew(znDataInfoEvent row, znLocalServer server)
    {
        if (_questInfo.key == row.questKey || QuestOf(row.questKey) is not { } quest) return false;
        _questInfo.NewData(znE_QUEST_GROUP_TYPE.Event, quest, server);
        return true;
    }

    protected virtual void StartQuests(znLocalServer server)
    {
        if (HasQuests) _questInfo.CreateProcessor(server);
    }

    protected static bool Count(znLocalServer server, znQuestInfoParam_Server quest, int typeCode, double value)
    {
        if (quest.typeCode != typeCode || quest.IsComplete()) return false;
        quest.SetValue(server, value);
        return true;
    }

    protected static znDataInfoEventQuest? QuestOf(int key) =>
        Find<znDataInfoEventQuest>(key);
}

/// <summary>An event that has new quests on each day.</summary>
public sealed class znEventInfoParam_Server_2 : znEventInfoParam_Server
{
    public List<znQuestInfoParams_Server> questInfosList = [];

    /// <summary>The midnight before the event began for this player.</summary>
    public long createTick;

    protected override bool HasQuests => questInfosList.Count > 0;

    /// <summary>The points of the quests whose reward was taken.</summary>
    public int GetCurrPoint() => questInfosList.Sum(day => day._questInfoList.Sum(quest => quest.isGetReward ? QuestOf(quest.key)?.point ?? 0 : 0));

    public override bool CheckQuestUpdate(znLocalServer server, int typeCode, double value)
    {
        var days = znEventQuestProgress.DaysSince(createTick);
        var isCounted = false;
        foreach (var day in questInfosList)
            foreach (var quest in day._questInfoList) isCounted |= day.day <= days ? Count(server, quest, typeCode, value) : Follow(server, quest, typeCode);
        return isCounted;
    }

    /// <summary>What the documents show holds for later days as well: who has grown finds that counted when the day comes.</summary>
    static bool Follow(znLocalServer server, znQuestInfoParam_Server quest, int typeCode)
    {
        if (quest.typeCode != typeCode) return false;
        var before = quest.value;
        quest.CreateProcessor(server);
        return quest.value != before;
    }

    public override void Reset(znLocalServer server)
    {
        base.Reset(server);
        foreach (var day in questInfosList)
            foreach (var quest in day._questInfoList) quest.ResetValue(server);
    }

    protected override bool Renew(znDataInfoEvent row, znLocalServer server)
    {
        var today = znGameUtil.GetServerTime().Date.Ticks;
        // The clock may have been ahead when it began.
        var isChanged = createTick == 0 || createTick > today;
        if (isChanged) createTick = today;
        if (Find<znDataInfoEventQuestParam>(row.questKey) is not { } days) return isChanged;
        isChanged |= questInfosList.RemoveAll(day => day.day > days.dataList.Count) > 0;
        for (var i = 0; i < days.dataList.Count; i++)
        {
            var day = questInfosList.Find(day => day.day == i + 1);
            if (day is null) questInfosList.Add(day = new() { day = i + 1 });
            isChanged |= day.Renew(days.dataList[i], server);
        }
        questInfosList.Sort((a, b) => a.day.CompareTo(b.day));
        return isChanged;
    }

    protected override void StartQuests(znLocalServer server)
    {
        foreach (var day in questInfosList)
            foreach (var quest in day._questInfoList) quest.CreateProcessor(server);
    }
}

/// <summary>The quests of one day of an event; days count from 1.</summary>
public sealed class znQuestInfoParams_Server
{
    public int day;
    public List<znQuestInfoParam_Server> _questInfoList = [];

    internal bool Renew(znDataInfoEventQuestGroup group, znLocalServer server)
    {
        var isChanged = _questInfoList.RemoveAll(quest => !group._dataList.Exists(row => row._key == quest.key)) > 0;
        foreach (var row in group._dataList.Where(row => !_questInfoList.Exists(quest => quest.key == row._key)).ToList())
        {
            var quest = new znQuestInfoParam_Server();
            quest.NewData(znE_QUEST_GROUP_TYPE.Event, row, server);
            _questInfoList.Add(quest);
            isChanged = true;
        }
        return isChanged;
    }
}

/// <summary>An event without quests: a shop, a roulette, a lottery or a game of timing.</summary>
public sealed class znEventInfoParam_Server_3 : znSavedEvent
{
    /// <summary>When the roulette was last spun; 0 for never.</summary>
    public long actionTick;

    public int tokenCount;

    /// <summary>How often the player played, or changed the board.</summary>
    public int pointValue;

    /// <summary>The rewards that lie on the board of the lottery.</summary>
    public List<znEventRewardInfoParam> LotteryrewardList = [];

    public override void InitEvent(znDataInfoEvent row, znLocalServer server)
    {
        base.InitEvent(row, server);
        Reset(server);
    }

    /// <summary>Gives new tokens. What was taken stays taken, and the board lies as it lay.</summary>
    public override void Reset(znLocalServer server) => (tokenCount, actionTick, pointValue) = (otherData.rouletteTokenCount, 0, 0);

    /// <summary>Lays out a new board, with at most so many rewards.</summary>
    public void SetLotteryReward(IEnumerable<znDataInfoEventRewardGroup> rows, int maxcount) =>
        LotteryrewardList = [.. rows.Take(maxcount).Select(row => new znEventRewardInfoParam { key = row._key })];
}
