/*
 * Lists the contents of the bag one tab at a time. SetTap and the panel's meta value choose the
 * tab; SetData then collects its things, keeps them in _things and fills the cells from them.
 */
namespace Wardens.Game;

/// <summary>
/// The values double as tab indexes, so their order must match the tab buttons. Count is no tab and
/// yields an empty list.
/// </summary>
public enum znInventoryTab { SoulStone, Goods, UseableItem, Count }

/// <summary>The player's bag: stones of wardens, goods, and what can be used.</summary>
public sealed class znUIInventoryPanel : znUIPanelHaveTitleBar
{
    [Child] znUIListView<znUIInventoryItem> ListView;
    [Child] Node NotifyUseableItem, Nothing;

    znInventoryTab _selectTap = znInventoryTab.Goods;
    /// <summary>
    /// In the order of the cells, since GetFindItem uses an index in here to scroll. Usable items
    /// are found only while their tab is loaded.
    /// </summary>
    List<object> _things = [];

    public override void Show(bool isShow)
    {
        // Hiding the panel resets the tab, so it reopens on goods.
        if (!isShow) _selectTap = znInventoryTab.Goods;
        base.Show(isShow);
    }

    public override void SetTap(int tab)
    {
        _selectTap = (znInventoryTab)tab;
        SetData();
    }

    public override void SetData()
    {
        // A tab given as meta value overrides the remembered one.
        if (IsMeta(znUIMetaType.Tap)) _selectTap = (znInventoryTab)GetMetaValue(znUIMetaType.Tap);
        UpdateTitleBar(znE_NEED_GOODS_CONTENTS.Inventory);
        UpdateContentsHelp(znE_CONTENTS_HELP_TYPE.Inventory, 1);
        tapButtons!.Select((int)_selectTap);
        NotifyUseableItem.Active = Player.inventory.Count > 0;
        _things = [.. Things(_selectTap)];
        Nothing.Active = _things.Count == 0;
        ListView.Fill(_things, (item, thing) => item.SetData(thing));
    }

    /// <summary>Scrolls to an item that can be used and returns its cell, for the tutorial to point at.</summary>
    public znUIInventoryItem? GetFindItem(int key) => ListView.ScrollTo(_things.FindIndex(thing => thing is znInventoryItemInfo item && item.key == key));

    /// <summary>
    /// Entries with a count of 0 are left out. Goods are an enum and must be boxed by Cast, while
    /// the other two are classes and convert by themselves.
    /// </summary>
    static IEnumerable<object> Things(znInventoryTab tab)
    {
        return tab switch
        {
            znInventoryTab.SoulStone => Player.goodsInfo.leaderStone.infoList.Where(stone => stone.count > 0),
            znInventoryTab.Goods => Enum.GetValues<znE_GOODS_TYPE>().Where(type => znGameUtil.CheckInventoryGoods(type) && Player.goodsInfo.GetGoods(type) > 0).Cast<object>(),
            znInventoryTab.UseableItem => Player.inventory.Where(item => item.count > 0),
            _ => [],
        };
    }
}
