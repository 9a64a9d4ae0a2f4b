using static Wardens.Game.StartStep;

namespace Wardens.Game;

public sealed partial class znGlobalObject
{
    /// <summary>How long a step may take before the player is asked. Some wait for two answers, one after the other, and go on without them after 20 seconds each.</summary>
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

    /// <summary>All that starts with the game, in the order in which it builds on one another.</summary>
    static readonly StartStep[] GameInit =
    [
        Call("znRegionConfig", znRegionConfig.LanguageInit),
        Until("start texts", znGameText.LoadJsonStartText, () => znGameText.loadComplete),
        Call("shown texts", RefreshTexts),
        Call("znUIManager", () => Ui.Init()),
        Task("znAddressables", znAddressables.Init),
        Task("content server", () => znAddressables.OpenServer(isRenewed: false), () => znAddressables.CDN.Length > 0),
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
        Call("troubles", () => Tell(new(Troubles()))),
    ];

    Job _start;

    /// <summary>The start has come to its end.</summary>
    public static bool isLoadComplete { get; internal set; }

    /// <summary>0 to 1 of the steps that are being taken.</summary>
    public static float startRate { get; private set; }

    /// <summary>The databases of the game server can be asked.</summary>
    public static bool isInitRealtimeDb { get; private set; }

    /// <summary>Starts the managers; each return to the login does it again.</summary>
    public void Init()
    {
        _start.Stop();
        _start = Run(C_GameInit());
    }

    public IEnumerator<Wait> C_LoadProcess() => RunSteps(LoadProcess);

    /// <summary>What the player must know before he goes on: what of his could not be read, and what the machine lacks.</summary>
    static IEnumerable<string> Troubles()
    {
        if (GameHost.Services.File is { SetAside: { } kept } file) yield return znGameText.GetText(file.Recovered ? "GT_DB_SetAside" : "GT_DB_Lost", Path.GetFileName(kept));
        else if (GameHost.Services.File is { Recovered: true }) yield return znGameText.GetText("GT_DB_Missing");
        if (App.Current.Preferences.WereDamaged) yield return znGameText.GetText("GT_Settings_Lost");
        if (znRegionConfig.isFontMissing) yield return znGameText.GetText("GT_Font_Missing");
    }

    /// <summary>Shows one text after the other.</summary>
    static void Tell(Queue<string> texts)
    {
        if (texts.TryDequeue(out var text)) Ui.MessageBox(text, () => Tell(texts));
    }

    /// <summary>Writes all that is shown in the language of the texts that have come.</summary>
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

    /// <summary>Takes a step, again if the player wants, until it has led somewhere.</summary>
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
                    // The player takes his time to answer, and the machine may sleep.
                    spent = screens.IsMessageBox() ? 0 : spent + clock.SmoothDelta;
                    return !job.Running || spent >= StepLimit;
                });
                if (!job.Running && step.Done()) yield break;
            }
            finally
            {
                // Also when somebody is shut out meanwhile.
                job.Stop();
                if (step.IsConnecting) screens.SetFloatingMessage("");
            }

            yield return Wait.Until(() => !screens.IsMessageBox());
            Log.Error($"The start does not get past this step: {step.Name}");
            var isAgain = false;
            var text = Disk.Trouble is { } trouble ? znGameText.GetText("GT_Start_Refused", trouble) : znGameText.GetText("GT_Start_Failed");
            screens.MessageBox(text, () => isAgain = true, Quit);
            yield return Wait.Until(() => isAgain);
            // What it reads may be damaged.
            yield return Wait.For(znAddressables.OpenServer(isRenewed: true));
        }
    }
}
