namespace Wardens.Game;

/// <summary>Humming shards become runes, one at a time or as many as there are shards and room for.</summary>
public sealed class znUIRuneSummonView : znUIRuneTapBase
{
    [Child] znUIButtonSpriteSwitch BtnSummon, BtnSummon_Max;
    [Child] Text txtGacha;

    static int FreeSlots => Player.GetRuneInventoryMax() - Player.runeInfoList.Count;

    static double Shards => Player.goodsInfo.GetGoods(znE_GOODS_TYPE.RuneTicket);

    static int MaxGachaCount => (int)Math.Max(1, Math.Min(Math.Min(FreeSlots, znLocalServer.MostDrawsAtOnce), Shards / otherData.runeSummonCost));

    public override void SetTapData(object? param)
    {
        RuneListView?.SetData(false);
        SetPrice(BtnSummon, 1);
        SetPrice(BtnSummon_Max, MaxGachaCount);
        // If the player can pay for one draw at most, a single button will do.
        BtnSummon_Max.Node.Active = MaxGachaCount > 1;
        txtGacha.Value = $"{znGameText.GetText("GT_Rune_Summon")} x{MaxGachaCount}";
    }

    /// <summary>A touch on a rune tells about it.</summary>
    public override void SetData(znRuneInfo rune) => Ui.CurPanel<znUIWardenRuneLab>()?.SetTap((int)znRuneLabTab.Info);

    public static bool CheckGacha(int count) => Shards >= (double)count * otherData.runeSummonCost;

    static void SetPrice(znUIButtonSpriteSwitch button, int count) => button.SetPrice(count * otherData.runeSummonCost, CheckGacha(count) && FreeSlots > 0);

    [Button("BtnSummon")]
    void Summon() => Draw(1);

    [Button("BtnSummon_Max")]
    void SummonMax() => Draw(MaxGachaCount);

    [Button("BtnProbability")]
    void ShowProbability() => Ui.CreatePopup("UI_RuneSummonProbabilityPopup");

    void Draw(int count)
    {
        if (!CheckGacha(count)) Ui.MessageBox(znGameUtil.GetMissingGoods(znE_GOODS_TYPE.RuneTicket, (double)count * otherData.runeSummonCost));
        else if (FreeSlots > 0) znRuneSummonPacket.Request(count);
        else Ui.MessageBoxGameText(Player.runeInventoryLevel < otherData.runeInventoryLevelMax ? "GT_Rune_Have_Max_Need_Inven_Levelup" : "GT_Rune_Have_Max");
    }
}

/// <summary>How likely each rune is, and with how many options it comes.</summary>
public sealed class znUIRuneSummonProbabilityPopup : znUIPopup
{
    [Child] znUIGachaProbabilityListView Odds;

    public override void SetData() => Odds.SetData(_ => ("", DrawOdds.OfRunes()));
}
