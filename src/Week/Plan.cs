using System.Globalization;

namespace Wardens.Week;

/// <summary>Where a player should stand at the end of a day.</summary>
public readonly record struct PlannedDay(string Player, int Day, int Lamps, int Captain, int Wardens, int Power, int Team, int Guide, int Rings);

/// <summary>Where a player should stand at the end of a later day. The figures are those of <see cref="Months"/>.</summary>
public readonly record struct PlannedEvening(string Player, int Day, int[] Figures);

/// <summary>How strong the line should be at a lamp, and how many seconds the fight should take.</summary>
public readonly record struct PlannedLamp(int Lamp, string Name, int Power, int Seconds);

/// <summary>Wardens who play well together, and the highest level of a boss that they should beat.</summary>
/// <param name="Bearer">Who of them bears the weapon that is made for him; empty if none does.</param>
public readonly record struct PlannedTeam(string Name, string[] Wardens, int Boss, string Bearer);

/// <summary>The first week, and the months after it, as they are meant to go.</summary>
public static class Plan
{
    public static IReadOnlyList<PlannedDay> Days { get; } =
        [.. from row in Read("days") let n = row[1..].Select(Number).ToArray() select new PlannedDay(row[0], n[0], n[1], n[2], n[3], n[4], n[5], n[6], n[7])];

    public static IReadOnlyList<PlannedEvening> Evenings { get; } =
        [.. from row in Read("months") select new PlannedEvening(row[0], Number(row[1]), [.. row[2..].Select(Number)])];

    public static IReadOnlyList<PlannedLamp> Lamps { get; } = [.. from row in Read("lamps") select new PlannedLamp(Number(row[0]), row[1], Number(row[2]), Number(row[3]))];

    public static IReadOnlyList<PlannedTeam> Teams { get; } =
        [.. from row in Read("teams") select new PlannedTeam(row[0], row[1].Split(' '), Number(row[2]), row.ElementAtOrDefault(3) ?? "")];

    static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>The rows of a table that lies in this assembly.</summary>
    static IEnumerable<string[]> Read(string name)
    {
        using var reader = new StreamReader(typeof(Plan).Assembly.GetManifestResourceStream(name)!);
        return [.. reader.ReadToEnd().Split('\n').Where(line => line.Length > 0 && line[0] != '#').Skip(1).Select(line => line.Split('\t'))];
    }
}
