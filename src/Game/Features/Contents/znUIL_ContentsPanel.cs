/*
 * Lists the dungeon groups as doors and opens the info panel for the first dungeon behind the
 * pressed door. The list picks and orders the groups, and each item fills itself from its own
 * group. The period decides whether a door is listed at all; the open condition only decides
 * whether it looks locked, and it is tested again on entry.
 */
namespace Wardens.Game;

/// <summary>The dungeons, a door for each.</summary>
public sealed class znUIL_ContentsPanel : znUIPanelHaveTitleBar
{
    [Child("ListView")] public znUIContentsListView listView;

    public override void SetData()
    {
        UpdateTitleBar(znE_NEED_GOODS_CONTENTS.Contents);
        UpdateContentsHelp(znE_CONTENTS_HELP_TYPE.Dungeon, 1);
        listView.SetData();
    }
}

/// <summary>The dungeons that are on.</summary>
public sealed class znUIContentsListView : znUIListView<znUIContentsItem>
{
    public void SetData()
    {
        var now = znGameUtil.GetServerTime();
        // The && binds tighter than the ||: a group without a period is always kept, one with a
        // period only from startTime to endTime, both included.
        Fill(All<znDataInfoContentsGroup>().Where(group => !znGameUtil.HasPeriod(group.startTime, group.endTime) || group.startTime <= now && now <= group.endTime)
            .OrderBy(group => group.index).ToList(), (item, group) => item.SetData(group));
    }

    /// <summary>
    /// Reads the data that SetData gave to the items, so the list must be filled first. A type that
    /// is not listed gives null.
    /// </summary>
    public znUIContentsItem? GetItem(znE_CONTENTS_TYPE type) => itemList.FirstOrDefault(item => item.data.type == type);
}

/// <summary>A dungeon's door: what lies behind it, what it gives, and whether it is open.</summary>
public sealed class znUIContentsItem : Widget
{
    [Child] Image BG;
    [Child] Text Name, SubTitle, PeriodText;
    [Child] Node Notify, LockInfo, EventImg, DateTimeBG;
    [Child] znUIContentsRewardList Rewards;

    public znDataInfoContentsGroup data { get; private set; } = null!;

    znE_CONTENTS_OPEN_TYPE Open => znGameUtil.GetOpenDungeonType(data.type);

    public void SetData(znDataInfoContentsGroup group)
    {
        data = group;
        var first = group.GetContents(0);
        // The group's own picture and name come first. Where they are null or empty, those of its
        // first dungeon are used, and failing that an empty string.
        znAddressables.LoadImage("Contents", group.bgName is { Length: > 0 } own ? own : first?.bg ?? "", BG);
        Name.Value = group._name is { Length: > 0 } name ? name : first?._name ?? "";
        if (Find<znDataInfoStage>(first?.stage ?? 0) is { } stage) Rewards.SetData(stage.type, group.rewardKey, new(MaxShown: 5, IsCounted: false));
        var isOpen = otherDataList.IsContentsOpen(Open);
        LockInfo.Active = !isOpen;
        Name.Color = Theme.ColorOf(isOpen ? "paper" : "mist");
        SubTitle.Value = !isOpen ? otherDataList.GetContentsOpenConditionMessage(Open) : first is null ? "" : znGameText.GetText(first.subTitle);
        Notify.Active = isOpen && Player.GetContentsInfo(group.type) is { } progress && znDungeonAlarmCheck.CheckGroup(progress);
        EventImg.Active = group.isEvent;
        var left = group.endTime - znGameUtil.GetServerTime();
        // The server time is read again after the list was filtered, so the period may have ended
        // in between. Then left is negative and the label is hidden.
        DateTimeBG.Active = znGameUtil.HasPeriod(group.startTime, group.endTime) && left >= TimeSpan.Zero;
        if (DateTimeBG.Active) PeriodText.Value = znGameText.GetTimeTwoPartShortString(group.endTime);
    }

    [Button("BtnEnter")]
    void Enter()
    {
        if (otherDataList.ContentsCheckAndMessage(Open) && data.GetContents(0) is { } first) Ui.CreatePanel("UIL_ContentsInfoPanel", first);
    }
}
