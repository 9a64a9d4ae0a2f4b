namespace Wardens.Game;

/// <summary>The box: the player's runes, the best first, filtered by grade and by whether they are worn. It says how many fit, and makes room for more.</summary>
public sealed class znUIRuneListView : Widget
{
    [Child] znUIListView<znUIRuneInfoItem> List;
    [Child] Toggle tgSort;
    [Child] Button BtnFilter, BtnInvenLevelup;
    [Child("BtnInvenLevelup/Lock")] Node Lock;
    [Child] Text _TextCount, txtEmpty;
    [Child] Node txtEmptyFilter;

    /// <summary>When set, only runes that can be used up are shown: those of one grade and kind, or of any where these are 0.</summary>
    (int Grade, int Type, znRuneListAttr Attr)? _combine;

    List<znRuneInfo> _runes = [];

    public ulong gradeFilter { get; private set; } = (ulong)znE_FILTER_GRADE.None;

    public ulong equipFilter { get; private set; } = (ulong)znE_FILTER_GRADE.Equip_All;

    static bool IsMaxLevel => Player.runeInventoryLevel >= otherData.runeInventoryLevelMax;

    public void SetData(ulong grade, ulong equip)
    {
        (gradeFilter, equipFilter) = (grade, equip);
        SetData(true);
    }

    /// <param name="isRefresh">Goes on showing only runes that can be used up, if it did so before.</param>
    public void SetData(bool isRefresh)
    {
        if (!isRefresh) _combine = null;
        var runes = new List<znRuneInfo>();
        if (_combine is var (combineGrade, type, attr)) Player.GetRuneCombineEnableList(combineGrade, type, runes, attr);
        else runes = Player.runeInfoList;
        _runes = [.. runes.Where(IsShown).OrderBy(rune => tgSort.On ? -rune.data!.grade : rune.data!.grade).ThenByDescending(rune => rune.uid)];
        BtnFilter.Interactable = tgSort.Interactable = _combine is not { Grade: > 0 };
        SetInventoryData();
        var isFiltered = (gradeFilter, equipFilter) != ((ulong)znE_FILTER_GRADE.None, (ulong)znE_FILTER_GRADE.Equip_All);
        (txtEmpty.Node.Active, txtEmptyFilter.Active) = (_runes.Count == 0 && !isFiltered, _runes.Count == 0 && isFiltered);
        txtEmpty.Key = Player.runeInfoList.Count == 0 ? "GT_Rune_List_Empty" : "GT_Rune_List_NoneFree";
        List.Fill(_runes, (cell, rune) => cell.SetData(rune, isShowOwner: _combine is null));
    }

    /// <summary>Shows only the runes that can be used up.</summary>
    public void SetCombineData(int grade, int type, znRuneListAttr attr)
    {
        _combine = (grade, type, attr);
        SetData(true);
    }

    /// <summary>Marks these runes, and no others.</summary>
    public void Mark(params IEnumerable<ulong> chosen)
    {
        var marked = chosen.ToHashSet();
        foreach (var rune in Player.runeInfoList) rune.attr.SetAttr(znRuneListAttr.Select, marked.Contains(rune.uid));
        List.Refresh();
    }

    /// <summary>Says how many runes there are, and how many fit.</summary>
    public void SetInventoryData()
    {
        _TextCount.Value = $"{Player.runeInfoList.Count} / {Player.GetRuneInventoryMax()}";
        (BtnInvenLevelup.Interactable, Lock.Active) = (!IsMaxLevel, IsMaxLevel);
        BtnInvenLevelup.LooksDisabled = !Player.goodsInfo.CheckGoods(znE_GOODS_TYPE.Crystal, znGameUtil.GetRuneInventoryCost(Player.runeInventoryLevel, 1));
    }

    /// <summary>The cell of a rune that is not worn, for the tutorial.</summary>
    public Node? GetEmptyRune() => List.ScrollTo(_runes.FindIndex(rune => rune.param.ownerKey == 0))?.Node;

    /// <summary>The cell at a place, if it is in sight.</summary>
    public znUIRuneInfoItem? GetItem(int index) => index < _runes.Count ? List.GetItem(index) : null;

    [Button("tgSort")]
    void Sort() => SetData(true);

    [Button("BtnFilter")]
    void Filter() => Ui.CreatePopup("UIRuneFilter", this);

    [Button("BtnInvenLevelup")]
    void Levelup()
    {
        if (IsMaxLevel) Ui.MessageBoxGameText("GT_RuneInventory_Level_Max");
        else if (!Player.goodsInfo.CheckGoods(znE_GOODS_TYPE.Crystal, znGameUtil.GetRuneInventoryCost(Player.runeInventoryLevel, 1)))
            znGameUtil.ShowEmptyGoods(znE_GOODS_TYPE.Crystal);
        else Ui.CreatePopup("UIRuneInventoryLevelupPopup");
    }

    bool IsShown(znRuneInfo rune) =>
        znGameUtil.IsValue(gradeFilter, (ulong)(znE_FILTER_GRADE.None | znGameUtil.ConvertGrade(rune.data!.grade)))
        && znGameUtil.IsValue(equipFilter, (ulong)(znE_FILTER_GRADE.Equip_All | znGameUtil.ConvertRuneEquip(rune.param.ownerKey > 0)));
}
