/*
 * Shows the messages of one room at a time and sends what the player writes. SetTab picks the
 * room, decides whether one can write there and refills the list. While the screen is active,
 * ChatChanged only marks the list as stale through Wait, and Update refills it once the pause is
 * over. Both ways end in RefreshListView, which resets mark and pause together. The blocked
 * players have a list of their own, opened by a button, whose rows unblock by key.
 */
namespace Wardens.Game;

/// <summary>The rooms of the chat: messages of the game, and those of players.</summary>
public enum znChatTabType { System, NormalChat, GuildChat, Count }

/// <summary>The chat: the latest messages, a field to write in, and the players who are blocked.</summary>
public sealed class znUIChatMain : znUIBase
{
    /// <summary>Shortest time between two refreshes of the list, in seconds.</summary>
    const float Pace = 0.1f;

    [Child] znUIListView<znUIChatItem> ListView;
    [Child] znUIChatBlackListView BlackList;
    [Child] znUITabButtons TapButtons;
    [Child] TextField InputField;
    [Child("InputField/Hint")] Text Placeholder;
    [Child] Button BtnSubmit;
    [Child] Text LockDescText, Nothing;
    [Child] Node Lock;

    znChatTabType _tapType = znChatTabType.NormalChat;
    bool _needsRefresh;
    /// <summary>
    /// Keeps falling below zero while nothing arrives, so the first message after a quiet spell
    /// shows at the next Update. If thirty more follow within 0.1 seconds, a single refill shows
    /// them together.
    /// </summary>
    float _untilNext;

    static znCommunityDB Community => znFBManager.Instance.community;

    public override void SetData() => SetTab(znChatTabType.NormalChat);

    public void SetTab(znChatTabType tab)
    {
        _tapType = tab;
        TapButtons.Select((int)tab);
        // The list of blocked players covers both rooms.
        BlackList.Node.Active = false;
        var canWrite = tab == znChatTabType.NormalChat;
        (InputField.Interactable, BtnSubmit.Interactable) = (canWrite, canWrite);
        if (!canWrite) InputField.Value = "";
        Placeholder.Key = canWrite ? "GT_Touch_Chat_Enter" : "GT_Not_Chat_Tap";
        Lock.Active = !otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.Chatting);
        LockDescText.Value = otherDataList.GetContentsOpenConditionMessage(znE_CONTENTS_OPEN_TYPE.Chatting);
        RefreshListView(stays: false);
    }

    protected override void Created()
    {
        TapButtons.EventBind(this);
        // Submitting from the field does not pass through BtnSubmit, so MessageSubmit checks room,
        // lock and text itself instead of relying on the state of the button.
        InputField.Submitted += _ => MessageSubmit();
    }

    protected override void Activated() => Community.ChatChanged += Wait;

    protected override void Deactivated()
    {
        // Without this the inactive chat would still be called, and the next Activated would add
        // Wait a second time.
        Community.ChatChanged -= Wait;
        BlackList.Node.Active = false;
    }

    // Limits the refreshes while many players write at once.
    protected override void Update()
    {
        _untilNext -= App.Current.Clock.RealDelta;
        if (!_needsRefresh || _untilNext > 0) return;
        RefreshListView(stays: true);
        if (BlackList.Node.Active) BlackList.SetData();
    }

    void Wait() => _needsRefresh = true;

    /// <summary>The newest stands on top.</summary>
    void RefreshListView(bool stays)
    {
        (_needsRefresh, _untilNext) = (false, Pace);
        var messages = _tapType == znChatTabType.System ? Community.systemChatInfoList : Community.chatInfoList;
        Nothing.Node.Active = messages.Count == 0;
        Nothing.Key = _tapType == znChatTabType.System ? "GT_Chat_No_Notice" : "GT_Chat_Empty";
        // The static call builds a reversed copy. Reversing in place would turn round the list
        // that the community itself keeps, and the order would flip with every refresh.
        ListView.Fill([.. Enumerable.Reverse(messages)], (item, message) => item.SetData(message), stays);
    }

    [Button("BtnSystemTap")]
    void ShowSystem() => SetTab(znChatTabType.System);

    [Button("BtnNormalTap")]
    void ShowWorld() => SetTab(znChatTabType.NormalChat);

    [Button("BtnSubmit")]
    void MessageSubmit()
    {
        var words = InputField.Value.Trim();
        if (Lock.Active || _tapType != znChatTabType.NormalChat || words.Length == 0 || znAccountManager.Instance.nickName.Length == 0) return;
        if (znLocalServer.Instance.db_blockInfo.blockInfo.Get(znBlockType.Chat) is not null)
        {
            Ui.MessageBoxGameText("BlackUser");
            return;
        }
        // Overwrites words with the filtered text, so that is what gets sent. The returns above
        // leave the field as it is, so a refused message can still be edited.
        znGameText.GetStringFilter(words, out words);
        Community.SendMessage(znChatMessageInfo.Create(znChatType.Normal, words));
        InputField.Value = "";
        InputField.Focus();
    }

    [Button("BtnBlackList")]
    void ShowBlackList()
    {
        BlackList.Node.Active = !BlackList.Node.Active;
        if (BlackList.Node.Active) BlackList.SetData();
        // The button toggles, so the second click of a double click would close the list again.
        IgnoreDoubleClick();
    }

    [Button("BtnExit"), Button("TouchClose")]
    void Close() => Ui.CloseChatting();
}

/// <summary>The blocked players, the last one first.</summary>
public sealed class znUIChatBlackListView : Widget
{
    [Child] znUIListView<znUIChatBlackListItem> BlackListView;
    [Child] Node Nobody;

    public void SetData()
    {
        var blocked = znFBManager.Instance.community.blockUserDic.Reverse().ToList();
        Nobody.Active = blocked.Count == 0;
        BlackListView.Fill(blocked, (item, player) => item.SetData(player));
    }
}

/// <summary>A blocked player, with a button to unblock him.</summary>
public sealed class znUIChatBlackListItem : Widget
{
    [Child] Text BlockUserNickNameText;

    public void SetData(KeyValuePair<string, string> player)
    {
        // Unblock receives this pair on a click. It must be set at each fill, or a reused row
        // would unblock the player it showed before.
        SetButtonArgument(player);
        BlockUserNickNameText.Value = Text.Escape(player.Value);
    }

    [Button("BtnUnblock")]
    void Unblock(KeyValuePair<string, string> player) => znFBManager.Instance.community.RemoveBlackList(player.Key);
}
