/*
 * Shows the stages of one warden's story, starts their battles, and runs the sweep and the mileage
 * gauge of the last stage. RowOf links a step to its table row, on which texts, price and gauge
 * depend. SetStep only sets how things look; Play, Sweep and TakeMilege each ask Obstacle first
 * and then test what they need themselves. Tickets matter for the last stage alone, and Refresh
 * draws everything again once the records have changed.
 */
namespace Wardens.Game;

/// <summary>A warden's story, stage by stage. The last one can be fought and swept again and again, until its gauge pays.</summary>
public sealed class znUIStoryStageInfoPanel : StepPanel<znDataInfoStoryGroup>
{
    const znE_GOODS_TYPE Ticket = znE_GOODS_TYPE.Stamina_Story;

    [Child] Button BtnSweep;
    [Child] Node SweepNotify, SweepLockObj, Milege, MilegeRewardGetNotify, LockHelpInfoGroup;
    [Child] Text LockHelpInfoText, MilegeRewardCount, MilegeRewardName, MilegeProgressBarValue;
    [Child] Image MilegeRewardTargetImg;
    [Child] Bar MilegeProgressBar;

    int Character => data!.characterKey;

    znDataInfoStoryStage? Row => RowOf(index);

    znStoryInfoParam? Record => Player.GetStory(Character, index);

    protected override int StepCount => data?.storyStageList.Count ?? 0;

    protected override int StageKey => Row?.stageKey ?? 0;

    /// <summary>
    /// For a story battle, param is the key of a stage, not of a group, so the group is found
    /// through the stage. The stage's index goes along as the step; where no stage is found, the
    /// result is null and 0.
    /// </summary>
    protected override (znDataInfoStoryGroup?, int) LastBattle => Player.battleInfo.IsStoryStage && Find<znDataInfoStoryStage>(Player.battleInfo.param) is { } stage
        ? (Find<znDataInfoStoryGroup>(stage.storyGroupKey), stage.index) : default;

    protected override int NextStep(znDataInfoStoryGroup about) => Player.GetStoryClearIndex(about.characterKey);

    protected override void SetHead(znDataInfoStoryGroup about)
    {
        UpdateTitleBar(znE_NEED_GOODS_CONTENTS.StoryContents);
        SetTitleName(about._name);
    }

    /// <summary>Called after a sweep or a reward.</summary>
    public void Refresh() => SetData();

    protected override StepState StateOf(int step)
    {
        var row = RowOf(step);
        // IsClear comes from the first clear reward here, while Sweep asks for Record.isClear.
        return new(row is { lastStage: true } ? znGameText.GetText("GT_BookLastStep") : znGameText.GetText("GT_BookStep", step),
            Player.IsStoryStepOpen(Character, step, row), IsClear: Player.IsStoryFirstClearRewardGet(Character, step));
    }

    protected override void SetStep(StepState state)
    {
        if (Row is not { } row) return;
        (TextTitle.Value, Desc.Value) = (row._name, znGameText.GetText(row.summary));
        SetOneTimeReward(state.IsClear);
        LockHelpInfoGroup.Active = !state.IsOpen;
        // A step that is shut although the warden is reinforced enough can only be waiting for the
        // step before it. Without a character record the comparison with null is false, so the
        // text names the grade that is needed.
        if (!state.IsOpen) LockHelpInfoText.Value = Player.GetCharacterInfo(Character)?.reinforce >= row.openGrade ? znGameText.GetText("GT_StoryStageWarning_NotClearBeforeStep")
            : znGameText.GetText("GT_StoryStageHelpInfo", Find<znDataInfoCharacter>(Character)?.GetName() ?? "", row.openGrade);
        var held = Player.goodsInfo.GetGoods(Ticket);
        // Only the last stage can be swept and has a gauge. Sweep and TakeMilege rely on their
        // controls being hidden elsewhere and do not test lastStage themselves.
        BtnSweep.Node.Active = Milege.Active = row.lastStage;
        if (row.lastStage) Price.Show(Ticket, otherData.storyContentsMaxCount);
        else Price.Hide();
        SweepLockObj.Active = !Player.VipValueBoolType(znE_VIP_BENEFIT_TYPE.ContentAutoClear);
        // The mark belongs to the last stage with a ticket in hand. Other stages can be entered
        // without it, as they cost nothing.
        EnterNotify.Active = state.IsOpen && row.lastStage && held > 0;
        // Builds on EnterNotify, which already stands for an open last stage and a ticket; only
        // the clear is added. Change the mark and the sweep button changes too.
        BtnSweep.LooksDisabled = !EnterNotify.Active || !state.IsClear;
        SweepNotify.Active = !BtnSweep.LooksDisabled && !SweepLockObj.Active;
        if (row.lastStage) SetMilege(row);
    }

    /// <summary>
    /// Only the jar's button has a tip here. The reward passes through AsPaid, so a Leader is
    /// described as the LeaderStone that is really paid.
    /// </summary>
    protected override string? GetTooltip(string name) => name == "BtnMilegeReward" && Jar(Row) is { } reward ? znGameUtil.GetRewardTip(AsPaid(reward)) : null;

