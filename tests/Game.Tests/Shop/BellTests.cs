/*
 * Tests the shop's draws from the purchase to the result screen, by pressing buttons and in places
 * by requests to the server. Begin prepares a player with everything open and 500 tokens, and the
 * constructor calls it for each test. Play replaces the running game with one on another day or
 * with more table rows, then calls Begin again. After a purchase a test skips the intro with
 * BtnIntroSkip and calls Finish, which reveals the results until the screen can be closed. Goods
 * are set to exact amounts by giving the difference, which may be negative.
 */
namespace Wardens.Game.Tests;

/// <summary>The screens of all draws, with normal and with wild clicks.</summary>
public sealed class BellTests : SignedInTest
{
    const int GuideOfAll = 60, Ring = 13, RingByToken = 14, CrateKeys = 102;

    public BellTests() => Begin();

    /// <summary>Starts the game on another day, with additional table rows.</summary>
    void Play(double days, params (znDataInfoType, object)[] rows)
    {
        // The old game has to end before the new one takes its place. The new one gets a folder of
        // its own, so that it does not continue the player of the first.
        Game.Dispose();
        // The rows are added after the start but before signing in, so the player is set up with
        // the tables already complete.
        Game = new TestGame(Directory.CreateDirectory(Path.Combine(Folder, "other")).FullName, days: days).Started().With(rows).SignedIn();
        Begin();
    }

    /// <summary>A player with everything open.</summary>
    void Begin()
    {
        Game.Named();
        // An offer for a player who has come this far would come before everything else.
        znPersonalShopManager.Instance.Stop();
        Guide(GuideOfAll);
        Give(znE_GOODS_TYPE.MemberTicket, 500);
        // One step lets the game take in the gifts and the new guide before a test presses
        // anything.
        Game.App.Step();
    }

    double Tokens => Held(znE_GOODS_TYPE.MemberTicket);

    [Fact]
    public void Each_draw_has_its_page_price_and_odds()
    {
        Game.Press("BtnShop");
        foreach (var (tab, page, ticket, picture) in ((string, string, znE_GOODS_TYPE, string)[])
        [
            ("EquipmentGacha", "UIGachaEquipment", znE_GOODS_TYPE.ItemTicket, "GachaPage_Crates"), ("SkillGacha", "UIGachaSkill", znE_GOODS_TYPE.SkillTicket, "GachaPage_Pages"),
            ("SpecialWeaponGacha", "UIGachaSpecialWeapon", znE_GOODS_TYPE.SpecialWeaponTicket, "GachaPage_Smith"),
            ("CharacterGacha", "UIGachaCharacter", znE_GOODS_TYPE.MemberTicket, "GachaPage_Wardens"),
        ])
        {
            Give(ticket, 5);
            Game.Press(tab);
            Assert.NotNull(Game.App.Scene.Find(picture));
            // Read after the gift and not assumed to be 5, because Begin has already given 500
            // tokens for the last of the four draws.
            var held = Held(ticket);
            Game.Press($"{page}/BtnGachaBasic");
            Game.Press("BtnBuyOk");
            Assert.Equal(held - 1, Held(ticket));
            Game.Press("BtnIntroSkip");
            Finish();
            // Pressed at a given point of the screen instead of the default one.
            Game.Press("BtnClose", new Vector2(640, 90));
            // The player is where he was.
            Game.Press($"{page}/BtnProbability");
            Assert.True(Ui.CurPopup<znUIGachaProbabilityPopup>());
            // Only cells in view are checked; a list may also hold inactive ones without content.
            var odds = Ui.CurPopup<znUIGachaProbabilityPopup>()!.Node.GetAll<znUIGachaProbabilityListDetailItem>().Where(cell => cell.ActiveInTree).ToList();
            Assert.NotEmpty(odds);
            Assert.All(odds, cell => Assert.NotEqual("", cell.Node.Find("txtName")!.Get<Text>()!.Value));
            Game.Back();
            Assert.False(Ui.IsPopupShow());
        }
        Assert.Empty(Game.Lines);
    }

