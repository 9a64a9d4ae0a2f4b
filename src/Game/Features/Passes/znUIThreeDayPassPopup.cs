/*
 * Shows the offer of the three-day pass with a countdown until it is bought, and the collecting of
 * its days afterwards. SetData picks the state from the shop's limit and from Pass, and starts
 * C_RefreshTime if needed; Attend sends the request while HasRewardWaiting holds, and the day
 * items mark what is taken or ready.
 */
namespace Wardens.Game;

/// <summary>A pass that is offered for a day, and then pays on three.</summary>
public sealed class znUIThreeDayPassPopup : znUIPopup
{
    [Child] Text txtPercent;
    [Child] Text txtPackageName;
    [Child] Text txtRemainTime;
    [Child] znUIListView<znUIThreeDayPassDayItem> RewardList;
    [Child] PassBuyButton BtnBuy;
    [Child] Button BtnAttend;
    [Child] Node GetReward;

    Job _coRefreshTime;

    static znThreeDayPassWrapper Pass => Player.threeDayPassInfo;

    public override void Show(bool isShow)
    {
        // A hidden popup must not go on counting, or its end would still bring up the message.
        _coRefreshTime.Stop();
        if (isShow) SetData();
    }

    public override void SetData()
    {
        if (Need<znDataInfoShop>(otherData.threeDayPassShopKey) is not { } product) return;
        var isSold = !Player.CheckAvailableBuyShop(product._key, 1);
        txtPackageName.Value = product.GetName();
        txtPercent.Value = product.offerPercent.Length > 0 ? product.GetOfferPercent(true) : "";
        // Sold and owned differ: the shop's limit can be used up while isBuy is still false, and
        // the price is hidden in both cases.
        BtnBuy.SetData(product._key, isSold || Pass.isBuy);
        BtnAttend.Node.Active = Pass.isBuy;
        BtnAttend.Interactable = HasRewardWaiting;
        // What was paid for with money waits in the mail until it is taken there.
        GetReward.Active = isSold && !Pass.isBuy;
        RewardList.Fill(otherDataList.threeDayPassRewardList, (item, day) => item.SetData(day));
        _coRefreshTime.Stop();
        if (Pass.isBuy) txtRemainTime.Value = "-";
        else _coRefreshTime = Run(C_RefreshTime());
    }

    /// <summary>
    /// The days reached are capped at the length of the list. On day 2 with rewardDay 1 a reward
    /// waits; on day 5 with three entries and rewardDay 3, 3 &lt; 3 is false.
    /// </summary>
    static bool HasRewardWaiting => Pass.isBuy && Pass.rewardDay < Math.Min(Pass.day, otherDataList.threeDayPassRewardList.Count);

    [Button("TouchToClose")]
    void Leave() => Close();

    [Button("BtnAttend")]
    void Attend()
    {
        if (HasRewardWaiting) znThreeDayPassGetRewardPacket.Request();
    }

    /// <summary>Counts down to the end of the offer, then closes the popup.</summary>
    IEnumerator<Wait> C_RefreshTime()
    {
        while (!Pass.IsEndBuyChance())
        {
            txtRemainTime.Value = znGameText.GetTimeTwoPartShortString(new DateTime(Pass.expireBuyChanceTick));
            yield return Wait.RealSeconds(1);
        }
        txtRemainTime.Value = "";
        BtnBuy.Node.Active = false;
        // The offer may end under another popup, so closing and the message wait until this one is
        // the current popup.
        yield return Wait.Until(static () => Ui.CurPopup<znUIThreeDayPassPopup>() is not null);
        Close();
        Ui.MessageBoxGameText("GT_End_Purchase_Date");
    }
}

/// <summary>One of the three days, with all that it pays.</summary>
public sealed class znUIThreeDayPassDayItem : Widget
{
    [Child] Text txtDay;
    [Child] Node Clear;
    [Child] Node Available;
    [Child] znUIListView<znUIOfflineRewardItem> Rewards;

    public void SetData(znThreeDayPassRewardData entry)
    {
        var pass = Player.threeDayPassInfo;
        txtDay.Value = znGameText.GetText("GT_Event_Item_Attendance", entry.day);
        Rewards.Fill(znGameUtil.GetAllRewards(entry.rewardKey), (cell, reward) => cell.SetData(reward));
        Clear.Active = pass.isBuy && pass.rewardDay >= entry.day;
        // On day 2 with rewardDay 1, the first day is cleared, the second is ready and the third
        // is neither.
        Available.Active = pass.isBuy && pass.rewardDay < entry.day && pass.day >= entry.day;
    }
}
