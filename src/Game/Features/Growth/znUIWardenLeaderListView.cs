namespace Wardens.Game;

/// <summary>All wardens except those in the drill places, owned or not.</summary>
public sealed class znUIWardenLeaderListView : Widget, znLeaderFilterTarget
{
    [Child] Toggle tgSortUpDown;
    [Child] znUIListView<znUILeaderGridItem> List;
    [Child] Button BtnExChangeAll;
    [Child] znUIButtonSpriteSwitch BtnReinforceAll;

    bool _isEditMode, _isShowAll = true;
    int _selectKey;
    List<znCharacterInfo> _leaders = [];

    /// <summary>The order in which the arrows on a warden's page go through the wardens: that of the list shown last.</summary>
    public static List<znCharacterInfo> infoList { get; } = [];

    /// <summary>Whether there are stones of a warden who is at the highest rank.</summary>
    static bool HasSpare => Player.leaderInfolist.Exists(leader =>
        leader.reinforce >= otherData.leaderMaxReinforce && Player.goodsInfo.GetLeaderStoneCount(leader.key) >= 1);

    public znAttrFlags<znAttributeType> attributes { get; } = new(znAttributeType.Filter_All);

    public znAttrFlags<znClassFilter> classes { get; } = new(znClassFilter.All);

    /// <summary>Fills that order for a player who comes to a warden without seeing the list.</summary>
    public static void InitCharacterInfoList() =>
        infoList.ReplaceWith(Drilling.Concat(Leaders(new(znAttributeType.Filter_All), new(znClassFilter.All), isShowAll: true, isInc: true)));

    /// <param name="selectKey">Who was picked to change places.</param>
    /// <param name="isAll">Also those who have not come yet.</param>
    public void SetData(bool isEditLevelSync, int selectKey, bool isAll)
    {
        (_isEditMode, _selectKey, _isShowAll) = (isEditLevelSync, selectKey, isAll);
        SetData();
    }

    public void SetFilter(ulong attribute, ulong classType)
    {
        attributes.SetValue(attribute);
        classes.SetValue(classType);
        SetData();
    }

    /// <summary>The cell of a warden, to which the list scrolls.</summary>
    public Node? GetListItemByCharacterKey(int key) => List.ScrollTo(_leaders.FindIndex(leader => leader.key == key))?.Node;

    public znUILeaderGridItem? GetItem(int index) => List.GetItem(index);

    protected override void Created() => tgSortUpDown.On = true;

    protected override void Deactivated()
    {
        attributes.SetValue((ulong)znAttributeType.Filter_All);
        classes.SetValue((ulong)znClassFilter.All);
    }

    /// <summary>The wardens in the drill places, above the list.</summary>
    static IEnumerable<znCharacterInfo> Drilling => Player.levelSyncInfo.itemList.Select(place => Player.GetCharacterInfo(place.leaderKey)).OfType<znCharacterInfo>();

    static List<znCharacterInfo> Leaders(znAttrFlags<znAttributeType> attributes, znAttrFlags<znClassFilter> classes, bool isShowAll, bool isInc) =>
        znGameUtil.GetLeaderList(attributes, classes, isShowAll, isSortDeck: false, isSortCombat: false, isInc: isInc, isRemoveLevelSync: true);

    void SetData()
    {
        // While places are changed, the button that ends it is the one to press.
        BtnReinforceAll.Node.Active = !_isEditMode && otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.WardenGradeup);
        BtnReinforceAll.Switch(znGameUtil.GetAvailableReinforceLeaderList(Player.leaderInfolist).Count > 0);
        BtnExChangeAll.LooksDisabled = !HasSpare;
        BtnExChangeAll.Node.Active = !_isEditMode && otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.ExChange);
        _leaders = Leaders(attributes, classes, _isShowAll, tgSortUpDown.On);
        infoList.ReplaceWith(Drilling.Concat(_leaders));
        var mark = Player.levelSyncInfo.HasLeader(_selectKey) ? PlaceMark.Enable : PlaceMark.Disable;
        List.Fill(_leaders, (item, leader) => item.SetData(leader, _isEditMode, leader.key == _selectKey ? PlaceMark.Select : mark));
    }

    [Button("tgSortUpDown")]
    void Sort() => SetData();

    [Button("BtnFilter")]
    void Filter() => Ui.CreatePopup("UILeaderFilter", this);

    /// <summary>Exchanges the stones of all wardens at the highest rank.</summary>
    [Button("BtnExChangeAll")]
    void ExChangeAll()
    {
        if (HasSpare) znExChangeWardensAllPacket.Request();
        else znGameMessageManager.Instance.SetGameText("GT_ExChange_None");
    }

    [Button("BtnReinforceAll")]
    void ReinforceAll()
    {
        var keys = znGameUtil.GetAvailableReinforceLeaderList(Player.leaderInfolist);
        if (keys.Count > 0) znLeaderGradeUpAllPacket.Request(keys);
        else znGameMessageManager.Instance.SetGameText("GT_Gkill_Reinforce_Leader_Count_Zero");
    }
}

