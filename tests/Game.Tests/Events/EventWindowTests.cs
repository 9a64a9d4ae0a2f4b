/*
 * Plays the event windows and sends the same packets directly, to show that the screen and the
 * server agree on what is paid and when. Events are named by their keys; Info gives the player's
 * current state of one and null when it is not running. Sleep moves the game's time on by days,
 * and Clear puts away what is open before the next step. Several tests change the saved data in
 * Server and then call Server.EventInfos, so that the player's side follows. Game.Lines collects
 * what is logged, and it is cleared after requests that are meant to be refused.
 */
namespace Wardens.Game.Tests;

public sealed class EventWindowTests : FeastTest
{
    const int Nights = 1, Lamp = 2, Mill = 3, Stars = 11, Table = 14, Stall = 21, Harvest = 24;

    /// <summary>
    /// Read anew at each use, so it shows the board as it is after the latest answer of the server.
    /// </summary>
    static List<znEventRewardInfoParam> Board => ((znEventInfoParam_3)Info(Stars).param).lotteryRewardList;

    /// <summary>The number of wares on the stall.</summary>
    int Wares => Game.App.Scene.Find("EventType_6")!.GetAll<List>()[0].Count;

    /// <summary>
    /// The amounts of all goods in one text, without the last value of the enum. Two equal texts
    /// mean that nothing was paid or taken between them.
    /// </summary>
    static string Snapshot => string.Join(' ', Enum.GetValues<znE_GOODS_TYPE>().SkipLast(1).Select(goods => Player.goodsInfo.GetGoods(goods)));

    [Fact]
    public void The_wheel_turns_once_a_day_and_stops_at_the_prize_that_was_paid()
    {
        OpenEvent(Mill);
        var before = Wealth;
        Game.Press("BtnClick");
        // The second press comes while the wheel turns and must not start another turn.
        Game.Press("BtnClick");
        Game.Await("UIPopupReward");
        // Single also fails if two prizes are marked.
        var won = Game.App.Scene.Find("Prizes")!.GetAll<znUIRouletteItem>().Single(item => item.Node.Find("SelectItem")!.Active).Node;
        // The winner must have come to rest at the smallest Y of all prizes on the wheel.
        Assert.All(won.Parent!.Children, prize => Assert.True(won.Position.Y <= prize.Position.Y));
        Assert.Equal(znGameText.GetCommaString(Wealth - before), won.Find("Count")!.Get<Text>()!.Value);
        Assert.Equal(0, ((znRouletteEventInfo)Info(Mill)).tokenCount);
        var paid = Snapshot;
        Clear();
        // Starts as null, and Assert.False fails on null, so the test also proves that the answer
        // arrived.
        bool? again = null;
        znEventRouletteRewardPacket3.Request((_, _, isSuccess) => again = isSuccess, Mill);
        Assert.False(again);
        Assert.Equal(paid, Snapshot);
        // Without an argument, Sleep goes on to the next day, when the wheel may be turned again.
        Sleep();
        Assert.True(((znRouletteEventInfo)Info(Mill)).IsValidUse());
    }

    [Fact]
    public void Leaving_the_window_while_the_wheel_turns_still_shows_the_prize()
    {
        OpenEvent(Mill);
        Game.Press("BtnClick");
        // Far too short for the wheel to stop, so no prize is shown yet.
        Game.Wait(0.3);
        Assert.Null(Ui.CurPopup<znUIPopupReward>());
        Game.Back();
        // The prize was settled when the turn began, so closing the window shows it at once.
        Assert.NotNull(Ui.CurPopup<znUIPopupReward>());
        Assert.Null(Ui.CurPopup<znUIEventUI>());
        Clear();

        // A new day is needed for a second turn, which is then cut off by a change of scene
        // instead of by Back.
        Sleep();
        OpenEvent(Mill);
        Game.Press("BtnClick");
        Game.App.LoadScene("LoginScene");
        Game.App.Step();
        Assert.Empty(Game.Lines);
    }

