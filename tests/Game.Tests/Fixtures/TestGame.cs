using System.Text.Json;
using System.Text.Json.Nodes;
using Wardens.Services;

namespace Wardens.Game.Tests;

/// <summary>A whole game without a window, played as a player does: by pressing buttons and waiting.</summary>
sealed class TestGame : IDisposable
{
    readonly HostsBefore _before = new();
    readonly int _gold;

    /// <param name="folder">Where the player's files are kept.</param>
    /// <param name="server">The address of a content server; without one the game serves its own content.</param>
    /// <param name="days">How much later than other games this one is played.</param>
    /// <param name="isNew">The player has not agreed to the terms yet.</param>
    /// <param name="events">The file to which the analytics write.</param>
    /// <param name="gold">The gold that a new player has earned at the first lamp. Without it, he has lit no lamp yet.</param>
    public TestGame(string folder, string server = "", double days = 0, bool isNew = false, string? events = null, int gold = 0)
    {
        _gold = gold;
        Log.Forget();
        Log.Written += Hear;
        App = new App(new AppSetup { Content = Content, Data = folder, Start = new DateTimeOffset(2030, 1, 5, 20, 0, 0, TimeSpan.Zero).AddDays(days), Zone = TimeZoneInfo.Utc });
        var settings = GameSettings.Read(Content);
        GameHost.BeginLocal(App, settings with { ContentServer = server, AnalyticsFile = events ?? settings.AnalyticsFile }, new Random(1));
        Services = GameHost.Services;
        if (!isNew) znSecurePrefs.Set("Policy_Agree", true);
        App.LoadScene("LogoScene");
        App.Step();
    }

    /// <summary>The content folder of this checkout.</summary>
    public static string Content { get; } = Above(new DirectoryInfo(AppContext.BaseDirectory));

    public App App { get; }

    public GameServices Services { get; }

    /// <summary>All warnings and errors of the log.</summary>
    public List<string> Lines { get; } = [];

    /// <summary>What the message box says; empty while none is shown.</summary>
    public string Box => App.Scene.Find("UIMessageBox") is { } box ? box.Find("Text")!.Get<Text>()!.Value : "";

    /// <summary>The text of a visible node.</summary>
    public string TextOf(string path) => Shown(App, path)!.Get<Text>()!.Value;

    /// <summary>Waits until the game has started.</summary>
    public TestGame Started()
    {
        App.Run(() => znGlobalObject.isLoadComplete);
        return this;
    }

    /// <summary>Adds rows to the tables before the sign-in. They replace rows with the same key.</summary>
    public TestGame With(params (znDataInfoType Kind, object Row)[] rows)
    {
        var tables = JsonNode.Parse(GameDataBuilder.Build(Path.Combine(Content, "tables")))!;
        foreach (var (kind, row) in rows)
        {
            var (table, added) = ((JsonArray)tables["GameData"]![kind.ToString()]!, JsonSerializer.SerializeToNode(row)!);
            table.RemoveAll(known => $"{known!["Key"]}" == $"{added["Key"]}");
            table.Add(added);
        }
        Assert.True(znDataInfoManager.Instance.LoadData(tables.ToJsonString()));
        return this;
    }

    /// <summary>Ends all personal offers, which would open over the screen that a test looks at.</summary>
    public static void EndOffers() => Player.shopPersonalInfoList.ReplaceWith(
        All<znDataInfoShopPersonal>().Select(row => new znShopPersonalInfoParam { key = row._key, complete = true }));

    /// <summary>Signs the player in, with a new account the first time, and waits for the lobby.</summary>
    public TestGame SignedIn()
    {
        var isNew = PlayerGame.SignIn(App, "guest", Math.Min(_gold, 1));
        znGlobalObject.getInstance().Run(znGlobalObject.getInstance().C_LoginReq());
        Showcase.ToLobby();
        // Stops the personal offers. A test that wants to see them starts them again.
        znPersonalShopManager.Instance.Stop();
        if (isNew && _gold > 0) Give(znE_GOODS_TYPE.Gold, _gold);
        return this;
    }

