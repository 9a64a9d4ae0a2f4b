namespace Wardens.Game;

/// <summary>Takes a warden back to the first level for a price, once the player has seen what comes back.</summary>
public sealed class znUILeaderReset : Widget
{
    [Child] Button BtnReset;

    readonly znUIGoodsCost _resetGoodsSetter = new();
    znCharacterInfo? _leader;

    public void SetResetInfo(znCharacterInfo leader)
    {
        _leader = leader;
        var canPay = _resetGoodsSetter.SetData(znE_NEED_GOODS_CONTENTS.ResetLeader, 0, otherData.leaderResetCost);
        BtnReset.Interactable = canPay && znGameUtil.GetResetLeaderGoods(leader).Count > 0;
    }

    protected override void Created() => _resetGoodsSetter.Init(BtnReset);

    [Button("BtnReset")]
    void Reset()
    {
        if (_leader is not { } leader) return;
        if (Player.requestInfo.CheckUsable(leader.key)) Ui.ResetPreviewBox(leader, () => znLeaderResetPacket.Request(leader.key), () => { });
        else Ui.AskGameText("GT_Need_RequestDone", () => znGameUtil.MoveShortCut(znE_SHORTCUT_TYPE.Request, "", ""));
    }
}
