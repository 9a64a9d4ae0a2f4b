namespace Wardens.Game.Tests;

[Collection(nameof(GameData))]
public sealed class BattleStateTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("wardens-").FullName;
    readonly TestGame _game;

    public BattleStateTests() => _game = new TestGame(_folder).Started();

    public void Dispose()
    {
        _game.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Theory]
    [InlineData(true, 2)]
    [InlineData(false, 1.2f)]
    public void Time_stands_still_while_somebody_talks_and_goes_on_at_the_chosen_pace(bool isDouble, float pace)
    {
        znGameInfo.Instance.isSpeedX2 = isDouble;
        var battle = new Node("Battle").Add<Fight>();
        battle.Init();
        (znBattleState State, float Scale)[] road =
        [
            (znBattleState.Loading, pace), (znBattleState.Dialog, 0), (znBattleState.Pause, 0), (znBattleState.Play, pace), (znBattleState.End, pace),
        ];
        Assert.Equal(road, road.Select(step =>
        {
            battle.SetState(step.State);
            return (battle.state, _game.App.Clock.Scale);
        }));
        Assert.Equal(znBattleState.Play, battle.prevState);

        // What nobody can pass by holds the battle too.
        znUIManager.Instance.ShowDisconnectMessage();
        Assert.True(battle.isStop);
    }

    [Fact]
    public void The_camera_keeps_to_its_field_and_trails_whom_it_follows()
    {
        var camera = _game.App.Assets.Now<Node>("LobbyScene")!.Find("Camera")!.Clone().Get<znGameCamera>()!;
        var box = new Node("Field").Add<Collider>();
        box.Size = new Vector2(2000, 720);
        camera.SetBound(box);
        var runner = new Node("Runner").Add<Runner>();
        camera.SetTarget(runner);
        _game.App.Run(() => camera.Node.WorldPosition == Vector3.Zero, 5);
        runner.Node.Position = new Vector3(5000, 300, 0);
        _game.App.Run(() => Math.Abs(camera.Node.WorldPosition.X - 360) < 0.02f, 20);
        Assert.Equal(0, camera.Node.WorldPosition.Y, 0.02f);
    }

    sealed class Fight : znBattleSceneBase;

    sealed class Runner : Component, ICameraTarget
    {
        public Vector3 CenterPosition => Node.WorldPosition;

        public float Height => 2;

        public bool isDead => false;
    }
}
