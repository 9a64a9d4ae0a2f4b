using System.Globalization;
using System.Text.Json;

namespace Wardens.Week;

/// <summary>Checks in real fights the power that each battle asks for: a player who has it, and so sees it in green, must be able to win.</summary>
/// <remarks>The players of the week are saved when they first arrive at a lamp. From there they fight each battle again and again, with more and with less power.</remarks>
public static class PowerCheck
{
    /// <summary>How often each player plays from the beginning, and for how many days.</summary>
    const int Runs = 6, Days = 14;

    /// <summary>How many saves try each lamp at first, and each battle beside the road. If the outcome looks wrong, all saves try it.</summary>
    const int SavesAtLamp = 8, SavesBesideRoad = 6;

    /// <summary>How many saves one process of the game plays, one after another.</summary>
    const int SavesOfGame = 6;

    /// <summary>Players with the power that a battle asks for must win at least this share of their fights.</summary>
    const double WonWithEnough = 0.8;

    /// <summary>Players with only `LessPower` times that power may win at most this share.</summary>
    const double LessPower = 0.7, WonWithLess = 0.2;

    /// <summary>By how much a measured share may be off.</summary>
    const double Tolerance = 0.1;

    /// <summary>Other lines, such as one without a healer, win at least this share with what is asked.</summary>
    const double WonByOtherLines = 0.4;

    /// <summary>Fewer wins are a fault only if chance alone makes them less likely than this.</summary>
    const double Unlikely = 0.05;

    /// <summary>How many lamps the first hour has, and how many of their fights have to be close.</summary>
    const int FirstHour = 10, Close = 3;

    /// <summary>A fight is close if the player arrives with less than this many times the power that wins it.</summary>
    const double CloseFactor = 1.15;

    /// <summary>The first step of a dungeon must ask for at least this share of the power that players have when the dungeon opens.</summary>
    const double FirstBattleShare = 0.75;

    /// <summary>Battles that ask for more than this many times the power of the nearest save are for players of later weeks: levels alone do not turn one into the other.</summary>
    const double Later = 1.25;

    static readonly string Folder = Path.GetFullPath(Path.Combine("artifacts", "week"));

    /// <summary>A battle, the saves that can try it, how many of them do at first, and the median power of the players who come there.</summary>
    sealed record Battle(string Name, Place Place, List<Arrival> Who, int AtFirst, double Has)
    {
        public znDataInfoSector Sector { get; } = Find<znDataInfoStage>(Place.Stage)!.GetSector(Place.Step)!;

        public bool IsOnRoad => Place.Stage == otherData.battleStageKey;

        /// <summary>Whether it is the first step of a dungeon or the like, which must suit players who have just opened it.</summary>
        public bool IsFirst => Sector is { index: 1 } && !IsOnRoad;

        public double Asked => znGameUtil.GetRecommandCombat(Sector);
    }

    /// <summary>How a battle was won and lost.</summary>
    sealed record Measure(Battle Battle, List<TriedFight> Tries)
    {
        static readonly (LineKind Kind, string Name)[] OtherLines =
            [(LineKind.Captain, "that lean on the captain"), (LineKind.NoHealer, "without a healer"), (LineKind.Weak, "of the weak attribute")];

        public Odds Odds { get; } = Odds.Of(Tries.FindAll(fight => fight.Line == LineKind.Own));

        double WithEnough => Odds.At(Battle.Asked);

        double WithLess => Odds.At(Battle.Asked * LessPower);

        (int Won, int Fights) Count(LineKind kind) => (Tries.Count(fight => fight.Line == kind && fight.IsWon), Tries.Count(fight => fight.Line == kind));

        public void Print(TextWriter output)
        {
            output.Write(string.Create(CultureInfo.InvariantCulture,
                $"{Battle.Name,-25} {Battle.Asked,7:0} {Battle.Has,6:0} {Odds.PowerFor(0.2),5:0} {Odds.PowerFor(0.5),5:0} {Odds.PowerFor(0.8),5:0} "
                + $"{100 * WithEnough,9:0} {100 * WithLess,5:0}   "));
            foreach (var (kind, _) in OtherLines) output.Write($"{(Count(kind) is (var won, > 0 and var fights) ? $"{won}/{fights}" : "-"),8}");
            output.WriteLine();
        }

