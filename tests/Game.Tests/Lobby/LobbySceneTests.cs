namespace Wardens.Game.Tests;

[Collection(nameof(GameData))]
public sealed class LobbySceneTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("wardens-").FullName;
    readonly TestGame _game;

    public LobbySceneTests()
    {
        _game = new TestGame(_folder).Started().SignedIn();
        _game.App.Run(() => znUIManager.Instance.CurPanel<znUILobby>());
        Showcase.Fill(znGameInfo.Instance);
        RulesHost.Screens.OpenInLobby("InventoryPanel");
        _game.App.Run(() => znUIManager.Instance.CurPanel<znUIInventoryPanel>());
    }

    LobbyCamp Camp => _game.App.Scene.Find("Camp")!.Get<LobbyCamp>()!;

    znLobbyScene Scene => (znLobbyScene)znGlobalObject.curScene!;

    public void Dispose()
    {
        _game.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void A_warden_answers_when_he_is_tapped_but_not_through_a_panel()
    {
        var nearest = Camp.Figures.Where(figure => figure.info.data.characterType == znCharacterType.WardenLeader).MinBy(figure => figure.Node.Position.Y)!;
        Vector2 Place() => znGameCamera.camera!.ToScreen(nearest.Node.WorldPosition + new Vector3(0, 30, 0));
        _game.Press("", Place());
        Assert.Null(_game.App.Scene.Find("SpeechBubble0"));
        _game.Back();
        _game.App.Run(() => !znUIManager.Instance.IsFade());
        _game.Press("", Place());
        Assert.NotNull(_game.App.Scene.Find("SpeechBubble0"));
        Assert.Empty(_game.Lines);
    }

    [Fact]
    public void Who_is_chosen_for_the_profile_comes_and_goes()
    {
        var profile = znGameInfo.Instance.profileLeaders;
        var gone = profile.infoList[0];
        profile.infoList.Remove(gone);
        Scene.RemoveCharacter(gone);
        Assert.DoesNotContain(Camp.Figures, figure => figure.info.key == gone);
        profile.infoList.Add(gone);
        Scene.AddCharacter(gone);
        Assert.Contains(Camp.Figures, figure => figure.info.key == gone);
    }
}
