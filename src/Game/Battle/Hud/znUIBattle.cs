namespace Wardens.Game;

/// <summary>The screen of a battle: captain and wardens, the clock, the skills, and the switches for automatic battle and speed.</summary>
public sealed class znUIBattle : znUIPanel
{
    /// <summary>What each kind of stage counts at the top, and whether a grade stands beside it. All others show nothing.</summary>
    static readonly Dictionary<znE_STAGE_TYPE, (string Layout, bool IsGraded)> ContentsUI = new()
    {
        [znE_STAGE_TYPE.MainStage] = ("BattleContents_Gauge", false),
        [znE_STAGE_TYPE.Contents_Gold] = ("BattleContents_Count", true),
        [znE_STAGE_TYPE.Contents_Exp] = ("BattleContents_Gauge_Stack", true),
        [znE_STAGE_TYPE.Contents_Item] = ("BattleContents_Count", true),
        [znE_STAGE_TYPE.Contents_Warden] = ("BattleContents_Warden", true),
        [znE_STAGE_TYPE.Contents_Skill] = ("BattleContents_Gauge", true),
        [znE_STAGE_TYPE.Contents_Rune] = ("BattleContents_Gauge_Stack", true),
        [znE_STAGE_TYPE.Contents_LavaGolem] = ("BattleContents_Gauge_Stack", true),
        [znE_STAGE_TYPE.SubQuest_Kill_Boss] = ("BattleContents_Gauge", false),
        [znE_STAGE_TYPE.SubQuest_Kill_All] = ("BattleContents_Count", false),
        [znE_STAGE_TYPE.SubQuest_Time] = ("", false),
        [znE_STAGE_TYPE.SubQuest_Kill_Object] = ("BattleContents_Count", false),
        [znE_STAGE_TYPE.SubQuest_Kill_Count] = ("BattleContents_Count", false),
        [znE_STAGE_TYPE.Ranking_Damage] = ("BattleContents_Score", false),
        [znE_STAGE_TYPE.Trial_Kill_Boss] = ("BattleContents_Gauge", false),
        [znE_STAGE_TYPE.Contents_InfiniteKill] = ("BattleContents_InfiniteCount", false),
        [znE_STAGE_TYPE.Ranking_BastionMaster] = ("BattleContents_Gauge", false),
        [znE_STAGE_TYPE.Contents_Story] = ("BattleContents_Gauge", false),
    };

    const float WayOut = 1.5f;

    /// <summary>What stands beside the clock.</summary>
    public string Title => _stageInfo.Title;

    [Child("PCInfo")] znUIBattlePCInfo _pcInfo;
    [Child("LeaderInfos")] znUIBattleLeaderInfos _leaderInfos;
    [Child("StageInfo")] znUIBattleStageInfo _stageInfo;
    [Child("BattlePlayTime")] znUIBattlePlayTime _playTime;
    [Child("CountDownInfo")] znUIBattleCountdown _countDown;
    [Child("Buttons")] Node _goSkillBtnParent;
    [Child("BtnAuto")] Toggle _auto;
    [Child("BtnSpeedX2")] Toggle _tgSpeedX2;
    [Child("AutoBattleStart")] Node _btnAutoBattleStart;
    [Child("BtnTutoSkip")] Node _btnTutoSkip;
    [Child("Top")] Node _trTop;
    [Child("GamePad")] znGamePad _gamePad;

    IReadOnlyList<znUIBattleSkillButton> _skillButtons = [];

    public znUIBattlePlayTime playTime => _playTime;

    public znUIBattleLeaderInfos leaderInfos => _leaderInfos;

    public znUIBattleCountdown countdown => _countDown;

    /// <summary>What the kind of stage counts; not every kind does.</summary>
    public znUIBattleContentsBase? contentsUI { get; private set; }

    public bool isStop => playTime.stop;

    /// <summary>Bars, buttons and numbers are shown, because no dialog is open and no boss enters.</summary>
    public bool isShown { get; private set; } = true;

    public override string? Music => null;

    /// <summary>A battle is on and not decided: it can be paused.</summary>
    public static bool CanPause => Player.battleInfo.reason == znBattleEndReason.None && znBattleScene.battle is { state: znBattleState.Play or znBattleState.Dialog };

    /// <summary>Hides the screen and blurs the field while the result is shown.</summary>
    public static void SetResult(bool isShown)
    {
        if (Ui.CurPanel<znUIBattle>() is { } screen) screen.SetVisible(!isShown);
        Ui.blurCam.Enable(isShown);
    }

    /// <summary>Leads out of the battle once the screen is dark.</summary>
    public static void Leave(znBattleGuideType type) => Ui.FadeRun(WayOut, () =>
    {
        Ui.AllClosePopup();
        znBattleExitPacket.Request(type);
    }, null, znUINode.UIFade);

    /// <summary>Shows or hides all that is not part of the world, bars and numbers too. The nodes stay active, because the clock has to go on.</summary>
    public void SetVisible(bool isVisible)
    {
        isShown = isVisible;
        foreach (var node in (ReadOnlySpan<Node>)[Node, Ui.GetNode(znUINode.GameInstance), Ui.GetNode(znUINode.GameInstance2), Ui.GetNode(znUINode.GameInstance3)])
        {
            var veil = node.GetOrAdd<Veil>();
            (veil.Opacity, veil.Interactable) = (isVisible ? 1 : 0, isVisible);
        }
    }

    /// <summary>The back key does not leave a battle by itself.</summary>
    public override bool OnBack() => true;

    public void StopTime(bool stop) => playTime.Stop(stop);

    /// <summary>The last blow has fallen: the clock stands still.</summary>
    public void SetClear(bool isClear) => playTime.SetClear(isClear);

