namespace Wardens.Game;

/// <summary>Reads content as a running game does. Each fault is a line of the log.</summary>
public static class ContentTrial
{
    /// <summary>Reads every file, what the start needs of it, and every screen. A game has begun on the app.</summary>
    public static void Run(App app)
    {
        app.Assets.Check();
        app.LoadScene("LogoScene");
        app.Step();
        // A step that leads nowhere says so, and asks the player.
        app.Run(() => znGlobalObject.isLoadComplete || Ui.IsMessageBox(), limit: 100);
        if (znGlobalObject.isLoadComplete) Screens(app);
    }

    /// <summary>Makes every layout, so that it names what its classes miss in it.</summary>
    public static void Screens(App app)
    {
        var shelf = new Node("shelf") { Active = false };
        foreach (var file in app.Assets.All)
            if (file.Place.StartsWith("layouts/", StringComparison.Ordinal) && file.Address != "theme") app.Assets.Now<Node>(file.Address)?.Clone(shelf).Destroy();
        shelf.Destroy();
    }
}
