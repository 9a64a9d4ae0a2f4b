/*
 * Shows a dungeon step by step and starts a battle or a sweep for the chosen step. SetStep turns
 * the player's records into texts, price and button looks; Play and Sweep test the conditions
 * again when pressed, then go through Pay, which looks for rune space before it calls Tickets.Use.
 * A ContentsSweep carries the dungeon and the step to the popups, and znUIContentsInfoSweepPopup
 * works out from it what sweepCnt runs bring and sends the request.
 */
namespace Wardens.Game;

/// <summary>The steps of a dungeon, with what each grade takes and gives.</summary>
public sealed class znUIContentsInfoPanel : StepPanel<znDataInfoContents>
{
    [Child] Node SweepLockObj, SweepNotify;
    [Child] Button BtnSweep;
    [Child] Text RewardLabel;

    protected override int StepCount => data?.stageCount ?? 0;

    protected override int StageKey => data?.stage ?? 0;

    znDataInfoContentsGroup Group => data!.group;

    znContentsGroupInfoParam? Progress => Player.GetContentsInfo(data!.type);

    int Ads => Progress?.adCount ?? 0;

    /// <summary>
    /// One of the two is enough: with no ticket but 1 ad run left, the player can still go in.
    /// </summary>
    bool HasEntry => Player.goodsInfo.GetGoods(Group.costType) > 0 || Ads > 0;

    /// <summary>It went well enough to be swept.</summary>
    bool CanBeSwept => Clear is { } clear && (clear.grade >= (int)znE_GRADE.SR || znGameUtil.IsSwapRankIgnore(data!.type));

    /// <summary>
    /// Null until the chosen step has a clear record. It follows index, so it must be read anew
    /// after the step changes.
    /// </summary>
    znContentsClearInfoParam? Clear => Player.GetContentsClearInfo(data!.type, data._key, index);

    protected override (znDataInfoContents?, int) LastBattle => (Player.battleInfo.IsContentsStage ? Find<znDataInfoContents>(Player.battleInfo.param) : null, 0);

    protected override int NextStep(znDataInfoContents about) => NextStep(Player.GetContentsInfo(about.type)?.GetContentsInfo(about._key), about.stageCount);

    protected override void SetHead(znDataInfoContents about)
    {
        UpdateTitleBar(znGameUtil.GetConvert(about.type));
        UpdateContentsHelp(znE_CONTENTS_HELP_TYPE.Dungeon, 1);
    }

    protected override StepState StateOf(int step) => new(znGameText.GetText("GT_ContentsStep", step), Player.IsContentsStepOpen(data!.type, data._key, step),
        Player.GetContentsClearInfo(data.type, data._key, step)?.grade ?? 0);

    protected override void SetStep(StepState state)
    {
        (TextTitle.Value, Desc.Value) = (data!._name, znGameText.GetText(data.desc));
        // Some dungeons pay for each foe that falls.
        RewardLabel.Value = data.type switch
        {
            znE_CONTENTS_TYPE.Gold => znGameText.GetText("GT_CanGetReward_EachFoe"),
            znE_CONTENTS_TYPE.InfiniteKill => znGameText.GetText("GT_CanGetReward_EachShare", otherData.infiniteKillEventDiv),
            _ => znGameText.GetText("GT_CanGetReward"),
        };
        // A clear record of whatever grade counts the first reward as taken. Key 0 stands for a
        // step without such a reward.
        SetFirstReward(data.GetContents(index)?.firstClearRewardKey ?? 0, Clear is not null);
        // The last argument adds the player's extra runs to those of the group: 2 and 1 give 3.
        // Without a progress record the extra is 0.
        Price.Show(Group.costType, Group.costValue, Ads, Group.adCount + (Progress?.adAddCount ?? 0));
        SweepLockObj.Active = !Player.VipValueBoolType(znE_VIP_BENEFIT_TYPE.ContentAutoClear);
        EnterNotify.Active = state.IsOpen && HasEntry;
        SweepNotify.Active = EnterNotify.Active && state.Grade >= (int)znE_GRADE.SR && !SweepLockObj.Active;
        // The button only looks disabled. Sweep makes the tests again and tells the player which
        // one failed.
        BtnSweep.LooksDisabled = !EnterNotify.Active || !CanBeSwept;
    }

    [Button("BtnEnter")]
    void Play()
    {
        // Entry is tested before the step, so a player who lacks both a ticket and the prior rank
        // is told about the entry first.
        if (!HasEntry) Ui.MessageBoxGameText("GT_Remain_AD_Count_Zero");
        else if (!StateOf(index).IsOpen) Refuse("GT_Dungeon_Not_Enough_Prior_Rank", znE_GRADE.S);
        else Pay(_ => Player.ReadyContents(data!, index));
    }