    [Fact]
    public void A_card_costs_its_coins_only_once_and_pays_a_prize()
    {
        OpenEvent(Stars);
        Game.Press("EventType_10/BtnStart");
        Assert.Equal(otherData.lotteryEventRewardCount, Board.Count);
        // Without coins the card stays shut, and a message names the coin that is missing.
        Game.Press("LotterySlot0");
        Assert.False(Board[0].isGetReward);
        Assert.Contains(znGameUtil.GetGoodsName(znE_GOODS_TYPE.EventShopCoin_01), Game.App.Scene.Find("GameMessage0")!.Get<znUIGameMessage>()!.message);

        Give(znE_GOODS_TYPE.EventShopCoin_01, 60);
        var before = Wealth;
        for (var draw = 0; draw < otherData.lotteryChangeMinimunCount; draw++)
        {
            // Three cards are open by then, and each of the seven others has a chance of 1 / 7.
            if (draw == 3) Assert.Equal("14.2857%", Game.TextOf("EachRateValue"));
            Game.Press($"LotterySlot{draw}");
            Game.Press("BtnBuyOk");
            // No other card can be opened while it turns.
            if (draw == 0) Game.Press("LotterySlot1");
            // If the press on card 1 had counted, more cards or coins would be gone in the sums
            // below.
            Game.Await("UIPopupReward");
            Clear();
            OpenEvent(Stars);
        }
        var (spent, opened) = (60 - Held(znE_GOODS_TYPE.EventShopCoin_01), Board.Count(card => card.isGetReward));
        // Five draws at three coins each.
        Assert.Equal((15, 5), (spent, opened));
        // Wealth includes the coins, so the prizes must be worth something beyond the 15 that were
        // spent.
        Assert.True(Wealth > before - spent);

        // The server plays by the same rules as the screen.
        znEventRouletteRewardPacket2.Request(Stars, 7, newGame: false);
        // Card 7 is still shut and card 0 is open, but after five draws neither request takes a
        // coin.
        znEventRouletteRewardPacket2.Request(Stars, 0, newGame: false);
        Assert.Equal(45, Held(znE_GOODS_TYPE.EventShopCoin_01));
        // Of two requests for a new board in a row one counts: three coins go, from 45 to 42, and
        // pointValue is 1.
        znEventRouletteRewardPacket2.Request(Stars, -1, newGame: true);
        znEventRouletteRewardPacket2.Request(Stars, -1, newGame: true);
        Assert.Equal((42, 1), (Held(znE_GOODS_TYPE.EventShopCoin_01), ((znRouletteEventInfo)Info(Stars)).pointValue));
        Assert.DoesNotContain(Board, card => card.isGetReward);

        // Leaving for the title while a card turns causes no errors.
        OpenEvent(Stars);
        Game.Press("LotterySlot0");
        Game.Press("BtnBuyOk");
        // Drops the lines of the refused requests, so that those written on leaving are the ones
        // compared.
        Game.Lines.Clear();
        Game.App.LoadScene("LoginScene");
        Game.App.Step();
        Assert.Equal([], Game.Lines);
    }

    [Fact]
    public void The_event_nights_return_only_two_weeks_after_the_players_first_ones()
    {
        const int February = 31;
        bool IsOn() => Player.eventInfo.Exists(info => info.key == February);
        // At the start the account has one event of this kind, the player's first nights.
        var first = Server.db_account.eventInfo.eventList_2.Single();
        Sleep(41);
        // The player signed in for the first time only thirteen days ago.
        Server.db_account.eventInfo.eventList_2.Remove(Server.db_account.eventInfo.eventList_2.Find(info => info.key == February)!);
        // The date is cut to midnight, so whole days are counted: thirteen now, and fourteen after
        // the next Sleep.
        first.createTick = znGameUtil.GetServerTime().Date.AddDays(-13).Ticks;
        znEventInfoCheckDataPacket.Request();
        Assert.False(IsOn());
        Sleep();
        Assert.True(IsOn());

        Server.UpdateQuest(znE_QUEST_TYPE.TimeReward, "", "", 2);
        znEventQuestRewardAllPacket.Request(February, 0);
        Restart();
        // The points must come from the saved data, because the game was restarted after they were
        // given.
        Assert.Equal((10, 1), (((znEventQuestProgress)Info(February)).currPoint, ((znEventQuestProgress)Info(February)).openDays));
        Sleep(13);
        // With the day slept above, the event has now been open for fourteen days, and it is gone.
        Assert.False(IsOn());
    }

