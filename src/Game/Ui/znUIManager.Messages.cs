using System.Diagnostics.CodeAnalysis;

namespace Wardens.Game;

public sealed partial class znUIManager
{
    /// <summary>Real seconds after which a missing answer counts as lost.</summary>
    const float LoadingLimit = 30;

    const string ChatMain = "UIChatMain";

    static readonly Dictionary<znShopPackageType, string> GachaResults = new()
    {
        [znShopPackageType.CharacterGacha] = "UIGachaCharacterResultPopup",
        [znShopPackageType.PickUpCharacterGacha] = "UIGachaCharacterResultPopup",
        [znShopPackageType.EquipmentGacha] = "UIGachaEquipmentResultPopup",
        [znShopPackageType.SpecialWeaponGacha] = "UIGachaSpecialWeaponResultPopup",
        [znShopPackageType.PickUpSpecialWeaponGacha] = "UIGachaSpecialWeaponResultPopup",
        [znShopPackageType.SkillGacha] = "UIGachaSkillResultPopup",
    };

    /// <summary>Questions that wait until the open one is answered.</summary>
    readonly Queue<(string Message, Action Ask)> _waiting = [];

    znUIMessageBox? _messageBox;
    Action? _askAgain;
    znUIOfferMessageBox? _offerMessageBox;
    znUIAdCard? _adCard;
    znUIFloatingMessage? _floatingMessage;
    znUIIngameMessageNotice? _ingameMessageNotice;
    znUIBase? _chatMain;
    znUITooltip? _tooltip;
    znFadeUI? _fadeUI;
    MiniLoading? _loadingUI;
    znCoroutineObject? _coLoading;

    public bool IsMessageBox() => IsShown(_messageBox);

    /// <summary>True when the open box shows this text.</summary>
    public bool IsMessageBox(string gameText) => IsMessageBox() && _messageBox!.message == znGameText.GetText(gameText);

    /// <summary>Asks the player. Without an action for "cancel" there is only one button. While a question is open, others wait for its answer; while a box is
    /// open that has to be answered, no other is shown.</summary>
    public void MessageBox(string message, Action? cb_ok = null, Action? cb_cancel = null) => Ask(message, cb_ok, cb_cancel);

    public void MessageBoxGameText(string gameText, Action? cb_ok = null, Action? cb_cancel = null) => MessageBox(znGameText.GetText(gameText), cb_ok, cb_cancel);

    /// <summary>Asks whether to do something; "cancel" leaves all as it is.</summary>
    public void AskGameText(string gameText, Action cb_ok) => MessageBoxGameText(gameText, cb_ok, () => { });

    /// <summary>Asks this before all other questions. "Cancel" brings back the question that was open.</summary>
    public void AskFirst(string gameText, Action cb_ok) => Show(znGameText.GetText(gameText), cb_ok, IsMessageBox() ? _askAgain : () => { });

    /// <summary>Asks before something is gone for good: the answer is red and says what it does.</summary>
    public void AskDanger(string message, string answer, Action cb_ok) => Ask(message, cb_ok, () => { }, answer);

    /// <summary>The server has refused something that cannot be put right here.</summary>
    public void ServerCallbackErrorMessageBox(string errorCode, Action? cb_ok = null, Action? cb_cancel = null) =>
        MessageBox($"{znGameText.GetText("GT_Server_Result_Error", errorCode)}\n{znGameText.GetText("GT_Server_Result_Leave")}",
            cb_ok + znSceneLoader.LoadLoginScene, cb_cancel + znGlobalObject.Quit);

    /// <summary>A battle cannot begin or go on: the player goes back to the lobby.</summary>
    public void ShowBattleRefusal(string why) => MessageBox(znGameText.GetText("GT_Server_Result_Error", why), znSceneLoader.LoadLobbyScene);

    /// <inheritdoc cref="ShowBattleRefusal(string)"/>
    public void ShowBattleRefusal(znResultCode code) => ShowBattleRefusal(code.ToString());

    public void ShowDisconnectMessage(Action? cb_ok = null, Action? cb_cancel = null) =>
        ImmutabilityMessageBoxGameText("GT_Server_Connect_Error", cb_ok + znSceneLoader.LoadLoginScene, cb_cancel + znGlobalObject.Quit);

    public void ImmutabilityMessageBoxGameText(string gameText, Action? cb_ok = null, Action? cb_cancel = null, bool isQuit = false) =>
        ImmutabilityMessageBox(znGameText.GetText(gameText), cb_ok, cb_cancel, isQuit);

    /// <summary>A box that stays until it is answered; after a while the game goes to the login, or ends, by itself.</summary>
    public void ImmutabilityMessageBox(string message, Action? cb_ok = null, Action? cb_cancel = null, bool isQuit = false)
    {
        znGlobalObject.InitImmutabilityMessageBox();
        // It does not wait: an open question gives way without an answer, because its "cancel" may end the game.
        // Any answer allows other boxes again, starting with those that the answer itself opens.
        Show(message, Pass + cb_ok, cb_cancel is null ? null : Pass + cb_cancel);
        znGlobalObject.getInstance().SetForceMove(isQuit);

        static void Pass() => znGlobalObject.isImmutabilityMessageBox = false;
    }

