namespace Wardens.Game;

/// <summary>Reads content as a running game does. Each fault is a line of the log.</summary>
public static class ContentDryRun
{
    /// <summary>The smallest font size that a text may have, or shrink to.</summary>
    const float LeastFont = 14;

    /// <summary>Checks every file, runs the start of the game and makes every screen. A game must have begun on the app.</summary>
    public static void Run(App app)
    {
        app.Assets.Check();
        app.LoadScene("LogoScene");
        app.Step();
        // A step of the start that fails opens a message box.
        app.Run(() => znGlobalObject.isLoadComplete || Ui.IsMessageBox(), limit: 100);
        if (znGlobalObject.isLoadComplete) CheckLayouts(app);
    }

    /// <summary>Makes every layout, which logs children that are missing, and logs texts that are too small.</summary>
    public static void CheckLayouts(App app)
    {
        var shelf = new Node("shelf") { Active = false };
        foreach (var file in app.Assets.All)
        {
            if (!file.Place.StartsWith("layouts/", StringComparison.Ordinal) || file.Address == "theme" || app.Assets.LoadNow<Node>(file.Address) is not { } template) continue;
            var made = template.Clone(shelf);
            foreach (var text in made.GetAll<Text>())
                if (SmallestFont(text, made) is < LeastFont - 0.01f and var font)
                    Log.Warning($"{file.Place}: {text.Node.Path} is written or shrunk to {font:0.#}, and {LeastFont} is the least");
            made.Destroy();
        }
        shelf.Destroy();
    }

    /// <summary>The font size of a text once it has shrunk as far as it may, scaled like the nodes around it.</summary>
    static float SmallestFont(Text text, Node layout)
    {
        var font = text.MinFont > 0 ? Math.Min(text.MinFont, text.Font) : text.Font;
        // An entrance scales its node only for a moment.
        for (var above = text.Node; above && above != layout.Parent; above = above.Parent!)
            if (above.Get<Entrance>() is null) font *= above.Scale.Y;
        return font;
    }
}
