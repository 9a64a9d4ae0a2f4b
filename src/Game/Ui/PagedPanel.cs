namespace Wardens.Game;

/// <summary>A page behind a tab.</summary>
/// <param name="Button">The tab.</param>
/// <param name="Template">The layout of the page, which is a <see cref="znUITapPanel"/>.</param>
/// <param name="Bar">The goods that the title bar shows above it; "None" where the page sets them itself.</param>
/// <param name="Content">The feature that must be unlocked first.</param>
/// <param name="Data">What the page is filled with, instead of <see cref="PagedPanel.PageData"/>.</param>
public sealed record PanelPage(string Button, string Template, znE_NEED_GOODS_CONTENTS Bar, znE_CONTENTS_OPEN_TYPE? Content = null, object? Data = null);

/// <summary>A panel whose tabs lead to pages. A locked tab leaves the player where he is.</summary>
public abstract class PagedPanel : znUIPanelHaveTitleBar
{
    int? _tab;

    /// <summary>In the order of the tabs.</summary>
    protected abstract IReadOnlyList<PanelPage> Pages { get; }

    /// <summary>Whose help the question mark opens.</summary>
    protected abstract znE_CONTENTS_HELP_TYPE Help { get; }

    /// <summary>The chapter of the help that belongs to a tab; most have one for all.</summary>
    protected virtual int HelpGroup(int tab) => 1;

    /// <summary>The index of the tab for the number that the panel was opened with.</summary>
    protected virtual int TabOf(int tap) => tap;

    /// <summary>The index of the tab that leads to a page.</summary>
    internal int TabOfPage(string template) => Pages.ToList().FindIndex(page => page.Template == template);

    /// <summary>The button of a tab.</summary>
    internal Node? ButtonOf(int tab) => Node.Find(Pages[tab].Button);

    /// <summary>Where the panel opens, unless it was opened with a tab.</summary>
    protected virtual int FirstTab => 0;

    /// <summary>The tab that was shown when the panel was last closed; at first the first one.</summary>
    protected int LastTab { get; private set; }

    /// <summary>The index of the tab that is shown; the number of tabs when there is none.</summary>
    public int tapIndex => _tab ?? Pages.Count;

    public override void Show(bool isShow)
    {
        if (!isShow)
        {
            LastTab = _tab ?? LastTab;
            _tab = null;
            return;
        }
        foreach (var page in Pages)
            if (page.Content is { } content) znGameUtil.SetOpen(Node, page.Button, content);
        SetTap(IsMeta(znUIMetaType.Tap) ? TabOf(GetMetaValue(znUIMetaType.Tap)) : FirstTab);
    }

    public override void SetTap(int tab)
    {
        if (tab == _tab)
        {
            SetData();
            return;
        }
        var isOpen = tab >= 0 && tab < Pages.Count && (Pages[tab].Content is not { } content || otherDataList.ContentsCheckAndMessage(content));
        if (isOpen && ShowPanel(tab, Pages[tab].Template, DataOf(tab)) is not null) _tab = tab;
        else if (_tab is null && tab != FirstTab)
        {
            SetTap(FirstTab);
            return;
        }
        // The click has already highlighted its tab, even a locked one. This highlights the tab that is shown.
        base.SetTap(tapIndex);
        SetBar(tapIndex);
        // So the panel opens without a jerk.
        NextFrame(SetSide);
    }

    public override void SetData() => SetData(tapIndex, DataOf(tapIndex));

    /// <summary>Fills a page anew, if it was ever looked at, and what stands beside it.</summary>
    public void SetData(int tab, object? data)
    {
        if (GetPanel(tab) is not { } page) return;
        page.AddMeta(meta);
        page.SetTapData(data);
        SetSide();
        SetBar(tab);
    }

    /// <summary>What each page is filled with.</summary>
    protected virtual object? PageData => null;

    /// <summary>Fills what stands beside the pages, and looks for red dots.</summary>
    protected virtual void SetSide()
    {
    }

    object? DataOf(int tab) => tab < Pages.Count && Pages[tab].Data is { } own ? own : PageData;

    void SetBar(int tab)
    {
        if (tab >= Pages.Count) return;
        UpdateContentsHelp(Help, HelpGroup(tab));
        if (Pages[tab].Bar != znE_NEED_GOODS_CONTENTS.None) UpdateTitleBar(Pages[tab].Bar);
    }
}
