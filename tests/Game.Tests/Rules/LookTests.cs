/*
 * Checks how znGameUtil turns a reward type and its value into an atlas and icon, a description or
 * a name, and how it maps grades to pictures, colours and filter bits. The constructor registers
 * the texts and loads one small set of rows, which the tests then look up through static calls.
 * Expected strings are built from that data, so a changed row or text needs a matching change in
 * the test lines. GameData.Lines runs a callback and returns what was logged meanwhile, so reports
 * can be checked too.
 */
namespace Wardens.Game.Tests;

public sealed class LookTests : GameDataTest
{
    public LookTests()
    {
        object Character(int key) => new
        {
            Key = key, Name = "GT_Ida", IconSmall = "ida", TeamType = "Ally", ClassType = "Archer",
            Attribute = "Fire", CharacterType = "Warden",
            TribeType = "Human", CharacterStat = 1, Rotation = true,
        };
        Texts(("GT_Ida", "Ida"), ("GT_Ring", "Ring"), ("GT_Lamp", "Lamp"), ("GT_Obtainable", "{0}{1}{2}"), ("GT_Item_Desc_Rune", "carved"),
            ("Crystal_Tooltip", "clear"),
            ("Gold", "heavy"), ("GT_GoodsName_Gold", "gold"), ("GT_Random_Leader_Reward_Desc", "somebody"),
                ("GT_FakeItem_FakeItem_5", "five"), ("GT_AdRemove_Desc", "quiet"));
        // PlayerSkill 1 points to Skill 7, so a skill reward with value 1 needs one more lookup to
        // reach "spark". The differing keys expose code that reads the Skill table directly with
        // the reward's value.
        new GameData().With(znDataInfoType.Character, Character(1))
            .With(znDataInfoType.CharacterStat, new { Key = 1, BaseStat = 1, LevelStat = 1 })
            .With(znDataInfoType.Stat, new { Key = 1 })
            .With(znDataInfoType.Item, new { Key = 1, Name = "GT_Ring", Icon = "ring", ItemType = "Rune", Grade = 5 })
            .With(znDataInfoType.Inventory, new { Key = 1, Name = "GT_Lamp", Icon = "lamp", RewardType = "Reward" })
            .With(znDataInfoType.Skill, new { Key = 7, Icon = "spark", SkillType = "Active" })
            .With(znDataInfoType.PlayerSkill, new { Key = 1, Skill_Id = 7 })
            .With(znDataInfoType.CharacterCostumeGroup, new { Key = 1 }).With(znDataInfoType.CharacterCostume, new { Key = 1, Group = 1, Icon = "coat" })
            .List("StartGoods", new { Param1 = "Gold", Param3 = "coin" }).Load();
    }

    /// <summary>
    /// LeaderStone 1 takes the IconSmall "ida" and adds "_SoulStone". BattlePassPremium puts its
    /// value 7 into the icon name, while Dungeon_Plus drops its 3. Leader 9 has no Character row,
    /// so the atlas is still set but the icon stays empty.
    /// </summary>
    [Theory]
    [InlineData(znRewardType.Goods, 0, "CommonAtlas", "coin")]
    [InlineData(znRewardType.LeaderStone, 1, "CharacterIconAtlas", "ida_SoulStone")]
    [InlineData(znRewardType.Rune, 1, "ItemIcon", "ring")]
    [InlineData(znRewardType.Leader, 9, "CharacterIconAtlas", "")]
    [InlineData(znRewardType.Skill, 1, "SkillIcon", "spark")]
    [InlineData(znRewardType.Dungeon_Plus, 3, "CommonAtlas", "Ui_Icon_Item_Dungeon_Plus")]
    [InlineData(znRewardType.BattlePassPremium, 7, "CommonAtlas", "Ui_Icon_Item_BattlePassPremium_7")]
    [InlineData(znRewardType.Costume, 1, "ItemIcon", "coat")]
    [InlineData(znRewardType.CashProduct, 1, "CommonAtlas", "")]
    public void Every_reward_type_has_its_icon(znRewardType type, int value, string atlas, string icon)
    {
        var lines = GameData.Lines(() =>
        {
            znGameUtil.GetRewardIcon(type, value, out var foundAtlas, out var foundIcon);
            Assert.Equal((atlas, icon), (foundAtlas, foundIcon));
        });
        // CashProduct must log exactly one line holding this number. Leader 9 also ends without an
        // icon, yet must not produce that lone line.
        Assert.Equal(type == znRewardType.CashProduct, lines is [var line] && line.Contains("499019"));
    }

    /// <summary>
    /// For a rune the text is its name, a line break and GT_Item_Desc_Rune, and isBasic cuts it
    /// down to the name. A random leader hides "Ida" behind a general text. CashProduct returns the
    /// "else" that the caller passes as its fallback.
    /// </summary>
    [Theory]
    [InlineData(znRewardType.Goods, 0, false, false, "heavy")]
    [InlineData(znRewardType.Goods, 1, false, false, "clear")]
    [InlineData(znRewardType.Rune, 1, false, false, "Ring\ncarved")]
    [InlineData(znRewardType.Rune, 1, false, true, "Ring")]
    [InlineData(znRewardType.Leader, 1, false, false, "Ida")]
    [InlineData(znRewardType.Leader, 1, true, false, "somebody")]
    [InlineData(znRewardType.InventoryUse, 1, false, false, "Lamp")]
    [InlineData(znRewardType.FakeItem, 5, false, false, "five")]
    [InlineData(znRewardType.AdRemove, 5, false, false, "quiet")]
    [InlineData(znRewardType.CashProduct, 5, false, false, "else")]
    public void Every_reward_type_has_its_description(znRewardType type, int value, bool isRandom, bool isBasic, string text) =>
        Assert.Equal(text, znGameUtil.GetRewardDesc(type, value, "else", isRandom, isBasic));

    /// <summary>
    /// Both lists are compared by position, so a new entry must go to the same place in each. Rank
    /// 9 gets the same colour as rank 1, whereas 6 has its own. The switch makes the call run
    /// first, so that the out value is set before both results are joined into one string.
    /// </summary>
    [Fact]
    public void Names_pictures_and_colours_follow_their_patterns() => Assert.Equal(
        [
            "Ui_Skin_Grade_Slot_C", "Ui_Skin_Grade_Slot_S", "#BBBBBB", "#BBBBBB", "#FE3B3B", "gold", "",
                "Ui_Skin_Cha_Warden_Card_Line_Grade_4 False", "coin_Reward",
        ],
        new[]
        {
            znGameUtil.GetGradeBG(0), znGameUtil.GetGradeBG(4), znGameUtil.GetRankHexColorCode(1), znGameUtil.GetRankHexColorCode(9),
                znGameUtil.GetRankHexColorCode(6),
            znGameUtil.GetRewardName(znRewardType.Goods, 0), znGameUtil.GetRewardName(znRewardType.Rune, 1),
                $"{znGameUtil.GetLeaderGradeLine(4, out var line) switch { var shown => $"{line} {shown}" }}",
            znGameUtil.GetGoodsRewardIcon(znE_GOODS_TYPE.Gold),
        });

    [Fact]
    public void Grades_are_bits()
    {
        Assert.Equal((znE_FILTER_GRADE.None, znE_FILTER_GRADE.SSR), (znGameUtil.ConvertGrade(0), znGameUtil.ConvertGrade(6)));
        // Grade 7 lies past the highest known one: it gives None like grade 0, but also logs a
        // line.
        Assert.Single(GameData.Lines(() => Assert.Equal(znE_FILTER_GRADE.None, znGameUtil.ConvertGrade(7))));
    }
}
