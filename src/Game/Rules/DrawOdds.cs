namespace Wardens.Game;

/// <summary>One possible result and its chance from 0 to 1: a reward, or a text that describes the result.</summary>
/// <param name="IsPickUp">It is easier to draw for a while.</param>
public sealed record OddsEntry(double Rate, znRewardInfoParam? Reward = null, string Text = "", bool IsPickUp = false);

/// <summary>All possible results of one grade, and the chance of that grade from 0 to 1.</summary>
/// <param name="Icon">The sign of the grade.</param>
public sealed record OddsRow(string Icon, double Rate, IReadOnlyList<OddsEntry> Entries);

/// <summary>The possible results of each draw, the best first, from the same tables that the draws use.</summary>
public static class DrawOdds
{
    /// <summary>The packages of a draw: with the chances of a level, or with their own.</summary>
    public static List<OddsRow> Of(znDataInfoShopPackage draw, znDataInfoGachaRateInfo? level)
    {
        if (Find<znDataInfoRewardGroup>(draw.dataList[0].rewardKey) is not { } group) return [];
        var packages = group.rewardPackages.ConvertAll(member => member.Package);
        var rates = level?.rateList ?? packages.ConvertAll(package => package.rate);
        return [.. packages.Zip(rates, (package, rate) => Row(package, rate / rates.Sum(), draw.isPickUp)).OfType<OddsRow>().Reverse()];
    }

    /// <summary>The artifacts of a level of the kiln that can still rise, each of which is equally likely.</summary>
    public static List<OddsRow> Of(znArtifactGachaLevelData level)
    {
        var rewards = new List<znDataInfoReward>();
        Find<znDataInfoRewardGroup>(level.reward)?.GetAllRewards(rewards);
        rewards.RemoveAll(reward => Player.artifactInfo.IsFinished(reward.value));
        return [.. rewards.GroupBy(reward => Find<znDataInfoArtifact>(reward.value)?.grade ?? 0).OrderByDescending(grade => grade.Key).Select(grade =>
            new OddsRow(znGameUtil.GetGradeIcon(grade.Key), (double)grade.Count() / rewards.Count,
                [.. grade.Select(reward => new OddsEntry(1d / rewards.Count, reward.GetInfoParam()))]))];
    }

    /// <summary>The runes of a shard, and how likely each is to be born with a number of options.</summary>
    public static List<OddsRow> OfRunes()
    {
        var rewards = new List<znDataInfoReward>();
        Find<znDataInfoRewardGroup>(otherData.runeSummonRewardKey)?.GetAllRewards(rewards);
        rewards.RemoveAll(reward => reward.count == 0 || reward.rate == 0);
        var total = rewards.Sum(reward => reward.rate);
        return [.. rewards.Select(reward => (Rate: (double)reward.rate / total, Grade: Find<znDataInfoItem>(reward.value)?.grade ?? 0))
            .OrderByDescending(rune => rune.Grade).Select(rune =>
        {
            var counts = otherDataList.runeOptionCountInfoDic.GetValueOrDefault((znE_GRADE)rune.Grade, []);
            var sum = counts.Sum(count => count.rate);
            return new OddsRow(znGameUtil.GetGradeIcon(rune.Grade), rune.Rate,
                counts.ConvertAll(count => new OddsEntry(rune.Rate * count.rate / sum, Text: znGameText.GetText("GT_Rune_Option_Count", count.count))));
        })];
    }

    /// <summary>The options of a rune, on a character of a grade: within a grade each stat is equally likely.</summary>
    public static List<OddsRow> OfRuneOptions(znE_ITEM_TYPE type, int targetGrade) => [.. otherDataList.itemOptionGrade.OrderByDescending(option => option.grade).Select(option =>
    {
        var (rate, stats) = (option.rate / 100, otherDataList.GetRuneSubOptionList(type) ?? []);
        return new OddsRow(znGameUtil.GetGradeIcon(option.grade), rate,
            stats.ConvertAll(stat => new OddsEntry(rate / stats.Count,
                Text: $"{znGameUtil.GetStatString(stat)} {znEquipInfo.GetRuneOptionRange(option.grade, stat, targetGrade)}")));
    })];

