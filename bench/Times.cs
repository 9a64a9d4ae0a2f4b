using System.Diagnostics;

namespace Wardens.Bench;

/// <summary>Helpers to measure time.</summary>
static class Times
{
    /// <summary>The milliseconds that something takes.</summary>
    public static double Of(Action action)
    {
        var start = Stopwatch.GetTimestamp();
        action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    public static double Median(IReadOnlyCollection<double> times) => times.Order().ElementAt(times.Count / 2);
}
