namespace Wardens.Game;

/// <summary>A rune: a cell of the box, or a place where one can lie. A touch hands it to the screen that it stands on.</summary>
public sealed class znUIRuneInfoItem : znUISelectItem
{
    [Child] Node Info;
    [Child] Image Icon, Grade;
    [Child] Image? Box, OwnerIcon, Ring;
    [Child] Node? Lock;

    public znRuneInfo? info { get; private set; }

    /// <param name="rune">None leaves the place empty.</param>
    /// <param name="isShowOwner">Shows the face of its wearer.</param>
    public void SetData(znRuneInfo? rune, bool isShowOwner = false)
    {
        info = rune;
        Info.Active = rune is not null;
        Select(rune is not null && rune.attr.IsAttr(znRuneListAttr.Select));
        if (rune?.data is not { } row)
        {
            SetBG("Ui_Skin_Cha_Rune");
            return;
        }
        znAddressables.LoadImage("ItemIcon", row.icon, Icon);
        znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeIcon(row.grade), Grade);
        SetBG(znGameUtil.GetGradeBG(row.grade));
        if (Ring) Ring.Color = znGameUtil.GetColotByString(znGameUtil.GetRankHexColorCode(row.grade));
        if (Lock) Lock.Active = rune.param.isLock;
        if (!OwnerIcon) return;
        var owner = isShowOwner && rune.param.ownerKey > 0 ? Player.GetCharacterInfo(rune.param.ownerKey) : null;
        OwnerIcon.Node.Active = owner is not null;
        if (owner is not null) znAddressables.LoadImage("CharacterIconAtlas", znGameUtil.GetIconInCoat(owner, owner.data.iconSmall), OwnerIcon);
    }

    /// <summary>What a touch does; the tutorial touches runes too.</summary>
    [Button]
    public void TutorialEvent()
    {
        if (info is not null) Ui.CurPanel<znUIWardenRuneLab>()?.ToggleRune(info);
        IgnoreDoubleClick();
        if (Ui.CurPanel<znUIWardenPanel>() is not { } wardens) return;
        if (info is not null) Ui.CreatePopup("UIRuneInfoPopup", info);
        if (wardens.tapIndex != (int)znWardenTab.Rune) wardens.SetTap((int)znWardenTab.Rune);
    }

    void SetBG(string sprite)
    {
        if (Box) znAddressables.LoadImage(znGameUtil.CommonAtlas, sprite, Box);
    }
}
