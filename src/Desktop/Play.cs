using System.Diagnostics;

namespace Wardens.Desktop;

/// <summary>Opens the window and starts the first scene.</summary>
static class Play
{
    /// <param name="measures">Ends with the first picture and says how many milliseconds it took from the start of the process.</param>
    public static int Run(string scene = "LogoScene", bool measures = false)
    {
        using var app = Setup.NewGame(Setup.PlayerFolder);
        if (app is null) return 1;
        app.Sounds?.OpenDevice();
        app.LoadScene(scene);
        using var window = new GameWindow(app, "Wardens");
        if (measures)
            window.Shown += () =>
            {
                Console.WriteLine((DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds.ToString("0"));
                app.Quit();
            };
        window.Run();
        return 0;
    }
}
