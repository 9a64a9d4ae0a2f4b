/*
 * Checks shop prices, the order of products, products sold in sequence, and what a draw is paid
 * with. The constructor loads one product for each case, and the constants name their keys. Left
 * and Price are the helpers: one sets how many purchases remain, the other joins icon and price
 * into one text. TestScreens records the messages and refreshes that a refused purchase causes.
 */
namespace Wardens.Game.Tests;

public sealed class ShopTests : PlayerTest
{
    const int Endless = 1, Five = 2, Tickets = 3, Gems = 4, Free = 5, Over = 6, First = 7, Second = 8, Last = 9, Gift = 10, Ribbons = 11;

    readonly TestScreens _screens = new();

    public ShopTests()
    {
        Now = "2026-06-01";
        DataHost.Now = DataHost.Now with { Player = Player };
        RulesHost.Now = RulesHost.Now with { Screens = _screens };
        Texts(("GT_Period_End_Desc", "over"), ("GT_Shop_Purchase_Empty_Goods", "no {0}"), ("GT_GoodsName_Crystal", "gems"),
            ("GT_ADView", "watch"), ("GT_Get_Free", "free!"));
        // The parameter after fills ShopKey, which has two uses here: for Gems it names the ticket
        // product that can pay for the same draw, and in a sequence it names the product that must
        // be sold out first.
        static object Product(int key, string buy, int price, int count = 0, int after = 0, string end = "2026-12-31", int index = 0,
            bool step = false, bool last = false, string get = "Basic") => new
            {
                Key = key, Active = true, BuyType = buy, BuyValue = price, BuyCount = count, ShopKey = after, GetType = get,
                CheckType = "None", ResetType = "None",
                StartTime = "2026-01-01", EndTime = end, Index = index, Sequential = step, SequentialEnd = last,
            };
        new GameData().Constant("GachaBatchMinCount", 10).List("StartGoods", new { Param1 = "Crystal", Param3 = "gem" },
            new { Param1 = "SkillTicket", Param3 = "ticket" })
            .With(znDataInfoType.Shop, Product(Endless, "Cash", 1200, index: 4))
            .With(znDataInfoType.Shop, Product(Five, "Gold", 5, 5, index: 3))
            .With(znDataInfoType.Shop, Product(Tickets, "SkillTicket", 1, index: 9))
            .With(znDataInfoType.Shop, Product(Gems, "Crystal", 100, after: Tickets, index: 1))
            .With(znDataInfoType.Shop, Product(Free, "AD", 0, 3, index: 8))
            .With(znDataInfoType.Shop, Product(Over, "Crystal", 1, end: "2026-05-31", index: 0))
            .With(znDataInfoType.Shop, Product(First, "Crystal", 1, 1, step: true))
            .With(znDataInfoType.Shop, Product(Second, "Crystal", 2, 2, First, step: true))
            .With(znDataInfoType.Shop, Product(Last, "Crystal", 1, 1, Second, step: true, last: true))
            .With(znDataInfoType.ShopContents, Product(Ribbons, "Gold", 1, 3, index: 2, get: "Contents"))
            .With(znDataInfoType.Shop, Product(Gift, "Crystal", 50, get: "Bonus")).Load();
    }

    static void Left(int key, int count, bool isComplete = false)
    {
        // The old entry goes first, so that a product never has two entries with different counts.
        // buyCount holds the purchases that are left, so 0 means sold out.
        Player.shopInfo.itemList.RemoveAll(item => item.key == key);
        Player.shopInfo.itemList.Add(new() { key = key, buyCount = count, complete = isComplete });
    }

    static string Price(int key, int count)
    {
        znGameUtil.GetBuyInfo(Row<znDataInfoShop>(key), out var icon, out var value, count);
        return $"{icon}|{value}";
    }

    [Fact]
    public void A_price_names_what_is_paid_and_how_much()
    {
        // Cash has no icon, and its price is multiplied by the count: 2 × 1,200 gives 2,400. An
        // advertisement shows a text instead of a number. Gift costs 50 but shows no price, as its
        // GetType is "Bonus".
        Assert.Equal(["|￦ 2,400", "gem|300", "Ui_Icon_Item_AD|watch", "gem|"],
            new[] { Price(Endless, 2), Price(Gems, 3), Price(Free, 1), Price(Gift, 1) });
        // nationValue belongs to the type, not to a row, so it changes the price texts from here
        // on. The check for ￦ must therefore come before it.
        znDataInfoShop.nationValue = "€";
        Row<znDataInfoShop>(Endless).SetPrice(4.99f);
        Assert.Equal("|€ 4.99", Price(Endless, 1));
        // The price passed in is used instead of the row's 4.99: 1.5 × 2 gives 3, written without
        // a space after the symbol.
        znGameUtil.GetBuyInfoNoSpace(Row<znDataInfoShop>(Endless), 1.5f, out var sale, 2);
        Assert.Equal("€3", sale);
        // When the text contains {0}, the price is put there instead of after the symbol.
        znDataInfoShop.nationValue = "for {0} shells";
        Assert.Equal("|for 4.99 shells", Price(Endless, 1));
        znGameUtil.GetBuyInfo(znE_BUY_TYPE.SkillTicket, 7, out var icon, out var value);
        Assert.Equal(("ticket", "7"), (icon, value));
        // A currency without a symbol of its own comes back as its code.
        Assert.Equal(("￦", "EUR"), (znGameUtil.GetLocalizePriceSymbol("KRW"), znGameUtil.GetLocalizePriceSymbol("EUR")));
    }

