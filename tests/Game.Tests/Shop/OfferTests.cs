/*
 * Tests personal offers from their condition to their end, and the rewards for repeated purchases.
 * The offer manager on the client finds offers whose condition holds and shows a popup, while the
 * server keeps the opening time and decides whether a purchase still counts. Tests therefore call
 * SetData to start the manager, let game time pass, and then check both the screen and direct
 * requests. Many conditions depend on the quest reached or the captain's level, which are set
 * first.
 */
namespace Wardens.Game.Tests;

/// <summary>Personal offers, and rewards for repeated purchases.</summary>
public sealed class OfferTests : SignedInTest
{
    /// <summary>
    /// Defeat and Captain are personal offers and are bought with the type Personal. The other two
    /// are ordinary products.
    /// </summary>
    const int Defeat = 135, Captain = 133, CrateKeys = 102, RoadPass = 106;

    [Fact]
    public void An_offer_appears_with_its_reason_and_ends_when_bought_or_after_a_day()
    {
        Game.Named();
        Guide(10);
        Give(znE_GOODS_TYPE.Crystal, 200);
        var offers = znPersonalShopManager.Instance;
        offers.SetData();
        // The manager gets time to look for offers, so the missing offer is a result and not just
        // an early check.
        Game.Wait(1.5);
        Assert.Null(offers.Left);
        Refused(() => znShopPurchasePacket.Request(Defeat, (int)znShopGetType.Personal, 1));
        Assert.Equal(znGameText.GetText("GT_Period_End_Desc"), Game.Box);
        Game.Press("BTN_OK");

        // This flag is the condition of the offer. The popup then comes by itself while the game
        // runs.
        Player.isBattleDefeat = true;
        Game.Await("UIPersonalShop");
        Game.Wait(0.5);
        Assert.Equal("Get Up Again", Game.TextOf("PackageNameText"));
        Game.Press("UIPersonalShop/BtnBuy");
        Game.Press("BtnGachaStart");
        // The product arrives as a letter whose reward value is the product's key.
        Assert.Contains(Player.postList, letter => letter.reward.value == Defeat);
        // buyCount is the stock that is left, so zero means sold out.
        Assert.Equal(0, Player.GetShopInfo(Defeat)!.buyCount);
        Assert.Null(offers.Left);
        Refused(() => znShopPurchasePacket.Request(Defeat, (int)znShopGetType.Personal, 1));

        // A request alone opens no offer.
        foreach (var key in Enumerable.Range(131, 6).Except([Defeat])) Refused(() => znShopPersonalInfoSetPacket.Request([key]));
        // Meets the captain's condition on the server, so that the same kind of request that was
        // refused above now opens an offer.
        Server.db_player.AddLevel(20);
        znShopPersonalInfoSetPacket.Request([Captain]);
        Assert.True(offers.Left > TimeSpan.FromHours(23));
        // Moves the opening back by a day instead of moving the clock. The client learns of it
        // only through the request that follows.
        Server.db_shop.shopPersonalInfo.infoList.Find(offer => offer.key == Captain)!.openTick -= TimeSpan.TicksPerDay;
        znShopPersonalInfosPacket.Request();
        Assert.Null(offers.Left);
        Refused(() => znShopPurchasePacket.Request(Captain, (int)znShopGetType.Personal, 1));
        Assert.Empty(Game.Lines);
    }

    [Fact]
    public void Each_offer_condition_holds_from_its_exact_step_on()
    {
        // One step short of it, and there: a new warden, the tenth lamp, a captain of level 20, quest 25, a defeat, a warden of rank 2.
        Assert.Equal((false, true), (Holds(131), Holds(131, level: 1)));
        // The defaults of Holds meet no condition, so a call names just the values that its offer
        // needs.
        Assert.Equal((false, true), (Holds(132, lamps: 9), Holds(132, lamps: 10)));
        Assert.Equal((false, true), (Holds(Captain, level: 19), Holds(Captain, level: 20)));
        Assert.Equal((false, true), (Holds(134, guide: 24), Holds(134, guide: 25)));
        Assert.Equal((false, true), (Holds(Defeat), Holds(Defeat, isDefeated: true)));
        Assert.Equal((false, true), (Holds(136, level: 1, rank: 1), Holds(136, level: 1, rank: 2)));

        // The lookup ignores which warden is asked for and gives the same level and rank for any
        // key. Level 0 stands for a warden the player does not have, as the first pair shows.
        static bool Holds(int offer, int level = 0, int rank = 0, int lamps = 0, int guide = 0, bool isDefeated = false) =>
            znShopCondition.Check(Find<znDataInfoShopPersonal>(offer)!, _ => new() { level = level, reinforce = rank }, lamps, guide, isDefeated);
    }

