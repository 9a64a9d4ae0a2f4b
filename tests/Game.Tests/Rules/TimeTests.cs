/*
 * Checks how znGameUtil reckons with time and puts it into words: remaining spans, two-week
 * periods, reset texts, resets that are due and the seconds count of the game. The constructor
 * loads the ResetTimer rows that the reset tests read, and xUnit runs it anew before every case.
 * Tests that depend on the present set Now first; the others pass their dates in.
 */
namespace Wardens.Game.Tests;

public sealed class TimeTests : GameDataTest
{
    public TimeTests()
    {
        new GameData().List("ResetTimer", new { Param1 = "Daily", Param2 = "05:00" },
            new { Param1 = "Weekly", Param2 = "Monday", Param3 = "05:00" },
            new { Param1 = "Monthly", Param2 = "1", Param3 = "05:00" }, new { Param1 = "Weekly_2", Param2 = "Thursday" }).Load();
    }

    /// <summary>
    /// Units run from the largest down and end at the first zero, so 1.00:05:00 gives 1d without
    /// its five minutes. Seconds appear only below a minute, and a negative span counts as zero.
    /// </summary>
    [Theory]
    [InlineData("1.02:03:04", "1d 2h 3m")]
    [InlineData("1.02:00:04", "1d 2h")]
    [InlineData("1.00:05:00", "1d")]
    [InlineData("05:30:10", "5h 30m")]
    [InlineData("05:00:10", "5h")]
    [InlineData("00:12:40", "12m")]
    [InlineData("00:00:59", "59s")]
    [InlineData("00:00:00", "0s")]
    [InlineData("-03:00:00", "0s")]
    public void Remaining_time_is_written_in_up_to_three_units(string span, string text)
    {
        Assert.Equal(text, znGameUtil.GetStrTime(TimeSpan.Parse(span)));
        Assert.Equal(text.ToUpperInvariant(), znGameUtil.GetShopExpirationTime(TimeSpan.Parse(span), true));
    }

    /// <summary>
    /// The result lies strictly after the date: 3 August 2023 is itself a boundary for Thursday and
    /// yields the 17th.
    /// </summary>
    [Theory]
    [InlineData(DayOfWeek.Thursday, "2023-08-03", "2023-08-17")]
    [InlineData(DayOfWeek.Thursday, "2023-08-02", "2023-08-03")]
    [InlineData(DayOfWeek.Thursday, "2023-08-16", "2023-08-17")]
    [InlineData(DayOfWeek.Tuesday, "2023-07-01", "2023-08-01")]
    public void Two_week_periods_are_counted_from_August_2023(DayOfWeek weekday, string date, string next) =>
        Assert.Equal(At(next), znGameUtil.GetDateOfTwoWeeks(weekday, At(date)));

    [Theory]
    [InlineData(znE_TIMER_TYPE.Daily, "New every day at 05:00")]
    [InlineData(znE_TIMER_TYPE.Weekly, "New every Monday!")]
    [InlineData(znE_TIMER_TYPE.Monthly, "New on day 1")]
    [InlineData(znE_TIMER_TYPE.Weekly_2, "New every other Thursday!, 3 to go")]
    [InlineData(znE_TIMER_TYPE.TrialSeason, "Next season")]
    [InlineData(znE_TIMER_TYPE.None, "")]
    public void Each_kind_of_reset_has_its_text(znE_TIMER_TYPE type, string text)
    {
        Texts(("GT_Reset_Daily", "every day at {0}"), ("GT_Reset_Weekly", "every {0}"), ("GT_Reset_Monthly", "on day {0}"),
            ("GT_Reset_Weekly_2", "every other {0}, {1} to go"),
            ("GT_SeasonReset", "Next season"), ("GT_Shop_BuyCount_ResetLabel", "New {0}"), ("GT_Week_Monday", "Monday!"),
                ("GT_Week_Thursday", "Thursday!"));
        // The next Thursday boundary is the 17th, three days on, hence 3 to go.
        Now = "2023-08-14 12:00";
        Assert.Equal(text, znGameUtil.GetResetTypeString(type));
    }

    /// <summary>
    /// A reset is due from its exact minute on: 05:00 counts, 04:59 does not. Weekly_2 is due by 8
    /// June because 4 June 2026 lies 1036 days, or 74 periods of 14, after 3 August 2023.
    /// </summary>
    [Theory]
    [InlineData("2026-06-01 06:00", "2026-06-01 06:00", "")]
    [InlineData("2026-06-01 06:00", "2026-06-02 04:59", "")]
    [InlineData("2026-06-01 06:00", "2026-06-02 05:00", "Daily")]
    [InlineData("2026-06-01 06:00", "2026-06-08 05:00", "Daily Weekly Weekly_2")]
    [InlineData("2026-06-01 06:00", "2026-07-01 05:00", "Daily Weekly Monthly Weekly_2")]
    public void A_reset_is_due_once_its_time_has_passed(string last, string now, string due) =>
        Assert.Equal(due, string.Join(' ', znGameUtil.GetTimeInfoParam(At(now), At(last).Ticks).Select(timer => timer.type)));

    [Fact]
    public void Seconds_are_counted_from_the_start_date_of_the_game()
    {
        // One day on the count is 86400, so it starts on 7 March 2022.
        Now = "2022-03-08";
        Assert.Equal(86400, znGameUtil.GetCurrentSeconds());
        Assert.Equal(At("2022-03-08"), znGameUtil.ConvertSeconds(86400));
    }
}
