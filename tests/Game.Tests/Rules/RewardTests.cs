/*
 * Checks how reward groups choose packages, how packages choose rewards, and what is reported for
 * missing keys. Each reward has its own count, so the list of counts tells exactly which rewards
 * were given. Dice fixes the random number between 0 and 1, and rates are in percent, so a dice of
 * 0.3 stands at 30. The draws append to _given, which starts empty for each test because xUnit
 * creates the class anew.
 */
namespace Wardens.Game.Tests;

public sealed class RewardTests : GameDataTest
{
    readonly List<znRewardInfoParam> _given = [];

    /// <summary>Packages 1 and 2 with one of two rewards each, 3 with a sure and an unlikely one; groups that draw one or give all.</summary>
    public RewardTests()
    {
        // The package follows from the key: 11 and 12 belong to package 1, 21 to package 2, and 31
        // and 32 to package 3. A new reward must keep to this numbering.
        static object Reward(int key, double rate, double count, string value = "Gold") =>
            new { Key = key, Type = "Goods", Value = value, Count = count, Rate = rate, PackageKey = key / 10 };
        new GameData()
            .With(znDataInfoType.RewardPackage, new { Key = 1, GetType = "One", Rate = 30 })
            .With(znDataInfoType.RewardPackage, new { Key = 2, GetType = "One", Rate = 0 })
            .With(znDataInfoType.RewardPackage, new { Key = 3, GetType = "All", Rate = 70 })
            .With(znDataInfoType.Reward, Reward(11, 50, 1)).With(znDataInfoType.Reward, Reward(12, 50, 2.5))
            .With(znDataInfoType.Reward, Reward(21, 100, 3))
            .With(znDataInfoType.Reward, Reward(31, 100, 4, "Crystal")).With(znDataInfoType.Reward, Reward(32, 99.9, 5, "Crystal"))
            .With(znDataInfoType.RewardGroup, new { Key = 1, GetType = "One", Packages = "1,2,3" })
            .With(znDataInfoType.RewardGroup, new { Key = 2, GetType = "All", Packages = "1,2,3" })
            .With(znDataInfoType.RewardGroup, new { Key = 3, GetType = "One", Packages = "1,2" })
            .With(znDataInfoType.Region, new { Key = 1 }).With(znDataInfoType.Stage, new { Key = 1, RegionKey = 1, Type = "MainStage" })
            .With(znDataInfoType.Sector, new { Key = 1, Index = 4, StageKey = 1, Reward = 1, RewardCount = 2, Attribute = "None" }).Load();
    }

    IEnumerable<float> Counts => _given.Select(reward => reward.pCount);

    /// <summary>
    /// In group 1 a dice of 0.2999 falls within the first 30 percent and picks package 1, while
    /// 0.3001 passes it and the 0 of package 2 and lands in package 3. Package 3 gives both rewards
    /// even at a dice of 1, so the rate 99.9 is not rolled there. The count 2.5 arrives as 2. A
    /// count of 0 gives nothing but still returns true.
    /// </summary>
    [Theory]
    [InlineData(1, 1, true, 0, new float[] { 1, 2, 3, 4, 5 })]
    [InlineData(1, 1, false, 0.2999, new float[] { 1 })]
    [InlineData(1, 1, false, 0.3001, new float[] { 4, 5 })]
    [InlineData(1, 2, false, 1, new float[] { 4, 5, 4, 5 })]
    [InlineData(2, 1, false, 0.6, new float[] { 2, 3, 4, 5 })]
    [InlineData(2, 0, false, 0, new float[0])]
    public void A_reward_group_lists_all_rewards_or_draws_some(int group, int count, bool isAll, double dice, float[] counts)
    {
        Dice = dice;
        Assert.True(znGameUtil.GetRewardInfoParamFromGroup(group, count, _given, isAll));
        Assert.Equal(counts, Counts);
    }

