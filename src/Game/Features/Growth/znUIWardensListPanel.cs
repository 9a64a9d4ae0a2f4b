namespace Wardens.Game;

/// <summary>The wardens: those in the drill places above, all others below.</summary>
public sealed class znUIWardensListPanel : PagedPanel
{
    protected override IReadOnlyList<PanelPage> Pages { get; } = [new("BtnList", "WardenListPanel", znE_NEED_GOODS_CONTENTS.LeaderInfo)];

    protected override znE_CONTENTS_HELP_TYPE Help => znE_CONTENTS_HELP_TYPE.Leader;

    public znUIWardensTapListPanel? listPanel => GetPanel(0) as znUIWardensTapListPanel;

    [Button("BtnDeck")]
    void Deck() => Player.ShowBattleDeck(false);
}

/// <summary>The page of the list. While places are changed, a press on a warden picks him.</summary>
public sealed class znUIWardensTapListPanel : znUITapPanel
{
    [Child] znUIWardenLeaderListView WardenListView;
    [Child] znUIWardenLeaderLevelSyncView LevelSyncView;

    bool _isEdit;

    /// <summary>The warden who was picked to change places; 0 for none.</summary>
    int _selectKey;

    public znUIWardenLeaderListView listView => WardenListView;

    /// <summary>The cell of a warden, above or below; the tutorial points at it.</summary>
    public Node? GetCell(int key) => LevelSyncView.GetCell(key) ?? WardenListView.GetListItemByCharacterKey(key);

    protected override void Opened() => (_isEdit, _selectKey) = (false, 0);

    public override void SetTapData(object? param) => SetEditLevelSyncMode(_isEdit);

    /// <summary>Shows all wardens again, and forgets who was picked.</summary>
    public override void SetData()
    {
        _selectKey = 0;
        SetEditLevelSyncMode(_isEdit);
    }

    public void SetEditLevelSyncMode(bool isEnable)
    {
        _isEdit = isEnable;
        if (!isEnable) _selectKey = 0;
        WardenListView.SetData(isEnable, _selectKey, isAll: !isEnable);
        LevelSyncView.SetData(isEnable, _selectKey);
    }

    /// <summary>Gives a warden a free place, picks him, or swaps him with the picked one.</summary>
    public void SelectEditItem(znUILeaderGridItem item)
    {
        if (item.info is not { key: var key }) return;
        var sync = Player.levelSyncInfo;
        if (sync.count < otherData.battleDeckLeaderMax && !sync.HasLeader(key)) znAddLeaderLevelSyncPacket.Request(key);
        else if (_selectKey != 0 && _selectKey != key && sync.HasLeader(_selectKey)) znSwitchLeaderLevelSyncPacket.Request(_selectKey, key);
        else if (_selectKey != 0 && _selectKey != key && sync.HasLeader(key)) znSwitchLeaderLevelSyncPacket.Request(key, _selectKey);
        else
        {
            _selectKey = _selectKey == 0 ? key : 0;
            SetEditLevelSyncMode(_isEdit);
        }
        // A double click counts once, because another warden may be in the cell by now.
        IgnoreDoubleClick();
    }
}

/// <summary>The drill places. Their wardens have levels of their own; all others follow the lowest of them.</summary>
public sealed class znUIWardenLeaderLevelSyncView : Widget
{
    [Child] Node SyncLeaderList, BtnEditLevelSync, BtnEditLevelSyncDone;
    [Child] Text levelSyncGuideText;

    public void SetData(bool isEditMode, int selectKey)
    {
        var isAnybodyLeft = Player.leaderInfolist.Exists(leader => leader.isActive && !Player.levelSyncInfo.HasLeader(leader.key));
        levelSyncGuideText.Key = !isEditMode ? "GT_DeckLevelSyncGuide" : Player.levelSyncInfo.HasLeader(0) ? isAnybodyLeft ? "GT_LevelSync_Add" : "GT_LevelSync_Nobody"
            : selectKey == 0 ? "GT_LevelSync_Pick" : "GT_LevelSync_Switch";
        (BtnEditLevelSync.Active, BtnEditLevelSyncDone.Active) = (!isEditMode, isEditMode);
        foreach (var (i, place) in SyncLeaderList.GetAll<znUILeaderSyncListItem>().Index())
            place.SetData(Player.levelSyncInfo.itemList.ElementAtOrDefault(i) is { leaderKey: > 0 and var key } ? Player.GetCharacterInfo(key) : null, isEditMode, selectKey);
    }

    /// <summary>The cell of a warden, if he has a drill place.</summary>
    public Node? GetCell(int key) => SyncLeaderList.GetAll<znUILeaderSyncListItem>().FirstOrDefault(place => place.item.Node.Active && place.item.info?.key == key)?.item.Node;

    [Button("BtnEditLevelSync")]
    void Edit() => SetEdit(true);

    [Button("BtnEditLevelSyncDone")]
    void Done() => SetEdit(false);

    void SetEdit(bool isEnable) => Ui.CurPanel<znUIWardensListPanel>()?.listPanel?.SetEditLevelSyncMode(isEnable);
}
