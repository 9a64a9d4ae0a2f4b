namespace Wardens.Game;

/// <summary>The kinds of steps that occur again and again, so that each tutorial reads like the list of its steps.</summary>
public abstract partial class znTutorial
{
    /// <summary>What can be pressed through the cover.</summary>
    Node? _pressable;

    bool _isPressed;

    /// <summary>A click on a copy above the cover.</summary>
    public override void Event_Click(string name) => _isPressed = true;

    /// <summary>The player presses a real button, which does what it always does.</summary>
    /// <param name="then">What the tutorial does after the press.</param>
    /// <param name="needs">Whether the press leads anywhere; if not, the tutorial ends.</param>
    protected void Press(string step, string button, Action? then = null, Func<bool>? needs = null) => Press(step, () => Find(button), then, needs);

    /// <inheritdoc cref="Press(string, string, Action?, Func{bool}?)"/>
    /// <param name="button">Finds the button; null while it is not there.</param>
    protected void Press(string step, Func<Node?> button, Action? then = null, Func<bool>? needs = null) => AddPress(step, () =>
    {
        if (needs?.Invoke() == false) Cancel();
        else Open(button());
    }, then);

    /// <summary>The player presses a button in the lobby's menu, which opens by itself.</summary>
    protected void PressInMenu(string step, string button) => Press(step, () => Ui.CreatePopup("UILobbyMenu")?.Node.Find(button));

    /// <summary>The player presses a real button until isDone. After each press the screen is light for a while, to show the result, and then dark again,
    /// to show that nothing else can be pressed.</summary>
    protected void PressUntil(string step, string button, Func<bool> isDone)
    {
        var lightUntil = 0.0;
        AddInit(step, () => Open(Find(button)), () =>
        {
            var now = App.Current.Clock.RealNow;
            if (_isPressed) lightUntil = now + 3;
            foreach (var dark in _shown)
                if (dark.Get<Mirror>() is null) dark.Active = now >= lightUntil;
            if (isDone()) Next();
            _isPressed = false;
        });
    }

    /// <summary>The player presses a button, but the tutorial acts in its place.</summary>
    protected void Replace(string step, string button, Action act) => Replace(step, () => Find(button), act);

    /// <inheritdoc cref="Replace(string, string, Action)"/>
    protected void Replace(string step, Func<Node?> button, Action act, Func<bool>? needs = null) => AddPress(step, () =>
    {
        if (needs?.Invoke() == false) Cancel();
        else EventBind(button());
    }, act);

    /// <summary>The way out of a screen, home to the lobby.</summary>
    protected void GoHome(string step) => Replace(step, "BtnExit", Ui.AllBackUI);

    /// <summary>A speaker explains a part of the screen, which stands out meanwhile.</summary>
    protected void Explain(string step, string part) => Explain(step, () => Find(part));

    /// <inheritdoc cref="Explain(string, string)"/>
    protected void Explain(string step, Func<Node?> part) => AddInit(step, () => HighlightWithTalkBox(part()));

    /// <summary>Something happens by itself.</summary>
    protected void Act(string step, Action act) => AddInit(step, () =>
    {
        act();
        Next();
    });

    /// <summary>Leaves the screens to the player until he has closed all popups.</summary>
    protected void AwaitScreens(string step) => AddInit(step, () => SetBlock(false), () =>
    {
        if (Ui.IsPopupShow()) return;
        SetBlock(true);
        Next();
    });

    /// <summary>The player chooses the first warden who can still join the line, or the one who strikes from farthest.
    /// Where nobody can, or a further condition fails, the tutorial ends.</summary>
    protected void PressSpareLeader(string step, Func<znBattleDeckInfoParam, bool>? needs = null, bool isFarthest = false) =>
        Press(step, () => Ui.CurPanel<znUIBattleDeckPanel>()?.LeaderListView.GetSpareLeader(isFarthest),
            needs: () => Player.GetBattleDeckInfo() is { } deck && HasSpareLeader(deck) && needs?.Invoke(deck) != false);

    /// <summary>There is a warden who can still join the line.</summary>
    protected static bool HasSpareLeader(znBattleDeckInfoParam deck) =>
        deck.count < znGameUtil.GetDeckCount() && Player.leaderInfolist.Exists(leader => leader.isActive && deck.GetLeader(leader.key) is null);

    /// <summary>The player moves wardens in the line until isDone, or leaves. If he empties the line, the tutorial comes back later.</summary>
    /// <param name="goal">The place that the arrow points at, if a warden has to go to a certain one.</param>
    /// <param name="words">The text beside the arrow, if it depends on the line.</param>
    protected void Arrange(string step, Func<znBattleDeckInfoParam, bool> isDone, Action? then = null, Func<Node?>? goal = null, Func<string>? words = null) => AddInit(step, () =>
    {
        EventBlock(false);
        if (words is not null && _goCurrent?.Find("GuideText/Text") is { } text) text.Get<Text>()!.Value = words();
    }, () =>
    {
        if (_goCurrent?.Find("GuideArrow") is { } arrow && goal?.Invoke() is { } place) (arrow.Active, arrow.WorldPosition) = (true, place.WorldPosition);
        if (!Ui.CurPanel<znUIBattleDeckPanel>() || Player.GetBattleDeckInfo() is not { } deck) Cancel();
        else if (deck.count == 0) End();
        else if (isDone(deck))
        {
            then?.Invoke();
            Next();
        }
    });

    /// <summary>Ends the tutorial and saves that it was played.</summary>
    protected void Finish(string step) => AddInit(step, () => EndDoneSave(true));

    /// <summary>Ends the tutorial without saving it, so that it comes back until its quest is complete.</summary>
    protected void Leave(string step) => AddInit(step, End);

    /// <summary>Finds a visible node, in the topmost popup or else anywhere; null while it is not there.</summary>
    protected static Node? Find(string name) =>
        Ui.CurPopup<znUIPopup>()?.Node.Find(name) is { ActiveInTree: true } found ? found : App.Current.Scene.Find(name);

    /// <summary>The first step starts without a delay, because the player may already be pressing its button.</summary>
    void AddPress(string step, Action show, Action? then) => AddInit(step, show, () =>
    {
        if (!_isPressed) return;
        then?.Invoke();
        Next();
    }, Node.Find(step) is { Index: 0 } ? 0 : UsualDelay);

    void Open(Node? button)
    {
        if (ShowAboveCover(button) is not { } copy) return;
        _pressable = copy.Get<Mirror>()!.PressTarget = button;
        SetArrow(copy);
    }

    /// <summary>Hears what the player has pressed through the cover, before it does its work.</summary>
    void OnPressed(Control control)
    {
        if (_pressable && (IsBelow(control.Node, _pressable) || IsBelow(_pressable, control.Node))) _isPressed = true;
    }

    static bool IsBelow(Node? node, Node above)
    {
        while (node is not null && node != above) node = node.Parent;
        return node is not null;
    }
}