    /// <summary>The potentials of a warden: within a grade each stat is equally likely.</summary>
    public static List<OddsRow> OfPotentials() => [.. otherDataList.leaderPotentialOptionInfo.OrderByDescending(option => option.grade).Select(option =>
    {
        var rate = option.rate / 100;
        if (Find<znDataInfoStat>(option.minKey) is not { } low || Find<znDataInfoStat>(option.maxKey) is not { } high)
            return new OddsRow(znGameUtil.GetGradeIcon(option.grade), rate, []);
        var stats = Enumerable.Range(0, (int)znE_STAT.Count).Where(i => low.stat[i] > 0).ToList();
        return new OddsRow(znGameUtil.GetGradeIcon(option.grade), rate,
            stats.ConvertAll(i => new OddsEntry(rate / stats.Count, Text: znGameUtil.GetPotentialRangeString((znE_STAT)i, low.stat[i], high.stat[i]))));
    })];

    /// <summary>All that a group can give: one package by weight, or every package, each with its rate as the chance in percent.</summary>
    public static List<OddsEntry> Of(znDataInfoRewardGroup group)
    {
        var packages = group.rewardPackages.ConvertAll(member => (member.Package, Entries: Of(member.Package))).FindAll(member => member.Entries.Count > 0);
        var total = packages.Sum(member => member.Package.rate);
        return [.. packages.SelectMany(member => member.Entries.Select(entry => entry with
        {
            Rate = entry.Rate * (group.getType == znRewardGetType.One ? member.Package.rate / total : Math.Min(member.Package.rate / 100, 1)),
        }))];
    }

    /// <summary>All that a package can give. Runes of one grade stand together, after all else.</summary>
    public static List<OddsEntry> Of(znDataInfoRewardPackage package)
    {
        var rewards = new List<znDataInfoReward>();
        package.GetRewardList(rewards);
        var entries = rewards.ConvertAll(reward => new OddsEntry(package.getType == znRewardGetType.One ? reward.rate / package.total_rate : 1, reward.GetInfoParam()));
        return
        [
            .. entries.Where(entry => entry.Reward!.pType != znRewardType.Rune),
            .. entries.Where(entry => entry.Reward!.pType == znRewardType.Rune).GroupBy(entry => znGameUtil.GetRewardGrade(znRewardType.Rune, entry.Reward!.pValue))
                .Select(runes => runes.First() with { Rate = runes.Sum(rune => rune.Rate) }),
        ];
    }

    /// <summary>A package with its rewards; none when it can give nothing.</summary>
    static OddsRow? Row(znDataInfoRewardPackage package, double rate, Func<znDataInfoReward, bool> isPickUp)
    {
        var rewards = new List<znDataInfoReward>();
        var total = package.GetRewardListAndRate(rewards);
        if (total <= 0) return null;
        return new(SignOf(rewards[0]), rate, rewards.ConvertAll(reward => new OddsEntry(rate * reward.rate / total, reward.GetInfoParam(), IsPickUp: isPickUp(reward))));
    }

    static string SignOf(znDataInfoReward reward) => (reward.type, znGameUtil.FindRewardGrade(reward.type, reward.value) ?? 1) switch
    {
        (znRewardType.Leader, var grade) => znGameUtil.GetLeaderGradeIcon(grade),
        (znRewardType.SpecialWeapon, _) when Find<znDataInfoSpecialWeapon>(reward.value) is { ownerKey: > 0 } => znGameUtil.GetSpecialWeaponGradeIcon(),
        (_, var grade) => znGameUtil.GetGradeIcon(grade),
    };
}
