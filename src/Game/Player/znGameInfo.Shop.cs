namespace Wardens.Game;

public sealed partial class znGameInfo
{
    public znShopInfoItemParam? GetShopInfo(int key) => shopInfo.itemList.Find(item => item.key == key);

    public znShopInfoItemParam? GetShopContentsInfo(int key) => shopContentsInfo.itemList.Find(item => item.key == key);

    public znShopPersonalInfoParam? GetPersonalShopInfo(int key) => shopPersonalInfoList.Find(info => info.key == key);

    public znShopSubscriptionInfoParam? GetShopSubscriptionInfo(int key) => shopSubscriptionInfo.infoList.Find(info => info.key == key);

    public znShopSpecialRewardParam? GetShopSpecialRewardInfoParam(int key) => shopSpecialRewardInfo.infoList.Find(info => info.key == key);

    public znQuestItemData? GetCurrentCommonPassQuest(znDataInfoCommonPassGroup data) => commonPassQuestList.Find(quest => quest.key == data.questKey);

    public znShopGachaLevelInfoParam? GetShopGachaLevelInfo(znDataInfoShopPackage package) => gachaLevelInfo.GetInfo(package);

    public znShopGachaLevelInfoParam? GetShopGachaLevelInfo(int key) => gachaLevelInfo.GetInfo(key);

    public znAccountBuffInfoParam? GetAccountBuff(int index)
    {
        var found = accountBuff.Find(buff => buff.index == index);
        if (found is null) znErrorLog.Print(false, znErrorLog.ERROR_ACCOUNT_BUFF, index);
        return found;
    }

    /// <summary>Whether a personal offer is over, or with isOpenCheck whether it has opened.</summary>
    public bool IsCompleteShopPersonalItem(int key, bool isOpenCheck) =>
        GetPersonalShopInfo(key) is { } info && (isOpenCheck ? info.openTick > 0 : info.complete);

    public bool CheckAvailableBuyShop(int key, int buyCount) => GetShopInfo(key) is { buyCount: > 0 } info && info.buyCount >= buyCount;

    /// <summary>How many of a product can be bought at once: what is left until the next reset, or the usual limit;
    /// personal offers only one at a time. A product that was never bought may have no record.</summary>
    public int GetPurchasesLeft(znDataInfoShop row)
    {
        var left = row.buyCount <= 0 ? otherData.gachaBatchMaxCount : (row.getType switch
        {
            znShopGetType.Contents => GetShopContentsInfo(row._key),
            znShopGetType.VIP => shopVipInfo.itemList.Find(item => item.key == row._key),
            _ => GetShopInfo(row._key),
        })?.buyCount ?? row.buyCount;
        return row.getType == znShopGetType.Personal ? Math.Min(left, 1) : left;
    }

    /// <summary>How many products of a group have been bought.</summary>
    public int GetShopGroupTotalBuyCount(int groupKey) => Need<znDataInfoShopGroup>(groupKey) is not { } group ? 0
        : group.dataList.SelectMany(package => package.dataList).Sum(product => GetShopInfo(product._key) is { } info ? product.buyCount - info.buyCount : 0);

    public int GetBattlePassLevel(znDataInfoPassRewardSeason? info) => info is null ? 0 : (int)(goodsInfo.GetGoods(info.pointType) / info.levelupCost);

    /// <summary>The points towards the next level of the pass.</summary>
    public int GetBattlePassExp(znDataInfoPassRewardSeason? info) => info is null ? 0 : (int)(goodsInfo.GetGoods(info.pointType) % info.levelupCost);

    /// <summary>The key of the highest VIP group that has been reached; 0 for none.</summary>
    public int GetVipCurrStep() => All<znDataInfoVipStepGroup>()
        .Where(group => group.threshold <= vipParam.vipValue).Select(group => group._key).DefaultIfEmpty().Max();

    /// <summary>The levels count from 0, the groups from 1.</summary>
    public int GetVipLevel() => Math.Max(GetVipCurrStep() - 1, 0);

    public double GetVipCurrentValue() => vipParam.vipValue
        - (All<znDataInfoVipStepGroup>().FirstOrDefault(group => group.threshold <= vipParam.vipValue)?.threshold ?? 0);

    public bool CheckAcheveVipStep(znDataInfoVipStep? step) => vipParam.vipValue >= step?.stepThreshold;

    public float VipValueFloatType(znE_VIP_BENEFIT_TYPE benefit) => vipParam.Benefit(benefit);

    /// <summary>Only the automatic clearing of dungeons is a yes-or-no benefit.</summary>
    public bool VipValueBoolType(znE_VIP_BENEFIT_TYPE benefit) => benefit == znE_VIP_BENEFIT_TYPE.ContentAutoClear && VipValueFloatType(benefit) == 1;

    /// <summary>True when a category of the shop is open to the player. Most are open to all players.</summary>
    public bool GetVIPShopActiveCheck(znDataInfoShopCategory data)
    {
        var (package, crystal) = (StepOf(znE_VIP_BENEFIT_TYPE.ShopPackageDiscount), StepOf(znE_VIP_BENEFIT_TYPE.CrystalDiscount));
        if (package is null || crystal is null) return (package ?? crystal) is not { } step || CheckAcheveVipStep(step);
        Log.Error($"상품 키 및 VIP 데이터가 이상하게 들어감 : {data._key}");
        return false;

        znDataInfoVipStep? StepOf(znE_VIP_BENEFIT_TYPE benefit) => VipSteps(benefit).FirstOrDefault(step => step.value == data._key);
    }

    public int GetTimeRewardMaxTime() => vipParam.TimeRewardMaxTime;

    public int GetRequestFreeChangeCount() => otherData.requestFreeChangeCount + (int)VipValueFloatType(znE_VIP_BENEFIT_TYPE.RequestInc);

    /// <summary>How much collections and the camp fire's blessing add to time rewards.</summary>
    public float GetTimeRewardAddRate()
    {
        var rate = Math.Max(GetCollectionBuffValue(znE_COLLECT_BUFF_TYPE.NormalTimeRewardInc), 0);
        if (otherDataList.GetAccountBuffInfo(znE_ACCOUNT_BUFF_TYPE.TimeReward) is { } text
            && accountBuff.Find(buff => buff.index == text.index) is { level: > 0 } buff)
            rate += text.GetValue(buff.level, buff.isBuyPlus);
        return rate;
    }

    static IEnumerable<znDataInfoVipStep> VipSteps(znE_VIP_BENEFIT_TYPE benefit) =>
        All<znDataInfoVipStep>().Where(step => step.vipBenefit == benefit);
}
