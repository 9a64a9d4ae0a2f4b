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

    /// <summary>Key and start vector, in base64, with which game data is served.</summary>
    public string ContentKey { get; init; } = "";
    public string ContentVector { get; init; } = "";

    /// <summary>Hides the player's stored settings from a casual eye.</summary>
    public string Passphrase { get; init; } = "";

    /// <summary>The file that notes what players do; without a name nothing is noted.</summary>
    public string AnalyticsFile { get; init; } = "";

    /// <summary>The codes that bring players rewards by mail, each once.</summary>
    public IReadOnlyList<Coupon> Coupons { get; init; } = [];

    /// <summary>What the store sells, by its name there, and for how much test money.</summary>
    public IReadOnlyDictionary<string, decimal> StorePrices { get; init; } = new Dictionary<string, decimal>();

    /// <summary>The test money that an account can spend in a week. Nothing is ever charged.</summary>
    public decimal TestMoney { get; init; } = 10;

    [JsonIgnore]
    public IReadOnlyList<Product> Products => [.. StorePrices.Select(price =>
        new Product(price.Key, $"{price.Value.ToString(CultureInfo.InvariantCulture)}", price.Value, LocalStore.Currency))];

    /// <summary>Whoever signs in for the first time is one of those who make the game.</summary>
    [JsonIgnore]
    public bool IsForMakers { get; init; }

    /// <summary>How many captains of the game's own keep the player company in the rankings; with 0 nobody is there but the accounts of this machine.</summary>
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
