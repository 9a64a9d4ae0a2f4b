using System.Diagnostics;

namespace Wardens.Desktop;

/// <summary>Opens the window and starts the first scene.</summary>
static class Play
{
    /// <param name="measures">Ends with the first picture and says how many milliseconds it took from the start of the process.</param>
    public static int Run(string scene = "LogoScene", bool measures = false)
    {
        using var app = Setup.NewGame(Setup.PlayerFolder, Refuse);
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

    /// <summary>Says in the player's language why there is no game. What is his was not touched.</summary>
    static void Refuse(App app, string error)
    {
        var (language, region) = LocalDevice.Session;
        var texts = znRegionConfig.ConvertToGameLanguage(language, region);
        Setup.LoadTexts(app, (app.Assets.Has($"GameStartText_{texts}") ? texts : znE_LANGUAGE_TYPE.ENG).ToString());
        Text.Translate = key => znGameText.GetText(key);
        znUIManager.Instance.MessageBox(error == DatabaseFile.NewerVersion ? znGameText.GetText("GT_DB_Newer") : error, znGlobalObject.Quit);
        using var window = new GameWindow(app, "Wardens");
        window.Run();
    }
}
