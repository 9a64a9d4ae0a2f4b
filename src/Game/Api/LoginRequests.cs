namespace Wardens.Game;

/// <summary>Enters the game: the last request of the login, whose answer opens the lobby, or the first battle.</summary>
public sealed class znLoginPacket() : znWebPacket<znLoginPacket.ResponseData>("/login", server => server.LoginReq)
{
    public class ResponseData : znwResponse
    {
        public znGoodsInfo goodsInfo = new();
        public znCharacterInfoParam pcInfo = new();
        public znStatLevelInfo statLevel = new();
        public List<int> bastionOpenList = [];
        public znCollectedRewardInfo collectRewardInfo = new();
        public List<znRewardInfoParam> offlineReward = [];
        public znAccountProfileLeaderListWrapper profileLeaders = new();
        public znThreeDayPassWrapper threeDayPass = new();
        public bool isAttedance;
        public int attendance;

        /// <summary>The first battle is still to be fought.</summary>
        public bool isTutorial;

        public int portraitId, portraitFrameId;
        public string profileIntroduce = "";
        public bool isFirstLogin, isDungeonPlus, isRunePlus;
    }

    public static void Request() => new znLoginPacket().Send();

    public static void Response(ResponseData data)
    {
        (Player.goodsInfo, Player.statLevel, Player.threeDayPassInfo) = (data.goodsInfo, data.statLevel, data.threeDayPass);
        Player.pcInfo.SetData(data.pcInfo, data.pcInfo.uid, znAttributeType.Count, null);
        znDeckPowerReporter.SetDeckInfo(Player.pcInfo.level);
        Player.UpdateOpenBastionList(data.bastionOpenList, false);
        Player.collectedList.SetData(data.collectRewardInfo);
        znAttendanceState.SetData(data.isAttedance, data.attendance);
        (Player.portraitId, Player.portraitFrameId, Player.profileIntroduce) = (data.portraitId, data.portraitFrameId, data.profileIntroduce);
        Player.profileLeaders.HeadKey = data.profileLeaders.HeadKey;
        Player.profileLeaders.infoList.ReplaceWith(data.profileLeaders.infoList);
        (Player.isDungeonPlus, Player.isRunePlus) = (data.isDungeonPlus, data.isRunePlus);
        Player.InitSkipTimeline();
        if (data.isTutorial) BeginFirstNight();
        else znSceneLoader.LoadLobbyScene();
    }

    /// <summary>Starts the first battle, which a new player fights before he sees the lobby.</summary>
    static void BeginFirstNight()
    {
        Player.battleInfo.Clear();
        Player.battleInfo.SetData(otherData.battleStageKey, 0, 1, 0);
        if (Player.battleInfo.IsMissionStage) znBattleStartPacket.Request();
        else Log.Error($"battle tutorial key {otherData.battleStageKey} 비정상");
    }
}

/// <summary>Looks another player up. The contents server answers.</summary>
public sealed class znGetUserInfoPacket() : znWebPacket("/GetUserInfo")
{
    public class ResponseData : znwResponse
    {
        public UserInfoPacket? info;
        public ContentsErrorCode result;
    }

    public static void Request(string accountID)
    {
        Ui.ShowMiniLoading(true);
        znVirtualServerManager.instance.SendGetUserInfo(accountID, reply => Response(new() { info = reply.userInfo, result = reply.errorCode }));
    }

    public static void Response(ResponseData data)
    {
        Ui.ShowMiniLoading(false);
        // A player who no longer exists is no reason to leave the game.
        if (data is { result: ContentsErrorCode.SUCCESS, info: { } info }) Ui.CreatePopup("UIUserProfilePopup", info);
        else Ui.MessageBox(znGameText.GetText("GT_User_Unknown", data.result));
    }
}

/// <summary>Sends the player's current profile to the contents server, which shows it to others.</summary>
public sealed class znSyncUserDataPacket() : znWebPacket("/SyncUserData")
{
    public static void Request(znServerDeckType deckType, List<znRankingLeaderInfoParam> deckList) =>
        znVirtualServerManager.instance.SendSyncAccount((int)deckType, deckList);

    /// <summary>Sends the profile with its characters.</summary>
    public static void RequestProfile() => Request(znServerDeckType.Profile, znGameUtil.GetServerRequestDeckList(znServerDeckType.Profile));
}
