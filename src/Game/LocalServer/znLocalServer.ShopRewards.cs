/*
 * Pays out rewards for the number of purchases made in a shop group, and moves a player's personal
 * offers from noted to open to complete. Both reward requests run through SpecialReward, which
 * keeps the keys of the steps already taken. For offers, AddShopPersonalInfo puts new ones on the
 * list, and SetShopPersonalInfo later opens or completes them. The handlers share the lists in
 * db_shop: they refuse before anything has changed, and otherwise save before they answer.
 */
namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Gives one reward for buying often in a group of the shop.</summary>
    public znResultCode ShopSpecialRewardGet(znShopSpecialRewardGetPacket.RequestData data) => Find<znDataInfoShopSpecialReward>(data.key) is { } step
        ? SpecialReward(step.group, [step], znLogReason.I_Shop_Special_Reward,
            (taken, rewards) => Answer(new znShopSpecialRewardGetPacket.ResponseData { param = taken, rewardList = rewards }))
        : Refuse($"There is no reward {data.key} for buying often");

    /// <summary>Gives all of them that have been reached.</summary>
    public znResultCode ShopSpecialRewardGetAll(znShopSpecialRewardGetAllPacket.RequestData data) => Find<znDataInfoShopSpecialRewardGroup>(data.groupKey) is { } group
        ? SpecialReward(group, group.rewardList, znLogReason.I_Shop_Special_RewardAll,
            (taken, rewards) => Answer(new znShopSpecialRewardGetAllPacket.ResponseData { param = taken, rewardList = rewards }))
        : Refuse($"There are no rewards {data.groupKey} for buying often");

    /// <summary>
    /// The caller picks the steps to test, one or the whole group, and passes the function that
    /// wraps the result in its own packet.
    /// </summary>
    znResultCode SpecialReward(znDataInfoShopSpecialRewardGroup group, List<znDataInfoShopSpecialReward> steps, znLogReason reason,
        Func<znShopSpecialRewardParam, List<znRewardInfoParam>, znResultCode> answer)
    {
        var taken = db_shop.shopSpecialRewardInfo.infoList.Find(known => known.key == group._key);
        var count = db_shop.GetShopGroupTotalBuyCount(group.shopGroupKey);
        // With 12 purchases, steps at 5, 10 and 20, and the first already taken, only the step at
        // 10 is reached. Without a record the comparison with false fails for each step, so
        // nothing is reached.
        var reached = steps.FindAll(step => step.param <= count && taken?.getKeyList.Contains(step._key) == false);
        if (taken is null || reached.Count == 0) return Refuse($"{count} purchases bring nothing new in {group._key}");
        // The keys are noted and saved before the rewards are given, so a repeated request finds
        // them taken and is refused.
        taken.getKeyList.AddRange(reached.Select(step => step._key));
        db_shop.SaveSpecialReward(taken);
        return answer(taken, ProcessRewards([.. reached.Select(step => step.GetRewardParam()).OfType<znRewardInfoParam>()], reason));
    }

    /// <summary>Notes personal offers that a draw has brought. They open in the lobby, once their other conditions are met.</summary>
    public znResultCode AddShopPersonalInfo(znShopPersonalInfoAddPacket.RequestData data)
    {
        var offers = db_shop.shopPersonalInfo.infoList;
        // Distinct is needed because Exists sees only offers already on the list, not a key
        // repeated in the request. ToList ends the query before AddRange changes the list that it
        // reads.
        var added = data.keyList.Distinct().Where(key => Find<znDataInfoShopPersonal>(key) is { isActive: true } row && !offers.Exists(offer => offer.key == key)
                && row.conditionList.Exists(reason => reason.type == znE_SHOP_PERSONAL_TYPE.NewLeader && IsOwn(reason.param1)))
            .Select(key => new znShopPersonalInfoParam { key = key }).ToList();
        if (added.Count == 0) return Refuse("None of these offers is new");
        offers.AddRange(added);
        db_shop.SavePersonalShop();
        return Answer(new znShopPersonalInfoAddPacket.ResponseData { infoList = added });
    }

    /// <summary>Opens offers, each once, and closes those whose time is over.</summary>
    public znResultCode SetShopPersonalInfo(znShopPersonalInfoSetPacket.RequestData data)
    {
        var (offers, changed, now) = (db_shop.shopPersonalInfo.infoList, new List<znShopPersonalInfoParam>(), znGameUtil.GetServerTime());
        foreach (var key in data.keyList.Distinct())
        {
            if (Find<znDataInfoShopPersonal>(key) is not { } row) continue;
            var offer = offers.Find(offer => offer.key == key);
            // An offer that is missing or has no openTick may open; an open one can only end. With
            // a time of 60, one opened at 10:00 is completed by a request from 11:00 on; with a
            // time of 0 it does not end here.
            if (offer is null or { complete: false, openTick: 0 })
            {
                if (!IsDue(row)) continue;
                if (offer is null) offers.Add(offer = new() { key = key });
                offer.openTick = now.Ticks;
            }
            else if (!offer.complete && row.time > 0 && now >= new DateTime(offer.openTick).AddMinutes(row.time)) offer.complete = true;
            else continue;
            changed.Add(offer);
        }
        if (changed.Count == 0) return Refuse("None of these offers can open or end");
        db_shop.SavePersonalShop();
        return Answer(new znShopPersonalInfoSetPacket.ResponseData { infoList = changed });
    }

    /// <summary>True when the conditions of an offer are met. No document says whether a battle was ever lost, so that one counts as met.</summary>
    bool IsDue(znDataInfoShopPersonal row) => row.isActive
        && znShopCondition.Check(row, GetLeaderInfo, db_worldmap.stageClearInfo.clearIndex, db_account.guideQuest.key, isDefeated: true);
}
