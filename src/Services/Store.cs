namespace Wardens.Services;

/// <summary>Something sold for money, with its price as the player reads it.</summary>
public sealed record Product(string Id, string PriceText, decimal Price, string Currency);

/// <summary>One purchase of a product.</summary>
public sealed record Purchase(string Id, string Product);

/// <summary>Sells products for money.</summary>
public interface IStore
{
    IReadOnlyList<Product> Products { get; }

    /// <summary>Hears how purchases end: first those that were completed but never confirmed, then every new one. A failed one carries an error.</summary>
    void Open(Action<Answer<Purchase>> ended);

    void Buy(string product);

    /// <summary>The player has got what was bought; the purchase is not reported again.</summary>
    void Confirm(Purchase purchase);
}

/// <summary>A store without money: it asks the player and then counts the product as paid.</summary>
/// <param name="products">What is sold.</param>
/// <param name="ask">Puts the purchase to the player and tells whether it was wanted.</param>
/// <param name="file">Remembers what is not confirmed yet.</param>
/// <param name="context">The program's main thread and clock.</param>
public sealed class LocalStore(IEnumerable<Product> products, Action<Product, Action<bool>> ask, DatabaseFile file, ServiceContext context) : LocalService(context), IStore
{
    public const string UnknownProduct = "there is no such product";
    public const string Cancelled = "cancelled";

    readonly Kept<Purchase[]> _unconfirmed = new(file, "purchases", []);
    Action<Answer<Purchase>>? _ended;

    public IReadOnlyList<Product> Products { get; } = [.. products];

    public void Open(Action<Answer<Purchase>> ended)
    {
        _ended = ended;
        foreach (var purchase in _unconfirmed.Value) Answer(ended, new(purchase));
    }

    public void Buy(string product)
    {
        var purchase = new Purchase(Guid.NewGuid().ToString("N"), product);
        void End(string? error) => Answer(_ended, new(purchase, error));

        if (Conduct.Silent) return;
        if (Conduct.Refusal is { } refusal) End(refusal);
        else if (Products.FirstOrDefault(sold => sold.Id == product) is not { } found) End(UnknownProduct);
        else ask(found, wanted =>
        {
            // Reported only once it is safe: a crash between payment and goods must not cost the player either.
            if (wanted) _unconfirmed.Set([.. _unconfirmed.Value, purchase], saved => End(saved.Error));
            else End(Cancelled);
        });
    }

    public void Confirm(Purchase purchase) => _unconfirmed.Set([.. _unconfirmed.Value.Where(other => other.Id != purchase.Id)]);
}
