namespace Wardens.Services;

/// <summary>Asks players for a review in the store that the game came from.</summary>
public interface IReview
{
    bool Ready { get; }

    void Show(Action<Answer<bool>> done);
}

/// <summary>There is no such store here, so it is never ready.</summary>
public sealed class NoReview(ServiceContext context) : IReview
{
    public bool Ready => false;

    public void Show(Action<Answer<bool>> done) => context.Post(() => done(new(false, LocalSignIn.NotAvailable)));
}
