/*
 * Drives the shop the way a client does and checks prices, stock, rewards and texts against the
 * server state behind it. Buy sends the purchase packet straight to the server, while Pay walks
 * through the question, the store and the mail, so the money tests cover the whole delivery path.
 * Cell builds a live shop cell for tests that look at what is displayed. The subscription tests
 * replace Game several times on the same Folder, so the saved state carries over from one evening
 * to the next and the old game has to be disposed first.
 */
using System.Globalization;

namespace Wardens.Game.Tests;

/// <summary>Prices and products of the shop.</summary>
public sealed class ShopPurchaseTests : SignedInTest
{
    /// <summary>
    /// Keys of rows in the shop table. The expectations below depend on those rows: CrateKeys, for
    /// example, costs 40 crystals apiece, brings 5 tickets and can be bought twice, so a change to
    /// the table can fail a test here.
    /// </summary>
    const int Free = 101, CrateKeys = 102, Costume = 110, Cash = 112, Oil = 116, Stall = 223;

    /// <summary>
    /// Skips the question a player would have to answer. The packet wants the row's own getType
    /// beside the key, so the key has to exist in the shop table.
    /// </summary>
    static void Buy(int key, int count = 1) => znShopPurchasePacket.Request(key, (int)Find<znDataInfoShop>(key)!.getType, count);

    /// <summary>
    /// Builds a new cell on every call, so the answer reflects the stock at that moment and not at
    /// an earlier one.
    /// </summary>
    static bool HasPrice(int key) => Cell(Find<znDataInfoShop>(key)!).Node.Find("BtnBuy")!.ActiveInTree;

    static znUIShopItem Cell(znDataInfoShop product)
    {
        // The cell needs a parent in the UI tree, because ActiveInTree depends on its ancestors as
        // well as on itself.
        var cell = znAddressables.LoadPrefab("ShopItem", Ui.GetNode(znUINode.MessageInstance))!.GetOrAdd<znUIShopItem>();
        cell.SetData(product);
        return cell;
    }

    /// <summary>
    /// Collects the keys of the failing rows instead of stopping at the first one. A row is exempt
    /// if its package is a draw or if it lists two or more certain rewards. A row whose package is
    /// not found still counts, because null also satisfies the "is not" pattern.
    /// </summary>
    [Fact]
    public void Every_product_has_a_description() => Assert.Equal([], All<znDataInfoShop>().Concat(All<znDataInfoShopContents>())
        .Where(row => Find<znDataInfoShopPackage>(row.packageKey) is not { isDraw: true }
            && znUIShopItem.GetCertainRewards(row).Count < 2 && znUIShopItem.GetDescription(row).Length == 0)
        .Select(row => $"{row._key}"));

    [Fact]
    public void The_odds_of_a_product_mark_rewards_the_player_owns()
    {
        // The product leads to its reward group, and DrawOdds lists the entries of that group.
        // Giving the player the entry at index 1 is why just the second flag below is true.
        var rope = Find<znDataInfoShop>(115)!;
        Server.ProcessRewards([DrawOdds.Of(Find<znDataInfoRewardGroup>(rope.rewardKey)!)[1].Reward!]);
        Ui.CreatePopup("UIProbabilityPopup", rope);
        Game.Wait(0.5);
        // Inactive cells are filtered out first, so the four flags stand for the visible rows in
        // their order.
        Assert.Equal([false, true, false, false], Ui.FindPopup<znUIProbabilityPopup>()!.Node.GetAll<znUIGachaProbabilityListDetailItem>()
            .Where(cell => cell.ActiveInTree).Select(cell => cell.Node.Find("TextHave")!.ActiveInTree));
    }

