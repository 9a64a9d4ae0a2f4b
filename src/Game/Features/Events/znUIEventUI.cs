namespace Wardens.Game;

/// <summary>The window of all events that run: a tab for each, and the page that belongs to its kind. It can be opened on one of them.</summary>
public sealed class znUIEventUI : znUIPopup<znEventInfoItem>
{
    [Child] znUITabButtons TapButtons;
    [Child] Text Desc;
    [Child] Image Land;
    [Child] Node PanelPos;

    readonly Dictionary<znE_EVENT_UI_TYPE, znUIEventTypeBase> _panelList = [];
    readonly List<znDataInfoEvent> _dataList = [];
    int _wanted;

    znDataInfoEvent? Selected => _dataList.ElementAtOrDefault(TapButtons.select);

    public override void Show(bool isShow)
    {
        if (!isShow) return;
        _dataList.ReplaceWith(All<znDataInfoEvent>().Where(HasTab));
        TapButtons.EventBind(this, [.. _dataList.Select((_, tab) => $"{tab}")], [.. _dataList.Select(row => row.GetName())]);
        var tab = Math.Max(_dataList.FindIndex(row => row._key == _wanted), 0);
        _wanted = 0;
        SetData(tab);
        RunEachSecond(CheckEnd);
    }

    public override void SetData() => SetData(TapButtons.select);

    /// <summary>Shows an event, or the first that still runs if that one has ended. Closes the window when none does.</summary>
    public void SetData(int index)
    {
        if (_dataList.ElementAtOrDefault(index)?.IsValid() != true)
        {
            Ui.MessageBoxGameText("GT_Not_Vailed_Event");
            index = _dataList.FindIndex(row => row.IsValid());
            if (index < 0)
            {
                Close();
                return;
            }
        }
        TapButtons.Select(index);
        SetCompleteInTapButton();
        if (ItemOf(_dataList[index]) is { } info) SetInfo(info);
    }

    /// <summary>True for a game, which must not be refreshed while it is played.</summary>
    public bool IsCustomEvent() => Selected is { } row && row.IsValid() && znGameUtil.IsEmptyEvent(row.type);

    /// <summary>Brings the tab of the event into sight.</summary>
    public void MoveTap() => TapButtons.Select(TapButtons.select);

    public override void Event_Click(string name)
    {
        if (!int.TryParse(name, out var tab)) base.Event_Click(name);
        // The click has already lit the tab.
        else SetData(tab);
    }

    protected override void ReceiveSubject(znEventInfoItem subject)
    {
        base.ReceiveSubject(subject);
        _wanted = subject.key;
    }

    /// <summary>An event that has just begun may have no record yet.</summary>
    static bool HasTab(znDataInfoEvent row) => ItemOf(row) is { HasTab: true };

    static znEventInfoItem? ItemOf(znDataInfoEvent row) => Player.eventInfo.Find(info => info.key == row._key);

    void SetCompleteInTapButton()
    {
        for (var i = 0; i < _dataList.Count; i++) TapButtons.tabs[i].Node.Get<znUIEventBtnTap>()!.SetData(ItemOf(_dataList[i]));
    }

    void SetInfo(znEventInfoItem info)
    {
        Desc.Value = info is znEventQuestProgress days ? znGameText.GetText(info.data.desc, days.questInfosList.Count) : znGameText.GetText(info.data.desc);
        znAddressables.LoadImage("EventAtlas", info.data.image, Land);
        foreach (var (type, page) in _panelList) page.Node.Active = type == info.data.type;
        if (_panelList.TryGetValue(info.data.type, out var known)) known.SetData(info);
        // A new page is made in one frame and filled in the next, so that nothing jerks.
        else if (CreateUI<znUIEventTypeBase>(PanelPos, $"EventType_{(int)info.data.type}") is { } made)
        {
            _panelList[info.data.type] = made;
            NextFrame(() => made.SetData(info));
        }
    }

    /// <summary>No event is shown longer than it runs.</summary>
    void CheckEnd()
    {
        if (Selected?.IsValid() == false && Ui.CurPopup<znUIEventUI>() is not null) SetData();
    }
}

/// <summary>The tab of an event: whether something waits there, or all has been taken.</summary>
public sealed class znUIEventBtnTap : Component
{
    [Child] Node Complete, Notify;

    /// <param name="info">None when the event is gone.</param>
    public void SetData(znEventInfoItem? info) => (Complete.Active, Notify.Active) = (info?.CheckTotalComplete() != false, info is not null && znEventAlarmCheck.Check(info));
}

/// <summary>The page of a kind of events.</summary>
public abstract class znUIEventTypeBase : Widget
{
    [Child("RemainTime")] Text? _eventTerm;

    /// <summary>The event that it shows.</summary>
    protected znEventInfoItem _info { get; private set; } = null!;

    protected int EventKey => _info.param.key;

    public virtual void SetData(znEventInfoItem info)
    {
        _info = info;
        SetPeriod();
    }

    /// <summary>Shows the goods that a game or a stall takes, and how much of them the player has.</summary>
    protected static void SetCostInfo(znE_GOODS_TYPE goods, Image icon, Text count)
    {
        znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGoodsIcon(goods), icon);
        count.Value = znGameText.GetCommaString(Player.goodsInfo.GetGoods(goods));
    }

    /// <summary>Says how many goods are missing for a game, and where they gather.</summary>
    protected static void ShowMissing(znE_GOODS_TYPE goods, int cost) =>
        znGameMessageManager.Instance.SetText(znGameText.GetText("GT_Event_NoCoins", znGameUtil.GetMissingGoods(goods, cost)));

    /// <summary>Shows how long the event runs, or when it begins anew.</summary>
    void SetPeriod()
    {
        if (_eventTerm is null) return;
        var row = _info.data;
        _eventTerm.Value = row.process switch
        {
            znE_EVENT_PROCESS_TYPE.Repeat when row.resetType != znE_TIMER_TYPE.None => znGameUtil.GetResetTypeString(row.resetType),
            znE_EVENT_PROCESS_TYPE.Daily when row.endTime == DateTime.MaxValue => znGameUtil.GetResetTypeString(znE_TIMER_TYPE.Daily),
            _ when row.endTime == DateTime.MaxValue => znGameText.GetText("GT_Event_Date_Max"),
            _ => znGameText.GetTimeTwoPartShortString(row.endTime),
        };
    }
}
