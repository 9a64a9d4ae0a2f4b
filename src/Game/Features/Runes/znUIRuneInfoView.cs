namespace Wardens.Game;

/// <summary>A rune in full: its name, its options, and what can be done with it alone.</summary>
public sealed class znUIRuneInfoView : Widget
{
    [Child] Text RuneName;
    [Child] znUIRuneInfoItem RuneInfoItem;
    [Child] Node BtnLock, BtnUnLock;
    [Child] Node? EmptyIcon, BtnUnEquip;
    [Child] Button? BtnOption;
    [Child] znUIRuneInfoPopupStatList? PopupStatListView;

    public znRuneInfo? info { get; private set; }

    /// <summary>The grade of a rune's wearer, on which the worth of some options depends; 0 without one.</summary>
    public static int GradeOfOwner(znRuneInfo? rune) => rune is { param.ownerKey: > 0 and var owner } ? Player.GetCharacterInfo(owner)?.grade ?? 0 : 0;

    /// <param name="other">What it is compared with.</param>
    public void SetData(znRuneInfo? rune, int targetGrade, znRuneInfo? other = null)
    {
        info = rune;
        RuneName.Value = rune?.data?.GetName() ?? znGameText.GetText("GT_Not_Have_Rune");
        RuneInfoItem.Node.Active = rune is not null;
        RuneInfoItem.SetData(rune, isShowOwner: true);
        RuneInfoItem.Select(false);
        if (EmptyIcon) EmptyIcon.Active = rune is null;
        if (BtnOption) BtnOption.Interactable = rune is not null;
        if (BtnUnEquip) BtnUnEquip.Active = rune is { param.ownerKey: > 0 };
        (BtnLock.Active, BtnUnLock.Active) = (rune is { param.isLock: false }, rune is { param.isLock: true });
        if (PopupStatListView) PopupStatListView.SetData(rune, targetGrade, other);
    }

    // The rune is only shown here and takes no clicks.
    protected override void Created() => RuneInfoItem.Node.GetOrAdd<Veil>().Catches = false;

    [Button("BtnLock")]
    void Lock() => znRuneLockPacket.Request(info!.uid, true);

    [Button("BtnUnLock")]
    void UnLock() => znRuneLockPacket.Request(info!.uid, false);

    [Button("BtnOption", Optional = true)]
    void ChangeOption()
    {
        if (info is { data.grade: < 2 }) Ui.MessageBoxGameText("GT_CantChangeOption");
        else if (info is not null) Ui.CreatePopup("UIRuneOption", info);
    }

    [Button("BtnUnEquip", Optional = true)]
    void UnEquip()
    {
        if (info is { param.ownerKey: > 0 and var owner } && Player.GetCharacterInfo(owner) is not null) znRuneEquipPacket.Request(info.uid, owner, false);
    }
}

/// <summary>The options of a rune, each on a line.</summary>
public sealed class znUIRuneInfoPopupStatList : znUIListView<znUIStatItem>
{
    /// <param name="other">Each line also tells the difference to this one.</param>
    public void SetData(znRuneInfo? rune, int targetGrade, znRuneInfo? other = null)
    {
        var lines = new List<string>();
        rune?.GetRuneOptionStrings(lines, znEquipOptionType.Sub, targetGrade, other);
        Fill(lines, (item, line) => item.SetData(line));
    }
}

/// <summary>The page that shows one rune alone.</summary>
public sealed class znUIRuneLookView : znUIRuneTapBase
{
    [Child] znUIRuneInfoView RuneInfoView;

    public override void SetTapData(object? param)
    {
        RuneListView?.SetData(false);
        Look(param as znRuneInfo);
    }

    public override void SetData(znRuneInfo rune) => Look(rune);

    void Look(znRuneInfo? rune)
    {
        RuneInfoView.SetData(rune, znUIRuneInfoView.GradeOfOwner(rune));
        RuneListView?.Mark(rune is null ? [] : [rune.uid]);
    }
}
