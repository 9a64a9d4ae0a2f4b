namespace Wardens.Game;

/// <summary>How a list tells of rewards.</summary>
/// <param name="AmountFactor">Factor for the amount of each reward.</param>
/// <param name="Runs">Number of runs, for the rewards that every run brings. These get a mark; 0 marks none.</param>
/// <param name="MaxShown">The most rewards that are shown.</param>
/// <param name="IsRandom">Rewards other than goods are shown by their kind; a click lists what they can be.</param>
public readonly record struct RewardLook(double AmountFactor = 1, int Runs = 0, int MaxShown = 10, bool IsRandom = true, bool IsCounted = true);

/// <summary>What can be won, side by side.</summary>
public sealed class znUIContentsRewardList : znUIListView<znUIContentsRewardIcon>
{
    /// <summary>The group that was shown last.</summary>
    public int rewardGroupKey { get; private set; }

    public void SetData(znDataInfoStage stage, int sector, RewardLook look, params ReadOnlySpan<znDataInfoReward> more) =>
        SetData(stage.type, stage.GetSector(sector)?.rewardKey ?? 0, look, more);

    /// <param name="more">Further rewards, shown after those of the group.</param>
    public void SetData(znE_STAGE_TYPE type, int groupKey, RewardLook look, params ReadOnlySpan<znDataInfoReward> more)
    {
        rewardGroupKey = groupKey;
        var rewards = new List<znDataInfoReward>();
        if (groupKey != 0) Need<znDataInfoRewardGroup>(groupKey)?.GetAllRewards(rewards);
        rewards.AddRange(more);
        rewards.RemoveAll(reward => znCostumeInfoWrapper.Has(reward.type, reward.value, Player.costumeList, Player.singleIllustList));
        var steady = look.Runs > 0 ? otherDataList.GetDungeonConstGoodsTypeInfo(type)?.dataList : null;
        Fill(rewards.Take(look.MaxShown).ToList(), (icon, reward) =>
            icon.SetData(reward, look, reward.type == znRewardType.Goods && steady?.Contains((znE_GOODS_TYPE)reward.value) == true));
    }
}

/// <summary>A reward that can be won. Held down, it tells what it is; where chance decides, a click lists what it can be.</summary>
public sealed class znUIContentsRewardIcon : Widget
{
    [Child] Image Icon;
    [Child] Text Count;
    [Child] Node Desc;

    znDataInfoReward? _reward;
    bool _isRandom;

    /// <param name="isConst">Whether every run brings it, however well the run goes.</param>
    public void SetData(znDataInfoReward reward, RewardLook look, bool isConst = false)
    {
        (_reward, _isRandom) = (reward, look.IsRandom && reward.type != znRewardType.Goods);
        var (atlas, icon) = znGameUtil.GetRewardIconForContents(reward);
        znAddressables.LoadImage(atlas, icon, Icon);
        Count.Value = look.IsCounted ? znGameText.GetNumberShort(Math.Truncate(reward.count * (isConst ? look.Runs : look.AmountFactor))) : "";
        Desc.Active = isConst;
    }

    protected override string? GetTooltip(string name) => _reward is null || _isRandom ? null : znGameUtil.GetRewardTip(_reward.GetInfoParam());

    [Button]
    void Click()
    {
        if (_isRandom && Find<znDataInfoRewardPackage>(_reward!.packageKey) is { } package) Ui.CreatePopup("UIProbabilityPopup", package);
    }
}
