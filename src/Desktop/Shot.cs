using System.Globalization;

namespace Wardens.Desktop;

/// <summary>Takes a picture of any layout, scene or figure without playing up to it.</summary>
static class Shot
{
    public static int Run(string name, string file, string[] options)
    {
        var size = Option(options, "--size", "1280x720").Split('x').Select(side => int.Parse(side, CultureInfo.InvariantCulture)).ToArray();
        var at = double.Parse(Option(options, "--at", "1"), CultureInfo.InvariantCulture);
        using var app = Setup.NewGame(Path.Combine(Path.GetTempPath(), "wardens-shot"));
        if (app is null) return 1;
        Setup.LoadTexts(app, Option(options, "--language", "ENG"));
        app.Screen.Resize(size[0], size[1]);
        if (app.Assets.Now<Node>(name) is not { } template) return 1;
        template.Clone();
        using var offscreen = new Offscreen();
        using var picture = offscreen.Picture(app, at);
        picture.Save(file);
        return 0;
    }

    static string Option(string[] options, string name, string fallback)
    {
        var at = Array.IndexOf(options, name);
        return at >= 0 && at + 1 < options.Length ? options[at + 1] : fallback;
    }
}
