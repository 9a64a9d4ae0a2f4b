/*
 * Checks where quest shortcuts lead and whether the shortcut table names real targets, with a
 * recorder in place of real screens. The constructor points DataHost.Now and RulesHost.Now at the
 * test player and the recorder, then prepares the data tables without loading them. Each test adds
 * its own quest or shortcut row and only then calls Load, so that row is part of the data the
 * rules read. Moving a quest leaves its traces in _screens.Told, which the tests compare as text.
 */
namespace Wardens.Game.Tests;

/// <summary>Where quests lead, for a player with everything open.</summary>
public sealed class ShortCutTests : PlayerTest
{
    /// <summary>
    /// Also receives the reported guide quests, so panels and reports stand in one list in the
    /// order they happened, as in "UIL_CollectPanel, OpenUI Collection 1".
    /// </summary>
    readonly TestScreens _screens = new();
    readonly GameData _world;

    public ShortCutTests()
    {
        DataHost.Now = DataHost.Now with { Player = Player };
        RulesHost.Now = RulesHost.Now with { Screens = _screens };
        RulesHost.Now = RulesHost.Now with { ReportGuideQuest = (type, subType, value) => _screens.Told.Add($"{type} {subType} {value}") };
        // Gives each content type but the last enum name an unlock level: 99 for names ending in
        // SpecialWeapon, otherwise 1. A captain made with 10 passes the 1 and fails the 99, and
        // one made with 0 passes neither.
        _world = World().Constant("BattleStageKey", 101).Constant("ShopDefaultGachaCategoryKey", 1)
            .List("ContentsOpen", [.. Enum.GetNames<znE_CONTENTS_OPEN_TYPE>().SkipLast(1)
                .Select(name => (object)new { Param1 = name, Param2 = "CharacterLevel", Param4 = name.EndsWith("SpecialWeapon", StringComparison.Ordinal) ? 99 : 1 })])
            .With(znDataInfoType.Region, new { Key = 1 }).With(znDataInfoType.Stage, new { Key = 101, RegionKey = 1, Type = "MainStage" })
            .With(znDataInfoType.Sector, new { Key = 1, StageKey = 101, Index = 1, Attribute = "Fire" })
            .With(znDataInfoType.ShopCategory, new { Key = 1, Type = "Gacha", Active = true, Index = 4 });
    }

    /// <summary>
    /// The expected result and the expected screens are separate: Total_LevelSync returns false
    /// from Move and still opens the warden list.
    /// </summary>
    [Theory]
    [InlineData(znE_QUEST_TYPE.Character, "TotalLevel", "", true, "UIL_CharacterPanel Tap=0 ItemType=5")]
    [InlineData(znE_QUEST_TYPE.Character, "SkillReinforce", "", true, "UIL_CharacterPanel Tap=2 ItemType=5")]
    [InlineData(znE_QUEST_TYPE.Item, "TypeTotalLevel", "Armor", true, "UIL_CharacterPanel Tap=1 ItemType=1")]
    [InlineData(znE_QUEST_TYPE.Goods, "Use", "Gold", true, "UIL_CharacterPanel Tap=0 ItemType=5")]
    [InlineData(znE_QUEST_TYPE.Goods, "Get", "Crystal", false, "")]
    [InlineData(znE_QUEST_TYPE.Leader, "TotalGrade", "", true, "UIL_WardenListPanel")]
    [InlineData(znE_QUEST_TYPE.Leader, "Total_LevelSync", "", false, "UIL_WardenListPanel")]
    [InlineData(znE_QUEST_TYPE.Leader, "Have", "", false, "")]
    [InlineData(znE_QUEST_TYPE.DungionClear, "HighGradeCount", "3", true, "UIL_ContentsPanel")]
    [InlineData(znE_QUEST_TYPE.DungionClear, "HighGradeCountByType", "InfiniteKill,3", true, "UIL_ContentsPanel")]
    [InlineData(znE_QUEST_TYPE.StageClear, "", "", true, "UI_WorldMap, UIStagePopup")]
    [InlineData(znE_QUEST_TYPE.Spawn, "Item", "", true, "UIL_ShopPanel Tap=4 SubTap=0")]
    [InlineData(znE_QUEST_TYPE.Rune, "CombineCount", "", true, "UIL_WardenListPanel")]
    [InlineData(znE_QUEST_TYPE.Rune, "Summon", "", true, "UIL_WardenRuneLab RuneTap=1 NoSetData=0")]
    [InlineData(znE_QUEST_TYPE.Rune, "DismentleCount", "", true, "UIL_WardenRuneLab RuneTap=3 NoSetData=0")]
    [InlineData(znE_QUEST_TYPE.Castle, "StartRequest", "", true, "UIRequestBoardPanel")]
    [InlineData(znE_QUEST_TYPE.Item, "InventoryUse", "", true, "InventoryPanel Tap=2")]
    [InlineData(znE_QUEST_TYPE.OpenUI, "Collection", "", true, "UIL_CollectPanel, OpenUI Collection 1")]
    [InlineData(znE_QUEST_TYPE.OpenUI, "Collection_Item", "", true, "UIL_CollectPanel Tap=1")]
    [InlineData(znE_QUEST_TYPE.Attendance, "Get_Attendance", "", true, "UIAttendance")]
    [InlineData(znE_QUEST_TYPE.SpecialWeapon, "TypeCount", "", false, "")]
    [InlineData(znE_QUEST_TYPE.Artifact, "Summon", "", true, "UI_ArtifactPanel")]
    [InlineData(znE_QUEST_TYPE.Shop, "", "", false, "")]
    public void A_quest_opens_the_screen_where_it_is_done(znE_QUEST_TYPE type, string subType, string subType2, bool isThere, string screens)
    {
        var quest = Quest(type, subType, subType2);
        // Move(false) only answers whether there is a shortcut. It runs first because Told is not
        // cleared in between, so a screen opened here would be caught by the next line.
        Assert.Equal(isThere, quest.Move(false));
        Assert.Empty(_screens.Told);
        Assert.Equal(isThere, quest.Move(true));
        Assert.Equal(screens, string.Join(", ", _screens.Told));
    }

