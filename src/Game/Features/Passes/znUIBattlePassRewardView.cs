/*
 * Draws the reward road and sends the requests for its rewards and purchases. The popup calls
 * SetData, which fills a column per step, notes where to scroll and places the captain;
 * MoveToCurrentReward then scrolls there. Each column hands its three rows to
 * znUIBattlePassRewardItem, which works out whether the gift can be taken and keeps the answer for
 * the click.
 */
namespace Wardens.Game;

/// <summary>The road of a season: a column for each step, with its lamp and what it pays on each row. The last step stands apart.</summary>
public sealed class znUIBattlePassRewardView : Widget
{
    [Child] znUIListView<znUIBattlePassRewardListItem> ContentReward;
    [Child("finalReward")] znUIBattlePassRewardListItem _finalReward;
    [Child] Node BtnBuySpecial;
    [Child] Node BtnBuyPremium;
    [Child("LockSpecialReward")] Node _lockSpecial;
    [Child("LockPremiumReward")] Node _lockPremium;
    [Child] znUIButtonSpriteSwitch BtnReceiveAll;
    [Child] Node Captain;

    /// <summary>Where the captain's feet are, from the upper edge of the road.</summary>
    const float Ground = -166;

    /// <summary>
    /// Set by SetData, which must run before the buttons can be used.
    /// </summary>
    znDataInfoPassRewardSeason _seasonInfo = null!;
    int _target;

    public void SetData(znBattlePassInfoParam pass, znDataInfoPassRewardSeason season)
    {
        _seasonInfo = season;
        BtnBuySpecial.Active = _lockSpecial.Active = !pass.buySpecial;
        BtnBuyPremium.Active = _lockPremium.Active = !pass.buyPremium;
        BtnReceiveAll.Switch(znPassRewardAlarmCheck.CheckAvailable(pass));
        var level = Player.GetBattlePassLevel(season);
        var steps = season.rewardList;
        // The last step goes to _finalReward, so the season needs at least one step; of 30 steps,
        // the list gets 29.
        ContentReward.Fill(steps[..^1], (item, step) => item.SetData(pass, step, level, isFinal: false));
        _finalReward.SetData(pass, steps[^1], level, isFinal: true);
        // Scroll to the first reward that can be taken, or else to the captain.
        var waits = steps.FindIndex(step => step.needValue <= level && znPassRewardAlarmCheck.CheckAvailable(step, pass));
        // waits is -1 when nothing can be taken. At level 5 that gives index 4, the fifth column;
        // at level 0 the result is held at 0.
        _target = Math.Max(waits >= 0 ? waits : level - 1, 0);
        Walk(season, level);
    }

    /// <summary>
    /// Kept apart from SetData, which only notes the target, so that a refresh after a reward does
    /// not scroll the road to it.
    /// </summary>
    public void MoveToCurrentReward() => ContentReward.MoveChild(_target);

    /// <summary>The captain stands as far along the road as the points go.</summary>
    void Walk(znDataInfoPassRewardSeason season, int level)
    {
        if (ContentReward.Node.Find("Content") is not { } road) return;
        // Needed only until he hangs on the road; anchored to its upper left corner, his Place
        // counts from there.
        if (Captain.Parent != road)
        {
            Captain.MoveTo(road, keepPlace: false);
            Captain.Rect!.AnchorMin = Captain.Rect.AnchorMax = new Vector2(0, 1);
        }
        Captain.Index = int.MaxValue;
        var (step, last) = (ContentReward.List.Cell!.Rect!.Size.X, season.rewardList.Count - 1);
        // Counted in columns, with the cast keeping the fraction: level 3 with 50 of 100 points
        // gives 3.5, and with columns 200 wide he stands at (3.5 - 0.5) * 200 = 600. The cap stops
        // him 0.2 past the last listed column.
        var place = Math.Min(level + (float)Player.GetBattlePassExp(season) / season.levelupCost, last + 0.2f);
        Captain.Rect!.Place = new Vector2((place - 0.5f) * step, Ground);
    }

    [Button("BtnBuySpecial")]
    void BuySpecial() => PurchaseItem(_seasonInfo.specialShopKey);

    [Button("BtnBuyPremium")]
    void BuyPremium() => PurchaseItem(_seasonInfo.premiumShopKey);

    [Button("BtnReceiveAll")]
    void ReceiveAll() => znBattlePassRewardAllPacket.Request(_seasonInfo);

    static void PurchaseItem(int shopKey)
    {
        // Another way of paying, a missing shop record or a buyCount of 0 makes the click do
        // nothing.
        if (Find<znDataInfoShop>(shopKey) is { buyType: znE_BUY_TYPE.Cash or znE_BUY_TYPE.Crystal } product && Player.GetShopInfo(shopKey) is { buyCount: not 0 })
            Ui.CreatePopup("UIShopPurchasePopup2", product);
    }
}

/// <summary>A step of the road.</summary>
public sealed class znUIBattlePassRewardListItem : Widget
{
    [Child] Text _indexText;
    [Child] Node Reached;
    [Child] Node Lit;
    [Child] znUIBattlePassRewardItem NormalReward;
    [Child] znUIBattlePassRewardItem SpecialReward;
    [Child] znUIBattlePassRewardItem PremiumReward;

    public void SetData(znBattlePassInfoParam pass, znDataInfoPassReward step, int level, bool isFinal)
    {
        var isReached = level >= step.needValue;
        _indexText.Value = isFinal ? znGameText.GetText("GT_Final_Reward") : $"{step.needValue}";
        Reached.Active = Lit.Active = isReached;
        // The normal row needs no purchase, so it is passed as bought.
        NormalReward.SetData(step, znPassRewardType.Normal, step.normalRewardKey, isReached, pass.normalRewardList, true, isFinal);
        SpecialReward.SetData(step, znPassRewardType.Special, step.specialRewardKey, isReached, pass.specialRewardList, pass.buySpecial, isFinal);
        PremiumReward.SetData(step, znPassRewardType.Premium, step.premiumRewardKey, isReached, pass.premiumRewardList, pass.buyPremium, isFinal);
    }
}

/// <summary>What a step pays on one row.</summary>
public sealed class znUIBattlePassRewardItem : Widget
{
    /// <summary>Opacity of the red dots in a row that is not bought, the same as that of its rewards.</summary>
    const float NotBought = 0.42f;

    [Child("Reward")] PassGift _reward;
    [Child("Notify")] Node _notify;

    znDataInfoPassReward _info = null!;
    znPassRewardType _rewardType;
    bool _canTake;

    public void SetData(znDataInfoPassReward step, znPassRewardType row, int groupKey, bool isReached, List<int> taken, bool isBought, bool isFinal)
    {
        (_info, _rewardType) = (step, row);
        var isTaken = taken.Contains(step._key);
        _canTake = isReached && isBought && !isTaken;
        _reward.SetData(groupKey, _canTake, isTaken, !isBought, isFinal);
        // The dot does not depend on the purchase: a reached reward in an unbought row shows it
        // too, only faint, though _canTake is false.
        _notify.Active = isReached && !isTaken;
        _notify.GetOrAdd<Veil>().Opacity = isBought ? 1 : NotBought;
    }

    protected override void Created() => _reward.OnClick = _ => Take();

    void Take()
    {
        if (_canTake) znBattlePassRewardPacket.Request(_info, _rewardType);
    }
}
