/*
 * Plays through controls that hold state between press and release or open something on top:
 * dropdowns, repeating buttons, dragged items, nested scroll views and tooltips. Each test shows
 * its own layout and collects events in _told, whose order and number matter as much as the state
 * of the controls. Several tests also prove that something does not happen, by checking that _told
 * gained nothing or that Errors is empty.
 */
namespace Wardens.Engine.Tests;

/// <summary>Controls that take more than a click.</summary>
public sealed class UseTests : UiTest
{
    readonly List<string> _told = [];

    [Fact]
    public void A_dropdown_opens_on_top_and_closes_on_a_choice_a_click_outside_or_Escape()
    {
        var root = Show("""
            <image name="Popup" size="400 300"><Dropdown name="D" width="200" at="bottom 0 10"/></image>
            <image name="Over" at="bottom" size="1280 240"/>
            """);
        var dropdown = root.Find("D")!.Get<Dropdown>()!;
        // Over covers the lower 240 of the screen, and with it the dropdown. It is hidden while
        // the dropdown is clicked and shown again before the choice, so that click arrives only if
        // the open list lies above it.
        root.Find("Over")!.Active = false;
        dropdown.Changed += index => _told.Add(dropdown.Options[index]);
        dropdown.SetOptions("one", "two", "three");
        Assert.Equal("one", root.Find("D")!.Find("Text")!.Get<Text>()!.Value);
        Click(dropdown.Node);
        root.Find("Over")!.Active = true;
        Click(root.Find("Choices")!.Find("List")!.Get<List>()!.FindCell(2)!);
        // "three" is the first entry, so SetOptions chose "one" without raising Changed.
        Assert.Equal(("three", false), (_told[0], dropdown.IsOpen));

        root.Find("Over")!.Active = false;
        Click(dropdown.Node);
        // This corner lies outside both the list and the popup.
        Press(new(5, 5));
        Release();
        Assert.False(dropdown.IsOpen);

        // The key that closes the list closes nothing else.
        Click(dropdown.Node);
        App.Input.PressKey(Microsoft.Xna.Framework.Input.Keys.Escape);
        App.Step();
        Assert.Equal((false, false), (dropdown.IsOpen, App.Input.WasKeyPressed(Microsoft.Xna.Framework.Input.Keys.Escape)));

        // A long list opens at the chosen option.
        dropdown.SetOptions(Enumerable.Range(0, 50).Select(option => $"{option}"));
        dropdown.Set(40);
        Click(dropdown.Node);
        var choices = root.Find("Choices")!;
        // A list makes cells just around what is in view, so a cell 40 shows that it opened there.
        Assert.NotNull(choices.Find("List")!.Get<List>()!.FindCell(40));
        root.Find("Popup")!.Destroy();
        // A destroyed node counts as false: the open list goes with the popup that holds its
        // dropdown.
        Assert.False(choices);
        // Set(40) changed the choice from code and was not reported.
        Assert.Equal(["three"], _told);
    }

    /// <summary>The system strikes a held key again and again: that would close one screen after the other.</summary>
    [Fact]
    public void A_held_key_counts_once()
    {
        const Microsoft.Xna.Framework.Input.Keys key = Microsoft.Xna.Framework.Input.Keys.Escape;
        var counted = 0;
        for (var frame = 0; frame < 4; frame++)
        {
            App.Input.PressKey(key);
            App.Step();
            if (App.Input.WasKeyPressed(key)) counted++;
        }
        Assert.Equal(1, counted);
        // The release inside Strike ends the hold, so the next press counts anew.
        Strike(key);
        App.Input.PressKey(key);
        App.Step();
        Assert.True(App.Input.WasKeyPressed(key));
    }

    [Theory]
    [InlineData(false, 0.55, 1, "ended 1")]
    [InlineData(false, 0.98, 5, "ended 5")]
    [InlineData(true, 0.98, 6, "ended 6")]
    [InlineData(false, 0.2, 0, "ended 1")]
    public void A_held_button_repeats_and_a_tap_counts_once(bool hurries, double held, int repeats, string told)
    {
        var repeat = Show("""<button name="B" size="100 40" with="Repeat"/>""").Find("B")!.Get<Repeat>()!;
        repeat.Hurries = hurries;
        var count = 0;
        // Repeated gets the running count, starting at 1, and the answer here is true each time.
        repeat.Repeated = so => (count = so) > 0;
        repeat.Ended += so => _told.Add($"ended {so}");
        Press(Center(repeat.Node));
        // Turns seconds into steps: 0.55 gives 33 and one repeat, 0.98 gives 58 and five, or six
        // when it hurries. At 0.2 the 12 steps bring no repeat, yet Ended reports 1, so a tap
        // still counts once.
        Steps((int)(held * 60));
        Release();
        Assert.Equal(repeats, count);
        Assert.Equal([told], _told);

        // A button that is not interactable reports neither repeats nor an end.
        repeat.Node.Get<Button>()!.Interactable = false;
        Click(repeat.Node);
        Assert.Equal([told], _told);
    }

    [Fact]
    public void A_held_button_pauses_while_the_pointer_is_outside()
    {
        var repeat = Show("""<button name="B" size="100 40" with="Repeat"/>""").Find("B")!.Get<Repeat>()!;
        var count = 0;
        repeat.Repeated = so => (count = so) > 0;
        Press(Center(repeat.Node));
        DragTo(Center(repeat.Node) + new Vector2(0, 100));
        Steps(60);
        // A full second outside brings nothing, though nearly as long a hold inside gives five
        // repeats.
        Assert.Equal(0, count);
        DragTo(Center(repeat.Node));
        Steps(10);
        // The hold was paused, not ended: back inside, it repeats without a new press.
        Assert.InRange(count, 1, 3);
        Release();
    }

