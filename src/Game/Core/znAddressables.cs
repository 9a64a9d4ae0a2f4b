namespace Wardens.Game;

/// <summary>Brings what the game shows and plays from the content.</summary>
public static class znAddressables
{
    /// <summary>The text keys of the words for ten thousand, a hundred million and so on.</summary>
    public static List<string> NumberUnit { get; } = [];
}
