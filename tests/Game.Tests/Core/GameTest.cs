namespace Wardens.Game.Tests;

/// <summary>A test with a folder of its own for what the player keeps.</summary>
[Collection(nameof(GameData))]
public abstract class FolderTest : IDisposable
{
    protected string Folder { get; } = Directory.CreateTempSubdirectory("wardens-").FullName;

    public virtual void Dispose()
    {
        Directory.Delete(Folder, recursive: true);
        GC.SuppressFinalize(this);
    }
}

/// <summary>A test about one game, which has started and waits at the title.</summary>
public abstract class GameTest : FolderTest
{
    protected GameTest() => Game = new TestGame(Folder).Started();

    private protected TestGame Game { get; set; }

    public override void Dispose()
    {
        Game.Dispose();
        base.Dispose();
    }
}
