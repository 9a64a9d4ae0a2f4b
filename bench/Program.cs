/*
 * Runs either a command or a list of measures, depending on the first word given. The words
 * empty-window, evening and week are matched first and return at once; other words must be names
 * from the table of measures. A measure pairs a function with an upper bound and runs only when
 * the loop calls it. Timed wraps that function so that its time is divided by the machine's
 * slowness, and Opens builds on Timed for screens. For measures the exit code is 0 if all chosen
 * bounds hold and 1 if one is passed; unknown words give 2.
 */
using System.Diagnostics;
using System.Globalization;
using System.Text.Json;
using Wardens.Bench;
using Wardens.Engine;
using Wardens.Week;

Log.MinPrintedLevel = LogLevel.Warning;
// StartBench.Run starts this same program with this word and takes the last printed line that
// begins with a digit as the time, so nothing else of that kind may be printed after it.
if (args is ["empty-window"]) return StartBench.EmptyWindow();
if (args is ["evening", var player]) return KillBench.Play(player);
if (args is ["week", "teams"]) { Teams.Print("content", Console.Out); return 0; }
// Five words are the least that match: in "week play NAME 3 7" the numbers stand at places 3 and
// 4. A sixth word is optional and is passed on as null when it is missing.
if (args is ["week", "play", var who, _, _, ..])
{
    Console.WriteLine(JsonSerializer.Serialize(PlayedWeek.Play("content", who, Number(3)!.Value, Number(4)!.Value, args.ElementAtOrDefault(5))));
    return 0;
}
// The input is read to its end before any trial is held, so whoever starts this must close
// standard input.
if (args is ["week", "try"])
{
    Console.WriteLine(JsonSerializer.Serialize(Trials.HoldAll("content", Console.In.ReadToEnd())));
    return 0;
}
if (args is ["week", "power", ..]) return PowerCheck.Print("content", Console.Out, args.ElementAtOrDefault(2)) ? 0 : 1;
// The guard asks for a known player and a count above zero. With "week walls NAME 0" it fails, no
// later pattern takes three words after "week", and the command ends in the usage message with
// exit code 2.
if (args is ["week", "walls", var whom, _] && Habit.All.Any(habit => habit.Name == whom) && Number(3) is > 0 and var days)
{
    Walls.Print("content", Console.Out, whom, days);
    return 0;
}
// One or both numbers may be left out: "week months" plays 8 from seed 1, "week months 4" plays 4
// from seed 1, and "week months 4 7" plays 4 from seed 7.
if (args is ["week", "months", .. var span] && IsSeeds(span)) return Months.Print(Console.Out, Number(2) ?? 8, Number(3) ?? 1) ? 0 : 1;
// A bare "week" also lands here, because IsSeeds accepts an empty list, and then plays 15 from
// seed 1.
if (args is ["week", .. var seeds] && IsSeeds(seeds)) return Report.Print(Console.Out, Number(1) ?? 15, Number(2) ?? 1) ? 0 : 1;
// This takes whatever begins with "week" and was not matched above, so a new week command must be
// placed before it. Without it the words would be looked up as names of measures.
if (args is ["week", ..])
{
    Console.Error.WriteLine($"wardens: '{string.Join(' ', args)}' is not how a command goes; ./wardens alone shows them all, and the players are {string.Join(" and ", Habit.All.Select(habit => habit.Name))}");
    return 2;
}

