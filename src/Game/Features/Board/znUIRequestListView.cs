namespace Wardens.Game;

/// <summary>The letters on the board: first those that are answered, then open ones, those under way, and places that are still closed.</summary>
public sealed class znUIRequestListView : znUIListView<znUIRequestListItem>
{
    Job _co;

    static List<znRequestInfoParam> Letters => Player.requestInfo.infoList;

    public void SetData()
    {
        _co.Stop();
        Finish();
        var letters = Letters.OrderByDescending(letter => GetStateValue(letter.state)).ToList();
        Fill(letters, (item, letter) => item.SetData(letter, isFirst: letter == letters[0]));
        _co = Run(C_TimeUpdate());
    }

    static int GetStateValue(znRequestState state) => state switch
    {
        znRequestState.Complete => 3,
        znRequestState.Common => 2,
        znRequestState.Proceeding => 1,
        _ => 0,
    };

    /// <summary>Marks the letters whose time is up. The server goes by the time alone.</summary>
    static bool Finish()
    {
        var now = znGameUtil.GetServerTime().Ticks;
        var due = Letters.FindAll(letter => letter.state == znRequestState.Proceeding && letter.endTicks <= now);
        due.ForEach(letter => letter.state = znRequestState.Complete);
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
        // The whole panel: whoever is back stands before the board.
        if (Ui.CurPanel<znUIRequestBoardPanel>() is { } panel) panel.SetData();
        else SetData();
    }
}
