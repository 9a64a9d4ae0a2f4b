namespace Wardens.Game;

/// <summary>An actor on the field, a person or a thing. It holds the parts that make it act, and its state.</summary>
/// <remarks>What happens to its body stands in the other files: where it stands and how far it reaches, how it looks, how it dies.</remarks>
public sealed partial class znCharacter : Component, IBattleActor, ICameraTarget, ISpeaker
{
    readonly znAttrFlags<znCharacterState> attr = new();

    /// <summary>What keeps it from acting, in the order in which it came, with the AI state in which it waits for the end.</summary>
    readonly List<(znE_CC_TYPE Type, string Ai)> ccList = [];

    public znCharacterInfo info { get; private set; } = null!;

    /// <summary>Its role in this battle; none in the lobby.</summary>
    public znActorComponent? comActor { get; set; }

    public znCharacterOnEventReceiver comEventReceiver { get; private set; } = null!;
    public znActionComponent comAction { get; private set; } = null!;
    public znAIComponent comAI { get; private set; } = null!;
    public znMoveComponent comMove { get; private set; } = null!;
    public znSkillComponent comSkill { get; private set; } = null!;
    public znTargetComponent comTarget { get; private set; } = null!;

    /// <summary>Called with attacker and target after a blow.</summary>
    public Action<znCharacter, znCharacter>? cbAttack { get; set; }
    public Action<znCharacter>? cbDead { get; set; }

    /// <summary>It was hit or healed, or a word is to rise over it.</summary>
    public Action<znCharacter, znDamageInfo>? cbDamage { get; set; }
    public Action? cbEndStartSkill { get; set; }

    /// <summary>How far the battle lets it see.</summary>
    public Func<znCharacter, float>? cbSearchDist { get; set; }

    /// <summary>Seconds since it appeared.</summary>
    public float accTime { get; private set; }

    /// <summary>The ground can be walked on, and it has begun to look for enemies.</summary>
    public bool isLoaded { get; private set; }

    public bool isDead => info.isDead;

    /// <summary>Sets up all parts of the actor for a character. An actor that has them already starts anew.</summary>
    /// <param name="aiChart">In place of the one in its row.</param>
    /// <param name="state">Its states from the start. With DisableSkill it gets no skills.</param>
    public void Init(znCharacterInfo? info, string aiChart = "", znCharacterState state = znCharacterState.None)
    {
        if (info is null)
        {
            Log.Error($"[{Node.Name}]의 캐릭터 정보 비정상!");
            return;
        }
        (Node.Name, this.info) = (info.data._name, info);
        info.SetOwner(this);
        attr.SetAttr(znCharacterState.Invincible, info.data.noTargeting);
        attr.SetAttr(znCharacterState.Rotation, info.data.rotation);
        attr.SetAttr(state);

        comEventReceiver = Node.GetOrAdd<znCharacterOnEventReceiver>();
        comAction = Node.GetOrAdd<znActionComponent>();
        comAI = Node.GetOrAdd<znAIComponent>();
        comMove = Node.GetOrAdd<znMoveComponent>();
        comSkill = Node.GetOrAdd<znSkillComponent>();
        comTarget = Node.GetOrAdd<znTargetComponent>();
        comAction.Init(info.data.actionChart);
        InitComponent();
        comAI.Init(aiChart.Length > 0 ? aiChart : info.data.aiChart);
        // Removed by LoadPostProcess, once the ground can be walked on.
        attr.SetAttr(znCharacterState.CantFindEnemy);
        comSkill.Init(info);
        znGameUtil.SetCharacterSkin(info, figure);
        Run(C_PostLoad());
    }

    public bool IsState(znCharacterState state) => attr.IsAttr(state);

    /// <summary>True when it is in all of these states.</summary>
    public bool EqualState(znCharacterState state) => attr.IsAttrAll(state);

    /// <summary>Sets or removes states. A living actor under AllStop keeps all that he has.</summary>
    public void AddState(znCharacterState state, bool isSet)
    {
        if (isSet) attr.SetAttr(state);
        else if (isDead || !IsState(znCharacterState.AllStop)) attr.RemoveAttr(state);
    }

    public void RemoveAllStop() => attr.RemoveAttr(znCharacterState.AllStop);

    /// <summary>Adds a reason why it cannot act, or takes one away: then it waits for the end of the next one.</summary>
    /// <param name="ai">The AI state in which it waits.</param>
    public void AddCC(znE_CC_TYPE type, string ai, bool isSet)
    {
        if (isSet)
        {
            ccList.Add((type, ai));
            AddState(ConvertStateCC(type), true);
            return;
        }
        ccList.Remove((type, ai));
        if (!ccList.Exists(reason => reason.Type == type)) AddState(ConvertStateCC(type), false);
        if (IsState(znCharacterState.CC) && ccList.Find(static reason => reason.Ai.Length > 0).Ai is { } next) comAI.ChangeAIForce(znAIChangeType.Clear, next);
        else comAI.ChangeAIForce(znAIChangeType.Default);
    }

    public static znCharacterState ConvertStateCC(znE_CC_TYPE type)
    {
        switch (type)
        {
            case znE_CC_TYPE.Stun: return znCharacterState.Stun;
            case znE_CC_TYPE.Freeze: return znCharacterState.Freezing;
            case znE_CC_TYPE.Fear: return znCharacterState.Fear;
            case znE_CC_TYPE.Blindness: return znCharacterState.Blindness;
            default:
                znErrorLog.Print(true, znErrorLog.ERROR_CC, "CC 처리 추가 필요!");
                return znCharacterState.None;
        }
    }

    /// <summary>The player steers it, or lets go of it.</summary>
    public void ControlMove(float dir_x, float dir_y, float rate)
    {
        comMove.ControlMove(dir_x, dir_y, rate);
        if (rate > 0) comAI.ControlMove();
        else if (!comSkill.isSkillDue) comAI.ChangeAI(znAIChangeType.Default);
        AddState(znCharacterState.ControlMove, rate > 0);
    }

    /// <summary>Lets it look for enemies and starts its passive skills. Called when the ground can be walked on.</summary>
    public void LoadPostProcess()
    {
        AddState(znCharacterState.CantFindEnemy, false);
        comSkill.RunPassiveSkill();
        isLoaded = true;
    }

    public void Clear()
    {
        comSkill.Clear();
        comMove.Clear();
    }

    protected override void Update()
    {
        info.Update();
        accTime += App.Current.Clock.Delta;
    }

    /// <summary>Waits for the ground of the battle. Without a battle the scene has to call LoadPostProcess.</summary>
    IEnumerator<Wait> C_PostLoad()
    {
        Player.addBuffInfo.SetBuff(info);
        if (!znStageManager.Instance.comStage) yield break;
        while (znStageManager.Instance.comStage is { isNavMeshInit: false }) yield return Wait.NextFrame;
        if (znStageManager.Instance.comStage) LoadPostProcess();
    }
}

/// <summary>Leads from a character to the actor that plays it.</summary>
public static class ActorExtensions
{
    extension(znCharacterInfo info)
    {
        /// <summary>None outside battle, and after it has gone.</summary>
        public znCharacter? actor => info.owner as znCharacter;
    }
}
