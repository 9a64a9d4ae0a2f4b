/*
 * Plays seasons of the damage contest and of the keeps against the game's own server code, with
 * battles reduced to a start call and an end call. Fight does this for the damage contest and
 * hands the score in through the message box; for the keeps, Enter chooses one, Storm ends a
 * battle and HandIn sends the step. Seasons pass by stepping the clock to the times in the season
 * data. Conduct makes the contest server refuse, delay or drop its answers, and the tests then
 * compare tickets, ribbons and steps.
 */
namespace Wardens.Game.Tests;

/// <summary>Scores and seasons of the contests, without real fights.</summary>
public sealed class ContestTests : SignedInTest
{
    /// <summary>
    /// The damage contest and its stage. The keeps use stage 302 and the key from Keeps.
    /// </summary>
    const int Ranking = 1, Stage = 301;

    static znRankingManager Rankings => znRankingManager.Instance;

    static znRankingContentsUserData? Own => Rankings.GetRankingContentsUserData(znRankingType.Ranking_Damage);

    /// <summary>
    /// The saved entry on the server side, in contrast to Own, which is what the ranking manager
    /// holds.
    /// </summary>
    static znRankingInfoParam Record => Server.db_contents.GetRankingInfo(Ranking)!;

    static double Tickets => Held(znE_GOODS_TYPE.Stamina_RankingDamage);

    /// <summary>
    /// Starts and ends a battle with the given damage and presses OK to hand it in. The two steps
    /// at the end let a prompt answer through but do not wait for a late one, which the tests with
    /// a delay rely on.
    /// </summary>
    void Fight(long damage)
    {
        // Closes the message about the last fight.
        if (Ui.IsMessageBox()) Game.Back();
        Server.Handle(() => Server.BattleStart(new() { info = new() { bastionKey = Stage, param = Ranking, sector = 1, battleDeckIndex = 0 } }));
        // Does not wait for the scene of the battle.
        Ui.AllBackUI();
        Server.Handle(() => Server.BattleEndReq(new() { reason = znBattleEndReason.TimeOver, param = damage }));
        // "Hand it in?"
        Game.App.Scene.Find("UIMessageBox")!.Get<znUIMessageBox>()!.Event_Click("BTN_OK");
        Game.App.Step();
        Game.App.Step();
    }

    public ContestTests()
    {
        Game.Named();
        // Fills the tickets up to exactly 3, whatever the account began with: with 1 in hand it
        // gives 2. The counts in the tests start from there.
        Give(znE_GOODS_TYPE.Stamina_RankingDamage, 3 - Tickets);
    }

    [Fact]
    public void Each_step_of_a_keep_needs_more_power()
    {
        var keeps = znDataInfoRankingGroup.GetBastionMasterRankingDataKey();
        znBastionMasterEntrancePacket.Request(2, keeps, _ => { });
        Assert.True(Needed(1) < Needed(9));

        // Writes the step straight into the player's entry, opens the deck and reads the power
        // shown there. Thousands separators are allowed, so "12,500" is read as 12500. Going back
        // closes the deck, so that the next call opens it with its own step.
        int Needed(int step)
        {
            Player.GetRankingContentsInfo(keeps)!.info.bastionMasterStep = step;
            Player.battleInfo.SetData(Find<znDataInfoRanking>(keeps)!.stage, 0, 1, keeps);
            Player.ShowBattleDeck(true);
            Game.Wait(0.5);
            var needed = int.Parse(Game.TextOf("StageValue"), System.Globalization.NumberStyles.AllowThousands, System.Globalization.CultureInfo.InvariantCulture);
            Game.Back();
            return needed;
        }
    }

