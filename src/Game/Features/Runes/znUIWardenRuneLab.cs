namespace Wardens.Game;

/// <summary>The rune table: at the left what is done with runes, at the right the box with all of them.</summary>
public sealed class znUIWardenRuneLab : PagedPanel
{
    [Child] znUIRuneListView RuneListView;

    ulong _current;

    protected override IReadOnlyList<PanelPage> Pages { get; } =
    [
        new("BtnInfo", "RuneLookView", znE_NEED_GOODS_CONTENTS.RuneInfo),
        new("BtnSummon", "RuneSummonView", znE_NEED_GOODS_CONTENTS.RuneInfo),
        new("BtnCombine", "RuneCombineView", znE_NEED_GOODS_CONTENTS.RuneInfo),
        new("BtnDismentle", "RuneDismentleView", znE_NEED_GOODS_CONTENTS.RuneInfo),
    ];

    protected override znE_CONTENTS_HELP_TYPE Help => znE_CONTENTS_HELP_TYPE.RuneLab;

    protected override int HelpGroup(int tab) => tab + 1;

    /// <summary>The rune that the player looked at last; the best one when it is gone.</summary>
    protected override object? PageData => Player.GetRuneInfo(_current) ?? Player.runeInfoList.FirstOrDefault();

    public znUIRuneListView listView => RuneListView;

    public znUIRuneTapBase? currInfoView => GetPanel(tapIndex) as znUIRuneTapBase;

    public override void Show(bool isShow)
    {
        if (GetMeta(znUIMetaType.UID) is { } rune) _current = rune.ulValue;
        if (GetMeta(znUIMetaType.RuneTap) is { } tab) AddMeta(znUIMetaType.Tap, tab.value);
        base.Show(isShow);
        if (isShow) znTutorialManager.Instance.RunTutorial(znE_CONTENTS_OPEN_TYPE.RuneLab);
    }

    /// <summary>The player touched a rune. One that is chosen already is taken back.</summary>
    public void ToggleRune(znRuneInfo rune)
    {
        if (rune.attr.IsAttr(znRuneListAttr.Select)) RemoveRuneData(rune);
        else SetData(rune);
    }

    /// <summary>Shows a rune on the present page, or takes it there.</summary>
    public void SetData(znRuneInfo rune)
    {
        _current = rune.uid;
        currInfoView?.SetData(rune);
    }

    /// <summary>A rune has changed that may be on the table.</summary>
    public void Refresh(znRuneInfo rune)
    {
        if (currInfoView is znUIRuneLookView look) look.SetData(rune);
        else RuneListView.SetData(true);
    }

    /// <summary>Takes a rune off the table; none for all of them.</summary>
    public void RemoveRuneData(znRuneInfo? rune) => currInfoView?.RemoveData(rune);

    /// <summary>Runes have come, or there is more room for them.</summary>
    public void SetListInventoryData()
    {
        if (currInfoView is znUIRuneSummonView) SetData();
        else RuneListView.SetInventoryData();
    }
}
