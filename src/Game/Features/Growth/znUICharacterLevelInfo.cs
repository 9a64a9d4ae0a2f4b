using System.Globalization;

namespace Wardens.Game;

/// <summary>The captain's level, the gold for the next one, and the button that buys it; held down it buys level upon level.</summary>
public sealed class znUICharacterLevelInfo : Widget
{
    [Child] Text Level, Exp;
    [Child] Bar ExpBar;
    [Child] Button BtnLevelUp;
    [Child] Node BtnMax, Savings;

    readonly znUIGoodsCost _goodsSetter = new();
    readonly znUIAlarmList<znMainLevelAlarmType> _redDot = new(znMainLevelAlarmCheck.Check);

    static double Gold => Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold);

    static double Cost => znGrowthFormula.GetNextExp(Player.pcInfo.level, 1);

    public void SetData()
    {
        var below = CheckLevel(false);
        Level.Value = string.Create(CultureInfo.InvariantCulture, $"Lv. {Player.pcInfo.level}") + (below ? "" : $" {znGameUtil.GetMaxString()}");
        Exp.Value = $"{znGameText.GetNumberLong(Gold)} / {znGameText.GetNumberLong(Cost)}";
        ExpBar.Value = below ? (float)(Gold / Cost) : 1;
        BtnLevelUp.Interactable = Gold >= Cost;
        BtnLevelUp.Node.Active = below;
        BtnMax.Active = !below;
        Savings.Active = below;
        if (below) _goodsSetter.SetData(znE_NEED_GOODS_CONTENTS.Levelup, 0, Cost);
        _redDot.UpdateAlarm(0.3f);
    }

    /// <summary>True while the captain can still rise.</summary>
    public bool CheckLevel(bool showMessage)
    {
        var below = Player.pcInfo.level < otherData.playerMaxLevel;
        if (!below && showMessage) Ui.MessageBoxGameText("GT_NoMoreLevelup");
        return below;
    }

    protected override void Created()
    {
        _goodsSetter.Init(BtnLevelUp);
        _redDot.AddAlarm(znMainLevelAlarmType.Leveup, BtnLevelUp.Node);
        RepeatWhileHeld(BtnLevelUp, LevelUp);
    }

    [Button("BtnMax")]
    void Max() => CheckLevel(true);

    /// <param name="isRepeat">The button is held down: stops without a message when there is no further level.</param>
    bool LevelUp(bool isRepeat)
    {
        if (!CheckLevel(!isRepeat) || Gold < Cost) return false;
        znCharacterLevelUpPacket.Request(1, isRepeat);
        return true;
    }
}
