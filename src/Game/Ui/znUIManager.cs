using Microsoft.Xna.Framework.Input;

namespace Wardens.Game;

/// <summary>The layers of the interface, from back to front.</summary>
public enum znUINode
{
    GameInstance, GameInstance2, GameInstance3, GameFade, Panel, Chatting, Popup, Drag, Guide, UIFade, MessageInstance, Tutorial, Message, UILoading
}

/// <summary>Opens and closes every screen by the name of its layout: panels one behind the other, popups in a pile above them.</summary>
public sealed partial class znUIManager : znSingleton<znUIManager>, IScreens
{
    /// <summary>How long a change of panels takes to light up.</summary>
    public const float fadeTime = 0.3f;

    readonly List<znUIPopup> _popupList = [], _loadedPopupList = [];
    readonly Node?[] _uiNode = new Node?[Enum.GetValues<znUINode>().Length];
    Node? _rootNode;
    znUIPanel? _curPanel;
    bool _isBlockClose;

    /// <summary>The screens of the game. Every file knows this name.</summary>
    public static znUIManager Ui => Instance;

    public znBlurCamera blurCam { get; } = new();

    /// <summary>Panels and popups that open with the lobby.</summary>
    public List<string> reservationUI { get; } = [];

    /// <inheritdoc cref="reservationUI"/>
    public List<string> reservationPopupUI { get; } = [];

    /// <summary>Opens a further screen over them that needs to know what it is about.</summary>
    public Action? reservationAct { get; set; }

    /// <summary>A tutorial leads the player, who cannot go back meanwhile.</summary>
    public Func<bool> IsTutorial { get; set; } = () => false;

    /// <summary>The top of the interface. Each scene has its own.</summary>
    public Node rootNode
    {
        get
        {
            InitRootNode();
            return _rootNode!;
        }
    }

    public void Init()
    {
        InitRootNode();
        App.Current.Pointers.Accepted -= Sound;
        App.Current.Pointers.Accepted += Sound;
    }

    public void InitRootNode()
    {
        if (_rootNode) return;
        _rootNode = znAddressables.LoadPrefab("RootUI")!;
        for (var node = 0; node < _uiNode.Length; node++) _uiNode[node] = _rootNode.Find(((znUINode)node).ToString());
    }

    public Node GetNode(znUINode node)
    {
        InitRootNode();
        return _uiNode[(int)node]!;
    }

    /// <summary>The screens of a scene end with it.</summary>
    public void Clear()
    {
        _loadedPopupList.Clear();
        _popupList.Clear();
        _waiting.Clear();
        _isBlockClose = false;
        blurCam.Enable(false);
    }

    public void SetBlockClose(bool isTrue) => _isBlockClose = isTrue;

    /// <summary>Listens to the back key, to Enter, which says yes to a question, and to the key for those who make the game; the root of the game calls it in
    /// every frame.</summary>
    public void Update()
    {
        if (App.Current.Input.WasKeyPressed(Keys.Escape)) OnBack(false);
        else if (App.Current.Input.WasKeyPressed(Keys.Enter) && IsMessageBox()) _messageBox!.Enter();
        else if (App.Current.Input.WasKeyPressed(Keys.F1) && znAccountManager.Instance.isAdmin)
        {
            if (CurPopup<znUIAdimin>()) ClosePopup();
            else CreatePopup("UIAdimin");
        }
    }

    /// <summary>The current panel, if it is of this type.</summary>
    public T? CurPanel<T>() where T : znUIPanel => _curPanel ? _curPanel as T : null;

    /// <summary>Opens a panel from the current one, to which the player can go back. A panel that is already the current one is refilled.</summary>
    /// <param name="about">What the panel is about, if it is about one thing.</param>
    public znUIPanel? CreatePanel(string templateName, object? about = null, Node? parent = null)
    {
        if (_curPanel && _curPanel.Node.Active && _curPanel.Node.Name == templateName)
        {
            _curPanel.ClearOldMeta();
            if (about is not null) _curPanel.SetSubject(about);
            _curPanel.ShowUI(true);
            return _curPanel;
        }
        var panel = _curPanel ? _curPanel.GetChild(templateName) : null;
        if (!panel)
        {
            panel = Make<znUIPanel>(templateName, parent ? parent : GetNode(znUINode.Panel));
            if (!panel) return null;
            if (_curPanel) _curPanel.AddChild(templateName, panel);
        }
        panel.ClearOldMeta();
        if (about is not null) panel.SetSubject(about);
        ActivePanel(panel, false);
        znSpeechBubbleManager.Instance.Clear();
        return panel;
    }

