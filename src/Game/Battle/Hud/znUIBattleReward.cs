namespace Wardens.Game;

/// <summary>A victory: who did how much, then what it has brought, and the way on.</summary>
public sealed class znUIBattleReward : znUIPopup
{
    const float RewardTime = 0.05f;

    /// <summary>Seconds until the next fight of a series begins.</summary>
    const int Rest = 5;

    [Child] Node Step1, Step2, IconRankBack, Ways;
    [Child] Image IconRank;
    [Child] Button BtnExit, BtnNext;
    [Child] Toggle AutoBattleStart;
    [Child] Text TextAutoBattle, EmptyRewardText;
    [Child] znUIRewardListView RewardListView;
    [Child] BattleParty Party;
    [Child] znUIBattleStageInfo StageInfo;

    List<znRewardInfoParam> rewardList = [];
    Job c_AutoBattleStart;

    static znDataInfoStage? Stage => Player.battleInfo.GetStage();

    public override bool OnBack() => true;

    public override void ShowSub(bool isShow) => znUIBattle.SetResult(isShow);

    public void SetData(List<znRewardInfoParam> rewardList, int grade)
    {
        this.rewardList = rewardList;
        znSoundManager.Instance.StopBGM();
        znSoundManager.Instance.Play("BattleReward");
        znSoundManager.Instance.Play("RewardUI");
        AutoBattleStart.Node.Active = BtnExit.Node.Active = BtnNext.Node.Active = BtnNext.Interactable = false;
        SetNextButton();
        Party.SetData();
        if (Stage is { IsRankingStage: true } && Find<znDataInfoRanking>(Player.battleInfo.param) is { } contest) StageInfo.SetTitle(Standing(contest.type));
        // The victory has led up a step already; which one was fought stands beside the clock.
        if (Stage is { IsBastionMasterStage: true } keep && Ui.CurPanel<znUIBattle>() is { } screen) StageInfo.SetTitle($"{keep._name} · {screen.Title}");
        IconRankBack.Active = Stage is { IsContentsStage: true } && grade > 0;
        if (IconRankBack.Active) znAddressables.LoadImage(znGameUtil.CommonAtlas, znGameUtil.GetGradeIcon(grade), IconRank);
        AutoBattleStart.On = Player.isAutoBattleStart;
        (Step1.Active, Step2.Active) = (true, false);
        // In a series of fights it goes on without a tap.
        if (Player.isAutoBattleStart) OnNext();
    }

    /// <summary>The damage of this fight in a contest, the best of the season and the place that it brings.</summary>
    static string Standing(znRankingType type)
    {
        var own = znRankingManager.Instance.GetCurrentRecord(type);
        var damage = znGameText.GetDamageString((long)(znBattleScene.battle?.GetTotalRecord().attackTotal ?? 0));
        return $"{znGameText.GetText("GT_Score")} {damage} · {znGameText.GetText("GT_BestScore")} {znRankingContentsUserData.GetScore(own)}"
            + $" · {znGameText.GetText("GT_RankNo")} {znRankingContentsUserData.GetRankNo(own)}";
    }

    /// <summary>All rewards are there: now the player can go.</summary>
    void ShowCompete()
    {
        BtnExit.Node.Active = true;
        var isOpen = Player.AvailableAutoBattleStart(out var message);
        AutoBattleStart.Node.Active = isOpen;
        if (Player.isAutoBattleStart && !isOpen) Ui.MessageBox($"{znGameText.GetText("GT_AutoBattleStartStop")}\n{znGameText.GetText(message)}");
        SetAutoBattleStart(isOpen && Player.isAutoBattleStart);
    }

    /// <summary>Goes on to the next fight by itself, or no longer.</summary>
    public void SetAutoBattleStart(bool isOn)
    {
        Player.isAutoBattleStart = AutoBattleStart.On = isOn;
        SetNextButton();
        if (!isOn) StopAutoBattleCoroutine();
        else if (!c_AutoBattleStart.Running) c_AutoBattleStart = Run(C_AutoBattleStart());
    }

    void StopAutoBattleCoroutine()
    {
        c_AutoBattleStart.Stop();
        TextAutoBattle.Key = "GT_AutoBattleStart";
    }

    IEnumerator<Wait> C_AutoBattleStart()
    {
        for (var left = Rest; left > 0 || IsReading();)
        {
            if (!IsReading()) TextAutoBattle.Value = znGameText.GetText("GT_AutoBattleStartTime", --left);
            yield return Wait.RealSeconds(1);
        }
        ExitUI(znBattleGuideType.NextBattleStart);

        // Waits as long as the player reads the damage or a question.
        static bool IsReading() => Ui.CurPopup<znUIBattleDamageInfoPopup>() || Ui.IsMessageBox();
    }

    /// <summary>Only the road and the bastion lead on; after the last lamp there is nowhere to go.</summary>
    void SetNextButton()
    {
        BtnNext.Node.Active = Stage is { IsMissionStage: true } or { IsBastionMasterStage: true };
        BtnNext.Interactable = Stage is { IsBastionMasterStage: true } || Player.GetStageClearStep() < Stage?.sectorCount;
    }

    /// <summary>A tap goes on wherever it lands, also above and below the middle of a high window.</summary>
    [Button("Step1"), Button("Dusk")]
    void OnNext()
    {
        if (!Step1.Active) return;
        EmptyRewardText.Node.Active = rewardList.Count == 0;
        if (rewardList.Count == 0 && Stage is not { IsBastionMasterStage: true })
        {
            ExitUI(znBattleGuideType.None);
            return;
        }
        (Step1.Active, Step2.Active) = (false, true);
        FadeInButtons(Ways);
        RewardListView.SetData(rewardList, ShowCompete, RewardTime);
    }

    [Button("BtnExit")]
    void Exit()
    {
        SetAutoBattleStart(false);
        ExitUI(znBattleGuideType.None);
    }

    [Button("BtnNext")] void Next() => ExitUI(Player.isAutoBattleStart ? znBattleGuideType.NextBattleStart : znBattleGuideType.Next);

    [Button("Step1/BtnDamageInfo"), Button("Step2/BtnDamageInfo")] void DamageInfo() => Ui.CreatePopup("UIBattleDamageInfoPopup");

    [Button("AutoBattleStart")] void SwitchAutoBattleStart() => SetAutoBattleStart(AutoBattleStart.On);

    void ExitUI(znBattleGuideType type)
    {
        StopAutoBattleCoroutine();
        znUIBattle.Leave(type);
    }
}
