namespace Wardens.Game.Tests;

public sealed class BattleStateTests : GameTest
{
    [Theory]
    [InlineData(true, 2)]
    [InlineData(false, 1.2f)]
    public void Time_stands_still_while_somebody_talks_and_goes_on_at_the_chosen_pace(bool isDouble, float pace)
    {
        Player.isSpeedX2 = isDouble;
        var battle = new Node("Battle").Add<Fight>();
        battle.Init(isBattleScene: false);
        (znBattleState State, float Scale)[] road =
        [
            (znBattleState.Loading, pace), (znBattleState.Dialog, 0), (znBattleState.Pause, 0), (znBattleState.Play, pace), (znBattleState.End, pace),
        ];
        Assert.Equal(road, road.Select(step =>
        {
            battle.SetState(step.State);
            return (battle.state, Game.App.Clock.Scale);
        }));
        Assert.Equal(znBattleState.Play, battle.prevState);

        // A message that the player cannot pass by stops the battle too.
        Ui.ShowDisconnectMessage();
        Assert.True(battle.isStop);
    }

    [Fact]
    public void The_camera_keeps_to_its_field_and_trails_whom_it_follows()
    {
        var camera = Camera();
        var box = new Node("Field").Add<Collider>();
        box.Size = new Vector2(2000, 720);
        camera.SetBound(box);
        var runner = new Node("Runner").Add<Runner>();
        camera.SetTarget(runner);
        Game.App.Run(() => camera.Node.WorldPosition == Vector3.Zero, 5);
        runner.Node.Position = new Vector3(5000, 300, 0);
        Game.App.Run(() => Math.Abs(camera.Node.WorldPosition.X - 360) < 0.02f, 20);
        Assert.Equal(0, camera.Node.WorldPosition.Y, 0.02f);
    }

    [Fact]
    public void A_spring_pulls_the_harder_the_longer_it_is_and_never_lets_go_too_far()
    {
        znSpringMove Spring(float distance)
        {
            var spring = new Node("Spring") { Position = new Vector3(distance, 0, 0) }.Add<znSpringMove>();
            spring.SetTargetPos(Vector3.Zero);
            return spring;
        }
        var (near, far) = (Spring(1), Spring(8));
        Game.App.Step(1 / 60d);
        Assert.Equal((0.985f, 5), (near.Node.Position.X, far.Node.Position.X));
        // A frame that takes twice as long pulls twice.
        Game.App.Step(1 / 30d);
        Assert.InRange(0.985f - near.Node.Position.X, 2 * 0.015f, 4 * 0.015f);
    }

    [Fact]
    public void A_camera_that_needs_more_room_takes_it_little_by_little_and_never_leaves_its_field()
    {
        var camera = Camera();
        var field = new Node("Field").Add<Collider>();
        field.Size = new Vector2(4000, 1000);
        camera.SetBound(field);
        var seen = camera.Node.Get<Camera>()!;
        camera.SetCameraSize(900);
        Game.Wait(0.1);
        Assert.InRange(seen.Size, 380, 480);
        Game.Wait(5);
        Assert.Equal(500, seen.Size, 1f);
        camera.SetCameraSize(0);
        // Also when the machine sleeps on the way.
        camera.isUpdatePostion = true;
        camera.SetTarget(new Node("Runner").Add<Runner>());
        camera.SetSubTargetList(new Node("Runner").Add<Runner>());
        Game.App.Step(3600);
        Game.Wait(8);
        Assert.Equal(360, seen.Size, 1f);
        Assert.Equal([], Game.Lines);
    }

    [Fact]
    public void A_camera_sees_as_much_of_each_field_in_a_window_of_any_shape()
    {
        Game.App.Screen.Resize(1024, 768);
        var camera = Camera();
        var field = new Node("Field").Add<Collider>();
        field.Size = new Vector2(4000, 2000);
        for (var i = 0; i < 3; i++)
        {
            camera.SetBound(field);
            Game.Wait(0.1);
            Assert.Equal(480, camera.Node.Get<Camera>()!.Size, 0.1f);
        }
    }

    /// <summary>One that sees 360 up and down.</summary>
    znGameCamera Camera()
    {
        var camera = Game.App.Assets.LoadNow<Node>("LobbyScene")!.Find("Camera")!.Clone().Get<znGameCamera>()!;
        camera.View = 360;
        return camera;
    }

    sealed class Fight : znBattleSceneBase;

    sealed class Runner : Component, ICameraTarget
    {
        public Vector3 CenterPosition => Node.WorldPosition;

        public float Height => 2;

        public bool isDead => false;
    }
}
