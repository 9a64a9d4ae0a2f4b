/*
 * Switches between three pages that share one panel. SetData hides the pages made so far, creates
 * the wanted one if it is missing and shows it; the pages stay in an array for the next visit.
 */
namespace Wardens.Game;

/// <summary>
/// The numbers of the tabs index Pages, the created pages and the toggle group, so a new tab needs
/// its entry at the same place in each.
/// </summary>
public enum znSettingTab { Account, Game, Community }

/// <summary>The settings, in three pages that are made when they are first looked at.</summary>
public sealed class znUISetting : znUIPopup
{
    static readonly string[] Pages = ["UISetting_Account", "UISetting_Game", "UISetting_Community"];

    [Child] ToggleGroup TapButtons;
    [Child] Text TextVersion;
    [Child] Node BtnCommunity;

    readonly znUIBase?[] _pages = new znUIBase?[Pages.Length];

    public override bool isFilledOnce => true;

    public override void SetData() => SetData(znSettingTab.Account);

    public override void Show(bool isShow)
    {
        base.Show(isShow);
        // Save now, so that the choices outlast a crash.
        if (!isShow) znSecurePrefs.Save();
    }

    public void SetData(znSettingTab tab)
    {
        TapButtons.Index = (int)tab;
        foreach (var page in _pages)
            if (page) page.ShowUI(false);
        if (!_pages[(int)tab]) _pages[(int)tab] = CreateUI<znUIBase>("PanelPos", Pages[(int)tab]);
        if (_pages[(int)tab] is { } shown) shown.ShowUI(true);
    }

    protected override void Created()
    {
        TextVersion.Value = $"Ver.{GameHost.Services.Device.Version}";
        // Without rows to list, the community page cannot be reached from here.
        BtnCommunity.Active = znUISettingCommunity.Shown.Count > 0;
    }

    [Button("BtnAccount")]
    void Account() => SetData(znSettingTab.Account);

    [Button("BtnGame")]
    void Game() => SetData(znSettingTab.Game);

    [Button("BtnCommunity")]
    void Community() => SetData(znSettingTab.Community);
}
