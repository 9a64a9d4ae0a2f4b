/*
 * Tests the shared services: scheduled calls, time scale, object pools, sound, notes, speech
 * bubbles, message boxes, script attributes, asset loading and tips. Tests about time drive the
 * running game by steps: Pass plays a time frame by frame, while one App.Step with an argument
 * lets it go by in a single long step. The services are mostly reached through shared instances
 * and static members, and GameData.Lines collects what is logged during a call.
 */
namespace Wardens.Game.Tests;

/// <summary>Services that every part of the game uses.</summary>
public sealed class ServiceTests : GameTest
{
    App App => Game.App;

    [Fact]
    public void Scheduled_calls_run_on_time_and_end_with_the_scene()
    {
        var calls = new List<string>();
        // A scale of 0 stops game time, so the scaled call below has to wait while frames and real
        // time go on.
        znGlobalObject.TimeSleep(0);
        znCoroutineRunner.SetCoroutineFrameCount(0, () => calls.Add("at once"));
        znCoroutineRunner.SetCoroutine(() => true, () => calls.Add("holds"));
        // A delay of no frames and a condition that already holds run within the call, before any
        // step.
        Assert.Equal(["at once", "holds"], calls);

        calls.Clear();
        znCoroutineRunner.SetCoroutineFrameCount(1, () => calls.Add("frame"));
        znCoroutineRunner.SetCoroutine(0.1f, () => calls.Add("scaled"));
        znCoroutineRunner.SetCoroutine(0.1f, () => calls.Add("real"), real_time: true);
        var repeated = znCoroutineRunner.SetCoroutineRepeatRealTime(0.1f, 0.2f, () => calls.Add("again"));
        App.Step();
        Assert.Equal(["frame"], calls);
        Pass(0.6);
        // In about 0.6 seconds the repeated call runs at 0.1, 0.3 and 0.5.
        Assert.Equal(["frame", "real", "again", "again", "again"], calls);
        znGlobalObject.TimeSleep(1);
        Pass(0.15);
        Assert.Equal("scaled", calls[^1]);

        znCoroutineRunner.Clear(repeated);
        znCoroutineRunner.SetCoroutine(0.1f, () => calls.Add("too late"));
        znSceneLoader.LoadLoginScene();
        // Cleared after the scene change, so whatever is in the list at the end came from a call
        // that outlived its scene.
        calls.Clear();
        Pass(0.5);
        Assert.Empty(calls);
    }

    [Fact]
    public void Slow_motion_ends_after_real_time_but_not_while_the_game_stands_still()
    {
        var isOver = false;
        znCoroutineRunner.SetTimeSlow(0.5f, 0.2f, () => isOver = true);
        Assert.Equal(0.2f, App.Clock.Scale);
        znGlobalObject.TimeSleep(0);
        Pass(1);
        // A full second of real time is more than the 0.5 asked for, but the standstill holds the
        // end back.
        Assert.False(isOver);
        znGlobalObject.SetGameSpeed(true, 0);
        Assert.Equal(2, App.Clock.Scale);
        App.Step();
        // The time was up already, so the first step of the running game ends the slow motion; it
        // sets the scale to 1 and not back to the 2 from above.
        Assert.Equal((true, 1f), (isOver, App.Clock.Scale));
    }

    [Fact]
    public void An_object_pool_reuses_its_nodes_and_replaces_destroyed_ones()
    {
        var pool = new znObjectPool<Veil>();
        Assert.Equal(["Not Initialize Pool!"], GameData.Lines(() => Assert.Null(pool.New())));
        var parent = new Node("list");
        pool.Init(new Node("cell", parent));
        var (first, second) = (pool.New()!, pool.New()!);
        Assert.Equal(["cell0", "cell1"], pool.usingList.Select(item => item.Node.Name));
        pool.Remove(first);
        Assert.False(first.Node.Active);
        Assert.Same(first, pool.New());
        // No third item was made, and the reused one is renamed to its new place, second in use.
        Assert.Equal((2, "cell1"), (pool.size, first.Node.Name));
        pool.Remove(second);
        second.Node.Destroy();
        // The node was destroyed after its return to the pool; New has to give a living one
        // instead.
        Assert.True(pool.New());
        parent.Destroy();
        Assert.False(pool.isInit);
    }

