/*
 * Tests the request board from both ends: packets and the panel act on the server's board, and the
 * assertions read either that board or the player's copy of it. The constructor gives the player
 * two wardens and eases the second request, so that the first warden can start request 1 in the
 * tests below. Tests move time by stepping the game, which lets them set a request's remaining
 * minutes exactly.
 */
namespace Wardens.Game.Tests;

public sealed class BoardTests : SignedInTest
{
    static readonly int[] Wardens = [10210001, 10210002];

    public BoardTests()
    {
        foreach (var warden in Wardens) Give(znRewardType.Leader, warden, 1);
        // The first request is the tutorial's. The second one accepts any warden.
        var second = Board.infoList[1];
        (second.requireLeaderCount, second.requireLeaderLevel, second.requireLeaderAttrList, second.requireLeaderClassList) = (1, 1, [], []);
        // The lines above change the server's board directly, so the player's copy is stale until
        // it is requested again.
        znRequestBoardInfosPacket.Request();
    }

    static znRequestInfoWrapper Board => Server.db_requstboard.requestInfo;

    static znGlobalConstData Constants => otherData;

    /// <summary>
    /// Looks up the request that holds the place at the moment of the call; once that request is
    /// paid and replaced, the same place can give another duration.
    /// </summary>
    static int Minutes(int place) => Find<znDataInfoRequest>(Board.infoList[place].requestKey)!.minute;

    /// <summary>
    /// Reads the player's copy, so it also shows that the answer to a packet has arrived.
    /// </summary>
    static string States => string.Join(' ', Player.requestInfo.infoList.Select(request => request.state));

    [Fact]
    public void A_finished_request_pays_its_reward_and_is_replaced_by_a_new_one()
    {
        Game.Named();
        Ui.CreatePanel("UIRequestBoardPanel");
        Game.Await("RequestListItem0/BtnRequestStaffing");
        Game.Press("RequestListItem0/BtnRequestStaffing");
        Game.Press("BtnRequestStart");
        Assert.Equal(znGameText.GetText("GT_Request_Not_Enough_Condition"), Game.Box);
        Game.Press("BTN_OK");
        Game.Press("BtnAutoStaffing");
        Game.Press("BtnRequestStart");
        Assert.Equal("Proceeding Common Common None None", States);
        Assert.Equal([Wardens[0]], Board.infoList[0].leaderKeyList);
        Assert.Equal(znGameText.GetText("GT_Organization_Info"), Game.TextOf("RequestListItem2/InfoText"));

        // The request finishes while the player is looking, and moves to the front.
        var gold = Held(znE_GOODS_TYPE.Gold);
        Game.App.Step(Minutes(0) * 60);
        Game.Wait(2);
        Assert.Equal("Complete Common Common None None", States);
        Game.Press("RequestListItem0/BtnRequestDone");
        Game.Press("BtnADOk");
        Game.App.Run(() => Board.exp > 0, 60);
        Assert.Equal((10, 1400), (Player.requestInfo.exp, Held(znE_GOODS_TYPE.Gold) - gold));
        Assert.Equal(("Common Common Common None None", false), (States, Server.isADView));
        Assert.True(Board.CheckUsable(Wardens[0]));
    }

    [Fact]
    public void Every_request_in_the_table_can_appear_on_the_board()
    {
        var (drawn, request) = (new HashSet<int>(), new znRequestInfoParam());
        foreach (var level in All<znDataInfoRequestLevel>())
            for (var i = 0; i < 1000; i++)
            {
                Server.CreateRequest(level, request);
                // If both lists were empty, no draw would have suited the wardens.
                Assert.NotEmpty(request.requireLeaderClassList.Concat(request.requireLeaderAttrList));
                drawn.Add(request.requestKey);
            }
        // Both sides are sorted, so this fails for a row that is never drawn as well as for a
        // drawn key without a row.
        Assert.Equal(All<znDataInfoRequest>().Select(row => row._key).Order(), drawn.Order());
    }

