using System.Globalization;

namespace Wardens.Desktop;

/// <summary>Takes a picture of any layout, scene or figure without playing up to it.</summary>
static class Shot
{
    /// <summary>The years that can be chosen. Seasons are counted only between them.</summary>
    const int FirstYear = 2000, LastYear = 2999;

    /// <summary>No picture can have longer sides.</summary>
    const int MostPixels = 16384;

    static readonly string[] Options = ["--size", "--at", "--press", "--play", "--lamp", "--stage", "--language", "--date"];

    public static int Run(string name, string file, string[] options)
    {
        if (!Directory.Exists(Path.GetDirectoryName(Path.GetFullPath(file)))) throw new WrongArgument($"there is no folder for '{file}'");
        if (name == "sounds")
        {
            SoundSheet.Write(SoundBook.Read(Path.Combine(Setup.Content, "sound")), file);
            return 0;
        }
        var at = Option(options, "--at", 1d);
        using var place = ClaimFolder(out var data);
        using var app = Show(name, options, data);
        if (app is null) return 1;
        var offscreen = new Offscreen();
        using var picture = offscreen.Picture(app, at);
        picture.Save(file);
        return 0;
    }

    /// <summary>Begins the game of a new player and shows him a layout, a figure, a place or a scene; none, with a line in the log, when that cannot be.</summary>
    internal static App? Show(string name, string[] options, string data)
    {
        if (options.Where((_, place) => place % 2 == 0).FirstOrDefault(option => !Options.Contains(option)) is { } unknown)
        {
            Log.Error($"There is no option '{unknown}', only {string.Join(", ", Options)}");
            return null;
        }
        if (options.Length % 2 > 0) throw new WrongArgument($"{options[^1]} says nothing");
        var size = Option(options, "--size", "1280x720").Split('x').Select(side => int.TryParse(side, CultureInfo.InvariantCulture, out var length) ? length : 0).ToArray();
        if (size is not [> 0 and <= MostPixels, > 0 and <= MostPixels])
            throw new WrongArgument($"--size is a width and a height, such as 1280x720, not '{Option(options, "--size", "")}'");
        DateTimeOffset? date = options.Contains("--date") ? Option(options, "--date", default(DateTimeOffset)) : null;
        if (date is { Year: < FirstYear or > LastYear }) throw new WrongArgument($"--date is a day of this age, not '{date:yyyy-MM-dd}'");
        var (lamp, stage) = (Option(options, "--lamp", 2), Option(options, "--stage", 0));
        if (Setup.NewGame(data, date) is not { } app) return null;
        var language = Option(options, "--language", "ENG");
        if (!app.Assets.Has($"GameStartText_{language}")) throw new WrongArgument($"there are no texts in '{language}'");
        Showcase.Lamp = lamp;
        // The title screen starts the game, which reads these choices of the player.
        znRegionConfig.SetLocalLanguage(language);
        znSecurePrefs.Set("Policy_Agree", true);
        Setup.LoadTexts(app, language);
        app.Screen.Resize(size[0], size[1]);
        var isShown = app.Assets.All.FirstOrDefault(shown => shown.Address == name).Place switch
        {
            { } asset when asset.StartsWith("art/figures/", StringComparison.Ordinal) => Stand(app, name, Option(options, "--play", "idle")),
            { } asset when asset.StartsWith("art/places/", StringComparison.Ordinal) => Populate(name),
            _ when stage != 0 => Showcase.ShowDungeon(stage, Showcase.Lamp),
            _ => name == "atlases" ? LayOut(app) : Showcase.Show(name),
        };
        if (!isShown) return null;
        // The title is complete only once the game has loaded.
        if (znGlobalObject.curScene is znLoginScene) app.Run(() => znGlobalObject.isLoadComplete);
        foreach (var button in Option(options, "--press", "").Split(',', StringSplitOptions.RemoveEmptyEntries))
            if (!Press(app, button)) return null;
        return app;
    }

    /// <summary>Finds a folder in which no other picture is being taken, for a new player: two games on one save would throw each other out. What was drawn
    /// there speeds up the next one.</summary>
    internal static FileStream ClaimFolder(out string data)
    {
        for (var number = 1; ; number++)
        {
            data = Directory.CreateDirectory(Path.Combine(Path.GetTempPath(), $"wardens-shot-{Environment.UserName}", $"{number}")).FullName;
            try
            {
                var place = new FileStream(Path.Combine(data, "taken"), FileMode.Create, FileAccess.Write, FileShare.None);
                foreach (var old in Directory.GetFiles(data, $"{Disk.SaveFile}*")) File.Delete(old);
                return place;
            }
            catch (IOException) when (number < 100)
            {
                // Another picture is being taken there.
            }
        }
    }

