namespace Wardens.Game;

/// <summary>Reads content as a running game does. Each fault is a line of the log.</summary>
public static class ContentTrial
{
    /// <summary>Letters are never smaller.</summary>
    const float LeastFont = 14;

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
        {
            if (!file.Place.StartsWith("layouts/", StringComparison.Ordinal) || file.Address == "theme" || app.Assets.Now<Node>(file.Address) is not { } template) continue;
            var made = template.Clone(shelf);
            foreach (var text in made.GetAll<Text>())
                if (SmallestFont(text, made) is < LeastFont - 0.01f and var font)
                    Log.Warning($"{file.Place}: {text.Node.Path} is written or shrunk to {font:0.#}, and {LeastFont} is the least");
            made.Destroy();
        }
        shelf.Destroy();
    }

    /// <summary>The height of the letters of a text when it has shrunk as far as it may, in the layout that it stands in.</summary>
    static float SmallestFont(Text text, Node layout)
    {
        var font = text.MinFont > 0 ? Math.Min(text.MinFont, text.Font) : text.Font;
        // A box grows as it enters.
        for (var above = text.Node; above && above != layout.Parent; above = above.Parent!)
            if (above.Get<Entrance>() is null) font *= above.Scale.Y;
        return font;
    }
}