    [Theory]
    [InlineData("Wardens", "Potential")]
    [InlineData("Wardens", "Potentail", false)]
    [InlineData("Shop", "3")]
    [InlineData("Shop", "Gacha", false)]
    [InlineData("Request", "")]
    [InlineData("Garrison", "", false)]
    public void The_check_reports_shortcuts_with_unknown_targets(string type, string param, bool isSound = true)
    {
        _world.List("ContentsOpenShortCut", new { Param1 = "Shop", Param2 = type, Param3 = param }).Load();
        // A sound row yields no message. The misspelt "Potentail" yields: ContentsOpenShortCut
        // Shop: Wardens has no "Potentail" "".
        Assert.Equal(isSound ? [] : [$"ContentsOpenShortCut Shop: {type} has no \"{param}\" \"\""], ShortCutCheck.Run());
    }

    [Fact]
    public void A_quest_for_a_locked_draw_has_a_shortcut_that_opens_nothing_yet()
    {
        var quest = Quest(znE_QUEST_TYPE.Spawn, "SpecialWeapon", "");
        // The shortcut exists, so the dry run says true, but the draw needs level 99 and the real
        // move gives false.
        Assert.Equal((true, false), (quest.Move(false), quest.Move(true)));
        Assert.Empty(_screens.Told);
    }

    [Theory]
    [InlineData(znE_QUEST_TYPE.ETC, "AccountBuff_Active")]
    [InlineData(znE_QUEST_TYPE.ETC, "Get_Collection")]
    [InlineData(znE_QUEST_TYPE.OpenUI, "Library_Relation")]
    [InlineData(znE_QUEST_TYPE.OpenUI, "Subquest_Manual")]
    public void Shortcuts_do_not_open_locked_screens(znE_QUEST_TYPE type, string subType)
    {
        var quest = Quest(type, subType, "");
        // Has to follow Quest, which sets the captain to 10; with 0, even the contents that open
        // at 1 are locked.
        Player.pcInfo = Make(Captain, 0);
        quest.Move(true);
        Assert.Empty(_screens.Told);
    }

    /// <summary>
    /// Loads a single daily quest and creates its item. The key 1 and the Daily group must match
    /// the row added here, and the load must come before Create looks for it.
    /// </summary>
    znQuestItemData Quest(znE_QUEST_TYPE type, string subType, string subType2)
    {
        _world.With(znDataInfoType.DailyQuest, new { Key = 1, Type = type.ToString(), SubType1 = subType, SubType2 = subType2 }).Load();
        Player.pcInfo = Make(Captain, 10);
        return znQuestItemData.Create(new() { groupType = znE_QUEST_GROUP_TYPE.Daily, key = 1 })!;
    }
}