    /// <summary>A weapon shows its owner and skill, a call the wardens to choose from, a box its odds, and a coat who wears it.</summary>
    [Theory]
    [InlineData(531, "In the hands of Odda: Shoulder to Shoulder", "Sure")]
    [InlineData(511, "You choose one of these", "Sure")]
    [InlineData(512, "What may be inside", "You choose one of these")]
    [InlineData(517, "Eclipse\nA coat for Sunna", "Sure")]
    public void A_click_on_a_product_tells_what_it_is(int key, string words, string others)
    {
        // The key belongs to the contents table here, not to the shop table that Buy and Pay use.
        Cell(Find<znDataInfoShopContents>(key)!).Event_Click("Icon");
        Game.Wait(0.5);
        // Starts at the parent of the message node, so it reads the nodes beside it too, wherever
        // the click shows its explanation. Inactive text is left out, or the check for absent
        // words would trip over hidden labels.
        var shown = Ui.GetNode(znUINode.MessageInstance).Parent!.GetAll<Text>().Where(text => text.ActiveInTree).Select(text => text.Value).ToList();
        Assert.Contains(words, shown);
        Assert.DoesNotContain(others, shown);
    }

    [Fact]
    public void The_purchase_question_names_rewards_that_cannot_be_used_yet()
    {
        // The words expected at guide quest 2. An empty string means that no warning is due, and
        // key 143 has two lines because two of its rewards are still locked.
        var expected = new (int Key, string Words)[]
        {
            (103, ""), (1105, "You cannot use it yet. Opens with guide quest 30."), (105, "You cannot use it yet. Opens with guide quest 33."),
            (108, "You cannot use it yet. Opens with guide quest 20."), (Costume, "For later: Sunday Gate. Opens with guide quest 49."),
            (136, "For later: Bone Dice. Opens with guide quest 45."),
            (143, "For later: Humming Shard. Opens with guide quest 33.\nFor later: Bone Dice. Opens with guide quest 45."),
        };
        Give(znE_GOODS_TYPE.Crystal, 1000);
        // Quest 60 lies beyond the highest number in the table, 49, so the same products must then
        // ask without any warning.
        foreach (var (guide, isLater) in new[] { (2, true), (60, false) })
        {
            Guide(guide);
            Assert.Equal(expected.Select(row => (row.Key, isLater ? row.Words : "")), expected.Select(row => (row.Key, Asked(row.Key))));
        }
        // A single draw has a question of its own.
        Ui.AllClosePopup();
        // The loop ended at quest 60, where nothing is locked, so the early quest has to be set
        // again.
        Guide(2);
        Game.Press("BtnShop");
        Ui.CurPanel<znUIShopPanel>()!.Event_Click("4");
        Game.Press("PickUpSpecialWeaponGacha_1");
        Game.Press("UIPickUpGachaSpecialWeapon/BtnGachaBasic");
        Assert.EndsWith("\nYou cannot use it yet. Opens with guide quest 37.", Game.TextOf("UIOfferMessageBox/Text"));

        string Asked(int key)
        {
            Ui.AllClosePopup();
            znUIShopItem.PurchaseItem(Find<znDataInfoShop>(key)!);
            // A popup is filled a frame after it is created, so its text cannot be read at once.
            Game.App.Step(2);
            // Products for money ask in the offer box and the others in the batch popup, and the
            // two keep their text under different child names.
            var isStore = Find<znDataInfoShop>(key)!.buyType == znE_BUY_TYPE.Cash;
            var words = Game.App.Scene.Find(isStore ? "UIOfferMessageBox" : "UIGachaBatchPopup")!.Find(isStore ? "Text" : "TextDesc")!.Get<Text>()!.Value;
            if (isStore) Game.Press("UIOfferMessageBox/BTN_Cancel");
            // Drops the rest of the question, such as its price. Without a warning nothing
            // remains, and the join gives the empty string that the table expects.
            return string.Join("\n", words.Split('\n').Where(line => line.Contains("Opens with", StringComparison.Ordinal)));
        }
    }

