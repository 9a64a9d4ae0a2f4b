/*
 * Checks when leaders, members, skills, weapons and artifacts can be raised, and what a reset
 * gives back. The constructor puts this test's Player into DataHost and loads the limits and costs
 * that the tests run up against, such as 20 stones or 3 copies. A test then fills the player's
 * goods or lists, or builds loose records, and asks znGameUtil for a yes or no, a list of keys or
 * a sum. Most cases sit just at or just below a cost, so a changed figure in the constructor
 * shifts the expected results.
 */
namespace Wardens.Game.Tests;

public sealed class GrowthTests : PlayerTest
{
    public GrowthTests()
    {
        // The with expression keeps the rest of the host and swaps only the player, so that code
        // reading it from DataHost sees the one these tests fill.
        DataHost.Now = DataHost.Now with { Player = Player };
        // The limits are kept low so that a record can reach them: reinforcement 5 for leaders and
        // 2 for skills, for example.
        World().Constant("MemberCombineCount", 3).Constant("LeaderMaxReinforce", 5).Constant("LeaderMaxLevel", 100)
            .Constant("ArtifactMaxLevel", 10)
            .Constant("SpecialWeaponMaxLevel", 5).Constant("PlayerSkillMaxReinforce", 2)
            .Constant("ProtagonistResetSkillReturnCostProportion", 0.5)
            .Constant("Skill_Levelup_Cost_Base", 10).Constant("Skill_Levelup_Cost_Add_Level", 10)
            .Constant("LeaderLevelup_Cost_Base", 10).Constant("LeaderLevelup_Cost_Add_Level", 1)
            .List("LeaderReinforceCostInfo", new { Param1 = 6, Param2 = 1, Param3 = 20 }, new { Param1 = 6, Param2 = 5, Param3 = 30 })
            .List("SkillReinforceCost", new { Param1 = 5, Param2 = 0, Param3 = 4 })
            .List("SpecialWeaponLevelupCost", new { Param1 = 1, Param7 = 3 })
            .With(znDataInfoType.Character, Character(8, "WardenLeader"))
            .With(znDataInfoType.Character, Character(9, "WardenLeader", grade: 5))
            .With(znDataInfoType.Character, new Dictionary<string, object>(Character(10, "Warden")) { ["NextKey"] = Follower })
            .With(znDataInfoType.Skill, new { Key = 1, SkillType = "Active", Grade = 4 })
            .With(znDataInfoType.Skill, new { Key = 2, SkillType = "Active", Grade = 5 })
            .With(znDataInfoType.Skill, new { Key = 3, SkillType = "Active", Grade = 4 })
            .With(znDataInfoType.SpecialWeapon, new { Key = 1, ItemType = "SpecialWeapon", Grade = 5 })
            .With(znDataInfoType.Artifact, new { Key = 1, Grade = 2 }).With(znDataInfoType.Artifact, new { Key = 2, Grade = 2 })
            .With(znDataInfoType.Artifact, new { Key = 3, Grade = 1 })
            .With(znDataInfoType.ArtifactLevelInfo, new { Key = 4, Cost = 5 })
            .With(znDataInfoType.ShopPackage, new { Key = 1, Type = "SkillGacha", RewardType = "None", GachaRewardKey = 1 })
            .With(znDataInfoType.GachaLevelRewardGroup, new { Key = 1, Type = "SkillGacha" })
            .With(znDataInfoType.GachaLevelRewardInfo, new { Key = 1, Group = 1, Level = 2, Reward = 1 })
            .With(znDataInfoType.GachaLevelRewardInfo, new { Key = 2, Group = 1, Level = 3, Reward = 1 })
            .With(znDataInfoType.GachaLevelRewardInfo, new { Key = 3, Group = 1, Level = 4, Reward = 1 })
            // A level without a reward.
            .With(znDataInfoType.GachaLevelRewardInfo, new { Key = 4, Group = 1, Level = 1 }).Load();
    }

    static znSkillInfo Skill(int key, int level, int reinforce = 0, float count = 0)
    {
        var skill = new znSkillInfo();
        skill.SetData(new() { key = key, level = level, reinforce = reinforce, count = count });
        return skill;
    }

