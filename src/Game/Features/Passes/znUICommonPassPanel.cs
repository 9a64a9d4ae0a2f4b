namespace Wardens.Game;

/// <summary>The passes that follow one quest each, with a tab for each that runs.</summary>
public sealed class znUICommonPassPanel : znUIPanelHaveTitleBar
{
    [Child("UI_CommonPass_1")] znUICommonPassInfo passInfo;

    readonly List<znDataInfoCommonPassGroup> _passGroupList = [];

    public override void Show(bool isShow)
    {
        if (!isShow) return;
        _passGroupList.Clear();
        znDataInfoCommonPassGroup.GetValidPassGroup(_passGroupList);
        tapButtons!.EventBind(this, [.. _passGroupList.Select((_, tab) => $"{tab}")], [.. _passGroupList.Select(group => group.GetName())]);
        SetTap(Math.Max(tapButtons.select, 0));
        RunEachSecond(CheckEnd);
    }

    public override void SetData() => SetTap(tapButtons!.select);

    /// <summary>Shows a pass, or the last one that still runs; none when all have ended.</summary>
    public override void SetTap(int tab)
    {
        for (var i = 0; i < tapButtons!.tabs.Count; i++) tapButtons.tabs[i].Node.Active = i < _passGroupList.Count && _passGroupList[i].isValid;
        if (_passGroupList.ElementAtOrDefault(tab) is not { isValid: true }) tab = _passGroupList.FindLastIndex(group => group.isValid);
        passInfo.Node.Active = tab >= 0;
        UpdateTitleBar(znE_NEED_GOODS_CONTENTS.CommonPass);
        if (tab < 0) return;
        base.SetTap(tab);
        passInfo.SetData(_passGroupList[tab]);
        for (var i = 0; i < _passGroupList.Count; i++) tapButtons.tabs[i].ShowDotIf(znCommonPassRewardChecker.Check(_passGroupList[i]._key));
    }

    /// <summary>Takes a pass away as soon as it has ended.</summary>
    void CheckEnd()
    {
        if (tapButtons!.tabs.Where((tab, i) => tab.Node.Active && !_passGroupList[i].isValid).Any()) SetData();
    }
}

/// <summary>A pass: the ladder of its quest, and what each step pays.</summary>
public sealed class znUICommonPassInfo : Widget
{
    [Child] Text txtName;
    [Child] Text txtProgress;
    [Child] Node RemainTimeBg;
    [Child] Text txtRemainTime;
    [Child] PassBuyButton BtnBuy;
    [Child] Node LockSpecial;
    [Child] znUIButtonSpriteSwitch BtnReceiveAll;
    [Child] znUIListView<znUICommonPassRewardListItem> RewardListView;

    znDataInfoCommonPassGroup _passGroup = null!;
    int _shown;

    public void SetData(znDataInfoCommonPassGroup group)
    {
        if (Player.commonPassInfo.GetInfo(group) is not { } pass) return;
        _passGroup = group;
        var value = (int)(Player.GetCurrentCommonPassQuest(group)?.value ?? 0);
        txtName.Value = group.GetName();
        txtProgress.Value = znGameText.GetNumberLong(value);
        BtnBuy.SetData(group.shopKey, pass.isBuySpecial);
        LockSpecial.Active = !pass.isBuySpecial;
        BtnReceiveAll.Switch(znGameUtil.IsAvailableCommonPassReward(pass, value));
        RewardListView.Fill(group.rewardList, (item, step) => item.SetData(step, value, pass));
        // Another pass begins where its quest stands; after a reward the player stays where he is.
        if (_shown != group._key) RewardListView.MoveChild(Math.Max(group.rewardList.FindLastIndex(step => step.value <= value), 0));
        _shown = group._key;
        RemainTimeBg.Active = group.startTime != DateTime.MinValue || group.endTime != DateTime.MaxValue;
        RunEachSecond(RemainTimeBg.Active ? () => txtRemainTime.Value = znGameText.GetTimeTwoPartShortString(group.endTime) : null);
    }

    protected override void Deactivated() => _shown = 0;

    [Button("BtnReceiveAll")]
    void ReceiveAll()
    {
        if (!_passGroup.isValid) Ui.MessageBoxGameText("GT_Not_Valid_CommonPass_Date");
        else if (znCommonPassRewardChecker.Check(_passGroup._key)) znCommonPassGetRewardPacket.Request(_passGroup._key);
        else Ui.MessageBoxGameText("GT_No_Get_Reward");
    }
}

/// <summary>A step of a common pass: how far the quest has to be, and what it pays then.</summary>
public sealed class znUICommonPassRewardListItem : Widget
{
    [Child] Text txtNumber;
    [Child] Node LineOn;
    [Child] PassGift NormalBack;
    [Child] PassGift SpecialBack;

    public void SetData(znDataInfoCommonPassRewardInfo step, int value, znCommonPassInfoParam pass)
    {
        txtNumber.Value = znGameText.GetNumberLong(step.value);
        LineOn.Active = value >= step.value;
        NormalBack.SetData(step.normalReward, pass.IsAvailableNormalReward(step, value), pass.IsGetNormalReward(step.index), isLocked: false);
        SpecialBack.SetData(step.specialReward, pass.IsAvailableSpecialReward(step, value), pass.IsGetSpecialReward(step.index), !pass.isBuySpecial);
    }
}
