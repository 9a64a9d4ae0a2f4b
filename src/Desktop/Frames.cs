using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;

namespace Wardens.Desktop;

/// <summary>Measures how smoothly the game runs.</summary>
static class Frames
{
    const int Second = 60;

    static Offscreen _offscreen = null!;

    /// <summary>Opens a screen over the running game and prints how many milliseconds of work its heaviest frame took.</summary>
    /// <param name="touched">What is pressed there, one after the other; a name with a "~" before it is scrolled, one with a "+" held down; "Box/BtnOk" is the
    /// button in that box. With a "!" it is a tutorial that begins; "*" lets a message arrive in each frame of a second.</param>
    public static int Run(string screen, string[] touched) => Measure(app =>
    {
        Showcase.FillWatch(Player);
        Watch(app, 1);
        var heaviest = Math.Max(Turn(app, () => Showcase.Show(screen)), Watch(app, 2));
        foreach (var name in touched)
        {
            if (Touch(app, name) is not { } work) return null;
            heaviest = Math.Max(heaviest, work);
        }
        return $"{heaviest:0.0}";
    });

    /// <summary>Sets out to the first battle after the start, and prints how many milliseconds pass until it begins, and how many of work its heaviest frame takes.</summary>
    public static int Fight(int lamp) => Measure(app =>
    {
        Watch(app, 1);
        if (!Showcase.Ready(znDataInfoManager.otherData.battleStageKey, lamp, 0)) return null;
        var start = Stopwatch.GetTimestamp();
        Turn(app, znBattleStartPacket.Request);
        while (znBattleScene.battle is not { state: znBattleState.Play }) Turn(app);
        var (loaded, heaviest) = (Stopwatch.GetElapsedTime(start), 0d);
        while (Player.battleInfo.reason == znBattleEndReason.None) heaviest = Math.Max(heaviest, Turn(app));
        return $"{loaded.TotalMilliseconds:0} fight {heaviest:0.0}";
    });

    /// <summary>Lets a player stand in the lobby, and prints what comes of the measure; none means that it could not be taken.</summary>
    static int Measure(Func<App, FormattableString?> measure)
    {
        using var place = Shot.TakePlace(out var data);
        using var app = Setup.NewGame(data);
        if (app is null) return 1;
        // The device goes with the process.
        _offscreen = new Offscreen();
        app.Renderer.Use(_offscreen.Device, app.Files.PathOf("cache/textures"));
        using var picture = app.Renderer.Target = new RenderTexture(_offscreen.Device, 1280, 720);
        Showcase.Start();
        if (measure(app) is not { } result) return 1;
        Console.WriteLine(result.ToString(CultureInfo.InvariantCulture));
        return 0;
    }

    /// <summary>The heaviest frame of what follows a touch; none, with a line in the log, when there is nothing of that name.</summary>
    static double? Touch(App app, string name)
    {
        if (name == "*") return Watch(app, 1, Showcase.Chatter);
        if (name[0] == '!')
        {
            znTutorialManager.Instance.RunTutorial(name[1..]);
            return Watch(app, 1);
        }
        if (Shot.Seen(app, name.TrimStart('~', '+'))?.Rect is not { } rect)
        {
            Console.Error.WriteLine($"There is no '{name}' to touch");
            return null;
        }
        app.Input.Move(rect.FromLocal(rect.Local.Center));
        if (name[0] == '~') app.Input.Scroll(-8);
        else app.Input.Press();
        var held = Watch(app, name[0] == '+' ? 3 : 0.1);
        app.Input.Release();
        return Math.Max(held, Watch(app, 1.5));
    }

    /// <summary>The heaviest frame of some seconds.</summary>
    static double Watch(App app, double seconds, Action? act = null)
    {
        var heaviest = 0d;
        for (var frame = 0; frame < seconds * Second; frame++) heaviest = Math.Max(heaviest, Turn(app, act));
        return heaviest;
    }

    /// <summary>One frame, in which the player does something. What it leaves of its time belongs to the other threads.</summary>
    static double Turn(App app, Action? act = null)
    {
        var (start, before) = (Stopwatch.GetTimestamp(), Worked);
        app.Frame(1d / Second);
        act?.Invoke();
        var work = Worked - before;
        _offscreen.Present();
        Thread.Sleep((int)Math.Max(0, 1000d / Second - Stopwatch.GetElapsedTime(start).TotalMilliseconds));
        return work;
    }

    /// <summary>The milliseconds that this thread had a processor, where the system tells; so that other programs do not count.</summary>
    static double Worked => OperatingSystem.IsLinux() && GetTime(ThreadTime, out var time) == 0 ? time.Seconds * 1e3 + time.Nanoseconds / 1e6
        : Stopwatch.GetTimestamp() * 1e3 / Stopwatch.Frequency;

    const int ThreadTime = 3;

    [DllImport("libc", EntryPoint = "clock_gettime")]
    static extern int GetTime(int clock, out Span time);

    readonly record struct Span(nint Seconds, nint Nanoseconds);
}
