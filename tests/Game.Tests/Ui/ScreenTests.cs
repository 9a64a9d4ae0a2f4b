/*
 * Covers the screen manager: panels with a way back, stacked popups, message boxes, notices, the
 * loading indicator, fades and the dialog. The constructor registers small test screens under
 * invented names, and these write their Show calls into Noted, so a test can check both the order
 * and the metadata. A created screen is filled a frame later, which is why many tests step the app
 * between an action and its check. Current and Top name the panel and the popup in front.
 */
namespace Wardens.Game.Tests;

/// <summary>Tests how screens open, fill, stack and close, with a panel and popups that record their calls.</summary>
public sealed class ScreenTests : GameTest
{
    public ScreenTests()
    {
        Game.App.Run(() => Game.App.Scene.Find("UILogoPanel") is null);
        // The list is static and outlives a test, so entries of an earlier one have to go.
        Noted.Clear();
        foreach (var name in (string[])["Lodge", "Stairs", "Attic"]) Game.Add<TestPanel>(name);
        foreach (var name in (string[])["Letter", "Parcel"]) Game.Add<TestPopup>(name);
    }

    /// <summary>
    /// Static because the game creates the popups itself and they have no reference to the test
    /// that is running.
    /// </summary>
    static List<string> Noted { get; } = [];

    string Current => Ui.CurPanel<znUIPanel>()?.Node.Name ?? "";

    string Top => Ui.CurPopup<znUIPopup>()?.Node.Name ?? "";

    [Fact]
    public void A_screen_is_filled_one_frame_later_with_the_metadata_of_its_opener()
    {
        Ui.CreatePopup("Letter")!.AddMeta(znUIMetaType.key, 7);
        // Show has not run yet, which is what gives the opener time to add metadata after the call
        // that creates the popup.
        Assert.Empty(Noted);
        Game.App.Step();
        Assert.Equal(["Letter shown, key 7"], Noted);

        // Closed before it was filled, and opened again by the next one.
        Ui.CreatePopup("Parcel")!.AddMeta(znUIMetaType.key, 8);
        Ui.ClosePopup();
        Game.App.Step();
        // The popup reports that it was hidden but never that it was shown, so the pending fill
        // with key 8 was dropped.
        Assert.Equal(["Letter shown, key 7", "Parcel hidden"], Noted);
        Ui.CreatePopup("Parcel")!.AddMeta(znUIMetaType.key, 9);
        Game.App.Step();
        Assert.Equal("Parcel shown, key 9", Noted[^1]);
    }

    [Fact]
    public void Popups_stack_and_the_back_key_closes_the_top_one()
    {
        Ui.CreateSceneUI("Lodge");
        var letter = Ui.CreatePopup("Letter");
        Ui.CreatePopup("Parcel");
        // Asking for an open popup returns the same object and leaves the order alone, so Parcel
        // stays on top.
        Assert.Same(letter, Ui.CreatePopup("Letter"));
        Assert.Equal("Parcel", Top);
        // A key that is held down reports again and again, and counts once.
        for (var frame = 0; frame < 5; frame++)
        {
            // Pressed in five frames without a release. If each report counted, both popups would
            // close.
            Game.App.Input.PressKey(Microsoft.Xna.Framework.Input.Keys.Escape);
            Game.App.Step();
        }
        Game.App.Input.ReleaseKey(Microsoft.Xna.Framework.Input.Keys.Escape);
        Assert.Equal("Letter", Top);
        // The popup now claims the back key for itself, so the manager must leave it open.
        TestPopup.Stays = true;
        Game.Back();
        Assert.Equal("Letter", Top);
        TestPopup.Stays = false;
        // The loading indicator blocks the back key as well, until it is taken away.
        Ui.ShowMiniLoading(true);
        Game.Back();
        Assert.Equal("Letter", Top);
        Ui.ShowMiniLoading(false);
        Game.Back();
        Assert.False(Ui.IsPopupShow());
        // A closed popup is kept and used again.
        Assert.Same(letter, Ui.CreatePopup("Letter"));
    }

