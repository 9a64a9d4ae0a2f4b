namespace Wardens.Game;

/// <summary>The first request on the board, answered step by step. Who has answered one needs no help.</summary>
public sealed class znTutorial_Request : znTutorial
{
    protected override void Started()
    {
        if (CheckTutorial()) EndDoneSave(true);
        else base.Started();
    }

    protected override void AddSteps()
    {
        PressInMenu("OnClickRequest", "BtnRequestBoard");
        Explain("HighlightRequestList", static () => Ui.CurPanel<znUIRequestBoardPanel>()?.Node.Find("ListView"));
        Press("OnClickStaffingButton", "BtnRequestStaffing");
        Press("OnClickAutoSet", "BtnAutoStaffing");
        Press("OnClickRequestStart", "BtnRequestStart");
        Finish("TutoEnd");
    }

    /// <summary>Whether there is nothing to show: the board is no longer new, or no warden can go.</summary>
    static bool CheckTutorial()
    {
        if (Player.requestInfo is not { exp: < 1, infoList: [var first, ..] } || SavedJson.Write(first) != SavedJson.Write(znDB_RequestBoard.GetFirstRequest())) return true;
        var free = new List<znCharacterInfo>();
        znGameUtil.GetUsableRequestLeaderList([], free);
        return !free.Exists(leader => znGameUtil.CheckRequestConditionAndRefresh(first, [leader.key], []));
    }
}
