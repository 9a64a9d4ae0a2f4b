namespace Wardens.Game;

/// <summary>The steps of a side quest. Where they cost something they are graded and can be won again, else each is won once.</summary>
public sealed class znSubQuestUI_InfoPanel : StepPanel
{
    [Child("BtnEnter/AD")] Node AD;

    znDataInfoSubQuest? data;
    bool HasCost => data!.playType == znSubQuestPlayType.Cost;

    znSubQuestGroupInfoParam? Progress => Player.GetSubQuestInfo(data!.type);

    int Ads => Progress?.adCount ?? 0;

    protected override int StepCount => data?.stageCount ?? 0;

    protected override int StageKey => data?.stage ?? 0;

    protected override RewardLook Look => new(Times: Find<znDataInfoStage>(StageKey)?.GetSector(index)?.rewardCount ?? 1, IsRandom: false);

    public override void SetSubject(object subject)
    {
        if (subject is znDataInfoSubQuest quest) Choose(quest);
    }

    public override void SetData()
    {
        if (data is null && Player.battleInfo.IsSubQuestStage && Find<znDataInfoSubQuest>(Player.battleInfo.param) is { } fought) Choose(fought);
        if (data is null)
        {
            Leave();
            return;
        }
        UpdateTitleBar(znE_NEED_GOODS_CONTENTS.SubQuest);
        UpdateContentsHelp(znE_CONTENTS_HELP_TYPE.SubQuest, 1);
        SetTitleName(data._name);
        SeletStep(index);
    }

    protected override StepState StateOf(int step)
    {
        var grade = Player.GetSubQuestClearInfo(data!.type, data._key, step)?.grade ?? 0;
        return new(znGameText.GetText("GT_ContentsStep", step), Player.IsSubQuestStepOpen(data.type, data._key, step), HasCost ? grade : 0, !HasCost && grade > 0);
    }

    protected override void SetStep(StepState state)
    {
        (TextTitle.Value, Desc.Value) = (znGameText.GetText(data!.subTitle), HasCost ? data.GetDesc() : data.GetSubDesc());
        SetFirstReward(0, false);
        txtCount.Node.Active = HasCost;
        AD.Active = HasCost && Tickets.Show(txtCount, data.group.costType, data.group.costValue, Ads, 0);
        Enter.Interactable = state.IsOpen && (HasCost ? Player.goodsInfo.GetGoods(data.group.costType) > 0 || Ads > 0 : !state.IsClear);
        EnterNotify.Active = Enter.Interactable;
    }

    void Choose(znDataInfoSubQuest quest)
    {
        data = quest;
        index = NextStep(Progress?.GetContentsInfo(quest._key), quest.stageCount);
    }

    [Button("BtnEnter")]
    void Play()
    {
        if (!znGameUtil.IsVailedSubQuestGroup(data!.group)) Ui.MessageBoxGameText("GT_Period_End_Desc", Ui.AllBackUI);
        else if (HasCost) Tickets.Use(data.group.costType, data.group.costValue, Ads, _ => Player.ReadySubQuestContents(data, index));
        else Player.ReadySubQuestContents(data, index);
    }
}
