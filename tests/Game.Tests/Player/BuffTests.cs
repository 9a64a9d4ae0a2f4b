/*
 * Checks how buffs are added, replaced, resisted, timed out and turned into stats. TestBuff is a
 * buff without effects of its own that notes which hooks were called, and its Row builds the table
 * rows that the tests load through World. Tests either apply a TestBuff with On or let
 * znBuffEffect.Create choose the class from the row. The actor's Told list shows what the fighter
 * reported to its view.
 */
namespace Wardens.Game.Tests;

/// <summary>A buff that records its calls.</summary>
sealed class TestBuff : znBuffEffect
{
    public readonly List<string> Calls = [];
    /// <summary>
    /// Answer that IsRegistance gives for any other buff; a test sets it after the buff has been
    /// applied.
    /// </summary>
    public bool Resists;

    /// <summary>
    /// The defaults give a buff that stays until it is removed: a time of -1 does not run out,
    /// while 0 leaves nothing in the buff list. The name also serves as the effect, so a row
    /// without a name shows no effect.
    /// </summary>
    public static object Row(int key, string type = "Empty", string apply = "None", double time = -1, bool overlap = false, string param1 = "", string param2 = "",
        string data = "Data", string value = "Const", string name = "", int skill = 0) => new
        {
            Key = key, Name = name.Length > 0 ? name : "Buff", BuffType = type, ApplyType = apply, DataType = data, ValueType = value, Time = time, Overlap = overlap,
            Param1 = param1, Param2 = param2, Effect = name, SkillKey = skill,
        };

    /// <summary>
    /// Applies the buff directly instead of through Create, with the target as its own attacker and
    /// at level 1. The buff is returned even if the target did not keep it, so callers check
    /// buffList.
    /// </summary>
    public static TestBuff On(znCharacterInfo target, int key)
    {
        var buff = new TestBuff();
        buff.Apply(target, target, Find<znDataInfoBuff>(key)!, 1);
        return buff;
    }

    public override void OnPreAttack(znDamageInfo info) => Calls.Add("attack");

    public override void OnDamagePreProcess(znDamageInfo info) => Calls.Add("pre");

    public override void OnDeadProcess() => Calls.Add("dead");

    public override bool IsRegistance(znBuffEffect other) => Resists;

    protected override void Clear__() => Calls.Add("clear");
}

public sealed class BuffTests : PlayerTest
{
    [Fact]
    public void A_buff_replaces_another_of_its_type_unless_it_overlaps()
    {
        World().With(znDataInfoType.Buff, TestBuff.Row(1)).With(znDataInfoType.Buff, TestBuff.Row(2)).With(znDataInfoType.Buff, TestBuff.Row(3, overlap: true))
            .With(znDataInfoType.Buff, TestBuff.Row(4, time: 0)).Load();
        var info = Make(Captain);
        var actor = Actor.Of(info);
        foreach (var key in new[] { 1, 3, 3, 4, 2 }) TestBuff.On(info, key);
        // Row 3 overlaps and is kept twice. Row 4 has no duration and leaves no entry. Row 1 is
        // gone when row 2 of the same type arrives, and its removal is told before the new buff.
        Assert.Equal([3, 3, 2], info.buffList.Select(buff => buff.key));
        Assert.Equal(["+1", "+3", "+3", "-1", "+2"], actor.Told);
        // Key 9 is not there and is passed over. Key 3 is there twice and loses only one entry for
        // its one mention.
        info.OnRemoveBuffList([9, 3]);
        Assert.Equal([3, 2], info.buffList.Select(buff => buff.key));
    }

    [Theory]
    [InlineData("Buff", Warden, true)]
    [InlineData("Buff", Monster, false)]
    [InlineData("Debuff", Warden, false)]
    [InlineData("Debuff", Tree, true)]
    [InlineData("None", Monster, true)]
    public void Buffs_apply_only_to_allies_and_debuffs_only_to_foes(string apply, int target, bool lands)
    {
        World().With(znDataInfoType.Buff, TestBuff.Row(1, "Stat", apply)).Load();
        // The Captain is the caster in each case. Create returns null when the target is on the
        // wrong side, and None lands on a foe as well.
        Assert.Equal(lands, znBuffEffect.Create(Make(Captain), Make(target), Row<znDataInfoBuff>(1), 1) is not null);
    }

