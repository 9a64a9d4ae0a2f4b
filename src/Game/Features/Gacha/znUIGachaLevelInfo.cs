/*
 * Shows how far the player has come in a kind of draw and lets him collect the rewards for the
 * levels reached. The level widget opens the reward popup with its own package, and the popup
 * fills one cell for each level that has a reward. A cell requests its own level and the popup
 * requests all that are waiting, both with the same packet. Level and taken rewards are only read
 * here, from the player's data.
 */
namespace Wardens.Game;

/// <summary>The level of a kind of draw, and the way to what it pays.</summary>
public sealed class znUIGachaLevelInfo : Widget
{
    [Child] Text txtGachaLevel, txtGachaExp;
    [Child] Bar SliderExp;
    [Child] Node BtnReward, Draws;

    znDataInfoShopPackage? _package;

    public void SetData(znDataInfoShopPackage package)
    {
        _package = package;
        BtnReward.Active = package.gachaLevelRewardKey > 0;
        BtnReward.ShowDotIf(znGachaAlarmChecker.CheckGachaLevelReward(package));
        // Without level info, the texts and the bar stay as they are; the reward button is already
        // set by then.
        if (Player.GetShopGachaLevelInfo(package) is not { } info) return;
        txtGachaLevel.Value = $"{znGameText.GetText("GT_GachaLevel")} {info.level}";
        var level = Find<znDataInfoGachaLevelGroup>(package.gachaLevelKey)?.GetRateInfo(info.level);
        // A level without a row in the table counts as the highest: full bar, no numbers. This
        // also makes level! below valid.
        var isMax = level is null or { isMax: true };
        Draws.Active = !isMax;
        txtGachaExp.Value = isMax ? "" : $"{info.exp}/{level!.exp}";
        // 30 of 120 fills a quarter of the bar. The lower limit of 1 prevents a division by zero.
        SliderExp.Value = isMax ? 1 : (float)info.exp / Math.Max(level!.exp, 1);
    }

    [Button("BtnReward")]
    void ShowRewards()
    {
        if (_package is not null) Ui.CreatePopup("UIGachaLevelRewardPopup", _package);
    }
}

/// <summary>The rewards for the levels of a kind of draw.</summary>
public sealed class znUIGachaLevelRewardPopup : znUIPopup<znDataInfoShopPackage>
{
    [Child] znUIListView<znUIGachaLevelRewardListItem> ListView;
    [Child] Button BtnAll;

    public override void SetData()
    {
        if (Find<znDataInfoGachaLevelRewardGroup>(Subject.gachaLevelRewardKey) is not { } group || Player.GetShopGachaLevelInfo(Subject) is not { } info) return;
        // Levels whose rewardKey is 0 pay nothing and get no cell.
        ListView.Fill(group.rewardList.FindAll(row => row.rewardKey != 0), (cell, row) => cell.SetData(Subject, info, row));
        BtnAll.LooksDisabled = Waiting.Count == 0;
    }

    /// <summary>
    /// Worked out anew at each use, so TakeAll requests what is waiting at the click, not what was
    /// waiting when the list was filled.
    /// </summary>
    List<int> Waiting => znGameUtil.GetAvailableGachaLevelRewardList(Subject._key);

    [Button("BtnAll")]
    void TakeAll()
    {
        if (Waiting is { Count: > 0 } levels) znShopGachaLevelRewardPacket.Request(Subject._key, levels);
        else znGameMessageManager.Instance.SetGameText("GT_No_Get_Reward");
    }
}

/// <summary>The reward for one level.</summary>
public sealed class znUIGachaLevelRewardListItem : Widget
{
    [Child] Text txtLevel, txtReward, RewardCount;
    [Child] Image RewardIcon;
    [Child] Node BtnReceive, BtnLock, Clear;

    znDataInfoShopPackage _package = null!;
    znShopGachaLevelInfoParam _info = null!;
    int _level;

    /// <summary>
    /// Needs SetData first, as _info is null until then.
    /// </summary>
    bool IsTaken => _info.IsGetReward(_level);

    public void SetData(znDataInfoShopPackage package, znShopGachaLevelInfoParam info, znDataInfoGachaLevelRewardInfo row)
    {
        (_package, _info, _level) = (package, info, row.level);
        txtLevel.Value = znGameText.GetText("GT_Gacha_Level_Complete", _level);
        if (Find<znDataInfoRewardGroup>(row.rewardKey)?.GetReward() is { } reward)
        {
            var (atlas, icon) = znGameUtil.GetRewardIconForContents(reward);
            znAddressables.LoadImage(atlas, icon, RewardIcon);
            RewardCount.Value = znGameText.GetCommaString(reward.count);
            // Where one of many is drawn, the row says what they have in common.
            txtReward.Value = row.GetName() is { Length: > 0 } kind ? kind : znGameUtil.GetRewardTitle(reward.GetInfoParam());
        }
        // Just one of the three shows. For level 5, a player at 4 sees the lock and a player at 5
        // the button, until the reward is taken and Clear replaces it.
        BtnReceive.Active = !IsTaken && info.level >= _level;
        BtnLock.Active = !IsTaken && info.level < _level;
        Clear.Active = IsTaken;
    }

    [Button("BtnReceive")]
    void Take()
    {
        // Tests the state again at the click; a reward already taken gets the same message as a
        // level not yet reached.
        if (IsTaken || _info.level < _level) znGameMessageManager.Instance.SetGameText("GT_RankingSeasonReward_NotYet");
        else znShopGachaLevelRewardPacket.Request(_package._key, [_level]);
    }
}
