namespace Wardens.Game.Tests;

public sealed class QuestCheckTests : GameDataTest
{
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
    public void A_quest_that_nothing_would_ever_count_is_named(string type, string subType, string subType2, bool isSound = true)
    {
        new GameData().With(znDataInfoType.Inventory, new { Key = 3, RewardType = "Reward" })
            .With(znDataInfoType.DailyQuest, new { Key = 5, Type = type, SubType1 = subType, SubType2 = subType2, Param1 = 1 }).Load();
        Assert.Equal(isSound ? [] : [$"DailyQuest 5: nothing that happens counts for {type} \"{subType}\" \"{subType2}\""], QuestCheck.Run());
    }
}
