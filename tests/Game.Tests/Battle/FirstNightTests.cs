/*
 * Plays a new player's first battle on a running game, from the guest sign-in until the lobby or
 * the login screen. Begin returns once the tutorial runs; after that Talk, Drag and FallBack wait
 * for a lesson's nodes and answer them through the app's clock and input. Their calls must follow
 * the order of the lessons, because a wait for a node that has already gone runs into its time
 * limit. The tests end by checking that the game has logged nothing.
 */
namespace Wardens.Game.Tests;

/// <summary>The battle that a new player fights right after signing in.</summary>
public sealed class FirstNightTests : FolderTest
{
    [Fact]
    public void The_first_battle_teaches_step_by_step_and_ends_in_the_lobby()
    {
        using var game = new TestGame(Folder).Started();
        Begin(game);

        Talk(game, "TalkGate");
        // The battle waits until the player moves the captain.
        var captain = znBattleScene.battle!.pc!.character;
        game.App.Run(() => game.App.Scene.Find("Move") is { ActiveInTree: true });
        game.Wait(3);
        // Three seconds without input leave the clock scale at 0, so the lesson does not time out
        // by itself and only the drag lets the battle go on.
        Assert.Equal(0, game.App.Clock.Scale);
        Drag(game);
        // He has time to walk before the next lesson.
        game.Wait(3);
        Assert.NotNull(game.App.Scene.Find("Battle_1"));
        Talk(game, "TalkHammer");
        game.Await("StarterSkill/Tutorial_BackGround");
        game.Wait(0.5);
        // The first active entry belongs to the warden whose skill this lesson asks for. The copy
        // under StarterSkill bears the same node name, which is why the press below can build its
        // path from it.
        var warden = znBattleScene.battle.uiBattle!.leaderInfos.itemList.First(item => item.Node.Active);
        Assert.True(warden.Node.Find("charIcon")!.Get<Image>()!.Enabled);
        // The text and the arrow are drawn above the dark background.
        var dark = game.App.Scene.Find("StarterSkill")!.Find("Tutorial_BackGround")!;
        // Siblings with a higher index are drawn later and so lie on top.
        Assert.True(dark.Parent!.Find("GuideText")!.Index > dark.Index);
        Assert.Equal(warden.Node, dark.Parent.Find("GuideArrow")!.Parent!.Get<Mirror>()!.Original);
        game.Press($"StarterSkill/{warden.Node.Name}");
        // A press counts only when the skill has really been used, which shows in an active skill
        // that is no longer ready.
        game.App.Run(() => warden.character!.comSkill.GetActiveSkill() is { isReady: false }, 20);
        FallBack(game, captain);
        Talk(game, "TalkMother");
        game.Await("SkillButton/SkillButton1");
        game.Wait(0.5);
        game.Press("SkillButton/SkillButton1");
        Talk(game, "TalkStag");
        game.Await("AutoButton/BtnAuto");
        game.Wait(0.5);
        game.Press("AutoButton/BtnAuto");
        // Automatic casting can be switched off again at once.
        game.Wait(1);
        Assert.True(Player.isAutoBattle);
        // The last check of isAutoBattle, in the lobby, depends on this press: it would find true
        // if the switch had not gone back.
        game.Press("BtnAuto");
        Talk(game, "TalkDark");
        Talk(game, "TalkBack");
        Assert.NotNull(game.App.Scene.Find("Dark"));

        game.App.Run(() => game.App.Scene.Name == "LobbyScene", 120);
        Assert.Equal((false, false), (captain.isDead, Player.isAutoBattle));
        game.Named();
        Assert.True(Player.guideQuestInfo.AvailableReward());
        Assert.Equal([], game.Lines);
    }

