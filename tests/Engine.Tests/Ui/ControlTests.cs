/*
 * Plays pointer input against buttons, toggles, sliders and texts built from short layouts, and
 * checks which control reacts and which events it raises. Show builds the layout and returns its
 * root, then Click or the separate Press, DragTo and Release act at screen positions. Listeners
 * write to _told, so the order of its entries is the order of events. Several tests depend on
 * frames passing, since protection against double clicks, OverUi and layout sizes change only with
 * Steps.
 */
namespace Wardens.Engine.Tests;

public sealed class ControlTests : UiTest
{
    readonly List<string> _told = [];

    void Listen(Button button)
    {
        button.WentDown += () => _told.Add("down");
        button.CameUp += () => _told.Add("up");
        button.Clicked += () => _told.Add("click");
    }

    [Fact]
    public void A_press_released_outside_the_button_is_no_click()
    {
        var button = Show("""<button name="Ok" size="100 40"/>""").Find("Ok")!;
        Listen(button.Get<Button>()!);
        // A full click gives down, up and click. The dragged press that follows still gets its up,
        // but no click.
        Click(button);
        Press(Center(button));
        DragTo(new(10, 10));
        Release();
        Assert.Equal(["down", "up", "click", "down", "up"], _told);
    }

    [Fact]
    public void The_second_press_of_a_double_click_never_hits_a_button_that_the_first_has_opened()
    {
        // Neither button has a position, so both lie in the middle and "Yes" opens right under the
        // pointer.
        var root = Show("""<button name="Buy" size="100 40"/><button name="Yes" size="100 40" active="false"/>""");
        Node buy = root.Find("Buy")!, yes = root.Find("Yes")!;
        buy.Get<Button>()!.Clicked += () => _told.Add("buy");
        yes.Get<Button>()!.Clicked += () => _told.Add("yes");
        Click(buy);
        // Pressing the same unchanged button twice counts twice. Only a button that has newly
        // appeared is protected.
        Click(buy);
        yes.Active = true;
        Click(yes);
        // Nor does it when it had to wait for a long frame to end.
        App.Input.Press();
        App.Step(0.5);
        Release();
        Assert.Equal(["buy", "buy"], _told);
        // After 20 frames, a third of a second, the protection has run out and the button answers.
        Steps(20);
        Click(yes);
        Assert.Equal("yes", _told[^1]);
        // The next question has the same answer.
        App.Pointers.IgnoreSecondClick(root);
        // IgnoreSecondClick starts the protection again although no node under root has appeared
        // or changed.
        Click(yes);
        Assert.Equal(["buy", "buy", "yes"], _told);
    }

    /// <summary>"Take off" stands where "Put on" stood. A price rises with each press, and takes the next one at once.</summary>
    [Fact]
    public void The_second_press_of_a_double_click_never_hits_a_button_that_the_first_has_changed()
    {
        // The first three buttons change with their click: one gets another text, one is disabled
        // and the toggle flips. Each must swallow the second press. "Raise" only swaps one number
        // for another, so it takes both.
        var root = Show("""
            <button name="Wear" size="100 40" text="Put on"/><button name="Last" size="100 40" at="left"/><toggle name="Keep" size="100 40" at="right"/>
            <button name="Raise" size="100 40" at="top" text="1"/>
            """);
        void On(string name, Action<Button> act)
        {
            var button = root.Find(name)!.Get<Button>()!;
            button.Clicked += () => _told.Add(name);
            button.Clicked += () => act(button);
            // A press on a disabled button raises Refused. This entry is missing from the expected
            // list, so the second press on "Last" is dropped without even a refusal.
            button.Refused += () => _told.Add("there is none left");
        }
        On("Wear", button => button.Node.GetAll<Text>()[0].Key = "Take off");
        On("Last", button => button.Interactable = false);
        On("Keep", _ => { });
        root.Find("Raise")!.GetAll<Text>()[0].Value = "0";
        On("Raise", button => button.Node.GetAll<Text>()[0].Value = $"{_told.Count}");
        foreach (var name in (string[])["Wear", "Last", "Keep", "Raise"])
        {
            Click(root.Find(name)!);
            Click(root.Find(name)!);
        }
        Assert.Equal(["Wear", "Last", "Keep", "Raise", "Raise"], _told);
        Steps(20);
        // The toggle was only protected for a while, so a later click flips it again.
        Click(root.Find("Keep")!);
        Assert.Equal("Keep", _told[^1]);
    }

