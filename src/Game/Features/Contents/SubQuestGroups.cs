/*
 * Lists the side quest groups that are on, and the quests inside one group. Entering a group opens
 * the panel named in its data and hands the group over as the subject, which znSubQuestUI_Base
 * keeps for its SetData. The detail panel then shows the group's total progress and one item per
 * quest, from which a quest is entered or its final reward is claimed. Progress is read from
 * Player on every fill, so a change shows only after SetData runs again.
 */
namespace Wardens.Game;

/// <summary>The side quests, group by group.</summary>
public sealed class znUISubQuestPanel : znUIPanelHaveTitleBar
{
    [Child("ListView")] public znUISubQuestGroupListView listView;

    public override void SetData()
    {
        UpdateTitleBar(znE_NEED_GOODS_CONTENTS.SubQuest);
        UpdateContentsHelp(znE_CONTENTS_HELP_TYPE.SubQuest, 1);
        listView.SetData();
    }
}

/// <summary>The groups that are on.</summary>
public sealed class znUISubQuestGroupListView : znUIListView<znUISubQuestGroupListItem>
{
    public void SetData() => Fill(All<znDataInfoSubQuestGroup>().Where(znGameUtil.IsVailedSubQuestGroup).ToList(), (item, group) => item.SetData(group));

    /// <summary>
    /// Gives null when no group of that type is in the list, for instance because its period is
    /// over.
    /// </summary>
    public znUISubQuestGroupListItem? GetItem(znE_SUBQUEST_GROUP_TYPE type) => itemList.FirstOrDefault(item => item.groupType == type);
}

/// <summary>A group of side quests: how far it is, and how long it is on.</summary>
public sealed class znUISubQuestGroupListItem : Widget
{
    [Child] Image Icon;
    [Child] Text TextName, TextDesc, TextProgress, TextRemainTime;
    [Child] Node RemainTime, EventImage, Notify;

    znDataInfoSubQuestGroup _data = null!;

    /// <summary>
    /// Reads _data, so it can be asked only after SetData.
    /// </summary>
    public znE_SUBQUEST_GROUP_TYPE groupType => _data.type;

    /// <summary>How many of a group's quests have paid their last reward.</summary>
    internal static int CountFinished(znDataInfoSubQuestGroup group) =>
        Player.SubQuestInfoCheckByKey(group._key, Player.GetSubQuestInfo(group.type)?.firstRewardList ?? []);

    public void SetData(znDataInfoSubQuestGroup group)
    {
        _data = group;
        (TextName.Value, TextDesc.Value) = (group._name, group.GetDesc());
        EventImage.Active = group.subType == znSubQuestSubType.EventMission;
        Notify.Active = znSubQuestOpenChecker.Check(group);
        znAddressables.LoadImage("Contents", group.icon, Icon);
        TextProgress.Value = $"{CountFinished(group)}/{group.subQuestCount}";
        // Only a group with a period shows a remaining time; its text is then made anew from
        // endTime each second, and other groups pass null instead of an action.
        RemainTime.Active = znGameUtil.HasPeriod(group.startTime, group.endTime);
        RunEachSecond(RemainTime.Active ? () => TextRemainTime.Value = znGameText.GetTimeTwoPartShortString(group.endTime) : null);
    }

    [Button("BtnEnter")]
    void Enter()
    {
        Ui.CreatePanel(_data.uiPrefabName, _data);
        // Only these two types of group report to the guide quests, each under its own key, and
        // only after the panel was asked for.
        if (_data.type is znE_SUBQUEST_GROUP_TYPE.WardenStory or znE_SUBQUEST_GROUP_TYPE.Manual)
            RulesHost.Now.ReportGuideQuest(znE_QUEST_TYPE.OpenUI, _data.type == znE_SUBQUEST_GROUP_TYPE.Manual ? "Subquest_Manual" : "Subquest_WardensStory", 1);
    }
}

/// <summary>A screen for the quests of one group.</summary>
public abstract class znSubQuestUI_Base : znUIPanelHaveTitleBar, IHasSubject<znDataInfoSubQuestGroup>
{
    /// <summary>
    /// Stays null until a subject is handed over; a subclass may set it itself, as the detail panel
    /// does after a battle.
    /// </summary>
    protected znDataInfoSubQuestGroup? data { get; set; }

    void IHasSubject<znDataInfoSubQuestGroup>.ReceiveSubject(znDataInfoSubQuestGroup group) => data = group;

    /// <summary>Called when one of the quests has changed.</summary>
    public virtual void SetData(int questKey) => SetData();
}

