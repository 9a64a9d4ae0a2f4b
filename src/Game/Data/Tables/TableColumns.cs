/*
 * Finds the columns by letting the game's own classes read from a RowReader in list mode while a
 * Listener notes each column they ask for. A column that a class starts or stops reading is thus
 * known here without further work.
 */
namespace Wardens.Game;

/// <summary>Knows which columns each table has: those that its rows read.</summary>
public static class TableColumns
{
    /// <summary>
    /// Read once, since one load of znOtherDataTable yields all lists; the other tables are read
    /// anew at each call.
    /// </summary>
    static readonly Dictionary<znOtherDataType, List<Column>> Lists = ReadLists();

    public static IReadOnlyList<Column> Of(znDataInfoType kind) => Read(reader =>
    {
        reader.List(kind);
        RowClass.Make(kind, reader);
    });

    public static IReadOnlyList<Column> Of(znOtherDataType list) => Lists.GetValueOrDefault(list, []);

    public static IReadOnlyList<Column> Constants() => Read(reader =>
    {
        reader.List(null);
        _ = new znGlobalConstData(reader);
    });

    static List<Column> Read(Action<RowReader> read)
    {
        var seen = new Listener();
        read(new RowReader(seen));
        return seen.Columns;
    }

    static Dictionary<znOtherDataType, List<Column>> ReadLists()
    {
        var seen = new Dictionary<znOtherDataType, List<Column>>();
        new znOtherDataTable().Load(new ListReader(list =>
        {
            var listener = new Listener();
            var reader = new RowReader(listener);
            reader.List(null);
            seen[list] = listener.Columns;
            // One reader stands in for the rows, so the code that loads a list runs for it and
            // names its columns.
            return [reader];
        }));
        return seen;
    }

    sealed class Listener : IRowWatcher
    {
        public List<Column> Columns { get; } = [];

        public void Read(Column column, string text)
        {
            // Keeps the order of first reading and drops repeats, comparing full names so that
            // numbered columns stay apart.
            if (!Columns.Exists(known => known.FullName == column.FullName)) Columns.Add(column);
        }

        public void Wrong(Column column, string text)
        {
        }

        public void Refused(string message)
        {
        }
    }
}
