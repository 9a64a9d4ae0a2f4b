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
        WithPanel<znUIRankingInfoPanel>(panel => panel.SetData());
        WithPanel<znUIRankingBastionMasterPanel>(panel => panel.RefreshRedDot());
        Ui.ShowRewardUI(data.rewardList);
    }
}

/// <summary>Submits the damage of a battle. The result is shown once the contents server has answered.</summary>
public sealed class znRegistRankingScorePacket()
    : znWebPacket<znRegistRankingScorePacket.RequestData, znRegistRankingScorePacket.ResponseData>("/RegistRankingScore", server => server.RegistRankingScore)
{
    public class RequestData : znwRequest
    {
        public int preset;
        public znRankingType type;
        public int key;
    }

    public class ResponseData : znwResponse
    {
        public List<znRewardInfoParam> rewardList = [];
        public ContentsErrorCode result;
    }

    public static void Request(znRankingType type, int key, int teamPreset)
    {
        Ui.ShowMiniLoading(true);
        new znRegistRankingScorePacket { OnResErrorCB = _ => znVirtualServerManager.WaitServerError() }.Send(new() { type = type, key = key, preset = teamPreset });
    }

    public static void Response(ResponseData data) => Finish(data.result, () =>
    {
        WithPanel<znUILobby>(lobby => lobby.SetRedDot(znLobbyMenuType.Rank));
        znBattleScene.battle?.ResponseStageClear(data.rewardList, 1);
    });

    /// <summary>Tells the player why a score was refused, and then ends the battle all the same.</summary>
    internal static void Finish(ContentsErrorCode result, Action finish)
    {
        Ui.ShowMiniLoading(false);
        if (result == ContentsErrorCode.SUCCESS) finish();
        else if (result == ContentsErrorCode.WORLD_BOSS_SEASON_REWARD_ALREADY_GET) Ui.MessageBoxGameText("GT_Ranking_Contents_Season_End", finish);
        else if (result == ContentsErrorCode.CASTLE_CONTEST_NOT_ING) Ui.MessageBoxGameText("GT_RankingBastionMaster_Not_ING", znSceneLoader.LoadLobbyScene);
        else Ui.MessageBox(znGameText.GetText("GT_Server_Result_Error", $"{result}"), finish);
    }
}

/// <summary>Submits a step that was won in a keep.</summary>
public sealed class znRegistBastionMasterRankingScorePacket()
    : znWebPacket<znRegistBastionMasterRankingScorePacket.RequestData, znRegistBastionMasterRankingScorePacket.ResponseData>("/RegistBastionMasterRankingScore",
        server => server.RegistBastionMasterRankingScore)
{
    public class RequestData : znwRequest
    {
        public int preset;
        public znRankingType type;
        public int key, clearStep;
    }

    public class ResponseData : znwResponse
    {
        public List<znRewardInfoParam> rewardList = [];
        public int contentsKey, clearStep;
        public ContentsErrorCode result;
    }

    public static void Request(znRankingType type, int key, int clearStep, int teamPreset)
    {
        Ui.ShowMiniLoading(true);
        new znRegistBastionMasterRankingScorePacket { OnResErrorCB = _ => znVirtualServerManager.WaitServerError() }
            .Send(new() { type = type, key = key, clearStep = clearStep, preset = teamPreset });
    }

    public static void Response(ResponseData data)
    {
        if (Player.rankingContentsInfo.Find(info => info.key == data.contentsKey) is { } record) record.info.bastionMasterStep = data.clearStep;
        znRegistRankingScorePacket.Finish(data.result, () => znBattleScene.battle?.ResponseStageClear(data.rewardList, 1));
    }
}

/// <summary>Asks how a contest stands, and opens its screen.</summary>
public static class znGetRankingContentsDataPacket
{
    public static void Request(znDataInfoRanking data)
    {
        if (data.type is not (znRankingType.Ranking_Damage or znRankingType.Ranking_BastionMaster)) return;
        Ui.ShowMiniLoading(true);
        if (data.type == znRankingType.Ranking_Damage) znRankingManager.Instance.RequestRankingContentsData(data.type, () => Show("UIL_RankingInfoPanel", data));
        else znRankingManager.Instance.RequestBastionMasterData(_ => Show("UIRankingBastionMasterPanel"));

        static void Show(string panel, znDataInfoRanking? about = null)
        {
            Ui.ShowMiniLoading(false);
            RulesHost.Now.Screens.OpenPanel(panel, about);
        }
    }
}

