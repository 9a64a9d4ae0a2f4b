namespace Wardens.Game;

/// <summary>How far a battle has come.</summary>
public enum znBattleState { None, Loading, LoadComplete, Dialog, Play, Pause, End }

/// <summary>What the player can call to his wardens.</summary>
public enum znBattleOrderType { Call, Call_All, Move_Point }

/// <summary>A scene in which there is a fight. Its state alone decides whether the time of the battle goes on.</summary>
public abstract class znBattleSceneBase : znSceneBase
{
    /// <summary>Real seconds between two looks at who is near enough to be seen.</summary>
    const float RenderingTime = 0.2f;

    /// <summary>How many damage numbers are created in advance: as many as are in the air when it gets crowded.</summary>
    const int Numbers = 24;

    readonly znObjectPool<znDamageUI> damageUIPool = new();
    readonly znObjectPool<znHPBar> hpBarUIPool = new();

    Action<znDamageUI>? _removeDamage;

    /// <summary>The first frame looks at once.</summary>
    float updateAccTime = float.MaxValue;

    /// <summary>True when the battle is not shown: bars, numbers and effects are left out, and the fight ends as it would with them.</summary>
    public static bool isUnseen { get; set; }

    public znBattleState state { get; private set; }

    public znBattleState prevState { get; private set; }

    public bool isStop { get; private set; }

    /// <summary>The captain.</summary>
    public znActorComponent? pc { get; protected set; }

    /// <summary>What the kind of stage does in its own way.</summary>
    public znBattleProcessor? processor { get; private set; }

    /// <summary>Casts skills by itself.</summary>
    public znBattleAutoManager autoManger { get; private set; } = null!;

    /// <summary>Sets the pace that the player chose, and listens to all who will appear.</summary>
    /// <param name="isBattleScene">False for a training ground, which begins at once.</param>
    public void Init(bool isBattleScene)
    {
        znGlobalObject.SetGameSpeed(Player.isSpeedX2, 0);
        if (isBattleScene) processor = znBattleProcessor.Create(Player.battleInfo.GetStage());
        else
        {
            processor = new();
            SetState(znBattleState.Play);
        }
        var actors = znCharacterManager.Instance;
        (actors.cbSpawnCharacter, actors.cbRemoveCharacter) = (CBSpawnCharacter, CBRemoveCharacter);
        if (!isUnseen)
        {
            damageUIPool.Init(Ui.GetNode(znUINode.GameInstance), "DamageUI");
            hpBarUIPool.Init(Ui.GetNode(znUINode.GameInstance2), "UIHPBar");
            damageUIPool.Ready(Numbers);
        }
        autoManger = Node.GetOrAdd<znBattleAutoManager>();
    }

    public void SetState(znBattleState next)
    {
        (prevState, state) = (state, next);
        if (next is znBattleState.Dialog or znBattleState.Pause) BattleStop(true);
        else if (next == znBattleState.Play) BattleStop(false);
    }

    /// <summary>Pauses the battle, or lets it go on at its speed. After too long a pause the player has to sign in again.</summary>
    public virtual void BattleStop(bool stop)
    {
        isStop = stop;
        if (stop)
        {
            if (znGlobalObject.pauseTicks < 1) znGlobalObject.pauseTicks = znGameUtil.GetServerTime().Ticks;
            znGlobalObject.TimeSleep(0);
            return;
        }
        if (znGlobalObject.pauseTicks > 0) znGlobalObject.getInstance().CheckPauseReboot();
        znGlobalObject.TimeSleep(znGlobalObject.prevTimeScale);
    }

    public override void Clear()
    {
        base.Clear();
        if (damageUIPool.isInit) damageUIPool.RemoveAll();
        if (hpBarUIPool.isInit) hpBarUIPool.RemoveAll();
        if (autoManger) autoManger.Clear();
        znIndicatorPool.Instance.Clear();
        znAddressables.ReleaseBattle();
        var actors = znCharacterManager.Instance;
        (actors.cbSpawnCharacter, actors.cbRemoveCharacter) = (null, null);
    }

    protected override void Update()
    {
        if (!pc || processor is null || (updateAccTime += App.Current.Clock.RealDelta) <= RenderingTime) return;
        updateAccTime = 0;
        processor.CharacterRendering();
    }

    protected virtual void CBDeadCharacter(znCharacter character)
    {
    }

    protected virtual void CBStartSkillEndProcess()
    {
    }

    /// <summary>Connects an actor who appears to the battle.</summary>
    protected virtual void CBSpawnCharacter(znCharacter character)
    {
        character.cbAttack = (attacker, target) => processor?.SetAttack(attacker, target);
        character.cbDead = CBDeadCharacter;
        character.cbDamage = CBOnDamage;
        character.cbEndStartSkill = CBStartSkillEndProcess;
        if (processor is { } leads)
        {
            character.cbSearchDist = leads.GetSearchDistance;
            character.comTarget.cbCheckTargetByScene = leads.CheckTargetByScene;
        }
        var (data, bar) = (character.info.data, default(znHPBar));
        if (!isUnseen && !data.noTargeting && data.characterType != znCharacterType.Warden && hpBarUIPool.New() is { } free)
        {
            bar = free;
            bar.SetData(character);
        }
        znActorComponent.AddActorComponent(character, bar);
        processor?.SpawnCharacter(character);
        // Bosses and captains go their way, small ones give room.
        character.agent.Priority -= data.characterType switch
        {
            < znCharacterType.CharacterCount => (int)data.characterType,
            znCharacterType.EpicSummon or znCharacterType.Contents_Scarecrow => 4,
            _ => 0,
        };
    }

    protected virtual void CBRemoveCharacter(znCharacter character)
    {
        if (character.comActor is { hpBar: { } bar } && bar) hpBarUIPool.Remove(bar);
    }

    protected virtual void CBOnDamage(znCharacter character, znDamageInfo damage)
    {
        if (!isUnseen && znGameUtil.CheckDamageDisplay(character.info, damage) && BattleCrowd.IsShown(character, damage) && !znDamageUI.TryJoin(character, damage)
            && damageUIPool.New() is { } number)
        {
            var layer = damage.attr.IsAttr(znDamageAttr.Critical) ? znUINode.GameInstance2 : damage.attr.IsAttr(znDamageAttr.BuffText)
                ? znUINode.GameInstance3 : znUINode.GameInstance;
            number.Node.MoveTo(Ui.GetNode(layer), keepPlace: false);
            number.SetDamage(character, damage, _removeDamage ??= damageUIPool.Remove);
        }
        processor?.OnDamage();
    }
}
