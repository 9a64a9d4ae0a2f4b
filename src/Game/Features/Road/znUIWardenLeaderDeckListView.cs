namespace Wardens.Game;

/// <summary>A list of wardens that a popup can filter.</summary>
public interface znLeaderFilterTarget
{
    znAttrFlags<znAttributeType> attributes { get; }

    znAttrFlags<znClassFilter> classes { get; }

    /// <summary>Takes the masks that the player chose.</summary>
    void SetFilter(ulong attribute, ulong classType);
}

/// <summary>The player's wardens below the line.</summary>
public sealed class znUIWardenLeaderDeckListView : Widget, znLeaderFilterTarget
{
    [Child] Toggle tgSortUpDown;
    [Child] znUIListView<znUILeaderDeckGridItem> List;

    bool _isShowAll = true;

    public znAttrFlags<znAttributeType> attributes { get; } = new(znAttributeType.Filter_All);

    public znAttrFlags<znClassFilter> classes { get; } = new(znClassFilter.All);

    /// <param name="isShowAll">Also those who are not with us yet.</param>
    public void SetData(bool isShowAll)
    {
        _isShowAll = isShowAll;
        var leaders = znGameUtil.GetLeaderList(attributes, classes, isShowAll, isSortDeck: true, isSortCombat: true, isInc: tgSortUpDown.On);
        znUIWardenLeaderListView.infoList.ReplaceWith(leaders);
        List.Fill(leaders, (item, leader) => item.SetData(leader));
    }

    /// <summary>The first who is not in the line yet, or of all these the one who strikes from farthest.</summary>
    public Node? GetSpareLeader(bool isFarthest = false)
    {
        var spare = List.itemList.Where(item => item.info is { } leader && Player.GetBattleDeckInfo()?.GetLeader(leader.key) is null);
        return (isFarthest ? spare.MaxBy(item => item.info!.data.charStat!.attackDistance) : spare.FirstOrDefault())?.Node;
    }

    public void SetFilter(ulong attribute, ulong classType)
    {
        attributes.SetValue(attribute);
        classes.SetValue(classType);
        SetData(_isShowAll);
    }

    protected override void Created() => tgSortUpDown.On = true;

    protected override void Deactivated()
    {
        attributes.SetValue((ulong)znAttributeType.Filter_All);
        classes.SetValue((ulong)znClassFilter.All);
    }

    [Button("tgSortUpDown")]
    void Sort() => SetData(_isShowAll);

    [Button("BtnFilter")]
    void Filter() => Ui.CreatePopup("UILeaderFilter", this);
}

/// <summary>A warden who could go.</summary>
public sealed class znUILeaderDeckGridItem : Widget
{
    [Child] znUILeaderItem UILeaderItem;

    public znCharacterInfo? info { get; private set; }

    public void SetData(znCharacterInfo character)
    {
        info = character;
        UILeaderItem.SetData(character, character.key);
        Node.GetOrAdd<znUIWardenItemEquipNotify>().SetData(character);
    }

    [Button]
    public void Click()
    {
        if (info is null) return;
        Ui.CurPanel<znUIBattleDeckPanel>()?.ClearDeckPos();
        if (!Ui.CurPopup<znUIBattleDeckPopupLeader>()) Ui.CreatePopup("UIBattleDeckLeaderPopupMenu", info);
    }
}
