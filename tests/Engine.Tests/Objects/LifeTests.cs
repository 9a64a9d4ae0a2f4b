/*
 * Checks when nodes and components are created, activated, updated and destroyed, and what
 * cloning, moving and scene changes do to them. Most tests put a Probe on a node; it adds a line
 * of name, event and frame number to the shared list Probe.Calls, and its hooks let a test act in
 * the middle of an update or a destruction. Steps then runs whole frames, and the test compares
 * the recorded lines.
 */
namespace Wardens.Engine.Tests;

/// <summary>What the engine promises of nodes and components; hundreds of screens count frames on it.</summary>
public sealed class LifeTests : EngineTest
{
    /// <summary>
    /// The list is static and outlives a test, so it is emptied before each one.
    /// </summary>
    public LifeTests() => Probe.Calls.Clear();

    [Fact]
    public void A_component_added_in_an_update_is_created_at_once_and_starts_in_the_next_frame()
    {
        var maker = new Node("maker").Add<Probe>();
        Steps(1);
        // Runs in frame 2, after maker has started. It removes itself first, or each later frame
        // would make another node.
        maker.OnUpdate = () =>
        {
            maker.OnUpdate = null;
            new Node("made").Add<Probe>();
            Assert.Equal(["made created 2", "made activated 2"], Probe.Calls.Where(c => c.StartsWith("made")));
        };
        Steps(2);
        Assert.Equal(["made created 2", "made activated 2", "made started 3", "made update 3", "made late 3"], Probe.Calls.Where(c => c.StartsWith("made")));
        // A failed check inside the hook would be caught and logged like any error in a component,
        // so the errors must be looked at too.
        Assert.Empty(Errors);
    }

    [Fact]
    public void Children_of_a_clone_are_created_before_their_parents_and_inactive_ones_too()
    {
        var template = new Node("parent") { Active = false };
        template.Add<Probe>();
        new Node("child", template) { Active = false }.Add<Probe>();
        // Drops what building the template recorded; only the clone counts from here.
        Probe.Calls.Clear();

        var copy = template.Clone();
        // The inactive copies are created but not activated.
        Assert.Equal(["child created 0", "parent created 0"], Probe.Calls);

        copy.Active = true;
        Assert.Equal("parent activated 0", Probe.Calls[^1]);
        Steps(1);
        // The child is inactive itself, so it stays silent although its parent is now active.
        Assert.DoesNotContain(Probe.Calls, c => c.StartsWith("child") && !c.Contains("created"));
    }

    [Fact]
    public void Updates_run_by_order_then_by_age()
    {
        foreach (var (name, order) in new[] { ("b", 0), ("late", 5), ("c", 0), ("camera", -100) })
            new Node(name).Add<Probe>().Order = order;
        Steps(1);
        // Equal orders keep the order of creation: b was made before c, with another node in
        // between.
        Assert.Equal(["camera", "b", "c", "late"], Probe.Calls.Where(c => c.Contains("update")).Select(c => c.Split(' ')[0]));
    }

    [Fact]
    public void A_component_switched_on_during_a_frame_updates_in_the_next()
    {
        var first = new Node("first").Add<Probe>();
        var second = new Node("second").Add<Probe>();
        Steps(1);
        // first is older and updates before second, so second is switched off in frame 2 before
        // its own turn.
        first.OnUpdate = () => second.Node.Active = false;
        Steps(1);
        Assert.Equal("second deactivated 2", Probe.Calls.Last(c => c.StartsWith("second")));
        first.OnUpdate = () => second.Node.Active = true;
        Steps(1);
        // The activation is the last line for second, so it got no update in frame 3 although its
        // turn was still to come.
        Assert.Equal("second activated 3", Probe.Calls.Last(c => c.StartsWith("second")));
        first.OnUpdate = null;
        Steps(1);
        Assert.Equal(["second update 4", "second late 4"], Probe.Calls.Where(c => c.StartsWith("second")).TakeLast(2));
    }

    [Fact]
    public void A_destroyed_node_equals_null_at_once_and_ignores_calls()
    {
        var node = new Node("node");
        var probe = node.Add<Probe>();
        var pool = new List<Node> { node };
        node.Destroy();
        // The object still exists, but its comparison with null says true, also through references
        // that lists hold on to.
        Assert.True(node == null);
        Assert.True(pool[0] == null);
        Assert.False(probe);
        Assert.Null(App.Scene.Find("node"));
        Assert.Equal(["node deactivated 0", "node destroyed 0"], Probe.Calls.TakeLast(2));
        node!.Destroy();
        node.Active = true;
        node.MoveTo(new Node("other"), keepPlace: false);
        // The calls above add nothing: there is still one deactivation and one destruction.
        Assert.Equal(2, Probe.Calls.Count(c => c.Contains("destroyed") || c.Contains("deactivated")));
    }

    [Fact]
    public void A_destroyed_node_gets_no_updates_even_if_a_hook_reactivates_it()
    {
        var probe = new Node("node").Add<Probe>();
        Steps(1);
        // The hook runs in the middle of Destroy and must not bring the node back among the
        // updates.
        probe.OnDeactivated = () => probe.Node.Active = true;
        probe.Node.Destroy();
        Probe.Calls.Clear();
        Steps(2);
        Assert.Empty(Probe.Calls);
    }

    [Fact]
    public void A_child_moved_away_while_its_parent_is_destroyed_survives()
    {
        var pool = new Node("pool");
        var screen = new Node("screen");
        var icon = new Node("icon", screen);
        // The screen is deactivated before its children are destroyed, so a hook can still take
        // one out, as a pool does with its icons.
        screen.Add<Probe>().OnDeactivated = () => icon.MoveTo(pool, keepPlace: false);
        screen.Destroy();
        Assert.True(icon);
        Assert.Same(pool, icon.Parent);
        Assert.True(icon.ActiveInTree);
    }

