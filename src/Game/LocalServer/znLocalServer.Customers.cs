namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Gives all rewards of a relay shop for the number of products bought so far.</summary>
    public znResultCode RelayShopGetBuyCountReward(znRelayShopGetBuyRewardPacket.RequestData data)
    {
        if (Find<znDataInfoRelayShopGroup>(data.key) is not { isValid: true } group || db_relayShop.info.GetInfo(data.key) is not { } shop)
            return Refuse("Relay Shop Group Data error");
        var reached = group.buyRewardList.FindAll(row => row.index > shop.buyRewardIndex && row.value <= shop.rewardIndex);
        if (reached.Count == 0) return Refuse("Empty Reward");
        shop.buyRewardIndex = reached.Max(row => row.index);
        db_relayShop.Save(shop);
        var rewards = ProcessRewards([.. reached.SelectMany(row => znGameUtil.GetAllRewards(row.rewardKey))]);
        return Answer(new znRelayShopGetBuyRewardPacket.ResponseData { info = shop, rewardList = rewards });
    }

    /// <summary>Gives the reward for a goal that purchases have reached, once.</summary>
    public znResultCode PurchaseEventRewardGet(znPurchaseEventRewardGetPacket.RequestData data)
    {
        if (db_purchaseEvent.purchaseEventParam.dataList.Find(known => known.eventGroupKey == data.groupKey)?.itemList.Find(known => known.itemKey == data.itemKey)
            is not { isComplete: true, isRewardGet: false } goal) return Refuse($"The goal {data.itemKey} brings nothing now");
        if (Find<znDataInfoPurchaseEventItem>(data.itemKey) is not { } row || Find<znDataInfoRewardGroup>(row.rewardGroupKey) is null)
            return Refuse($"itemKey 이상있음 : {data.itemKey}");
        goal.isRewardGet = true;
        db_purchaseEvent.SavePurchaseEventParam();
        var rewards = ProcessRewards(znGameUtil.GetAllRewards(row.rewardGroupKey));
        return Answer(new znPurchaseEventRewardGetPacket.ResponseData { groupKey = data.groupKey, purchaseEventItem = goal, rewardList = rewards });
    }

    /// <summary>Reports a purchase to the events of its shop category. They count money, or the days on which some was spent.</summary>
    void PurchaseEventPurchaseProcess(znDataInfoShop row)
    {
        if (row.buyType != znE_BUY_TYPE.Cash || Find<znDataInfoShopPackage>(row.packageKey) is not { } package
            || Find<znDataInfoShopGroup>(package.groupKey) is not { } group) return;
        var events = db_purchaseEvent.purchaseEventParam.dataList.FindAll(data => data.shopCategoryKey == group.categoryKey && Kind(data).IsVaildData());
        if (events.Count == 0) return;
        foreach (var data in events)
        {
            if (Kind(data).eventType == znE_PURCHASE_EVENT_TYPE.Total) data.sumValue += row.buyValue;
            else if (!data.daliyCheck) (data.sumValue, data.daliyCheck) = (data.sumValue + 1, true);
            foreach (var goal in data.itemList)
                if (!goal.isComplete && Need<znDataInfoPurchaseEventItem>(goal.itemKey)?.targetValue <= data.sumValue)
                    (goal.isComplete, goal.itemGetTick) = (true, znGameUtil.GetServerTime().Ticks);
        }
        db_purchaseEvent.SavePurchaseEventParam();
        Answer(new znPurchaseEventPurchaseProcessPacket.ResponseData { purchaseEventWParamList = events });

        static znDataInfoPurchaseEventGroup Kind(znPurcaseEventWapper data) => Find<znDataInfoPurchaseEventGroup>(data.eventGroupKey)!;
    }

    /// <summary>Adds the price of a purchase, in any currency, to the patron's points. A new level may bring more free changes and entries.</summary>
    void VIPPurchaseProcess(double price)
    {
        if (price <= 0) return;
        var (vip, before) = (db_vip.vipParam, db_vip.vipParam.vipValue);
        vip.vipValue += price;
        vip.vipGroupKey = PatronLevel;
        vip.vipAchieveTime = znGameUtil.GetServerTime().Ticks;
        db_vip.SaveVipParam();
        CheckRequestCount(before, vip.vipValue);
        CheckContentADCountInc(before, vip.vipValue);
        foreach (var step in All<znDataInfoVipStep>())
            if (step.vipBenefit == znE_VIP_BENEFIT_TYPE.Protrait) UpdateQuest(znE_QUEST_TYPE.VIP, "Portrait", $"{step.vipGroupKey - 1}", 0);
        Answer(new znVIPInfosPacket3.ResponseData { vipParam = vip });
    }

    /// <summary>The step of a benefit to which purchases have just led; none when the player stood there before.</summary>
    static znDataInfoVipStep? NewStep(znE_VIP_BENEFIT_TYPE benefit, double before, double now)
    {
        var steps = All<znDataInfoVipStep>().Where(step => step.vipBenefit == benefit).OrderByDescending(step => step._key).ToList();
        var reached = steps.Find(step => step.stepThreshold <= now);
        return reached == steps.Find(step => step.stepThreshold <= before) ? null : reached;
    }

    /// <summary>The highest level that the player has reached.</summary>
    int PatronLevel => All<znDataInfoVipStepGroup>().Where(group => group.threshold <= db_vip.vipParam.vipValue).Select(group => group._key).DefaultIfEmpty(1).Max();

    /// <summary>True for a product of a relay shop that is not the next one, or whose shop is closed.</summary>
    bool IsOutOfTurn(znDataInfoShop row) => All<znDataInfoRelayShop>().FirstOrDefault(step => step.shopKey == row._key) is { } step
        && (Find<znDataInfoRelayShopGroup>(step.groupKey) is not { isValid: true } || db_relayShop.info.GetInfo(step.groupKey)?.rewardIndex != step.index - 1);
}
