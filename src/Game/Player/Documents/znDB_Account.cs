namespace Wardens.Game;

/// <summary>What belongs to the player as a whole: purse, mail, guide quest, events and all that is counted by the day.</summary>
public sealed partial class znDB_Account : znDB_GameBase
{
    public bool isTodayLogin, isAttendance;

    /// <summary>Number of days in the current cycle on which the attendance reward was taken.</summary>
    public int attendance;

    public int portraitId, portraitFrameId;
    public string profileIntroduce = "";

    /// <summary>The server time up to which all resets have been done.</summary>
    public long lastLoginTick;

    /// <summary>Benefits that were bought: daily tickets for dungeons, and for runes.</summary>
    public bool isDungeonPlus, isRunePlus;

    public znGoodsInfo goodsInfo = new();
    public znQuestInfoParam_Server guideQuest = new();
    public znPostInfoWrapper postInfoList = new();
    public znInventoryItemInfoWrapper inventoryItems = new();
    public znCollectedRewardInfo collectedRewardList = new();
    public znAccountBuffInfoWrapper accountBuff = new();
    public znTimeRewardWrapper timeReward = new();
    public znAccountProfileLeaderListWrapper profileLeaders = new();
    public znAdminRewardWrapper adminReward = new();
    public znTutorialDoneInfoWrapper tutoDoneInfo = new();
    public znEventInfoParamWrapper eventInfo = new();
    public znThreeDayPassWrapper threeDayPassInfo = new();

    /// <summary>True while the player plays for the first time.</summary>
    public bool firstLogin { get; private set; }

    static znOtherDataTable Lists => otherDataList;

    public override void FirstLogin()
    {
        foreach (var goods in Lists.startGoodsInfo)
            if (goods.startValue > 0) goodsInfo.AddValue(goods.type, goods.startValue);
        SaveTimeReward();
        lastLoginTick = znGameUtil.GetServerTime().Ticks;
        firstLogin = true;
    }

    public override void Init()
    {
        // If the clock was ahead once, the player must not have to wait until that time comes.
        var now = znGameUtil.GetServerTime().Ticks;
        if (timeReward.PullBack(now)) SaveData1s(nameof(timeReward));
        if (lastLoginTick >= 0 && lastLoginTick <= now) return;
        lastLoginTick = Math.Clamp(lastLoginTick, 0, now);
        SaveLoginTime();
    }

    public override void FollowTables()
    {
        Follow(nameof(accountBuff), accountBuff.infoList, buff => buff.index, Lists.accountBuff, row => row.index,
            row => new() { index = row.index, count = row.resetCount });
        Follow(nameof(inventoryItems), inventoryItems.infoList, item => item.key, All<znDataInfoInventory>(), row => row._key, _ => null);
    }

    public override void LoadPostProcess()
    {
        InitGuideQuest();
        InitAdminReward();
        InitEvent();
        if (!profileLeaders.infoList.Append(profileLeaders.HeadKey).Any(key => key != 0 && !Server.IsOwn(key))) return;
        profileLeaders.infoList.RemoveAll(key => !Server.IsOwn(key));
        if (!Server.IsOwn(profileLeaders.HeadKey)) profileLeaders.HeadKey = 0;
        SaveProfileLeaders();
    }

    /// <summary>Opens the chance to buy the three-day pass.</summary>
    public void CreateThreeDayPass()
    {
        threeDayPassInfo = new() { expireBuyChanceTick = znGameUtil.GetServerTime().AddDays(1).Ticks };
        SaveThreeDayPass();
    }

    /// <summary>Draws the next repeating quest.</summary>
    public void GetNewRepeatQuest()
    {
        var rows = All<znDataInfoRepeatQuest>().Where(row => row.isActive).ToList();
        if (rows.Count > 0) guideQuest.NewData(znE_QUEST_GROUP_TYPE.Repeat, rows[znGameUtil.IntRandom(0, rows.Count)], Server);
    }

    public znAccountBuffInfoParam? GetAccounBuffInfo(int index) => accountBuff.infoList.Find(buff => buff.index == index);

    /// <summary>An id for a thing of the player. See <see cref="znGlobalObject.GenerateID32"/>.</summary>
    public static ulong GetUID(Func<ulong, bool>? isUsed = null) => (ulong)znGlobalObject.GenerateID32(isUsed);

    public void SaveLoginTime() => SaveDataNow(nameof(lastLoginTick));

    public void SaveTodayLogin(bool isLogin)
    {
        isTodayLogin = isLogin;
        SaveData1s(nameof(isTodayLogin));
    }

    /// <summary>Notes that the attendance reward was taken, or that a new day has begun. Only a new day restarts a full cycle.</summary>
    public void SaveAttendance(bool isTaken)
    {
        isAttendance = isTaken;
        if (isTaken) attendance++;
        else if (attendance >= otherData.maxAttendanceDay) attendance = 0;
        SaveData1s(nameof(isAttendance));
        SaveData1s(nameof(attendance));
    }

