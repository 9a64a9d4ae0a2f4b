/*
 * Lets the player choose how many levels to add to the rune inventory, and pays in Crystal. Each
 * change of the number goes through Refresh, which redraws cost, progress and buttons and keeps
 * the number between 1 and the levels still missing.
 */
namespace Wardens.Game;

/// <summary>Makes room for more runes, one level or several at once.</summary>
public sealed class znUIRuneInventoryLevelupPopup : znUIPopup
{
    [Child] Text txtDesc, txtCost, txtProgress;
    [Child] Bar Progress;
    [Child] Button BtnPlus, BtnMinus, BtnConfirm;

    int _levelupValue;

    public override bool isFilledOnce => true;

    double Cost => znGameUtil.GetRuneInventoryCost(Player.runeInventoryLevel, _levelupValue);

    public override void SetData()
    {
        txtDesc.Value = znGameText.GetText("GT_Rune_Inventory_Levelup_Desc", otherData.runeInventoryLevelMax, otherData.runeInventoryAddPerLevel);
        Refresh(1);
    }

    void Refresh(int value)
    {
        // Stored first, because Cost is computed from it on each read.
        _levelupValue = value;
        var (level, most) = (Player.runeInventoryLevel, otherData.runeInventoryLevelMax);
        txtCost.Value = $"{Cost}";
        // Only the look changes, so a press still reaches Confirm, which then shows what is
        // lacking.
        BtnConfirm.LooksDisabled = !Player.goodsInfo.CheckGoods(znE_GOODS_TYPE.Crystal, Cost);
        // The cast avoids whole-number division: level 4 plus 2 of 20 gives 0.3, not 0.
        Progress.Value = (level + value) / (float)most;
        txtProgress.Value = $"{level} {znGameText.GetColorString(new(0, 255, 0), $"(+{value})")} / {most}";
        (BtnPlus.Interactable, BtnMinus.Interactable) = (level + value < most, value > 1);
    }

    [Button("BtnPlus")]
    void Plus() => Refresh(_levelupValue + 1);

    [Button("BtnMinus")]
    void Minus() => Refresh(_levelupValue - 1);

    [Button("BtnConfirm")]
    void Confirm()
    {
        if (Player.goodsInfo.CheckGoods(znE_GOODS_TYPE.Crystal, Cost))
        {
            znRuneInvenLevelupPacket.Request(_levelupValue);
            Close();
        }
        else znGameUtil.ShowEmptyGoods(znE_GOODS_TYPE.Crystal);
    }
}
