/*
 * Runs ContentCheck over a folder of sample tables, first as they are and then with one spoiled
 * place each, and compares the reported faults. SampleTables provides the folder, and Edit
 * rewrites one of its files before the check. A fault prints as file, line and column, then the
 * value found and the one expected. The last test compares a page of the documentation with the
 * table code.
 */
namespace Wardens.Game.Tests;

/// <summary>
/// xUnit does not run tests of one collection side by side. That matters here because the check
/// loads into GameData.Manager, which is shared.
/// </summary>
[Collection(nameof(GameData))]
public sealed class ContentTests
{
    [Fact]
    public void Tables_with_one_valid_row_each_load_without_faults()
    {
        using var tables = new SampleTables();
        Assert.Equal([], ContentCheck.Run(tables.Folder));
        Assert.True(GameData.Manager._loaded);
        // The last value of the enum is skipped, and each remaining kind must have exactly one
        // row.
        Assert.All(Enum.GetValues<znDataInfoType>().SkipLast(1), kind => Assert.Equal(1, GameData.Manager.GetDataCount(kind)));
    }

    [Theory]
    [InlineData("VipStep.tsv", "TimeRewardRateInc", "Portrait", "VipStep.tsv:3 vipBenefit: found \"Portrait\", expected one of None, TimeRewardRateInc,")]
    [InlineData("VipStep.tsv", "\tValue", "\tValeu", "VipStep.tsv:2 Valeu: found \"Valeu\", expected one of Key, VipGroupKey,")]
    [InlineData("VipStep.tsv", "vipBenefit", "#vipBenefit", "VipStep.tsv:2 vipBenefit: found \"\", expected this column, with one of None,")]
    [InlineData("VipStep.tsv", "\n1\t1\t", "\n1\t9\t", "VipStep.tsv:3 VipGroupKey: found \"9\", expected a key of VipStepGroup")]
    [InlineData("VipStepGroup.tsv", "\n1\t1\t", "\n1\t1,5\t", "VipStepGroup.tsv:3 Threshold: found \"1,5\", expected whole number")]
    [InlineData("VipStepGroup.tsv", "\n1\t", "\n1\t1\n\n# and once more\n1\t", "VipStepGroup.tsv:6 Key: found \"1\", expected a key that no other row has")]
    [InlineData("BuffStat.tsv", "AtkIncRate", "20", "BuffStat.tsv:3 Type1: found \"20\", expected one of Attack, AtkIncRate,")]
    [InlineData("GachaRateInfo.tsv", "Rate1", "Rate2", "GachaRateInfo.tsv:3 Rate2: found \"1\", expected nothing, for this row does not read it")]
    [InlineData("Reward.tsv", "Goods\t1", "Item\t7", "Reward.tsv:3 Value: found \"7\", expected a key of Item")]
    [InlineData("Reward.tsv", "GT_1", "GT_2", "Reward.tsv:3 Name: found \"GT_2\", expected the key of a game text")]
    [InlineData("Item.tsv", "\tlamp", "\tlantern", "Item.tsv:3 Icon: found \"lantern\", expected the name of a picture, a figure or a place")]
    [InlineData("GuideQuest.tsv", "Tutorial_1", "Tutorial_2", "GuideQuest.tsv:3 Tutorial: found \"Tutorial_2\", expected the name of a layout")]
    [InlineData("Item.tsv", "\t\tlamp", "\t1\tlamp", "Item.tsv:3 NextKey: found \"1\", expected a row that does not lead back to this one")]
    [InlineData("ContentsStage.tsv", "\n1\t1\t1", "\n1\t1\t5", "ContentsStage.tsv:3: found \"Sector index 비정상! ContentsStage Key [1]\"")]
    [InlineData("Constants.tsv", "PlayerMaxLevel\t1", "PlayerMaxLevel\tsixty", "Constants.tsv:31 PlayerMaxLevel: found \"sixty\", expected whole number")]
    [InlineData("Constants.tsv", "PauseRebootTime", "PauseRebotTime", "Constants.tsv PauseRebootTime: found \"\", expected a line for this constant")]
    [InlineData("lists/StartGoods.tsv", "Crystal", "Silver", "lists/StartGoods.tsv:3 Param1: found \"Silver\", expected one of Gold, Crystal,")]
    [InlineData("Vipstep.tsv", "", "Key", "Vipstep.tsv: found \"Vipstep.tsv\", expected the name of a table")]
    public void A_fault_in_a_table_is_reported_with_its_place_and_the_expected_value(string file, string good, string bad, string fault)
    {
        using var tables = new SampleTables();
        // An empty good text means that the whole file becomes bad, as Replace refuses an empty
        // search text. Otherwise a text that is not there throws, so that an outdated case cannot
        // pass for a spoiled table.
        tables.Edit(file, text => good.Length == 0 ? bad : text.Contains(good) ? text.Replace(good, bad) : throw new InvalidOperationException(text));
        // The three functions stand for the game's texts, pictures and layouts and know one name
        // each. Only the start of a fault is compared, as the list of expected names may go on.
        Assert.Contains(ContentCheck.Run(tables.Folder, hasText: key => key == "GT_1", hasPicture: name => name == "lamp", hasLayout: name => name == "Tutorial_1"),
            found => $"{found}".StartsWith(fault, StringComparison.Ordinal));
    }

    [Fact]
    public void A_rate_of_zero_before_a_positive_one_is_reported()
    {
        using var tables = new SampleTables();
        // Adds the columns Rate2 and Rate3 and gives the row the rates 5, 0 and 5, so that the
        // zero stands before a positive rate.
        tables.Edit("GachaRateInfo.tsv", text => text.Replace("Rate1", "Rate1\tRate2\tRate3").Replace("GT_1", "").TrimEnd()
            .Replace("\n1\t1\t1\t1\ttrue\t1\t1", "\n1\t1\t1\t1\ttrue\t1\t5\t0\t5"));
        Assert.Contains(ContentCheck.Run(tables.Folder), found => found.Expected.Contains("a rate of 0 before a positive one"));
    }

    [Fact]
    public void The_page_about_the_tables_is_up_to_date()
    {
        var page = Path.Combine(TestGame.Content, "..", "docs", "tables.md");
        // A missing page counts as empty, so it is written like an outdated one. The run that
        // writes it fails, and the next one passes if the code stays the same.
        var (before, now) = (File.Exists(page) ? File.ReadAllText(page) : "", TableOverview.Write());
        if (before == now) return;
        File.WriteAllText(page, now);
        Assert.Fail("docs/tables.md was behind the code and has just been written anew: commit it.");
    }
}
