/*
 * Checks the lookups that read the list tables: reset timers, feature gates, weighted option
 * draws, costs, monster drops, score grades and rank rewards. A test describes its rows with
 * GameData, loads them and then queries through Lists, so the load has to come before the first
 * lookup. Clock, dice, texts and player are set from the test as well, and they must be in place
 * before the call that reads them. The expected values mostly sit on the edges of a range, so they
 * fix which side a boundary belongs to.
 */
namespace Wardens.Game.Tests;

public sealed class ListTests : GameDataTest
{
    /// <summary>
    /// The expression is evaluated on each use, so a lookup after Load reads the table that is
    /// current then and not one kept from before.
    /// </summary>
    static znOtherDataTable Lists => otherDataList;

    /// <summary>
    /// A daily reset falls on the calendar day after the visit: 03:00 on the 11th gives 05:00 on
    /// the 12th, not the same morning. Monthly likewise moves to the next month, even when the 25th
    /// of the visit's month is still ahead, and day 31 is cut to the month's length, 29 in February
    /// 2024. Weekly_2 steps 14 days from Tuesday 2023-08-01, and an earlier visit gets that date
    /// itself. A visit on a reset day gets the following reset. Season yields DateTime.MinValue.
    /// </summary>
    [Theory]
    [InlineData("Daily", "05:00", "", "2026-03-10 23:30", "2026-03-11 05:00")]
    [InlineData("Daily", "05:00", "", "2026-03-11 03:00", "2026-03-12 05:00")]
    [InlineData("Weekly", "Monday", "00:00", "2024-03-13 12:00", "2024-03-18 00:00")]
    [InlineData("Weekly", "Monday", "00:00", "2024-03-18 10:00", "2024-03-25 00:00")]
    [InlineData("Monthly", "1", "00:00", "2024-01-20", "2024-02-01")]
    [InlineData("Monthly", "25", "05:00", "2024-01-20", "2024-02-25 05:00")]
    [InlineData("Monthly", "31", "05:00", "2024-02-10", "2024-03-31 05:00")]
    [InlineData("Monthly", "31", "05:00", "2024-01-31", "2024-02-29 05:00")]
    [InlineData("Weekly_2", "Tuesday", "", "2023-07-01", "2023-08-01")]
    [InlineData("Weekly_2", "Tuesday", "", "2023-08-14 23:00", "2023-08-15")]
    [InlineData("Weekly_2", "Tuesday", "", "2023-08-15", "2023-08-29")]
    [InlineData("Season", "1", "", "2024-01-20", "0001-01-01")]
    public void The_next_reset_depends_on_the_last_visit(string type, string day, string time, string visit, string reset)
    {
        // For Daily the time stands in Param2, while the weekly and monthly types hold the day
        // there and the time in Param3. An empty time means midnight.
        new GameData().List("ResetTimer", new { Param1 = type, Param2 = day, Param3 = time }).Load();
        Assert.Equal(At(reset), Lists.GetTimerDateTime(At(visit), Enum.Parse<znE_TIMER_TYPE>(type)));
    }

    /// <summary>
    /// Parts of a day are rounded up. From 08-14 12:00 to the reset at 08-15 00:00 is half a day,
    /// which counts as 1; from 08-15 00:30 to 08-29 00:00 is just under 14 days, which counts as
    /// 14. Daily has no row here, so it gives 0.
    /// </summary>
    [Theory]
    [InlineData("2023-08-14 12:00", 1)]
    [InlineData("2023-08-15 00:30", 14)]
    public void The_two_week_timer_gives_the_remaining_days(string now, int days)
    {
        new GameData().List("ResetTimer", new { Param1 = "Weekly_2", Param2 = "Tuesday" }).Load();
        Now = now;
        Assert.Equal((days, 0), (Lists.GetResetRemainDay(znE_TIMER_TYPE.Weekly_2), Lists.GetResetRemainDay(znE_TIMER_TYPE.Daily)));
    }

    sealed class Player(int? level, int? quest) : IPlayerFacts
    {
        public int? CharacterLevel => level;
        public int? GuideQuestIndex => quest;
    }