    [Fact]
    public void A_request_is_paid_neither_early_nor_twice()
    {
        Refused(() => znRequestDonePacket.Request(1, false));
        Refused(() => znRequestCancelPacket.Request(1));
        Refused(() => znRequestImmediatelyDonePacket.Request(1, 1));
        // In turn: no crew, one warden more than the request takes, one the constructor has not
        // given, and a made-up key.
        foreach (var unsuited in (int[][])[[], [Wardens[0], Wardens[1]], [10210003], [99]]) Refused(() => znRequestStartPacket.Request(1, unsuited));
        // The tutorial's request asks for the first warden's class.
        Refused(() => znRequestStartPacket.Request(0, [Wardens[1]]));

        znRequestStartPacket.Request(1, [Wardens[0]]);
        Assert.Equal(Player.requestInfo.infoList[1].endTicks, znGameUtil.GetServerTime().AddMinutes(Minutes(1)).Ticks);
        // The warden is busy with request 1, which blocks request 0; the next three calls fail
        // because request 1 is running.
        Refused(() => znRequestStartPacket.Request(0, [Wardens[0]]));
        Refused(() => znRequestStartPacket.Request(1, [Wardens[1]]));
        Refused(() => znRequestDonePacket.Request(1, false));
        Refused(() => znRequestChangeAllPacket.Request(1, 0));
        znRequestCancelPacket.Request(1);
        // Cancelling also empties the crew, which frees the warden for the second start below.
        Assert.Equal((znRequestState.Common, 0), (Player.requestInfo.infoList[1].state, Player.requestInfo.infoList[1].leaderKeyList.Count));

        znRequestStartPacket.Request(1, [Wardens[0]]);
        Game.App.Step(Minutes(1) * 60 + 1);
        Game.App.Step();
        Refused(() => znRequestCancelPacket.Request(1));
        // The double reward needs an advertisement that was watched.
        Refused(() => znRequestDonePacket.Request(1, true));
        // Finishing a finished request at once is not refused, but it must leave the documents as
        // they are.
        var documents = PlayerGame.Documents;
        znRequestImmediatelyDonePacket.Request(1, 1);
        Assert.Equal(documents, PlayerGame.Documents);
        znRequestDonePacket.Request(1, false);
        Refused(() => znRequestDonePacket.Request(1, false));
    }

    [Fact]
    public void Finishing_a_request_at_once_and_changing_requests_cost_the_stated_price()
    {
        Give(znE_GOODS_TYPE.Crystal, 1000);
        var crystals = Held(znE_GOODS_TYPE.Crystal);
        znRequestStartPacket.Request(1, [Wardens[0]]);
        // For a request of 10 minutes this steps (10 - 4) * 60 + 6 = 366 seconds and leaves 234,
        // or 3 minutes 54 seconds. The price below is three times the cost, so the fraction of a
        // minute is not charged.
        Game.App.Step((Minutes(1) - 4) * 60 + 6);
        Game.App.Step();
        znRequestImmediatelyDonePacket.Request(1, Constants.requestImmediatelyDoneCrystalCost);
        Assert.Equal(3 * Constants.requestImmediatelyDoneCrystalCost, crystals - Held(znE_GOODS_TYPE.Crystal));
        znRequestDonePacket.Request(1, false);
        // With 30 seconds left no whole minute remains, yet the price does not fall below one
        // unit.
        Assert.Equal(Constants.requestImmediatelyDoneCrystalCost, znGameUtil.GetRequestDoneCost(znGameUtil.GetServerTime().AddSeconds(30).Ticks));

        crystals = Held(znE_GOODS_TYPE.Crystal);
        for (var i = 0; i < Constants.requestFreeChangeCount; i++) znRequestChangeAllPacket.Request(1, 0);
        Assert.Equal((0, crystals), (Player.requestInfo.freeChangeCount, Held(znE_GOODS_TYPE.Crystal)));
        // A price of 0 is accepted while free changes remain and refused once their count has
        // reached 0.
        Refused(() => znRequestChangeAllPacket.Request(1, 0));
        znRequestChangeAllPacket.Request(1, Constants.requestChangeCrystalCost);
        Assert.Equal(Constants.requestChangeCrystalCost, crystals - Held(znE_GOODS_TYPE.Crystal));
    }

