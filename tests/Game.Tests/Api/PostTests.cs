/*
 * Tests the player's letters and what they deliver, with a small shop of its own in place of real
 * products. The constructor builds tables in which both products lead through reward group and
 * package to 10 gold, and starts the game at noon on a fixed day. Send and Take call the server's
 * handlers directly, and the tests then read Player and the documents.
 */
namespace Wardens.Game.Tests;

public sealed class PostTests : FolderTest
{
    /// <summary>
    /// Monthly and Pack are keys in the shop; Gifts is the key of the group, the package and the
    /// reward alike.
    /// </summary>
    const int Monthly = 1, Pack = 2, Gifts = 1;

    readonly PlayerGame _game;

    public PostTests() => _game = new PlayerGame(Folder, new DateTime(2030, 1, 5, 12, 0, 0), new GameData()
        .With(znDataInfoType.RewardGroup, new { Key = Gifts, GetType = "All", Packages = "1" })
        .With(znDataInfoType.RewardPackage, new { Key = Gifts, GetType = "All", Rate = 1 })
        .With(znDataInfoType.Reward, new { Key = Gifts, PackageKey = Gifts, Type = "Goods", Value = "Gold", Count = 10, Rate = 1 })
        .With(znDataInfoType.Shop, new
        {
            Key = Monthly, Active = true, BuyType = "Cash", BuyCount = 1, ProductCount = 2,
            RewardKey = Gifts, GetType = "Subscription", CheckType = "None", ResetType = "None",
        })
        .With(znDataInfoType.Shop, new
        {
            Key = Pack, Active = true, BuyType = "Cash", ProductCount = 1, RewardKey = Gifts,
            GetType = "Basic", CheckType = "None", ResetType = "None", Mileage = 5,
        })
        .Text).Loaded();

    public override void Dispose()
    {
        // The game works in the folder of the base class, so it is closed first.
        _game.Dispose();
        base.Dispose();
    }

    [Fact]
    public void Letters_are_taken_all_or_none()
    {
        Send("a", znRewardType.Goods, 0, 5);
        Send("b", znRewardType.CashProduct, 99, 1);
        Send("c", znRewardType.CashProduct, Pack, 2);
        Send("d", znRewardType.Goods, 0, 5);
        // Makes the last letter, "d", expire.
        Server.db_account.postInfoList.infoList[^1].remainTime = -1;
        Server.db_account.postInfoList.infoList[^1].startTime -= 5;
        var documents = PlayerGame.Documents;
        // Refused for a product that is not in the shop, a letter named twice, an unknown id, an
        // expired letter and an empty list. "a" alone would be fine, but must stay untouched.
        foreach (var ids in (string[][])[["a", "b"], ["a", "a"], ["a", "x"], ["d"], []]) Take(ids);
        Server.PostRemove(new() { list = ["a"] });
        Assert.Equal(documents, PlayerGame.Documents);

        Take("a", "c");
        // 5 gold from "a" and twice 10 from "c". The mileage of 5 comes once, though the letter
        // holds two packs.
        Assert.Equal((25, 5), (Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold), Player.goodsInfo.GetGoods(znE_GOODS_TYPE.ShopMileage)));
        // The product stays on show for a while, and can be thrown away.
        Assert.Equal([("b", false), ("c", true), ("d", false)], Player.postList.Select(letter => (letter.id, letter.isGet)));
        Server.PostRemove(new() { list = ["c", "d"] });
        Assert.Equal("b", Player.postList.Single().id);
    }

    [Fact]
    public void A_subscription_pays_on_each_of_its_days_and_ends()
    {
        Send("a", znRewardType.CashProduct, Monthly, 1);
        Take("a");
        Assert.Equal(10, Player.goodsInfo.GetGoods(znE_GOODS_TYPE.Gold));
        Assert.True(Server.db_shop.shopInfo.itemList.Single().complete);

        // ProductCount is 2: the day of purchase and one more. The first new day brings a letter,
        // the second none, so the untaken count stays at 1.
        foreach (var letters in (int[])[1, 1])
        {
            _game.Pass(TimeSpan.FromDays(1));
            // The second call on the same day must not send another letter.
            for (var i = 0; i < 2; i++) Server.ShopSubscriptionInit();
            Assert.Equal(letters, Player.postList.Count(letter => !letter.isGet));
        }
        Assert.Equal((0, 1, false), (Player.shopSubscriptionInfo.infoList.Single().startTick, Server.db_shop.shopInfo.itemList.Single().buyCount,
            Server.db_shop.shopInfo.itemList.Single().complete));
    }

    static void Send(string id, znRewardType type, int key, int count) =>
        Server.PostAdd([new() { id = id, reward = new() { pType = type, pValue = key, pCount = count } }], 0);

    static void Take(params string[] ids) => Server.PostGet(new() { list = [.. ids] });
}
