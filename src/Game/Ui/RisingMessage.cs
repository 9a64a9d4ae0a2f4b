namespace Wardens.Game;

/// <summary>A short message that stands for a moment, then rises and fades, also while a fight stands still or hurries.</summary>
public abstract class RisingMessage : Component
{
    const float Room = 12, Margin = 52, Fade = 1;

    [Child] Text Text;

    Job _co;
    Vector2? _place;

    /// <summary>Seconds before it begins to rise.</summary>
    protected virtual float Stay => 2;

    /// <summary>Width at which the text wraps; the message is as narrow as its text. Null keeps the layout's width.</summary>
    protected virtual float? MostWidth => null;

    /// <summary>Where it appears, given its place in the layout.</summary>
    protected virtual Vector2 PlaceFrom(Vector2 layout) => layout;

    /// <summary>How far it rises while it fades.</summary>
    protected virtual float Rise => 100;

    protected void Show(string text)
    {
        Text.Value = text;
        Restart();
    }

    /// <summary>Shows it from the start.</summary>
    protected void Restart()
    {
        Node.Active = true;
        _co.Stop();
        _co = Run(Display());
    }

    /// <summary>Called when it has faded out.</summary>
    protected virtual void Ended() => Node.Active = false;

    IEnumerator<Wait> Display()
    {
        var rect = Node.Rect!;
        var veil = Node.GetOrAdd<Veil>();
        var (layout, from) = (_place ??= rect.Place, Vector2.Zero);
        rect.Size = MostWidth is { } most ? Text.Measure(most) + new Vector2(Margin, Room) : rect.Size with { Y = Text.PreferredSize.Y + Room };
        veil.Opacity = 1;
        // The place is worked out anew in each frame, because a screen may open meanwhile.
        for (var left = Stay; left > 0; left -= App.Current.Clock.RealDelta)
        {
            rect.Place = from = PlaceFrom(layout);
            yield return Wait.NextFrame;
        }
        yield return Wait.For(Tween.Run(Fade, Ease.Linear, part =>
        {
            veil.Opacity = 1 - part;
            rect.Place = from + new Vector2(0, Rise * part);
        }, real: true));
        Ended();
    }
}
