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
        Assert.True(screen.Start(_folder, "shot", "Controls", file).WaitForExit(VirtualScreen.Patience));
        using var bitmap = SKBitmap.Decode(file);
        var drawn = bitmap.Pixels.SelectMany(pixel => new[] { pixel.Red, pixel.Green, pixel.Blue }).ToArray();

        screen.Start(_folder, "gallery", "Controls");
        var share = 1d;
        for (var since = Stopwatch.StartNew(); share > 0.01 && since.Elapsed < VirtualScreen.Patience; Thread.Sleep(100)) share = Different(drawn, screen.Read());
        Assert.InRange(share, 0, 0.01);
    }

    /// <summary>A desktop that shuts down asks once: all must be written and the player's file closed.</summary>
    [Fact]
    public void Told_to_end_it_saves_and_leaves()
    {
        using var screen = new VirtualScreen();
        var game = screen.Start(_folder, "play");
        var open = Path.Combine(_folder, "Wardens", "game.db-wal");
        for (var since = Stopwatch.StartNew(); !File.Exists(open) && since.Elapsed < VirtualScreen.Patience; Thread.Sleep(100)) { }
        Assert.True(File.Exists(open));
        using (Process.Start("kill", ["-TERM", $"{game.Id}"])) { }
        Assert.True(game.WaitForExit(VirtualScreen.Patience));
        Assert.Equal((0, false), (game.ExitCode, File.Exists(open)));
    }

    /// <summary>Where nothing can be written there is no game, but a window that says so and tries again.</summary>
    [Fact]
    public void A_folder_that_takes_nothing_is_told_in_the_window()
    {
        const int lantern = 0xFFB454, resting = 0x8FA0D8;
        using var screen = new VirtualScreen();
        var barrier = Path.Combine(_folder, "barrier");
        File.WriteAllText(barrier, "");
        screen.Start(barrier, "play");
        screen.Press(700, 422, lantern);
        screen.Wait(700, 422, lantern);
        screen.Save("refused");
        File.Delete(barrier);
        screen.Press(700, 422, lantern);
        screen.Wait(877, 298, resting);
    }

    /// <summary>A double click on the icon: the second game says so and ends, the first goes on. Who has ended leaves the save to the next, whatever ended him.</summary>
    [Fact]
    public void A_player_has_one_game_at_a_time()
    {
        const int lantern = 0xFFB454, resting = 0x8FA0D8;
        using var screen = new VirtualScreen();
        var first = screen.Start(_folder, "play");
        screen.Wait(877, 298, resting);
        var second = screen.Start(_folder, "play");
        screen.Wait(640, 422, lantern);
        screen.Save("running");
        screen.Press(640, 422, lantern);
        Assert.True(second.WaitForExit(VirtualScreen.Patience));
        screen.Wait(877, 298, resting);

        first.Kill();
        first.WaitForExit();
        screen.Start(_folder, "play");
        screen.Wait(877, 298, resting);
    }

    [Fact]
    public void On_a_small_display_the_window_shows_all_of_the_game()
    {
        using var screen = new VirtualScreen(320, 200);
        screen.Start(_folder, "play");
        screen.Wait(170, 128, 0xFFB454);
    }

    /// <summary>A first evening by hand: the terms, the gate, a name, a reward, all the gold for a stronger captain, and good night. The next one finds it all.</summary>
    [Fact]
    public void Two_evenings_with_a_real_mouse()
    {
        const int lantern = 0xFFB454, slate = 0x46528F, resting = 0x8FA0D8, well = 0x141831;
        const int escape = 0xFF1B;
        using var screen = new VirtualScreen();
        var game = screen.Start(_folder, "play");
        screen.Press(877, 298, resting);
        screen.Press(877, 358, resting);
        screen.Save("terms");
        screen.Press(690, 472, lantern);
        screen.Wait(260, 622, slate);
        screen.Save("title");
        screen.Press(260, 622, slate);
        // The first night stands before the lobby; who knows the way need not fight it.
        screen.Wait(1112, 112, slate);
        screen.Save("night");
        screen.Press(1112, 112, slate);
        // On a busy machine the dark behind the box comes first, and has the colour of the field.
        screen.Wait(450, 456, lantern);
        screen.Press(780, 346, well);
        screen.Type("wick");
        screen.Press(450, 456, lantern);

        TakeReward();
        screen.Press(450, 418, slate);
        RingTheBell(screen);
        TakeReward();
        FormTheLine(screen);

        screen.Press(1242, 30, slate);
        screen.Wait(800, 600, 0x1B2043);
        screen.Save("menu");
        screen.Strike(escape);
        screen.Press(465, 650, 0x363F74);
        // The lobby has a button of the same colour in the same place.
        screen.Wait(900, 275, 0x5BBF7A);
        screen.Press(1000, 640, lantern);
        // The gain in power shows a moment later.
        Thread.Sleep(700);
        screen.Save("captain");
        // The gold of the first evening is enough for one level.
        screen.Wait(750, 655, 0x2D3459);
        screen.Strike(escape);
        screen.Wait(1010, 640, lantern);
        var left = Settled(screen);
        screen.Save("lobby");
        screen.Strike(escape);
        screen.Press(660, 410, lantern);
        Assert.True(game.WaitForExit(VirtualScreen.Patience));
        Assert.Equal(0, game.ExitCode);

        screen.Start(_folder, "play");
        screen.Press(530, 546, lantern);
        screen.Wait(1010, 640, lantern);
        var share = 1d;
        for (var since = Stopwatch.StartNew(); share > 0.01 && since.Elapsed < VirtualScreen.Patience; Thread.Sleep(100)) share = Different(left, Told(screen));
        screen.Save("next");
        Assert.InRange(share, 0, 0.01);

        void TakeReward()
        {
            screen.Follow(154, 194, 235);
            screen.Press(560, 451, lantern);
        }
    }

    /// <summary>The first lesson: ten tokens, ten rings, and who has heard them.</summary>
    static void RingTheBell(VirtualScreen screen)
    {
        const int slate = 0x46528F, portrait = 0x5F6CAB;
        screen.Follow(777, 640, 583);
        screen.Press(110, 533, portrait);
        screen.Save("bell");
        screen.Press(110, 533, portrait);
        screen.Follow(1115, 655, 588);
        screen.Follow(762, 460, 404);
        screen.Press(1120, 655, slate);
        // All of them at once: this button is the wider one.
        screen.Press(1070, 655, slate);
        // Nothing is left for another ring.
        screen.Wait(1000, 655, 0x2D3459);
        screen.Save("drawn");
        screen.Press(640, 440, 0x2C3776);
        screen.Follow(48, 35, 85);
    }

    /// <summary>The second one: somebody joins the line, and moves to where the arrow shows.</summary>
    static void FormTheLine(VirtualScreen screen)
    {
        const int slate = 0x46528F, portrait = 0x5F6CAB;
        screen.Press(110, 533, portrait);
        screen.Follow(643, 640, 583);
        screen.Follow(1112, 284, 239);
        // Whom the bell has called is chance, and so is where he stands in the list.
        screen.FollowAlong(40, 940, 610, 520);
        screen.Follow(1111, 532, 484);
        screen.Wait(746, 225, 0xFFD592);
        screen.Save("line");
        screen.Drag(940, 340, 746, 360);
        screen.Press(110, 533, portrait);
        // Then she stands in front herself.
        screen.FollowAlong(40, 940, 610, 520);
        screen.Follow(1111, 532, 484);
        // The way home can be seen while she still speaks, but not be pressed.
        screen.Wait(1050, 580, 0x121630);
        screen.Press(1214, 20, slate);
        screen.Wait(1010, 640, 0xFFB454);
    }

    /// <summary>The part of the lobby that tells the player's name, level and quest.</summary>
    static byte[] Told(VirtualScreen screen)
    {
        var colors = screen.Read();
        return [.. Enumerable.Range(30, 180).SelectMany(row => colors.Skip((row * screen.Width + 100) * 3).Take(210 * 3))];
    }

    /// <summary>The same once nothing there has moved for a second.</summary>
    static byte[] Settled(VirtualScreen screen)
    {
        byte[] told, before = [];
        for (var since = Stopwatch.StartNew(); ; before = told)
        {
            Thread.Sleep(1000);
            told = Told(screen);
            if (before.Length > 0 && Different(before, told) < 0.001 || since.Elapsed > VirtualScreen.Patience) return told;
        }
    }

    static double Different(byte[] one, byte[] other) => one.Zip(other).Count(pair => Math.Abs(pair.First - pair.Second) > 12) / (double)one.Length;
}