    /// <summary>The server has counted a second.</summary>
    public void SetTime(bool isEnd) => playTime.SetTime(isEnd);

    /// <summary>Shows how far the player is in what the stage asks of him.</summary>
    public void AddBattleUI(znE_STAGE_TYPE type)
    {
        contentsUI = null;
        if (!ContentsUI.TryGetValue(type, out var shown)) znErrorLog.Print(true, znErrorLog.ERROR_STAGE_TYPE, type);
        else if (!znBattleSceneBase.isUnseen && shown.Layout.Length > 0)
        {
            contentsUI = CreateUI<znUIBattleContentsBase>(_trTop, shown.Layout);
            if (!shown.IsGraded && contentsUI) contentsUI.HideGrade();
        }
    }

    /// <summary>Binds the captain's skills to their buttons, and each warden to a place.</summary>
    public void AddSkill()
    {
        if (znBattleScene.battle is not { pc: { } captain } battle) return;
        for (var i = 0; i < _skillButtons.Count; i++) _skillButtons[i].SetData(captain.character.comSkill.GetActiveSkillByUISlotIdx(i));
        var place = 0;
        foreach (var position in Player.GetBattleDeckInfo()?.deckList.OrderBy(position => position.index) ?? Enumerable.Empty<znDeckPosParam>())
            if (battle.GetLeader(position.key) is { } leader) _leaderInfos.AddInfo(leader.character, place++);
        _leaderInfos.HideEmpty();
    }

    /// <summary>Lets the skills be cast by themselves, from now on and in later battles.</summary>
    public void AutoBattle(bool enable)
    {
        Player.ConfigData(znConfigType.AutoBattle, true, enable);
        _auto.On = Player.isAutoBattle;
    }

    /// <summary>Sets the pace of this and later battles.</summary>
    public void SetBattleSpeedX2(bool enable)
    {
        Player.ConfigData(znConfigType.SpeedX2, true, enable);
        _tgSpeedX2.On = Player.isSpeedX2;
        znGlobalObject.SetGameSpeed(Player.isSpeedX2, 0);
    }

    public void SetActiveMainSkillButtons(bool isShown) => _goSkillBtnParent.Active = isShown;

    protected override void Created()
    {
        _skillButtons = _goSkillBtnParent.GetAll<znUIBattleSkillButton>();
        // An unseen battle needs only the clock.
        if (!znBattleSceneBase.isUnseen) return;
        foreach (var part in Node.Children) part.Active = part == _playTime.Node.Parent;
    }

    protected override void Started() => Run(C_Start());

    [Button("BtnExit")]
    void Pause()
    {
        if (!znTutorialManager.Instance.isRun && CanPause) Ui.CreatePopup("UIBattlePausePopup");
    }

    [Button("BtnAuto")] void SwitchAuto() => AutoBattle(!Player.isAutoBattle);

    [Button("BtnSpeedX2")] void SwitchSpeed() => SetBattleSpeedX2(!Player.isSpeedX2);

    /// <summary>Asks whether the watch shall still go on to the next fight by itself. The result may stand there before the answer does.</summary>
    [Button("AutoBattleStart")]
    void StopSeries()
    {
        if (znBattleScene.battle is not { isBattleActive: true } battle) return;
        battle.BattleStop(true);
        Ui.MessageBoxGameText("GT_Stop_AutoBattleStart_Popup", () =>
        {
            Player.isAutoBattleStart = false;
            Ui.OpenPopup<znUIBattleReward>()?.SetAutoBattleStart(false);
            _btnAutoBattleStart.Active = false;
            znGameMessageManager.Instance.SetGameText("GT_Stop_AutoBattleStart_Toast");
            battle.BattleStop(false);
        }, () => battle.BattleStop(false));
    }

    /// <summary>Ends the first night early, for players who know the game.</summary>
    [Button("BtnTutoSkip")]
    void SkipTutorial()
    {
        if (znTutorialManager.Instance.current is not znTutorial_Battle night) return;
        znCoroutineRunner.SetCoroutine(() => !night || CanPause, () =>
        {
            if (night) night.EndTuto();
        });
    }

    IEnumerator<Wait> C_Start()
    {
        while (znBattleScene.battle is not { pc: not null }) yield return Wait.NextFrame;
        var captain = znBattleScene.battle.pc.character;
        _gamePad.SetTarget(captain.comActor);
        _pcInfo.SetInfo(captain);
        AddSkill();
        // The faces of the line are asked for only now, and may not have been drawn yet.
        App.Current.Renderer.Hold();
        if (Player.battleInfo.GetStage() is not { } stage) yield break;
        playTime.SetData(stage);
        // Only lamps and the bastion can go on to the next fight automatically.
        if (!stage.IsMissionStage && !stage.IsBastionMasterStage) Player.isAutoBattleStart = false;
        else if (stage.IsBastionMasterStage && Player.GetRankingContentsInfo(znDataInfoRankingGroup.GetBastionMasterRankingDataKey()) is { info: var ranking })
            _stageInfo.SetTitle(znGameText.GetText("GT_BastionMasterRankingScore", ranking.bastionMasterStep));
        _btnAutoBattleStart.Active = Player.isAutoBattleStart;
        var isFirst = stage._key == otherData.battleStageKey && Player.battleInfo.sector == 1;
        _btnTutoSkip.Active = isFirst;
        if (isFirst)
        {
            AutoBattle(false);
            SetBattleSpeedX2(true);
            znTutorialManager.Instance.RunTutorial("Tutorial_Battle");
            yield break;
        }
        AutoBattle(Player.isAutoBattleStart || Player.isAutoBattle);
        AddBattleUI(stage.type);
        SetBattleSpeedX2(Player.isSpeedX2);
    }
}
