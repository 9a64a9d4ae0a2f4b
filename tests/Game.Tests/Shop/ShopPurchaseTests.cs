namespace Wardens.Game.Tests;

/// <summary>What the counter takes and gives.</summary>
public sealed class ShopPurchaseTests : SignedInTest
{
    const int Free = 101, CrateKeys = 102, Costume = 110, Cash = 112, Stall = 223;

    static void Buy(int key, int count = 1) => znShopPurchasePacket.Request(key, (int)znDataInfoManager.Find<znDataInfoShop>(key)!.getType, count);

    [Fact]
    public void A_product_takes_its_price_for_each_piece_and_can_be_had_as_often_as_it_says()
    {
        Give(znE_GOODS_TYPE.Crystal, 200);
        var keys = Held(znE_GOODS_TYPE.ItemTicket);
        Refused(() => Buy(CrateKeys, 3));
        Buy(CrateKeys, 2);
        Assert.Equal((120, keys + 10, 0), (Held(znE_GOODS_TYPE.Crystal), Held(znE_GOODS_TYPE.ItemTicket), Player.GetShopInfo(CrateKeys)!.buyCount));
        Refused(() => Buy(CrateKeys));
        Refused(() => Buy(Costume));
        Assert.True(znShopAlarmChecker.CheckGroup(20));
        Buy(Free);
        Assert.False(znShopAlarmChecker.CheckGroup(20));
        Refused(() => Buy(Free));
        // The stall of a feast takes its own coins.
        Refused(() => Buy(Stall));
        Give(znE_GOODS_TYPE.EventShopCoin_01, 6);
        Buy(Stall);
        Assert.Equal(0, Held(znE_GOODS_TYPE.EventShopCoin_01));
        // Money is for the store.
        Refused(() => Buy(Cash));
        Server.db_shop.OnResetDaily();
        Buy(Free);
        Assert.Empty(Game.Lines);
    }
}
