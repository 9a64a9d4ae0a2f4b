/*
 * Checks the requests that level, rank, reset and dress the player's characters. The constructor
 * copies six warden keys from the server's documents into a static array, and most tests name a
 * warden by his index in it. A test hands out wardens and goods with Give, sends packets, expects
 * the bad ones to be Refused, and compares what Player sees with what Server stores. Levels and
 * Rank do the reading for several of these comparisons.
 */
namespace Wardens.Game.Tests;

public sealed class LeaderTests : SignedInTest
{
    static znGlobalConstData Constants => otherData;

    /// <summary>
    /// Static so that the static helpers can read it. xUnit makes a new instance for each test, so
    /// the constructor refills it each time; wardensList must have at least six entries.
    /// </summary>
    static int[] Wardens { get; } = new int[6];

    public LeaderTests()
    {
        for (var i = 0; i < Wardens.Length; i++) Wardens[i] = Server.db_leader.wardensList[i].key;
    }

    [Fact]
    public void Wardens_without_a_drill_place_have_the_lowest_level_of_the_drill()
    {
        // The first wardens have a place from the start.
        foreach (var warden in Wardens[..5]) Give(znRewardType.Leader, warden, 1);
        Give(znE_GOODS_TYPE.KExp, 1e6);
        // Wardens 0 to 3 fill the drill, so warden 4 is owned but finds no free place.
        Refused(() => znAddLeaderLevelSyncPacket.Request(Wardens[4]));
        // Frees a place and gives it level 5. Next, warden 3 cannot level up without a place,
        // warden 0 already has one, and warden 5 is not owned. Warden 3 then takes the free place
        // and shows its 5.
        Server.db_leader.levelSyncInfo.RemoveLeader(Wardens[3])!.level = 5;
        Refused(() => znLeaderLevelUpPacket.Request(Wardens[3], 1));
        Refused(() => znAddLeaderLevelSyncPacket.Request(Wardens[0]));
        Refused(() => znAddLeaderLevelSyncPacket.Request(Wardens[5]));
        znAddLeaderLevelSyncPacket.Request(Wardens[3]);
        Assert.Equal([1, 1, 1, 5, 1, 0], Levels());
        // Back to 1, because the price checked below is worked out from level 1 for all four.
        Server.db_leader.levelSyncInfo.GetItemByLeaderKey(Wardens[3])!.level = 1;

        // The places go from 1 to 6, 7, 8 and 4. Warden 4 has no place and shows the lowest of
        // them, 4; warden 5 is not owned and shows 0.
        foreach (var (i, levels) in new[] { 5, 6, 7, 3 }.Index()) znLeaderLevelUpPacket.Request(Wardens[i], levels);
        Assert.Equal([6, 7, 8, 4, 4, 0], Levels());
        Assert.Equal(1e6 - new[] { 5, 6, 7, 3 }.Sum(levels => znGrowthFormula.GetLeaderLevelUpGoods(1, levels)), Held(znE_GOODS_TYPE.KExp));
        // Warden 0 stands at 6, so adding the maximum level overshoots it, and adding int.MaxValue
        // would overflow an int.
        foreach (var levels in new[] { 0, -1, Constants.leaderMaxLevel, int.MaxValue }) Refused(() => znLeaderLevelUpPacket.Request(Wardens[0], levels));

        // Levels belong to the places of the drill: two wardens swap theirs, or another warden takes one over.
        znSwitchLeaderLevelSyncPacket.Request(Wardens[0], Wardens[2]);
        Assert.Equal([8, 7, 6, 4, 4, 0], Levels());
        // Warden 4 takes over the place with level 8. Warden 0 is left without one and drops to
        // the lowest of 8, 7, 6 and 4.
        znSwitchLeaderLevelSyncPacket.Request(Wardens[0], Wardens[4]);
        Assert.Equal([4, 7, 6, 4, 8, 0], Levels());
        Refused(() => znSwitchLeaderLevelSyncPacket.Request(Wardens[1], Wardens[5]));
        // The first warden named must have a place, and warden 0 has just given his away.
        Refused(() => znSwitchLeaderLevelSyncPacket.Request(Wardens[0], Wardens[1]));
        Assert.Equal(SavedJson.Write(Server.db_leader.levelSyncInfo), SavedJson.Write(Player.levelSyncInfo));

        Give(znE_GOODS_TYPE.KExp, 1e7);
        // Warden 1 stands at 7, so this lands exactly on the maximum, and a single level more is
        // refused.
        znLeaderLevelUpPacket.Request(Wardens[1], Constants.leaderMaxLevel - 7);
        Assert.Equal(Constants.leaderMaxLevel, Levels()[1]);
        Refused(() => znLeaderLevelUpPacket.Request(Wardens[1], 1));

        Give(znRewardType.Leader, Wardens[5], 1);
        Assert.Equal(4, Levels().Last());
    }