    [Fact]
    public void Folding_a_grade_of_the_odds_moves_the_next_ones_up_unchanged()
    {
        var odds = Ui.CreatePopup("UIGachaCharacterProbability", All<znDataInfoShopPackage>().First(package => package.type == znShopPackageType.CharacterGacha))!;
        Game.Wait(1);
        var grades = odds.Node.Find("ListView")!.Get<List>()!;
        var head = grades.FindCell(0)!.Find("Head")!.Rect!;
        // Presses the centre of the heading, converted from its own coordinates to those of the
        // screen.
        Game.Press("Head", head.FromLocal(head.Local.Center));
        Game.Wait(0.5);
        Assert.False(grades.FindCell(0)!.Find("DetailList")!.Active);
        // Folding the first grade must not change the height of the others, which is still heading
        // plus details. FindCell gives nothing for a grade that has no cell at the moment, and
        // OfType drops those.
        foreach (var grade in Enumerable.Range(1, grades.Count - 1).Select(grades.FindCell).OfType<Node>())
            Assert.Equal(head.Size.Y + grade.Find("DetailList")!.Rect!.Size.Y, grade.Rect!.Size.Y, 1f);
    }

    [Fact]
    public void Scrolling_the_odds_does_not_jump_back_when_a_grade_appears()
    {
        var odds = Ui.CreatePopup("UIGachaCharacterProbability", All<znDataInfoShopPackage>().First(package => package.type == znShopPackageType.CharacterGacha))!;
        Game.Wait(1);
        var grades = odds.Node.Find("ListView")!.Get<List>()!;
        // Going to the end may bring the next grade into the list, so this is repeated once for
        // each grade after the first. A position of 0 would mean that the list has jumped back to
        // its start.
        for (var grade = 1; grade < grades.Count; grade++)
        {
            grades.View!.Normalized = 0;
            Game.Wait(0.1);
            Assert.NotEqual(0, grades.View.Position.Y);
        }
    }

    /// <summary>
    /// Tokens pay for 7 draws and leave the crystals alone; 500 tokens still buy only 100, the
    /// limit of one purchase. The crate keys are limited by stock: one costs at most 79 crystals,
    /// so 900 would pay for at least eleven, yet only 2 can be had.
    /// </summary>
    [Theory]
    [InlineData(RingByToken, 7, 200, 7)]
    [InlineData(RingByToken, 500, 0, 100)]
    [InlineData(Ring, 0, 200, 6)]
    [InlineData(CrateKeys, 0, 79, 1)]
    [InlineData(CrateKeys, 0, 900, 2)]
    public void The_Max_button_chooses_what_purse_and_stock_allow(int product, int tokens, int crystals, int most)
    {
        // Sets the exact amount: with 500 held and 7 wanted, -493 is given.
        Give(znE_GOODS_TYPE.MemberTicket, tokens - Tokens);
        Give(znE_GOODS_TYPE.Crystal, crystals - Held(znE_GOODS_TYPE.Crystal));
        var row = Find<znDataInfoShop>(product)!;
        Ui.CreatePopup("UIGachaBatchPopup", new BatchOffer(Find<znDataInfoShopPackage>(row.packageKey), row, 10, 1, IsGacha: product != CrateKeys));
        Game.Wait(0.5);
        Game.Press("UIGachaBatchPopup/BtnMax");
        Assert.Equal($"{most}", Game.TextOf("TextBuyCount"));
        Game.Press("UIGachaBatchPopup/BtnGachaStart");
        // The sum of both currencies is compared, so one formula serves all products, whichever of
        // the two they are paid with.
        Assert.Equal(tokens + crystals - most * row.buyValue, Tokens + Held(znE_GOODS_TYPE.Crystal));
    }

    [Fact]
    public void Only_one_draw_button_is_shown_when_one_draw_is_affordable()
    {
        // With one ticket a basic draw and a batch would be the same thing, so only the batch
        // button is left; from two tickets on both are shown.
        foreach (var (held, buttons) in ((int, string[])[])[(1, ["BtnGachaBatch"]), (2, ["BtnGachaBasic", "BtnGachaBatch"])])
        {
            Give(znE_GOODS_TYPE.SkillTicket, held - Held(znE_GOODS_TYPE.SkillTicket));
            Game.Press("BtnShop");
            Game.Press("SkillGacha");
            var shown = Game.App.Scene.Find("UIGachaSkill")!.GetAll<znGachaCostButton>().Where(button => button.ActiveInTree).ToList();
            Assert.Equal(buttons, shown.Select(button => button.Node.Name));
            // The first button shown bears the label of a single draw in both rounds, even when it
            // is the batch button.
            Assert.Equal(znGameText.GetText("GT_Draw_Pages_One"), shown[0].Node.Find("Name")!.Get<Text>()!.Value);
            // Back to the lobby, where the next round finds the shop button again.
            Game.Back();
        }
    }