/// <summary>The quests of a group, below their total progress.</summary>
public sealed class znSubQuestUI_DetailPanel : znSubQuestUI_Base
{
    [Child("ListView")] znUIListView<znSubQuestUI_ListItem_Detail> listView;
    [Child] Text TextName, TextDesc, TextProgress;
    [Child] Image Icon;
    [Child] Bar SliderProgress;

    public override void SetData()
    {
        // Back from a battle the panel is a new one.
        if (data is null && Player.battleInfo.IsSubQuestStage) data = Find<znDataInfoSubQuest>(Player.battleInfo.param)?.group;
        // A group can run out while its screen is open, so this is tested on every fill. The rest
        // of the method uses data without a null check and so relies on this test to turn null
        // away.
        if (!znGameUtil.IsVailedSubQuestGroup(data))
        {
            znGameMessageManager.Instance.SetGameText("GT_Period_End_Desc");
            NextFrame(Ui.AllBackUI);
            return;
        }
        UpdateTitleBar(znE_NEED_GOODS_CONTENTS.SubQuest);
        UpdateContentsHelp(znE_CONTENTS_HELP_TYPE.SubQuest, 1);
        SetTitleName(data!._name);
        (TextName.Value, TextDesc.Value) = (data._name, data.GetDesc());
        znAddressables.LoadImage("Contents", data.icon, Icon);
        // The cast keeps the division from being a whole-number one, and a group without quests
        // gives 0 rather than 0/0. With 3 of 8 finished, share is 0.375 and the text gets 38,
        // since Math.Round takes 37.5 to the even neighbour.
        var share = data.subQuestCount == 0 ? 0 : (float)znUISubQuestGroupListItem.CountFinished(data) / data.subQuestCount;
        TextProgress.Value = znGameText.GetText("GT_Progress", Math.Round(share * 100));
        SliderProgress.Value = share;
        // The key settles the order of quests that have the same index.
        listView.Fill(data.subQuestList.OrderBy(quest => (quest.index, quest._key)).ToList(), (item, quest) => item.SetData(quest));
    }
}

/// <summary>A side quest: how far it is, what it gives at the end, and what keeps it closed.</summary>
public sealed class znSubQuestUI_ListItem_Detail : Widget
{
    [Child] Text TextTitle, TextDesc, TextProgress, txtLock;
    [Child] Image Bg;
    [Child] znUIOfflineRewardItem OfflineRewardItem;
    [Child] Bar Progress;
    [Child] Node BtnEnter, BtnGetReward, Clear, Lock;
    [Child("BtnEnter/Notify")] Node Notify;

    znDataInfoSubQuest data = null!;

    public int key => data._key;

    public void SetData(znDataInfoSubQuest quest)
    {
        data = quest;
        (TextTitle.Value, TextDesc.Value) = (quest._name, quest.GetDesc());
        znAddressables.LoadImage(quest.uiAtlas, quest.bg, Bg);
        if (Need<znDataInfoReward>(quest.finalRewardKey) is { } reward) OfflineRewardItem.SetData(reward.GetInfoParam());
        // Lock.Active also holds the state that Enter tests, so it must be set on every fill.
        Lock.Active = !znGameUtil.CheckSubQuestCondition(quest.conditionType, quest.conditionValue);
        if (Lock.Active) txtLock.Value = znGameUtil.GetSubQuestConditionText(quest.conditionType, quest.viewOepnValue);
        var group = Player.GetSubQuestInfo(quest.type);
        var isPaid = group?.firstRewardList.Contains(quest._key) == true;
        // A paid quest counts as complete without a look at its clearList. For others the cleared
        // stages are counted, or 0 when the player has no record of the quest.
        var cleared = isPaid ? quest.stageCount : group?.GetContentsInfo(quest._key)?.clearList.Count ?? 0;
        TextProgress.Value = $"{cleared}/{quest.stageCount}";
        (Progress.Max, Progress.Value) = (Math.Max(quest.stageCount, 1), cleared);
        // Without the first test a quest with no stages would count as done, since 0 >= 0. With 4
        // of 5 stages cleared only BtnEnter shows; with 5 of 5 only BtnGetReward; once paid, Clear
        // and BtnEnter.
        var isDone = quest.stageCount > 0 && cleared >= quest.stageCount;
        (Clear.Active, BtnGetReward.Active, BtnEnter.Active) = (isPaid, isDone && !isPaid, isPaid || !isDone);
        Notify.Active = znSubQuestOpenChecker.Check(quest);
    }

    [Button("BtnEnter")]
    void Enter()
    {
        if (!Lock.Active) Ui.CreatePanel("UISubQuestInfoPanel", data);
    }

    [Button("BtnGetReward")]
    void GetReward() => znSubQuestFinalRewardPacket.Request(data);
}
