/*
 * Checks how rewards are drawn from groups of packages, listed without a draw, and compared. A
 * group picks either one package by rate or all of them, and a package does the same with its
 * rewards, so one dice value can decide at both levels. The constructor loads the shared rows; the
 * test of mixed types loads its own document over them.
 */
namespace Wardens.Game.Tests;

public sealed class RewardRowTests : GameDataTest
{
    /// <summary>Packages 1 (one of rewards 11 to 13), 2 (all of 21, 22) and 3 (31); groups of them.</summary>
    public RewardRowTests()
    {
        // Integer division by ten links a reward to its package, so keys 11 to 13 belong to
        // package 1.
        static object Reward(int key, double rate, double count = 1, string type = "Goods", string value = "Gold") =>
            new { Key = key, Type = type, Value = value, Count = count, Rate = rate, PackageKey = key / 10 };
        // The odd values are deliberate inputs: reward 12 has a count of 0, package 2 has a rate
        // of 0, and the list "1, 2,x,3" has a blank and an entry that is no number, which must be
        // skipped.
        new GameData()
            .With(znDataInfoType.RewardPackage, new { Key = 1, GetType = "One", Rate = 10 })
            .With(znDataInfoType.RewardPackage, new { Key = 2, GetType = "All", Rate = 0 })
            .With(znDataInfoType.RewardPackage, new { Key = 3, GetType = "All", Rate = 30 })
            .With(znDataInfoType.Reward, Reward(11, 50)).With(znDataInfoType.Reward, Reward(12, 30, 0)).With(znDataInfoType.Reward, Reward(13, 20, 2.5))
            .With(znDataInfoType.Reward, Reward(21, 100)).With(znDataInfoType.Reward, Reward(22, 100))
            .With(znDataInfoType.Reward, Reward(31, 100, value: "Crystal"))
            .With(znDataInfoType.RewardGroup, new { Key = 1, GetType = "One", Packages = "1, 2,x,3" })
            .With(znDataInfoType.RewardGroup, new { Key = 2, GetType = "All", Packages = "1,2" })
            .With(znDataInfoType.RewardGroup, new { Key = 3, GetType = "One", Packages = "2" }).Load();
    }

    /// <summary>
    /// Group 1 has the package rates 10, 0 and 30, in total 40. A dice of 0.25 lands on 10, still
    /// package 1, and there on 25 of 100, reward 11; 0.2501 passes 10 and skips the zero rate of
    /// package 2 for package 3. In group 2, 0.8 lands on 80, the upper bound of reward 12. Group 3
    /// shows that a lone package is given even at rate 0.
    /// </summary>
    [Theory]
    [InlineData(1, 0, new[] { 11 })]
    [InlineData(1, 0.25, new[] { 11 })]
    [InlineData(1, 0.2501, new[] { 31 })]
    [InlineData(1, 1, new[] { 31 })]
    [InlineData(2, 0.5, new[] { 11, 21, 22 })]
    [InlineData(2, 0.8, new[] { 12, 21, 22 })]
    [InlineData(2, 1, new[] { 13, 21, 22 })]
    [InlineData(3, 0.7, new[] { 21, 22 })]
    public void A_roll_gives_all_packages_or_one_by_its_rate(int group, double dice, int[] rewards)
    {
        Dice = dice;
        Assert.Equal(rewards, Keys(znDataInfoRewardGroup.Roll(group)));
    }