    [Fact]
    public void Quests_of_each_night_give_points_and_each_reward_for_points_is_paid_once()
    {
        OpenEvent(Nights);
        // These counts are high enough to finish quests of the first night, which the button then
        // pays together.
        Server.UpdateQuest(znE_QUEST_TYPE.TimeReward, "", "", 1);
        Server.UpdateQuest(znE_QUEST_TYPE.Leader, "LevelUpCount", "", 40);
        Server.UpdateQuest(znE_QUEST_TYPE.Spawn, "Character", "", 40);
        Server.UpdateQuest(znE_QUEST_TYPE.DungionClear, "ClearCount", "", 40);
        Game.App.Step();
        bool IsMarked(string screen, string tab, string mark) => Game.App.Scene.Find(screen)!.Find("TapButtons")!.Find(tab)!.Find(mark)!.Active;
        // The first night is open, the second is locked, and the tab of the event has its red dot.
        Assert.Equal((false, true, true), (IsMarked("EventType_5", "0", "Lock"), IsMarked("EventType_5", "1", "Lock"), IsMarked("UIEvent", "0", "Notify")));
        var before = Wealth;
        Game.Press("EventType_5/BtnAll");
        Assert.True(Wealth > before);
        Clear();
        // A quest that is done before its night has come pays only then.
        foreach (var quest in Server.db_account.eventInfo.eventList_2[0].questInfosList[1]._questInfoList) quest.value = quest._destValue;
        // The second night has not come yet, so its finished quests add nothing and the points
        // stay at 40.
        znEventQuestRewardAllPacket.Request(Nights, 1);
        Game.Lines.Clear();
        Assert.Equal(40, ((znEventQuestProgress)Info(Nights)).currPoint);
        var tokens = Held(znE_GOODS_TYPE.MemberTicket);
        OpenEvent(Nights);
        Game.Press("EventTrackItem1");
        Game.Press("EventType_5/BtnAll");
        Game.Press("EventTrackItem0");
        Clear();
        // Asks again for rewards just taken, with one key twice and one that is 0. The total of
        // five tickets shows that none was paid a second time.
        znEventGetRewardPacket.RequestAll(Nights, [101, 101, 102, 0]);
        Assert.Equal(tokens + 5, Held(znE_GOODS_TYPE.MemberTicket));

        // The last gift needs the last night too. With it the tab goes, and rewards that are left show no red dot any more.
        var saved = Server.db_account.eventInfo.eventList_2[0];
        // Moves the beginning back by seven days, which opens all the nights at once.
        saved.createTick -= TimeSpan.FromDays(7).Ticks;
        // All quests are done, and just nights 2, 5 and 7 still have rewards to take.
        foreach (var day in saved.questInfosList)
            foreach (var quest in day._questInfoList) (quest.value, quest.isGetReward) = (quest._destValue, day.day is not (2 or 5 or 7));
        Server.EventInfos();
        // Each press takes the rewards of one night, and goes on to the next night that has some.
        OpenEvent(Nights);
        // The tabs count from 0, so this is night 2. After its rewards the window goes on to night
        // 5, which the next BtnAll takes.
        Game.Press("EventType_5/1");
        Game.Press("EventType_5/BtnAll");
        Game.Await("BtnGet");
        Game.Press("BtnGet");
        Game.Wait(1);
        Game.Press("EventType_5/BtnAll");
        Clear();
        Assert.Equal([7], saved.questInfosList.Where(day => !day._questInfoList.TrueForAll(quest => quest.isGetReward)).Select(day => day.day));
        // The last step is not complete while the rewards of night 7 wait, and the alarm is still
        // on.
        Assert.Equal((false, true), (Info(Nights).isCompleteItem(saved.rewardList.Count - 1), znEventAlarmCheck.Check(Info(Nights))));
        // Marks the steps as taken but leaves night 7 alone, so the alarm must go by the steps and
        // not by the quests.
        saved.rewardList.ForEach(step => step.isGetReward = true);
        Server.EventInfos();
        Assert.False(znEventAlarmCheck.Check(Info(Nights)));
    }

    [Fact]
    public void Take_all_also_takes_the_rewards_of_other_nights()
    {
        var saved = Server.db_account.eventInfo.eventList_2[0];
        // One day back is enough to open the second night.
        saved.createTick -= TimeSpan.FromDays(1).Ticks;
        var waiting = saved.questInfosList[1]._questInfoList[0];
        waiting.value = waiting._destValue;
        Server.EventInfos();
        // The window opens at the first night, which has no rewards to take.
        OpenEvent(Nights);
        // The button has to look beyond the night that is shown, or it would be grey here.
        Assert.False(Game.App.Scene.Find("EventType_5")!.Find("BtnAll")!.Get<Button>()!.LooksDisabled);
        Game.Press("EventType_5/BtnAll");
        Assert.True(waiting.isGetReward);
    }

