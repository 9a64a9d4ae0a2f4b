/*
 * Checks that presses and confirmations hit what the player saw, although lists are resorted and
 * screens change meanwhile. The board tests let ShowBoard prepare three requests on the server, of
 * which one ends after three seconds and moves to the front. The others follow the way back
 * through wardens, battles and the shop, where the state of each earlier screen has to return with
 * it.
 */
namespace Wardens.Game.Tests;

/// <summary>A press applies to its original target, even if the screen changes before it is carried out.</summary>
public sealed class MeantTests : SignedInTest
{
    static readonly int[] Wardens = [10210001, 10210002];

    public MeantTests()
    {
        Game.Named();
        Guide(60);
        TestGame.EndOffers();
        foreach (var warden in Wardens) Give(znRewardType.Leader, warden);
        Give(znE_GOODS_TYPE.Crystal, 10_000);
    }

    /// <summary>
    /// The server's own list, whose order stays put while the cells on the screen are sorted. A
    /// place in it therefore identifies a request.
    /// </summary>
    static List<znRequestInfoParam> Board => Server.db_requstboard.requestInfo.infoList;

    /// <summary>
    /// "cell" is the place on the screen and "due" the place on the board of the request about to
    /// finish. Each row presses the request at board place 1. With due 2 it is in cell 1, and with
    /// due 0 it is in cell 0, because the one still running is sorted behind the others at first.
    /// </summary>
    [Theory]
    [InlineData("BtnRequestImmediatelyDone", "BtnBuyOk", znRequestState.Proceeding, 1, 2)]
    [InlineData("BtnRequestCancel", "UIOfferMessageBox/BTN_OK", znRequestState.Proceeding, 1, 2)]
    [InlineData("BtnRequestChange", "UIOfferMessageBox/BTN_OK", znRequestState.Common, 0, 0)]
    [InlineData("BtnRequestDone", "BtnADOk", znRequestState.Complete, 0, 0)]
    public void A_confirmation_applies_to_its_request_even_if_the_board_is_resorted(string button, string answer, znRequestState state, int cell, int due)
    {
        ShowBoard(state, due);
        Game.Press($"RequestListItem{cell}/{button}");
        Game.Wait(4);
        // Taken after the three seconds are over, so that the request which finished does not
        // count as a change made by the answer.
        var before = Board.ConvertAll(SavedJson.Write);
        Game.Press(answer);
        Game.App.Run(() => !before.SequenceEqual(Board.ConvertAll(SavedJson.Write)), 60);
        Assert.Equal([1], Enumerable.Range(0, Board.Count).Where(place => before[place] != SavedJson.Write(Board[place])));
    }

    [Fact]
    public void A_press_does_not_hit_a_request_that_has_just_moved_there()
    {
        ShowBoard(znRequestState.Proceeding, due: 2);
        var button = Game.App.Scene.Find("RequestListItem1")!.Find("BtnRequestCancel")!;
        // Pressing and releasing are separate steps here, so the pointer is placed by hand on the
        // middle of the button.
        Game.App.Input.Move(Vector2.Transform(button.Rect!.Local.Center, button.Flat));
        Game.App.Input.Press();
        // The list changes while the button is held down, so another request lies under the
        // pointer at the release.
        Game.App.Run(() => Player.requestInfo.infoList[2].state == znRequestState.Complete, 5);
        Game.App.Input.Release();
        Game.Press("RequestListItem1/BtnRequestCancel");
        Assert.Null(Game.App.Scene.Find("UIOfferMessageBox"));
        // A moved cell ignores presses for a moment. The same press works after this pause.
        Game.Wait(0.3);
        Game.Press("RequestListItem1/BtnRequestCancel");
        Assert.NotNull(Game.App.Scene.Find("UIOfferMessageBox"));
    }

