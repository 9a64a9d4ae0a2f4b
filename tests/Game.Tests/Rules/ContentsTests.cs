/*
 * Checks the lookups that tie attributes, classes, dungeons, rankings and screens together. The
 * constructor loads the constants and lists that the damage, leadership, sweep and side quest
 * tests share; the text tests add their own strings with Texts before they call. Lookups treat an
 * unknown value in different ways: some log a line and return zero or null, some return None or
 * Count, and some leave a ref argument alone. The tests keep these apart, so a change to a
 * fallback shows up here.
 */
namespace Wardens.Game.Tests;

public sealed class ContentsTests : GameDataTest
{
    /// <summary>
    /// The strong and weak ratios differ in size as well as sign, so a swapped constant fails a
    /// test. The side quest group runs for exactly one day.
    /// </summary>
    public ContentsTests() => new GameData().Constant("AttributeDamageRatio", 0.3).Constant("AttributeWeekDamageRatio", -0.2)
        .Constant("LeadershipClassMerit", 1).Constant("LeadershipClassDemerit", 0.5).Constant("InfiniteKillEventDiv", 10)
        .List("ContentsClearGrade", new { Param1 = "Contents_Rune", Param4 = 6 }, new { Param1 = "Contents_Rune", Param4 = 3 })
        .List("DungeonRewardInfo", new { Param1 = "Contents_Rune", Param2 = 6, Param3 = 2, Param4 = 5, Param5 = 1 })
        .With(znDataInfoType.SubQuestGroup, new
        {
            Key = 1, Type = "Manual", PlayType = "NoCost", SubType = "SubQuest",
            StartTime = "2026-01-01", EndTime = "2026-01-02",
        }).Load();

    /// <summary>
    /// Fire is strong against Nature and weak against Water, while Fire against itself gives 0.
    /// None against None gets the strong ratio, so equal attributes do not always cancel out.
    /// </summary>
    [Theory]
    [InlineData(znAttributeType.Fire, znAttributeType.Nature, 0.3f)]
    [InlineData(znAttributeType.Fire, znAttributeType.Water, -0.2f)]
    [InlineData(znAttributeType.Fire, znAttributeType.Fire, 0)]
    [InlineData(znAttributeType.Light, znAttributeType.Dark, 0.3f)]
    [InlineData(znAttributeType.None, znAttributeType.None, 0.3f)]
    public void Attributes_are_strong_or_weak_against_each_other(znAttributeType attacker, znAttributeType target, float ratio) =>
        Assert.Equal(ratio, znGameUtil.GetDamageRatio(attacker, target));

    /// <summary>
    /// A Supporter leads a Wizard at the full merit of 1 but another Supporter only at the demerit
    /// of 0.5.
    /// </summary>
    [Theory]
    [InlineData(znClassType.Warrior, znClassType.Archer, 1)]
    [InlineData(znClassType.Supporter, znClassType.Wizard, 1)]
    [InlineData(znClassType.Supporter, znClassType.Supporter, 0.5f)]
    public void Wardens_lead_some_classes_better(znClassType leader, znClassType member, float merit) =>
        Assert.Equal(merit, znGameUtil.GetLeadershipMerit(leader, member));

    [Fact]
    public void Classes_and_attributes_convert_between_their_two_numberings()
    {
        // Goes to the other enum and back, and compares names too: a wrong mapping that is undone
        // on the way back would pass the round trip but not the name check.
        for (var type = znAttributeKind.Fire; type < znAttributeKind.Count; type++)
            Assert.Equal((type, type.ToString()), (znGameUtil.ConvertBasicAttrType(znGameUtil.ConvertAttrType(type)),
                znGameUtil.ConvertAttrType(type).ToString()));
        for (var type = znClassKind.Tanker; type < znClassKind.Count; type++)
            Assert.Equal((type, type.ToString()), (znGameUtil.ConvertBasicClassType(znGameUtil.ConvertClassType(type)),
                znGameUtil.ConvertClassType(type).ToString()));
        // The loops stop before Count, so it is checked here: it maps to the other enum's Count in
        // both directions.
        Assert.Equal((znClassKind.Count, znAttributeKind.Count),
            (znGameUtil.ConvertBasicClassType(znClassType.Count), znGameUtil.ConvertBasicAttrType(znAttributeType.Count)));
        Assert.Equal((znClassType.Count, znAttributeType.Count),
            (znGameUtil.ConvertClassType(znClassKind.Count), znGameUtil.ConvertAttrType(znAttributeKind.Count)));
    }

