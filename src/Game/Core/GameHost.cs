namespace Wardens.Game;

/// <summary>What the program hands to the game: services and settings. A new game begins here.</summary>
public static class GameHost
{
    static GameServices? _services;

    public static GameServices Services => _services ?? throw new InvalidOperationException("no game has begun");

    public static GameSettings Settings { get; private set; } = new();

    /// <summary>Counts the games of this process, so that the managers of earlier ones are forgotten.</summary>
    internal static int Number { get; private set; }

    static GameHost() => LayoutReader.Know(typeof(GameHost).Assembly);

    /// <summary>Begins a game on the current app, with managers of its own. Its first scene is the "LogoScene".</summary>
    public static void Begin(GameServices services, GameSettings settings)
    {
        (_services, Settings) = (services, settings);
        Number++;
        znGameText.Clear();
        // The first scene is there before its texts, and is written anew when they have come.
        Text.Translate = key => znGameText.GetText(key, znGameText.loadComplete && key.StartsWith("GT_", StringComparison.Ordinal));
        // During the start the log is enough: the box would begin it anew, and nobody would ever get in.
        znErrorLog.ShowBox = text =>
        {
            if (znGlobalObject.isLoadComplete) znUIManager.Instance.MessageBox(text, znSceneLoader.LoadLoginScene);
        };
        DataHost.ServerTime = () => znVirtualServerManager.instance.NOW;
        DataHost.Player = znGameInfo.Instance;
        DataHost.SetGraphStat = znGameUtil.SetGraphStat;
        DataHost.Toast = text => znGameMessageManager.Instance.SetText(text);
        App.Current.Quitting += znLocalServer.Instance.Save;
        App.Current.Quitting += () => znAnalyticsManager.Instance.EventDataGameExit();
        RulesHost.Screens = znUIManager.Instance;
        znUIManager.Instance.IsTutorial = () => znTutorialManager.Instance.isRun;
        RulesHost.SetImage = (atlas, name, image) => znAddressables.LoadImage(atlas, name, image);
        RulesHost.IsOnline = () => services.Device.Online;
        RulesHost.ReportGuideQuest = (type, subType, value) => znGuideQuestInfoPacket.Request(type, subType, "", value);
    }
}
