/*
 * Supplies StepPanel with the steps of one side quest and starts the step that the player chooses.
 * HasCost splits the behaviour: with a cost, a step shows its grade and needs a ticket or an ad
 * run; without one, it closes once it has been won. StateOf turns the player's clear record into a
 * StepState, and SetStep and GetObstacle both judge by that state, so the button and the reason
 * for its being grey agree.
 */
namespace Wardens.Game;

/// <summary>The steps of a side quest. Where they cost something they are graded and can be won again, else each is won once.</summary>
public sealed class znSubQuestUI_InfoPanel : StepPanel<znDataInfoSubQuest>
{
    [Child] Node ObstacleInfo;
    [Child] Text TextObstacle;

    bool HasCost => data!.playType == znSubQuestPlayType.Cost;

    znSubQuestGroupInfoParam? Progress => Player.GetSubQuestInfo(data!.type);

    int Ads => Progress?.adCount ?? 0;

    protected override int StepCount => data?.stageCount ?? 0;

    protected override int StageKey => data?.stage ?? 0;

    protected override RewardLook Look => new(AmountFactor: Find<znDataInfoStage>(StageKey)?.GetSector(index)?.rewardCount ?? 1, IsRandom: false);

    protected override (znDataInfoSubQuest?, int) LastBattle => (Player.battleInfo.IsSubQuestStage ? Find<znDataInfoSubQuest>(Player.battleInfo.param) : null, 0);

    protected override int NextStep(znDataInfoSubQuest about) => NextStep(Player.GetSubQuestInfo(about.type)?.GetContentsInfo(about._key), about.stageCount);

    protected override void SetHead(znDataInfoSubQuest about)
    {
        UpdateTitleBar(znE_NEED_GOODS_CONTENTS.SubQuest);
        UpdateContentsHelp(znE_CONTENTS_HELP_TYPE.SubQuest, 1);
        SetTitleName(about._name);
    }

    protected override StepState StateOf(int step)
    {
        var grade = Player.GetSubQuestClearInfo(data!.type, data._key, step)?.grade ?? 0;
        // A grade above 0 means that the step was won. With a cost, grade 3 is passed on as it is
        // and IsClear stays false; without one, the same 3 becomes grade 0 with IsClear true.
        return new(znGameText.GetText("GT_ContentsStep", step), Player.IsSubQuestStepOpen(data.type, data._key, step), HasCost ? grade : 0, !HasCost && grade > 0);
    }

    protected override void SetStep(StepState state)
    {
        (TextTitle.Value, Desc.Value) = (znGameText.GetText(data!.subTitle), HasCost ? data.GetDesc() : data.GetSubDesc());
        SetOneTimeReward(state.IsClear);
        // Runs for an advertisement do not come back here: once they are used up, only tickets are shown.
        if (HasCost) Price.Show(data.group.costType, data.group.costValue, Ads, Ads > 0 ? data.group.dayCount : 0);
        else Price.Hide();
        Enter.Interactable = state.IsOpen && (HasCost ? Player.goodsInfo.GetGoods(data.group.costType) > 0 || Ads > 0 : !state.IsClear);
        EnterNotify.Active = Enter.Interactable;
        ObstacleInfo.Active = !Enter.Interactable;
        // GetObstacle takes for granted that entry is refused: for an open step with a cost it
        // names the used-up ad runs even if some are left. So it is asked only while the button is
        // off.
        if (ObstacleInfo.Active) TextObstacle.Value = GetObstacle(state);
    }

    /// <summary>Says why the button is grey.</summary>
    string GetObstacle(StepState state) => (state.IsOpen, HasCost) switch
    {
        (false, true) => znGameText.GetText("GT_Dungeon_Not_Enough_Prior_Rank", znE_GRADE.S),
        (false, false) => znGameText.GetText("GT_Prior_Step"),
        (true, true) => znGameText.GetText("GT_Remain_AD_Count_Zero"),
        (true, false) => znGameText.GetText("GT_Step_Won"),
    };

    protected override void Created()
    {
        base.Created();
        // The lambda reads index when it runs, so this one handler answers for whichever step is
        // chosen at that moment.
        Enter.Refused += () => Ui.MessageBox(GetObstacle(StateOf(index)));
    }

    [Button("BtnEnter")]
    void Play()
    {
        // The period is tested at the press, because it can end while the panel stands open.
        if (!znGameUtil.IsVailedSubQuestGroup(data!.group)) Ui.MessageBoxGameText("GT_Period_End_Desc", Ui.AllBackUI);
        else if (HasCost) Tickets.Use(data.group.costType, data.group.costValue, Ads, _ => Player.ReadySubQuestContents(data, index));
        else Player.ReadySubQuestContents(data, index);
    }
}
