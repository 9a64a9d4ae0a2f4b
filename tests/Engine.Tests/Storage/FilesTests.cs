namespace Wardens.Engine.Tests;

public sealed class FilesTests : EngineTest
{
    [Fact]
    public void What_another_program_holds_is_not_forbidden()
    {
        using var other = new FileStream(Path.Combine(Folder, "game.db"), FileMode.Create, FileAccess.Write, FileShare.None);
        Assert.Equal(DiskTrouble.None, new Files(Folder).TroubleWith("game.db"));
    }
}
