namespace Wardens.Game;

/// <summary>Checks that a prize is worth taking: it brings at least a tenth of what the cheapest thing takes that one gets for it. And that patrons
/// rise by one level at a time.</summary>
public static class PrizeCheck
{
    const double Least = 0.1;

    /// <summary>All faults. Tables have been read.</summary>
    public static IEnumerable<string> Run() => SmallPrizes().Concat(LongSteps());

    /// <summary>Whatever somebody has bought before, the price of one piece may lead him past one level only.</summary>
    static IEnumerable<string> LongSteps()
    {
        var levels = All<znDataInfoVipStepGroup>().Select(level => level.threshold).Where(threshold => threshold > 0).Order().ToList();
        var most = levels.Zip(levels.Skip(1), (from, to) => to - from).DefaultIfEmpty(int.MaxValue).Min();
        return from row in Products().Concat(All<znDataInfoShopVip>())
               where row.isActive && row.getType != znShopGetType.Bonus && row.buyValue > most
               select $"{row.GetType().Name["znDataInfo".Length..]} {row._key}: a price of {row.buyValue} makes a patron of two levels at once, {most} is the most";
    }

    static IEnumerable<znDataInfoShop> Products() => All<znDataInfoShop>().Concat(All<znDataInfoShopContents>());

    static IEnumerable<string> SmallPrizes()
    {
        var prices = Prices().GroupBy(price => price.Goods, price => price.Value).ToDictionary(goods => goods.Key, goods => goods.Min());
        // What a feast adds to the toll gathers by the second.
        var gathering = All<znDataInfoEventTimeReward>().SelectMany(row => znGameUtil.GetAllRewards(row.reward)).Select(reward => reward.value).ToHashSet();
        return from row in All<znDataInfoReward>()
               where row.type == znRewardType.Goods && !gathering.Contains(row.value)
               let goods = (znE_GOODS_TYPE)row.value
               where prices.TryGetValue(goods, out var price) && row.count < price * Least
               select $"Reward {row._key}: {row.count} {goods} are too few, whatever they are for takes {prices[goods]} at least";
    }

    /// <summary>What a thing costs that is had for some goods. Growth is left out: it costs more from level to level.</summary>
    static IEnumerable<(znE_GOODS_TYPE Goods, double Value)> Prices() =>
    [
        (znE_GOODS_TYPE.PotentialDice, znGrowthFormula.GetPotentialRollNeedGoods(0)),
        (znE_GOODS_TYPE.RuneDismentle, otherDataList.runeOptionCost.Select(cost => cost.baseCost).DefaultIfEmpty().Min()),
        .. All<znDataInfoPassRewardSeason>().Select(pass => (pass.pointType, (double)pass.levelupCost)),
        .. Products().Where(row => row.buyValue > 0 && row.buyType is not (znE_BUY_TYPE.Cash or znE_BUY_TYPE.Free or znE_BUY_TYPE.AD))
            .Select(row => (znGameUtil.ConvertGoodsType(row.buyType), (double)row.buyValue)),
    ];
}
