using System.Globalization;

namespace Wardens.Game;

/// <summary>The rules that all of the game shares.</summary>
public static partial class znGameUtil
{
    /// <summary>The game counts its own seconds from here.</summary>
    public static readonly DateTime BEGINTIME = new(2022, 3, 7);

    /// <summary>The time of the server, which the game uses instead of the device's.</summary>
    public static DateTime GetServerTime() => DataHost.Now.ServerTime();

    public static double GetCurrentSeconds() => (GetServerTime() - BEGINTIME).TotalSeconds;

    public static DateTime ConvertSeconds(double seconds) => BEGINTIME.AddSeconds(seconds);

    /// <summary>False when the seconds lead outside the range of dates.</summary>
    public static bool IsTime(double seconds) => seconds > (DateTime.MinValue - BEGINTIME).TotalSeconds && seconds < (DateTime.MaxValue - BEGINTIME).TotalSeconds;

    public static DateTime GetTimeByTick(long ticks) => new(ticks);

    /// <summary>Reads a time of day like 05:00.</summary>
    public static DateTime ParseDateTime(string text) => DateTime.ParseExact(text, "HH:mm", CultureInfo.InvariantCulture);

    public static DateTime GetFirstWeekdayOfMonthAndYear(DayOfWeek weekday, int year, int month)
    {
        var first = new DateTime(year, month, 1);
        return first.AddDays((weekday - first.DayOfWeek + 7) % 7);
    }

    /// <summary>The next date of an event that comes every two weeks, counted from the first such weekday of August 2023.</summary>
    public static DateTime GetDateOfTwoWeeks(DayOfWeek weekday, DateTime date)
    {
        var first = GetFirstWeekdayOfMonthAndYear(weekday, 2023, 8);
        return date < first ? first : first.AddDays(((date - first).Days / 14 + 1) * 14);
    }

    /// <summary>The time that is left in up to three units: 1d 2h 3m.</summary>
    public static string GetStrTime(TimeSpan time, bool isUpper = false)
    {
        var text = time switch
        {
            { Days: > 0, Hours: > 0, Minutes: > 0 } => $"{time.Days}d {time.Hours}h {time.Minutes}m",
            { Days: > 0, Hours: > 0 } => $"{time.Days}d {time.Hours}h",
            { Days: > 0 } => $"{time.Days}d",
            { Hours: > 0, Minutes: > 0 } => $"{time.Hours}h {time.Minutes}m",
            { Hours: > 0 } => $"{time.Hours}h",
            { Minutes: > 0 } => $"{time.Minutes}m",
            _ => $"{Math.Max(time.Seconds, 0)}s",
        };
        return isUpper ? text.ToUpperInvariant() : text;
    }

    public static string GetShopExpirationTime(TimeSpan time, bool isUpper = false) => GetStrTime(time, isUpper);
}
