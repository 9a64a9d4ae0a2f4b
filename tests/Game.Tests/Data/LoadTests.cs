/*
 * Checks how a whole game data document is loaded: reading and linking rows, rejecting broken
 * documents, resolving names by language and filling in missing constants. Most tests start from
 * the small VIP document that Vip builds, add or remove something, and load it into the shared
 * GameData.Manager. The manager keeps its state between loads, which the test of broken documents
 * relies on when it loads a good document first.
 */
namespace Wardens.Game.Tests;

public sealed class LoadTests : GameDataTest
{
    /// <summary>
    /// Builds a new document per call, so a test can change its own. The second step row has
    /// another column order, numbers written as text and the benefit as the number 8, and must
    /// still read as key 12, CrystalDiscount and 2, which shows that cells are found by column name
    /// and converted.
    /// </summary>
    static GameData Vip() => new GameData()
        .With(znDataInfoType.VipStepGroup, new { Key = 1, Threshold = 100 })
        .With(znDataInfoType.VipStep, new { Key = 11, VipGroupKey = 1, StepThreshold = 100, vipBenefit = "RequestInc", Value = 1.5 })
        .With(znDataInfoType.VipStep, new { Value = "2", vipBenefit = 8, Key = "12", VipGroupKey = 1 });

    [Fact]
    public void Rows_are_read_and_join_their_group_in_table_order()
    {
        Vip().Load();
        var group = GameData.Manager.GetDataInfo<znDataInfoVipStepGroup>(1, znDataInfoType.VipStepGroup)!;
        Assert.Equal([(11, znE_VIP_BENEFIT_TYPE.RequestInc, 1.5f), (12, znE_VIP_BENEFIT_TYPE.CrystalDiscount, 2f)],
            group.vipStepList.Select(step => (step._key, step.vipBenefit, step.value)));
        Assert.Equal((true, "7"), (GameData.Manager._loaded, GameData.Manager._data_version));
    }

    /// <summary>
    /// Pairs a document that has one defect with the start of the log line it must cause. Enum
    /// names are case-sensitive, so "requestinc" fails, and a number must be defined: 99 fails
    /// where 8 is accepted. The brace in "Light {" has to come through into the message unchanged.
    /// An empty array is valid JSON but has no sheets, so the first one looked for, Character, is
    /// reported.
    /// </summary>
    public static TheoryData<string, string> Broken => new()
    {
        { Vip().Without(znDataInfoType.VipStep).Text, "Error SheetName data! : VipStep" },
        { Vip().With(znDataInfoType.VipStep, new { Key = 12, VipGroupKey = 1, vipBenefit = "None" }).Text, "duplicate : type ( VipStep ) key ( 12 )" },
        { Vip().With(znDataInfoType.VipStep, new { Key = 13, VipGroupKey = 1, vipBenefit = "Portrait" }).Text, "vipstep enum값이 잘못됨 : Portrait" },
        { Vip().With(znDataInfoType.VipStep, new { Key = 13, VipGroupKey = 1, vipBenefit = "requestinc" }).Text, "vipstep enum값이 잘못됨 : requestinc" },
        { Vip().With(znDataInfoType.VipStep, new { Key = 13, VipGroupKey = 9, vipBenefit = "None" }).Text, "groupKey not Exist in vipStep : 13" },
        { Vip().With(znDataInfoType.VipStep, new { Key = 13, VipGroupKey = "one", vipBenefit = "None" }).Text,
            "znDataInfoVipStep 13: VipGroupKey holds \"one\", expected: key of VipStepGroup" },
        { Vip().With(znDataInfoType.VipStep, new { Key = 13, VipGroupKey = 1, vipBenefit = 99 }).Text, "vipstep enum값이 잘못됨 : 99" },
        { Vip().With(znDataInfoType.EventQuest, new { Key = 13, Name = "Light {", GroupKey = 9, Type = "ADViewCount" }).Text, "Key 13 Light { " },
        { "{ \"DataNo\": ", "The game data is no valid JSON" },
        { "[]", "Error SheetName data! : Character" },
    };

    [Theory]
    [MemberData(nameof(Broken))]
    public void A_broken_document_is_logged_and_leaves_the_last_good_data_loaded(string document, string error)
    {
        // This good load supplies the state to compare with: after the failed load the two VIP
        // steps and the level 60 must still be there. A load may therefore not replace the current
        // tables before the new document has proved good.
        Vip().Constant("PlayerMaxLevel", 60).Load();
        var lines = GameData.Lines(() => Assert.False(GameData.Manager.LoadData(document)));
        Assert.Contains(lines, line => line.StartsWith(error, StringComparison.Ordinal));
        Assert.True(GameData.Manager._loaded);
        Assert.Equal(2, GameData.Manager.GetDataCount(znDataInfoType.VipStep));
        Assert.Equal(60, otherData.playerMaxLevel);
    }

    [Fact]
    public void A_missing_row_is_null_and_only_logged_when_its_name_is_needed()
    {
        Vip().Load();
        Assert.Empty(GameData.Lines(() => Assert.Null(GameData.Manager.GetDataInfo<znDataInfoVipStep>(9, znDataInfoType.VipStep))));
        Assert.Equal(["Not Find data type(VipStep) key(9)"], GameData.Lines(() => Assert.Equal("", GameData.Manager.GetDataName(9, znDataInfoType.VipStep))));
    }

    /// <summary>
    /// The Name column holds a text key. A key without a text, like GT_None, serves as the name
    /// itself. After a change of texts, LoadGameDataText resolves the names again without loading
    /// the rows anew.
    /// </summary>
    [Fact]
    public void Row_names_follow_the_language()
    {
        Texts(("GT_Vip", "Lamplighter"));
        Vip().With(znDataInfoType.VipStepGroup, new { Key = 2, Name = "GT_Vip" })
            .With(znDataInfoType.VipStepGroup, new { Key = 3, Name = "GT_None" }).Load();
        Assert.Equal(2, GameData.Manager.GetDataInfoByName<znDataInfoVipStepGroup>("Lamplighter", znDataInfoType.VipStepGroup)!._key);
        Assert.Equal("GT_None", GameData.Manager.GetDataName(3, znDataInfoType.VipStepGroup));
        Texts(("GT_Vip", "Lampiste"));
        GameData.Manager.LoadGameDataText();
        Assert.Equal("Lampiste", GameData.Manager.GetDataName(2, znDataInfoType.VipStepGroup));
    }

    /// <summary>
    /// An absent constant reads as 0, an empty string or DateTime.MinValue, so code that uses one
    /// can't tell it apart from a constant set to that value.
    /// </summary>
    [Fact]
    public void Missing_constants_have_default_values()
    {
        new GameData().Constant("RuneMaxCount", 40).Constant("IsOpenBastionMaster", true).Constant("SurveyStartTime", "2026-09-30 05:00").Load();
        var constants = otherData;
        Assert.Equal((40f, true, 0, ""), (constants.runeMaxCount, constants.isOpenBastionMaster, constants.playerMaxLevel, constants.privacyURL));
        Assert.Equal((new DateTime(2026, 9, 30, 5, 0, 0), DateTime.MinValue), (constants.surveyStartTime, constants.surveyEndTime));
    }
}
