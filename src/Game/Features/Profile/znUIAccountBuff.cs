namespace Wardens.Game;

/// <summary>The badge of a blessing: lit while it works, with its level, and a dot while it can be raised.</summary>
public sealed class znUIAccountBuff : Widget
{
    static readonly Color Unlit = new(110, 118, 160);

    [Child] Image Icon;
    [Child] Text Count;
    [Child] Node Notify;

    bool _isBattleScene;

    public znAccountBuffInfoParam? info { get; private set; }

    public void SetData(znAccountBuffInfoParam? shown, bool isBattleScene)
    {
        Count.Value = "";
        if (shown is null) return;
        (info, _isBattleScene) = (shown, isBattleScene);
        var (isOn, most) = (shown.level > 0, otherData.accountBuffMaxLevel);
        Node.Active = isOn || !isBattleScene;
        Icon.Color = isOn ? Color.White : Unlit;
        Notify.Active = !isBattleScene && CanRaise(shown);
        if (isBattleScene || !isOn) return;
        Count.Value = shown.level >= most ? znGameText.GetColorString(new Color(0, 255, 0), "MAX") : $"{znGameText.GetLevelString(shown.level)}/{most}";
    }

    internal static bool CanRaise(znAccountBuffInfoParam buff) => buff.count > 0 && buff.level < otherData.accountBuffMaxLevel;

    /// <summary>Opens the list of blessings in a battle. Elsewhere the parent handles the click.</summary>
    [Button]
    void Open()
    {
        if (_isBattleScene) Ui.CreatePopup("UIAccountBuffInfoUI");
    }
}

/// <summary>The blessings in the lobby, and the way to raise them.</summary>
public sealed class znUIAccountBuffInfo : Widget
{
    [Child] Node Buffs;

    public void SetData() => Fill(Buffs, isBattleScene: false);

    /// <summary>Shows the blessings in the order of the badges.</summary>
    internal static void Fill(Node buffs, bool isBattleScene)
    {
        var badges = buffs.GetAll<znUIAccountBuff>();
        for (var i = 0; i < badges.Count; i++) badges[i].SetData(Player.GetAccountBuff(i + 1), isBattleScene);
    }

    [Button("EventReciever")]
    void Open()
    {
        if (otherDataList.ContentsCheckAndMessage(znE_CONTENTS_OPEN_TYPE.AccountBuff)) Ui.CreatePopup("UIAccountBuffInfoUI");
    }
}

/// <summary>The blessings that work in a battle.</summary>
public sealed class znUIAccountBuffInfoBattle : Widget
{
    [Child] Node Buffs;

    public void SetData() => znUIAccountBuffInfo.Fill(Buffs, isBattleScene: true);
}