    /// <summary>
    /// At 0.1 seconds the second press belongs to a double click and is dropped. At 0.2 seconds it
    /// is a click of its own.
    /// </summary>
    [Theory]
    [InlineData(0.1, 1)]
    [InlineData(0.2, 2)]
    public void A_double_click_selects_one_warden_and_two_quick_clicks_select_two(double pace, int chosen)
    {
        ShowBoard(znRequestState.Common, due: 2);
        // Room for two wardens, or the second click could fail for want of a slot.
        Player.requestInfo.infoList[0].requireLeaderCount = 2;
        Game.Press("RequestListItem0/BtnRequestStaffing");
        Game.Await("RequestStaffingLeaderListItem1");
        for (var i = 0; i < 2; i++)
        {
            Game.Press("RequestStaffingLeaderListItem0");
            Game.Wait(pace);
        }
        Assert.Equal(chosen, Ui.CurPopup<znUIRequestStaffingPopup>()!.Node.GetAll<znUIRequestPickLeaderSlotItem>().Count(slot => slot.info is not null));
    }

    [Fact]
    public void Going_back_returns_to_the_same_warden_and_battle()
    {
        Show(Wardens[0]);
        Player.ReadyBattle(otherData.battleStageKey, 0, Player.GetStageClearStep() + 1, 0);
        Game.Wait(0.1);
        // Looking at a lamp does not begin a row of automatic battles.
        Assert.False(Player.isAutoBattleStart);
        Game.Press("BtnEnter");
        Game.Wait(0.5);
        znGameUtil.MoveContents(znE_CONTENTS_TYPE.Gold);
        Game.Wait(0.5);
        Player.ReadyContents(All<znDataInfoContents>().First(), 1);
        Game.Wait(0.5);
        Assert.False(Player.isAutoBattleStart);
        Show(Wardens[1]);
        // Three steps lead from the second warden over the contents back to the battle at the
        // lamp, whose automatic row must go on.
        for (var i = 0; i < 3; i++) Game.Back();
        Assert.NotNull(Game.App.Scene.Find("BtnBattleStart"));
        Assert.Equal((otherData.battleStageKey, true), (Player.battleInfo.bastionKey, Player.isAutoBattleStart));
        Game.Back();
        Assert.Equal(Wardens[0], znUIWardenPanel.current!.key);

        void Show(int warden)
        {
            // Both wardens use the same panel, and the key in its metadata tells them apart. Going
            // back must therefore restore the metadata too.
            Ui.CreatePanel("UIL_WardenPanel")!.AddMeta(znUIMetaType.key, warden);
            Game.Wait(0.5);
        }
    }

    [Theory]
    [InlineData(znCharacterTab.Skill)]
    [InlineData(znCharacterTab.Item)]
    public void From_the_shop_a_shortcut_opens_the_requested_captain_page(znCharacterTab page)
    {
        Ui.CreatePanel("UIL_CharacterPanel");
        Game.Wait(0.5);
        // A skill of level 0 is not owned yet, and its description offers the way to the shop.
        Ui.CreatePopup("UIMainSkillDescUI", Player.skillInfoList.Find(skill => skill.level == 0));
        Game.Await("BtnGotoSummon");
        Game.Press("BtnGotoSummon");
        Game.Wait(0.5);
        Assert.True(Ui.CurPanel<znUIShopPanel>());
        // The skill page is reached by going back, the item page by a shortcut after all panels
        // are closed. Neither may end on the page that the other would show.
        if (page == znCharacterTab.Skill) Game.Back();
        else
        {
            Ui.AllBackUI();
            znGameUtil.MoveCharacter(page);
        }
        Game.Wait(0.5);
        Assert.Equal((int)page, Ui.CurPanel<znUICharacterPanel>()!.tapIndex);
    }

    /// <summary>Opens the board with three similar requests. Another one finishes soon, and then moves to the front.</summary>
    void ShowBoard(znRequestState state, int due)
    {
        var now = znGameUtil.GetServerTime();
        // Works on the server's data directly, so the packet below has to fetch it before the
        // panel opens. The request that is due gets its own values after this loop, which would
        // otherwise overwrite them.
        foreach (var request in Board[..3]) (request.state, request.endTicks) = (state, now.AddHours(7).Ticks);
        (Board[due].state, Board[due].endTicks) = (znRequestState.Proceeding, now.AddSeconds(3).Ticks);
        znRequestBoardInfosPacket.Request();
        Ui.CreatePanel("UIRequestBoardPanel");
        Game.Await("RequestListItem2/Letter");
    }
}