    [Fact]
    public void A_product_costs_its_price_per_piece_up_to_its_stock()
    {
        Give(znE_GOODS_TYPE.Crystal, 200);
        var keys = Held(znE_GOODS_TYPE.ItemTicket);
        // Three pieces would cost 120 of the 200 crystals, so it is the stock of two that refuses
        // them, not the purse.
        Refused(() => Buy(CrateKeys, 3));
        Buy(CrateKeys, 2);
        // Two pieces take 80 crystals and bring 2 x 5 tickets. buyCount counts down, so 0 means
        // sold out.
        Assert.Equal((120, keys + 10, 0), (Held(znE_GOODS_TYPE.Crystal), Held(znE_GOODS_TYPE.ItemTicket), Player.GetShopInfo(CrateKeys)!.buyCount));
        Refused(() => Buy(CrateKeys));
        // A sold-out product shows no price.
        Assert.Equal((true, false), (HasPrice(Free), HasPrice(CrateKeys)));
        Refused(() => Buy(Costume));
        var free = Find<znDataInfoShop>(Free)!;
        Assert.True(znShopAlarmChecker.CheckGroup(20) && znFreeProductChecker.Check(free));
        Buy(Free);
        // Two more take an advertisement each.
        for (var i = 0; i < 2; i++)
        {
            // The refusal comes first to show that the advertisement makes the difference. One
            // view pays for one purchase, so the next round is refused again.
            Refused(() => Buy(Free));
            Server.Handle(() => Server.ADView());
            Buy(Free);
        }
        // One purchase without an advertisement and two with one use up the day.
        Assert.False(znFreeProductChecker.Check(free));
        Refused(() => Buy(Free));
        // The stall of a feast takes its own coins.
        Refused(() => Buy(Stall));
        // Six coins are the exact price, as the balance of 0 below shows.
        Give(znE_GOODS_TYPE.EventShopCoin_01, 6);
        Buy(Stall);
        Assert.Equal(0, Held(znE_GOODS_TYPE.EventShopCoin_01));
        // Nothing was paid.
        Refused(() => Buy(Cash));
        // The daily reset brings back the purchase that needs no advertisement.
        Server.db_shop.OnResetDaily();
        Buy(Free);
        // Refused purchases are ordinary answers and must leave nothing in the log.
        Assert.Empty(Game.Lines);
    }

    [Fact]
    public void Free_products_and_bundles_take_two_places_on_a_shelf()
    {
        znDataInfoShop Row(int key) => Find<znDataInfoShop>(key)!;
        // Five places make a shelf and 0 is an empty one. The first shelf holds 101 on two places
        // and two single products, which leaves one place. 141 needs two, so that place stays
        // empty and 141 opens the next shelf.
        int[][] expected = [[Free, 0, CrateKeys, CrateKeys, 0], [141, 0, CrateKeys, CrateKeys, 0], [Costume, 0, 142, 0, 0]];
        var places = znUIShopGroupView.Arrange(new[] { Free, CrateKeys, CrateKeys, 141, CrateKeys, CrateKeys, Costume, 142 }.Select(Row));
        Assert.Equal(expected, places.Chunk(5).Select(shelf => shelf.Select(place => place.Product?._key ?? 0).ToArray()));
    }

    [Fact]
    public void The_plus_button_of_goods_opens_the_shelf_that_sells_them()
    {
        Guide(60);
        // Tries each shortcut from four different pages, because the shop may already be open on
        // another shelf when the button is pressed.
        foreach (var (goods, way) in otherDataList.goodsShortcutToolBarDic)
            foreach (var (tab, page) in new[] { (1, 0), (2, 0), (2, 1), (4, 0) })
            {
                znGameUtil.MoveShop(tab, page);
                Game.Wait(0.5);
                znGameUtil.MoveShortCut(way.type, $"{way.param1}", $"{way.param2}");
                Game.Wait(0.5);
                // It is enough that one visible cell on the current shelf surely brings these
                // goods. The message names the goods and the starting page, since many
                // combinations share this assertion.
                Assert.True(Ui.CurPanel<znUIShopPanel>()!.currCategoryUI!.Node.GetAll<znUIShopItem>().Any(cell => cell.ActiveInTree && cell.data is { } row
                    && znUIShopItem.GetCertainRewards(row).Exists(reward => reward.pType == znRewardType.Goods && reward.value == (int)goods)), $"{goods} from {tab}-{page}");
            }
    }

