namespace Wardens.Game;

/// <summary>The kiln, which turns tags into artifacts: one at a time, or as many as there are tags for.</summary>
public sealed class znUIArtifactGachaView : znUIBase
{
    [Child] znUIButtonSpriteSwitch BtnSummon, BtnSummon_Max;
    [Child] Text txtGacha;

    static znArtifactGachaLevelData? Level => otherDataList.GetArtifactGachaLevelData(Player.artifactInfo.level);

    static double Tags => Player.goodsInfo.GetGoods(znE_GOODS_TYPE.ArtifactTicket);

    static int MaxCount => Level is { cost: > 0 and var cost } ? (int)Math.Clamp(Tags / cost, 1, znLocalServer.MostDrawsAtOnce) : 1;

    /// <summary>True once the kiln is at its last level and all of its artifacts are at theirs.</summary>
    static bool IsAllMax => Level is { isMax: true } && Player.artifactCurrentExp >= Player.artifactTotalExp;

    public override void SetData()
    {
        if (Level is null) return;
        SetCost(BtnSummon, 1);
        SetCost(BtnSummon_Max, MaxCount);
        // If the player can pay for one draw at most, a single button will do.
        BtnSummon_Max.Node.Active = MaxCount > 1;
        txtGacha.Value = $"{znGameText.GetText("GT_Artifact_Draw")} x{MaxCount}";
    }

    public static bool CheckGacha(int count) => Level is { } level && Tags >= (double)count * level.cost;

    static void SetCost(znUIButtonSpriteSwitch button, int count) => button.SetPrice(Level!.cost * count, CheckGacha(count) && !IsAllMax);

    [Button("BtnSummon")]
    void Summon() => Draw(1);

    [Button("BtnSummon_Max")]
    void SummonMax() => Draw(MaxCount);

    [Button("BtnProbability")]
    void ShowProbability() => Ui.CreatePopup("UI_ArtifactGachaProbabilityPopup");

    void Draw(int count)
    {
        if (IsAllMax) znGameMessageManager.Instance.SetGameText("GT_All_Artifact_Level_Max");
        else if (!CheckGacha(count)) znGameMessageManager.Instance.SetText(znGameUtil.GetMissingGoods(znE_GOODS_TYPE.ArtifactTicket, (double)count * Level!.cost));
        else znArtifactGachaPacket.Request(count);
    }
}
