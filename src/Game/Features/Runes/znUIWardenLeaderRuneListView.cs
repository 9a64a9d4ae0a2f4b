namespace Wardens.Game;

/// <summary>The page of a warden's panel with the runes that he could wear.</summary>
public sealed class znUIWardenLeaderRuneListView : znUITapPanel
{
    [Child] znUIRuneListView RuneList;

    public znUIRuneListView list => RuneList;

    public override void SetTapData(object? param) => RuneList.SetData(false);
}
