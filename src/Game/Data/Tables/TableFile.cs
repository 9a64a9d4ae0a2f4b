namespace Wardens.Game;

/// <summary>A table as people edit it: cells between tabs and the names of the columns above them. Lines that begin with # and
/// columns whose names do are notes.</summary>
public sealed class TableFile
{
    TableFile(string path)
    {
        Name = Path.GetFileName(path);
        var lines = File.ReadLines(path).Select((text, i) => (Line: i + 1, Cells: text.Split('\t', StringSplitOptions.TrimEntries)))
            .Where(line => line.Cells.Any(cell => cell.Length > 0) && !line.Cells[0].StartsWith('#')).ToList();
        (Line, Columns) = lines.Count > 0 ? lines[0] : (1, []);
        Rows = [.. lines.Skip(1)];
    }

    public string Name { get; }

    /// <summary>The line with the names of the columns.</summary>
    public int Line { get; }
    public string[] Columns { get; }

    /// <summary>The rows with the numbers of their lines.</summary>
    public List<(int Line, string[] Cells)> Rows { get; }

    /// <summary>A file, or nothing when there is none.</summary>
    public static TableFile? Read(string path) => File.Exists(path) ? new(path) : null;

    /// <summary>The cells of a row that hold something, by the names of their columns.</summary>
    public IEnumerable<(string Column, string Cell)> Filled(string[] cells) =>
        Columns.Zip(cells).Where(cell => cell.First.Length > 0 && cell.First[0] != '#' && cell.Second.Length > 0);
}
