/*
 * Plays one game after another on the same folder, each for up to a minute of game time, until a
 * minute has been played in all and every screen in Ways was seen. Press makes one random input
 * and records the screens and controls it meets; Leave then backs out of the game, and any logged
 * line fails the test. Watch takes the level, gold and name after each loaded game, and a last
 * start must find the same values. The counts and seen screens are fields, so they carry over from
 * game to game within one seed.
 */
namespace Wardens.Game.Tests;

/// <summary>Random clicks on everything, while the game loads and the window changes its size.</summary>
public sealed class StormTests : FolderTest
{
    const double Minute = 60;

    /// <summary>Screens that the clicks must have reached.</summary>
    static readonly string[] Ways =
        ["UILogin", "UIPolicy", "UINickName", "UILobby", "UILobbyMenu", "UISettingPanel", "UIQuestPanel", "UIPopupReward",
            "UIL_CharacterPanel", "UIL_ShopPanel", "InventoryPanel", "UIMessageBox"];

    static readonly (int Width, int Height)[] Windows = [(1280, 720), (320, 200), (1024, 768), (2400, 1080), (200, 900)];

    readonly Dictionary<string, int> _pressed = [];
    readonly HashSet<string> _seen = [];
    readonly Queue<string> _last = [];

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Random_clicks_never_freeze_the_game_or_lose_progress(int seed)
    {
        // The seed fixes the sequence of random choices, which helps to repeat a failing run.
        var random = new Random(seed);
        (int, double, string)? kept = null;
        // Both conditions must be met to stop: 70 seconds played with UIL_ShopPanel still unseen
        // goes on with another game.
        for (var played = 0d; played < Minute || !_seen.IsSupersetOf(Ways);)
        {
            // Bounds the search for missing screens at ten minutes of game time and names those
            // never reached.
            Assert.True(played < 10 * Minute, $"never came by {string.Join(", ", Ways.Except(_seen))}");
            // The clicks may also quit the game, which then starts again.
            using var game = new TestGame(Folder, isNew: kept is null);
            while (!game.App.IsEnding && game.App.Clock.RealNow < Minute) Press(game, random);
            played += game.App.Clock.RealNow;
            if (!game.App.IsEnding) Leave(game);
            Assert.True(game.Lines.Count == 0, string.Join('\n', game.Lines.Distinct().Take(8)) + "\n\nafter\n" + string.Join('\n', _last));
            // A game that ended before its account was loaded keeps the older value. While there
            // is none, the next game is again started as new.
            if (znAccountManager.Instance.loaded) kept = Watch();
        }

        // Nothing is clicked here but the start button, so a difference in level, gold or name
        // comes from saving or loading.
        using var next = new TestGame(Folder);
        next.Await("BtnStart");
        next.Press("BtnStart");
        next.App.Run(() => Ui.CurPanel<znUILobby>());
        Assert.Equal(kept, Watch());
    }

    /// <summary>From any screen the back key must lead out of the game. In a battle it only pauses.</summary>
    void Leave(TestGame game)
    {
        var (question, since) = ("", game.App.Clock.RealNow);
        game.App.Run(() =>
        {
            // At 19 this fails just before the limit of 20 given to Run, so the message can name
            // the open screens and the last clicks.
            if (game.App.Clock.RealNow > since + 19) Assert.Fail($"Nothing leads out of {Where()}, after\n{string.Join('\n', _last)}");
            // A running tutorial ends the attempt without a failure.
            if (znTutorialManager.Instance.isRun || game.App.IsEnding) return true;
            // A battle is left with its own button, after its result was closed.
            if (game.Box == znGameText.GetText("GT_BattleQuit")) game.Press("BTN_OK");
            else if (Ui.CurPopup<znUIBattlePausePopup>() is { } pause) pause.Event_Click("BtnQuit");
            else if (Ui.CurPopup<znUIPopup>() is { } result and (znUIBattleReward or znUIBattleDefeat))
                result.Event_Click(result.Node.Find("BtnExit") is { ActiveInTree: true } ? "BtnExit" : "Step1");
            else game.Back();
            // Waits out the fade, so that the box is read, and the next step chosen, on a settled
            // screen.
            game.App.Run(() => !Ui.IsFade());
            return (question = game.Box) == znGameText.GetText("GT_GameQuit");
        }, 20);
        // No question was reached when a tutorial or an ending game stopped the loop at once, so
        // there is nothing to confirm.
        if (question == "") return;
        game.Press("BTN_OK");
        Assert.True(game.App.IsEnding);
    }

    static string Where() => string.Join(", ", App.Current.Scene.Roots.SelectMany(root => root.GetAll<znUIBase>())
        .Where(screen => screen.ActiveInTree).Select(screen => screen.Node.Path));

    static (int Level, double Gold, string Name) Watch() =>
        (Player.pcInfo.level, Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold), znAccountManager.Instance.nickName);

    /// <summary>Mostly presses the button pressed least so far, and sometimes any place or key.</summary>
    void Press(TestGame game, Random random)
    {
        var app = game.App;
        foreach (var screen in app.Scene.Roots.SelectMany(root => root.GetAll<znUIBase>())) if (screen.Node.ActiveInTree) _seen.Add(screen.Node.Name);
        // Leaves out BtnDeleteAccount and controls whose centre is covered by something else.
        var controls = app.Scene.Roots.SelectMany(root => root.GetAll<Control>())
            .Where(control => control.ActiveInTree && control.Node.Name != "BtnDeleteAccount" && IsInReach(control)).ToList();
        var spot = new Vector2(random.NextSingle(), random.NextSingle()) * app.Screen.Size;
        if (controls.Count > 0 && random.Next(5) > 0)
        {
            // Counts go by node name, so equally named buttons share one. With counts 0, 0 and 3,
            // chance picks between the first two. This draws rarely used buttons in, and with them
            // the screens behind them.
            var control = controls.OrderBy(control => _pressed.GetValueOrDefault(control.Node.Name)).ThenBy(_ => random.Next()).First();
            _pressed[control.Node.Name] = _pressed.GetValueOrDefault(control.Node.Name) + 1;
            _last.Enqueue(control.Node.Path);
            if (_last.Count > 12) _last.Dequeue();
            spot = Center(control);
        }
        app.Input.Move(spot);
        app.Input.Press();
        // In three of four cases no frame is stepped here, so press and release can fall into the
        // same frame; the waits make longer holds.
        if (random.Next(4) == 0) app.Step();
        if (random.Next(20) == 0) game.Wait(1);
        // Moving before the release turns the click into a drag.
        if (random.Next(20) == 0) app.Input.Move(new Vector2(random.NextSingle(), random.NextSingle()) * app.Screen.Size);
        app.Input.Release();
        // Types an ending of the word, from "Wick" down to "k".
        if (random.Next(10) == 0) app.Input.Type("Wick"[random.Next(4)..]);
        if (random.Next(20) == 0) game.Back();
        // The var pattern matches any pick and only gives it a name; the chance of one in twenty
        // decides.
        if (random.Next(20) == 0 && Windows[random.Next(Windows.Length)] is var window) app.Screen.Resize(window.Width, window.Height);
        for (var frames = random.Next(1, 12); frames > 0; frames--) app.Step();

        bool IsInReach(Control control)
        {
            // The hit may be a child, such as a label on a button, so the search climbs through
            // the parents until it meets the control's own node.
            for (var hit = app.Pointers.Hit(Center(control)); hit is not null; hit = hit.Parent)
                if (hit == control.Node) return true;
            return false;
        }
    }

    static Vector2 Center(Control control) => control.Node.Rect!.FromLocal(control.Node.Rect.Local.Center);
}
