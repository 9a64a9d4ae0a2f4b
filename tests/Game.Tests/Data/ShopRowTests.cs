/*
 * Loads small shops through GameData and checks how the loaded rows link, filter and sort
 * themselves. Shop supplies one category with a group and a package, a second category that stays
 * empty, a discount and a costume reward; Product makes the rows that vary. The clock is fixed
 * before each test, because end times are compared with it. Conditions that depend on the player
 * are answered by a Buyer, put into DataHost after loading.
 */
namespace Wardens.Game.Tests;

public sealed class ShopRowTests : GameDataTest
{
    /// <summary>
    /// Price and count follow from the key (product 2 costs 20 and counts 2), so a sum or a price
    /// tells which products were used.
    /// </summary>
    static object Product(int key, int shopKey = 0, bool sequential = false, string end = "", string check = "None", string others = "",
        string reset = "None", bool active = true, int discount = 0) => new
        {
            Key = key, Active = active, PackageKey = 1, ShopKey = shopKey, Sequential = sequential, BuyType = "Gold", BuyValue = key * 10, BuyCount = key, GetType = "Basic",
            CheckType = check, ResetType = reset, RewardKey = 1, EndTime = end, CheckShopKeys = others, DiscountKey = discount, GLKey = $"product_{key}",
        };

    static GameData Shop(params object[] products) => products.Aggregate(new GameData()
        .With(znDataInfoType.ShopCategory, new { Key = 1, Type = "Type1", Active = true, Index = 2 })
        .With(znDataInfoType.ShopCategory, new { Key = 2, Type = "Type2", Active = true, Index = 1 })
        .With(znDataInfoType.ShopGroup, new { Key = 1, CategoryKey = 1, Index = 4 })
        .With(znDataInfoType.ShopPackage, new { Key = 1, Type = "Common", RewardType = "None", Active = true, GroupKey = 1 })
        .With(znDataInfoType.ShopDiscount, new { Key = 5, ShopKey = 1, BuyValue = 5, Active = true, GLKey = "cheap" })
        .With(znDataInfoType.RewardGroup, new { Key = 1, GetType = "All", Packages = "1" })
        .With(znDataInfoType.RewardPackage, new { Key = 1, GetType = "All" })
        .With(znDataInfoType.Reward, new { Key = 1, Type = "Costume", Value = 77, Count = 1, Rate = 100, PackageKey = 1 }), (data, row) => data.With(znDataInfoType.Shop, row));

    /// <summary>
    /// xUnit makes a new instance for each test, so this runs ahead of every Load.
    /// </summary>
    public ShopRowTests() => Now = "2026-10-01 12:00";

    [Fact]
    public void A_replacement_hides_the_product_that_it_replaces_but_a_sequence_stays_complete()
    {
        // Product 2 takes the place of 1, while 4 is sequential and leaves 3 in the list. Product
        // 5 ends at exactly the current minute and already counts as over; 6 is inactive.
        Shop(Product(1), Product(2, 1), Product(3), Product(4, 3, true), Product(5, end: "2026-10-01 12:00"), Product(6, active: false)).Load();
        Assert.Equal([2, 3, 4], Keys(Row<znDataInfoShopPackage>(1).dataList));
        // The sum 2 + 3 + 4: hidden products add nothing.
        Assert.Equal(9, Row<znDataInfoShopGroup>(1).totalBuyCount);
        Assert.Equal(20, Row<znDataInfoShopPackage>(1).GetBuyCost(znE_BUY_TYPE.Gold, znShopGetType.Basic));
        Assert.Equal((znShopCategoryType.Type1, 1, 4), znDataInfoShop.GetMoveInfo(Row<znDataInfoShop>(2)));

        var tabs = new List<znDataInfoShopCategory>();
        znDataInfoShopCategory.GetCategoryData(tabs);
        // Category 2 is active and has the lower Index, but no group belongs to it, so it gets no
        // tab.
        Assert.Equal([1], Keys(tabs));
    }

