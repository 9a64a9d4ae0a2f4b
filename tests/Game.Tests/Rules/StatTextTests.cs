/*
 * Checks the texts znGameUtil builds for stats, potential options and account buffs, and the
 * setting that filters damage numbers. The constructor adds a siege value to the world's basic
 * stats and loads rows 11 and 12. Row 11 serves as the growth per level, and both rows mark the
 * lower and upper ends of the potential option of grade 5.
 */
namespace Wardens.Game.Tests;

public sealed class StatTextTests : PlayerTest
{
    public StatTextTests()
    {
        Texts(("GT_Attack", "Attack"), ("GT_HP", "Health"), ("GT_Bastion", "Siege"), ("GT_Critical", "Critical"), ("GT_Attr_Fire", "Fire"),
            ("GT_Tribe_Elf", "Elves"));
        World(("Bastion", 0.1f)).With(znDataInfoType.Stat, new { Key = 11, HP = 10, Bastion = 0.05, Critical = 0.2 })
            .With(znDataInfoType.Stat, new { Key = 12, HP = 20, Bastion = 0.1, Critical = 0.5 })
            .List("LeaderPotentialOptionInfo", new { Param1 = 5, Param2 = 11, Param3 = 12, Param4 = 100 }).Load();
    }

    [Fact]
    public void Stat_texts_show_the_value_at_a_level()
    {
        var (stats, each) = (Row<znDataInfoStat>(1), Row<znDataInfoStat>(11));
        // Level 3 means two steps of growth: health is 1,000 + 2 × 10 and siege 10% + 2 × 5%.
        Assert.Equal(["Attack 100", "Siege 20%", "Health 1,020"], znGameUtil.GetStatPercentString(stats, each, 3));
        // This method takes the number of steps itself, so 2 here equals level 3 above. With 0
        // steps the texts include the stat names, with 2 they are bare numbers.
        Assert.Equal(["Attack 100", "Siege 10%", "Health 1,000"], znGameUtil.GetCurStatValueString(stats.stat, each.stat, 0));
        Assert.Equal(["100", "20%", "1,020"], znGameUtil.GetCurStatValueString(stats.stat, each.stat, 2));
    }

    /// <summary>
    /// Critical is not shown as a plain percentage but as x / (1 - x) × 100: 0.2 gives 25 and 0.5
    /// gives 100. It has no percent sign even though isPercent is set. Other percentages are
    /// rounded to two decimals, as in 6.67%.
    /// </summary>
    [Theory]
    [InlineData(znE_STAT.HP, 15, false, "Health 15", "[10~20]")]
    [InlineData(znE_STAT.Bastion, 0.08f, true, "Siege 8%", "[5~10%]")]
    [InlineData(znE_STAT.Bastion, 0.066717f, true, "Siege 6.67%", "[5~10%]")]
    [InlineData(znE_STAT.Critical, 0.2f, true, "Critical 25", "[25~100]")]
    public void A_potential_option_shows_its_grade_and_range(znE_STAT stat, float value, bool isPercent, string text, string span) =>
        Assert.Equal(
        $"<color=#FDEE01>[SR]</color> {text} <color=#EFCF9C>{span}</color>",
        znGameUtil.GetPotentialOptionString(new() { statType = (int)stat, value = value, isPercent = isPercent, grade = 5 }));

    /// <summary>
    /// Fire is an attribute and Elf a tribe, so their names come from different text keys. None and
    /// Count name no group of wardens: the result is false and both texts are empty.
    /// </summary>
    [Theory]
    [InlineData(znE_ADD_BUFF_APPLY_TYPE.Fire, true, "_Type", "Fire")]
    [InlineData(znE_ADD_BUFF_APPLY_TYPE.Elf, true, "_Type", "Elves")]
    [InlineData(znE_ADD_BUFF_APPLY_TYPE.None, false, "", "")]
    [InlineData(znE_ADD_BUFF_APPLY_TYPE.Count, false, "", "")]
    public void An_account_buff_names_the_wardens_it_applies_to(znE_ADD_BUFF_APPLY_TYPE type, bool some, string suffix, string text) =>
        Assert.Equal((some, suffix, text), (znGameUtil.GetAddBuffApplyTypeString(type, out var foundSuffix, out var foundText),
            foundSuffix, foundText));

    /// <summary>
    /// The Critical setting hides a hit unless its critical bit is set. The two Disable settings
    /// hide only their own kind, so a heal still shows with DamageDisable and an evade with
    /// HealDisable.
    /// </summary>
    [Theory]
    [InlineData(znDamageDisplayType.Critical, znDamageAttr.AllyHitDamage, false)]
    [InlineData(znDamageDisplayType.Critical, znDamageAttr.AllyHitDamage | znDamageAttr.AllyHitCritical, true)]
    [InlineData(znDamageDisplayType.DamageDisable, znDamageAttr.AllyHitDamage, false)]
    [InlineData(znDamageDisplayType.DamageDisable, znDamageAttr.Heal, true)]
    [InlineData(znDamageDisplayType.EffectiveHeal, znDamageAttr.Heal, false)]
    [InlineData(znDamageDisplayType.HealDisable, znDamageAttr.AllyEvade, true)]
    public void The_damage_display_setting_filters_damage_numbers(znDamageDisplayType option, znDamageAttr attr, bool shown)
    {
        Choose(option);
        var damage = new znDamageInfo();
        damage.attr.SetAttr(attr);
        Assert.Equal(shown, znGameUtil.CheckDamageDisplay(Make(Captain), damage));
        // The setting is static and would otherwise carry over into later tests.
        Choose(znDamageDisplayType.All);

        static void Choose(znDamageDisplayType option)
        {
            // As an enum value, -1 has all bits set, so this clears every saved option. Without it
            // a new option would join the earlier ones instead of replacing them.
            znDamageDisplayManager.RemoveDisplayOption((znDamageDisplayType)(-1));
            znDamageDisplayManager.SaveDisplayOption(option);
        }
    }
}
