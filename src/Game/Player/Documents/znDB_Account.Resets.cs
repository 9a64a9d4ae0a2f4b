namespace Wardens.Game;

public sealed partial class znDB_Account
{
    public override void OnResetDaily()
    {
        SaveTodayLogin(false);
        SaveAttendance(false);
        ResetDungionTicket();
        foreach (var buff in accountBuff.infoList) buff.count = Lists.accountBuff.Find(row => row.index == buff.index)?.resetCount ?? 0;
        SaveData1s(nameof(accountBuff));
        timeReward.CountReset();
        SaveTimeRewardBuyCount();
        ResetEventInfo(znE_TIMER_TYPE.Daily);
        ThreeDayAddDay();
        ResetStoryTicket();
        if (isDungeonPlus) AddPlusReward("Dungeon", otherData.dungeon_Plus_Ticket_Reward);
        if (isRunePlus) AddPlusReward("Rune", otherData.rune_Plus_Ticket_Reward);
    }

    public override void OnResetWeekly() => ResetEventInfo(znE_TIMER_TYPE.Weekly);

    public override void OnResetWeekly2() => ResetEventInfo(znE_TIMER_TYPE.Weekly_2);

    public override void OnResetMonthly() => ResetEventInfo(znE_TIMER_TYPE.Monthly);

    /// <summary>Adds the story tickets if the player holds fewer than the limit. The new total may exceed it.</summary>
    public void ResetStoryTicket()
    {
        var held = goodsInfo.GetGoods(znE_GOODS_TYPE.Stamina_Story);
        ResetTicket(znE_GOODS_TYPE.Stamina_Story, held < otherData.storyContentsMaxCount ? otherData.storyContentsWeekCount : 0, held);
        SaveGoods();
    }

    /// <summary>Gives the benefit of daily tickets for dungeons; the first come at once.</summary>
    public void GiveDungeonPlus()
    {
        isDungeonPlus = true;
        SaveDungeonPlus();
        AddPlusReward("Dungeon", otherData.dungeon_Plus_Ticket_Reward);
    }

    /// <summary>Gives the benefit of daily tickets for runes; the first come at once.</summary>
    public void GiveRunePlus()
    {
        isRunePlus = true;
        SaveRunePlus();
        AddPlusReward("Rune", otherData.rune_Plus_Ticket_Reward);
    }

    /// <summary>Refills the tickets of dungeons, side quests and rankings, each by its daily amount and up to its limit.</summary>
    void ResetDungionTicket()
    {
        foreach (var row in All<znDataInfoContentsGroup>()) Refill(row.costType, row.dayCount, row.maxCount);
        foreach (var row in All<znDataInfoSubQuestGroup>())
            if (row.playType == znSubQuestPlayType.Cost) Refill(row.costType, row.dayCount, row.maxCount);
        foreach (var row in All<znDataInfoRankingGroup>()) Refill(row.costType, row.dayCount, row.maxCount);
        SaveGoods();
    }

    void Refill(znE_GOODS_TYPE type, int dayCount, int maxCount)
    {
        var held = Math.Truncate(goodsInfo.GetGoods(type));
        if (maxCount - held >= 1) ResetTicket(type, Math.Min(maxCount - held, dayCount), held);
    }

    void ResetTicket(znE_GOODS_TYPE type, double amount, double held)
    {
        goodsInfo.AddValue(type, amount);
        ItemLog.Add(type.ToString(), amount, held, goodsInfo.GetGoods(type), znLogReason.I_ResetTicket);
    }

    void ThreeDayAddDay()
    {
        if (!threeDayPassInfo.isBuy || threeDayPassInfo.day >= Lists.threeDayPassRewardList.Count) return;
        threeDayPassInfo.day++;
        SaveThreeDayPass();
    }

    /// <summary>Sends the daily tickets of a benefit by mail.</summary>
    void AddPlusReward(string name, int rewardGroup)
    {
        if (Need<znDataInfoRewardGroup>(rewardGroup)?.GetReward() is not { } reward) return;
        postInfoList.infoList.Add(znGameUtil.PostAdd(znGameText.GetText("GT_Account_Plus_Package_Post_Title"),
            znGameText.GetText($"GT_Account_Plus_Package_Post_Message_{name}"), 0, new znRewardInfoParam(reward)));
        SavePostInfo();
    }
}