    [Fact]
    public void An_accepted_score_costs_a_ticket_and_the_season_pays_once()
    {
        var ribbons = Held(znE_GOODS_TYPE.ContentsPoint_Ranking);
        Fight(50_000_000);
        // One of the 3 tickets is spent, and the score is both the best and in first place.
        Assert.Equal((2, 50_000_000d, 1), (Tickets, Own!.bestScore, Own.currentRanking));
        Fight(10);
        // A weaker score still costs a ticket but leaves the best score alone.
        Assert.Equal((1, 50_000_000d), (Tickets, Own!.bestScore));
        Assert.Equal(0, Rankings.GetCurrentRankingScroe(znRankingType.Ranking_Damage) - 50_000_000);

        // The doors are closed: nothing is taken, and the player hears why.
        var season = Rankings.GetRankingContentsData(znRankingType.Ranking_Damage)!;
        // Season times are ticks of the server's clock, so the step is the time left until the
        // end, plus 5 seconds to be past it.
        Game.App.Step((new DateTime(season.seasonEndTicks) - znGameUtil.GetServerTime()).TotalSeconds + 5);
        Game.Wait(1);
        // Read again after the jump, so that the comparison covers only what the refused fight
        // does.
        var tickets = Tickets;
        Fight(60_000_000);
        Assert.Equal((tickets, znGameText.GetText("GT_Ranking_Contents_Season_End")), (Tickets, Game.Box));
        Assert.False(Record.isReward);

        Game.App.Step(900);
        Game.Wait(1);
        // In the next season the reward waits to be claimed, the old place has moved to
        // prevRanking, and the player has not joined yet.
        Assert.Equal((true, 1, 0), (Record.isReward, Own!.prevRanking, Own.currentJoinSeason));
        ribbons = Held(znE_GOODS_TYPE.ContentsPoint_Ranking);
        znRankingRewardPacket.Request(znRankingType.Ranking_Damage, Ranking);
        Assert.True(Held(znE_GOODS_TYPE.ContentsPoint_Ranking) > ribbons);
        Assert.Contains(Player.costumeList, coat => coat.isGet);
        // A season that was already paid is not paid again.
        (Record.isReward, ribbons) = (true, Held(znE_GOODS_TYPE.ContentsPoint_Ranking));
        // Clears the first reward popup, so the one examined below belongs to the second claim.
        Ui.AllClosePopup();
        znRankingRewardPacket.Request(znRankingType.Ranking_Damage, Ranking);
        Game.Wait(2);
        // With the flag set again by hand, the popup may list two goods and nothing else, so no
        // costume is handed out a second time.
        Assert.Equal([znRewardType.Goods, znRewardType.Goods],
            Game.App.Scene.Find("UIPopupReward")!.GetAll<znUIOfflineRewardItem>().Where(cell => cell.ActiveInTree).Select(cell => cell.info.pType));
        // The claim above has used up the flag, so a further one is refused.
        Refused(() => znRankingRewardPacket.Request(znRankingType.Ranking_Damage, Ranking));
    }

    [Fact]
    public void A_score_with_a_lost_answer_is_settled_on_the_next_visit()
    {
        // These settings decide how the contest server answers: Refusal gives an error, Delay a
        // late answer.
        var contents = Game.Services.ContentsServer!.Conduct;
        Look();
        // A score that never arrived costs no ticket.
        contents.Refusal = "INVALID_PACKET";
        Fight(50_000_000);
        contents.Refusal = null;
        Look();
        Assert.Equal(3, Tickets);

        var ribbons = Held(znE_GOODS_TYPE.ContentsPoint_Ranking);
        Fight(50_000_000);
        // Measures what one accepted score brings, as the yardstick for the score whose answer
        // gets lost.
        var paid = Held(znE_GOODS_TYPE.ContentsPoint_Ranking) - ribbons;
        Assert.True(paid > 0);
        // Five seconds outlast the steps at the end of Fight, so the score is sent but its answer
        // is not seen, and the tickets stay at 2.
        contents.Delay = TimeSpan.FromSeconds(5);
        Fight(50_000_000);
        Assert.Equal(2, Tickets);
        // A refused request does not settle it.
        (contents.Delay, contents.Refusal) = (default, "INVALID_PACKET");
        Look();
        Game.Dispose();
        // Starts again from the same folder, so what is still to be settled can only come from the
        // save.
        Game = new TestGame(Folder).Started().SignedIn();
        Assert.Equal((2, ribbons + paid), (Tickets, Held(znE_GOODS_TYPE.ContentsPoint_Ranking)));
        Look();
        // The second visit proves that the score is settled once. Tickets go 3, 2, 1 over the
        // whole test, and the ribbons grow by exactly two payments.
        Look();
        Assert.Equal((1, ribbons + 2 * paid), (Tickets, Held(znE_GOODS_TYPE.ContentsPoint_Ranking)));

        // Asks for the contest data and runs the game until the callback comes. It must come after
        // a refusal too, since the test also looks while requests are refused.
        void Look()
        {
            var isHere = false;
            Rankings.RequestRankingContentsData(znRankingType.Ranking_Damage, () => isHere = true);
            Game.App.Run(() => isHere);
        }
    }

