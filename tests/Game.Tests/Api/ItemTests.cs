/*
 * Tests what can be done with items: combining, raising, equipping and exchanging them, and the
 * admin's request for all of them. The tests give copies, send a packet and compare the server's
 * items with the player's view of them. Weapons lists the server's own objects, so a test can keep
 * one and read its new count or level after a request, or set a level directly. Refused wraps the
 * requests that must be turned down, often followed by a check that nothing has changed.
 */
namespace Wardens.Game.Tests;

public sealed class ItemTests : SignedInTest
{
    const int Weapon = (int)znE_ITEM_TYPE.Weapon;

    /// <summary>The weapons, each made of three of the one before.</summary>
    static List<znItemInfoParam> Weapons => Server.db_item.itemInfoList.FindAll(item => item.itemType == Weapon);

    /// <summary>
    /// The columns are copies held, combinations wanted, copies left and items made. With 7 held,
    /// two combinations use 6 and leave 1. With 5 held, two would need 6, so the whole request is
    /// refused instead of making one. Zero and negative numbers are refused too, as is
    /// int.MaxValue, where three times the number would not fit in an int.
    /// </summary>
    [Theory]
    [InlineData(7, 2, 1, 2)]
    [InlineData(3, 1, 0, 1)]
    [InlineData(5, 2, 5, 0)]
    [InlineData(5, 0, 5, 0)]
    [InlineData(5, -1, 5, 0)]
    [InlineData(5, int.MaxValue, 5, 0)]
    public void Three_copies_combine_into_one_of_the_next_item(int held, int wanted, int left, int made)
    {
        var (item, next) = (Weapons[0], Weapons[1]);
        Give(znRewardType.Item, item.key, held);
        if (made > 0) znItemCombinePacket.Request(Weapon, item.key, wanted);
        else Refused(() => znItemCombinePacket.Request(Weapon, item.key, wanted));
        // The next item was not owned before, so making it also lifts its level from 0 to 1; after
        // a refusal it stays at 0.
        Assert.Equal((left, made, made > 0 ? 1 : 0), (item.count, next.count, next.level));
        Assert.Equal((left, made, next.level), (Player.GetItemByKey(item.key)!.count, Player.GetItemByKey(next.key)!.count, Player.GetItemByKey(next.key)!.level));
        // Owning an item for the first time brings its collection buff, so the buff must be there
        // exactly when something was made.
        Assert.Equal(made > 0, Player.addBuffInfo.GetBuffList(znAddBuffType.Collect_Item).Exists(buff => buff.key == Player.GetItemByKey(next.key)!.data!.collectBuff));
    }

    [Fact]
    public void An_error_in_one_answer_neither_undoes_the_request_nor_stops_other_answers()
    {
        var weapon = Weapons[0];
        Give(znRewardType.Item, weapon.key, 1);
        Give(znE_GOODS_TYPE.ItemPoint, 9999);
        var heard = new List<(int Level, Type Packet)>();
        Server.Answered += (packet, _) =>
        {
            // Records the level at the moment of each answer. As every entry is 2, the request has
            // finished its work before the first answer goes out.
            heard.Add((weapon.level, packet));
            // The goods answer comes first and the answer to the request itself last. Failing in
            // the first one therefore shows that those after it are still delivered.
            if (packet == typeof(znWPGetGoodsInfoPacket)) throw new InvalidOperationException("a screen fails");
        };
        znItemLevelupPacket.Request(Weapon, weapon.key, 1, false);
        Assert.Equal((2, 2), (weapon.level, Player.GetItemByKey(weapon.key)!.level));
        Assert.All(heard, answer => Assert.Equal(2, answer.Level));
        Assert.Equal((typeof(znWPGetGoodsInfoPacket), typeof(znItemLevelupPacket)), (heard[0].Packet, heard[^1].Packet));
        Assert.Contains("a screen fails", Assert.Single(Game.Lines));
        Game.Lines.Clear();
    }

    [Fact]
    public void The_last_item_of_a_chain_cannot_be_combined()
    {
        Give(znRewardType.Item, Weapons[^1].key, 9);
        Refused(() => znItemCombinePacket.Request(Weapon, Weapons[^1].key, 1));
    }

    /// <summary>What is held of the first weapons, what remains, and the rewards that are shown.</summary>
    [Theory]
    [InlineData("7", "1,2", "1:2")]
    [InlineData("9", "0,0,1", "2:1")]
    [InlineData("16,1", "1,0,2", "2:2")]
    [InlineData("11,0,2", "2,0,0,1", "3:1")]
    [InlineData("2,2,2", "2,2,2", null)]
    public void Combining_all_goes_on_with_the_items_that_it_has_made(string held, string left, string? rewards)
    {
        // The position in the text is the weapon's index. For "16,1": 16 copies make 5 and leave
        // 1; the second weapon then has 1 + 5 = 6, which make 2 and leave 0; the third ends with
        // 2. The answer names just "2:2", as the five made on the way are used up.
        foreach (var (i, count) in held.Split(',').Index())
            if (count != "0") Give(znRewardType.Item, Weapons[i].key, int.Parse(count));
        // Stays null if no answer of this type comes, which is what is expected when no weapon has
        // three copies.
        string? shown = null;
        Server.Answered += (_, answer) =>
        {
            if (answer is znItemCombineAllPacket.ResponseData data)
                shown = string.Join(',', data.rewards.Select(reward => $"{Weapons.FindIndex(item => item.key == reward.value)}:{reward.count}"));
        };
        znItemCombineAllPacket.Request(znE_ITEM_TYPE.Weapon);
        Assert.Equal(rewards, shown);
        // Compares only as many weapons as the expected text lists.
        Assert.Equal(left, string.Join(',', Weapons.Take(left.Split(',').Length).Select(item => item.count)));
        Assert.Equal(SavedJson.Write(Server.db_item.itemInfoList), SavedJson.Write(Player.itemInfoList.Select(item => item.param)));
    }

