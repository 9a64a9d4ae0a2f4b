/*
 * Plays through the lobby of a signed-in, named player in a simulated game and compares what the
 * screens show with the player's and the server's data. A test usually changes the server's
 * records directly, sends a request packet so that the player's copy catches up, lets game time
 * pass and then reads nodes of the scene by name. Skipping the request or the wait would leave the
 * screen on old values. Chat and Praise at the end are small classes that two of the tests put
 * into the game.
 */
namespace Wardens.Game.Tests;

public sealed class LobbyTests : GameTest
{
    /// <summary>
    /// xUnit creates a new instance for each test case, so each one begins signed in and with a
    /// name, which keeps the first-name dialog out of the way.
    /// </summary>
    public LobbyTests() => Game.SignedIn().Named();

    /// <summary>
    /// Looked up anew at each use, so it follows a reloaded scene and is null while another panel
    /// is the current one.
    /// </summary>
    static znUILobby? Lobby => Ui.CurPanel<znUILobby>();

    void Wait(double seconds) => Game.Wait(seconds);

    /// <summary>Completes the guide quest.</summary>
    void DoGuideQuest()
    {
        // Raises the value in the server's record only. The player's copy changes when the request
        // is answered, which is what the short wait is for.
        Server.db_account.guideQuest.value = Server.db_account.guideQuest.destValue;
        znGuideQuestInfoPacket2.Request();
        Wait(0.1);
    }

    string Text(string path) => Game.TextOf(path);

    [Theory]
    [InlineData("UIPanelTitleBarGoodsList")]
    [InlineData("UIQuestPanel")]
    [InlineData("UILobbyMenu")]
    [InlineData("UISettingPanel")]
    [InlineData("InventoryPanel")]
    [InlineData("UIL_CharacterPanel")]
    public void A_reopened_screen_looks_the_same(string screen)
    {
        var first = See();
        // Without this check, two empty lists would count as equal and the test would pass for a
        // screen that shows nothing.
        Assert.NotEmpty(first);
        Assert.Equal(first, See());

        List<string> See()
        {
            // The asset itself tells how to open it: without a znUIPanel component it is a popup,
            // otherwise a panel.
            if (Game.App.Assets.LoadNow<Node>(screen)!.Get<znUIPanel>() is null) Ui.CreatePopup(screen)!.AddMeta(znUIMetaType.key, 0);
            else Ui.CreatePanel(screen);
            Wait(1);
            // Lists the path and sprite name of the visible images, so a swapped sprite, a
            // different order or an image left switched on makes the second list differ.
            var seen = Game.App.Scene.Find(screen)!.GetAll<Image>().Where(image => image.ActiveInTree && image.Sprite is not null)
                .Select(image => $"{image.Node.Path}: {image.Sprite!.Name}").ToList();
            // Closing everything makes the second call open the screen again instead of reading
            // the one still there.
            Ui.AllBackUI();
            Wait(1);
            return seen;
        }
    }