    [Fact]
    public void A_dungeon_type_maps_to_its_stage_unlock_and_ranking_types()
    {
        // InfiniteKill has two answers: its own unlock type from GetOpenDungeonType, and the
        // general Dungeon from GetContentsOpenType.
        Assert.Equal((znE_CONTENTS_OPEN_TYPE.Dungeon_InfiniteKill, znE_CONTENTS_OPEN_TYPE.Dungeon_Rune, znE_CONTENTS_OPEN_TYPE.Dungeon),
            (znGameUtil.GetOpenDungeonType(znE_CONTENTS_TYPE.InfiniteKill), znGameUtil.GetOpenDungeonType(znE_STAGE_TYPE.Contents_Rune),
                znGameUtil.GetContentsOpenType(znE_CONTENTS_TYPE.InfiniteKill)));
        Assert.Equal((znRankingType.Contents_Gold, znRankingType.None),
            (znGameUtil.GetUserRankingType(znE_STAGE_TYPE.Contents_Gold), znGameUtil.GetUserRankingType(znE_STAGE_TYPE.Contents_Warden)));
        // Both calls get a type without an unlock. They return 0 and log one line each, which
        // makes the two lines counted here.
        Assert.Equal(2, GameData.Lines(() =>
        {
            Assert.Equal(0, (int)znGameUtil.GetOpenDungeonType(znE_CONTENTS_TYPE.None));
            Assert.Equal(0, (int)znGameUtil.GetOpenRankingType(znRankingType.Main_Power));
        }).Count);
        // The ranking without a suffix belongs to castle 1, and suffix 10 to castle 11, so the
        // suffix is one below the castle number.
        Assert.Equal((znRankingType.Ranking_BastionMaster, 11),
            (znGameUtil.GetBastionMasterRankingType(1), znGameUtil.GetBastionMasterRankingCastleType(znRankingType.Ranking_BastionMaster_10)));
    }

    /// <summary>
    /// The start is included and the end is not: midnight on 2 January is already too late. Group 2
    /// has no row and is refused on each of the dates.
    /// </summary>
    [Theory]
    [InlineData("2025-12-31 23:59", false)]
    [InlineData("2026-01-01", true)]
    [InlineData("2026-01-02", false)]
    public void Side_quests_end_on_time(string now, bool valid)
    {
        Now = now;
        Assert.Equal((valid, false), (znGameUtil.IsVailedSubQuestGroup(1), znGameUtil.IsVailedSubQuestGroup(2)));
    }

    [Theory]
    [InlineData(znE_STAGE_TYPE.Contents_Gold, 2, "two 10")]
    [InlineData(znE_STAGE_TYPE.Contents_Exp, 1, "one 10 20")]
    [InlineData(znE_STAGE_TYPE.Contents_Exp, 2, "two 20")]
    [InlineData(znE_STAGE_TYPE.Contents_Exp, 3, "three {0}")]
    [InlineData(znE_STAGE_TYPE.Contents_Exp, 4, "")]
    [InlineData(znE_STAGE_TYPE.Contents_InfiniteKill, 4, "each 10")]
    [InlineData(znE_STAGE_TYPE.MainStage, 1, "")]
    public void The_grades_of_a_dungeon_are_explained(znE_STAGE_TYPE type, int line, string text)
    {
        Texts(("GT_Contents_Gold_RankDesc2", "two {0}"), ("GT_Contents_Exp_RankDesc1", "one {0} {1}"),
            ("GT_Contents_Exp_RankDesc2", "two {0}"),
            ("GT_Contents_Exp_RankDesc3", "three {0}"), ("GT_ContentsInfiniteKill_Desc", "each {0}"),
                ("GT_Content_Rank_RewardDesc_Random", "{0} to {1}"));
        Assert.Equal(text, znGameUtil.GetConentsRankDesc(type, 10, 20, line));
        // The 2 and 5 are Param3 and Param4 of the DungeonRewardInfo row, whose Param2 of 6
        // matches a ContentsClearGrade row.
        Assert.Equal("2 to 5", znGameUtil.GetDungeonSweepRandomRewradDesc(znE_STAGE_TYPE.Contents_Rune));
    }

    [Fact]
    public void Each_screen_has_its_goods_and_title()
    {
        Texts(("GT_Shop", "Shop"));
        // The order is part of the result, as CheckNeedGoodsForClient takes its amounts in the
        // same order.
        Assert.Equal([znE_GOODS_TYPE.Gold, znE_GOODS_TYPE.Crystal], znGameUtil.GetGoodsList(znE_NEED_GOODS_CONTENTS.Lobby)!);
        Assert.Equal([znE_GOODS_TYPE.Crystal, znE_GOODS_TYPE.SkillTicket], znGameUtil.GetGoodsList(znE_NEED_GOODS_CONTENTS.GachaSkill)!);
        // A marker that tells an untouched title from an emptied one: Lobby logs a line and leaves
        // it, WorldMapSector sets it to an empty string.
        var title = "before";
        Assert.Equal(2, GameData.Lines(() =>
        {
            Assert.Null(znGameUtil.GetGoodsList(znE_NEED_GOODS_CONTENTS.CastleManagementReward));
            znGameUtil.GetTitleInfo(znE_NEED_GOODS_CONTENTS.Lobby, ref title);
        }).Count);
        Assert.Equal("before", title);
        znGameUtil.GetTitleInfo(znE_NEED_GOODS_CONTENTS.GachaSkill, ref title);
        Assert.Equal("Shop", title);
        znGameUtil.GetTitleInfo(znE_NEED_GOODS_CONTENTS.WorldMapSector, ref title);
        Assert.Equal("", title);
        Assert.Equal((znE_NEED_GOODS_CONTENTS.ContentsLavaGolem, znE_NEED_GOODS_CONTENTS.InfiniteKill),
            (znGameUtil.GetConvert(znE_CONTENTS_TYPE.LavaGolem), znGameUtil.GetConvert(znE_CONTENTS_TYPE.InfiniteKill)));
    }
}
