/*
 * Checks when event rewards, season passes and the wheel have something to collect, and when their
 * red dots show. Events builds the shared rows but does not load them, so a test calls Load before
 * znEventInfoItem.Create turns a server record into an item of the right kind. The red dot checks
 * then read those items, or for the pass the player's points.
 */
namespace Wardens.Game.Tests;

public sealed class EventTests : PlayerTest
{
    static GameData Events() => World()
        .With(znDataInfoType.Event, new { Key = 1, Type = "UIType1", Process = "Normal", QuestKey = 1, Open = true })
        .With(znDataInfoType.Event, new { Key = 5, Type = "UIType5", Process = "Normal" })
        .With(znDataInfoType.Event, new { Key = 7, Type = "UIType7", Process = "Normal", Open = true })
        .With(znDataInfoType.EventReward, new { Key = 1, EventKey = 1, Value = 10 }).With(znDataInfoType.EventReward, new { Key = 2, EventKey = 1, Value = 2 })
        .With(znDataInfoType.EventReward, new { Key = 3, EventKey = 5, Value = 10 })
        .With(znDataInfoType.EventParam, new { Key = 1, EventRewardKey = 2, Param1 = "3" }).With(znDataInfoType.EventParam, new { Key = 2, EventRewardKey = 2, Param1 = "4" })
        .With(znDataInfoType.Item, new { Key = 3, ItemType = "Rune", Grade = 3 }).With(znDataInfoType.Item, new { Key = 4, ItemType = "Rune", Grade = 1 })
        .With(znDataInfoType.EventQuest, new { Key = 1, Type = "Collect", SubType1 = "Rune", RewardKey = 1, Point = 10 })
        .With(znDataInfoType.EventQuest, new { Key = 2, Type = "Collect", SubType1 = "Rune", Point = 5 })
        .With(znDataInfoType.RewardGroup, new { Key = 1, GetType = "One" }).Constant("RouletteUseTime", 30);

    // Grades 1 and 3 have their bits in the progress: 2 + 8.
    [Theory]
    [InlineData(8, "")]
    [InlineData(10, "1 2")]
    [InlineData(16, "1")]
    public void Event_rewards_are_reached_by_quest_progress_or_collected_points(double value, string waiting)
    {
        Events().Load();
        var record = new znEventInfoParam
        {
            key = 1, rewardList = [new() { key = 1 }, new() { key = 2 }],
            _questInfo = new() { groupType = znE_QUEST_GROUP_TYPE.Event, key = 1, value = value, _destValue = 10, level = 1 },
        };
        // Reward 1 needs a progress of at least 10, reward 2 the bits of both its item grades. So
        // 8 reaches neither, 10 reaches both, and 16 is enough for reward 1 but has neither bit.
        var item = znEventInfoItem.Create(record)!;
        Assert.Equal((waiting, waiting.Length > 0), (string.Join(' ', item.GetWillObtainItemkey()), znEventAlarmCheck.Check_RewardItems(item)));
        // An index before the first or behind the last reward counts as not complete and must not
        // throw.
        Assert.Equal((false, false, value >= 10), (item.isCompleteItem(-1), item.isCompleteItem(2), item.IsTotalComplete()));
        foreach (var reward in item.param.rewardList) reward.isGetReward = true;
        // Taking each single reward is not enough: the event's own flag has to be set as well.
        Assert.False(item.CheckTotalComplete());
        item.param.isGetReward = true;
        Assert.True(item.CheckTotalComplete());
        // The flag was set on item.param, and the record passed to Create must not change with it.
        Assert.False(record.isGetReward);
    }

