namespace Wardens.Game;

/// <summary>What a kind of stage does in its own way on the field: which actors are seen, where the camera looks, how far actors search. The rules of
/// winning are the server's.</summary>
public class znBattleProcessor
{
    /// <summary>The processor for each kind of stage. All others use the base class.</summary>
    static readonly Dictionary<znE_STAGE_TYPE, Func<znBattleProcessor>> Kinds = new()
    {
        [znE_STAGE_TYPE.MainStage] = () => new znMainStageProcessor(),
        [znE_STAGE_TYPE.Contents_Gold] = () => new znGoldStageProcessor(),
        [znE_STAGE_TYPE.Contents_Exp] = () => new znScarecrowBattleProcessor(),
        [znE_STAGE_TYPE.Contents_Warden] = () => new znLeaderBattleProcessor(),
        [znE_STAGE_TYPE.Contents_Skill] = () => new znTreeBattleProcessor(),
        [znE_STAGE_TYPE.Contents_Rune] = () => new znRuneStageProcessor(),
        [znE_STAGE_TYPE.Contents_LavaGolem] = () => new znLavaGolemStageProcessor(),
        [znE_STAGE_TYPE.Ranking_Damage] = () => new znRankingStageProcessor(),
        [znE_STAGE_TYPE.Contents_InfiniteKill] = () => new znInfiniteKillStageProcessor(),
        [znE_STAGE_TYPE.Ranking_BastionMaster] = () => new znRankingStageProcessor2(),
        [znE_STAGE_TYPE.Contents_Story] = () => new znStoryStageProcessor(),
    };

    /// <summary>None without a stage.</summary>
    public static znBattleProcessor? Create(znDataInfoStage? stage)
    {
        if (stage is null or { type: znE_STAGE_TYPE.None })
        {
            znErrorLog.Print(true, znErrorLog.ERROR_STAGE, "전달인자 비정상!");
            return null;
        }
        var made = Kinds.TryGetValue(stage.type, out var make) ? make() : new znBattleProcessor();
        made.Init();
        return made;
    }

    /// <summary>Called when the stage and all who are there from the start have been set up.</summary>
    public virtual void PostProcess() => SetCameraSubTarget();

    /// <summary>Called when an actor has appeared. Summons begin to act a frame later.</summary>
    public virtual void SpawnCharacter(znCharacter character) => znCoroutineRunner.SetCoroutineFrameCount(1, () => Begin(character));

    /// <summary>The middle of the area in which actors are shown.</summary>
    public virtual Vector3 GetPos() => znGameCamera.gameCamera ? znGameCamera.gameCamera.targetPos with { Z = 0 } : default;

    public virtual float GetRenderingDistance() => znGameCamera.gameCamera ? znGameCamera.gameCamera.width * 1.5f : 0;

    /// <summary>Shows an actor, or hides him.</summary>
    public virtual void TargetRendering(znCharacter character, Vector3 point, float distance) =>
        character.EnableRenderer(Vector3.Distance(character.position, point) <= character.radius + distance);

    /// <summary>In automatic battle the player's side sees everything.</summary>
    public virtual float GetSearchDistance(znCharacter character) => Player.isAutoBattle ? 1000 : character.info.data.charStat!.searchDistance;

    public virtual void Init()
    {
    }

    /// <summary>An order of the AI changes the targets that the player's side looks for.</summary>
    public virtual void SetFindData(string key)
    {
    }

    public virtual bool CheckTargetByScene(znCharacter owner, znCharacter target) => true;

    /// <summary>How far ahead the camera looks.</summary>
    public virtual float GetCameraOffset() => 4;

    public virtual void OnDamage()
    {
    }

    public virtual void SetAttack(znCharacter attacker, znCharacter target)
    {
    }

    /// <summary>The last blow on a boss has been seen.</summary>
    public virtual void OnBattleEnd()
    {
    }

    /// <summary>Hides actors who are too far away to be seen.</summary>
    public void CharacterRendering() => CharacterRendering(GetPos());

    /// <summary>The same around what the camera looks at while people speak.</summary>
    public void CharacterRenderingDialog()
    {
        if (znGameCamera.gameCamera) CharacterRendering(znGameCamera.gameCamera.Node.WorldPosition with { Z = 0 });
    }

    /// <summary>Keeps the wardens of the deck in sight.</summary>
    protected void SetCameraSubTarget()
    {
        if (FieldCamera() is not { } camera) return;
        foreach (var place in Player.GetBattleDeckInfo()?.deckList ?? [])
            if (znCharacterManager.Instance.GetCharacter(place.key) is { } actor) camera.SetSubTargetList(actor);
        (camera.isUpdateSize, camera.isUpdatePostion, camera.processorOffset) = (false, true, GetCameraOffset());
    }

    protected static znGameCamera? FieldCamera()
    {
        if (znGameCamera.gameCamera) return znGameCamera.gameCamera;
        znErrorLog.Print(true, znErrorLog.ERROR_CAMERA, "GameCamera Not Found!");
        return null;
    }

    /// <summary>Makes room for all actors that it keeps in sight.</summary>
    protected static void Widen()
    {
        if (FieldCamera() is { } camera) camera.isUpdateSize = camera.isUpdatePostion = true;
    }

    void CharacterRendering(Vector3 point)
    {
        var distance = GetRenderingDistance();
        foreach (var actor in znCharacterManager.Instance.characterList)
            if (actor && actor.info.data.characterType != znCharacterType.Player) TargetRendering(actor, point, distance);
    }

    static void Begin(znCharacter character)
    {
        if (!character || character.isDead) return;
        var (info, ai) = (character.info, character.comAI);
        if (info.IsActiveSkill() && (info.data.IsSummon() || info.data.characterType == znCharacterType.SceneProp)) ai.ChangeAI(znAIChangeType.Clear, "AIS_Spawn_UseSkill");
        else if (info.data.IsSummon()) ai.ChangeAI(znAIChangeType.Clear, "AIS_SpawnSummon");
        if (znBattleScene.battle is not { isBattleComplete: true }) return;
        ai.ChangeAI(znAIChangeType.Clear);
        character.AddState(znCharacterState.AllStop, true);
    }
}
