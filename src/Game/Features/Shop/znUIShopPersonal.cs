/*
 * Shows the open personal offers in two ways: a popup that pages through them one at a time, and a
 * shop tab that lists them together. Both take the offers from znPersonalShopManager, look up the
 * product by the offer's key and draw the scene through OfferScene. Each watches for offers that
 * end: the popup through SetTime, which picks another offer, and the tab through Update, which
 * refills the whole shop panel.
 */
namespace Wardens.Game;

/// <summary>The offers that are open to this player alone, one at a time, with the time that is left.</summary>
public sealed class znUIShopPersonal : znUIPopup
{
    [Child] Text PackageNameText, PackageDescText, BuyCost, RemainTimeText;
    [Child("BtnBuy/Text")] Text _buyText;
    [Child] Image IconBuyType;
    [Child] OfferScene Scene;
    [Child] Node BtnLeft, BtnRight, RemainTime;
    [Child] znUIListView<znUIOfflineRewardItem> Rewards;

    znPersonalShopEntry? _offer;

    public override void SetData()
    {
        var open = znPersonalShopManager.Instance.GetOpenPersonalShopList();
        // A key handed over as meta wins over the offer already shown. If neither is among the
        // open offers, the first open one is taken; with none open the popup closes.
        var key = IsMeta(znUIMetaType.key) ? GetMetaValue(znUIMetaType.key) : _offer?.key;
        _offer = open.Find(offer => offer.key == key) ?? open.FirstOrDefault();
        if (_offer is null || Find<znDataInfoShop>(_offer.key) is not { } product)
        {
            Close();
            return;
        }
        BtnLeft.Active = BtnRight.Active = open.Count > 1;
        (PackageNameText.Value, PackageDescText.Key) = (product.GetName(), product.desc);
        _buyText.Key = product.IsFreeBuyType() ? "GT_Get" : "GT_Buy";
        znGameUtil.SetBuyInfo(product, IconBuyType, BuyCost);
        Rewards.Fill(znGameUtil.GetAllRewards(product.rewardKey), (cell, reward) => cell.SetData(reward));
        Scene.SetData(_offer, product);
        RemainTime.Active = _offer.data.time > 0;
        RunEachSecond(SetTime);
    }

    [Button("BtnBuy")]
    void Buy()
    {
        // Checked again here because the time is only looked at once a second, so the offer can
        // have ended while its button still shows.
        if (_offer is { IsOpen: true } && Find<znDataInfoShop>(_offer.key) is { } product) znUIShopItem.PurchaseItem(product);
    }

    [Button("BtnLeft")]
    void Previous() => Turn(-1);

    [Button("BtnRight")]
    void Next() => Turn(1);

    void Turn(int way)
    {
        var open = znPersonalShopManager.Instance.GetOpenPersonalShopList();
        if (open.Count == 0) return;
        // Adding the count keeps the remainder from going negative: with 3 offers, going left from
        // place 0 gives (0 - 1 + 3) % 3 = 2. An offer no longer in the list counts as -1, so going
        // right leads to place 0.
        _offer = open[(open.FindIndex(offer => offer.key == _offer?.key) + way + open.Count) % open.Count];
        SetData();
    }

    /// <summary>An offer that ends leaves room for the next one.</summary>
    void SetTime()
    {
        // An offer without a time limit has its clock hidden and is not checked for its end.
        if (_offer is null || _offer.data.time < 1) return;
        if (_offer.IsOpen) RemainTimeText.Value = znGameText.GetTimeTwoPartShortString(_offer.Left);
        else SetData();
    }
}

/// <summary>What an offer is about, in its land: the warden who has just come, or what is sold.</summary>
public sealed class OfferScene : Component
{
    [Child] Image Map, ProductIcon;
    [Child] Standee Viewer;

    public void SetData(znPersonalShopEntry offer, znDataInfoShop product)
    {
        znAddressables.LoadImage(offer.data.atlas, offer.data.bg, Map);
        // Null both when the offer names no newcomer and when the player has no such character;
        // the product's picture then takes the warden's place.
        var warden = offer.Newcomer is { } key ? Player.GetCharacterInfo(key) : null;
        Viewer.Show(warden);
        ProductIcon.Node.Active = warden is null;
        if (warden is null) znAddressables.LoadImage(product.atlas, product.image, ProductIcon);
    }
}

/// <summary>The tab of the shop with the offers to this player alone.</summary>
public sealed class znUIShopPersonalPackagePanel : znUIShopCategoryPanel
{
    [Child] znUIListView<znUIShopItemPersonal> ListView;

    List<znPersonalShopEntry> _offers = [];

    public override void SetData(znDataInfoShopCategory category, znShopCategoryType type)
    {
        base.SetData(category, type);
        _offers = znPersonalShopManager.Instance.GetOpenPersonalShopList();
        ListView.Fill(_offers, (cell, offer) => cell.SetData(offer));
    }

    /// <summary>Fills the shop anew when an offer ends.</summary>
    protected override void Update()
    {
        foreach (var offer in _offers)
        {
            if (offer.IsOpen) continue;
            // Emptied first, so that an ended offer does not ask for a refill in every later
            // update if the shop does not fill this page again, as when its tab is now hidden.
            _offers = [];
            Ui.CurPanel<znUIShopPanel>()?.SetData();
            return;
        }
    }
}

/// <summary>An offer with what it holds and the time that is left.</summary>
public sealed class znUIShopItemPersonal : znUIShopItem
{
    [Child] OfferScene Scene;
    [Child] Text DescText;
    [Child] znUIListView<znUIOfflineRewardItem> Rewards;

    znPersonalShopEntry _offer = null!;

    protected override DateTime End => _offer.End;

    public void SetData(znPersonalShopEntry offer)
    {
        // Must be set before the product is filled in, since the base class reads End there to
        // decide whether to show the time.
        _offer = offer;
        var product = Find<znDataInfoShop>(offer.key)!;
        SetData(product);
        DescText.Key = product.desc;
        Rewards.Fill(znGameUtil.GetAllRewards(product.rewardKey), (cell, reward) => cell.SetData(reward));
        Scene.SetData(offer, product);
    }
}
