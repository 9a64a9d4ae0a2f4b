namespace Wardens.Game;

/// <summary>A panel below a title bar. It can have tabs, each with a page that is made when it is first looked at.</summary>
public abstract class znUIPanelHaveTitleBar : znUIPanel
{
    [Child("UIPanelTitleBar")] protected znUIPanelTitleBar titleBar;
    [Child("TapButtons")] protected znUITabButtons? tapButtons;

    readonly Dictionary<int, znUITapPanel> _panelList = [];

    /// <summary>How high the title bar is.</summary>
    public float Bar => titleBar.Node.Rect!.Size.Y;

    /// <summary>The player chose a tab, or the tutorial did.</summary>
    public virtual void SetTap(int tab) => tapButtons?.Select(tab);

    public override void Event_Click(string name)
    {
        if (tapButtons?.IndexOf(name) is >= 0 and var tab) SetTap(tab);
        else base.Event_Click(name);
    }

    protected override IEnumerable<string> Bind()
    {
        var missing = base.Bind().ToList();
        tapButtons?.EventBind(this);
        return missing;
    }

    public void UpdateTitleBar(znE_NEED_GOODS_CONTENTS type) => titleBar.SetData(type);

    protected void UpdateContentsHelp(znE_CONTENTS_HELP_TYPE type, int groupIndex) => titleBar.SetContentsHelpType(type, groupIndex);

    protected void SetTitleName(string name) => titleBar.SetTitleName(name);

    /// <summary>The page of a tab, if it was ever looked at.</summary>
    public znUITapPanel? GetPanel(int tab) => _panelList.GetValueOrDefault(tab);

    public void AllHidePanel()
    {
        foreach (var page in _panelList.Values) page.ShowUI(false);
    }

    /// <summary>Shows the page of a tab alone, below the child "PanelPos", and hands it what this panel was opened with.</summary>
    protected znUITapPanel? ShowPanel(int tab, string templateName, object? data = null)
    {
        var page = GetPanel(tab) ?? CreateUI<znUITapPanel>("PanelPos", templateName);
        if (page is null) return null;
        AllHidePanel();
        _panelList[tab] = page;
        page.AddMeta(meta);
        page.SetTapPanelData(data);
        return page;
    }
}
