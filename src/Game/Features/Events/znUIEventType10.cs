/*
 * Runs a card lottery: a board of dealt cards, opened one at a time for coins, with a points track
 * beside it. A press on a znUIEventLotterySlot goes to Pick, which checks and asks the player;
 * Draw then sends the request, Turn plays the slot's animation, and Show presents the rewards and
 * fills the page again through SetData. IsDrawing spans the way from Draw to Show: it refuses
 * further picks and keeps SetData from refilling the board under the turning card.
 */
namespace Wardens.Game;

/// <summary>A board of cards that lie face down. Each one that is opened costs coins, and turns into what was paid.</summary>
public sealed class znUIEventType10 : znUIEventTypeBase
{
    [Child] znUIListView<znUIEventLotterySlot> Board;
    [Child] EventTrack RewardInfo;
    [Child("RewardScrollView")] znUIListView<znUIRewardGoods> _rewardScrollView;
    [Child] Text RemainLotteryCount;
    [Child] Text EachRateValue;
    [Child] Node EmptySkin;
    [Child] Node BtnStart;
    [Child] Button BtnChangeGame;
    [Child] Image IconBuyType;
    [Child] Text BuyCostText;

    znE_GOODS_TYPE _eventCostGoodsType;

    /// <summary>Whether a card is being opened; no other can be opened meanwhile.</summary>
    public bool IsDrawing { get; private set; }

    znEventInfoParam_3 Param => (znEventInfoParam_3)_info.param;

    public override void SetData(znEventInfoItem info)
    {
        base.SetData(info);
        if (info is not znRouletteEventInfo game || otherData.lotteryEventCostGoods is not (< znE_GOODS_TYPE.Count and var coin)) return;
        _eventCostGoodsType = coin;
        SetCostInfo(_eventCostGoodsType, IconBuyType, BuyCostText);
        RewardInfo.SetData(info, game.pointValue);
        var cards = new List<znDataInfoEventRewardGroup>();
        znDataInfoEventRewardGroup.GetRewardList(EventKey, cards);
        _rewardScrollView.Fill(cards, (cell, card) =>
        {
            if (card.GetRewardFirst() is { } reward) cell.SetData(reward.GetInfoParam());
        });
        var (dealt, drawn) = (Param.lotteryRewardList, Param.GetCompleteRewardCount());
        // An equal share for each card not yet drawn: 20 cards with 5 drawn give 1/15. The lower
        // bound of 1 keeps the divisor above zero once all are drawn.
        EachRateValue.Value = znGameText.GetPercentString(1f / Math.Max(cards.Count - drawn, 1));
        // While a card turns its board stays as it is.
        if (!IsDrawing) Board.Fill(dealt, (slot, card) => slot.SetData(this, dealt.IndexOf(card), card));
        EmptySkin.Active = BtnStart.Active = dealt.Count == 0;
        BtnChangeGame.Node.Active = dealt.Count > 0;
        // lotteryChangeMinimunCount is both the limit of draws on a board and the number needed to
        // change it. With 10, Pick still allows the tenth draw and refuses the next, and from then
        // on only the coins can hold back Change.
        BtnChangeGame.LooksDisabled = drawn < otherData.lotteryChangeMinimunCount || !Player.goodsInfo.CheckGoods(coin, otherData.lotteryEventRefreshCost);
        RemainLotteryCount.Value = $"{Math.Max(otherData.lotteryChangeMinimunCount - drawn, 0)} / {otherData.lotteryChangeMinimunCount}";
    }

    /// <summary>Offers to open a card, unless something speaks against it.</summary>
    public void Pick(int index)
    {
        if (Param.GetCompleteRewardCount() >= otherData.lotteryChangeMinimunCount) Ui.MessageBoxGameText("GT_NotRemainLotteryCount");
        else if (!CheckCoins(otherData.lotteryEventCost)) return;
        else if (IsDrawing) znGameMessageManager.Instance.SetGameText("GT_Lottery_Playing");
        else Offer("GT_TryLotteryDesc", "GT_TryLottery", otherData.lotteryEventCost, () => Draw(index));
    }

    /// <summary>
    /// A flag left standing when the page is left in the middle of a draw would refuse further
    /// cards on return.
    /// </summary>
    protected override void Deactivated() => IsDrawing = false;

    /// <summary>
    /// Index -1 names no card, as a new board is asked for. BtnStart calls this directly, while
    /// Change first goes through Offer with the refresh cost.
    /// </summary>
    [Button("BtnStart")]
    void Deal() => znEventRouletteRewardPacket2.Request(EventKey, -1, newGame: true);

    [Button("BtnChangeGame")]
    void Change()
    {
        if (Param.GetCompleteRewardCount() < otherData.lotteryChangeMinimunCount) Ui.MessageBoxGameText("GT_NeedMoreLottery");
        else if (CheckCoins(otherData.lotteryEventRefreshCost)) Offer("GT_ResetLotteryDesc", "GT_Lottery_Change", otherData.lotteryEventRefreshCost, Deal);
    }

