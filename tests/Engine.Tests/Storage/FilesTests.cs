/*
 * Pins down how Files treats locks held elsewhere: TroubleWith must neither mistake them for disk
 * trouble nor drop them, and Claim must outlast a short one.
 */
namespace Wardens.Engine.Tests;

public sealed class FilesTests : EngineTest
{
    [Fact]
    public void A_file_locked_by_another_program_is_no_disk_trouble()
    {
        using var other = new FileStream(Path.Combine(Folder, "game.db"), FileMode.Create, FileAccess.Write, FileShare.None);
        Assert.Equal(DiskTrouble.None, new Files(Folder).TroubleWith("game.db"));
    }

    [Fact]
    public void A_folder_can_be_claimed_after_a_short_lock_but_not_from_a_running_game()
    {
        HoldForAMoment(Path.Combine(Folder, "claimed"));
        Assert.True(App.Files.Claim());
        // App.Files still holds the claim it has just made, so a second Files on the same folder
        // is refused.
        Assert.False(new Files(Folder).Claim());
    }

    [Fact]
    public void Checking_a_file_for_trouble_releases_none_of_its_locks()
    {
        // Only Linux lists the owners of locks.
        if (!OperatingSystem.IsLinux()) return;
        using var save = new FileStream(Path.Combine(Folder, "game.db"), FileMode.Create, FileAccess.ReadWrite, FileShare.ReadWrite);
        // The striking offset makes this lock easy to find in the text of /proc/locks.
        save.Lock(1234567890, 1);
        Assert.Equal(DiskTrouble.None, new Files(Folder).TroubleWith("game.db"));
        Assert.Contains("1234567890", File.ReadAllText("/proc/locks"));
    }
}
