/*
 * Lists the story groups and opens the stage panel of the one that is pressed. The list is not
 * filtered: a locked story stays visible with a hint about the warden it needs. CheckOpen serves
 * both the lock picture and the press, so the two follow the same rule.
 */
namespace Wardens.Game;

/// <summary>The stories of single wardens.</summary>
public sealed class znUIL_StoryPanel : znUIPanelHaveTitleBar
{
    [Child("ListView")] znUIListView<znUIStoryGroupListViewItem> listView;

    public override void SetData()
    {
        UpdateTitleBar(znE_NEED_GOODS_CONTENTS.StoryContents);
        listView.Fill(All<znDataInfoStoryGroup>().ToList(), (item, group) => item.SetData(group));
    }
}

/// <summary>The story of a warden, open as soon as he is with us.</summary>
public sealed class znUIStoryGroupListViewItem : Widget
{
    [Child] Image BG;
    [Child] Text Name, PeriodText, LockInfoHelpText;
    [Child] Node EventImg, DateTimeBG, LockInfo;
    [Child] Standee Figure;

    znDataInfoStoryGroup data = null!;

    /// <summary>
    /// A character record alone is not enough: at level 0 the warden does not count as owned and
    /// the story stays shut.
    /// </summary>
    public static bool CheckOpen(znDataInfoStoryGroup group) =>
        otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.Story) && Player.GetCharacterInfo(group.characterKey) is { level: > 0 };

    public void SetData(znDataInfoStoryGroup group)
    {
        data = group;
        BG.Node.Active = group.uiBG.Length > 0;
        if (BG.Node.Active) znAddressables.LoadImage("Contents", group.uiBG, BG);
        Name.Value = group._name;
        var hero = Find<znDataInfoCharacter>(group.characterKey);
        // For a warden that the player lacks, a character info is made up so that the figure can
        // still be drawn. An unknown character key shows no figure.
        Figure.Show(hero is null ? null : Player.GetCharacterInfo(hero._key) ?? znGameUtil.CreateCharacterInfo(hero._key, 1, 0));
        LockInfo.Active = !CheckOpen(group);
        LockInfoHelpText.Value = LockInfo.Active && hero is not null ? znGameText.GetText("GT_StoryOpenGuideHelp", hero.GetName()) : "";
        EventImg.Active = group.isEvent;
        // A group past its end stays in the list and only loses this label.
        DateTimeBG.Active = znGameUtil.HasPeriod(group.startTime, group.endTime) && znGameUtil.GetServerTime() <= group.endTime;
        if (DateTimeBG.Active) PeriodText.Value = znGameText.GetTimeTwoPartShortString(group.endTime);
    }

    [Button("BtnEnter")]
    void Enter()
    {
        if (CheckOpen(data)) Ui.CreatePanel("UIStoryStageInfoPanel", data);
    }
}
