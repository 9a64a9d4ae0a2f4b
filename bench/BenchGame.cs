using Wardens.Engine;
using Wardens.Game;

namespace Wardens.Bench;

/// <summary>Begins a game in which something is measured.</summary>
static class BenchGame
{
    /// <summary>Measures with the engine alone, in a temporary folder.</summary>
    /// <param name="start">The date in UTC; by default it is now, in local time.</param>
    public static T Alone<T>(Func<App, T> measure, DateTimeOffset? start = null)
    {
        var data = Directory.CreateTempSubdirectory("wardens-");
        try
        {
            var setup = new AppSetup { Content = "content", Data = data.FullName };
            using var app = new App(start is { } date ? setup with { Start = date, Zone = TimeZoneInfo.Utc } : setup);
            return measure(app);
        }
        finally
        {
            data.Delete(recursive: true);
        }
    }

    /// <summary>Measures in a game whose player stands in the lobby. Nothing has been drawn yet.</summary>
    public static T Play<T>(Func<App, T> measure) => Alone(app =>
    {
        GameHost.BeginLocal(app, GameSettings.Read("content"), new Random(1));
        // Makes the global object anew, which clears the state of the game before.
        znGlobalObject.getInstance();
        Showcase.Start();
        return measure(app);
    });
}
