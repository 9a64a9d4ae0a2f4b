namespace Wardens.Game;

/// <summary>A list of rewards, followed by packages with icons of their own.</summary>
public sealed class znUITimeRewardListView : znUIListView<znUITimeRewardItem>
{
    public void SetData(IEnumerable<znDataInfoReward> rewards, IReadOnlyList<znTimeRewardPackageEntry>? packages = null) =>
        SetData([.. rewards.Select(reward => reward.GetInfoParam())], packages);

    public void SetData(IReadOnlyList<znRewardInfoParam> rewards, IReadOnlyList<znTimeRewardPackageEntry>? packages = null) =>
        Fill<object>([.. rewards, .. packages ?? []], (cell, row) =>
    {
        if (row is znTimeRewardPackageEntry entry) cell.SetData(entry.data, entry.atlasName, entry.iconName, 0, 1);
        else cell.SetData((znRewardInfoParam)row);
    });

    /// <summary>Shows amounts of goods as stones of a warden.</summary>
    public void SetData(IEnumerable<KeyValuePair<znE_GOODS_TYPE, float>> goods, znCharacterInfo? character) => SetData([.. goods.Select(amount => new znRewardInfoParam
    {
        pType = character is null ? znRewardType.None : znRewardType.LeaderStone, pValue = character?.key ?? 0, pCount = MathF.Truncate(amount.Value),
    })]);
}

/// <summary>The toll that has gathered: goods one by one, and each package once, with its total.</summary>
public sealed class znUIOfflineRewardListView : znUIListView<znUITimeRewardItem>
{
    /// <param name="isImmediately">What a fast rider would bring, in place of what has gathered.</param>
    public void SetData(bool isImmediately)
    {
        var entries = isImmediately ? Player.immediatelyOfflineRewardList : Player.offlineRewardList;
        var sums = entries.Where(IsPackage).GroupBy(entry => entry.key).ToDictionary(same => same.Key, same => same.Sum(entry => entry.data.pCount));
        Fill([.. entries.Where(entry => !IsPackage(entry)).Concat(entries.Where(IsPackage).DistinctBy(entry => entry.key)).OrderBy(entries.IndexOf)], (cell, entry) =>
        {
            if (IsPackage(entry)) cell.SetData(entry, sums[entry.key]);
            else cell.SetData(entry.data);
        });
    }

    static bool IsPackage(znTimeRewardInfoParam entry) => entry.key != 0 && entry.data.pType != znRewardType.Goods;
}

/// <summary>A reward without a frame, where many stand side by side: its icon, how much of it, and where there is room its name.</summary>
public sealed class znUIRewardGoods : Component
{
    [Child] Image Icon;
    [Child] Text? Count;
    [Child] Text? Name;

    public void SetData(znRewardInfoParam reward)
    {
        znGameUtil.SetRewardIcon(reward, Icon);
        if (Count) Count.Value = znGameText.GetCommaString(reward.pCount);
        if (Name) Name.Value = znGameUtil.GetRewardTitle(reward);
    }
}

/// <summary>How much of a kind of goods comes in a minute.</summary>
public sealed class znUITimeRewardGoodsItem : Component
{
    [Child] Image Icon;
    [Child] Text Value;

    public void SetData(znE_GOODS_TYPE type, float perMinute)
    {
        znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGoodsIcon(type), Icon);
        Value.Value = string.Create(System.Globalization.CultureInfo.InvariantCulture, $"{perMinute:0.00}/m");
    }
}

/// <summary>How much of a kind of goods comes in an hour.</summary>
public sealed class znUIOfflineRewardGoodsInfo : Component
{
    [Child] Image Icon;
    [Child] Text RewardCount;

    public void SetData(znE_GOODS_TYPE type, double perHour)
    {
        znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGoodsIcon(type), Icon);
        RewardCount.Value = znGameText.GetText("GT_PerHour", znGameText.GetNumberShort(Math.Truncate(perHour)));
    }
}
