namespace Wardens.Services;

/// <summary>How a shown ad ended.</summary>
public enum AdEnd { Watched, ClosedEarly }

/// <summary>Shows ads that players watch for a reward.</summary>
public interface IAds
{
    bool Ready { get; }

    void Show(Action<Answer<AdEnd>> done);
}

/// <summary>Shows a short card of the game's own in place of an ad.</summary>
/// <param name="card">Shows the card and tells whether the player saw it to its end.</param>
/// <param name="context">The program's main thread and clock.</param>
public sealed class CardAds(Action<Action<bool>> card, ServiceContext context) : LocalService(context), IAds
{
    public bool Ready => Conduct.Refusal is null;

    public void Show(Action<Answer<AdEnd>> done)
    {
        if (Accepts(done)) card(watched => Answer(done, new(watched ? AdEnd.Watched : AdEnd.ClosedEarly)));
    }
}
