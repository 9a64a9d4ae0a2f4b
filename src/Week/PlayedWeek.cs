using System.Diagnostics;
using System.Globalization;
using System.Text.Json;

namespace Wardens.Week;

/// <summary>What came of a player's first days: where each of them ended, and his battles on the road.</summary>
public sealed record PlayedWeek(string Player, List<Evening> Evenings, List<RoadFight> Fights)
{
    /// <summary>Begins a new game and plays it; the same seed brings the same week.</summary>
    public static PlayedWeek Play(string content, string player, int seed, int days)
    {
        using var game = new WeekGame(content, seed);
        var somebody = new WeekPlayer(game, Habit.All.First(habit => habit.Name == player));
        return new(player, somebody.Play(days), [.. somebody.Fights]);
    }

    /// <summary>Plays many weeks side by side. Only one game fits into a process, so this program runs once for each; half of the machine is left to others.</summary>
    public static List<PlayedWeek> PlayAll(IEnumerable<string> players, IEnumerable<int> seeds, int days) =>
        [.. (from player in players from seed in seeds select (player, seed)).ToList()
            .AsParallel().AsOrdered().WithDegreeOfParallelism(Math.Max(Environment.ProcessorCount / 2, 1)).Select(week => PlayElsewhere(week.player, week.seed, days))];

    static PlayedWeek PlayElsewhere(string player, int seed, int days)
    {
        var start = new ProcessStartInfo("dotnet", [Environment.GetCommandLineArgs()[0], "week", "play", player, Text(seed), Text(days)]) { RedirectStandardOutput = true };
        using var game = Process.Start(start)!;
        var told = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        return game.ExitCode == 0 ? JsonSerializer.Deserialize<PlayedWeek>(told)!
            : throw new InvalidOperationException($"the week of the {player} player with seed {seed} broke off");
    }

    static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
}