    /// <summary>Starts the clocks of the time reward. The second one keeps the seconds that were not paid.</summary>
    public void SaveTimeReward()
    {
        const long Step = 10 * TimeSpan.TicksPerSecond;
        var now = znGameUtil.GetServerTime().Ticks;
        timeReward.timeRewardTakeitTime = now;
        if (timeReward.timeRewardTakeitTime2 < 1) timeReward.timeRewardTakeitTime2 = now;
        else
        {
            var most = Server.db_vip.vipParam.TimeRewardMaxTime * TimeSpan.TicksPerSecond;
            timeReward.timeRewardTakeitTime2 = now - Math.Min(now - timeReward.timeRewardTakeitTime2, most) % Step;
        }
        SaveData1s(nameof(timeReward));
    }

    public void SaveGoods() => SaveData1s(nameof(goodsInfo));
    public void SaveLeaderStone() => SaveData1s(nameof(goodsInfo), nameof(goodsInfo.leaderStone));
    public void SaveQuest() => SaveData1s(nameof(guideQuest));
    public void SavePostInfo() => SaveData1s(nameof(postInfoList));
    public void SaveInventoryItem() => SaveData1s(nameof(inventoryItems));
    public void SaveInventoryItem(znInventoryItemInfoParam item) => SaveData1s(nameof(inventoryItems), nameof(inventoryItems.infoList), item);
    public void SaveCollectReward() => SaveData1s(nameof(collectedRewardList));
    public void SaveAccountBuffInfo(znAccountBuffInfoParam buff) => SaveData1s(nameof(accountBuff), nameof(accountBuff.infoList), buff);
    public void SaveTimeRewardBuyCount() => SaveData1s(nameof(timeReward), nameof(timeReward.buyCount));
    public void SaveTimeRewardFirstReward() => SaveData1s(nameof(timeReward), nameof(timeReward.firstBuyFree));
    public void SaveThreeDayPass() => SaveData1s(nameof(threeDayPassInfo));
    public void SaveTutoDoneInfo() => SaveData1s(nameof(tutoDoneInfo));
    public void SaveEventInfo() => SaveData1s(nameof(eventInfo));
    public void SaveEventInfo(znEventInfoParam_Server info) => SaveData1s(nameof(eventInfo), nameof(eventInfo.eventList), info);
    public void SaveEventInfo(znEventInfoParam_Server_2 info) => SaveData1s(nameof(eventInfo), nameof(eventInfo.eventList_2), info);
    public void SaveEventInfo(znEventInfoParam_Server_3 info) => SaveData1s(nameof(eventInfo), nameof(eventInfo.eventList_3), info);
    public void SavePortrait() => SaveData1s(nameof(portraitId));
    public void SavePortraitFrame() => SaveData1s(nameof(portraitFrameId));
    public void SaveIntroduce() => SaveData1s(nameof(profileIntroduce));
    public void SaveProfileLeaders() => SaveData1s(nameof(profileLeaders));
    public void SaveAdminReward(znAdminRewardInfoParam reward) => SaveDataNow(nameof(adminReward), nameof(adminReward.infoList), reward);
    public void SaveDungeonPlus() => SaveData1s(nameof(isDungeonPlus));
    public void SaveRunePlus() => SaveData1s(nameof(isRunePlus));

    void InitGuideQuest()
    {
        List<znQuestInfoParam_Server> guide = guideQuest is { groupType: znE_QUEST_GROUP_TYPE.Guide, key: > 0 } ? [guideQuest] : [];
        Follow(nameof(guideQuest), guide, quest => quest.key, All<znDataInfoQuest>(znDataInfoType.GuideQuest), row => row._key, _ => null);
        if (guide.Count > 0) guideQuest = guide[^1];
        if (guideQuest.key == 0)
        {
            if (Need<znDataInfoQuest>(otherData.guideQuestKey, znDataInfoType.GuideQuest) is { } first) guideQuest.NewData(znE_QUEST_GROUP_TYPE.Guide, first, Server);
        }
        else if (Find<znDataInfoQuest>(guideQuest.key, znGameUtil.GetQuestDataType(guideQuest.groupType)) is { } row)
        {
            if (row is znDataInfoRepeatQuest repeat && guideQuest._destValue > repeat.paramMax)
            {
                guideQuest._destValue = repeat.paramMax;
                SaveQuest();
            }
            guideQuest.CreateProcessor(Server);
        }
        else if (guideQuest.groupType == znE_QUEST_GROUP_TYPE.Repeat) guideQuest.SetEnd();
        else if (All<znDataInfoQuest>(znDataInfoType.GuideQuest).FirstOrDefault(quest => quest.next == 0) is { } last)
        {
            // The quest is gone from the tables: the guide is over, unless it comes back.
            guideQuest.NewData(znE_QUEST_GROUP_TYPE.Guide, last, Server);
            guideQuest.SetEnd();
            guideQuest.TutoDone(true);
        }
        if (!guideQuest.isGetReward) return;
        // After the end of the guide, repeating quests follow.
        GetNewRepeatQuest();
        SaveQuest();
    }
}
