namespace Wardens.Game;

/// <summary>The place of the player's save, and what keeps it from being written.</summary>
public static class Disk
{
    /// <summary>Name of the player's save file.</summary>
    public const string SaveFile = "game.db";

    /// <summary>Why the save or its write-ahead log cannot be written, in the player's language; null when both can be.</summary>
    public static string? Trouble => App.Current.Files.TroubleWith(SaveFile, SaveFile + "-wal") switch
    {
        DiskTrouble.Full => znGameText.GetText("GT_Disk_Full"),
        DiskTrouble.Forbidden => znGameText.GetText("GT_Disk_Forbidden", App.Current.Files.PathOf(SaveFile)),
        _ => null,
    };
}
