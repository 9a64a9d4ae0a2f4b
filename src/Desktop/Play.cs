namespace Wardens.Desktop;

/// <summary>Opens the window and starts the first scene.</summary>
static class Play
{
    const string Game = "LogoScene", Running = "another game runs for this player";

    /// <param name="until">Enters the game by itself up to this step, such as "lobby", prints how long that took, and ends.</param>
    /// <param name="isForMakers">Uses a save of its own, whose player has the rights of a developer.</param>
    public static int Run(string scene = Game, string? until = null, bool isForMakers = false)
    {
        using var app = Setup.NewApp(Setup.PlayerFolder + (isForMakers ? "Workshop" : ""));
        app.LoadScene(scene);
        using var window = new GameWindow(app, "Wardens");
        // The logo is there first; what the game itself needs opens behind it.
        window.Opened += () =>
        {
            app.Sounds?.OpenDevice();
            Begin(app, scene, isForMakers);
        };
        if (until is not null)
        {
            var watch = new Node("StartWatch").Add<StartWatch>();
            watch.Until = until;
            window.Shown += watch.Seen;
        }
        window.Run();
        return 0;
    }

    /// <summary>Opens the window with a layout, in the middle of a battle, or on the training ground, without playing up to it. The player's own game is left alone.</summary>
    public static int Look(string scene, string[] options)
    {
        using var place = Shot.ClaimFolder(out var data);
        using var app = Shot.Show(scene, options, data);
        if (app is null) return 1;
        using var window = new GameWindow(app, "Wardens");
        window.Opened += () => app.Sounds?.OpenDevice();
        window.Run();
        return 0;
    }

    /// <summary>Begins the game, or tells the player in his language why it cannot begin. His save is not touched then.</summary>
    static bool Begin(App app, string scene, bool isForMakers)
    {
        // Two games on one save would undo what the other has done. The gallery leaves it alone.
        var error = scene == Game && !app.Files.Claim() ? Running : null;
        // Another game may have ended just now and written the preferences anew, or their folder was missing.
        app.Preferences.Reload();
        error ??= Setup.Begin(app, isForMakers);
        if (error is null) return true;
        Log.Error(error);
        foreach (var root in app.Scene.Roots.ToArray()) root.Destroy();
        // The player's choice of a language can only be read with these settings.
        GameHost.Settings = GameSettings.Read(Setup.Content);
        var (language, region) = LocalDevice.Session;
        znRegionConfig.LanguageInit(language, region);
        Setup.LoadTexts(app, $"{znRegionConfig.LANGUAGE_TYPE}");
        Text.Translate = key => znGameText.GetText(key, key.Length > 0);
        if (error == Running) Ui.MessageBoxGameText("GT_Error_Running", znGlobalObject.Quit);
        else if (error == DatabaseFile.NewerVersion) Ui.MessageBoxGameText("GT_DB_Newer", znGlobalObject.Quit);
        else Ui.MessageBox(znGameText.GetText("GT_Start_Refused", Disk.Trouble ?? znGameText.GetText("GT_DB_Closed", error)), () =>
        {
            if (Begin(app, scene, isForMakers)) app.LoadScene(scene);
        }, znGlobalObject.Quit);
        return false;
    }
}
