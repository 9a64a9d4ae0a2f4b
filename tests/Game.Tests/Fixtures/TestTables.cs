/*
 * Builds the tables once as text and hands out a freshly parsed tree each time, so a test may
 * change its tree without touching that of another. WithAnother gives one row a new key and
 * follows the references to it through the data tables, the constants and the lists. It learns
 * which columns are references by letting the row classes read each row while Columns watches.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wardens.Game.Tests;

/// <summary>The tables of this checkout, and how another version of the game could have changed them.</summary>
static class TestTables
{
    static readonly string Text = GameDataBuilder.Build(Path.Combine(TestGame.Content, "tables"));

    public static JsonNode Now => JsonNode.Parse(Text)!;

    /// <summary>Replaces the loaded tables by these.</summary>
    public static void Load(this JsonNode tables) => Assert.True(znDataInfoManager.Instance.LoadData(tables.ToJsonString()));

    public static JsonArray Rows(this JsonNode tables, znDataInfoType kind) => (JsonArray)tables["GameData"]![kind.ToString()]!;

    /// <summary>The tables with another key for one row. Every row that named the old key names the new one.</summary>
    public static JsonNode WithAnother(znDataInfoType kind, int key)
    {
        // The key 2100001 becomes 702100001. A key above 1447483647 would overflow an int.
        var (tables, other) = (Now, key + 700_000_000);
        // Single throws unless exactly one row has the key, so a mistyped key fails at once.
        tables.Rows(kind).Single(row => (int)row!["Key"]! == key)!["Key"] = other;
        for (var each = znDataInfoType.Character; each < znDataInfoType.Count; each++)
            foreach (var row in tables.Rows(each).OfType<JsonObject>())
                Rename(row, reader =>
                {
                    // The row object made here is dropped; reading it only serves to report its
                    // columns.
                    reader.Open(each, JsonSerializer.SerializeToElement(row));
                    RowClass.Make(each, reader);
                });
        var constants = (JsonObject)tables["OtherDataOne"]!;
        Rename(constants, reader =>
        {
            reader.Open("", JsonSerializer.SerializeToElement(constants));
            _ = new znGlobalConstData(reader);
        });
        for (var list = znOtherDataType.ItemCombineKey; list < znOtherDataType.Count; list++)
            foreach (var row in ((JsonArray)tables["OtherDataList"]![list.ToString()]!).OfType<JsonObject>()) Replace(row, TableColumns.Of(list));
        return tables;

        // Which table a column names can depend on the row.
        void Rename(JsonObject row, Action<RowReader> read)
        {
            var columns = new Columns();
            read(new(columns));
            Replace(row, columns.All);
        }

        void Replace(JsonObject row, IEnumerable<Column> columns)
        {
            // Whole parts are compared, not pieces of text: for key 12, the cell "12,112" becomes
            // "700000012,112". Cells without the key keep their JSON type, while changed ones
            // become strings.
            foreach (var name in columns.Where(column => column.TargetTable == kind).Select(column => column.FullName))
                if (row[name]?.ToString() is { } cell && cell.Split(',').Contains($"{key}"))
                    row[name] = string.Join(',', cell.Split(',').Select(part => part == $"{key}" ? $"{other}" : part));
        }
    }

    sealed class Columns : IRowWatcher
    {
        public List<Column> All { get; } = [];

        public void Read(Column column, string text) => All.Add(column);

        public void Wrong(Column column, string text)
        {
        }

        public void Refused(string message)
        {
        }
    }
}