    [Fact]
    public void The_products_of_a_sequence_follow_one_another()
    {
        // Without any purchases only the first product shows. Second replaces it once First has
        // none left, and stays while one of its own two remains. Last is marked as the end of the
        // sequence, so it remains visible even when sold out and complete.
        Assert.Equal([First], Offered());
        Left(First, 0);
        Assert.Equal([Second], Offered());
        Left(Second, 1);
        Assert.Equal([Second], Offered());
        Left(Second, 0);
        Left(Last, 0, isComplete: true);
        Assert.Equal([Last], Offered());

        static IEnumerable<int> Offered() =>
            new[] { First, Second, Last }.Where(key => znGameUtil.CheckCreateShopSequentialItem(Row<znDataInfoShop>(key)));
    }

    [Fact]
    public void Unavailable_products_are_sorted_last()
    {
        Left(Five, 0);
        Left(Free, 2);
        var rows = new[] { Over, Five, Free, Endless, Gems }.Select(Row<znDataInfoShop>).Append(Row<znDataInfoShopContents>(Ribbons)).ToList();
        rows.Sort(znGameUtil.Comparer);
        // Available products come first by Index (1, 2, 4, 8), then Five, which is sold out, then
        // Over, whose time has ended. Over has Index 0 and would lead if the index alone counted.
        Assert.Equal([Gems, Ribbons, Endless, Free, Five, Over], Keys(rows));
        // A new entry has a buyCount of 0, so Ribbons is now sold out too. Its Index 2 places it
        // before Five with 3. It is looked up in shopContentsInfo, as its row comes from another
        // table than the rest.
        Player.shopContentsInfo.itemList.Add(new() { key = Ribbons });
        rows.Sort(znGameUtil.Comparer);
        Assert.Equal([Gems, Endless, Free, Ribbons, Five, Over], Keys(rows));
    }

    /// <summary>
    /// Ten draws cost ten tickets or 1,000 gems. Nine tickets are not used in part: the full price
    /// falls on the gems, so 1,000 are enough and 999 are not. Second also has a ShopKey, but that
    /// is its predecessor and must not be used for payment. Over is refused despite 5,000 gems, and
    /// the shop is refreshed.
    /// </summary>
    [Theory]
    [InlineData(Gems, 10, 10, 5000, true, Tickets, "")]
    [InlineData(Gems, 10, 9, 1000, true, Gems, "")]
    [InlineData(Gems, 10, 9, 999, false, Gems, "no <color=#FFEB04>gems</color>")]
    [InlineData(Free, 1, 0, 0, true, Free, "")]
    [InlineData(Second, 1, 0, 1, false, Second, "no <color=#FFEB04>gems</color>")]
    [InlineData(Over, 1, 0, 5000, false, Over, "refresh UIL_ShopPanel, over")]
    public void A_draw_takes_tickets_before_gems(int key, int count, int tickets, int gems, bool available, int used, string told)
    {
        Player.goodsInfo.SetGoods(znE_GOODS_TYPE.SkillTicket, tickets, false);
        Player.goodsInfo.SetGoods(znE_GOODS_TYPE.Crystal, gems, false);
        Assert.Equal((available, used), (znGameUtil.CheckGachaAvailable(Row<znDataInfoShop>(key), out var row, count), row._key));
        // GetPaidRow must pick the same row as the check above. As messages are compared only
        // afterwards, this also shows that it adds none.
        Assert.Equal(used, znGameUtil.GetPaidRow(Row<znDataInfoShop>(key), count)._key);
        Assert.Equal(told, string.Join(", ", _screens.Told));
        // The price is for a single draw, 1 ticket or 100 gems, whatever the count.
        if (key == Gems) Assert.Equal(tickets >= 10 ? (znE_GOODS_TYPE.SkillTicket, 1f) : (znE_GOODS_TYPE.Crystal, 100f),
            (znGameUtil.GetGachaGoodsType(Row<znDataInfoShop>(key), out var price), price));
    }
}