    /// <summary>The same over the network, which takes real time: the game's clock runs slowly meanwhile.</summary>
    public TestGame SignedInSlowly(string account)
    {
        PlayerGame.SignIn(App, account, lamps: 0);
        znGlobalObject.getInstance().Run(znGlobalObject.getInstance().C_LoginReq());
        AwaitSlowly(() => App.Scene.Name == "LobbyScene");
        return this;
    }

    /// <summary>Waits for something that comes over the network.</summary>
    public void AwaitSlowly(Func<bool> until) => Assert.True(SpinWait.SpinUntil(() =>
    {
        App.Step(0.001);
        return until();
    }, TimeSpan.FromSeconds(20)));

    /// <summary>Enters the name that a new player is asked for in the lobby.</summary>
    public TestGame Named(string name = "Rowan")
    {
        App.Run(() => App.Scene.Find("BtnOK_Tutorial") is not null);
        Wait(0.5);
        App.Scene.Find("InputField")!.Get<TextField>()!.Value = name;
        Press("BtnOK_Tutorial");
        App.Run(() => !znTutorialManager.Instance.isRun);
        Wait(1);
        return this;
    }

    /// <summary>Waits until something is shown.</summary>
    public void Await(string path) => App.Run(() => Shown(App, path) is not null, 20);

    public void Wait(double seconds)
    {
        var end = App.Clock.RealNow + seconds;
        App.Run(() => App.Clock.RealNow >= end, seconds + 1);
    }

    /// <summary>Lets a minute pass in one frame. By then the game has noticed everything that has become due.</summary>
    public void WaitMinute()
    {
        App.Step(61);
        Wait(1);
    }

    /// <summary>Presses a button by its name: in its middle, or wherever the player happens to hit it.</summary>
    public void Press(string button, Vector2? at = null) => Press(App, button, at);

    public static void Press(App app, string button, Vector2? at = null)
    {
        // A player sees a button for at least one frame before he presses it.
        app.Step();
        app.Input.Move(at ?? Center(Shown(app, button)!));
        app.Input.Press();
        app.Step();
        app.Input.Release();
        app.Step();
        // What it opens is filled a frame later.
        app.Step();
    }

    /// <summary>Keeps a button pressed.</summary>
    public void Hold(string button, double seconds)
    {
        App.Input.Move(Center(Shown(App, button)!));
        App.Input.Press();
        Wait(seconds);
        App.Input.Release();
        App.Step();
    }

    /// <summary>Presses one of several switches side by side.</summary>
    public void Choose(string group, int index) => Press(group, Center(App.Scene.Find(group)!.Get<ToggleGroup>()!.Toggles[index].Node));

    /// <summary>Presses the back key.</summary>
    public void Back()
    {
        App.Input.PressKey(Microsoft.Xna.Framework.Input.Keys.Escape);
        App.Step();
        App.Input.ReleaseKey(Microsoft.Xna.Framework.Input.Keys.Escape);
        App.Step();
    }

    /// <summary>Adds an empty screen of a class to the content.</summary>
    public void Add<T>(string name) where T : znUIBase, new()
    {
        var node = new Node(name, new Node("templates") { Active = false });
        node.Add<Rect>();
        node.Add<T>();
        App.Assets.Put(name, node);
    }

    public void Dispose()
    {
        App.Dispose();
        Log.Written -= Hear;
        _before.Dispose();
    }

    /// <summary>The visible node with a name; "Bag/Name" is the Name in the Bag.</summary>
    static Node? Shown(App app, string path) =>
        path.Split('/', 2) is [var root, var rest] ? app.Scene.Find(root)?.Find(rest) is { ActiveInTree: true } part ? part : null : app.Scene.Find(path);

    static Vector2 Center(Node node) => Vector2.Transform(node.Rect!.Local.Center, node.Flat);

    void Hear(LogLine line)
    {
        if (line.Level != LogLevel.Info) Lines.Add(line.Text);
    }

    static string Above(DirectoryInfo folder) =>
        Directory.Exists(Path.Combine(folder.FullName, "content")) ? Path.Combine(folder.FullName, "content") : Above(folder.Parent!);
}
