/*
 * Plays the content beside the main road through its windows, and sends packets directly where a
 * window would not offer the step. The constructor brings the player far enough and loads the
 * lobby anew, so a test begins at the menu buttons. Most fights follow one path: a step is chosen
 * with Press, SetOut starts the battle, Win ends it and returns to the panel, and Step and IsOpen
 * read there what has changed. Game.Lines is emptied by the constructor and by Win, so a closing
 * comparison with an empty list covers only what came after the last of them.
 */
namespace Wardens.Game.Tests;

/// <summary>Dungeons, side quests, stories and the trial, with everything open.</summary>
public sealed class BesideTheRoadTests : SignedInTest
{
    static int Odda => 10210001;

    /// <summary>
    /// Progress, tickets and guide are set before the lobby is loaded, so that it is built from
    /// them. The lines are cleared last, because what the preparation itself wrote should not count
    /// against a test.
    /// </summary>
    public BesideTheRoadTests()
    {
        Game.Named();
        Give(znRewardType.Leader, Odda, 8);
        foreach (var ticket in new[] { znE_GOODS_TYPE.Stamina_Exp, znE_GOODS_TYPE.Stamina_Story, znE_GOODS_TYPE.Stamina_Trial, znE_GOODS_TYPE.Stamina_Event1 }) Give(ticket, 6);
        // Server and player hold separate copies of the progress. Both get the same value, or the
        // windows would show another state than the one the server checks against.
        Server.db_worldmap.stageClearInfo.pClearIndex = Player.stageClearInfo.pClearIndex = 46;
        // Quest 57 is short of the 60 that the lock of side quest 9 names, so the test of that
        // quest can see the lock before it moves the guide on.
        Player.guideQuestInfo.SetData(new() { groupType = znE_QUEST_GROUP_TYPE.Guide, key = 57, level = 1, _destValue = 1000 });
        // The popups of a new day would open over everything else.
        (Player.isAttendance, Player.attendPassInfo.rewardDay) = (true, int.MaxValue);
        TestGame.EndOffers();
        znSceneLoader.LoadLobbyScene();
        Game.Wait(3);
        Game.Lines.Clear();
    }

    /// <summary>
    /// The findings of the five checks are joined before the comparison, so a failure shows them
    /// together and not just those of the first check.
    /// </summary>
    [Fact]
    public void The_content_check_finds_no_gaps_in_road_wardens_quests_and_prizes() =>
        Assert.Equal([], RoadCheck.Run().Concat(WardenCheck.Run()).Concat(QuestCheck.Run()).Concat(ShortCutCheck.Run()).Concat(PrizeCheck.Run()));

    [Fact]
    public void Each_dungeon_step_needs_more_power_than_the_last_and_pays_at_least_as_much()
    {
        foreach (var dungeon in All<znDataInfoContents>())
        {
            var steps = Find<znDataInfoStage>(dungeon.stage)!.sectorList.OrderBy(step => step.index).ToList();
            // The table states the number of steps a second time, and the two must agree.
            Assert.Equal(steps.Count, dungeon.stageCount);
            // Pairs each step with its successor: steps 1, 2, 3 give (1, 2) and (2, 3). The order
            // by index above is what makes them neighbours.
            foreach (var (before, step) in steps.Zip(steps.Skip(1)))
            {
                var pay = Pay(step);
                // Power must rise strictly, while pay may stay equal. Goods missing from the later
                // step count as 0, so dropping a kind of goods fails even if another kind grows; a
                // new kind is allowed.
                Assert.True(znGameUtil.GetRecommandCombat(step) > znGameUtil.GetRecommandCombat(before) && Pay(before).All(goods => pay.GetValueOrDefault(goods.Key) >= goods.Value),
                    $"{dungeon._name} {step.index}");
            }
        }

        // Maps the value of a reward to its count. ToDictionary throws on a repeated key, so a
        // step that lists the same value twice fails the test too.
        static Dictionary<int, double> Pay(znDataInfoSector step)
        {
            var rewards = new List<znDataInfoReward>();
            Find<znDataInfoRewardGroup>(step.rewardKey)!.GetAllRewards(rewards);
            return rewards.ToDictionary(reward => reward.value, reward => (double)reward.count);
        }
    }