    [Button("BtnSweep")]
    void Sweep()
    {
        // The first test that fails picks the message: entry, then open step, then grade. Where
        // rank is ignored, CanBeSwept can fail only for want of a clear record, which is why that
        // case has a text of its own.
        if (!HasEntry) Ui.MessageBoxGameText("GT_Remain_AD_Count_Zero");
        else if (!StateOf(index).IsOpen) Refuse("GT_Dungeon_Not_Enough_Prior_Rank", znE_GRADE.S);
        else if (!CanBeSwept) Refuse(znGameUtil.IsSwapRankIgnore(data!.type) ? "GT_Trial_Sweep_Disable" : "GT_Sweep_Not_Enough_Grade", znE_GRADE.SR);
        else Pay(isAd =>
        {
            // An ad run covers a single sweep, so it is requested at once with a count of 1. With
            // tickets, the popup opens first and its sweepCnt decides the number.
            if (isAd) znContentsSweepPacket.Request(data!, index, 1);
            else Ui.CreatePopup("UIL_ContentsSweepPopup", new ContentsSweep(data!, index));
        }, watch => Ui.OfferMessageBox(znGameText.GetText("GT_Contents_AD_SweepTitle", data!._name), znGameText.GetText("GT_Contents_AD_SweepDesc"), watch, () => { }));
    }

    [Button("SweepLockObj")]
    void TellOfVip() => znGameMessageManager.Instance.SetGameText("GT_VipcontentsNotOpen");

    [Button("BtnRankDetail")]
    void RankDetail() => Ui.CreatePopup("UIContentsRankInfoPopup", new ContentsSweep(data!, index));

    [Button("BtnNext", Optional = true)]
    void Next() => Turn(1);

    [Button("BtnPrev", Optional = true)]
    void Prev() => Turn(-1);

    void Turn(int by)
    {
        var all = Group.contentsList;
        // Adding Count before the remainder keeps the position from going below 0. In a list of 4,
        // going back from 0 gives (0 - 1 + 4) % 4 = 3, and going on from 3 gives 8 % 4 = 0.
        Choose(all[(all.IndexOf(data!) + by + all.Count) % all.Count]);
        SetData();
    }

    /// <summary>
    /// Battle and sweep both pass through here. The flag handed to run says whether an ad paid;
    /// ask, where given, gets the callback that starts the ad, so that the caller can word the
    /// offer itself.
    /// </summary>
    void Pay(Action<bool> run, Action<Action>? ask = null)
    {
        // Room for runes is tested before payment: with as many runes as the inventory holds, the
        // player is asked to go to the rune lab and Tickets.Use is not reached.
        if (data!.type == znE_CONTENTS_TYPE.Rune && Player.runeInfoList.Count >= Player.GetRuneInventoryMax())
            Ui.AskGameText("GT_Ruen_Inventory_Max", () => Ui.CreatePanel("UIL_WardenRuneLab"));
        else Tickets.Use(Group.costType, Group.costValue, Ads, run, ask);
    }

    static void Refuse(string text, znE_GRADE grade) => Ui.MessageBox(znGameText.GetText(text, grade));
}

/// <summary>A step of a dungeon.</summary>
public sealed record ContentsSweep(znDataInfoContents Row, int Index);

/// <summary>Sweeps a dungeon's step several times at once.</summary>
public sealed class znUIContentsInfoSweepPopup : SweepPopup<ContentsSweep>
{
    znDataInfoContents Row => Subject.Row;

    /// <summary>Foes that fell in the last run, by which a sweep pays.</summary>
    int Count => Player.GetContentsClearInfo(Row.type, Row._key, Subject.Index)?.count ?? 0;

    protected override string TitleName => $"{Row._name} {znGameText.GetText("GT_ContentsStep", Subject.Index)}";

    protected override znE_GOODS_TYPE Ticket => Row.group.costType;

    protected override double Cost => Row.group.costValue;

    protected override string Help => Find<znDataInfoStage>(Row.stage) is { } stage ? znGameUtil.GetDungeonSweepRandomRewradDesc(stage.type) : "";

    /// <summary>How many times a single run pays the reward of its step.</summary>
    int Times => Row.type switch
    {
        znE_CONTENTS_TYPE.Gold => Count,
        znE_CONTENTS_TYPE.InfiniteKill when otherData.infiniteKillEventDiv is >= 1 and var step && Count >= step => Math.Min(Count, otherData.infiniteKillEventMaxCount) / step,
        _ => 1,
    };

    protected override bool SetRewards()
    {
        // Times covers one run, and sweepCnt multiplies it. For InfiniteKill with a share of 10, a
        // maximum of 100 and 57 foes, 57 / 10 rounds down to 5, so 3 sweeps show 15 times the
        // amount. Fewer foes than one share count as 1. Rewards that every run brings take the
        // plain sweepCnt, here 3.
        if (Find<znDataInfoStage>(Row.stage) is { } stage) Rewards.SetData(stage, Subject.Index, new(Times * sweepCnt, sweepCnt));
        return true;
    }

    protected override void Sweep() => znContentsSweepPacket.Request(Row, Subject.Index, sweepCnt);
}
