using System.Text.Json;

namespace Wardens.Game;

/// <summary>Reads records from the JSON files of the content.</summary>
public static class znJsonAssetLoader
{
    internal static JsonSerializerOptions Options { get; } = new() { ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <summary>The record of a file; null, with a line in the log, when there is none or it is broken.</summary>
    public static T? Load<T>(string name) where T : class
    {
        if (App.Current.Assets.LoadNow<string>(name) is not { } text) return null;
        try
        {
            return JsonSerializer.Deserialize<T>(text, Options);
        }
        catch (JsonException fault)
        {
            Log.Error($"{name}: {fault.Message}");
            return null;
        }
    }
}

/// <summary>A list of files that belong together.</summary>
public sealed record znBattleAssetList
{
    public List<string> assets { get; init; } = [];
}
