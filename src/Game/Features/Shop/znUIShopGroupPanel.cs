namespace Wardens.Game;

/// <summary>A tab of the shop with products: a shelf for each group.</summary>
public sealed class znUIShopGroupPanel : znUIShopCategoryAndGroupPanel
{
    static readonly ShopGroupPage Shelf = new("UIShopGroupView", znE_NEED_GOODS_CONTENTS.Shop);

    [Child] Node BtnSpecialReward;

    /// <summary>Shows how far the player has come towards the rewards for buying often here.</summary>
    public override void SetTab(int place)
    {
        base.SetTab(place);
        BtnSpecialReward.Active = Shown?.specialData is not null;
        if (Shown is not { specialData: { } special } group) return;
        BtnSpecialReward.Find("Text")!.Get<Text>()!.Value = $"{Player.GetShopGroupTotalBuyCount(group._key)}/{group.totalBuyCount}";
        BtnSpecialReward.Find("Notify")!.Active = znShopSpecialRewardChecker.Check(special);
    }

    protected override bool Waits(znDataInfoShopGroup group) => znShopAlarmChecker.CheckGroup(group._key);

    protected override string TabName(znDataInfoShopGroup group, int place) => $"{place}";

    protected override ShopGroupPage PageOf(znDataInfoShopGroup group) => Shelf;

    protected override void Fill(znUIBase page, znDataInfoShopGroup group) => (page as znUIShopGroupView)?.SetData(group.dataList);

    [Button("BtnSpecialReward")]
    void ShowSpecialReward()
    {
        if (Shown?.specialData is { } special) Ui.CreatePopup("UIShopSpecialRewardPopup", special);
    }
}

/// <summary>A shelf with the products of a group.</summary>
public sealed class znUIShopGroupView : znUIBase
{
    [Child] znUIListView<znUIShopItem> ListView;

    /// <summary>What can be bought stands before what cannot.</summary>
    public void SetData(IReadOnlyList<znDataInfoShopPackage> packages)
    {
        var rows = packages.Where(package => package.IsValid()).SelectMany(package => package.dataList)
            .Where(row => znInAppPurchaseManager.IsSold(row) && (!row.isSequential || znGameUtil.CheckCreateShopSequentialItem(row))).ToList();
        rows.Sort(znGameUtil.Comparer);
        ListView.Fill(rows, (cell, row) => cell.SetData(row));
    }
}

/// <summary>A tab of the shop with one shelf for all of its products.</summary>
public sealed class znUIShopPackagePanel : znUIShopCategoryPanel
{
    [Child] znUIShopGroupView View;

    public override void SetData(znDataInfoShopCategory category, znShopCategoryType type)
    {
        base.SetData(category, type);
        View.SetData([.. category.dataList.SelectMany(group => group.dataList)]);
    }
}