    /// <summary>Expects the slot of the skill that was unlocked, or -1.</summary>
    [Theory]
    [InlineData(1, 4, 0, -1)]
    [InlineData(5, 1, 0, 2)]
    [InlineData(6, 1, 0, -1)]
    [InlineData(3, 9, 0, 2)]
    [InlineData(15, 1, 0, -1)]
    [InlineData(15, 1, 1, 3)]
    public void Skills_unlock_at_levels_and_some_only_from_a_rank_on(int level, int levels, int rank, int opened)
    {
        // Slot 2 opens on reaching level 6: 5+1 and 3+9 get there, 1+4 stops at 5, and 6+1 starts
        // with it open. Slot 3 opens at 16, but 15+1 does it only with rank 1.
        Give(znRewardType.Leader, Wardens[0], 1);
        Server.db_leader.levelSyncInfo.GetItemByLeaderKey(Wardens[0])!.level = level;
        var warden = Server.db_leader.GetCharacterInfo(Wardens[0])!;
        (warden.level, warden.reinforce) = (level, rank);
        Give(znE_GOODS_TYPE.KExp, 1e6);
        // No case expects 0, so the test also fails if no level-up answer arrives. Other answers
        // leave the value alone.
        var unlocked = 0;
        Server.Answered += (_, answer) => unlocked = (answer as znLeaderLevelUpPacket.ResponseData)?.openSlotIndex ?? unlocked;
        znLeaderLevelUpPacket.Request(Wardens[0], levels);
        Assert.Equal(opened, unlocked);
    }

    [Fact]
    public void Ranks_cost_the_wardens_own_stones_up_to_the_highest_rank()
    {
        // The price of each rank for this warden's grade: costs[0] leads to rank 1, costs[1] to
        // rank 2.
        int[] costs = [.. Enumerable.Range(1, Constants.leaderMaxReinforce).Select(step => otherDataList.GetLeaderGradeUpGoods(Player.GetCharacterInfo(Wardens[0])!.grade, step))];
        Refused(() => znLeaderGradeUpPacket.Request(Wardens[0]));
        // The first copy hires the warden and the others become his stones, so costs[1] is left
        // after one rank.
        Give(znRewardType.Leader, Wardens[0], 1 + costs[0] + costs[1]);
        var power = Player.GetCharacterInfo(Wardens[0])!.GetCombat(0);
        znLeaderGradeUpPacket.Request(Wardens[0]);
        Assert.Equal((1, costs[1]), Rank(0));
        Assert.True(Player.GetCharacterInfo(Wardens[0])!.GetCombat(0) > power);

        // If one warden cannot be raised, none of them is.
        Give(znRewardType.Leader, Wardens[1], 1);
        Refused(() => znLeaderGradeUpAllPacket.Request([Wardens[0], Wardens[1]]));
        Refused(() => znLeaderGradeUpAllPacket.Request([]));
        Give(znRewardType.Leader, Wardens[0], costs.Sum());
        Give(znRewardType.Leader, Wardens[1], 1000);
        // Warden 0 is named twice but pays once. He has costs[1] plus the whole sum, and going
        // from rank 1 to the top costs the sum without costs[0], which leaves costs[0] + costs[1].
        znLeaderGradeUpAllPacket.Request([Wardens[0], Wardens[1], Wardens[0]]);
        Assert.Equal([(Constants.leaderMaxReinforce, costs[0] + costs[1]), (Constants.leaderMaxReinforce, Rank(1).Stones)], [Rank(0), Rank(1)]);
        Refused(() => znLeaderGradeUpPacket.Request(Wardens[0]));
    }

