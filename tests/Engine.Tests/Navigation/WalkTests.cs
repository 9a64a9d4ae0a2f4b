/*
 * Lays out small maps of ground and obstacles, sets agents on them and steps the app to see where
 * they end up. Each test places its areas first, then calls Build, which also waits for the map to
 * be ready, and only then adds walkers. Positions are centres, so an edge lies half a size away
 * from them. The expected ranges follow from these edges.
 */
namespace Wardens.Engine.Tests;

/// <summary>Battles and the camp rely on these: walkers reach their destination, or stop sensibly where they cannot.</summary>
public sealed class WalkTests : EngineTest
{
    readonly List<Agent> _agents = [];

    static T Area<T>(float x, float y, float width, float height, float angle = 0) where T : Area, new()
    {
        // The node's position is the middle of the area, and the angle is in degrees.
        var area = new Node(typeof(T).Name) { Position = new(x, y, 0), Angle = angle }.Add<T>();
        area.Size = new(width, height);
        return area;
    }

    Agent Walker(float x, float y, Vector3? to = null)
    {
        var agent = new Node("walker") { Position = new(x, y, 0) }.Add<Agent>();
        // Without a goal its own place is the destination, so it stands still.
        agent.Destination = to ?? agent.Node.Position;
        _agents.Add(agent);
        return agent;
    }

    void Build()
    {
        App.Navigation.Build();
        // The map is not ready right after the call but one step later, so tests must not use it
        // before Build returns.
        Assert.False(App.Navigation.Ready);
        Steps(1);
        Assert.True(App.Navigation.Ready);
    }

    float Room(Agent agent) => App.Navigation.Map!.RoomAround(agent.Node.WorldPosition.AsVector2());

    [Theory]
    [InlineData(1 / 60d)]
    [InlineData(0.1)]
    public void A_crowd_passes_a_gap_and_comes_to_rest(double step)
    {
        Area<Ground>(0, 0, 30, 18);
        // The two obstacles end at y 1 and -1 and reach past the ground's edge at 9, so a gap 2
        // wide is the only way.
        Area<Obstacle>(0, 5.2f, 1, 8.4f);
        Area<Obstacle>(0, -5.2f, 1, 8.4f);
        Build();
        // Six columns and four rows: for i = 13 the remainder 1 gives x -11 and the whole quotient
        // 2 gives y 0.
        for (var i = 0; i < 24; i++) Walker(-12 + i % 6, -4 + i / 6 * 2, new(9, 0, 0));
        var pressed = new double[24];
        for (var time = 0d; time < 20; time += step)
        {
            App.Step(step);
            for (var i = 0; i < _agents.Count; i++)
            {
                var agent = _agents[i];
                Assert.True(Room(agent) > 0.2f, "through a wall");
                // Counts the seconds an agent has had another one nearer than 0.65 without a
                // break, and starts again from 0 once it is free. Short squeezes are allowed, up
                // to half a second.
                pressed[i] = _agents.Any(a => a != agent && Vector3.Distance(a.Node.Position, agent.Node.Position) < 0.65f) ? pressed[i] + step : 0;
                Assert.InRange(pressed[i], 0, 0.5);
            }
        }
        // All share one destination and cannot all stand on it, so coming to rest within 4.5 is
        // enough.
        Assert.All(_agents, a => Assert.InRange(Vector3.Distance(a.Node.Position, new(9, 0, 0)), 0, 4.5f));
        Assert.All(_agents, a => Assert.Equal(default, a.Velocity));
    }

    [Fact]
    public void A_blocked_walker_waits_at_the_wall_and_goes_on_when_it_is_gone()
    {
        Area<Ground>(0, 0, 20, 10);
        var wall = Area<Obstacle>(2, 0, 1, 12);
        Build();
        var agent = Walker(-8, 3, new(8, 0, 0));
        Steps(300);
        Assert.Equal(default, agent.Velocity);
        // The wall's near face is at x 1.5. It reaches past both edges of the ground, so the agent
        // waits at the spot nearest its goal, around y 0.
        Assert.InRange(agent.Node.Position.X, 0.9f, 1.5f);
        Assert.InRange(agent.Node.Position.Y, -0.3f, 0.3f);
        // No Build follows: the map must notice by itself that the obstacle is gone.
        wall.Node.Destroy();
        Steps(300);
        Assert.Equal(0, Vector3.Distance(new(8, 0, 0), agent.Node.Position), 1);
    }

    [Fact]
    public void A_walker_that_was_moved_goes_on_from_its_new_place()
    {
        Area<Ground>(0, 0, 20, 10);
        // It spans y from -5 to 3 on a ground that ends at 5, so the way leads over its upper end.
        Area<Obstacle>(0, -1, 1, 8);
        Build();
        var agent = Walker(-8, -3, new(8, -3, 0));
        Steps(30);
        agent.Node.Position = new(-2, -4, 7);
        Steps(1);
        // One step may move it only a little from the new place; it must not jump back to its old
        // path.
        Assert.InRange(Vector3.Distance(new(-2, -4, 7), agent.Node.Position), 0, 0.07f);
        Steps(360);
        // The destination has z 0, but the agent keeps the 7 it was given, as walking changes only
        // x and y.
        Assert.Equal(0, Vector3.Distance(new(8, -3, 7), agent.Node.Position), 1);

        // One that stands may be put anywhere, a wall included.
        agent.Node.Position = new(0, 0, 0);
        agent.Stopped = true;
        Steps(10);
        Assert.Equal(default, agent.Node.Position);
    }

