using System.Globalization;

namespace Wardens.Game;

/// <summary>The page of the captain's gear.</summary>
public sealed class znUIItemPanel : znUITapPanel
{
    [Child] znUIItemListView ListView;

    public znUIItemListView listView => ListView;

    public override void SetTapData(object? param) => SetData();

    public override void SetData()
    {
        var asked = GetMeta(znUIMetaType.ItemType) is { } kind ? (znE_ITEM_TYPE)kind.value : ListView.type;
        ListView.SetActive(asked is >= znE_ITEM_TYPE.Weapon and < znE_ITEM_TYPE.Count ? asked : znE_ITEM_TYPE.Weapon);
    }
}

/// <summary>All gear of one kind, from the first to the best, also what the captain does not have yet.</summary>
public sealed class znUIItemListView : Widget
{
    static readonly (string Button, znE_ITEM_TYPE Type)[] Kinds = [("BtnWeapon", znE_ITEM_TYPE.Weapon), ("BtnArmor", znE_ITEM_TYPE.Armor),
        ("BtnAccessory", znE_ITEM_TYPE.Accessory)];

    [Child] Toggle tgSort;
    [Child] znUIListView<znUIItemInfoCard> List;
    [Child] Button BtnExChangeAll, BtnCombineAll, BtnAutoEquip;

    readonly znUIAlarmList<znItemAlarmType> _redDot;
    List<znItemInfo> _items = [];

    public znUIItemListView() => _redDot = new(CheckShown);

    /// <summary>The kind that is shown.</summary>
    public znE_ITEM_TYPE type { get; private set; } = znE_ITEM_TYPE.Weapon;

    znItemInfoParam? Last => znGameUtil.GetMaxGradeItem(type, Player.itemInfoList);

    public void SetActive(znE_ITEM_TYPE type)
    {
        this.type = type;
        foreach (var (button, kind) in Kinds) Node.Find(button)!.Get<Toggle>()!.On = kind == type;
        SetData();
    }

    public void SetData()
    {
        var chain = new List<znItemInfo>();
        for (var item = Player.GetItemByKey(otherDataList.itemCombineKey[(int)type]); item is not null
            && chain.Count <= Player.itemInfoList.Count; item = Player.GetItemByKey(item.data!.nextKey)) chain.Add(item);
        if (!tgSort.On) chain.Reverse();
        _items = chain;
        List.Fill(_items, (card, item) => card.SetData(item));
        SetButtons();
    }

    /// <summary>True when the captain does not wear the best that he has.</summary>
    public bool CheckHighestItem(bool showMessage)
    {
        if (znGameUtil.GetHighestItem(type, Player.itemInfoList) is not { } best) return false;
        var isWorn = Player.isEquipItem(best.key);
        if (isWorn && showMessage) Ui.MessageBoxGameText("GT_AutoEquip_Duplicate");
        return !isWorn;
    }

    /// <summary>The next button to press for better gear: the tab of its kind or, once that is open, the button that puts it on. Empty places come first.</summary>
    public Node? GetNextEquipButton() => Kinds.Where(kind => znItemAlarmCheck.CheckAutoEquip(kind.Type)).OrderBy(kind => IsWorn(kind.Type)).ThenBy(kind => kind.Type != type)
        .Select(kind => Node.Find(kind.Type == type ? "BtnAutoEquip" : kind.Button)).FirstOrDefault();

    /// <summary>The first card whose item can be raised; the tutorial points at it.</summary>
    /// <param name="isInSight">Only among those that the player sees: the list stays where he has scrolled to.</param>
    public Node? GetPossibleLevelUpItem(bool isInSight = false) =>
        isInSight ? List.itemList.FirstOrDefault(card => card.info is { } item && CanRise(item))?.Node : GetCard(CanRise);

    /// <summary>The card of what the captain wears, if that can be raised.</summary>
    public Node? GetWornLevelUpItem() => GetCard(item => Player.isEquipItem(item.key) && CanRise(item));

    /// <summary>Gear that is better than what the captain wears. Empty places come first.</summary>
    public static znItemInfoParam? FindBetterItem() => Kinds.Select(kind => kind.Type).Where(znItemAlarmCheck.CheckAutoEquip).OrderBy(IsWorn)
        .Select(kind => znGameUtil.GetHighestItem(kind, Player.itemInfoList)).FirstOrDefault();

    /// <summary>The card of that gear, in the list of its kind.</summary>
    public Node? GetBetterItem()
    {
        if (FindBetterItem() is not { } item) return null;
        if (item.itemType != (int)type) SetActive((znE_ITEM_TYPE)item.itemType);
        return GetListItem(item.key);
    }