    [Fact]
    public void Resetting_a_warden_costs_crystals_and_removes_level_and_rune()
    {
        Refused(() => znLeaderResetPacket.Request(Wardens[0]));
        Give(znRewardType.Leader, Wardens[0], 1);
        var rune = Server.CreateRune(znDataInfoManager.Instance.GetDatas(znDataInfoType.Item).Values.Cast<znDataInfoItem>().First(row => row.type == znE_ITEM_TYPE.Rune));
        // Warden and rune point at each other, so a reset has to clear both ends.
        var warden = Server.db_leader.GetCharacterInfo(Wardens[0])!;
        (warden.level, warden.runeEquipInfo, rune.ownerKey) = (9, new() { uid = rune.uid, itemType = rune.itemType }, warden.key);
        Server.db_rune.runeInfoList.Add(rune);
        Server.RuneInfos();
        Server.LeaderInfos();
        Refused(() => znLeaderResetPacket.Request(Wardens[0]));
        Give(znE_GOODS_TYPE.Crystal, Constants.leaderResetCost);
        znLeaderResetPacket.Request(Wardens[0]);
        Assert.Equal((1, null, 0, 0, 0), (Player.GetCharacterInfo(Wardens[0])!.level, Player.GetCharacterInfo(Wardens[0])!.runeEquipInfo,
            rune.ownerKey, Player.GetRuneInfo(rune.uid)!.param.ownerKey, Held(znE_GOODS_TYPE.Crystal)));
    }

    [Fact]
    public void The_captain_can_buy_only_the_levels_that_the_gold_pays_for()
    {
        // Exactly the price of ten levels from level 1: 11 is refused, and 10 leaves no gold.
        Give(znE_GOODS_TYPE.Gold, znGrowthFormula.GetNextExp(1, 10));
        foreach (var levels in new[] { 0, -1, 11, Constants.playerMaxLevel, int.MaxValue }) Refused(() => znCharacterLevelUpPacket.Request(levels, false));
        znCharacterLevelUpPacket.Request(10, false);
        Assert.Equal((11, 11, 0), (Player.pcInfo.level, Server.db_player.info.level, Held(znE_GOODS_TYPE.Gold)));
    }

    [Fact]
    public void Characters_can_wear_only_coats_of_their_own_that_the_player_has()
    {
        var costumes = znDataInfoManager.Instance.GetDatas(znDataInfoType.CharacterCostume).Values.Cast<znDataInfoCharacterCostume>().ToList();
        foreach (var character in (List<znCharacterInfo>)[Player.pcInfo, .. Player.leaderInfolist])
        {
            var own = character.data.costumeGroup!.costumeList;
            // Characters without a coat beyond the default one have nothing to buy and are
            // skipped.
            if (own.Find(costume => !costume.isDefault) is not { } bought) continue;
            Refused(() => Wear(character.key, bought._key));
            Refused(() => Wear(character.key, costumes.First(costume => !own.Contains(costume))._key));
            Give(znRewardType.Costume, bought._key, 1);
            foreach (var costume in new[] { bought, own.Find(costume => costume.isDefault)! })
            {
                Wear(character.key, costume._key);
                Assert.Equal((costume._key, costume._key), (character.param.costumeKey, Server.GetLeaderInfo(character.key)!.costumeKey));
            }
        }

        static void Wear(int character, int costume)
        {
            // The captain has a request of his own, which needs no character key.
            if (character == Player.pcInfo.key) znCharacterCostumeChangePacket.Request(costume);
            else znLeaderCostumeChangePacket.Request(character, costume);
        }
    }

    /// <summary>The levels that the player sees, which are those of the documents.</summary>
    static int[] Levels()
    {
        // Each call also checks that player and documents agree, so a test that reads levels
        // verifies both sides.
        int[] seen = [.. Wardens.Select(key => Player.GetCharacterInfo(key)!.level)];
        Assert.Equal(Wardens.Select(key => Server.db_leader.GetCharacterInfo(key)!.level), seen);
        return seen;
    }

    static (int Rank, int Stones) Rank(int warden) => (Player.GetCharacterInfo(Wardens[warden])!.reinforce, (int)Player.goodsInfo.GetLeaderStoneCount(Wardens[warden]));
}