    [Fact]
    public void Dungeon_steps_open_in_order_and_well_won_ones_can_be_swept()
    {
        Game.Press("BtnDungeon");
        Game.Wait(0.5);
        Press<znUIContentsItem>(item => item.data.type == znE_CONTENTS_TYPE.Exp, "BtnEnter");
        Assert.Equal((1, false), (Step, IsOpen(2)));
        // Step 1 is selected but not yet won, so the sweep is answered with a message in place of
        // its popup.
        Game.Press("BtnSweep");
        Assert.Contains("SR", Game.Box);
        Game.Press("BTN_OK");
        SetOut();
        Win();
        Assert.True(Ui.CurPanel<znUIContentsInfoPanel>());
        // The win moves the selection on to step 2 and unlocks just that one; step 3 waits for the
        // next win.
        Assert.Equal((2, true, false), (Step, IsOpen(2), IsOpen(3)));

        // A sweep applies to the selected step, and after the win that is step 2, which cannot be
        // swept yet.
        Press<znUIContentsStepItem>(item => item.index == 1);
        var (held, tickets) = (Held(znE_GOODS_TYPE.KExp), Held(znE_GOODS_TYPE.Stamina_Exp));
        Game.Press("BtnSweep");
        Game.Press("BtnPlus");
        Game.Press("BtnPlus");
        Assert.Equal("3", Game.TextOf("TextCount"));
        // Two quick clicks pay one sweep.
        Game.Press("UIL_ContentsSweepPopup/BtnSweep");
        Assert.Equal(tickets - 3, Held(znE_GOODS_TYPE.Stamina_Exp));
        // The yield of three sweeps. The single sweep requested below must add a third of it,
        // which shows that pay grows evenly with the count.
        var books = Held(znE_GOODS_TYPE.KExp) - held;
        Assert.True(books > 0 && Ui.FindPopup<znUIPopupReward>());
        Assert.Equal([], Game.Lines);

        var row = Find<znDataInfoContents>(2)!;
        znContentsSweepPacket.Request(row, 1, 1);
        Assert.Equal(held + books + books / 3, Held(znE_GOODS_TYPE.KExp));
        // The number of tickets was read before four of them were spent, so this asks for more
        // sweeps than can be paid.
        Refused(() => znContentsSweepPacket.Request(row, 1, (int)tickets));
        // Step 2 is open but has not been won.
        Refused(() => znContentsSweepPacket.Request(row, 2, 1));
        // The fight is already over and left, so there is none whose end could be reported.
        Refused(() => znBattleEndPacket.Request(znBattleEndReason.Clear, 10));
    }

    [Fact]
    public void The_Long_Night_can_be_swept_with_any_grade()
    {
        var night = All<znDataInfoContents>().First(row => row.type == znE_CONTENTS_TYPE.InfiniteKill);
        // With the cost in hand, the refusal below cannot come from a missing ticket.
        Give(night.group.costType, 1);
        Ui.CreatePanel("UIL_ContentsInfoPanel", night);
        Game.Wait(0.5);
        Game.Press("BtnSweep");
        Assert.Equal(znGameText.GetText("GT_Trial_Sweep_Disable"), Game.Box);
        Game.Press("BTN_OK");
        Game.Press("BtnRankDetail");
        Game.Wait(0.5);
        Assert.Equal(znGameText.GetText("GT_Rank_Opens_Any"), Game.TextOf("OpensText"));
    }

