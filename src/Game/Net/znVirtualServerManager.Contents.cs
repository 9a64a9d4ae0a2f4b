using MessagePack;

namespace Wardens.Game;

public sealed partial class znVirtualServerManager
{
    /// <summary>How long the player waits for an answer.</summary>
    const float ReplyLimit = 20;

    /// <summary>The callbacks that wait for an answer, by the type of request. A second request of a type replaces the first.</summary>
    readonly Dictionary<PacketType, (Action<Packet> Answer, Action? Error, Job Limit)> _requests = [];

    /// <summary>What each packet of the server changes, whether it was asked for or not.</summary>
    static readonly Dictionary<PacketType, Action<Packet>> Handlers = new()
    {
        [PacketType.RANKING_SCORE_UPDATE] = On<PKResRankingScoreUpdate>(reply =>
        {
            Rankings.UpdateRankingContentsUserData(reply.rankingContestUserInfo, reply.rankingType);
            Rankings.InvalidateCache(znGameUtil.ConvertRankingType(reply.rankingType));
        }),
        [PacketType.RANKING_RANKER_LIST_GET] = On<PKResRankerListGet>(reply => Rankings.TotalRankingQuery(reply)),
        [PacketType.RANKING_CONTEST_ENTRANCE] = On<PKResRankingContestEntrance>(reply =>
        {
            Rankings.UpdateRankingContentsData(reply.rankingContestDataPacket, reply.rankingType);
            Rankings.UpdateRankingContentsUserData(reply.rankingContestUserPacket, reply.rankingType);
        }),
        [PacketType.RANKING_CONTEST_UPDATE] = On<PKResRankingContestUpdate>(push => Rankings.UpdateRankingContentsData(push.rankingContestDataPacket, push.rankingType),
            always: true),
        [PacketType.RANKING_CONTEST_USER_UPDATE] = On<PKResRankingContestUserUpdate>(push =>
        {
            Rankings.UpdateRankingContentsUserData(push.rankingContestUserPacket, push.rankingType);
            Rankings.ShowRewards();
        }),
        [PacketType.CASTLE_CONTEST_ENTRANCE] = On<PKResCastleContestEntrance>(reply =>
        {
            Rankings.UpdateBastionMasterContentsData(reply.castleContestDataPacket);
            Rankings.UpdateBastionMasterContentsUserData(reply.castleContestUserDataPacket);
            Rankings.CheckBastionMasterFrame();
        }),
        [PacketType.CASTLE_CONTEST_SUPPLY_LEVEL_UP] = On<PKResCastleSupplyLevelUp>(reply => Rankings.UpdateBastionMasterContentsData(reply.castleContestDataPacket)),
        [PacketType.CASTLE_CONTEST_UPDATE] = On<PKResCastleContestUpdate>(push =>
        {
            Rankings.UpdateBastionMasterContentsData(push.castleContestDataPacket);
            znBastionMasterRewardResult.RefreshState();
            Rankings.CheckBastionMasterFrame();
        }, always: true),
        [PacketType.CASTLE_CONTEST_USER_UPDATE] = On<PKResCastleContestUserUpdate>(push =>
        {
            Rankings.UpdateBastionMasterContentsUserData(push.rankingContestUserPacket);
            Rankings.ShowRewards();
        }, always: true),
    };

    IContentsConnection? _connection;

    static znRankingManager Rankings => znRankingManager.Instance;

    static znAccountManager Account => znAccountManager.Instance;

    /// <summary>The contents server can be asked.</summary>
    public bool GUILD_SERVER_CONNECT => _connection?.Connected == true;

    /// <summary>Connects the signed-in player with the contents server: the one that the list of servers names, or else the game's own.</summary>
    public void Initialize()
    {
        Disconnect();
        GameHost.Services.ContentsServer?.Open(Captains.Now);
        var info = znConnectInfo.GetServerInfo();
        _serverLogURL = info.Server_Log_URL;
        _connection = GameHost.Services.Contents(info.Server_Contents_IP, info.Content_port > 0 ? info.Content_port : ContentsHost.DefaultPort);
        _connection.Open(() => Packet.Frame(PacketType.LOGIN, WithSender(new PKReqLogin { gameID = Account.gameID })), Receive);
    }

    /// <summary>Asks what another player shows of himself.</summary>
    public void SendGetUserInfo(string accountID, Action<PKResGetUserInfo> answer) =>
        Ask(PacketType.USER_INFO, new PKReqGetUserInfo { targetUserUUID = accountID }, answer);

    /// <summary>Asks for a new name, which the player has at once when it is free.</summary>
    public void SendNickNameDuplicateCheck(string nickName, Action<PKResDuplicateNickName> answer) =>
        Ask(PacketType.NICK_NAME_DUPLICATE, new PKReqDuplicateNickName { requestNickName = nickName }, answer);

