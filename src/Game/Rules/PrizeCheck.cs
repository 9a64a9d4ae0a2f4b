namespace Wardens.Game;

/// <summary>Checks that each prize brings at least a tenth of the price of the cheapest thing it pays for, and that no purchase raises a patron by two levels.</summary>
public static class PrizeCheck
{
    const double Least = 0.1;

    /// <summary>All faults. The tables must be loaded.</summary>
    public static IEnumerable<string> Run() => SmallPrizes().Concat(LongSteps());

    /// <summary>Products whose price is higher than the smallest step between two patron levels.</summary>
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
        // What a feast adds to the toll is an amount for each second, not a prize.
        var gathering = All<znDataInfoEventTimeReward>().SelectMany(row => znGameUtil.GetAllRewards(row.reward)).Select(reward => reward.value).ToHashSet();
        return from row in All<znDataInfoReward>()
               where row.type == znRewardType.Goods && !gathering.Contains(row.value)
               let goods = (znE_GOODS_TYPE)row.value
               where prices.TryGetValue(goods, out var price) && row.count < price * Least
               select $"Reward {row._key}: {row.count} {goods} are too few, whatever they are for takes {prices[goods]} at least";
    }

    /// <summary>The prices of things that are paid with goods. Growth is left out, since its price rises from level to level.</summary>
    static IEnumerable<(znE_GOODS_TYPE Goods, double Value)> Prices() =>
    [
        (znE_GOODS_TYPE.PotentialDice, znGrowthFormula.GetPotentialRollNeedGoods(0)),
        (znE_GOODS_TYPE.RuneDismentle, otherDataList.runeOptionCost.Select(cost => cost.baseCost).DefaultIfEmpty().Min()),
        .. All<znDataInfoPassRewardSeason>().Select(pass => (pass.pointType, (double)pass.levelupCost)),
        .. Products().Where(row => row.buyValue > 0 && row.buyType is not (znE_BUY_TYPE.Cash or znE_BUY_TYPE.Free or znE_BUY_TYPE.AD))
            .Select(row => (znGameUtil.ConvertGoodsType(row.buyType), (double)row.buyValue)),
    ];
}
