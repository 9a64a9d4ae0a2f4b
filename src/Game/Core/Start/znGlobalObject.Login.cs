/*
 * Carries a signed-in player from the loaded save to the lobby as one ordered list of steps, which
 * C_LoginReq hands to RunSteps. A step made with Call counts as done once its action returns, so
 * the login does not wait there for a request's answer; steps made with Until hold back everything
 * after them until their condition is true. InfoRequests is spread into LoginRequests while the
 * static fields are initialized in textual order, so it must stay declared above it. Its entries
 * are method groups because each step's log name comes from the method's declaring type.
 */
using static Wardens.Game.StartStep;

namespace Wardens.Game;

public sealed partial class znGlobalObject
{
    /// <summary>Seconds to wait for the contents server before the login goes on without it.</summary>
    const double ContentsServerTimeout = 10;

    /// <summary>
    /// The RealNow value at which the "contents server" step stops waiting. The step's action sets
    /// it before the condition is first checked, and sets it anew on a retry. Starting at 200, it
    /// becomes 210: a connection at 204 ends the wait then, otherwise the step succeeds at 210
    /// without one. The timeout has to stay well below StepLimit, or RunStep would ask the player
    /// to try again first.
    /// </summary>
    static double _callLimit;

    /// <summary>The requests that fetch everything the server knows about the player.</summary>
    public static readonly Action[] InfoRequests =
    [
        znAccountBuffInfosPacket2.Request, znItemInfosPacket.Request, znRuneInfosPacket.Request, znSkillInfosPacket.Request,
        znSpecialWeaponInfosPacket.Request, znCostumeInfosPacket.Request, znLeaderInfosPacket.Request, znWorldMapClearInfosPacket.Request,
        znPostInfosPacket.Request, znContentsInfoPacket.Request, znSubQuestInfosPacket.Request, znTrialInfoPacket.Request,
        znRequestBoardInfosPacket.Request, znQuestInfosPacket.Request, znInventoryInfosPacket.Request, znShopInfosPacket.Request,
        znShopPersonalInfosPacket.Request, znDeckInfosPacket.Request, znGuideQuestInfoPacket2.Request, znRelationInfosPacket.Request,
        znArtifactInfosPacket.Request, znCommonPassInfosPacket.Request, znRelayShopInfosPacket.Request, znBattlePassInfoPacket.Request,
        znPortraitInfosPacket.Request, znTutoDoneInfosPacket.Request, znEventInfoCheckDataPacket.Request, znAttendPassInfosPacket.Request,
        znGachaPickUpInfosPacket.Request, znStoryInfosPacket.Request, znExChangeInfosPacket.Request, znIllustInfosPacket.Request,
        znIllustBookInfosPacket.Request, znVIPInfosPacket.Request, znVIPInfosPacket2.Request, znRankingInfosPacket.Request,
    ];

    /// <summary>What is asked once the player has signed in, one after the other; the last answer opens the lobby.</summary>
    static readonly StartStep[] LoginRequests =
    [
        Call("znGameDB", () => znFBManager.Instance.game.SaveDeviceInfo()),
        Until("documents", () => znLocalServer.Instance.Load(), () => znLocalServer.Instance.posComplete, isConnecting: true),
        Call("znVirtualServerManager", () => znVirtualServerManager.instance.Initialize()),
        .. InfoRequests.Select(request => Call(request.Method.DeclaringType!.Name, request)),
        Until("contents server", () => _callLimit = App.Current.Clock.RealNow + ContentsServerTimeout, () => znVirtualServerManager.instance.GUILD_SERVER_CONNECT
            || App.Current.Clock.RealNow >= _callLimit),
        Until("contests", () => znRankingManager.Instance.LoginRankingDataInfos(), () => znRankingManager.Instance.isBastionMasterDataLoginCheck),
        Call(nameof(znWPGetTimerInfosPacket2), () => znWPGetTimerInfosPacket2.Request(true)),
        Call(nameof(znLoginPacket), znLoginPacket.Request),
        Call("znRankingManager", () => znRankingManager.Instance.Init()),
        Call("znInAppPurchaseManager", () => znInAppPurchaseManager.Instance.Open()),
        Call("znAnalyticsManager", () => znAnalyticsManager.Instance.SetStartAnalyticsData()),
    ];

    /// <summary>Loads the player's save, then fetches his state from the servers.</summary>
    public IEnumerator<Wait> C_LoginReq() => RunSteps(LoginRequests);
}
