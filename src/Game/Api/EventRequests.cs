namespace Wardens.Game;

/// <summary>Asks for the player's events, and for those that have begun or ended since.</summary>
public sealed class znEventInfoCheckDataPacket()
    : znWebPacket<znEventInfoCheckDataPacket.ResponseData>("/EventInfoCheckData", server => server.EventInfoCheckData)
{
    public class ResponseData : znwResponse
    {
        public List<znEventInfoParam> infoList = [];
    }

    public static void Request() => new znEventInfoCheckDataPacket().Send();

    public static void Response(ResponseData data)
    {
        var open = All<znDataInfoEvent>().Where(row => row.isOn).Select(row => row._key).ToList();
        var known = data.infoList.ConvertAll(info => info.key);
        List<int> add = [.. open.Except(known)], remove = [.. known.Except(open)], twice = [.. known.CountBy(key => key).Where(key => key.Value > 1).Select(key => key.Key)];
        if (add.Count + remove.Count + twice.Count > 0) znEventInfosPacket.Request(add, remove, twice);
        else znEventListBuilder.SetEvent(data.infoList);
        WithPanel<znUILobby>(lobby => lobby.SetEvent());
        // A minigame that is being played goes on; it ends by itself when its event is over.
        WithPopup<znUIEventUI>(events =>
        {
            if (!events.IsCustomEvent()) events.SetData();
        });
    }
}

/// <summary>Begins and ends events. The answer comes as that of <see cref="znEventInfosPacket2"/>.</summary>
public sealed class znEventInfosPacket() : znWebPacket<znEventInfosPacket.RequestData, znEventInfosPacket.ResponseData>("/EventInfos", server => server.AddEventInfo)
{
    public class RequestData : znwRequest
    {
        public List<int> addList = [], removeList = [], duplicateList = [];
    }

    public class ResponseData : znwResponse;

    public static void Request(List<int> add, List<int> remove, List<int> duplicate) =>
        new znEventInfosPacket().Send(new() { addList = add, removeList = remove, duplicateList = duplicate });

    public static void Response(ResponseData data)
    {
    }
}

/// <summary>Asks for the player's events.</summary>
public sealed class znEventInfosPacket2() : znWebPacket<znEventInfosPacket2.ResponseData>("/EventInfos", server => server.EventInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znEventInfoParam> infoList = [];
    }

    public static void Request() => new znEventInfosPacket2().Send();

    public static void Response(ResponseData data) => znEventListBuilder.SetEvent(data.infoList);
}

/// <summary>Updates the progress of quests in events. Sent by the server without a request.</summary>
public sealed class znEventInfoItemPacket() : znWebPacket("/EventInfoItem")
{
    public class ResponseData : znwResponse
    {
        public List<znEventInfoParam> infoList = [];

        /// <summary>Rewards were taken, which changes the points as well.</summary>
        public bool isGetReward;
    }

    public static void Response(ResponseData data)
    {
        foreach (var record in data.infoList)
            switch (Player.eventInfo.Find(known => known.key == record.key), record)
            {
                case (znEventQuestProgress steps, znEventInfoParam_2 news):
                    steps.UpdataQuset(news);
                    if (data.isGetReward) steps.UpdateTotalPoint();
                    break;
                case ({ quest: { } quest }, _): quest.UpdateData(record._questInfo); break;
            }
        WithPanel<znUILobby>(lobby =>
        {
            lobby.SetRedDot(znLobbyMenuType.EventInfo);
            lobby.SetRedDot(znLobbyMenuType.EventShortCut);
        });
        WithPopup<znUIEventUI>(events => events.SetData());
    }
}