    [Fact]
    public void The_ranking_list_is_up_to_date_after_each_fight()
    {
        // Each damage beats the one before, so a list kept from the previous round would show the
        // wrong score at the top.
        foreach (var damage in new[] { 50_000_000, 60_000_000, 70_000_000 })
        {
            Rankings.SendRanking(znRankingType.Ranking_Damage, damage, null, null, []);
            Game.Wait(1);
            znGetRankingContentsDataPacket.Request(Find<znDataInfoRanking>(Ranking)!);
            Game.Await("UIL_RankingInfoPanel");
            Game.Press("UIL_RankingInfoPanel/BtnRanking");
            Game.Wait(1);
            var cells = Game.App.Scene.Find("ScrollView_Ranking")!.GetAll<znUIRankingItem>();
            // The player alone is not enough: others must be listed below him.
            Assert.True(cells.Count > 1);
            Assert.Equal((znAccountManager.Instance.nickName, znGameText.GetDamageString(damage)),
                (cells[0].Node.Find("Name")!.Get<Text>()!.Value, cells[0].Node.Find("Scroe")!.Get<Text>()!.Value));
            Game.Back();
        }
    }

    [Fact]
    public void The_contest_shop_sells_its_stock_for_ribbons()
    {
        Give(znE_GOODS_TYPE.ContentsPoint_Ranking, 200);
        Ui.CreatePanel("UIL_RankingInfoPanel");
        Game.Await("BtnShop");
        Game.Press("BtnShop");
        Game.Await("ListView/ShopItem2/BtnBuy");
        Game.Press("ListView/ShopItem2/BtnBuy");
        Game.Await("UIGachaBatchPopup");
        Game.Press("BtnGachaStart");
        Game.Wait(1);
        // 200 ribbons less the price of 80 leave 120, and a count of 0 means that 503 cannot be
        // bought again.
        Assert.Equal((120, 0), (Held(znE_GOODS_TYPE.ContentsPoint_Ranking), Player.GetShopContentsInfo(503)!.buyCount));
        Refused(() => znShopPurchasePacket.Request(503, (int)znShopGetType.Contents, 1));
        Refused(() => znShopPurchasePacket.Request(501, (int)znShopGetType.Contents, 5));
        // Sold-out products come last.
        Player.shopContentsInfo.itemList.Add(new() { key = 501 });
        Ui.Refill();
        Assert.Equal([502, 521, 522, 534, 535, 501, 503], Game.App.Scene.Find("RankingInfoShopView")!.GetAll<znUIShopItem>().Where(cell => cell.ActiveInTree).Select(cell => cell.data._key));
    }

    [Fact]
    public void An_unanswered_score_is_reported_and_costs_no_ticket()
    {
        // No answer comes at all, unlike a refusal, so only the client's own time limit can end
        // the wait.
        Game.Services.ContentsServer!.Conduct.Silent = true;
        Fight(1000);
        // The battle's own scene comes first.
        Game.Wait(5);
        // Goes past that time limit; the next step gives the message time to appear.
        Game.App.Step(21);
        Game.App.Step();
        Assert.Equal((3, znGameText.GetText("GT_Server_Wait_Time_Over")), (Tickets, Game.Box));
    }

