/*
 * Checks how rectangles get size and place from anchors, parents and children. The constructor
 * makes a bare UiRoot node, and Add hangs sized nodes below it for the tests to change and
 * measure. Sizes fitted to children come only with a step or LayoutNow.
 */
namespace Wardens.Engine.Tests;

public sealed class RectTests : EngineTest
{
    readonly Node _root;

    public RectTests()
    {
        _root = new Node("root");
        _root.Add<UiRoot>();
    }

    Node Add(Node parent, Vector2 size)
    {
        var node = new Node("node", parent);
        node.Add<Rect>().Size = size;
        return node;
    }

    [Fact]
    public void Anchored_corners_follow_the_size_of_the_window()
    {
        var bar = Add(_root, new(100, 40));
        (bar.Rect!.AnchorMin, bar.Rect.AnchorMax) = (new(0, 1), new(1, 1));
        (bar.Rect.OffsetMin, bar.Rect.OffsetMax) = (new(24, -56), new(-24, -16));
        // x runs from 24 to 1600 - 24 and y from 720 - 56 to 720 - 16, which gives 1552 by 40
        // around (800, 684).
        App.Screen.Resize(1600, 720);
        Assert.Equal(new Vector2(1552, 40), bar.Rect.Size);
        Assert.Equal(new Vector3(800, 684, 0), bar.WorldPosition);
        // 1024 by 768 pixels make 1280 by 960 units, so the centre lies at 960 - 36 = 924.
        App.Screen.Resize(1024, 768);
        Assert.Equal(new Vector2(1280, 960), App.Screen.Size);
        Assert.Equal(new Vector3(640, 924, 0), bar.WorldPosition);
    }

    [Fact]
    public void A_node_keeps_its_world_position_when_its_size_or_parent_changes()
    {
        var icon = Add(Add(_root, new(300, 200)), new(50, 50));
        icon.WorldPosition = new(700, 300, 0);
        // Place counts from the centre of the parent, here (640, 360).
        Assert.Equal(new Vector2(60, -60), icon.Rect!.Place);
        icon.Rect.Size = new(80, 80);
        Assert.Equal(new Vector3(700, 300, 0), icon.WorldPosition);
        icon.MoveTo(_root, keepPlace: true);
        Assert.Equal(new Vector3(700, 300, 0), icon.WorldPosition);
    }

    [Fact]
    public void A_fitting_frame_resizes_with_the_next_layout_or_at_once_on_request()
    {
        var frame = Add(_root, new(10, 10));
        var fit = frame.Add<Fit>();
        (fit.Width, fit.Height) = (true, true);
        var column = frame.Add<Group>();
        (column.Flow, column.Pad, column.Gap) = (Flow.Column, new(10, 20, 10, 20), new(0, 5));
        var line = Add(frame, new(200, 30));
        Add(frame, new(120, 30));
        Steps(1);
        // The widest child plus padding, 200 + 20, by 20 + 30 + 5 + 30 + 20.
        Assert.Equal(new Vector2(220, 105), frame.Rect!.Size);

        line.Rect!.Size = new(300, 50);
        Assert.Equal(220, frame.Rect.Size.X);
        frame.Rect.LayoutNow();
        Assert.Equal(new Vector2(320, 125), frame.Rect.Size);
        line.Active = false;
        Steps(1);
        // A hidden child takes its gap along: 20 + 30 + 20.
        Assert.Equal(new Vector2(140, 70), frame.Rect.Size);
    }
}
