namespace Wardens.Game;

/// <summary>A button that draws: what it does, and for what price.</summary>
public sealed class znGachaCostButton : Component
{
    [Child] Image Icon;
    [Child] Text Name, BuyValue;

    Color _orgColor;

    /// <summary>Shows the price of a row for so many draws; tickets go first. A price that the player cannot pay is red, a free draw that is used up is locked.</summary>
    public void SetCost(znDataInfoShop row, int buyCount)
    {
        var purse = znGameInfo.Instance.goodsInfo;
        if (row.shopKey > 0 && Find<znDataInfoShop>(row.shopKey) is { } linked && CanPay(linked)) row = linked;
        Name.Value = row.GetName();
        znGameUtil.SetBuyInfo(row, Icon, BuyValue, buyCount);
        var isUsedUp = row.IsFreeBuyType() && row.buyCount > 0 && znGameInfo.Instance.GetShopInfo(row._key) is { buyCount: < 1 };
        BuyValue.Color = isUsedUp || !row.IsFreeBuyType() && !CanPay(row) ? Theme.ColorOf(_orgColor == Theme.ColorOf("label") ? "short-on-light" : "short") : _orgColor;
        Node.Get<Control>()!.Interactable = !isUsedUp;

        bool CanPay(znDataInfoShop of) => purse.CheckGoods(znGameUtil.ConvertGoodsType(of.buyType), (double)of.buyValue * buyCount);
    }

    protected override void Created() => _orgColor = BuyValue.Color;
}
