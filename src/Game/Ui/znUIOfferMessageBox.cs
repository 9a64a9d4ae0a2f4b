/*
 * Fills one message box for several kinds of offer. The public methods write whatever texts their
 * button row needs, then hand that row, the rewards and both callbacks to the private Show, which
 * switches the other rows off and opens the box through the base class. The buttons of the buy and
 * advertisement rows end in the inherited Ok and Cancel, so the base class keeps the callbacks and
 * hides the box before it runs one.
 */
namespace Wardens.Game;

/// <summary>An offer with a name: a plain question, something for a price, or a reward for watching an advertisement.</summary>
public sealed class znUIOfferMessageBox : znUIMessageBox
{
    [Child] Text Title;
    [Child] Node BasicBtns, BuyBtns, ADBtns, BtnBuyCancel, BtnADCancel;
    [Child("BtnBuyOk/Text")] Text _confirmTextBuy;
    [Child("BtnBuyOk/Value")] Text _buyValueText;
    [Child("BtnBuyOk/Icon")] Image _icon;
    [Child("BtnADOk/Text")] Text _confirmTextAD;
    [Child("BtnADCancel/Text")] Text _cancelTextAD;
    [Child] znUIListView<OfferedReward> ListView;

    public void SetData(string label, string message, Action? cb_ok, Action? cb_cancel) => Show(BasicBtns, label, message, [], cb_ok, cb_cancel);

    public void SetDataShop(string label, string message, Action? cb_ok, Action? cb_cancel, znDataInfoShop shop, int buyCount)
    {
        znGameUtil.GetBuyInfo(shop, out var icon, out var price, buyCount);
        SetConfirm(shop.GetName(), icon, price);
        Show(BuyBtns, label, message, [], cb_ok, cb_cancel);
    }

    public void SetDataGoods(string label, string message, Action? cb_ok, Action? cb_cancel, znE_GOODS_TYPE type, double cost, string confirmText)
    {
        // The type Count stands for no icon here, and the price then appears without an "x".
        SetConfirm(confirmText, type == znE_GOODS_TYPE.Count ? "" : znGameUtil.GetGoodsIcon(type), znGameText.GetCommaString(cost));
        Show(BuyBtns, label, message, [], cb_ok, cb_cancel);
    }

    public void SetDataRewardAD(string label, string message, string confirmText, string cancelText, List<znRewardInfoParam> rewards, Action? cb_ok, Action? cb_cancel)
    {
        (_confirmTextAD.Value, _cancelTextAD.Value) = (confirmText, cancelText);
        Show(ADBtns, label, message, rewards, cb_ok, cb_cancel);
    }

    public void SetDataReset(znCharacterInfo leader, Action? cb_ok, Action? cb_cancel)
    {
        SetConfirm(znGameText.GetText("GT_Leader_Reset"), znGameUtil.GetGoodsIcon(znE_GOODS_TYPE.Crystal), znGameText.GetCommaString(otherData.leaderResetCost));
        // The share is a fraction, which P2 multiplies by 100, so 0.5 becomes "50.00 %". The
        // invariant culture keeps that form whatever the system language.
        var share = otherData.leaderResetLevelReturnCostProportion.ToString("P2", System.Globalization.CultureInfo.InvariantCulture);
        Show(BuyBtns, znGameText.GetText("GT_Leader_Reset_Title"), znGameText.GetText("GT_Leader_Reset_Desc", share), znGameUtil.GetResetLeaderGoods(leader), cb_ok, cb_cancel);
    }

    /// <summary>Going back runs neither answer.</summary>
    public override void Close() => Answer(null);

    [Button("BtnBuyOk"), Button("BtnADOk")]
    void Accept() => Ok();

    [Button("BtnBuyCancel"), Button("BtnADCancel")]
    void Refuse() => Cancel();

    /// <summary>
    /// Expects one of the three rows as buttons; another node would leave them all inactive.
    /// Without a cb_cancel both refusing buttons go, as BTN_Cancel does in the base class.
    /// </summary>
    void Show(Node buttons, string label, string message, List<znRewardInfoParam> rewards, Action? cb_ok, Action? cb_cancel)
    {
        Title.Value = label;
        foreach (var row in (Node[])[BasicBtns, BuyBtns, ADBtns]) row.Active = row == buttons;
        BtnBuyCancel.Active = BtnADCancel.Active = cb_cancel is not null;
        ListView.Node.Active = rewards.Count > 0;
        ListView.Fill(rewards, (cell, reward) => cell.SetData(reward));
        // Comes last, since it stores the callbacks and makes the box active, by which time row,
        // title and rewards are set.
        Show(message, cb_ok, cb_cancel);
    }

    /// <summary>
    /// A price of "5" reads "x5" beside an icon and "5" without one. An empty icon name also hides
    /// the image and loads nothing.
    /// </summary>
    void SetConfirm(string text, string icon, string price)
    {
        (_confirmTextBuy.Value, _buyValueText.Value) = (text, icon.Length > 0 ? $"x{price}" : price);
        _icon.Node.Active = icon.Length > 0;
        if (icon.Length > 0) znAddressables.LoadImage(znGameUtil.CommonAtlas, icon, _icon);
    }
}

/// <summary>A reward that an offer shows.</summary>
public sealed class OfferedReward : Component
{
    [Child] Image Icon;
    [Child] Text Count;

    public void SetData(znRewardInfoParam reward)
    {
        znGameUtil.SetRewardIcon(reward, Icon);
        Count.Value = znGameText.GetNumberShort(reward.pCount);
    }
}
