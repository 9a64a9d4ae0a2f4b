namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Draws what a product gives, so many times over, and gives it. False when it has no rewards.</summary>
    public bool ShopRewardsProcess(znDataInfoShop row, List<znRewardInfoParam> rewards, int count, bool isCash)
    {
        if (Find<znDataInfoRewardGroup>(row.rewardKey) is not { } group) return false;
        znGameUtil.GetRewardInfoParamFromGroup(group, row.productCount * count, rewards, false);
        ShopMileageProcess(row, rewards);
        rewards.ReplaceWith(ProcessRewards(rewards, znLogReason.I_ShopReward, isCash));
        return true;
    }

    /// <summary>Adds the mileage for a product that was paid for with money.</summary>
    static void ShopMileageProcess(znDataInfoShop row, List<znRewardInfoParam> rewards)
    {
        if (row is { mileage: > 0, buyType: znE_BUY_TYPE.Cash })
            rewards.Add(new() { pType = znRewardType.Goods, pValue = (int)znE_GOODS_TYPE.ShopMileage, pCount = row.mileage * (row.getType == znShopGetType.Subscription ? 1 : row.productCount) });
    }

    /// <summary>Lets the subscriptions that run pay for today by mail, and ends those whose days are over.</summary>
    public znResultCode ShopSubscriptionInit()
    {
        var today = znGameUtil.GetServerTime().Date;
        var letters = new List<znPostInfoParam>();
        var running = db_shop.shopSubscriptionInfo.infoList.FindAll(subscription => subscription.startTick != 0);
        foreach (var subscription in running)
        {
            if (Need<znDataInfoShop>(subscription.key) is not { } row) continue;
            if (new DateTime(subscription.startTick).Date.AddDays(row.productCount - 1) < today)
            {
                subscription.startTick = subscription.getTick = 0;
                if (db_shop.shopInfo.itemList.Find(item => item.key == subscription.key) is { } item)
                {
                    (item.buyCount, item.complete) = (1, false);
                    db_shop.SaveShopItem(item);
                }
            }
            else if (subscription.getTick != today.Ticks)
            {
                subscription.getTick = today.Ticks;
                ShopPostAddProcess(row, letters);
            }
            db_shop.SaveSubscriptionInfo(subscription);
        }
        if (letters.Count > 0) PostAdd(letters, 0);
        return Answer(new znShopGachaMileageExchangePacket.ResponseData { shopSubscriptionInfoList = running });
    }

    /// <summary>Writes the letters with what a subscription pays for a day.</summary>
    static void ShopPostAddProcess(znDataInfoShop row, List<znPostInfoParam> letters)
    {
        var daily = row.shopKey > 0 ? Need<znDataInfoShop>(row.shopKey) : row;
        var rewards = new List<znRewardInfoParam>();
        if (daily is not null) znGameUtil.GetRewardInfoParamFromGroup(daily.rewardKey, rewards, false);
        letters.AddRange(rewards.Select(reward => znGameUtil.PostAdd(row.GetName(), znGameText.GetText(row.desc), 0, reward)));
    }

    /// <summary>Closes the offers whose time is over, and tells of all.</summary>
    public znResultCode ShopPersonalInfos()
    {
        var now = znGameUtil.GetServerTime();
        foreach (var offer in db_shop.shopPersonalInfo.infoList)
        {
            if (offer.complete || offer.openTick == 0 || Need<znDataInfoShopPersonal>(offer.key) is not { time: > 0 } row
                || now < new DateTime(offer.openTick).AddMinutes(row.time)) continue;
            offer.complete = true;
            db_shop.SavePersonalShop(offer);
        }
        return Answer(new znShopPersonalInfosPacket.ResponseData { shopInfos = db_shop.shopPersonalInfo.infoList });
    }

    /// <summary>Begins the points of a pick-up gacha anew when it is over or another rotation runs, and tells of all.</summary>
    public znResultCode ShopGachaPickUpInfos()
    {
        db_shop.InitGachaPickUp();
        foreach (var info in db_shop.shopGachaPickUPInfo.infoList)
        {
            if (info.currentPoint == 0 || Find<znDataInfoShopPackage>(info.key) is not { } package || package.IsValid()) continue;
            info.Reset();
            db_shop.SaveShopGachaPickUp(info);
        }
        return Answer(new znGachaPickUpInfosPacket.ResponseData { gachaPickupInfos = db_shop.shopGachaPickUPInfo.infoList });
    }

    /// <summary>Refills an exchange shop of the trial.</summary>
    public void ShopTrialContentsSeasonResetProcess(int shopPackageKey) => db_shop.ResetTrialContentsShopBuyCount(shopPackageKey);

    /// <summary>Refills what the common shops sell for a season of the trial.</summary>
    public void ShopTrialSeasonResetProcess()
    {
        foreach (var package in All<znDataInfoShopPackage>())
            if (package.type == znShopPackageType.Common) db_shop.ResetShopTrialProductBuyCount(package);
    }
}