    [Fact]
    public void Keys_won_on_the_result_screen_pay_for_the_next_crate()
    {
        const int Crates = 2, ByCrystal = 21;
        // Takes all keys away, so that the first crate has to be paid in crystals.
        Give(znE_GOODS_TYPE.ItemTicket, -Held(znE_GOODS_TYPE.ItemTicket));
        Give(znE_GOODS_TYPE.Crystal, 500);
        // Raised on the server directly, so that a level reward is waiting without the draws it
        // would take.
        Server.db_shop.shopGachaLevelInfo.GetInfo(Crates)!.level = 2;
        znShopGachaPurchasePacket.Request(Crates, ByCrystal, 1);
        Game.Press("BtnIntroSkip");
        Finish();
        Assert.Equal("10", Game.TextOf("Rings/BtnGachaBasic/BuyValue"));
        Game.Press("UIGachaEquipmentResultPopup/BtnReward");
        Game.Press("UIGachaLevelRewardPopup/BtnAll");
        // The reward brought keys, so the button on the open result screen must change from 10
        // crystals to 1 key by itself.
        Assert.Equal("1", Game.TextOf("Rings/BtnGachaBasic/BuyValue"));
    }

    [Fact]
    public void Drawn_items_show_their_stars_on_every_draw()
    {
        Give(znE_GOODS_TYPE.ItemTicket, 5);
        Game.Press("BtnShop");
        Game.Press("EquipmentGacha");
        // The second round checks that the stars are also right when the result screen has been
        // shown before.
        for (var draw = 0; draw < 2; draw++)
        {
            Game.Press("UIGachaEquipment/BtnGachaBasic");
            Game.Press("BtnBuyOk");
            Game.Press("BtnIntroSkip");
            Finish();
            var drawn = Ui.CurPopup<znUIPopup>()!.Node.GetAll<znUIGachaResultRewardItem>().Single(cell => cell.ActiveInTree);
            // Stars are counted as the active nodes beside StarGrade, itself included, and must
            // equal the star grade in the item table.
            Assert.Equal(Find<znDataInfoItem>(drawn.info.pValue)!.starGrade, drawn.Node.Find("StarGrade")!.Parent!.Children.Count(star => star.Active));
            Game.Press("BtnClose", new Vector2(640, 90));
        }
    }

    [Fact]
    public void A_high_window_shows_all_that_many_rings_brought()
    {
        Game.App.Screen.Resize(1024, 750);
        // Wardens of grade 6 are left out, and fourteen are needed to fill more than one row.
        var came = All<znDataInfoCharacter>().Where(row => row is { characterType: znCharacterType.WardenLeader, grade: < 6 }).Take(14);
        Ui.CreatePopup("UIGachaCharacterResultPopup", (1, came.Select(row => new znRewardInfoParam(znRewardType.Leader, row._key)).ToList()));
        Game.Press("BtnIntroSkip");
        Finish();
        var list = Ui.CurPopup<znUIPopup>()!.Node.Find("ListView")!;
        // A cell counts as shown if its top edge does not rise above that of the list, with one
        // unit allowed for rounding. Y grows upwards, so the top is the maximum.
        Assert.Equal(14, list.GetAll<znUIGachaResultRewardItem>().Count(cell => cell.ActiveInTree && Top(cell.Node) <= Top(list) + 1));

        static float Top(Node node) => node.Rect!.FromLocal(node.Rect.Local.Max).Y;
    }

