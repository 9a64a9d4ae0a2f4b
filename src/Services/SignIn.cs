namespace Wardens.Services;

/// <summary>Tells who plays. Every answer carries the id of the account.</summary>
public interface ISignIn
{
    /// <summary>The ways to sign in that work here; the others need no button.</summary>
    IReadOnlyList<string> Providers { get; }

    void SignIn(string provider, Action<Answer<string>> done);

    /// <summary>Signs in the account that was signed in last, without asking; fails if there is none.</summary>
    void SignInSilently(Action<Answer<string>> done);

    /// <summary>Ties the account to another provider.</summary>
    void Link(string provider, Action<Answer<string>> done);

    void SignOut(Action<Answer<string>> done);

    /// <summary>Forgets the account for good; the next guest is a new one.</summary>
    void Delete(Action<Answer<string>> done);
}

/// <summary>Knows one guest on this machine, whose id is made once and lasts.</summary>
public sealed class LocalSignIn(DatabaseFile file, ServiceContext context) : LocalService(context), ISignIn
{
    public const string Guest = "Guest";
    public const string NotAvailable = "not available here";
    public const string NobodySignedIn = "nobody is signed in";

    sealed record Account(string? Id, bool SignedIn);

    readonly SavedValue<Account> _account = new(file, "account", new(null, false));

    public IReadOnlyList<string> Providers { get; } = [Guest];

    public void SignIn(string provider, Action<Answer<string>> done)
    {
        if (!Accepts(done)) return;
        if (provider != Guest) Answer(done, new(null, NotAvailable));
        else Keep(new(_account.Value.Id ?? Guid.NewGuid().ToString("N"), true), done);
    }

    public void SignInSilently(Action<Answer<string>> done) => Change(signedIn => signedIn, done);

    public void Link(string provider, Action<Answer<string>> done)
    {
        if (Accepts(done)) Answer(done, new(null, NotAvailable));
    }

    public void SignOut(Action<Answer<string>> done) => Change(signedIn => signedIn with { SignedIn = false }, done);

    public void Delete(Action<Answer<string>> done) => Change(_ => new(null, false), done);

    void Change(Func<Account, Account> change, Action<Answer<string>> done)
    {
        if (!Accepts(done)) return;
        if (!_account.Value.SignedIn) Answer(done, new(null, NobodySignedIn));
        else Keep(change(_account.Value), done);
    }

    void Keep(Account next, Action<Answer<string>> done)
    {
        var id = next.Id ?? _account.Value.Id;
        // Answer once the id is on disk: otherwise the next start would make another one, and the player's progress would be gone.
        if (next == _account.Value) Answer(done, new(id));
        else _account.Set(next, saved => Answer(done, new(saved.Failed ? null : id, saved.Error)));
    }
}