    [Fact]
    public void More_than_32_events_have_their_own_red_dots()
    {
        Events().Load();
        var events = Player.eventInfo;
        events.ReplaceWith(Enumerable.Range(0, 40).Select(i => znEventInfoItem.Create(new znEventInfoParam_3 { key = 7, actionTick = i is 3 or 35 ? 0 : 1 })!));
        // The mask has one bit for each place in the list. With a 32-bit shift, place 35 would
        // fall on bit 35 - 32 = 3 and be lost behind event 3, so the mask has to be a ulong.
        Assert.Equal(1ul << 3 | 1ul << 35, znEventAlarmCheck.CheckIndex());
        events.Clear();
        Assert.Equal(0ul, znEventAlarmCheck.CheckIndex());
    }

    [Fact]
    public void A_pass_has_a_red_dot_while_a_reached_and_paid_reward_waits()
    {
        new GameData().With(znDataInfoType.PassRewardSeason, new { Key = 1, LevelupCost = 100, PointType = "BattlePassPoint" })
            .With(znDataInfoType.PassReward, new { Key = 1, SeasonKey = 1, NeedValue = 9 }).With(znDataInfoType.PassReward, new { Key = 2, SeasonKey = 1, NeedValue = 10 }).Load();
        // 950 points at 100 a level make 9 full levels, so the reward at 9 is reached and the one
        // at 10 is not. Only reward 1 can therefore raise the dot, once for each track that is
        // open to the player.
        Player.goodsInfo.SetGoods(znE_GOODS_TYPE.BattlePassPoint, 950, false);
        (znBattlePassInfoParam Pass, bool Waits)[] passes =
        [
            (new(), true),
            (new() { normalRewardList = [1] }, false),
            (new() { normalRewardList = [1], buySpecial = true }, true),
            (new() { normalRewardList = [1], premiumRewardList = [1], buyPremium = true }, false),
        ];
        foreach (var (pass, _) in passes) pass.seasonKey = 1;
        Assert.Equal(passes.Select(pass => pass.Waits), passes.Select(pass => znPassRewardAlarmCheck.CheckAvailable(pass.Pass)));
    }

    [Fact]
    public void Event_quests_give_points_and_the_wheel_turns_once_a_day()
    {
        Events().Load();
        Now = "2030-01-01 12:00:00";
        static znQuestInfoParam Quest(int key, bool isGet) => new() { groupType = znE_QUEST_GROUP_TYPE.Event, key = key, isGetReward = isGet };
        var steps = (znEventQuestProgress)znEventInfoItem.Create(new znEventInfoParam_2
        {
            key = 5, rewardList = [new() { key = 3 }],
            questInfosList = [new() { day = 1, questInfoList = [Quest(1, false), Quest(2, true)] }],
        })!;
        // Points count only for quests whose reward was taken: quest 2 gives 5 of 15, short of the
        // 10 that the reward needs.
        Assert.Equal((5, 15, false), (steps.currPoint, steps.totalPoint, steps.isCompleteItem(0)));
        // The update is matched by day and key. Quest 1 now adds its 10 points, quest 9 has no
        // counterpart and adds none, and quest 2 of day 2 must not undo quest 2 of day 1.
        steps.UpdataQuset(new() { questInfosList = [new() { day = 1, questInfoList = [Quest(1, true), Quest(9, true)] }, new() { day = 2, questInfoList = [Quest(2, false)] }] });
        steps.UpdateTotalPoint();
        Assert.Equal((15, true), (steps.currPoint, steps.isCompleteItem(0)));

        bool CanSpin(int tokens, string last) => ((znRouletteEventInfo)znEventInfoItem.Create(new znEventInfoParam_3
        {
            key = 7, tokenCount = tokens,
            actionTick = last.Length == 0 ? 0 : At(last).Ticks,
        })!).IsValidUse();
        // It is 12:00 and RouletteUseTime is 30. A wheel never turned is free, a second turn needs
        // a token, and even with one 20 minutes are too short while 40 are enough.
        Assert.Equal([true, false, false, true], [CanSpin(0, ""), CanSpin(0, "2030-01-01 10:00:00"), CanSpin(1, "2030-01-01 11:40:00"), CanSpin(1, "2030-01-01 11:20:00")]);
    }
}
