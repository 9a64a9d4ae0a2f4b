using static Wardens.Game.StartStep;

namespace Wardens.Game;

public sealed partial class znGlobalObject
{
    /// <summary>Seconds that a step may take before the player is asked. Some steps wait for two answers in turn, for 20 seconds each at most.</summary>
    const double StepLimit = 45;

    /// <summary>Finds the databases of the chosen game server; the login runs it again when the player chooses another.</summary>
    static readonly StartStep[] LoadProcess =
    [
        Call("znGlobalObject", () => isInitRealtimeDb = false),
        Until("login database", () => znFBManager.Instance.Init(), () => znFBManager.Instance.IsLoginComplete(), isConnecting: true),
        Task("version", () => znFBManager.Instance.C_CheckAppVersion(), isConnecting: true),
        Until("game databases", () => znLocalServer.Instance.LoadGateway(), () => znLocalServer.Instance.db_gateway.isLoaded, isConnecting: true),
        Call("znGlobalObject", () => isInitRealtimeDb = true),
    ];

    /// <summary>Everything that starts with the game, each step after those that it needs.</summary>
    static readonly StartStep[] GameInit =
    [
        Call("znRegionConfig", znRegionConfig.LanguageInit),
        Until("start texts", znGameText.LoadJsonStartText, () => znGameText.loadComplete),
        Call("shown texts", RefreshTexts),
        Call("znUIManager", () => Ui.Init()),
        Task("znAddressables", znAddressables.Init),
        Task("content server", () => znAddressables.FindContentServer(isRenewed: false), () => znAddressables.CDN.Length > 0),
        Task("list of servers", znAddressables.C_CheckLoadData, () => znConnectInfo.ConnectInfoLoadComplete, isConnecting: true),
        Until("server time", () => znVirtualServerManager.instance.InitTimeServer(), () => znVirtualServerManager.instance.INIT_TIME, isConnecting: true),
        .. LoadProcess,
        Call("znFindTargetTable", () => znFindTargetTable.Instance.Init()),
        Call("znProjectileManager", () => znProjectileManager.Instance.Init()),
        Call("znEffectManager", () => znEffectManager.Instance.Init()),
        Call("znAIDataRegistry", () => znAIDataRegistry.Instance.Init()),
        Call("znActionChartRegistry", () => znActionChartRegistry.Instance.Init()),
        Until("game texts", znGameText.LoadJsonText, () => znGameText.loadComplete),
        Task("event texts", () => znAddressables.C_CheckGameTextVersionAndLoadData(true)),
        Task("game data", znAddressables.C_CheckGameDataVersionAndLoadData, () => znAddressables.isGameDataLoad),
        Until("filter texts", znGameText.LoadJsonFilterText, () => znGameText.loadFilterComplete),
        Until("number units", znAddressables.LoadNumberUnit, () => znAddressables.isNumberTextLoad),
        Call("znSoundManager", () => znSoundManager.Instance.Init()),
        Call("znFrameManager", znFrameManager.Init),
        Call("znDamageDisplayManager", znDamageDisplayManager.Init),
        Call("znUICharacterRenderManager", () => znUICharacterRenderManager.Instance.Init()),
        Call("znGameMessageManager", () => znGameMessageManager.Instance.Init()),
        Call("znSpeechBubbleManager", () => znSpeechBubbleManager.Instance.Init()),
        Call("znGameTipTable", () => znGameTipTable.Instance.Init()),
        Call("znLocalNotification", znLocalNotification.Clear),
        Call("znGameInfo", () => Player.Init()),
        Call("znAccountManager", () => znAccountManager.Instance.Init()),
        Call("last battle", LoadBattleFail),
        Call("troubles", () => ShowInTurn(new(Troubles()))),
    ];

    Job _start;

    /// <summary>True once the start is complete.</summary>
    public static bool isLoadComplete { get; internal set; }

    /// <summary>Progress of the current steps, from 0 to 1.</summary>
    public static float startRate { get; private set; }

    /// <summary>True once the databases of the game server are available.</summary>
    public static bool isInitRealtimeDb { get; private set; }

    /// <summary>Starts the managers; each return to the login does it again.</summary>
    public void Init()
    {
        _start.Stop();
        _start = Run(C_GameInit());
    }

    public IEnumerator<Wait> C_LoadProcess() => RunSteps(LoadProcess);

    /// <summary>What the player is told before he goes on: that his save or settings were damaged, or that a font is missing.</summary>
    static IEnumerable<string> Troubles()
    {
        if (GameHost.Services.File is { SetAsidePath: { } kept } file) yield return znGameText.GetText(file.Recovered ? "GT_DB_SetAside" : "GT_DB_Lost", Path.GetFileName(kept));
        else if (GameHost.Services.File is { Recovered: true }) yield return znGameText.GetText("GT_DB_Missing");
        if (App.Current.Preferences.WereDamaged) yield return znGameText.GetText("GT_Settings_Lost");
        if (znRegionConfig.isFontMissing) yield return znGameText.GetText("GT_Font_Missing");
    }

    /// <summary>Shows one text after the other.</summary>
    static void ShowInTurn(Queue<string> texts)
    {
        if (texts.TryDequeue(out var text)) Ui.MessageBox(text, () => ShowInTurn(texts));
    }

    /// <summary>Refreshes every text on the screen in the language that has been loaded.</summary>
    static void RefreshTexts()
    {
        foreach (var root in App.Current.Scene.Roots)
            foreach (var text in root.GetAll<Text>()) text.Refresh();
    }

    IEnumerator<Wait> C_GameInit()
    {
        yield return Wait.For(RunSteps(GameInit));
        isLoadComplete = true;
        znAddressables.LoadAhead();
    }

    IEnumerator<Wait> RunSteps(StartStep[] steps)
    {
        foreach (var (index, step) in steps.Index())
        {
            startRate = index / (float)steps.Length;
            yield return Wait.For(RunStep(step));
        }
    }

    /// <summary>Runs a step until it succeeds. After each failure the player may try again or quit.</summary>
    IEnumerator<Wait> RunStep(StartStep step)
    {
        var (clock, screens) = (App.Current.Clock, Ui);
        while (true)
        {
            var job = default(Job);
            try
            {
                if (step.IsConnecting) screens.SetFloatingMessage("GT_Connecting");
                var spent = 0d;
                job = Run(step.Run());
                yield return Wait.Until(() =>
                {
                    // The time that the player takes to answer does not count, nor does the time that the machine sleeps.
                    spent = screens.IsMessageBox() ? 0 : spent + clock.SmoothDelta;
                    return !job.Running || spent >= StepLimit;
                });
                if (!job.Running && step.Done()) yield break;
            }
            finally
            {
                // Also runs when the login is stopped in the middle of a step.
                job.Stop();
                if (step.IsConnecting) screens.SetFloatingMessage("");
            }

            yield return Wait.Until(() => !screens.IsMessageBox());
            Log.Error($"The start does not get past this step: {step.Name}");
            var isAgain = false;
            var text = Disk.Trouble is { } trouble ? znGameText.GetText("GT_Start_Refused", trouble) : znGameText.GetText("GT_Start_Failed");
            screens.MessageBox(text, () => isAgain = true, Quit);
            yield return Wait.Until(() => isAgain);
            // The step may have failed because files of the content server are damaged.
            yield return Wait.For(znAddressables.FindContentServer(isRenewed: true));
        }
    }
}
