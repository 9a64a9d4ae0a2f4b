/*
 * Lets the player pick a shelf, then a book, then leaf through its pages. The tabs hold no state
 * of the choice: a click calls back into the panel, which refills the lists and passes each tab
 * whether it is the chosen one. SetData starts with no shelf chosen and the cover shown,
 * SetBookInfoTap opens a shelf, and SetBookInfo hands a book to the viewer. The viewer alone keeps
 * the pages and the current position.
 */
namespace Wardens.Game;

/// <summary>The picture books: shelves, the books on them, and the pages of the one that is open.</summary>
public sealed class znUIIllustBookPanel : znUIPanelHaveTitleBar
{
    [Child] znUIListView<znUIIllustBookCategoryTapBtn> CatalogTapListView;
    [Child] znUIListView<znUIIllustBookTapBtn> BookTapListView;
    [Child] znUIIllustBookViewer BookViewer;
    [Child] Node BookInfoTap;

    public override bool isFilledOnce => true;

    public override void SetData()
    {
        UpdateTitleBar(znE_NEED_GOODS_CONTENTS.IllustBook);
        // With null no shelf equals the chosen one, so all tabs are drawn unselected.
        SetShelves(null);
        BookInfoTap.Active = false;
        BookViewer.SetCover();
    }

    /// <summary>Shows the books of a shelf, all of them closed.</summary>
    public void SetBookInfoTap(znDataInfoIllustBookCategory shelf)
    {
        BookInfoTap.Active = true;
        // A book left open from another shelf must not stay in view beside the new list.
        BookViewer.SetCover();
        SetBooks(shelf, null);
        SetShelves(shelf);
    }

    /// <summary>Opens a book.</summary>
    public void SetBookInfo(znDataInfoIllustBookCategory shelf, znDataInfoIllustBook book)
    {
        BookViewer.SetData(book);
        // The books are refilled only to move the mark to the open one; the shelf stays as it is,
        // so its tabs need no refill.
        SetBooks(shelf, book);
    }

    void SetShelves(znDataInfoIllustBookCategory? chosen) =>
        CatalogTapListView.Fill([.. All<znDataInfoIllustBookCategory>().OrderBy(shelf => shelf.index)], (tab, shelf) => tab.SetData(this, shelf, shelf == chosen));

    void SetBooks(znDataInfoIllustBookCategory shelf, znDataInfoIllustBook? open) =>
        BookTapListView.Fill(shelf.illustBookList, (tab, book) => tab.SetData(this, shelf, book, book == open));
}

/// <summary>A shelf.</summary>
public sealed class znUIIllustBookCategoryTapBtn : znUISelectItem
{
    [Child] Text Name;

    znUIIllustBookPanel _panel = null!;
    znDataInfoIllustBookCategory _shelf = null!;

    public void SetData(znUIIllustBookPanel panel, znDataInfoIllustBookCategory shelf, bool isSelect)
    {
        (_panel, _shelf) = (panel, shelf);
        Name.Value = shelf.GetName();
        Select(isSelect);
    }

    [Button]
    void Choose() => _panel.SetBookInfoTap(_shelf);
}

/// <summary>A book on its shelf. One that the player does not own stays shut.</summary>
public sealed class znUIIllustBookTapBtn : znUISelectItem
{
    static readonly Color Missing = new(90, 96, 130);

    [Child] Text Name;
    [Child] Image Icon;
    [Child] Node LockImg;

    znUIIllustBookPanel _panel = null!;
    znDataInfoIllustBookCategory _shelf = null!;
    znDataInfoIllustBook _book = null!;

    /// <summary>
    /// Owned takes a record with isGet set; a missing record counts as not owned. It is looked up
    /// on each read, so a click judges by the present records even if the tab was drawn earlier.
    /// </summary>
    bool IsOwned => Player.illustBookList.Exists(record => record.illustBookkey == _book._key && record.isGet);

    public void SetData(znUIIllustBookPanel panel, znDataInfoIllustBookCategory shelf, znDataInfoIllustBook book, bool isSelect)
    {
        (_panel, _shelf, _book) = (panel, shelf, book);
        Name.Value = znGameText.GetText(book.bookName);
        znAddressables.LoadImage(znGameUtil.CommonAtlas, book.icon, Icon);
        Icon.Color = IsOwned ? Color.White : Missing;
        LockImg.Active = !IsOwned;
        Select(isSelect && IsOwned);
    }

    [Button]
    void Open()
    {
        // This refills the list that holds this very tab. A book that is not owned shows its
        // description as a message and leaves the panel unchanged.
        if (IsOwned) _panel.SetBookInfo(_shelf, _book);
        else znGameMessageManager.Instance.SetGameText(_book.desc);
    }
}

/// <summary>A picture book, closed or open at a page.</summary>
public sealed class znUIIllustBookViewer : Widget
{
    [Child] Node CoverImg, Page;
    [Child] Image IllustImg;
    [Child] Button LeftBtn, RightBtn;

    List<znDataInfoIllustBookContent> _pages = [];
    /// <summary>
    /// Position in _pages, from 0; it is not the page number of the data.
    /// </summary>
    int _page;

    /// <summary>Closes the book.</summary>
    public void SetCover() => (CoverImg.Active, Page.Active) = (true, false);

    public void SetData(znDataInfoIllustBook book)
    {
        // The page numbers only give the order: pages 1, 2 and 5 land at positions 0, 1 and 2.
        _pages = [.. book.contentList.OrderBy(page => page.page)];
        (CoverImg.Active, Page.Active) = (false, _pages.Count > 0);
        // A book without content shows neither cover nor page, and ShowPage must not run, as it
        // would index an empty list.
        if (_pages.Count > 0) ShowPage(0);
    }

    /// <summary>
    /// The position must lie within _pages. The arrows keep it there, since each is switched off at
    /// its end: with three pages, position 0 allows only right and position 2 only left.
    /// </summary>
    void ShowPage(int page)
    {
        _page = page;
        znAddressables.LoadImage(_pages[page].atlas, _pages[page].image, IllustImg);
        (LeftBtn.Interactable, RightBtn.Interactable) = (page > 0, page < _pages.Count - 1);
    }

    [Button("LeftBtn")]
    void ClickLeft() => ShowPage(_page - 1);

    [Button("RightBtn")]
    void ClickRight() => ShowPage(_page + 1);
}