    /// <summary>The card of an item.</summary>
    public Node? GetListItem(int key) => GetCard(item => item.key == key);

    protected override void Created()
    {
        tgSort.On = true;
        tgSort.Changed += _ => SetData();
        _redDot.AddAlarms(Node, ("BtnCombineAll", znItemAlarmType.CombineAll), ("BtnAutoEquip", znItemAlarmType.AutoEquipAll),
            ("BtnWeapon", znItemAlarmType.Weapon), ("BtnArmor", znItemAlarmType.Armor), ("BtnAccessory", znItemAlarmType.Accessory));
    }

    Node? GetCard(Predicate<znItemInfo> fits) => List.ScrollTo(_items.FindIndex(fits))?.Node;

    static bool IsWorn(znE_ITEM_TYPE type) => Player.itemInfoList.Exists(item => item.data?.type == type && Player.isEquipItem(item.key));

    static bool CanRise(znItemInfo item) => item.level > 0 && znItemAlarmCheck.CheckLevel(item);

    /// <summary>The buttons below speak only of the kind that is shown.</summary>
    znAttrFlags<znItemAlarmType> CheckShown()
    {
        var found = znItemAlarmCheck.Check();
        foreach (var (_, kind) in Kinds)
        {
            var (tab, combine, equip) = (Enum.Parse<znItemAlarmType>($"{kind}"), Enum.Parse<znItemAlarmType>($"Combine_{kind}"), Enum.Parse<znItemAlarmType>($"Equip_{kind}"));
            // Better gear also lights the tab of its kind.
            if (found.IsAttr(equip)) found.SetAttr(tab);
            if (kind != type) found.RemoveAttr(combine | equip);
        }
        return found;
    }

    void SetButtons()
    {
        BtnCombineAll.LooksDisabled = !_items.Exists(znItemAlarmCheck.CheckCombine);
        BtnAutoEquip.LooksDisabled = !CheckHighestItem(showMessage: false);
        BtnExChangeAll.Node.Active = otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.ExChange);
        BtnExChangeAll.GreyOutUnless(Last is { count: > 0 });
        _redDot.UpdateAlarm(0.3f);
    }

    [Button("BtnWeapon"), Button("BtnArmor"), Button("BtnAccessory")]
    void Choose(string name) => SetActive(Array.Find(Kinds, kind => kind.Button == name).Type);

    [Button("BtnCombineAll")]
    void CombineAll() => znItemCombineAllPacket.Request(type);

    [Button("BtnAutoEquip")]
    void AutoEquip()
    {
        if (CheckHighestItem(showMessage: true)) znItemAutoEquipPacket.Request(Player.pcInfo.key, type);
    }

    [Button("BtnExChangeAll")]
    void ExChangeAll()
    {
        if (Last is { count: > 0 }) znExChangeSpecialWeaponPacket.Request((int)type);
        else znGameMessageManager.Instance.SetGameText("GT_ExChange_None");
    }
}

/// <summary>A piece of gear with its copies. A click tells all about it.</summary>
public sealed class znUIItemInfoCard : znUIItemInfo
{
    [Child] GearStock Stock;

    public override void SetData(znItemInfo? item)
    {
        base.SetData(item);
        if (item?.data is null) return;
        Stock.SetData(item.level > 0, item.count, otherData.itemCombineCount, Player.isEquipItem(item.key));
        if (level) level.Enabled = item.level > 0;
    }

    [Button]
    void Choose()
    {
        if (info is not null) Ui.CreatePopup("UIMainItemDescUI", info);
    }
}

/// <summary>What a card tells about copies: how many there are, and whether one of them is worn.</summary>
public sealed class GearStock : Component
{
    [Child] Image Equip;
    [Child] Text Count;
    [Child] Bar ProgressBar;
    [Child] Node Look, LockInfo;

    /// <param name="needed">The copies for the next step; none where there is no further one.</param>
    public void SetData(bool isOwn, float count, float? needed, bool isWorn)
    {
        Count.Value = string.Create(CultureInfo.InvariantCulture, $"{count:0}") + (needed is { } most ? string.Create(CultureInfo.InvariantCulture, $"/{most:0}") : "");
        ProgressBar.ShowCopies(count, needed);
        (Equip.Enabled, LockInfo.Active) = (isWorn, !isOwn);
        Look.ShowOwned(isOwn);
    }
}
