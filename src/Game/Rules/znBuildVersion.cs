namespace Wardens.Game;

/// <summary>The version of the game as the player can read it out.</summary>
public static class znBuildVersion
{
    /// <summary>The program's version, that of the server if there is one, and a number that grows with each release.</summary>
    public static string GetBuildVersion(string serverVersion = "")
    {
        var version = GameHost.Services.Device.Version;
        if (!Version.TryParse(version, out var parts)) Log.Error($"\"{version}\" is no version");
        var code = parts is null ? "" : $"{parts.Major * 10000 + parts.Minor * 100 + Math.Max(parts.Build, 0)}";
        return $"Editor Ver.{version}{(serverVersion.Length > 0 ? $".{serverVersion}" : "")}({code})";
    }
}
