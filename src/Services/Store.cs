namespace Wardens.Services;

/// <summary>Something sold for money, with its price as the player reads it.</summary>
public sealed record Product(string Id, string PriceText, decimal Price, string Currency);

/// <summary>One purchase of a product.</summary>
public sealed record Purchase(string Id, string Product);

/// <summary>Sells products for money.</summary>
public interface IStore
{
    IReadOnlyList<Product> Products { get; }

    /// <summary>What the account has paid for and the game has not confirmed yet.</summary>
    IReadOnlyList<Purchase> Paid { get; }

    /// <summary>Serves an account from now on. Hears how its purchases end: first those that were completed but never confirmed, then every new one. A failed
    /// one carries an error.</summary>
    void Open(string account, Action<Answer<Purchase>> ended);

    void Buy(string product);

    /// <summary>The player has got what was bought; the purchase is not reported again.</summary>
    void Confirm(Purchase purchase);
}

/// <summary>What the local store asks before it sells.</summary>
/// <param name="Left">The test money that the account still has this week.</param>
/// <param name="Answer">Tells whether the product is wanted.</param>
public sealed record StoreQuestion(Product Product, decimal Left, Action<bool> Answer);

/// <summary>A store that takes no real money: each account has some test money a week, and nothing is ever charged.</summary>
/// <param name="products">What is sold.</param>
/// <param name="allowance">What an account can spend in seven days.</param>
/// <param name="ask">Puts the purchase to the player.</param>
/// <param name="file">Remembers what was paid.</param>
/// <param name="clock">Tells when a payment is a week old.</param>
/// <param name="context">The program's main thread and clock.</param>
public sealed class LocalStore(IEnumerable<Product> products, decimal allowance, Action<StoreQuestion> ask, DatabaseFile file, LocalServerClock clock, ServiceContext context)
    : LocalService(context), IStore
{
    public const string Currency = "TEST";

    public const string UnknownProduct = "there is no such product";
    public const string Cancelled = "cancelled";
    public const string AllowanceSpent = "this week's test money does not reach";

    static readonly TimeSpan Week = TimeSpan.FromDays(7);

    readonly SavedValue<Payment[]> _payments = new(file, "payments", []);
    string _account = "";
    Action<Answer<Purchase>>? _ended;

    public IReadOnlyList<Product> Products { get; } = [.. products];

    public IReadOnlyList<Purchase> Paid => [.. _payments.Value.Where(payment => payment.Account == _account && !payment.IsConfirmed)
        .Select(payment => new Purchase(payment.Id, payment.Product))];

    decimal MoneyLeft => allowance - _payments.Value.Where(payment => payment.Account == _account && IsOfThisWeek(payment)).Sum(payment => payment.Price);

    public void Open(string account, Action<Answer<Purchase>> ended)
    {
        (_account, _ended) = (account, ended);
        // What was bought while the clock was far ahead counts as bought today.
        if (Array.Exists(_payments.Value, IsFarAhead))
            _payments.Set(Array.ConvertAll(_payments.Value, payment => IsFarAhead(payment) ? payment with { Time = clock.Now } : payment));
        foreach (var purchase in Paid) End(account, purchase);
    }

    public void Buy(string product)
    {
        var (account, purchase) = (_account, new Purchase(Guid.NewGuid().ToString("N"), product));
        if (Conduct.Silent) return;
        if (Conduct.Refusal is { } refusal) End(account, purchase, refusal);
        else if (Products.FirstOrDefault(sold => sold.Id == product) is not { } found) End(account, purchase, UnknownProduct);
        else if (found.Price > MoneyLeft) End(account, purchase, AllowanceSpent);
        else ask(new(found, MoneyLeft, wanted =>
        {
            if (!wanted) End(account, purchase, Cancelled);
            // He may have said yes to another question in the meantime.
            else if (found.Price > MoneyLeft) End(account, purchase, AllowanceSpent);
            // Reported only once it is saved: a crash between payment and delivery must not cost the player anything.
            else _payments.Set([.. _payments.Value.Where(payment => !payment.IsConfirmed || IsOfThisWeek(payment)), new(purchase.Id, product, account, found.Price, clock.Now)],
                saved => End(account, purchase, saved.Error));
        }));
    }

    public void Confirm(Purchase purchase) =>
        _payments.Set([.. _payments.Value.Select(payment => payment.Id == purchase.Id ? payment with { IsConfirmed = true } : payment)]);

    /// <summary>Also true for one from the future: the clock was set back.</summary>
    bool IsOfThisWeek(Payment payment) => payment.Time > clock.Now - Week;

    /// <summary>Whether the clock was far ahead when the payment was made. If it is now before the first start, today's clock is the wrong one.</summary>
    bool IsFarAhead(Payment payment) => clock.Now >= clock.FirstStart && payment.Time > clock.Now + Week;

    /// <summary>Reports a purchase only to its own account. If another one is open, a paid purchase is reported when its own is back.</summary>
    void End(string account, Purchase purchase, string? error = null)
    {
        if (account == _account) Answer(_ended, new(purchase, error));
    }

    /// <summary>Test money that was spent.</summary>
    sealed record Payment(string Id, string Product, string Account, decimal Price, DateTime Time, bool IsConfirmed = false);
}