    /// <summary>Shows the player what he got, if it was anything and he has not left the whole game.</summary>
    public void ShowRewardUI(List<znRewardInfoParam> rewardList)
    {
        if (rewardList.Count > 0 && rootNode.ActiveInTree) CreatePopup("UIPopupReward", rewardList);
    }

    /// <summary>Shows what was drawn, in place of the popup that asked for it.</summary>
    /// <param name="packageKey">From which package.</param>
    public void ShowGachaResultUI(znShopPackageType type, int packageKey, List<znRewardInfoParam> rewardList)
    {
        ClosePopup();
        if (GachaResults.TryGetValue(type, out var popup)) CreatePopup(popup, (packageKey, rewardList));
    }

    /// <summary>Asks whether the player really wants something that has a name.</summary>
    public void OfferMessageBox(string label, string message, Action? cb_ok, Action? cb_cancel) => Offer(box => box.SetData(label, message, cb_ok, cb_cancel));

    /// <summary>Offers a product for its price.</summary>
    public void OfferMessageBox(string label, string message, Action? cb_ok, Action? cb_cancel, znDataInfoShop shop, int buyCount) =>
        Offer(box => box.SetDataShop(label, message, cb_ok, cb_cancel, shop, buyCount));

    /// <summary>Offers something for an amount of goods.</summary>
    public void OfferMessageBox(string label, string message, Action? cb_ok, Action? cb_cancel, znE_GOODS_TYPE type, double cost, string confirmText) =>
        Offer(box => box.SetDataGoods(label, message, cb_ok, cb_cancel, type, cost, confirmText));

    /// <summary>Offers a reward for watching an advertisement.</summary>
    public void OfferMessageBoxRewardAD(string label, string confirmText, string cancelText, znDataInfoReward reward, Action? cb_ok, Action? cb_cancel)
    {
        var rewards = new List<znRewardInfoParam>();
        znGameUtil.ConvertRewardInfoParam([reward], rewards);
        Offer(box => box.SetDataRewardAD(label, "", confirmText, cancelText, rewards, cb_ok, cb_cancel));
    }

    /// <summary>The same for all rewards of a group, or for what a text describes when the group is 0.</summary>
    public void OfferMessageBoxRewardAD(string label, string descText, string confirmText, string cancelText, int rewardGroupKey, Action? cb_ok, Action? cb_cancel)
    {
        var rewards = new List<znRewardInfoParam>();
        if (rewardGroupKey != 0) znGameUtil.GetRewardInfoParamFromGroup(rewardGroupKey, rewards, isAll: true);
        Offer(box => box.SetDataRewardAD(label, rewardGroupKey == 0 ? descText : "", confirmText, cancelText, rewards, cb_ok, cb_cancel));
    }

    /// <summary>Asks before a warden goes back to the first level, and shows how much of his drill comes back.</summary>
    public void ResetPreviewBox(znCharacterInfo leader, Action? cb_ok, Action? cb_cancel) => Offer(box => box.SetDataReset(leader, cb_ok, cb_cancel));

    /// <summary>Lets a neighbour speak in place of an advertisement. Only one speaks at a time.</summary>
    /// <param name="seen">Told whether the player has heard him out.</param>
    public void ShowAdCard(Action<bool> seen)
    {
        if (IsShown(_adCard)) seen(false);
        else Have(ref _adCard, "UIAdCard").Show(seen);
    }

    public bool IsChatting() => IsShown(_chatMain);

    /// <summary>Opens the chat, or closes it.</summary>
    public void SetChatting()
    {
        if (!_chatMain) CreateChat();
        if (_chatMain) _chatMain.ShowUI(!_chatMain.Node.Active);
    }

    /// <summary>Makes sure that the chat receives messages, without opening or closing it.</summary>
    public void EnsureChat()
    {
        if (!_chatMain) CreateChat();
    }

    public void CloseChatting()
    {
        if (IsShown(_chatMain)) _chatMain!.ShowUI(false);
    }

    /// <summary>Lets a note of the operators run over the screen, or ends it.</summary>
    /// <param name="isResetRepeat">It begins anew; else it goes on after a change of scene.</param>
    public void SetIngameMessageNotice(znIngameMessageInfo? info, bool isResetRepeat)
    {
        if (info is { show: true, message.Length: > 0 }) Have(ref _ingameMessageNotice, "UIIngameMessageNotice").Show(info.GetText(), info.repeat, isResetRepeat);
        else if (info is { show: false } && _ingameMessageNotice) _ingameMessageNotice.Hide();
    }