    [Fact]
    public void Sound_settings_are_kept_and_unknown_sounds_are_logged()
    {
        var sounds = znSoundManager.Instance;
        var player = znGlobalObject.getInstance().Node.GetAll<SoundPlayer>();
        Assert.Equal(2, player.Count);
        for (var i = 0; i < 12; i++) sounds.Play("buttonSOUND");
        sounds.SetBGMVolume(0.5f);
        sounds.MuteSFX(true);
        sounds.Init();
        // A second Init keeps volume and mute and adds no further players.
        Assert.Equal((0.5f, true, false, 2), (sounds.GetBGMVolume(), sounds.muteSFX, sounds.muteBGM, znGlobalObject.getInstance().Node.GetAll<SoundPlayer>().Count));
        Assert.Equal(["Sound Data Find Error Silence"], GameData.Lines(() => sounds.Play("Silence")));
    }

    [Fact]
    public void Short_notes_are_shown_one_after_another_and_fade_out()
    {
        var notes = znGameMessageManager.Instance;
        notes.SetText("one", 3);
        notes.SetText("two", 3);
        notes.SetText("one", 3);
        Assert.Equal("one", Shown());
        Pass(3.1);
        Assert.Equal("two", Shown());
        notes.SetText("three");
        // A note without a time replaces the current one at once instead of waiting behind it.
        Assert.Equal("three", Shown());
        Pass(2.5);
        Assert.InRange(App.Scene.Find("GameMessage0")!.Get<Veil>()!.Opacity, 0.4f, 0.6f);
        Pass(0.6);
        Assert.Equal("", Shown());

        // SingleOrDefault throws if two notes are visible, so each check also proves that there is
        // at most one.
        string Shown() => App.Scene.Roots.SelectMany(root => root.GetAll<znUIGameMessage>()).Where(note => note.Node.ActiveInTree).Select(note => note.message).SingleOrDefault("");
    }

    [Fact]
    public void A_speech_bubble_follows_its_speaker_until_its_time_is_up_or_he_dies()
    {
        var camera = new Node("camera").Add<Camera>();
        camera.Node.Add<znGameCamera>();
        var speaker = new Node("speaker").Add<Speaker>();
        var bubbles = znSpeechBubbleManager.Instance;
        bubbles.SetData(speaker, "first", znSpeechBubbleType.Normal, isGameText: false);
        bubbles.SetData(speaker, "second", znSpeechBubbleType.Normal, isGameText: false);
        bubbles.SetData(speaker, "GT_CC_Stun", znSpeechBubbleType.Skill, time: 1);
        // The second normal text has replaced the first, while the skill bubble stands beside it.
        Assert.Equal(((string[])[znGameText.GetText("GT_CC_Stun"), "second"]).Order(), Said());
        // The head is 40 above the node, so -38 puts it at 2, the height expected below.
        speaker.Node.Position = new(100, -38, 0);
        Pass(1.1);
        Assert.Equal(["second"], Said());
        Assert.Equal(camera.ToScreen(new(100, 2, 0)), App.Scene.Find("SpeechBubble0")!.Flat.Translation);
        Ui.blurCam.Enable(true);
        bubbles.SetData(speaker, "behind a panel", znSpeechBubbleType.SkillFail, isGameText: false);
        // While the panel blur is on, the new bubble is not shown.
        Assert.Equal(["second"], Said());
        speaker.isDead = true;
        App.Step();
        Assert.Empty(Said());
    }

