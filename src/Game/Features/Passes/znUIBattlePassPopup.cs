namespace Wardens.Game;

/// <summary>The pass of a season: a road with a lamp for each step, and three lists of quests that light them.</summary>
public sealed class znUIBattlePassPopup : znUIPopup<znBattlePassInfoParam>
{
    static readonly znE_QUEST_GROUP_TYPE[] Lists = [znE_QUEST_GROUP_TYPE.Pass_Daily, znE_QUEST_GROUP_TYPE.Pass_Weekly, znE_QUEST_GROUP_TYPE.Pass_Achieve];

    [Child] ToggleGroup TapButtons;
    [Child] Text TextTitle;
    [Child] Text _seasonText;
    [Child] Text TextLevel;
    [Child] Text TextExp;
    [Child] Bar SliderPoint;
    [Child] Image IconPoint;
    [Child] Image Road, RoadBefore, RoadBehind;
    [Child("PassPointProgress")] Node _goProgress;
    [Child("UIBattlePassRewardView")] znUIBattlePassRewardView _rewardView;
    [Child("UIBattlePassQuestListView")] znUIBattlePassQuestListView _questView;

    znUIAlarmList<znBattlePassAlarmType> _redDot = null!;
    znDataInfoPassRewardSeason? _seasonInfo;
    int _seasonKey;
    Job _end;

    /// <summary>The pass as the last answer brought it; none when its season is over.</summary>
    public znBattlePassInfoParam? info => Player.battlepass.Find(pass => pass.seasonKey == _seasonKey);

    public override void Show(bool isShow)
    {
        _end.Stop();
        if (!isShow) return;
        (_rewardView.Node.Active, _questView.Node.Active) = (false, false);
        // The road is long: it comes a moment after its window, so that nothing jerks.
        NextFrame(() =>
        {
            ShowTab(0);
            _rewardView.MoveToCurrentReward();
            _end = Run(C_End());
        });
    }

    /// <summary>Updates the tab that is open.</summary>
    public override void SetData() => ShowTab(Math.Max(TapButtons.Index, 0));

    /// <summary>Shows a list of quests, because one of them has changed.</summary>
    public void SetData(znE_QUEST_GROUP_TYPE type)
    {
        if (Array.IndexOf(Lists, type) is >= 0 and var list) ShowTab(list + 1);
    }

    /// <summary>Goes on from a list that has paid to the next one in which a reward waits, and then to the lamps.</summary>
    public void ShowNext(znE_QUEST_GROUP_TYPE paid)
    {
        var place = Array.IndexOf(Lists, paid);
        var next = Enumerable.Range(1, Lists.Length - 1).Select(step => Lists[(place + step) % Lists.Length]).Cast<znE_QUEST_GROUP_TYPE?>()
            .FirstOrDefault(type => znQuestAlarmCheck.CheckPass(type!.Value, _seasonKey));
        if (next is null && info is { } pass && znPassRewardAlarmCheck.CheckAvailable(pass)) ShowTab(0);
        else SetData(next ?? paid);
    }

    protected override void ReceiveSubject(znBattlePassInfoParam pass)
    {
        base.ReceiveSubject(pass);
        _seasonKey = pass.seasonKey;
    }

    protected override void Created()
    {
        _redDot = new(() => znPassRewardAlarmCheck.Check(info));
        _redDot.AddAlarms(Node,
            ("BtnReward", znBattlePassAlarmType.Reward), ("BtnDaily", znBattlePassAlarmType.Daily), ("BtnWeekly", znBattlePassAlarmType.Week),
                ("BtnAchieve", znBattlePassAlarmType.Achieve));
    }

    [Button("BG")]
    void Leave() => Close();

    [Button("BtnReward")]
    void Rewards() => ShowTab(0);

    [Button("BtnDaily")]
    void Daily() => ShowTab(1);

    [Button("BtnWeekly")]
    void Weekly() => ShowTab(2);

