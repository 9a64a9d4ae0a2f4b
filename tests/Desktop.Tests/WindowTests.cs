using System.Diagnostics;
using SkiaSharp;

namespace Wardens.Desktop.Tests;

public sealed class WindowTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("wardens-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>The same sheet once as a picture that the game draws for itself, and once in its real window.</summary>
    [Fact]
    public void The_window_shows_what_was_drawn()
    {
        using var screen = new VirtualScreen();
        var file = Path.Combine(_folder, "drawn.png");
        Assert.True(screen.Start(_folder, "shot", "Controls", file).WaitForExit(TimeSpan.FromMinutes(1)));
        using var bitmap = SKBitmap.Decode(file);
        var drawn = bitmap.Pixels.SelectMany(pixel => new[] { pixel.Red, pixel.Green, pixel.Blue }).ToArray();

        screen.Start(_folder, "gallery", "Controls");
        var share = 1d;
        for (var since = Stopwatch.StartNew(); share > 0.01 && since.Elapsed.TotalSeconds < 60; Thread.Sleep(100)) share = Different(drawn, screen.Read());
        Assert.InRange(share, 0, 0.01);
    }

    /// <summary>A desktop that shuts down asks once: all must be written and the player's file closed.</summary>
    [Fact]
    public void Told_to_end_it_saves_and_leaves()
    {
        using var screen = new VirtualScreen();
        var game = screen.Start(_folder, "play");
        var open = Path.Combine(_folder, "Wardens", "game.db-wal");
        for (var since = Stopwatch.StartNew(); !File.Exists(open) && since.Elapsed.TotalSeconds < 60; Thread.Sleep(100)) { }
        Assert.True(File.Exists(open));
        using (Process.Start("kill", ["-TERM", $"{game.Id}"])) { }
        Assert.True(game.WaitForExit(TimeSpan.FromSeconds(30)));
        Assert.Equal((0, false), (game.ExitCode, File.Exists(open)));
    }

    /// <summary>A first evening by hand: the terms, the gate, a name, the camp, and all the gold for a stronger captain.</summary>
    [Fact]
    public void A_first_evening_with_a_real_mouse()
    {
        const int lantern = 0xFFB454, slate = 0x46528F, resting = 0x8FA0D8, well = 0x141831;
        using var screen = new VirtualScreen();
        screen.Start(_folder, "play");
        screen.Press(877, 298, resting);
        screen.Press(877, 358, resting);
        screen.Press(690, 472, lantern);
        screen.Press(260, 622, slate);
        screen.Press(780, 346, well);
        screen.Type("wick");
        screen.Press(450, 456, lantern);
        screen.Wait(1010, 640, lantern);
        screen.Save("lobby");
        screen.Press(465, 650, 0x363F74);
        screen.Wait(690, 570, 0x1B2043);
        for (var level = 1; level < 5; level++) screen.Press(1000, 640, lantern);
        screen.Save("captain");
        screen.Wait(1000, 640, 0x2D3459);
    }

    static double Different(byte[] one, byte[] other) => one.Zip(other).Count(pair => Math.Abs(pair.First - pair.Second) > 12) / (double)one.Length;
}