    /// <summary>Buys for money as a player does, and opens the letter that brings it.</summary>
    void Pay(int key)
    {
        znUIShopItem.PurchaseItem(Find<znDataInfoShop>(key)!);
        Game.App.Step();
        Assert.Contains("Nothing is ever charged", Game.App.Scene.Find("UIOfferMessageBox")!.Find("Text")!.Get<Text>()!.Value);
        Game.App.Scene.Find("UIOfferMessageBox")!.Get<znUIOfferMessageBox>()!.Event_Click("BTN_OK");
        // The delivery takes some frames. The letter carries the product's key as its reward
        // value, and an opened letter from an earlier purchase does not count.
        Game.App.Run(() => Player.postList.Exists(letter => letter.reward.value == key && !letter.isGet));
        // A message says that it waits in the mail.
        Game.App.Scene.Find("UIMessageBox")!.Get<znUIMessageBox>()!.Event_Click("BTN_OK");
        // Opens all waiting letters, not just the new one. Tests that count unopened letters have
        // to allow for that.
        znPostGetPacket.Request([.. Player.postList.Where(letter => !letter.isGet).Select(letter => letter.id)]);
        Game.Wait(0.5);
        while (Ui.IsPopupShow()) Ui.ClosePopup();
    }

    [Fact]
    public void The_first_crystal_pack_is_doubled_and_test_money_runs_out()
    {
        var crystals = Held(znE_GOODS_TYPE.Crystal);
        Assert.False(Player.GetShopInfo(Cash)!.complete);
        Pay(Cash);
        // The first pack brings 300 crystals and the second 150, which makes the 450 checked after
        // it. The complete flag marks that the doubled one is used up.
        Assert.Equal((crystals + 300, 10, true), (Held(znE_GOODS_TYPE.Crystal), Held(znE_GOODS_TYPE.ShopMileage), Player.GetShopInfo(Cash)!.complete));
        Pay(Cash);
        Assert.Equal(crystals + 450, Held(znE_GOODS_TYPE.Crystal));
        // Four were spent, on one day.
        Assert.Equal([4f, 1f], Player.purchaseEventInfo.dataList.Select(data => data.sumValue));
        znPurchaseEventRewardGetPacket.Request(2, 21);
        // Read after the first claim, so that the 5000 below can come from the second claim alone.
        var gold = Held(znE_GOODS_TYPE.Gold);
        znPurchaseEventRewardGetPacket.Request(1, 11);
        Assert.Equal(gold + 5000, Held(znE_GOODS_TYPE.Gold));
        Refused(() => znPurchaseEventRewardGetPacket.Request(1, 11));
        Refused(() => znPurchaseEventRewardGetPacket.Request(1, 12));
        // Goes to the store directly, without the shop's question. The refusal has to reach the
        // player as a message and leave no payment behind.
        Game.Services.Store.Buy("sack_crystals");
        Game.App.Run(() => Game.Box.StartsWith("Your wages do not stretch", StringComparison.Ordinal));
        Assert.Empty(Game.Services.Store.Paid);
        Assert.Empty(Game.Lines);
    }

    [Fact]
    public void A_purchase_event_counts_only_within_its_dates()
    {
        // Replaces the dates of event 1 with a range that does not contain the purchase. Its sum
        // stays 0 while the other event still counts, so the purchase itself did happen.
        Game.With((znDataInfoType.PurchaseEventGroup, new { Key = 1, EventType = "Total", ResetType = "None", ShopCategoryKey = 4, StartDate = "2030-02-01", EndDate = "2030-03-01" }));
        Pay(Cash);
        Assert.Equal([0f, 1f], Player.purchaseEventInfo.dataList.Select(data => data.sumValue));
    }

