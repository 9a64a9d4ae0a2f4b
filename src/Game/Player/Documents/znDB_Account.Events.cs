namespace Wardens.Game;

public sealed partial class znDB_Account
{
    /// <summary>Brings the saved events in line with those that are running, and makes their quests count.
    /// All others rest in the save, so that a wrong clock ends none.</summary>
    public void InitEvent()
    {
        var now = znGameUtil.GetServerTime().Ticks;
        foreach (var info in eventInfo.All)
            if (info.endTick <= now) Server.SendUntaken(info);
        RestEventGoods();
        Follow(nameof(eventInfo.eventList), eventInfo.eventList);
        Follow(nameof(eventInfo.eventList_2), eventInfo.eventList_2);
        Follow(nameof(eventInfo.eventList_3), eventInfo.eventList_3);
        SaveEventInfo();

        void Follow<T>(string list, List<T> events) where T : znSavedEvent
        {
            var known = events.ToHashSet();
            this.Follow(nameof(eventInfo), events, info => Term.GetSaveKey(info.key, info.returns), All<znDataInfoEvent>().Where(row => row.isOn),
                row => Term.GetSaveKey(row._key, row.returns), _ => null, list);
            // Drops records of an earlier run, and repeating events that have just come back from rest: both begin anew.
            events.RemoveAll(info => Find<znDataInfoEvent>(info.key)! is var row
                && (info.endTick <= row.startTime.Ticks || row.process != znE_EVENT_PROCESS_TYPE.Normal && !known.Contains(info)));
            foreach (var info in events) info.FollowTable(Find<znDataInfoEvent>(info.key)!, Server);
        }
    }

    /// <summary>Moves the coins of events that are over from the purse to their records, unless a running event uses the same coins.</summary>
    public void RestEventGoods()
    {
        var used = All<znDataInfoEvent>().Where(row => row.isOn).Select(row => row.resetGoodsType).ToHashSet();
        foreach (var info in eventInfo.All)
        {
            if (Find<znDataInfoEvent>(info.key) is not { } row || used.Contains(row.resetGoodsType) || goodsInfo.GetGoods(row.resetGoodsType) is var held && held <= 0) continue;
            info.coins += held;
            Server.ResetGoods(row.resetGoodsType);
            SaveEventInfo();
        }
    }

    /// <summary>Restarts the events that begin anew with this reset.</summary>
    void ResetEventInfo(znE_TIMER_TYPE type)
    {
        Reset(eventInfo.eventList, znE_EVENT_PROCESS_TYPE.Repeat, SaveEventInfo);
        Reset(eventInfo.eventList_2, znE_EVENT_PROCESS_TYPE.Repeat, SaveEventInfo);
        Reset(eventInfo.eventList_3, znE_EVENT_PROCESS_TYPE.Daily, SaveEventInfo);

        void Reset<T>(List<T> events, znE_EVENT_PROCESS_TYPE process, Action<T> save) where T : znSavedEvent
        {
            foreach (var info in events)
            {
                if (Need<znDataInfoEvent>(info.key) is not { } row || row.process != process || row.resetType != type) continue;
                Server.SendUntaken(info);
                info.Reset(Server);
                save(info);
            }
        }
    }

    /// <summary>Delivers the operators' letters: those that are waiting, and from now on each new one.</summary>
    void InitAdminReward()
    {
        var now = znGameUtil.GetServerTime().Ticks;
        if (adminReward.infoList.RemoveAll(receipt => receipt.removeTime < now) > 0) SaveDataNow(nameof(adminReward));
        znFBManager.Instance.community.SetRewardCallback(letter =>
        {
            if (!CheckAdminReward(letter.rewardInfo, letter.sendHour)) return;
            var isAdded = Server.PostAdd([znDeepCopy.Copy(letter.rewardInfo)], letter.sendHour);
            // The receipt stays for as long as the letter could be given again.
            if (letter.sendHour == 0 || isAdded) Server.AddAdminReward(letter.rewardInfo, letter.period);
        });
    }

    /// <summary>True when a letter of the operators is due: once, or for daily letters once a day from a given hour on.</summary>
    bool CheckAdminReward(znPostInfoParam post, int sendHour)
    {
        if (adminReward.infoList.Find(receipt => receipt.uid == post.id) is not { } known) return true;
        var now = znGameUtil.GetServerTime();
        return known.isDaily && (known.day != now.Day || sendHour > 0 && now.Hour >= sendHour);
    }
}
