namespace Wardens.Game;

/// <summary>One way of moving. An actor keeps one of each and uses it again and again.</summary>
public abstract class znMoveProcess
{
    /// <summary>Seconds after which an actor who is held up slips through the others, so that no one is kept out of a fight.</summary>
    const float Patience = 0.4f;

    float _heldUp;

    protected znCharacter owner { get; private set; } = null!;

    public znMoveInfo moveInfo { get; protected set; }

    public static znMoveProcess? Create(znCharacter owner, znMoveType type)
    {
        znMoveProcess? made = type switch
        {
            znMoveType.ToTarget => new znDestMoveProcess(),
            znMoveType.ToPosition or znMoveType.Pushing => new znPushMoveProcess(),
            znMoveType.Throw => new znBoundMoveProcess(),
            _ => null,
        };
        if (made is null) Log.Error($"znMoveProcess 생성 실패 - {type}");
        else made.owner = owner;
        return made;
    }

    public void Begin(znMoveInfo info)
    {
        (moveInfo, _heldUp) = (info, 0);
        owner.EnableAgent(true, info.speed);
        // A pushed actor does not make way for others.
        owner.SetAgentObjstacleAvoidance(info.type != znMoveType.Pushing && owner.IsState(znCharacterState.Rotation));
        Init();
    }

    public void Clear()
    {
        owner.EnableAgent(false, 0);
        owner.SetAgentObjstacleAvoidance(owner.IsState(znCharacterState.Rotation));
    }

    /// <summary>Moves on by a frame. When the target has died meanwhile, the AI decides anew.</summary>
    public void Update()
    {
        if (moveInfo.target is { } target && (!target || target.isDead) && !owner.IsState(znCharacterState.CantFindEnemy)) Done();
        else Update__();
    }

    public void SetStop(bool isStop) => owner.agent.Speed = isStop ? 0 : moveInfo.speed;

    protected abstract void Init();

    protected abstract void Update__();

    /// <summary>It is up to the AI what comes next.</summary>
    protected void Done() => owner.comAI.ChangeAI(znAIChangeType.Default);

    protected void SlipThrough()
    {
        if (owner.agent.Velocity != Vector3.Zero) _heldUp = 0;
        else if ((_heldUp += App.Current.Clock.Delta) > Patience) owner.SetAgentObjstacleAvoidance(false);
    }

    protected void FaceAhead(bool immediatly = false) => owner.RotationToTarget(owner.agent.Velocity, immediatly);
}
