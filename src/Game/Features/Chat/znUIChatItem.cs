namespace Wardens.Game;

/// <summary>A chat message in the style of its kind: the player's own, another player's, news of an achievement, or the game's.</summary>
public sealed class znUIChatItem : Widget
{
    [Child] ChatWords OpponentChatGroup, MyChatGroup, ProudChatGroup, SystemChatGroup;
    [Child] Node BtnBlock, BtnUserInfo;

    public void SetData(znChatMessageInfo message)
    {
        SetButtonArgument(message);
        var isMine = message.gameID == znAccountManager.Instance.gameID;
        var shown = message.type switch
        {
            znChatType.System => SystemChatGroup,
            znChatType.Proud => ProudChatGroup,
            _ => isMine ? MyChatGroup : OpponentChatGroup,
        };
        foreach (var group in (ReadOnlySpan<ChatWords>)[OpponentChatGroup, MyChatGroup, ProudChatGroup, SystemChatGroup]) group.Node.Active = group == shown;
        shown.SetData(message);
        BtnUserInfo.Active = message.type != znChatType.System && !isMine;
        BtnBlock.Active = BtnUserInfo.Active && (message.type == znChatType.Proud || !message.isGameMaster);
    }

    [Button("BtnBlock")]
    void AskToBlock(znChatMessageInfo message) => Ui.AskDanger(znGameText.GetText("GT_Block_User_Chat_Desc", Text.Escape(message.nick_name)), "GT_Block_User_Chat",
        () => znFBManager.Instance.community.SendBlackList(message.gameID, message.nick_name));

    [Button("BtnUserInfo")]
    void ShowProfile(znChatMessageInfo message) => znGetUserInfoPacket.Request(message.accountID);
}

/// <summary>The text of a message, with the sender's name, place and portrait where its style shows them.</summary>
public sealed class ChatWords : Component
{
    [Child] Text MessageText, SendTimeText;
    [Child] Text? NickNameText, RankingText;
    [Child] znUIPortraitSetter? Portrait;

    /// <summary>Text from players is shown literally, without markup.</summary>
    public void SetData(znChatMessageInfo message)
    {
        var time = new DateTime(message.ticks);
        (MessageText.Value, SendTimeText.Value) = (Text.Escape(message.message), $"{time.Hour} : {time.Minute}");
        if (NickNameText) NickNameText.Value = Text.Escape(message.nick_name);
        if (RankingText) RankingText.Value = znGameText.GetText("GT_Chat_Ranking", message.ranking > 0 ? message.ranking : "-");
        if (Portrait) Portrait.SetData(message.portrait, message.frame);
    }
}
