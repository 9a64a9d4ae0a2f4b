/*
 * Shows one chapter of a help screen and turns its pages. SetData picks the chapter from the
 * popup's meta value and hides the others; the chapter itself keeps the page number. After each
 * turn the popup asks the chapter again whether there is a page on either side, so the arrows
 * match the page shown.
 */
namespace Wardens.Game;

/// <summary>Explains a screen, page by page. Its layout has a group of pages for each chapter.</summary>
public sealed class znUIContentsHelpPopup : znUIPopup<znDataInfoContentsHelpGroup>
{
    [Child] Node BtnLeft, BtnRight;

    znUIContentsHelpItemGroup? _currentGroup;

    public override bool isFilledOnce => true;

    public override void SetData()
    {
        var groups = Node.GetAll<znUIContentsHelpItemGroup>();
        // The meta value counts chapters from 1: 3 gives position 2, while 0 and 1 both give
        // position 0.
        var chapter = Math.Max(GetMetaValue(znUIMetaType.Tap), 1) - 1;
        _currentGroup = groups.ElementAtOrDefault(chapter);
        foreach (var group in groups) group.Node.Active = group == _currentGroup;
        // A chapter that the layout lacks closes the popup before the arrows are set, since
        // RefreshBtns needs a group.
        if (_currentGroup is null)
        {
            Close();
            return;
        }
        _currentGroup.OnShow();
        RefreshBtns();
    }

    void RefreshBtns() => (BtnLeft.Active, BtnRight.Active) = (_currentGroup!.HasPrev(), _currentGroup.HasNext());

    [Button("BtnLeft")]
    void Left()
    {
        _currentGroup?.Prev();
        RefreshBtns();
    }

    [Button("BtnRight")]
    void Right()
    {
        _currentGroup?.Next();
        RefreshBtns();
    }
}

/// <summary>A chapter of an explanation: its children are the pages.</summary>
public sealed class znUIContentsHelpItemGroup : Component
{
    int _index;

    public void OnShow() => Show(0);

    public void Next()
    {
        if (HasNext()) Show(_index + 1);
    }

    public void Prev()
    {
        if (HasPrev()) Show(_index - 1);
    }

    public bool HasNext() => _index + 1 < Node.Children.Count;

    public bool HasPrev() => _index > 0;

    void Show(int index)
    {
        _index = index;
        foreach (var page in Node.Children) page.Active = page.Index == index;
    }
}