/// <summary>Chooses a keep for the season. The contents server decides, then the game notes it.</summary>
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

    /// <param name="cb">Called with the keep's number once its ranking has arrived.</param>
    public static void Request(int castleIndex, int contentsKey, Action<int> cb)
    {
        _cb = cb;
        Ui.ShowMiniLoading(true);
        znVirtualServerManager.instance.SendCastleContestEntrance(castleIndex, reply =>
        {
            Ui.ShowMiniLoading(false);
            if (reply.errorCode == ContentsErrorCode.SUCCESS)
                znLocalServer.Instance.Handle(() => znLocalServer.Instance.BastionMasterEntrace(new() { castleIndex = castleIndex, contentsKey = contentsKey }));
            else if (reply.errorCode == ContentsErrorCode.CASTLE_CONTEST_NOT_ING) Ui.MessageBoxGameText("GT_BastionMasterCanNotJoin");
            else Ui.ServerCallbackErrorMessageBox($"{reply.errorCode}");
        });
    }

    /// <summary>Leads back to the keep that the player has chosen. It never chooses one, as a new season may have begun meanwhile.</summary>
    /// <param name="ended">Called instead of the callback when a new season has begun.</param>
    public static void ReturnToChosenCastle(int contentsKey, Action<int> cb, Action ended)
    {
        _cb = cb;
        Ui.ShowMiniLoading(true);
        var rankings = znRankingManager.Instance;
        rankings.RequestBastionMasterData(_ =>
        {
            Ui.ShowMiniLoading(false);
            var castle = rankings.GetBastionContentsUserData()?.playBastion ?? 0;
            if (!rankings.HasCastle) ended();
            else if (rankings.isBastionMasterDataUpdated)
                znLocalServer.Instance.Handle(() => znLocalServer.Instance.BastionMasterEntrace(new() { castleIndex = castle, contentsKey = contentsKey }));
            else cb(castle);
        });
    }

    public static void Response(ResponseData data)
    {
        Ui.ShowMiniLoading(true);
        znRankingManager.Instance.GetTotalRanking(data.castleType, data.season, () =>
        {
            Ui.ShowMiniLoading(false);
            _cb?.Invoke(data.castleIndex);
        });
    }
}

/// <summary>Resets the contest of the keeps for the player. No screen asks for it yet.</summary>
public static class znBastionMasterResetPacket
{
    public class RequestData : znwRequest
    {
        public int bastionKey;
    }

    public static void Request(int bastionKey)
    {
        Ui.ShowMiniLoading(true);
        znRankingManager.Instance.RequestBastionMasterReset(new RequestData { bastionKey = bastionKey }, () => Ui.ShowMiniLoading(false));
    }
}

/// <summary>Asks for the reward of a keep's stage. No screen asks for it yet, and nothing is given.</summary>
public sealed class znBastionMasterRankingRewardPacket()
    : znWebPacket<znBastionMasterRankingRewardPacket.RequestData, znBastionMasterRankingRewardPacket.ResponseData>("/BastionMasterRankingReward",
        server => server.BastionMasterRankingReward)
{
    public class RequestData : znwRequest
    {
        public int stageKey;
    }

    public class ResponseData : znwResponse
    {
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request(int stageKey) => new znBastionMasterRankingRewardPacket().Send(new() { stageKey = stageKey });

    public static void Response(ResponseData data) => Ui.ShowRewardUI(data.rewardList);
}

/// <summary>Tells that the masters of the keeps have changed.</summary>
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
        var leaders = Player.leaderInfolist.FindAll(leader => leader.isActive);
        if (leaders.Count > 0) znRankingManager.Instance.SendRanking(znRankingType.Leader_Power, 0, null, null, (float)leaders.Max(leader => leader.GetDeckCombat()));
    }
}

/// <summary>Refreshes the screen of the keeps when their contest has changed.</summary>
public static class znBastionMasterRewardResult
{
    public static void RefreshState()
    {
        if (Ui.CurPanel<znUIRankingBastionMasterPanel>() is { } panel) panel.Refresh();
    }
}
