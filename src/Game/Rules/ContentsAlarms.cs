/*
 * Works out what waits for the player in quests, passes, events, dungeons, portraits, requests and
 * time rewards, from the current state of Player. The checks keep no state of their own: they read
 * the lists anew on a call, and where several things can wait they gather bits in a znAttrFlags.
 * Narrow bool methods for one quest type, reward or event hold the conditions, and the broader
 * checks build on them. znPassRewardAlarmCheck takes its quest tabs from znQuestAlarmCheck, and
 * znMenuAlarmCheck sums up other checks for the lobby.
 */
namespace Wardens.Game;

/// <summary>Finds quests whose rewards wait.</summary>
public static class znQuestAlarmCheck
{
    public static znAttrFlags<znQuestAlarmType> Check()
    {
        var found = new znAttrFlags<znQuestAlarmType>();
        found.SetAttr(znQuestAlarmType.Daily, Check(znE_QUEST_GROUP_TYPE.Daily));
        found.SetAttr(znQuestAlarmType.Week, Check(znE_QUEST_GROUP_TYPE.Week));
        found.SetAttr(znQuestAlarmType.Achieve, Check(znE_QUEST_GROUP_TYPE.Achieve));
        return found;
    }

    public static bool Check(znE_QUEST_GROUP_TYPE type) => IsRewardWaiting(type, _ => true);

    /// <summary>The same for the quests of a battle pass.</summary>
    public static znAttrFlags<znQuestAlarmType> CheckPassQuest(znBattlePassInfoParam pass)
    {
        var found = new znAttrFlags<znQuestAlarmType>();
        found.SetAttr(znQuestAlarmType.Daily, CheckPass(znE_QUEST_GROUP_TYPE.Pass_Daily, pass.seasonKey));
        found.SetAttr(znQuestAlarmType.Week, CheckPass(znE_QUEST_GROUP_TYPE.Pass_Weekly, pass.seasonKey));
        found.SetAttr(znQuestAlarmType.Achieve, CheckPass(znE_QUEST_GROUP_TYPE.Pass_Achieve, pass.seasonKey));
        return found;
    }

    /// <summary>
    /// The season is compared because the type alone does not tell passes apart. A quest whose row
    /// is not a znDataInfoPassQuest never counts.
    /// </summary>
    public static bool CheckPass(znE_QUEST_GROUP_TYPE type, int seasonKey) => IsRewardWaiting(type, quest => quest.data is znDataInfoPassQuest row && row.seasonKey == seasonKey);

    /// <summary>
    /// A quest waits when it is complete, its reward is not taken and isMeant accepts it. If the
    /// player has no group of this type, the lookup gives null and the answer is false.
    /// </summary>
    static bool IsRewardWaiting(znE_QUEST_GROUP_TYPE type, Func<znQuestItemData, bool> isMeant) =>
        Player.questGroupInfos.Find(group => group.type == type)?.infoList.Exists(quest => quest.IsComplete() && !quest.IsGetReward() && isMeant(quest)) == true;
}

/// <summary>Finds rewards of a battle pass that wait.</summary>
public static class znPassRewardAlarmCheck
{
    /// <summary>Looks behind all tabs of a pass.</summary>
    public static znAttrFlags<znBattlePassAlarmType> Check(znBattlePassInfoParam? pass)
    {
        var found = new znAttrFlags<znBattlePassAlarmType>();
        if (pass is null || Find<znDataInfoPassRewardSeason>(pass.seasonKey) is not { } season) return found;
        // Comes before the test of the last step, so that rewards not yet taken still show when
        // the quests no longer matter.
        found.SetAttr(znBattlePassAlarmType.Reward, CheckAvailable(pass));
        // A player at the last step has no use for more points.
        if (Player.GetBattlePassLevel(season) >= season.rewardList.Count) return found;
        // The two enums number their tabs differently: Daily is 2 in znQuestAlarmType but 4 in
        // znBattlePassAlarmType. So each flag is carried over by name, not by copying attr.
        var quests = znQuestAlarmCheck.CheckPassQuest(pass);
        found.SetAttr(znBattlePassAlarmType.Daily, quests.IsAttr(znQuestAlarmType.Daily));
        found.SetAttr(znBattlePassAlarmType.Week, quests.IsAttr(znQuestAlarmType.Week));
        found.SetAttr(znBattlePassAlarmType.Achieve, quests.IsAttr(znQuestAlarmType.Achieve));
        return found;
    }

    public static bool CheckAvailable(znBattlePassInfoParam pass)
    {
        // A cost of 0 or less would spoil the division below, so such a season reports nothing, as
        // does an unknown one.
        if (Find<znDataInfoPassRewardSeason>(pass.seasonKey) is not { levelupCost: > 0 } season) return false;
        // The cast drops the started level: 250 points at a cost of 100 give level 2.
        var level = (int)(Player.goodsInfo.GetGoods(season.pointType) / season.levelupCost);
        // TakeWhile ends at the first reward above the level, so this counts on rewardList rising
        // by needValue. With needs of 1, 2 and 3 at level 2, the first two are looked at.
        return season.rewardList.TakeWhile(reward => reward.needValue <= level).Any(reward => CheckAvailable(reward, pass));
    }

