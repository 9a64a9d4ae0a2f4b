using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.Json;

namespace Wardens.Week;

/// <summary>Only one game fits into a process: where many are to be played side by side, this program runs once for each.</summary>
static class OtherGames
{
    /// <summary>Asks one game for each task, as many at once as there are cores, and gives their answers in the order of the tasks.</summary>
    /// <param name="tasks">What is to be done.</param>
    /// <param name="arguments">The arguments after `week` with which the program does such a task.</param>
    /// <param name="input">What the program reads from its standard input.</param>
    public static TAnswer[] Ask<TTask, TAnswer>(IReadOnlyList<TTask> tasks, Func<TTask, string[]> arguments, Func<TTask, string>? input = null)
    {
        var answers = new TAnswer[tasks.Count];
        Parallel.ForEach(Partitioner.Create(Enumerable.Range(0, tasks.Count), EnumerablePartitionerOptions.NoBuffering),
            new ParallelOptions { MaxDegreeOfParallelism = Environment.ProcessorCount }, i => answers[i] = Ask<TAnswer>(arguments(tasks[i]), input?.Invoke(tasks[i])));
        return answers;
    }

    static TAnswer Ask<TAnswer>(string[] arguments, string? input)
    {
        var start = new ProcessStartInfo("dotnet", [Environment.GetCommandLineArgs()[0], "week", .. arguments]) { RedirectStandardInput = true, RedirectStandardOutput = true };
        // Such a game is too short to profit from profile-guided optimisation.
        start.Environment["DOTNET_TieredPGO"] = "0";
        using var game = Process.Start(start)!;
        game.StandardInput.Write(input);
        game.StandardInput.Close();
        var told = game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        return game.ExitCode == 0 ? JsonSerializer.Deserialize<TAnswer>(told)! : throw new InvalidOperationException($"a game broke off: {string.Join(' ', arguments)}");
    }
}
