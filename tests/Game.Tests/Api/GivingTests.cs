/*
 * Checks what the player holds after rewards are given, whether they are new, repeated, unknown or
 * too many for the room left. Most tests call Give or Server.ProcessRewards and then compare the
 * player's data with what was there before. The table of kinds drives the broadest test, which
 * runs through it twice: once for first copies and once for further copies. Game.Lines collects
 * what the game reports, so an empty list there shows that no reward was skipped with a message.
 */
namespace Wardens.Game.Tests;

public sealed class GivingTests : SignedInTest
{
    /// <summary>
    /// These keys are properties, and the table below holds functions, because the data belongs to
    /// the game that is running. A static field that stored the values would be filled once and
    /// keep those of one game for every test.
    /// </summary>
    static int Weapon => Server.db_item.itemInfoList[0].key;

    static int Warden => Player.leaderInfolist[0].key;

    /// <summary>
    /// Takes the first rune row in the item table, so the tests do not depend on a fixed key.
    /// </summary>
    static int Rune => znDataInfoManager.Instance.GetDatas(znDataInfoType.Item).Values.Cast<znDataInfoItem>().First(row => row.type == znE_ITEM_TYPE.Rune)._key;

    /// <summary>Each kind of reward with a key, what the player has of it, and by how much that grows when he gets three.</summary>
    static readonly (znRewardType Type, Func<int> Key, Func<double> Held, double Gain)[] Kinds =
    [
        (znRewardType.Goods, () => (int)znE_GOODS_TYPE.Crystal, () => Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal), 3),
        (znRewardType.Item, () => Weapon, () => Player.GetItemByKey(Weapon)!.count + 10 * Player.GetItemByKey(Weapon)!.level, 13),
        (znRewardType.Rune, () => Rune, () => Player.runeInfoList.Count, 3),
        (znRewardType.Leader, () => Warden, () => Player.leaderInfolist[0].level + 10 * Player.goodsInfo.GetLeaderStoneCount(Warden), 21),
        (znRewardType.InventoryUse, () => First(znDataInfoType.Inventory), () => Player.inventory.Sum(item => item.count), 3),
        (znRewardType.SpecialWeapon, () => Player.specialWeaponInfoList[0].key, () => Player.specialWeaponInfoList[0].count + 10 * Player.specialWeaponInfoList[0].level, 13),
        (znRewardType.Skill, () => Player.skillInfoList[0].key, () => Player.skillInfoList[0].count + 10 * Player.skillInfoList[0].level, 13),
        (znRewardType.Artifact, () => Player.artifactInfo.infoList[0].key, () => Player.artifactInfo.infoList[0].count + 10 * Player.artifactInfo.infoList[0].level, 12),
        (znRewardType.Costume, () => Player.costumeList[0].key, () => Player.costumeList.Count(costume => costume.isGet), 1),
        (znRewardType.AdRemove, () => 1, () => Player.isAdRemove ? 1 : 0, 1),
        (znRewardType.AttendPassPremium, () => 0, () => Player.attendPassInfo.isBuySpecial ? 1 : 0, 1),
        (znRewardType.ThreeDayPass, () => 0, () => Player.threeDayPassInfo.day, 1),
        (znRewardType.Account_Buff_Plus, () => 0, () => Player.accountBuff.Count(buff => buff.isBuyPlus) > 0 ? 1 : 0, 1),
        (znRewardType.Dungeon_Plus, () => 0, () => (Player.isDungeonPlus ? 10 : 0) + Player.postList.Count, 11),
        (znRewardType.Rune_Plus, () => 0, () => (Player.isRunePlus ? 10 : 0) + Player.postList.Count, 11),
    ];

    [Fact]
    public void Every_kind_of_reward_reaches_the_player_at_once()
    {
        // Held packs two numbers into one, with the second worth ten. Three copies of a new weapon
        // give level 1 and count 3, so 10 + 3 = 13. An artifact gives 12, as one copy goes into
        // level 1 and two remain. A warden gives 21: one level and two stones. Dungeon_Plus gives
        // 11: its flag and one letter. The type is in the tuple so that a failure names the kind.
        foreach (var (type, key, held, gain) in Kinds) Assert.Equal((type, gain), (type, Gained(type, key(), held)));
        // Further copies are added, and change no level. A warden who comes again becomes stones.
        (Server.db_item.GetItemInfo(Weapon)!.level, Server.db_skill.skillInfoList[0].level, Server.db_specialweapon.specialWeaponInfo.infoList[0].level) = (5, 5, 5);
        // The levels were set to 5 directly in the server's data. These requests bring them to the
        // player before the next measurement, or a late update of the level could be counted as
        // part of the gain.
        znItemInfosPacket.Request();
        znSkillInfosPacket.Request();
        znSpecialWeaponInfosPacket.Request();
        // The first eight kinds are those that can be given again and again; the rest are bought
        // or unlocked once. Three more copies add 3, but a warden's three copies all become
        // stones, so 3 × 10 = 30.
        foreach (var (type, key, held, _) in Kinds[..8]) Assert.Equal((type, type == znRewardType.Leader ? 30 : 3), (type, Gained(type, key(), held)));
        Assert.Equal([], Game.Lines);

        // Measures the difference instead of the total, so what earlier kinds left behind, such as
        // letters, does not matter. It gives three of every kind, even those that can only grow by
        // one.
        static double Gained(znRewardType type, int key, Func<double> held)
        {
            var before = held();
            Give(type, key, 3);
            return held() - before;
        }
    }

    [Theory]
    [InlineData(znRewardType.Dungeon_Plus, znE_GOODS_TYPE.Stamina_Gold, znE_GOODS_TYPE.Stamina_Exp)]
    [InlineData(znRewardType.Rune_Plus, znE_GOODS_TYPE.RuneTicket)]
    public void Bought_daily_tickets_arrive_by_mail_every_day(znRewardType type, params znE_GOODS_TYPE[] tickets)
    {
        Give(type, 1, 1);
        // The purchase itself sends one letter and the daily reset sends the second, which makes
        // two. For Dungeon_Plus each letter may hold either of its two tickets.
        Server.OnResetDaily();
        var letters = Server.db_account.postInfoList.infoList;
        Assert.Equal(2, letters.Count);
        Assert.All(letters, letter => Assert.Contains((znE_GOODS_TYPE)letter.reward.value, tickets));
    }

    [Fact]
    public void A_costume_that_the_save_does_not_list_yet_can_be_given()
    {
        // The key is read before the save's list is emptied, since it is needed to give the
        // costume afterwards.
        var key = Player.costumeList[0].key;
        Server.db_costume.custumeInfo.infoList.Clear();
        Give(znRewardType.Costume, key, 1);
        Assert.True(Player.costumeList.Single().isGet);
        Assert.Equal([], Game.Lines);
    }

    /// <summary>For instance, the night book gives its coat the first time, and after that only the goods that come with it.</summary>
    [Fact]
    public void A_coat_and_its_picture_are_given_once()
    {
        // The rewards are drawn once and the same list is given twice, so a difference between the
        // two results comes from what the player already has and not from the draw.
        var gift = znGameUtil.DrawRewards(otherDataList.attendanceReward[^1].reward);
        Assert.Equal([znRewardType.Goods, znRewardType.Costume, znRewardType.SingleIllust], Given());
        Assert.Equal([znRewardType.Goods], Given());

        // Each call gives the rewards again, so the order of the two assertions matters. Sorting
        // by the enum's value makes the result independent of the order in which rewards are
        // processed.
        IEnumerable<znRewardType> Given() => Server.ProcessRewards(gift).Select(reward => reward.pType).Order();
    }

    [Fact]
    public void Unknown_rewards_are_skipped_and_rewards_without_room_come_by_mail()
    {
        // The unknown reward comes first to show that it does not stop those after it. The two
        // amounts of goods 0 add up, 5 + 6 = 11, which is checked as gold above the starting
        // amount.
        Server.ProcessRewards([Reward(znRewardType.CommonPassPremium, 99, 1), Reward(znRewardType.Goods, 0, 5), Reward(znRewardType.Goods, 0, 6)]);
        Assert.Equal("There is no CommonPassPremium 99 to give", Assert.Single(Game.Lines));
        Assert.Equal(11, Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold) - otherDataList.startGoodsInfo.Find(goods => goods.type == znE_GOODS_TYPE.Gold)!.startValue);

        // Asking for two runes more than there is room for fills the inventory exactly, and the
        // rest arrives as one letter with a count of 2, not as two letters.
        var free = Player.GetRuneInventoryMax() - Player.runeInfoList.Count;
        Give(znRewardType.Rune, Rune, free + 2);
        Assert.Equal((Player.GetRuneInventoryMax(), 2), (Player.runeInfoList.Count, Player.postList.Single().reward.count));
        Assert.All(Player.runeInfoList, rune => Assert.All(rune.options, option => Assert.True(option is { value: > 0, isPercent: true })));

        // While there is no place for it, the letter waits.
        znPostGetPacket.Request([Player.postList[0].id]);
        // A count of 2 shows that the letter was neither removed nor partly paid out while the
        // inventory was full.
        Assert.Equal(2, Player.postList.Single().reward.count);
    }

    static int First(znDataInfoType kind) => znDataInfoManager.Instance.GetDatas(kind).Keys.First();

    [Fact]
    public void Runes_get_unique_ids_even_if_the_random_numbers_repeat()
    {
        // Only the source of random numbers is replaced; the rest of DataHost.Now is kept.
        DataHost.Now = DataHost.Now with { Random = new Repeating() };
        Give(znRewardType.Rune, Rune, 3);
        Assert.Equal(3, Player.runeInfoList.DistinctBy(rune => rune.uid).Count());
    }

    /// <summary>
    /// A source of random numbers that repeats itself on purpose. Only this overload of NextInt64
    /// is changed, so other draws stay random.
    /// </summary>
    sealed class Repeating : Random
    {
        long _draws;

        /// <summary>
        /// Integer division makes ten draws in a row equal: draws 0 to 9 return minValue, draws 10
        /// to 19 return minValue + 1. The upper limit is ignored.
        /// </summary>
        public override long NextInt64(long minValue, long maxValue) => minValue + _draws++ / 10;
    }
}
