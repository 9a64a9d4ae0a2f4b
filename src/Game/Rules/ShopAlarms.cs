namespace Wardens.Game;

/// <summary>Finds what can be had in the shop without paying.</summary>
public static class znShopAlarmChecker
{
    public static bool Check()
    {
        if (!otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.Shop)) return false;
        var categories = new List<znDataInfoShopCategory>();
        znDataInfoShopCategory.GetCategoryData(categories);
        return categories.Exists(Check);
    }

    public static bool CheckCategory(int categoryKey) => Find<znDataInfoShopCategory>(categoryKey) is { } category && Check(category);

    public static bool CheckGroup(int groupKey) =>
        Find<znDataInfoShopGroup>(groupKey) is { } group && (znShopSpecialRewardChecker.Check(group.specialData) || group.dataList.Exists(IsAnythingFree));

    public static bool Check(znDataInfoShopCategory category) => category.dataList.Exists(group =>
        group.dataList.Exists(package => IsOpen(package) && (znGachaAlarmChecker.CheckRewards(package) || IsAnythingFree(package)))
            || znShopSpecialRewardChecker.Check(group.specialData));

    public static bool CheckFree(znDataInfoShop row) => row.getType is not (znShopGetType.Bonus or znShopGetType.Personal) && znFreeProductChecker.CheckFree(row);

    /// <summary>True when a bonus for purchases with money can be taken. Some bonuses only follow another one.</summary>
    public static bool CheckBonus(znDataInfoShop row) =>
        row is { getType: znShopGetType.Bonus, buyCount: > 0 } && row.IsFreeBuyType() && Player.GetShopInfo(row._key) is { buyCount: > 0 }
        && (row.shopKey < 1 || znGameUtil.CheckShopSequentialProduct(row.shopKey)) && row.buyValue <= Player.purchaseCount;

    /// <summary>True when the player has the coins for something on a contest's shelf that is not sold out, or something there is free.</summary>
    public static bool CanExchange(znDataInfoShopPackage package, znE_BUY_TYPE coin) => package.dataList.Exists(row =>
        (row.buyType == coin ? Player.goodsInfo.CheckGoods(znGameUtil.ConvertGoodsType(coin), row.buyValue) : row.shopKey == 0 && row.IsFreeBuyType())
        && Player.GetShopContentsInfo(row._key) is not { buyCount: < 1 });

    /// <summary>True when the package is on sale and, if it is a gacha, open to the player.</summary>
    internal static bool IsOpen(znDataInfoShopPackage package) => package.IsValid() && package.type switch
    {
        znShopPackageType.SpecialWeaponGacha => otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.SpecialWeapon),
        znShopPackageType.EquipmentGacha => otherDataList.IsContentsOpen(znE_CONTENTS_OPEN_TYPE.SummonEquipment),
        _ => true,
    };

    static bool IsAnythingFree(znDataInfoShopPackage package) => package.IsValid() && package.dataList.Exists(row => row.IsValid(true) && (CheckFree(row) || CheckBonus(row)));
}

/// <summary>Finds products that are free and not sold out.</summary>
public static class znFreeProductChecker
{
    public static bool Check(znDataInfoShop? row) => row is not null && row.IsFreeBuyType() && CheckFree(row);

    public static bool CheckFree(znDataInfoShop row) =>
        row is { shopKey: 0, buyCount: > 0 } && row.IsFreeBuyType() && Player.GetShopInfo(row._key) is { buyCount: > 0 };
}

/// <summary>Finds what waits at a gacha: a reward for its level or its points, or a free draw.</summary>
public static class znGachaAlarmChecker
{
    /// <summary>The same for the tab of a package, which only knows its key.</summary>
    public static bool Check(int packageKey) => Find<znDataInfoShopPackage>(packageKey) is { } package && znShopAlarmChecker.IsOpen(package) && Check(package);

    public static bool Check(znDataInfoShopPackage package) => CheckRewards(package) || package.IsValid() && package.dataList.Exists(znFreeProductChecker.Check);

    public static bool CheckRewards(znDataInfoShopPackage package) =>
        CheckGachaLevelReward(package) || package.type == znShopPackageType.PickUpCharacterGacha && CheckPickUpGacha(package);

    public static bool CheckGachaLevelReward(znDataInfoShopPackage package) => package.IsValid() && znGameUtil.GetAvailableGachaLevelRewardList(package._key).Count > 0;

    public static bool CheckPickUpGacha(znDataInfoShopPackage package) =>
        package.IsValid() && Player.shopGachaPickUpInfoList.Exists(info => info.key == package._key && info.IsGetReward());
}

/// <summary>Finds rewards for buying often in a group of the shop.</summary>
public static class znShopSpecialRewardChecker
{
    public static bool Check(znDataInfoShopSpecialRewardGroup? group)
    {
        if (group is null || Player.GetShopSpecialRewardInfoParam(group._key) is not { } taken) return false;
        var total = Player.GetShopGroupTotalBuyCount(group.shopGroupKey);
        return group.rewardList.Exists(step => step.param <= total && !taken.getKeyList.Contains(step._key));
    }
}
