namespace Wardens.Game.Tests;

/// <summary>What the shop has for good customers: a chain of bargains, levels, thanks and swaps.</summary>
public sealed class CustomerTests : SignedInTest
{
    static void Buy(int key, znShopGetType type = znShopGetType.None) => znShopPurchasePacket.Request(key, (int)type, 1);

    [Fact]
    public void A_chain_is_sold_in_its_order_and_pays_on_its_way()
    {
        Game.Dispose();
        // In January 2027.
        Game = new TestGame(Directory.CreateDirectory(Path.Combine(Folder, "early")).FullName, days: -1090).Started().SignedIn();
        Give(znE_GOODS_TYPE.Crystal, 500);
        Refused(() => Buy(1102));
        Buy(1101);
        Refused(() => Buy(1101));
        Refused(() => znRelayShopGetBuyRewardPacket.Request(1));
        Buy(1102);
        var crystals = Held(znE_GOODS_TYPE.Crystal);
        znRelayShopGetBuyRewardPacket.Request(1);
        Assert.Equal((crystals + 20, 2), (Held(znE_GOODS_TYPE.Crystal), Player.relayShopInfo.GetInfo(1)!.rewardIndex));
        Refused(() => znRelayShopGetBuyRewardPacket.Request(1));
        Refused(() => Buy(1201));
        Assert.Equal([1, 2, 3, 6, 5, 4, 7, null, null], znUIRelayShopPopup.Snake(znDataInfoManager.Find<znDataInfoRelayShopGroup>(1)!.rewardList, 3).Select(step => step?.index));
        Assert.Empty(Game.Lines);
    }

    [Fact]
    public void A_patron_has_what_his_level_brings_and_buys_what_is_for_it()
    {
        Give(znE_GOODS_TYPE.Crystal, 2000);
        var chest = Player.GetTimeRewardMaxTime();
        Refused(() => Buy(2, znShopGetType.VIP));
        for (var key = 103; key < 106; key++) Buy(key);
        Assert.Equal((120, 2, chest + 3600), (Player.vipParam.vipValue, Player.GetVipCurrStep(), Player.GetTimeRewardMaxTime()));
        Buy(2, znShopGetType.VIP);
        Refused(() => Buy(2, znShopGetType.VIP));
        Assert.Empty(Game.Lines);
    }

    [Fact]
    public void Slips_buy_as_much_as_is_there()
    {
        Refused(() => znExChangeBuyPacket.Request(1));
        Give(znE_GOODS_TYPE.ExChangePoint, 500);
        var crystals = Held(znE_GOODS_TYPE.Crystal);
        for (var i = 0; i < 3; i++) znExChangeBuyPacket.Request(1);
        Refused(() => znExChangeBuyPacket.Request(1));
        Assert.Equal((200, crystals + 150), (Held(znE_GOODS_TYPE.ExChangePoint), Held(znE_GOODS_TYPE.Crystal)));
        Server.db_exchange.OnResetWeekly();
        znExChangeBuyPacket.Request(1);

        var leader = Player.leaderInfolist[0].key;
        Give(znRewardType.Leader, leader, 3);
        Refused(() => znExChangeWardenPacket.Request(leader));
        Server.db_leader.GetCharacterInfo(leader)!.reinforce = znDataInfoManager.otherData.leaderMaxReinforce;
        var (slips, stones) = (Held(znE_GOODS_TYPE.ExChangePoint), Player.goodsInfo.GetLeaderStoneCount(leader));
        znExChangeWardenPacket.Request(leader);
        Assert.Equal((slips + 5 * stones, 0), (Held(znE_GOODS_TYPE.ExChangePoint), Player.goodsInfo.GetLeaderStoneCount(leader)));
        Assert.Empty(Game.Lines);
    }
}