    [Fact]
    public void The_button_to_finish_at_once_lights_up_when_its_price_has_fallen_enough()
    {
        Game.Named();
        znRequestStartPacket.Request(1, [Wardens[0]]);
        // Tops the crystals up to exactly three units, the price with three minutes left.
        Give(znE_GOODS_TYPE.Crystal, 3 * Constants.requestImmediatelyDoneCrystalCost - Held(znE_GOODS_TYPE.Crystal));
        Ui.CreatePanel("UIRequestBoardPanel");
        Game.Await("BtnRequestImmediatelyDone");
        Assert.True(LooksDisabled());
        Game.App.Step((Minutes(1) - 3) * 60);
        Game.Wait(2);
        Assert.False(LooksDisabled());

        bool LooksDisabled() => Game.App.Scene.Find("BtnRequestImmediatelyDone")!.Get<Button>()!.LooksDisabled;
    }

    [Fact]
    public void A_higher_board_level_brings_more_requests()
    {
        (Board.level, Board.exp) = (2, 115);
        znRequestStartPacket.Request(1, [Wardens[0]]);
        Game.App.Step(Minutes(1) * 60 + 1);
        Game.App.Step();
        znRequestDonePacket.Request(1, false);
        // 115 and the 10 of this request make 125: the experience is not reset when the level
        // rises from 2 to 3, and a fourth place opens.
        Assert.Equal((3, 125, "Common Common Common Common None"), (Player.requestInfo.level, Player.requestInfo.exp, States));
    }

    [Fact]
    public void A_saved_board_that_no_longer_fits_the_tables_is_repaired()
    {
        // This is the server's own list, and the repair works in place, so the checks below can go
        // on using it.
        var requests = Board.infoList;
        requests[0].requestKey = 999;
        (requests[1].state, requests[1].leaderKeyList) = (znRequestState.Complete, [4711]);
        (requests[2].state, requests[2].leaderKeyList, requests[2].endTicks) = (znRequestState.Proceeding, [Wardens[0]], znGameUtil.GetServerTime().AddDays(30).Ticks);
        (requests[3].state, requests[3].leaderKeyList) = (znRequestState.Proceeding, [Wardens[1]]);
        // The last entries come from a time when the board had more places.
        requests[4] = znDeepCopy.Copy(requests[2]);
        requests.Add(new() { state = znRequestState.Proceeding, leaderKeyList = [Wardens[1]] });
        Server.db_requstboard.LoadPostProcess();
        // Place 0 had an unknown request and place 1 a warden the player lacks, so both are open
        // again. Place 3 was empty and gained just a state and a crew, so it becomes None; place 4
        // holds a whole copied request and runs on. The sixth entry is gone.
        Assert.Equal("Common Common Proceeding None Proceeding", string.Join(' ', requests.Select(request => request.state)));
        // The end 30 days ahead is cut to the request's own duration, counted from now.
        Assert.Equal(znGameUtil.GetServerTime().AddMinutes(Minutes(2)).Ticks, requests[2].endTicks);
        Assert.True(Board.CheckUsable(Wardens[1]));

        Game.App.Step(Minutes(4) * 60 + 1);
        Game.App.Step();
        znRequestDonePacket.Request(4, false);
        // Place 4 lies beyond what the level opens, so its request can still be paid but is not
        // replaced.
        Assert.Equal(znRequestState.None, requests[4].state);
    }
}
