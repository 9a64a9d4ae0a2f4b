namespace Wardens.Engine;

/// <summary>Shows a cell for each of many entries, in lines of one or more; only those in sight exist.</summary>
/// <remarks>
/// It rests in a <see cref="ScrollView"/>, scrolls by itself, or stands alone and shows all. Every call acts at once.
/// Cells are used again: before each <see cref="Fill"/>, a cell gets back the look and the listeners that it was made with.
/// </remarks>
public sealed class List : Component, IMeasured, IArranger
{
    // The most units of a line that fade where the view cuts it off.
    const float Faded = 32;

    readonly Dictionary<int, Item> _shown = [];
    readonly Stack<Item> _spare = [];
    readonly List<int> _leaving = [];

    // Where each line begins, and at the end where one more would.
    readonly List<float> _starts = [0];
    int _perLine = 1;

    // Assumed length of a line that has not been shown yet, for cells that fit their content.
    float _guess;
    ScrollView? _scroll;
    Mask? _mask;
    Node _home = null!;
    bool _busy;

    // It lies in a cell of another list, whose view it must not scroll.
    bool _isInCell;

    readonly record struct Item(Node Node, Snapshot Fresh);

    /// <summary>What is copied for each entry. In layouts it is the child of the list.</summary>
    public Node? Cell { get; set; }

    /// <summary>How many stand side by side; 0 for as many as fit.</summary>
    public int Columns { get; set; } = 1;

    /// <summary>Lines follow each other from left to right.</summary>
    public bool Sideways { get; set; }

    /// <summary>Scrolls its cells within its own rectangle.</summary>
    public bool Scrolls { get; set; }

    public Vector2 Gap { get; set; }

    /// <summary>Distance beyond the view in which cells are kept ready.</summary>
    public float Ahead { get; set; }

    /// <summary>Shows an entry in a cell.</summary>
    public Action<int, Node>? Fill { get; set; }

    public int Count { get; private set; }

    /// <summary>The view that it rests in, if any.</summary>
    public ScrollView? View => _scroll;

    int Lines => _starts.Count - 1;

    Vector2 CellSize => Cell?.Rect?.Size ?? Vector2.One;

    /// <summary>Cells that are anchored on both sides take the width of their column.</summary>
    bool Stretches => Cell?.Rect is { } cell && Across(cell.AnchorMin) != Across(cell.AnchorMax);

    /// <summary>Shows another number of entries, all filled anew.</summary>
    /// <param name="toStart">Ends every motion and shows the first one.</param>
    public void SetCount(int count, bool toStart = true)
    {
        Count = Math.Max(0, count);
        if (toStart) _starts.RemoveRange(1, Lines);
        MeasureLines();
        if (toStart && !_isInCell) _scroll?.MoveTo(default);
        Show(refill: true);
    }

    /// <summary>Fills all cells in sight anew.</summary>
    public void Refresh() => Show(refill: true);

    /// <summary>Fills the cell of one entry anew, if it is in sight.</summary>
    public void Refresh(int index)
    {
        if (!_shown.TryGetValue(index, out var item)) return;
        Write(index, item);
        Show(refill: false);
    }

    /// <summary>Scrolls until an entry stands at this offset from the start of the view: at once or within some seconds.</summary>
    public void MoveTo(int index, float offset = 0, float seconds = 0)
    {
        if (_scroll is null || Count == 0) return;
        // What stands around the list must have its size first.
        _scroll.Content?.Rect?.LayoutNow();
        var way = _starts[Math.Clamp(index, 0, Count - 1) / _perLine] - offset - Sight().From;
        _scroll.MoveTo(_scroll.Position + ToOffset(way), seconds);
    }

    /// <summary>The cell of an entry; none when it is out of sight.</summary>
    public Node? FindCell(int index) => _shown.TryGetValue(index, out var item) ? item.Node : null;

