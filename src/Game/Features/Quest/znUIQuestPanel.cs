namespace Wardens.Game;

/// <summary>The quests of the day, of the week, and the achievements.</summary>
public sealed class znUIQuestPanel : znUIPopup
{
    static readonly znE_QUEST_GROUP_TYPE[] Tabs = [znE_QUEST_GROUP_TYPE.Daily, znE_QUEST_GROUP_TYPE.Week, znE_QUEST_GROUP_TYPE.Achieve];

    [Child] ToggleGroup TapButtons;
    [Child] znUIQuestListView ListView;
    [Child] Node RemainTimeInfo;
    [Child] Bar ProgressBar;
    [Child] Text Time;
    [Child] Button BtnAll;

    readonly znUIAlarmList<znQuestAlarmType> _redDot = new(znQuestAlarmCheck.Check);

    /// <summary>None until the panel is filled for the first time.</summary>
    znE_QUEST_GROUP_TYPE? Selected => TapButtons.Index is >= 0 and var tab ? Tabs[tab] : null;

    protected override void Opened() => TapButtons.Index = 0;

    public override void SetData()
    {
        if (Selected is { } type) SetData(type);
    }

    /// <summary>Shows a list, or only how one of its quests stands now.</summary>
    public void SetData(znE_QUEST_GROUP_TYPE type, znQuestInfoParam? record = null)
    {
        TapButtons.Index = Array.IndexOf(Tabs, type);
        ListView.SetData(type, record);
        SetRemainTime(type);
        RefreshAlarms();
    }

    /// <summary>Brings what is shown up to date after some quests have moved on.</summary>
    public void SetData(IEnumerable<znQuestInfoParam> records)
    {
        if (Selected is not { } type) return;
        ListView.SetData(records.Where(record => record.groupType == type));
        RefreshAlarms();
    }

    /// <summary>After a list has paid, shows the next list with a reward. After the last one, only the first can follow.</summary>
    public void ShowNext(znE_QUEST_GROUP_TYPE paid)
    {
        var later = Tabs[(Array.IndexOf(Tabs, paid) + 1)..];
        if (later.Append(Tabs[0]).Where(znQuestAlarmCheck.Check).ToList() is [var next, ..]) SetData(next);
        else SetData();
    }

    protected override void Created() =>
        _redDot.AddAlarms(Node, ("BtnDaily", znQuestAlarmType.Daily), ("BtnWeek", znQuestAlarmType.Week), ("BtnAchieve", znQuestAlarmType.Achieve));

    [Button("BtnDaily")]
    void Daily() => SetData(znE_QUEST_GROUP_TYPE.Daily);

    [Button("BtnWeek")]
    void Week() => SetData(znE_QUEST_GROUP_TYPE.Week);

    [Button("BtnAchieve")]
    void Achieve() => SetData(znE_QUEST_GROUP_TYPE.Achieve);

    [Button("BtnAll")]
    void All()
    {
        if (Selected is { } type) znQuestRewardAllPacket.Request(type);
    }

    /// <summary>Updates the red dots of the lists, and the button that takes all rewards.</summary>
    void RefreshAlarms()
    {
        BtnAll.LooksDisabled = Selected is not { } type || !znQuestAlarmCheck.Check(type);
        _redDot.UpdateAlarm(0.3f);
    }

    /// <summary>Shows how long the quests of a list still count.</summary>
    void SetRemainTime(znE_QUEST_GROUP_TYPE type)
    {
        RemainTimeInfo.Active = type != znE_QUEST_GROUP_TYPE.Achieve;
        if (!RemainTimeInfo.Active)
        {
            RunEachSecond(null);
            return;
        }
        var isDay = type == znE_QUEST_GROUP_TYPE.Daily;
        var end = otherDataList.GetTimerDateTime(znGameUtil.GetServerTime(), isDay ? znE_TIMER_TYPE.Daily : znE_TIMER_TYPE.Weekly);
        ProgressBar.Max = (float)TimeSpan.FromDays(isDay ? 1 : 7).TotalSeconds;
        RunEachSecond(() =>
        {
            Time.Value = znGameText.GetTimeTwoPartShortString(end);
            ProgressBar.Value = (float)(end - znGameUtil.GetServerTime()).TotalSeconds;
        });
    }
}