    [Fact]
    public void The_weekly_lamp_pays_all_steps_and_the_final_reward_and_restarts_each_week()
    {
        Server.UpdateQuest(znE_QUEST_TYPE.DungionClear, "ClearCount", "", 30);
        OpenEvent(Lamp);
        var crystals = Held(znE_GOODS_TYPE.Crystal);
        Game.Press("EventType_1/BtnAll");
        Clear();
        // One press pays both amounts, 40 and 150.
        Assert.Equal(crystals + 40 + 150, Held(znE_GOODS_TYPE.Crystal));
        Assert.True(Info(Lamp).CheckTotalComplete());
        // A week later the progress and the final reward start again.
        Sleep(7);
        Assert.Equal((0d, false), (Info(Lamp).quest!.value, Info(Lamp).CheckTotalComplete()));
    }

    [Fact]
    public void The_coins_of_a_feast_expire_with_it_and_its_open_window_shows_another_event()
    {
        // Half a day away fills the chest with twelve of the feast's coins.
        Sleep(0.5);
        znOfflineRewardGetPacket.Request();
        Assert.Equal(12, Held(znE_GOODS_TYPE.EventShopCoin_01));
        var end = Find<znDataInfoEvent>(Stars)!.endTime;
        // Stops 0.01 days, or 864 seconds, before the end, so that the feast ends while its window
        // is open.
        Sleep((end - znGameUtil.GetServerTime()).TotalDays - 0.01);
        OpenEvent(Stars);
        Game.App.Step(0.01 * 86400 + 5);
        Game.Wait(2);
        Assert.Equal(znGameText.GetText("GT_Not_Vailed_Event"), Game.Box);
        Game.Press("BTN_OK");
        // The window stays open after the message, now without the feast that ended.
        Assert.NotNull(Ui.CurPopup<znUIEventUI>());
        // The coins and the event are checked after a further minute of play, and event 12 is then
        // running.
        Game.WaitMinute();
        Assert.Equal(0, Held(znE_GOODS_TYPE.EventShopCoin_01));
        Assert.Null(Info(Stars));
        Assert.NotNull(Info(12));
    }

    [Fact]
    public void Monthly_wares_of_the_stall_can_be_bought_again_after_a_month()
    {
        Give(znE_GOODS_TYPE.EventShopCoin_01, 250);
        OpenEvent(Stall);
        Assert.Equal("1 / 1 a month", Game.TextOf("StallItem7/Left"));
        Game.Press("StallItem7/BtnBuy");
        Game.Press("BtnBuyOk");
        Clear();
        OpenEvent(Stall);
        // The ware that is sold out has moved down one place, from 7 to 8, and took all 250 coins.
        Assert.Equal(("0 / 1 a month", 0), (Game.TextOf("StallItem8/Left"), Held(znE_GOODS_TYPE.EventShopCoin_01)));
        Sleep(31);
        OpenEvent(Stall);
        // A month later it can be bought again and is back in its old place.
        Assert.Equal("1 / 1 a month", Game.TextOf("StallItem7/Left"));
    }

    [Theory]
    [InlineData(4, false)]
    [InlineData(2, true)]
    public void A_banner_says_in_the_last_days_when_its_feast_ends(int days, bool isSaid)
    {
        Sleep((Find<znDataInfoEvent>(Table)!.endTime - znGameUtil.GetServerTime()).TotalDays - days);
        Clear();
        // Sleeping does not have to redraw the lobby, so the banners are set again before the mark
        // is read.
        Ui.CurPanel<znUILobby>()!.SetData();
        Game.Wait(0.5);
        Assert.Equal(isSaid, Game.App.Scene.Find("EventBannerItem0")!.Find("Ending")!.Active);
    }

