namespace Wardens.Game;

/// <summary>The rune that the warden wears and the one that was touched, side by side, each with its difference to the other.</summary>
public sealed class znUIRuneInfoPopup : znUIPopup<znRuneInfo>
{
    [Child] znUIRuneInfoPopup_View LeaderView, RuneView;

    public override void SetData()
    {
        var worn = znUIWardenPanel.current?.runeEquipInfo is { uid: > 0 } record ? Player.GetRuneInfo(record.uid) : null;
        var touched = Subject.uid == worn?.uid ? null : Player.GetRuneInfo(Subject.uid);
        LeaderView.SetData(worn, touched, isWorn: true);
        RuneView.SetData(touched, worn, isWorn: false);
    }
}

/// <summary>One of the two runes, and what can be done with it.</summary>
public sealed class znUIRuneInfoPopup_View : Widget
{
    [Child] znUIRuneInfoView RuneInfoView;
    [Child] Node BtnEquip, BtnUnEquip;

    /// <param name="other">What it is compared with.</param>
    public void SetData(znRuneInfo? rune, znRuneInfo? other, bool isWorn)
    {
        Node.Active = rune is not null;
        if (rune is null) return;
        RuneInfoView.SetData(rune, znUIWardenPanel.current?.grade ?? 0, other);
        (BtnEquip.Active, BtnUnEquip.Active) = (!isWorn, isWorn);
    }

    [Button("BtnEquip")]
    void Equip()
    {
        if (RuneInfoView.info is not { } rune || znUIWardenPanel.current is not { } leader) return;
        Ui.ClosePopup();
        if (!leader.isActive) Ui.MessageBox(znGameText.GetText("GT_NotEquipRune_NotHaveLeader").Replace("{v}", leader.data.GetName()));
        else if (rune.param.ownerKey > 0) Ui.AskGameText("GT_AlreadyEquipRune", Wear);
        else Wear();

        void Wear() => znRuneEquipPacket.Request(rune.uid, leader.key, true);
    }

    [Button("BtnUnEquip")]
    void UnEquip()
    {
        if (RuneInfoView.info is not { param.ownerKey: > 0 and var owner } rune) return;
        Ui.ClosePopup();
        znRuneEquipPacket.Request(rune.uid, owner, false);
    }

    [Button("BtnDetail")]
    void ShowDetail()
    {
        if (RuneInfoView.info is not { } rune) return;
        Ui.ClosePopup();
        Ui.CreatePanel("UIL_WardenRuneLab")?.AddMeta(znUIMetaType.UID, rune.uid);
    }
}
