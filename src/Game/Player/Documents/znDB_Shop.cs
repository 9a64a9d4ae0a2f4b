namespace Wardens.Game;

/// <summary>What the player has bought, and what he may still buy.</summary>
public sealed class znDB_Shop : znDB_GameBase
{
    public znShopInfoParam shopInfo = new();
    public znShopPersonalInfoWrapper shopPersonalInfo = new();
    public znShopGachaLevelInfoWrapper shopGachaLevelInfo = new();
    public znShopSubscriptionInfoWrapper shopSubscriptionInfo = new();

    /// <summary>Complete when the player has paid for a game without advertisements.</summary>
    public znShopInfoItemParam adsItemInfo = new();

    public znShopInfoParam shopContentsInfo = new();
    public znShopSpecialRewardWrapper shopSpecialRewardInfo = new();
    public znShopGachaPickUpInfoWrapper shopGachaPickUPInfo = new();
    public znShopInfoParam shopVIPsInfo = new();
    public bool isFirstPurchase;
    public int purchaseCount;

    public override void FollowTables()
    {
        // Only what is limited has to be counted.
        Follow(nameof(shopInfo), shopInfo.itemList, item => item.key, All<znDataInfoShop>().Where(row => row.buyCount > 0 || row.subCount > 1), row => row._key, NewItem);
        Follow(nameof(shopSubscriptionInfo), shopSubscriptionInfo.infoList, info => info.key, Subscriptions, row => row._key, _ => null);
        Follow(nameof(shopSpecialRewardInfo), shopSpecialRewardInfo.infoList, reward => reward.key, All<znDataInfoShopSpecialRewardGroup>(), row => row._key,
            row => new() { key = row._key });
        Follow(nameof(shopPersonalInfo), shopPersonalInfo.infoList, offer => offer.key, All<znDataInfoShopPersonal>(), row => row._key, _ => null);
        Follow(nameof(shopContentsInfo), shopContentsInfo.itemList, item => item.key, All<znDataInfoShopContents>(), row => row._key, _ => null);
        Follow(nameof(shopVIPsInfo), shopVIPsInfo.itemList, item => item.key, All<znDataInfoShopVip>(), row => row._key, NewItem);
    }

    public override void LoadPostProcess()
    {
        InitSubscriptions();
        InitShopGachaLevel();
        InitGachaPickUp();
    }

    /// <summary>Pays running subscriptions at each login, since no daily reset comes today if the clock was ahead last time.</summary>
    public override void LoadPostProcessAffter() => Server.ShopSubscriptionInit();

    public override void OnResetDaily() => Reset(znE_TIMER_TYPE.Daily);

    public override void OnResetWeekly() => Reset(znE_TIMER_TYPE.Weekly);

    public override void OnResetMonthly() => Reset(znE_TIMER_TYPE.Monthly);

    /// <summary>Refills the products of an exchange shop of the trial for a new season.</summary>
    public void ResetTrialContentsShopBuyCount(int shopPackageKey)
    {
        if (Need<znDataInfoShopPackage>(shopPackageKey) is not { } package) return;
        Refill(shopContentsInfo, package.dataList.Where(row => row.resetType == znE_TIMER_TYPE.Season));
        SaveData1s(nameof(shopContentsInfo));
    }

    /// <summary>Refills those products of a package that belong to a season of the trial.</summary>
    public void ResetShopTrialProductBuyCount(znDataInfoShopPackage package)
    {
        Refill(shopInfo, package.dataList.Where(row => row.resetType == znE_TIMER_TYPE.TrialSeason));
        SaveShop();
    }

    /// <summary>How much was bought of a group since the last reset.</summary>
    public int GetShopGroupTotalBuyCount(int groupKey) => Need<znDataInfoShopGroup>(groupKey)?.dataList.SelectMany(package => package.dataList)
        .Sum(row => shopInfo.itemList.Find(item => item.key == row._key) is { } item ? row.buyCount - item.buyCount : 0) ?? 0;

    public void SaveShop() => SaveData1s(nameof(shopInfo));
    public void SaveShopItem(znShopInfoItemParam item) => SaveData1s(nameof(shopInfo), nameof(shopInfo.itemList), item);
    public void SaveShopContentsItem(znShopInfoItemParam item) => SaveData1s(nameof(shopContentsInfo), nameof(shopContentsInfo.itemList), item);
    public void SaveVIPShop() => SaveData1s(nameof(shopVIPsInfo));
    public void SaveShopVIPItem(znShopInfoItemParam item) => SaveData1s(nameof(shopVIPsInfo), nameof(shopVIPsInfo.itemList), item);
    public void SaveSubscription() => SaveData1s(nameof(shopSubscriptionInfo));
    public void SaveSubscriptionInfo(znShopSubscriptionInfoParam info) => SaveData1s(nameof(shopSubscriptionInfo), nameof(shopSubscriptionInfo.infoList), info);
    public void SavePersonalShop() => SaveData1s(nameof(shopPersonalInfo));
    public void SavePersonalShop(znShopPersonalInfoParam info) => SaveData1s(nameof(shopPersonalInfo), nameof(shopPersonalInfo.infoList), info);
    public void SaveGachaLevelInfos() => SaveData1s(nameof(shopGachaLevelInfo));
    public void SaveGachaLevelInfo(znShopGachaLevelInfoParam info) => SaveData1s(nameof(shopGachaLevelInfo), nameof(shopGachaLevelInfo.infoList), info);
    public void SaveShopGachaPickUp() => SaveData1s(nameof(shopGachaPickUPInfo));
    public void SaveShopGachaPickUp(znShopGachaPickUpInfoParam info) => SaveData1s(nameof(shopGachaPickUPInfo), nameof(shopGachaPickUPInfo.infoList), info);
    public void SaveSpecialReward() => SaveData1s(nameof(shopSpecialRewardInfo));
    public void SaveSpecialReward(znShopSpecialRewardParam reward) => SaveData1s(nameof(shopSpecialRewardInfo), nameof(shopSpecialRewardInfo.infoList), reward);
    public void SaveAdsItemInfo() => SaveData1s(nameof(adsItemInfo));
    public void SaveFirstPurchase() => SaveData1s(nameof(isFirstPurchase));
    public void SavePurchaseCount() => SaveData1s(nameof(purchaseCount));