    [Fact]
    public void Captain_offers_appear_once_at_their_level_and_the_last_is_free()
    {
        const int Present = 140;
        Game.Named();
        Guide(10);
        Give(znE_GOODS_TYPE.Gold, 5_000_000);
        znPersonalShopManager.Instance.SetData();
        foreach (var (level, name) in ((int, string)[])[(20, "The Captain's Parcel"), (50, "The Next Fifty"), (70, "The Long List"), (90, "You Name It"), (100, "From All of Us")])
        {
            // Goes to one level below the limit, such as 19 for 20, and closes what is open. Three
            // quiet seconds then prove that neither this offer nor an earlier one comes up, before
            // the last level is added.
            Raise(level - 1);
            Ui.AllClosePopup();
            Game.Wait(3);
            Assert.False(Ui.IsPopupShow(), $"Something came before level {level}");
            Raise(level);
            Game.Await("UIPersonalShop");
            Game.Wait(0.5);
            Assert.Equal(name, Game.TextOf("PackageNameText"));
        }
        // The loop leaves the popup of level 100 open, and its button is pressed next.
        var crystals = Held(znE_GOODS_TYPE.Crystal);
        Game.Press("UIPersonalShop/BtnBuy");
        // Single fails if the purchase sent no letter or more than one. The goods reach the purse
        // only when the letter is collected.
        znPostGetPacket.Request([Player.postList.Single(letter => letter.reward.value == Present).id]);
        // The crystals grow by the full 300, so nothing was paid for the parcel.
        Assert.Equal((crystals + 300, 10), (Held(znE_GOODS_TYPE.Crystal), Held(znE_GOODS_TYPE.CharacterPickUpTicket)));
        Refused(() => znShopPurchasePacket.Request(Present, (int)znShopGetType.Personal, 1));

        // The request takes the number of levels to add, so the target is turned into a difference
        // from the present level.
        static void Raise(int level) => znCharacterLevelUpPacket.Request(level - Player.pcInfo.level, isRepeat: false);
    }

    [Fact]
    public void A_high_captain_gets_all_his_offers_in_one_popup()
    {
        Game.Named();
        Guide(10);
        Give(znE_GOODS_TYPE.Gold, 5_000_000);
        // Passes 20, 50, 70 and 90 in one go but not 100, which makes the four offers expected
        // below.
        znCharacterLevelUpPacket.Request(95, isRepeat: false);
        znPersonalShopManager.Instance.SetData();
        Game.Await("UIPersonalShop");
        Assert.Equal(4, znPersonalShopManager.Instance.GetOpenPersonalShopList().Count);
        Ui.AllClosePopup();
        // The popup has shown the offers together, so no further one may follow after it is
        // closed.
        Game.Wait(5);
        Assert.False(Ui.IsPopupShow());
    }

    [Fact]
    public void A_new_warden_offer_also_waits_for_its_second_condition()
    {
        const int Welcome = 131, Warden = 10210016;
        Game.Named();
        Guide(10);
        // The changed row must be in place before the warden arrives, or the offer would open on
        // its first condition alone.
        Make(isActive: true);
        Give(znRewardType.Leader, Warden);
        znShopPersonalInfoAddPacket.Request([Reward(znRewardType.Leader, Warden)]);
        Ui.AllClosePopup();
        Assert.False(Comes());
        // An inactive offer does not come up.
        Make(isActive: false);
        // Quest 25 fulfils condition 134, the second one in the row. With both fulfilled, only the
        // inactive row can hold the offer back.
        Guide(25);
        Assert.False(Comes());
        Make(isActive: true);
        Assert.True(Comes());
        Assert.Empty(Game.Lines);

        void Make(bool isActive)
        {
            // Puts a changed row for this offer into the table. SetData must follow, so that the
            // manager works with the new row.
            Game.With((znDataInfoType.ShopPersonal, new { Key = Welcome, Active = isActive, Time = 60, Type = "NewLeader", ConditionKey = "131,134" }));
            znPersonalShopManager.Instance.SetData();
        }

        bool Comes()
        {
            Game.Wait(1);
            return znPersonalShopManager.Instance.GetOpenPersonalShopList().Exists(offer => offer.key == Welcome);
        }
    }