    /// <summary>The game is paused before the first dialog, or between two steps.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("TalkGate")]
    public void The_first_lesson_goes_on_after_a_pause(string pausedAfter)
    {
        using var game = new TestGame(Folder).Started();
        Begin(game);
        // With a rest of 0 there is no wait after the last press, so the pause falls between this
        // dialog and the next step.
        if (pausedAfter.Length > 0) Talk(game, pausedAfter, rest: 0);
        else game.Wait(1);
        game.App.Pause(true);
        game.Wait(1);
        game.App.Pause(false);
        // Coming back to the app does not resume the lesson. The skip button stays away until
        // BtnCancel is pressed.
        Assert.Null(game.App.Scene.Find("BtnTutoSkip"));
        game.Press("BtnCancel");
        Assert.NotNull(game.App.Scene.Find("BtnTutoSkip"));
        // In the other case this dialog is already closed, and waiting for it again would fail.
        if (pausedAfter.Length == 0) Talk(game, "TalkGate");
        game.App.Run(() => game.App.Scene.Find("Move") is { ActiveInTree: true });
        game.Wait(0.5);
        Drag(game);
        Talk(game, "TalkHammer");
        Assert.Equal([], game.Lines);
    }

    [Fact]
    public void A_disconnect_message_ends_the_lesson_and_stops_all_characters()
    {
        using var game = new TestGame(Folder).Started();
        Begin(game);
        game.Wait(1);
        Ui.ShowDisconnectMessage();
        // No step is run after the message, so the tutorial must end within the call itself.
        Assert.False(znTutorialManager.Instance.isRun);
        Assert.All(znCharacterManager.Instance.characterList, actor => Assert.True(actor.IsState(znCharacterState.AllStop)));
        // By now the first lesson would have let them go on.
        game.Wait(4);
        Assert.Equal(0, game.App.Clock.Scale);
        game.Press("BTN_OK");
        game.App.Run(() => game.App.Scene.Name == "LoginScene", 10);
        Assert.Equal([], game.Lines);
    }

    [Fact]
    public void The_first_battle_starts_over_if_the_game_was_closed_during_it()
    {
        // The inner block disposes the first game before the second one starts on the same folder,
        // so only what was stored there carries over.
        using (var game = new TestGame(Folder).Started())
        {
            Begin(game);
            game.Wait(2);
        }
        using var next = new TestGame(Folder).Started();
        Begin(next);
        next.Press("BtnTutoSkip");
        next.App.Run(() => next.App.Scene.Name == "LobbyScene", 30);
        // Skipping counts as clearing the first stage and leaves automatic battle on, unlike the
        // battle that is played to its end above.
        Assert.Equal((1, true), (Player.GetStageClearStep(), Player.isAutoBattle));
        Assert.Equal([], next.Lines);
    }

    static void Begin(TestGame game)
    {
        PlayerGame.SignIn(game.App, "guest");
        znGlobalObject.getInstance().Run(znGlobalObject.getInstance().C_LoginReq());
        game.App.Run(() => znTutorialManager.Instance.isRun, 30);
    }

    static void Talk(TestGame game, string step, double rest = 0.3)
    {
        game.App.Run(() => game.App.Scene.Find(step) is { ActiveInTree: true }, 200);
        // A step can need several presses, so it is pressed until its node is gone or inactive.
        while (game.App.Scene.Find(step) is { ActiveInTree: true })
        {
            game.Press($"{step}/BG");
            if (rest > 0) game.Wait(rest);
        }
    }

    /// <summary>Ends a lesson while the captain is still being led back to the others, and checks that he is free afterwards.</summary>
    static void FallBack(TestGame game, znCharacter captain)
    {
        game.App.Run(() => game.App.Scene.Find("Battle_3") is { ActiveInTree: true }, 60);
        var near = captain.position;
        // The captain is put back 12 units to the left on each check, so he cannot reach the
        // others before the lesson closes. He is then still under ControlMove, and must lose that
        // state within 5 seconds of being set beside the leader.
        game.App.Run(() =>
        {
            captain.position = near - new Vector3(12, 0, 0);
            return game.App.Scene.Find("Battle_3") is null;
        }, 60);
        Assert.True(captain.IsState(znCharacterState.ControlMove));
        captain.position = znBattleScene.battle!.GetDeckLeader(otherData.battleTutorialLeaderKey)!.position;
        game.App.Run(() => !captain.IsState(znCharacterState.ControlMove), 5);
    }

    static void Drag(TestGame game)
    {
        var middle = game.App.Screen.Size / 2;
        game.App.Input.Move(middle);
        game.App.Input.Press();
        // This step lets the press register in the middle before the pointer moves 60 to the
        // right. The step after the release does the same for letting go.
        game.App.Step();
        game.App.Input.Move(middle + new Vector2(60, 0));
        game.Wait(0.5);
        game.App.Input.Release();
        game.App.Step();
    }
}