    /// <summary>What the jar holds once it is full.</summary>
    static znDataInfoReward? Jar(znDataInfoStoryStage? row) => row is null ? null : znGameUtil.GetNextReward(row.lastStageMileageReward);

    /// <summary>A warden who tells stories is there already, so he comes out of the jar as a stone.</summary>
    static znRewardInfoParam AsPaid(znDataInfoReward reward) =>
        reward.type == znRewardType.Leader ? new(znRewardType.LeaderStone, reward.value, reward.count) : reward.GetInfoParam();

    void SetMilege(znDataInfoStoryStage row)
    {
        // Without a record the gauge stands at 0. A mileage of 0 in the table is raised to 1, so
        // that the division below has no zero divisor.
        var (count, full) = (Record?.count ?? 0, Math.Max(row.lastStageMileage, 1));
        if (Jar(row) is { } reward)
        {
            var (atlas, icon) = znGameUtil.GetRewardIconForContents(reward);
            znAddressables.LoadImage(atlas, icon, MilegeRewardTargetImg);
            MilegeRewardCount.Value = znGameText.GetCommaString(reward.count);
            MilegeRewardName.Value = znGameText.GetText("GT_StoryMilegeReward", znGameUtil.GetRewardUse(AsPaid(reward)));
        }
        MilegeProgressBar.Value = count / full;
        // The count is not capped: 120 of 100 reads "120/100", and the mark below stays lit.
        MilegeProgressBarValue.Value = $"{count}/{full}";
        MilegeRewardGetNotify.Active = count >= full;
    }

    /// <summary>
    /// Matches the stage's own index, not its place in the list. A step without a row gives null.
    /// </summary>
    znDataInfoStoryStage? RowOf(int step) => data?.storyStageList.Find(stage => stage.index == step);

    /// <summary>Key of the text that says why the player cannot enter; null when he can.</summary>
    string? Obstacle()
    {
        // The order decides which text the player sees: owning the warden, then his reinforcement,
        // then the step before. A record with level 0 counts as not owned.
        if (Player.GetCharacterInfo(Character) is not { level: > 0 } hero) return "GT_StoryStageWarning_NotGet";
        if (hero.reinforce < Row!.openGrade) return "GT_StoryStageWarning_NotEnoughReinforce";
        // Step 1 has none before it. Step 3 needs the first clear reward of step 2.
        return index > 1 && !Player.IsStoryFirstClearRewardGet(Character, index - 1) ? "GT_StoryStageWarning_NotClearBeforeStep" : null;
    }

    [Button("BtnEnter")]
    void Play()
    {
        // Obstacle reads Row and knows nothing of tickets, so the ticket is tested here, and only
        // for the last stage.
        if (Obstacle() is { } obstacle) Ui.MessageBoxGameText(obstacle);
        else if (Row!.lastStage && Player.goodsInfo.GetGoods(Ticket) <= 0) Ui.MessageBoxGameText("GT_Story_TicketNotEnough");
        else Player.ReadyStoryBattle(Row, index);
    }

    [Button("BtnSweep")]
    void Sweep()
    {
        // The stage must have been cleared in battle before tickets are looked at, so a player who
        // lacks both is told about the clear.
        if (Obstacle() is { } obstacle) Ui.MessageBoxGameText(obstacle);
        else if (Record is not { isClear: true }) Ui.MessageBoxGameText("GT_Story_FirstClearNeed");
        else if (Player.goodsInfo.GetGoods(Ticket) <= 0) Ui.MessageBoxGameText("GT_Story_TicketNotEnough");
        else Ui.CreatePopup("UIStoryInfoSweepPopup", Row!);
    }

    [Button("SweepLockObj")]
    void TellOfVip() => znGameMessageManager.Instance.SetGameText("GT_VipcontentsNotOpen");

    [Button("BtnMilegeReward")]
    void TakeMilege()
    {
        // Comparing with true also catches a missing record, which counts as too little mileage.
        if (Obstacle() is { } obstacle) Ui.MessageBoxGameText(obstacle);
        else if (Record?.isExchage(Row!.lastStageMileage) != true) Ui.MessageBoxGameText("GT_Story_MileageNotEnough");
        else znMilegeRewardGetPacket2.Request(Row!._key, Character, index);
    }
}

/// <summary>Fills the gauge of a story's last stage several steps at once.</summary>
public sealed class znUIStoryInfoSweepPopup : SweepPopup<znDataInfoStoryStage>
{
    /// <summary>
    /// The popup works on the table row of the last stage, which it gets as Subject from the story
    /// panel.
    /// </summary>
    protected override string TitleName => Subject._name;

    protected override znE_GOODS_TYPE Ticket => znE_GOODS_TYPE.Stamina_Story;

    protected override double Cost => 1;

    protected override string Help => znGameText.GetText("GT_StorySweepHelpText");

    // A sweep only fills the gauge, so there are no rewards to list.
    protected override bool SetRewards() => false;

    /// <summary>
    /// The row names its group, not its warden, so the character for the request is looked up
    /// through the row.
    /// </summary>
    protected override void Sweep() => znMilegeRewardGetPacket.Request(Subject._key, Subject.FindThisStoryCharacter(), Subject.index, sweepCnt);
}