    [Fact]
    public void A_speech_bubble_disappears_when_a_new_one_would_cover_it()
    {
        var camera = new Node("camera").Add<Camera>();
        camera.Node.Add<znGameCamera>();
        // Pixels per world unit, found by projecting two points one unit apart; pixels / unit then
        // places a speaker at a chosen distance on the screen.
        var unit = camera.ToScreen(Vector3.UnitX).X - camera.ToScreen(Vector3.Zero).X;
        foreach (var (words, pixels) in (ReadOnlySpan<(string, int)>)[("first", 0), ("far", 400), ("second", 20)])
        {
            var speaker = new Node(words) { Position = new(pixels / unit, 0, 0) }.Add<Speaker>();
            znSpeechBubbleManager.Instance.SetData(speaker, words, znSpeechBubbleType.Normal, isGameText: false);
        }
        // The second speaker stands 20 pixels from the first and covers his bubble, while the one
        // at 400 is out of reach.
        Assert.Equal(["far", "second"], Said());
    }

    [Theory]
    [InlineData(-40)]
    [InlineData(400)]
    public void Skill_names_of_simultaneous_casts_do_not_overlap(int height)
    {
        var camera = new Node("camera").Add<Camera>();
        camera.Node.Add<znGameCamera>();
        var unit = camera.ToScreen(Vector3.UnitX).X - camera.ToScreen(Vector3.Zero).X;
        foreach (var pixels in (ReadOnlySpan<int>)[0, 20, -20])
        {
            var speaker = new Node("speaker") { Position = new(pixels / unit, height, 0) }.Add<Speaker>();
            znSpeechBubbleManager.Instance.SetData(speaker, "Lantern Cut", znSpeechBubbleType.Skill, isGameText: false);
        }
        App.Step();
        var names = App.Scene.Roots.SelectMany(root => root.GetAll<znSpeechBubble>()).Where(bubble => bubble.Node.ActiveInTree).Select(bubble => bubble.Cover).ToList();
        Assert.Equal(3, names.Count);
        // Each name crosses itself, so a single match means that it touches no other.
        Assert.All(names, name => Assert.Single(names, name.Crosses));
        Assert.All(names, name => Assert.True(name.Max.Y <= App.Screen.Size.Y));
    }

    /// <summary>The texts of all visible bubbles.</summary>
    IEnumerable<string> Said() => App.Scene.Roots.SelectMany(root => root.GetAll<znSpeechBubble>()).Where(bubble => bubble.Node.ActiveInTree)
        .Select(bubble => bubble.Node.Find("Text")!.Get<Text>()!.Value).Order();

    public sealed class Speaker : Component, ISpeaker
    {
        public Vector3 HeadPosition => Node.WorldPosition + new Vector3(0, 40, 0);
        public bool isDead { get; set; }
    }

    [Theory]
    [InlineData(4, true)]
    [InlineData(5, false)]
    public void A_long_pause_leads_back_to_the_login(int minutes, bool isShort)
    {
        new GameData().Constant("PauseRebootTime", 5).Load();
        // The game starts at the title, so another scene is needed for a return to be seen.
        new Node("lobby").Add<Elsewhere>();
        App.Pause(true);
        App.Pause(false);
        App.Step(minutes * 60);
        App.Step();
        // The limit set above is 5 minutes: after 4 the game stays loaded, while exactly 5 already
        // lead back to the login.
        Assert.Equal(isShort, znGlobalObject.isLoadComplete);
    }

    public sealed class Elsewhere : znSceneBase;

    [Fact]
    public void A_message_that_blocks_the_game_leads_to_the_login_or_quits()
    {
        Ui.ImmutabilityMessageBoxGameText("GT_Server_Connect_Error", () => { });
        Ui.MessageBox("another one");
        // The second message must not replace the blocking one.
        Assert.Equal(znGameText.GetText("GT_Server_Connect_Error"), Game.Box);
        Game.Press("BTN_OK");
        Assert.False(znGlobalObject.isImmutabilityMessageBox);

        Ui.ImmutabilityMessageBoxGameText("GT_Server_Connect_Error", () => { }, isQuit: true);
        // Without a press the game ends by itself after about 5 seconds.
        Pass(4.9);
        Assert.False(App.IsEnding);
        Pass(0.2);
        Assert.True(App.IsEnding);
    }