    Vector2 IMeasured.Measure(float width)
    {
        // Cells may have grown since they were filled.
        foreach (var item in _shown.Values) item.Node.Rect!.Size = Layout.Measure(item.Node.Rect, item.Node.Rect.Size.X, Stretches);
        MeasureLines();
        var across = Stretches || Columns <= 0 ? width : _perLine * (Across(CellSize) + Across(Gap)) - Across(Gap);
        return Sideways ? new Vector2(Length, across) : new Vector2(across, Length);
    }

    void IArranger.Placed() => Show(refill: false);

    protected override void Created()
    {
        _home = Node;
        if (Scrolls)
        {
            _home = Node.Find("Content") ?? new Node("Content", Node);
            if (_home.Rect is null) _home.Add<Rect>();
            if (Node.Get<Mask>() is null) Node.Add<Mask>().Edge = 8;
            _mask = Node.Get<Mask>();
            _scroll = Node.GetOrAdd<ScrollView>();
            (_scroll.Horizontal, _scroll.Vertical) = (Sideways, !Sideways);
        }
        for (var above = Node.Parent; above is not null && _scroll is null; above = above.Parent)
        {
            _scroll = above.Get<ScrollView>();
            _isInCell |= above.Get<List>() is not null;
        }
        if (_scroll is not null) _scroll.Scrolled += ShowVisible;
        Node.Rect!.Arrangers++;
        if (_home != Node) _home.Rect!.Arrangers++;
        _home.Rect!.Pivot = new Vector2(0, 1);
        foreach (var child in _home.Children) child.Destroy();
    }

    protected override void Destroyed()
    {
        if (_scroll) _scroll.Scrolled -= ShowVisible;
    }

    void ShowVisible() => Show(refill: false);

    float Along(Vector2 size) => Sideways ? size.X : size.Y;

    float Across(Vector2 size) => Sideways ? size.Y : size.X;

    Vector2 ToOffset(float along) => Sideways ? new Vector2(-along, 0) : new Vector2(0, along);

    float Length => Math.Max(0, _starts[^1] - Along(Gap));

    /// <summary>Which part of the list is in sight.</summary>
    (float From, float To) Sight()
    {
        if (_scroll?.Node.Rect is not { } view) return (0, float.MaxValue);
        var home = _home.Rect!;
        Vector2 low = home.ToLocal(view.FromLocal(view.Local.Min)), high = home.ToLocal(view.FromLocal(view.Local.Max));
        return Sideways ? (low.X, high.X) : (-high.Y, -low.Y);
    }

    /// <summary>Works out where all lines begin, from the real length of those in sight and the last known length of the others.</summary>
    void MeasureLines()
    {
        var room = Across(_home.Rect!.Size) + Across(Gap) + 0.01f;
        var perLine = Columns > 0 ? Columns : Math.Max(1, (int)(room / (Across(CellSize) + Across(Gap))));
        if (perLine != _perLine) _starts.RemoveRange(1, Lines);
        _perLine = perLine;
        var lines = (Count + perLine - 1) / perLine;
        if (Lines > lines) _starts.RemoveRange(lines + 1, Lines - lines);
        while (Lines < lines) _starts.Add(_starts[^1] + Math.Max(Along(CellSize), _guess) + Along(Gap));
        foreach (var index in _shown.Keys)
            if (index < Count && index % perLine == 0) MeasureLines(index / perLine);
        var size = _home.Rect.Size;
        _home.Rect.Size = Sideways ? size with { X = Length } : size with { Y = Length };
    }

    /// <summary>Corrects the assumed length of a line and moves all lines after it; returns by how much.</summary>
    float MeasureLines(int line)
    {
        var length = 0f;
        for (var index = line * _perLine; index < (line + 1) * _perLine; index++)
            if (_shown.TryGetValue(index, out var item)) length = Math.Max(length, Along(item.Node.Rect!.Size));
        if (_guess == 0 && Along(CellSize) <= 0 && length > 0)
        {
            _guess = length;
            _starts.RemoveRange(line + 1, Lines - line);
            MeasureLines();
        }
        var more = _starts[line] + length + Along(Gap) - _starts[line + 1];
        if (Math.Abs(more) < 0.01f) return 0;
        for (var next = line + 1; next < _starts.Count; next++) _starts[next] += more;
        return more;
    }

