/*
 * Checks the text lines for an item's stats and a rune's options, each option with its value and
 * the range it can have. Load must run first, because names and numbers come from its texts and
 * rows. Each option has grade 5, and the ItemOptionGrade row for that grade points to stat rows 3
 * and 4, the two ends of the range.
 */
namespace Wardens.Game.Tests;

public sealed class EquipTextTests : PlayerTest
{
    const string Label = "<color=#FDEE01>[SR]</color> ", Range = " <color=#EFCF9C>[";

    static znItemOptionInfoParam Option(znE_STAT stat, float value) => new() { statType = (int)stat, value = value, isPercent = true, grade = 5 };

    static znRuneInfo Rune(params znItemOptionInfoParam[] options)
    {
        var rune = new znRuneInfo();
        rune.SetData(new() { key = 2, uid = 1, options = [.. options] });
        return rune;
    }

    static void Load()
    {
        Texts(("GT_Attack", "Attack"), ("GT_Critical", "Critical"), ("GT_BossDamage", "Boss"), ("GT_HP", "Health"));
        World().With(znDataInfoType.ItemStat, new { Key = 1, Attack = 1000, HP = 0 }).With(znDataInfoType.ItemStat, new { Key = 2, Attack = 100, HP = 7 })
            .With(znDataInfoType.ItemStat, new { Key = 3, Attack = 0.05, Critical = 0.2, BossDamage = 0.1 })
            .With(znDataInfoType.ItemStat, new { Key = 4, Attack = 0.1, Critical = 0.5, BossDamage = 0.2 })
            .With(znDataInfoType.Item, new { Key = 1, ItemType = "Weapon", BaseStat = 1, LevelStat = 2 }).With(znDataInfoType.Item, new { Key = 2, ItemType = "Rune", Grade = 5 })
            .List("ItemOptionGrade", new { Param1 = 5, Param2 = 3, Param3 = 4, Param4 = 100 }).Load();
    }

    [Fact]
    public void An_item_shows_its_stats_and_those_of_the_next_level()
    {
        Load();
        var item = new znItemInfo();
        item.SetData(new() { key = 1, level = 3, options = [Option(znE_STAT.Attack, 0.08f)] });
        // Level 3 is two steps above the first: 1000 + 2 * 100 = 1,200. The level row adds HP too,
        // but the base HP is 0 and no Health line is expected.
        Assert.Equal(["Attack 1,200", $"{Label}Attack 8%{Range}5~10%]</color>"], item.GetStatValueStrings(0));
        Assert.Equal(["1,300"], item.GetStatValueStrings(1));
    }

    [Theory]
    [InlineData(znE_STAT.Attack, 0.08f, 6, "Attack 8%", "5~10%")]
    [InlineData(znE_STAT.Attack, 0.08f, 5, "Attack 80", "50~100")]
    [InlineData(znE_STAT.BossDamage, 0.15f, 0, "Boss 15%", "10~20%")]
    [InlineData(znE_STAT.Critical, 0.5f, 6, "Critical 100", "25~100")]
    public void A_rune_shows_its_values_for_the_grade_of_its_wearer(znE_STAT stat, float value, int grade, string text, string range)
    {
        Load();
        var lines = new List<string>();
        // For grade 5 an Attack of 0.08 becomes 0.08 * 1000 = 80. Critical does not scale evenly:
        // 0.2 gives 25 and 0.5 gives 100, which fits 100 * p / (1 - p).
        Rune(Option(stat, value)).GetRuneOptionStrings(lines, znEquipOptionType.Sub, grade);
        Assert.Equal([$"{Label}{text}{Range}{range}]</color>"], lines);
    }

    [Theory]
    [InlineData(6, "-2%", "5%")]
    [InlineData(5, "-20", "50")]
    public void Runes_are_compared_option_by_option_for_their_wearer(int grade, string less, string more)
    {
        Load();
        var lines = new List<string>();
        // An option of the other rune is matched by stat, not by place, and only once: 8% against
        // 10% gives -2%, the second Attack finds no partner and counts in full, and equal values
        // leave an empty difference.
        Rune(Option(znE_STAT.Attack, 0.08f), Option(znE_STAT.Attack, 0.05f), Option(znE_STAT.BossDamage, 0.1f))
            .GetRuneOptionStrings(lines, znEquipOptionType.Sub, grade, Rune(Option(znE_STAT.BossDamage, 0.1f), Option(znE_STAT.Attack, 0.1f)));
        Assert.Equal([$"<color=#FF0000>{less}</color>", $"<color=#00FF00>{more}</color>", ""], lines.Select(line => line.Split("]</color> ")[^1]));
    }
}
