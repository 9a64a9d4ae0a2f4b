namespace Wardens.Game;

/// <summary>How a group gives its packages, and a package its rewards: one drawn by weight, or all.</summary>
public enum znRewardGetType { One, All, Level, Count }

public enum znRewardType
{
    None, Goods, LeaderStone, Item, Rune, Leader, InventoryUse, BattlePassSpecial, BattlePassPremium, CashProduct, AdRemove, TimeReward,
    SpecialWeapon, Costume, Skill, Artifact, AttendPassPremium, CommonPassPremium, ThreeDayPass, RelayShop, Account_Buff_Plus,
    Dungeon_Plus, Rune_Plus, FakeItem, SingleIllust, IllustBook, Count
}

/// <summary>Which part of the gathered rewards a time reward pays out.</summary>
public enum znTimeRewardType { None, All, Gold, Crystal, KExp, ItemPoint, RuneDismentle, Item }

/// <summary>A single reward: a thing, an amount and its weight in its package.</summary>
public sealed class znDataInfoReward : znDataInfoBase
{
    public znDataInfoReward(RowReader r) : base(r)
    {
        type = r.Enum<znRewardType>("Type", "RewardData key{0} Type 비정상 {1}", 0, nameof(type));
        value = type switch
        {
            znRewardType.Goods => (int)r.EnumOr("Value", znE_GOODS_TYPE.Count, "{0} GOODS_TYPE 비정상 {1}", 0, nameof(value)),
            znRewardType.TimeReward => (int)r.EnumOr("Value", znTimeRewardType.None, "{0} GET_TIME_REWARD_TYP 비정상 {1}", 0, nameof(value)),
            _ when Kind(type) is { } kind => r.Key("Value", kind, 0, nameof(value)),
            _ => r.Int("Value", 0, nameof(value)),
        };
        count = r.Float("Count", 0, nameof(count));
        rate = r.Float("Rate", 0, nameof(rate));
        packageKey = r.Key("PackageKey", znDataInfoType.RewardPackage, 0, nameof(packageKey));
        desc = r.Text("Desc", 0, nameof(desc));
    }

    public znRewardType type { get; }

    /// <summary>The thing given: goods, a kind of time reward or the key of a row, as the type says.</summary>
    public int value { get; }
    public float count { get; }
    public float rate { get; }
    public int packageKey { get; }
    public string desc { get; }

    public znRewardInfoParam GetInfoParam() => new(this);

    public override bool DoAfterLoad()
    {
        Need<znDataInfoRewardPackage>(packageKey)?.AddReward(this);
        return true;
    }

    /// <summary>The table that the thing given stands in.</summary>
    public static znDataInfoType? Kind(znRewardType type) => type switch
    {
        znRewardType.Item or znRewardType.Rune => znDataInfoType.Item,
        znRewardType.Leader or znRewardType.LeaderStone => znDataInfoType.Character,
        znRewardType.InventoryUse => znDataInfoType.Inventory,
        znRewardType.SpecialWeapon => znDataInfoType.SpecialWeapon,
        znRewardType.Costume => znDataInfoType.CharacterCostume,
        znRewardType.Skill => znDataInfoType.PlayerSkill,
        znRewardType.Artifact => znDataInfoType.Artifact,
        znRewardType.SingleIllust => znDataInfoType.SingleIllust,
        znRewardType.IllustBook => znDataInfoType.IllustBook,
        znRewardType.CashProduct => znDataInfoType.Shop,
        _ => null,
    };
}

/// <summary>Rewards of one kind: all of them are given, or one is drawn.</summary>
public sealed class znDataInfoRewardPackage(RowReader r) : znDataInfoBase(r)
{
    public znRewardGetType getType { get; private set; } = r.Enum<znRewardGetType>("GetType", "키 {0} REWARD_GET_TYPE 비정상 {1}");

    /// <summary>The weight of the package in its group; for the draw by package rate, a chance in percent.</summary>
    public float rate { get; } = r.Float("Rate");

    public float total_rate { get; private set; }

    /// <summary>Each reward with the running total of the rates, its own included.</summary>
    public List<(znDataInfoReward Reward, float Rate)> package { get; private set; } = [];

    public void AddReward(znDataInfoReward reward)
    {
        if (package.Count > 0 && reward.type != GetRewardType())
        {
            Fail("RewardPackage 구성은 같은 타입이여야함! Package {0} Reward {1}", reward._key);
            return;
        }
        total_rate += reward.rate;
        package.Add((reward, total_rate));
    }