    /// <summary>
    /// Param4 is the value that opens a feature and Param7 only the number shown: Shop opens at
    /// level 10 while its text says 12. The first Shop row decides, otherwise the later NextUpdate
    /// row would change both results. Request looks at the quest alone, so level 99 does not open
    /// it. A NextUpdate row stays closed at 99 for both facts, and a type without a row, Event, is
    /// open with an empty condition.
    /// </summary>
    [Theory]
    [InlineData(znE_CONTENTS_OPEN_TYPE.Shop, 9, null, false, "Level 12")]
    [InlineData(znE_CONTENTS_OPEN_TYPE.Shop, 10, null, true, "Level 12")]
    [InlineData(znE_CONTENTS_OPEN_TYPE.Request, 99, null, false, "Quest 25")]
    [InlineData(znE_CONTENTS_OPEN_TYPE.Request, null, 25, true, "Quest 25")]
    [InlineData(znE_CONTENTS_OPEN_TYPE.Castellan, 99, 99, false, "Later")]
    [InlineData(znE_CONTENTS_OPEN_TYPE.Event, null, null, true, "")]
    public void Features_open_at_a_captain_level_or_a_guide_quest(znE_CONTENTS_OPEN_TYPE type, int? level, int? quest, bool open, string condition)
    {
        new GameData().List("ContentsOpen",
            new { Param1 = "Shop", Param2 = "CharacterLevel", Param3 = 1, Param4 = 10, Param7 = 12 },
            new { Param1 = "Nowhere", Param2 = "GuideKey" },
            new { Param1 = "Request", Param2 = "GuideKey", Param4 = 25, Param5 = true, Param7 = 25 },
            new { Param1 = "Shop", Param2 = "NextUpdate" },
            new { Param1 = "AccountBuff", Param2 = "CharacterLevel", Param4 = 25, Param5 = true },
            new { Param1 = "Castellan", Param2 = "NextUpdate", Param7 = 3 }).Load(out var good);
        Assert.True(good);
        Texts(("GT_ContentsOpen_CharacterLevel", "Level {0}"), ("GT_ContentsOpen_GuideKey", "Quest {0}"), ("GT_SeeYouNextUpdate", "Later"), ("GT_ContentsOpen_NextUpdate", "Soon"));
        // The with expression copies the current host and changes one member, so what was set on
        // the host before stays in force.
        DataHost.Now = DataHost.Now with { Player = new Player(level, quest) };
        var toast = "";
        DataHost.Now = DataHost.Now with { Toast = text => toast = text };
        Assert.Equal((open, condition), (Lists.ContentsCheckAndMessage(type), Lists.GetContentsOpenConditionMessage(type)));
        // The toast must appear exactly when the feature is closed; an open one has to stay
        // silent.
        Assert.Equal(open, toast.Length == 0);
        // The argument is compared with guide quests only. AccountBuff also has 25 in Param4 and
        // true in Param5, but its condition is a character level, so it is not in the result.
        Assert.Equal([znE_CONTENTS_OPEN_TYPE.Request], Lists.GetOpenContentsTypeList(25));
    }

    /// <summary>
    /// The weights 50, 30 and 20 put the upper bounds at 50, 80 and 100, and a bound belongs to the
    /// lower grade. A dice of 0.5 lands on 50 and gives grade 1, 0.505 lands on 50.5 and gives
    /// grade 2, and 0.805 passes 80 and gives grade 3.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(0.5, 1)]
    [InlineData(0.505, 2)]
    [InlineData(0.805, 3)]
    [InlineData(1, 3)]
    public void Item_options_are_drawn_by_weight(double dice, int grade)
    {
        new GameData().List("ItemOptionGrade", new { Param1 = 1, Param4 = 50 }, new { Param1 = 2, Param4 = 30 }, new { Param1 = 3, Param4 = 20 })
            .List("RuneMainOptionInfo", new { Param1 = "Rune", Param2 = 4, Param5 = 100 })
            .List("RuneOptionCountInfo", new { Param1 = "S", Param2 = 100, Param3 = 2 }).Load();
        Dice = dice;
        Assert.Equal(grade, Lists.GetItemOption(znE_ITEM_TYPE.Weapon, false, 0)!.grade);
        // These draws have a single candidate of weight 100, so they give the same result for each
        // dice value above. Without a matching row the option is null and the count is 0.
        Assert.Equal((4, null, 2, 0), (Lists.GetItemOption(znE_ITEM_TYPE.Rune, true, 4)?.grade, Lists.GetItemOption(znE_ITEM_TYPE.Weapon, true, 4)?.grade,
            Lists.GetRandomRuneOptionCount((int)znE_GRADE.S), Lists.GetRandomRuneOptionCount((int)znE_GRADE.C)));
    }

