namespace Wardens.Game;

public sealed partial class znBattleScene
{
    /// <summary>Seconds in which the last blow is looked at before the result comes.</summary>
    const float LastLook = 1;

    const float WayHome = 3;

    /// <summary>Real seconds and speed of the slow motion in which a boss falls.</summary>
    const float SlowTime = 2, SlowSpeed = 0.1f;

    bool _isEnding;

    /// <summary>Stops all fighters and lets the server judge, once. When a last blow has decided the battle, later deaths change nothing.</summary>
    public void BattleEnd(znBattleEndReason reason)
    {
        if (_isEnding || Player.battleInfo.reason is not znBattleEndReason.None and var decided && decided != reason) return;
        _isEnding = true;
        SetState(znBattleState.End);
        if (uiBattle) uiBattle.StopTime(true);
        znCharacterManager.Instance.AllStop(true);
        if (!CheckBattleEndDialogPlay(reason, Judge)) Judge();

        void Judge() => znBattleEndPacket.Request(reason, uiBattle ? uiBattle.playTime.accTime : 0);
    }

    /// <summary>Called when the server has counted a death. It may have been the last that the stage asked for.</summary>
    /// <param name="count">How many have fallen of those that count.</param>
    public void ResponseKillMob(znCharacter fallen, int count, bool isDecided)
    {
        ShowCount(count);
        if (isDecided) Decide(fallen);
        // A battle that only the clock would end is over early when all foes have fallen.
        else if (Player.battleInfo.GetStage() is { type: znE_STAGE_TYPE.Contents_InfiniteKill or znE_STAGE_TYPE.SubQuest_Time or znE_STAGE_TYPE.Contents_Skill }
            && Player.stageMobInfo.mobList.TrueForAll(static mob => mob.data is { characterType: znCharacterType.Contents_Tree }))
            znCoroutineRunner.SetCoroutine(1, () => BattleEnd(znBattleEndReason.TimeOver));
    }

    /// <summary>The server has judged: the result is shown, once.</summary>
    public void ResponseStageClear(List<znRewardInfoParam> rewardList, int grade)
    {
        if (isBattleComplete) return;
        isBattleComplete = true;
        Run(C_StageClear(rewardList, grade));
    }

    protected override void CBDeadCharacter(znCharacter character)
    {
        if (show) show.Fallen(character);
        if (pc && character == pc.character)
        {
            BattleEnd(znBattleEndReason.AllDead);
            return;
        }
        // Deaths after the decision, as by an arrow that was still in the air, no longer count.
        if (Player.battleInfo.reason != znBattleEndReason.None) return;
        var data = character.info.data;
        if (data.characterType != znCharacterType.Contents_Tree
            && (data.teamType == znTeamType.Ally || data.IsSummon() && character.IsState(znCharacterState.SelfDead))) return;
        znBattleKillMobPacket.Request(character.info.uid);
    }

    /// <summary>Shows how far the player has come in what the stage asks of him.</summary>
    void ShowCount(int count)
    {
        if (Player.battleInfo.GetStage() is not { IsMissionStage: false } stage) return;
        if (stage.type is znE_STAGE_TYPE.Contents_Gold or znE_STAGE_TYPE.SubQuest_Kill_Count or znE_STAGE_TYPE.Contents_InfiniteKill) Player.stageMobInfo.current = count;
        if (!uiBattle || uiBattle.contentsUI is not { } progress || !progress) return;
        progress.SetData();
        if (stage.IsContentsStage) progress.SetGrade();
    }

    /// <summary>Stops the clock and ends the battle. The fall of a boss is shown first.</summary>
    void Decide(znCharacter fallen)
    {
        if (uiBattle) uiBattle.SetClear(true);
        if (fallen.info.data.characterType is not (znCharacterType.Boss or znCharacterType.Contents_Arsenal or znCharacterType.Contents_RuneBoss))
        {
            znStageManager.Instance.StageClear();
            return;
        }
        if (show) show.BossFalls(fallen);
        znCoroutineRunner.SetTimeSlow(SlowTime, SlowSpeed, () =>
        {
            processor?.OnBattleEnd();
            znCharacterManager.Instance.AllStop(true);
            znCoroutineRunner.SetCoroutine(1, znStageManager.Instance.StageClear, real_time: true);
        });
    }

    /// <summary>Called when the goal of the stage has been reached.</summary>
    void StageClear() => BattleEnd(Player.battleInfo.reason);

    IEnumerator<Wait> C_StageClear(List<znRewardInfoParam> rewardList, int grade)
    {
        if (znGlobalObject.pauseTicks > 0) base.BattleStop(false);
        if (znSkillTimelinePlayer.Instance.isPlaying) znSkillTimelinePlayer.Instance.Clear();
        var battle = Player.battleInfo;
        if (battle.GetStageKey() == otherData.battleStageKey && battle.sector == 1)
        {
            Ui.FadeRun(WayHome, znSceneLoader.LoadLobbyScene, null, znUINode.UIFade);
            yield break;
        }
        znCharacterManager.Instance.AllStop(true);
        if (show && battle.reason == znBattleEndReason.Clear) show.LampLit();
        else if (show) show.BattleLost();
        yield return Wait.Seconds(LastLook);
        if (battle.reason == znBattleEndReason.Clear) (Ui.CreatePopup("UIBattleRewardUI") as znUIBattleReward)?.SetData(rewardList, grade);
        else Ui.CreatePopup("UIBattleDefeat");
    }
}
