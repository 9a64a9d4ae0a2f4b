namespace Wardens.Game;

/// <summary>A product on the shelf: what it is, how often it can still be had and until when, and what it costs. What cannot be bought says why.</summary>
public class znUIShopItem : Widget
{
    /// <summary>The colour of a picture whose product cannot be bought.</summary>
    public static readonly Color UnavailableColor = new(255, 255, 255, 76);

    [Child] Image Icon;
    [Child] Text Name, BuyCountText, SubDescText, ShowCount, LockDesc, TimeText, MileageText;
    [Child] PriceTag BtnBuy;
    [Child] Node Notify, Lock, LockIcon, PriceNotice, Time, MileageCount, EffectParent, EffectParent2;

    znEffectObject? _back, _front;

    public znDataInfoShop data { get; private set; } = null!;

    /// <summary>When its sale ends.</summary>
    protected virtual DateTime End => data.endTime;

    /// <summary>The certain rewards of a product; empty if they are still to be drawn. Leaves out the next offer of a chain, which is no reward.</summary>
    public static List<znRewardInfoParam> GetCertainRewards(znDataInfoShop row) => Find<znDataInfoRewardGroup>(row.rewardKey) is { isCertain: true }
        ? znGameUtil.GetAllRewards(row.rewardKey).FindAll(reward => reward.pType != znRewardType.RelayShop) : [];

    /// <summary>Names the rewards of a product that the player cannot use yet. Shown wherever he is asked to pay.</summary>
    public static string GetLockedRewardsText(znDataInfoShop row) =>
        znGameUtil.GetLockedRewardsText(znGameUtil.GetAllRewards(row.rewardKey).FindAll(reward => reward.pType != znRewardType.RelayShop));

    /// <summary>The description of a product, or else of its only reward.</summary>
    public static string GetDescription(znDataInfoShop row) =>
        row.desc.Length > 0 ? znGameText.GetText(row.desc) : GetCertainRewards(row) is [var only] ? znGameUtil.GetRewardUse(only) : "";

    public virtual void SetData(znDataInfoShop row)
    {
        data = znGameUtil.GetPaidRow(row, 1);
        var left = Player.GetPurchasesLeft(data);
        znAddressables.LoadImage(data.atlas, data.image, Icon);
        Name.Value = data.GetName();
        SetCounts(left);
        SetNotice();
        SetLock(left);
        Notify.Active = data.IsFreeBuyType() || data != row;
        BtnBuy.SetData(data);
        Time.Active = End != DateTime.MaxValue;
        RunEachSecond(Time.Active ? SetTime : null);
    }

    /// <summary>The text behind the number left: how often the product is restocked.</summary>
    protected virtual string SubDesc(int left) => GetRestockText(data.resetType);

    /// <summary>The purchases that are left, such as "2/5". The number is red when it is 0.</summary>
    public static string Left(int left, int count) => znGameText.GetColorString(Theme.ColorOf(left > 0 ? "gain" : "short"), $"{left}") + $"/{count}";

    /// <summary>How often a product is restocked, such as "a day"; empty if never.</summary>
    public static string GetRestockText(znE_TIMER_TYPE reset) =>
        reset is znE_TIMER_TYPE.Daily or znE_TIMER_TYPE.Weekly or znE_TIMER_TYPE.Monthly ? znGameText.GetText($"GT_Shop_Per_{reset}") : "";

    /// <summary>Shows the amount, the purchases that are left, and the rope that a purchase with money brings.</summary>
    void SetCounts(int left)
    {
        ShowCount.Value = data.showCount > 0 ? znGameText.GetCommaString(data.showCount)
            : GetCertainRewards(data) is [{ pCount: > 1 } only] ? znGameText.GetNumberShort(only.pCount) : "";
        BuyCountText.Node.Active = data.buyCount > 0;
        BuyCountText.Value = Left(left, data.buyCount);
        SubDescText.Value = SubDesc(left);
        SubDescText.Node.Active = SubDescText.Value.Length > 0;
        MileageCount.Active = data.mileageCount > 0;
        MileageText.Value = $"+{data.mileageCount}";
    }

    /// <summary>Why it is a bargain.</summary>
    void SetNotice()
    {
        var notice = data.offerPercent.Length > 0 ? data.GetOfferPercent(isSpaceLine: false)
            : data.overpriced > 0 ? znGameText.GetText("GT_PersonalShopRateValue", data.overpriced)
            : IsFirstPurchaseBonus(data) ? znGameText.GetText("GT_FirstPurchase_Merit", $"×{data.subCount}") : "";
        PriceNotice.Active = notice.Length > 0;
        PriceNotice.Find("Text")!.Get<Text>()!.Value = notice;
    }

