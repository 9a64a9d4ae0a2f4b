namespace Wardens.Game;

/// <summary>Something that can be done at the rune table. It says which runes of the box it takes.</summary>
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

    /// <summary>What was chosen on a page is chosen nowhere else.</summary>
    protected override void Deactivated() => RuneListView?.Mark();
}
