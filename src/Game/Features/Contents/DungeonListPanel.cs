namespace Wardens.Game;

/// <summary>The dungeons of one group, a door for each. Back from a battle it shows the group that was fought in.</summary>
public abstract class DungeonListPanel<T> : znUIPanelHaveTitleBar, IHasSubject<znDataInfoContentsGroup> where T : DungeonListItem, new()
{
    [Child] znUIListView<T> ListView;

    public znDataInfoContentsGroup? data { get; private set; }

    /// <summary>The goods in the title bar, and the help for the screen.</summary>
    protected abstract (znE_NEED_GOODS_CONTENTS Bar, znE_CONTENTS_HELP_TYPE Help) Head { get; }

    void IHasSubject<znDataInfoContentsGroup>.ReceiveSubject(znDataInfoContentsGroup group) => data = group;

    public override void SetData()
    {
        UpdateTitleBar(Head.Bar);
        UpdateContentsHelp(Head.Help, 1);
        if (Player.battleInfo.IsContentsStage) data ??= Find<znDataInfoContents>(Player.battleInfo.param)?.group;
        ListView.Fill(data?.contentsList ?? [], static (item, row) => item.SetData(row));
    }
}

/// <summary>A dungeon in the list of its group.</summary>
public abstract class DungeonListItem : Widget
{
    [Child] Image BG;
    [Child] Text Name;
    [Child] Node Notify, LockInfo;
    [Child] znUIContentsRewardList Rewards;

    public znDataInfoContents data { get; private set; } = null!;

    /// <summary>Whether the dungeon is open; isShowMessage also tells the player what is missing.</summary>
    protected virtual bool IsOpen(bool isShowMessage) => true;

    protected virtual string GetName(znDataInfoContents row) => row._name;

    public void SetData(znDataInfoContents row)
    {
        data = row;
        Name.Value = GetName(row);
        znAddressables.LoadImage("Contents", row.bg, BG);
        if (Find<znDataInfoStage>(row.stage) is { } stage) Rewards.SetData(stage, 1, new(MaxShown: 5, IsRandom: false, IsCounted: false));
        Notify.Active = znDungeonAlarmCheck.CheckInfo(row.type, row._key);
        LockInfo.Active = !IsOpen(isShowMessage: false);
    }

    [Button("BtnEnter")]
    void Enter()
    {
        if (IsOpen(isShowMessage: true)) Ui.CreatePanel("UIL_ContentsInfoPanel", data);
    }
}

/// <summary>The dungeons that pay materials for growth.</summary>
public sealed class znUIGrowthDungeonListPanel : DungeonListPanel<znUIGrowthDungeonItem>
{
    protected override (znE_NEED_GOODS_CONTENTS Bar, znE_CONTENTS_HELP_TYPE Help) Head => (znE_NEED_GOODS_CONTENTS.ContentsGold, znE_CONTENTS_HELP_TYPE.DungeonGrowth);
}

public sealed class znUIGrowthDungeonItem : DungeonListItem
{
    protected override bool IsOpen(bool isShowMessage)
    {
        var opening = znGameUtil.GetOpenDungeonType(data.type);
        return isShowMessage ? otherDataList.ContentsCheckAndMessage(opening) : otherDataList.IsContentsOpen(opening);
    }
}

/// <summary>The dungeons that give runes, one for each day of the week.</summary>
public sealed class znUIRuneDungeonListPanel : DungeonListPanel<znUIRuneDungeonItem>
{
    protected override (znE_NEED_GOODS_CONTENTS Bar, znE_CONTENTS_HELP_TYPE Help) Head => (znE_NEED_GOODS_CONTENTS.ContentsRune, znE_CONTENTS_HELP_TYPE.DungeonRune);
}

public sealed class znUIRuneDungeonItem : DungeonListItem
{
    protected override string GetName(znDataInfoContents row) => $"{row._name} ({znGameText.GetWeek(row.index)})";
}
