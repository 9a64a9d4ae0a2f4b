/*
 * Checks how rows with dates behave at the edges of their time span. The tests load rows with
 * start and end times, set the clock through Now, and ask the rows whether they are open or when
 * they run. Most set the clock after Load, which shows that the answer follows the clock at the
 * time of asking; the side quest needs the clock set before.
 */
namespace Wardens.Game.Tests;

public sealed class DatedRowTests : GameDataTest
{
    const string Start = "2026-10-01 05:00", End = "2026-10-08 05:00";

    /// <summary>
    /// The start belongs to the span for all four kinds. At the exact end the pass group and the
    /// event are closed, while the season and the purchase event are still open. An empty start or
    /// end leaves that side without a limit.
    /// </summary>
    [Theory]
    [InlineData(Start, End, "2026-10-01 04:59:59", false, false)]
    [InlineData(Start, End, Start, true, true)]
    [InlineData(Start, End, End, false, true)]
    [InlineData("", End, "2020-01-01", true, true)]
    [InlineData(Start, "", "2099-01-01", true, true)]
    public void Seasons_and_purchase_events_include_their_end_time_and_others_do_not(string start, string end, string now, bool open, bool withEnd)
    {
        new GameData().With(znDataInfoType.CommonPassGroup, new { Key = 1, StartTime = start, EndTime = end })
            .With(znDataInfoType.PassRewardSeason, new { Key = 1, StartTime = start, EndTime = end, PointType = "BattlePassPoint" })
            .With(znDataInfoType.PurchaseEventGroup, new { Key = 1, StartDate = start, EndDate = end, EventType = "Total", ResetType = "None" })
            .With(znDataInfoType.Event, new { Key = 1, Type = "UIType1", Process = "Normal", StartTime = start, EndTime = end }).Load();
        Now = now;
        Assert.Equal((open, open), (Row<znDataInfoCommonPassGroup>(1).isValid, Row<znDataInfoEvent>(1).IsValid()));
        Assert.Equal((withEnd, withEnd), (Row<znDataInfoPassRewardSeason>(1).IsActive(), Row<znDataInfoPurchaseEventGroup>(1).IsVaildData()));
    }

    /// <summary>The first run is longer than those that follow.</summary>
    [Theory]
    [InlineData("2020-01-01", "2026-12-01", "2027-03-01")]
    [InlineData("2027-12-31 23:59", "2026-12-01", "2027-03-01")]
    [InlineData("2028-01-01", "2028-01-01", "2028-03-01")]
    [InlineData("2028-12-31 23:59", "2028-01-01", "2028-03-01")]
    [InlineData("2041-02-28", "2041-01-01", "2041-03-01")]
    public void A_repeating_event_returns_each_year(string now, string start, string end)
    {
        // Again moves the start but not the end: the first run goes from 1 December 2026 to 1
        // March 2027, and each later one from 1 January to 1 March of its year. Until the last
        // minute of 2027 the first run is still given, although it is over.
        new GameData().With(znDataInfoType.Event, new { Key = 1, Type = "UIType1", Process = "Normal", StartTime = "2026-12-01", EndTime = "2027-03-01", Again = "2028-01-01" })
            .With(znDataInfoType.Event, new { Key = 2, Type = "UIType1", Process = "Normal", StartTime = "2026-12-01", Again = "2028-01-01" }).Load();
        Now = now;
        Assert.Equal((At(start), At(end)), (Row<znDataInfoEvent>(1).startTime, Row<znDataInfoEvent>(1).endTime));
        // An open end stays open.
        Assert.Equal((At(start), DateTime.MaxValue), (Row<znDataInfoEvent>(2).startTime, Row<znDataInfoEvent>(2).endTime));
    }

    /// <summary>
    /// For Repeat the StartTime column holds the name of the reset instead of a date, so the event
    /// starts at the earliest possible time. Daily keeps its date and sets the reset itself.
    /// </summary>
    [Theory]
    [InlineData("Normal", Start, znE_TIMER_TYPE.None, Start)]
    [InlineData("Daily", Start, znE_TIMER_TYPE.Daily, Start)]
    [InlineData("Repeat", "Weekly", znE_TIMER_TYPE.Weekly, "0001-01-01")]
    public void The_process_of_an_event_sets_its_start_and_its_resets(string process, string start, znE_TIMER_TYPE reset, string from)
    {
        new GameData().With(znDataInfoType.Event, new { Key = 1, Type = "UIType1", Process = process, StartTime = start }).Load();
        var found = Row<znDataInfoEvent>(1);
        Assert.Equal((reset, At(from), DateTime.MaxValue, znE_GOODS_TYPE.Count), (found.resetType, found.startTime, found.endTime, found.resetGoodsType));
    }

    [Fact]
    public void A_trial_stays_current_until_the_next_one_begins()
    {
        // The rows are not in order of time, and trial 2 ends at the moment when trial 1 begins.
        // That moment belongs to trial 1, which also stays current in December, long after its own
        // end.
        new GameData().With(znDataInfoType.Trial, new { Key = 1, StartTime = "2026-09-01", EndTime = "2026-09-20" })
            .With(znDataInfoType.Trial, new { Key = 2, StartTime = "2026-08-01", EndTime = "2026-09-01" }).Load();
        foreach (var (now, key) in new[] { ("2026-08-31 23:59", 2), ("2026-09-01", 1), ("2026-12-01", 1) })
        {
            Now = now;
            Assert.Equal(key, znDataInfoTrial.GetTrialData()!._key);
        }
    }

    [Fact]
    public void A_side_quest_stays_in_its_group_even_if_loaded_after_its_end()
    {
        // The clock must be past the end of the group before Load, because the test is about
        // loading a group that is already over.
        Now = "2030-01-01";
        new GameData().With(znDataInfoType.SubQuestGroup, new { Key = 1, Type = "Manual", PlayType = "NoCost", SubType = "SubQuest", CostType = "?", DayCount = 3, EndTime = End })
            .With(znDataInfoType.SubQuest, new { Key = 1, GroupKey = 1, ConditionType = "None" }).Load();
        Assert.Equal([1], Keys(Row<znDataInfoSubQuestGroup>(1).subQuestList));
        // The table says 3 days, but the loaded row of this ended group has 0.
        Assert.Equal(0, Row<znDataInfoSubQuestGroup>(1).dayCount);
    }
}