        /// <summary>Lists where the fights contradict the power that the battle asks for.</summary>
        public IEnumerable<string> Faults()
        {
            if (WithEnough < WonWithEnough - Tolerance)
                yield return string.Create(CultureInfo.InvariantCulture, $"{Battle.Name}: {100 * WithEnough:0} of 100 win with what is asked");
            if (WithLess > WonWithLess + Tolerance)
                yield return string.Create(CultureInfo.InvariantCulture, $"{Battle.Name}: {100 * WithLess:0} of 100 win with seven tenths of what is asked");
            if (Battle.IsFirst && Battle.Asked < FirstBattleShare * Battle.Has)
                yield return string.Create(CultureInfo.InvariantCulture, $"{Battle.Name} asks for {Battle.Asked:0}, and opens for those who have {Battle.Has:0}");
            foreach (var (kind, name) in OtherLines)
                if (Count(kind) is var (won, fights) && ChanceOfAtMost(won, fights, WonByOtherLines) < Unlikely)
                    yield return $"{Battle.Name}: {won} of {fights} lines {name} win with what is asked";
        }
    }

    /// <summary>Prints the power that each battle asks for and the power that wins it; false if any check fails.</summary>
    /// <param name="content">The content folder.</param>
    /// <param name="output">Where the table goes.</param>
    /// <param name="only">Part of the names of the battles to try, with the saves of the last run. Null tries all battles, with new players.</param>
    public static bool Print(string content, TextWriter output, string? only)
    {
        using var game = new WeekGame(content, 1);
        var weeks = Weeks(isKept: only is not null);
        List<Battle> road = OnRoad(weeks), all = [.. road, .. BesideRoad(weeks)];
        var chosen = all.FindAll(battle => only is null || battle.Name.Contains(only, StringComparison.OrdinalIgnoreCase));
        if (chosen.Count == 0)
        {
            output.WriteLine($"no battle has '{only}' in its name");
            return false;
        }
        var measures = Try(chosen, battle => battle.Who.Take(battle.AtFirst), []);

        output.WriteLine("                                         this power wins        wins of 100       with what is asked, lines\n"
            + "                            asked    has    20    50    80 %   asked  7/10     of the captain, without healer, weak here");
        var faults = weeks.SelectMany(week => week.Waits()).Concat(Steps(road)).ToList();
        foreach (var measure in measures) measure.Print(output);
        // A few fights say little of a single battle. Those that look wrong are fought again by all saves, and only that result counts.
        var again = Try([.. from measure in measures where measure.Faults().Any() select measure.Battle], battle => battle.Who, [1, LessPower]);
        if (again.Count > 0) output.WriteLine("fought again by everybody, with what is asked and seven tenths of it:");
        foreach (var measure in again) measure.Print(output);
        faults.AddRange(again.SelectMany(measure => measure.Faults()));
        var close = measures.Count(measure => measure.Battle is { IsOnRoad: true, Place.Step: <= FirstHour } battle
            && battle.Has < measure.Odds.PowerFor(WonWithEnough) * CloseFactor);
        if (only is null && close < Close) faults.Add($"{close} fights of the first hour are close");
        foreach (var fault in faults) output.WriteLine($"not as promised: {fault}");
        return faults.Count == 0;
    }

    /// <summary>The played weeks, with a save from before each lamp: those of the last run, or new ones.</summary>
    static List<PlayedWeek> Weeks(bool isKept)
    {
        var file = Path.Combine(Folder, "weeks.json");
        if (isKept && File.Exists(file)) return JsonSerializer.Deserialize<List<PlayedWeek>>(File.ReadAllText(file))!;
        if (Directory.Exists(Folder)) Directory.Delete(Folder, recursive: true);
        var weeks = PlayedWeek.PlayAll(Habit.All.Select(habit => habit.Name), Enumerable.Range(1, Runs), Days, Folder);
        File.WriteAllText(file, JsonSerializer.Serialize(weeks));
        return weeks;
    }

