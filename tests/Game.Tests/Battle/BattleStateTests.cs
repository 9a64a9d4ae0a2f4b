/*
 * Checks the battle's state changes, the spring mover and the battle camera on bare nodes, without
 * a real fight. Each test builds its own nodes, sets a goal such as a state, a target or a size,
 * and lets the game clock run before it reads the outcome. The camera tests share one helper,
 * which takes the camera from the lobby scene, and use a plain collider as the field.
 */
namespace Wardens.Game.Tests;

public sealed class BattleStateTests : GameTest
{
    [Theory]
    [InlineData(true, 2)]
    [InlineData(false, 1.2f)]
    public void Time_stops_during_dialogs_and_pauses_and_goes_on_at_the_chosen_speed(bool isDouble, float scale)
    {
        Player.isSpeedX2 = isDouble;
        var battle = new Node("Battle").Add<Fight>();
        battle.Init(isBattleScene: false);
        (znBattleState State, float Scale)[] expected =
        [
            (znBattleState.Loading, scale), (znBattleState.Dialog, 0), (znBattleState.Pause, 0), (znBattleState.Play, scale), (znBattleState.End, scale),
        ];
        // The query is lazy, so each state is set only when the comparison reaches it. The array's
        // order is therefore the order of the changes, and Play comes right before End, as
        // prevState must show.
        Assert.Equal(expected, expected.Select(step =>
        {
            battle.SetState(step.State);
            return (battle.state, Game.App.Clock.Scale);
        }));
        Assert.Equal(znBattleState.Play, battle.prevState);

        // A disconnect message stops the battle too.
        Ui.ShowDisconnectMessage();
        Assert.True(battle.isStop);
    }

    [Fact]
    public void The_camera_follows_its_target_but_never_leaves_its_field()
    {
        var camera = Camera();
        var box = new Node("Field").Add<Collider>();
        box.Size = new Vector2(2000, 720);
        camera.SetBound(box);
        var runner = new Node("Runner").Add<Runner>();
        camera.SetTarget(runner);
        Game.App.Run(() => camera.Node.WorldPosition == Vector3.Zero, 5);
        runner.Node.Position = new Vector3(5000, 300, 0);
        // The field ends at 1000 and half the view is 640 wide (360 * 16 / 9), so the camera stops
        // at 360. The field is exactly as high as the view, which keeps Y at 0.
        Game.App.Run(() => Math.Abs(camera.Node.WorldPosition.X - 360) < 0.02f, 20);
        Assert.Equal(0, camera.Node.WorldPosition.Y, 0.02f);
    }

    [Fact]
    public void A_spring_pulls_harder_with_distance_and_has_a_maximum_length()
    {
        znSpringMove Spring(float distance)
        {
            var spring = new Node("Spring") { Position = new Vector3(distance, 0, 0) }.Add<znSpringMove>();
            spring.SetTargetPos(Vector3.Zero);
            return spring;
        }
        var (near, far) = (Spring(1), Spring(8));
        Game.App.Step(1 / 60d);
        // The far spring jumps from 8 to its maximum length of 5 within one frame.
        Assert.Equal((0.985f, 5), (near.Node.Position.X, far.Node.Position.X));
        // A frame that takes twice as long pulls twice.
        Game.App.Step(1 / 30d);
        // Measures the second step alone, because the first one ended at 0.985.
        Assert.InRange(0.985f - near.Node.Position.X, 2 * 0.015f, 4 * 0.015f);
    }

    [Fact]
    public void The_camera_zooms_out_gradually_and_never_shows_more_than_its_field()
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
        // Half the field's height, 500, caps the requested 900.
        Assert.Equal(500, seen.Size, 1f);
        camera.SetCameraSize(0);
        // The same holds if the machine sleeps meanwhile.
        camera.isUpdatePostion = true;
        camera.SetTarget(new Node("Runner").Add<Runner>());
        camera.SetSubTargetList(new Node("Runner").Add<Runner>());
        Game.App.Step(3600);
        Game.Wait(8);
        Assert.Equal(360, seen.Size, 1f);
        Assert.Equal([], Game.Lines);
    }

    [Fact]
    public void The_camera_size_stays_the_same_when_the_field_changes()
    {
        // At 4:3, a half width of 640 needs a size of 640 * 3 / 4 = 480.
        Game.App.Screen.Resize(1024, 768);
        var camera = Camera();
        var field = new Node("Field").Add<Collider>();
        field.Size = new Vector2(4000, 2000);
        // Repeats the call because a size derived from the previous one would grow each time.
        for (var i = 0; i < 3; i++)
        {
            camera.SetBound(field);
            Game.Wait(0.1);
            Assert.Equal(480, camera.Node.Get<Camera>()!.Size, 0.1f);
        }
    }

    /// <summary>A camera that sees 360 units up and down.</summary>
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
