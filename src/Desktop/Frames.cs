using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;

namespace Wardens.Desktop;

/// <summary>Measures how smoothly the game runs.</summary>
static class Frames
{
    const int Second = 60;

    static Offscreen _offscreen = null!;

    /// <summary>How long the last frame took. The next one moves the game on by that much, as in a window.</summary>
    static TimeSpan _passed = TimeSpan.FromSeconds(1d / Second);

    /// <summary>Opens screens, each from a lobby that was just entered, and prints for each how many milliseconds of work its heaviest frame took.</summary>
    /// <param name="words">A screen and what is pressed there, one after the other, then a "," and the next. A name with a "~" before it is scrolled, one with a
    /// "+" held down; "Box/BtnOk" is the button in that box. With a "!" it is a tutorial that begins; "*" lets a message arrive in each frame of a second.</param>
    public static int Run(string[] words) => Measure(app =>
    {
        Showcase.FillWatch();
        var found = new List<string>();
        foreach (var screen in string.Join(' ', words).Split(" , "))
        {
            EnterLobby(app);
            if (Look(app, screen.Split(' ')) is not { } work) return null;
            found.Add(work.ToString("0.0", CultureInfo.InvariantCulture));
        }
        return $"{string.Join(' ', found)}";
    });

    /// <summary>The heaviest frame while a screen opens and is used; none when something there cannot be touched.</summary>
    static double? Look(App app, string[] words)
    {
        var heaviest = Math.Max(MeasureFrame(app, () => Showcase.Show(words[0])), HeaviestFrame(app, 1.2));
        foreach (var name in words.Skip(1))
        {
            if (MeasurePress(app, name) is not { } work) return null;
            heaviest = Math.Max(heaviest, work);
        }
        // The last touch may take effect only after a moment.
        return words.Length > 1 ? Math.Max(heaviest, HeaviestFrame(app, 0.6)) : heaviest;
    }

    static void EnterLobby(App app)
    {
        Showcase.EnterLobby();
        HeaviestFrame(app, 0.7);
    }

    /// <summary>
    /// Wins the first battle after the start and loses the next. Prints the milliseconds until the first begins, and the milliseconds of work of the heaviest frame:
    /// in that battle, in its result, and in the result of the defeat.
    /// </summary>
    public static int Fight(int lamp) => Measure(app =>
    {
        EnterLobby(app);
        if (!Showcase.PrepareBattle(znDataInfoManager.otherData.battleStageKey, lamp, 0)) return null;
        var loaded = StartBattle(app);
        var fight = 0d;
        while (Player.battleInfo.reason == znBattleEndReason.None) fight = Math.Max(fight, MeasureFrame(app));
        var won = Result<znUIBattleReward>(app);
        Showcase.SetNextLamp(lamp);
        StartBattle(app);
        znBattleScene.battle!.BattleEnd(znBattleEndReason.AllDead);
        return $"{loaded:0} fight {fight:0.0} won {won:0.0} lost {Result<znUIBattleDefeat>(app):0.0}";
    });

    /// <summary>The milliseconds until a battle begins.</summary>
    static double StartBattle(App app)
    {
        var start = Stopwatch.GetTimestamp();
        MeasureFrame(app, znBattleStartPacket.Request);
        while (znBattleScene.battle is not { state: znBattleState.Play }) MeasureFrame(app);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>The heaviest frame from the last blow until both pages of the result have been looked at.</summary>
    static double Result<T>(App app) where T : znUIPopup
    {
        var heaviest = 0d;
        while (!Ui.CurPopup<T>()) heaviest = Math.Max(heaviest, MeasureFrame(app));
        heaviest = Math.Max(heaviest, HeaviestFrame(app, 1));
        heaviest = Math.Max(heaviest, MeasureFrame(app, () => Ui.CurPopup<T>()!.Event_Click("Step1")));
        return Math.Max(heaviest, HeaviestFrame(app, 2));
    }

    /// <summary>Begins a game that is about to enter the lobby, takes a measurement and prints it. If <paramref name="measure"/> returns null, it has failed.</summary>
    static int Measure(Func<App, FormattableString?> measure)
    {
        using var place = Shot.ClaimFolder(out var data);
        using var app = Setup.NewGame(data);
        if (app is null) return 1;
        // The way to the lobby is not drawn, which would take four times as long.
        Showcase.Start();
        // Not disposed: the device ends with the process.
        _offscreen = new Offscreen();
        app.Renderer.Use(_offscreen.Device, app.Files.PathOf("cache/textures"));
        using var picture = app.Renderer.Target = new RenderTexture(_offscreen.Device, 1280, 720);
        if (measure(app) is not { } result) return 1;
        Console.WriteLine(result.ToString(CultureInfo.InvariantCulture));
        return 0;
    }

    /// <summary>The heaviest frame while waiting for something to touch, and after the touch. Null, with an error message, if nothing of that name appears.</summary>
    static double? MeasurePress(App app, string name)
    {
        if (name == "*") return HeaviestFrame(app, 1, Showcase.Chatter);
        if (name[0] == '!')
        {
            znTutorialManager.Instance.RunTutorial(name[1..]);
            return HeaviestFrame(app, 1);
        }
        var (wanted, waited) = (name.TrimStart('~', '+'), 0d);
        for (var end = app.Clock.RealNow + 5; Shot.FindShown(app, wanted) is null && app.Clock.RealNow < end;) waited = Math.Max(waited, MeasureFrame(app));
        if (Shot.FindShown(app, wanted)?.Rect is not { } rect)
        {
            Console.Error.WriteLine($"There is no '{name}' to touch");
            return null;
        }
        app.Input.Move(rect.FromLocal(rect.Local.Center));
        if (name[0] == '~') app.Input.Scroll(-8);
        else app.Input.Press();
        var held = HeaviestFrame(app, name[0] == '+' ? 3 : 0.1);
        app.Input.Release();
        return Math.Max(Math.Max(waited, held), HeaviestFrame(app, 0.6));
    }

    /// <summary>The heaviest frame of some seconds.</summary>
    static double HeaviestFrame(App app, double seconds, Action? act = null)
    {
        var heaviest = 0d;
        for (var end = app.Clock.RealNow + seconds; app.Clock.RealNow < end;) heaviest = Math.Max(heaviest, MeasureFrame(app, act));
        return heaviest;
    }

    /// <summary>Runs and draws one frame, in which the player may act, and returns its milliseconds of work. The rest of its time is left to the other threads.</summary>
    static double MeasureFrame(App app, Action? act = null)
    {
        var (start, before) = (Stopwatch.GetTimestamp(), Worked);
        app.Advance(_passed.TotalSeconds);
        act?.Invoke();
        var work = Worked - before;
        _offscreen.Present();
        Thread.Sleep((int)Math.Max(0, 1000d / Second - Stopwatch.GetElapsedTime(start).TotalMilliseconds));
        _passed = Stopwatch.GetElapsedTime(start);
        return work;
    }

    /// <summary>Milliseconds of processor time of this thread, so that other programs do not count. Where the system does not tell it, the time that has passed.</summary>
    static double Worked => OperatingSystem.IsLinux() && GetTime(ThreadTime, out var time) == 0 ? time.Seconds * 1e3 + time.Nanoseconds / 1e6
        : Stopwatch.GetTimestamp() * 1e3 / Stopwatch.Frequency;

    const int ThreadTime = 3;

    [DllImport("libc", EntryPoint = "clock_gettime")]
    static extern int GetTime(int clock, out Span time);

    readonly record struct Span(nint Seconds, nint Nanoseconds);
}