    [Fact]
    public void The_back_key_retraces_panels_and_finally_asks_to_quit()
    {
        Ui.CreateSceneUI("Lodge");
        var stairs = Ui.CreatePanel("Stairs");
        Ui.CreatePanel("Attic");
        Game.Back();
        Assert.Equal("Stairs", Current);
        Game.Back();
        Assert.Equal("Lodge", Current);
        // Panels are kept after going back, just like popups.
        Assert.Same(stairs, Ui.CreatePanel("Stairs"));
        Ui.CreatePanel("Attic");
        // Leaves Stairs and Attic in one go, where the back key would need two presses.
        Ui.AllBackUI();
        Assert.Equal("Lodge", Current);

        Game.Back();
        Assert.Equal(znGameText.GetText("GT_GameQuit"), Game.Box);
        // The back key closes the question and counts as a refusal, so the app must not end yet.
        Game.Back();
        Assert.Equal("", Game.Box);
        Assert.False(Game.App.IsEnding);
        Game.Back();
        Game.Press("BTN_OK");
        Assert.True(Game.App.IsEnding);
    }

    [Fact]
    public void The_music_of_a_panel_plays_until_the_scene_is_back()
    {
        // The looping player is the one for music, and Single fails if there is ever a second.
        var player = znGlobalObject.getInstance().Node.GetAll<SoundPlayer>().Single(player => player.Loop);
        Ui.CreateSceneUI("Lodge");
        Ui.CreatePanel("Stairs");
        Ui.CreatePanel("Attic");
        znSoundManager.Instance.PlayBGM("BattleBGM");
        var battle = player.Clip;
        Game.Back();
        // Back on Stairs the battle music goes on. It ends with the next step, which reaches
        // Lodge, the scene's own screen.
        Assert.Same(battle, player.Clip);
        Game.Back();
        Assert.NotSame(battle, player.Clip);
    }

    [Fact]
    public void Opening_a_missing_screen_is_logged_and_changes_nothing()
    {
        Ui.CreateSceneUI("Lodge");
        Assert.Null(Ui.CreatePanel("Cellar"));
        Assert.Null(Ui.CreatePopup("Cellar"));
        Game.App.Step();
        Assert.Equal("Lodge", Current);
        Assert.Equal("", Game.Box);
        // Two attempts with the same address leave a single line, so a repeated failure does not
        // flood the log.
        Assert.Equal(["no asset has the address 'Cellar'"], Game.Lines);
    }

    [Fact]
    public void Every_layout_has_the_children_that_its_class_needs()
    {
        // Reports its findings through the log, so an empty log means that the layouts match.
        ContentDryRun.CheckLayouts(Game.App);
        Assert.Empty(Game.Lines);
    }

    [Fact]
    public void A_screen_reports_all_missing_children_in_one_line()
    {
        Game.Add<Incomplete>("Incomplete");
        // Drops whatever registering the popup has logged, so that the line below comes from
        // opening it.
        Game.Lines.Clear();
        Ui.CreatePopup("Incomplete");
        // Fields come first and buttons after them. Cushion is missing too, but its type is
        // nullable, so it is not reported.
        Assert.Equal(["Incomplete on RootUI/Popup/Incomplete lacks Text 'Price', Node 'Shelf', Button 'BtnBuy'"], Game.Lines);
    }

    [Fact]
    public void A_popup_can_have_its_own_button_that_closes_it()
    {
        // Cloned under an inactive node, so that the template itself is not active in the scene.
        var popup = Game.App.Assets.LoadNow<Node>("Popup")!.Clone(new Node("templates") { Active = false });
        // Without a size there would be no area to press.
        new Node("BtnClose", popup.Find("Content")).Add<Rect>().Size = new Vector2(100, 50);
        popup.Add<TestPopup>();
        Game.App.Assets.Put("Farewell", popup);
        Ui.CreatePopup("Farewell");
        Game.Press("BtnClose");
        Assert.False(Ui.IsPopupShow());
    }

