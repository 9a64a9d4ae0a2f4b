namespace Wardens.Week;

/// <summary>Plays three months, and holds some of their evenings against the plan.</summary>
public static class Months
{
    /// <summary>The middle run may miss each figure of the plan by one, and by this share of it.</summary>
    const double Tolerance = 0.1;

    /// <summary>Where the evenings are written in the form of the plan, to become the next one.</summary>
    static readonly string NextPlan = Path.Combine("artifacts", "week", "months.tsv");

    static readonly string[] Heading = ["# Where each player should stand on some evenings of the first three months.", "player\tday\tlamps\tcaptain\tpower\tsteps\ttrial"];

    /// <summary>What the plan says about an evening, in the order of its columns.</summary>
    static readonly (string Name, Func<Evening, int> Of)[] Figures =
    [
        ("lamps", evening => evening.Lamps), ("captain", evening => evening.Captain), ("power", evening => (int)evening.Team),
        ("dungeon steps", evening => evening.Steps), ("trial step", evening => evening.Trial),
    ];

    /// <summary>Plays three months this many times for each player, each time from its own seed, and prints how they went; false if they did not go as planned.</summary>
    public static bool Print(TextWriter output, int runs, int firstSeed)
    {
        var all = PlayedWeek.PlayAll(Habit.All.Select(habit => habit.Name), Enumerable.Range(firstSeed, runs), Plan.Evenings.Max(plan => plan.Day));
        var (table, faults) = (new List<string>(Heading), new List<string>());
        output.WriteLine($"what came of it, and in brackets the plan\n           {string.Concat(Figures.Select(figure => $"{figure.Name,18}"))}");
        foreach (var (player, day, plan) in Plan.Evenings)
        {
            var evenings = all.FindAll(months => months.Player == player).ConvertAll(months => months.Evenings[day - 1]);
            var found = Figures.Select(figure => Report.Middle(evenings, figure.Of)).ToList();
            output.WriteLine($"{player,-7} {day,3}{string.Concat(found.Zip(plan, (figure, planned) => $"{figure,9} {$"({planned})",8}"))}");
            table.Add($"{player}\t{day}\t{string.Join('\t', found)}");
            for (var i = 0; i < plan.Length; i++)
                if (Math.Abs(found[i] - plan[i]) > 1 + Tolerance * plan[i]) faults.Add($"{player}, day {day}, {Figures[i].Name}: {found[i]} in place of {plan[i]}");
        }
        foreach (var fault in faults) output.WriteLine($"not as planned: {fault}");
        Directory.CreateDirectory(Path.GetDirectoryName(NextPlan)!);
        File.WriteAllLines(NextPlan, table);
        return faults.Count == 0;
    }
}
