/*
 * Fills the popup from the connection info, with a notice or with the text that there is none, and
 * offers the survey while it runs. Filling it also marks this run of the game as one in which the
 * notices were shown.
 */
namespace Wardens.Game;

/// <summary>Shows the notices of the operators.</summary>
public sealed class znUINotice : znUIPopup
{
    [Child] Text NoticeText, NoNoticeText;
    [Child] Toggle ToggleTodayDone;
    [Child] Node TodayDone, BtnSurvey;
    /// <summary>
    /// Static, so that it outlives the popup; a new game number makes isOpen false again.
    /// </summary>
    static int _shownIn;

    /// <summary>It has been shown in this run of the game.</summary>
    public static bool isOpen => _shownIn == GameHost.GameNumber;

    public override void SetData()
    {
        _shownIn = GameHost.GameNumber;
        var info = znFBManager.Instance.login.connectInfo;
        // Missing connection info counts as no notice.
        var isThere = info?.isNoticeExist() == true;
        NoticeText.Node.Active = TodayDone.Active = isThere;
        NoNoticeText.Node.Active = !isThere;
        if (isThere) NoticeText.Value = info!.GetNotice();
        ToggleTodayDone.On = Player.isNoticeTodayDone;
        var (now, data) = (znGameUtil.GetServerTime(), otherData);
        BtnSurvey.Active = now >= data.surveyStartTime && now <= data.surveyEndTime;
    }

    [Button("ToggleTodayDone")]
    void DoneToday() => Player.ConfigData(znConfigType.NoticeToday, true, ToggleTodayDone.On);

    [Button("BtnSurvey")]
    void Survey() => WebPages.Survey();
}