    [Fact]
    public void A_side_quest_pays_its_final_reward_once()
    {
        Game.Press("BtnMenu");
        Game.Press("BtnSubQuest");
        Game.Wait(0.5);
        Press<znUISubQuestGroupListItem>(item => item.groupType == znE_SUBQUEST_GROUP_TYPE.WardenStory, "BtnEnter");
        // The cook is still locked.
        Assert.NotNull(Shown<znSubQuestUI_ListItem_Detail>(item => item.key == 4).Find("Lock"));
        var quest = Find<znDataInfoSubQuest>(6)!;
        // None of the steps is won yet, so the final reward must not be paid, even when the packet
        // is sent without the window.
        Refused(() => znSubQuestFinalRewardPacket.Request(quest));
        Press<znSubQuestUI_ListItem_Detail>(item => item.key == 6, "BtnEnter");
        Game.Wait(0.5);
        Press<znUIContentsStepItem>(item => item.index == 2);
        Game.Press("BtnEnter");
        Assert.Equal(znGameText.GetText("GT_Prior_Step"), Game.Box);
        Game.Press("BTN_OK");
        Press<znUIContentsStepItem>(item => item.index == 1);
        // Each win selects the following step by itself, so the loop never chooses one. The
        // selection is checked before setting out, and Win must lead back to this panel.
        for (var step = 1; step <= 3; step++)
        {
            Assert.Equal(step, Step);
            SetOut();
            Win();
            Assert.True(Ui.CurPanel<znSubQuestUI_InfoPanel>());
        }
        Game.Press("BtnEnter");
        Assert.Equal(znGameText.GetText("GT_Step_Won"), Game.Box);
        Game.Press("BTN_OK");
        // The button for the final reward is in the list of quests, one window back from the
        // steps.
        Game.Back();
        Game.Wait(0.5);
        var held = Held(znE_GOODS_TYPE.Crystal);
        Press<znSubQuestUI_ListItem_Detail>(item => item.key == 6, "BtnGetReward");
        Assert.Equal(held + 150, Held(znE_GOODS_TYPE.Crystal));
        Assert.Equal([], Game.Lines);
        // The same request as at the beginning, now refused because the reward has been taken.
        Refused(() => znSubQuestFinalRewardPacket.Request(quest));
    }

    [Fact]
    public void Breaking_all_objects_wins_the_fight_while_their_guards_still_stand()
    {
        znGameUtil.MoveSubQuest(znE_SUBQUEST_GROUP_TYPE.None);
        Game.Wait(0.5);
        Press<znUISubQuestGroupListItem>(item => item.groupType == znE_SUBQUEST_GROUP_TYPE.SubStory_2, "BtnEnter");
        Assert.Contains("60", Shown<znSubQuestUI_ListItem_Detail>(item => item.key == 9).Find("txtLock")!.Get<Text>()!.Value);
        Guide(60);
        // The panel was drawn while the guide stood at 57. It has to be filled again before the
        // quest can be entered.
        Ui.CurPanel<znSubQuestUI_DetailPanel>()!.SetData();
        Press<znSubQuestUI_ListItem_Detail>(item => item.key == 9, "BtnEnter");
        SetOut();
        // This fight opens with a dialog. It becomes active only after that is skipped, and the
        // counter is read once its part of the window exists.
        Game.App.Run(() => znBattleScene.battle is { state: znBattleState.Dialog }, 20);
        Game.Wait(1);
        Game.Press("BtnSkip");
        Game.App.Run(() => znBattleScene.battle!.isBattleActive && Ui.CurPanel<znUIBattle>()!.contentsUI, 5);
        Assert.Equal("0 / 4", Game.TextOf("CountValue"));

        // These lists are copies of the moment. They keep their entries while the fallen vanish
        // from the list of the stage, so the loop below can run over them.
        var (things, guards) = (Mobs(isThing: true), Mobs(isThing: false));
        // A guard falls first to show that he does not count: after him and one object the counter
        // reads 1 / 4, not 2 / 4.
        znBattleKillMobPacket.Request(guards[0].uid);
        znBattleKillMobPacket.Request(things[0].uid);
        Assert.Equal("1 / 4", Game.TextOf("CountValue"));
        foreach (var thing in things[1..]) znBattleKillMobPacket.Request(thing.uid);
        // One guard fell above, so the others must still be there when the last object ends the
        // fight.
        Assert.Equal((znBattleEndReason.Clear, guards.Count - 1), (Player.battleInfo.reason, Mobs(isThing: false).Count));
        Game.App.Run(() => znBattleScene.battle!.isBattleComplete, 10);
        znBattleExitPacket.Request(znBattleGuideType.None);
        Game.Wait(3);
        Assert.Equal((2, true), (Step, IsOpen(2)));
        Assert.Equal([], Game.Lines);

        // The comparison reads from left to right: whether the mob is an object is compared with
        // isThing, so false selects everything that is not one.
        static List<znSpawnMobInfoParam> Mobs(bool isThing) => Player.stageMobInfo.mobList.FindAll(mob => mob.data!.characterType == znCharacterType.Object == isThing);
    }