    /// <summary>Tells the player that an answer is on its way; nothing can be pressed meanwhile.</summary>
    public void ShowMiniLoading(bool isShow)
    {
        if (isShow || _loadingUI) Have(ref _loadingUI, "MiniLoading", znUINode.UILoading).Node.Active = isShow;
        _isBlockClose = isShow;
        if (_coLoading) znCoroutineRunner.Clear(_coLoading);
        if (isShow) _coLoading = znCoroutineRunner.SetCoroutine(LoadingLimit, GiveUp, real_time: true);
    }

    public bool isShowMiniLoading() => IsShown(_loadingUI);

    /// <summary>Covers the screen, does something, and uncovers it.</summary>
    public void FadeRun(float time, Action? cb, Action? endCB, znUINode node) => Fade(node).Run(time, cb, endCB);

    /// <summary>Covers the screen, waits for a task, and uncovers it.</summary>
    public void FadeRun(float time, Func<IEnumerator<Wait>> cb, Action? endCB, znUINode node) => Fade(node).Run(time, cb, endCB);

    /// <summary>Covers the screen at once, and uncovers it gradually.</summary>
    /// <param name="from">How dark it begins.</param>
    /// <param name="free">Height at the top that stays uncovered.</param>
    public void FadeIn(float time, Action? endCB, znUINode node, float from = 1, float free = 0) => Fade(node).FadeIn(time, endCB, from, free);

    public bool IsFade() => IsShown(_fadeUI);

    /// <summary>A line over everything until the next one; an empty one ends it.</summary>
    public void SetFloatingMessage(string text)
    {
        if (text.Length > 0 || _floatingMessage) Have(ref _floatingMessage, "UIFloatingMessage").SetData(text.Length > 0 ? znGameText.GetText(text) : "");
    }

    public bool IsFloatingMessage() => IsShown(_floatingMessage);

    /// <summary>Explains something until the player presses anywhere.</summary>
    /// <param name="about">What the text is about; it stands beside it.</param>
    public void SetTooltip(bool isShow, string text = "", bool isGameText = false, Node? about = null)
    {
        if (isShow) Have(ref _tooltip, "UITooltip").SetData(isGameText && text.Length > 0 ? znGameText.GetText(text) : text, about);
        else if (_tooltip) _tooltip.Node.Active = false;
    }

    /// <summary>Asks the next waiting question, unless the answer to the last one has opened a question itself.</summary>
    internal void AskNext()
    {
        if (!IsMessageBox() && _waiting.TryDequeue(out var next)) next.Ask();
    }

    void Ask(string message, Action? cb_ok, Action? cb_cancel, string? danger = null)
    {
        if (znGlobalObject.isImmutabilityMessageBox)
        {
            if (_messageBox) _messageBox.Node.Index = int.MaxValue;
        }
        else if (!IsMessageBox() || !_messageBox!.isAsking) Show(message, cb_ok, cb_cancel, danger);
        // When a line is cut, many say so at once, and one answer is enough for all.
        else if (_messageBox.message != message && !_waiting.Any(waiting => waiting.Message == message))
            _waiting.Enqueue((message, () => Ask(message, cb_ok, cb_cancel, danger)));
    }

    void Show(string message, Action? cb_ok, Action? cb_cancel, string? danger = null)
    {
        // The player has gone on in another game: what this one has to say does not matter any more.
        if (znFBManager.Instance.duplicateLogin) return;
        Have(ref _messageBox, "UIMessageBox").Show(message, cb_ok, cb_cancel, danger);
        _askAgain = () => Show(message, cb_ok, cb_cancel, danger);
    }

    void Offer(Action<znUIOfferMessageBox> fill)
    {
        if (znGlobalObject.isImmutabilityMessageBox) return;
        var box = Have(ref _offerMessageBox, "UIOfferMessageBox");
        // A tutorial may be about this very question, and points at it from above.
        box.Node.MoveTo(GetNode(IsTutorial() ? znUINode.Tutorial : znUINode.Message), keepPlace: false);
        fill(box);
        if (IsTutorial()) box.Node.Index = 0;
    }

    void CreateChat()
    {
        _chatMain = Make<znUIBase>(ChatMain, GetNode(znUINode.Chatting));
        if (_chatMain) _chatMain.ShowUI(false);
    }

    static bool IsShown(Component? widget) => widget && widget.Node.Active;

    znFadeUI Fade(znUINode node)
    {
        var fade = Have(ref _fadeUI, "FadeUI", node);
        fade.Node.MoveTo(GetNode(node), keepPlace: false);
        return fade;
    }

    void GiveUp()
    {
        ShowMiniLoading(false);
        znSceneLoader.LoadLoginScene();
    }

    /// <summary>The one widget of a kind, made when it is first needed in a scene.</summary>
    T Have<T>([NotNull] ref T? widget, string templateName, znUINode node = znUINode.Message) where T : Component, new()
    {
        if (widget) return widget;
        var made = znAddressables.LoadPrefab(templateName, GetNode(node))!;
        return widget = made.GetOrAdd<T>();
    }
}
