namespace Wardens.Game;

/// <summary>Holds the databases of the chosen game server, and watches whether the player may stay.</summary>
public sealed class znFBManager : znSingleton<znFBManager>
{
    const double CHECK_ALIVE_TIME = 3, CHECK_ADMIN_REWARD_TIME = 300;

    readonly List<Action> _retries = [];
    double connectCheckAcctime, updateAdminRewardAccTime;

    public znLoginDB login { get; } = new();
    public znGameDB game { get; } = new();
    public znCommunityDB community { get; } = new();
    public znRankingDB ranking { get; } = new();

    /// <summary>True once this player plays in another game too. This one saves nothing any more.</summary>
    public bool duplicateLogin { get; set; }

    /// <summary>Number of answers that have yet to come.</summary>
    internal int PendingAnswers { get; set; }

    /// <summary>Opens the login database that the list of servers names; without one there is no way on.</summary>
    public void Init()
    {
        (connectCheckAcctime, updateAdminRewardAccTime) = (CHECK_ALIVE_TIME, 0);
        if (znConnectInfo.GetVersion() is { FB_LOGIN_URL.Length: > 0 } version) login.Init(version.FB_LOGIN_URL);
        else Log.Error($"ServerConnect.json names no login database for {znConnectInfo.info.ConnectInfo}_{znRegionConfig.SERVER_TYPE}");
    }

    /// <summary>Opens the databases of an account.</summary>
    public void InitGameDB(znFBDBInfo info)
    {
        foreach (var (url, name) in ((string, string)[])[(info.URL_DB, "GameDB"), (info.URL_Community, "Community"), (info.URL_Ranking, "Ranking")])
            if (url.Length == 0)
            {
                znErrorLog.Print(false, 991001, $"{name} URL 비정상!");
                return;
            }
        game.Init(info.URL_DB);
        community.Init(info.URL_Community);
        ranking.Init(info.URL_Ranking);
        community.InitChatData();
        community.RefreshReward();
    }

    /// <summary>The server has told whether it is open.</summary>
    public bool IsLoginComplete() => login.connectInfo is not null;

    /// <summary>True when documents can be read and written.</summary>
    public bool IsComplete() => login.isComplete && game.isComplete;

    public bool CheckConnect() => login.state == znConnectState.Enable;

    /// <summary>Finishes at once if this version may play. If it is too old, the player is told, and the task never finishes.</summary>
    public IEnumerator<Wait> C_CheckAppVersion()
    {
        if (login.isVersionSame) yield break;
        Ui.ImmutabilityMessageBoxGameText("GT_Client_Update_Necessary", znGlobalObject.Quit, isQuit: true);
        yield return Wait.Until(() => false);
    }

    /// <summary>Called in every frame. Checks begin once the account is known and the server has told whether it is open.</summary>
    public void Updata(double seconds)
    {
        if (!IsLoginComplete() || !znAccountManager.Instance.loaded) return;
        connectCheckAcctime += seconds;
        if (connectCheckAcctime >= CHECK_ALIVE_TIME)
        {
            connectCheckAcctime = 0;
            UpdateCheckConnect();
            znAccountManager.Instance.CheckBlock(znBlockType.Connect);
        }
        updateAdminRewardAccTime += seconds;
        if (updateAdminRewardAccTime < CHECK_ADMIN_REWARD_TIME || !community.isComplete) return;
        updateAdminRewardAccTime = 0;
        community.GetReward(true);
        community.GetReward(false);
    }

    public void UpdateCheckConnect()
    {
        if (!CheckConnect() && !znAccountManager.Instance.isAdmin || !login.isVersionSame) DisableConnectProcess();
    }

    /// <summary>Leads back to the login, and tells the reason there.</summary>
    public void DisableConnectProcess()
    {
        if (znGlobalObject.curScene is not znLoginScene gate)
        {
            znSceneLoader.LoadLoginScene();
            return;
        }
        // After the message the player has to sign in again, which checks the server again.
        gate.StopEntering();
        znAccountManager.Instance.data = null;
        if (!login.isVersionSame) Ui.MessageBoxGameText("GT_Client_Version_Error", znGlobalObject.Quit);
        else if (login.state == znConnectState.Maintenance) Ui.CreatePopup("UIMaintenencePopup");
        else Ui.MessageBoxGameText("GT_Server_Connect_Error", () => { }, znGlobalObject.Quit);
    }

    public void Clear()
    {
        login.Clear();
        game.Clear();
        community.Clear();
        ranking.Clear();
    }

    /// <summary>Tells the player that there is no answer, and repeats the request when he confirms.</summary>
    internal void AskToRetry(Action ask)
    {
        _retries.Add(ask);
        // Shown anew each time: another box may have taken the place of the first.
        Ui.MessageBoxGameText("GT_Network_Connect_Error", () =>
        {
            var all = _retries.ToList();
            _retries.Clear();
            all.ForEach(again => again());
        });
    }
}