    public void AddRawards(znDataInfoRewardPackage other)
    {
        foreach (var (reward, _) in other.package) AddReward(reward);
    }

    /// <summary>Nothing of it is left to chance.</summary>
    public bool isCertain => getType != znRewardGetType.One || package.Count == 1;

    public znRewardType GetRewardType() => package is [var (first, _), ..] ? first.type : znRewardType.None;

    /// <summary>Appends what the package gives: one reward by weight, or all.</summary>
    public void GetRewards(List<znDataInfoReward> list)
    {
        if (getType != znRewardGetType.One) GetRewardList(list);
        else if (GetReward() is { } reward) list.Add(reward);
    }

    /// <summary>One reward by weight; none from an empty package.</summary>
    public znDataInfoReward? GetReward()
    {
        if (package.Count == 0) return null;
        var drawn = package.Count == 1 ? 0 : Draw.PickIndexByTotals(package, total_rate);
        return package[Math.Max(drawn, 0)].Reward;
    }

    public znDataInfoReward? GetDirectReward() => GetReward();

    /// <summary>The reward that gives this thing, or else the first.</summary>
    public znDataInfoReward? GetDirectPickReward(int key) =>
        package.Count == 0 ? null : package.Find(member => member.Reward.value == key).Reward ?? package[0].Reward;

    /// <summary>Appends all that the package can give.</summary>
    public void GetRewardList(List<znDataInfoReward> list) => GetRewardListAndRate(list);

    /// <summary>Appends all that the package can give, and sums up the rates.</summary>
    public float GetRewardListAndRate(List<znDataInfoReward> list)
    {
        var total = 0f;
        foreach (var (reward, _) in package)
        {
            if (reward.count == 0 || reward.rate == 0) continue;
            list.Add(reward);
            total += reward.rate;
        }
        return total;
    }

    /// <summary>Draws each reward that has a rate of 100 by itself, with the package's rate as its chance in percent.</summary>
    public void GetRewardListByPackageRate(List<znDataInfoReward> list)
    {
        foreach (var (reward, _) in package)
            if (reward.count != 0 && reward.rate >= 100 && Draw.NumberUpTo(100) <= rate) list.Add(reward);
    }

    /// <summary>A copy of the package, to which other rewards can be added.</summary>
    public znDataInfoRewardPackage GetInstance() =>
        new(RowReader.Empty) { getType = getType, total_rate = total_rate, package = [.. package] };
}

/// <summary>Reward packages: all of them are given, or one is drawn.</summary>
public sealed class znDataInfoRewardGroup(RowReader r) : znDataInfoBase(r)
{
    public znRewardGetType getType { get; } =
        r.Enum<znRewardGetType>("GetType", "Reward Group Key {0} GetType 비정상 {1}");
    public List<int> rewardPackageKey { get; } = r.Keys("Packages", znDataInfoType.RewardPackage, leaveOut: true);

    public float totalRate { get; private set; }

    /// <summary>Each package with the running total of the rates, its own included.</summary>
    public List<(znDataInfoRewardPackage Package, float Rate)> rewardPackages { get; } = [];

    /// <inheritdoc cref="znDataInfoRewardPackage.isCertain"/>
    public bool isCertain => (getType == znRewardGetType.All || rewardPackages.Count == 1) && rewardPackages.TrueForAll(entry => entry.Package.isCertain);

    /// <summary>One roll of the group with this key; a group that is missing gives nothing.</summary>
    public static List<znDataInfoReward> Roll(int key)
    {
        var rewards = new List<znDataInfoReward>();
        Need<znDataInfoRewardGroup>(key)?.GetRewards(rewards);
        return rewards;
    }

    public override bool DoSubAfterLoad()
    {
        foreach (var key in rewardPackageKey)
            if (Need<znDataInfoRewardPackage>(key) is { } package)
                rewardPackages.Add((package, totalRate += package.rate));
        return true;
    }

    /// <summary>Appends what one roll of the group gives.</summary>
    public void GetRewards(List<znDataInfoReward> list)
    {
        var index = 0;
        GetRewardsAndIndex(list, ref index);
    }

    /// <summary>As <see cref="GetRewards(List{znDataInfoReward})"/>; also tells which package was drawn.</summary>
    public void GetRewardsAndIndex(List<znDataInfoReward> list, ref int index)
    {
        if (getType == znRewardGetType.All)
        {
            foreach (var (package, _) in rewardPackages) package.GetRewards(list);
            return;
        }
        var drawn = rewardPackages.Count == 1 ? 0 : Draw.PickIndexByTotals(rewardPackages, totalRate);
        if (drawn < 0) return;
        index = drawn;
        rewardPackages[drawn].Package.GetRewards(list);
    }

