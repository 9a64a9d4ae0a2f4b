namespace Wardens.Game;

/// <summary>The layers of the interface, from back to front.</summary>
public enum znUINode
{
    GameInstance, GameInstance2, GameInstance3, GameFade, Panel, Chatting, Popup, Drag, Guide, UIFade, MessageInstance, Tutorial, Message, UILoading
}

/// <summary>Shows what stands over every scene.</summary>
public sealed class znUIManager : znSingleton<znUIManager>, IScreens
{
    Node? _rootNode;
    znUIMessageBox? _messageBox;
    Node? _floatingMessage;

    Node Root => _rootNode ? _rootNode : _rootNode = znAddressables.LoadPrefab("RootUI")!;

    public void Init() => GetNode(znUINode.Panel);

    public Node GetNode(znUINode node) => Root.Find(node.ToString())!;

    /// <summary>Asks the player. Without an answer to "cancel" there is only one button. While a box stands there that nobody can pass by, no other is shown.</summary>
    public void MessageBox(string message, Action? cb_ok = null, Action? cb_cancel = null)
    {
        if (znGlobalObject.isImmutabilityMessageBox) return;
        if (!_messageBox) _messageBox = znAddressables.LoadPrefab("UIMessageBox", GetNode(znUINode.Message))!.Get<znUIMessageBox>()!;
        _messageBox.Show(message, cb_ok, cb_cancel);
    }

    public void MessageBoxGameText(string gameText, Action? cb_ok = null, Action? cb_cancel = null) => MessageBox(znGameText.GetText(gameText), cb_ok, cb_cancel);

    /// <summary>A box that stays until it is answered; after a while the game goes to the login, or ends, by itself.</summary>
    public void ImmutabilityMessageBoxGameText(string gameText, Action cb_ok, bool isQuit = false)
    {
        znGlobalObject.isImmutabilityMessageBox = false;
        MessageBoxGameText(gameText, () =>
        {
            znGlobalObject.isImmutabilityMessageBox = false;
            cb_ok();
        });
        znGlobalObject.getInstance().SetForceMove(isQuit);
    }

    /// <summary>A line over everything until the next one; an empty one ends it.</summary>
    public void SetFloatingMessage(string text)
    {
        if (!_floatingMessage)
        {
            if (text.Length == 0) return;
            _floatingMessage = znAddressables.LoadPrefab("UIFloatingMessage", GetNode(znUINode.Message))!;
        }
        _floatingMessage.Active = text.Length > 0;
        if (text.Length > 0) _floatingMessage.Find("Text")!.Get<Text>()!.Value = znGameText.GetText(text);
    }
}