    [Fact]
    public void Without_tickets_a_feast_fight_costs_an_ad_until_the_next_day()
    {
        // The test brings its own row for group 3, so the counts below rest on these numbers and
        // not on the game's table.
        Game.With((znDataInfoType.SubQuestGroup, new
        {
            Key = 3, Name = "GT_SubQuestGroup_3", Type = "SubStory_1", PlayType = "Cost", SubType = "EventMission", CostType = "Stamina_Event1",
            DayCount = 2, MaxCount = 2, CostValue = 1, UIPrefabName = "UISubQuestDetailPanel", Desc = "GT_SubQuestGroup_3_Desc", Icon = "SubQuest_Feast",
        }));
        // The server's records must follow the changed table before the player asks for them, or
        // he would receive the old counts.
        Server.db_subquest.FollowTables();
        znSubQuestInfosPacket.Request();
        Server.ConsumeGoods(znE_GOODS_TYPE.Stamina_Event1, Held(znE_GOODS_TYPE.Stamina_Event1));
        znGameUtil.MoveSubQuest(7, 1);
        Game.Wait(0.5);
        var enter = Game.App.Scene.Find("BtnEnter")!;
        Assert.Equal(("2/2", true, true), (Game.TextOf("txtCount"), enter.Find("AD")!.Active, enter.Get<Button>()!.Interactable));

        // Once no ad is left, the text turns from ads to tickets: none held against a cost of 1
        // gives 0/1, and the button is closed.
        Server.db_subquest.GetContentsInfo(znE_SUBQUEST_GROUP_TYPE.SubStory_1)!.adCount = 0;
        znSubQuestInfosPacket.Request();
        Ui.CurPanel<StepPanel>()!.SetData();
        Assert.Equal(("0/1", false, false), (Game.TextOf("txtCount"), enter.Find("AD")!.Active, enter.Get<Button>()!.Interactable));
        // The day changes while the panel is open. SetData is not called after it, so the panel
        // must notice the new day by itself and show 2/1, two tickets against a cost of 1.
        Game.App.Step(86400 - 60);
        Game.WaitMinute();
        Assert.Equal(("2/1", true), (Game.TextOf("txtCount"), enter.Get<Button>()!.Interactable));
    }