    [Fact]
    public void Leaving_the_window_ends_holding_and_dragging()
    {
        var root = Show("""
            <button name="B" size="100 40" with="Repeat"/>
            <image name="From" size="100 100" at="left" with="DragSource"/>
            <image name="To" size="100 100" at="right" with="DropTarget"/>
            """);
        var (repeat, from, to) = (root.Find("B")!.Get<Repeat>()!, root.Find("From")!.Get<DragSource>()!, root.Find("To")!);
        // Any repeat after the window is left would throw here and fail the test.
        repeat.Repeated = _ => throw new InvalidOperationException("nobody holds it");
        repeat.Ended += so => _told.Add($"ended {so}");
        to.Get<DropTarget>()!.Dropped += node => _told.Add($"drop {node.Name}");
        from.Ended += () => _told.Add("end");
        Press(Center(repeat.Node));
        App.Input.LeaveWindow();
        Steps(60);
        Press(Center(from.Node));
        DragTo(Center(to));
        // The pointer is over the target, but leaving the window ends the drag without a drop, and
        // the later Release adds nothing.
        App.Input.LeaveWindow();
        Steps(1);
        Release();
        // The held button tells nothing either: its Ended would have added "ended".
        Assert.Equal(["end"], _told);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_dragged_item_follows_the_pointer_as_a_copy_and_drops_before_the_drag_ends()
    {
        var root = Show("""
            <image name="From" size="100 100" at="left" with="DragSource"><image name="Inner" size="40"/></image>
            <image name="To" size="100 100" at="right" with="DropTarget"/>
            """);
        var (from, to) = (root.Find("From")!.Get<DragSource>()!, root.Find("To")!.Get<DropTarget>()!);
        to.Dropped += node => _told.Add($"drop {node.Name}");
        from.Ended += () => _told.Add("end");
        Press(Center(from.Node));
        DragTo(new(600, 200));
        // The centre of the copy sits on the pointer, while its size stays that of the source.
        Assert.Equal(new Vector2(600, 200), Center(from.Copy!));
        Assert.Equal(new Vector2(100), from.Copy!.Rect!.Size);
        DragTo(Center(to.Node));
        Release();
        Assert.Null(from.Copy);
        Assert.Equal(["drop From", "end"], _told);

        // The handler gets the source itself, not the copy, and may destroy it in the middle of
        // the drop.
        to.Dropped += node => node.Destroy();
        Press(Center(from.Node));
        DragTo(Center(to.Node));
        Release();
        // The destroyed source raises no second "end".
        Assert.Equal(["drop From", "end", "drop From"], _told);
        // Counts living children: just To is left, so both the source and its copy are gone.
        Assert.Equal(2, root.Children.Count(child => child) + 1);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_drag_across_the_direction_of_an_inner_list_scrolls_the_page()
    {
        var root = Show("""
            <scrollview name="Page" size="400 300"><column name="Content"><image height="200"/>
              <scrollview name="Inner" size="400 100" horizontal="true" vertical="false"><row name="Content"><image size="900 100"/></row></scrollview>
              <scrollview name="Short" size="400 100"><column name="Content"><image size="400 50"/></column></scrollview>
              <image height="300"/></column></scrollview>
            """);
        var (page, inner) = (root.Find("Page")!.Get<ScrollView>()!, root.Find("Inner")!.Get<ScrollView>()!);
        Press(Center(inner.Node));
        // Mostly upwards, so the press on the sideways list moves the page; the next drag runs
        // mostly sideways and moves the list.
        DragTo(Center(inner.Node) + new Vector2(4, 60));
        Release();
        // The page has moved, so the centre is worked out again.
        Press(Center(inner.Node));
        DragTo(Center(inner.Node) + new Vector2(-60, 4));
        Assert.True(page.Position.Y >= 60);
        Assert.Equal(-60, inner.Position.X);
        Release();

        // An inner list that is fully in view leaves all scrolling to the page.
        page.MoveTo(new(0, 100));
        Steps(1);
        Press(Center(root.Find("Short")!));
        DragTo(Center(root.Find("Short")!) + new Vector2(0, 60));
        // The content of Short is 50 high in a view of 100, so the whole drag goes to the page:
        // 100 + 60.
        Assert.Equal(160, page.Position.Y);
    }

    [Fact]
    public void A_tooltip_stays_on_the_screen_and_closes_on_the_next_press()
    {
        var root = Show("""
            <image name="Corner" size="40" at="top right"/>
            <Tooltip name="Tip1" Title.text="Shield wall" Text.text="Halves the damage of the front row." active="false"/>
            """);
        var tooltip = root.Find("Tip1")!;
        tooltip.Get<Tooltip>()!.PointAt(root.Find("Corner")!);
        var rect = tooltip.Rect!;
        // Corner fills x 1240 to 1280 and y 680 to 720. The tooltip must open below it and stop at
        // the right edge of the screen.
        Assert.True(tooltip.Active && rect.FromLocal(rect.Local.Max).X <= 1280 && rect.FromLocal(rect.Local.Max).Y <= 680);
        // The box is pushed inwards, but its tip still points at Corner, whose centre is at 1260.
        Assert.InRange(Center(tooltip.Find("Tip")!).X, 1240, 1270);
        Steps(2);
        Press(new(5, 5));
        Steps(1);
        Assert.False(tooltip.Active);
    }
}