    void Offer(string message, string yes, int cost, Action cb_ok) =>
        Ui.OfferMessageBox(znGameText.GetText("GT_TryLotteryTitle"), znGameText.GetText(message), cb_ok, null, _eventCostGoodsType, cost, znGameText.GetText(yes));

    bool CheckCoins(int cost)
    {
        if (Player.goodsInfo.CheckGoods(_eventCostGoodsType, cost)) return true;
        ShowMissing(_eventCostGoodsType, cost);
        return false;
    }

    void Draw(int index)
    {
        // Asked again, since the confirmation comes later than the check in Pick.
        if (IsDrawing) return;
        IsDrawing = true;
        // Both callbacks must end in a cleared IsDrawing: Turn does it through Show, the other
        // directly.
        znEventRouletteRewardPacket2.Request(EventKey, index, newGame: false, Turn, () => IsDrawing = false);
    }

    void Turn(int index, List<znRewardInfoParam> rewards)
    {
        // Without a page in the tree or a slot to turn, the rewards are shown at once, with no
        // animation.
        if (ActiveInTree && Board.GetItem(index) is { } slot) Run(C_Turn(slot, rewards));
        else Show(rewards);
    }

    IEnumerator<Wait> C_Turn(znUIEventLotterySlot slot, List<znRewardInfoParam> rewards)
    {
        try
        {
            yield return Wait.For(slot.GetEffect(rewards));
            yield return Wait.RealSeconds(0.5f);
        }
        finally
        {
            // Runs even when the player leaves while the card turns.
            Show(rewards);
        }
    }

    void Show(List<znRewardInfoParam> rewards)
    {
        // Cleared before SetData, which would otherwise skip the board and leave the slot's
        // _isOpen out of date.
        IsDrawing = false;
        Ui.ShowRewardUI(rewards);
        if (ActiveInTree) SetData(_info);
    }
}

/// <summary>A card of the board.</summary>
public sealed class znUIEventLotterySlot : Widget
{
    /// <summary>Size of an event's range of card keys. Numbers 1 and 2 in it are the best cards.</summary>
    const int KeysOfAnEvent = 10000;

    [Child] Node Card;
    [Child] Node Back;
    [Child] Node Complete;
    [Child("Top")] Node _topPrize;
    [Child("OfflineRewardItem")] znUIOfflineRewardItem _reward;

    znUIEventType10 _page = null!;
    int _index;
    bool _isOpen, _isTop;

    /// <summary>
    /// The best cards are told by the remainder of the key: 120002 % 10000 is 2, a top card; 120013
    /// leaves 13 and is not.
    /// </summary>
    public void SetData(znUIEventType10 page, int index, znEventRewardInfoParam card)
    {
        (_page, _index, _isOpen, _isTop) = (page, index, card.isGetReward, card.key % KeysOfAnEvent is 1 or 2);
        if (Find<znDataInfoEventRewardGroup>(card.key)?.GetRewardFirst() is { } reward) _reward.SetData(reward.GetInfoParam());
        Lay(_isOpen);
    }

    /// <summary>Turns the card over to what it has paid.</summary>
    public IEnumerator<Wait> GetEffect(List<znRewardInfoParam> rewards)
    {
        if (rewards.Count > 0) _reward.SetData(rewards[0]);
        const float Turns = 5;
        return Tween.Run(1, Ease.OutExpo, t =>
        {
            // Half turns alternate between the back and the reward, and end on the reward.
            var side = MathF.Cos(t * Turns * MathF.PI);
            // The width follows the cosine: at t = 0 the back shows in full, at 0.1 the card is
            // edge-on, at 0.2 the reward shows in full. Turns has to be odd for the cosine to end
            // at -1, the reward's side. The 0.02 keeps the width above zero.
            Card.Scale = new Vector3(MathF.Max(MathF.Abs(side), 0.02f), 1, 1);
            Lay(side < 0 || t >= 1);
        }, real: true);
    }

    protected override string? GetTooltip(string name) => _isOpen ? znGameUtil.GetRewardTip(_reward.info) : null;

    protected override void Created() => _reward.SetEnableToolTip(false);

    [Button]
    void Pick()
    {
        // _isOpen changes only in SetData and not in the animation, so a turning card still counts
        // as closed and the page has to refuse the press.
        if (!_isOpen) _page.Pick(_index);
    }

    void Lay(bool isOpen)
    {
        (Back.Active, _reward.Node.Active, Complete.Active) = (!isOpen, isOpen, isOpen);
        // Marked only when open, so a closed card does not give away a top prize.
        _topPrize.Active = isOpen && _isTop;
    }
}
