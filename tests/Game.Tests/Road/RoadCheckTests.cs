/*
 * Loads a region, a stage and a sector but no lamp tables, then compares the text before the colon
 * of the faults from RoadCheck.Run, in order.
 */
namespace Wardens.Game.Tests;

public sealed class RoadCheckTests : GameDataTest
{
    [Fact]
    public void A_table_that_lacks_a_lamp_of_the_road_is_named()
    {
        new GameData().With(znDataInfoType.Region, new { Key = 1 }).With(znDataInfoType.Stage, new { Key = 2, RegionKey = 1, Type = "MainStage" })
            .With(znDataInfoType.Sector, new { Key = 3, StageKey = 2, Index = 61, Attribute = "Fire" }).Load();
        Assert.Equal(["Sector 3", "OfflineReward", "WorldMapStage"], RoadCheck.Run().Select(fault => fault.Split(':')[0]));
    }
}
