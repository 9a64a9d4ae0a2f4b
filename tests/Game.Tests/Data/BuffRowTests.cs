/*
 * Checks how rows of the buff tables turn into loaded data: their names, values by level, links to
 * skills and to each other, and the log lines for bad rows. Buff describes one row and Buffs
 * gathers rows into a GameData, to which With adds rows of related tables. Load must run before
 * Row, which looks up the loaded result by key. Row keys are small numbers chosen in each test,
 * and the params of one row refer to the keys of others.
 */
namespace Wardens.Game.Tests;

public sealed class BuffRowTests : GameDataTest
{
    /// <summary>
    /// The property names of the anonymous object are the column names of the table, so renaming
    /// one here changes which column is filled. The defaults describe a buff without params, name,
    /// skill or condition, so a test spells out just what matters to it.
    /// </summary>
    static object Buff(int key, string type, string apply = "Buff", string param1 = "", string param2 = "", string param3 = "", string param4 = "", int skill = 0,
        int condition = 0, string stat = "", string name = "", double time = 0, double timeLevel = 0) => new
        {
            Key = key, Name = name, BuffType = type, ApplyType = apply, DataType = "Data", ValueType = "Const", ApplyStat = stat, SkillKey = skill,
            ConditionKey = condition, Param1 = param1, Param2 = param2, Param3 = param3, Param4 = param4, Time = time, TimeLevel = timeLevel,
        };

    /// <summary>
    /// Folds the rows into one GameData, passing on what each With returns, so that all rows are
    /// loaded together and can refer to each other in either direction.
    /// </summary>
    static GameData Buffs(params object[] rows) => rows.Aggregate(new GameData(), (data, row) => data.With(znDataInfoType.Buff, row));

    /// <summary>
    /// The Registance cases show that the sign of param2 picks the word: "-5" gives Type_Heal and
    /// "0" gives Type_Damage, while Stun ignores it. In the Stat case param1 is the key of a
    /// BuffStat row, whose values 10 and -5 give one line for an increase and one for a decrease.
    /// </summary>
    [Theory]
    [InlineData("Reflect", "Buff", "", "", "Type_Reflect")]
    [InlineData("Damage", "Buff", "", "", "")]
    [InlineData("CC", "Debuff", "Stun", "", "CC_Stun")]
    [InlineData("Dispel", "Buff", "", "", "Dispel(Condition_Desc_BuffCount_Debuff)")]
    [InlineData("Dispel", "Debuff", "", "", "Dispel(Condition_Desc_BuffCount_Buff)")]
    [InlineData("Registance", "Buff", "Stun", "1", "Registance(CC_Stun)")]
    [InlineData("Registance", "Buff", "Dot", "-5", "Registance(Dot(Type_Heal))")]
    [InlineData("Registance", "Buff", "Damage", "0", "Registance(Type_Damage)")]
    [InlineData("Stat", "Buff", "7", "", "Stat_Increase(Attack)\nStat_Decrease(AtkSpeed)")]
    public void Buffs_without_a_name_are_named_after_their_effect(string type, string apply, string param1, string param2, string name)
    {
        // Each text is its own key, with "({0})" after the sentences that take an argument. The
        // resulting name therefore shows which texts were used and how they were nested, as in
        // Registance(Dot(Type_Heal)).
        Texts([.. from key in new[] { "Type_Reflect", "Condition_Desc_BuffCount_Buff", "Condition_Desc_BuffCount_Debuff", "Type_Heal", "Type_Damage", "Type_CC", "Type_Stat" }
               select ($"GT_Buff_{key}", key),
            .. from key in new[] { "Dispel", "Registance", "Dot", "Stat_Increase", "Stat_Decrease" } select ($"GT_Buff_Type_{key}", key + "({0})"),
            .. from key in new[] { "CC_Stun", "Attack", "AtkSpeed", "Own" } select ($"GT_{key}", key)]);
        // The two buffs differ only in key and name, which shows that a name in the row wins over
        // the one made from the effect.
        Buffs(Buff(1, type, apply, param1, param2), Buff(2, type, apply, param1, param2, name: "GT_Own"))
            .With(znDataInfoType.BuffStat, new { Key = 7, Type1 = "Attack", Value1 = 10, Type2 = "AtkSpeed", Value2 = -5 }).Load();
        Assert.Equal((name, "Own"), (Row<znDataInfoBuff>(1)._name, Row<znDataInfoBuff>(2)._name));
    }

    [Fact]
    public void A_buff_type_without_a_sentence_is_logged()
    {
        // ByType is static and shared with other tests, so the removed sentence is kept in make
        // and put back in the finally block, even when the assertion fails.
        Assert.True(BuffSentence.ByType.Remove(znE_BUFF_TYPE.Push, out var make));
        try { Assert.Equal(["BuffText type 비정상! Push"], Buffs(Buff(1, "Push", name: "GT_Push")).Load(out _)); }
        finally { BuffSentence.ByType[znE_BUFF_TYPE.Push] = make!; }
    }

