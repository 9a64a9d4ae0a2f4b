namespace Wardens.Game;

/// <summary>A product on the shelf: what it is, how often it can still be had and until when, and what it costs. What cannot be bought says why.</summary>
public class znUIShopItem : Widget
{
    static readonly Color Gone = new(255, 255, 255, 76);

    [Child] Image Icon, IconBuyType;
    [Child] Text Name, BuyCountText, SubDescText, BuyCostText, ShowCount, LockDesc;
    [Child] Button BtnBuy;
    [Child] Node Notify, Lock, PriceNotice;

    Color _nameColor, _costColor;

    public znDataInfoShop data { get; private set; } = null!;

    /// <summary>The last free ones of a day are paid with an advertisement.</summary>
    bool IsForceAds => data is { buyType: znE_BUY_TYPE.Free, subCount: > 0 } && Player.GetShopInfo(data._key) is { } state && state.buyCount <= data.subCount;

    public virtual void SetData(znDataInfoShop row)
    {
        data = row;
        // What nobody has bought yet in a contest's shop has no record.
        var left = row is znDataInfoShopContents ? Player.GetShopContentsInfo(row._key)?.buyCount ?? row.buyCount : Player.GetShopInfo(row._key)?.buyCount ?? 0;
        var reason = row.buyCount > 0 && left < 1 ? "GT_Shop_BuyCount_Empty" : !row.IsValid(true) ? "GT_Shop_Discontinue" : "";
        var isLocked = reason.Length > 0;
        znAddressables.LoadImage(row.atlas, row.image, Icon);
        Icon.Color = isLocked ? Gone : Color.White;
        Name.Value = row.GetName();
        Name.Color = isLocked ? Theme.ColorOf("mist") : _nameColor;
        BuyCountText.Node.Active = row.buyCount > 0;
        BuyCountText.Value = znGameText.GetColorString(Theme.ColorOf(left > 0 ? "gain" : "short"), $"{left}") + $"/{row.buyCount}";
        SubDescText.Value = SubDesc(left);
        ShowCount.Value = row.showCount > 0 ? znGameText.GetCommaString(row.showCount) : "";
        var notice = row.offerPercent.Length > 0 ? row.GetOfferPercent(isSpaceLine: false) : IsFirstMore(row) ? znGameText.GetText("GT_FirstPurchase_Merit", $"×{row.subCount}") : "";
        PriceNotice.Active = notice.Length > 0;
        PriceNotice.Find("Text")!.Get<Text>()!.Value = notice;
        Lock.Active = isLocked;
        if (isLocked) LockDesc.Key = reason;
        BtnBuy.Node.Active = !isLocked;
        Notify.Active = !isLocked && row.IsFreeBuyType();
        SetPrice();
    }

    /// <summary>What stands behind the number left: how often there are new ones.</summary>
    protected virtual string SubDesc(int left) =>
        data.resetType is znE_TIMER_TYPE.Daily or znE_TIMER_TYPE.Weekly or znE_TIMER_TYPE.Monthly ? znGameText.GetText($"GT_Shop_Per_{data.resetType}") : "";

    protected override void Created() => (_nameColor, _costColor) = (Name.Color, BuyCostText.Color);

    /// <summary>True when the next purchase with money is the first of this pack, which brings more.</summary>
    static bool IsFirstMore(znDataInfoShop row) =>
        row is { buyType: znE_BUY_TYPE.Cash, subCount: > 1, buyCount: < 1 } && Player.GetShopInfo(row._key) is not { complete: true };

    /// <summary>Only what is free is lit.</summary>
    void SetPrice()
    {
        string icon, cost;
        if (IsForceAds) znGameUtil.GetBuyInfo(znE_BUY_TYPE.AD, data.buyValue, out icon, out cost);
        else znGameUtil.GetBuyInfo(data, out icon, out cost);
        IconBuyType.Node.Active = icon.Length > 0;
        if (icon.Length > 0) znAddressables.LoadImage("CommonAtlas", icon, IconBuyType);
        BuyCostText.Value = cost;
        var isShort = !data.IsFreeBuyType() && data.buyType != znE_BUY_TYPE.Cash && !Player.goodsInfo.CheckGoods(znGameUtil.ConvertGoodsType(data.buyType), data.buyValue);
        BuyCostText.Color = isShort ? Theme.ColorOf("short") : data.IsFreeBuyType() ? Theme.ColorOf("label") : _costColor;
        BtnBuy.Node.Get<Image>()!.Sprite = App.Current.Assets.Now<Sprite>(data.IsFreeBuyType() ? "button-small-primary" : "button-small-secondary");
    }

    [Button("BtnBuy")]
    void Buy()
    {
        if (!znGameUtil.CheckShopDataValid(data)) return;
        var (key, type) = (data._key, (int)data.getType);
        if (IsForceAds) znADViewPacket.Request(() => znShopPurchasePacket.Request(key, type, 1));
        else PurchaseItem(data);
    }

    /// <summary>Takes what is free, after an advertisement or at once, and asks how many of all else.</summary>
    public static void PurchaseItem(znDataInfoShop row)
    {
        if (!row.isActive || !row.IsValid(true)) return;
        switch (row.buyType)
        {
            case znE_BUY_TYPE.Cash when row.buyCount > 0 && Player.GetShopInfo(row._key) is { buyCount: < 1 }: Ui.MessageBoxGameText("GT_Shop_BuyCount"); break;
            case znE_BUY_TYPE.Cash: znInAppPurchaseManager.Instance.Purchase(row); break;
            case znE_BUY_TYPE.AD: znADViewPacket.Request(() => znShopPurchasePacket.Request(row._key, (int)row.getType, 1)); break;
            case znE_BUY_TYPE.Free: znShopPurchasePacket.Request(row._key, (int)row.getType, 1); break;
            case var type when !Player.goodsInfo.CheckGoods(znGameUtil.ConvertGoodsType(type), row.buyValue): znGameUtil.ShowEmptyGoods(znGameUtil.ConvertGoodsType(type)); break;
            default: Ui.CreatePopup("UIGachaBatchPopup", new BatchOffer(Find<znDataInfoShopPackage>(row.packageKey), row, 1, 1, IsGacha: false)); break;
        }
    }
}
