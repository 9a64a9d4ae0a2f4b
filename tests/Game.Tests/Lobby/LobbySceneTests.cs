namespace Wardens.Game.Tests;

public sealed class LobbySceneTests : GameTest
{
    public LobbySceneTests()
    {
        Game.SignedIn();
        Game.App.Run(() => znUIManager.Instance.CurPanel<znUILobby>());
        Showcase.Fill(znGameInfo.Instance);
        RulesHost.Now.Screens.OpenInLobby("InventoryPanel");
        Game.App.Run(() => znUIManager.Instance.CurPanel<znUIInventoryPanel>());
    }

    LobbyCamp Camp => Game.App.Scene.Find("Camp")!.Get<LobbyCamp>()!;

    znLobbyScene Scene => (znLobbyScene)znGlobalObject.curScene!;

    [Fact]
    public void A_warden_answers_when_he_is_tapped_but_not_through_a_panel()
    {
        var nearest = Camp.Figures.Where(figure => figure.info.data.characterType == znCharacterType.WardenLeader).MinBy(figure => figure.Node.Position.Y)!;
        Vector2 Place() => znGameCamera.camera!.ToScreen(nearest.Node.WorldPosition + new Vector3(0, 30, 0));
        Game.Press("", Place());
        Assert.Null(Game.App.Scene.Find("SpeechBubble0"));
        Game.Back();
        Game.App.Run(() => !znUIManager.Instance.IsFade());
        Game.Press("", Place());
        Assert.NotNull(Game.App.Scene.Find("SpeechBubble0"));
        Assert.Empty(Game.Lines);
    }

    [Fact]
    public void What_the_operators_tell_everybody_waits_until_a_player_has_come_far_enough()
    {
        static void Guide(int index) => znGameInfo.Instance.guideQuestInfo.SetData(new() { groupType = znE_QUEST_GROUP_TYPE.Guide, key = index, level = 1, _destValue = 1 });
        znFBManager.Instance.login.SetValue(new znFBConnectInfo { state = nameof(znConnectState.Enable), notice = "GT_Game_Notice" }, "ConnectInfo");
        Guide(15);
        znSceneLoader.LoadLobbyScene();
        Game.Wait(5);
        Assert.False(znUIManager.Instance.IsPopupShow());
        Guide(16);
        Game.App.Run(() => znUIManager.Instance.CurPopup<znUINotice>());
    }

    [Fact]
    public void News_are_shown_in_the_words_that_the_operators_have_just_written()
    {
        Game.Back();
        znFBManager.Instance.login.SetValue(new znFBConnectInfo { state = nameof(znConnectState.Enable), notice = "Bridge" }, "ConnectInfo");
        foreach (var (file, text) in ((string, string)[])[("GameEventText_ENG.json", """{ "Bridge": "The bridge is open." }"""), ("TextNo.json", """{ "DataNo": "new" }""")])
            File.WriteAllText(Path.Combine(Folder, "content-server", TestGame.Version, "Data", file), text);
        Game.Press("BtnMenu");
        Game.Press("BtnNotice");
        Game.Await("UINoticePanel");
        Game.Wait(0.1);
        Assert.Equal("The bridge is open.", Game.TextOf("NoticeText"));
    }

    [Fact]
    public void A_note_of_the_operators_runs_over_the_lobby_as_soon_as_it_is_written()
    {
        znFBManager.Instance.community.SetValue(new znIngameMessageInfo { message = "안녕", messageENG = "The well is being cleaned." }, "INGAME_MESSAGE", "INGAME_MESSAGE_INFO", "ADMIN");
        Game.Await("MessageText");
    }

    [Fact]
    public void The_lobby_can_be_looked_at_like_any_layout()
    {
        Assert.True(Showcase.Show("LobbyScene"));
        Assert.Empty(Game.Lines);
    }

    [Fact]
    public void Who_is_chosen_for_the_profile_comes_and_goes()
    {
        var profile = znGameInfo.Instance.profileLeaders;
        var gone = profile.infoList[0];
        profile.infoList.Remove(gone);
        Scene.SpawnCharacter();
        Assert.DoesNotContain(Camp.Figures, figure => figure.info.key == gone);
        profile.infoList.Add(gone);
        Scene.SpawnCharacter();
        Assert.Contains(Camp.Figures, figure => figure.info.key == gone);
    }
}
