using Microsoft.Win32;

namespace Wardens.Services;

/// <summary>What the game may know of the machine it runs on.</summary>
public interface IDevice
{
    /// <summary>The same at every start.</summary>
    string Id { get; }

    /// <summary>Names this running game: two at once on one machine differ.</summary>
    string RunId { get; }

    string Version { get; }

    /// <summary>Two small letters.</summary>
    string Language { get; }

    /// <summary>Two capital letters.</summary>
    string Region { get; }

    /// <summary>Whether there is a network at all.</summary>
    bool Online { get; }
}

/// <summary>This machine. Its services are inside it, so it counts as online.</summary>
public sealed class LocalDevice : IDevice
{
    /// <param name="file">Keeps the id.</param>
    /// <param name="version">The version of the program.</param>
    /// <param name="locale">Language and region like "ko_KR"; by default those of the player's session.</param>
    public LocalDevice(DatabaseFile file, string version, string? locale = null)
    {
        var id = new SavedValue<string?>(file, "device", null);
        if (id.Value is null) id.Set(Guid.NewGuid().ToString("N"));
        Id = id.Value!;
        Version = version;
        (Language, Region) = Split(locale ?? SessionLocale());
    }

    /// <summary>The language and region of the player's session.</summary>
    public static (string Language, string Region) Session => Split(SessionLocale());

    public string Id { get; }
    public string RunId { get; } = Guid.NewGuid().ToString("N");
    public string Version { get; }
    public string Language { get; }
    public string Region { get; }
    public bool Online { get; set; } = true;

    // The program runs without culture data, so .NET does not know the player's culture.
    static string SessionLocale() =>
        ((string[])["LC_ALL", "LC_MESSAGES", "LANG"]).Select(Environment.GetEnvironmentVariable).FirstOrDefault(value => !string.IsNullOrEmpty(value))
        // Windows sets none of them.
        ?? (OperatingSystem.IsWindows() ? Registry.GetValue(@"HKEY_CURRENT_USER\Control Panel\International", "LocaleName", null) as string : null) ?? "";

    static (string Language, string Region) Split(string locale)
    {
        var parts = locale.Split('.', '@')[0].Split('_', '-');
        return parts[0].Length == 2
            ? (parts[0].ToLowerInvariant(), parts[^1].Length == 2 && parts.Length > 1 ? parts[^1].ToUpperInvariant() : "")
            : ("en", "US");
    }
}