    /// <summary>
    /// Joins the keys with spaces, so one string checks both which leaders pass and their order.
    /// </summary>
    static string Leaders(znAttributeType attribute = znAttributeType.Filter_All, znClassFilter of = znClassFilter.All, bool all = false,
        bool sync = false, bool inc = true) =>
        string.Join(' ', znGameUtil.GetLeaderList(new(attribute), new(of), all, sync, false, false, inc).Select(leader => leader.key));

    [Fact]
    public void Wardens_are_filtered_and_sorted_by_strength()
    {
        Player.leaderInfolist.AddRange([Make(9, 90), Make(Warden, 0), Make(8, 5)]);
        Player.leaderInfolist.Add(Make(Warden, 7));
        // The Warden at level 0 is left out. Leader 9 comes last in spite of level 90, so level
        // alone does not decide; its row sets grade 5.
        Assert.Equal("2 8 9", Leaders());
        // With all set, the level 0 Warden appears too, which is why key 2 occurs twice. Turning
        // inc off reverses the order of 2, 8 and 9.
        Assert.Equal("2 9 8 2", Leaders(all: true, inc: false));
        Assert.Equal("8 9", Leaders(znAttributeType.Filter_Fire));
        Assert.Equal("", Leaders(of: znClassFilter.Archer));
        // Leader 8 now shares in the level sync. He is dropped only when sync is set; the other
        // two calls still list him.
        Player.levelSyncInfo.itemList.Add(new() { leaderKey = 8 });
        Assert.Equal(("2 8 9", "2 9", "8 9"), (Leaders(), Leaders(sync: true), Leaders(znAttributeType.Filter_Fire)));
    }

    /// <summary>
    /// At reinforcement 0 the cost is 20 stones, so 19 fail and 20 pass. In the last row 99 stones
    /// do not help, because 5 is the maximum. At level 10, 100 experience is enough for a level and
    /// 10 is not.
    /// </summary>
    [Theory]
    [InlineData(19, 0, 100, false, true)]
    [InlineData(20, 0, 10, true, false)]
    [InlineData(99, 5, 100, false, true)]
    public void A_warden_can_rise_when_stones_or_books_suffice(int stones, int reinforce, int exp, bool grade, bool level)
    {
        Player.goodsInfo.AddLeaderStone(znAttributeType.Water, Warden, stones);
        Player.goodsInfo.SetGoods(znE_GOODS_TYPE.KExp, exp, false);
        var info = Make(Warden, 10, reinforce);
        Assert.Equal((grade, level), (znGameUtil.CheckBattleDeckInsertableGrade(info),
            znGameUtil.CheckBattleDeckInsertableLeaderLevel(info)));
        // Goods do not matter here: level 0 refuses a higher grade even with the 20 stones of the
        // second row, and level 100 is the maximum even with 100 experience.
        Assert.Equal((false, false), (znGameUtil.CheckBattleDeckInsertableGrade(Make(Warden, 0)),
            znGameUtil.CheckBattleDeckInsertableLeaderLevel(Make(Warden, 100))));
    }

    /// <summary>
    /// Three copies are needed, the value of MemberCombineCount. Character 10 has Follower as its
    /// NextKey; Follower himself is refused even with 9 copies, so the number is not the only
    /// condition.
    /// </summary>
    [Theory]
    [InlineData(10, 3, true)]
    [InlineData(10, 2, false)]
    [InlineData(Follower, 9, false)]
    public void Members_can_be_combined_with_enough_copies(int key, int count, bool possible) =>
        Assert.Equal(possible, znGameUtil.CheckBattleDeckInsertableCheckMember(Make(key, with: record => record.count = count)));

