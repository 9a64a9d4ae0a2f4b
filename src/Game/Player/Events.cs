namespace Wardens.Game;

/// <summary>A running event as sent in answers, with one quest to follow.</summary>
public class znEventInfoParam : znEventInfoBaseParm
{
    public znQuestInfoParam _questInfo = new();
}

/// <summary>An event with new quests on each day.</summary>
public sealed class znEventInfoParam_2 : znEventInfoParam
{
    public List<znQuestInfoParams> questInfosList = [];
    public long createTick;
}

/// <summary>The quests of one day of an event.</summary>
public sealed class znQuestInfoParams
{
    public int day;
    public List<znQuestInfoParam> questInfoList = [];
}

/// <summary>An event without quests: a shop, a roulette, a lottery or a game of timing.</summary>
public sealed class znEventInfoParam_3 : znEventInfoParam
{
    public long actionTick;
    public int tokenCount, pointValue;

    /// <summary>The rewards that lie on the board of the lottery.</summary>
    public List<znEventRewardInfoParam> lotteryRewardList = [];

    public int GetCompleteRewardCount() => lotteryRewardList.Count(reward => reward.isGetReward);
}

/// <summary>A running event as screens show it.</summary>
public class znEventInfoItem
{
    protected znEventInfoItem(znDataInfoEvent data, znEventInfoParam param) => (this.data, this.param) = (data, znDeepCopy.Copy(param));

    public znDataInfoEvent data { get; }
    public znEventInfoParam param { get; }

    /// <summary>The one quest of the event, where it has one.</summary>
    public znQuestItemData? quest { get; private init; }
    public int key => data._key;

    /// <summary>None when there is no such event, or no day of it.</summary>
    public static znEventInfoItem? Create(znEventInfoParam param) => Need<znDataInfoEvent>(param.key) is not { } row ? null : param switch
    {
        znEventInfoParam_2 { questInfosList.Count: 0 } => null,
        znEventInfoParam_2 steps => new znEventQuestProgress(row, steps),
        znEventInfoParam_3 game => new znRouletteEventInfo(row, game),
        _ => new znEventInfoItem(row, param) { quest = znQuestItemData.Create(param._questInfo) },
    };

    /// <summary>True when the reward at this place has been reached.</summary>
    public virtual bool isCompleteItem(int index) => RewardAt(index) is { } reward && quest is not null
        && (reward.paramList.Count == 0 ? quest.value : GetCompleteCount(reward)) >= reward.value;

    /// <summary>How many of the things that a reward asks for have been collected.</summary>
    public int GetCompleteCount(znDataInfoEventReward reward) => quest is null ? 0 : reward.paramList.Count(quest.IsComplete);

    /// <summary>True when the quest has a reward of its own and is done.</summary>
    public bool IsTotalComplete() => quest is { data.rewardGroupKey: > 0 } && quest.IsComplete();

    /// <summary>True when nothing is left to get from the event.</summary>
    public bool CheckTotalComplete() => !znGameUtil.IsEmptyEvent(data.type)
        && !(data.type == znE_EVENT_UI_TYPE.UIType1 && quest is { data.rewardGroupKey: > 0 } && !param.isGetReward)
        && param.rewardList.Count(reward => reward.isGetReward) >= data.rewardList.Count;

    /// <summary>True while the event has a tab: it is running and, unless it repeats, has something left to get.</summary>
    public bool HasTab => data.isOpen && data.IsValid() && (data.process == znE_EVENT_PROCESS_TYPE.Repeat || !CheckTotalComplete());

    /// <summary>The rewards that wait to be taken.</summary>
    public List<int> GetWillObtainItemkey() =>
        [.. param.rewardList.Where((reward, index) => !reward.isGetReward && isCompleteItem(index)).Select(reward => reward.key)];

    public int GetWillObtainItemCount() => GetWillObtainItemkey().Count;

    protected znDataInfoEventReward? RewardAt(int index) =>
        param.rewardList.ElementAtOrDefault(index) is { } reward ? data.rewardList.Find(row => row._key == reward.key) : null;
}

/// <summary>An event whose rewards are reached by the points of its quests.</summary>
public sealed class znEventQuestProgress : znEventInfoItem
{
    internal znEventQuestProgress(znDataInfoEvent data, znEventInfoParam_2 param) : base(data, param)
    {
        createTick = param.createTick;
        questInfosList = [.. param.questInfosList.Select(group => new znEventStepQuestGroup(group.day,
            [.. group.questInfoList.Select(znQuestItemData.Create).OfType<znQuestItemData>()]))];
        UpdateTotalPoint();
    }

    public long createTick { get; }
    public List<znEventStepQuestGroup> questInfosList { get; }

    /// <summary>How many days of the event have begun for the player.</summary>
    public int openDays => Math.Clamp(DaysSince(createTick), 1, questInfosList.Count);

    /// <summary>True when a reward waits in a quest of the days that have begun.</summary>
    public bool isQuestWaiting => questInfosList.Take(openDays).Any(day => day.questInfoList.Exists(quest => quest.IsComplete() && !quest.IsGetReward()));

    /// <summary>The points of the quests whose rewards were taken, and of all.</summary>
    public int currPoint { get; private set; }
    public int totalPoint { get; private set; }

    public override bool isCompleteItem(int index) => currPoint >= RewardAt(index)?.value;

    /// <summary>How many days have begun: the first with the event, and one more each midnight.</summary>
    public static int DaysSince(long createTick) => (int)Math.Floor(TimeSpan.FromTicks(znGameUtil.GetServerTime().Ticks - createTick).TotalDays) + 1;

    /// <summary>Takes over the progress of the quests that are known here.</summary>
    public void UpdataQuset(znEventInfoParam_2 other)
    {
        foreach (var group in other.questInfosList)
            foreach (var record in group.questInfoList)
                questInfosList.Find(known => known.day == group.day)?.questInfoList.Find(known => known.key == record.key)?.UpdateData(record);
    }

    public void UpdateTotalPoint()
    {
        var quests = questInfosList.SelectMany(group => group.questInfoList).ToList();
        totalPoint = quests.Sum(Points);
        currPoint = quests.Where(quest => quest.IsGetReward()).Sum(Points);

        static int Points(znQuestItemData quest) => quest.data is znDataInfoEventQuest row ? row.point : 0;
    }
}

/// <summary>The quests of one day of an event as screens show them.</summary>
public sealed record znEventStepQuestGroup(int day, List<znQuestItemData> questInfoList);

/// <summary>An event without quests as screens show it.</summary>
public sealed class znRouletteEventInfo : znEventInfoItem
{
    internal znRouletteEventInfo(znDataInfoEvent data, znEventInfoParam_3 param) : base(data, param) =>
        (tokenCount, actionTick, pointValue) = (param.tokenCount, param.actionTick, param.pointValue);

    public int tokenCount { get; }

    /// <summary>When the roulette was last spun; 0 for never.</summary>
    public long actionTick { get; }
    public int pointValue { get; }

    public override bool isCompleteItem(int index) => false;

    /// <summary>True when a reward waits at a step that the points have reached.</summary>
    public bool isStepWaiting => data.rewardList.Exists(step => step.value <= pointValue && param.rewardList.Exists(entry => entry.key == step._key && !entry.isGetReward));

    /// <summary>True when the roulette can be spun: the first time at once, later with a token and after a pause.</summary>
    public bool IsValidUse() => actionTick == 0
        || tokenCount > 0 && new DateTime(actionTick).AddMinutes(otherData.rouletteUseTime) < znGameUtil.GetServerTime();
}
