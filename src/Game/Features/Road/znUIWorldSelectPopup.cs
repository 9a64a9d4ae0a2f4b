/*
 * Shows one card per region, and each card fills a nested list with one line per stretch of the
 * road. All progress is worked out from the player's pClearIndex when the data is set, so a card
 * changes only when it is filled again. A tap picks a difficulty, closes the popup and hands
 * region and difficulty to the world map panel.
 */
namespace Wardens.Game;

/// <summary>All regions of the road, and how far each is lit.</summary>
public sealed class znUIWorldSelectPopup : znUIPopup
{
    [Child] znUIListView<znUIWorldSelectListItem> WorldListView;

    public override void SetData()
    {
        var place = 0;
        // ToList runs the counting Select once, so each region keeps one fixed position however
        // often the list is read.
        WorldListView.Fill(All<znDataInfoWorldMapRegion>().OrderBy(region => region.index).Select(region => (region, place++)).ToList(),
            (item, entry) => item.SetData(entry.region, entry.Item2));
    }
}

/// <summary>A region with its stretches of the road.</summary>
public sealed class znUIWorldSelectListItem : Widget
{
    /// <summary>How much lower every second card hangs.</summary>
    const float Lower = 40;

    [Child] Node itemPos;
    [Child] Image Icon, IconSelect;
    [Child] Text txtName;
    [Child] znUIListView<znUIWorldSelectDefficult> Difficulties;

    znDataInfoWorldMapRegion _regionData = null!;
    /// <summary>
    /// Sorted by difficult in SetData; GetDifficult relies on that when it takes the first entry as
    /// the easiest.
    /// </summary>
    List<znDataInfoWorldMapStage> _stageDataList = [];
    Vector2 _place;

    static int Cleared => Player.stageClearInfo.pClearIndex;

    protected override void Created() => _place = itemPos.Rect!.Place;

    public void SetData(znDataInfoWorldMapRegion region, int position)
    {
        (_regionData, _stageDataList) = (region, [.. region.stageDic.Values.OrderBy(stage => stage.difficult)]);
        txtName.Value = region._name;
        Difficulties.Fill(_stageDataList, (item, stage) => item.SetData(stage));
        // Counted from the place stored at creation, so filling a card again does not push it
        // lower. Positions 0 and 2 stay, 1 and 3 hang 40 lower.
        itemPos.Rect!.Place = _place - new Vector2(0, position % 2 * Lower);
        // A region counts as open once its first sector is the next to play: with a lowest index
        // of 21, Cleared 19 gives the disabled icon and Cleared 20 the normal one.
        znAddressables.LoadImage(znGameUtil.CommonAtlas, Cleared + 1 < region.MinSectorIndex() ? region.iconDisable : region.icon, Icon);
        IconSelect.Node.Active = Ui.CurPanel<znUIWorldMap>()?.regionData?._key == region._key;
        if (IconSelect.Node.Active) znAddressables.LoadImage(znGameUtil.CommonAtlas, region.iconSelect, IconSelect);
    }

    /// <summary>Where the player stands in this region, or its easiest stretch.</summary>
    public int GetDifficult() =>
        (_stageDataList.Find(stage => stage.startIndex <= Cleared && Cleared <= stage.endIndex) ?? _stageDataList.FirstOrDefault())?.difficult ?? 1;

    [Button]
    void Click()
    {
        var difficult = GetDifficult();
        Ui.ClosePopup();
        Ui.CurPanel<znUIWorldMap>()?.SetData(_regionData, difficult);
    }
}

/// <summary>How far a stretch of the road is lit.</summary>
public sealed class znUIWorldSelectDefficult : Component
{
    [Child] Node LockInfo;
    [Child] Text txtDifficult, txtClearCount;

    public void SetData(znDataInfoWorldMapStage stage)
    {
        // For a stretch from 11 to 20, a clear index of 13 gives 3/10. An index of 10 gives 0/10
        // but unlocked, and 9 gives -1, which locks it and is clamped to 0/10.
        var lit = Player.stageClearInfo.pClearIndex + 1 - stage.startIndex;
        var total = stage.endIndex + 1 - stage.startIndex;
        LockInfo.Active = lit < 0;
        txtDifficult.Value = znUIWorldMap.NameOf(stage.difficult);
        txtClearCount.Value = $"{Math.Clamp(lit, 0, total)}/{total}";
    }
}