    [Fact]
    public void A_player_joins_one_keep_a_season_and_climbs_it_step_by_step()
    {
        var (key, answered) = (Keeps, 0);
        Enter(2);
        znBastionMasterEntrancePacket.Request(3, key, castle => answered = castle);
        Game.Wait(1);
        // The player is already in keep 2, so asking for keep 3 brings no castle and changes
        // nothing.
        Assert.Equal((0, 2), (answered, Rankings.GetBastionContentsUserData()!.playBastion));

        for (var step = 1; step <= 30; step++)
        {
            Climb(step, znBattleEndReason.Clear);
            // Steps names the step to climb next: after clearing step 1 it is 2, and after step 30
            // it is 31.
            Assert.Equal((step + 1, znRankingType.Ranking_BastionMaster_1), (Steps, Server.GetBastionMasterFBData()!.type));
        }
        // A lost battle leaves the step at 31 even though it is handed in.
        Climb(31, znBattleEndReason.AllDead);
        Assert.Equal(31, Steps);

        Look();
        var season = Rankings.GetBastionContentsData()!;
        Assert.Equal(1, Rankings.GetBastionContentsUserData()!.currentRanking);
        Assert.True(HasFrame());
        // Jumps to one minute after the start of the next season.
        Game.App.Step((new DateTime(season.nextSeasonStartTicks) - znGameUtil.GetServerTime()).TotalSeconds + 60);
        Game.Wait(2);
        // The lobby shows the reward before the keeps are opened.
        znSceneLoader.LoadLobbyScene();
        Game.App.Run(() => Ui.CurPanel<znUILobby>());
        Assert.True(znRankingOpenChecker.CheckReward(Find<znDataInfoRanking>(key)!));
        Look();
        // The new season starts from step 1, with no keep chosen and the frame taken away, while
        // the reward of the old season stays claimable.
        Assert.Equal((1, 0, false), (Steps, Rankings.GetBastionContentsUserData()!.playBastion, HasFrame()));
        Assert.True(Server.db_contents.GetRankingInfo(key)!.isReward);
        var ribbons = Held(znE_GOODS_TYPE.ContentsPoint_Ranking);
        // The shop check fails while the reward is unclaimed and passes once it has been
        // collected.
        Assert.False(znRankingOpenChecker.CheckShop());
        znRankingRewardPacket.Request(znRankingType.Ranking_BastionMaster, key);
        Assert.Equal(ribbons + 120, Held(znE_GOODS_TYPE.ContentsPoint_Ranking));
        Assert.True(znRankingOpenChecker.CheckShop());
        Refused(() => znRankingRewardPacket.Request(znRankingType.Ranking_BastionMaster, key));

        // The frame is switched by the check and not by the arrival of new data, so the check has
        // to run before the portrait is read.
        static bool HasFrame()
        {
            Rankings.CheckBastionMasterFrame();
            return Server.db_portrait.GetPortraitInfo(znE_PORTRAIT_TYPE.Frame, 2)!.isOn;
        }

        void Look()
        {
            var isHere = false;
            Rankings.RequestBastionMasterData(_ => isHere = true);
            Game.App.Run(() => isHere);
        }

        void Climb(int step, znBattleEndReason reason)
        {
            Storm(reason);
            HandIn(step);
        }
    }

    [Fact]
    public void A_win_at_a_keep_counts_once_even_if_the_answer_is_lost()
    {
        var contents = Game.Services.ContentsServer!.Conduct;
        Enter(2);
        Storm(znBattleEndReason.Clear);
        contents.Refusal = "INVALID_PACKET";
        HandIn(1);
        // The refused win is not lost: the same step is handed in again below without another
        // battle, and then counts.
        Assert.Equal(1, Steps);
        contents.Refusal = null;
        HandIn(1);
        Assert.Equal(2, Steps);
        // Step 2 has not been won yet, so handing it in is refused.
        Refused(() => HandIn(2));

        // The game ends before the answer to the next step arrives.
        contents.Delay = TimeSpan.FromSeconds(5);
        Storm(znBattleEndReason.Clear);
        HandIn(2);
        Game.Dispose();
        Game = new TestGame(Folder).Started().SignedIn();
        // The restarted game does not know of the lost answer; entering the keep again brings the
        // step up to 3.
        Assert.Equal(2, Steps);
        Enter(2);
        // The server's record and the player's own entry must agree on the step.
        Assert.Equal((3, 3), (Steps, Player.GetRankingContentsInfo(Keeps)!.info.bastionMasterStep));
        Storm(znBattleEndReason.Clear);
        HandIn(3);
        Assert.Equal(4, Steps);
    }

    /// <summary>The ranking list of the first keep writes to the same record, and takes priority over steps.</summary>
    [Fact]
    public void A_refused_request_for_a_keep_opens_it_without_changing_its_steps()
    {
        Guide(60);
        Enter(1);
        Storm(znBattleEndReason.Clear);
        HandIn(1);
        Game.WaitMinute();
        Enter(1);
        Game.Services.ContentsServer!.Conduct.Refusal = "INVALID_PACKET";
        znGetRankingContentsDataPacket.Request(Find<znDataInfoRanking>(Keeps)!);
        Game.Wait(1);
        Assert.True(Game.App.Scene.Find("BastionMasterSubSelectView")!.ActiveInTree);
        // One climb has led from step 1 to 2. The refused list request may not overwrite either
        // copy.
        Assert.Equal((2, 2), (Steps, Player.GetRankingContentsInfo(Keeps)!.info.bastionMasterStep));
    }

