using Wardens.Week;

namespace Wardens.Bench;

/// <summary>A week of a player who plays for more than an hour each day.</summary>
public static class WeekBench
{
    /// <summary>The seconds of processor time that it takes.</summary>
    public static double Run()
    {
        var before = Environment.CpuUsage.TotalTime;
        PlayedWeek.Play("content", Habit.Eager.Name, seed: 1, days: 7);
        return (Environment.CpuUsage.TotalTime - before).TotalSeconds;
    }
}