    [Fact]
    public void A_message_box_can_be_opened_from_the_answer_to_another()
    {
        var answers = new List<string>();
        // The second box opens inside the callback of the first, so the first must already be
        // finished when its answer runs.
        Ui.MessageBox("first", () => Ui.MessageBox("second", () => answers.Add("yes"), () => answers.Add("no")), () => { });
        Game.Press("BTN_OK");
        // The second press of a double click does not answer the next question.
        Game.Press("BTN_OK");
        Assert.Equal("second", Game.Box);
        // A press beside the box does not answer a question, while the back key counts as "no".
        Game.Press("TouchClose", at: new Vector2(20, 20));
        Assert.Equal("second", Game.Box);
        Game.Back();
        Assert.Equal(["no"], answers);

        // While a mandatory message is open, others are dropped.
        Ui.ImmutabilityMessageBox("stop", () => Ui.MessageBox("go on"));
        Ui.MessageBox("hello");
        // The back key cannot close a mandatory message. After its button the next text is "go
        // on", which shows that "hello" was dropped and not queued.
        Game.Back();
        Assert.Equal("stop", Game.Box);
        Game.Press("BTN_OK");
        Assert.Equal("go on", Game.Box);
    }

    [Fact]
    public void A_message_waits_behind_an_open_question()
    {
        var answers = new List<string>();
        void Ask(string text) => Ui.MessageBox(text, () => answers.Add($"{text} yes"), () => answers.Add($"{text} no"));
        Ask("first");
        Ask("second");
        // Waits in line behind both questions, although it needs no answer itself.
        Ui.MessageBox("by the way");
        // The same question is shown only once, however often it is asked.
        Ask("first");
        Ask("second");
        Game.Press("BTN_OK");
        // Keeps the next press from being taken for the second half of a double click.
        Game.Wait(0.5);
        Assert.Equal("second", Game.Box);
        // Only a mandatory message opens at once, and closes the question without an answer.
        Ui.ImmutabilityMessageBox("stop");
        Assert.Equal("stop", Game.Box);
        Game.Press("BTN_OK");
        Assert.Equal("by the way", Game.Box);
        Game.Wait(0.5);
        Game.Press("BTN_OK");
        // "second" was closed by the mandatory message, so neither of its answers ran, and the
        // repeated "first" never appeared again.
        Assert.Equal(("", "first yes"), (Game.Box, Assert.Single(answers)));
    }

    [Fact]
    public void Reopening_a_popup_with_a_new_subject_refills_it_in_place()
    {
        Ui.CreatePopup("UIProbabilityPopup", Find<znDataInfoRewardGroup>(6005)!);
        Game.Wait(0.5);
        // Covers the first popup, so the refill below has to reach one that is not on top.
        Ui.CreatePopup("UISettingPanel");
        var before = Listed();
        Ui.CreatePopup("UIProbabilityPopup", All<znDataInfoRewardGroup>().First());
        // Compared without a step in between, so the refill has to happen within the call.
        Assert.NotEqual(before, Listed());
        Assert.True(Ui.CurPopup<znUISetting>());

        // Looks the popup up by its type, because CurPopup would return the settings above it.
        List<string> Listed() => Ui.FindPopup<znUIProbabilityPopup>()!.Node.GetAll<Text>().Where(text => text.ActiveInTree).Select(text => text.Value).ToList();
    }

    [Fact]
    public void An_offer_box_has_its_own_buttons_and_closing_it_calls_neither()
    {
        var answers = new List<string>();
        void Offer() => Ui.OfferMessageBox("Bells", "Ring ten times?", () => answers.Add("yes"), () => answers.Add("no"), znE_GOODS_TYPE.Crystal, 3000, "Ring");
        Offer();
        // The amount is written with a thousands separator and an "x" before it.
        Assert.Equal(("Ring", "x3,000"), (Game.TextOf("BtnBuyOk/Text"), Game.TextOf("BtnBuyOk/Value")));
        Assert.Null(Game.App.Scene.Find("BTN_OK"));
        Game.Press("BtnExit");
        Offer();
        // Two ways out, the exit button and the back key, and the list has to be empty after both.
        Game.Back();
        Assert.Empty(answers);
        Offer();
        Game.Press("BtnBuyCancel");
        Offer();
        Game.Press("BtnBuyOk");
        Assert.Equal(["no", "yes"], answers);

        Ui.OfferMessageBoxRewardAD("Toll", "Nobody is here today.", "Watch", "Not now", 0, () => answers.Add("watched"), null);
        Assert.Equal("Nobody is here today.", Game.TextOf("UIOfferMessageBox/Text"));
        // Without an action for refusing there is no such button, even though a label for it was
        // passed.
        Assert.Null(Game.App.Scene.Find("BtnADCancel"));
        Game.Press("BtnADOk");
        Assert.Equal("watched", answers[^1]);
    }

