using System.Globalization;

namespace Wardens.Week;

/// <summary>Plays the first week and holds it against the plan.</summary>
public static class Report
{
    const int Days = 7;

    /// <summary>By how many lamps, and by how many levels of the captain, the middle run may miss the plan.</summary>
    const int LampsOff = 4, LevelsOff = 2;

    /// <summary>How many of 100 fights on the road are to be won.</summary>
    const int FewestWon = 65, MostWon = 95;

    /// <summary>The lamp of the stag at the bend, who must beat most players at their first try.</summary>
    const int Stag = 10;

    /// <summary>Seconds that a fight may take, all but the quickest and slowest of twenty.</summary>
    const double Shortest = 10, Longest = 75;

    /// <summary>Plays this many weeks of each player, every one from its own seed, and prints how they went; false if they went otherwise than planned.</summary>
    public static bool Print(TextWriter output, int runs, int firstSeed)
    {
        var players = Habit.All.Select(habit => habit.Name).ToList();
        var (weeks, faults) = (PlayedWeek.PlayAll(players, Enumerable.Range(firstSeed, runs), Days), new List<string>());
        foreach (var name in players)
        {
            output.WriteLine($"\n{name}: what came of it, and in brackets the plan\nday       lamps    captain    wardens          power             team      guide      rings");
            for (var day = 1; day <= Days; day++) Print(name, day, weeks.FindAll(week => week.Player == name).ConvertAll(week => week.Evenings[day - 1]), output, faults);
        }
        PrintRoad([.. weeks.SelectMany(week => week.Fights)], output, faults);
        var firstTries = weeks.SelectMany(week => week.Fights.Where(fight => fight.Lamp == Stag).Take(1)).ToList();
        if (firstTries.Count(fight => fight.Outcome.IsWon) is var won && won * 2 > firstTries.Count) faults.Add($"{won} of {firstTries.Count} beat the stag of 1-10 at once");
        faults.AddRange(weeks.SelectMany(week => week.Waits()));
        foreach (var fault in faults) output.WriteLine($"not as planned: {fault}");
        return faults.Count == 0;
    }

    static void Print(string player, int day, List<Evening> runs, TextWriter output, List<string> faults)
    {
        var plan = Plan.Days.First(row => row.Player == player && row.Day == day);
        var (lamps, captain) = (Middle(runs, run => run.Lamps), Middle(runs, run => run.Captain));
        output.WriteLine(string.Create(CultureInfo.InvariantCulture,
            $"{day,3} {lamps,6} ({plan.Lamps,2}) {captain,5} ({plan.Captain,2}) {Middle(runs, run => run.Wardens),5} ({plan.Wardens,2}) "
            + $"{Middle(runs, run => run.Power),7:0} ({plan.Power,5}) {Middle(runs, run => run.Team),8:0} ({plan.Team,5}) "
            + $"{Middle(runs, run => run.Guide),5} ({plan.Guide,2}) {Middle(runs, run => run.Rings),5} ({plan.Rings,3})"));
        if (Math.Abs(lamps - plan.Lamps) > LampsOff) faults.Add($"{player}, day {day}: {lamps} lamps in place of {plan.Lamps}");
        if (Math.Abs(captain - plan.Captain) > LevelsOff) faults.Add($"{player}, day {day}: captain's level {captain} in place of {plan.Captain}");
    }

    static void PrintRoad(List<RoadFight> fights, TextWriter output, List<string> faults)
    {
        output.WriteLine("\nlamp   tries   won   power of those who won (planned)  seconds (planned)");
        foreach (var lamp in fights.GroupBy(fight => fight.Lamp).OrderBy(lamp => lamp.Key))
        {
            var plan = Plan.Lamps.First(row => row.Lamp == lamp.Key);
            var victories = lamp.Where(fight => fight.Outcome.IsWon).ToList();
            var (power, time) = (victories.Select(fight => fight.Strength).DefaultIfEmpty().Average(), lamp.Average(fight => fight.Outcome.Seconds));
            output.WriteLine(string.Create(CultureInfo.InvariantCulture,
                $"{plan.Name,-5} {lamp.Count(),6} {victories.Count,5} {power,7:0} ({plan.Power,6}) {time,8:0} ({plan.Seconds})"));
        }
        var won = 100 * fights.Count(fight => fight.Outcome.IsWon) / Math.Max(fights.Count, 1);
        var seconds = fights.Select(fight => fight.Outcome.Seconds).Order().ToList();
        var (quickest, slowest) = (seconds[seconds.Count / 20], seconds[seconds.Count * 19 / 20]);
        output.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{won} of 100 won, {quickest:0} to {slowest:0} s"));
        if (won is < FewestWon or > MostWon) faults.Add($"{won} of 100 fights on the road are won");
        if (quickest < Shortest || slowest > Longest) faults.Add(string.Create(CultureInfo.InvariantCulture, $"fights take {quickest:0} to {slowest:0} s"));
    }

    internal static T Middle<T>(List<Evening> runs, Func<Evening, T> value) => runs.Select(value).Order().ElementAt(runs.Count / 2);
}
