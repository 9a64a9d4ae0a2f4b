namespace Wardens.Game;

/// <summary>A fast rider brings some hours of toll at once: the first for nothing, later ones for an advertisement.</summary>
public sealed class znUIImmediatelyTimeRewardPopup : znUIPopup
{
    [Child] znUIOfflineRewardListView ListView;
    [Child] Text DescText;
    [Child] Button BtnFirstFree, BtnBuyReceive;
    [Child] Text Desc;

    static bool IsLeft => Player.timeRewardBuyCount < otherData.immediatelyTimeRewardBuyCount;

    /// <summary>Lists what a rider brings, once, when the popup opens.</summary>
    protected override void Opened()
    {
        DescText.Value = znGameText.GetText("GT_Get_Immediately_Receive_Reward", znGameText.GetFloatString(otherData.immediatelyTimeRewardTime / 3600f));
        ListView.SetData(true);
    }

    public override void SetData() => SetBtns();

    /// <summary>Shows what the next rider takes, and how many are left today.</summary>
    public void SetBtns()
    {
        BtnFirstFree.LooksDisabled = BtnBuyReceive.LooksDisabled = !IsLeft;
        (BtnFirstFree.Node.Active, BtnBuyReceive.Node.Active) = (!Player.isFirstTimeRewardBuy, Player.isFirstTimeRewardBuy);
        var all = otherData.immediatelyTimeRewardBuyCount;
        Desc.Value = znGameText.GetText("GT_Remain_AD_Count", Math.Max(all - Player.timeRewardBuyCount, 0), all);
    }

    public override void Close()
    {
        base.Close();
        Ui.CurPopup<znUIOfflineRewardPopup>()?.UpdateAlarm();
    }

    [Button("Block")]
    void Leave() => Close();

    [Button("BtnFirstFree")]
    void Free()
    {
        if (!IsLeft) Ui.MessageBoxGameText("GT_Remain_AD_Count_Zero");
        else if (!Player.isFirstTimeRewardBuy) znImmediatelyOfflineRewardGetPacket.Request();
    }

    [Button("BtnBuyReceive")]
    void Buy()
    {
        if (!IsLeft) Ui.MessageBoxGameText("GT_Remain_AD_Count_Zero");
        else if (Player.isADView) znImmediatelyOfflineRewardGetPacket.Request();
        else znADViewPacket.Request(znImmediatelyOfflineRewardGetPacket.Request);
    }
}
