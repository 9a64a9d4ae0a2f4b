namespace Wardens.Game;

/// <summary>The land of a region. Land and marks come from its place; on each mark stands a lamp.</summary>
public sealed class znUIWorldMapStage : Widget
{
    [Child] Place Map;
    [Child] Image Dark;

    /// <summary>How many lamps were lit when the player last looked at the road.</summary>
    static int _seen;

    readonly List<znUIWorldMapStageItem> _stageList = [];

    /// <summary>The lamp in the middle when the map was opened.</summary>
    znUIWorldMapStageItem? _first;

    /// <summary>The lamp that is lit next, if it stands here.</summary>
    public znUIWorldMapStageItem? Next { get; private set; }

    public void SetData(znDataInfoWorldMapRegion region, int difficult)
    {
        if (Map.Address != region.prefab) Build(region.prefab);
        if (!region.stageDic.TryGetValue(difficult, out var stretch) || Find<znDataInfoStage>(otherData.battleStageKey) is not { } stage) return;
        Next = null;
        for (var i = 0; i < _stageList.Count; i++)
        {
            var sector = stretch.startIndex + i <= stretch.endIndex ? stage.GetSector(stretch.startIndex + i) : null;
            _stageList[i].Node.Active = sector is not null;
            if (sector is not null && _stageList[i].SetData(stage, sector, region.index, i + 1)) Next = _stageList[i];
        }
        if (_stageList.Count == 0) return;
        var isLit = Player.stageClearInfo.pClearIndex >= stretch.endIndex;
        SetDark(isLit);
        var first = Next ? Next : isLit ? _stageList.Last(lamp => lamp.Node.Active) : _stageList[0];
        // Centre only when the lamp has changed, so that the map stays where the player has moved it.
        if (first != _first) Center(_first = first);
        var lit = Player.stageClearInfo.pClearIndex;
        if (Next && lit == _seen + 1 && _stageList.IndexOf(Next) is > 0 and var place) Next.Arrive(_stageList[place - 1]);
        _seen = lit;
    }

    protected override void Deactivated() => _first = null;

    /// <summary>Puts a lamp on each mark, and the dark between the land and the lamps.</summary>
    void Build(string place)
    {
        Map.Address = place;
        var marks = Map.Spots("stage").ToList();
        foreach (var mark in marks)
            if (CreateLamp(mark) is { } lamp) _stageList.Add(lamp);
        if (marks.Count == 0) return;
        Dark.Node.MoveTo(Map.Node, keepPlace: false);
        Dark.Node.Index = marks[0].Index;
        // The grass at the lower edge would hide numbers.
        foreach (var mark in marks) mark.Index = Map.Node.Children.Count - 1;
    }

    static znUIWorldMapStageItem? CreateLamp(Node mark) => znAddressables.LoadPrefab("WorldMapStageItem", mark)?.Get<znUIWorldMapStageItem>();

    /// <summary>The dark begins behind the next lamp: a region that was never reached lies in it, one that is lit has none.</summary>
    void SetDark(bool isLit)
    {
        Dark.Node.Active = !isLit;
        var first = Next ? MarkOf(Next).X + 40 : MarkOf(_stageList[0]).X - App.Current.Screen.Size.X;
        var end = MarkOf(_stageList[^1]).X + App.Current.Screen.Size.X;
        var rect = Dark.Node.Rect!;
        rect.Size = rect.Size with { X = end - first };
        Dark.Node.Position = new Vector3((first + end) / 2, -276, 0);
    }

    /// <summary>Moves the land until a lamp stands in the middle of the window; each of them can.</summary>
    void Center(znUIWorldMapStageItem lamp)
    {
        var view = Node.Get<ScrollView>()!;
        var width = App.Current.Screen.Size.X;
        float first = MarkOf(_stageList[0]).X, last = MarkOf(_stageList[^1]).X;
        view.Content!.Rect!.Size = view.Content.Rect.Size with { X = width + last - first };
        Map.Node.Rect!.Place = new Vector2(width / 2 - first, 0);
        view.MoveTo(new Vector2(first - MarkOf(lamp).X, 0));
    }

    static Vector3 MarkOf(znUIWorldMapStageItem lamp) => lamp.Node.Parent!.Position;
}
