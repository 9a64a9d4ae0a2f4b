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
        var open = All<znDataInfoEvent>().Where(row => row.isOpen && row.IsValid()).Select(row => row._key).ToList();
        var known = data.infoList.ConvertAll(info => info.key);
        List<int> add = [.. open.Except(known)], remove = [.. known.Except(open)], twice = [.. known.CountBy(key => key).Where(key => key.Value > 1).Select(key => key.Key)];
        if (add.Count + remove.Count + twice.Count > 0) znEventInfosPacket.Request(add, remove, twice);
        else znEventListBuilder.SetEvent(data.infoList);
        WithPanel<znUILobby>(lobby => lobby.SetEvent());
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

/// <summary>Brings the progress of quests in events to the player. The server tells it unasked.</summary>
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

    public static void Response(ResponseData data) => znUIManager.Instance.ShowRewardUI(data.rewardList);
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
        if (data.rewardList.Count == 0) znUIManager.Instance.MessageBoxGameText("GT_No_Get_Reward");
        else znUIManager.Instance.ShowRewardUI(data.rewardList);
    }
}

/// <summary>Makes what screens show of the events.</summary>
public static class znEventListBuilder
{
    public static void SetEvent(List<znEventInfoParam> infoList) =>
        znGameInfo.Instance.eventInfo.ReplaceWith(infoList.Select(znEventInfoItem.Create).OfType<znEventInfoItem>());
}
