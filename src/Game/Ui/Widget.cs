namespace Wardens.Game;

/// <summary>
/// A screen or a part of one. Its [Child] fields are filled and its [Button] methods bound before it is created. The Event methods are called with the
/// name of the button that something has happened to.
/// </summary>
public abstract class Widget : Component, IChanging
{
    /// <summary>Real seconds that a player needs at least to notice a change. Choosing one thing after another from a list takes hardly longer.</summary>
    const double ReactionTime = 0.2;

    Job _seconds;
    double _seenSince = double.NegativeInfinity;

    /// <summary>What the widget is about, which the methods of its buttons get.</summary>
    internal object? ButtonArgument { get; private set; }

    double IChanging.SeenSince => _seenSince;

    /// <summary>Runs the method of a button; the tutorial presses buttons this way too.</summary>
    public virtual void Event_Click(string name) => ButtonAttribute.Run(this, name);

    /// <summary>Shows the tip of a button that is held down.</summary>
    public virtual void Event_Down(string name) => ShowTooltip(GetTooltip(name), Node.Find(name) ?? Node);

    public virtual void Event_Up(string name) => Ui.SetTooltip(false);

    /// <summary>What there is to tell about a button, or about the widget itself, while it is held down.</summary>
    protected virtual string? GetTooltip(string name) => null;

    /// <summary>Explains something, if there are words for it.</summary>
    protected static void ShowTooltip(string? words, Node about)
    {
        if (words is { Length: > 0 }) Ui.SetTooltip(true, words, about: about);
    }

    /// <summary>Sets what a cell or a page is about from now on. The methods of its buttons get the thing that it was about when the player pressed, so that
    /// a question which waits for an answer cannot end up acting on another one.</summary>
    /// <param name="thing">The thing, or its key where answers bring new records for the same things: otherwise a quick second press would be lost.</param>
    protected void SetButtonArgument(object thing)
    {
        if (thing.Equals(ButtonArgument)) return;
        if (ButtonArgument is not null) IgnoreClicksFor(ReactionTime);
        ButtonArgument = thing;
    }

    /// <summary>Ignores presses within this many real seconds from now: they were meant for what the player saw before.</summary>
    protected void IgnoreClicksFor(double seconds) => _seenSince = App.Current.Clock.RealNow + seconds;

    /// <summary>Counts a double click on the pressed button as one press, where the second would undo what the first has shown, or only be told that it is
    /// done. Not needed when the press changes the button's words, switches it over or greys it.</summary>
    protected void IgnoreDoubleClick() => App.Current.Pointers.IgnoreSecondClick(Node);

    /// <summary>Runs an action one or more frames later, if the widget is still visible. This spreads the work of opening a screen over several frames.</summary>
    protected void NextFrame(Action act, int frames = 1)
    {
        if (ActiveInTree) Run(Later());

        IEnumerator<Wait> Later()
        {
            for (; frames > 0; frames--) yield return Wait.NextFrame;
            act();
        }
    }

    /// <summary>Runs an action at once and then every second, for clocks that the player sees. It ends when the widget is hidden or another action takes
    /// its place.</summary>
    protected void RunEachSecond(Action? act)
    {
        _seconds.Stop();
        if (act is null) return;
        if (ActiveInTree) _seconds = Run(Tick());
        act();

        IEnumerator<Wait> Tick()
        {
            while (true)
            {
                yield return Wait.RealSeconds(1);
                act();
            }
        }
    }

    /// <summary>Lets a button do something once when it is tapped, and faster and faster while it is held down.</summary>
    /// <param name="step">Gets true while the button is held, when a refusal needs no message. Returns false to stop.</param>
    protected static void RepeatWhileHeld(Button button, Func<bool, bool> step, bool hurries = true)
    {
        var repeat = button.Node.GetOrAdd<Repeat>();
        repeat.Hurries = hurries;
        repeat.Repeated = _ => step(true);
        repeat.Ended += _ => step(false);
    }

    protected override IEnumerable<string> Bind() => base.Bind().Concat(ButtonAttribute.Bind(this));
}
