/*
 * Checks QuestCheck, which looks through the loaded quest tables and returns one line for each
 * quest that cannot work as written. Each test loads a few rows and compares the whole result, so
 * an extra report fails it as well as a missing one.
 */
namespace Wardens.Game.Tests;

public sealed class QuestCheckTests : GameDataTest
{
    /// <summary>
    /// A second subtype must be empty where none is used, a known name for goods, or the key of an
    /// existing row for InventoryUse; here only inventory row 3 exists.
    /// </summary>
    [Theory]
    [InlineData("Leader", "LevelUpCount", "")]
    [InlineData("Leader", "LevelUpCuont", "", false)]
    [InlineData("Leader", "LevelUpCount", "7", false)]
    [InlineData("Spawn", "Warden", "", false)]
    [InlineData("Goods", "Use", "Gold")]
    [InlineData("Goods", "Use", "Glod", false)]
    [InlineData("Item", "InventoryUse", "3")]
    [InlineData("Item", "InventoryUse", "4", false)]
    [InlineData("Library", "Get_Adventure", "", false)]
    public void The_check_reports_quests_that_nothing_counts_for(string type, string subType, string subType2, bool isSound = true)
    {
        new GameData().With(znDataInfoType.Inventory, new { Key = 3, RewardType = "Reward" })
            .With(znDataInfoType.DailyQuest, new { Key = 5, Type = type, SubType1 = subType, SubType2 = subType2, Param1 = 1 }).Load();
        Assert.Equal(isSound ? [] : [$"DailyQuest 5: nothing that happens counts for {type} \"{subType}\" \"{subType2}\""], QuestCheck.Run());
    }

    [Fact]
    public void The_check_reports_quests_that_pay_only_part_of_their_rewards()
    {
        // Group and package both give all they hold, which makes two rewards. Both quests point to
        // this group, but only the weekly one is reported, since it pays just the first.
        new GameData().With(znDataInfoType.RewardGroup, new { Key = 1, GetType = "All", Packages = "1" }).With(znDataInfoType.RewardPackage, new { Key = 1, GetType = "All", Rate = 100 })
            .With(znDataInfoType.Reward, new { Key = 1, PackageKey = 1, Type = "Goods", Value = "Gold", Count = 1, Rate = 100 })
            .With(znDataInfoType.Reward, new { Key = 2, PackageKey = 1, Type = "Goods", Value = "Crystal", Count = 1, Rate = 100 })
            .With(znDataInfoType.WeekQuest, new { Key = 5, Type = "Leader", SubType1 = "LevelUpCount", Param1 = 1, RewardKey = 1 })
            .With(znDataInfoType.GuideQuest, new { Key = 6, Type = "Leader", SubType1 = "LevelUpCount", Param1 = 1, RewardKey = 1 }).Load();
        Assert.Equal(["WeekQuest 5: it pays only the first reward of the group 1"], QuestCheck.Run());
    }
}
