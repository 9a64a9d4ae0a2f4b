/*
 * Prints a tab-separated line for each sector of each stage, with its combatRate beside the result
 * of GetRecommandCombat.
 */
namespace Wardens.Week;
public static class AskedTemp
{
    public static void Print()
    {
        using var game = new WeekGame("content", 1);
        foreach (var stage in All<znDataInfoStage>())
            foreach (var sector in stage.sectorList) Console.WriteLine($"{sector._key}\t{stage._key}\t{sector.index}\t{sector.combatRate}\t{znGameUtil.GetRecommandCombat(sector)}");
    }
}
