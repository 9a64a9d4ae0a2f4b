/*
 * Checks the numbers behind a character: stats from level, rank and equipment, the limits that
 * apply in battle, the rating of skills and the costs of growth. Grown supplies round table values
 * so that results can be worked out by hand, and Own fills the player's lists with one item, one
 * rune and one special weapon. A character's record names its equipment only by key or uid, so
 * tables and lists must be in place before Make computes the stats.
 */
namespace Wardens.Game.Tests;

public sealed class StatTests : PlayerTest
{
    const int Item = 10, Weapon = 11, Rune = 12;

    /// <summary>
    /// Character stat 2 joins three rows: 3 is the base, 4 is added by level, and 5 is a share for
    /// each rank.
    /// </summary>
    static GameData Grown(int grade = 6) => World()
        .With(znDataInfoType.Stat, new { Key = 3, Attack = 100, HP = 1000, Critical = 5, CriticalDamage = 0.5 })
        .With(znDataInfoType.Stat, new { Key = 4, Attack = 10, HP = 50 })
        .With(znDataInfoType.Stat, new { Key = 5, Attack = 0.1 })
        .With(znDataInfoType.CharacterStat, new { Key = 2, BaseStat = 3, LevelStat = 4, GradeStat = 5 })
        .With(znDataInfoType.Character, Character(20, "WardenLeader", stat: 2, grade: grade))
        .With(znDataInfoType.ItemStat, new { Key = 1, Attack = 50, HP = 100 })
        .With(znDataInfoType.ItemStat, new { Key = 2, Attack = 5 })
        .With(znDataInfoType.Item, new { Key = Item, ItemType = "Weapon", BaseStat = 1, LevelStat = 2 })
        .With(znDataInfoType.Item, new { Key = Rune, ItemType = "Rune" })
        .With(znDataInfoType.SpecialWeapon, new { Key = Weapon, ItemType = "SpecialWeapon", BaseStat = 1, LevelStat = 2 });

    static znItemOptionInfoParam Option(znE_STAT stat, float value, bool isPercent) => new() { statType = (int)stat, value = value, isPercent = isPercent };

    /// <summary>
    /// Replaces the player's equipment. The levels matter for the sums below: the item at level 3
    /// gives 50 + 2 * 5 attack, the special weapon at level 2 gives 50 + 5.
    /// </summary>
    static void Own(znItemOptionInfoParam[] item, znItemOptionInfoParam[] rune)
    {
        var (itemInfo, runeInfo, weapon) = (new znItemInfo(), new znRuneInfo(), new znSpecialWeaponInfo());
        itemInfo.SetData(new() { key = Item, level = 3, options = [.. item] });
        runeInfo.SetData(new() { key = Rune, uid = 7, options = [.. rune] });
        weapon.SetData(new() { key = Weapon, level = 2 });
        (Player.itemInfoList, Player.runeInfoList, Player.specialWeaponInfoList) = ([itemInfo], [runeInfo], [weapon]);
    }

    /// <summary>
    /// Rounds to three places, because sums of floats such as 0.1 are not exact.
    /// </summary>
    static float[] Stats(znCharacterInfo info, params znE_STAT[] stats) => [.. stats.Select(stat => MathF.Round(info.stat.stat[(int)stat], 3))];

    /// <summary>
    /// Levels 0 and 1 add nothing, while level 11 adds eleven steps: 100 + 11 * 10 = 210. Rank 2
    /// then multiplies by 1 + 2 * 0.1, giving 252. Health has no share by rank and stays at 1000 +
    /// 11 * 50.
    /// </summary>
    [Theory]
    [InlineData(1, 0, 100, 1000)]
    [InlineData(0, 0, 100, 1000)]
    [InlineData(11, 0, 210, 1550)]
    [InlineData(11, 2, 252, 1550)]
    public void Stats_grow_with_level_and_rank(int level, int reinforce, float attack, float health)
    {
        Grown().Load();
        var info = Make(20, level, reinforce);
        Assert.Equal([attack, health], Stats(info, znE_STAT.Attack, znE_STAT.HP));
        Assert.Equal(health, info.curHP);
        // The ratio is added to one, so 1 doubles the stats.
        info.stat.SetStatRatioWithComputeStat(1);
        Assert.Equal([attack * 2, health * 2], Stats(info, znE_STAT.Attack, znE_STAT.HP));
    }