    /// <summary>A visible node by its name; "Box/BtnOk" is the BtnOk in that box.</summary>
    internal static Node? FindShown(App app, string name) =>
        (name.Split('/', 2) is [var box, var part] ? app.Scene.Find(box)?.Find(part) : app.Scene.Find(name)) is { ActiveInTree: true } node ? node : null;

    /// <summary>Presses a button half a second after the last one.</summary>
    static bool Press(App app, string button)
    {
        var from = app.Clock.RealNow;
        app.Run(() => app.Clock.RealNow > from + 0.5);
        if (FindShown(app, button)?.Rect is not { } rect)
        {
            Log.Error($"There is no '{button}' to press");
            return false;
        }
        app.Input.Move(rect.FromLocal(rect.Local.Center));
        app.Input.Press();
        app.Step();
        app.Input.Release();
        app.Step();
        return true;
    }

    /// <summary>Shows a figure alone, playing a motion.</summary>
    static bool Stand(App app, string address, string motion)
    {
        if (app.Assets.LoadNow<FigureData>(address) is not { } data) return false;
        if (!data.Clips.Has(motion))
        {
            Log.Error($"{address} has no motion '{motion}'; there are {string.Join(", ", data.Clips.Names)}");
            return false;
        }
        // Room for a jump above it and for what it swings.
        var height = data.Bounds.Size.Y * 1.6f;
        var camera = new Node("Camera") { Position = new Vector3(0, height * .4f, 0) };
        camera.Add<Camera>().Size = height / 2;
        var node = new Node(address);
        var figure = node.Add<Figure>();
        (figure.Data, figure.Shadow) = (data, new Color(20, 22, 43));
        node.Add<Animator>().Play(motion);
        return true;
    }

    /// <summary>Shows a place with some of the watch and some foes in it.</summary>
    static bool Populate(string place)
    {
        new Node("Camera").Add<Camera>();
        new Node("Place").Add<Place>().Address = place;
        ReadOnlySpan<(string Figure, int X, int Y)> people =
        [
            ("hero-rowan", -170, -170), ("warden-odda", -60, -130), ("warden-tansy", -330, -120), ("warden-orla", -420, -190),
            ("monster-marauder", 150, -140), ("monster-snuffler", 260, -190), ("monster-duskwing", 370, -120),
        ];
        foreach (var (figure, x, y) in people)
        {
            var node = new Node(figure) { Position = new Vector3(x, y, 0), Scale = new Vector3(x < 0 ? 0.5f : -0.5f, 0.5f, 1), DrawOrder = Place.Depth(y) };
            var shown = node.Add<Figure>();
            (shown.Data, shown.Shadow) = (App.Current.Assets.LoadNow<FigureData>(figure), new Color(20, 22, 43, 110));
            node.Add<Animator>().Play("idle");
        }
        return true;
    }

    /// <summary>Every picture of every atlas in the three sizes at which icons are used.</summary>
    static bool LayOut(App app)
    {
        const int width = 126, height = 72;
        var root = new Node("Atlases");
        root.Add<UiRoot>();
        var columns = (int)(app.Screen.Size.X / width);
        var place = 0;
        foreach (var picture in app.Assets.All.Where(asset => asset.Place.StartsWith("art/atlases/", StringComparison.Ordinal) && !asset.Path.Contains('@'))
            .OrderBy(asset => asset.Address, StringComparer.Ordinal))
        {
            var corner = new Vector2(place % columns * width + 8, app.Screen.Size.Y - (place++ / columns + 1) * height);
            foreach (var (size, x) in (ReadOnlySpan<(int, int)>)[(64, 0), (28, 68), (20, 98)])
            {
                var node = new Node(picture.Address, root);
                node.Add<Rect>().Size = new Vector2(size);
                node.WorldPosition = new Vector3(corner + new Vector2(x + size / 2, 36), 0);
                var image = node.Add<Image>();
                (image.Sprite, image.KeepShape) = (app.Assets.LoadNow<Sprite>(picture.Address), true);
            }
        }
        return true;
    }

    static T Option<T>(string[] options, string name, T usual) where T : IParsable<T>
    {
        var at = Array.IndexOf(options, name);
        return at < 0 ? usual : WrongArgument.Read<T>(options[at + 1], name);
    }
}

/// <summary>A command was given something that it cannot use; the message says what.</summary>
sealed class WrongArgument(string message) : Exception(message)
{
    public static T Read<T>(string word, string name) where T : IParsable<T> =>
        T.TryParse(word, CultureInfo.InvariantCulture, out var value) ? value : throw new WrongArgument($"{name} cannot be '{word}'");
}
