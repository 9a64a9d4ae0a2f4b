namespace Wardens.Game;

/// <summary>The kinds of steps that occur again and again, so that each tutorial reads like the list of its steps.</summary>
public abstract partial class znTutorial
{
    /// <summary>What can be pressed through the cover.</summary>
    Node? _open;

    bool _isPressed;

    /// <summary>A click on something that only stands above the cover.</summary>
    public override void Event_Click(string name) => _isPressed = true;

    /// <summary>The player presses a real button, which does what it always does.</summary>
    /// <param name="then">What comes of it for the tutorial.</param>
    /// <param name="needs">Without it the press would lead nowhere, and so the tutorial ends.</param>
    protected void Press(string step, string button, Action? then = null, Func<bool>? needs = null) => Press(step, () => Find(button), then, needs);

    /// <inheritdoc cref="Press(string, string, Action?, Func{bool}?)"/>
    /// <param name="button">Finds it; none as long as it is not there.</param>
    protected void Press(string step, Func<Node?> button, Action? then = null, Func<bool>? needs = null) => AddPress(step, () =>
    {
        if (needs?.Invoke() == false) Cancel();
        else Open(button());
    }, then);

    /// <summary>A button of the lobby's menu, which opens for it.</summary>
    protected void PressInMenu(string step, string button) => Press(step, () => Ui.CreatePopup("UILobbyMenu")?.Node.Find(button));

    /// <summary>The player presses a real button as often as he likes. After each time it is light for a while, so that he sees what comes of it, and then dark
    /// again, so that he sees that nothing else can be pressed.</summary>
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

    /// <summary>The player presses a button, but the tutorial does something else than it would.</summary>
    protected void Replace(string step, string button, Action act) => Replace(step, () => Find(button), act);

    /// <inheritdoc cref="Replace(string, string, Action)"/>
    protected void Replace(string step, Func<Node?> button, Action act, Func<bool>? needs = null) => AddPress(step, () =>
    {
        if (needs?.Invoke() == false) Cancel();
        else EventBind(button());
    }, act);

    /// <summary>The way out of a screen, home to the lobby.</summary>
    protected void GoHome(string step) => Replace(step, "BtnExit", Ui.AllBackUI);

    /// <summary>Somebody speaks of a part of the screen, which stands out meanwhile.</summary>
    protected void Explain(string step, string part) => Explain(step, () => Find(part));

    /// <inheritdoc cref="Explain(string, string)"/>
    protected void Explain(string step, Func<Node?> part) => AddInit(step, () => HighlightWithTalkBox(part()));

    /// <summary>Something happens by itself.</summary>
    protected void Act(string step, Action act) => AddInit(step, () =>
    {
        act();
        Next();
    });

    /// <summary>The player has the screens to himself until he has closed all that has opened.</summary>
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

    /// <summary>Somebody can still join the line.</summary>
    protected static bool HasSpareLeader(znBattleDeckInfoParam deck) =>
        deck.count < znGameUtil.GetDeckCount() && Player.leaderInfolist.Exists(leader => leader.isActive && deck.GetLeader(leader.key) is null);

    /// <summary>The player moves people about in the line, until they stand as they should or he leaves. Where he has sent all of them home, the tutorial comes back.</summary>
    /// <param name="goal">Where somebody has to stand, if not everywhere else will do: the arrow shows it.</param>
    /// <param name="words">What is written beside it, if it depends on who stands there.</param>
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

    /// <summary>The end, which is kept.</summary>
    protected void Finish(string step) => AddInit(step, () => EndDoneSave(true));

    /// <summary>The end, after which the tutorial comes back until its quest is complete.</summary>
    protected void Leave(string step) => AddInit(step, End);

    /// <summary>Something that is shown now, in the topmost popup or else anywhere; what is on its way will be found later.</summary>
    protected static Node? Find(string name) =>
        Ui.CurPopup<znUIPopup>()?.Node.Find(name) is { ActiveInTree: true } found ? found : App.Current.Scene.Find(name);

    /// <summary>What comes first the player may be pressing already: there the cover has its opening from the beginning.</summary>
    void AddPress(string step, Action show, Action? then) => AddInit(step, show, () =>
    {
        if (!_isPressed) return;
        then?.Invoke();
        Next();
    }, Node.Find(step) is { Index: 0 } ? 0 : UsualDelay);

    void Open(Node? button)
    {
        if (Lift(button) is not { } copy) return;
        _open = copy.Get<Mirror>()!.Opens = button;
        SetArrow(copy);
    }

    /// <summary>Hears what the player has pressed through the cover, before it does its work.</summary>
    void Hear(Control control)
    {
        if (_open && (IsBelow(control.Node, _open) || IsBelow(_open, control.Node))) _isPressed = true;
    }

    static bool IsBelow(Node? node, Node above)
    {
        while (node is not null && node != above) node = node.Parent;
        return node is not null;
    }
}