    [Fact]
    public void Shortcuts_to_draws_also_work_inside_the_shop()
    {
        // The first call comes from the lobby and has to open the shop; the second finds it open
        // and only has to change the page.
        znGameUtil.MoveShopGacha(znShopPackageType.SkillGacha);
        Game.Wait(0.1);
        Assert.NotNull(Game.App.Scene.Find("UIGachaSkill"));
        znGameUtil.MoveShopGacha(znShopPackageType.EquipmentGacha);
        Game.Wait(0.1);
        Assert.NotNull(Game.App.Scene.Find("UIGachaEquipment"));
        Assert.Null(Game.App.Scene.Find("UIGachaSkill"));
        // Pressing the current tab again changes nothing.
        var shop = Ui.CurPanel<znUIShopPanel>()!;
        // The equipment page must stay. Leaving the tab and returning, as below, shows the
        // wardens' page instead, so a press that reloaded the tab would be noticed.
        shop.Event_Click("0");
        Assert.NotNull(Game.App.Scene.Find("UIGachaEquipment"));
        shop.Event_Click("1");
        shop.Event_Click("0");
        Assert.NotNull(Game.App.Scene.Find("UIGachaCharacter"));
        Game.Back();
        Assert.True(Ui.CurPanel<znUILobby>());
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Random_clicks_never_pay_twice_for_a_draw_and_the_music_returns(int seed)
    {
        var random = new Random(seed);
        var draws = 0;
        // Counts the purchases that the server answered, not the clicks, since many clicks lead to
        // no purchase.
        Server.Answered += (request, _) => draws += request == typeof(znShopGachaPurchasePacket) ? 1 : 0;
        var tokens = Tokens;
        Game.Press("BtnShop");
        for (var i = 0; i < 400; i++)
        {
            // All the buttons on the way from the shop page through purchase and intro to the
            // result, with those that start the next draw.
            var buttons = (string[])["UIGachaCharacter/BtnGachaBasic", "BtnBuyOk", "BtnIntroSkip", "BtnIntroStart", "BtnDelaySkip", "Rings/BtnGachaBasic", "Confirm", "BtnClose"];
            var button = buttons[random.Next(buttons.Length)];
            // One time in six the player goes back. Otherwise the button is pressed only if it is
            // there; for a name with a slash the child must also be active under its parent.
            if (random.Next(6) == 0) Game.Back();
            else if (Game.App.Scene.Find(button.Split('/')[0]) is { } shown && (button.Split('/') is not [_, var child] || shown.Find(child) is { ActiveInTree: true }))
                Game.Press(button);
            // Three times in four there is no wait, so the next click falls into whatever is still
            // opening or closing.
            if (random.Next(4) == 0) Game.Wait(random.NextDouble());
            // Keeps the clicks useful: from the lobby the player returns to the shop, and a
            // message box is closed at once.
            if (Ui.CurPanel<znUILobby>()) Game.Press("BtnShop");
            if (Game.Box.Length > 0) Game.Back();
        }
        // Makes sure that the clicks did lead to draws; without any, the comparison of tokens
        // would prove nothing.
        Assert.True(draws > 3);
        Assert.Equal(tokens - draws, Tokens);
        // Leaves whatever the clicks have opened, one step back at a time, with at most 60 steps
        // so that a screen that will not close fails the test.
        for (var i = 0; i < 60 && !Ui.CurPanel<znUILobby>(); i++)
        {
            Game.Back();
            Game.Wait(0.5);
        }
        Assert.True(Ui.CurPanel<znUILobby>());
        Assert.False(Ui.IsPopupShow());
        // The intro may have been broken off at any point, and the music must still be on again.
        Assert.False(znSoundManager.Instance.muteBGM);
        Assert.Empty(Game.Lines);
    }

    [Fact]
    public void A_draw_of_the_month_that_has_just_ended_sells_nothing()
    {
        // Ten minutes before the month ends.
        Play(-1069.84);
        Give(znE_GOODS_TYPE.CharacterPickUpTicket, 5);
        Game.Press("BtnShop");
        Ui.CurPanel<znUIShopPanel>()!.Event_Click("4");
        Game.Wait(0.1);
        Game.Press("UIPickUpGachaCharacter/BtnGachaBasic");
        // Twenty minutes with the purchase window open: ten remained, so the month ends between
        // choosing the draw and confirming it.
        Game.Wait(60 * 20);
        Game.Press("BtnBuyOk");
        Assert.Equal(znGameText.GetText("GT_Period_End_Desc"), Game.Box);
        // The refused purchase must not cost a ticket.
        Assert.Equal(5, Held(znE_GOODS_TYPE.CharacterPickUpTicket));
        Game.Back();
        // The next draw of the month is shown.
        Assert.Equal(Find<znDataInfoCharacter>(10210022)!.GetName(), Game.TextOf("PickupLeaderNameText"));
    }

    [Fact]
    public void The_kiln_says_what_is_missing_for_a_draw()
    {
        // The view is made directly and not through the shop, so the test also has to call ShowUI
        // and SetData itself.
        var kiln = znUIManager.Make<znUIArtifactGachaView>("UIArtifactGachaView", Ui.GetNode(znUINode.Popup))!;
        kiln.ShowUI(true);
        Game.Wait(0.1);
        Game.Press("BtnSummon");
        // Nothing has been given yet, so the message must name the one missing tag.
        Assert.Equal(znGameUtil.GetMissingGoods(znE_GOODS_TYPE.ArtifactTicket, 1), Game.TextOf("GameMessage0/Text"));
        Give(znE_GOODS_TYPE.ArtifactTicket, 5000);
        kiln.SetData();
        // The draw is limited to 100 at a time, however many tags there are: of 5000, 4900 remain
        // after the press.
        Assert.EndsWith("x100", Game.TextOf("txtGacha"));
        Game.Press("BtnSummon_Max");
        Assert.Equal(4900, Held(znE_GOODS_TYPE.ArtifactTicket));
        Assert.True(Ui.CurPopup<znUIPopupReward>());
    }

    [Fact]
    public void The_tables_can_give_the_smith_his_own_shop_tab()
    {
        // The rows form a chain that the shop follows: product 9900 belongs to package 990, that
        // to group 90, and the group to category 9, which becomes the tab. Keys that do not match
        // would leave the tab without its page.
        Play(0,
            (znDataInfoType.ShopCategory, new { Key = 9, Name = "GT_Draw_Smith", Type = "Gacha_3", Active = true, Index = 9 }),
            (znDataInfoType.ShopGroup, new { Key = 90, Name = "GT_Draw_Smith", CategoryKey = 9, Index = 0 }),
            (znDataInfoType.ShopPackage, new
            {
                Key = 990, Name = "GT_Draw_Smith", Type = "SpecialWeaponGacha", RewardType = "None",
                GachaLevelKey = 4, Active = true, GroupKey = 90,
            }),
            (znDataInfoType.Shop, new
            {
                Key = 9900, Name = "GT_Draw_Smith_One", PackageKey = 990, BuyType = "Crystal",
                BuyValue = 30, ResetType = "None", ProductCount = 1, RewardKey = 6004, GetType = "Basic", CheckType = "None", Active = true,
            }));
        Game.Press("BtnShop");
        Ui.CurPanel<znUIShopPanel>()!.TutorialEvent(9, 0);
        Game.Wait(0.1);
        Assert.NotNull(Game.App.Scene.Find("UIShopSpecialWeaponGachaPanel")!.Find("GachaPage_Smith"));
        Assert.Empty(Game.Lines);
    }

    [Fact]
    public void An_advertisement_pays_for_one_draw()
    {
        const int shop = 9901;
        Play(0, (znDataInfoType.Shop, new
        {
            Key = shop, Name = "GT_Draw_Wardens_One", PackageKey = 1, BuyType = "AD", BuyCount = 5,
            ResetType = "Daily", ProductCount = 1, RewardKey = 6001, GetType = "AD", CheckType = "None", Active = true,
        }));
        znADViewPacket.Request(() => { });
        // Lets the game run until the server has noted the viewing; a purchase sent earlier would
        // have nothing to pay with.
        Game.App.Run(() => Server.isADView);
        // One viewing pays for one draw, so two are refused. The refusal must not use up the
        // viewing, as the next request needs it.
        Refused(() => znShopGachaPurchasePacket.Request(1, shop, 2));
        znShopGachaPurchasePacket.Request(1, shop, 1);
        // One of the five daily purchases is used.
        Assert.Equal(4, Player.GetShopInfo(shop)!.buyCount);
        // Four purchases remain, but the viewing is spent, so another advertisement would be
        // needed.
        Refused(() => znShopGachaPurchasePacket.Request(1, shop, 1));
    }

    [Fact]
    public void The_red_dot_of_a_level_reward_goes_when_it_is_taken_on_the_result_screen()
    {
        var level = Server.db_shop.shopGachaLevelInfo.infoList.Find(info => info.key == "CharacterGacha")!;
        // Level 2 is set on the server, which leaves a reward to be taken and so lights the dot on
        // the result screen.
        level.level = 2;
        znShopGachaPurchasePacket.Request(packageKey: 1, shopKey: 14, purchaseCount: 1);
        Game.Press("BtnIntroSkip");
        Finish();
        Assert.True(Game.App.Scene.Find("GachaLevelInfo")!.Find("BtnReward")!.Find("Notify")!.Active);
        Game.Press("GachaLevelInfo/BtnReward");
        Game.Press("BtnAll");
        // One step gives the dot the chance to follow the reward that was just taken.
        Game.App.Step();
        Assert.False(Game.App.Scene.Find("GachaLevelInfo")!.Find("BtnReward")!.Find("Notify")!.Active);
    }

    /// <summary>Reveals all results.</summary>
    void Finish()
    {
        // Confirm is pressed as long as the reveal is running; at other times the clock moves on
        // by a tenth of a second, so that the next screen can appear. TextTouchClose marks the
        // point from which the result can be closed.
        while (Game.App.Scene.Find("TextTouchClose") is null)
            if (Ui.CurPopup<znUIGachaDirecting>()) Game.Press("Confirm");
            else Game.Wait(0.1);
    }
}
