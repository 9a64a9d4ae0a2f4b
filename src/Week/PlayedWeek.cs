using System.Globalization;

namespace Wardens.Week;

/// <summary>A player's first days: how each of them ended, his battles on the road, and his first arrival at each lamp.</summary>
public sealed record PlayedWeek(string Player, int Seed, List<Evening> Evenings, List<RoadFight> Fights, List<Arrival> Arrivals)
{
    /// <summary>Begins a new game and plays it; the same seed brings the same week.</summary>
    /// <param name="saves">The folder for copies of his save, one from before each lamp; null keeps none.</param>
    public static PlayedWeek Play(string content, string player, int seed, int days, string? saves = null)
    {
        using var game = new WeekGame(content, seed);
        var somebody = new WeekPlayer(game, Habit.All.First(habit => habit.Name == player), saves);
        return new(player, seed, somebody.Play(days), [.. somebody.Fights], somebody.Arrivals);
    }

    /// <summary>Where he was held up too long: more than a day without a new lamp, or more than two days in the second week.</summary>
    public IEnumerable<string> Waits()
    {
        var still = 0;
        foreach (var (before, evening) in Evenings.Zip(Evenings.Skip(1)))
        {
            still = evening.Lamps == before.Lamps && evening.Lamps < Plan.Lamps[^1].Lamp ? still + 1 : 0;
            if (still == (evening.Day < 7 ? 2 : 3)) yield return $"the {Player} player of seed {Text(Seed)} still stands at {Text(evening.Lamps)} lamps on day {Text(evening.Day)}";
        }
    }

    /// <summary>Plays many weeks side by side.</summary>
    public static List<PlayedWeek> PlayAll(IEnumerable<string> players, IEnumerable<int> seeds, int days, string? saves = null) =>
        [.. OtherGames.Ask<(string Player, int Seed), PlayedWeek>([.. from player in players from seed in seeds select (player, seed)],
            week => ["play", week.Player, Text(week.Seed), Text(days), .. saves is null ? (string[])[] : [Path.Combine(saves, $"{week.Player}-{Text(week.Seed)}")]])];

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
