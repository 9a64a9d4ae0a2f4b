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
        var open = znDataInfoManager.Instance.GetDatas(znDataInfoType.Event).Values.Cast<znDataInfoEvent>().Where(row => row.isOpen && row.IsValid()).Select(row => row._key).ToList();
        var known = data.infoList.ConvertAll(info => info.key);
        List<int> add = [.. open.Except(known)], remove = [.. known.Except(open)], twice = [.. known.CountBy(key => key).Where(key => key.Value > 1).Select(key => key.Key)];
        if (add.Count + remove.Count + twice.Count > 0) znEventInfosPacket.Request(add, remove, twice);
        else znEventListBuilder.SetEvent(data.infoList);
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

/// <summary>Makes what screens show of the events.</summary>
public static class znEventListBuilder
{
    public static void SetEvent(List<znEventInfoParam> infoList) =>
        znGameInfo.Instance.eventInfo.ReplaceWith(infoList.Select(znEventInfoItem.Create).OfType<znEventInfoItem>());
}
