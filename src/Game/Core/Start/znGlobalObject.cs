namespace Wardens.Game;

/// <summary>The root of the running game: it outlives all scenes, starts the managers, changes scenes and sets the pace.</summary>
public sealed partial class znGlobalObject : Component
{
    const float QuitDelay = 1, MoveDelay = 5;

    static znGlobalObject? _instance;
    static bool _isQuit;

    Job _coForceMove;

    /// <summary>The current scene; null once it is destroyed.</summary>
    public static znSceneBase? curScene
    {
        get => field ? field : null;
        private set;
    }

    /// <summary>Multiplies every time scale.</summary>
    public static float gameSpeed { get; set; }

    /// <summary>The last time scale above 0.</summary>
    public static float prevTimeScale { get; private set; }

    /// <summary>The server time, in ticks, at which the game went into the background; 0 while it is in front.</summary>
    public static long pauseTicks { get; set; }

    /// <summary>True while a message is open that the player has to answer. Other messages are dropped meanwhile.</summary>
    public static bool isImmutabilityMessageBox { get; set; }

    /// <summary>Whether the last battle was lost.</summary>
    public static bool isBattleFail { get; private set; }

    public static znGlobalObject getInstance() => _instance ? _instance : _instance = new Node("GlobalObject").Add<znGlobalObject>();

    public static void SetScene(znSceneBase scene)
    {
        getInstance();
        curScene = scene;
    }

    /// <summary>Replaces the scene at the end of the frame. On the way to the login, requests for any other scene are ignored.</summary>
    public static void LoadScene(string name)
    {
        if (!isLoadComplete && name != "LoginScene") return;
        if (curScene) curScene.Clear();
        TimeSleep(1);
        pauseTicks = 0;
        App.Current.LoadScene(name);
    }

    /// <summary>Sets how fast the game runs; 0 holds it.</summary>
    public static void TimeSleep(float scale)
    {
        if (scale > 0) prevTimeScale = scale;
        App.Current.Clock.Scale = gameSpeed * scale;
    }

    /// <summary>Sets the speed of a battle: 1.2, or with X2 the given value (2 when that is 0).</summary>
    public static void SetGameSpeed(bool X2, float value) => TimeSleep(!X2 ? 1.2f : value > 0 ? value : 2);

    public static long GenerateID64() => DataHost.Now.Random.NextInt64(long.MinValue, long.MaxValue);

    /// <summary>A random id, never 0.</summary>
    /// <param name="isUsed">Tells whether an id is already taken; then another one is drawn.</param>
    public static long GenerateID32(Func<ulong, bool>? isUsed = null)
    {
        while (true)
        {
            var id = DataHost.Now.Random.NextInt64(1, 1L << 32);
            if (isUsed?.Invoke((ulong)id) != true) return id;
        }
    }

    public static void SaveBattleFail(bool isResult) => znSecurePrefs.Set(nameof(isBattleFail), isBattleFail = isResult);

    public static void LoadBattleFail() => isBattleFail = znSecurePrefs.Get(nameof(isBattleFail), false);

    public static void Quit() => App.Current.Quit();

    /// <summary>Back to the login when the player was away for long.</summary>
    public void CheckPauseReboot()
    {
        if (pauseTicks <= 0) return;
        var since = new DateTime(pauseTicks);
        pauseTicks = 0;
        // The game's clock stood still meanwhile: it runs again after a frame, and the server then sets it.
        znCoroutineRunner.SetCoroutineFrameCount(1, () => znVirtualServerManager.instance.Refresh(() =>
        {
            // Without game data there is no limit yet.
            var limit = otherData.pauseRebootTime;
            if (limit <= 0 || (znGameUtil.GetServerTime() - since).TotalMinutes < limit || _coForceMove.Running) return;
            isImmutabilityMessageBox = false;
            znSceneLoader.LoadLoginScene();
        }));
    }

    /// <summary>Prepares for a message that the player has to answer: in a battle, all fighters stop and the tutorial ends.</summary>
    public static void InitImmutabilityMessageBox()
    {
        isImmutabilityMessageBox = false;
        if (curScene is not znBattleSceneBase battle) return;
        znCharacterManager.Instance.AllStop(true);
        battle.BattleStop(true);
        znTutorialManager.Instance.current?.Node.Destroy();
    }

    /// <summary>Goes to the login or quits the game after some seconds, unless the player answers the message first.</summary>
    public void SetForceMove(bool isQuit)
    {
        pauseTicks = 0;
        isImmutabilityMessageBox = true;
        if (_isQuit) return;
        ForceMoveClear(false);
        if (!curScene) isQuit = true;
        else if (!isQuit && curScene is znLoginScene) return;
        _isQuit = isQuit;
        _coForceMove = Run(ForceMove(curScene ? MoveDelay : QuitDelay, isQuit));
    }

    /// <summary>Cancels <see cref="SetForceMove"/>. With isCheckQuit, a quit that is under way goes on.</summary>
    public void ForceMoveClear(bool isCheckQuit)
    {
        if (!isCheckQuit || !_isQuit) _coForceMove.Stop();
    }

    protected override void Created()
    {
        _instance = this;
        (curScene, _isQuit, isImmutabilityMessageBox, isLoadComplete, isInitRealtimeDb, pauseTicks) = (null, false, false, false, false, 0);
        (gameSpeed, prevTimeScale) = (1, 1);
        Node.Persist();
        App.Current.Paused += OnApplicationPause;
    }

    protected override void Destroyed() => App.Current.Paused -= OnApplicationPause;

    protected override void Update()
    {
        Ui.Update();
        znSoundManager.Instance.UpdateSound();
        znFBManager.Instance.Updata(App.Current.Clock.RealDelta);
    }

    protected override void LateUpdate() => znLocalServer.Instance.Update(App.Current.Clock.RealDelta);

    static IEnumerator<Wait> ForceMove(float delay, bool isQuit)
    {
        yield return Wait.RealSeconds(delay);
        if (isQuit) Quit();
        else
        {
            isImmutabilityMessageBox = false;
            znSceneLoader.LoadLoginScene();
        }
    }

    void OnApplicationPause(bool pause)
    {
        if (!pause)
        {
            znLocalNotification.Clear();
            CheckPauseReboot();
            return;
        }
        if (curScene && curScene.CanPause)
        {
            if (pauseTicks < 1) pauseTicks = znGameUtil.GetServerTime().Ticks;
            if (HoldBattle()) znLocalNotification.Register();
        }
        znLocalServer.Instance.Save();
    }

    /// <summary>Pauses the battle when the game goes into the background. False when it cannot be paused, for example because it is already decided.</summary>
    static bool HoldBattle() => curScene is not znBattleScene
        || znUIBattle.CanPause && !Ui.IsPopupShow() && !Ui.IsMessageBox() && !Ui.IsFade() && Ui.CreatePopup("UIBattlePausePopup");
}