    /// <summary>
    /// Param2 and Param3 name the ItemStat rows at the two ends of a grade. Grade 2 points to rows
    /// 2 and 3, hence 30 to 50, and -1 spans both grades, hence 10 to 50. An unknown grade such as
    /// 5 leaves min at float.MaxValue and max at 0, so min is then above max.
    /// </summary>
    [Fact]
    public void The_range_of_an_option_comes_from_its_stat_rows()
    {
        new GameData().With(znDataInfoType.ItemStat, new { Key = 1, HP = 10 }).With(znDataInfoType.ItemStat, new { Key = 2, HP = 30 })
            .With(znDataInfoType.ItemStat, new { Key = 3, HP = 50 })
            .List("ItemOptionGrade", new { Param1 = 1, Param2 = 1, Param3 = 2, Param4 = 60 }, new { Param1 = 2, Param2 = 2, Param3 = 3, Param4 = 40 }).Load();
        Assert.Equal([(10f, 50f), (30f, 50f), (float.MaxValue, 0f)], new[] { -1, 2, 5 }.Select(grade =>
        {
            Lists.GetItemOptionMinAndMax(znE_ITEM_TYPE.Weapon, grade, (int)znE_STAT.HP, false, out var min, out var max);
            return (min, max);
        }));
    }

    [Fact]
    public void Missing_costs_and_counts_have_neutral_values()
    {
        new GameData().Constant("SpecialWeaponMaxLevel", 2)
            .List("StageDeckCount", new { Param1 = 1, Param2 = 3 }, new { Param1 = 10, Param2 = 4 }, new { Param1 = 20, Param2 = 5 })
            .List("SpecialWeaponLevelupCost", new { Param1 = 1, Param2 = 5, Param8 = 11 }, new { Param1 = 2, Param2 = 6 })
            .List("LeaderReinforceCostInfo", new { Param1 = 3, Param2 = 1, Param3 = 20 })
            .List("SkillReinforceCost", new { Param1 = 3, Param2 = 1, Param3 = 7 })
            .List("RuneOptionCost", new { Param1 = 3, Param2 = 100, Param3 = 50 })
            .List("ItemCombineKey", new { Param1 = "Armor", Param2 = 9 }, new { Key = 5, Param1 = "Rune", Param2 = 9 }, new { Param1 = "Weapon", Param2 = 9 })
            .Load(out _);
        // The row with the highest Param1 not above the stage applies: stage 9 still uses the row
        // of 1, stage 10 the row of 10. Stage 0 lies before the first row and gives 0.
        Assert.Equal([0, 3, 4, 5], new[] { 0, 9, 10, 99 }.Select(Lists.GetStageDeckCount));
        // The first argument picks the column, 0 for Param2 and 6 for Param8. The second is a
        // level held between 1 and SpecialWeaponMaxLevel: 0 reads the row of level 1, and 9 reads
        // the row of level 2.
        Assert.Equal((5, 11, 6), (Lists.GetSpecialWeaponLevelupCost(0, 0), Lists.GetSpecialWeaponLevelupCost(6, 1), Lists.GetSpecialWeaponLevelupCost(0, 9)));
        Assert.Equal((20, 1), (Lists.GetLeaderGradeUpGoods(3, 1), Lists.GetLeaderGradeUpGoods(4, 1)));
        // The arguments run opposite to the columns: the first is matched with Param2, the second
        // with Param1. A missing row costs int.MaxValue, whereas the leader lookup above falls
        // back to 1.
        Assert.Equal((7, int.MaxValue), (Lists.GetSkillReinforceCost(1, 3), Lists.GetSkillReinforceCost(1, 4)));
        var cost = 0;
        Assert.True(Lists.GetRuneOptionCost(3, 2, ref cost));
        Assert.Equal(200, cost);
        Assert.Equal([0, 9, 0], Lists.itemCombineKey);
    }

