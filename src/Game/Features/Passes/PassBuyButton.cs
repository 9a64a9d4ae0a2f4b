namespace Wardens.Game;

/// <summary>Opens the second row of a pass for the price that stands on it.</summary>
public sealed class PassBuyButton : Widget
{
    [Child] Text BuyCostText;

    znDataInfoShop? _product;

    /// <summary>Shows the price until the row is the player's.</summary>
    public void SetData(int shopKey, bool isBought)
    {
        _product = Find<znDataInfoShop>(shopKey);
        Node.Active = !isBought && _product is not null;
        if (!Node.Active) return;
        Node.Get<PriceTag>()!.SetData(_product!);
        if (IsInMail(_product!)) BuyCostText.Key = "GT_Check_Post_Get_Reward";
    }

    /// <summary>Offers a product that belongs to a pass.</summary>
    public static void Buy(znDataInfoShop product)
    {
        if (IsInMail(product)) Ui.MessageBoxGameText("GT_Check_Post_Get_Reward");
        else if (Player.GetShopInfo(product._key) is not null && !Player.CheckAvailableBuyShop(product._key, 1)) Ui.MessageBoxGameText("GT_Shop_BuyCount");
        else if (product.buyCount != 1 || product.IsFreeBuyType() || product.buyType == znE_BUY_TYPE.Cash) znUIShopItem.PurchaseItem(product);
        else Offer(product, znGameUtil.ConvertGoodsType(product.buyType));
    }

    /// <summary>Offers a product of which there is only one, without asking how many.</summary>
    static void Offer(znDataInfoShop product, znE_GOODS_TYPE goods)
    {
        if (!Player.goodsInfo.CheckGoods(goods, product.buyValue)) znGameUtil.ShowEmptyGoods(goods);
        else Ui.OfferMessageBox(product.GetName(), znGameText.GetText(product.desc.Length > 0 ? product.desc : "GT_Premium_Rewared_Buy_Tooltip"),
            () => znShopPurchasePacket.Request(product._key, (int)product.getType, 1), () => { }, goods, product.buyValue, znGameText.GetText("GT_ThreeDayPass_Buy"));
    }

    [Button]
    void Click()
    {
        if (_product is not null) Buy(_product);
    }

    /// <summary>What was paid with money comes by mail; goods are exchanged at once.</summary>
    static bool IsInMail(znDataInfoShop product) => product.buyType == znE_BUY_TYPE.Cash && Player.GetShopInfo(product._key) is { buyCount: < 1 };
}
