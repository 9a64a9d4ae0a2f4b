namespace Wardens.Game;

/// <summary>What the program hands to the game: services and settings. A new game begins here.</summary>
public static class GameHost
{
    static GameServices? _services;

    public static GameServices Services => _services ?? throw new InvalidOperationException("no game has begun");

    public static GameSettings Settings { get; private set; } = new();

    /// <summary>Counts the games of this process, so that the managers of earlier ones are forgotten.</summary>
    internal static int Number { get; private set; }

    /// <summary>Begins a game on the current app, with managers of its own.</summary>
    public static void Begin(GameServices services, GameSettings settings)
    {
        (_services, Settings) = (services, settings);
        Number++;
        znGameText.Clear();
        Text.Translate = key => znGameText.GetText(key, key.StartsWith("GT_", StringComparison.Ordinal));
        DataHost.ServerTime = znGameUtil.GetServerTime;
    }
}
