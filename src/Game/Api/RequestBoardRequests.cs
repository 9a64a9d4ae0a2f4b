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
}

/// <summary>Asks, on a new day, how often requests can be changed for nothing.</summary>
public sealed class znRequestResetPacket() : znWebPacket<znRequestResetPacket.ResponseData>("/RequestReset", server => server.RequestReset)
{
    public class ResponseData : znwResponse
    {
        public int freeChangeCount;
    }

    public static void Request() => new znRequestResetPacket().Send();

    public static void Response(ResponseData data) => Player.requestInfo.freeChangeCount = data.freeChangeCount;
}
