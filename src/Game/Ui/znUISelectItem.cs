namespace Wardens.Game;

/// <summary>A cell of which one in a list can be chosen; its child "Select" shows that it is.</summary>
public class znUISelectItem : Widget
{
    [Child("Select")] Node? goSelect;

    public void Select(bool on)
    {
        if (goSelect) goSelect.Active = on;
    }
}
