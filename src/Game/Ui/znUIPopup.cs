namespace Wardens.Game;

/// <summary>A screen over the current panel. A click on "BtnExit", "BtnClose" or "TouchClose", the room beside it, closes it.</summary>
public class znUIPopup : znUIBase
{
    /// <summary>Real seconds that a player who presses one skill after another needs to notice that something else has appeared.</summary>
    const double ReactionTime = 1;

    /// <summary>The layout that it was made of.</summary>
    public string templateName { get; internal set; } = "";

    [Button("BtnExit", Optional = true), Button("BtnClose", Optional = true), Button("TouchClose", Optional = true)]
    public virtual void Close() => Ui.ClosePopup(this);

    protected override void Activated()
    {
        App.Current.Pointers.IgnoreSecondClick(Node);
        // It interrupts a fight, and the player has not asked for it.
        if (znBattleScene.battle is { loadComplete: true } && !App.Current.Input.IsHandlingInput) Run(C_IgnoreEarlyClicks());
    }

    /// <summary>Gives the player time to notice the popup, counted from when its pictures have appeared.</summary>
    IEnumerator<Wait> C_IgnoreEarlyClicks()
    {
        do
        {
            IgnoreClicksFor(ReactionTime);
            yield return Wait.NextFrame;
        }
        while (App.Current.Renderer.IsHeld);
    }

    /// <summary>Fades in buttons that lead on, where the player may still be pressing something else. They can be pressed once they are fully visible.</summary>
    protected void FadeInButtons(Node ways)
    {
        IgnoreClicksFor(ReactionTime);
        var veil = ways.GetOrAdd<Veil>();
        Run(Tween.Run((float)ReactionTime, Ease.InQuad, part => veil.Opacity = part, real: true));
    }
}

/// <summary>A popup that is about one thing.</summary>
public abstract class znUIPopup<T> : znUIPopup, IHasSubject<T>
{
    /// <summary>What it is about. It is there before the popup is filled.</summary>
    protected T Subject { get; private set; } = default!;

    void IHasSubject<T>.ReceiveSubject(T subject) => ReceiveSubject(subject);

    protected virtual void ReceiveSubject(T subject) => Subject = subject;
}