    [Fact]
    public void A_draw_can_use_custom_rates_and_return_its_package()
    {
        Dice = 0.5;
        // The custom rates replace 30, 0 and 70: 50 lies between 1 and 99, so package 2 is drawn,
        // which its own rate of 0 would prevent.
        Assert.True(znGameUtil.GetRewardInfoParamFromGroupWithCustomRate(Row<znDataInfoRewardGroup>(1), 1, _given, false, [1, 98, 1]));
        var index = 9;
        // Here the rates of the rows apply again, and 50 is past 30, so package 3 is drawn. Its
        // position 2, counted from 0, overwrites the 9, and its counts 4 and 5 follow the earlier
        // 3.
        znGameUtil.GetRewardAndIndexByPacageRate(1, _given, ref index);
        Assert.Equal(2, index);
        Assert.Equal([3, 4, 5], Counts);
        // Group 2 gives all its packages, so there is no single position to return and index keeps
        // its value.
        znGameUtil.GetRewardAndIndexByPacageRate(2, _given, ref index);
        Assert.Equal(2, index);
    }

    /// <summary>
    /// Here each package of an "All" group is rolled by its own rate: at 0.69 package 3 with 70
    /// passes, at 0.71 it does not. Only the rewards with rate 100 come out. Reward 11 with 50 is
    /// missing even at a dice of 0, so reward rates are not rolled. Group 1, of type "One", gives
    /// nothing.
    /// </summary>
    [Theory]
    [InlineData(1, 0.1, new float[0])]
    [InlineData(2, 0, new float[] { 3, 4 })]
    [InlineData(2, 0.69, new float[] { 4 })]
    [InlineData(2, 0.71, new float[0])]
    public void A_package_rate_can_be_the_chance_to_get_all_its_rewards(int group, double dice, float[] counts)
    {
        Dice = dice;
        znGameUtil.GetRewardInfoParamFromGroupByPackageRate(group, _given);
        Assert.Equal(counts, Counts);
    }

    [Fact]
    public void A_sector_lists_its_possible_rewards()
    {
        // Finds the sector by its Index 4, not by its key 1. The result is the sector's
        // RewardCount of 2, while the list receives all five rewards that could be drawn.
        Assert.Equal(2, znGameUtil.GetRewardInfoParam(Row<znDataInfoStage>(1), 4, _given));
        Assert.Equal(5, _given.Count);
        Assert.Single(GameData.Lines(() => Assert.Equal(0, znGameUtil.GetRewardInfoParam(Row<znDataInfoStage>(1), 5, _given))));
    }

    [Fact]
    public void A_missing_group_gives_nothing_and_is_reported()
    {
        // Each of the three calls must log one line of its own. For the missing group, Count
        // serves as the answer that is no real type.
        Assert.Equal(3, GameData.Lines(() =>
        {
            Assert.False(znGameUtil.GetRewardInfoParamFromGroup(9, _given, true));
            Assert.False(znGameUtil.GetRewardInfoParamFromGroupForLevel(9, _given, 1));
            Assert.Equal(znRewardGetType.Count, znGameUtil.GetRewardGroupGetType(9));
        }).Count);
        Assert.Empty(_given);
        Assert.Equal(znRewardGetType.One, znGameUtil.GetRewardGroupGetType(3));
    }

    /// <summary>A package that gives one of two rewards makes neither certain, even if all packages are given.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void The_odds_of_a_reward_group_combine_package_and_reward_rates(int group) =>
        Assert.Equal([0.15, 0.15, 0, 0.7, 0.7], DrawOdds.Of(Row<znDataInfoRewardGroup>(group)).Select(entry => Math.Round(entry.Rate, 6)));

    [Fact]
    public void Chances_are_shown_in_percent()
    {
        // 50 of 200 is 25 percent, and 5 of 10 halves it to 12.5. The last argument is the number
        // of decimals, and with 0 the result is 12, not 13. Left out, it is four, as 33.3333
        // shows.
        Assert.Equal((12.5, 12), (znGameUtil.GetRewardRate(200, 50, 10, 5, 4), znGameUtil.GetRewardRate(200, 50, 10, 5, 0)));
        Assert.Equal(33.3333, znGameUtil.GetRewardRate(3, 1));
    }
}
