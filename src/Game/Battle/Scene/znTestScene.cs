namespace Wardens.Game;

/// <summary>The training ground, for those who build the game: the captain with all his skills, friends who can be called, and a foe who always comes back.
/// Nothing in the game leads here; it opens by its name.</summary>
public sealed class znTestScene : znBattleSceneBase
{
    /// <summary>Seconds until a fallen dummy is replaced.</summary>
    const float RiseAfter = 2;

    /// <summary>How far around their places friends and dummies stand.</summary>
    const float AllySpread = 1, DummySpread = 3;

    readonly List<znCharacter> allyList = [], dummyList = [];
    List<int> pcSkillList = [];
    Vector3 pcPos, dummyPos;

    /// <summary>The stage whose ground is used, and the characters on it. A key of 0 leaves the place empty.</summary>
    public int stage { get; set; }
    public int characterKey { get; set; }
    public int allyKey { get; set; }
    public int allyCount { get; set; } = 1;
    public int dummyKey { get; set; }
    public int dummyCount { get; set; } = 1;
    public int level { get; set; } = 1;
    public int grade { get; set; }

    /// <summary>Places all characters on the field again.</summary>
    /// <param name="level">The captain's level; 0 for the one set in the layout. The same goes for the grade.</param>
    public void SpawnCharacter(int key, int level, int grade)
    {
        Leave();
        characterKey = key;
        var info = znGameUtil.CreateCharacterInfo(key, level > 0 ? level : this.level, grade > 0 ? grade : this.grade, pcSkillList);
        Player.pcInfo = info;
        pc = znCharacterManager.Instance.SpawnCharacter(info, pcPos, Quaternion.Identity).comActor;
        for (var i = 0; allyKey > 0 && i < allyCount; i++) allyList.Add(Spawn(allyKey, pcPos - Vector3.UnitX, AllySpread));
        for (var i = 0; dummyKey > 0 && i < dummyCount; i++) dummyList.Add(Spawn(dummyKey, dummyPos, DummySpread));
        if (znStageManager.Instance.comStage is { } ground) ground.camera.SetTarget(pc!.character);
        if (znGamePad.instance is { } pad) pad.SetTarget(pc);
        Ui.CurPanel<znUITestScene>()?.SetData(pc!.character);
    }

    /// <summary>Reads all tables and scripts anew, and begins again with them.</summary>
    public void Reload() => Run(C_Reload());

    /// <summary>Calls all friends to the captain.</summary>
    public void Call()
    {
        foreach (var ally in allyList)
            if (ally) znBattleScene.BattleCallProcess(ally.info.uid, Player.pcInfo.uid);
    }

    public override Vector3 GetRandomPosition(Vector3 centerPos, float radius)
    {
        znGameUtil.GetRandomPosition(centerPos, radius, ref centerPos);
        return centerPos;
    }

    public override void Clear()
    {
        base.Clear();
        znStageManager.Instance.Clear();
    }

    protected override void Started() => Run(C_Start());

    protected override void CBDeadCharacter(znCharacter character)
    {
        if (character.info.key == dummyKey) Run(C_Rise(character));
    }

    IEnumerator<Wait> C_Start()
    {
        if (!znGlobalObject.isLoadComplete) znGlobalObject.getInstance().Init();
        yield return Wait.Until(static () => znGlobalObject.isLoadComplete);
        for (var stat = 0; stat < (int)znE_STAT.Count; stat++) Player.statLevel.GetInfo((znE_STAT)stat).level = 1;
        pcSkillList = [.. All<znDataInfoSkill>().Where(skill => skill is { isPlayerSkill: true, type: znSkillType.Active }).Select(skill => skill._key)];
        Ui.CreateSceneUI("UITestScene");
        Init(false);
        // Only its ground is wanted, not who waits there.
        if (!znStageManager.Instance.LoadStage(stage, 1, () => { }, (_, _, _) => null) || znStageManager.Instance.comStage is not { curSector: { } sector } ground)
        {
            Log.Error($"The training ground has no stage {stage}");
            yield break;
        }
        yield return Wait.Until(() => ground.isNavMeshInit);
        ground.camera.SetBound(ground.camBound);
        pcPos = sector.startPoint.WorldPosition;
        dummyPos = sector.Node.GetAll<znSpawnGroup>()[0].GetSpawnPoint(0).WorldPosition;
        SpawnCharacter(characterKey, level, grade);
    }

    IEnumerator<Wait> C_Reload()
    {
        Leave();
        yield return Wait.For(znAddressables.C_CheckGameDataVersionAndLoadData());
        znFindTargetTable.Instance.Init();
        znProjectileManager.Instance.Reset();
        znEffectManager.Instance.Reset();
        znAIDataRegistry.Instance.Init();
        znActionChartRegistry.Instance.Init();
        SpawnCharacter(characterKey, level, grade);
    }

    IEnumerator<Wait> C_Rise(znCharacter fallen)
    {
        yield return Wait.Seconds(RiseAfter);
        if (!dummyList.Remove(fallen)) yield break;
        znCharacterManager.Instance.RemoveCharacter(fallen, 0);
        dummyList.Add(Spawn(dummyKey, dummyPos, AllySpread));
    }

    znCharacter Spawn(int key, Vector3 place, float spread) =>
        znCharacterManager.Instance.SpawnCharacter(znGameUtil.CreateCharacterInfo(key, 1, 0), GetRandomPosition(place, spread), Quaternion.Identity);

    void Leave()
    {
        foreach (var actor in znCharacterManager.Instance.characterList.ToArray()) znCharacterManager.Instance.RemoveCharacter(actor, 0);
        allyList.Clear();
        dummyList.Clear();
        pc = null;
    }
}

/// <summary>What one can do on the training ground.</summary>
public sealed class znUITestScene : znUIPanel
{
    [Child] Node Skills;

    /// <summary>Puts the captain's skills on the buttons.</summary>
    public void SetData(znCharacter captain)
    {
        var skills = captain.comSkill.skillList.FindAll(static skill => skill.info.isActive);
        foreach (var (i, button) in Skills.GetAll<znUIBattleSkillButton>().Index()) button.SetData(i < skills.Count ? skills[i] : null);
    }

    [Button("BtnReload")] void Reload() => Ground?.Reload();
    [Button("BtnCall")] void Call() => Ground?.Call();

    static znTestScene? Ground => znGlobalObject.curScene as znTestScene;
}
