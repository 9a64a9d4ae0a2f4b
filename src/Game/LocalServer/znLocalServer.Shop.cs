namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Takes the price of a product, so many times over, and counts that many purchases. False when it cannot be bought so often: nothing is taken then.</summary>
    /// <param name="buyCount">Purchases that are left until the next reset; 0 where there is no limit.</param>
    public bool GoodsConsumeProcess(znDataInfoShop row, int purchaseCount, out int buyCount, znLogReason reason)
    {
        buyCount = 0;
        var isPriced = row.buyType is not (znE_BUY_TYPE.Cash or znE_BUY_TYPE.Free or znE_BUY_TYPE.AD);
        var type = isPriced ? znGameUtil.ConvertGoodsType(row.buyType) : znE_GOODS_TYPE.Count;
        var price = (double)row.buyValue * purchaseCount;
        var refusal = purchaseCount < 1 ? $"Server Purchase BuyCount 에러! {row._key} x {purchaseCount}"
            : row.buyType == znE_BUY_TYPE.AD && (!isADView || purchaseCount > 1) ? "Server AD Purchase 에러!"
            : isPriced && !db_account.goodsInfo.CheckGoods(type, price) ? $"Server {row.buyType} Purchase 에러!"
            : null;
        var (shop, save) = row.getType switch
        {
            znShopGetType.Contents => (db_shop.shopContentsInfo, (Action<znShopInfoItemParam>)db_shop.SaveShopContentsItem),
            znShopGetType.VIP => (db_shop.shopVIPsInfo, db_shop.SaveShopVIPItem),
            _ => (db_shop.shopInfo, db_shop.SaveShopItem),
        };
        var item = row.buyCount > 0 ? shop.itemList.Find(item => item.key == row._key) : null;
        if (item?.buyCount < purchaseCount) refusal ??= $"Server Purchase BuyCount 에러! {row._key}";
        if (refusal is not null)
        {
            Log.Error(refusal);
            return false;
        }
        if (item is not null)
        {
            item.buyCount -= purchaseCount;
            item.totalBuyCount += purchaseCount;
            save(item);
            buyCount = item.buyCount;
        }
        if (row.buyType == znE_BUY_TYPE.AD) ADView(false);
        if (isPriced) ConsumeGoods(type, price, reason);
        return true;
    }

    /// <summary>Sells a product for goods, for an advertisement or for nothing, and gives it at once. What costs money is not sold yet.</summary>
    public znResultCode ShopPurchase(znShopPurchasePacket.RequestData data)
    {
        var isContents = data.getType == (int)znShopGetType.Contents;
        if ((isContents ? Find<znDataInfoShopContents>(data.key) : Find<znDataInfoShop>(data.key)) is not { isActive: true } row || !row.IsValid(false)
            || row.buyType == znE_BUY_TYPE.Cash || row.getType is znShopGetType.Personal or znShopGetType.VIP or znShopGetType.Subscription
            || Find<znDataInfoShopPackage>(row.packageKey) is { gachaLevelKey: > 0 } || Find<znDataInfoRewardGroup>(row.rewardKey) is null
            || data.purchaseCnt > Math.Max(otherData.gachaBatchMaxCount, row.buyCount)) return Refuse($"Server ShopData 에러! {data.key} x {data.purchaseCnt}");
        if (row.getType == znShopGetType.BattlePass && !IsPassWanted(row)) return Refuse($"Nobody needs the pass {data.key} now");
        if (row.getType == znShopGetType.Bonus && row.buyValue > db_shop.purchaseCount) return Refuse($"Bonus {data.key} needs {row.buyValue} purchases");
        if (isContents && row.buyCount > 0 && !db_shop.shopContentsInfo.itemList.Exists(item => item.key == row._key))
            db_shop.shopContentsInfo.itemList.Add(new() { key = row._key, buyCount = row.buyCount });
        if (!GoodsConsumeProcess(row, data.purchaseCnt, out var buyCount, znLogReason.I_ShopPurchaseReward)) return znResultCode.FailedParameter;
        var rewards = new List<znRewardInfoParam>();
        ShopRewardsProcess(row, rewards, data.purchaseCnt, isCash: false);
        var bonus = row.getType == znShopGetType.Bonus ? db_shop.shopInfo.itemList.Find(item => item.key == row._key) : null;
        if (bonus is not null)
        {
            bonus.complete = true;
            db_shop.SaveShopItem(bonus);
        }
        UpdateQuest(znE_QUEST_TYPE.Shop, $"{row.buyType}", $"{row._key}", 1);
        return Answer(new znShopPurchasePacket.ResponseData
        {
            key = row._key, buyCount = buyCount, getType = data.getType, complete = bonus is not null,
            isFirstPurchase = db_shop.isFirstPurchase, purchaseCount = db_shop.purchaseCount, rewardList = rewards,
        });
    }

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

    /// <summary>Refills an exchange shop of the trial.</summary>
    public void ShopTrialContentsSeasonResetProcess(int shopPackageKey) => db_shop.ResetTrialContentsShopBuyCount(shopPackageKey);

    /// <summary>Refills what the common shops sell for a season of the trial.</summary>
    public void ShopTrialSeasonResetProcess()
    {
        foreach (var package in All<znDataInfoShopPackage>())
            if (package.type == znShopPackageType.Common) db_shop.ResetShopTrialProductBuyCount(package);
    }
}