    [Fact]
    public void Story_steps_need_the_wardens_rank_and_a_full_jar_pays()
    {
        Game.Press("BtnStory");
        Game.Wait(0.5);
        Press<znUIStoryGroupListViewItem>(item => item.Node.Find("Name")!.Get<Text>()!.Value.StartsWith("Odda", StringComparison.Ordinal), "BtnEnter");
        SetOut();
        Win();
        Assert.True(Ui.CurPanel<znUIStoryStageInfoPanel>());
        // It pays once, and says so.
        Assert.NotNull(Game.App.Scene.Find("FirstClearRewardDone"));
        Assert.Null(Game.App.Scene.Find("RewardInfo"));
        Press<znUIContentsStepItem>(item => item.index == 2);
        Game.Press("BtnEnter");
        Assert.Equal(znGameText.GetText("GT_StoryStageWarning_NotEnoughReinforce"), Game.Box);
        Game.Press("BTN_OK");
        for (var grade = 1; grade <= 2; grade++)
        {
            // Raising the grade opens a popup, which must be closed before the next round. The
            // eight copies from the constructor are there for this.
            znLeaderGradeUpPacket.Request(Odda);
            Game.Wait(0.5);
            Ui.ClosePopup();
        }
        // Her rank suffices now, so the message only asks for the step before.
        Press<znUIContentsStepItem>(item => item.index == 3);
        Assert.Equal(znGameText.GetText("GT_StoryStageWarning_NotClearBeforeStep"), Game.TextOf("LockHelpInfoText"));
        Game.Lines.Clear();
        var last = Find<znDataInfoStoryStage>(14)!;
        // Used here as the request for a sweep, whose last argument is the count. Step 4 is not
        // won yet, so it is refused.
        Refused(() => znMilegeRewardGetPacket.Request(14, Odda, 4, 1));
        // Marks the steps as won on the server, which spares the fights, and then has the player
        // fetch them.
        foreach (var story in Server.db_contents.GetStoryGroupInfo(Odda)!.storyList) story.isClear = true;
        znStoryInfosPacket.Request();
        Press<znUIContentsStepItem>(item => item.index == 4);
        Game.Press("BtnSweep");
        Game.Press("BtnMax");
        Game.Press("UIStoryInfoSweepPopup/BtnSweep");
        Game.Press("BTN_OK");
        Assert.Equal(0, Held(znE_GOODS_TYPE.Stamina_Story));
        // This request empties the jar. The sweeps so far have not filled it to its mark, so
        // nothing is paid.
        Refused(() => znMilegeRewardGetPacket2.Request(14, Odda, 4));
        Give(znE_GOODS_TYPE.Stamina_Story, last.lastStageMileage);
        znMilegeRewardGetPacket.Request(14, Odda, 4, 3);
        Game.Wait(0.5);
        Game.Press("BTN_OK");
        // The jar is the server's own record, not a copy, so its count can be read again after the
        // reward.
        var (stones, jar) = (Player.goodsInfo.GetLeaderStoneCount(Odda), Server.db_contents.GetStoryInfo(Odda, 4)!);
        // Only the mark is taken out: with 12 in the jar and a mark of 10, 2 would stay. The last
        // assertion demands a rest above zero, or it could not tell this from emptying the jar.
        var beyond = jar.count - last.lastStageMileage;
        Game.Press("BtnMilegeReward");
        Assert.Equal(stones + 3, Player.goodsInfo.GetLeaderStoneCount(Odda));
        Assert.Equal((beyond, true), (jar.count, beyond > 0));
        Assert.Equal([], Game.Lines);
    }

    [Fact]
    public void The_trial_opens_its_next_step_and_sweeps_only_won_ones()
    {
        Season("2030-01-01", "2030-03-01");
        Give(znE_GOODS_TYPE.Stamina_Trial, 6);
        Game.Press("BtnTrial");
        Game.Wait(0.5);
        Game.Press("BtnSweep");
        Assert.Equal(znGameText.GetText("GT_Trial_Sweep_Disable"), Game.Box);
        Game.Press("BTN_OK");
        Game.Press("BtnStart");
        // The start button of the trial leads straight to the line, so there is no enter button to
        // press first.
        SetOut(isInDeck: true);
        Win();
        Assert.True(Ui.CurPanel<znUITrialPanel>());
        Assert.EndsWith("2", Game.TextOf("StepTitleText"));
        var wax = Held(znE_GOODS_TYPE.TrialPoint);
        Game.Press("BtnSweep");
        Game.Press("UITrialSweepPopup/BtnSweep");
        Assert.True(Held(znE_GOODS_TYPE.TrialPoint) > wax);
        Ui.AllClosePopup();
        Game.Press("BtnNormalExchange");
        // Another panel is laid over the trial and left again, to show that the chosen tab
        // survives it.
        Ui.CreatePanel("UIL_ShopPanel");
        Game.Wait(0.5);
        Game.Back();
        Game.Wait(0.5);
        Assert.Equal(2, Ui.CurPanel<znUITrialPanel>()!.tapIndex);
        Assert.Equal([], Game.Lines);
        Refused(() => znTrialSweepPacket2.Request(Find<znDataInfoTrial>(1)!, 5, 99));
    }

