namespace Wardens.Game;

/// <summary>
/// A screen or a part of one. Its [Child] fields are filled and its [Button] methods bound before it is created; by their names it hears what happens
/// to the buttons that are bound to it.
/// </summary>
public abstract class Widget : Component, IChanging
{
    /// <summary>Nobody has seen a change sooner than after so many real seconds; whoever chooses one after another from a list is hardly slower.</summary>
    const double Noticed = 0.2;

    Job _seconds;
    double _seenSince = double.NegativeInfinity;

    /// <summary>What the methods of the buttons get.</summary>
    internal object? Meant { get; private set; }

    double IChanging.SeenSince => _seenSince;

    /// <summary>Runs the method of a button; the tutorial presses buttons this way too.</summary>
    public virtual void Event_Click(string name) => ButtonAttribute.Run(this, name);

    /// <summary>Something is held down: the player is told about it.</summary>
    public virtual void Event_Down(string name) => Tell(Tip(name), Node.Find(name) ?? Node);

    public virtual void Event_Up(string name) => Ui.SetTooltip(false);

    /// <summary>What there is to tell about a button, or about the widget itself, while it is held down.</summary>
    protected virtual string? Tip(string name) => null;

    /// <summary>Explains something, if there are words for it.</summary>
    protected static void Tell(string? words, Node about)
    {
        if (words is { Length: > 0 }) Ui.SetTooltip(true, words, about: about);
    }

    /// <summary>Says what a cell or a page is about from now on. The methods of its buttons get it as it was when the player pressed, so that nothing
    /// which waits for an answer can mean another one.</summary>
    /// <param name="thing">Where answers bring new records for the same things it is their key: else a quick second press would be lost.</param>
    protected void Means(object thing)
    {
        if (thing.Equals(Meant)) return;
        if (Meant is not null) IsSeenAfter(Noticed);
        Meant = thing;
    }

    /// <summary>What the player presses within so many real seconds from now was not meant for it.</summary>
    protected void IsSeenAfter(double seconds) => _seenSince = App.Current.Clock.RealNow + seconds;

    /// <summary>A double click on the button that was pressed is one press: the second would take back what the first has shown, or only hear that it is done.
    /// Where the button itself tells so, by other words, as a switch or in grey, that goes without saying.</summary>
    protected void CountsOnce() => App.Current.Pointers.Renew(Node);

    /// <summary>Does something a frame later or more, unless nobody sees the widget by then: so the work of a screen that opens is spread.</summary>
    protected void NextFrame(Action act, int frames = 1)
    {
        if (ActiveInTree) Run(Later());

        IEnumerator<Wait> Later()
        {
            for (; frames > 0; frames--) yield return Wait.NextFrame;
            act();
        }
    }

    /// <summary>Does something now and again each second, as a clock does that the player sees. It ends when the widget goes out of sight, or something else
    /// takes its place.</summary>
    protected void EachSecond(Action? act)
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
    /// <param name="step">Hears whether the button is held, when nobody needs words for a refusal; false ends it.</param>
    protected static void Repeating(Button button, Func<bool, bool> step, bool hurries = true)
    {
        var repeat = button.Node.GetOrAdd<Repeat>();
        repeat.Hurries = hurries;
        repeat.Repeated = _ => step(true);
        repeat.Ended += _ => step(false);
    }

    protected override IEnumerable<string> Bind() => base.Bind().Concat(ButtonAttribute.Bind(this));
}
