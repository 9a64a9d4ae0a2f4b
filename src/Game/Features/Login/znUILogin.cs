/*
 * Runs the title as a state that Update works out anew in each frame from the loading flags, the
 * policy and the account, so no button has to switch parts of the panel itself. Once loading is
 * complete the policy is asked for, and only then do the sign-in buttons appear. They all lead
 * through LoginRequest to znAccountManager.Login, which comes back either to StartLogin, where the
 * scene is asked to enter the game, or to a box with the error.
 */
namespace Wardens.Game;

/// <summary>The title. It shows how far the start has come, and lets the player in.</summary>
public sealed class znUILogin : znUIPanel
{
    /// <summary>Real seconds that a new player sees the title before he is asked anything.</summary>
    const double SecondsBeforePolicy = 1;

    /// <summary>
    /// Update picks from this by the number of the state, so the members of znAssetLoadState must
    /// count up from zero without gaps.
    /// </summary>
    static readonly string[] States = [.. Enum.GetNames<znAssetLoadState>().Select(state => $"GT_Addressable_{state}")];

    [Child] Node BtnStart, BtnGuest, BtnGoogle, BtnApple, LoginInfo, Loading, Corner;
    [Child] Bar Progress;
    [Child] Text LoadingState, Version;

    bool _isPolicyAgree, _isEvalLogin = true;
    double _policyDueAt;

    /// <summary>The scene plays the music of the title itself.</summary>
    public override string? Music => null;

    static znAccountManager Account => znAccountManager.Instance;

    static bool IsReady => znGlobalObject.isLoadComplete && znGlobalObject.isInitRealtimeDb && znGameText.loadComplete;

    static bool IsEntering => znGlobalObject.curScene is znLoginScene { isEntering: true };

    protected override void Created()
    {
        Version.Value = GameHost.Services.Device.Version;
        BtnGuest.Active = znHostedSignIn.Offers(znLoginType.Guest);
        BtnGoogle.Active = znHostedSignIn.Offers(znLoginType.Google);
        BtnApple.Active = znHostedSignIn.Offers(znLoginType.Apple);
    }

    protected override void Update()
    {
        var (isReady, isEntering) = (IsReady, IsEntering);
        // The due time is pushed ahead in each frame of loading, so the second starts to count
        // only when everything is ready.
        if (!isReady) _policyDueAt = App.Current.Clock.RealNow + SecondsBeforePolicy;
        else if (!_isPolicyAgree) AskPolicy();
        var isWaiting = isReady && _isPolicyAgree && !Account.isLogining && !isEntering;
        BtnStart.Active = isWaiting;
        LoginInfo.Active = isWaiting && Account.isFirstLogin;
        Corner.Active = isReady && !isEntering;
        Loading.Active = znGameText.loadComplete && (!isReady || isEntering);
        Progress.Value = znGlobalObject.startRate;
        // While a floating message is up the caption is emptied, so that two texts do not compete.
        if (Loading.Active) LoadingState.Key = Ui.IsFloatingMessage() ? "" : States[(int)znAddressables.state];
        // The way in takes a few long frames: a bar would stand still.
        Progress.Node.Active = !isReady;
        // An evaluation build signs in as a guest by itself. The flag falls before the request, or
        // a failed sign-in would be repeated in every frame.
        if (!isWaiting || !_isEvalLogin || !znConnectInfo.info.isEvaluation) return;
        _isEvalLogin = false;
        LoginRequest(znLoginType.Guest);
    }

    /// <summary>Signs in a known player, or a new one if there is only one provider. Otherwise the player chooses a provider.</summary>
    [Button("BtnStart")]
    void StartGame()
    {
        // With two or more providers a new player gets no sign-in from here; he has to press the
        // button of one.
        var ways = Enum.GetValues<znLoginType>().Where(znHostedSignIn.Offers).ToList();
        if (!Account.isFirstLogin) LoginRequest(Account.checkLoginType);
        else if (ways is [var only]) LoginRequest(only);
    }

    [Button("BtnGuest")]
    void Guest() => LoginRequest(znLoginType.Guest);

    [Button("BtnGoogle")]
    void Google() => LoginRequest(znLoginType.Google);

    [Button("BtnApple")]
    void Apple() => LoginRequest(znLoginType.Apple);

    [Button("BtnNotice")]
    void Notice() => Ui.CreatePopup("UINoticePanel");

    [Button("BtnSetting")]
    void Setting() => Ui.CreatePopup("UISettingPanel");

    void LoginRequest(znLoginType type)
    {
        Ui.SetFloatingMessage("GT_Connecting");
        Account.Login(type, StartLogin, error =>
        {
            Ui.SetFloatingMessage("");
            // Trouble with the disk is named before the error of the service. One answer leaves
            // the player at the title, the other quits.
            Ui.MessageBox(znGameText.GetText("GT_Login_Failed", Disk.Trouble ?? error), () => { }, znGlobalObject.Quit);
        });
    }

    void StartLogin()
    {
        Ui.SetFloatingMessage("");
        // The events are sent only if the title is still the current scene and it accepts the
        // request.
        if (znGlobalObject.curScene is not znLoginScene scene || !scene.LoginRequest()) return;
        znAnalyticsManager.Instance.EventDataSetRegister();
        znAnalyticsManager.Instance.EventDataSetLogin();
    }

    void AskPolicy()
    {
        // An open popup, the policy itself included, holds this back; otherwise each frame would
        // create another one. The stored consent is read again once it is closed.
        if (Ui.IsPopupShow()) return;
        _isPolicyAgree = znConnectInfo.info.isEvaluation || znUIPolicy.IsAgreed;
        if (!_isPolicyAgree && App.Current.Clock.RealNow >= _policyDueAt) Ui.CreatePopup("UIPolicy");
    }
}