    [Fact]
    public void Buffs_are_listed_by_their_skill_and_mark_the_buffs_that_they_apply()
    {
        // Param3 of buff 1 mixes spaces and the word "none" with keys, and the keys must still be
        // found. Buff 4 is named by buffs 1 and 2, and buff 5 by buff 1 and by condition 20 of
        // buff 3.
        Buffs(Buff(1, "AddBuff", param2: "10", param3: "3, 4,none,5", skill: 10), Buff(2, "DeadBuff", param2: "4", name: "GT_Own"), Buff(3, "Damage", skill: 10, condition: 20),
                Buff(4, "Damage"), Buff(5, "Summon", "Debuff", skill: 10))
            .With(znDataInfoType.Skill, new { Key = 10, SkillType = "Active", FindTarget = "Nearest" })
            .With(znDataInfoType.BuffCondition, new { Key = 20, ConditionType = "ApplyBuff", CheckType = "OnDamage", FromTarget = "All", Param4 = "5" }).Load();
        Assert.Equal([1, 3, 5], Keys(Row<znDataInfoSkill>(10).buffList));
        Assert.True(Row<znDataInfoSkill>(10).CheckSummonToTargetPos());
        // Buff 1 leaves Param4 empty and ends up with the FindTarget of its skill.
        Assert.Equal("Nearest", Row<znDataInfoBuff>(1).param4);
        // Each marked buff holds the key of the buff that applies it. Where two name the same
        // buff, the mark of buff 1 gives way: buff 4 ends with 2 and buff 5 with 3.
        Assert.Equal([(znE_BUFF_CHECK_TYPE.AddBuff, 1), (znE_BUFF_CHECK_TYPE.ConditionBuffIgnore, 2), (znE_BUFF_CHECK_TYPE.ConditionBuff, 3)],
            new[] { 3, 4, 5 }.Select(key => (Row<znDataInfoBuff>(key).checkType, Row<znDataInfoBuff>(key).checkKey)));
    }

    [Fact]
    public void Buff_values_and_durations_grow_with_the_level()
    {
        Buffs(Buff(1, "Damage", param1: "10", param2: "2.5", param3: "4", time: 3, timeLevel: 0.5)).Load();
        var buff = Row<znDataInfoBuff>(1);
        // The value is 10 + 2.5 for each level above the first, so level 3 gives 10 + 2 * 2.5 =
        // 15, and level 0 counts as level 1.
        Assert.Equal([10f, 10, 15], new[] { 0, 1, 3 }.Select(buff.ApplyValue));
        Assert.Equal([4f, 4], new[] { 1, 9 }.Select(buff.ApplyValueUseParam34));
        // Unlike the value, the time is not held at level 1: 3 + 0.5 * (level - 1) gives 2.5 at
        // level 0 and 5 at level 5.
        Assert.Equal([2.5f, 3, 5], new[] { 0, 1, 5 }.Select(buff.GetTime));
    }

    /// <summary>
    /// The first case differs from a valid stat name only by its small letter, and the other two
    /// refer to a buff 9 and a condition 8 that have no row.
    /// </summary>
    [Theory]
    [InlineData("AddBuff", "9", 0, "attack", "Key 1 ApplyStat attack 비정상")]
    [InlineData("AddBuff", "9", 0, "", "AddBuff Param3 Error key : 1 param3 : 9")]
    [InlineData("Damage", "", 8, "", "buffCondition Error Condition Not Found  Buffkey : 1 conditionKey : 8")]
    public void Invalid_buffs_make_the_load_fail(string type, string param3, int condition, string stat, string error)
    {
        var lines = Buffs(Buff(1, type, param3: param3, condition: condition, stat: stat)).Load(out var good);
        Assert.False(good);
        Assert.Contains(lines, line => line.Contains(error));
    }

    [Fact]
    public void An_account_buff_gives_stats_or_a_time_reward()
    {
        // Slot 3 is left out on purpose: the Critical in slot 4 does not show up in the values
        // below. The one stat row serves as both Base and Level of the first buff.
        var data = new GameData().With(znDataInfoType.AddBuffStat, new { Key = 1, Type1 = "HP", Value1 = 5, Type2 = "Attack", Value2 = 3, Type4 = "Critical", Value4 = 1 })
            .With(znDataInfoType.AddBuff, new { Key = 1, Name = "GT_Stats", Base = 1, Level = 1, Type = "None", Apply_Type = "Elf" })
            .With(znDataInfoType.AddBuff, new { Key = 2, Name = "GT_Time", Type = "NormalTimeRewardInc", Apply_Type = "None", Value = 5 });
        data.Load();
        Assert.Equal("GT_Attack", Row<znDataInfoAddBuff>(1).baseStat!.GetApplyStat());
        // At level 3 the values are threefold, 3 * 3 = 9 and 5 * 3 = 15, and Attack comes before
        // HP although the row names HP first.
        Assert.Equal([(znE_STAT.Attack, 9f), (znE_STAT.HP, 15f)], Row<znDataInfoAddBuff>(1).buffText!.GetValues(3));
        Assert.Null(Row<znDataInfoAddBuff>(2).buffText);
        Assert.Contains(data.With(znDataInfoType.AddBuff, new { Key = 3, Type = "NormalTimeRewardInc", Apply_Type = "None" }).Load(out _), line => line.StartsWith("Collect Name"));
    }
}
