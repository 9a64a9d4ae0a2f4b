/*
 * Builds its tabs from the exchange groups in the tables, one page for each group. A Type1 group
 * gets a page with inner tabs, one for each package; other groups get one grid with the goods of
 * their packages together. Each page carries its group as Data, and both kinds of page fill
 * themselves only from a param that is such a group. Their cells are the same: they read the
 * player's stock and slips when they are filled, and ask before they send a purchase.
 */
namespace Wardens.Game;

/// <summary>The exchange: what is left over becomes slips elsewhere, and slips become goods here.</summary>
public sealed class znUIExChangePanel : PagedPanel
{
    /// <summary>
    /// Empty until Created has run; TabOf answers 0 until then, since a failed search gives -1 and
    /// is raised to 0.
    /// </summary>
    IReadOnlyList<PanelPage> _pages = [];

    protected override IReadOnlyList<PanelPage> Pages => _pages;

    protected override znE_CONTENTS_HELP_TYPE Help => znE_CONTENTS_HELP_TYPE.None;

    /// <summary>Finds a tab by its index in the tables. An unknown index leads to the first tab.</summary>
    protected override int TabOf(int tap) => Math.Max(_pages.ToList().FindIndex(page => page.Data is znDataInfoExChangeGroup group && group.sortIndex == tap), 0);

    protected override void Created()
    {
        znDataInfoExChangeGroup.GetExChangeGroupList(out var groups);
        _pages = [.. groups.Select((group, place) => new PanelPage($"{place}", group.type == znE_EXCHANGE_GROUP_TYPE.Type1
            ? "UIExChangeGroupPanel" : "UIExChangeGridPanel", znE_NEED_GOODS_CONTENTS.ExChange, Data: group))];
        // Binds after _pages is set, because the button names are taken from it. Pages and
        // captions both follow the order of groups, so each caption lands on its own button.
        tapButtons!.EventBind(this, [.. _pages.Select(page => page.Button)], [.. groups.Select(group => group._name_key)]);
    }
}

/// <summary>A tab of the exchange with all of its goods.</summary>
public sealed class znUIExChangeGridPanel : znUITapPanel
{
    [Child] znUIListView<znUIExChangeItem> ListView;

    public override void SetTapData(object? param)
    {
        // Joins the goods of the packages in table order into one list. A param that is not a
        // group leaves the list as it was.
        if (param is znDataInfoExChangeGroup group) ListView.Fill(group.dataList.SelectMany(package => package.dataList).ToList(), (cell, row) => cell.SetData(row));
    }
}

/// <summary>A tab of the exchange with a tab for each package.</summary>
public sealed class znUIExChangeGroupPanel : znUITapPanel
{
    [Child] znUIListView<znUIExChangeItem> ListView;
    [Child] znUITabButtons TapButtons;

    List<znDataInfoExChangePackage> _packages = [];
    int _selected;

    public override void SetTapData(object? param)
    {
        // A group without packages stops here, so the upper bound of the clamp below is at least
        // 0; Math.Clamp throws when its upper bound is under the lower one.
        if (param is not znDataInfoExChangeGroup { dataList.Count: > 0 } group) return;
        // Compares the list by reference, not by content: the tabs are bound again only when a
        // different list instance comes.
        if (_packages != group.dataList)
        {
            _packages = group.dataList;
            TapButtons.EventBind(this, [.. _packages.Select(package => $"Package{package._key}")], [.. _packages.Select(package => package._name_key)]);
        }
        // A SubTap given by the caller wins over the tab chosen last, and is forced into range:
        // with 3 packages, 5 becomes 2.
        SetTab(IsMeta(znUIMetaType.SubTap) ? Math.Clamp(GetMetaValue(znUIMetaType.SubTap), 0, _packages.Count - 1) : _selected);
    }

    public override void Event_Click(string name)
    {
        if (TapButtons.IndexOf(name) is >= 0 and var place) SetTab(place);
        else base.Event_Click(name);
    }

    protected override void Created() => TapButtons.EventBind(this);

    void SetTab(int place)
    {
        // A place past the last package changes nothing, neither the selection nor the goods
        // shown.
        if (place >= _packages.Count) return;
        _selected = place;
        TapButtons.Select(place);
        ListView.Fill(_packages[place].dataList, (cell, row) => cell.SetData(row));
    }
}

/// <summary>Goods that are sold for slips: the amount, how many are left until the next reset, and the price.</summary>
public sealed class znUIExChangeItem : Widget
{
    [Child] znUIOfflineRewardItem OfflineRewardItem;
    [Child] Text Name, BuyCountText, BuyCostText;
    [Child] Button BtnBuy;
    [Child] Node Lock, EffectParent, EffectParent2;

    znEffectObject? _back, _front;

    public void SetData(znDataInfoExChangeItem row)
    {
        SetButtonArgument(row);
        // This buyCount is read as how many can still be bought, not how many were: at 0 the
        // button gives way to the lock. Goods without a record count as 0 as well.
        var left = Player.exchangeGroupList.infoList.Find(item => item.key == row._key)?.buyCount ?? 0;
        Name.Value = row.GetName();
        if (Find<znDataInfoRewardGroup>(row.rewardKey)?.GetReward() is { } reward) OfflineRewardItem.SetData(reward.GetInfoParam());
        BuyCountText.Value = $"{znUIShopItem.Left(left, row.buyCount)} {znUIShopItem.GetRestockText(row.resetType)}";
        BuyCostText.Value = znGameText.GetCommaString(row.buyValue);
        // Only the look changes, so that a touch still reaches Buy, which tells the player that
        // slips are missing.
        BtnBuy.LooksDisabled = !Player.goodsInfo.CheckGoods(znE_GOODS_TYPE.ExChangePoint, row.buyValue);
        (BtnBuy.Node.Active, Lock.Active) = (left > 0, left < 1);
        OfflineRewardItem.Node.GetOrAdd<Veil>().Color = left > 0 ? Color.White : znUIShopItem.UnavailableColor;
        if (left < 1) Name.Color = Theme.ColorOf("mist");
        znEffectManager.Instance.Replace(ref _back, left > 0 ? row.effectName : "", EffectParent);
        znEffectManager.Instance.Replace(ref _front, left > 0 ? row.effectName2 : "", EffectParent2);
    }

    [Button("BtnBuy")]
    void Buy(znDataInfoExChangeItem row)
    {
        // The slips are counted again at the touch, since the look of the button dates from the
        // last fill. Then there must be room for all the rewards, and only a yes from the player
        // sends the request.
        if (!Player.goodsInfo.CheckGoods(znE_GOODS_TYPE.ExChangePoint, row.buyValue)) Ui.MessageBoxGameText("GT_NotEnoughExChangePoint");
        else if (!Player.goodsInfo.HasRoom(znGameUtil.GetAllRewards(row.rewardKey))) Ui.MessageBoxGameText("GT_Ticket_Max");
        else Ui.AskGameText("GT_CanDoExChange", () => znExChangeBuyPacket.Request(row._key));
    }
}
