using MessagePack;

namespace Wardens.Game;

public sealed partial class znVirtualServerManager
{
    /// <summary>How long the player waits for an answer.</summary>
    const float ReplyLimit = 20;

    /// <summary>Who waits for an answer, by what was asked; of two who ask the same the later one.</summary>
    readonly Dictionary<PacketType, (Action<Packet> Answer, Job Limit)> _asked = [];

    IContentsConnection? _connection;

    static znAccountManager Account => znAccountManager.Instance;

    /// <summary>The contents server can be asked.</summary>
    public bool GUILD_SERVER_CONNECT => _connection?.Connected == true;

    /// <summary>Connects the signed-in player with the contents server: the one that the list of servers names, or else the game's own.</summary>
    public void Initialize()
    {
        Disconnect();
        var info = znConnectInfo.GetServerInfo();
        _connection = GameHost.Services.Contents(info.Server_Contents_IP, info.Content_port > 0 ? info.Content_port : ContentsHost.DefaultPort);
        _connection.Open(() => Packet.Frame(PacketType.LOGIN, Signed(new PKReqLogin { gameID = Account.gameID })), Receive);
    }

    /// <summary>Asks what another player shows of himself.</summary>
    public void SendGetUserInfo(string accountID, Action<PKResGetUserInfo> answer) =>
        Ask(PacketType.USER_INFO, new PKReqGetUserInfo { targetUserUUID = accountID }, answer);

    /// <summary>Asks for a new name, which the player has at once when it is free.</summary>
    public void SendNickNameDuplicateCheck(string nickName, Action<PKResDuplicateNickName> answer) =>
        Ask(PacketType.NICK_NAME_DUPLICATE, new PKReqDuplicateNickName { requestNickName = nickName }, answer);

    /// <summary>Shows the own profile and one of the decks to other players.</summary>
    public void SendSyncAccount(int deckType, List<znRankingLeaderInfoParam> deck)
    {
        var player = znGameInfo.Instance;
        _connection?.Send(Packet.Frame(PacketType.SYNC_ACCOUNT, Signed(new PKReqSyncAccount
        {
            userInfo = new()
            {
                userUUID = Account.accountID, nick = Account.data?.nickName, gameID = Account.gameID, selfIntroduce = player.profileIntroduce,
                portraitID = player.portraitId, portraitFrameID = player.portraitFrameId, accountLevel = player.pcInfo.level,
                deckDic = new()
                {
                    [deckType] = [.. from leader in deck where leader.key != 0
                        select new DeckCharacterPacket { key = leader.key, level = leader.level, reinforce = leader.reinforce }],
                },
            },
        })));
    }

    protected override void Destroyed() => Disconnect();

    static T Signed<T>(T request) where T : PKReqBase
    {
        (request.userUUID, request.userNick) = (Account.accountID, Account.data?.nickName);
        return request;
    }

    /// <summary>Asks, and does not let the player wait for ever.</summary>
    void Ask<TRequest, TReply>(PacketType type, TRequest request, Action<TReply> answer) where TRequest : PKReqBase where TReply : PKResBase
    {
        if (_asked.Remove(type, out var earlier)) earlier.Limit.Stop();
        if (_connection?.Send(Packet.Frame(type, Signed(request))) == true) _asked[type] = (packet => answer(packet.Read<TReply>()), Run(WaitReply()));
        else WaitServerError();
    }

    IEnumerator<Wait> WaitReply()
    {
        yield return Wait.RealSeconds(ReplyLimit);
        WaitServerError();
    }

    void Receive(Packet packet)
    {
        if (!_asked.Remove((PacketType)packet.Id, out var asked)) return;
        asked.Limit.Stop();
        try
        {
            asked.Answer(packet);
        }
        catch (MessagePackSerializationException fault)
        {
            Log.Error($"{(PacketType)packet.Id}: {fault.Message}");
            WaitServerError();
        }
    }

    /// <summary>Tells the player that no answer comes, and leads him to where he needs none: from the popups over the lobby to the lobby, while a panel stays.</summary>
    static void WaitServerError()
    {
        znUIManager.Instance.ShowMiniLoading(false);
        if (znGlobalObject.curScene is znLoginScene) Log.Error("Server Wait Error!");
        else znUIManager.Instance.ImmutabilityMessageBoxGameText("GT_Server_Wait_Time_Over", () =>
        {
            switch (App.Current.Scene.Name)
            {
                case "LobbyScene":
                    if (znUIManager.Instance.CurPanel<znUIPanel>() is { parent: null }) znUIManager.Instance.AllBackUI();
                    break;
                case "BattleScene": znSceneLoader.LoadLobbyScene(); break;
                default: znSceneLoader.LoadLoginScene(); break;
            }
        });
    }

    void Disconnect()
    {
        foreach (var (_, limit) in _asked.Values) limit.Stop();
        _asked.Clear();
        _connection?.Dispose();
    }
}
