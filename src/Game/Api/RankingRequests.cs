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