    [Fact]
    public void Buffs_show_their_effect_expire_and_can_be_resisted()
    {
        World().With(znDataInfoType.Buff, TestBuff.Row(1, time: 0.25, name: "Glow")).With(znDataInfoType.Buff, TestBuff.Row(2, "Registance")).Load();
        var info = Make(Captain);
        var actor = Actor.Of(info);
        TestBuff.On(info, 1);
        Assert.Equal(["+1", "show Glow", "effect Glow"], actor.Told);
        // After three updates of 0.1 seconds the buff of 0.25 is still listed; it goes with the
        // fourth.
        for (var frame = 0; frame < 3; frame++) Frame();
        Assert.Single(info.buffList);
        Frame();
        Assert.Empty(info.buffList);
        Assert.Equal(["end Glow", "-1"], actor.Told[3..]);

        // The resisting buff must be in place before row 1 is applied again. Row 1 is then
        // refused, although its type differs.
        TestBuff.On(info, 2).Resists = true;
        TestBuff.On(info, 1);
        Assert.Equal([2], info.buffList.Select(buff => buff.key));

        void Frame()
        {
            App.Step(0.1);
            info.Update();
        }
    }

    // The row changes attack by 10, health by 200 and the attack rate by 0.1, each level by the same again. A bad buff comes first.
    [Theory]
    [InlineData("Data", "Const", 1, 110, 1200, 0.1f)]
    [InlineData("Data", "Const", 3, 130, 1600, 0.3f)]
    [InlineData("TargetStat", "Percent", 1, 1100, 201000, 0.1f)]
    [InlineData("AttackerStat", "Const", 1, 100, 1000, 0)]
    public void Stat_buffs_add_constant_or_percentage_amounts(string data, string value, int level, float attack, float health, float rate)
    {
        // Param1 names the stat row for level 1 and Param2 the one added for each further level:
        // at level 3 attack gains 10 + 2 × 10 = 30. As a percentage of the target's stat, 10 means
        // ten times the base, so 100 + 1000 = 1100, while the attack rate simply gains 0.1. Row 2
        // overlaps so that row 1 does not replace it.
        World().With(znDataInfoType.BuffStat, new { Key = 1, Type1 = "Attack", Value1 = 10, Type2 = "HP", Value2 = 200, Type3 = "AtkIncRate", Value3 = 0.1 })
            .With(znDataInfoType.Buff, TestBuff.Row(1, "Stat", param1: "1", param2: "1", data: data, value: value))
            .With(znDataInfoType.Buff, TestBuff.Row(2, "Stat", param1: "1", value: "Percent", overlap: true)).Load();
        var info = Make(Captain);
        GameData.Lines(() =>
        {
            znBuffEffect.Create(info, info, Row<znDataInfoBuff>(2), 1);
            znBuffEffect.Create(info, info, Row<znDataInfoBuff>(1), level);
        });
        Assert.Equal((attack, health), (info.GetStat(znE_STAT.Attack), info.GetStat(znE_STAT.HP)));
        // Current health rises together with its maximum, so both equal the expected value.
        Assert.Equal((rate, health), (MathF.Round(info.GetStat(znE_STAT.AtkIncRate), 4), info.curHP));
    }

    [Theory]
    [InlineData(1200, 1000)]
    [InlineData(1100, 1000)]
    [InlineData(900, 900)]
    public void Health_is_cut_when_a_buff_for_it_ends(float health, float after)
    {
        World().With(znDataInfoType.BuffStat, new { Key = 1, Type1 = "HP", Value1 = 200 }).With(znDataInfoType.Buff, TestBuff.Row(1, "Stat", param1: "1")).Load();
        var info = Make(Captain);
        var buff = znBuffEffect.Create(info, info, Row<znDataInfoBuff>(1), 1)!;
        // Resurrect takes a share of the maximum, which is 1200 while the buff lasts.
        info.Resurrect(health / 1200);
        info.RemoveBuff(buff);
        // Health is capped at the old maximum, not lowered by the buff's 200: 1100 becomes 1000
        // and 900 stays 900. Rounding removes the error of the division.
        Assert.Equal((after, 1000f), (MathF.Round(info.curHP), info.GetStat(znE_STAT.HP)));
    }
}