    [Fact]
    public void In_the_lobby_a_finished_quest_comes_before_offers()
    {
        Game.Named();
        Guide(10);
        // Another panel stands in front while the offer and the finished quest are prepared, so
        // that neither comes up too early.
        Ui.CreatePanel("InventoryPanel");
        Game.Wait(1);
        Server.db_player.AddLevel(20);
        var offers = znPersonalShopManager.Instance;
        offers.SetData();
        znShopPersonalInfoSetPacket.Request([Captain]);
        // Marks quest 10 as finished on the client, so its reward guide and the offer are now both
        // waiting.
        Player.guideQuestInfo.SetData(new() { groupType = znE_QUEST_GROUP_TYPE.Guide, key = 10, level = 1, value = 1000 });
        // The next check for offers comes in the first moment in the lobby.
        Game.Wait(0.35);
        Ui.AllBackUI();
        // Stops at whichever comes first, the popup or the guide, so the next check shows the
        // order and not just that both exist.
        Game.App.Run(() => Ui.IsPopupShow() || Ui.IsTutorial(), 5);
        Assert.Equal(("Tutorial_GuideReward", false), (znTutorialManager.Instance.current?.Node.Name, Ui.IsPopupShow()));
    }

    [Fact]
    public void Buying_an_offer_that_has_just_ended_is_refused()
    {
        Game.Named();
        Guide(10);
        Give(znE_GOODS_TYPE.Crystal, 200);
        znPersonalShopManager.Instance.SetData();
        Server.db_player.AddLevel(20);
        znShopPersonalInfoSetPacket.Request([Captain]);
        Game.Await("UIPersonalShop");
        // A new day would take the question away.
        Game.App.Step(5 * 3600);
        Game.WaitMinute();
        // Opens the question about the purchase, which stays open while the offer runs out.
        Game.Press("UIPersonalShop/BtnBuy");
        // Together with the 5 hours before, this makes the 24 hours that an offer lasts.
        Game.App.Step(19 * 3600);
        Game.Wait(1.5);
        Assert.Null(Game.App.Scene.Find("UIPersonalShop"));
        Game.Lines.Clear();
        // The offer's popup has closed, but the question can still be confirmed. The purchase must
        // then end in the message and leave no popup behind.
        Game.Press("BtnGachaStart");
        Assert.Equal(znGameText.GetText("GT_Period_End_Desc"), Game.Box);
        Assert.False(Ui.IsPopupShow());
    }

    [Fact]
    public void A_refused_purchase_names_its_reason()
    {
        // Keeps the text before the box is closed, then waits so that the next purchase starts on
        // a free screen.
        string Buying(int key, int count)
        {
            znShopPurchasePacket.Request(key, (int)znShopGetType.None, count);
            var said = Game.Box;
            Game.Press("BTN_OK");
            Game.Wait(1);
            return said;
        }
        Assert.Contains(znGameUtil.GetGoodsName(znE_GOODS_TYPE.Crystal), Buying(CrateKeys, 1));
        Give(znE_GOODS_TYPE.Crystal, 99_999);
        // Asks for one more than the stock that is left. The many crystals rule out the price as
        // the reason.
        Assert.Equal(znGameText.GetText("GT_Shop_BuyCount"), Buying(CrateKeys, Player.GetShopInfo(CrateKeys)!.buyCount + 1));
        // Fills the tickets that the pass would add to, so that their limit is what refuses it.
        Give(znE_GOODS_TYPE.Stamina_Gold, 99);
        Assert.Equal(znGameText.GetText("GT_Ticket_Max"), Buying(RoadPass, 1));
    }

    [Fact]
    public void Purchase_rewards_are_paid_once_a_step_and_reset_with_the_stock()
    {
        Give(znE_GOODS_TYPE.Crystal, 400);
        Refused(() => znShopSpecialRewardGetPacket.Request(1));
        // The second round repeats the first after the daily reset. It passes only if the stock
        // and the claimed steps have both been reset.
        for (var day = 0; day < 2; day++)
        {
            znShopPurchasePacket.Request(CrateKeys, 0, 2);
            // Two purchases are enough for step 1 but not for step 2.
            Refused(() => znShopSpecialRewardGetPacket.Request(2));
            var gold = Held(znE_GOODS_TYPE.Gold);
            // Claims what is due in group 1, which is step 1 with 2000 gold. A single claim of
            // that step is then refused.
            znShopSpecialRewardGetAllPacket.Request(1);
            Assert.Equal(gold + 2000, Held(znE_GOODS_TYPE.Gold));
            Assert.False(znShopSpecialRewardChecker.Check(Find<znDataInfoShopSpecialRewardGroup>(1)));
            Refused(() => znShopSpecialRewardGetPacket.Request(1));
            Server.db_shop.OnResetDaily();
        }
        Assert.Empty(Game.Lines);
    }
}
