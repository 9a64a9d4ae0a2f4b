/*
 * Writes a page in Markdown: a fixed introduction, then a line for each table, list and the
 * constants, and last the names of the enums that their columns use. The columns come from
 * TableColumns, so the page follows the code that reads the rows, while the introduction is plain
 * text that has to be changed by hand. Line writes one table and also collects its enums, which is
 * why the section with the names must come after all calls to it.
 */
using System.Text;

namespace Wardens.Game;

/// <summary>Describes all tables for the people who fill them.</summary>
public static class TableOverview
{
    public static string Write()
    {
        // Sorted by ordinal comparison, so the page comes out the same on every machine and
        // whatever the order of the tables.
        var names = new SortedDictionary<string, Type>(StringComparer.Ordinal);
        var text = new StringBuilder("""
            # Tables

            Generated from the code; a test keeps this page up to date.

            Each table is a file in `content/tables`, with tabs between the cells and the names of the columns in the first line. Lines and columns that begin with `#` are notes. An empty cell means 0, false or no text. Write `true` and `false`, numbers with a point, dates as `2026-09-30 05:00`, and several keys as `101,102`. `./wardens check` names everything that is wrong.

            | written below | means |
            |---|---|
            | `Type*` | the cell must not be empty |
            | `SkillKey → Skill` | a key of the table after the arrow; 0 or nothing for none |
            | `Grade: whole number` | what the cell holds; without a colon it is a text |
            | `TeamType: znTeamType` | one of the names in the list of that type at the end, spelled exactly so |
            | `Rate{0}` | the columns `Rate1`, `Rate2` and so on, without a gap |

            Some cells need more words:

            - Reward `Value`: a name of znE_GOODS_TYPE for the type Goods, a name of znTimeRewardType for TimeReward, otherwise the key of what is given.
            - PlayerDeckFormation `Pos_1` to `Pos_28`: a position as `x,y`. PlayerDeckMemberInfo `Slot_1` to `Slot_28`: 0 for an empty place. No column may be left out.
            - KillMobReward and KillSpawnMobReward `icon`: `icon,count`. From `Param3` on: `characterType,icon,count`.
            - `Again` beside two dates: the day on which their time comes back, and then each year. Without it, the first time is the last.
            - Event `StartTime`: a name of znE_TIMER_TYPE for the process Repeat. Event `QuestKey`: a key of EventQuestParam for UIType5. Event `After`: an event of UIType5; only players who have had its days, and as many of rest, get this one.
            - Buff `Param1` to `Param4`: their meaning depends on the kind of buff.

            ## Kinds


            """);
        for (var kind = znDataInfoType.Character; kind < znDataInfoType.Count; kind++)
            Line($"{kind}", TableColumns.Of(kind), column => column.Name);

        text.Append("\n## Lists\n\nFiles in `content/tables/lists`. They need no keys.\n\n");
        // A list that reads no columns is left out, whereas the kinds above get a line in any
        // case.
        for (var list = znOtherDataType.ItemCombineKey; list < znOtherDataType.Count; list++)
            if (TableColumns.Of(list) is { Count: > 0 } columns)
                Line($"{list}", columns, column => columns.Count(other => other.Field == column.Field) == 1 ? column.Field : column.FullName);

        text.Append("\n## Constants\n\n`content/tables/Constants.tsv` has a line for each, with its name and value.\n\n");
        Line("Constants", TableColumns.Constants(), column => column.Name);

        text.Append("\n## Names\n\n");
        foreach (var (name, type) in names) text.Append($"- {name}: {string.Join(", ", type.GetEnumNames())}\n");
        return text.ToString();

        // Adds to both text and names, so it has to run for a table before the section on names is
        // written.
        void Line(string table, IReadOnlyList<Column> columns, Func<Column, string> nameOf)
        {
            foreach (var column in columns)
                if (column.EnumType is { } type) names[type.Name] = type;
            // Key is left out, and Name moves to the front: false sorts before true, and as the
            // sort is stable, the others keep the order in which they are read. Numbered columns
            // share one name such as `Rate{0}`, so Distinct below leaves a single entry for them,
            // provided they hold the same.
            var cells = columns.Where(column => column.Name != "Key").OrderBy(column => column.Name != "Name").Select(column => nameOf(column) + Holds(column));
            text.Append($"- **{table}**: {string.Join(", ", cells.Distinct())}\n");
        }
    }

    /// <summary>
    /// The first matching case wins, so a link is shown as a link before anything else. A required
    /// key of Skill gives `* → Skill`, several keys give ` → Skills`, and a plain text adds
    /// nothing, as the introduction says.
    /// </summary>
    static string Holds(Column column) => (column.IsRequired ? "*" : "") + column switch
    {
        { TargetTable: { } to } => $" → {to}{(column.ValueKind == "keys" ? "s" : "")}",
        { EnumType: { } names } => $": {names.Name}",
        { ValueKind: "text" } => "",
        _ => $": {column.ValueKind}",
    };
}
