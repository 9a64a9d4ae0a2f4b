/*
 * Drives scroll views and lists with a simulated pointer and wheel. Fill puts markup into a 200 by
 * 300 view in the middle of a 1280 by 720 screen, so it covers x 540 to 740 and y 210 to 510. It
 * also sets _view and _root, so it has to run before a test uses them; tests with other layouts
 * call Show themselves. World y grows upwards while the scroll position grows towards the end, so
 * dragging up scrolls forward.
 */
namespace Wardens.Engine.Tests;

public sealed class ScrollTests : UiTest
{
    const string View = """<scrollview name="View" size="200 300" with="Mask"><column name="Content" stretch="true">{0}</column></scrollview>""";

    ScrollView _view = null!;
    Node _root = null!;

    void Fill(string content)
    {
        _root = Show(string.Format(View, content));
        _view = _root.Find("View")!.Get<ScrollView>()!;
    }

    [Fact]
    public void The_scroll_position_runs_from_zero_to_the_hidden_length()
    {
        Fill("""<image height="1000"/>""");
        // Normalized runs the other way: 1 at the start and 0 at the end, which lies at 1000 - 300
        // = 700.
        Assert.Equal((Vector2.Zero, 1), (_view.Position, _view.Normalized));
        Assert.Equal(Vector3.Zero, _view.Content!.Position);
        _view.Normalized = 0;
        Assert.Equal(new Vector2(0, 700), _view.Position);
        _view.MoveTo(new(0, 9999));
        Assert.Equal(0, _view.Normalized);
        // Shorter content pulls the position back to its new end, 500 - 300.
        _root.Find("image")!.Rect!.Size = new(200, 500);
        Steps(1);
        Assert.Equal(new Vector2(0, 200), _view.Position);
    }

    [Fact]
    public void A_drag_that_starts_on_a_button_scrolls_and_bounces_back_at_the_end()
    {
        Fill("""<button name="B" height="1000"/>""");
        var told = new List<string>();
        _root.Find("B")!.Get<Button>()!.CameUp += () => told.Add("up");
        _root.Find("B")!.Get<Button>()!.Clicked += () => told.Add("click");
        Press(new(640, 300));
        DragTo(new(640, 400));
        Assert.Equal(100, _view.Position.Y);
        Release();
        Steps(30);
        // The drag itself ends at 100; the glide after the release has to carry the view on, but
        // not to the end at 700.
        Assert.InRange(_view.Position.Y, 120, 690);
        // A press that became a drag still reports coming up, but no click.
        Assert.Equal(["up"], told);

        _view.MoveTo(default);
        Press(new(640, 400));
        DragTo(new(640, 300));
        // Beyond the start the view yields far less than the 100 the pointer travels, and after
        // the release it returns to exactly 0.
        Assert.InRange(_view.Position.Y, -60, -10);
        Release();
        Steps(60);
        Assert.Equal(0, _view.Position.Y);
    }

    [Fact]
    public void A_drag_right_after_a_click_scrolls_at_once()
    {
        Fill("""<toggle name="T" height="1000"/>""");
        Press(new(640, 300));
        Release();
        Press(new(640, 300));
        DragTo(new(640, 400));
        Assert.Equal(100, _view.Position.Y);
    }

    [Theory]
    [InlineData(300, 1)]
    [InlineData(400, 0)]
    public void A_slipping_press_is_still_a_click_where_nothing_can_scroll(int height, int clicks)
    {
        // A height of 300 just fills the view, so a slip of 9 stays a click. At 400 there is
        // something to scroll and the same slip becomes a drag.
        Fill($"""<button name="B" height="{height}"/>""");
        var told = 0;
        _root.Find("B")!.Get<Button>()!.Clicked += () => told++;
        Press(new(640, 360));
        DragTo(new(640, 369));
        Release();
        Assert.Equal(clicks, told);
    }