    /// <summary>
    /// A reward with a type in front, "Boss,gem,2", goes before the general "gold,10", which the
    /// plain Monster gets. The Contents_Gold row names goods without an amount; that logs one line
    /// with the stage but does not fail the load.
    /// </summary>
    [Fact]
    public void Monster_drops_depend_on_the_stage_and_the_type_of_monster()
    {
        var lines = new GameData().List("KillMobReward", new { Param1 = "MainStage", Param2 = "gold,10", Param3 = "0", Param4 = "Boss,gem,2" },
            new { Param1 = "Contents_Gold", Param2 = "gold" },
            new { Param1 = "Contents_Exp", Param2 = "gold,1" }).Load(out var good);
        Assert.True(good);
        Assert.Contains("stageType : Contents_Gold", Assert.Single(lines));
        Assert.Equal([("gem", 2), ("gold", 10)], new[] { znCharacterType.Boss,
            znCharacterType.Monster }.Select(type => Lists.GetKillMobReward(znE_STAGE_TYPE.MainStage, type, false)!.Value));
        // Count gives null in both calls, although both stages have a row with goods.
        Assert.Null(Lists.GetKillMobReward(znE_STAGE_TYPE.MainStage, znCharacterType.Count, true));
        Assert.Null(Lists.GetKillMobReward(znE_STAGE_TYPE.Contents_Exp, znCharacterType.Count, false));
    }

    [Fact]
    public void Scores_and_ranks_get_the_grade_and_reward_of_their_range()
    {
        new GameData().List("ContentsClearGrade", new { Param1 = "Gold", Param2 = 0, Param3 = 100, Param4 = 1 },
            new { Param1 = "Contents_Gold", Param2 = 200, Param3 = -1, Param4 = 2 })
            .List("RankingReward", new { Param1 = "Ranking_Damage", Param3 = 1, Param4 = 3, Param5 = 7 },
                new { Param1 = "Ranking_Damage", Param2 = true, Param3 = 0, Param4 = 10, Param5 = 8 })
            .List("ThreeDayPassReward", new { Param1 = 3 }, new { Param1 = 1 }, new { Param1 = 2 })
            .List("DungeonRewardConstGoodsTypeInfo", new { Param1 = "Contents_Gold", Param2 = "Gold", Param3 = "0", Param4 = "Crystal" }).Load();
        // The grades are computed inside the callback, and the collection expression runs the lazy
        // Select there. If it were enumerated later, the log line of the gap score would fall
        // outside the capture.
        var grades = Array.Empty<int>();
        // A score below the first grade has none. A score in a gap between two grades is logged.
        Assert.Single(GameData.Lines(() => grades = [.. new long[] { -1, 99, 150, 5000 }.Select(score => Lists.GetContentsClearGrade(znE_STAGE_TYPE.Contents_Gold, score))]));
        Assert.Equal([0, 1, 0, 2], grades);
        // Rows with Param2 true compare the percentage, the others the rank, and upper ends are
        // included. Rank 3 fits 1 to 3 and gives 7; rank 4 at 10 percent fits 0 to 10 and gives 8;
        // at 10.5 percent nothing fits.
        Assert.Equal([7, 8, null], new[] { (3, 50f), (4, 10f),
            (4, 10.5f) }.Select(place => Lists.GetRankingRewardData(znRankingType.Ranking_Damage, place.Item1, place.Item2)?.reward));
        Assert.Equal([1, 2, 3], Lists.threeDayPassRewardList.Select(reward => reward.day));
        Assert.Equal([znE_GOODS_TYPE.Gold], Lists.GetDungeonConstGoodsTypeInfo(znE_STAGE_TYPE.Contents_Gold)!.dataList);
        // With no random reward rows the result is an inverted range, min above max, which a
        // caller must not use as bounds.
        Assert.Equal((int.MaxValue, int.MinValue), Lists.GetDungeonRandomRewardMinMax(znE_STAGE_TYPE.Contents_Gold, 1));
    }
}
