namespace Wardens.Desktop;

/// <summary>Opens the window and starts the first scene.</summary>
static class Play
{
    public static int Run()
    {
        using var app = Setup.NewApp(Setup.PlayerFolder);
        app.Sounds?.OpenDevice();
        app.LoadScene("TitleScene");
        using var window = new GameWindow(app, "Wardens");
        window.Run();
        return 0;
    }
}
