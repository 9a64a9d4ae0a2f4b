namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>The player's events, to be compared with those that are on.</summary>
    public znResultCode EventInfoCheckData() => Answer(new znEventInfoCheckDataPacket.ResponseData { infoList = GetEvents() });

    public znResultCode EventInfos() => Answer(new znEventInfosPacket2.ResponseData { infoList = GetEvents() });

    /// <summary>Begins events that are on, ends those that are over, and keeps one record of each.</summary>
    public znResultCode AddEventInfo(znEventInfosPacket.RequestData data)
    {
        var events = db_account.eventInfo;
        var known = GetEvents().ConvertAll(info => info.key);
        foreach (var key in data.addList.Except(known))
            if (IsOn(key)) events.NewEventInfo(key, this);
        foreach (var key in data.removeList)
            if (!IsOn(key)) events.RemoveEventInfo(key);
        foreach (var key in data.duplicateList) events.RemoveDuplicateEventInfo(key);
        db_account.SaveEventInfo();
        EventInfos();
        return Answer(new znEventInfosPacket.ResponseData());

        static bool IsOn(int key) => znDataInfoManager.Find<znDataInfoEvent>(key) is { isOpen: true } row && row.IsValid();
    }

    List<znEventInfoParam> GetEvents()
    {
        var events = db_account.eventInfo;
        return
        [
            .. events.eventList.Select(info => Copy(info, new znEventInfoParam { _questInfo = info._questInfo })),
            .. events.eventList_2.Select(info => Copy(info, new znEventInfoParam_2
            {
                createTick = info.createTick,
                questInfosList = info.questInfosList.ConvertAll(day => new znQuestInfoParams { day = day.day, questInfoList = [.. day._questInfoList] }),
            })),
            .. events.eventList_3.Select(info => Copy(info, new znEventInfoParam_3
            {
                actionTick = info.actionTick, tokenCount = info.tokenCount, pointValue = info.pointValue, lotteryRewardList = info.LotteryrewardList,
            })),
        ];

        static znEventInfoParam Copy(znEventInfoBaseParm from, znEventInfoParam to)
        {
            (to.key, to.isGetReward, to.startTick, to.endTick, to.rewardList) = (from.key, from.isGetReward, from.startTick, from.endTick, from.rewardList);
            return to;
        }
    }
}