    [Fact]
    public void A_flung_list_glides_equally_far_at_any_refresh_rate()
    {
        Fill("""<image height="2000"/>""");
        // Drags at 600 units a second for 0.3 seconds at any rate: 18 pictures at 60 a second or 3
        // at 10, both from 220 to 400. The result is the position three seconds after the release.
        float Fling(int pictures)
        {
            _view.MoveTo(default);
            App.Input.Move(new(640, 220));
            App.Input.Press();
            for (var picture = 1; picture <= pictures * 3 / 10; picture++)
            {
                App.Advance(1d / pictures);
                App.Input.Move(new(640, 220 + 600f * picture / pictures));
            }
            // The last move came after the last Advance of the loop, so one more picture has to
            // take it in before the release.
            App.Advance(1d / pictures);
            App.Input.Release();
            for (var picture = 0; picture < 3 * pictures; picture++) App.Advance(1d / pictures);
            return _view.Position.Y;
        }
        var usual = Fling(60);
        Assert.InRange(usual, 300, 600);
        Assert.All([30, 20, 10], pictures => Assert.Equal(usual, Fling(pictures), 0.1f * usual));
    }

    [Fact]
    public void The_wheel_scrolls_until_the_view_is_locked()
    {
        Fill("""<image height="1000"/>""");
        App.Input.Move(new(640, 360));
        App.Input.Scroll(-1);
        Steps(20);
        var there = _view.Position.Y;
        Assert.InRange(there, 50, 200);
        // A quick turn of the wheel brings several notches before the first has moved the page.
        for (var notch = 0; notch < 3; notch++)
        {
            App.Input.Scroll(-1);
            Steps(2);
        }
        Steps(20);
        // Each notch adds its full distance although the one before is still moving the page: one
        // notch earlier and three now make four.
        Assert.Equal(there * 4, _view.Position.Y, 0.1f);
        there = _view.Position.Y;
        _view.Locked = true;
        App.Input.Scroll(-1);
        Press(new(640, 300));
        DragTo(new(640, 400));
        Assert.Equal(there, _view.Position.Y);
    }

    [Fact]
    public void A_list_creates_only_visible_cells()
    {
        Fill("""<image height="100"/><list name="L" columns="2" gap="0 10"><image size="90 40"><text name="T" text="?"/></image></list>""");
        var list = _root.Find("L")!.Get<List>()!;
        list.Fill = (index, cell) => cell.Find("T")!.Get<Text>()!.Value = $"row {index}";
        string? Row(int index) => list.FindCell(index)?.Find("T")!.Get<Text>()!.Value;

        list.SetCount(100);
        Assert.Equal(("row 0", null), (Row(0), Row(99)));
        // The image leaves 200 of the view, filled by four rows of 40 + 10 with two cells each;
        // one spare row is allowed.
        Assert.InRange(list.Node.Children.Count, 8, 10);
        list.MoveTo(50, 20);
        // Cell 50 starts a row 20 below the upper edge. The gap takes 10 of that, so the row of
        // cell 49 still shows.
        Assert.Equal(("row 50", "row 49", null), (Row(50), Row(49), Row(0)));
        Assert.Equal(510 - 20, list.FindCell(50)!.Rect!.FromLocal(list.FindCell(50)!.Rect!.Local.Max).Y, 0.1f);
        list.MoveTo(int.MaxValue);
        Assert.Equal("row 99", Row(99));
        list.SetCount(101, toStart: false);
        Steps(1);
        Assert.InRange(list.Node.Children.Count, 8, 18);

        Press(new(640, 300));
        DragTo(new(640, 220));
        Release();
        // Three cells need 100 + 40 + 10 + 40 = 190, less than the view, so the position must end
        // at 0 even right after a drag.
        list.SetCount(3);
        Steps(20);
        Assert.Equal((0, "row 0", "row 2", null), (_view.Position.Y, Row(0), Row(2), Row(3)));
        list.SetCount(0);
        list.MoveTo(5);
        Assert.Null(Row(0));
    }

    [Fact]
    public void A_reused_cell_keeps_no_state_or_listeners()
    {
        Fill("""<list name="L"><button height="100"><image name="New" active="false"/><text name="Price" with="Counter"/></button></list>""");
        var list = _root.Find("L")!.Get<List>()!;
        var clicks = 0;
        list.Fill = (index, cell) =>
        {
            // Fill adds a listener on each call, so the list has to drop the old ones: if Refresh
            // kept them, one click on row 0 would count more than 1.
            cell.Get<Button>()!.Clicked += () => clicks += index + 1;
            // Fill does not hide the image for other rows, so a cell that once showed row 0 must
            // get its first state back from the list.
            if (index == 0) cell.Find("New")!.Active = true;
            cell.Find("Price")!.Get<Counter>()!.Number = 1000;
        };
        list.SetCount(50);
        Steps(2);
        list.Refresh();
        Assert.Equal("1,000", list.FindCell(0)!.Find("Price")!.Get<Text>()!.Value);
        Click(list.FindCell(0)!);
        Assert.Equal(1, clicks);
        list.MoveTo(20);
        list.MoveTo(30);
        foreach (var index in (int[])[30, 31, 32]) Assert.False(list.FindCell(index)!.Find("New")!.Active);
    }