    /// <summary>Opens the first panel of a scene.</summary>
    public znUIPanel? CreateSceneUI(string templateName, Node? parent = null)
    {
        InitRootNode();
        if (_curPanel) _curPanel.Node.Destroy();
        return CreatePanel(templateName, parent: parent);
    }

    /// <summary>Makes a panel the current one.</summary>
    public void ActivePanel(znUIPanel panel, bool isBack)
    {
        // On the way back the music goes on until the first panel is reached.
        var isNewMusic = !isBack || panel.parent is null && panel != _curPanel;
        // Between two panels with a title bar, the bar stays uncovered.
        var free = _curPanel is znUIPanelHaveTitleBar && _curPanel && panel is znUIPanelHaveTitleBar { Bar: var bar } ? bar : 0;
        if (_curPanel) _curPanel.ShowUI(false);
        _curPanel = panel;
        panel.ShowUI(true);
        if (isBack) panel.BackShow();
        if (isNewMusic && panel.Music is { } music) znSoundManager.Instance.PlayBGM(music);
        if (znAddressables.state == znAssetLoadState.Complete) FadeIn(fadeTime, null, znUINode.UIFade, 0.5f, free);
    }

    /// <summary>Goes back to the first panel of the scene.</summary>
    public void AllClosePanel()
    {
        if (!_curPanel) return;
        var root = _curPanel;
        for (; root.parent is { } parent; root = parent) root.OnBack();
        ActivePanel(root, true);
    }

    public void AllHide(bool isHide)
    {
        if (_curPanel) _curPanel.ShowUI(!isHide);
    }

    public bool IsPopupShow() => _popupList.Count > 0;

    /// <summary>The popup on top, if it is of this type.</summary>
    public T? CurPopup<T>() where T : znUIPopup => _popupList.LastOrDefault() is { } top && top ? top as T : null;

    /// <summary>The topmost open popup of a kind, even if others lie over it.</summary>
    public T? OpenPopup<T>() where T : znUIPopup => _popupList.FindLast(popup => popup && popup is T) as T;

    /// <summary>Refills all open screens, after a change that concerns more of them than one answer can name.</summary>
    public void Refill()
    {
        foreach (var screen in (List<znUIBase?>)[_curPanel, .. _popupList])
            if (screen) screen.Refill();
    }

    /// <summary>The first popup of a kind that was ever opened in this scene, shown or not.</summary>
    public T? FindPopup<T>() where T : znUIPopup => _loadedPopupList.Find(popup => popup && popup is T) as T;

    /// <summary>Opens a popup over all others; one that is open stays where it is, and shows there what it is about now.</summary>
    /// <param name="about">What the popup is about, if it is about one thing.</param>
    public znUIPopup? CreatePopup(string templateName, object? about = null)
    {
        var popup = _loadedPopupList.Find(loaded => loaded && loaded.templateName == templateName);
        if (!popup)
        {
            popup = Make<znUIPopup>(templateName, GetNode(znUINode.Popup));
            if (!popup) return null;
            popup.templateName = templateName;
            _loadedPopupList.Add(popup);
        }
        if (about is not null) popup.SetSubject(about);
        if (_popupList.Contains(popup))
        {
            if (about is not null) popup.Refill();
            return popup;
        }
        popup.ClearOldMeta();
        popup.ShowUI(true);
        popup.Node.Index = int.MaxValue;
        // What the workshop opens lies below it, and waits there.
        _popupList.Insert(_popupList.Count - (CurPopup<znUIAdimin>() ? 1 : 0), popup);
        return popup;
    }

    /// <summary>Opens the panels and popups that were asked for before the lobby was there.</summary>
    public void OpenReserved()
    {
        foreach (var name in reservationUI) CreatePanel(name);
        reservationAct?.Invoke();
        foreach (var name in reservationPopupUI) CreatePopup(name);
        reservationUI.Clear();
        reservationAct = null;
        reservationPopupUI.Clear();
    }

