/*
 * Shows one region of the road at one difficulty, and lets the player change either. Choose only
 * records the region and difficulty and fills the dropdown; Refresh draws them, so a region must
 * be chosen before it runs. Opened makes the first choice and leaves the drawing to SetData, while
 * the overload with a region does both. Each region prefab gets one map widget, which is kept for
 * reuse and switched on only while it is shown.
 */
namespace Wardens.Game;

/// <summary>The map of the road. It always opens where the next lamp stands.</summary>
public sealed class znUIWorldMap : znUIPanelHaveTitleBar
{
    [Child] Node MapPrefab;
    [Child] Text txtName;
    [Child] Dropdown DropdownDifficult;
    [Child("BtnSelectWorld/Icon")] Image RegionIcon;

    readonly Dictionary<string, znUIWorldMapStage> _mapPrefabDic = [];
    znUIWorldMapStage? _currStage;
    List<znDataInfoWorldMapStage> _regionStageList = [];
    int _difficult;

    /// <summary>The region that is shown.</summary>
    public znDataInfoWorldMapRegion? regionData { get; private set; }

    /// <summary>Begins where the player has come to.</summary>
    protected override void Opened()
    {
        // Tries the player's current region, then the one for his cleared index, then the first
        // region at difficulty 1. If there are no regions at all, nothing is chosen.
        var region = Player.GetCurrentWorldMapRegionData(out var difficult) ?? Player.GetClearIndexWorldMapRegionData(out difficult);
        if (region is null) (region, difficult) = (All<znDataInfoWorldMapRegion>().FirstOrDefault(), 1);
        if (region is not null) Choose(region, difficult);
    }

    public override void SetData()
    {
        if (regionData is not null) Refresh();
    }

    public void SetData(znDataInfoWorldMapRegion region, int difficult)
    {
        Choose(region, difficult);
        Refresh();
    }

    void Choose(znDataInfoWorldMapRegion region, int difficult)
    {
        if (region != regionData)
        {
            regionData = region;
            // The dropdown's options follow the order of this list, since Changed turns a position
            // back into a difficulty through it: with difficulties 1, 2 and 3, position 1 means 2.
            _regionStageList = [.. region.stageDic.Values.OrderBy(stage => stage.difficult)];
            DropdownDifficult.SetOptions(_regionStageList.Select(stage => NameOf(stage.difficult)));
        }
        _difficult = difficult;
    }

    /// <summary>The lamp that is lit next, if it stands on this map.</summary>
    public znUIWorldMapStageItem? GetCurrentStageItem() => _currStage ? _currStage.Next : null;

    internal static string NameOf(int difficult) => znGameText.GetText($"GT_Difficult_{difficult}");

    protected override void Created() => DropdownDifficult.Changed += index =>
    {
        _difficult = _regionStageList[index].difficult;
        Refresh();
    };

    void Refresh()
    {
        var region = regionData!;
        UpdateTitleBar(znE_NEED_GOODS_CONTENTS.WorldMap);
        txtName.Value = znGameText.GetText("GT_Region_Difficult", region._name, NameOf(_difficult));
        DropdownDifficult.Index = _regionStageList.FindIndex(stage => stage.difficult == _difficult);
        // There is nothing to choose until the road has come to its second hour.
        DropdownDifficult.Node.Active = All<znDataInfoWorldMapStage>().Any(stretch => stretch.difficult > 1 && stretch.startIndex <= Player.GetStageClearStep() + 1);
        znAddressables.LoadImage(znGameUtil.CommonAtlas, region.iconSelect, RegionIcon);
        // Keyed by prefab, so regions with the same prefab share a widget. A failed creation
        // stores nothing: the earlier map stays visible and the next refresh tries again.
        if (!_mapPrefabDic.TryGetValue(region.prefab, out var map))
        {
            if ((map = CreateUI<znUIWorldMapStage>(MapPrefab, "RegionMap")) is null) return;
            _mapPrefabDic[region.prefab] = map;
        }
        // Skipped when the map stays the same, as after a change of difficulty alone.
        if (_currStage && _currStage != map) _currStage.Node.Active = false;
        _currStage = map;
        _currStage.Node.Active = true;
        _currStage.SetData(region, _difficult);
    }

    [Button("BtnSelectWorld")]
    void SelectWorld() => Ui.CreatePopup("UI_WorldSelectPopup");
}
