using System.Globalization;

namespace Wardens.Week;

/// <summary>Tries how much stronger the foes of each lamp could be, to see where a player will be held up.</summary>
public static class Walls
{
    /// <summary>The lamps behind and before him that are tried, and by how many levels their foes change at most.</summary>
    const int Behind = 4, Ahead = 12, MaxLevels = 16;

    /// <summary>Plays a player's first days, then prints for each lamp around him how many levels higher its foes could be. Below 0 the lamp holds him up.</summary>
    public static void Print(string content, TextWriter output, string player, int days)
    {
        using var game = new WeekGame(content, seed: 1);
        new WeekPlayer(game, Habit.All.First(habit => habit.Name == player)).Play(days);
        var lamps = Player.GetStageClearStep();
        output.WriteLine($"{player}, day {days}, {lamps} lamps: levels to spare with a line chosen by somebody, and with 'Fill the line' (its power)");
        foreach (var (lamp, name, _, _) in Plan.Lamps.Where(row => row.Lamp >= lamps - Behind && row.Lamp <= lamps + Ahead))
        {
            var attribute = Find<znDataInfoStage>(otherData.battleStageKey)!.GetSector(lamp)!.attribute;
            output.WriteLine($"{name,-5}{Spare(WeekPlayer.Line(attribute))}{Spare(Filled())}");

            string Spare(List<znCharacterInfo> line)
            {
                WeekPlayer.SetLine(line);
                return string.Create(CultureInfo.InvariantCulture,
                    $"{game.MostBeaten(lamp, -MaxLevels, MaxLevels, static (own, more) => own + more),5} ({WeekPlayer.Strength(line):0})");
            }
        }
    }

    /// <summary>The strongest wardens, as the button "Fill the line" takes them.</summary>
    static List<znCharacterInfo> Filled() =>
        [.. Player.leaderInfolist.Where(leader => leader.isActive).OrderByDescending(leader => leader.combat).Take(otherDataList.GetStageDeckCount(Player.pcInfo.level) - 1)];
}
