/*
 * Checks which screen a shortcut opens and with which parameters. The constructor plugs the test's
 * player and a TestScreens into the host objects, loads the rows and gives the player one dungeon
 * and one sub quest. The tests then call the Move methods of znGameUtil and compare what
 * TestScreens was told. An empty text means that no screen was asked for.
 */
namespace Wardens.Game.Tests;

public sealed class RoadTests : PlayerTest
{
    readonly TestScreens _screens = new();

    public RoadTests()
    {
        Now = "2026-06-01";
        // A copy of the current host with only the player replaced, so that its other services
        // stay in place.
        DataHost.Now = DataHost.Now with { Player = Player };
        RulesHost.Now = RulesHost.Now with { Screens = _screens };
        // Builds an opening rule for each content type except the last enum name. They ask for
        // captain level 1, but Dungeon_Rune asks for 99. The captain made below has level 10, so
        // everything is open except the rune dungeon.
        var data = World().Constant("ShopDefaultGachaCategoryKey", 1)
            .List("ContentsOpen", [.. Enum.GetNames<znE_CONTENTS_OPEN_TYPE>().SkipLast(1)
                .Select(name => (object)new { Param1 = name, Param2 = "CharacterLevel", Param4 = name == "Dungeon_Rune" ? 99 : 1 })])
            .With(znDataInfoType.Region, new { Key = 1 }).With(znDataInfoType.Stage, new { Key = 1, RegionKey = 1, Type = "Contents_Gold" })
            .With(znDataInfoType.ContentsGroup, new { Key = 1, Type = "Gold", CostType = "Stamina_Gold" })
            .With(znDataInfoType.Contents, new { Key = 5, GroupKey = 1, Stage = 1 })
            .With(znDataInfoType.SubQuestGroup, new
            {
                Key = 3, Type = "Manual", PlayType = "NoCost", SubType = "SubQuest",
                UIPrefabName = "UISubQuestManual",
            })
            .With(znDataInfoType.SubQuest, new { Key = 6, GroupKey = 3, Stage = 1, ConditionType = "None" })
            .With(znDataInfoType.SubQuest, new { Key = 7, GroupKey = 3, Stage = 1, ConditionType = "None" })
            .With(znDataInfoType.ShopCategory, new { Key = 1, Type = "Gacha", Active = true, Index = 4 })
            .With(znDataInfoType.ShopGroup, new { Key = 1, CategoryKey = 1, Index = 2, StartTime = "2026-01-01", EndTime = "2027-01-01" })
            .With(znDataInfoType.ShopPackage, new
            {
                Key = 1, Type = "SkillGacha", RewardType = "None", Active = true, GroupKey = 1,
                StartTime = "2026-01-01", EndTime = "2027-01-01",
            });
        data.Load();
        Player.pcInfo = Make(Captain, 10);
        // The player's lists decide which keys the screens receive: the Gold shortcut opens
        // contents 5, and of the two sub quests loaded above the player has only 7.
        Player.contentsInfoList.Add(new() { type = znE_CONTENTS_TYPE.Gold, contentsList = [new() { key = 5 }] });
        Player.subquestInfoList.Add(new() { type = znE_SUBQUEST_GROUP_TYPE.Manual, contentsList = [new() { key = 7 }] });
    }

    /// <summary>
    /// An empty or unknown parameter falls back to a default: "x" gives Tap=1, and an empty
    /// Character shortcut gives Tap=0 with ItemType=5. "SkillGacha" is followed from its package to
    /// the group with Index 2 and the category with Index 4, which become SubTap and Tap. The
    /// closed rune dungeon opens nothing, while InfiniteKill, which has no rows here, leads to the
    /// general contents panel.
    /// </summary>
    [Theory]
    [InlineData(znE_SHORTCUT_TYPE.Character, "Item", "Armor", "UIL_CharacterPanel Tap=1 ItemType=1")]
    [InlineData(znE_SHORTCUT_TYPE.Character, "", "", "UIL_CharacterPanel Tap=0 ItemType=5")]
    [InlineData(znE_SHORTCUT_TYPE.Wardens, "nothing", "", "UIL_WardenListPanel")]
    [InlineData(znE_SHORTCUT_TYPE.Shop, "", "", "UIL_ShopPanel Tap=1 SubTap=0")]
    [InlineData(znE_SHORTCUT_TYPE.Shop, "3", "2", "UIL_ShopPanel Tap=3 SubTap=2")]
    [InlineData(znE_SHORTCUT_TYPE.ShopGacha, "SkillGacha", "", "UIL_ShopPanel Tap=4 SubTap=2")]
    [InlineData(znE_SHORTCUT_TYPE.Rune, "Summon", "", "UIL_WardenRuneLab RuneTap=1 NoSetData=0")]
    [InlineData(znE_SHORTCUT_TYPE.Contents, "Gold", "", "UIL_ContentsInfoPanel 5")]
    [InlineData(znE_SHORTCUT_TYPE.Contents, "Rune", "", "")]
    [InlineData(znE_SHORTCUT_TYPE.Contents, "InfiniteKill", "", "UIL_ContentsPanel")]
    [InlineData(znE_SHORTCUT_TYPE.SubQuest, "", "", "UISubQuestManual 3")]
    [InlineData(znE_SHORTCUT_TYPE.WorldMap, "", "", "UI_WorldMap")]
    [InlineData(znE_SHORTCUT_TYPE.ExChange, "x", "", "UIExChangePanel Tap=1")]
    [InlineData(znE_SHORTCUT_TYPE.Castle, "1", "1", "")]
    public void A_shortcut_opens_its_screen(znE_SHORTCUT_TYPE type, string param1, string param2, string screen)
    {
        znGameUtil.MoveShortCut(type, param1, param2);
        Assert.Equal(screen, string.Join(", ", _screens.Told));
    }

    [Fact]
    public void The_warden_screen_opens_with_the_first_level_synced_warden()
    {
        // MoveWarden gets no warden key, so it needs this entry to find one. It becomes key=2 in
        // the expected text.
        Player.levelSyncInfo.itemList.Add(new() { leaderKey = Warden });
        znGameUtil.MoveWarden(znWardenTab.Rune);
        // Quest 6 with the number 2 leads to quest 7, the one in the player's list.
        znGameUtil.MoveSubQuest(6, 2);
        Assert.Equal(["UIL_WardenPanel key=2 Tap=2", "UISubQuestInfoPanel 7"], _screens.Told);
    }
}
