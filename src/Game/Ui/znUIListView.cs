namespace Wardens.Game;

/// <summary>A list whose cells are widgets of one kind. Only those in sight exist, and they are used again.</summary>
public class znUIListView<T> : Component where T : Component, new()
{
    List _list = null!;

    /// <summary>The cells in sight, in order.</summary>
    public IEnumerable<T> itemList => Enumerable.Range(0, _list.Count).Select(Shown).OfType<T>();

    /// <summary>Shows a cell for each row. With as many rows as before the player stays where he has scrolled to.</summary>
    /// <param name="stays">He also stays there when rows have come or gone.</param>
    public void Fill<TRow>(IReadOnlyList<TRow> rows, Action<T, TRow> fill, bool stays = false)
    {
        _list.Fill = (index, cell) =>
        {
            cell.Name = _list.Cell!.Name + index;
            fill(cell.Get<T>()!, rows[index]);
        };
        _list.SetCount(rows.Count, toStart: !stays && rows.Count != _list.Count);
    }

    /// <summary>Fills all cells anew, for instance because another one was chosen.</summary>
    public void Refresh() => _list.Refresh();

    public void Refresh(int index) => _list.Refresh(index);

    /// <summary>The cell of a row; none, and a line in the log, when it is not in sight.</summary>
    public T? GetItem(int index)
    {
        if (Shown(index) is { } item) return item;
        Log.Error("index 비정상!");
        return null;
    }

    /// <summary>Scrolls to a row.</summary>
    public void MoveChild(int index) => _list.MoveTo(index);

    protected override void Created()
    {
        _list = Node.GetAll<List>()[0];
        if (_list.Cell?.Get<T>() is null) _list.Cell?.Add<T>();
    }

    T? Shown(int index) => _list.Shown(index) is { } cell ? cell.Get<T>() : null;
}
