/*
 * Checks amounts and red dots that are put together from several sources: merged rewards, event
 * rewards, the offline reward with its VIP bonus and the relay shop. Apart from the merge, the
 * tests load small tables whose keys link to each other, then call one znGameUtil or znCheckHelper
 * method. Where dates matter, Now is set first, because it decides which rows are running.
 */
namespace Wardens.Game.Tests;

public sealed class CollectedTests : PlayerTest
{
    [Fact]
    public void Equal_rewards_are_merged_except_runes()
    {
        static znRewardInfoParam Reward(znRewardType type, float count) => new() { pType = type, pCount = count };
        znRewardInfoParam[] rewards = [Reward(znRewardType.Goods, 100), Reward(znRewardType.Rune, 1), Reward(znRewardType.Goods, 50),
            Reward(znRewardType.Rune, 1)];
        // The two goods add up to 150 in the place of the first, while the runes stay apart. The
        // second assertion guards against adding into the caller's own records.
        Assert.Equal([150, 1, 1], znGameUtil.CollectReward(rewards).Select(reward => reward.count));
        Assert.Equal([100, 1, 50, 1], rewards.Select(reward => reward.count));
    }

    /// <summary>
    /// The start day itself counts. Only event 1 contributes: event 2 is closed and event 3 has no
    /// reward key. For 1.5 units of time the reward is 5 × 1.5 = 7.5, cut to 7.
    /// </summary>
    [Theory]
    [InlineData("2026-05-31", 0)]
    [InlineData("2026-06-01", 7)]
    public void Events_add_to_the_time_reward_while_they_run(string now, int count)
    {
        Now = now;
        static object Event(int key, bool open, int reward) => new
        {
            Key = key, Type = "UIType1", Process = "Normal", Open = open, EventTimeRewardKey = reward, StartTime = "2026-06-01",
            EndTime = "2026-07-01",
        };
        // The reward is reached through a chain of keys: event, time reward, group, package,
        // reward. StartGoods supplies the icon name for Crystal, so leaving out a row would break
        // the result.
        new GameData().List("StartGoods", new { Param1 = "Crystal", Param3 = "gem" })
            .With(znDataInfoType.EventTimeReward, new { Key = 1, Reward = 1 })
            .With(znDataInfoType.Event, Event(1, true, 1)).With(znDataInfoType.Event, Event(2, false, 1))
            .With(znDataInfoType.Event, Event(3, true, 0))
            .With(znDataInfoType.RewardGroup, new { Key = 1, GetType = "All", Packages = "1" })
            .With(znDataInfoType.RewardPackage, new { Key = 1, GetType = "All" })
            .With(znDataInfoType.Reward, new { Key = 1, Type = "Goods", Value = "Crystal", Count = 5, Rate = 100, PackageKey = 1 }).Load();
        Assert.Equal(count == 0 ? [] : [("gem", 7, 7f, 1)], znGameUtil.GetEventTimeRewardList(1.5)
            .Select(reward => (reward.iconName, reward.count, reward.data.count, reward.key)));
    }

    [Fact]
    public void Vip_levels_raise_the_offline_reward()
    {
        new GameData().With(znDataInfoType.VipStepGroup, new { Key = 1 })
            .With(znDataInfoType.VipStep, new
            {
                Key = 1, VipGroupKey = 1, StepThreshold = 5, vipBenefit = "TimeRewardRateInc",
                Value = 10,
            }).Load();
        // The base is 100 × 1.2 = 120. At 5 VIP points the step's 10 percent applies to that sum,
        // giving 132; adding the two rates first would give 130.
        Assert.Equal(120, znGameUtil.CalcOfflineRewardCount(100, 0.2f));
        Player.vipParam.vipValue = 5;
        Assert.Equal(132, znGameUtil.CalcOfflineRewardCount(100, 0.2f));
    }

    /// <summary>
    /// With reward 1 taken, reward 2 is next and needs 5 purchases, so 5 suffices and 4 does not.
    /// With 2 taken none is left. In the last row the dot comes from the free product at index 9,
    /// which follows the 8 already bought.
    /// </summary>
    [Theory]
    [InlineData(5, 1, true)]
    [InlineData(4, 1, false)]
    [InlineData(5, 2, false)]
    [InlineData(8, 9, true)]
    public void The_relay_shop_has_a_red_dot_for_a_reward_or_a_free_product(int bought, int taken, bool dot)
    {
        Now = "2026-06-01";
        new GameData().With(znDataInfoType.RelayShopGroup, new { Key = 1, StartTime = "2026-01-01", EndTime = "2027-01-01" })
            .With(znDataInfoType.RelayShop, new { Key = 1, GroupKey = 1, Index = 9, ShopKey = 1 })
            .With(znDataInfoType.Shop, new { Key = 1, BuyType = "Free", GetType = "None", CheckType = "None", ResetType = "None" })
            .With(znDataInfoType.RelayShopBuyReward, new { Key = 1, GroupKey = 1, Index = 1, Value = 3 })
            .With(znDataInfoType.RelayShopBuyReward, new { Key = 2, GroupKey = 1, Index = 2, Value = 5 }).Load();
        var record = new znRelayShopInfoParam { key = 1, rewardIndex = bought, buyRewardIndex = taken };
        Assert.Equal(dot, znCheckHelper.Check(record));
        // IsAvailableRelayShop looks only at rewards, so the free product lights the dot but
        // leaves this false.
        Assert.Equal(dot && bought != 8, znGameUtil.IsAvailableRelayShop(record));
    }
}
