namespace Wardens.Game;

/// <summary>Asks for the request board.</summary>
public sealed class znRequestBoardInfosPacket()
    : znWebPacket<znRequestBoardInfosPacket.ResponseData>("/RequestBoardInfos", server => server.RequestBoardInfos)
{
    public class ResponseData : znwResponse
    {
        public int level, exp, freeChangeCount, addChangeCount;
        public List<znRequestInfoParam> infoList = [];
    }

    public static void Request() => new znRequestBoardInfosPacket().Send();

    public static void Response(ResponseData data)
    {
        var board = Player.requestInfo;
        (board.level, board.exp, board.freeChangeCount, board.addChangeCount) = (data.level, data.exp, data.freeChangeCount, data.addChangeCount);
        board.infoList.ReplaceWith(data.infoList);
    }

    /// <summary>Shows how the board stands now, if the player looks at it.</summary>
    internal static void Refresh() => WithPanel<znUIRequestBoardPanel>(panel => panel.SetData());

    /// <summary>Passes on, as texts, a request's key, the rank and level that it requires, and the first warden who went.</summary>
    internal static void Note(znRequestInfoParam request, Action<string, string, string, string> note) =>
        note($"{request.requestKey}", $"{request.requireLeaderReinforce}", $"{request.requireLeaderLevel}", $"{request.leaderKeyList.FirstOrDefault()}");
}

/// <summary>Sends wardens to answer a request.</summary>
public sealed class znRequestStartPacket()
    : znWebPacket<znRequestStartPacket.RequestData, znRequestStartPacket.ResponseData>("/RequestStart", server => server.RequestStart)
{
    public class RequestData : znwRequest
    {
        public int requestIndex;
        public long endTicks;
        public List<int> leaderKeyList = [];
    }

    public class ResponseData : znwResponse
    {
        public int requestIndex;
        public long endTicks;
        public List<int> leaderKeyList = [];
    }

    public static void Request(int index, IEnumerable<int> leaderKeyList) =>
        new znRequestStartPacket().Send(new() { requestIndex = index, endTicks = znGameUtil.GetRequestEndTicks(index), leaderKeyList = [.. leaderKeyList] });

    public static void Response(ResponseData data)
    {
        var request = Player.requestInfo.infoList[data.requestIndex];
        (request.state, request.endTicks, request.leaderKeyList) = (znRequestState.Proceeding, data.endTicks, data.leaderKeyList);
        if (Ui.CurPopup<znUIRequestStaffingPopup>() is { } popup) popup.Close();
        WithPanel<znUIRequestBoardPanel>(panel =>
        {
            znSoundManager.Instance.Play("StartRequest");
            panel.SetData();
        });
        znRequestBoardInfosPacket.Note(request, znAnalyticsManager.Instance.EventDataBoardStart);
    }
}

/// <summary>Takes the reward of an answered request; another request takes its place.</summary>
public sealed class znRequestDonePacket()
    : znWebPacket<znRequestDonePacket.RequestData, znRequestDonePacket.ResponseData>("/RequestDone", server => server.RequestDone)
{
    public class RequestData : znwRequest
    {
        public int requestIndex;

        /// <summary>An advertisement was watched, which doubles the reward.</summary>
        public bool isAD;
    }

    public class ResponseData : znwResponse
    {
        public List<znRequestInfoParam> infoList = [];
        public List<znRewardInfoParam> rewardList = [];
        public int level, exp;

        /// <summary>The request as it was when it was answered.</summary>
        public znRequestInfoParam completeInfo = new();
    }

    public static void Request(int index, bool isAD) => new znRequestDonePacket().Send(new() { requestIndex = index, isAD = isAD });

    public static void Response(ResponseData data)
    {
        var board = Player.requestInfo;
        board.infoList.ReplaceWith(data.infoList);
        (board.level, board.exp) = (data.level, data.exp);
        Ui.ShowRewardUI(data.rewardList);
        znRequestBoardInfosPacket.Refresh();
        znRequestBoardInfosPacket.Note(data.completeInfo, (key, rank, level, leader) =>
            znAnalyticsManager.Instance.EventDataBoardEnd(key, rank, level, leader, isImmediate: false));
    }
}

