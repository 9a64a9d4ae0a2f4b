namespace Wardens.Game;

/// <summary>A button that draws: what it does, and for what price.</summary>
public sealed class znGachaCostButton : Component
{
    [Child] Image Icon;
    [Child] Text Name, BuyValue;

    /// <summary>Shows the price of a number of draws, in tickets first. A price that the player cannot pay is grey; a used-up free draw is locked.</summary>
    public void SetCost(znDataInfoShop row, int buyCount)
    {
        row = znGameUtil.GetPaidRow(row, buyCount);
        Name.Value = row.GetName();
        znGameUtil.SetBuyInfo(row, Icon, BuyValue, buyCount);
        var isUsedUp = row.IsFreeBuyType() && row.buyCount > 0 && Player.GetShopInfo(row._key) is { buyCount: < 1 };
        var isShort = !row.IsFreeBuyType() && !Player.goodsInfo.CheckGoods(znGameUtil.ConvertGoodsType(row.buyType), (double)row.buyValue * buyCount);
        var button = Node.Get<Button>()!;
        (button.Interactable, button.LooksDisabled) = (!isUsedUp, isShort);
    }
}
