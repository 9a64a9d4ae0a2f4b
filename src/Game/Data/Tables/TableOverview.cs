using System.Text;

namespace Wardens.Game;

/// <summary>Describes all tables for the people who fill them.</summary>
public static class TableOverview
{
    public static string Write()
    {
        var names = new SortedDictionary<string, Type>(StringComparer.Ordinal);
        var text = new StringBuilder("""
            # Tables

            Written from the code: a test brings this page up to date.

            The tables lie in `content/tables`, one file each: cells between tabs, the names of the columns in the first line. Lines that begin with `#` are notes, and so are columns whose names do. An empty cell reads as 0, false or no text. `true` and `false`, numbers with a point, dates like `2026-09-30 05:00`, several keys as `101,102`.

            A `*` marks what must be filled. An arrow names the table whose key stands there; 0 or nothing is none. What stands after a colon is what the cell holds; without a colon it is a text. `Rate{0}` are the columns `Rate1`, `Rate2` and so on, without a gap. Names are written exactly as in the lists at the end. `./wardens check` names whatever is wrong.

            Some cells hold more than one thing:

            - Reward `Value`: a name of znE_GOODS_TYPE for the type Goods, of znTimeRewardType for TimeReward, else the key of what is given.
            - PlayerDeckFormation `Pos_1` to `Pos_28`: a place as `x,y`. PlayerDeckMemberInfo `Slot_1` to `Slot_28`: 0 where nobody stands. None may be left out.
            - KillMobReward and KillSpawnMobReward `icon`: `icon,count`; `Param3` and on: `characterType,icon,count`.
            - `Again` beside two dates: the day on which their time comes back, and then each year. Without it the first time is the last.
            - Event `StartTime`: a name of znE_TIMER_TYPE for the process Repeat. Its `QuestKey` is a key of EventQuestParam for UIType5.
            - Buff: `Param1` to `Param4` mean what the kind of buff says.

            ## Kinds


            """);
        for (var kind = znDataInfoType.Character; kind < znDataInfoType.Count; kind++)
            Line($"{kind}", TableColumns.Of(kind), column => column.Name);

        text.Append("\n## Lists\n\nIn `content/tables/lists`. They need no keys.\n\n");
        for (var list = znOtherDataType.ItemCombineKey; list < znOtherDataType.Count; list++)
            if (TableColumns.Of(list) is { Count: > 0 } columns)
                Line($"{list}", columns, column => columns.Count(other => other.Field == column.Field) == 1 ? column.Field : column.FullName);

        text.Append("\n## Constants\n\nIn `content/tables/Constants.tsv`, a line for each: its name and its value.\n\n");
        Line("Constants", TableColumns.Constants(), column => column.Name);

        text.Append("\n## Names\n\n");
        foreach (var (name, type) in names) text.Append($"- {name}: {string.Join(", ", type.GetEnumNames())}\n");
        return text.ToString();

        void Line(string table, IReadOnlyList<Column> columns, Func<Column, string> nameOf)
        {
            foreach (var column in columns)
                if (column.Names is { } type) names[type.Name] = type;
            var cells = columns.Where(column => column.Name != "Key").OrderBy(column => column.Name != "Name").Select(column => nameOf(column) + Holds(column));
            text.Append($"- **{table}**: {string.Join(", ", cells.Distinct())}\n");
        }
    }

    static string Holds(Column column) => (column.Needed ? "*" : "") + column switch
    {
        { To: { } to } => $" → {to}{(column.Holds == "keys" ? "s" : "")}",
        { Names: { } names } => $": {names.Name}",
        { Holds: "text" } => "",
        _ => $": {column.Holds}",
    };
}
