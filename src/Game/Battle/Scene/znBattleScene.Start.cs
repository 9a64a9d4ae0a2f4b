/*
 * Takes a battle from scene start to the running fight in one coroutine whose order matters.
 * Interface, spawn callbacks and damage records come first, then MoveStage loads the ground and
 * checks mobs and captain. If that fails, a refusal is shown and LoadComplete is never reached.
 * Otherwise a tutorial or an opening dialog may still precede Play.
 */
namespace Wardens.Game;

public sealed partial class znBattleScene
{
    protected override void Started() => Run(C_Start());

    /// <summary>Comes up, lets people speak who have something to say, and lets the battle begin.</summary>
    IEnumerator<Wait> C_Start()
    {
        uiBattle = Ui.CreateSceneUI("UIBattle") as znUIBattle;
        // Has to precede MoveStage, because it creates the processor and hooks the spawn callback
        // through which appearing actors are connected.
        Init(true);
        if (!isUnseen)
        {
            dropItem.Init(new Node("BattleDropItems"), "BattleDropItem");
            dropItem.Ready(10);
            show = new Node("BattleShow").Add<BattleShow>();
        }
        znSkillTimelinePlayer.Instance.Init();
        znSoundManager.Instance.PlayBGM("BattleBGM");
        znFBManager.Instance.community.SyncIngameMessage();
        damageRecordManager = Node.GetOrAdd<znBattleDamageRecordManager>();
        var battle = Player.battleInfo;
        if (!MoveStage(battle.GetStageKey(), battle.sector))
        {
            Ui.ShowBattleRefusal($"{battle.GetStageKey()}");
            yield break;
        }
        // Before the first picture, so that distant foes are never seen in their colours.
        if (show) show.Begin();
        yield return Wait.Until(static () => znStageManager.Instance.comStage is { isNavMeshInit: true });
        ChangeShader();
        loadComplete = true;
        Node.Add<znBattleBossSequencer>();
        processor?.PostProcess();
        SetState(znBattleState.LoadComplete);

        // A tutorial that runs has been handed Play as its callback, so the coroutine leaves the
        // start of the fight to it.
        if (battle.bastionKey == otherData.orderTutorialSubQuestKey && battle.sector == 1 && znTutorialManager.Instance.RunTutorial("Tutorial_SubQuest", Play)) yield break;
        if (battle.GetStage()?.GetSector(battle.sector) is { } sector) yield return Wait.For(C_OpeningDialog(sector.dialogList));
        Play();
    }

    /// <summary>
    /// Entering this state also calls BattleStop(false), which sets time going again after a dialog
    /// has stopped it.
    /// </summary>
    void Play() => SetState(znBattleState.Play);

    /// <summary>Builds the ground and puts all actors in their places; false when one is missing.</summary>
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
        // Without a captain this is false, and C_Start refuses the battle even though the ground
        // is loaded.
        return pc;
    }
}
