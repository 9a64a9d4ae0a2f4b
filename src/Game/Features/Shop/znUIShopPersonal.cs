namespace Wardens.Game;

/// <summary>The offers that are open to this player alone, one at a time, with the time that is left.</summary>
public sealed class znUIShopPersonal : znUIPopup
{
    [Child] Text PackageNameText, PackageDescText, BuyCost, RemainTimeText;
    [Child] Image ProductIcon, IconBuyType;
    [Child] Standee Viewer;
    [Child] Node BtnLeft, BtnRight, RemainTime;
    [Child] znUIListView<znUIOfflineRewardItem> Rewards;

    znPersonalShopEntry? _offer;
    float _wait;

    public override void SetData()
    {
        var open = znPersonalShopManager.Instance.GetOpenPersonalShopList();
        var key = IsMeta(znUIMetaType.key) ? GetMetaValue(znUIMetaType.key) : _offer?.key;
        _offer = open.Find(offer => offer.key == key) ?? open.FirstOrDefault();
        if (_offer is null || Find<znDataInfoShop>(_offer.key) is not { } product)
        {
            Close();
            return;
        }
        BtnLeft.Active = BtnRight.Active = open.Count > 1;
        (PackageNameText.Value, PackageDescText.Key) = (product.GetName(), product.desc);
        znGameUtil.GetBuyInfo(product, out var icon, out var cost);
        BuyCost.Value = cost;
        IconBuyType.Node.Active = icon.Length > 0;
        if (icon.Length > 0) znAddressables.LoadImage(znGameUtil.CommonAtlas, icon, IconBuyType);
        var rewards = new List<znRewardInfoParam>();
        znGameUtil.GetRewardInfoParamFromGroup(product.rewardKey, rewards, isAll: true);
        Rewards.Fill(rewards, (cell, reward) => cell.SetData(reward));
        // A new warden shows himself; all else is a thing.
        var warden = _offer.data.type == znE_SHOP_PERSONAL_TYPE.NewLeader && int.TryParse(_offer.data.conditionList[0].param1, out var leader) ? Player.GetCharacterInfo(leader) : null;
        Viewer.Show(warden);
        ProductIcon.Node.Active = warden is null;
        if (warden is null) znAddressables.LoadImage(product.atlas, product.image, ProductIcon);
        RemainTime.Active = _offer.data.time > 0;
        SetTime();
    }

    protected override void Update()
    {
        _wait -= App.Current.Clock.RealDelta;
        if (_wait <= 0) SetTime();
    }

    [Button("BtnBuy")]
    void Buy()
    {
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
        _offer = open[(open.FindIndex(offer => offer.key == _offer?.key) + way + open.Count) % open.Count];
        SetData();
    }

    /// <summary>An offer that ends leaves room for the next one.</summary>
    void SetTime()
    {
        _wait = 1;
        if (_offer is null || _offer.data.time < 1) return;
        if (_offer.IsOpen) RemainTimeText.Value = znGameText.GetTimeTwoPartShortString(_offer.Left);
        else SetData();
    }
}

/// <summary>The tab of the shop with the offers to this player alone.</summary>
public sealed class znUIShopPersonalPackagePanel : znUIShopCategoryPanel
{
    [Child] znUIListView<znUIShopItemPersonal> ListView;

    float _wait;

    public override void SetData(znDataInfoShopCategory category, znShopCategoryType type)
    {
        base.SetData(category, type);
        ListView.Fill(znPersonalShopManager.Instance.GetOpenPersonalShopList().FindAll(offer => Find<znDataInfoShop>(offer.key) is not null), (cell, offer) => cell.SetData(offer));
    }

    protected override void Update()
    {
        _wait -= App.Current.Clock.RealDelta;
        if (_wait > 0) return;
        _wait = 1;
        foreach (var cell in ListView.itemList) cell.SetTime();
    }
}

/// <summary>An offer on the shelf, with what it holds and the time that is left.</summary>
public sealed class znUIShopItemPersonal : znUIShopItem
{
    [Child] znUIListView<OfferedReward> Rewards;
    [Child] Text TimeText;

    znPersonalShopEntry? _offer;

    public void SetData(znPersonalShopEntry offer)
    {
        _offer = offer;
        SetData(Find<znDataInfoShop>(offer.key)!);
        var rewards = new List<znRewardInfoParam>();
        znGameUtil.GetRewardInfoParamFromGroup(data.rewardKey, rewards, isAll: true);
        Rewards.Fill(rewards, (cell, reward) => cell.SetData(reward));
        SetTime();
    }

    public void SetTime() => TimeText.Value = _offer is { IsOpen: true, data.time: > 0 } ? znGameText.GetTimeTwoPartShortString(_offer.Left) : "";
}
