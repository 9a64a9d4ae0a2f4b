namespace Wardens.Game;

/// <summary>Asks for the wardens, also those that the player does not have.</summary>
public sealed class znLeaderInfosPacket() : znWebPacket<znLeaderInfosPacket.ResponseData>("/LeaderInfos", server => server.LeaderInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znCharacterInfoParam> leaderList = [];
        public znLeaderLevelSyncInfoParam levelSyncInfo = new();
    }

    public static void Request() => new znLeaderInfosPacket().Send();

    public static void Response(ResponseData data)
    {
        var isFirst = Player.leaderInfolist.Count == 0;
        foreach (var record in data.leaderList)
        {
            var leader = isFirst ? new() : Player.leaderInfolist.Find(known => known.key == record.key);
            leader?.SetData(record, record.uid, znAttributeType.Count, null);
            if (isFirst) Player.leaderInfolist.Add(leader!);
        }
        Player.levelSyncInfo = data.levelSyncInfo;
    }
}

/// <summary>Asks for the decks.</summary>
public sealed class znDeckInfosPacket() : znWebPacket<znDeckInfosPacket.ResponseData>("/DeckInfos", server => server.BattleDeckInfos)
{
    public class ResponseData : znwResponse
    {
        public List<znBattleDeckInfoParam> presetInfo = [];
    }

    public static void Request() => new znDeckInfosPacket().Send();

    public static void Response(ResponseData data) => Player.battleDeck = data.presetInfo;
}