    [Fact]
    public void Rows_below_a_growing_row_move_down()
    {
        Fill("""<list name="L" gap="0 10"><column at="wide"><image name="A" height="40"/><image name="More" height="60" active="false"/></column></list>""");
        var list = _root.Find("L")!.Get<List>()!;
        list.Fill = (index, cell) => cell.Find("More")!.Active = index == 1;
        list.SetCount(20);
        Steps(1);
        float Top(int index) => list.FindCell(index)!.Rect!.FromLocal(list.FindCell(index)!.Rect!.Local.Max).Y;
        Assert.Equal([50, 110], [Top(0) - Top(1), Top(1) - Top(2)]);
        list.FindCell(0)!.Find("More")!.Active = true;
        Steps(1);
        Assert.Equal([110, 110], [Top(0) - Top(1), Top(1) - Top(2)]);
        // Twenty rows of 40 with 19 gaps make 990, and the two open images add 60 each.
        Assert.Equal(20 * 50 - 10 + 120, _view.Content!.Rect!.Size.Y);
    }

    [Fact]
    public void A_list_that_scrolls_into_sight_gets_its_full_height_at_once()
    {
        Fill("""<image name="Above" height="400"/><list name="L"><column at="wide"><image height="50"/></column></list><image height="20"/>""");
        _root.Find("L")!.Get<List>()!.SetCount(3);
        Steps(1);
        // At 400 the image above pushed the list out of the view; at 100 the list comes into
        // sight, and one step must settle its height.
        _root.Find("Above")!.Rect!.Size = new(200, 100);
        Steps(1);
        Assert.Equal(100 + 3 * 50 + 20, _view.Content!.Rect!.Size.Y);
    }

    [Fact]
    public void A_nested_list_that_appears_does_not_move_the_view()
    {
        Fill("""<list name="L"><column at="wide"><list name="Inner"><column at="wide"><image height="100"/></column></list></column></list>""");
        var list = _root.Find("L")!.Get<List>()!;
        list.Fill = (index, cell) => cell.Find("Inner")!.Get<List>()!.SetCount(1 + index % 2);
        list.SetCount(20);
        Steps(1);
        _view.MoveTo(new(0, 500));
        Steps(1);
        Assert.Equal(500, _view.Position.Y, 0.1f);
    }

    [Fact]
    public void Rows_cut_by_the_edge_of_the_view_fade_out()
    {
        var list = Show("""<list name="L" size="200 100" scrolls="true" gap="0 10"><image size="100 40"/></list>""").Find("L")!.Get<List>()!;
        var mask = list.Node.Get<Mask>()!;
        list.SetCount(10);
        // Rows start at 0, 50 and 100, so the lower edge at 100 cuts none.
        Assert.Equal((0, 0), (mask.Head, mask.Foot));
        list.MoveTo(1, offset: 20);
        // The view now spans 30 to 130. Head equals the 10 still seen of row 0; of row 2 there are
        // 30 in view, yet Foot is 20.
        Assert.Equal((10, 20), (mask.Head, mask.Foot));
        list.MoveTo(9);
        // The end position, 490 - 100 = 390, is just where row 7 stops, so no row is cut.
        Assert.Equal((0, 0), (mask.Head, mask.Foot));
    }

    [Fact]
    public void A_list_without_a_scroll_view_shows_all_cells_or_scrolls_by_itself()
    {
        var root = Show("""
            <list name="All" at="left"><image size="100 50"/></list>
            <list name="Own" size="200 120" scrolls="true" sideways="true"><image size="100 50"/></list>
            """);
        var (all, own) = (root.Find("All")!.Get<List>()!, root.Find("Own")!.Get<List>()!);
        all.SetCount(20);
        own.SetCount(20);
        Assert.NotNull(all.FindCell(19));
        Assert.Null(own.FindCell(19));
        Press(new(640, 360));
        DragTo(new(540, 360));
        // Sideways, scrolling forward makes the position negative.
        Assert.Equal(-100, own.View!.Position.X);
        Assert.NotNull(own.FindCell(2));
    }
}
