/*
 * Sells draws from the shop's packages and pays the rewards for their levels and pick-up points. A
 * purchase checks package, product and group, gets a function from GetDrawFunction, takes the
 * price, and only then calls that function, which draws and moves the counters in db_shop.
 * Packages with levels draw through DrawByLevel, whose chances change as levels fill; pick-up
 * packages collect points instead. The guided first draw gives a fixed group but still costs
 * tokens, counts for quests and adds experience. Rewards for levels and steps are marked and saved
 * before they are given.
 */
namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>The most runes or artifacts that can be drawn at once.</summary>
    public const int MostDrawsAtOnce = 100;

    /// <summary>The names under which quests count the draws, by type of package.</summary>
    static readonly Dictionary<znShopPackageType, string> SpawnQuests = new()
    {
        [znShopPackageType.CharacterGacha] = "Character",
        [znShopPackageType.PickUpCharacterGacha] = "Character",
        [znShopPackageType.EquipmentGacha] = "Item",
        [znShopPackageType.SpecialWeaponGacha] = "SpecialWeapon",
        [znShopPackageType.PickUpSpecialWeaponGacha] = "SpecialWeapon",
        [znShopPackageType.SkillGacha] = "Skill",
    };

    /// <summary>Draws from a package, for the price of one of its products or of one that it stands in for.</summary>
    public znResultCode ShopGachaPurchase(znShopGachaPurchasePacket.RequestData data)
    {
        if (Find<znDataInfoShopPackage>(data.packageKey) is not { } package || !package.IsValid()) return Refuse("ShopPackageData 에러!");
        // The key may be that of a row in the package or of the product that a row stands in for.
        // Price, count and reward group all come from the product found under the key that was
        // sent.
        if (!package.dataList.Exists(row => row._key == data.shopKey || row.shopKey == data.shopKey) || Find<znDataInfoShop>(data.shopKey) is not { } shop)
            return Refuse("Server ShopData 에러!");
        // The larger of the two limits holds: with a gachaBatchMaxCount of 10 and a buyCount of
        // 30, up to 30 purchases pass.
        if (data.purchaseCount > Math.Max(otherData.gachaBatchMaxCount, shop.buyCount) || Find<znDataInfoRewardGroup>(shop.rewardKey) is not { } group)
            return Refuse($"Gacha {data.shopKey} x {data.purchaseCount}");
        // Only prepares the draw. Asking before the payment means that a package without its
        // counter or rates is refused at no cost.
        if (GetDrawFunction(package, group, data.purchaseCount) is not { } draw) return Refuse($"gachaInfo null! packageKey - {package._key}");
        if (!GoodsConsumeProcess(shop, data.purchaseCount, out var buyCount, znLogReason.D_ShopGacha)) return znResultCode.FailedParameter;

        // A product of 10 draws bought 3 times gives 30. Quests and levels count these 30, while
        // the points of a pick-up package rise by 3.
        var count = shop.productCount * data.purchaseCount;
        // Keeps the plain result of the draw for the statistics; the player is told what
        // ProcessRewards returned.
        var drawn = draw(count);
        var given = ProcessRewards(drawn, znLogReason.I_ShopGachaReward);
        znAnalyticsManager.Instance.EventDataSummon($"{shop._key}", $"{package.type}", count, drawn);
        if (SpawnQuests.TryGetValue(package.type, out var quest)) UpdateQuest(znE_QUEST_TYPE.Spawn, quest, "", count);
        // Read after the draw, so the answer carries the level and experience that it led to. A
        // package without such a counter reports 0 for both.
        var level = db_shop.shopGachaLevelInfo.GetInfo(package);
        return Answer(new znShopGachaPurchasePacket.ResponseData
        {
            shopKey = shop._key, packageKey = package._key, buyCount = buyCount, gachaLevel = level?.level ?? 0, gachaExp = level?.exp ?? 0,
            rewardList = given, tapIndex = Find<znDataInfoShopGroup>(package.groupKey)?.sortIndex ?? 0, packageType = package.type,
        });
    }

    /// <summary>Gives every player the same first wardens, once, for the usual number of tokens.</summary>
    public znResultCode TutorialGachaCharacter(znTutorialGachaCharacterPacket.RequestData data)
    {
        // Open only while the guide asks for this kind of draw, the same kind that UpdateQuest
        // reports below.
        if (!IsGuidedTo(znE_QUEST_TYPE.Spawn, SpawnQuests[znShopPackageType.CharacterGacha])) return Refuse("The first wardens come when the guide asks for them");
        var rewards = new List<znRewardInfoParam>();
        // Needs a price in tickets above zero, and fills rewards with the whole group, without
        // chance.
        if (Find<znDataInfoShopPackage>(data.packageKey) is not { } package || package.GetBuyCost(znE_BUY_TYPE.MemberTicket, znShopGetType.Batch) is not (> 0 and var cost)
            || !znGameUtil.GetRewardInfoParamFromGroup(otherData.tutorialGachaCharacterRewardKey, rewards, isAll: true)) return Refuse("TutorialGachaCharacter 에러!");
        // The price is taken per warden given, not per entry: entries with counts 1, 1 and 3 make
        // 5, which at a cost of 2 takes 10 tickets.
        var count = (int)rewards.Sum(reward => reward.count);
        if (!ConsumeGoods(znE_GOODS_TYPE.MemberTicket, cost * count, znLogReason.D_TutorialGachaCharacter)) return Refuse("TutorialGachaCharacter Goods 에러!");
        var given = ProcessRewards(rewards, znLogReason.I_TutorialGachaCharacter);
        UpdateQuest(znE_QUEST_TYPE.Spawn, SpawnQuests[znShopPackageType.CharacterGacha], "", count);
        // The experience can be added in one go, unlike in DrawByLevel, because the fixed wardens
        // do not depend on the chances of a level.
        if (Find<znDataInfoGachaLevelGroup>(package.gachaLevelKey) is { } levels) AddGachaExp(package, count, levels);
        var level = db_shop.shopGachaLevelInfo.GetInfo(package);
        return Answer(new znTutorialGachaCharacterPacket.ResponseData
        {
            packageKey = package._key, gachaLevel = level?.level ?? 0, gachaExp = level?.exp ?? 0,
            rewardList = given, tapIndex = Find<znDataInfoShopGroup>(package.groupKey)?.sortIndex ?? 0, packageType = znShopPackageType.CharacterGacha,
        });
    }

    /// <summary>Gives the rewards for levels that a kind of draw has reached: all of those that are asked for, or none.</summary>
    public znResultCode ShopGachaLevelReward(znShopGachaLevelRewardPacket.RequestData data)
    {
        if (Find<znDataInfoShopPackage>(data.packageKey) is not { } package) return Refuse("Package Data null");
        if (db_shop.shopGachaLevelInfo.GetInfo(package) is not { } gacha) return Refuse("Gacha Level Reward Error");
        if (Find<znDataInfoGachaLevelRewardGroup>(package.gachaLevelRewardKey) is not { } levels) return Refuse("Reward Data null");
        // Repeated levels must be refused here: the marks are set only after the rewards are
        // collected, so a level listed twice would be paid twice.
        if (data.level.Count == 0 || data.level.Distinct().Count() < data.level.Count || data.level.Exists(gacha.IsGetReward)) return Refuse("Gacha Level Reward Already Get");
        if (data.level.Exists(level => level > gacha.level)) return Refuse($"Gacha Level {data.level.Max()} > {gacha.level}");
        // Levels without a row or group become null, and one null refuses the whole request before
        // any mark is set.
        var groups = data.level.ConvertAll(level => levels.GetRewardInfo(level) is { } row ? Find<znDataInfoRewardGroup>(row.rewardKey) : null);
        if (groups.Contains(null)) return Refuse("Reward Group Data null");
        // A group whose GetReward returns null drops out here, though its level is still marked
        // below.
        var rewards = groups.Select(group => group!.GetReward()).OfType<znDataInfoReward>().Select(reward => reward.GetInfoParam()).ToList();
        data.level.ForEach(gacha.AddReward);
        db_shop.SaveGachaLevelInfo(gacha);
        var given = ProcessRewards(rewards, znLogReason.I_ShopGachaLevelReward);
        return Answer(new znShopGachaLevelRewardPacket.ResponseData { packageKey = package._key, level = data.level, rewardList = given });
    }

    /// <summary>Starts the points of pick-up gachas anew when a new rotation runs, and answers with all of them.</summary>
    public znResultCode ShopGachaPickUpInfos()
    {
        db_shop.InitGachaPickUp();
        return SetShopGachaPickUpInfos();
    }

    /// <summary>Gives the reward for a step that the points of a pick-up gacha have reached.</summary>
    public znResultCode ShopGetPickupStepReward(znGachaPickupStepRewardPacket.RequestData data)
    {
        // The step must exist twice: in the player's record, where its mark is, and in the table,
        // where its value and reward are. The points are compared but not spent, so 20 points
        // serve both a step at 10 and one at 20, each by its own request.
        if (Find<znDataInfoShopPackage>(data.pickupKey) is not { } package || !package.IsValid()
            || db_shop.shopGachaPickUPInfo.GetInfo(package) is not { } info || info.rewardList.Find(step => step.key == data.itemKey) is not { isGetReward: false } step
            || Find<znDataInfoGachaPickUpRewardGroup>(package._key)?.rewardList.Find(row => row._key == data.itemKey) is not { } row
            || info.currentPoint < row.value || row.GetRewardFirst() is not { } reward) return Refuse($"No reward waits at step {data.itemKey} of {data.pickupKey}");
        step.isGetReward = true;
        db_shop.SaveShopGachaPickUp(info);
        var given = ProcessRewards([reward.GetInfoParam()], znLogReason.I_GetPickUpStepReward);
        // Sends the records with the new mark before the answer to the request itself.
        SetShopGachaPickUpInfos();
        return Answer(new znGachaPickupStepRewardPacket.ResponseData { pickupKey = package._key, rewardList = given });
    }

    znResultCode SetShopGachaPickUpInfos() => Answer(new znGachaPickUpInfosPacket.ResponseData { gachaPickupInfos = db_shop.shopGachaPickUPInfo.infoList });

    /// <summary>Returns the function that draws from a package and counts the draws; none when it is not drawn from, or its counter is missing.</summary>
    Func<int, List<znRewardInfoParam>>? GetDrawFunction(znDataInfoShopPackage package, znDataInfoRewardGroup group, int purchaseCount)
    {
        switch (package.type)
        {
            case znShopPackageType.CharacterGacha or znShopPackageType.EquipmentGacha or znShopPackageType.SpecialWeaponGacha or znShopPackageType.SkillGacha:
                // DrawByLevel falls back on the last entry of rateInfos, so an empty table has to
                // be refused here.
                return db_shop.shopGachaLevelInfo.GetInfo(package) is { } gacha && Find<znDataInfoGachaLevelGroup>(package.gachaLevelKey) is { rateInfos: not [] } levels
                    ? count => DrawByLevel(package, group, gacha, levels, count) : null;
            case znShopPackageType.PickUpCharacterGacha or znShopPackageType.PickUpSpecialWeaponGacha:
                if (db_shop.shopGachaPickUPInfo.GetInfo(package) is not { } info) return null;
                return count =>
                {
                    // Adds the number of purchases, which the function keeps from the request, and
                    // not its own argument, the number of draws. This happens when the function is
                    // called, thus after the payment.
                    info.currentPoint += purchaseCount;
                    db_shop.SaveShopGachaPickUp(info);
                    SetShopGachaPickUpInfos();
                    return Draws(count);
                };
            // A null makes the purchase end in a refusal before anything is paid.
            default:
                return null;
        }

        List<znRewardInfoParam> Draws(int count)
        {
            var rewards = new List<znRewardInfoParam>();
            znGameUtil.GetRewardInfoParamFromGroup(group, count, rewards, isAll: false);
            return rewards;
        }
    }

    /// <summary>Draws with the chances of the present level until it is full, and from then on with those of the next.</summary>
    List<znRewardInfoParam> DrawByLevel(znDataInfoShopPackage package, znDataInfoRewardGroup group, znShopGachaLevelInfoParam gacha, znDataInfoGachaLevelGroup levels, int count)
    {
        var rewards = new List<znRewardInfoParam>();
        // Each round draws what still fits into the present level. If a level needs 100 and 95 are
        // reached, 10 draws split into 5 with its chances and 5 with those of the next. The loop
        // relies on AddGachaExp to raise a full level: a round that draws 0 comes nearer to the
        // end only that way.
        while (count > 0)
        {
            // A level that is no longer in the table uses the chances of the last one.
            var level = levels.GetRateInfo(gacha.level);
            // The last level, or one missing from the table, takes all remaining draws at once.
            // Clamp keeps the number from falling below 0 when the experience is already past the
            // limit.
            var draws = level is null or { isMax: true } ? count : Math.Clamp(level.exp - gacha.exp, 0, count);
            znGameUtil.GetRewardInfoParamFromGroupWithCustomRate(group, draws, rewards, false, (level ?? levels.rateInfos[^1]).rateList);
            // Has to follow the draw in the same round, since it changes the level and experience
            // that the next round reads.
            AddGachaExp(package, draws, levels);
            count -= draws;
        }
        return rewards;
    }
}