    [Fact]
    public void An_operator_message_repeats_as_often_as_set()
    {
        var note = new znIngameMessageInfo { message = "안녕", messageENG = "The well is being cleaned.", messageTWN = "水井清洗中", repeat = 1 };
        Ui.SetIngameMessageNotice(note, true);
        Assert.Equal(znRegionConfig.LANGUAGE_TYPE == znE_LANGUAGE_TYPE.TWN ? "水井清洗中" : "The well is being cleaned.", Game.TextOf("MessageText"));
        // With one repeat the notice has to vanish by itself within 40 seconds.
        Game.App.Run(() => Game.App.Scene.Find("UIIngameMessageNotice") is null, 40);
        Assert.True(Game.App.Clock.RealNow > 10);
        // Each scene asks for it again.
        Ui.SetIngameMessageNotice(note, false);
        // The same notice has run its one repeat already, so asking with false does not bring it
        // back.
        Assert.Null(Game.App.Scene.Find("UIIngameMessageNotice"));

        Ui.SetIngameMessageNotice(new znIngameMessageInfo { message = "안녕", messageENG = "Hello", show = true, repeat = 1 }, true);
        Game.Wait(1);
        // A notice with show set to false takes away the one that is still running.
        Ui.SetIngameMessageNotice(new znIngameMessageInfo { show = false }, true);
        Assert.Null(Game.App.Scene.Find("UIIngameMessageNotice"));
    }

    [Fact]
    public void A_missing_answer_leads_back_to_the_title_after_thirty_seconds()
    {
        Ui.CreateSceneUI("Lodge");
        znGlobalObject.TimeSleep(0);
        Ui.ShowMiniLoading(true);
        // The indicator may appear later than it is requested, so the time is measured from the
        // moment it is visible.
        Game.App.Run(() => Ui.isShowMiniLoading(), 1);
        var before = Game.App.Clock.RealNow;
        Game.App.Run(() => !Ui.isShowMiniLoading(), 31);
        Assert.InRange(Game.App.Clock.RealNow - before, 29.9, 30.1);
        // The change of scene follows one frame after the indicator has gone.
        Game.App.Step();
        Assert.Equal("LoginScene", Game.App.Scene.Name);
    }

    [Fact]
    public void Message_boxes_work_above_the_loading_indicator()
    {
        Ui.ShowMiniLoading(true);
        // The lantern swings before the box.
        Game.Wait(1);
        Ui.MessageBox("The line is cut.");
        Game.Press("BTN_OK");
        Assert.Equal("", Game.Box);
        Ui.MessageBox("It is still cut.");
        Game.Back();
        Assert.Equal("", Game.Box);
        Ui.CreatePopup("UISettingPanel");
        Game.Press("BtnClose");
        // An ordinary popup lies below the indicator, so its close button cannot be reached,
        // unlike that of a message box.
        Assert.True(Ui.IsPopupShow());
    }