    [Fact]
    public void A_loop_over_children_may_destroy_and_move_them()
    {
        var parent = new Node("parent");
        var other = new Node("other");
        foreach (var name in "abcdef") new Node(name.ToString(), parent);
        var seen = "";
        // The loop must neither fail nor skip when the list changes under it: with b gone, c still
        // gets its turn.
        foreach (var child in parent.Children)
        {
            seen += child.Name;
            if (child.Name is "b" or "e") child.Destroy();
            if (child.Name == "c") child.MoveTo(other, keepPlace: true);
        }
        Assert.Equal("abcdef", seen);
        Assert.Equal(["a", "d", "f"], parent.Children.Select(c => c.Name));
    }

    [Fact]
    public void A_search_below_a_node_finds_inactive_nodes_but_a_scene_search_does_not()
    {
        var root = new Node("root");
        var hidden = new Node("hidden", new Node("middle", root)) { Active = false };
        // The search goes down through middle, not just to the direct children.
        Assert.Same(hidden, root.Find("hidden"));
        Assert.Null(App.Scene.Find("hidden"));
        hidden.Active = true;
        Assert.Same(hidden, App.Scene.Find("hidden"));
    }

    [Fact]
    public void A_clone_refers_to_its_own_nodes_and_copies_no_listeners()
    {
        var cell = new Node("cell");
        var icon = new Node("icon", cell);
        var image = icon.Add<Probe>();
        var heard = 0;
        // Listens to the original only, so a Raise on the copy must leave the count at 0.
        image.Happened += () => heard++;
        var copy = cell.Clone();
        copy.Find("icon")!.Get<Probe>()!.Raise();
        Assert.Equal(0, heard);
        Assert.NotSame(icon, copy.Find("icon"));
    }

    [Fact]
    public void The_last_requested_scene_loads_after_the_old_one_is_destroyed()
    {
        var keeper = new Node("keeper");
        keeper.Persist();
        var old = new Node("old").Add<Probe>();
        string? between = null;
        // Reads the scene's name while the old one is being destroyed, to show that "Two" is not
        // in place yet.
        old.OnDestroyed = () => between = App.Scene.Name;
        App.LoadScene("One");
        App.LoadScene("Two");
        // LoadScene only notes the wish. The change comes with the next step, and the later call
        // replaces the earlier.
        Assert.True(old);
        Steps(1);
        Assert.False(old);
        Assert.True(keeper);
        Assert.Equal(("", "Two"), (between, App.Scene.Name));
    }

    [Fact]
    public void A_node_with_a_new_parent_keeps_its_world_position_or_its_local_one()
    {
        var far = new Node("far") { Position = new(100, 50, 0), Scale = new(2, 2, 1), Angle = 90 };
        var node = new Node("node") { Position = new(10, 20, 0) };
        node.MoveTo(far, keepPlace: true);
        Assert.Equal(0, Vector3.Distance(new(10, 20, 0), node.WorldPosition), 3);
        node.MoveTo(null, keepPlace: true);
        Assert.Equal(0, Vector3.Distance(new(10, 20, 0), node.Position), 3);
        // The local place (10, 20) is doubled to (20, 40), turned by 90 degrees to (-40, 20) and
        // added to (100, 50), which gives (60, 70).
        node.MoveTo(far, keepPlace: false);
        Assert.Equal(0, Vector3.Distance(new(60, 70, 0), node.WorldPosition), 3);
    }

    [Fact]
    public void A_draw_offset_moves_the_picture_with_its_children_but_not_the_position()
    {
        var body = new Node("body") { Position = new(10, 0, 0), Scale = new(2, 2, 1), DrawOffset = new(0, 3) };
        var spark = new Node("spark", body) { Position = new(1, 0, 0), DrawOffset = new(1, 0) };
        // The world place is 10 + 2 * 1 = 12. Offsets add up without the parent's scale: x gains
        // the spark's own 1, not 2, and y the body's 3.
        Assert.Equal((new(12, 0, 0), new(13, 3, 0)), (spark.WorldPosition, spark.SeenPosition));
        body.DrawOffset = new(0, 5);
        Assert.Equal(new(13, 5), spark.Flat.Translation);
        // A node that leaves its parent does not jump.
        spark.MoveTo(null, keepPlace: true);
        Assert.Equal((new(12, 0, 0), new(13, 5, 0)), (spark.WorldPosition, spark.SeenPosition));
        // On its way out the spark had to take over the body's 5 to stay where it is seen; on
        // return it must not be counted twice.
        spark.MoveTo(body, keepPlace: true);
        Assert.Equal((new(12, 0, 0), new(13, 5, 0)), (spark.WorldPosition, spark.SeenPosition));
    }

    /// <summary>Layouts are read on other threads, which make components too. By its number each finds its place among the updates.</summary>
    [Fact]
    public void Components_created_on_several_threads_have_unique_serials() =>
        Assert.Equal(100_000, ParallelEnumerable.Range(0, 100_000).Select(_ => new Loose().Serial).Distinct().Count());

    [Fact]
    public void A_component_that_throws_is_reported_once_and_stops_no_other()
    {
        // Throws in each frame it is called, yet three steps may leave only one message.
        new Node("bad").Add<Probe>().OnUpdate = () => throw new InvalidOperationException("broken");
        new Node("good").Add<Probe>();
        Steps(3);
        // good was added after bad, so its update in frame 3 shows that the exception did not end
        // the round.
        Assert.Contains("good update 3", Probe.Calls);
        Assert.Contains("Probe on bad", Assert.Single(Errors));
    }
}
