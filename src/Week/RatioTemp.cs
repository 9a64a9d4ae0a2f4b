/*
 * Loads saved arrivals at chosen lamps, each into its own game, and prints tab-separated power
 * figures for the line picked there.
 */
using System.Text.Json;
namespace Wardens.Week;
public static class RatioTemp
{
    public static void Print(string file, int of, int part)
    {
        var weeks = JsonSerializer.Deserialize<List<PlayedWeek>>(File.ReadAllText(file))!;
        var lamps = weeks.SelectMany(week => week.Arrivals).GroupBy(save => save.Lamp).OrderBy(group => group.Key).Where(group => group.Key % 3 == 2 || group.Key is 3 or 4 or 10 or 60).ToList();
        // Takes the saves one and two thirds up by power: of 6, indices 2 and 4; of 1, index 0
        // twice, which Distinct merges.
        var all = lamps.SelectMany(group => group.OrderBy(save => save.Power).ToList() is var list ? new[] { list[list.Count / 3], list[list.Count * 2 / 3] }.Distinct() : []).ToList();
        // Runs with part from 0 to of - 1 split the list without overlap; of must be above 0 for i
        // to advance.
        for (var i = part; i < all.Count; i += of)
        {
            using var game = new WeekGame("content", 1, all[i]);
            var line = WeekPlayer.Line(Find<znDataInfoStage>(otherData.battleStageKey)!.GetSector(all[i].Lamp)!.attribute);
            // Must precede the printing, as GetBattleDeckInfo is given no line.
            WeekPlayer.SetLine(line);
            Console.WriteLine($"{all[i].Lamp}\t{all[i].Power}\t{Player.pcInfo.combat + line.Sum(one => one.combat)}\t{WeekPlayer.Strength(line)}\t{Player.GetBattleDeckInfo()!.GetTotalCombat()}");
        }
    }
}
