using Wardens.Engine;

namespace Wardens.Game.Tests;

/// <summary>All that the game shows and plays can be read: no broken file reaches a player.</summary>
[Collection(nameof(GameData))]
public sealed class AssetTests
{
    [Fact]
    public void All_that_is_shown_and_played_can_be_read()
    {
        var faults = new List<string>();
        void Listen(LogLine line)
        {
            if (line.Level != LogLevel.Info) faults.Add(line.Text);
        }

        var data = Directory.CreateTempSubdirectory("wardens-");
        Log.Written += Listen;
        using (var app = new App(new AppSetup { Content = ContentFolder(), Data = data.FullName })) app.Assets.Check();
        Log.Written -= Listen;
        data.Delete(recursive: true);
        Assert.Empty(faults);
    }

    static string ContentFolder()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(folder.FullName, "content"))) folder = folder.Parent!;
        return Path.Combine(folder.FullName, "content");
    }
}
