namespace Wardens.Game;

/// <summary>Something that can be bought several times at once.</summary>
/// <param name="Package">The package that is drawn from; null for a product outside any package.</param>
/// <param name="Shop">The row that is paid.</param>
/// <param name="IncreaseCount">Once the count reaches this, the buttons change it by as much.</param>
/// <param name="StartCount">How many it offers first.</param>
/// <param name="IsGacha">They are draws, not products.</param>
public sealed record BatchOffer(znDataInfoShopPackage? Package, znDataInfoShop Shop, int IncreaseCount, int StartCount, bool IsGacha);

/// <summary>Asks how many, and says what they cost.</summary>
public sealed class znUIGachaBatchPopup : znUIPopup<BatchOffer>
{
    const int MinCount = 1;

    [Child] Text Title, TextDesc, TextBuyCount, TextBuyCost;
    [Child] Button BtnGachaStart, BtnPlus, BtnMinus, BtnMax, BtnMin;
    [Child] Image IconCost;
    [Child] Node Counts;
    [Child] znUIListView<znUIOfflineRewardItem> Rewards;

    Color _countColor;
    int _maxCnt;
    bool _isPurchase;

    public int buyCount { get; private set; }

    protected override void ReceiveSubject(BatchOffer subject)
    {
        base.ReceiveSubject(subject);
        (buyCount, _isPurchase) = (Math.Max(subject.StartCount, MinCount), false);
    }

    public override void SetData()
    {
        var (package, shop, _, _, isGacha) = Subject;
        _maxCnt = MaxCount(shop);
        // With only one left to buy, the player is not asked how many.
        var isOnly = !isGacha && Player.GetPurchasesLeft(shop) <= 1;
        Counts.Active = !isOnly;
        var rewards = isGacha ? [] : znUIShopItem.GetCertainRewards(shop);
        Rewards.Node.Active = rewards.Count > 0;
        Rewards.List.Columns = Math.Max(rewards.Count, 1);
        Rewards.Fill(rewards, (cell, reward) => cell.SetData(reward));
        var isDraw = isGacha && package?.type is znShopPackageType.CharacterGacha or znShopPackageType.EquipmentGacha
            or znShopPackageType.SpecialWeaponGacha or znShopPackageType.SkillGacha;
        Title.Value = isDraw ? package!.GetName() : isOnly ? shop.GetName() : znGameText.GetText("GT_Common_Batch_Buy");
        var words = isGacha ? "" : znUIShopItem.GetDescription(shop);
        if (!isOnly) words = isDraw ? znGameText.GetText("GT_Gacha_Batch_Summon") : $"{znGameText.GetText("GT_Common_Batch_Buy_Desc", shop.GetName())}\n{words}".TrimEnd();
        words = $"{words}\n{znUIShopItem.GetLockedRewardsText(shop)}".Trim();
        (TextDesc.Value, TextDesc.Node.Active) = (words, words.Length > 0);
        SetCost();
    }

    public override bool OnBack() => _isPurchase;

    public override void Event_Click(string name)
    {
        if (!_isPurchase) base.Event_Click(name);
    }

    protected override void Created()
    {
        _countColor = TextBuyCount.Color;
        Hold(BtnPlus.Node, () => Change(Next));
        Hold(BtnMinus.Node, () => Change(Previous));
    }

    /// <summary>A click takes one step; holding the button repeats it until there is none left.</summary>
    static void Hold(Node button, Func<bool> step)
    {
        var repeat = button.GetOrAdd<Repeat>();
        var isHeld = false;
        repeat.Hurries = true;
        repeat.Repeated = _ => (isHeld = true) && step();
        repeat.Ended += _ =>
        {
            if (!isHeld) step();
            isHeld = false;
        };
    }

    /// <summary>The most that the player can pay for, within what is left and what can be bought at once.</summary>
    static int MaxCount(znDataInfoShop shop)
    {
        var (left, goods) = (Player.GetPurchasesLeft(shop), znGameUtil.GetGachaGoodsType(shop, out var price, MinCount));
        return (int)Math.Min(left, price > 0 ? Player.goodsInfo.GetGoods(goods) / price : left);
    }

    /// <summary>By ones up to the large step, then by large steps, and at the end by ones again.</summary>
    int Next()
    {
        var step = Subject.IncreaseCount;
        return Math.Min(_maxCnt, buyCount >= step && buyCount + step < _maxCnt ? buyCount + step : buyCount + 1);
    }

    int Previous()
    {
        var step = Subject.IncreaseCount;
        var next = buyCount > step ? buyCount - step : buyCount - 1;
        return Math.Max(MinCount, next > step ? next / step * step : next);
    }

    /// <summary>True when there was a step to take.</summary>
    bool Change(Func<int> step)
    {
        var next = step();
        if (_isPurchase || next == buyCount || next < MinCount) return false;
        buyCount = next;
        SetCost();
        return true;
    }

    void SetCost()
    {
        var isEnough = znGameUtil.CheckGachaAvailable(Subject.Shop, out var used, Math.Max(buyCount, MinCount));
        znGameUtil.SetBuyInfo(used, IconCost, TextBuyCost, buyCount);
        TextBuyCount.Value = $"{buyCount}";
        TextBuyCount.Color = isEnough ? _countColor : Theme.ColorOf("short");
        BtnGachaStart.LooksDisabled = !isEnough;
        (BtnPlus.Interactable, BtnMax.Interactable) = (buyCount < _maxCnt, buyCount != Math.Max(_maxCnt, MinCount));
        BtnMinus.Interactable = BtnMin.Interactable = buyCount > MinCount;
    }

    [Button("BtnMax")]
    void SetGachaCountMax() => Change(() => Math.Max(_maxCnt, MinCount));

    [Button("BtnMin")]
    void SetGachaCountMin() => Change(() => MinCount);

    [Button("BtnGachaStart")]
    void Buy()
    {
        var (package, shop, _, _, isGacha) = Subject;
        if (!znGameUtil.CheckGachaAvailable(shop, out _, buyCount) || !isGacha && shop.getType != znShopGetType.Personal && !znUIShopItem.HasRoom(shop, buyCount)) return;
        _isPurchase = true;
        if (!isGacha)
        {
            znShopPurchasePacket.Request(shop._key, (int)shop.getType, buyCount);
            return;
        }
        znAnalyticsTracker.Instance.TraceShopGacha((int)package!.type);
        znShopGachaPurchasePacket.Request(package._key, shop._key, buyCount);
    }
}