/// <summary>Calls those back who are out for a request; it stays on the board.</summary>
public sealed class znRequestCancelPacket()
    : znWebPacket<znRequestCancelPacket.RequestData, znRequestCancelPacket.ResponseData>("/RequestCancel", server => server.RequestCancel)
{
    public class RequestData : znwRequest
    {
        public int requestIndex;
    }

    public class ResponseData : znwResponse
    {
        public List<znRequestInfoParam> infoList = [];
    }

    public static void Request(int index) => new znRequestCancelPacket().Send(new() { requestIndex = index });

    public static void Response(ResponseData data)
    {
        Player.requestInfo.infoList.ReplaceWith(data.infoList);
        znRequestBoardInfosPacket.Refresh();
    }
}

/// <summary>Pays for having a request answered at once.</summary>
public sealed class znRequestImmediatelyDonePacket()
    : znWebPacket<znRequestImmediatelyDonePacket.RequestData, znRequestImmediatelyDonePacket.ResponseData>("/RequestImmediatelyDone", server => server.RequestImmediatelyDone)
{
    public class RequestData : znwRequest
    {
        public int requestIndex;

        /// <summary>Crystals for each minute that is left, as the player was told.</summary>
        public int cost;
    }

    public class ResponseData : znwResponse
    {
        public List<znRequestInfoParam> infoList = [];
        public znRequestInfoParam completeInfo = new();
    }

    public static void Request(int index, int cost) => new znRequestImmediatelyDonePacket().Send(new() { requestIndex = index, cost = cost });

    /// <summary>No record means that the request was already answered, so nothing was paid.</summary>
    public static void Response(ResponseData? data)
    {
        if (data is not null) Player.requestInfo.infoList.ReplaceWith(data.infoList);
        znRequestBoardInfosPacket.Refresh();
        if (data is null) return;
        znSoundManager.Instance.Play("RequestImmediatelyDone");
        znRequestBoardInfosPacket.Note(data.completeInfo, (key, rank, level, leader) => znAnalyticsManager.Instance.EventDataBoardEnd(key, rank, level, leader, isImmediate: true));
    }
}

/// <summary>Replaces a request that no warden is out for: a few times a day for free, then for crystals.</summary>
public sealed class znRequestChangeAllPacket()
    : znWebPacket<znRequestChangeAllPacket.RequestData, znRequestChangeAllPacket.ResponseData>("/RequestChangeAll", server => server.RequestChange)
{
    public class RequestData : znwRequest
    {
        public int index;

        /// <summary>The price that the player was told; 0 for nothing.</summary>
        public int cost;
    }

    public class ResponseData : znwResponse
    {
        public List<znRequestInfoParam> infoList = [];
        public bool isFreeChange;
        public znRequestInfoParam changedInfo = new();
    }

    public static void Request(int index, int cost) => new znRequestChangeAllPacket().Send(new() { index = index, cost = cost });

    public static void Response(ResponseData data)
    {
        var board = Player.requestInfo;
        board.infoList.ReplaceWith(data.infoList);
        if (data.isFreeChange) board.freeChangeCount--;
        znRequestBoardInfosPacket.Refresh();
        znRequestBoardInfosPacket.Note(data.changedInfo, (key, rank, level, _) => znAnalyticsManager.Instance.EventDataBoardChange(key, rank, level, data.isFreeChange));
    }
}

/// <summary>Asks, on a new day, how often requests can be changed for nothing.</summary>
public sealed class znRequestResetPacket() : znWebPacket<znRequestResetPacket.ResponseData>("/RequestReset", server => server.RequestReset)
{
    public class ResponseData : znwResponse
    {
        public int freeChangeCount;
    }

    public static void Request() => new znRequestResetPacket().Send();

    public static void Response(ResponseData data)
    {
        Player.requestInfo.freeChangeCount = data.freeChangeCount;
        znRequestBoardInfosPacket.Refresh();
    }
}
