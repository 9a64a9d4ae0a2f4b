namespace Wardens.Game;

/// <summary>The price of a product on the button that buys it. Only what is free is lit, and a price out of reach is grey.</summary>
public sealed class PriceTag : Component
{
    [Child] Image IconBuyType;
    [Child] Text BuyCostText, OldCostText;

    Color _orgCostColor;

    /// <summary>Only lights the button for a free product. Cells are reset before they are filled, which puts it out again.</summary>
    public void SetData(znDataInfoShop row)
    {
        var (isFree, isAds) = (row.IsFreeBuyType(), row.IsPaidByAds(Player.GetPurchasesLeft(row)));
        znGameUtil.GetBuyInfo(isAds ? znE_BUY_TYPE.AD : row.buyType, 0, out var icon, out _);
        znGameUtil.GetBuyInfo(row, out _, out var price);
        var sale = row.buyType == znE_BUY_TYPE.Cash ? row.discountData : null;
        OldCostText.Node.Active = sale is not null;
        OldCostText.Value = price;
        if (sale is not null) znGameUtil.GetBuyInfo(row, sale.buyValue, out price);
        znGameUtil.SetBuyInfo(icon, isAds ? znGameText.GetText("GT_ADView") : price, IconBuyType, BuyCostText);
        BuyCostText.Color = isFree ? Theme.ColorOf("label") : _orgCostColor;
        Node.Get<Button>()!.LooksDisabled = !isFree && row.buyType != znE_BUY_TYPE.Cash
            && !Player.goodsInfo.CheckGoods(znGameUtil.ConvertGoodsType(row.buyType), row.buyValue);
        if (!isFree) return;
        Node.Get<Image>()!.Sprite = App.Current.Assets.LoadNow<Sprite>("button-small-primary");
        Node.Get<Button>()!.Pressed = App.Current.Assets.LoadNow<Sprite>("button-small-pressed");
    }

    protected override void Created() => _orgCostColor = BuyCostText.Color;
}