// Each measure answers a figure that must not pass its bound.
Measure[] measures =
[
    new("sprites", "5,000 sprites of 40 textures, times a bare SpriteBatch", 1.3, () =>
    {
        var offscreen = new Offscreen();
        var (painter, bare) = SpriteBench.Run(offscreen.Device);
        // A ratio of two times taken on the same machine needs no correction for its speed, so
        // this is not wrapped in Timed. With 2.6 ms against 2 ms it gives 1.3, which just holds.
        return painter / bare;
    }),
    new("start", "from the start to the first picture, times an empty window", 2, () =>
    {
        var (game, empty) = StartBench.Run();
        return game / empty;
    }),
    Timed("lobby", "from the start to the lobby of a player who was here before, seconds", 3, StartBench.ToLobby),
    new("memory", "the whole game with title and lobby shown, MB", 400, StartBench.Memory),
    Timed("art", "lobby and a battle drawn for the first time at 1920 × 1080, seconds", 10, () => ArtBench.Run().Seconds),
    new("textures", "what their textures take, MB", 256, () => ArtBench.Run().Megabytes),
    Timed("walkers", "100 animated walkers among obstacles, ms a frame", 4, () => WalkBench.Run().Mean),
    Opens("hero", "the heaviest frame while the captain's screen opens, ms", "UIL_CharacterPanel"),
    Opens("shop", "the same for the shop", "UIL_ShopPanel"),
    Opens("reveal", "the same while a draw is shown", "UIGachaCharacterResultPopup BtnIntroStart"),
    Opens("events", "the heaviest frame while the feasts and the season's pass are looked through, ms",
        "UIEvent 0 1 2 BtnClick BtnGet 3 BtnStart 4", "UIBattlePassPopup ~ContentReward BtnDaily BtnAchieve BtnReward"),
    Opens("road", "the heaviest frame while map, stage popup and deck open, for whoever has the whole watch, ms", "UI_WorldMap", "UIStagePopup", "UIL_BattleDeckPanel"),
    Opens("company", "the same for the board, its staffing, the lists and both contests",
        "UIRequestBoardPanel BtnRequestStaffing", "UIUserRanking Main_Power", "UIL_RankingInfoPanel BtnRanking BtnReward", "UIRankingBastionMasterPanel"),
    Opens("wardens", "the same for the wardens' list and one of them: drilled as fast as it goes, through all pages, and on to the next",
        "UIL_WardenListPanel UILeaderGridItem +BtnLevelup BtnSkill BtnRune BtnGradeUpTap BtnSpecialWeapon BtnPotential BtnCostume BtnNext"),
    Opens("people", "the same for the book of returned things with all finds unpaid, a warden's page, the profile, and a chat in which sixty messages arrive",
        "UIL_CollectPanel BtnSpecialWeapon BtnSkill BtnLeader BtnItem BtnAll", "UILeaderIllustratedGuidePanel BtnRight", "UIProfilePopup", "UIChatMain *"),
    Opens("runes", "the same for the rune table: 180 runes, 100 more drawn, all combined that make a set, and the rest ground",
        "UIL_WardenRuneLab BtnSummon BtnSummon_Max UIPopupReward/Skip UIPopupReward/BtnGet tgSort BtnCombine BtnCombineAuto UIMessageBox/BTN_OK UIPopupReward/Skip UIPopupReward/BtnGet"
        + " BtnDismentle TG_1 TG_2 TG_3 RuneDismentleView/BtnDismentle"),
    Opens("lesson", "the same while a tutorial leads to the toll chest and lifts its list above the cover", "LobbyScene !Tutorial_TimeReward BtnOffline"),
    new("data-load", "game data of 50,000 rows, times the bare JSON parse", 5, () => GameDataBench.Run().TimesParse),
    new("data-memory", "what is kept of it, times the document", 3, () => GameDataBench.Run().TimesDocument),
    new("documents", "a player's 26 documents into records, times the bare JSON parse", 3, () => DocumentBench.Read()),
    Timed("saving", "an action that pays, counts for quests and is saved, microseconds", 50, () => DocumentBench.Save()),
    new("kills", "what a player had seen and 30 kills of the game have undone or doubled", 0, KillBench.Run),
    Timed("ui", "400 controls and 8 figures without input, ms a frame", 1, () => UiBench.Run().Milliseconds),
    new("ui-garbage", "what such a frame allocates, bytes", 0, () => UiBench.Run().Bytes),
    new("lobby-garbage", "what 99 of 100 frames of the quiet lobby allocate, bytes", 0, () => LobbyBench.Quiet()),
    new("camp-garbage", "what 98 of 100 frames of it allocate while foes are about, in which nobody speaks, appears, strikes or falls, bytes", 0, () => LobbyBench.Waves()),
    Timed("stats", "all stats of a warden with full equipment, microseconds", 10, () => CharacterBench.Stats().Microseconds),
    new("stats-garbage", "what that allocates, bytes", 0, () => CharacterBench.Stats().Bytes),
    Timed("hit", "a hit with ten buffs on each side, microseconds", 1, () => CharacterBench.Hit().Microseconds),
    new("hit-garbage", "what that allocates, bytes", 0, () => CharacterBench.Hit().Bytes),
    Timed("battle", "one core's ms for a second of an unseen battle, five against eight", 1000 / 300d, () => 1000 / BattleBench.Headless()),
    new("battle-garbage", "what 98 of 100 frames of a shown battle allocate in which nobody strikes or casts, bytes", 0,
        () => BattleBench.Garbage().Quiet is var frames ? frames[frames.Length * 98 / 100] : 0),
    new("battle-second", "what a second of such a battle allocates but for the frames in which somebody falls, KB", 10, () => BattleBench.Garbage().Second / 1024),
    Timed("crowd", "a drawn frame of five against twenty-five, in the heaviest second, ms of all threads together", 100, () => BattleBench.Drawn(201, 9, 20)),
    Timed("long-night", "the same for sixty", 200, () => BattleBench.Drawn(207, 9, 50)),
    new("faces", "how many of our five faces are covered by more than half, in the worst of thirteen battles, percent", 8, () => FaceBench.Run().Worst),
    new("faces-all", "the same over all of them, percent", 3, () => FaceBench.Run().All),
    Timed("set-out", "from setting out to the first battle after a start until it begins, seconds", 3, StartBench.SetOut),
    Timed("first-fight", "the heaviest frame of that battle and of its result, won or lost, with the first cast of each skill, ms", 33, StartBench.Fight),
    Timed("seven-days", "a week of the player who plays more, unseen, seconds", 60, WeekBench.Run),
    new("texts", "looking a game text or a row up, bytes allocated", 0, () => TextBench.Run().Bytes),
    Timed("item-equip", "a change of weapons with all that it saves, microseconds", 50, RequestBench.Equip),
    Timed("ring", "a hundred rings of the bell with all that they save, ms", 16, RequestBench.Ring),
    Timed("red-dots", "looking behind all buttons of the lobby, for a player who has everything, ms", 4, RequestBench.RedDots),
    Timed("login", "from the documents of a grown player to the lobby, ms", 100, RequestBench.Login),
];