    /// <summary>Draws a package with other rates than the group's own, one for each package.</summary>
    public void GetRewards(List<znDataInfoReward> list, List<float> rates)
    {
        if (getType == znRewardGetType.All)
        {
            Fail("Custom Rate Only Use In One");
            return;
        }
        var drawn = rewardPackages.Count == 1 ? 0 : Draw.PickIndex(rates, rate => rate);
        if (drawn >= 0 && drawn < rewardPackages.Count) rewardPackages[drawn].Package.GetRewards(list);
    }

    /// <summary>Appends all that the first packages can give, as many packages as the level says.</summary>
    public void GetRewards(int level, List<znDataInfoReward> list)
    {
        foreach (var (package, _) in rewardPackages.Take(level)) package.GetRewardList(list);
    }

    /// <summary>The first reward of one roll; none when the roll gives nothing.</summary>
    public znDataInfoReward? GetReward()
    {
        var rewards = new List<znDataInfoReward>();
        GetRewards(rewards);
        return rewards.FirstOrDefault();
    }

    /// <summary>The keys of the rewards of one roll.</summary>
    public List<int> GetRewardKeys() => [.. Roll(_key).Select(reward => reward._key)];

    /// <summary>Appends all that the group can give.</summary>
    public void GetAllRewards(List<znDataInfoReward> list) => GetRewards(rewardPackages.Count, list);

    public void GetRewardsByPackageRate(List<znDataInfoReward> list)
    {
        if (getType != znRewardGetType.All) return;
        foreach (var (package, _) in rewardPackages) package.GetRewardListByPackageRate(list);
    }

    /// <summary>Lists all rewards; and for each package that can give any, its rate, the sum of its rewards' rates, and the index after its last reward.</summary>
    public void GetAllRewardAndRate(List<znDataInfoReward> rewards, List<float> packageRates, List<float> rewardTotals, List<int> indexChanges)
    {
        foreach (var (package, _) in rewardPackages)
        {
            var total = package.GetRewardListAndRate(rewards);
            if (total <= 0) continue;
            packageRates.Add(package.rate);
            rewardTotals.Add(total);
            indexChanges.Add(rewards.Count);
        }
    }

    /// <summary>A reward of the last package, for a guaranteed draw after many without luck. Unused: no draw has such a guarantee.</summary>
    public znRewardInfoParam? GetCeilingReward() => rewardPackages.LastOrDefault().Package?.GetDirectReward()?.GetInfoParam();

    /// <summary>The reward of the last package that gives this thing.</summary>
    public znRewardInfoParam? GetPickReward(int key) => rewardPackages.LastOrDefault().Package?.GetDirectPickReward(key)?.GetInfoParam();

    /// <summary>How the packages give their rewards when all do it alike, else Count.</summary>
    public znRewardGetType GetRewardGetType()
    {
        var (running, changes) = (znRewardGetType.Count, 0);
        foreach (var (package, _) in rewardPackages)
        {
            if (package.getType == running) continue;
            running = package.getType;
            changes++;
        }
        if (changes < 2) return running;
        Log.Info($"Get Type Different RewardGroupKey : {_key}");
        return znRewardGetType.Count;
    }

    public int GetRewardCount() => rewardPackages.Count;

    public znDataInfoRewardPackage? GetRewardPackageData(int index) => index < rewardPackages.Count ? rewardPackages[index].Package : null;
}

/// <summary>The goods that gather while the player is away.</summary>
public sealed class znDataInfoOfflineReward(RowReader r) : znDataInfoBase(r)
{
    /// <summary>The amounts for each second.</summary>
    public Dictionary<znE_GOODS_TYPE, float> rewardCount { get; } = new()
    {
        [znE_GOODS_TYPE.Gold] = r.Float("Gold_Reward", 0, nameof(rewardCount)),
        [znE_GOODS_TYPE.KExp] = r.Float("KExp_Reward", 0, nameof(rewardCount)),
        [znE_GOODS_TYPE.RuneDismentle] = r.Float("Rune_Reward", 0, nameof(rewardCount)),
    };

    public float GetRewardCount(znE_GOODS_TYPE type) => rewardCount.GetValueOrDefault(type);

    public float GetHourRewardCount(znE_GOODS_TYPE type) => GetRewardCount(type) * 3600;
}
