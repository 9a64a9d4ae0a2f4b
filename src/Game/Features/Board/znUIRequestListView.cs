namespace Wardens.Game;

/// <summary>The requests on the board: first those that are answered, then open ones, those under way, and places that are still closed.</summary>
public sealed class znUIRequestListView : znUIListView<znUIRequestListItem>
{
    Job _co;

    static List<znRequestInfoParam> Requests => Player.requestInfo.infoList;

    public void SetData()
    {
        _co.Stop();
        Finish();
        var requests = Requests.OrderByDescending(request => GetStateValue(request.state)).ToList();
        Fill(requests, (item, request) => item.SetData(request, isFirst: request == requests[0]));
        _co = Run(C_TimeUpdate());
    }

    static int GetStateValue(znRequestState state) => state switch
    {
        znRequestState.Complete => 3,
        znRequestState.Common => 2,
        znRequestState.Proceeding => 1,
        _ => 0,
    };

    /// <summary>Marks the requests whose time is up. The server goes by the time alone.</summary>
    static bool Finish()
    {
        var now = znGameUtil.GetServerTime().Ticks;
        var due = Requests.FindAll(request => request.state == znRequestState.Proceeding && request.endTicks <= now);
        due.ForEach(request => request.state = znRequestState.Complete);
        return due.Count > 0;
    }

    IEnumerator<Wait> C_TimeUpdate()
    {
        while (true)
        {
            yield return Wait.RealSeconds(1);
            if (Finish()) break;
            foreach (var item in itemList) item.RefreshTime();
        }
        // Refill the whole panel, because wardens who are back stand before the board.
        if (Ui.CurPanel<znUIRequestBoardPanel>() is { } panel) panel.SetData();
        else SetData();
    }
}
