/*
 * Popups that explain goods or warden stones from the subject they receive. The base class fills
 * the cell, name and description; the derived one also looks up a shortcut, which its BtnMove
 * follows.
 */
using System.Globalization;

namespace Wardens.Game;

/// <summary>Tells what some goods or stones are for.</summary>
public class znUIItemInfoUI : znUIPopup<object>
{
    [Child] Text Name;
    [Child] Text Desc;
    [Child] znUIInventoryItem InventoryItem;

    protected override void ReceiveSubject(object subject)
    {
        // The cell also accepts bag items, but the switch below throws for them.
        InventoryItem.SetData(subject);
        (Name.Value, Desc.Value) = subject switch
        {
            znE_GOODS_TYPE goods => (znGameUtil.GetGoodsName(goods), Describe(goods)),
            znLeaderStoneInfo stone => (znGameUtil.GetLeaderStoneName(stone.key), znGameText.GetText("GT_LeaderStoneDesc")),
            _ => throw new ArgumentException($"{subject} has no words for itself"),
        };
    }

    static string Describe(znE_GOODS_TYPE goods)
    {
        // The crystal text is a format string: with 500 crystals, 120 of them bought, it receives
        // 120 and 380.
        var text = znGameText.GetText(goods.ToString());
        if (goods != znE_GOODS_TYPE.Crystal) return text;
        var purse = Player.goodsInfo;
        // Crystals that were bought, then crystals that were found.
        return string.Format(CultureInfo.InvariantCulture, text, znGameText.GetCommaString(purse.cashCrystal.value),
            znGameText.GetCommaString(purse.GetGoods(goods) - purse.cashCrystal.value));
    }
}

/// <summary>The same for goods that can be earned somewhere, with a way there.</summary>
public sealed class znUIItemShortCutUI : znUIItemInfoUI
{
    /// <summary>
    /// Null when the goods have no shortcut or the subject is a stone; Move then does nothing.
    /// </summary>
    znShortcutInfo? _info;

    protected override void ReceiveSubject(object subject)
    {
        base.ReceiveSubject(subject);
        _info = subject is znE_GOODS_TYPE goods ? otherDataList.GetGoodsShortCutInfo(goods) : null;
    }

    [Button("BtnMove")]
    void Move()
    {
        if (_info is null) return;
        // Closes every popup, this one included, before moving on.
        Ui.AllClosePopup();
        znGameUtil.MoveShortCut(_info.type, _info.param1, _info.param2);
    }
}