    [Fact]
    public void A_reward_group_can_list_its_rewards_without_a_roll()
    {
        // The index starts at 7, a value no draw here can give, so it shows that a group of type
        // All leaves it untouched.
        var (all, first, index) = (new List<znDataInfoReward>(), new List<znDataInfoReward>(), 7);
        Row<znDataInfoRewardGroup>(1).GetAllRewards(all);
        Row<znDataInfoRewardGroup>(1).GetRewards(1, first);
        // Reward 12 is missing from both lists because its count is 0, though a roll can still
        // land on it. The 1 passed for the second list is not a position from zero, which would
        // have given package 2.
        Assert.Equal([11, 13, 21, 22, 31], Keys(all));
        Assert.Equal([11, 13], Keys(first));

        Row<znDataInfoRewardGroup>(2).GetRewardsAndIndex(all, ref index);
        Assert.Equal(7, index);
        Dice = 1;
        Row<znDataInfoRewardGroup>(1).GetRewardsAndIndex(all, ref index);
        Assert.Equal(2, index);

        var (rewards, rates, totals, changes) = (new List<znDataInfoReward>(), new List<float>(), new List<float>(), new List<int>());
        Row<znDataInfoRewardGroup>(1).GetAllRewardAndRate(rewards, rates, totals, changes);
        // Each entry holds the package's rate, the sum of its listed rewards' rates and the
        // running number of rewards. Package 1 gives 50 + 20 = 70 without reward 12, and the ends
        // 2, 4 and 5 mark where the next package starts in the flat list.
        Assert.Equal([(10f, 70f, 2), (0f, 200f, 4), (30f, 100f, 5)], rates.Zip(totals, changes));
    }

    /// <summary>
    /// The given rates 20, 30 and 50 replace those of the packages, so package 2 can be drawn
    /// despite its own rate of 0. The bounds are 20, 50 and 100, and a dice on a bound takes the
    /// lower package.
    /// </summary>
    [Theory]
    [InlineData(0.2, new[] { 11 })]
    [InlineData(0.5, new[] { 21, 22 })]
    [InlineData(1, new[] { 31 })]
    public void A_gacha_draws_packages_by_its_own_rates(double dice, int[] rewards)
    {
        Dice = dice;
        var drawn = new List<znDataInfoReward>();
        Row<znDataInfoRewardGroup>(1).GetRewards(drawn, [20, 30, 50]);
        Assert.Equal(rewards, Keys(drawn));
    }

    /// <summary>
    /// The first reward fixes the type of the package; the Item that follows is logged and left
    /// out. The unknown goods name "Silver" is logged too, but its row stays with Count as the
    /// value. Neither fails the load.
    /// </summary>
    [Fact]
    public void A_reward_of_another_type_is_left_out_of_its_package()
    {
        var lines = new GameData().With(znDataInfoType.RewardPackage, new { Key = 1, GetType = "All" })
            .With(znDataInfoType.Reward, new { Key = 1, Type = "Goods", Value = "Silver", PackageKey = 1 })
            .With(znDataInfoType.Reward, new { Key = 2, Type = "Item", Value = 5, PackageKey = 1 }).Load(out var good);
        Assert.True(good);
        Assert.Equal(["1 GOODS_TYPE 비정상 Silver", "RewardPackage 구성은 같은 타입이여야함! Package 1 Reward 2"], lines);
        Assert.Equal((int)znE_GOODS_TYPE.Count, Row<znDataInfoReward>(1).value);
    }

    [Fact]
    public void Rewards_have_whole_counts_and_are_compared_by_their_content()
    {
        // Halves round to the even number: 2.5 becomes 2 and 3.5 becomes 4.
        var (two, four) = (Row<znDataInfoReward>(13).GetInfoParam(), new znRewardInfoParam { pCount = 3.5f });
        Assert.Equal((znRewardType.Goods, 2f, 4f), (two.pType, two.pCount, four.pCount));

        var (plain, one, other) = (new znRewardInfoParam(), new znRewardInfoParam(), new znRewardInfoParam());
        one.SetMeta(new znRewardMeta { value = 1 });
        other.SetMeta(new znRewardMeta { value = 2 });
        // Meta is compared only when both sides have it, so a reward without meta equals one with
        // any meta, in both directions. Two rewards that each equal the plain one can thus still
        // differ from each other.
        Assert.True(plain.isSame(one) && one.isSame(plain));
        Assert.False(one.isSame(other));
        Assert.False(two.isSame(plain));
    }
}
