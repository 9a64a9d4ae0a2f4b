using System.Globalization;
using static Wardens.Game.znOtherDataType;

namespace Wardens.Game;

/// <summary>When something begins anew; None is never.</summary>
public enum znE_TIMER_TYPE { Daily, Weekly, Monthly, Weekly_2, Season, TrialSeason, Count, None }

/// <summary>The moment of a reset: a time of day; a weekday or a day of the month, and a time of day.</summary>
public sealed class znDataResetTimer(RowReader e)
{
    public znE_TIMER_TYPE type { get; } = e.Enum<znE_TIMER_TYPE>("Param1", "LoadResetTimer znE_TIMER_TYPE ?????? {1}");
    public string day { get; } = e.Text("Param2");
    public string time { get; } = e.Text("Param3");
}

/// <summary>The reward of one day of attendance; the days count from 1.</summary>
public sealed class znDataAttendanceReward(RowReader e)
{
    public int day { get; } = e.Int("Param1");
    public int reward { get; } = e.Key("Param2", znDataInfoType.RewardGroup);
}

public sealed partial class znOtherDataTable
{
    public List<znDataResetTimer> resetTimer { get; } = [];
    public List<znDataAttendanceReward> attendanceReward { get; } = [];

    void LoadTimers(ListReader lists)
    {
        lists.Read(ResetTimer, resetTimer, e => new(e));
        lists.Read(Attendance, attendanceReward, e => new(e));
    }

    /// <summary>The first reset on a later day than the last visit; the zero date when there is none.</summary>
    public DateTime GetTimerDateTime(DateTime lastLoginDate, znE_TIMER_TYPE type)
    {
        if (resetTimer.Find(row => row.type == type) is not { } timer) return default;
        var date = lastLoginDate.Date;
        switch (type)
        {
            case znE_TIMER_TYPE.Daily:
                return AtTimeOfDay(date.AddDays(1), timer.day);
            case znE_TIMER_TYPE.Weekly when Weekday(timer) is { } weekday:
                return AtTimeOfDay(date.AddDays(7 - (date.DayOfWeek - weekday + 7) % 7), timer.time);
            case znE_TIMER_TYPE.Monthly when int.TryParse(timer.day, CultureInfo.InvariantCulture, out var day) && day is > 0 and < 32:
                var next = new DateTime(date.Year, date.Month, 1).AddMonths(1);
                return AtTimeOfDay(next.AddDays(Math.Min(day, DateTime.DaysInMonth(next.Year, next.Month)) - 1), timer.time);
            case znE_TIMER_TYPE.Weekly_2 when Weekday(timer) is { } weekday:
                return znGameUtil.GetDateOfTwoWeeks(weekday, date);
            default:
                return default;
        }
    }

    /// <summary>The days that are left of the two weeks; 0 for all other resets.</summary>
    public int GetResetRemainDay(znE_TIMER_TYPE type)
    {
        if (type != znE_TIMER_TYPE.Weekly_2 || resetTimer.Find(row => row.type == type) is not { } timer || Weekday(timer) is not { } weekday) return 0;
        var now = DataHost.Now.ServerTime();
        return (znGameUtil.GetDateOfTwoWeeks(weekday, now.Date) - now).Days + 1;
    }

    public znDataAttendanceReward? GetAttendanceReward(int index) => attendanceReward.Find(row => row.day == index);

    static DayOfWeek? Weekday(znDataResetTimer timer)
    {
        if (Cells.TryEnum<DayOfWeek>(timer.day, out var weekday)) return weekday;
        Log.Error($"ResetTime DayOfWeek 비정상 {timer.day}");
        return null;
    }

    static DateTime AtTimeOfDay(DateTime date, string time)
    {
        if (TimeOnly.TryParseExact(time, "HH:mm", CultureInfo.InvariantCulture, DateTimeStyles.None, out var of))
            return date + of.ToTimeSpan();
        Log.Error($"ResetTimer: \"{time}\" is no time of day like 05:00");
        return default;
    }
}