    [Fact]
    public void Free_products_cost_ads_on_every_shelf()
    {
        const int Ribbon = 599;
        Game.With((znDataInfoType.ShopContents, new
        {
            Key = Ribbon, Name = "GT_Product_RankBell", PackageKey = 31, BuyType = "Free", BuyCount = 2, SubCount = 1, ResetType = "Daily", ProductCount = 1,
            RewardKey = 7501, GetType = "Contents", CheckType = "None", Active = true,
        }));
        // Has to be looked up after Game.With has put the row into the table.
        var ribbon = Find<znDataInfoShopContents>(Ribbon)!;
        // The row allows two purchases, so the number left goes from 2 to 1 and then to 0. Each
        // round waits for the count to drop before the next purchase starts.
        for (var left = 1; left >= 0; left--)
        {
            znUIShopItem.PurchaseItem(ribbon);
            Game.App.Run(() => Player.GetPurchasesLeft(ribbon) == left, 60);
        }
        Assert.Empty(Game.Lines);
    }

    [Fact]
    public void A_subscription_pays_daily_and_can_be_bought_again_after_its_end()
    {
        var crystals = Held(znE_GOODS_TYPE.Crystal);
        Pay(Oil);
        Assert.Equal(crystals + 70, Held(znE_GOODS_TYPE.Crystal));
        Assert.Equal(0, Player.GetShopInfo(Oil)!.buyCount);
        znShopGachaMileageExchangePacket.Request();
        // The first number is the date, not a distance. On day 1 a letter comes, at 0.1 the clock
        // has gone back and nothing comes, on day 6 there is one letter despite the days between,
        // and on day 7 the week is over and the oil can be bought again.
        foreach (var (days, left, letters) in new[] { (1, 0, 1), (0.1, 0, 0), (6, 0, 1), (7, 1, 0) })
        {
            Game.Dispose();
            Game = new TestGame(Folder, days: days).Started().SignedIn();
            znShopGachaMileageExchangePacket.Request();
            var waiting = Player.postList.Where(letter => letter.title == "Lamp Oil for a Week" && !letter.isGet).Select(letter => letter.id).ToList();
            // The date is on both sides just to show in a failure which round it was.
            Assert.Equal((days, left, letters), (days, Player.GetShopInfo(Oil)!.buyCount, waiting.Count));
            // Emptying the mail lets the next round count its own letters only.
            if (waiting.Count > 0) znPostGetPacket.Request(waiting);
        }
    }

    /// <summary>Each number is the date of an evening in days, some of them wrong. On those marked "!" a week's oil is bought, which pays its first day at once.</summary>
    [Theory]
    [InlineData("0! 60 2 3 4 5 6 7 8 9", 5)]
    [InlineData("0! -60 -59 2 3 4 5 6 7 8 9", 6)]
    [InlineData("60! 2 3 4 5 6 7 8 9", 6)]
    [InlineData("0! 7! 5 8 9 10 11 12 13 14", 6)]
    public void A_subscription_survives_an_evening_with_a_wrong_clock(string evenings, int letters)
    {
        foreach (var evening in evenings.Split(' '))
        {
            Game.Dispose();
            Game = new TestGame(Folder, days: int.Parse(evening.TrimEnd('!'), CultureInfo.InvariantCulture)).Started().SignedIn();
            Game.Wait(1);
            if (evening.EndsWith('!')) Pay(Oil);
        }
        // A week is seven payments, and Pay opens the first. In the last row the second purchase
        // on day 7 opens whatever waits, and days 8 to 13 then bring the six letters. The 1 says
        // that the oil can be bought again.
        Assert.Equal((letters, 1), (Player.postList.Count(letter => letter.title == "Lamp Oil for a Week" && !letter.isGet), Player.GetShopInfo(Oil)!.buyCount));
    }
}
