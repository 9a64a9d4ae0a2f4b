namespace Wardens.Game;

/// <summary>A list whose cells are widgets of one kind. Only those in sight exist, and they are used again.</summary>
public class znUIListView<T> : Component where T : Component, new()
{
    /// <summary>The engine's list that makes and places the cells.</summary>
    public List List { get; private set; } = null!;

    /// <summary>The cells in sight, in order.</summary>
    public IEnumerable<T> itemList => Enumerable.Range(0, List.Count).Select(Shown).OfType<T>();

    /// <summary>Shows a cell for each row. With as many rows as before the player stays where he has scrolled to.</summary>
    /// <param name="stays">He also stays there when rows have come or gone.</param>
    public void Fill<TRow>(IReadOnlyList<TRow> rows, Action<T, TRow> fill, bool stays = false)
    {
        List.Fill = (index, cell) =>
        {
            cell.Name = List.Cell!.Name + index;
            fill(FindCell(cell)!, rows[index]);
        };
        List.SetCount(rows.Count, toStart: !stays && rows.Count != List.Count);
    }

    /// <summary>Fills all cells anew, for instance because another one was chosen.</summary>
    public void Refresh() => List.Refresh();

    public void Refresh(int index) => List.Refresh(index);

    /// <summary>The cell of a row; none, and a line in the log, when it is not in sight.</summary>
    public T? GetItem(int index)
    {
        if (Shown(index) is { } item) return item;
        Log.Error("index 비정상!");
        return null;
    }

    /// <summary>Scrolls to a row, and gives its cell, for instance to a tutorial that points at it; none for -1.</summary>
    public T? ScrollTo(int index)
    {
        if (index < 0) return null;
        MoveChild(index);
        return GetItem(index);
    }

    /// <summary>Scrolls to a row, within some seconds.</summary>
    public void MoveChild(int index, float time = 0) => List.MoveTo(index, seconds: time);

    protected override void Created()
    {
        List = Node.GetAll<List>()[0];
        if (List.Cell is { } cell && FindCell(cell) is null) cell.Add<T>();
    }

    T? Shown(int index) => List.FindCell(index) is { } cell ? FindCell(cell) : null;

    /// <summary>The cell itself, or what it frames: a thing that is drawn smaller stands in a node of that size.</summary>
    static T? FindCell(Node cell) => cell.Get<T>() ?? cell.GetAll<T>().FirstOrDefault();
}
