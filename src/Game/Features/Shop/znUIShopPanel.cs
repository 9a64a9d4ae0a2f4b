namespace Wardens.Game;

/// <summary>The shop: a tab for each category of the tables, with the page that its type asks for.</summary>
public sealed class znUIShopPanel : PagedPanel
{
    /// <summary>Stands for the first tab, of the panel as of its pages.</summary>
    public const int First = int.MaxValue;

    static readonly Dictionary<znShopCategoryType, string> Templates = new()
    {
        [znShopCategoryType.Gacha] = "UIShopGachaPanel",
        [znShopCategoryType.Gacha_2] = "UIShopSpecialGachaPanel",
        [znShopCategoryType.Type1] = "UIShopGroupPanel",
        [znShopCategoryType.Type2] = "UIShopPackagePanel",
        [znShopCategoryType.Type3] = "UIShopSubscriptionPackagePanel",
        [znShopCategoryType.Type4] = "UIShopGridPanel",
        [znShopCategoryType.Type5] = "UIShopPersonalPackagePanel",
        [znShopCategoryType.Type6] = "UIShopSpecialPackagePanel",
        [znShopCategoryType.Gacha_3] = "UIShopSpecialWeaponGachaPanel",
    };

    readonly List<znDataInfoShopCategory> _categories = [];
    readonly znUIKeyAlarmList _redDot = new(znShopAlarmChecker.CheckCategory);
    IReadOnlyList<PanelPage> _pages = [];

    /// <summary>The page that is shown.</summary>
    public znUIShopCategoryPanel? currCategoryUI => GetPanel(tapIndex) as znUIShopCategoryPanel;

    protected override IReadOnlyList<PanelPage> Pages => _pages;

    protected override znE_CONTENTS_HELP_TYPE Help => znE_CONTENTS_HELP_TYPE.Shop;

    protected override int FirstTab => TabOf(First);

    public override void Show(bool isShow)
    {
        if (isShow) ShowTabs();
        else ClearMeta();
        base.Show(isShow);
    }

    /// <summary>A purchase can show or hide a tab. If the open one is hidden, the first one opens.</summary>
    public override void SetData()
    {
        ShowTabs();
        if (tapIndex < _categories.Count && !IsShown(_categories[tapIndex])) SetTap(FirstTab);
        else base.SetData();
    }

    /// <summary>A tab that is hidden leads to the first one.</summary>
    public override void SetTap(int tab)
    {
        if (tab < 0 || tab < _categories.Count && !IsShown(_categories[tab])) tab = FirstTab;
        if (tab != tapIndex || IsMeta(znUIMetaType.SubTap)) base.SetTap(tab);
    }

    /// <summary>The place of the category with this index; that of the first one where there is none.</summary>
    public int GetIndex(int tapIndex)
    {
        var found = _categories.FindIndex(category => category.sortIndex == tapIndex && IsShown(category));
        return Math.Max(found < 0 ? _categories.FindIndex(IsShown) : found, 0);
    }

    /// <summary>The tutorial opens a category and a group of it.</summary>
    public void TutorialEvent(int index, int tapIndex)
    {
        SetTap(GetIndex(index));
        TutorialEvent(tapIndex);
    }

    public bool TutorialEvent(int tapIndex)
    {
        if (tapIndex < 0 || currCategoryUI is not { } page) return false;
        page.TutorialEvent(tapIndex);
        return true;
    }

    protected override int TabOf(int tap) => GetIndex(tap);

    protected override void Created()
    {
        znDataInfoShopCategory.GetCategoryData(_categories);
        _pages = [.. _categories.Select((category, i) => new PanelPage($"{i}", Templates[category.type], znE_NEED_GOODS_CONTENTS.None, Data: category))];
        tapButtons!.EventBind(this, [.. _pages.Select(page => page.Button)], [.. _categories.Select(category => category._name_key)]);
        for (var i = 0; i < _categories.Count; i++)
        {
            var tab = tapButtons.tabs[i].Node;
            _redDot.AddAlarm(_categories[i]._key, tab);
            if (tab.Find("SaleText") is { } sale) sale.Active = _categories[i].IsDiscountExist();
        }
    }

    void ShowTabs()
    {
        for (var i = 0; i < _categories.Count; i++) tapButtons!.tabs[i].Node.Active = IsShown(_categories[i]);
    }

    protected override void SetSide() => _redDot.UpdateAlarm(0.3f);

    /// <summary>The smith has a tab of his own only once there are special weapons; offers are there while one is open; some tabs are for good customers.</summary>
    static bool IsShown(znDataInfoShopCategory category) =>
        (category.type != znShopCategoryType.Type5 || znPersonalShopManager.Instance.Left is not null)
        && (category.type != znShopCategoryType.Gacha_3 || otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.SpecialWeapon)) && Player.GetVIPShopActiveCheck(category);
}
