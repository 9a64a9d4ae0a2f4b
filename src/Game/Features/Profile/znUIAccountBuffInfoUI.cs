namespace Wardens.Game;

/// <summary>All blessings of the camp fire: what each gives, and the way to raise it.</summary>
public sealed class znUIAccountBuffInfoUI : znUIPopup
{
    [Child] Node BuffList;

    public override void SetData()
    {
        var rows = BuffList.GetAll<znUIAccountBuffItem>();
        for (var i = 0; i < rows.Count; i++)
            if (Player.GetAccountBuff(i + 1) is { } buff) rows[i].SetData(i + 1, buff);
    }
}

/// <summary>A blessing, raised by a level for an advertisement.</summary>
public sealed class znUIAccountBuffItem : Widget
{
    [Child] Text Name, Desc;
    [Child] znUIAccountBuff UIAccountBuff;
    [Child] Button BtnActive;
    [Child("BtnActive/Text")] Text _label;
    [Child("BtnActive/AD")] Node _ad;
    [Child("BtnActive/Notify")] Node _notify;

    public void SetData(int index, znAccountBuffInfoParam param)
    {
        var row = otherDataList.accountBuff.Find(row => row.index == index);
        Name.Value = znGameText.GetText($"GT_AccountBuff_Name{index}");
        Desc.Value = row?.GetDesc(index) ?? "";
        UIAccountBuff.SetData(param, isBattleScene: false);
        _label.Value = $"({param.count}/{row?.resetCount}) {znGameText.GetText("GT_AccountBuffActive")}";
        _ad.Active = !Player.isAdRemove && param.count > 0;
        // Blessings can only be raised in the lobby.
        BtnActive.Node.Active = znGlobalObject.curScene is znLobbyScene;
        BtnActive.Interactable = _notify.Active = znUIAccountBuff.CanRaise(param);
    }

    /// <summary>The tutorial raises it for nothing.</summary>
    public void TutorialEvent(string name) => Raise();

    protected override void Created() =>
        BtnActive.Refused += () => Ui.MessageBoxGameText(UIAccountBuff.info!.count > 0 ? "GT_NoMoreLevelup" : "GT_Remain_AD_Count_Zero");

    [Button("BtnActive")]
    void Activate() => znADViewPacket.Request(Raise);

    void Raise() => znAccountBuffInfosPacket.Request(UIAccountBuff.info!.index);
}
