namespace Wardens.Game;

/// <summary>A region of the world map, with a stretch of the road for each difficulty.</summary>
public sealed class znDataInfoWorldMapRegion(RowReader r) : znDataInfoBase(r)
{
    public string prefab { get; } = r.Picture("Prefab");
    public int index { get; } = r.Int("Index");
    public string icon { get; } = r.Picture("Icon");

    /// <summary>The stretches by difficulty.</summary>
    public OrderedDictionary<int, znDataInfoWorldMapStage> stageDic { get; } = [];

    public string iconSelect => $"{icon}_Select";
    public string iconDisable => $"{icon}_Disable";

    public void AddWorldMapStageData(znDataInfoWorldMapStage stage)
    {
        if (!stageDic.TryAdd(stage.difficult, stage)) Log.Error("Already Contain Difficult");
    }

    /// <summary>Where the region begins on the road; a region without any stretch is never reached.</summary>
    public int MinSectorIndex() => stageDic.Values.Select(stage => stage.startIndex).DefaultIfEmpty(int.MaxValue).Min();
}

/// <summary>A stretch of the road: the sectors of one region at one difficulty.</summary>
public sealed class znDataInfoWorldMapStage(RowReader r) : znDataInfoBase(r)
{
    public int startIndex { get; } = r.Int("Start_Index");
    public int endIndex { get; } = r.Int("End_Index");
    public int difficult { get; } = r.Int("Difficult");
    public int region { get; } = r.Key("Region", znDataInfoType.WorldMapRegion);
    public string prefab { get; } = r.Picture("Prefab");

    public override bool DoSubAfterLoad() =>
        Join<znDataInfoWorldMapRegion>(region, found => found.AddWorldMapStageData(this), "Regeion data null");
}
