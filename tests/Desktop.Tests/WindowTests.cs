using System.Diagnostics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Wardens.Desktop.Tests;

public sealed class WindowTests(Layouts layouts) : IClassFixture<Layouts>, IDisposable
{
    /// <summary>A button that leads on, one beside it, and one that cannot be pressed; a switch that is off; the ground of a box, of a tile in the lobby, and behind what
    /// was drawn.</summary>
    const string Lantern = "lantern", Raised = "raised", Off = "#2D3459", Resting = "mist", Panel = "panel", Tile = "#363F74", Wall = "#2C3776";

    readonly string _folder = Directory.CreateTempSubdirectory("wardens-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>The same sheet once as a picture that the game draws for itself, and once in its real window.</summary>
    [Fact]
    public void The_window_shows_the_same_picture_as_a_shot()
    {
        using var screen = new VirtualScreen(layouts);
        var file = Path.Combine(_folder, "drawn.png");
        Assert.True(screen.Start(_folder, "shot", "Controls", file).WaitForExit(VirtualScreen.Patience));
        using var bitmap = SKBitmap.Decode(file);
        var drawn = bitmap.Pixels.SelectMany(pixel => new[] { pixel.Red, pixel.Green, pixel.Blue }).ToArray();

        screen.Start(_folder, "gallery", "Controls");
        var share = 1d;
        for (var since = Stopwatch.StartNew(); share > 0.01 && since.Elapsed < VirtualScreen.Patience; Thread.Sleep(100)) share = Different(drawn, screen.Read());
        Assert.InRange(share, 0, 0.01);
    }

    /// <summary>A desktop that shuts down may ask more than once: all must be written and the player's file closed.</summary>
    [Fact]
    public void The_game_saves_and_exits_on_a_termination_signal()
    {
        using var screen = new VirtualScreen(layouts);
        var game = screen.Start(_folder, "play");
        var open = Path.Combine(_folder, "Wardens", "game.db-wal");
        for (var since = Stopwatch.StartNew(); !File.Exists(open) && since.Elapsed < VirtualScreen.Patience; Thread.Sleep(100)) { }
        Assert.True(File.Exists(open));
        VirtualScreen.AskToEnd(game);
        // Sent at once, the second signal would be merged with the first.
        Thread.Sleep(20);
        VirtualScreen.AskToEnd(game);
        Assert.True(game.WaitForExit(VirtualScreen.Patience));
        Assert.Equal((0, false), (game.ExitCode, File.Exists(open)));
    }

    /// <summary>The window library would otherwise go on invisibly, and keep the player's save locked.</summary>
    [Fact]
    public void Without_a_desktop_the_game_says_so_and_exits()
    {
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "wardens.dll"), "play"]) { RedirectStandardError = true };
        start.Environment["XDG_DATA_HOME"] = _folder;
        start.Environment["SDL_VIDEODRIVER"] = "x11,offscreen";
        start.Environment["DISPLAY"] = "";
        using var game = Process.Start(start)!;
        var isOver = game.WaitForExit(VirtualScreen.Patience);
        if (!isOver) game.Kill();
        Assert.True(isOver);
        var said = game.StandardError.ReadToEnd();
        Assert.Contains("no desktop answers", said);
        // There may well be a desktop, but not of the kind that this variable names.
        Assert.Contains("SDL_VIDEODRIVER=x11,offscreen", said);
    }

    /// <summary>Where nothing can be written there is no game, but a window that says so and tries again.</summary>
    [Fact]
    public void An_unwritable_save_folder_is_reported_in_the_window()
    {
        using var screen = new VirtualScreen(layouts);
        var barrier = Path.Combine(_folder, "barrier");
        File.WriteAllText(barrier, "");
        var game = screen.Start(barrier, "play");
        screen.Press("UIMessageBox/BTN_OK", Lantern);
        screen.Wait("UIMessageBox/BTN_OK", Lantern);
        screen.Save("refused");
        File.Delete(barrier);
        // The player's old settings lie there, as on a disk that is found only now.
        var files = new Files(Path.Combine(barrier, "Wardens"));
        files.WriteText("preferences.json", """{"set":"long ago"}""");
        screen.Press("UIMessageBox/BTN_OK", Lantern);
        screen.Wait("UIPolicy/tg_Policy", Resting);
        Assert.False(files.Claim());
        VirtualScreen.AskToEnd(game);
        Assert.True(game.WaitForExit(VirtualScreen.Patience));
        Assert.Equal("long ago", new Preferences(files).Get("set"));
    }

    /// <summary>After a double click on the icon the first game goes on. Once it has ended, even by a kill, the next one can start.</summary>
    [Fact]
    public void A_second_game_on_the_same_folder_says_so_and_exits()
    {
        using var screen = new VirtualScreen(layouts);
        var first = screen.Start(_folder, "play");
        screen.Wait("UIPolicy/tg_Policy", Resting);
        var second = screen.Start(_folder, "play");
        // Where there is one answer only, its button takes the place of both.
        screen.Wait("UIMessageBox/BTN_Cancel", Lantern);
        screen.Save("running");
        screen.Press("UIMessageBox/BTN_Cancel", Lantern);
        Assert.True(second.WaitForExit(VirtualScreen.Patience));
        screen.Wait("UIPolicy/tg_Policy", Resting);

        first.Kill();
        first.WaitForExit();
        screen.Start(_folder, "play");
        screen.Wait("UIPolicy/tg_Policy", Resting);
    }

    [Fact]
    public void The_whole_game_is_visible_on_a_small_display()
    {
        using var screen = new VirtualScreen(layouts, 320, 200);
        screen.Start(_folder, "play");
        screen.Wait("UIPolicy/BtnStart", Lantern);
    }

    /// <summary>A first evening by hand: the terms, the gate, a name, a reward, all the gold for a stronger captain, and good night. The next one finds it all.</summary>
    [Fact]
    public void Two_evenings_with_a_real_mouse()
    {
        const int escape = 0xFF1B;
        var heard = Path.Combine(_folder, "heard.wav");
        File.WriteAllText(Path.Combine(_folder, "sound.conf"), $"[general]\nsample-type = float32\n[wave]\nfile = {heard}\n");
        using var screen = new VirtualScreen(layouts);
        var game = screen.Start(_folder, "play");
        screen.Press("UIPolicy/tg_Policy", Resting);
        screen.Press("UIPolicy/tg_Privacy", Resting);
        screen.Save("terms");
        screen.Press("UIPolicy/BtnStart", Lantern);
        screen.Wait("UILogin/BtnGuest", Raised);
        screen.Save("title");
        screen.Press("UILogin/BtnGuest", Raised);
        // The first night comes before the lobby, and can be skipped.
        screen.Wait("UIBattle/BtnTutoSkip", Raised);
        screen.Save("night");
        screen.Press("UIBattle/BtnTutoSkip", Raised);
        // On a busy machine the dark behind the box comes first, and has the colour of the field.
        screen.Wait("UINickName/BtnOK", Lantern);
        screen.Press("UINickName/InputField", "well");
        screen.Type("wick");
        screen.Press("UINickName/BtnOK", Lantern);

        TakeReward();
        screen.Press("UIContentsOpenPopup/BtnExit", Raised);
        RingTheBell(screen);
        TakeReward();
        FormTheLine(screen);

        screen.Press("UILobby/BtnMenu", Raised);
        screen.Wait("UILobbyMenu/Box", Panel);
        screen.Save("menu");
        screen.Strike(escape);
        screen.Press("UILobby/BtnCharacter", Tile);
        // The lobby has a button of the same colour in the same place.
        screen.Wait("UIL_CharacterPanel/ExpBar", "moss");
        screen.Press("UIL_CharacterPanel/BtnLevelUp", Lantern);
        // The gain in power shows a moment later.
        Thread.Sleep(700);
        screen.Save("captain");
        // The gold of the first evening is enough for one level.
        screen.Wait("UIL_CharacterPanel/BtnLevelUp", Off);
        screen.Strike(escape);
        screen.Wait("UILobby/BtnMission", Lantern);
        var left = Settled(screen);
        screen.Save("lobby");
        screen.Strike(escape);
        screen.Press("UIMessageBox/BTN_OK", Lantern);
        Assert.True(game.WaitForExit(VirtualScreen.Patience));
        Assert.Equal(0, game.ExitCode);
        // In all that was played the steepest sound is at 0.1, and a click far above.
        Assert.InRange(SteepestStep(File.ReadAllBytes(heard)), 0.01f, 0.2f);

        screen.Start(_folder, "play");
        screen.Press("UILogin/BtnStart/image", Lantern);
        screen.Wait("UILobby/BtnMission", Lantern);
        var share = 1d;
        for (var since = Stopwatch.StartNew(); share > 0.01 && since.Elapsed < VirtualScreen.Patience; Thread.Sleep(100)) share = Different(left, Told(screen));
        screen.Save("next");
        Assert.InRange(share, 0, 0.01);

        void TakeReward()
        {
            screen.Follow("UILobby/BtnGet");
            screen.Press("UIPopupReward/BtnGet", Lantern);
        }
    }

    /// <summary>The first lesson: ten tokens, ten rings, and the wardens who answer.</summary>
    static void RingTheBell(VirtualScreen screen)
    {
        screen.Follow("UILobby/BtnShop");
        screen.Press("TalkBox/BG", Panel);
        screen.Save("bell");
        screen.Press("TalkBox/BG", Panel);
        screen.Follow("UIL_ShopPanel/BtnGachaBatch");
        screen.Follow("UIGachaBatchPopup/BtnGachaStart");
        screen.Press("UIGachaCharacterResultPopup/BtnIntroSkip", Raised);
        // All of them at once.
        screen.Press("UIGachaCharacterResultPopup/BtnDelaySkip", Raised);
        // Nothing is left for another ring, whose button stands where the first one did.
        screen.Wait("UIL_ShopPanel/BtnGachaBatch", Off);
        screen.Save("drawn");
        screen.Press("UIGachaCharacterResultPopup/BtnClose", Wall);
        screen.Follow("UIL_ShopPanel/BtnExit");
    }

    /// <summary>The second one: a warden joins the line, and moves to where the arrow shows.</summary>
    static void FormTheLine(VirtualScreen screen)
    {
        screen.Press("TalkBox/BG", Panel);
        screen.Follow("UILobby/BtnWarden");
        screen.Follow("UIL_WardenListPanel/BtnDeck");
        // Chance decides which warden the bell calls, and so where he stands in the list.
        screen.FollowAlong("UIL_BattleDeckPanel/List");
        screen.Follow("UIBattleDeckLeaderPopupMenu/BtnInsert");
        screen.Drag("UIL_BattleDeckPanel/PosInfo/1", "UIL_BattleDeckPanel/PosInfo/2");
        screen.Save("line");
        screen.Press("TalkBox/BG", Panel);
        // Then she stands in front herself.
        screen.FollowAlong("UIL_BattleDeckPanel/List");
        screen.Follow("UIBattleDeckLeaderPopupMenu/BtnInsert");
        screen.Press("UIL_BattleDeckPanel/BtnLobby", Raised);
        screen.Wait("UILobby/BtnMission", Lantern);
    }

    /// <summary>The parts of the lobby that tell the player's name, level and quest.</summary>
    static byte[] Told(VirtualScreen screen) => [.. ((string[])["txtUserName", "PCLevel", "NextLevel", "GuideQuestInfo/Title", "GuideQuestInfo/Desc", "GuideQuestInfo/Progress"])
        .SelectMany(part => screen.Read($"UILobby/{part}"))];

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

    /// <summary>How far two neighbouring samples of a record in stereo are apart; 1 is as loud as a device can play.</summary>
    static float SteepestStep(byte[] record)
    {
        var samples = MemoryMarshal.Cast<byte, float>(record.AsSpan(record.IndexOf("data"u8) + 8));
        var steepest = 0f;
        for (var i = 2; i < samples.Length; i++) steepest = Math.Max(steepest, Math.Abs(samples[i] - samples[i - 2]));
        return steepest;
    }

    static double Different(byte[] one, byte[] other) => one.Zip(other).Count(pair => Math.Abs(pair.First - pair.Second) > 12) / (double)one.Length;
}