    void Show(bool refill)
    {
        // Filling a cell can change sizes and places, which leads here again.
        if (_busy || Cell is null) return;
        _busy = true;
        var (shift, length) = (0f, Length);
        try
        {
            MeasureLines();
            var (from, to) = Sight();
            var first = LineAt(from - Ahead);
            RecycleOutside(first, LineAt(to + Ahead) + 1);
            var line = first;
            for (; line < Lines && _starts[line] < to + Ahead; line++)
            {
                for (var index = line * _perLine; index < Math.Min(Count, (line + 1) * _perLine); index++)
                {
                    var isNew = !_shown.TryGetValue(index, out var item);
                    if (isNew) _shown[index] = item = Take();
                    if (isNew || refill) Write(index, item);
                }
                var more = MeasureLines(line);
                if (_starts[line] < from - 0.01f) shift += more;
            }
            RecycleOutside(first, line);
            MeasureLines();
            foreach (var (index, item) in _shown) Put(index, item.Node.Rect!);
        }
        finally
        {
            _busy = false;
        }
        if (Math.Abs(Length - length) > 0.01f) App.Current.Layout.ArrangeAgain(Node.Rect!);
        // What is in sight stays where it is when a line above turns out longer.
        if (shift != 0 && _scroll is not null) _scroll.Position += ToOffset(shift);
        FadeCutLines();
    }

    /// <summary>A line that the view cuts in two fades there, so that it is seen to go on.</summary>
    void FadeCutLines()
    {
        if (_mask is null || Sideways || Lines == 0) return;
        var (from, to) = Sight();
        var (first, last) = (LineAt(from), LineAt(to));
        _mask.Head = Soft(End(first) - from, from - _starts[first]);
        _mask.Foot = Soft(to - _starts[last], End(last) - to);

        float End(int line) => _starts[line + 1] - Gap.Y;
        // The less of it is hidden, the less it has to fade.
        static float Soft(float seen, float hidden) => Math.Clamp(Math.Min(seen, 2 * hidden), 0, Faded);
    }

    /// <summary>The line that a place lies in, or the nearest one.</summary>
    int LineAt(float place)
    {
        var found = _starts.BinarySearch(place);
        return Math.Clamp(found >= 0 ? found : ~found - 1, 0, Math.Max(0, Lines - 1));
    }

    Item Take()
    {
        if (_spare.TryPop(out var spare)) return spare;
        var node = Cell!.Clone(_home);
        return new Item(node, new Snapshot(node));
    }

    /// <summary>Puts away the cells of all but some lines.</summary>
    void RecycleOutside(int first, int end)
    {
        foreach (var index in _shown.Keys)
            if (index < first * _perLine || index >= Math.Min(Count, end * _perLine)) _leaving.Add(index);
        foreach (var index in _leaving)
        {
            _shown.Remove(index, out var item);
            item.Node.Active = false;
            _spare.Push(item);
        }
        _leaving.Clear();
    }

    void Write(int index, Item item)
    {
        item.Fresh.Restore();
        item.Node.Rect!.Size = CellSize;
        item.Node.Active = true;
        Put(index, item.Node.Rect!);
        Fill?.Invoke(index, item.Node);
        item.Node.Rect!.LayoutNow();
    }

    void Put(int index, Rect cell)
    {
        var column = index % _perLine;
        var width = Stretches ? (Across(_home.Rect!.Size) - Across(Gap) * (_perLine - 1)) / _perLine : Across(CellSize);
        var place = new Vector2(column * (width + Across(Gap)), _starts[index / _perLine]);
        if (Sideways) place = new Vector2(place.Y, place.X);
        cell.AnchorMin = cell.AnchorMax = new Vector2(0, 1);
        if (Across(cell.Size) != width) cell.Size = Sideways ? cell.Size with { Y = width } : cell.Size with { X = width };
        cell.Place = new Vector2(place.X, -place.Y) + cell.Size * (cell.Pivot - new Vector2(0, 1));
    }
}
