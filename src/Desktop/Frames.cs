using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;

namespace Wardens.Desktop;

/// <summary>Measures how smoothly a screen opens.</summary>
static class Frames
{
    const int Second = 60;

    /// <summary>Opens a screen over the running game and prints how many milliseconds of work its heaviest frame took.</summary>
    /// <param name="touched">What is pressed there, one after the other; a name with a "~" before it is scrolled, one with a "+" held down; "Box/BtnOk" is the button in that box. With a "!" it is a tutorial that begins; "*" lets a message arrive in each frame of a second.</param>
    public static int Run(string screen, string[] touched)
    {
        using var place = Shot.TakePlace(out var data);
        using var app = Setup.NewGame(data);
        if (app is null) return 1;
        // The device goes with the process.
        var offscreen = new Offscreen();
        app.Renderer.Use(offscreen.Device, app.Files.PathOf("cache/textures"));
        using var picture = app.Renderer.Target = new RenderTexture(offscreen.Device, 1280, 720);
        Showcase.Start();
        Showcase.FillWatch(Player);
        for (var frame = 0; frame < Second; frame++) Turn(app, () => { });
        var heaviest = Turn(app, () => Showcase.Show(screen));
        Watch(2);
        foreach (var name in touched)
        {
            if (name[0] == '!')
            {
                znTutorialManager.Instance.RunTutorial(name[1..]);
                Watch(1);
                continue;
            }
            if (name == "*")
            {
                for (var frame = 0; frame < Second; frame++) heaviest = Math.Max(heaviest, Turn(app, Showcase.Chatter));
                continue;
            }
            if (name.TrimStart('~', '+').Split('/').Aggregate<string, Node?>(null, (at, part) => at is null ? app.Scene.Find(part) : at.Find(part))?.Rect is not { } rect)
            {
                Console.Error.WriteLine($"There is no '{name}' to touch");
                return 1;
            }
            app.Input.Move(rect.FromLocal(rect.Local.Center));
            if (name[0] == '~') app.Input.Scroll(-8);
            else app.Input.Press();
            Watch(name[0] == '+' ? 3 : 0.1);
            app.Input.Release();
            Watch(1.5);
        }
        Console.WriteLine(heaviest.ToString("0.0", CultureInfo.InvariantCulture));
        return 0;

        void Watch(double seconds)
        {
            for (var frame = 0; frame < seconds * Second; frame++) heaviest = Math.Max(heaviest, Turn(app, () => { }));
        }
    }

    /// <summary>One frame, in which the player does something. What it leaves of its time belongs to the other threads.</summary>
    static double Turn(App app, Action act)
    {
        var (start, before) = (Stopwatch.GetTimestamp(), Worked);
        app.Frame(1d / Second);
        act();
        var work = Worked - before;
        Thread.Sleep((int)Math.Max(0, 1000d / Second - Stopwatch.GetElapsedTime(start).TotalMilliseconds));
        return work;
    }

    /// <summary>The milliseconds that this thread had a processor, where the system tells; so that other programs do not count.</summary>
    static double Worked => OperatingSystem.IsLinux() && GetTime(ThreadTime, out var time) == 0 ? time.Seconds * 1e3 + time.Nanoseconds / 1e6 : Stopwatch.GetTimestamp() * 1e3 / Stopwatch.Frequency;

    const int ThreadTime = 3;

    [DllImport("libc", EntryPoint = "clock_gettime")]
    static extern int GetTime(int clock, out Span time);

    readonly record struct Span(nint Seconds, nint Nanoseconds);
}
