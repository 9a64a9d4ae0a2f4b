/*
 * Checks how znGoodsInfo adds and spends goods: the order in which free and bought crystals go,
 * the limits of a purse, and stones counted by key. A change that would go below zero is refused
 * as a whole and leaves the amounts as they were. The class shares a collection with other tests
 * because the loaded tables are static, and tests of one collection do not run at the same time.
 */
namespace Wardens.Game.Tests;

[Collection(nameof(GameData))]
public sealed class WalletTests : GameDataTest
{
    /// <summary>Bought crystals are spent first, and never more than there are.</summary>
    [Theory]
    [InlineData(100, 30, -20, true, 100, 10)]
    [InlineData(100, 30, -50, true, 80, 0)]
    [InlineData(100, 0, -100, true, 0, 0)]
    [InlineData(100, 30, -131, false, 100, 30)]
    public void Free_and_bought_crystals_are_spent_in_order(double free, double bought, double change, bool isPaid, double freeLeft, double boughtLeft)
    {
        new GameData().Load();
        var purse = new znGoodsInfo();
        purse.AddValue(znE_GOODS_TYPE.Crystal, free);
        purse.AddValue(znE_GOODS_TYPE.Crystal, bought, isCash: true);
        Assert.Equal(isPaid, purse.AddValue(znE_GOODS_TYPE.Crystal, change));

        // Both amounts must survive being saved and read. GetGoods gives their sum, cashCrystal
        // the bought part alone.
        purse = SavedJson.Read<znGoodsInfo>(SavedJson.Write(purse));
        Assert.Equal((freeLeft + boughtLeft, boughtLeft), (purse.GetGoods(znE_GOODS_TYPE.Crystal), purse.cashCrystal.value));
    }

    /// <summary>
    /// The limit caps the result without refusing the change: 95 + 10 becomes 100. SetGoods lets
    /// 120 in, and the next change brings 115 down to 100.
    /// </summary>
    [Theory]
    [InlineData(95, 10, true, 100)]
    [InlineData(95, -95, true, 0)]
    [InlineData(95, -96, false, 95)]
    [InlineData(120, -5, true, 100)]
    public void Goods_stay_within_their_limits(double held, double change, bool isDone, double left)
    {
        new GameData().List("GoodsLimit", new { Param1 = "Gold", Param2 = 100 }).Load();
        var purse = new znGoodsInfo();
        purse.SetGoods(znE_GOODS_TYPE.Gold, held, false);
        Assert.Equal(isDone, purse.AddValue(znE_GOODS_TYPE.Gold, change));
        Assert.Equal(left, purse.GetGoods(znE_GOODS_TYPE.Gold));
    }

    [Fact]
    public void Warden_stones_are_consumed_only_if_enough_are_left()
    {
        var purse = new znGoodsInfo();
        purse.AddLeaderStone(znAttributeType.Fire, 7, 3);
        Assert.True(purse.ConsumeLeaderStone(7, 2));
        Assert.False(purse.ConsumeLeaderStone(7, 2));
        Assert.Equal(1, purse.GetLeaderStoneCount(7));
    }
}