/// <summary>The state of a warden while places are changed: cannot swap, can swap with the picked one, or is the picked one.</summary>
public enum PlaceMark { Disable, Enable, Select }

/// <summary>A warden in the list, with the stones for the next rank.</summary>
public sealed class znUILeaderGridItem : Widget
{
    [Child] znUILeaderItem UILeaderItem;
    [Child] Bar SoulstoneSlider;
    [Child] Image RankLight;
    [Child] Text SoulstoneCount;
    [Child] Node Chosen;
    [Child] Breath Card;

    bool _isEdit;

    public znCharacterInfo? info { get; private set; }

    public void SetData(znCharacterInfo leader, bool isEdit, PlaceMark mark)
    {
        SetButtonArgument(leader);
        (info, _isEdit) = (leader, isEdit);
        UILeaderItem.SetData(leader, leader.key);
        var (stones, needed) = (Player.goodsInfo.GetLeaderStoneCount(leader.key), otherDataList.GetLeaderGradeUpGoods(leader.grade, leader.reinforce + 1));
        var isHighest = leader.reinforce >= otherData.leaderMaxReinforce;
        SoulstoneSlider.ShowCopies(stones, isHighest ? null : needed);
        SoulstoneCount.Value = isHighest ? $"{stones}" : $"{stones}/{needed}";
        // The higher his rank, the brighter it is behind him.
        (RankLight.Enabled, RankLight.Color) = (leader.reinforce > 0, Color.White * (leader.reinforce / (float)otherData.leaderMaxReinforce));
        SetMark(isEdit ? mark : null);
        Node.GetOrAdd<znUIWardenItemEquipNotify>().SetData(leader);
    }

    /// <summary>Cards that can swap places pulse. All others fade, except those of wardens who hold a place.</summary>
    void SetMark(PlaceMark? mark)
    {
        Chosen.Active = mark == PlaceMark.Select;
        Node.GetOrAdd<Veil>().Opacity = mark == PlaceMark.Disable && !Player.levelSyncInfo.HasLeader(info!.key) ? 0.6f : 1;
        Card.Enabled = mark == PlaceMark.Enable;
        if (!Card.Enabled) Card.Node.Scale = Vector3.One;
    }

    [Button]
    public void Click()
    {
        if (info is null || Ui.CurPanel<znUIWardensListPanel>() is not { } panel) return;
        if (_isEdit) panel.listPanel?.SelectEditItem(this);
        else if (otherDataList.ContentsCheckAndMessage(znE_CONTENTS_OPEN_TYPE.WardensLeader) && Ui.CreatePanel("UIL_WardenPanel") is { } warden)
        {
            warden.AddMeta(znUIMetaType.Tap, (int)znWardenTab.StatInfo);
            warden.AddMeta(znUIMetaType.key, info.key);
        }
    }
}

/// <summary>A drill place. The wardens in these have levels of their own; all others follow the lowest of them.</summary>
public sealed class znUILeaderSyncListItem : Component
{
    [Child] znUILeaderGridItem UILeaderGridItem;

    public znUILeaderGridItem item => UILeaderGridItem;

    public void SetData(znCharacterInfo? info, bool isEditMode, int selectKey)
    {
        UILeaderGridItem.Node.Active = info is not null;
        if (info is null) return;
        var isPicked = info.key == selectKey;
        UILeaderGridItem.SetData(info, isEditMode, isPicked ? PlaceMark.Select : isEditMode && selectKey != 0 ? PlaceMark.Enable : PlaceMark.Disable);
    }
}
