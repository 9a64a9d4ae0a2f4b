namespace Wardens.Game;

/// <summary>What the game data asks of the layers above it. Each of them puts its own answer here when it starts.</summary>
public static class DataHost
{
    /// <summary>The game text of a key, or the key itself; true asks for a line in the log when it is missing.</summary>
    public static Func<string, bool, string> Text { get; set; } = (key, _) => key;

    public static Func<DateTime> ServerTime { get; set; } = () => DateTime.MinValue;

    public static Random Random { get; set; } = new();
}