    // Attack by hand: 100 at level 1; + 50 + 5 by the special weapon; + 50 + 10 by the item; then its options, the rune's and the potential's.
    [Theory]
    [InlineData(6, 215 * 1.1 * 1.2 * 1.5 + 7)]
    [InlineData(5, (215 * 1.1 + 200) * 1.5 + 7)]
    public void Equipment_bonuses_apply_in_order_and_runes_by_the_grade_of_the_wearer(int grade, double attack)
    {
        // The grade decides what the rune's 0.2 does: at grade 6 it multiplies by 1.2, at grade 5
        // it adds 200 instead. The potential comes last, its factor before its flat 7.
        Grown(grade).Load();
        Own([Option(znE_STAT.Attack, 0.1f, true), Option(znE_STAT.Critical, 2, false)],
            [Option(znE_STAT.Attack, 0.2f, true), Option(znE_STAT.Critical, 0.5f, true), Option(znE_STAT.SkillCooltime, 0.2f, true), Option(znE_STAT.CriticalDamage, 0.25f, true)]);
        var info = Make(20, with: record =>
        {
            (record.specialWeaponInfo.key, record.runeEquipInfo) = (Weapon, new() { uid = 7 });
            record.itemEquipInfo.Add(new() { key = Item });
            record.potentialInfo.presetInfo.Add(new()
            {
                options =
                {
                    new() { statType = (int)znE_STAT.Attack, value = 0.5f, isPercent = true }, new() { statType = (int)znE_STAT.Attack, value = 7 },
                    new() { statType = (int)znE_STAT.Critical, value = 0.5f, isPercent = true },
                },
            });
        });
        Assert.Equal(attack, info.stat.stat[(int)znE_STAT.Attack], 0.01);
        // Shares of critical and cooldown are stored as points, share / (1 - share) * 100: 0.5
        // gives 100 and 0.2 gives 25. Critical gets 100 from the rune and 100 from the potential.
        // Critical damage is simply added, 0.5 + 0.25.
        Assert.Equal([5 + 2 + 100 + 100, 25, 0.75f], Stats(info, znE_STAT.Critical, znE_STAT.SkillCooltime, znE_STAT.CriticalDamage));

        // Preset 1 holds none of the options above, so the flat 7 and the factor 1.5 disappear
        // while the equipment still counts.
        info.SetPotentialPreset(1);
        Assert.Equal((attack - 7) / 1.5, info.stat.stat[(int)znE_STAT.Attack], 0.01);
    }

    [Fact]
    public void Stats_in_battle_stay_within_their_limits()
    {
        World(("AtkSpeed", -0.95f), ("SkillPreDelay", 3), ("SkillCooltime", 100), ("DamageReduction", 0.95f), ("MoveSpeed", 1)).Load();
        var info = Make(Captain);
        // SkillPreDelay is cut from 3 to 1 and DamageReduction from 0.95 to 0.9. The 100 points of
        // SkillCooltime become a share again, 100 / (100 + 100).
        Assert.Equal([20, 1, 0.5f, 0.9f, 6], new[] { znE_STAT.AtkSpeed, znE_STAT.SkillPreDelay, znE_STAT.SkillCooltime, znE_STAT.DamageReduction,
            znE_STAT.MoveSpeed }.Select(info.GetStat));

        var more = new float[(int)znE_STAT.Count];
        more[(int)znE_STAT.HP] = 500;
        info.AddStatAll(more);
        // More health raises the current value along with the maximum, from 1000 to 1500;
        // SummonAddStat below does the same for the current value.
        Assert.Equal((1500f, 1500f), (info.curHP, info.GetStat(znE_STAT.HP)));
        var all = new float[(int)znE_STAT.Count];
        info.GetStatAll(all, 2, true);
        Assert.Equal(2000, all[(int)znE_STAT.HP]);
        info.SummonAddStat(more);
        Assert.Equal(2000, info.curHP);
    }