    [Fact]
    public void Raising_gear_costs_item_points_and_increases_the_power_of_its_wearer()
    {
        var item = Weapons[0];
        // Refused because the weapon has not been given yet.
        Refused(() => znItemLevelupPacket.Request(Weapon, item.key, 1, false));
        Give(znRewardType.Item, item.key, 1);
        znItemAutoEquipPacket.Request(Player.pcInfo.key, znE_ITEM_TYPE.Weapon);
        // Adds the prices of the steps from levels 1, 2 and 3, which lead to level 4. One point
        // more is given, so that the 1 left at the end shows that exactly this price was paid.
        var price = Enumerable.Range(1, 3).Sum(level => znGrowthFormula.GetItemLevelUpGoods(level, 1, 1, znE_GOODS_TYPE.ItemPoint));
        Give(znE_GOODS_TYPE.ItemPoint, price + 1);
        // Zero and negative numbers are no valid request, and four levels cost more than the
        // points held. No points may be lost here, or the raises below would fail.
        foreach (var levels in new[] { 0, -1, 4, int.MaxValue }) Refused(() => znItemLevelupPacket.Request(Weapon, item.key, levels, false));

        // Measured after the weapon is equipped, so the increase comes from its levels and not
        // from putting it on.
        var power = Player.pcInfo.GetCombat(0);
        znItemLevelupPacket.Request(Weapon, item.key, 1, false);
        znItemLevelupPacket.Request(Weapon, item.key, 2, true);
        Assert.Equal((4, 4, 1), (item.level, Player.GetItemByKey(item.key)!.level, Held(znE_GOODS_TYPE.ItemPoint)));
        Assert.True(Player.pcInfo.GetCombat(0) > power);
        Assert.Equal(znGrowthType.ItemLevelUp, Player.pcInfo.growthType);
    }

    [Fact]
    public void Auto_equip_chooses_by_grade_then_star_and_ignores_the_level()
    {
        // With no weapon owned, the request is accepted and equips nothing.
        znItemAutoEquipPacket.Request(Player.pcInfo.key, znE_ITEM_TYPE.Weapon);
        Assert.Empty(Player.pcInfo.itemEquipInfo);
        // The best weapon is given neither first nor last, so the order of giving cannot decide.
        // Weapon 4 then gets level 50, and weapon 5 must still be chosen.
        foreach (var i in new[] { 3, 5, 4 }) Give(znRewardType.Item, Weapons[i].key, 1);
        Weapons[4].level = 50;
        znItemAutoEquipPacket.Request(Player.pcInfo.key, znE_ITEM_TYPE.Weapon);
        Assert.Equal(Weapons[5].key, Player.pcInfo.itemEquipInfo.Single().key);

        znItemEquipPacket.Request(Player.pcInfo.key, Weapon, Weapons[3].key, true);
        Assert.Equal(Weapons[3].key, Server.db_player.info.itemEquipInfo.Single().key);
        // Weapon 6 was never given, so it cannot be worn. The next request names a weapon that is
        // owned but asks for the armor slot, and is refused as well.
        Refused(() => znItemEquipPacket.Request(Player.pcInfo.key, Weapon, Weapons[6].key, true));
        Refused(() => znItemEquipPacket.Request(Player.pcInfo.key, (int)znE_ITEM_TYPE.Armor, Weapons[3].key, true));
        // Taking off is done twice to show that it is also accepted when nothing is worn.
        for (var i = 0; i < 2; i++) znItemEquipPacket.Request(Player.pcInfo.key, Weapon, 0, false);
        Assert.Empty(Player.pcInfo.itemEquipInfo);
    }

    [Fact]
    public void Only_copies_that_cannot_be_combined_are_exchanged_for_points()
    {
        Give(znRewardType.Item, Weapons[^1].key, 5);
        // This is the table in use, not a copy, so clearing it removes the exchange values from
        // the running game. The rows are copied first and put back afterwards, as the lines below
        // need them.
        var values = znDataInfoManager.Instance.GetDatas(znDataInfoType.ExChangeHeroEquipValue);
        var known = values.ToList();
        values.Clear();
        Refused(() => znExChangeItemPacket.Request(Weapons[^1].key));
        foreach (var (key, row) in known) values.Add(key, row);
        // All other weapons can still be forged into the next, and are not exchanged.
        Refused(() => znExChangeItemPacket.Request(Weapons[0].key));
        var value = znExChangeValue.GetPoints<znDataInfoExChangeHeroEquipValue>((int)znE_GRADE.SSR)!.Value;
        // The second request finds no copies and pays nothing: the points stay at 5 × value. The
        // weapon keeps level 1 at a count of 0, so exchanging copies does not take the item away.
        znExChangeItemPacket.Request(Weapons[^1].key);
        znExChangeItemPacket.Request(Weapons[^1].key);
        Assert.Equal((0, 0, 1, 5 * value), (Weapons[^1].count, Player.GetItemByKey(Weapons[^1].key)!.count, Weapons[^1].level, Held(znE_GOODS_TYPE.ExChangePoint)));
    }

    [Fact]
    public void Only_admins_can_request_all_items()
    {
        // The same request is sent before and after the account becomes an admin's, so the flag
        // alone makes the difference.
        Refused(znItemAllPacket.Request);
        znAccountManager.Instance.data!.admin = true;
        znItemAllPacket.Request();
        Assert.All(Player.itemInfoList, item => Assert.Equal((1, 1), (item.level, item.count)));
    }
}
