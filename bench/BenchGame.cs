using Wardens.Engine;
using Wardens.Game;

namespace Wardens.Bench;

/// <summary>A game of its own for a measure.</summary>
static class BenchGame
{
    /// <summary>Measures in a game whose player stands in the lobby. Nothing has been drawn yet.</summary>
    public static T Play<T>(string content, Func<App, T> measure)
    {
        var data = Directory.CreateTempSubdirectory("wardens-");
        T result;
        using (var app = new App(new AppSetup { Content = content, Data = data.FullName }))
        {
            GameHost.BeginLocal(app, GameSettings.Read(content), new Random(1));
            // What it knows is of the game before.
            znGlobalObject.getInstance();
            Showcase.Start();
            result = measure(app);
        }
        data.Delete(recursive: true);
        return result;
    }
}
