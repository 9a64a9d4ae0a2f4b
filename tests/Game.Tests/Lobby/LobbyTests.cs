namespace Wardens.Game.Tests;

public sealed class LobbyTests : GameTest
{
    public LobbyTests() => Game.SignedIn().Named();

    static znUILobby? Lobby => Ui.CurPanel<znUILobby>();

    void Wait(double seconds) => Game.Wait(seconds);

    /// <summary>Lets the guide quest be done, as battles and draws will.</summary>
    void DoGuideQuest()
    {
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
    public void A_screen_that_opens_again_looks_as_before(string screen)
    {
        var first = See();
        Assert.NotEmpty(first);
        Assert.Equal(first, See());

        List<string> See()
        {
            if (Game.App.Assets.LoadNow<Node>(screen)!.Get<znUIPanel>() is null) Ui.CreatePopup(screen)!.AddMeta(znUIMetaType.key, 0);
            else Ui.CreatePanel(screen);
            Wait(1);
            var seen = Game.App.Scene.Find(screen)!.GetAll<Image>().Where(image => image.ActiveInTree && image.Sprite is not null)
                .Select(image => $"{image.Node.Path}: {image.Sprite!.Name}").ToList();
            Ui.AllBackUI();
            Wait(1);
            return seen;
        }
    }

    [Fact]
    public void The_guide_quest_shows_its_progress_pays_and_leads_on()
    {
        Assert.Equal(("Rowan", "[1] The first night", "Lamps lit 0/1"), (Text("txtUserName"), Text("GuideQuestInfo/Title"), Text("GuideQuestInfo/Desc")));
        Assert.Null(Game.App.Scene.Find("BtnGet"));
        DoGuideQuest();
        Assert.Null(Game.App.Scene.Find("BtnMove"));
        var gold = Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold) + Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal);
        Game.Press("BtnGet");
        Wait(1);
        Assert.NotEqual(gold, Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold) + Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal));
        Assert.StartsWith("[2]", Text("GuideQuestInfo/Title"));
        Assert.NotNull(Game.App.Scene.Find("BtnMove"));
        Assert.Equal(znGameText.GetNumberLong(Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold)), Text("Goods_1/Value"));
    }

    [Fact]
    public void The_purse_in_the_bar_is_the_purse_whatever_was_bought()
    {
        foreach (var price in (double[])[-1000, 250])
        {
            Server.ConsumeGoods(znE_GOODS_TYPE.Crystal, price);
            Wait(0.1);
            var crystals = Lobby!.Node.GetAll<znUIGoodsInfo>().Single(info => info.type == znE_GOODS_TYPE.Crystal);
            Assert.Equal(znGameText.GetCommaString(Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Crystal)), crystals.Node.Find("Value")!.Get<Text>()!.Value);
        }
    }

    [Fact]
    public void What_was_won_in_popups_shows_in_the_camp_once_the_last_has_closed()
    {
        TestGame.EndOffers();
        Guide(60);
        Lobby!.SetData();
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
        feast.param.rewardList.ReplaceWith(feast.data.rewardList.Select(_ => new znEventRewardInfoParam { isGetReward = true }));
        Wait(1);
        Game.Press("UIPopupReward/BtnGet");
        Wait(1);
        Assert.Equal(("gold20", banners - 1, Held(znE_GOODS_TYPE.Gold)), (Chest(), Banners(), Lobby!.Node.Find("NextLevel")!.Get<Bar>()!.Value));

        string Chest() => znCharacterManager.Instance.characterList.Find(actor => actor.info.key == 10001)!.animator.State;
        int Banners() => Lobby!.Node.Find("Banners")!.Get<List>()!.Count;
    }

    [Fact]
    public void The_arrow_points_at_the_quest_only_when_nothing_else_asks_for_the_player()
    {
        bool Points() => Game.App.Scene.Find("LobbyGuideArrow") is not null;
        // A quest for which no other arrow comes.
        Player.guideQuestInfo.SetData(new() { groupType = znE_QUEST_GROUP_TYPE.Guide, key = 8, level = 1, _destValue = 10 });
        Player.guideQuestInfo.SetTutorialDone(true);
        Lobby!.SetData();
        Assert.False(Points());
        Wait(5);
        Assert.True(Points());
        Game.Press("BtnMenu");
        Assert.False(Points());
        Game.Back();
        Assert.True(Points());
        DoGuideQuest();
        Assert.False(Points());
        Wait(6);
        Assert.False(Points());
    }

    [Fact]
    public void A_quest_that_is_done_calls_the_player_once_however_often_the_lobby_looks()
    {
        Praise.Count = 0;
        var tutorial = new Node("Tutorial_GuideReward", new Node("templates") { Active = false });
        tutorial.Add<Rect>();
        tutorial.Add<Image>();
        tutorial.Add<Praise>();
        Game.App.Assets.Put(tutorial.Name, tutorial);
        DoGuideQuest();
        for (var i = 0; i < 3; i++) Lobby!.SetData();
        Wait(2);
        Assert.Equal(1, Praise.Count);
    }

    /// <summary>The lesson that points at the reward begins just as the player takes it.</summary>
    [Theory]
    [InlineData(0.3)]
    [InlineData(0.38)]
    [InlineData(0.42)]
    public void Whoever_takes_his_reward_at_once_has_it(double after)
    {
        Ui.CreatePanel("InventoryPanel");
        DoGuideQuest();
        Ui.AllBackUI();
        Wait(after);
        Game.Hold("BtnGet", 0.06);
        Assert.False(Player.guideQuestInfo.IsComplete());
    }

    [Fact]
    public void The_chat_listens_behind_the_lobby_and_opens_only_when_asked()
    {
        Game.Add<Chat>("UIChatMain");
        znSceneLoader.LoadLobbyScene();
        Game.App.Step();
        Game.App.Run(() => Lobby);
        var chat = Ui.GetNode(znUINode.Chatting).Find("UIChatMain")!;
        Assert.False(chat.Active);
        Game.Press("BtnChat");
        Assert.True(chat.Active);
        Ui.EnsureChat();
        Assert.True(chat.Active);
        Ui.CreatePanel("InventoryPanel");
        Assert.False(chat.Active);
    }

    [Fact]
    public void What_others_say_stands_in_the_chat_line_as_they_wrote_it()
    {
        foreach (var (name, words) in (ReadOnlySpan<(string, string)>)[("Tarn", "first"), ("Tarnhelm", "<color=🔥#FF0000>red")])
        {
            var said = znChatMessageInfo.Create(znChatType.Normal, words);
            said.nick_name = name;
            znFBManager.Instance.community.SendMessage(said);
            Wait(0.1);
        }
        Assert.Equal("Tarn… :", Text("LastChatNickName"));
        Assert.Equal(Wardens.Engine.Text.Escape("<color=🔥…"), Text("LastChatMessage"));
    }

    [Fact]
    public void A_quest_of_the_day_is_claimed_from_its_list_which_then_sinks()
    {
        var quest = Server.db_quest.GetGroup(znE_QUEST_GROUP_TYPE.Daily)!.infoList[2];
        quest.value = quest.destValue;
        znQuestInfosPacket.Request();
        Lobby!.SetRedDot();
        Wait(0.5);
        Assert.NotNull(Lobby.Node.Find("BtnQuest/Notify")!.ActiveInTree ? Lobby : null);
        Game.Press("BtnQuest");
        var list = Game.App.Scene.Find("ListView")!.Get<znUIQuestListView>()!;
        Assert.Equal(quest.key, list.itemList.First().info.key);
        Wait(0.4);
        // A quest that the tables do not know any more is no reason to stop.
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
        Assert.NotEqual(quest.key, list.itemList.First().info.key);
        Wait(0.5);
        Assert.False(Lobby.Node.Find("BtnQuest/Notify")!.Active);
    }

    [Theory]
    [InlineData("Achieve", true, "Week", "Achieve")]
    [InlineData("Achieve", true, "Daily", "Daily")]
    [InlineData("Daily", true, "Achieve", "Achieve")]
    [InlineData("Achieve", false, "Daily", "Achieve")]
    public void Who_takes_all_is_led_on_to_the_next_list_that_pays(string taken, bool pays, string waiting, string shown)
    {
        foreach (var group in Player.questGroupInfos)
            foreach (var quest in Server.db_quest.GetGroup(group.type)!.infoList) quest.value = 0;
        if (pays) Do(taken);
        Do(waiting);
        // Progress that is told before the list is filled has nothing to refresh.
        Ui.CreatePopup("UIQuestPanel");
        znQuestInfosPacket.Request();
        znQuestInfoItemPacket.Response(new() { list = [new() { groupType = znE_QUEST_GROUP_TYPE.Daily, key = 1 }] });
        Game.Press("Btn" + taken);
        znQuestRewardAllPacket.Request(Enum.Parse<znE_QUEST_GROUP_TYPE>(taken));
        Assert.Equal(shown, new[] { "Daily", "Week", "Achieve" }[Game.App.Scene.Find("TapButtons")!.Get<ToggleGroup>()!.Index]);
        Assert.Equal(pays ? "" : znGameText.GetText($"GT_Get_{taken}_Quest_Reward_Zero"), Game.Box);

        static void Do(string group)
        {
            var quest = Server.db_quest.GetGroup(Enum.Parse<znE_QUEST_GROUP_TYPE>(group))!.infoList[0];
            quest.value = quest.destValue;
        }
    }

    [Fact]
    public void Without_an_answer_the_player_is_back_in_the_lobby_or_stays_in_his_panel()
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
            Wait(21);
            Assert.Equal(znGameText.GetText("GT_Server_Wait_Time_Over"), Game.Box);
            Game.Press("BTN_OK");
        }
    }

    [Fact]
    public void Quests_begin_anew_at_the_turn_of_the_day_before_the_eyes_of_the_player()
    {
        Game.Press("BtnQuest");
        var quest = Server.db_quest.GetGroup(znE_QUEST_GROUP_TYPE.Daily)!.infoList[0];
        quest.value = quest.destValue;
        znQuestInfosPacket.Request();
        Assert.Equal("1 / 1", Text("QuestItem0/Value"));
        Game.App.Step(4 * 3600);
        Game.WaitMinute();
        Assert.Equal(("0 / 1", "23h:58m"), (Text("QuestItem0/Value"), Text("RemainTimeInfo/Time")));
    }

    sealed class Chat : znUIBase;

    /// <summary>Counts how often it was played.</summary>
    sealed class Praise : znTutorial
    {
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
