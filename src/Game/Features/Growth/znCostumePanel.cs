namespace Wardens.Game;

/// <summary>The wardrobe of the captain or of a warden. What is touched is tried on.</summary>
public sealed class znCostumePanel : znUITapPanel
{
    [Child] znUIListView<znUICostumeInfoItem> ScrollView;
    [Child] Button BtnEquip;

    znCharacterInfo _charInfo = null!;

    /// <summary>Key of the coat that is tried on, or of the one that is worn.</summary>
    int _selectCostumeKey;

    /// <summary>Forgets the coat that was tried on last.</summary>
    protected override void Opened() => _charInfo = null!;

    public override void SetTapData(object? param) => SetData(Ui.CurPanel<znUIWardenPanel>() is not null && znUIWardenPanel.current is { } leader ? leader : Player.pcInfo);

    public void SetData(znCharacterInfo info)
    {
        var isTried = info == _charInfo && _selectCostumeKey != info.param.costumeKey;
        _charInfo = info;
        SetSelectItem(isTried ? _selectCostumeKey : info.param.costumeKey);
        // The character beside the page is refreshed after it, in the coat he wears, so try the other one on again.
        if (isTried) NextFrame(() => TryOn(_selectCostumeKey));
    }

    /// <summary>Marks what is tried on.</summary>
    public void SetSelectItem(int costumeKey)
    {
        _selectCostumeKey = costumeKey;
        ScrollView.Fill(_charInfo.data.costumeGroup?.costumeList ?? [], (item, costume) => item.SetData(this, costume, _charInfo, costume._key == costumeKey));
        BtnEquip.Interactable = costumeKey != _charInfo.param.costumeKey && _charInfo.isActive
            && _charInfo.data.costumeGroup?.GetCostumeData(costumeKey) is { } row && znUICostumeInfoItem.IsOwn(row);
    }

    /// <summary>Lets the character beside the page try something on.</summary>
    public void TryOn(int costumeKey)
    {
        if (Ui.CurPanel<znUIWardenPanel>() is { } wardens) wardens.infoView.ChangeLeaderCostume(costumeKey);
        else Ui.CurPanel<znUICharacterPanel>()?.ChangeCharacterUICostume(costumeKey);
        SetSelectItem(costumeKey);
    }

    [Button("BtnEquip")]
    void Equip()
    {
        if (_charInfo.data.characterType == znCharacterType.WardenLeader) znLeaderCostumeChangePacket.Request(_charInfo.key, _selectCostumeKey);
        else znCharacterCostumeChangePacket.Request(_selectCostumeKey);
    }
}

/// <summary>A costume: what it is, what it gives, and how to get it.</summary>
public sealed class znUICostumeInfoItem : Widget
{
    [Child] Image Icon;
    [Child] Text txt_CostumeName, txt_CostumeExp, txt_CostumeBuffExp, LockInfoValue;
    [Child] Node SelectObj, SelectText, EquipObj, LockInfo, BtnGet;

    znCostumePanel _panel = null!;
    znDataInfoCharacterCostume _row = null!;

    /// <summary>True if the player has it, or if it belongs to all players.</summary>
    public static bool IsOwn(znDataInfoCharacterCostume row) => Player.costumeList.Find(costume => costume.key == row._key)?.isGet ?? row.isDefault;

    public void SetData(znCostumePanel panel, znDataInfoCharacterCostume row, znCharacterInfo info, bool isSelected)
    {
        (_panel, _row) = (panel, row);
        var (isWorn, isOwn) = (info.param.costumeKey == row._key, IsOwn(row));
        znAddressables.LoadImage("ItemIcon", row.icon, Icon);
        (txt_CostumeName.Value, txt_CostumeExp.Value, LockInfoValue.Value) = (row.GetName(), znGameText.GetText(row.explain), znGameText.GetText(row.acceptExplain));
        var gains = new List<string>();
        if (row.buff != 0) Need<znDataInfoAddBuff>(row.buff)?.GetDesc(1, gains);
        txt_CostumeBuffExp.Value = gains.FirstOrDefault() ?? znGameText.GetText("GT_EmptyCostumeBuff");
        (SelectObj.Active, SelectText.Active, EquipObj.Active) = (isSelected, isSelected && !isWorn, isWorn);
        (LockInfo.Active, BtnGet.Active) = (!isWorn && !isOwn, !isWorn && !isOwn && row.shortCut != znE_SHORTCUT_TYPE.None);
    }

    [Button("TouchItemArea")]
    void Touch() => _panel.TryOn(_row._key);

    [Button("BtnGet")]
    void Get() => znGameUtil.MoveShortCut(_row.shortCut, _row.param1, _row.param2);
}
