namespace Wardens.Game;

/// <summary>A battle ground: the place that is seen, its camera, who stands where, and the ground to walk on.</summary>
public sealed class znStageComponent : Component
{
    /// <summary>Real seconds until everything stands where it belongs.</summary>
    const float MeasureAfter = 0.3f;

    [Child] Place Place;
    [Child] znGameCamera StageCamera;
    [Child] Collider Bound;
    [Child] Collider CamBound;

    readonly List<(string Prefab, znSectorComponent Sector)> sectorList = [];

    public znDataInfoStage? data { get; private set; }

    public znSectorComponent? curSector { get; private set; }

    /// <summary>The address of the place that is shown.</summary>
    public string mapPrefab => Place.Address;

    /// <summary>The area in which actors can stand, and the one that the camera may see.</summary>
    public Area bound => Bound;
    public Area camBound => CamBound;

    /// <summary>From where to where across the field the camera can follow an actor and see him whole.</summary>
    public (float Left, float Right) Sight => (camBound.Min.X + 1, camBound.Max.X - 1);

    public znGameCamera camera => StageCamera;

    /// <summary>The lamps of the place, which a victory lights.</summary>
    public IEnumerable<Node> Lamps => Place.Spots("lamp");

    /// <summary>The light that captain and wardens carry in a dark place; none in other places.</summary>
    public PointLight? pointLight => curSector && curSector.Node.Find("PointLight")?.Get<PointLight>() is { } light ? light : null;

    /// <summary>The tone of the land behind those who fight.</summary>
    public Color Tone
    {
        set => Place.Tone = value;
    }

    /// <summary>The ground has been measured, so that actors can find their way on it.</summary>
    public bool isNavMeshInit { get; private set; }

    /// <summary>Shows a sector with its foes; false when its places are missing.</summary>
    public bool SetData(znDataInfoStage stage, znDataInfoSector sector)
    {
        Clear();
        if (!App.Current.Assets.Has(sector.mapPrefab)) return false;
        if (mapPrefab != sector.mapPrefab) Place.Address = sector.mapPrefab;
        StageCamera.View = sector.cameraSize;
        data = stage;
        curSector = Sector(sector.spawnPrefab);
        if (!curSector) return false;
        curSector.SetData(sector);
        Run(C_NavMesh());
        return true;
    }

    public void Clear()
    {
        foreach (var (_, sector) in sectorList)
            if (sector.data is not null) sector.Clear();
        (data, isNavMeshInit) = (null, false);
    }

    znSectorComponent? Sector(string prefab)
    {
        if (sectorList.Find(known => known.Prefab == prefab).Sector is { } known) return known;
        var made = znAddressables.LoadPrefab(prefab, Node)?.GetOrAdd<znSectorComponent>();
        if (made) sectorList.Add((prefab, made));
        return made;
    }

    IEnumerator<Wait> C_NavMesh()
    {
        yield return Wait.RealSeconds(MeasureAfter);
        App.Current.Navigation.Build();
        yield return Wait.Until(() => App.Current.Navigation.Ready);
        isNavMeshInit = true;
    }
}