    [Fact]
    public void The_goods_of_a_screen_are_checked_in_their_order()
    {
        Player.goodsInfo.SetGoods(znE_GOODS_TYPE.Gold, 10, false);
        Player.goodsInfo.SetGoods(znE_GOODS_TYPE.Crystal, 5, false);
        // The amounts follow the Lobby's goods, gold then crystal. Swapped, 5 gold would do but 10
        // crystal exceeds the 5 owned. A single amount for two goods is refused with a logged
        // line.
        Assert.Equal((true, false), (znGameUtil.CheckNeedGoodsForClient(znE_NEED_GOODS_CONTENTS.Lobby, 10, 5),
            znGameUtil.CheckNeedGoodsForClient(znE_NEED_GOODS_CONTENTS.Lobby, 5, 10)));
        Assert.Single(GameData.Lines(() => Assert.False(znGameUtil.CheckNeedGoodsForClient(znE_NEED_GOODS_CONTENTS.Lobby, 1))));
    }

    [Fact]
    public void Lists_contain_skills_and_weapons_that_can_be_raised()
    {
        // Skill 2 leads by its grade 5, and skill 3 precedes skill 1 within grade 4. Only skill 2
        // can be reinforced: its 4 copies meet the grade 5 cost, skill 3 is at the maximum of 2,
        // and grade 4 has no cost row for skill 1.
        znSkillInfo[] skills = [Skill(1, 10, 0, 9), Skill(2, 1, 0, 4), Skill(3, 12, 2, 1)];
        Assert.Equal([2, 3], znGameUtil.GetHighestSkillList(2, skills).Select(skill => skill.key));
        Assert.Equal([2], znGameUtil.GetAvailableReinforceSkillList(skills));
        // IsSkillExChangeAll takes no list, so the skills have to be in the player's own first.
        Player.skillInfoList.AddRange(skills);
        Assert.True(znGameUtil.IsSkillExChangeAll());

        // The level costs 3 copies, but 3 are not enough and 4 are: one copy has to remain.
        Assert.Equal((0, 1), (Weapons(3), Weapons(4)));
        static int Weapons(int count)
        {
            var weapon = new znSpecialWeaponInfo();
            weapon.SetData(new() { key = 1, level = 1, count = count });
            return znGameUtil.GetAvailableLevelupSpecialWeaponList([weapon]).Count;
        }

        var artifacts = new znArtifactInfoWrapper { level = 2 };
        // At level 4 the cost is 5, so artifact 1 qualifies and artifact 2, with 4 copies, does
        // not. Artifact 3 has 9 copies but grade 1, while grade 2 is asked for.
        artifacts.infoList.AddRange([new() { key = 1, level = 4, count = 5 }, new() { key = 2, level = 4, count = 4 }, new() { key = 3, level = 4, count = 9 }]);
        Assert.Equal([1], znGameUtil.GetAvailableArtifactLevelupList(artifacts.infoList, 2));
        // Only the two artifacts of grade 2 count: 2 × the maximum level 10 = 20 in total, and 4 +
        // 4 = 8 reached.
        znGameUtil.GetArtifactExp(artifacts, out var total, out var current);
        Assert.Equal((20, 8), (total, current));

        // Without a gacha record nothing is offered. At level 3, level 2 is already taken, level 4
        // is not reached and level 1 has no reward. The result holds levels, not row keys: the row
        // for level 3 has key 2.
        Assert.Empty(znGameUtil.GetAvailableGachaLevelRewardList(1));
        Player.gachaLevelInfo.infoList.Add(new() { key = "SkillGacha", level = 3, rewardList = [new() { level = 2 }] });
        Assert.Equal([3], znGameUtil.GetAvailableGachaLevelRewardList(1));
    }

    [Fact]
    public void Resetting_skills_refunds_part_of_their_cost()
    {
        // Reaching level 3 took two steps, from level 1 and from level 2, so their costs are
        // added.
        var paid = znGrowthFormula.GetSkillLevelUpGoods(1, 1, 1) + znGrowthFormula.GetSkillLevelUpGoods(1, 2, 1);
        // With a cost of 0 the next assertion would hold without any refund.
        Assert.True(paid > 0);
        // Half is returned and the fraction cut off. Skill 2 is not among the keys to reset, and
        // skill 3 at level 0 has cost nothing.
        Assert.Equal((int)(paid / 2), znGameUtil.GetResetSkillPoint([Skill(1, 3), Skill(2, 3), Skill(3, 0)], [1, 3]));
    }
}
