/*
 * Tests purchase chains, patron steps and the exchange of spare things for slips against a running
 * test game. A test gives goods, sends request packets and compares the purse with what was held
 * before. Player holds the client's data and Server the records that judge a request, so a value
 * set by hand must go to the side that the next step reads. Requests within a test build on one
 * another, so their order matters.
 */
namespace Wardens.Game.Tests;

/// <summary>Chain offers, patron levels, purchase rewards and exchanges.</summary>
public sealed class CustomerTests : SignedInTest
{
    static void Buy(int key, znShopGetType type = znShopGetType.None) => znShopPurchasePacket.Request(key, (int)type, 1);

    [Fact]
    public void Chain_offers_are_sold_in_order_and_pay_extra_rewards()
    {
        // The game that is already running must close before another takes its place. The new one
        // gets its own folder, apart from the first one's data.
        Game.Dispose();
        // In January 2027.
        Game = new TestGame(Directory.CreateDirectory(Path.Combine(Folder, "early")).FullName, days: -1090).Started().SignedIn();
        Give(znE_GOODS_TYPE.Crystal, 500);
        Refused(() => Buy(1102));
        Buy(1101);
        Refused(() => Buy(1101));
        Refused(() => znRelayShopGetBuyRewardPacket.Request(1));
        // This second link also makes the first extra reward due, which was still refused after
        // 1101 alone.
        Buy(1102);
        var crystals = Held(znE_GOODS_TYPE.Crystal);
        znRelayShopGetBuyRewardPacket.Request(1);
        // Claiming moves rewardIndex on to step 2, which is why the same claim for step 1 fails
        // next.
        Assert.Equal((crystals + 20, 2), (Held(znE_GOODS_TYPE.Crystal), Player.relayShopInfo.GetInfo(1)!.rewardIndex));
        Refused(() => znRelayShopGetBuyRewardPacket.Request(1));
        Refused(() => Buy(1201));
        // Rows of three run in alternating directions: 1 2 3, then 6 5 4, then 7 with two nulls to
        // fill its row.
        Assert.Equal([1, 2, 3, 6, 5, 4, 7, null, null], znUIRelayShopPopup.Snake(Find<znDataInfoRelayShopGroup>(1)!.rewardList, 3).Select(step => step?.index));
        Assert.Empty(Game.Lines);
    }

    [Fact]
    public void Patron_levels_bring_their_benefits_and_products()
    {
        Give(znE_GOODS_TYPE.Crystal, 2000);
        var chest = Player.GetTimeRewardMaxTime();
        Buy(1, znShopGetType.VIP);
        Refused(() => Buy(2, znShopGetType.VIP));
        for (var key = 106; key < 110; key++) Buy(key);
        Assert.Equal((120, 2, chest + 3600), (Player.vipParam.vipValue, Player.GetVipCurrStep(), Player.GetTimeRewardMaxTime()));
        Buy(2, znShopGetType.VIP);
        Refused(() => Buy(2, znShopGetType.VIP));
        // Two levels further up each dungeon opens once more a day.
        Server.db_vip.vipParam.vipValue = 1999;
        // ConvertAll makes a new list of numbers, so the later change of the dungeons does not
        // alter these counts.
        var entries = Entries();
        Buy(103);
        Assert.Equal(entries.Select(count => count + 1), Entries());
        Assert.Empty(Game.Lines);

        static List<int> Entries() => Player.contentsInfoList.ConvertAll(dungeon => dungeon.adCount);
    }

    [Fact]
    public void The_exchange_sells_its_stock_for_slips()
    {
        Game.Named();
        Refused(() => znExChangeBuyPacket.Request(1));
        Give(znE_GOODS_TYPE.ExChangePoint, 500);
        var crystals = Held(znE_GOODS_TYPE.Crystal);
        // Three purchases at 100 slips leave 200 of the 500, so the fourth is refused for lack of
        // stock, not of slips. They bring 50 crystals each.
        for (var i = 0; i < 3; i++) znExChangeBuyPacket.Request(1);
        Refused(() => znExChangeBuyPacket.Request(1));
        Assert.Equal((200, crystals + 150), (Held(znE_GOODS_TYPE.ExChangePoint), Held(znE_GOODS_TYPE.Crystal)));
        Ui.AllClosePopup();
        Ui.CreatePanel("UIExChangePanel");
        Game.Wait(0.5);
        Game.Press("Package2");
        Assert.Equal(znGameText.GetText("GT_Shop_BuyCount_Empty"), Game.TextOf("ExChangeCell0/LockDesc"));
        Server.db_exchange.OnResetWeekly();
        znExChangeBuyPacket.Request(1);

        var leader = Player.leaderInfolist[0].key;
        Give(znRewardType.Leader, leader, 3);
        Refused(() => znExChangeWardenPacket.Request(leader));
        Server.db_leader.GetCharacterInfo(leader)!.reinforce = otherData.leaderMaxReinforce;
        // Read only now, because the purchase after the weekly reset has cost slips as well.
        var (slips, stones) = (Held(znE_GOODS_TYPE.ExChangePoint), Player.goodsInfo.GetLeaderStoneCount(leader));
        znExChangeWardenPacket.Request(leader);
        // One request turns in the whole pile of stones, at five slips a stone.
        Assert.Equal((slips + 5 * stones, 0), (Held(znE_GOODS_TYPE.ExChangePoint), Player.goodsInfo.GetLeaderStoneCount(leader)));
        Assert.Empty(Game.Lines);
    }

    [Fact]
    public void Spare_copies_of_a_finished_weapon_become_slips()
    {
        var weapons = Player.specialWeaponInfoList.Take(3).ToList();
        foreach (var weapon in weapons) Give(znRewardType.SpecialWeapon, weapon.key, 4);
        // The level goes into both copies: hasSpareCopies looks at the client's, the request is
        // judged by the server's. The third weapon stays unfinished for comparison.
        foreach (var weapon in weapons.Take(2)) weapon.param!.level = Server.db_specialweapon.GetSpecialWeaponInfo(weapon.key)!.level = otherData.specialWeaponMaxLevel;
        Assert.Equal([true, true, false], weapons.Select(weapon => weapon.hasSpareCopies));
        // One of the four copies must remain with the player, so three are paid for.
        var worth = weapons.ConvertAll(weapon => 3 * znExChangeValue.GetPoints<znDataInfoExChangeSpecialWeaponValue>(weapon.data!.grade)!.Value);
        znExChangeSpecialWeaponPacketB.Request(weapons[0].key);
        Assert.Equal((worth[0], 1), (Held(znE_GOODS_TYPE.ExChangePoint), weapons[0].count));
        // A second try finds no spare copies, and an unfinished weapon keeps all of its own.
        znExChangeSpecialWeaponPacketB.Request(weapons[0].key);
        znExChangeSpecialWeaponPacketB.Request(weapons[2].key);
        znExChangeSpecialWeaponAllPacket.Request();
        znExChangeSpecialWeaponAllPacket.Request();
        // The request for all weapons adds only the second one's worth, and repeating it adds
        // nothing.
        Assert.Equal((worth[0] + worth[1], 1, 4), (Held(znE_GOODS_TYPE.ExChangePoint), weapons[1].count, weapons[2].count));
        Assert.Empty(Game.Lines);
    }
}