/// <summary>Takes the rewards for steps of an event that were reached.</summary>
public sealed class znEventGetRewardPacket()
    : znWebPacket<znEventGetRewardPacket.RequestData, znEventGetRewardPacket.ResponseData>("/EventGetReward", server => server.GetEventRewards)
{
    public class RequestData : znwRequest
    {
        public int eventKey;

        /// <summary>The steps; 0 for the last reward of the whole event.</summary>
        public List<int> itemKeys = [];
    }

    public class ResponseData : znwResponse
    {
        public int eventKey;
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request(int eventKey, int itemKey) => RequestAll(eventKey, [itemKey]);

    public static void RequestAll(int eventKey, List<int> itemKeys) =>
        new znEventGetRewardPacket { OnResErrorCB = znEventListBuilder.Refused }.Send(new() { eventKey = eventKey, itemKeys = itemKeys });

    public static void Response(ResponseData data)
    {
        znEventListBuilder.Refresh(data.eventKey);
        Ui.ShowRewardUI(data.rewardList);
    }
}

/// <summary>Spins the wheel of an event.</summary>
public sealed class znEventRouletteRewardPacket3()
    : znWebPacket<znEventRouletteRewardPacket3.RequestData, znEventRouletteRewardPacket3.ResponseData>("/EventRouletteReward", server => server.GetEventRouletteReward)
{
    /// <summary>Called with what was won, where the wheel stops, and whether it turned at all.</summary>
    static Action<List<znRewardInfoParam>, int, bool>? _cb;

    public class RequestData : znwRequest
    {
        public int eventKey;
    }

    public class ResponseData : znwResponse
    {
        public int eventKey;
        public List<znRewardInfoParam> rewardList = [];
        public int stopIndex;
        public bool isSuccess = true;
    }

    public static void Request(Action<List<znRewardInfoParam>, int, bool> cb, int eventKey)
    {
        _cb = cb;
        new znEventRouletteRewardPacket3().Send(new() { eventKey = eventKey });
    }

    public static void Response(ResponseData data)
    {
        znEventListBuilder.Refresh(data.eventKey);
        var heard = _cb;
        _cb = null;
        heard?.Invoke(data.rewardList, data.stopIndex, data.isSuccess);
    }
}

/// <summary>Deals the cards of an event, or opens one.</summary>
public sealed class znEventRouletteRewardPacket2()
    : znWebPacket<znEventRouletteRewardPacket2.RequestData, znEventRouletteRewardPacket2.ResponseData>("/EventRouletteReward", server => server.GetEventLotteryVer_01)
{
    /// <summary>Called with the index of the opened card and its rewards.</summary>
    static Action<int, List<znRewardInfoParam>>? _cb;

    public class RequestData : znwRequest
    {
        public int eventKey;
        public int selectIndex;
        public bool newGame;
    }

    public class ResponseData : znwResponse
    {
        public int eventKey;
        public int seletIndex;
        public List<znRewardInfoParam> rewardList = [];
    }

    /// <param name="refused">Called when nothing was drawn, and nothing paid.</param>
    public static void Request(int eventKey, int selectIndex, bool newGame, Action<int, List<znRewardInfoParam>>? cb = null, Action? refused = null)
    {
        _cb = cb;
        new znEventRouletteRewardPacket2
        {
            OnResErrorCB = code =>
            {
                refused?.Invoke();
                znEventListBuilder.Refused(code);
            },
        }.Send(new() { eventKey = eventKey, selectIndex = selectIndex, newGame = newGame });
    }

    public static void Response(ResponseData data)
    {
        znEventListBuilder.Refresh(data.eventKey);
        if (data.seletIndex >= 0) _cb?.Invoke(data.seletIndex, data.rewardList);
    }
}

/// <summary>Ends a game of timing with the score that the player has reached.</summary>
public sealed class znEventRouletteRewardPacket()
    : znWebPacket<znEventRouletteRewardPacket.RequestData, znEventRouletteRewardPacket.ResponseData>("/EventRouletteReward", server => server.GetEventTimingClick)
{
    public class RequestData : znwRequest
    {
        public int eventKey;
        public int TotalScore;
    }

    public class ResponseData : znwResponse
    {
        public int eventKey;
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request(int eventKey, int totalScore) =>
        new znEventRouletteRewardPacket { OnResErrorCB = znEventListBuilder.Refused }.Send(new() { eventKey = eventKey, TotalScore = totalScore });

    public static void Response(ResponseData data)
    {
        znEventListBuilder.Refresh(data.eventKey);
        Ui.ShowRewardUI(data.rewardList);
    }
}

/// <summary>Takes the reward of a quest in an event.</summary>
public sealed class znEventQuestPacket() : znWebPacket<znEventQuestPacket.RequestData, znEventQuestPacket.ResponseData>("/EventQuest", server => server.EventQuestReward)
{
    public class RequestData : znwRequest
    {
        /// <summary>The event.</summary>
        public int key;

        public znQuestInfoParam param = new();
    }

    public class ResponseData : znwResponse
    {
        public znQuestInfoParam param = new();
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request(int key, znQuestInfoParam param) => new znEventQuestPacket().Send(new() { key = key, param = param });

    public static void Response(ResponseData data) => Ui.ShowRewardUI(data.rewardList);
}

/// <summary>Takes all rewards that wait in the quests of one day of an event.</summary>
public sealed class znEventQuestRewardAllPacket()
    : znWebPacket<znEventQuestRewardAllPacket.RequestData, znEventQuestRewardAllPacket.ResponseData>("/EventQuestRewardAll", server => server.EventQuestRewardAll)
{
    public class RequestData : znwRequest
    {
        /// <summary>The event, and the place of the day.</summary>
        public int key, index;
    }

    public class ResponseData : znwResponse
    {
        public List<znRewardInfoParam> rewardList = [];
    }

    public static void Request(int key, int index) => new znEventQuestRewardAllPacket().Send(new() { key = key, index = index });

    public static void Response(ResponseData data)
    {
        WithPopup<znUIEventUI>(events => events.SetData());
        if (data.rewardList.Count == 0) Ui.MessageBoxGameText("GT_No_Get_Reward");
        else Ui.ShowRewardUI(data.rewardList);
    }
}

/// <summary>Builds what screens show about events.</summary>
public static class znEventListBuilder
{
    public static void SetEvent(List<znEventInfoParam> infoList) =>
        Player.eventInfo.ReplaceWith(infoList.Select(znEventInfoItem.Create).OfType<znEventInfoItem>());

    /// <summary>Refreshes the screens after something was taken from an event.</summary>
    public static void Refresh(int eventKey)
    {
        Ui.CurPopup<znUIEventUI>()?.SetData();
        if (Ui.CurPanel<znUILobby>() is not { } lobby) return;
        lobby.SetRedDot(znLobbyMenuType.EventInfo);
        if (eventKey != otherData.lobbyShortCutEventKey) return;
        lobby.SetEventShortCutBtn();
        lobby.SetRedDot(znLobbyMenuType.EventShortCut);
    }

    /// <summary>The event may have ended since its window was filled. Filling it again tells the player so.</summary>
    public static void Refused(znResultCode code) => Ui.CurPopup<znUIEventUI>()?.SetData();
}
