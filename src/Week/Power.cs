using System.Globalization;
using System.Text.Json;

namespace Wardens.Week;

/// <summary>Holds the power that each battle asks for against real fights: green must mean that it can be won.</summary>
public static class Power
{
    /// <summary>How many weeks of each player are played, for how many days, and how many of them try each step beside the road.</summary>
    const int Runs = 8, Days = 14, Visitors = 5;

    /// <summary>How many battles of a player one game tries.</summary>
    const int SavesOfOne = 6;

    /// <summary>The lamps of the first hour.</summary>
    const int FirstHour = 10;

    static readonly string Folder = Path.GetFullPath(Path.Combine("artifacts", "week"));

    sealed record Tried(string Name, Place Place, double Asked, List<double> Has, List<Try> Tries);

    public static bool Print(string content, TextWriter output, string? only)
    {
        using var game = new WeekGame(content, 1);
        var weeks = Weeks(only is not null);
        var asked = Battles(weeks).Where(battle => only is null || battle.Name.Contains(only, StringComparison.OrdinalIgnoreCase)).ToList();
        var tasks = (from battle in asked from save in battle.Who group battle.Place by save).Select(group => new Trials(group.Key, [.. group])).Chunk(SavesOfOne).ToList();
        var trials = OtherGames.Ask<Trials[], List<Trial>>(tasks, _ => ["try"], trials => JsonSerializer.Serialize(trials)).SelectMany(trials => trials).ToLookup(trial => trial.Place);
        File.WriteAllText(Path.Combine(Folder, "tries.json"), JsonSerializer.Serialize(asked.Select(b => new { b.Name, b.Place, Asked = Asked(b.Place), Has = b.Who.Select(w => w.Power), Tries = trials[b.Place].SelectMany(t => t.Tries) })));
        foreach (var battle in asked)
        {
            var need = Asked(battle.Place);
            var tries = trials[battle.Place].SelectMany(trial => trial.Tries).ToList();
            var own = tries.FindAll(t => t.Line == LineKind.Own);
            var odds = Odds.Of(own);
            var has = battle.Who.Select(w => w.Power).Order().ElementAt(battle.Who.Count / 2);
            output.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{battle.Name,-30} {need,7:0} {has,7:0} {odds.PowerFor(0.2) / need,5:0.00} {odds.PowerFor(0.5) / need,5:0.00} {odds.PowerFor(0.8) / need,5:0.00}  {odds.PowerFor(0.8),7:0}  {odds.At(need) * 100,3:0} {odds.At(need * 0.7) * 100,3:0} {Won(LineKind.Captain)} {Won(LineKind.NoHealer)} {Won(LineKind.Weak)}"));

            string Won(LineKind kind) => tries.FindAll(t => t.Line == kind) is var fights ? $"{fights.Count(t => t.IsWon),3}/{fights.Count,-3}" : "";
        }
        return true;
    }

    static double Asked(Place place) => znGameUtil.GetRecommandCombat(Find<znDataInfoStage>(place.Stage)!.GetSector(place.Step)!);

    /// <summary>The players, with all that they had before each lamp: those of the last time, or new ones.</summary>
    static List<PlayedWeek> Weeks(bool isKept)
    {
        var file = Path.Combine(Folder, "weeks.json");
        if (isKept && File.Exists(file)) return JsonSerializer.Deserialize<List<PlayedWeek>>(File.ReadAllText(file))!;
        if (Directory.Exists(Folder)) Directory.Delete(Folder, recursive: true);
        var weeks = PlayedWeek.PlayAll(Habit.All.Select(habit => habit.Name), Enumerable.Range(1, Runs), Days, Folder);
        File.WriteAllText(file, JsonSerializer.Serialize(weeks));
        return weeks;
    }

    /// <summary>All battles that ask for power, and who tries them.</summary>
    static IEnumerable<(string Name, Place Place, List<Arrival> Who)> Battles(List<PlayedWeek> weeks)
    {
        foreach (var lamp in Plan.Lamps)
            if (weeks.SelectMany(week => week.Arrivals.Where(save => save.Lamp == lamp.Lamp)).ToList() is { Count: > 0 } who)
                yield return (lamp.Name, new(otherData.battleStageKey, lamp.Lamp), who);
        foreach (var (stage, guide) in Rooms())
            foreach (var sector in stage.sectorList)
            {
                var place = new Place(stage._key, sector.index);
                // Whoever comes there first is about as strong as it asks, for all shows him when he is.
                var who = weeks.Select(week => week.Arrivals.Where(save => save.Guide >= guide).MinBy(save => Math.Abs(save.Power - Asked(place)))).OfType<Arrival>()
                    .OrderBy(save => Math.Abs(save.Power - Asked(place))).Take(Visitors).ToList();
                if (who.Count > 0) yield return (stage.GetName(sector.index), place, who);
            }
    }

    /// <summary>What is fought beside the road, and with which step of the guide it opens.</summary>
    static IEnumerable<(znDataInfoStage Stage, int Guide)> Rooms()
    {
        foreach (var stage in All<znDataInfoStage>().OrderBy(stage => stage._key))
            if (!stage.IsMissionStage && !stage.IsRankingStage)
            {
                var opens = stage.IsContentsStage ? $"Dungeon_{All<znDataInfoContents>().First(row => row.stage == stage._key).type}"
                    : stage.IsSubQuestStage ? "SubQuest" : stage.IsStoryStage ? "Story" : stage.IsTrialStage ? "Trial" : "BastionMaster";
                yield return (stage, otherDataList.GetContentsOpenInfo(Enum.Parse<znE_CONTENTS_OPEN_TYPE>(opens))!.checkValue);
            }
    }
}
