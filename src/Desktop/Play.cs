namespace Wardens.Desktop;

/// <summary>Opens the window and starts the first scene.</summary>
static class Play
{
    public static int Run()
    {
        using var app = Setup.NewGame(Setup.PlayerFolder);
        if (app is null) return 1;
        app.Sounds?.OpenDevice();
        app.LoadScene("LogoScene");
        using var window = new GameWindow(app, "Wardens");
        window.Run();
        return 0;
    }
}
