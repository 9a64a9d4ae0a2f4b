namespace Wardens.Game.Tests;

/// <summary>A test with a folder of its own for the player's files.</summary>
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
    /// <summary>The days of a game in December, when the side quests of the feast are on.</summary>
    protected const double Feast = -20;

    /// <param name="days">How much later than other games this one is played.</param>
    protected GameTest(double days = 0) => Game = new TestGame(Folder, days: days).Started();

    private protected TestGame Game { get; set; }

    /// <summary>Sends a request that must be refused: nothing changes, and the log says why.</summary>
    protected void Refused(Action request)
    {
        var (documents, lines) = (PlayerGame.Documents, Game.Lines.Count);
        request();
        Assert.Equal(documents, PlayerGame.Documents);
        Assert.NotEqual(lines, Game.Lines.Count);
        Game.Lines.Clear();
    }

    public override void Dispose()
    {
        Game.Dispose();
        base.Dispose();
    }
}
