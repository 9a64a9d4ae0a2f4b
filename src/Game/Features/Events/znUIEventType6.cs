namespace Wardens.Game;

/// <summary>The stall of a feast: it sells for the coins of the feast.</summary>
public sealed class znUIEventType6 : znUIEventTypeBase
{
    [Child] znUIListView<StallItem> ListView;
    [Child] znUIGoodsInfo Coin, OtherCoin;

    public override void SetData(znEventInfoItem info)
    {
        base.SetData(info);
        var packages = new List<znDataInfoShopPackage>();
        if (info.data.shopPackageType != znShopPackageType.Count) znDataInfoShopPackage.GetPackageData(info.data.shopPackageType, packages);
        // Stalls of several feasts can share a type.
        var wares = packages.Where(package => package.IsValid()).SelectMany(package => package.dataList).Where(row => row.isActive && row.IsValid(true)).ToList();
        // The goods that the stall takes, two kinds at most. Free wares and those for money take none.
        var coins = wares.Where(row => !row.IsFreeBuyType() && row.buyType != znE_BUY_TYPE.Cash).Select(row => znGameUtil.ConvertGoodsType(row.buyType)).Distinct().ToList();
        Coin.SetData(coins.Count > 0 ? coins[0] : znE_GOODS_TYPE.Count);
        OtherCoin.SetData(coins.Count > 1 ? coins[1] : znE_GOODS_TYPE.Count);
        wares.Sort(znGameUtil.Comparer);
        ListView.Fill(wares, (cell, row) => cell.SetData(row));
    }
}

/// <summary>Something that lies on the stall, with its price, how much of it is left, and how often there is more.</summary>
public sealed class StallItem : Widget
{
    [Child("OfflineRewardItem")] znUIOfflineRewardItem _reward;
    [Child] Text Name;
    [Child] Text Left;
    [Child] PassBuyButton BtnBuy;
    [Child] Node SoldOut;

    public void SetData(znDataInfoShop row)
    {
        if (Need<znDataInfoRewardGroup>(row.rewardKey)?.GetReward() is { } reward) _reward.SetData(reward.GetInfoParam());
        Name.Value = row.GetName();
        var left = Player.GetShopInfo(row._key)?.buyCount ?? row.buyCount;
        Left.Value = row.buyCount > 0 ? $"{left} / {row.buyCount} {znUIShopItem.GetRestockText(row.resetType)}" : "";
        SoldOut.Active = row.buyCount > 0 && left < 1;
        BtnBuy.SetData(row._key, SoldOut.Active);
    }
}
