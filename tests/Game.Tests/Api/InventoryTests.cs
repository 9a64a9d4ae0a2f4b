/*
 * Uses up things from the player's inventory: purses that give goods for a span of time, boxes
 * with rewards, and calls that bring a chosen warden. Each test finds its row by reward type,
 * gives some copies, sends znInventoryUsePacket and compares what the player holds. Requests that
 * must fail stand between those that succeed, so they also show that a refusal takes nothing.
 */
namespace Wardens.Game.Tests;

public sealed class InventoryTests : SignedInTest
{
    /// <summary>The goods that each kind of purse gives.</summary>
    [Theory]
    [InlineData(znE_INVENTORY_REWARD_TYPE.TimeReward, znE_GOODS_TYPE.Gold, znE_GOODS_TYPE.KExp, znE_GOODS_TYPE.RuneDismentle)]
    [InlineData(znE_INVENTORY_REWARD_TYPE.TimeReward_Gold, znE_GOODS_TYPE.Gold)]
    [InlineData(znE_INVENTORY_REWARD_TYPE.TimeReward_KExp, znE_GOODS_TYPE.KExp)]
    [InlineData(znE_INVENTORY_REWARD_TYPE.TimeReward_RuneDismentle, znE_GOODS_TYPE.RuneDismentle)]
    public void Purses_give_the_toll_of_the_time_that_they_hold(znE_INVENTORY_REWARD_TYPE type, params znE_GOODS_TYPE[] goods)
    {
        var row = Row(type);
        Give(znRewardType.InventoryUse, row._key, 3);
        // All goods are recorded, not just the expected ones, so that a purse that also pays
        // something else fails the test.
        var before = Enum.GetValues<znE_GOODS_TYPE>().ToDictionary(kind => kind, Held);
        znInventoryUsePacket.Request(row._key, 2, 0);
        var rates = Find<znDataInfoOfflineReward>(0)!;
        // The product is cut to a whole number once, at the end. With a param1 of 2 and a rate of
        // 1.5, two purses give 2 × 60 × 2 × 1.5 = 360.
        foreach (var (kind, held) in before) Assert.Equal(goods.Contains(kind) ? (int)(2 * 60 * row.param1 * rates.GetRewardCount(kind)) : 0, Held(kind) - held);
        Assert.Equal(1, Player.inventory.Single().count);

        // One purse is left, so a request for two is refused as a whole, and the last one can
        // still be used afterwards. At zero the entry disappears from both the player's list and
        // the save.
        Refused(() => znInventoryUsePacket.Request(row._key, 2, 0));
        znInventoryUsePacket.Request(row._key, 1, 0);
        Assert.Empty(Player.inventory);
        Assert.Empty(Server.db_account.inventoryItems.infoList);
        Refused(() => znInventoryUsePacket.Request(row._key, 1, 0));
    }

    [Fact]
    public void Boxes_give_rewards_and_a_call_brings_the_chosen_warden()
    {
        var (box, call) = (Row(znE_INVENTORY_REWARD_TYPE.Reward), Row(znE_INVENTORY_REWARD_TYPE.LeaderSelect));
        Give(znRewardType.InventoryUse, box._key, 5);
        Give(znRewardType.InventoryUse, call._key, 3);
        List<znRewardInfoParam> given = [], offered = [];
        // The box's rewards are only in the answer, so the handler must be added before the
        // request is sent.
        Server.Answered += (_, answer) =>
        {
            if (answer is znInventoryUsePacket.ResponseData data) given = data.rewardList;
        };
        znInventoryUsePacket.Request(box._key, 5, 0);
        Assert.NotEmpty(given);

        // With isAll the whole group is listed instead of a draw from it, which gives the keys of
        // all wardens on offer.
        znGameUtil.GetRewardInfoParamFromGroup(call.param1, offered, isAll: true);
        var names = offered.ConvertAll(reward => reward.value);
        // A call needs a choice: 0 is refused, and so is a warden outside the group. Neither uses
        // up a call, since three are still there for the last request, which brings level 1 and
        // two stones.
        Refused(() => znInventoryUsePacket.Request(call._key, 1, 0));
        Refused(() => znInventoryUsePacket.Request(call._key, 1, Player.leaderInfolist.Find(leader => !names.Contains(leader.key))!.key));
        znInventoryUsePacket.Request(call._key, 3, names[^1]);
        Assert.Equal((1, 2), (Player.GetCharacterInfo(names[^1])!.level, Player.goodsInfo.GetLeaderStoneCount(names[^1])));
    }

    static znDataInfoInventory Row(znE_INVENTORY_REWARD_TYPE type) =>
        znDataInfoManager.Instance.GetDatas(znDataInfoType.Inventory).Values.Cast<znDataInfoInventory>().First(row => row.rewardType == type);
}