    [Fact]
    public void A_disabled_button_greys_its_text_or_without_text_its_icon()
    {
        // "Minus" has nothing but its icon, which therefore turns grey. "Buy" has a text to grey,
        // so its icon keeps its colour.
        var root = Show("""<button name="Minus" disabledcolor="#808080"><image name="Sign"/></button><button name="Buy" disabledcolor="#808080" text="40"><image name="Sign"/></button>""");
        bool IsGrey(string name) => root.Find(name)!.Find("Sign")!.Get<Image>()!.Dim is not null;
        foreach (var button in root.GetAll<Button>()) button.Interactable = false;
        Assert.Equal((true, false), (IsGrey("Minus"), IsGrey("Buy")));
        root.Find("Minus")!.Get<Button>()!.Interactable = true;
        Assert.False(IsGrey("Minus"));
    }

    [Fact]
    public void A_button_can_be_destroyed_by_its_own_click()
    {
        var button = Show("""<button name="Ok" size="100 40"/>""").Find("Ok")!;
        // This listener is added before those of Listen, so they are called on a button that is
        // already destroyed.
        button.Get<Button>()!.Clicked += () => button.Destroy();
        Listen(button.Get<Button>()!);
        Click(button);
        // A node converts to false once it is destroyed.
        Assert.False(button);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_screen_hidden_before_its_first_fill_is_never_filled()
    {
        var root = Show("""<image name="Popup" size="400 300" active="false"/><button name="Close" size="100 40"/>""");
        var popup = root.Find("Popup")!;
        root.Find("Close")!.Get<Button>()!.Clicked += () => popup.Active = false;
        // The popup opens while the button is held down. The release then closes it before the
        // next frame, so the job ends at its first wait and never fills anything.
        Press(Center(root.Find("Close")!));
        popup.Active = true;
        popup.Add<Probe>().Run(Fill());
        Release();
        Steps(2);
        Assert.Empty(_told);

        IEnumerator<Wait> Fill()
        {
            yield return Wait.NextFrame;
            _told.Add("filled");
        }
    }

    [Fact]
    public void A_click_that_closes_a_popup_does_not_reach_the_world_behind_it()
    {
        var root = Show("""<image name="Popup" size="400 300"><button name="Close" size="100 40"/></image>""");
        root.Find("Close")!.Get<Button>()!.Clicked += () => root.Find("Popup")!.Destroy();
        Click(root.Find("Close")!);
        // The popup is gone by now, but the frame of the click must still count as over the UI, or
        // the world would take the same click.
        Assert.True(App.Input.OverUi);
        Steps(1);
        Assert.False(App.Input.OverUi);
    }

    /// <summary>
    /// In the first case a veil around the controls disables them. In the second an image that
    /// follows them lies on top and catches the clicks.
    /// </summary>
    [Theory]
    [InlineData("""<node with="Veil" interactable="false">{0}</node>""")]
    [InlineData("""{0}<image color="#000000"/>""")]
    public void Disabled_or_covered_controls_ignore_clicks(string around)
    {
        var root = Show(string.Format(around, """
            <button name="Ok" size="100 40" at="left"/><toggle name="T" size="100 40"/><slider name="S" size="100 40" at="right"/>
            """));
        Listen(root.Find("Ok")!.Get<Button>()!);
        foreach (var name in (string[])["Ok", "T", "S"]) Click(root.Find(name)!);
        Assert.Empty(_told);
        Assert.False(root.Find("T")!.Get<Toggle>()!.On);
        Assert.Equal(0, root.Find("S")!.Get<Slider>()!.Value);
        // The clicks are ignored by the controls but still belong to the UI, so the world behind
        // must not get them.
        Assert.True(App.Input.OverUi);
    }

    [Fact]
    public void A_small_button_also_takes_clicks_beside_it_unless_a_neighbour_is_nearer()
    {
        // A spans 20 around its centre and B begins 2 beyond its edge, so the widened areas of the
        // two overlap.
        var root = Show("""<image color="#000000"/><button name="A" size="20 20"/><button name="B" size="20 20" at="center 22 0"/>""");
        var (a, b) = (root.Find("A")!, root.Find("B")!);
        // This point is 10 outside A and still hits it. The one 30 from the centre is 20 outside
        // and falls through to the image.
        Assert.Equal(a, App.Pointers.Hit(Center(a) - new Vector2(20, 0)));
        // 9 from the centre is still inside A, so B's widened area must not win here, nor A's at
        // the mirrored point in B.
        Assert.Equal(a, App.Pointers.Hit(Center(a) + new Vector2(9, 0)));
        Assert.Equal(b, App.Pointers.Hit(Center(b) - new Vector2(9, 0)));
        Assert.Equal("image", App.Pointers.Hit(Center(a) - new Vector2(30, 0))!.Name);
    }

    [Fact]
    public void A_toggle_changes_before_its_click_event_and_raises_none_when_set_by_code()
    {
        var toggle = Show("""<toggle name="T" size="60 30"/>""").Find("T")!.Get<Toggle>()!;
        // The click listener subscribes first and is still told second, with the new state already
        // in On.
        toggle.Clicked += () => _told.Add($"click {toggle.On}");
        toggle.Changed += on => _told.Add($"changed {on}");
        Click(toggle.Node);
        // Setting On is silent. Set with notify raises Changed, but only when the value differs,
        // so the second of the two calls adds nothing.
        toggle.On = false;
        toggle.Set(true, notify: true);
        toggle.Set(true, notify: true);
        Assert.Equal(["changed True", "click True", "changed True"], _told);
    }

    [Fact]
    public void Exactly_one_toggle_of_a_group_is_on()
    {
        var root = Show("""<row name="G" with="ToggleGroup"><toggle name="A" size="60 30" on="true"/><toggle name="B" size="60 30"/></row>""");
        var (group, a, b) = (root.Find("G")!.Get<ToggleGroup>()!, root.Find("A")!.Get<Toggle>()!, root.Find("B")!.Get<Toggle>()!);
        group.Changed += index => _told.Add($"{index}");
        a.Changed += on => _told.Add($"A {on}");
        Click(b.Node);
        // A second click on the chosen toggle must not switch it off, or the group would have
        // none.
        Click(b.Node);
        Assert.True(b.On && !a.On);
        // Index moves the choice silently, for the group and for its toggles. Choose with notify
        // tells both, the toggle first.
        group.Index = 0;
        Assert.True(a.On && !b.On);
        group.Choose(1, notify: true);
        Assert.Equal(["A False", "1", "A False", "1"], _told);
    }

    [Fact]
    public void A_slider_keeps_to_whole_steps_and_to_its_bounds()
    {
        var slider = Show("""<slider name="S" size="200 30" value="7" max="10" whole="true"/>""").Find("S")!.Get<Slider>()!;
        slider.Changed += value => _told.Add($"{value}");
        Assert.Equal(7, slider.Value);
        // Raising the lower bound pulls the value of 7 up with it.
        slider.Min = 8;
        Assert.Equal(8, slider.Value);
        slider.Min = 0;
        // Halves round up here: 2.5 becomes 3, not the even 2.
        slider.Value = 2.5f;
        Assert.Equal(3, slider.Value);
        slider.Set(99, notify: true);
        // 38 left of the middle is 62 of 200, about 3.1 on a scale to 10, and snaps to 3. The drag
        // far past the end stops at 10.
        Press(Center(slider.Node) + new Vector2(-38, 0));
        DragTo(Center(slider.Node) + new Vector2(500, 0), steps: 1);
        Assert.Equal(["10", "3", "10"], _told);
    }

    [Fact]
    public void A_text_knows_its_size_at_once_and_its_frame_resizes_with_the_layout()
    {
        var root = Show("""<column name="Frame" sprite="tooltip" pad="10" at="left"><text name="T" text="Go"/></column>""");
        var (frame, text) = (root.Find("Frame")!.Rect!, root.Find("T")!.Get<Text>()!);
        var before = frame.Size;
        text.Value = "Go on, the lanterns wait";
        // The text is measured on request, while the frame keeps its old size until the next step
        // lays it out.
        var size = text.PreferredSize;
        Assert.True(size.X > before.X);
        Assert.Equal(before, frame.Size);
        Steps(1);
        // The frame is the text plus a pad of 10 on each side.
        Assert.True(Vector2.Distance(size + new Vector2(20), frame.Size) < 0.01f);
    }

    [Fact]
    public void Clicks_ignore_masked_areas_and_veils_that_let_them_through()
    {
        Show("""
            <image name="Back"/>
            <node size="100 100" with="Mask"><button name="Half" size="100 100" at="left 50"/></node>
            <node with="Veil" catches="false"><button name="Ghost" size="100 100" at="bottom"/></node>
            """);
        // The mask shows x from 590 to 690 and the button covers 640 to 740. So 680 hits it, while
        // 700 lies on its hidden half and reaches the image behind.
        Assert.Equal("Half", App.Pointers.Hit(new(680, 360))!.Name);
        Assert.Equal("Back", App.Pointers.Hit(new(700, 360))!.Name);
        // The point lies on "Ghost", but its veil catches nothing, so the image behind is hit.
        Assert.Equal("Back", App.Pointers.Hit(new(640, 50))!.Name);
    }
}