    static IEnumerable<znDataInfoShop> Subscriptions => All<znDataInfoShop>().Where(row => row.getType == znShopGetType.Subscription);

    static znShopInfoItemParam NewItem(znDataInfoShop row) => new() { key = row._key, buyCount = row.buyCount };

    /// <summary>Begins the subscriptions that were bought and do not run yet.</summary>
    void InitSubscriptions()
    {
        var subscriptions = Subscriptions.ToDictionary(row => row._key);
        var today = znGameUtil.GetServerTime().Date.Ticks;
        foreach (var item in shopInfo.itemList)
            if (item is { buyCount: 0, complete: true } && subscriptions.TryGetValue(item.key, out var row) && row.shopKey > 0
                && !shopSubscriptionInfo.infoList.Exists(info => info.key == item.key))
                shopSubscriptionInfo.infoList.Add(new() { key = item.key, startTick = today, getTick = today });
        foreach (var info in shopSubscriptionInfo.infoList) CorrectDates(info, subscriptions[info.key].productCount, today);
        SaveSubscription();
    }

    /// <summary>Corrects a subscription after the clock was far off. A start more than a week ahead is moved to today.
    /// The old dates are kept and come back once today lies within them, as do those of a subscription that ended because the clock was ahead.</summary>
    void CorrectDates(znShopSubscriptionInfoParam info, int days, long today)
    {
        if (info.startTick > today + 7 * TimeSpan.TicksPerDay)
            (info.startTick, info.getTick, info.lastStartTick, info.lastGetTick) = (today, today, info.startTick, info.getTick);
        else if (info.lastStartTick > info.startTick && today >= info.lastStartTick && today < info.lastStartTick + days * TimeSpan.TicksPerDay)
        {
            (info.startTick, info.getTick) = (info.lastStartTick, info.lastGetTick);
            if (shopInfo.itemList.Find(item => item.key == info.key) is not { } bought) return;
            (bought.buyCount, bought.complete) = (0, true);
            SaveShopItem(bought);
        }
    }

    void InitShopGachaLevel()
    {
        var count = shopGachaLevelInfo.infoList.Count;
        foreach (var row in All<znDataInfoShopPackage>())
            if (row.gachaLevelKey != 0 && shopGachaLevelInfo.GetInfo(row) is null) shopGachaLevelInfo.infoList.Add(new() { key = row.type.ToString(), level = 1 });
        if (shopGachaLevelInfo.infoList.Count > count) SaveGachaLevelInfos();
    }

    /// <summary>Starts the points of a pick-up gacha anew when a new rotation runs. Points of other rotations rest in the save, so that a wrong clock costs none.</summary>
    public void InitGachaPickUp()
    {
        var packages = All<znDataInfoShopPackage>().Where(package => package.type is znShopPackageType.PickUpCharacterGacha or znShopPackageType.PickUpSpecialWeaponGacha
            && Need<znDataInfoGachaPickUpRewardGroup>(package._key) is not null);
        // A rotation without any draws has nothing to keep.
        shopGachaPickUPInfo.infoList.RemoveAll(info => info.currentPoint == 0 && info.index != Find<znDataInfoShopPackage>(info.key)?.pickupIndex);
        Follow(nameof(shopGachaPickUPInfo), shopGachaPickUPInfo.infoList, info => Term.GetSaveKey(info.key, info.index),
            packages, package => Term.GetSaveKey(package._key, package.pickupIndex), package => new() { key = package._key, index = package.pickupIndex });
        foreach (var info in shopGachaPickUPInfo.infoList)
            Follow(nameof(shopGachaPickUPInfo), info.rewardList, reward => reward.key, Need<znDataInfoGachaPickUpRewardGroup>(info.key)!.rewardList, row => row._key,
                row => new() { key = row._key, point = row.value }, $"{info.key} {info.index}");
    }

    void Reset(znE_TIMER_TYPE type)
    {
        Refill(shopInfo, All<znDataInfoShop>().Where(row => row.resetType == type));
        SaveShop();
        Refill(shopContentsInfo, All<znDataInfoShopContents>().Where(row => row.resetType == type));
        SaveData1s(nameof(shopContentsInfo));
        var groups = All<znDataInfoShopSpecialRewardGroup>().ToDictionary(row => row._key);
        foreach (var reward in shopSpecialRewardInfo.infoList)
            if (groups[reward.key].resetType == type) reward.getKeyList.Clear();
        SaveSpecialReward();
    }

    static void Refill(znShopInfoParam shop, IEnumerable<znDataInfoShop> rows)
    {
        foreach (var row in rows)
            if (row.buyCount > 0 && shop.itemList.Find(item => item.key == row._key) is { } item) item.buyCount = row.buyCount;
    }
}
