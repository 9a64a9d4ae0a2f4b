using System.Text.Json;

namespace Wardens.Game;

/// <summary>The events that the player takes part in, as they are saved: those with one quest, with quests for each day, and without quests.</summary>
public sealed class znEventInfoParamWrapper
{
    public List<znEventInfoParam_Server> eventList = [];
    public List<znEventInfoParam_Server_2> eventList_2 = [];
    public List<znEventInfoParam_Server_3> eventList_3 = [];

    internal IEnumerable<znSavedEvent> All => [.. eventList, .. eventList_2, .. eventList_3];

    /// <summary>An event with quests, or none.</summary>
    public znEventInfoParam_Server? GetEventInfo(int key) => eventList.Find(info => info.key == key) ?? eventList_2.Find(info => info.key == key);

    /// <summary>An event without quests, or none.</summary>
    public znEventInfoParam_Server_3? GetEventInfo_NonQuest(int key) => eventList_3.Find(info => info.key == key);

    /// <summary>True when the days of an event, and as many days of rest, lie behind the player; also for no event.</summary>
    public bool HasHad(int key) => key == 0
        || eventList_2.Find(info => info.key == key) is { } had && znEventQuestProgress.DaysSince(had.createTick) > 2 * had.questInfosList.Count;

    /// <summary>Begins an event, if it is open.</summary>
    public void NewEventInfo(int key, znLocalServer server)
    {
        if (Find<znDataInfoEvent>(key) is not { isOpen: true } row) return;
        switch (row.type)
        {
            case <= znE_EVENT_UI_TYPE.UIType4: eventList.Add(Begin(new znEventInfoParam_Server())); break;
            case znE_EVENT_UI_TYPE.UIType5: eventList_2.Add(Begin(new znEventInfoParam_Server_2())); break;
            default: eventList_3.Add(Begin(new znEventInfoParam_Server_3())); break;
        }

        T Begin<T>(T info) where T : znSavedEvent
        {
            info.FollowTable(row, server);
            info.Reset(server);
            return info;
        }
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
    /// <summary>How often the event has come back: 0 in its first year.</summary>
    public int returns;

    /// <summary>The event's coins, kept while it is not running.</summary>
    public double coins;

    /// <summary>Records of the event that have no table row at present.</summary>
    public Dictionary<string, List<JsonElement>> resting = [];

    /// <summary>Begins the event, or brings it in line with its row at a login. Its quests only count while it is running.</summary>
    public void FollowTable(znDataInfoEvent row, znLocalServer server)
    {
        (key, returns, startTick, endTick) = (row._key, row.returns, row.startTime.Ticks, row.endTime.Ticks);
        if (coins > 0) server.ResetGoods(row.resetGoodsType, server.db_account.goodsInfo.GetGoods(row.resetGoodsType) + coins);
        coins = 0;
        // A reward that was taken stays taken, also under another key.
        if (rewardList.Count == row.rewardList.Count)
            foreach (var (reward, wanted) in rewardList.Zip(row.rewardList)) reward.key = wanted._key;
        FollowRows(server, rewardList, reward => reward.key, row.rewardList, wanted => wanted._key, wanted => new() { key = wanted._key }, nameof(rewardList));
        if (IsVailed()) FollowQuests(row, server);
    }

    public virtual void Reset(znLocalServer server)
    {
        isGetReward = false;
        resting.Clear();
        foreach (var reward in rewardList) reward.Clear();
    }

    /// <summary>Adds quests of the row that the event lacks, and starts the counting of all.</summary>
    protected virtual void FollowQuests(znDataInfoEvent row, znLocalServer server)
    {
    }

    /// <inheritdoc cref="znDB_GameBase.Follow"/>
    protected void FollowRows<T, TRow>(znLocalServer server, List<T> records, Func<T, int> key, IEnumerable<TRow> rows, Func<TRow, int> rowKey, Func<TRow, T?> make, string part)
        where T : class => server.db_account.Follow(nameof(znDB_Account.eventInfo), records, key, rows, rowKey, make, part, resting: resting);
}

/// <summary>An event that follows one quest.</summary>
public class znEventInfoParam_Server : znSavedEvent
{
    public znQuestInfoParam_Server _questInfo = new();

    /// <summary>Reports something to the event's quests. False when none of them counts it.</summary>
    public virtual bool CheckQuestUpdate(znLocalServer server, int typeCode, double value) => Count(server, _questInfo, typeCode, value);

    public override void Reset(znLocalServer server)
    {
        base.Reset(server);
        _questInfo.ResetValue(server);
    }

    protected override void FollowQuests(znDataInfoEvent row, znLocalServer server)
    {
        if (_questInfo.key != row.questKey && QuestOf(row.questKey) is { } quest) _questInfo = NewQuest(quest, server);
        else if (_questInfo.key != 0) _questInfo.CreateProcessor(server);
    }

    protected static znQuestInfoParam_Server NewQuest(znDataInfoEventQuest row, znLocalServer server)
    {
        var quest = new znQuestInfoParam_Server();
        quest.NewData(znE_QUEST_GROUP_TYPE.Event, row, server);
        return quest;
    }

    protected static bool Count(znLocalServer server, znQuestInfoParam_Server quest, int typeCode, double value)
    {
        if (quest.typeCode != typeCode || quest.IsComplete()) return false;
        quest.SetValue(server, value);
        return true;
    }

    protected static znDataInfoEventQuest? QuestOf(int key) => Find<znDataInfoEventQuest>(key);
}

/// <summary>An event that has new quests on each day.</summary>
public sealed class znEventInfoParam_Server_2 : znEventInfoParam_Server
{
    public List<znQuestInfoParams_Server> questInfosList = [];

    /// <summary>The midnight before the event began for this player.</summary>
    public long createTick;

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

    /// <summary>Updates a quest of a later day from the documents, so that progress made before that day counts when it comes.</summary>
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

    protected override void FollowQuests(znDataInfoEvent row, znLocalServer server)
    {
        var today = znGameUtil.GetServerTime().Date.Ticks;
        // The clock may have been ahead when it began.
        if (createTick == 0 || createTick > today) createTick = today;
        if (Find<znDataInfoEventQuestParam>(row.questKey) is { dataList: var days })
        {
            FollowRows(server, questInfosList, day => day.day, Enumerable.Range(1, days.Count), day => day, day => new() { day = day }, nameof(questInfosList));
            foreach (var day in questInfosList)
                FollowRows(server, day._questInfoList, quest => quest.key, days[day.day - 1]._dataList, quest => quest._key, quest => NewQuest(quest, server), $"Day {day.day}");
        }
        foreach (var quest in questInfosList.SelectMany(day => day._questInfoList)) quest.CreateProcessor(server);
    }
}

/// <summary>The quests of one day of an event; days count from 1.</summary>
public sealed class znQuestInfoParams_Server
{
    public int day;
    public List<znQuestInfoParam_Server> _questInfoList = [];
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

    /// <summary>Gives new tokens. The rewards taken so far and the lottery's board stay as they are.</summary>
    public override void Reset(znLocalServer server) => (tokenCount, actionTick, pointValue) = (otherData.rouletteTokenCount, 0, 0);

    /// <summary>Lays out a new board with at most maxcount rewards.</summary>
    public void SetLotteryReward(IEnumerable<znDataInfoEventRewardGroup> rows, int maxcount) =>
        LotteryrewardList = [.. rows.Take(maxcount).Select(row => new znEventRewardInfoParam { key = row._key })];
}
