namespace Wardens.Game;

/// <summary>A tab of the shop.</summary>
public abstract class znUIShopCategoryPanel : znUITapPanel
{
    public sealed override void SetTapData(object? param)
    {
        if (param is znDataInfoShopCategory category) SetData(category, category.type);
    }

    /// <summary>Fills the page; it is also called when something was bought.</summary>
    public virtual void SetData(znDataInfoShopCategory category, znShopCategoryType type) => UpdateTitleBar(znE_NEED_GOODS_CONTENTS.Shop);

    /// <summary>The tutorial opens a part of the page.</summary>
    public virtual void TutorialEvent(int index)
    {
    }

    protected static void UpdateTitleBar(znE_NEED_GOODS_CONTENTS type)
    {
        if (Ui.CurPanel<znUIShopPanel>() is { } shop) shop.UpdateTitleBar(type);
    }
}

/// <summary>What a group of the shop is shown with.</summary>
/// <param name="Template">The layout.</param>
/// <param name="Bar">What the title bar shows above it.</param>
/// <param name="Content">What must be open.</param>
public sealed record ShopGroupPage(string Template, znE_NEED_GOODS_CONTENTS Bar, znE_CONTENTS_OPEN_TYPE? Content = null);

/// <summary>A tab of the shop with a tab for each of its groups, whose page is made when it is first looked at.</summary>
public abstract class znUIShopCategoryAndGroupPanel : znUIShopCategoryPanel
{
    [Child] Node ParentUI;
    [Child] znUITabButtons TapButtons;

    readonly Dictionary<int, znUIBase> _groupUIs = [];
    znUIKeyAlarmList? _redDot;

    /// <summary>The group that is shown; none since the tab was last left.</summary>
    int? _shown;

    /// <summary>In the order of their tabs.</summary>
    public List<znDataInfoShopGroup> dataList { get; } = [];

    protected znDataInfoShopGroup? Shown => _shown is { } place ? dataList[place] : null;

    /// <summary>Whether something waits behind the tab of a group.</summary>
    protected abstract bool IsAnythingWaiting(znDataInfoShopGroup group);

    protected abstract string TabName(znDataInfoShopGroup group, int place);

    protected abstract ShopGroupPage? PageOf(znDataInfoShopGroup group);

    protected abstract void Fill(znUIBase page, znDataInfoShopGroup group);

    public override void Show(bool isShow)
    {
        if (!isShow) _shown = null;
    }

    /// <summary>Shows the group that was asked for; else the player stays where he is, or begins with the first one.</summary>
    public override void SetData(znDataInfoShopCategory category, znShopCategoryType type)
    {
        base.SetData(category, type);
        if (_redDot is null) Init(category);
        foreach (var (place, group) in dataList.Index())
            if (PageOf(group)?.Content is { } content) znGameUtil.SetOpen(Node, TabName(group, place), content);
        SetTab(IsMeta(znUIMetaType.SubTap) ? GetIndex(GetMetaValue(znUIMetaType.SubTap)) : _shown ?? 0);
        _redDot!.UpdateAlarm(0.3f);
    }

    /// <summary>The place of the group with this index; 0 where there is none.</summary>
    public int GetIndex(int tabIndex) => Math.Max(dataList.FindIndex(group => group.sortIndex == tabIndex), 0);

    public override void TutorialEvent(int index) => SetTab(GetIndex(index));

    public override void Event_Click(string name)
    {
        if (TapButtons.IndexOf(name) is >= 0 and var place) SetTab(place);
        else base.Event_Click(name);
    }

    /// <summary>Shows the page of a group. One that is closed leaves the player where he is.</summary>
    public virtual void SetTab(int place)
    {
        if (place < dataList.Count && (PageOf(dataList[place])?.Content is not { } content || otherDataList.ContentsCheckAndMessage(content))) _shown = place;
        // The click has already lit the tab, also one that stays closed.
        TapButtons.Select(_shown ?? -1);
        var page = _shown is { } shown ? PageAt(shown) : null;
        foreach (var other in _groupUIs.Values)
            if (other != page) other.ShowUI(false);
        if (page is null) return;
        if (!page.Node.Active) page.ShowUI(true);
        Fill(page, Shown!);
        UpdateTitleBar(PageOf(Shown!)!.Bar);
    }

    protected override void Created() => TapButtons.EventBind(this);

    /// <summary>Gives a tab its look, beside its name.</summary>
    protected virtual void SetTabLook(Node tab, znDataInfoShopGroup group)
    {
        if (tab.Find("SaleText") is { } sale) sale.Active = group.IsDiscountExist();
    }

    void Init(znDataInfoShopCategory category)
    {
        dataList.AddRange(category.dataList.Where(group => group.IsValid() && group.dataList.Count > 0).OrderBy(group => group.sortIndex));
        _redDot = new(key => IsAnythingWaiting(dataList.Find(group => group._key == key)!));
        TapButtons.EventBind(this, [.. dataList.Select(TabName)], [.. dataList.Select(group => group._name_key)]);
        foreach (var (place, group) in dataList.Index())
        {
            SetTabLook(TapButtons.tabs[place].Node, group);
            _redDot.AddAlarm(group._key, TapButtons.tabs[place].Node);
        }
    }

    znUIBase? PageAt(int place)
    {
        if (_groupUIs.TryGetValue(place, out var made)) return made;
        if (PageOf(dataList[place]) is not { } look || CreateUI<znUIBase>(ParentUI, look.Template) is not { } page) return null;
        page.Node.Active = false;
        return _groupUIs[place] = page;
    }
}
