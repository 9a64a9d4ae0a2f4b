/*
 * Lays out one item per day of the night pass from the player's record, and sends one request for
 * the gifts that wait. SetData reads the whole record again, so it has to run after a change; the
 * items only turn the record's answers into the states of their two gifts.
 */
namespace Wardens.Game;

/// <summary>The night pass: a week of gifts, and a second row that can be bought each week.</summary>
public sealed class znUIAttendPassPopup : znUIPopup
{
    [Child] znUIListView<znUIAttendPassRewardItem> RewardView;
    [Child] PassBuyButton BtnBuy;
    [Child] znUIButtonSpriteSwitch BtnReceiveAll;
    [Child] Text txtRemainTime;
    [Child] Node LockSpecial;

    public override void SetData()
    {
        var pass = Player.attendPassInfo;
        RewardView.Fill([.. All<znDataInfoAttendPassReward>().OrderBy(row => row.day)], (item, day) => item.SetData(day, pass));
        BtnBuy.SetData(otherData.attendPassShopKey, pass.isBuySpecial);
        LockSpecial.Active = !pass.isBuySpecial;
        BtnReceiveAll.Switch(pass.AvailableReward());
        RunEachSecond(() => txtRemainTime.Value = znGameText.GetTimeTwoPartShortString(new DateTime(pass.expireTick)));
    }

    [Button("TouchToClose")]
    void Leave() => Close();

    [Button("BtnReceiveAll")]
    void ReceiveAll()
    {
        // Asked again at the click, as the button can be pressed while nothing waits.
        if (Player.attendPassInfo.AvailableReward()) znAttendPassRewardPacket.Request();
        else Ui.MessageBoxGameText("GT_No_Get_Reward");
    }
}

/// <summary>A day of the night pass with its two gifts.</summary>
public sealed class znUIAttendPassRewardItem : Widget
{
    [Child] Text txtDay;
    [Child] Node DayOn;
    [Child] PassGift NormalReward;
    [Child] PassGift SpecialReward;

    public void SetData(znDataInfoAttendPassReward row, znAttendPassInfoParam pass)
    {
        txtDay.Value = znGameText.GetText("GT_Event_Item_Attendance", row.day);
        DayOn.Active = pass.day >= row.day;
        NormalReward.SetData(row.rewardKey, pass.AvailableNormalReward(row.day), pass.IsGetReward(row.day), isLocked: false);
        // While the second row is not bought, its gifts count as locked and not as taken, so those
        // that cannot be claimed get the locked opacity of 0.42.
        SpecialReward.SetData(row.specialRewardKey, pass.AvailableSpecialReward(row.day), pass.isBuySpecial && pass.IsGetSpecialReward(row.day), !pass.isBuySpecial);
    }
}
