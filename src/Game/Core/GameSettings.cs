namespace Wardens.Game;

/// <summary>Settings of the program itself, from the file "settings" of the content.</summary>
public sealed record GameSettings
{
    /// <summary>The address of the content server; without one the game serves its own content.</summary>
    public string ContentServer { get; init; } = "";

    /// <summary>The key, in base64, under which game data is served; both ends need the same.</summary>
    public string ContentKey { get; init; } = "";

    /// <summary>Hides the player's stored settings from a casual eye. Settings stored under another one are lost.</summary>
    public string Passphrase { get; init; } = "";
}
