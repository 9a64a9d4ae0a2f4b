/*
 * Writes a small but complete set of table files to a temporary folder, for tests that read tables
 * or break them on purpose. The constructor goes through both kinds of tables and the constants,
 * and Value picks a cell that suits the column. A test then spoils or extends a file with Edit,
 * and Dispose removes the folder.
 */
namespace Wardens.Game.Tests;

/// <summary>A folder with one good row in each table.</summary>
sealed class SampleTables : IDisposable
{
    /// <summary>Cells whose value depends on others.</summary>
    static readonly Dictionary<string, string> Special = new()
    {
        ["AddBuff.Type"] = "None",
        ["Event.Process"] = "Normal",
        ["ContentsClearGrade.Param1"] = "Gold",
        ["KillMobReward.Param3"] = "Boss,gem,2",
        ["KillSpawnMobReward.Param3"] = "Boss,gem,2",
        ["ResetTimer.Param2"] = "05:00",
    };

    public SampleTables()
    {
        // WriteAllLines creates no folders, so this one has to exist before the lists are written.
        Directory.CreateDirectory(Path.Combine(Folder, "lists"));
        for (var kind = znDataInfoType.Character; kind < znDataInfoType.Count; kind++)
            Write(GameDataBuilder.FileOf(kind), $"{kind}", TableColumns.Of(kind));
        for (var list = znOtherDataType.ItemCombineKey; list < znOtherDataType.Count; list++)
            Write(GameDataBuilder.FileOf(list), $"{list}", TableColumns.Of(list));
        // Constants are turned on their side: each column becomes a line of name and value.
        File.WriteAllLines(Path.Combine(Folder, GameDataBuilder.ConstantsFile),
            TableColumns.Constants().Where(column => column.Name != "Key").Select(column => $"{column.Name}\t{Value("", column)}").Prepend("Name\tValue"));
    }

    public string Folder { get; } = Directory.CreateTempSubdirectory("tables").FullName;

    /// <summary>Changes the text of a table.</summary>
    public void Edit(string file, Func<string, string> change)
    {
        var path = Path.Combine(Folder, file);
        // A missing file counts as empty text, so Edit can also create one.
        File.WriteAllText(path, change(File.Exists(path) ? File.ReadAllText(path) : ""));
    }

    public void Dispose() => Directory.Delete(Folder, true);

    void Write(string file, string table, IReadOnlyList<Column> columns) => File.WriteAllLines(Path.Combine(Folder, file),
        ["# One good row", string.Join('\t', columns.Select(column => column.FullName)), string.Join('\t', columns.Select(column => Value(table, column)))]);

    /// <summary>
    /// A special cell wins; only without one does the kind of the column decide.
    /// </summary>
    static string Value(string table, Column column) => Special.GetValueOrDefault($"{table}.{column.FullName}") ?? column.ValueKind switch
    {
        "name" => column.EnumType!.GetEnumNames()[1],
        "date" => "2026-01-01 05:00",
        "true or false" => "true",
        "text" => "1,1",
        "text key" => "GT_1",
        "picture" => "lamp",
        "layout" => "Tutorial_1",
        // A single row cannot lead to another one of its table.
        _ when column.TargetTable is { } to && to.ToString() == table => "",
        _ => "1",
    };
}
