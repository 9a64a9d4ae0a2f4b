/*
 * Checks what the player earns by elapsed time: the toll of an absence, its bonuses, immediate
 * rewards and the reminders, and also the reward for collected items. The constructor signs a
 * player in. Most tests then note the goods held, move the clock or change the server's data, send
 * packets and compare the gain with a sum worked out from the game's own tables.
 */
using Wardens.Services;

namespace Wardens.Game.Tests;

public sealed class TimeRewardTests : GameTest
{
    public TimeRewardTests() => Game.SignedIn();

    /// <summary>
    /// The cast holds only as long as the test game uses LocalReminders.
    /// </summary>
    IReadOnlyList<Reminder> Waiting => ((LocalReminders)Game.Services.Reminders).Waiting;

    static double Gold => Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold);

    /// <summary>
    /// Gold for one second without any bonus. The tests multiply it by the seconds and cut off the
    /// fraction at the end.
    /// </summary>
    static double Rate => Find<znDataInfoOfflineReward>(0)!.GetRewardCount(znE_GOODS_TYPE.Gold);

    [Fact]
    public void The_toll_of_an_absence_is_paid_once()
    {
        var before = Gold;
        // No time has passed since the sign-in, so there is nothing to collect yet.
        znOfflineRewardGetPacket.Request();
        Assert.Equal(before, Gold);

        Game.App.Step(3600);
        Game.App.Step();
        znOfflineRewardInfoPacket.Request(znOfflineRewardType.GetReward);
        Assert.Equal(Math.Truncate(3600 * Rate), Gold - before);
        Assert.Empty(Player.offlineRewardList);
        before = Gold;
        // The list of rewards is empty by now, so a second request must not pay the same hour
        // again.
        znOfflineRewardInfoPacket.Request(znOfflineRewardType.GetReward);
        Assert.Equal(before, Gold);
    }

    // The blessing adds 2 % and 1 % for each further level, half a percent a level for those who bought more of it, and a patron has 5 % on top.
    [Theory]
    [InlineData(1, false, 0, 1.02)]
    [InlineData(10, false, 0, 1.11)]
    [InlineData(10, true, 0, 1.16)]
    [InlineData(10, true, 100, 1.16 * 1.05)]
    public void Blessing_and_patronage_raise_the_toll_by_the_stated_rates(int level, bool isBought, double paid, double rate)
    {
        // Level 10 gives 2 % + 9 × 1 % = 11 %, and the bought extra adds 10 × 0.5 % = 5 %, which
        // makes 1.16. The patron's 5 % multiplies that sum, 1.16 × 1.05 = 1.218, and is not added
        // to it.
        var blessing = Server.db_account.GetAccounBuffInfo(otherDataList.GetAccountBuffInfo(znE_ACCOUNT_BUFF_TYPE.TimeReward)!.index)!;
        (blessing.level, blessing.isBuyPlus, Server.db_vip.vipParam.vipValue) = (level, isBought, paid);
        var before = Gold;
        Game.App.Step(7200);
        Game.App.Step();
        znOfflineRewardGetPacket.Request();
        Assert.Equal(Math.Truncate(7200 * Rate * rate), Gold - before);
    }

    [Fact]
    public void The_toll_tutorial_pays_something_even_if_the_toll_was_just_collected()
    {
        Server.db_account.guideQuest.NewData(znE_QUEST_GROUP_TYPE.Guide, Find<znDataInfoQuest>(6, znDataInfoType.GuideQuest)!, Server);
        var before = Gold;
        // The clock has not moved, so time alone would pay nothing, as in the first test. The gold
        // must come from the tutorial run.
        Server.Handle(() => Server.OfflineRewardGet(new() { isTutoRun = true }));
        Assert.True(Gold > before);
    }

    [Fact]
    public void An_immediate_reward_is_free_once_and_then_takes_an_advertisement()
    {
        // An immediate reward is worth a fixed number of seconds at the plain rate, rounded down
        // for each payment.
        var (before, portion) = (Gold, Math.Truncate(otherData.immediatelyTimeRewardTime * Rate));
        znImmediatelyOfflineRewardGetPacket.Request();
        // The second request has no advertisement behind it, so it pays nothing and the count
        // stays at 1.
        znImmediatelyOfflineRewardGetPacket.Request();
        Assert.Equal((portion, 1), (Gold - before, Player.timeRewardBuyCount));

        // Runs as often as the daily limit, although the free reward has used up one place. With a
        // limit of 3, three advertisements are watched, two of them pay and the last meets the
        // limit.
        for (var i = 1; i < otherData.immediatelyTimeRewardBuyCount + 1; i++)
        {
            var isWatched = false;
            znADViewPacket.Request(() =>
            {
                isWatched = true;
                znImmediatelyOfflineRewardGetPacket.Request();
            });
            Game.App.Run(() => isWatched);
        }
        Assert.Equal(otherData.immediatelyTimeRewardBuyCount, Player.timeRewardBuyCount);
        Assert.Equal(portion * Player.timeRewardBuyCount, Gold - before);
        // The last advertisement was watched but not used. It pays on the next day, but not again on the day after.
        before = Gold;
        // Both days start with a reset and send one request, yet only one portion is paid in all:
        // the free reward does not come back with a new day.
        for (var day = 0; day < 2; day++)
        {
            Server.db_account.OnResetDaily();
            znImmediatelyOfflineRewardGetPacket.Request();
        }
        Assert.Equal(portion, Gold - before);
        // The same line is logged for each refused request, hence Distinct.
        Assert.Equal(["No immediate reward is left, or none was paid for"], Game.Lines.Distinct());
    }

    [Fact]
    public void Reminders_announce_a_full_toll_and_finished_requests_unless_switched_off()
    {
        var now = znGameUtil.GetServerTime();
        Player.requestInfo.infoList.Add(new() { state = znRequestState.Proceeding, nameKey = 1, endTicks = now.AddHours(2).Ticks });
        Game.App.Pause(true);
        // Pausing the app sets the reminders, the full toll first and the request second. Their
        // times may differ by up to a minute because the clock can move on between the two
        // readings.
        Assert.Equal([now.AddSeconds(Player.GetTimeRewardMaxTime()), now.AddHours(2)], Waiting.Select(reminder => reminder.Time),
            (a, b) => (a - b).Duration() < TimeSpan.FromMinutes(1));
        Assert.Contains(znGameText.GetText("GT_Request_1"), Waiting[1].Text);
        Game.App.Pause(false);
        // Coming back withdraws the reminders, so the empty list after the next pause is due to
        // the switch alone.
        Assert.Empty(Waiting);

        znLocalNotification.SetPush(off: true);
        Game.App.Pause(true);
        Assert.Empty(Waiting);
    }

    [Fact]
    public void A_collection_reward_is_paid_once_and_only_for_items_that_the_player_has()
    {
        var (item, before) = (Server.db_item.itemInfoList[0], Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal));
        znWPCollectedRewardPacket.Request(znCollectType.Item, [item.key]);
        Assert.Equal(before, Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal));
        Server.CollectItem(item);
        // Naming the item twice in one request must count once, and so must the repeated request
        // after it.
        znWPCollectedRewardPacket.Request(znCollectType.Item, [item.key, item.key]);
        znWPCollectedRewardPacket.Request(znCollectType.Item, [item.key]);
        Assert.Equal([item.key], Player.collectedList.Get(znCollectType.Item)!.list);
        var reward = Find<znDataInfoReward>(otherData.collectReward)!;
        // Makes sure that the reward is paid in crystals, as the next comparison would otherwise
        // measure the wrong goods.
        Assert.Equal((int)znE_GOODS_TYPE.Crystal, reward.value);
        Assert.Equal(reward.count, Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal) - before);
    }
}