    [Fact]
    public void Invalid_script_attributes_are_logged_with_file_and_line()
    {
        var root = znXmlDocument.Parse("Test", """
            <Root>
              <Row Name="a" Speed="1.5" Place="(1, 2.5,3)" On="TRUE" Count="x" Colour="RGBA(1, 0.5, 0, 1)" Odd="1"/>
            </Root>
            """)!;
        var row = root.GetChild("Row")!;
        // Attributes that are missing or invalid leave their variable untouched, so 7 and 5 must
        // still be there at the end.
        var (name, speed, place, on, count, colour, none) = ("", 0f, Vector3.Zero, false, 7, default(Microsoft.Xna.Framework.Color), 5L);
        Assert.True(row.GetAttr("Name", ref name) && row.GetAttr("Speed", ref speed) && row.GetAttr("Place", ref place)
            && row.GetAttr("On", ref on) && row.GetAttr("Colour", ref colour));
        Assert.False(row.GetAttr("None", ref none));
        Assert.StartsWith("Test(2): Count holds \"x\", which is no Int32", Assert.Single(GameData.Lines(() => Assert.False(row.GetAttr("Count", ref count)))));
        // The green part 0.5 becomes 0.5 * 255 = 127.5, cut to 127.
        Assert.Equal(("a", 1.5f, new Vector3(1, 2.5f, 3), true, 7, 5L, 127), (name, speed, place, on, count, none, colour.G));

        // Odd is the one attribute that was never asked for; Count was, though its value is
        // invalid.
        Assert.Contains("잘못된 Attrbutes [Odd]", Assert.Single(GameData.Lines(row.CheckAttrs)));
    }

    [Fact]
    public void The_last_of_two_pictures_for_one_image_is_shown_and_both_callbacks_run()
    {
        var image = new Node("icon").Add<Image>();
        var answers = 0;
        // No preloaded screen contains this picture.
        znAddressables.LoadImage("icons", "experience", image, cb: () => answers++);
        // Hidden while the first picture loads; the wait for both answers below shows that a late
        // first one cannot replace the second.
        Assert.False(image.Enabled);
        znAddressables.LoadImage("icons", "crystal", image, true, () => answers++);
        App.Run(() => answers == 2);
        Assert.Equal(("crystal", true), (image.Sprite!.Name, image.Enabled));
    }

    [Fact]
    public void The_place_and_the_figures_of_a_battle_are_preloaded()
    {
        znAddressables.LoadBattle(["OldMill", "boss-gloamstag", "nobody"]);
        Assert.Equal(znAssetLoadState.Load, znAddressables.state);
        App.Run(() => znAddressables.state == znAssetLoadState.Complete);
        // A name without an asset is logged but does not keep the loading from completing.
        Assert.Equal(1, znAddressables.loadRate);

        znSceneLoader.LoadLoginScene();
        App.Step();
        FigureData? figure = null;
        App.Assets.Load<FigureData>("boss-gloamstag", found => figure = found);
        // The callback has already run within Load, without another step, because the figure was
        // kept across the scene change.
        Assert.NotNull(figure);
        Assert.Equal(["no asset has the address 'nobody'"], Game.Lines);
        znAddressables.ReleaseBattle();
    }

    [Fact]
    public void Tips_are_drawn_from_their_group()
    {
        var tips = znGameTipTable.Instance;
        Assert.All(Enumerable.Range(0, 50), _ => Assert.InRange(tips.Getidx(0), 1, 7));
        // The tip must come as translated text, not as its bare GT_ key.
        Assert.DoesNotContain("GT_", tips.GetData(0));
        Assert.Equal(["GameTip Data Find Error 9"], GameData.Lines(() => Assert.Null(tips.GetData(9))));
    }

    void Pass(double seconds)
    {
        // One step is taken as a sixtieth of a second, so Pass(0.15) makes nine of them.
        for (var i = 0; i < Math.Round(seconds * 60); i++) App.Step();
    }
}
