namespace Wardens.Game;

/// <summary>The place of the player's save, and what keeps it from being written.</summary>
public static class Disk
{
    /// <summary>The file among the player's that holds his game.</summary>
    public const string SaveFile = "game.db";

    /// <summary>Says in plain words why the save or the log beside it cannot be written; null when the disk would take both.</summary>
    public static string? Trouble => App.Current.Files.TroubleWith(SaveFile, SaveFile + "-wal") switch
    {
        DiskTrouble.Full => znGameText.GetText("GT_Disk_Full"),
        DiskTrouble.Forbidden => znGameText.GetText("GT_Disk_Forbidden", App.Current.Files.PathOf(SaveFile)),
        _ => null,
    };
}
