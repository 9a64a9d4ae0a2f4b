namespace Wardens.Engine.Tests;

public sealed class FilesTests : EngineTest
{
    [Fact]
    public void What_another_program_holds_is_not_forbidden()
    {
        using var other = new FileStream(Path.Combine(Folder, "game.db"), FileMode.Create, FileAccess.Write, FileShare.None);
        Assert.Equal(DiskTrouble.None, new Files(Folder).TroubleWith("game.db"));
    }

    [Fact]
    public void A_folder_is_claimed_once_another_program_has_looked_at_it_but_not_from_one_that_stays()
    {
        HoldForAMoment(Path.Combine(Folder, "claimed"));
        Assert.True(App.Files.Claim());
        Assert.False(new Files(Folder).Claim());
    }

    [Fact]
    public void Who_asks_why_a_file_is_not_written_keeps_his_locks_on_it()
    {
        // Only Linux tells who holds a lock.
        if (!OperatingSystem.IsLinux()) return;
        using var save = new FileStream(Path.Combine(Folder, "game.db"), FileMode.Create, FileAccess.ReadWrite, FileShare.ReadWrite);
        save.Lock(1234567890, 1);
        Assert.Equal(DiskTrouble.None, new Files(Folder).TroubleWith("game.db"));
        Assert.Contains("1234567890", File.ReadAllText("/proc/locks"));
    }
}