    static List<Battle> OnRoad(List<PlayedWeek> weeks) =>
        [.. from lamp in Plan.Lamps
            let who = weeks.OrderBy(week => week.Seed).SelectMany(week => week.Arrivals.Where(save => save.Lamp == lamp.Lamp)).ToList()
            where who.Count > 0
            select new Battle(lamp.Name, new(otherData.battleStageKey, lamp.Lamp), who, SavesAtLamp, Middle(who))];

    /// <summary>The battles of dungeons, side quests, stories, trial and keeps. Each is tried by the saves whose power is nearest to what it asks for.</summary>
    static IEnumerable<Battle> BesideRoad(List<PlayedWeek> weeks) =>
        from stage in All<znDataInfoStage>()
        where Door(stage) is not null && IsOn(stage)
        let guide = otherDataList.GetContentsOpenInfo(Enum.Parse<znE_CONTENTS_OPEN_TYPE>(Door(stage)!))!.checkValue
        let guests = weeks.ConvertAll(week => week.Arrivals.FindAll(save => save.Guide >= guide)).FindAll(saves => saves.Count > 0)
        where guests.Count > 0
        from sector in stage.sectorList
        let asked = znGameUtil.GetRecommandCombat(sector)
        let who = guests.Select(saves => saves.MinBy(save => Math.Abs(save.Power - asked))!).OrderBy(save => Math.Abs(save.Power - asked)).ToList()
        where asked <= who[0].Power * Later
        select new Battle(stage.GetName(sector.index), new(stage._key, sector.index), who, SavesBesideRoad,
            Middle(sector.index == 1 ? guests.ConvertAll(saves => saves[0]) : [.. who.Take(SavesBesideRoad)]));

    /// <summary>False for the fights of a feast that is over.</summary>
    static bool IsOn(znDataInfoStage stage) => All<znDataInfoSubQuest>().All(quest => quest.stage != stage._key || znGameUtil.IsVailedSubQuestGroup(quest.group));

    /// <summary>The name of the feature that opens a stage beside the road; null for stages that ask for no power.</summary>
    static string? Door(znDataInfoStage stage) => stage switch
    {
        { IsContentsStage: true } => $"Dungeon_{All<znDataInfoContents>().First(row => row.stage == stage._key).type}",
        { IsSubQuestStage: true } => "SubQuest",
        { IsStoryStage: true } => "Story",
        { IsTrialStage: true } => "Trial",
        { IsBastionMasterStage: true } => "BastionMaster",
        _ => null,
    };

    static double Middle(List<Arrival> who) => who.Select(save => save.Power).Order().ElementAt(who.Count / 2);

    /// <param name="battles">What is fought.</param>
    /// <param name="who">Who fights there.</param>
    /// <param name="powers">The power with which they fight, as shares of what is asked for. If there are none, each save looks for its limit.</param>
    static List<Measure> Try(List<Battle> battles, Func<Battle, IEnumerable<Arrival>> who, double[] powers)
    {
        var tasks = (from battle in battles from save in who(battle) group battle.Place by save)
            .Select(saved => new Trials(saved.Key, [.. saved], powers)).Chunk(SavesOfGame).ToList();
        var trials = OtherGames.Ask<Trials[], List<Trial>>(tasks, _ => ["try"], task => JsonSerializer.Serialize(task));
        var fights = trials.SelectMany(all => all).ToLookup(trial => trial.Place, trial => trial.Tries);
        return battles.ConvertAll(battle => new Measure(battle, [.. fights[battle.Place].SelectMany(tries => tries)]));
    }

    /// <summary>The probability of at most this many wins.</summary>
    static double ChanceOfAtMost(int won, int fights, double chance)
    {
        var (sum, exactly) = (0.0, Math.Pow(1 - chance, fights));
        for (var i = 0; i <= won; i++)
        {
            sum += exactly;
            exactly *= chance / (1 - chance) * (fights - i) / (i + 1);
        }
        return sum;
    }

    /// <summary>Lists the lamps that ask for less power than the one before. Only the lamp after a boss may.</summary>
    static IEnumerable<string> Steps(List<Battle> road) =>
        from pair in road.Zip(road.Skip(1))
        where pair.Second.Asked < pair.First.Asked && pair.First.Sector.GetBossKey() < 0
        select string.Create(CultureInfo.InvariantCulture, $"{pair.Second.Name} asks for {pair.Second.Asked:0}, less than the lamp before");
}
