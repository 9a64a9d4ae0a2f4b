namespace Wardens.Game;

/// <summary>Asks for the seasons of the rankings that the player has seen.</summary>
public sealed class znRankingInfosPacket() : znWebPacket<znRankingInfosPacket.ResponseData>("/RankingInfos", server => server.RankingInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znRankingContentInfoParam> infoList = [];
    }

    public static void Request() => new znRankingInfosPacket().Send();

    public static void Response(ResponseData data) => Player.rankingContentsInfo.ReplaceWith(data.infoList);
}

/// <summary>Takes the reward of the season before.</summary>
public sealed class znRankingRewardPacket()
    : znWebPacket<znRankingRewardPacket.RequestData, znRankingRewardPacket.ResponseData>("/RankingReward", server => server.GetRankingReward)
{
    public class RequestData : znwRequest
    {
        public znRankingType type;
        public int key;
    }

    public class ResponseData : znwResponse
    {
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request(znRankingType type, int key) => new znRankingRewardPacket().Send(new() { type = type, key = key });

    public static void Response(ResponseData data)
    {
        WithPanel<znUILobby>(lobby => lobby.SetRedDot(znLobbyMenuType.Rank));
        znUIManager.Instance.ShowRewardUI(data.rewardList);
    }
}

/// <summary>Chooses a castle for the season. The contents server decides, then the game notes it.</summary>
public static class znBastionMasterEntrancePacket
{
    static Action<int>? _cb;

    public class RequestData : znwRequest
    {
        public int castleIndex, contentsKey;
    }

    public class ResponseData : znwResponse
    {
        public int castleIndex;
        public znRankingType castleType;
        public int contentsKey, season;
    }

    /// <param name="cb">Hears the castle once its ranking is there.</param>
    public static void Request(int castleIndex, int contentsKey, Action<int> cb)
    {
        _cb = cb;
        znUIManager.Instance.ShowMiniLoading(true);
        znVirtualServerManager.instance.SendCastleContestEntrance(castleIndex, reply =>
        {
            znUIManager.Instance.ShowMiniLoading(false);
            if (reply.errorCode == ContentsErrorCode.SUCCESS)
                znLocalServer.Instance.Handle(() => znLocalServer.Instance.BastionMasterEntrace(new() { castleIndex = castleIndex, contentsKey = contentsKey }));
            else znUIManager.Instance.ServerCallbackErrorMessageBox($"{reply.errorCode}");
        });
    }

    public static void Response(ResponseData data)
    {
        if (znGameInfo.Instance.rankingContentsInfo.Find(info => info.key == data.contentsKey) is { } record)
            (record.type, record.info.type, record.info.seasonIndex) = (data.castleType, data.castleType, data.season);
        znUIManager.Instance.ShowMiniLoading(true);
        znRankingManager.Instance.GetTotalRanking(data.castleType, data.season, () =>
        {
            znUIManager.Instance.ShowMiniLoading(false);
            _cb?.Invoke(data.castleIndex);
        });
    }
}

/// <summary>Tells that the masters of the castles have changed.</summary>
public sealed class znBastionMasterAppointPacket() : znWebPacket("/BastionMasterAppoint")
{
    public class ResponseData : znwResponse;

    public static void Response(ResponseData data) => WithPanel<znUILobby>(lobby => lobby.SetRedDot(znLobbyMenuType.Mission));
}

/// <summary>Brings the power of the best warden into the ranking.</summary>
public static class znLeaderPowerRanking
{
    public static void SendLeaderPowerRanking()
    {
        var leaders = znGameInfo.Instance.leaderInfolist.FindAll(leader => leader.isActive);
        if (leaders.Count > 0) znRankingManager.Instance.SendRanking(znRankingType.Leader_Power, 0, null, null, (float)leaders.Max(leader => leader.GetDeckCombat()));
    }
}

/// <summary>Lets the screen of the castles follow the contest.</summary>
public static class znBastionMasterRewardResult
{
    public static void RefreshState()
    {
    }
}