    [Fact]
    public void The_trial_shop_sells_out_for_wax_and_restocks_each_season()
    {
        const int Box = 512;
        Season("2030-01-01", "2030-01-06");
        Game.Press("BtnTrial");
        Game.Wait(0.5);
        // Passes if the mark is missing or hidden. A visible one is handed to the assertion, so
        // that the failure shows it.
        Assert.Null(Game.App.Scene.Find("BtnSpecialExchange")!.Find("Notify") is { ActiveInTree: true } early ? early : null);
        Give(znE_GOODS_TYPE.TrialPoint, 600);
        Game.Press("BtnSpecialExchange");
        Game.Wait(0.5);
        Assert.True(Game.App.Scene.Find("BtnSpecialExchange")!.Find("Notify")!.ActiveInTree);
        Game.Press("ShopItem4/BtnBuy");
        Game.Press("UIGachaBatchPopup/BtnMax");
        Game.Press("UIGachaBatchPopup/BtnGachaStart");
        // buyCount is what can still be bought, not what was: 0 after the purchase and 4 after the
        // restock. The 600 wax pay for exactly those four.
        Assert.Equal((0, 0), (Held(znE_GOODS_TYPE.TrialPoint), Player.GetShopContentsInfo(Box)!.buyCount));
        Refused(() => znShopPurchasePacket.Request(Box, (int)znShopGetType.Contents, 1));
        // Also after its end the season's shelf stands there, until another one begins.
        Game.App.Step(2 * 86400);
        Game.Wait(2);
        Assert.NotNull(Game.App.Scene.Find("Over"));
        Season("2030-01-07", "2030-03-01");
        // Season refreshes only the trial, so the shop has to be fetched separately.
        znShopInfosPacket.Request();
        Assert.Equal(4, Player.GetShopContentsInfo(Box)!.buyCount);
    }

    /// <summary>The first season of the trial runs at another time.</summary>
    void Season(string from, string until)
    {
        Game.With((znDataInfoType.Trial, new
        {
            Key = 1, Name = "GT_Trial_1", StageKey = 401, StartTime = from, EndTime = until,
            ClearRewardKey = 1, NormalShopKey = 33, SpecialShopKey = 32,
        }));
        // The server compares its season with the table replaced above, so this must come after it
        // and before the player asks.
        Server.db_contents.CheckTrialSeason();
        znTrialInfoPacket.Request();
    }

    /// <summary>
    /// The selected step of the open panel. Single throws unless exactly one visible mark exists,
    /// so a doubled selection fails as well.
    /// </summary>
    static int Step => Ui.CurPanel<StepPanel>()!.Node.GetAll<znUIContentsStepItem>().Single(item => item.Node.Find("Select")!.ActiveInTree).index;

    /// <summary>
    /// False means that the step is shown with its lock. A step that is not shown at all throws,
    /// and so cannot pass for a locked one.
    /// </summary>
    static bool IsOpen(int step) => !Ui.CurPanel<StepPanel>()!.Node.GetAll<znUIContentsStepItem>()
        .Single(item => item.Node.ActiveInTree && item.index == step).Node.Find("LockInfo")!.Active;

    /// <summary>
    /// The first visible component that fits, in the order of the scene. It throws if there is
    /// none, so a test stops here and not at a later press.
    /// </summary>
    Node Shown<T>(Func<T, bool> isMeant) where T : Component => Game.App.Scene.Roots.SelectMany(root => root.GetAll<T>()).First(item => item.ActiveInTree && isMeant(item)).Node;

    /// <summary>
    /// Rows of a list share the names of their buttons, so this picks the row by its data and
    /// clicks on the centre of the button's place on the screen. Without a button the row itself is
    /// clicked.
    /// </summary>
    void Press<T>(Func<T, bool> isMeant, string button = "") where T : Component
    {
        var node = Shown(isMeant);
        if (button.Length > 0) node = node.Find(button)!;
        Game.Press("", Vector2.Transform(node.Rect!.Local.Center, node.Flat));
        Game.Wait(0.5);
    }

    void SetOut(bool isInDeck = false)
    {
        if (!isInDeck) Game.Press("BtnEnter");
        Game.Wait(0.5);
        Game.Press("BtnBattleStart");
        Game.Wait(1);
    }

    /// <summary>Lets all foes fall, and goes back to where the player set out.</summary>
    void Win()
    {
        // The foes fall and the server is told of the end directly, without waiting for a real
        // fight. What was written until then is dropped, and leaving the battle comes last because
        // it leads back to the panel.
        FellAll();
        Server.BattleEndReq(new() { reason = znBattleEndReason.Clear, clearTime = 20, param = -1 });
        Game.Lines.Clear();
        znBattleExitPacket.Request(znBattleGuideType.None);
        Game.Wait(3);
    }
}
