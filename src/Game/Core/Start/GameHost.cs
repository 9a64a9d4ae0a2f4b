namespace Wardens.Game;

/// <summary>What the program hands to the game: services and settings. A new game begins here.</summary>
public static class GameHost
{
    static GameServices? _services;

    public static GameServices Services => _services ?? throw new InvalidOperationException("no game has begun");

    public static GameSettings Settings { get; set; } = new();

    /// <summary>Counts the games of this process, so that the managers of earlier ones are forgotten.</summary>
    internal static int GameNumber { get; private set; }

    static GameHost()
    {
        LayoutReader.RegisterComponents(typeof(GameHost).Assembly);
        BuffKinds.Join();
    }

    /// <summary>The version of the program.</summary>
    public static string Version { get; } = typeof(GameHost).Assembly.GetName().Version!.ToString(3);

    /// <summary>Begins a game whose servers all run on this machine, as players, tests and benchmarks do. Its services end with the app.</summary>
    /// <param name="dice">As for <see cref="Begin"/>.</param>
    /// <param name="showReminder">Shows a note on the desktop.</param>
    /// <returns>Why the player's data cannot be opened; null once the game has begun.</returns>
    public static string? BeginLocal(App app, GameSettings settings, Random? dice = null, Action<Reminder>? showReminder = null)
    {
        var setup = new LocalSetup(app.Files.PathOf(Disk.SaveFile), Version)
        {
            Seed = znLoginDB.Seed(Version), Coupons = settings.Coupons, AnalyticsFile = settings.AnalyticsFile, ShowReminder = showReminder,
            Products = settings.Products, TestMoney = settings.TestMoney, AskToBuy = znInAppPurchaseManager.AskToBuy,
            ShowCard = seen => Ui.ShowAdCard(seen),
        };
        var services = GameServices.Local(setup, new ServiceContext(app.Deliveries, app.Time, Log.Warning));
        if (services.Value is null) return services.Error;
        Begin(services.Value, settings, dice);
        // Subscribed after the game, which still has to save when the app quits.
        app.Quitting += services.Value.Dispose;
        return null;
    }

    /// <summary>Begins a game on the current app, with managers of its own. Its first scene is the "LogoScene".</summary>
    /// <param name="dice">The random source of the rules; a test passes one with a fixed seed.</param>
    public static void Begin(GameServices services, GameSettings settings, Random? dice = null)
    {
        (_services, Settings) = (services, settings);
        GameNumber++;
        znGameText.Clear();
        znGameUtil.ClearGraphStat();
        // The first scene opens before its texts are loaded, so until then a missing key is not logged.
        Text.Translate = key => znGameText.GetText(key, znGameText.loadComplete && key.StartsWith("GT_", StringComparison.Ordinal));
        // During the start, errors are only logged: closing the box would restart the login, and the player would never get in.
        znErrorLog.ShowBox = text =>
        {
            if (znGlobalObject.isLoadComplete) Ui.MessageBox(text, znSceneLoader.LoadLoginScene);
        };
        DataHost.Now = new()
        {
            ServerTime = () => znVirtualServerManager.instance.NOW, Player = Player, SetGraphStat = znGameUtil.SetGraphStat,
            Toast = text => znGameMessageManager.Instance.SetText(text), Random = dice ?? new(),
        };
        RulesHost.Now = new()
        {
            Screens = Ui, IsOnline = () => services.Device.Online,
            SetImage = (atlas, name, image) => znAddressables.LoadImage(atlas, name, image),
            GetFindType = name => znFindTargetTable.Instance.GetData(name)?.type ?? znFindType.Self,
            ReportGuideQuest = (type, subType, value) => znGuideQuestInfoPacket.Request(type, subType, "", value),
        };
        App.Current.MayClose = znLocalServer.Instance.MayClose;
        App.Current.Quitting += znLocalServer.Instance.Save;
        App.Current.Quitting += znLocalNotification.Register;
        App.Current.Quitting += () => znAnalyticsManager.Instance.EventDataGameExit();
        Ui.IsTutorial = () => znTutorialManager.Instance.isRun;
    }
}