    [Button("BtnAchieve")]
    void Achieve() => ShowTab(3);

    void ShowTab(int tab)
    {
        _seasonInfo = Need<znDataInfoPassRewardSeason>(_seasonKey);
        if (_seasonInfo is null || info is not { } pass) return;
        TapButtons.Index = tab;
        SetSeason(_seasonInfo);
        (_rewardView.Node.Active, _questView.Node.Active) = (tab == 0, tab > 0);
        if (tab == 0) _rewardView.SetData(pass, _seasonInfo);
        else _questView.SetData(Lists[tab - 1], _seasonInfo);
        RefreshExp(_seasonInfo);
        _redDot.UpdateAlarm(0.3f);
    }

    void SetSeason(znDataInfoPassRewardSeason season)
    {
        TextTitle.Value = season.GetName();
        _seasonText.Value = $"{znGameText.GetText("GT_BattlePass_Season_Until")} : {Date(season.startTime)} ~ {Date(season.endTime)}";
        znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGoodsIcon(season.pointType), IconPoint);
        foreach (var road in (ReadOnlySpan<Image>)[Road, RoadBefore, RoadBehind]) znAddressables.LoadImage("EventAtlas", season.passIcon, road);

        static string Date(DateTime date) => znGameText.GetText("GT_BattlePassSeason_UntilTime", date.Year, $"{date.Month:00}",
            $"{date.Day:00}", $"{date.Hour:00}", $"{date.Minute:00}");
    }

    /// <summary>How far it is to the next lamp. When all burn there is nothing more to fill.</summary>
    void RefreshExp(znDataInfoPassRewardSeason season)
    {
        var (level, steps) = (Player.GetBattlePassLevel(season), season.rewardList.Count);
        var isComplete = level >= steps;
        _goProgress.Active = !isComplete;
        TextLevel.Value = znGameText.GetText("GT_BattlePass_Level", Math.Min(level, steps));
        SliderPoint.Max = season.levelupCost;
        SliderPoint.Value = Player.GetBattlePassExp(season);
        TextExp.Value = $"{Player.GetBattlePassExp(season)} / {season.levelupCost}";
    }

    /// <summary>Closes the popup when the season ends while it is open.</summary>
    IEnumerator<Wait> C_End()
    {
        while (_seasonInfo is { } season && season.IsActive()) yield return Wait.RealSeconds(1);
        yield return Wait.Until(() => Ui.CurPopup<znUIBattlePassPopup>() is not null);
        Close();
        Ui.MessageBoxGameText("GT_BattlePass_Over");
    }
}

/// <summary>The quests of a list that belong to the season.</summary>
public sealed class znUIBattlePassQuestListView : Widget
{
    [Child] znUIListView<znUIQuestItem> ListView;
    [Child] Node CompleteText;
    [Child] Button BtnReceiveAll;

    znE_QUEST_GROUP_TYPE _type;

    public void SetData(znE_QUEST_GROUP_TYPE type, znDataInfoPassRewardSeason season)
    {
        _type = type;
        var isComplete = Player.GetBattlePassLevel(season) >= season.rewardList.Count;
        (CompleteText.Active, BtnReceiveAll.Node.Active) = (isComplete, !isComplete);
        List<znQuestItemData> quests = isComplete ? [] : [.. (Player.questGroupInfos.Find(group => group.type == type)?.infoList ?? [])
            .Where(quest => quest.data is znDataInfoPassQuest row && row.seasonKey == season._key)
            .OrderBy(quest => quest.IsGetReward()).ThenByDescending(quest => quest.IsComplete())];
        ListView.Fill(quests, (item, quest) => item.SetData(quest));
        BtnReceiveAll.LooksDisabled = !znQuestAlarmCheck.CheckPass(type, season._key);
    }

    [Button("BtnReceiveAll")]
    void All() => znQuestRewardAllPacket.Request(_type);
}