    /// <summary>
    /// 20 damage every 4 seconds rates 5. Without a cooldown the result is 0, not a division by
    /// zero.
    /// </summary>
    [Theory]
    [InlineData(4, 5)]
    [InlineData(0, 0)]
    public void The_stat_graph_rates_skills_by_damage_per_second(float coolTime, float strength)
    {
        World().With(znDataInfoType.Skill, new { Key = 1, SkillType = "Active", CoolTime = coolTime })
            .With(znDataInfoType.Buff, TestBuff.Row(1, "Damage", "Debuff", time: 0, param1: "20", skill: 1)).Load();
        Assert.Equal(strength, znGameUtil.CalcGroupStat(Row<znDataInfoStat>(1), Row<znDataInfoSkill>(1), znStatGroupType.Skill));
    }

    [Fact]
    public void Level_costs_follow_their_formulas()
    {
        World().With(znDataInfoType.Skill, new { Key = 1, SkillType = "Active", Grade = 3 })
            .Constant("MainLevelup_Cost_Base", 990).Constant("MainLevelup_Cost_Add_Level", 2).Constant("LeaderLevelup_Cost_Base", 500).Constant("LeaderLevelup_Cost_Add_Level", 3)
            .Constant("Skill_Levelup_Cost_Base", 10).Constant("Skill_Levelup_Cost_Add_Level", 2).Constant("Skill_Levelup_Cost_Add_Grade", 0.25)
            .Constant("Item_Levelup_Cost_Base", 10).Constant("Item_Levelup_Cost_Add_Level", 5).Constant("Item_Levelup_Cost_Add_Grade", 0.25)
            .Constant("Item_Levelup_Cost_Add_StarGrade", 0.3).Load();
        // The cost of one level is base + add * level, summed over the levels to gain: 990 + 2 *
        // 10, then 990 + 2 * 11. Gaining no levels costs 0 experience, but gives -1 for wardens.
        Assert.Equal([0, 1010 + 1012], [znGrowthFormula.GetNextExp(10, 0), znGrowthFormula.GetNextExp(10, 2)]);
        Assert.Equal([-1f, 530 + 533], [znGrowthFormula.GetLeaderLevelUpGoods(10, 0), znGrowthFormula.GetLeaderLevelUpGoods(10, 2)]);
        // Grade 3 multiplies by 1 + 2 * 0.25, so level 1 costs (10 + 2) * 1.5 = 18 and level 2
        // costs 14 * 1.5 = 21. Level 0 gives -1.
        Assert.Equal([-1, 18 + 21], [znGrowthFormula.GetSkillLevelUpGoods(1, 0, 2), znGrowthFormula.GetSkillLevelUpGoods(1, 1, 2)]);
        // (10 + 5 * 2) * 1.5 for grade 3 * 1.3 for star grade 2 = 39.
        Assert.Equal([0f, 39], [znGrowthFormula.GetItemLevelUpGoods(0, 3, 2, znE_GOODS_TYPE.ItemPoint), znGrowthFormula.GetItemLevelUpGoods(2, 3, 2, znE_GOODS_TYPE.ItemPoint)]);
        Assert.Equal([-1, 3, -1, 2], [znGrowthFormula.GetLeaderGradeUpGoods(0), znGrowthFormula.GetLeaderGradeUpGoods(5),
            znGrowthFormula.GetLeaderGradeUpOtherTribeGoods(0), znGrowthFormula.GetLeaderGradeUpOtherTribeGoods(5)]);
        Assert.Equal([200, 900], [znGrowthFormula.GetPotentialRollNeedGoods(0), znGrowthFormula.GetPotentialRollNeedGoods(3)]);
        // A share of 1 would divide by zero in share / (1 - share), so it gives 0.
        Assert.Equal([100f, 0, 0], [znGrowthFormula.GetCriticalRate_CalcPercent(0.5f), znGrowthFormula.GetCriticalRate_CalcPercent(1),
            znGrowthFormula.GetSkillCoolTimeRate_CalcPercent(1)]);
    }
}
