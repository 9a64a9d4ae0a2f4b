namespace Wardens.Game;

/// <summary>An event with one task and rewards on the way. Shows the progress, and leads to where the task is done.</summary>
public abstract class EventStepsPage : znUIEventTypeBase
{
    [Child] Text EventName;
    [Child] Bar ProgressBar;
    [Child] Text RewardLabel;
    [Child("ScrollView")] znUIEventRewardListView _listView;
    [Child("LastReward")] znUIEventRewardLastItem? _last;
    [Child] Button BtnProcess;
    [Child] Button BtnAll;

    protected bool IsLastWaiting => _info.IsTotalComplete() && !_info.param.isGetReward;

    public override void SetData(znEventInfoItem info)
    {
        base.SetData(info);
        EventName.Value = znGameText.GetText(info.data.title);
        if (info.quest is { } quest) SetProgress(quest);
        _listView.SetData(info, _last ? info.param.rewardList.SkipLast(1) : info.param.rewardList);
        if (_last && info.param.rewardList is [.., var last]) _last.SetData(info, last);
        BtnAll.LooksDisabled = info.GetWillObtainItemCount() == 0 && !IsLastWaiting;
    }

    void SetProgress(znQuestItemData quest)
    {
        BtnProcess.Node.Active = !quest.IsComplete() && quest.Move(false);
        BtnProcess.LooksDisabled = !quest.IsPlaceOpen();
        // Collecting tasks have no count to show.
        var isCounted = quest.data.type != znE_QUEST_TYPE.Collect;
        ProgressBar.Node.Active = RewardLabel.Node.Active = isCounted;
        if (!isCounted) return;
        var value = Math.Min(quest.value, quest.destValue);
        (ProgressBar.Max, ProgressBar.Value) = ((float)quest.destValue, (float)value);
        RewardLabel.Value = $"{znGameText.GetCommaString(value)} / {znGameText.GetCommaString(quest.destValue)}";
    }

    [Button("BtnProcess")]
    void Process() => _info.quest?.MoveFrom(() => Ui.CurPopup<znUIEventUI>()?.Close());

    [Button("BtnAll")]
    void All()
    {
        List<int> keys = [.. _info.GetWillObtainItemkey()];
        if (IsLastWaiting) keys.Add(0);
        if (keys.Count > 0) znEventGetRewardPacket.RequestAll(EventKey, keys);
        else Ui.MessageBoxGameText("GT_No_Get_Reward");
    }
}

/// <summary>A task with steps on the way, and a last reward at its end.</summary>
public sealed class znUIEventType1 : EventStepsPage
{
    [Child("BtnCompleteReward")] znUIOfflineRewardItem _final;
    [Child("FinalReward")] Node _finalReward;
    [Child("FinalComplete")] Node _finalComplete;
    [Child("FinalNotify")] Node _finalNotify;
    [Child] Text FinalName;

    public override void SetData(znEventInfoItem info)
    {
        base.SetData(info);
        _finalReward.Active = info.quest?.data.rewardGroupKey > 0;
        if (!_finalReward.Active || info.data.GetReward() is not { } reward) return;
        _final.SetData(reward.GetInfoParam());
        FinalName.Value = znGameText.GetText(info.data.finalRewardItemName);
        (_finalComplete.Active, _finalNotify.Active) = (info.param.isGetReward, IsLastWaiting);
    }

    protected override void Created() => _final.onClick = _ => Final();

    void Final()
    {
        if (IsLastWaiting) znEventGetRewardPacket.Request(EventKey, 0);
    }
}

/// <summary>One task in many steps, of which the last one stands apart.</summary>
public sealed class znUIEventType2 : EventStepsPage;

/// <summary>The same at a long table, to which a guest comes at each step.</summary>
public sealed class znUIEventType3 : EventStepsPage;

/// <summary>An event that only announces something.</summary>
public sealed class znUIEventType8 : znUIEventTypeBase;

/// <summary>An event that opens one more day each day. Its quests give points, and the points rewards.</summary>
public sealed class znUIEventType5 : znUIEventTypeBase
{
    [Child] EventTrack RewardInfo;
    [Child] znUITabButtons TapButtons;
    [Child("QuestListView")] znUIListView<znUIEventStepQuestItem> _questListView;
    [Child] Button BtnAll;

    znEventQuestProgress _days = null!;
    int _shown;

    int Open => _days.openDays;

    public override void SetData(znEventInfoItem info)
    {
        base.SetData(info);
        if (info is not znEventQuestProgress days) return;
        if (_days?.key != days.key)
            TapButtons.EventBind(this, [.. days.questInfosList.Select((_, day) => $"{day}")],
                [.. days.questInfosList.Select(day => znGameText.GetText("GT_Event_Item_Attendance", day.day))]);
        _days = days;
        RewardInfo.SetData(info, days.currPoint);
        SetDay(_shown);
    }

    public override void Event_Click(string name)
    {
        if (!int.TryParse(name, out var day)) base.Event_Click(name);
        // A day that has not come stays closed, also when its tab was pressed.
        else SetDay(day < Open ? day : _shown);
    }

    void SetDay(int day)
    {
        _shown = Math.Min(day, Open - 1);
        SetTapButton();
        TapButtons.Select(_shown);
        var group = _days.questInfosList[_shown];
        _questListView.Fill([.. group.questInfoList.OrderBy(quest => quest.IsGetReward()).ThenByDescending(quest => quest.IsComplete())],
            (item, quest) => item.SetData(EventKey, quest, ((znDataInfoEventQuest)quest.data).point));
        BtnAll.LooksDisabled = !Enumerable.Range(0, Open).Any(HasWaiting) && _days.GetWillObtainItemCount() == 0;
    }

    /// <summary>Shows which days wait for something, which are done and which are still to come.</summary>
    void SetTapButton()
    {
        for (var day = 0; day < _days.questInfosList.Count; day++)
        {
            var (tab, quests, isOpen) = (TapButtons.tabs[day].Node, _days.questInfosList[day].questInfoList, day < Open);
            tab.ShowDotIf(isOpen && HasWaiting(day));
            tab.Find("Complete")!.Active = isOpen && quests.TrueForAll(quest => quest.IsGetReward());
            tab.Find("Lock")!.Active = !isOpen;
        }
    }

    bool HasWaiting(int day) => _days.questInfosList[day].questInfoList.Exists(quest => quest.IsComplete() && !quest.IsGetReward());

    /// <summary>Takes the rewards of the shown day, or else those for points, and goes on to the next day with rewards.</summary>
    [Button("BtnAll")]
    void All()
    {
        if (!HasWaiting(_shown) && _days.GetWillObtainItemkey() is { Count: > 0 } steps) znEventGetRewardPacket.RequestAll(EventKey, steps);
        else
        {
            ShowNextDayWithRewards();
            znEventQuestRewardAllPacket.Request(EventKey, _shown);
        }
        ShowNextDayWithRewards();
    }

    /// <summary>Shows another day with rewards if this one has none left.</summary>
    void ShowNextDayWithRewards()
    {
        if (!HasWaiting(_shown)) SetDay(Enumerable.Range(0, Open).FirstOrDefault(HasWaiting, _shown));
    }
}