    /// <summary>
    /// Leaves the level to the caller. The normal track is open to all, while the special and
    /// premium ones count only once bought: with the normal reward taken and nothing bought, this
    /// is false.
    /// </summary>
    public static bool CheckAvailable(znDataInfoPassReward reward, znBattlePassInfoParam pass) => !pass.normalRewardList.Contains(reward._key)
        || pass.buySpecial && !pass.specialRewardList.Contains(reward._key) || pass.buyPremium && !pass.premiumRewardList.Contains(reward._key);
}

/// <summary>Finds rewards of common passes that wait.</summary>
public static class znCommonPassRewardChecker
{
    public static bool Check(znCommonPassWrapper passes) => passes.infoList.Exists(Check);

    /// <summary>The same for the pass of one group.</summary>
    public static bool Check(int groupKey) => Player.commonPassInfo.GetInfo(groupKey) is { } pass && Check(pass);

    static bool Check(znCommonPassInfoParam pass)
    {
        // If the group or its quest is not found, the progress counts as 0.
        var quest = Find<znDataInfoCommonPassGroup>(pass.key)?.questKey;
        return znGameUtil.IsAvailableCommonPassReward(pass, (int)(Player.commonPassQuestList.Find(info => info.key == quest)?.value ?? 0));
    }
}

/// <summary>Finds what waits in the running events.</summary>
public static class znEventAlarmCheck
{
    static List<znEventInfoItem> Events => Player.eventInfo;

    public static znAttrFlags<znEventAlarmType> Check() => Events.Exists(Check) ? new(znEventAlarmType.EventInfo) : new();

    /// <summary>A bit for each event in which something waits.</summary>
    public static ulong CheckIndex()
    {
        // Bit n belongs to the event at index n of Player.eventInfo, so events 0 and 2 give 1 + 4
        // = 5. The mask is only good for the order the list has now, and has room for 64 events.
        var found = 0ul;
        for (var index = 0; index < Events.Count; index++)
            if (Check(Events[index])) found |= 1ul << index;
        return found;
    }

    /// <summary>
    /// An index outside the list gives false instead of an exception.
    /// </summary>
    public static bool Check_TotalReward(int index) => Events.ElementAtOrDefault(index) is { } info && Check_TotalReward(info);

    /// <summary>True when the last reward of an event waits.</summary>
    public static bool Check_TotalReward(znEventInfoItem info) => info.data.isOpen && info.IsTotalComplete() && !info.param.isGetReward;

    /// <summary>True when a reward waits for a step that was reached, or for a quest that is done.</summary>
    public static bool Check_RewardItems(znEventInfoItem info)
    {
        // These two kinds of event track waiting rewards by themselves, so they are asked before
        // the common reward list.
        if (info is { data.isOpen: true } and (znEventQuestProgress { isQuestWaiting: true } or znRouletteEventInfo { isStepWaiting: true })) return true;
        // The open test sits in the loop condition, so a closed event skips the loop and gives
        // false.
        for (var index = 0; info.data.isOpen && index < info.param.rewardList.Count; index++)
            if (info.isCompleteItem(index) && !info.param.rewardList[index].isGetReward) return true;
        return false;
    }

    public static bool Check_RouletteTokenCount(znEventInfoItem info) =>
        info is znRouletteEventInfo { data: { type: znE_EVENT_UI_TYPE.UIType7, isOpen: true } row } roulette && row.IsValid() && roulette.IsValidUse();

    /// <summary>Something of this event can be taken now.</summary>
    public static bool Check(znEventInfoItem info) => info.HasTab && (Check_TotalReward(info) || Check_RewardItems(info) || Check_RouletteTokenCount(info));
}