    [Fact]
    public void The_guide_quest_shows_its_progress_pays_and_leads_on()
    {
        Assert.Equal(("Rowan", "[1] The first night", "Lamps lit 0/1"), (Text("txtUserName"), Text("GuideQuestInfo/Title"), Text("GuideQuestInfo/Desc")));
        // The two buttons take turns: BtnGet cannot be found before the quest is complete, and
        // BtnMove cannot be found while the reward waits.
        Assert.Null(Game.App.Scene.Find("BtnGet"));
        DoGuideQuest();
        Assert.Null(Game.App.Scene.Find("BtnMove"));
        // Adds up gold and crystals, so the check holds whichever of the two the quest pays.
        var gold = Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold) + Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal);
        Game.Press("BtnGet");
        Wait(1);
        Assert.NotEqual(gold, Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold) + Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal));
        Assert.StartsWith("[2]", Text("GuideQuestInfo/Title"));
        Assert.NotNull(Game.App.Scene.Find("BtnMove"));
        Assert.Equal(znGameText.GetNumberLong(Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold)), Text("Goods_1/Value"));
    }

    /// <summary>Before the tenth lamp, nothing free but the shop's own gifts makes the player stronger.</summary>
    [Theory]
    [InlineData(2, "")]
    [InlineData(15, "")]
    [InlineData(16, "BtnVIP")]
    [InlineData(22, "BtnVIP BtnIllustBook BtnRelayShop")]
    [InlineData(28, "BtnVIP BtnPurchaseEvent BtnIllustBook BtnRelayShop")]
    public void The_camp_fills_step_by_step(int quest, string offers)
    {
        Guide(quest);
        Lobby!.SetData();
        // The order here fixes the order in the expected string, not the order in which the
        // buttons appear: BtnPurchaseEvent comes last, at quest 28, but stands second.
        string[] all = ["BtnVIP", "BtnPurchaseEvent", "BtnIllustBook", "BtnRelayShop"];
        // Hidden buttons must still exist below the lobby's node; only ActiveInTree tells whether
        // the player sees them. The rows 15 and 16 pin the exact quest at which the first one
        // appears.
        Assert.Equal(offers, string.Join(' ', all.Where(button => Lobby.Node.Find(button)!.ActiveInTree)));
    }

    [Fact]
    public void The_crystals_in_the_title_bar_match_the_purse()
    {
        // A negative price adds crystals. The purse first grows by 1000 and then shrinks by 250,
        // so the display is checked in both directions.
        foreach (var price in (double[])[-1000, 250])
        {
            Server.ConsumeGoods(znE_GOODS_TYPE.Crystal, price);
            Wait(0.1);
            // Single also fails if the lobby has no crystal display or more than one.
            var crystals = Lobby!.Node.GetAll<znUIGoodsInfo>().Single(info => info.type == znE_GOODS_TYPE.Crystal);
            Assert.Equal(znGameText.GetCommaString(Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal)), crystals.Node.Find("Value")!.Get<Text>()!.Value);
        }
    }

    [Fact]
    public void The_lobby_refreshes_when_the_last_popup_has_closed()
    {
        TestGame.EndOffers();
        Guide(60);
        Lobby!.SetData();
        // A whole day passes in one step, so that offline rewards have piled up. Popups that came
        // up meanwhile are closed before the starting state is read.
        Game.App.Step(86400);
        Game.WaitMinute();
        Ui.AllClosePopup();
        Wait(1);
        var banners = Banners();
        Assert.Equal("gold100", Chest());
        Game.Press("BtnOffline");
        Game.Press("BtnGetOfflineReward");
        // Meanwhile all rewards of a feast have been taken.
        var feast = Player.eventInfo.Find(info => info.key == 1)!;
        // Writes one taken entry for each reward in the table straight into the player's data. The
        // banner count one lower at the end shows that the lobby read this data again.
        feast.param.rewardList.ReplaceWith(feast.data.rewardList.Select(_ => new znEventRewardInfoParam { isGetReward = true }));
        Wait(1);
        Game.Press("UIPopupReward/BtnGet");
        Wait(1);
        // Closing the reward popup must have refreshed three things: the chest's animation went
        // from gold100 to gold20, one banner is gone, and the bar shows the gold now held.
        Assert.Equal(("gold20", banners - 1, Held(znE_GOODS_TYPE.Gold)), (Chest(), Banners(), Lobby!.Node.Find("NextLevel")!.Get<Bar>()!.Value));

        string Chest() => znCharacterManager.Instance.characterList.Find(actor => actor.info.key == 10001)!.animator.State;
        int Banners() => Lobby!.Node.Find("Banners")!.Get<List>()!.Count;
    }

    [Fact]
    public void The_arrow_to_the_guide_quest_waits_until_the_lobby_is_quiet()
    {
        bool Points() => Game.App.Scene.Find("LobbyGuideArrow") is not null;
        // A quest for which no other arrow comes.
        Player.guideQuestInfo.SetData(new() { groupType = znE_QUEST_GROUP_TYPE.Guide, key = 8, level = 1, _destValue = 10 });
        Player.guideQuestInfo.SetTutorialDone(true);
        Lobby!.SetData();
        // The arrow does not come with the refresh, but is there after five quiet seconds.
        Assert.False(Points());
        Wait(5);
        Assert.True(Points());
        Game.Press("BtnMenu");
        Assert.False(Points());
        Game.Back();
        // Opening the menu hides the arrow, and going back shows it again without another wait.
        Assert.True(Points());
        DoGuideQuest();
        Assert.False(Points());
        // Six seconds are longer than the five that were enough before, so the arrow is really
        // gone and not just late.
        Wait(6);
        Assert.False(Points());
    }

    [Fact]
    public void A_finished_guide_quest_starts_its_lesson_only_once()
    {
        // The counter is static and outlives a test, so it has to start from zero here.
        Praise.Count = 0;
        // The parent is inactive, so the template does not run by itself. Put then registers it
        // under the name by which the game loads the lesson.
        var tutorial = new Node("Tutorial_GuideReward", new Node("templates") { Active = false });
        tutorial.Add<Rect>();
        tutorial.Add<Image>();
        tutorial.Add<Praise>();
        Game.App.Assets.Put(tutorial.Name, tutorial);
        DoGuideQuest();
        // Each refresh sees the same finished quest and could start the lesson again; the count
        // must still be 1.
        for (var i = 0; i < 3; i++) Lobby!.SetData();
        Wait(2);
        Assert.Equal(1, Praise.Count);
    }

    [Theory]
    [InlineData(znE_QUEST_GROUP_TYPE.Guide, 8, true)]
    [InlineData(znE_QUEST_GROUP_TYPE.Repeat, 401, false)]
    public void Only_quests_of_the_guide_have_a_lesson_for_their_reward(znE_QUEST_GROUP_TYPE group, int key, bool isTaught)
    {
        // A value of 2 out of 2 makes the quest complete in both rows, so BtnGet is shown in both
        // and only the lesson differs.
        Player.guideQuestInfo.SetData(new() { groupType = group, key = key, level = 1, value = 2, _destValue = 2 });
        Lobby!.SetData();
        Wait(2);
        Assert.Equal((true, isTaught), (Lobby.guideQuestInfo.Node.Find("BtnGet")!.Active, znTutorialManager.Instance.isRun));
    }

    /// <summary>The lesson that points at the reward begins just as the player takes it.</summary>
    [Theory]
    [InlineData(0.3)]
    [InlineData(0.38)]
    [InlineData(0.42)]
    public void A_reward_taken_while_its_lesson_starts_is_paid(double after)
    {
        // The quest is completed behind another panel, so the delay is counted from the return to
        // the lobby. With a press held for 0.06 seconds, the rows cover about 0.30 to 0.36, 0.38
        // to 0.44 and 0.42 to 0.48 seconds.
        Ui.CreatePanel("InventoryPanel");
        DoGuideQuest();
        Ui.AllBackUI();
        Wait(after);
        Game.Hold("BtnGet", 0.06);
        // Payment moves the guide on to the next quest, which is not complete yet. A lost press
        // would leave the finished one in place.
        Assert.False(Player.guideQuestInfo.IsComplete());
    }

    [Fact]
    public void The_chat_runs_hidden_until_it_is_opened()
    {
        Game.Add<Chat>("UIChatMain");
        znSceneLoader.LoadLobbyScene();
        // Run stops as soon as it finds a lobby, so the scene change gets one step first.
        Game.App.Step();
        Game.App.Run(() => Lobby);
        var chat = Ui.GetNode(znUINode.Chatting).Find("UIChatMain")!;
        Assert.False(chat.Active);
        Game.Press("BtnChat");
        Assert.True(chat.Active);
        // Asking for the chat again must not hide one that is already open.
        Ui.EnsureChat();
        Assert.True(chat.Active);
        Ui.CreatePanel("InventoryPanel");
        Assert.False(chat.Active);
    }

    [Fact]
    public void The_chat_line_shows_markup_as_written_and_cuts_long_words()
    {
        // The line shows the latest message, so the second pair is the one checked below.
        foreach (var (name, words) in (ReadOnlySpan<(string, string)>)[("Tarn", "first"), ("Tarnhelm", "<color=🔥#FF0000>red")])
        {
            var said = znChatMessageInfo.Create(znChatType.Normal, words);
            said.nick_name = name;
            znFBManager.Instance.community.SendMessage(said);
            Wait(0.1);
        }
        Assert.Equal("Tarn… :", Text("LastChatNickName"));
        // The cut comes after eight characters, seven of "<color=" and the emoji, which takes two
        // UTF-16 units and must not be split. Escape makes the expected text literal, not markup.
        Assert.Equal(Wardens.Engine.Text.Escape("<color=🔥…"), Text("LastChatMessage"));
    }

    [Fact]
    public void A_claimed_daily_quest_moves_to_the_end_of_its_list()
    {
        // Takes the third quest, so that finding it first in the list later proves the sorting.
        var quest = Server.db_quest.GetGroup(znE_QUEST_GROUP_TYPE.Daily)!.infoList[2];
        quest.value = quest.destValue;
        znQuestInfosPacket.Request();
        Lobby!.SetRedDot();
        Wait(0.5);
        // The condition turns visibility into null or not null, so this passes only while the
        // notify mark is seen.
        Assert.NotNull(Lobby.Node.Find("BtnQuest/Notify")!.ActiveInTree ? Lobby : null);
        Game.Press("BtnQuest");
        var list = Game.App.Scene.Find("ListView")!.Get<znUIQuestListView>()!;
        Assert.Equal(quest.key, list.itemList.First().info.key);
        Wait(0.4);
        // A quest without a table row is ignored.
        znQuestInfoItemPacket.Response(new() { list = [new() { groupType = znE_QUEST_GROUP_TYPE.Daily, key = 999 }] });
        Assert.Equal("", Game.Box);
        // Holding the reward down tells what it is.
        Game.App.Input.Move(Vector2.Transform(Vector2.Zero, Game.App.Scene.Find("RewardItem")!.Flat));
        Game.App.Input.Press();
        Game.App.Step();
        Assert.NotEmpty(Text("UITooltip/Text"));
        Game.App.Input.Release();
        Game.App.Step();
        Assert.Null(Game.App.Scene.Find("UITooltip"));
        Game.Press("BtnReward");
        Assert.True(Player.questGroupInfos[0].GetData(quest.key)!.IsGetReward());
        // Completed but unclaimed, the quest stood first; once claimed it must have given up that
        // place.
        Assert.NotEqual(quest.key, list.itemList.First().info.key);
        Wait(0.5);
        Assert.False(Lobby.Node.Find("BtnQuest/Notify")!.Active);
    }

    [Theory]
    [InlineData("Achieve", true, "Week", "Achieve")]
    [InlineData("Achieve", true, "Daily", "Daily")]
    [InlineData("Daily", true, "Achieve", "Achieve")]
    [InlineData("Achieve", false, "Daily", "Achieve")]
    public void Taking_all_rewards_opens_the_next_quest_list_with_one(string taken, bool pays, string waiting, string shown)
    {
        // Clears the progress in all groups, so only the quests finished by Do have a reward to
        // give.
        foreach (var group in Player.questGroupInfos)
            foreach (var quest in Server.db_quest.GetGroup(group.type)!.infoList) quest.value = 0;
        if (pays) Do(taken);
        Do(waiting);
        // Progress that arrives before the list is filled refreshes nothing.
        Ui.CreatePopup("UIQuestPanel");
        znQuestInfosPacket.Request();
        znQuestInfoItemPacket.Response(new() { list = [new() { groupType = znE_QUEST_GROUP_TYPE.Daily, key = 1 }] });
        Game.Press("Btn" + taken);
        znQuestRewardAllPacket.Request(Enum.Parse<znE_QUEST_GROUP_TYPE>(taken));
        // The toggle index follows the order Daily, Week, Achieve. In the second row Achieve is
        // taken while Daily waits, so index 0 is expected; in the last row nothing is paid and the
        // list stays on Achieve.
        Assert.Equal(shown, new[] { "Daily", "Week", "Achieve" }[Game.App.Scene.Find("TapButtons")!.Get<ToggleGroup>()!.Index]);
        Assert.Equal(pays ? "" : znGameText.GetText($"GT_Get_{taken}_Quest_Reward_Zero"), Game.Box);

        static void Do(string group)
        {
            var quest = Server.db_quest.GetGroup(Enum.Parse<znE_QUEST_GROUP_TYPE>(group))!.infoList[0];
            quest.value = quest.destValue;
        }
    }

    [Fact]
    public void A_request_without_an_answer_closes_popups_and_keeps_the_panel()
    {
        Game.Services.ContentsServer!.Conduct.Silent = true;
        Ui.CreatePopup("UISettingPanel");
        Ask();
        Assert.False(Ui.IsPopupShow());
        var panel = Ui.CreatePanel("InventoryPanel");
        Ask();
        Assert.Same(panel, Ui.CurPanel<znUIPanel>());

        void Ask()
        {
            znGetUserInfoPacket.Request("ann");
            // By 21 seconds the game must have given up waiting and shown its time-over message,
            // which is then confirmed to free the screen.
            Wait(21);
            Assert.Equal(znGameText.GetText("GT_Server_Wait_Time_Over"), Game.Box);
            Game.Press("BTN_OK");
        }
    }

    [Fact]
    public void Daily_quests_reset_in_an_open_list()
    {
        Game.Press("BtnQuest");
        var quest = Server.db_quest.GetGroup(znE_QUEST_GROUP_TYPE.Daily)!.infoList[0];
        quest.value = quest.destValue;
        znQuestInfosPacket.Request();
        Assert.Equal("1 / 1", Text("QuestItem0/Value"));
        // The list stays open across the reset. The expected 23h:58m left of a new day means that
        // the reset came only a minute or two earlier.
        Game.App.Step(4 * 3600);
        Game.WaitMinute();
        Assert.Equal(("0 / 1", "23h:58m"), (Text("QuestItem0/Value"), Text("RemainTimeInfo/Time")));
    }

    /// <summary>
    /// Needs no content, since the test looks only at whether its node is active.
    /// </summary>
    sealed class Chat : znUIBase;

    /// <summary>Counts how often it was played.</summary>
    sealed class Praise : znTutorial
    {
        /// <summary>
        /// Static, because the game plays its own copy of the template, which the test does not
        /// hold.
        /// </summary>
        public static int Count { get; set; }

        protected override void Started()
        {
            Count++;
            base.Started();
        }

        protected override void AddSteps()
        {
        }
    }
}
