/*
 * Lets the player choose a head and further characters for his profile. The popup joins three
 * views: the list of candidates, the places in the layout, and the info view with the buttons. A
 * click on a list item or a place goes through cb_select to SetData, which fills the info view and
 * marks the list. The info view sends the requests, and SetData(int) redraws all three after a
 * change. Show compares the choice on closing with the one on opening to decide whether to publish
 * it.
 */
namespace Wardens.Game;

/// <summary>Chooses who stands on the player's profile, and so at the camp fire.</summary>
public sealed class znUIProfileLeaderPopup : znUIPopup
{
    [Child] znUIProfileLeaderPopupListView ListView;
    [Child] znUIProfileLeaderPopupInfoView InfoView;
    [Child("layout")] Node _layout;

    IReadOnlyList<znUIProfileLeaderPopupItem> _listItem = [];
    int _startHeadKey;
    List<int> _startLeaderList = [];

    /// <summary>Hears that the popup has closed.</summary>
    public Action<znProfilePart>? cb_Close { get; set; }

    public override bool isFilledOnce => true;

    public override void Show(bool isShow)
    {
        var shown = Player.profileLeaders;
        // The list is copied, since a reference to the live list would equal itself on closing and
        // hide changes made in place.
        if (isShow)
        {
            (_startHeadKey, _startLeaderList) = (shown.HeadKey, [.. shown.infoList]);
            SetData();
            return;
        }
        // Runs on each closing, changed or not. The comparison below also counts the order of the
        // characters.
        cb_Close?.Invoke(znProfilePart.Leaders);
        // Publish the profile once, however often it was changed.
        if (_startHeadKey != shown.HeadKey || !_startLeaderList.SequenceEqual(shown.infoList)) znSyncUserDataPacket.RequestProfile();
    }

    public override void SetData()
    {
        ListView.SetData();
        SetData(Player.pcInfo);
        SetCurrentList();
    }

    /// <summary>Shows a character with what can be done.</summary>
    public void SetData(znCharacterInfo? info)
    {
        InfoView.SetData(info);
        // Key 0 stands for nobody.
        ListView.Select(info?.key ?? 0);
    }

    /// <summary>Called when a character was added to the profile or removed from it.</summary>
    public void SetData(int key)
    {
        ListView.Refresh();
        SetData(Player.GetCharacterInfo(key));
        SetCurrentList();
    }

    protected override void Created()
    {
        _listItem = _layout.GetAll<znUIProfileLeaderPopupItem>();
        foreach (var item in _listItem) item.cb_select = SetData;
        ListView.cb_select = SetData;
    }

    void SetCurrentList()
    {
        var shown = Player.profileLeaders;
        for (var i = 0; i < _listItem.Count; i++)
        {
            // Place 0 is the head, and place i shows infoList[i - 1]. Places beyond the end of the
            // list look up key 0.
            _listItem[i].SetData(Player.GetCharacterInfo(i == 0 ? shown.HeadKey : shown.infoList.ElementAtOrDefault(i - 1)));
            // The selection is marked in the list only, never on the places.
            _listItem[i].Select(false);
        }
    }
}

/// <summary>The captain and all wardens of the watch.</summary>
public sealed class znUIProfileLeaderPopupListView : znUIListView<znUIProfileLeaderPopupItem>
{
    int _key;

    public Action<znCharacterInfo>? cb_select { get; set; }

    /// <summary>
    /// The captain comes first, and characters that are not active are left out.
    /// </summary>
    public void SetData() => Fill([.. Player.leaderInfolist.Prepend(Player.pcInfo).Where(leader => leader.isActive)], (item, leader) =>
    {
        item.cb_select = cb_select;
        item.SetData(leader);
        item.Select(leader.key == _key);
    });

    public void Select(int key)
    {
        _key = key;
        // This marks the items that exist now; one filled later compares itself with _key in the
        // fill callback.
        foreach (var item in itemList) item.Select(item.key == key);
    }
}

/// <summary>A character in the list, or a place on the profile, which can be empty.</summary>
public sealed class znUIProfileLeaderPopupItem : znUISelectItem
{
    [Child] Image Icon;
    [Child] Node Head, Mask;
    [Child("Name")] Text _name;

    public Action<znCharacterInfo>? cb_select { get; set; }

    public znCharacterInfo? info { get; private set; }

    public int key => info?.key ?? 0;

    public void SetData(znCharacterInfo? shown)
    {
        info = shown;
        Mask.Active = shown is not null;
        Head.Active = shown is not null && shown.key == Player.profileLeaders.HeadKey;
        _name.Value = shown?.data.GetName() ?? "";
        if (shown is null) Select(false);
        else znAddressables.LoadImage("CharacterIconAtlas", znGameUtil.GetIconInCoat(shown, shown.data.iconSmall), Icon);
    }

    [Button]
    void Choose()
    {
        // A click on an empty place does nothing.
        if (info is not null) cb_select?.Invoke(info);
    }
}

/// <summary>The selected character: his power, and the buttons to add or remove him.</summary>
public sealed class znUIProfileLeaderPopupInfoView : Widget
{
    [Child] Text TextName, TextCombat;
    [Child("UIProfileLeardItem")] znUIProfileLeaderItem _viewer;
    [Child] Node Data, Empty;
    [Child] Button BtnSelect, BtnHead, BtnRemove;

    znCharacterInfo? _info;

    static znAccountProfileLeaderListWrapper Shown => Player.profileLeaders;

    public void SetData(znCharacterInfo? info)
    {
        // Choosing the same character again updates the texts and buttons, but does not build his
        // figure anew.
        var isSame = info is not null && _info == info;
        _info = info;
        (Data.Active, Empty.Active) = (info is not null, info is null);
        if (info is null) return;
        TextName.Value = info.data.GetName();
        TextCombat.Value = znGameText.GetCommaString(Math.Truncate(info.GetDeckCombat()));
        if (!isSame) _viewer.SetData(info);
        var isHead = info.key == Shown.HeadKey;
        // The head is kept apart from infoList, so both are checked. Exactly one of the buttons
        // for adding and removing shows.
        BtnRemove.Node.Active = isHead || Shown.infoList.Contains(info.key);
        BtnSelect.Node.Active = !BtnRemove.Node.Active;
        BtnHead.Interactable = !isHead;
    }

    /// <summary>
    /// The viewer drops its figure when it is deactivated. Forgetting the character here makes the
    /// next SetData build it again, even for the same one.
    /// </summary>
    protected override void Deactivated() => _info = null;

    [Button("BtnSelect")]
    void SelectLeader()
    {
        var most = otherData.maxProfileLeaderCount;
        // The head has a place besides the list, so with a limit of 4 the message says 5. A full
        // list without a head still lets the request through.
        if (Shown.infoList.Count >= most && Shown.HeadKey != 0) Ui.MessageBox(znGameText.GetText("GT_Profile_LeaderList_Max", most + 1));
        else znSetProfileLeaderListPacket.Request(_info!.key);
    }

    [Button("BtnRemove")]
    void RemoveLeader() => znRemoveProfileLeaderListPacket.Request(_info!.key);

    [Button("BtnHead")]
    void SetHead()
    {
        if (_info!.key == Shown.HeadKey) Ui.MessageBoxGameText("GT_Profile_LeaderHead_Same");
        else znSetProfileLeaderHeadPacket.Request(_info.key);
    }
}