    /// <summary>What cannot be bought says why; what was not earned yet has a lock without a word.</summary>
    void SetLock(int left)
    {
        var reason = data.buyCount > 0 && left < 1 ? "GT_Shop_BuyCount_Empty" : !data.IsValid(true) ? "GT_Shop_Discontinue" : "";
        var isLocked = reason.Length > 0 || data.getType == znShopGetType.Bonus && !znShopAlarmChecker.CheckBonus(data);
        (Lock.Active, BtnBuy.Node.Active, LockIcon.Active) = (isLocked, !isLocked, reason.Length == 0);
        LockDesc.Key = reason;
        // Effects behind and in front of the product, while it can be bought.
        znEffectManager.Instance.Replace(ref _back, isLocked ? "" : data.effectName, EffectParent);
        znEffectManager.Instance.Replace(ref _front, isLocked ? "" : data.effectName2, EffectParent2);
        if (isLocked) (Icon.Color, ShowCount.Color, Name.Color) = (UnavailableColor, UnavailableColor, Theme.ColorOf("mist"));
    }

    /// <summary>True when the next purchase with money is the first of this pack, which brings more.</summary>
    static bool IsFirstPurchaseBonus(znDataInfoShop row) =>
        row is { buyType: znE_BUY_TYPE.Cash, subCount: > 1, buyCount: < 1 } && Player.GetShopInfo(row._key) is not { complete: true };

    void SetTime()
    {
        var left = End - znGameUtil.GetServerTime();
        TimeText.Value = left > TimeSpan.Zero ? znGameText.GetTimeTwoPartShortString(left) : znGameText.GetText("GT_Period_End_Title");
    }

    /// <summary>Held down, the picture tells what is sold.</summary>
    protected override string? GetTooltip(string name) => name != Icon.Node.Name ? null
        : GetCertainRewards(data) is [var first, ..] ? znGameUtil.GetRewardTip(first) : GetDescription(data);

    /// <summary>Tells more about the product: the odds of what is still to be drawn, the card of a special weapon, the contents of a box, or else its tip.</summary>
    [Button("Icon")]
    void Explain()
    {
        var rewards = GetCertainRewards(data);
        if (rewards.Count == 0) Ui.CreatePopup("UIProbabilityPopup", data);
        else if (rewards is [{ pType: znRewardType.SpecialWeapon } only] && Player.GetSpecialWeaponInfo(only.pValue) is { } weapon)
            Ui.CreatePopup("UICommonSpecialWeaponInfoPopup", weapon);
        else if (rewards is [var box] && znUIOfflineRewardItem.PackageOf(box) is { } package) Ui.CreatePopup("UIProbabilityPopup", package);
        else ShowTooltip(GetTooltip(Icon.Node.Name), Icon.Node);
    }

    [Button("BtnBuy")]
    void Buy()
    {
        if (znGameUtil.CheckShopDataValid(data)) PurchaseItem(data);
    }

    /// <summary>Returns false, and tells the player, if some of the rewards would be lost.</summary>
    public static bool HasRoom(znDataInfoShop row, int count)
    {
        var hasRoom = Player.goodsInfo.HasRoom(znGameUtil.GetAllRewards(row, count));
        if (!hasRoom) Ui.MessageBoxGameText("GT_Ticket_Max");
        return hasRoom;
    }

    /// <summary>Buys a product. A free one comes at once or after an advertisement; for one that costs goods, the player is asked how many he wants.</summary>
    /// <param name="isAsked">The player has said that he wants it, and knows the price.</param>
    public static void PurchaseItem(znDataInfoShop row, bool isAsked = false)
    {
        if (!row.isActive || !row.IsValid(true)) return;
        switch (row.buyType)
        {
            case znE_BUY_TYPE.Cash when row.buyCount > 0 && Player.GetShopInfo(row._key) is { buyCount: < 1 }: Ui.MessageBoxGameText("GT_Shop_BuyCount"); break;
            case znE_BUY_TYPE.Cash: znInAppPurchaseManager.Instance.Purchase(row); break;
            case not znE_BUY_TYPE.Cash when row.getType != znShopGetType.Personal && !HasRoom(row, 1): break;
            case znE_BUY_TYPE.AD or znE_BUY_TYPE.Free when row.IsPaidByAds(Player.GetPurchasesLeft(row)):
                znADViewPacket.Request(() => znShopPurchasePacket.Request(row._key, (int)row.getType, 1));
                break;
            case znE_BUY_TYPE.Free: znShopPurchasePacket.Request(row._key, (int)row.getType, 1); break;
            case var type when !Player.goodsInfo.CheckGoods(znGameUtil.ConvertGoodsType(type), row.buyValue): znGameUtil.ShowEmptyGoods(znGameUtil.ConvertGoodsType(type)); break;
            case var _ when isAsked: znShopPurchasePacket.Request(row._key, (int)row.getType, 1); break;
            default: Ui.CreatePopup("UIGachaBatchPopup", new BatchOffer(Find<znDataInfoShopPackage>(row.packageKey), row, 1, 1, IsGacha: false)); break;
        }
    }
}