    [Fact]
    public void The_long_table_pays_coins_for_requests_until_the_feast_ends_and_anew_each_year()
    {
        var (begin, end) = (Find<znDataInfoEvent>(Table)!.startTime, Find<znDataInfoEvent>(Table)!.endTime);
        Sleep((begin - znGameUtil.GetServerTime()).TotalDays);
        // The warden that DoRequest sends out below.
        Give(znRewardType.Leader, 10210001);
        for (var request = 0; request < 5; request++) DoRequest();
        OpenEvent(Table);
        Assert.Equal(("Ida", "15 requests"), (Game.TextOf("EventRewardGroupItem0/GuestName"), Game.TextOf("EventRewardGroupItem1/Name")));
        Game.Press("EventRewardGroupItem0/OfflineRewardItem");
        Clear();
        Assert.Equal(1, Held(znE_GOODS_TYPE.EventShopCoin_04));
        // The first reward is taken already and the second needs 15 requests, of which five are
        // done. Neither pays a coin.
        znEventGetRewardPacket.Request(Table, 1401);
        znEventGetRewardPacket.Request(Table, 1402);
        Assert.Equal(1, Held(znE_GOODS_TYPE.EventShopCoin_04));
        Game.Lines.Clear();

        // The stall takes cakes from the toll chest too, and sells nothing of the other feast that it serves.
        Sleep(0.5);
        znOfflineRewardGetPacket.Request();
        Give(znE_GOODS_TYPE.EventShopCoin_04, 2);
        OpenEvent(Harvest);
        // Half a day brought twelve of the one coin, and the two coins given here join the one
        // that was earned.
        Assert.Equal((12, "3", WaresOf(94)), (Held(znE_GOODS_TYPE.EventShopCoin_05), Game.TextOf("EventType_6/OtherCoin/Value"), Wares));
        Game.Press("EventType_6/OtherCoin");
        Assert.Equal(znGameUtil.GetGoodsName(znE_GOODS_TYPE.EventShopCoin_04), Game.TextOf("UIItemInfoUI/Name"));
        Ui.ClosePopup();
        Game.Wait(0.5);
        Game.Press("StallItem5/BtnBuy");
        Game.Press("UIGachaBatchPopup/BtnGachaStart");
        Clear();
        // The ware cost two of the three coins and brought one item.
        Assert.Equal((1, 1), (Held(znE_GOODS_TYPE.EventShopCoin_04), Player.inventory.Single(item => item.key == 350007).count));

        // Sleeps to the exact end, at which the feast is already over and both of its coins are
        // gone.
        Sleep((end - znGameUtil.GetServerTime()).TotalDays);
        Assert.Equal((0, 0, null), (Held(znE_GOODS_TYPE.EventShopCoin_04), Held(znE_GOODS_TYPE.EventShopCoin_05), Info(Table)));
        OpenEvent(Stall);
        Assert.Equal(WaresOf(91), Wares);
        // The same feast a year later: the progress and the first reward must be fresh.
        Sleep((begin.AddYears(1) - znGameUtil.GetServerTime()).TotalDays);
        Assert.Equal((0, false), (Info(Table).quest!.value, Info(Table).param.rewardList[0].isGetReward));

        static int WaresOf(int package) => Find<znDataInfoShopPackage>(package)!.dataList.Count;

        static void DoRequest()
        {
            // The request is made easy enough for one warden of level 1, so that the test depends
            // on no particular request of the board.
            var request = Server.db_requstboard.requestInfo.infoList[0];
            (request.requireLeaderCount, request.requireLeaderLevel, request.requireLeaderAttrList, request.requireLeaderClassList) = (1, 1, [], []);
            znRequestStartPacket.Request(0, [10210001]);
            // With an end of 0 the request counts as finished, and no time has to pass.
            request.endTicks = 0;
            znRequestDonePacket.Request(0, isAD: false);
        }
    }

