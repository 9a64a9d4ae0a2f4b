/*
 * Shows the relay shop group that is valid now as a winding grid of steps, with the rewards for
 * the number bought. The state's rewardIndex counts the steps done and decides which step is
 * cleared, for sale or locked, and which count rewards can be taken. SetData fills both lists and
 * starts a timer; once the group runs out, the timer calls SetData again, which shows another
 * valid group or closes the popup. Steps are bought through the ordinary shop purchase, count
 * rewards through their own request.
 */
namespace Wardens.Game;

/// <summary>A chain of bargains, each of which opens the next, and what it pays for the number bought.</summary>
public sealed class znUIRelayShopPopup : znUIPopup
{
    const int Columns = 4;

    [Child] Text txtRemainTime, txtShopBuyCount;
    [Child] znUIListView<znUIRelayShopGridItem> ShopListView;
    [Child] znUIListView<znUIRelayShopBuyCountRewardItem> BuyCountRewards;

    znDataInfoRelayShopGroup? _group;

    public override void SetData()
    {
        _group = znDataInfoRelayShopGroup.GetValidRelayShopData();
        if (_group is null || Player.relayShopInfo.GetInfo(_group) is not { } state)
        {
            Close();
            return;
        }
        txtShopBuyCount.Value = $"{state.rewardIndex}/{_group.rewardList.Count}";
        ShopListView.Fill(Snake(_group.rewardList, Columns), (cell, step) => cell.SetData(step, state, _group.rewardList.Count, Columns));
        BuyCountRewards.Fill(_group.buyRewardList, (cell, row) => cell.SetData(row, state));
        RunEachSecond(SetTime);
    }

    /// <summary>Lays steps out so that each stands beside the one before it: the second row runs back.</summary>
    public static List<znDataInfoRelayShop?> Snake(List<znDataInfoRelayShop> steps, int columns)
    {
        var places = new List<znDataInfoRelayShop?>();
        // Odd rows are read backwards, and places past the end become null so that the last row
        // stays full. Six steps in 4 columns give 1 2 3 4, then null null 6 5, which puts step 5
        // right under step 4.
        for (var row = 0; row * columns < steps.Count; row++)
            for (var column = 0; column < columns; column++)
                places.Add(steps.ElementAtOrDefault(row * columns + (row % 2 == 0 ? column : columns - 1 - column)));
        return places;
    }

    void SetTime()
    {
        if (_group is null) return;
        if (_group.isValid) txtRemainTime.Value = znGameText.GetTimeTwoPartShortString(_group.endTime);
        else SetData();
    }
}

/// <summary>A step of the chain: what it is, what it costs, and the way to the next.</summary>
public sealed class znUIRelayShopGridItem : Widget
{
    [Child] Node ShopInfo, LockInfo, Clear, ArrowRight, ArrowLeft, ArrowDown;
    [Child] Text txtName;
    [Child] PriceTag BtnBuy;
    [Child] znUIOfflineRewardItem OfflineRewardItem;

    znDataInfoRelayShop? _step;
    znRelayShopInfoParam _state = null!;

    /// <summary>
    /// Step indexes start at 1, so with rewardIndex 3 the step with index 4 is next. An empty place
    /// is never next.
    /// </summary>
    bool IsNext => _step is not null && _step.index == _state.rewardIndex + 1;

    public void SetData(znDataInfoRelayShop? step, znRelayShopInfoParam state, int count, int columns)
    {
        (_step, _state) = (step, state);
        var product = step is null ? null : Find<znDataInfoShop>(step.shopKey);
        ShopInfo.Active = product is not null;
        // The column is counted along the path, not on the screen: with 4 columns, index 6 gives
        // row 1, column 1, though it stands third from the left. So column 3 is where the path
        // turns down, in rows of either direction.
        var (row, column) = Math.DivRem((step?.index ?? 1) - 1, columns);
        // Neither the last step nor an empty place points onward. The 1 used above for an empty
        // place therefore draws no arrow.
        var isEnd = step is null || step.index == count;
        ArrowDown.Active = !isEnd && column == columns - 1;
        ArrowRight.Active = !isEnd && column < columns - 1 && row % 2 == 0;
        ArrowLeft.Active = !isEnd && column < columns - 1 && row % 2 == 1;
        if (product is null) return;
        txtName.Value = product.GetName();
        // Shows the first reward that is not of the RelayShop type.
        if (znGameUtil.GetAllRewards(product.rewardKey).Find(reward => reward.pType != znRewardType.RelayShop) is { } first) OfflineRewardItem.SetData(first);
        BtnBuy.SetData(product);
        // With rewardIndex 3, steps 1 to 3 are cleared, 4 can be bought, and 5 onward are locked.
        Clear.Active = step!.index <= state.rewardIndex;
        LockInfo.Active = step.index > state.rewardIndex + 1;
        // The price tag only greys the button by what the player can pay; whether it can be
        // pressed depends on the step's turn.
        BtnBuy.Node.Get<Button>()!.Interactable = IsNext;
    }

    [Button("BtnBuy")]
    void Buy()
    {
        // IsNext comes first because it also proves that _step is not null.
        if (!IsNext || Find<znDataInfoShop>(_step!.shopKey) is not { } product) return;
        if (Player.CheckAvailableBuyShop(product._key, 1)) znUIShopItem.PurchaseItem(product);
        else Ui.MessageBoxGameText("GT_Shop_BuyCount");
    }
}

/// <summary>What the chain pays for a number of steps.</summary>
public sealed class znUIRelayShopBuyCountRewardItem : Widget
{
    [Child] znUIOfflineRewardItem OfflineRewardItem;
    [Child] Text txtBuyCount;
    [Child] Node BtnReceive, LockInfo;

    znRelayShopInfoParam _state = null!;

    public void SetData(znDataInfoRelayShopBuyReward row, znRelayShopInfoParam state)
    {
        _state = state;
        if (Find<znDataInfoRewardGroup>(row.rewardKey)?.GetReward() is { } reward) OfflineRewardItem.SetData(reward.GetInfoParam());
        txtBuyCount.Value = $"{row.value}";
        // Needs enough steps bought and a reward beyond the last one taken. For value 5 and index
        // 2, the button shows at rewardIndex 5 while buyRewardIndex is 1.
        BtnReceive.Active = state.rewardIndex >= row.value && state.buyRewardIndex < row.index;
        // Marks a reward that was already taken, not one still out of reach; the latter shows
        // neither node.
        LockInfo.Active = state.buyRewardIndex >= row.index;
    }

    [Button("BtnReceive")]
    void Take()
    {
        // The request names only the chain, not the row whose button was touched.
        if (znGameUtil.IsAvailableRelayShop(_state)) znRelayShopGetBuyRewardPacket.Request(_state.key);
    }
}
