namespace Wardens.Game;

/// <summary>A page of the rune table. It decides which runes the box shows.</summary>
/// <remarks>The box makes its runes anew when one of them comes or goes, so pages keep only their ids.</remarks>
public abstract class znUIRuneTapBase : znUITapPanel
{
    /// <summary>The box beside the table.</summary>
    protected static znUIRuneListView? RuneListView => Ui.CurPanel<znUIWardenRuneLab>()?.listView;

    /// <summary>The player touched a rune, or one of those that he looks at has changed.</summary>
    public abstract void SetData(znRuneInfo rune);

    /// <summary>Takes a rune back that was touched before; none for all of them.</summary>
    public virtual void RemoveData(znRuneInfo? rune)
    {
    }

    /// <summary>Clears the choice when the player leaves the page.</summary>
    protected override void Deactivated() => RuneListView?.Mark();
}