    [Fact]
    public void Catching_a_boat_scores_its_position_and_interruptions_cost_no_chance()
    {
        // Event 12 is not running on the first day.
        Sleep(120);
        OpenEvent(12);
        Give(znE_GOODS_TYPE.EventShopCoin_02, 5);
        Assert.Equal(("0", "5 / 5"), (Game.TextOf("EventType_9/Score"), Game.TextOf("Chances")));
        Start();
        Game.Wait(0.6);
        Game.Press("BtnCatch");
        Assert.Equal("4 / 5", Game.TextOf("Chances"));
        // A player who leaves midway finds a new game.
        Ui.AllClosePopup();
        OpenEvent(12);
        Assert.Equal(("0", "5 / 5"), (Game.TextOf("EventType_9/Score"), Game.TextOf("Chances")));
        Start();
        // The message comes half a second into a run and stays for 20 seconds. The boat must wait
        // meanwhile, so no chance is lost.
        Game.Wait(0.5);
        Ui.MessageBox("Somebody knocks.");
        Game.Wait(20);
        Game.Press("BTN_OK");
        Assert.StartsWith("5 /", Game.TextOf("Chances"));
        var before = Wealth;
        for (var stop = 0; stop < 5; stop++)
        {
            Game.Wait(0.3);
            Game.Press("BtnCatch");
        }
        Game.Await("UIPopupReward");
        Assert.True(Wealth > before);
        // One coin is gone although Start was pressed twice: the game that was left midway cost
        // nothing.
        Assert.Equal((4, 1), (Held(znE_GOODS_TYPE.EventShopCoin_02), ((znRouletteEventInfo)Info(12)).pointValue));
        // The server takes none of these scores: each leaves a line, and no coin is spent.
        foreach (var score in (int[])[-10, 15, 160]) znEventRouletteRewardPacket.Request(12, score);
        Assert.Equal(4, Held(znE_GOODS_TYPE.EventShopCoin_02));
        Assert.Equal(3, Game.Lines.Count);
        // A last boat that comes home by itself counts like any other.
        OpenEvent(12);
        Start();
        // Nothing is caught here, so the boats have to come home by themselves until the game is
        // over.
        Game.Await("UIPopupReward");
        Assert.Equal("3", Game.TextOf("EventType_9/BuyCostText"));
        // Exactly the points of the best prize are enough to win it.
        var tokens = Held(znE_GOODS_TYPE.MemberTicket);
        znEventRouletteRewardPacket.Request(12, 120);
        Assert.Equal(tokens + 1, Held(znE_GOODS_TYPE.MemberTicket));

        void Start()
        {
            Game.Press("EventType_9/BtnStart");
            Game.Press("BtnBuyOk");
        }
    }

    [Fact]
    public void Saved_events_and_passes_that_left_the_tables_do_not_break_the_others()
    {
        // A key that the tables do not have, as if a row had been removed after the player saved.
        const int Gone = 98765;
        OpenEvent(Stars);
        // Starting the game creates the board of cards that is damaged below.
        Game.Press("EventType_10/BtnStart");
        Clear();
        var (events, passes) = (Server.db_account.eventInfo, Server.db_battlepass.battlePassInfo.infoList);
        events.eventList.Add(new() { key = Gone, endTick = long.MaxValue, rewardList = [new() { key = Gone }] });
        events.eventList_2[0].questInfosList[0]._questInfoList.Add(new() { key = Gone, groupType = znE_QUEST_GROUP_TYPE.Event });
        var board = events.eventList_3.Find(info => info.key == Stars)!.LotteryrewardList;
        board[0].key = Gone;
        // The board also gets thirty cards too many, so its size cannot be taken from the saved
        // list.
        board.AddRange(Enumerable.Range(0, 30).Select(_ => new znEventRewardInfoParam { key = 110001 }));
        passes.Add(new() { seasonKey = Gone, normalRewardList = [Gone] });
        passes[0].normalRewardList.Add(Gone);
        Server.db_commonPass.passData.infoList.Add(new() { key = Gone });
        // Changes in memory would be lost on Restart, so all three stores are saved first.
        Server.db_account.SaveEventInfo();
        Server.db_battlepass.SavePass();
        Server.db_commonPass.Save(Server.db_commonPass.passData.infoList[^1]);
        Game.Wait(2);
        Restart();
        foreach (var key in (int[])[Nights, Lamp, Mill, Stars]) OpenEvent(key);
        Give(znE_GOODS_TYPE.EventShopCoin_01, 3);
        // Card 0 now has the missing key. It cannot be opened, and the coins must stay.
        var coins = Held(znE_GOODS_TYPE.EventShopCoin_01);
        znEventRouletteRewardPacket2.Request(Stars, 0, newGame: false);
        Assert.Equal(coins, Held(znE_GOODS_TYPE.EventShopCoin_01));
        Clear();
        Game.Press("UILobbyBtnPass0");
        Clear();
        Game.Press("BtnCommonPass");
        Game.Wait(1);
        Assert.NotNull(Ui.CurPanel<znUICommonPassPanel>());
        Assert.DoesNotContain(Player.eventInfo, info => info.key == Gone);
        Assert.Single(Player.battlepass);
        // The refused card is the one thing reported; the other leftovers are dropped without a
        // line.
        Assert.Equal([$"The card {Gone} has gone"], Game.Lines);
    }
}
