/*
 * Runs the lobby with its walking figures in a real game on a temporary folder. The constructor
 * waits for the logo to go, fills the player's data and adds a lobby panel, and Enter then loads
 * the scene until figures stand in it. The tests watch the figures through People, which looks
 * them up afresh at each use.
 */
namespace Wardens.Game.Tests;

[Collection(nameof(GameData))]
public sealed class LobbySceneTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("wardens-").FullName;
    readonly TestGame _game;

    public LobbySceneTests()
    {
        _game = new TestGame(_folder).Started();
        _game.App.Run(() => _game.App.Scene.Find("UILogoPanel") is null);
        Showcase.Fill(znGameInfo.Instance);
        _game.Add<znUIPanel>("UILobby");
    }

    /// <summary>
    /// The cast requires that the lobby is the current scene, so Enter has to come first.
    /// </summary>
    List<LobbyPuppet> People => ((znLobbyScene)znGlobalObject.curScene!).Node.GetAll<LobbyPuppet>().ToList();

    public void Dispose()
    {
        // The game works in the folder, so it has to end before the folder is deleted.
        _game.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    void Enter()
    {
        znSceneLoader.LoadLobbyScene();
        _game.App.Run(() => znGlobalObject.curScene is znLobbyScene scene && scene.Node.GetAll<LobbyPuppet>().Count > 0);
    }

    [Fact]
    public void The_watch_passes_the_evening_in_the_yard_and_answers_when_it_is_tapped()
    {
        // Requested before the lobby exists, and expected to be open once it has loaded.
        RulesHost.Screens.OpenInLobby("InventoryPanel");
        Enter();
        Assert.NotNull(znUIManager.Instance.CurPanel<znUIInventoryPanel>());
        _game.Back();
        var before = People.Select(puppet => puppet.Node.WorldPosition).ToList();
        _game.App.Run(() => People.Exists(puppet => puppet.Node.Get<Animator>()!.State == "sit"), limit: 600);
        // Pairs each figure with its earlier position by list order, and waits until all of them
        // have left it.
        _game.App.Run(() => People.Zip(before).All(pair => pair.First.Node.WorldPosition != pair.Second), limit: 60);

        var nearest = People.Where(puppet => puppet.isWarden).MinBy(puppet => puppet.Node.WorldPosition.Y)!;
        // The empty name leaves the target to the position alone. Two units below the head the
        // press lands on the body.
        _game.Press("", at: znGameCamera.camera!.ToScreen(nearest.HeadPosition - new Vector3(0, 2, 0)));
        Assert.NotNull(_game.App.Scene.Find("SpeechBubble0"));
        Assert.Empty(_game.Lines);
    }

    [Fact]
    public void Who_is_chosen_for_the_profile_comes_and_goes()
    {
        Enter();
        var scene = (znLobbyScene)znGlobalObject.curScene!;
        var profile = znGameInfo.Instance.profileLeaders;
        var gone = profile.infoList[0];
        profile.infoList.Remove(gone);
        scene.RemoveCharacter(gone);
        // Removal takes a while, so it is waited for, whereas an added figure is there at once.
        _game.App.Run(() => People.TrueForAll(puppet => puppet.key != gone));
        scene.AddCharacter(gone);
        Assert.Contains(People, puppet => puppet.key == gone);
        // Without anybody chosen the first deck stands there.
        profile.infoList.Clear();
        profile.HeadKey = 0;
        Assert.Empty(scene.GetLobbyCharacterList());
        Assert.True(scene.isDeckCharacters);
    }
}