// All names are checked before the first measure runs, so that a mistyped one does not show up
// only after minutes of work. Without arguments there is nothing to find and the pattern does not
// match.
if (args.FirstOrDefault(name => !measures.Any(measure => measure.Name == name)) is { } unknown)
{
    Console.Error.WriteLine($"there is no measure '{unknown}': {string.Join(", ", measures.Select(measure => measure.Name))}");
    return 2;
}
// The chosen measures run in the order of the table, not of the arguments, and a name given twice
// runs once.
var chosen = args.Length > 0 ? measures.Where(measure => args.Contains(measure.Name)).ToArray() : measures;
var (allHold, begin) = (true, Stopwatch.GetTimestamp());
// Reading Pace here does the fixed work for the first time, before any measure has run, and the
// result is kept for all later divisions. If it takes 21 ms instead of 14, the slowness is 1.5 and
// a measured 30 seconds count as 20; at 7 ms the slowness stays 1.
Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"The fixed work takes {Pace.Milliseconds:0.0} ms here, {Pace.Usual} where the bounds were set: times are divided by {Pace.Slowness:0.00}"));
foreach (var measure in chosen)
{
    // For timed measures the division by the slowness has already happened inside Run. An
    // exception is not caught here, so it ends the program and the remaining measures do not run.
    var figure = measure.Run();
    // The bound itself is still allowed, which is what lets a bound of 0 bytes or 0 percent be met
    // at all.
    var holds = figure <= measure.Bound;
    // A failure is only remembered, so the remaining measures are still run and reported.
    allHold &= holds;
    // The name column is 14 wide, the length of "battle-garbage", the longest name; a longer one
    // would push its row out of line. "ok" is padded to the length of "short" for the same reason.
    Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
        $"{measure.Name,-14} {figure,10:0.###}  at most {measure.Bound,-8:0.###} {(holds ? "ok   " : "short")}  {measure.What}"));
}
Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{Stopwatch.GetElapsedTime(begin).TotalSeconds:0} seconds"));
return allHold ? 0 : 1;

// How often to play, and from which seed on.
static bool IsSeeds(string[] words) => words.Length < 3 && words.All(word => int.TryParse(word, CultureInfo.InvariantCulture, out var number) && number > 0);

// Places count from the first argument, so "week" itself is place 0. A missing word and one that
// is no whole number both give null, which lets callers fall back to a default with ??.
int? Number(int place) => int.TryParse(args.ElementAtOrDefault(place), CultureInfo.InvariantCulture, out var number) ? number : null;

// A slower machine is given more time.
static Measure Timed(string name, string what, double bound, Func<double> run) => new(name, what, bound, () => run() / Pace.Slowness);

// Screens that open and are used; see the command "frames" for what is pressed there.
static Measure Opens(string name, string what, params string[] screens) => Timed(name, what, 33, () => StartBench.Open(33 * Pace.Slowness, screens));

/// <summary>Something that must be fast or small, and how much it may take.</summary>
record Measure(string Name, string What, double Bound, Func<double> Run);