    /// <summary>Shows the player's profile and one of his decks to other players.</summary>
    public void SendSyncAccount(int deckType, List<znRankingLeaderInfoParam> deck)
    {
        _connection?.Send(Packet.Frame(PacketType.SYNC_ACCOUNT, WithSender(new PKReqSyncAccount
        {
            userInfo = new()
            {
                userUUID = Account.accountID, nick = Account.data?.nickName, gameID = Account.gameID, selfIntroduce = Player.profileIntroduce,
                portraitID = Player.portraitId, portraitFrameID = Player.portraitFrameId, accountLevel = Player.pcInfo.level,
                deckDic = new()
                {
                    [deckType] = [.. from leader in deck where leader.key != 0
                        select new DeckCharacterPacket { key = leader.key, level = leader.level, reinforce = leader.reinforce }],
                },
            },
        })));
    }

    /// <summary>Hands a score in for a ranking of the server.</summary>
    public void SendRankingScoreUpdate(int rankingType, double score, Action<PKResRankingScoreUpdate>? answer, Action? error = null) =>
        Ask(PacketType.RANKING_SCORE_UPDATE, new znRankingScoreRequest { rankingType = rankingType, score = score }, answer, error);

    public void SendGetRankerList(int rankingType, Action<PKResRankerListGet>? answer) =>
        Ask(PacketType.RANKING_RANKER_LIST_GET, new znRankingScoreRequest { rankingType = rankingType }, answer);

    public void SendRankingContestEntrance(Action<PKResRankingContestEntrance>? answer) =>
        Ask(PacketType.RANKING_CONTEST_ENTRANCE, new PKReqRankingContestEntrance(), answer);

    /// <summary>Chooses a keep for the season; keep 0 only asks how the contest stands.</summary>
    public void SendCastleContestEntrance(int castleType, Action<PKResCastleContestEntrance>? answer, Action? error = null) =>
        Ask(PacketType.CASTLE_CONTEST_ENTRANCE, new PKReqCastleContestEntrance { castleType = castleType }, answer, error);

    public void SendCastleSupplyLevelUp(Action<PKResCastleSupplyLevelUp>? answer) =>
        Ask(PacketType.CASTLE_CONTEST_SUPPLY_LEVEL_UP, new PKReqCastleSupplyLevelUp(), answer);

    protected override void Destroyed() => Disconnect();

    /// <summary>Makes a handler that reads a packet and runs an action on it. A packet that reports an error is ignored, unless "always" is set.</summary>
    static Action<Packet> On<T>(Action<T> act, bool always = false) where T : PKResBase => packet =>
    {
        // A refusal may be no more than its code.
        if (always || packet.Read<PKResBase>().errorCode == ContentsErrorCode.SUCCESS) act(packet.Read<T>());
    };

    static T WithSender<T>(T request) where T : PKReqBase
    {
        (request.userUUID, request.userNick) = (Account.accountID, Account.data?.nickName);
        return request;
    }

    /// <summary>Sends a request, and gives up when no answer comes in time.</summary>
    /// <param name="error">Called when no answer comes. The player is told as well, except during the login.</param>
    void Ask<TRequest, TReply>(PacketType type, TRequest request, Action<TReply>? answer, Action? error = null) where TRequest : PKReqBase where TReply : PKResBase
    {
        if (_requests.Remove(type, out var earlier)) earlier.Limit.Stop();
        if (_connection?.Send(Packet.Frame(type, WithSender(request))) == true) _requests[type] = (packet => answer?.Invoke(packet.Read<TReply>()), error, Run(WaitReply(type)));
        else GiveUp(error);
    }

    IEnumerator<Wait> WaitReply(PacketType type)
    {
        yield return Wait.RealSeconds(ReplyLimit);
        if (_requests.Remove(type, out var asked)) GiveUp(asked.Error);
    }

    /// <summary>Updates the rankings with what the server has sent, and then runs the callback that waits for it.</summary>
    void Receive(Packet packet)
    {
        var type = (PacketType)packet.Id;
        var isAsked = _requests.Remove(type, out var asked);
        asked.Limit.Stop();
        try
        {
            if (Handlers.TryGetValue(type, out var handle)) handle(packet);
            if (isAsked) asked.Answer(packet);
        }
        catch (MessagePackSerializationException fault)
        {
            Log.Error($"{type}: {fault.Message}");
            if (isAsked) GiveUp(asked.Error);
        }
    }

    static void GiveUp(Action? error)
    {
        if (error is null || znGlobalObject.curScene is not znLoginScene) WaitServerError();
        error?.Invoke();
    }

    /// <summary>Tells the player that no answer comes, and leads him out of a battle, or out of the popups over the lobby. Other panels stay open.</summary>
    public static void WaitServerError()
    {
        Ui.ShowMiniLoading(false);
        if (znGlobalObject.curScene is znLoginScene) Log.Error("Server Wait Error!");
        else Ui.ImmutabilityMessageBoxGameText("GT_Server_Wait_Time_Over", () =>
        {
            switch (App.Current.Scene.Name)
            {
                case "LobbyScene":
                    if (Ui.CurPanel<znUIPanel>() is { parent: null }) Ui.AllBackUI();
                    break;
                case "BattleScene": znSceneLoader.LoadLobbyScene(); break;
                default: znSceneLoader.LoadLoginScene(); break;
            }
        });
    }

    void Disconnect()
    {
        foreach (var asked in _requests.Values) asked.Limit.Stop();
        _requests.Clear();
        _connection?.Dispose();
    }
}