    static int Keeps => znDataInfoRankingGroup.GetBastionMasterRankingDataKey();

    /// <summary>
    /// Waits for the keep data before asking, since it does not request that data itself, and then
    /// until the answer names the castle. Use it only where the entry is expected to succeed.
    /// </summary>
    void Enter(int castle)
    {
        var entered = 0;
        Game.App.Run(() => Rankings.GetBastionContentsData() is not null);
        znBastionMasterEntrancePacket.Request(castle, Keeps, answer => entered = answer);
        Game.App.Run(() => entered == castle);
    }

    /// <summary>
    /// Fights at a keep without handing in the result. For a win, all foes are felled before the
    /// battle ends.
    /// </summary>
    static void Storm(znBattleEndReason reason)
    {
        Server.Handle(() => Server.BattleStart(new() { info = new() { bastionKey = 302, param = Keeps, sector = 1, battleDeckIndex = 0 } }));
        if (reason == znBattleEndReason.Clear) FellAll();
        Server.Handle(() => Server.BattleEndReq(new() { reason = reason }));
    }

    /// <summary>
    /// Sends a step for the first keep ranking and gives a prompt answer two steps to arrive, as
    /// Fight does.
    /// </summary>
    void HandIn(int step)
    {
        znRegistBastionMasterRankingScorePacket.Request(znRankingType.Ranking_BastionMaster_1, Keeps, step, 1);
        Game.App.Step();
        Game.App.Step();
    }

    /// <summary>A player looks at his keep in the last minutes of a season, and is still there in the next one.</summary>
    [Fact]
    public void A_closed_keep_can_be_visited_and_a_new_season_asks_for_a_new_choice()
    {
        Guide(60);
        znBastionMasterEntrancePacket.Request(2, znDataInfoRankingGroup.GetBastionMasterRankingDataKey(), _ => { });
        Game.Wait(1);
        // Eight minutes before the next season the keeps are closed: the timer shows a dash, and
        // the start button only brings a message.
        Sleep(until: -8);
        Ui.CreatePanel("UIRankingBastionMasterPanel");
        Game.Await("BastionMasterSubSelectView");
        Game.Wait(0.5);
        Assert.Equal("-", Game.TextOf("BastionMasterSubSelectView/TimerContents"));
        Game.Press("startBtn");
        Assert.Equal(znGameText.GetText("GT_BastionMasterCanNotJoin"), Game.Box);
        Game.Press("BTN_OK");

        Sleep(until: 1);
        Game.Await("BastionMasterMainSelectView");
        // The open page of the old keep gives way to the choice of a new one, with no message box
        // or line left over.
        Assert.Null(Game.App.Scene.Find("BastionMasterSubSelectView"));
        Assert.Equal(("", 0), (Game.Box, Game.Lines.Count));

        // Steps to a time counted in minutes from the start of the next season, negative for
        // before it: -8 stops 480 seconds early.
        void Sleep(double until)
        {
            Game.App.Step((new DateTime(Rankings.GetBastionContentsData()!.nextSeasonStartTicks) - znGameUtil.GetServerTime()).TotalSeconds + until * 60);
            Game.Wait(2);
        }
    }

    [Fact]
    public void An_open_contest_page_shows_prize_and_weather_of_a_new_season()
    {
        // Without a score in this season there would be no prize to show in the next.
        Rankings.SendRanking(znRankingType.Ranking_Damage, 50_000_000, null, null, []);
        Ui.CreatePanel("UIL_RankingInfoPanel")!.AddMeta(znUIMetaType.Tap, 2);
        Game.Await("txtEmptyPrev");
        Game.App.Step((new DateTime(Rankings.GetRankingContentsData(znRankingType.Ranking_Damage)!.nextSeasonStartTicks) - znGameUtil.GetServerTime()).TotalSeconds + 1);
        // The page stays open across the change of season, so the prize must appear without the
        // panel being created again.
        Game.Await("PrevRankingRewardItem");
        Game.Press("UIL_RankingInfoPanel/BtnInfo");
        Game.Await("WeatherText");
        Assert.Equal(Find<znDataInfoSkill>(2700021)!.GetDesc(), Game.TextOf("WeatherText"));
        Game.Press("BtnEnter");
        // Entering must use the sector of the new season, not one remembered from before the
        // change.
        Assert.Equal(2, Player.battleInfo.sector);
    }

    static int Steps => Server.GetBastionMasterFBData()!.info.bastionMasterStep;
}
