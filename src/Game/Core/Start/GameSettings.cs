using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Wardens.Game;

/// <summary>Settings of the program itself, which stand in "settings.json" of the content.</summary>
public sealed record GameSettings
{
    /// <summary>The folder with the content.</summary>
    [JsonIgnore]
    public string Content { get; init; } = "";

    /// <summary>The address of the content server; without one the game serves its own content.</summary>
    public string ContentServer { get; init; } = "";

    /// <summary>Key and initialisation vector, in base64, for the encrypted game data.</summary>
    public string ContentKey { get; init; } = "";
    public string ContentVector { get; init; } = "";

    /// <summary>Hides the player's stored settings from a casual eye.</summary>
    public string Passphrase { get; init; } = "";

    /// <summary>The file in which players' actions are recorded; empty to record nothing.</summary>
    public string AnalyticsFile { get; init; } = "";

    /// <summary>Gift codes. Each sends a player its rewards by mail, once.</summary>
    public IReadOnlyList<Coupon> Coupons { get; init; } = [];

    /// <summary>The price in test money of each product, by the product's name in the store.</summary>
    public IReadOnlyDictionary<string, decimal> StorePrices { get; init; } = new Dictionary<string, decimal>();

    /// <summary>The test money that an account can spend in a week. Nothing is ever charged.</summary>
    public decimal TestMoney { get; init; } = 10;

    [JsonIgnore]
    public IReadOnlyList<Product> Products => [.. StorePrices.Select(price =>
        new Product(price.Key, $"{price.Value.ToString(CultureInfo.InvariantCulture)}", price.Value, LocalStore.Currency))];

    /// <summary>New accounts get developer rights.</summary>
    [JsonIgnore]
    public bool IsForMakers { get; init; }

    /// <summary>Number of simulated captains in the rankings. With 0, only the accounts of this machine appear there.</summary>
    public int Captains { get; init; } = 60;

    /// <exception cref="InvalidDataException">The file is broken.</exception>
    public static GameSettings Read(string content)
    {
        var file = Path.Combine(content, "settings.json");
        try
        {
            return JsonSerializer.Deserialize<GameSettings>(File.ReadAllText(file), znJsonAssetLoader.Options)! with { Content = content };
        }
        catch (JsonException fault)
        {
            throw new InvalidDataException($"{file}: {fault.Message}", fault);
        }
    }
}