    [Fact]
    public void Products_and_discounts_are_found_by_their_store_names()
    {
        Shop(Product(1, discount: 5), Product(2)).Load();
        // Discounts share the lookup with products and return their own key, here 5. An unknown
        // name gives 0.
        Assert.Equal([2, 5, 0], new[] { "product_2", "cheap", "none" }.Select(znDataInfoShop.GetShopKeyByGLKey));
        Assert.True(Row<znDataInfoShopCategory>(1).IsDiscountExist());
    }

    sealed class Buyer(Dictionary<int, bool> shop, Dictionary<int, bool> costumes) : IPlayerFacts
    {
        /// <summary>
        /// Null means that the key is unknown, which is not the same as false: the cases below
        /// refuse a sale on null.
        /// </summary>
        public bool? IsShopComplete(int key) => shop.TryGetValue(key, out var complete) ? complete : null;
        public bool? HasCostume(int key) => costumes.TryGetValue(key, out var owned) ? owned : null;
    }

    [Theory]
    [InlineData("None", "", "None", false, null, true)]
    [InlineData("Costume", "", "None", false, false, true)]
    [InlineData("Costume", "", "None", false, true, false)]
    [InlineData("Costume", "", "None", false, null, false)]
    [InlineData("Costume", "", "None", true, true, true)]
    [InlineData("None", "2", "None", false, null, true)]
    [InlineData("None", "2,3", "None", false, null, false)]
    [InlineData("None", "2,4", "None", false, null, false)]
    [InlineData("None", "", "TrialSeason", false, null, false)]
    public void The_conditions_of_a_product_decide_whether_it_is_for_sale(string check, string others, string reset, bool complete, bool? owned, bool forSale)
    {
        Shop(Product(1, check: check, others: others, reset: reset)).Load();
        // Costume 77 is what reward 1 gives. With owned null the dictionary is empty, so
        // HasCostume returns null. Product 4 is left out on purpose, so "2,4" names a product of
        // unknown state.
        DataHost.Now = DataHost.Now with { Player = new Buyer(new() { [1] = complete, [2] = false, [3] = true }, owned is { } has ? new() { [77] = has } : []) };
        Assert.Equal(forSale, Row<znDataInfoShop>(1).IsValid(true));
        // With false the same conditions are passed over, so every case is valid.
        Assert.True(Row<znDataInfoShop>(1).IsValid(false));
    }

    [Fact]
    public void Special_rewards_are_sorted_and_a_personal_offer_needs_a_condition()
    {
        var data = Shop().With(znDataInfoType.ShopSpecialRewardGroup, new { Key = 1, ResetType = "Daily", GroupKey = 1 });
        // The rewards are ordered by index, then by Param, and 3 stays before 4 on a tie. If index
        // were not read, the order would be 1, 3, 4, 2.
        foreach (var (key, index, param) in new[] { (1, 2, 0), (2, 1, 5), (3, 1, 4), (4, 1, 4) })
            data.With(znDataInfoType.ShopSpecialReward, new { Key = key, Group = 1, index, Param = param, Reward = 1 });
        data.With(znDataInfoType.ShopCondition, new { Key = 1, Type = "Level" }).With(znDataInfoType.ShopPersonal, new { Key = 1, Type = "Level", ConditionKey = "1,1,x" }).Load();
        Assert.Equal([3, 4, 2, 1], Keys(Row<znDataInfoShopGroup>(1).specialData!.rewardList));
        // From "1,1,x" the repeated key is kept twice and the part that is no number is dropped.
        Assert.Equal([1, 1], Keys(Row<znDataInfoShopPersonal>(1).conditionList));
        Assert.Contains("Personal Shop 2에 Condition값 없음!", data.With(znDataInfoType.ShopPersonal, new { Key = 2, Type = "Level" }).Load(out _));
    }
}