    /// <summary>Closes the popup on top.</summary>
    public void ClosePopup()
    {
        if (_popupList.Count > 0) ClosePopup(_popupList.Count - 1);
    }

    /// <summary>Closes a popup, even if others lie over it.</summary>
    public void ClosePopup(znUIPopup popup)
    {
        if (_popupList.IndexOf(popup) is >= 0 and var place) ClosePopup(place);
    }

    void ClosePopup(int place)
    {
        var popup = _popupList[place];
        _popupList.RemoveAt(place);
        if (popup) popup.ShowUI(false);
    }

    public void AllClosePopup()
    {
        while (_popupList.Count > 0) ClosePopup();
    }

    public void AllBackUI()
    {
        CloseChatting();
        AllClosePopup();
        AllClosePanel();
    }

    /// <summary>Closes what is on top, or asks whether to leave the game.</summary>
    /// <param name="force">Goes back even while a tutorial runs, when otherwise only questions can be answered.</param>
    public void OnBack(bool force)
    {
        if (IsMessageBox())
        {
            if (!znGlobalObject.isImmutabilityMessageBox) _messageBox!.Close();
        }
        else if (IsShown(_adCard)) _adCard!.Close();
        // While a scene fades, keys do as little as clicks.
        else if (_isBlockClose || IsFade() && _fadeUI!.isCovering || IsTutorial() && !force) return;
        else if (IsShown(_offerMessageBox)) _offerMessageBox!.Close();
        else if (_popupList.Count > 0)
        {
            if (!_popupList[^1]) _popupList.RemoveAt(_popupList.Count - 1);
            else if (!_popupList[^1].OnBack()) _popupList[^1].Close();
        }
        else if (IsShown(_chatMain)) CloseChatting();
        else if (znUIBattle.CanPause && !IsFade()) CreatePopup("UIBattlePausePopup");
        else if (!_curPanel || _curPanel.OnBack()) return;
        else if (_curPanel.parent is { } parent) ActivePanel(parent, true);
        // In the first moments there are no words to ask with.
        else if (znGameText.IsHasText("GT_GameQuit")) AskGameText(znLocalServer.Instance.isUnsaved ? "GT_GameQuit_Unsaved" : "GT_GameQuit", znGlobalObject.Quit);
    }

    /// <summary>Puts a copy of something under the pointer, where it stands above all screens.</summary>
    public Node SetDragObject(Node goObject)
    {
        var copy = goObject.Clone(goObject.Parent);
        copy.MoveTo(GetNode(znUINode.Drag), keepPlace: true);
        return copy;
    }

    void IScreens.OpenPanel(string name, object? about, params ReadOnlySpan<(znUIMetaType Type, int Value)> metas)
    {
        if (CreatePanel(name, about) is not { } panel) return;
        foreach (var (type, value) in metas) panel.AddMeta(type, value);
    }

    void IScreens.OpenPopup(string name, params ReadOnlySpan<(znUIMetaType Type, int Value)> metas)
    {
        if (CreatePopup(name) is not { } popup) return;
        foreach (var (type, value) in metas) popup.AddMeta(type, value);
    }

    void IScreens.OpenInLobby(string panel)
    {
        reservationUI.Add(panel);
        znSceneLoader.LoadLobbyScene();
    }

    void IScreens.Refresh(string panel)
    {
        if (_curPanel && _curPanel.Node.Name == panel) _curPanel.SetData();
    }

    /// <summary>Makes a screen; none, with a line in the log, when there is no such layout.</summary>
    internal static T? Make<T>(string templateName, Node parent) where T : Component
    {
        if (znAddressables.LoadPrefab(templateName, parent) is not { } node) return null;
        if (node.Get<T>() is { } screen) return screen;
        Log.Error($"{templateName}에 {typeof(T).Name} 컴포넌트가 없음!");
        node.Destroy();
        return null;
    }

    static void Sound(Control control)
    {
        // The first questions may come before any sound.
        if (znSoundManager.Instance.isInit) znSoundManager.Instance.Play("ButtonSound");
    }
}
