namespace Wardens.Game;

/// <summary>Gives the player another name, unless it is taken. The answer comes when the contents server, which knows all players, has looked.</summary>
public sealed class znSetNicknamePacket()
    : znWebPacket<znSetNicknamePacket.RequestData, znSetNicknamePacket.ResponseData>("/SetNickname", server => server.SetNickName)
{
    public class RequestData : znwRequest
    {
        public string nickName = "";

        /// <summary>The player pays for it. Only the first name is free.</summary>
        public bool isCost;
    }

    public class ResponseData : znwResponse
    {
        public string nickName = "";
        public ContentsErrorCode result;
    }

    public static void Request(string nickName, bool isCost)
    {
        Ui.ShowMiniLoading(true);
        new znSetNicknamePacket { OnResErrorCB = _ => Response(new() { result = ContentsErrorCode.NONE }) }.Send(new() { nickName = nickName, isCost = isCost });
    }

    public static void Response(ResponseData data)
    {
        Ui.ShowMiniLoading(false);
        switch (data.result)
        {
            case ContentsErrorCode.SUCCESS:
                znAnalyticsManager.Instance.EventDataNickNameChange(znAccountManager.Instance.nickName, data.nickName);
                znAccountManager.Instance.SetNickname(data.nickName);
                Ui.ClosePopup();
                WithPopup<znUIProfilePopup>(profile => profile.SetData(znProfilePart.NickName));
                WithPanel<znUILobby>(lobby => lobby.SetData());
                // Without this, others would see no more of a new player than his name.
                znSyncUserDataPacket.RequestProfile();
                break;
            case ContentsErrorCode.DUPLICATE_NICK_NAME:
                Ui.MessageBoxGameText("GT_Nickname_Duplicate", static () => WithPopup<znUINicknameUI>(popup => popup.Write()));
                break;
            default:
                Ui.ServerCallbackErrorMessageBox(data.result.ToString());
                Ui.ClosePopup();
                break;
        }
    }
}