/// <summary>Finds dungeons that can be entered, and those that can be swept.</summary>
public static class znDungeonAlarmCheck
{
    public static znAttrFlags<znDungeonAlarmType> Check()
    {
        var found = new znAttrFlags<znDungeonAlarmType>();
        if (!otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.Dungeon)) return found;
        // Goes through the groups in order of type and stops at the first with something to do.
        // The result therefore describes one dungeon, not the sum of all. It counts on CheckGroup
        // filling the found that is passed in, since that is what gets returned.
        foreach (var group in Player.contentsInfoList.OrderBy(group => group.type))
            if (group.type < znE_CONTENTS_TYPE.Count && CheckGroup(group, found).attr != 0) break;
        return found;
    }

    public static bool CheckGroup(znContentsGroupInfoParam group) => CheckGroup(group, new()).attr != 0;

    public static bool CheckInfo(znE_CONTENTS_TYPE type, int key) =>
        Player.GetContentsInfo(type) is { } group && group.GetContentsInfo(key) is { } contents && CheckInfo(group, contents, new()).attr != 0;

    static znAttrFlags<znDungeonAlarmType> CheckGroup(znContentsGroupInfoParam group, znAttrFlags<znDungeonAlarmType> found)
    {
        foreach (var contents in group.contentsList)
            if (CheckInfo(group, contents, found).attr != 0) break;
        return found;
    }

    static znAttrFlags<znDungeonAlarmType> CheckInfo(znContentsGroupInfoParam group, znContentsInfoParam contents, znAttrFlags<znDungeonAlarmType> found)
    {
        // Contents without a row or a group, or of a type that is not open yet, leave found as it
        // was.
        if (Find<znDataInfoContents>(contents.key) is not { group: { } row } || !otherDataList.IsContentsOpen(znGameUtil.GetOpenDungeonType(row.type))) return found;
        var now = znGameUtil.GetServerTime();
        // Both ends belong to the period: a dungeon still counts at the very moment of endTime.
        if (now < row.startTime || now > row.endTime) return found;
        // Either is enough: some of the goods that entry costs, or an adCount above 0 on the
        // group.
        if (Player.goodsInfo.GetGoods(row.costType) > 0 || group.adCount > 0) found.SetAttr(znDungeonAlarmType.Enter);
        // The callers stop once a bit is set, so found arrives empty and a bit here means Enter
        // was just set. Sweep thus never comes without Enter: a last grade of 5 gives 2 + 4 = 6, a
        // grade of 4 only 2.
        if (found.attr != 0 && contents.GetLastContentsInfo() is { grade: > 4 }) found.SetAttr(znDungeonAlarmType.Sweep);
        return found;
    }
}

/// <summary>Finds portraits and frames whose quests are done.</summary>
public static class znPortraitAlarmCheck
{
    public static znAttrFlags<znPortraitAlarmType> Check()
    {
        var found = new znAttrFlags<znPortraitAlarmType>();
        found.SetAttr(znPortraitAlarmType.Portrait, Check(Player.GetPortraitGroupInfo(znE_PORTRAIT_TYPE.Portrait)));
        found.SetAttr(znPortraitAlarmType.Frame, Check(Player.GetPortraitGroupInfo(znE_PORTRAIT_TYPE.Frame)));
        return found;
    }

    public static bool Check(znPortraitGroupInfo? group) => group?.infoList.Exists(Check) == true;

    /// <summary>
    /// A portrait that is already on, or that has no quest, never waits.
    /// </summary>
    public static bool Check(znPortraitInfo portrait) => !portrait.param.isOn && portrait.questInfo?.IsComplete() == true;
}

/// <summary>Finds requests that wait for wardens, or for their reward to be taken.</summary>
public static class znRequestAlarmCheck
{
    public static znAttrFlags<znRequestAlarmType> Check() =>
        otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.Request) && Player.requestInfo.infoList.Exists(NeedsAttention) ? new(znRequestAlarmType.Request) : new();

    /// <summary>
    /// A request under way counts from the moment its end time is reached, even while its state
    /// still says Proceeding.
    /// </summary>
    static bool NeedsAttention(znRequestInfoParam request) => request.state switch
    {
        znRequestState.Common or znRequestState.Complete => true,
        znRequestState.Proceeding => znGameUtil.GetServerTime().Ticks >= request.endTicks,
        _ => false,
    };
}

/// <summary>Finds out whether the first immediate time reward of the day was not taken yet.</summary>
public static class znTimeRewardAlarmCheck
{
    public static znAttrFlags<znTimeRewardAlarmType> Check() =>
        otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.ImmediatelyTimeReward) && Player.timeRewardBuyCount == 0 ? new(znTimeRewardAlarmType.Immediately) : new();
}

/// <summary>Finds what waits behind the entries of the lobby's menu.</summary>
public static class znMenuAlarmCheck
{
    public static znAttrFlags<znMenuAlarmType> Check()
    {
        var (found, relation) = (new znAttrFlags<znMenuAlarmType>(), znRelationAlarmCheck.Check());
        found.SetAttr(znMenuAlarmType.Collect, znCollectAlarmCheck.Check().attr != 0);
        found.SetAttr(znMenuAlarmType.Relation, relation);
        found.SetAttr(znMenuAlarmType.Attendance, !Player.isAttendance);
        // The open test comes first, so the sub-quests are not looked at while that content is
        // closed.
        found.SetAttr(znMenuAlarmType.SubQuest, otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.SubQuest) && znSubQuestOpenChecker.Check());
        found.SetAttr(znMenuAlarmType.Request, znRequestAlarmCheck.Check().attr != 0);
        found.SetAttr(znMenuAlarmType.Artifact, znArtifactNoticeCheck.Check());
        return found;
    }
}
