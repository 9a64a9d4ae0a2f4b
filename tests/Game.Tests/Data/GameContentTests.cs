namespace Wardens.Game.Tests;

public sealed class GameContentTests : GameDataTest
{
    static string Content
    {
        get
        {
            var root = new DirectoryInfo(AppContext.BaseDirectory);
            while (!File.Exists(Path.Combine(root.FullName, "wardens.slnx"))) root = root.Parent!;
            return Path.Combine(root.FullName, "content");
        }
    }

    [Fact]
    public void The_tables_of_the_game_are_sound() => Assert.Equal([], GameContent.Check(Content).Select(fault => $"{fault}"));
}
