using System.Globalization;

namespace Wardens.Week;

/// <summary>What came of a player's first days: where each of them ended, his battles on the road, and how he came to each of them for the first time.</summary>
public sealed record PlayedWeek(string Player, int Seed, List<Evening> Evenings, List<RoadFight> Fights, List<Arrival> Arrivals)
{
    /// <summary>Begins a new game and plays it; the same seed brings the same week.</summary>
    /// <param name="saves">Where his things are kept as they were before each lamp; nowhere without it.</param>
    public static PlayedWeek Play(string content, string player, int seed, int days, string? saves = null)
    {
        using var game = new WeekGame(content, seed);
        var somebody = new WeekPlayer(game, Habit.All.First(habit => habit.Name == player), saves);
        return new(player, seed, somebody.Play(days), [.. somebody.Fights], somebody.Arrivals);
    }

    /// <summary>Plays many weeks side by side.</summary>
    public static List<PlayedWeek> PlayAll(IEnumerable<string> players, IEnumerable<int> seeds, int days, string? saves = null) =>
        [.. OtherGames.Ask<(string Player, int Seed), PlayedWeek>([.. from player in players from seed in seeds select (player, seed)],
            week => ["play", week.Player, Text(week.Seed), Text(days), .. saves is null ? (string[])[] : [Path.Combine(saves, $"{week.Player}-{Text(week.Seed)}")]])];

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