    [Fact]
    public void Overlapping_fades_run_all_their_callbacks()
    {
        var begun = Game.App.Clock.RealNow;
        // Turns dark for half a second, runs the first callback and then lights up again. Two more
        // fades begin meanwhile, one inside that callback and one after 0.1 seconds, and neither
        // may swallow a callback of another.
        Ui.FadeRun(0.5f, () =>
        {
            Noted.Add("dark");
            Assert.InRange(Game.App.Clock.RealNow - begun, 0.49, 0.55);
            // A panel that opens lights up by itself.
            Ui.FadeIn(0.1f, () => Noted.Add("panel"), znUINode.UIFade);
        }, () => Noted.Add("light"), znUINode.UIFade);
        Game.Wait(0.1);
        Ui.FadeIn(0.1f, null, znUINode.UIFade);
        Game.App.Run(() => !Ui.IsFade(), 1.1);
        Assert.Equal(["dark", "light", "panel"], Noted);

        // A callback that throws is logged once and its fade is not continued to the second
        // callback, yet the fade has to end, or the screen would stay dark.
        Ui.FadeRun(0.1f, () => throw new InvalidOperationException("the stage is gone"), () => Noted.Add("played"), znUINode.UIFade);
        Game.App.Run(() => !Ui.IsFade(), 0.5);
        // Another fade shows that no leftover callback of the failed one runs later.
        Ui.FadeIn(0.1f, null, znUINode.UIFade);
        Game.App.Run(() => !Ui.IsFade(), 0.5);
        Assert.DoesNotContain("played", Noted);
        Assert.Contains("the stage is gone", Assert.Single(Game.Lines));
    }

    [Fact]
    public void A_dialog_advances_with_each_click_and_ends_once()
    {
        // Lines holds text keys separated by spaces, and each key is one step of the dialog. They
        // are set before SetData, which shows the first.
        var talk = (znUITalkBox)Ui.CreatePopup("TalkBox")!;
        (talk.Lines, talk.Speaker, talk.illustCharacterKey, talk.IsRight) = ("GT_Say_Odda_1 GT_Say_Odda_2", "GT_Name_Odda", 10210001, true);
        talk.SetData(() => Noted.Add("over"));
        // The speaker stands on the right, so the name on the left stays empty.
        Assert.Equal((znGameText.GetText("GT_Say_Odda_1"), "", "Odda"), (Game.TextOf("TalkText"), Game.TextOf("LeftSpeakerNameText"), Game.TextOf("RightSpeakerNameText")));
        // Enter answers a question that lies over the dialog, and no more.
        Ui.MessageBox("Shall we?");
        Game.App.Input.PressKey(Microsoft.Xna.Framework.Input.Keys.Enter);
        Game.Wait(0.1);
        Assert.Equal((false, znGameText.GetText("GT_Say_Odda_1")), (Ui.IsMessageBox(), Game.TextOf("TalkText")));
        Game.Press("TalkBox");
        Assert.Equal(znGameText.GetText("GT_Say_Odda_2"), Game.TextOf("TalkText"));
        // The second press of a double click is not meant for it.
        Game.Press("TalkBox");
        Assert.Empty(Noted);
        Game.Wait(1);
        Game.Press("TalkBox");
        // The dialog is over with the press before, so this one must not call the callback again.
        Game.Press("TalkBox");
        Assert.Equal(["over"], Noted);
        Assert.True(Game.App.Scene.Find("IllustViewer")!.WorldPosition.X > 640);
    }

    sealed class TestPanel : znUIPanel;

    public sealed class TestPopup : znUIPopup
    {
        /// <summary>
        /// Static, so it applies to all test popups at once and to later tests too. A test that
        /// sets it has to put it back.
        /// </summary>
        public static bool Stays { get; set; }

        /// <summary>
        /// True tells the manager that the popup has dealt with the back key itself and stays open.
        /// </summary>
        public override bool OnBack() => Stays;

        public override void Show(bool isShow) => Noted.Add(isShow ? $"{Node.Name} shown, key {GetMetaValue(znUIMetaType.key)}" : $"{Node.Name} hidden");
    }

    sealed class Incomplete : znUIPopup
    {
        /// <summary>
        /// The name of the field is the name of the child that is looked for, and its type says
        /// what the child must be.
        /// </summary>
        [Child] internal Text Price = null!;
        [Child] internal Node Shelf = null!;
        [Child] internal Node? Cushion = null;

        /// <summary>
        /// A button is required through its handler, so the method can stay empty.
        /// </summary>
        [Button("BtnBuy")]
        void Buy()
        {
        }
    }
}
