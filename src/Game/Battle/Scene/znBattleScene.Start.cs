namespace Wardens.Game;

public sealed partial class znBattleScene
{
    protected override void Started() => Run(C_Start());

    /// <summary>Comes up, lets people speak who have something to say, and lets the battle begin.</summary>
    IEnumerator<Wait> C_Start()
    {
        uiBattle = znUIManager.Instance.CreateSceneUI("UIBattle") as znUIBattle;
        Init(true);
        if (!isUnseen) dropItem.Init(new Node("BattleDropItems"), "BattleDropItem");
        znSkillTimelinePlayer.Instance.Init();
        znSoundManager.Instance.PlayBGM("BattleBGM");
        znFBManager.Instance.community.SyncIngameMessage();
        damageRecordManager = Node.GetOrAdd<znBattleDamageRecordManager>();
        var battle = Player.battleInfo;
        if (!MoveStage(battle.GetStageKey(), battle.sector))
        {
            znUIManager.Instance.MessageBox($"{znGameText.GetText("GT_Server_Result_Error")} {battle.GetStageKey()}", znSceneLoader.LoadLobbyScene);
            yield break;
        }
        yield return Wait.Until(() => znStageManager.Instance.comStage is not { isNavMeshInit: false });
        PostLoadStage();
        SetState(znBattleState.LoadComplete);
        SetState(znBattleState.Play);
    }

    /// <summary>Builds the ground and lets everybody take his place; false when somebody is missing.</summary>
    bool MoveStage(int stage, int sector)
    {
        if (!znStageManager.Instance.LoadStage(stage, sector, StageClear, SpawnCharacterByStage))
        {
            Log.Error($"Stage Load [stage [{stage}] sector [{sector}] 실패");
            return false;
        }
        if (!Player.stageMobInfo.IsLoadComplete())
        {
            Log.Error($"일부 몹이 스폰 안됨! [stage [{stage}] sector [{sector}] 실패");
            return false;
        }
        ResetWardens();
        ChangeCameraTarget(null);
        var ground = znStageManager.Instance.comStage!;
        ground.camera.SetBound(ground.camBound);
        return true;
    }

    void PostLoadStage()
    {
        loadComplete = true;
        processor?.PostProcess();
    }
}
