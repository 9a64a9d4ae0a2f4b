/*
 * Turns the rows of one package into draw buttons and sends the purchase that a click asks for.
 * SetData must come first, since the click handlers look up their row in the package it stores.
 * Each handler stops unless CheckGachaAvailable passes; then an advertisement or a message box
 * precedes the request, while the batch button leaves both the count and the request to a popup.
 */
namespace Wardens.Game;

/// <summary>The buttons that draw from a package: for an advertisement, once, or many times. Each takes the row with its own getType.</summary>
public sealed class znUIGachaButtonGroup : Widget
{
    [Child] znGachaCostButton? BtnGachaAD, BtnGachaBasic, BtnGachaBatch;

    znDataInfoShopPackage? _package;

    public void SetData(znDataInfoShopPackage package)
    {
        _package = package;
        Show(BtnGachaAD, znShopGetType.AD, _ => 1);
        Show(BtnGachaBasic, znShopGetType.Basic, _ => 1);
        // BatchCount is 0 when not even one draw can be paid; the button then shows the price of
        // one.
        Show(BtnGachaBatch, znShopGetType.Batch, row => Math.Max(1, BatchCount(row)));
        // If the player can pay for one draw at most, a single button will do.
        if (!BtnGachaBasic || !BtnGachaBatch || RowOf(znShopGetType.Basic) is not { } one || RowOf(znShopGetType.Batch) is not { } many || BatchCount(many) > 1) return;
        BtnGachaBasic.Node.Active = false;
        BtnGachaBatch.SetCost(one, 1);
    }

    [Button("BtnGachaAD", Optional = true)]
    void GachaAD()
    {
        if (RowOf(znShopGetType.AD) is not { } row || !znGameUtil.CheckGachaAvailable(row, out var used, 1) || used.buyType != znE_BUY_TYPE.AD) return;
        // Kept in a local, because SetData may replace _package before the advertisement is over.
        var package = _package!;
        znADViewPacket.Request(() =>
        {
            znAnalyticsTracker.Instance.TraceADGacha((int)package.type);
            znShopGachaPurchasePacket.Request(package._key, used._key, 1);
        });
    }

    [Button("BtnGachaBasic", Optional = true)]
    void GachaBasic()
    {
        if (RowOf(znShopGetType.Basic) is not { } row || !znGameUtil.CheckGachaAvailable(row, out var used, 1)) return;
        var package = _package!;
        Ui.OfferMessageBox(znGameText.GetText("GT_Gacha_Execution"), $"{znGameText.GetText("GT_Gacha_Execution_Desc")}\n{znUIShopItem.GetLockedRewardsText(row)}".TrimEnd(), () =>
        {
            // Checked again on confirmation, since the offer may have changed while the box was
            // open.
            if (znGameUtil.CheckShopDataValid(used)) znShopGachaPurchasePacket.Request(package._key, used._key, 1);
        }, () => { }, used, 1);
    }

    /// <summary>Asks how often.</summary>
    [Button("BtnGachaBatch", Optional = true)]
    void GachaBatch()
    {
        if (RowOf(znShopGetType.Batch) is not { } row || !znGameUtil.CheckGachaAvailable(row, out var used, 1)) return;
        Ui.CreatePopup("UIGachaBatchPopup", new BatchOffer(_package, used, otherData.gachaBatchIncreaseCount, BatchCount(row), IsGacha: true));
    }

    /// <summary>As often as the player can pay, up to the usual number.</summary>
    static int BatchCount(znDataInfoShop row)
    {
        // With a usual number of 10, a price of 300 and 1000 held, 1000 / 300 gives 3 draws. A
        // price of 0 gives the usual number and avoids a division by zero.
        var goods = znGameUtil.GetGachaGoodsType(row, out var price, 1);
        var held = Player.goodsInfo.GetGoods(goods);
        return (int)Math.Min(otherData.gachaBatchMinCount, price > 0 ? held / price : otherData.gachaBatchMinCount);
    }

    znDataInfoShop? RowOf(znShopGetType type) => _package?.dataList.Find(row => row.getType == type);

    void Show(znGachaCostButton? button, znShopGetType type, Func<znDataInfoShop, int> count)
    {
        if (!button) return;
        button.Node.Active = RowOf(type) is not null;
        if (RowOf(type) is { } row) button.SetCost(row, count(row));
    }
}