    [Fact]
    public void Hunters_follow_a_moving_target_and_stop_at_its_side()
    {
        Area<Ground>(0, 0, 30, 20);
        // Turned by 45 degrees its corners reach about 4.24 from the middle, inside the circle of
        // 6 on which the target moves.
        Area<Obstacle>(0, 0, 6, 6, 45);
        Build();
        var target = Walker(4, 6);
        target.Radius = 1;
        var hunters = Enumerable.Range(0, 4).Select(i => Walker(-12, i * 2 - 3)).ToArray();
        for (var frame = 0; frame < 900; frame++)
        {
            // The target circles for 500 frames and then stands for 400, which lets the hunters
            // catch up.
            if (frame < 500) target.Node.Position = new(6 * MathF.Cos(frame / 150f), 6 * MathF.Sin(frame / 150f), 0);
            foreach (var hunter in hunters) hunter.Destination = target.Node.Position;
            App.Step();
        }
        Assert.All(hunters, h => Assert.InRange(Vector3.Distance(h.Node.Position, target.Node.Position), 1.3f, 1.6f));
    }

    [Fact]
    public void A_giant_can_walk_on_a_narrow_road()
    {
        Area<Ground>(0, 0, 40, 3);
        Build();
        var giant = Walker(-15, 0.4f, new(15, -1, 0));
        // The giant is 4 wide and the road 3, so its radius must not close the road to it.
        giant.Radius = 2;
        Steps(600);
        Assert.Equal(15, giant.Node.Position.X, 1);
    }

    [Fact]
    public void A_fast_walker_never_passes_through_a_wall()
    {
        Area<Ground>(0, 0, 20, 10);
        Area<Obstacle>(3, 0, 0.5f, 12);
        Build();
        var agent = Walker(0, 0, new(2.4f, 0, 0));
        // At 0.1 seconds a step this could cover 20 units, far more than the wall's thickness of
        // 0.5.
        agent.Speed = 200;
        agent.Acceleration = 1000;
        for (var i = 0; i < 20; i++)
        {
            App.Step(0.1);
            agent.Destination = agent.Node.Position + new Vector3(9, 1, 0);
            // The wall's near face is at 3 - 0.25 = 2.75.
            Assert.InRange(agent.Node.Position.X, 0, 2.75f);
        }
    }

    [Fact]
    public void Touching_grounds_are_connected_and_wall_hits_give_point_and_normal()
    {
        Area<Ground>(-5, 0, 10, 10);
        Area<Ground>(5, 0, 10, 10);
        // The points are relative to the node at y 10, so the triangle's base lies at y 4 and
        // overlaps both squares, which end at 5.
        Area<Ground>(0, 10, 4, 12).Points = [new(-2, -6), new(2, -6), new(0, 6)];
        Area<Obstacle>(6, 0, 2, 2, 45);
        Build();
        var walk = App.Navigation;
        Assert.False(walk.HitsWall(new(-9, -4, 0), new(9, -4, 0), out _, 0.4f));
        Assert.False(walk.HitsWall(new(0, 0, 0), new(0, 12, 0), out _));

        // In the last row the turned obstacle has its left corner at 6 - 1.414 = 4.586. Half a
        // unit below that its face has moved right by 0.5, to 5.086.
        foreach (var (from, to, point, normal) in new (Vector3, Vector3, Vector3, Vector3)[]
        {
            (new(-5, 0, 0), new(-20, 0, 0), new(-10, 0, 0), new(1, 0, 0)),
            (new(-5, 0, 0), new(-5, -9, 0), new(-5, -5, 0), new(0, 1, 0)),
            (new(0, -0.5f, 0), new(9, -0.5f, 0), new(5.086f, -0.5f, 0), new(-0.707f, -0.707f, 0)),
        })
        {
            Assert.True(walk.HitsWall(from, to, out var hit));
            Assert.InRange(Vector3.Distance(point, hit.Point), 0, 0.1f);
            Assert.InRange(Vector3.Dot(normal, hit.Normal), 0.98f, 1.01f);
        }

        // The ground ends at x -10, so this point is 0.6 outside and within reach, while -11.2 is
        // 1.2 away and too far. The height is kept.
        Assert.True(walk.TryFindNearest(new(-10.6f, 2, 3), 1, out var free));
        Assert.InRange(Vector3.Distance(new(-10, 2, 3), free), 0, 0.05f);
        Assert.False(walk.TryFindNearest(new(-11.2f, 2, 0), 1, out _));
        Assert.True(walk.TryFindNearest(new(-4, 2, 0), 0, out free));
        Assert.Equal(new(-4, 2, 0), free);
    }
}
