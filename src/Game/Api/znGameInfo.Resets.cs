namespace Wardens.Game;

public sealed partial class znGameInfo
{
    /// <summary>Carries out the resets that have come due, and then fetches anew what they have changed.</summary>
    public void ResetTime(List<znTimerInfoParam> timerList)
    {
        foreach (var timer in timerList) znWPGetTimerInfosPacket.Request(timer.type);
        if (timerList.Exists(timer => timer.type == znE_TIMER_TYPE.Daily))
        {
            foreach (var group in All<znDataInfoShopGroup>()) group.Renew();
            znShopGachaMileageExchangePacket.Request();
            znAttendanceInfoPacket.Request();
            znRequestResetPacket.Request();
            znImmediatelyOfflineRewardResetPacket.Request();
            znAccountBuffInfosPacket2.Request();
            znAttendPassInfosPacket.Request();
            znThreeDayPassInfoPacket.Request();
            znTrialResetPacket.Request();
            znWPGetGoodsInfoPacket2.Request();
            znBattlePassResetPacket.Request();
            znRelayShopInfosPacket.Request();
            znContentsInfoPacket.Request();
            znSubQuestInfosPacket.Request();
            znPostInfosPacket.Request();
            SetNoticeDayCheck();
        }
        if (timerList.Count > 0)
        {
            znQuestInfosPacket.Request();
            znShopInfosPacket.Request();
            znExChangeInfosPacket.Request();
            znVIPInfosPacket2.Request();
        }
        znGachaPickUpInfosPacket.Request();
        znEventInfoCheckDataPacket.Request();
        if (timerList.Count == 0) return;
        // An open question "how many?" still offers what was left before. A tutorial's stays: it is about tokens, which no new day brings.
        if (!Ui.IsTutorial() && Ui.CurPopup<znUIGachaBatchPopup>()) Ui.ClosePopup();
        // Open screens show what a new day has made available again.
        Ui.Refill();
    }
}
