/*
 * Checks the At, Along and In queries of App.Colliders against small scenes that each test builds.
 * Box makes a node with a 2 by 2 collider around its position, and Names joins the answer into one
 * string, so that the order of the hits is compared as well as their number. The tests move,
 * switch and turn nodes between queries without running a step, so a query must work from the
 * present state of the scene.
 */
namespace Wardens.Engine.Tests;

/// <summary>Hits of skills and taps on figures rest on these answers.</summary>
public sealed class ColliderTests : EngineTest
{
    static Collider Box(string name, float x, float y, int? order = null, Node? parent = null, string layer = "")
    {
        var box = new Node(name, parent) { Position = new(x, y, 0), DrawOrder = order, Layer = layer }.Add<Collider>();
        box.Size = new(2, 2);
        return box;
    }

    static string Names(IReadOnlyList<Collider> found) => string.Join(" ", found.Select(c => c.Node.Name));

    [Fact]
    public void Colliders_are_found_in_drawing_order_front_first()
    {
        var back = new Node("back") { DrawOrder = 10 };
        Box("b", 0, 0, parent: back);
        Box("lamp", 0, 0, parent: Box("c", 0, 0, parent: back).Node);
        Box("front", 0, 0, order: 20);
        Box("ground", 0, 0);
        // The lamp is a child of c and so lies in front of it, and c is a newer sibling of b. The
        // z of 5 does not matter, although the boxes stand at 0.
        Assert.Equal("front lamp c b ground", Names(App.Colliders.At(new(0.9f, 0.9f, 5))));
        // Puts b after c among the children, so b is drawn later and comes before both lamp and c
        // in the answer.
        back.Children[0].Index = 1;
        Assert.Equal("front b lamp c ground", Names(App.Colliders.At(default)));
    }

    [Fact]
    public void Collider_queries_use_current_positions_layers_and_switches()
    {
        var actors = new Node("actors") { Layer = "Character" };
        var near = Box("near", 0, 0, parent: actors);
        Box("far", 5, 0, parent: actors);
        var wall = Box("wall", 2.5f, 0, layer: "Wall");
        // The answer is front first and not nearest first: this line meets near before the others.
        Assert.Equal("wall far near", Names(App.Colliders.Along(new(-9, 0, 0), new(18, 0, 0))));
        Assert.Equal("far near", Names(App.Colliders.In(new(2.5f, 0, 0), new(4, 1), "Character")));
        // The second argument is a way to go and not an end point: -9 + 7.9 = -1.1, just short of
        // the left edge of near at -1.
        Assert.Empty(App.Colliders.Along(new(-9, 0, 0), new(7.9f, 0, 0)));

        actors.Position = new(0, 10, 0);
        Assert.Equal("near", Names(App.Colliders.At(new(0, 10, 0), "Character")));
        near.Enabled = false;
        wall.Node.Active = false;
        Assert.Empty(App.Colliders.Along(new(-9, 0, 0), new(18, 0, 0)));
        // The wall lies in this rectangle too, but its node is inactive, and near is left out
        // because its collider is disabled.
        Assert.Equal("far", Names(App.Colliders.In(new(0, 10, 0), new(50, 50))));
    }

    [Fact]
    public void A_draw_offset_does_not_move_the_collider()
    {
        var box = Box("box", 0, 0);
        box.Node.DrawOffset = new(3, 1);
        Assert.Single(App.Colliders.At(default));
        // This point would be inside if the offset counted, since the box reaches only 1 to each
        // side.
        Assert.Empty(App.Colliders.At(new(3, 1, 0)));
    }

    [Fact]
    public void A_collider_turns_and_flips_with_its_node()
    {
        var box = Box("box", 0, 0);
        box.Size = new(4, 1);
        box.Offset = new(2, 0);
        Assert.Single(App.Colliders.At(new(3, 0, 0)));
        box.Node.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI);
        Assert.Empty(App.Colliders.At(new(3, 0, 0)));
        // The box covered x from 0 to 4; half a turn about the y axis mirrors it to -4 to 0.
        Assert.Equal(-4, box.Min.X, 3);
        box.Node.Angle = 45;
        // Setting the angle replaces the half turn: the bar now runs from the origin up to the
        // right, to about (2.8, 2.8).
        Assert.Single(App.Colliders.At(new(2, 2, 0)));
        // This rectangle lies within the upright bounds of the bar but beside the bar itself, so a
        // test of bounds alone would fail here.
        Assert.Empty(App.Colliders.In(new(2.5f, 0.5f, 0), new(1, 1)));
        // No edges cross in these two cases: first the rectangle lies wholly in the bar, then the
        // bar wholly in the rectangle.
        Assert.Single(App.Colliders.In(new(1, 1, 0), new(0.1f, 0.1f)));
        Assert.Single(App.Colliders.In(default, new(90, 90)));
    }

    [Fact]
    public void A_layout_defines_a_collider_by_rectangle_or_by_points()
    {
        File.WriteAllText(Path.Combine(Folder, "stage.xml"), """
            <node size="100 100">
              <collider name="box" at="left bottom 10 10" size="40 20"/>
              <collider name="hook" points="0 0 30 0 30 10 10 10 10 30 0 30"/>
            </node>
            """);
        using var app = new App(new AppSetup { Data = Folder, Content = Folder });
        app.Assets.LoadNow<Node>("stage")!.Clone();
        // The node spans -50 to 50, so the box covers x from -40 to 0 and y from -40 to -20; this
        // point is just inside its upper right corner.
        Assert.Equal("box", Names(app.Colliders.At(new(-1, -21, 0))));
        Assert.Equal("hook", Names(app.Colliders.At(new(29, 9, 0))));
        // The notch of the hook is within its bounds but not part of its shape.
        Assert.Empty(app.Colliders.At(new(20, 20, 0)));
        Assert.Empty(Errors);
    }
}
