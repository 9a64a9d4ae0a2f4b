/*
 * Runs a small scripted tutorial over the lobby to check how the tutorial manager starts, guards
 * input and ends. The constructor builds a template node with TestTutorial on it and registers it
 * as an asset, and the tests start it by name through RunTutorial. TestTutorial leads from the
 * menu button to a button that a test may or may not create, and then ends.
 */
namespace Wardens.Game.Tests;

public sealed class TutorialTests : GameTest
{
    public TutorialTests()
    {
        Game.SignedIn();
        // Has to happen before the lobby appears, so that the lesson for the first name does not
        // run. A second tutorial is refused while one is running.
        Player.guideQuestInfo.SetTutorialDone(true);
        Game.App.Run(() => Ui.CurPanel<znUILobby>());
        var tutorial = new Node("Tutorial_Test", new Node("templates") { Active = false });
        var screen = tutorial.Add<Rect>();
        (screen.AnchorMin, screen.AnchorMax, screen.OffsetMin, screen.OffsetMax) = (Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero);
        tutorial.Add<Image>();
        // The nodes carry the same names as the steps that TestTutorial adds.
        foreach (var step in (string[])["Menu", "Late", "End"]) _ = new Node(step, tutorial);
        tutorial.Add<TestTutorial>();
        Game.App.Assets.Put(tutorial.Name, tutorial);
    }

    static znTutorialManager Manager => znTutorialManager.Instance;

    /// <summary>
    /// Valid only while a tutorial runs. It is the copy in play, not the registered template.
    /// </summary>
    TestTutorial Running => (TestTutorial)Manager.current!;

    void Wait(double seconds) => Game.Wait(seconds);

    [Fact]
    public void A_tutorial_accepts_only_presses_of_its_highlighted_button()
    {
        var ended = 0;
        Assert.True(Manager.RunTutorial("Tutorial_Test", () => ended++));
        Assert.False(Manager.RunTutorial("Tutorial_Test"));
        Wait(0.3);
        Game.Press("BtnQuest");
        // BtnQuest is not the highlighted button, so its press must open nothing.
        Assert.False(Ui.IsPopupShow());
        // The copy covers the button exactly, and only notifies the tutorial.
        Game.Press("BtnMenu");
        Assert.Equal("BtnMenu", Running.Heard);
        Assert.NotNull(Ui.CurPopup<znUILobbyMenu>());
        // The next button comes a little later.
        Wait(1);
        Assert.True(Manager.isRun);
        _ = new Node("BtnLate", Ui.GetNode(znUINode.Popup)).Add<Rect>();
        Wait(0.1);
        Game.Press("BtnLate");
        Wait(0.3);
        Assert.Equal((false, 1), (Manager.isRun, ended));
    }

    [Fact]
    public void A_missing_or_empty_tutorial_does_not_start_and_blocks_nothing()
    {
        // This asset exists but has no tutorial component, unlike the unknown name, for which
        // there is no asset.
        Game.App.Assets.Put("Tutorial_Empty", new Node("Tutorial_Empty", new Node("templates") { Active = false }));
        foreach (var name in (string[])["Tutorial_Unknown", "Tutorial_Empty"]) Assert.False(Manager.RunTutorial(name, () => Assert.Fail("It never began")));
        Assert.False(Manager.isRun);
        Game.Press("BtnMenu");
        Assert.True(Ui.IsPopupShow());
        Game.Back();
        Assert.False(Ui.IsPopupShow());
    }

    /// <param name="isLater">The step searches for its button one frame after it began.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_tutorial_that_cannot_find_its_button_ends(bool isLater)
    {
        Manager.RunTutorial("Tutorial_Test");
        // Set on the running copy before the menu is pressed, because the step Late reads it when
        // it begins.
        Running.IsLater = isLater;
        var battle = new Node("Battle").Add<Fight>();
        battle.SetState(znBattleState.Pause);
        Wait(0.3);
        Game.Press("BtnMenu");
        // The search for BtnLate begins with the press. It must still go on after 2.5 seconds and
        // have given up after 3.5.
        Wait(2.5);
        Assert.True(Manager.isRun);
        Wait(1);
        Assert.False(Manager.isRun);
        Game.Back();
        Assert.False(Ui.IsPopupShow());
        Assert.True(Player.guideQuestInfo.tutorialDone);
        // The battle was paused before; the end of the tutorial must set it going again.
        Assert.Equal(znBattleState.Play, battle.state);
    }

    sealed class Fight : znBattleSceneBase;
}

/// <summary>Opens the menu, then waits for a button that may never come.</summary>
public sealed class TestTutorial : znTutorial
{
    public string Heard { get; private set; } = "";

    public bool IsLater { get; set; }

    public override void Event_Click(string name)
    {
        Heard = name;
        // The highlighted copy only reports its name, so the tutorial itself has to pass the click
        // on to the lobby to open the menu.
        if (name == "BtnMenu") Ui.CurPanel<znUILobby>()!.Event_Click(name);
        Next();
    }

    protected override void AddSteps()
    {
        AddInit("Menu", () => EventBind(Find("BtnMenu")));
        AddInit("Late", () =>
        {
            // Searching a frame later takes another path than searching while the step begins;
            // both must end when the button is missing.
            if (IsLater) NextFrame(() => EventBind(Find("BtnLate")));
            else EventBind(Find("BtnLate"));
        });
        AddInit("End", () => EndDoneSave(true));
    }
}
