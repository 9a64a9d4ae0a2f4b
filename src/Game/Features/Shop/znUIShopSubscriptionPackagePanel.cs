namespace Wardens.Game;

/// <summary>The tab of the shop with subscriptions, which pay each day.</summary>
public sealed class znUIShopSubscriptionPackagePanel : znUIShopCategoryPanel
{
    [Child] znUIListView<znUIShopItemSubscription> ListView;

    /// <summary>Lists the products that can be bought before those that run.</summary>
    public override void SetData(znDataInfoShopCategory category, znShopCategoryType type)
    {
        base.SetData(category, type);
        var rows = category.dataList.SelectMany(group => group.dataList).SelectMany(package => package.dataList)
            .Where(row => row.IsValid(true) && znInAppPurchaseManager.IsAvailable(row));
        ListView.Fill([.. rows.OrderBy(row => Player.GetShopInfo(row._key) is { buyCount: > 0 } ? 0 : 1).ThenBy(row => row.sortIndex)], (cell, row) => cell.SetData(row));
    }
}

/// <summary>A product that pays at once and on each of its days; once bought it tells how many are left.</summary>
public sealed class znUIShopItemSubscription : znUIShopItem
{
    [Child] znUIListView<znUIOfflineRewardItem> Rewards, SubRewards;

    public override void SetData(znDataInfoShop row)
    {
        base.SetData(row);
        Rewards.Fill(znGameUtil.GetAllRewards(row.rewardKey), (cell, reward) => cell.SetData(reward));
        SubRewards.Fill(Find<znDataInfoShop>(row.shopKey) is { } daily ? znGameUtil.GetAllRewards(daily.rewardKey) : [], (cell, reward) => cell.SetData(reward));
    }

    protected override string SubDesc(int left)
    {
        if (left > 0) return "";
        if (Player.GetShopSubscriptionInfo(data._key) is not { startTick: > 0 } running) return znGameText.GetText("GT_Need_Get_Post_Product");
        var last = new DateTime(running.startTick).Date.AddDays(data.productCount - 1);
        return znGameText.GetText("GT_Shop_Subscription_Remain_Day", Math.Max((last - znGameUtil.GetServerTime().Date).Days, 0) + 1);
    }
}
