namespace Wardens.Game;

/// <summary>A tab of the shop with products: a shelf for each group.</summary>
public sealed class znUIShopGroupPanel : znUIShopCategoryAndGroupPanel
{
    static readonly ShopGroupPage Shelf = new("UIShopGroupView", znE_NEED_GOODS_CONTENTS.Shop);

    [Child] Node BtnSpecialReward;

    /// <summary>Shows how far the player has come towards the rewards for buying often here.</summary>
    public override void SetTab(int place)
    {
        base.SetTab(place);
        BtnSpecialReward.Active = Shown?.specialData is not null;
        if (Shown is not { specialData: { } special } group) return;
        BtnSpecialReward.Find("Text")!.Get<Text>()!.Value = $"{Player.GetShopGroupTotalBuyCount(group._key)}/{group.totalBuyCount}";
        BtnSpecialReward.ShowDotIf(znShopSpecialRewardChecker.Check(special));
    }

    protected override bool IsAnythingWaiting(znDataInfoShopGroup group) => znShopAlarmChecker.CheckGroup(group._key);

    protected override string TabName(znDataInfoShopGroup group, int place) => $"{place}";

    protected override ShopGroupPage PageOf(znDataInfoShopGroup group) => Shelf;

    protected override void Fill(znUIBase page, znDataInfoShopGroup group) => (page as znUIShopGroupView)?.SetData(group.dataList);

    [Button("BtnSpecialReward")]
    void ShowSpecialReward()
    {
        if (Shown?.specialData is { } special) Ui.CreatePopup("UIShopSpecialRewardPopup", special);
    }
}

/// <summary>The shelves with the products of a group.</summary>
public sealed class znUIShopGroupView : znUIBase
{
    const int Columns = 5;

    /// <summary>The height of a board with what stands on it, and of all above the first.</summary>
    const float BoardHeight = 228, HeaderHeight = 198;

    /// <summary>Seconds between two products that drop onto the shelf.</summary>
    const float Interval = 0.03f;

    [Child] znUIListView<ShelfPlace> ListView;

    bool _isStocked;

    public override void Show(bool isShow) => _isStocked = _isStocked && isShow;

    /// <summary>What can be bought stands before what cannot.</summary>
    public void SetData(IReadOnlyList<znDataInfoShopPackage> packages)
    {
        var rows = packages.Where(package => package.IsValid()).SelectMany(package => package.dataList)
            .Where(row => znInAppPurchaseManager.IsAvailable(row) && (!row.isSequential || znGameUtil.CheckCreateShopSequentialItem(row))).ToList();
        rows.Sort(znGameUtil.Comparer);
        var places = Arrange(rows);
        // Fill the rest of the window with empty boards.
        while (places.Count < Columns * (int)((App.Current.Screen.Size.Y - HeaderHeight) / BoardHeight)) places.Add(default);
        ListView.Fill(places, (place, thing) => place.SetData(thing.Product, thing.IsLarge));
        if (_isStocked) return;
        _isStocked = true;
        foreach (var (i, place) in ListView.itemList.Index()) place.Drop(i * Interval);
    }

    /// <summary>Puts products on the shelves, place by place. What is free, or holds several things, takes two beside each other.</summary>
    public static List<(znDataInfoShop? Product, bool IsLarge)> Arrange(IEnumerable<znDataInfoShop> rows)
    {
        var places = new List<(znDataInfoShop?, bool)>();
        foreach (var row in rows)
        {
            var isLarge = row.IsFreeBuyType() || znUIShopItem.GetCertainRewards(row).Count > 1;
            if (isLarge && places.Count % Columns == Columns - 1) places.Add(default);
            places.Add((row, isLarge));
            if (isLarge) places.Add(default);
        }
        while (places.Count % Columns > 0) places.Add(default);
        return places;
    }
}

/// <summary>A place on a shelf: empty, with a product, or with one that reaches over the next place.</summary>
public sealed class ShelfPlace : znUIShopItem
{
    /// <summary>How far things drop on the shelf, and for how long.</summary>
    const float Height = 8, Time = 0.14f;

    [Child] Node Body, Goods;
    [Child] Text DecoDescText;
    [Child] znUIListView<znUIOfflineRewardItem> Rewards;

    public void SetData(znDataInfoShop? product, bool isLarge)
    {
        Body.Active = product is not null;
        if (product is null) return;
        if (isLarge) Body.Rect!.OffsetMax += new Vector2(Body.Rect.Size.X, 0);
        SetData(product);
        DecoDescText.Node.Parent!.Active = product.desc2.Length > 0;
        DecoDescText.Key = product.desc2;
        var rewards = isLarge ? GetCertainRewards(product) : [];
        Rewards.Node.Active = rewards.Count > 1;
        Rewards.List.Columns = Math.Max(rewards.Count, 1);
        if (rewards.Count > 1) Rewards.Fill(rewards, (cell, reward) => cell.SetData(reward));
    }

    /// <summary>Puts the product on the shelf before the player's eyes.</summary>
    public void Drop(float delay)
    {
        if (!Body.Active || Entrance.IsMotionReduced) return;
        var home = Goods.Rect!.Place;
        Goods.Active = false;
        Run(Fall());

        IEnumerator<Wait> Fall()
        {
            yield return Wait.RealSeconds(delay);
            Goods.Active = true;
            yield return Wait.For(Tween.Run(Time, Ease.OutBack, way => Goods.Rect!.Place = home + new Vector2(0, Height * (1 - way)), real: true));
        }
    }
}

/// <summary>A tab of the shop with one shelf for all of its products.</summary>
public sealed class znUIShopPackagePanel : znUIShopCategoryPanel
{
    [Child] znUIShopGroupView View;

    public override void SetData(znDataInfoShopCategory category, znShopCategoryType type)
    {
        base.SetData(category, type);
        View.SetData([.. category.dataList.SelectMany(group => group.dataList)]);
    }
}
