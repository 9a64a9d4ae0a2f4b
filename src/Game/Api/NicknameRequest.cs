namespace Wardens.Game;

/// <summary>Gives the player another name, if nobody else has it. The contents server answers, which knows all players.</summary>
public sealed class znSetNicknamePacket() : znWebPacket("/SetNickname")
{
    /// <param name="isCost">The player pays for it.</param>
    public static void Request(string nickName, bool isCost)
    {
        var server = znLocalServer.Instance;
        var cost = isCost ? znDataInfoManager.otherData.nickNameChangeCost : 0;
        if (server.db_account.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal) < cost) return;
        znUIManager.Instance.ShowMiniLoading(true);
        znVirtualServerManager.instance.SendNickNameDuplicateCheck(nickName, answer =>
        {
            if (answer.errorCode == ContentsErrorCode.SUCCESS && cost > 0) server.ConsumeGoods(znE_GOODS_TYPE.Crystal, cost, true, false, znLogReason.D_NickNameChange);
            Response(nickName, answer.errorCode);
        });
    }

    static void Response(string nickName, ContentsErrorCode result)
    {
        var ui = znUIManager.Instance;
        ui.ShowMiniLoading(false);
        switch (result)
        {
            case ContentsErrorCode.SUCCESS:
                znAnalyticsManager.Instance.EventDataNickNameChange(znAccountManager.Instance.nickName, nickName);
                znAccountManager.Instance.SetNickname(nickName);
                ui.ClosePopup();
                RulesHost.Screens.Refresh("UILobby");
                break;
            case ContentsErrorCode.DUPLICATE_NICK_NAME:
                ui.MessageBoxGameText("GT_Nickname_Duplicate");
                break;
            default:
                ui.ServerCallbackErrorMessageBox(result.ToString());
                ui.ClosePopup();
                break;
        }
    }
}
