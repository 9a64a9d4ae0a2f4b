namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Takes the price for a number of purchases of a product, and counts them. False when they are not possible: nothing is taken then.</summary>
    /// <param name="buyCount">Purchases that are left until the next reset; 0 where there is no limit.</param>
    public bool GoodsConsumeProcess(znDataInfoShop row, int purchaseCount, out int buyCount, znLogReason reason)
    {
        buyCount = 0;
        var isPriced = row.buyType is not (znE_BUY_TYPE.Cash or znE_BUY_TYPE.Free or znE_BUY_TYPE.AD);
        var type = isPriced ? znGameUtil.ConvertGoodsType(row.buyType) : znE_GOODS_TYPE.Count;
        var price = (double)row.buyValue * purchaseCount;
        var (shop, save) = row.getType switch
        {
            znShopGetType.Contents => (db_shop.shopContentsInfo, (Action<znShopInfoItemParam>)db_shop.SaveShopContentsItem),
            znShopGetType.VIP => (db_shop.shopVIPsInfo, db_shop.SaveShopVIPItem),
            _ => (db_shop.shopInfo, db_shop.SaveShopItem),
        };
        var item = row.buyCount > 0 ? shop.itemList.Find(item => item.key == row._key) : null;
        // The shops of the trial and the contest begin to count with the first purchase.
        if (row is znDataInfoShopContents { buyCount: > 0 }) item ??= new() { key = row._key, buyCount = row.buyCount };
        // If any of these purchases takes an advertisement, the last one does.
        var isAds = item is not null ? row.IsPaidByAds(item.buyCount - purchaseCount + 1) : row.buyType == znE_BUY_TYPE.AD;
        var refusal = purchaseCount < 1 || item?.buyCount < purchaseCount ? $"Server Purchase BuyCount 에러! {row._key} x {purchaseCount}"
            : isAds && (!isADView || purchaseCount > 1) ? "Server AD Purchase 에러!"
            : isPriced && !db_account.goodsInfo.CheckGoods(type, price) ? $"Server {row.buyType} Purchase 에러!"
            : null;
        if (refusal is not null)
        {
            Log.Error(refusal);
            return false;
        }
        if (item is not null)
        {
            if (!shop.itemList.Contains(item)) shop.itemList.Add(item);
            item.buyCount -= purchaseCount;
            item.totalBuyCount += purchaseCount;
            save(item);
            buyCount = item.buyCount;
        }
        if (isAds) ADView(false);
        if (isPriced) ConsumeGoods(type, price, reason);
        return true;
    }

    /// <summary>True when a purchase has left its receipt: the goods came, but the store has not heard of it yet.</summary>
    public bool HasArrived(Purchase purchase) => db_account.adminReward.infoList.Exists(receipt => receipt.uid == purchase.Id);

    /// <summary>Sells a product. What costs goods, an advertisement or nothing is given at once; personal offers, and what was paid for in the store, come by letter.</summary>
    public znResultCode ShopPurchase(znShopPurchasePacket.RequestData data)
    {
        if (ProductOf((znShopGetType)data.getType, data.key) is not { isActive: true } row || Find<znDataInfoRewardGroup>(row.rewardKey) is null)
            return Refuse($"Server ShopData 에러! {data.key}");
        // What was paid for is delivered, also when its sale has ended meanwhile.
        var paid = PaymentFor(row);
        var offer = row.getType == znShopGetType.Personal ? db_shop.shopPersonalInfo.infoList.Find(offer => offer.key == row._key) : null;
        if (paid is null && GetObstacle(row, data.purchaseCnt, offer) is { } reason) return Refuse(reason);
        // What comes by letter or was paid for in the store is sold one at a time.
        var sale = offer is not null || paid is not null && row.getType != znShopGetType.BattlePass
            ? new Sale(row, paid, offer, 1, IsMailed: true)
            : new Sale(row, paid, null, paid is null ? data.purchaseCnt : 1, IsMailed: false);
        if (!GoodsConsumeProcess(row, sale.Count, out var buyCount, sale.Reason)) return znResultCode.FailedParameter;

        var rewards = new List<znRewardInfoParam>();
        var letter = sale.IsMailed ? LetterWith(row, paid is null ? 1 : FirstPurchaseProcess(row)) : null;
        if (letter is null) ShopRewardsProcess(row, rewards, sale.Count, isCash: false);
        var isComplete = Complete(sale);
        UpdateQuest(znE_QUEST_TYPE.Shop, $"{row.buyType}", $"{row._key}", 1);
        if (row.getType != znShopGetType.Bonus) VIPPurchaseProcess(row.buyValue);
        if (sale.IsCommon) PurchaseEventPurchaseProcess(row);
        if (paid is not null)
        {
            AddAdminReward(new() { id = paid.Id });
            WhenSaved(() => GameHost.Services.Store.Confirm(paid));
        }
        var answered = Answer(new znShopPurchasePacket.ResponseData
        {
            key = row._key, buyCount = buyCount, getType = data.getType, isBuyCash = paid is not null,
            // True once the first purchase of a pack, which brings more, has been made.
            complete = isComplete || sale.IsCommon && paid is not null && db_shop.shopInfo.itemList.Exists(item => item.key == row._key && item.complete),
            isFirstPurchase = db_shop.isFirstPurchase, purchaseCount = db_shop.purchaseCount, rewardList = rewards,
        });
        if (letter is not null) PostAdd([letter], 0);
        return answered;
    }

    /// <summary>A product on its way to the player.</summary>
    /// <param name="Paid">What the store was paid for it.</param>
    /// <param name="Offer">It was offered to this player alone.</param>
    /// <param name="Count">How many times over it is sold.</param>
    /// <param name="IsMailed">It comes by letter, and not at once.</param>
    sealed record Sale(znDataInfoShop Row, Purchase? Paid, znShopPersonalInfoParam? Offer, int Count, bool IsMailed)
    {
        /// <summary>What the item log calls it.</summary>
        public znLogReason Reason => Row.getType switch
        {
            znShopGetType.Personal => znLogReason.D_ShopPurchase_Personal,
            znShopGetType.BattlePass => znLogReason.I_ShopPurchase_BattlePass,
            znShopGetType.Contents => znLogReason.I_ShopPruchaseReward_Contents,
            _ => Paid is null ? znLogReason.I_ShopPurchaseReward : znLogReason.D_ShopPurchase_Cash,
        };

        /// <summary>True for products of the shops that are open to all players.</summary>
        public bool IsCommon => Offer is null && Row is not (znDataInfoShopContents or znDataInfoShopVip);
    }

    static znPostInfoParam LetterWith(znDataInfoShop row, int times) => znGameUtil.PostAdd(row.GetName(), znGameText.GetText(row.desc), 0,
        new() { pType = znRewardType.CashProduct, pValue = row._key, pCount = times, isVIP = row is znDataInfoShopVip });

    /// <summary>A product of one of the shops; each has keys of its own.</summary>
    public static znDataInfoShop? ProductOf(znShopGetType shop, int key) => shop switch
    {
        znShopGetType.Contents => Find<znDataInfoShopContents>(key),
        znShopGetType.VIP => Find<znDataInfoShopVip>(key),
        _ => Find<znDataInfoShop>(key),
    };

    /// <summary>The payment in the store for a product that has not been delivered yet.</summary>
    Purchase? PaymentFor(znDataInfoShop row) => row.buyType != znE_BUY_TYPE.Cash ? null
        : GameHost.Services.Store.Paid.FirstOrDefault(purchase => !HasArrived(purchase) && znDataInfoShop.OfProduct(purchase.Product) == row);

    /// <summary>Returns why a product cannot be bought, or null. Not asked when it was paid for in the store.</summary>
    string? GetObstacle(znDataInfoShop row, int count, znShopPersonalInfoParam? offer) =>
        row.buyType == znE_BUY_TYPE.Cash ? $"Nobody has paid for {row._key}"
        : !row.IsValid(false) || row.getType == znShopGetType.Subscription || Find<znDataInfoShopPackage>(row.packageKey) is { isDraw: true }
            || count > Math.Max(otherData.gachaBatchMaxCount, row.buyCount) ? $"Server ShopData 에러! {row._key} x {count}"
        : row is znDataInfoShopVip vip && PatronLevel < vip.vipGroupKey ? $"{row._key} is for patrons of level {vip.vipGroupKey}"
        : IsOutOfTurn(row) ? $"It is not the turn of {row._key}"
        : row.getType == znShopGetType.Personal && offer is not { complete: false, openTick: > 0 } ? $"{row._key} is not offered to this player"
        : row.getType == znShopGetType.BattlePass && !IsPassWanted(row) ? $"Nobody needs the pass {row._key} now"
        : offer is null && !db_account.goodsInfo.HasRoom(znGameUtil.GetAllRewards(row, count)) ? $"There is no room for {count} {row._key}"
        : row.getType == znShopGetType.Bonus && row.buyValue > db_shop.purchaseCount ? $"Bonus {row._key} needs {row.buyValue} purchases"
        : null;

    /// <summary>Closes an offer that comes once, and a bonus that was taken.</summary>
    bool Complete(Sale sale)
    {
        var row = sale.Row;
        if (sale.Offer is { } offer)
        {
            if (Find<znDataInfoShopPersonal>(row._key) is { repeat: true }) return false;
            offer.complete = true;
            db_shop.SavePersonalShop(offer);
            return true;
        }
        if (row is znDataInfoShopVip) return true;
        if (row.getType != znShopGetType.Bonus || db_shop.shopInfo.itemList.Find(item => item.key == row._key) is not { } bonus) return false;
        bonus.complete = true;
        db_shop.SaveShopItem(bonus);
        return true;
    }

    /// <summary>Notes a purchase with money, and answers how many times over the product comes: the first one of a pack brings more.</summary>
    int FirstPurchaseProcess(znDataInfoShop row)
    {
        if (!db_shop.isFirstPurchase)
        {
            db_shop.isFirstPurchase = true;
            db_shop.SaveFirstPurchase();
        }
        db_shop.purchaseCount++;
        db_shop.SavePurchaseCount();
        if (db_shop.shopInfo.itemList.Find(item => item.key == row._key) is not { complete: false } item) return 1;
        var isMore = row is { buyCount: < 1, subCount: > 1 };
        if (!isMore && (row.buyCount < 1 || row.getType == znShopGetType.Subscription)) return 1;
        item.complete = true;
        db_shop.SaveShopItem(item);
        return isMore ? row.subCount : 1;
    }

    /// <summary>Draws and gives the rewards for a number of purchases of a product. False when it has none.</summary>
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
        if (row.mileageCount > 0) rewards.Add(new(znE_GOODS_TYPE.ShopMileage, row.mileageCount));
    }

    /// <summary>Sends today's rewards of the running subscriptions by mail, and ends those whose days are over.</summary>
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
                (subscription.lastStartTick, subscription.lastGetTick) = (subscription.startTick, subscription.getTick);
                subscription.startTick = subscription.getTick = 0;
                if (db_shop.shopInfo.itemList.Find(item => item.key == subscription.key) is { } item)
                {
                    (item.buyCount, item.complete) = (1, false);
                    db_shop.SaveShopItem(item);
                }
            }
            // If the clock was set back, nothing is paid until the last paid day is over again.
            else if (subscription.getTick < today.Ticks)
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
        var rewards = daily is null ? [] : znGameUtil.DrawRewards(daily.rewardKey);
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
