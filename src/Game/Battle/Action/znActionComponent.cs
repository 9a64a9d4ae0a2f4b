namespace Wardens.Game;

/// <summary>Plays the actions of an actor: motion, movement, and what happens at its moments.</summary>
public sealed class znActionComponent : BaseComponent
{
    /// <summary>Seconds until one motion has passed into another.</summary>
    const float FADE_TIME = 0.1f;

    /// <summary>An actor who waits more seconds than this for his next blow plays his idle motion meanwhile.</summary>
    const float ShortWait = 0.2f;

    /// <summary>How much faster than drawn they step, so that no foot slides.</summary>
    const float WalkPace = 1.3f;

    Animator? _animator;
    float _pace = 1, _currentAnimationLength;
    bool _currentAnimationLoop, _isFrozen;

    /// <summary>Key of the aura that stays active until an action without the attribute ActionSet begins; 0 for none.</summary>
    int _prevActionSkillKey;

    Job _coChangeAction, _coFreezing;

    /// <summary>The routines of the running action and of the next one. They take turns, because the end of one action begins the next.</summary>
    IEnumerable<Wait> _changing = null!, _next = null!;

    /// <summary>What happens in all motions of such an actor.</summary>
    znAnimationEventData? _animationEventData;

    /// <summary>The events of the running motion, and a bit for each that has already happened.</summary>
    List<znAnimationEventElement>? _aniEventData;
    ulong _done;

    /// <summary>None when there is no chart of that name.</summary>
    public znActionChartRuntime? actionChart { get; private set; }

    public string actionName => actionChart?.currentAction?.name ?? "";

    /// <summary>The motion is stopped for good; a freeze does not count.</summary>
    public bool isStop => _animator is { Speed: 0 };

    /// <summary>The frame in which a blow or a skill last began, or something happened in a motion.</summary>
    public long busyFrame { get; private set; }

    /// <summary>Where the running motion stands, in seconds.</summary>
    public float accTime { get; private set; }

    Animator animator => _animator ??= Node.GetOrAdd<Animator>();

    public void Init(string actionChartName)
    {
        if (znActionChartRegistry.Instance.GetActionChartData(actionChartName) is not { } data) return;
        actionChart = new(character, data);
        _animationEventData = null;
        animator.Set("AttackSpeed", 1);
        if (data.animationEventKey is { } key && !znActionChartRegistry.Instance.aniEventList.TryGetValue(key, out _animationEventData))
            Log.ErrorOnce($"animation Event키가 없음 : {key} 해당 키를 AnimationEvent 폴더 아래에 있는 Events.xml에 만들것");
    }

    /// <summary>Begins an action at once and ends the current one.</summary>
    public void ChangeAction(string actionName)
    {
        if (actionChart?.ChangeAction(actionName) != true) return;
        if (isAttackAction()) busyFrame = App.Current.Clock.Frame;
        var action = actionChart.currentAction!;
        _coChangeAction.Stop();
        _coChangeAction = Run(_changing);
        character.comMove.Clear();
        if (action.moveData is { } move) character.comMove.Move(move);
    }

    public bool IsCurrentActionAttribute(znActionAttribute attr) => actionChart?.currentAction?.IsAttribute(attr) == true;

    public bool isAttackAction() => IsCurrentActionAttribute(znActionAttribute.Attack | znActionAttribute.Skill);

    /// <summary>Stands still for some seconds.</summary>
    public void SetFreeze(float duration)
    {
        if (duration <= 0) return;
        _coFreezing.Stop();
        _coFreezing = Run(C_SetFreeze(duration));
    }

    /// <summary>Ends a freeze early.</summary>
    public void Thaw()
    {
        if (!_isFrozen) return;
        _coFreezing.Stop();
        SetStop(false);
    }

    public void SetStop(bool isStop)
    {
        _isFrozen = isStop;
        animator.Speed = isStop ? float.Epsilon : _pace;
        character.comMove.SetStop(isStop);
    }

    public void Dead() => Thaw();

    /// <summary>Lets something happen at a moment of a motion, for this actor alone.</summary>
    public void AddAnimationEvent(string stateName, znAnimationEventType type, int index, float time)
    {
        if (_animationEventData is not { } data) return;
        var events = data.dataList.GetValueOrDefault(stateName) ?? [];
        if (events.Exists(element => element.type == type && element.index == index)) return;
        var own = new znAnimationEventData { key = data.key };
        foreach (var (state, list) in data.dataList) own.dataList[state] = list;
        own.dataList[stateName] = [.. events, new() { time = time, type = type, index = index }];
        _animationEventData = own;
    }

    /// <summary>When the running motion strikes; 0 when it does not.</summary>
    public float GetAttackTime() => _aniEventData?.Find(element => element.type == znAnimationEventType.Attack)?.time ?? 0;

    protected override void Created() => (_changing, _next) = (C_ChangAnimationState(), C_ChangAnimationState());

    /// <summary>Runs the events that are due. An event may begin another action or remove the actor.</summary>
    protected override void Update()
    {
        if (_aniEventData is not { } events) return;
        var passes = animator.Progress;
        var time = accTime = (_currentAnimationLoop ? passes - MathF.Floor(passes) : passes) * _currentAnimationLength;
        for (var i = 0; i < events.Count && _aniEventData == events && this; i++)
        {
            var (element, bit) = (events[i], 1ul << i);
            if (time > element.time && (_done & bit) == 0)
            {
                _done |= bit;
                busyFrame = App.Current.Clock.Frame;
                character.comEventReceiver.OnAnimationEvent(element.type, element.index);
            }
            else if (time < element.time && _currentAnimationLoop) _done &= ~bit;
        }
    }

    IEnumerable<Wait> C_ChangAnimationState()
    {
        var action = actionChart!.currentAction!;
        var (stateName, isAttack) = (action.GetAnimation(), action.IsAttribute(znActionAttribute.Attack));
        _aniEventData = null;
        yield return Wait.NextFrame;
        ChangeSkill(action, isAttack);
        if (action.IsAttribute(znActionAttribute.Attack | znActionAttribute.Skill) && character.comTarget.target is { } target)
            character.RotationToTarget(target.position - character.position, true);
        if (isAttack && character.IsState(znCharacterState.StartAttackTimeRandom))
        {
            character.AddState(znCharacterState.StartAttackTimeRandom, false);
            var delay = 0.1f + Draw.NumberUpTo(0.9f);
            if (delay > ShortWait) SetDefaultAction();
            yield return Wait.Seconds(delay);
        }

        SetPace(action.IsAttribute(znActionAttribute.Move) ? WalkPace : 1);
        if (StartMotion(stateName))
        {
            yield return Wait.Seconds(FADE_TIME);
            while (animator.State != stateName) yield return Wait.NextFrame;
        }
        yield return Wait.NextFrame;

        (_currentAnimationLength, _currentAnimationLoop, _done) = (animator.Length, animator.Loops, 0);
        _aniEventData = _animationEventData?.dataList.GetValueOrDefault(stateName);
        var rest = _currentAnimationLength;
        if (isAttack)
        {
            rest = SetAttackSpeed(character.info.GetStat(znE_STAT.AtkSpeed));
            while (animator.Progress <= 0.95f) yield return Wait.NextFrame;
            if (rest > 0)
            {
                SetDefaultAction();
                yield return Wait.Seconds(FADE_TIME);
                rest -= ShortWait;
            }
        }
        // A looping motion ends only when another action begins.
        if (_currentAnimationLoop && !character.isDead) yield break;
        if (rest > 0) yield return Wait.Seconds(rest);
        while (character.comMove.moveType == znMoveType.Throw) yield return Wait.NextFrame;
        (_changing, _next) = (_next, _changing);
        character.comAI.EndAction();
    }

    /// <summary>Ends the aura of an earlier action, unless the new action belongs to it.</summary>
    void ChangeSkill(znActionData action, bool isAttack)
    {
        var isSet = action.IsAttribute(znActionAttribute.ActionSet);
        character.comSkill.OnActionChange(action.IsAttribute(znActionAttribute.Skill));
        if (_prevActionSkillKey > 0 && !isSet)
        {
            character.comSkill.OnStopSkill(_prevActionSkillKey);
            _prevActionSkillKey = 0;
        }
        if (isSet && !isAttack && character.comSkill.GetCurrentSkill() is { info.data.type: znSkillType.Aura } aura) _prevActionSkillKey = aura.info.data._key;
    }

    void SetPace(float pace)
    {
        // Dust rises with the first step and with the last one.
        if (pace != _pace) character.RaiseDust();
        _pace = pace;
        if (!_isFrozen) animator.Speed = _pace;
    }

    /// <summary>Begins a motion; true when the one before still has to blend into it.</summary>
    bool StartMotion(string stateName)
    {
        if (animator.State.Length == 0)
        {
            // Looping motions begin at a random point, so that actors do not breathe in time with one another.
            animator.Play(stateName);
            animator.Progress = animator.Loops ? DataHost.Now.CosmeticRandom.NextSingle() : 0;
            return false;
        }
        var isNew = animator.State != stateName;
        animator.Play(stateName, isNew ? FADE_TIME / 2 : 0);
        return isNew;
    }

    /// <summary>Hurries the motion so that it fits between two blows; gives the seconds that are left over.</summary>
    float SetAttackSpeed(float attackTime)
    {
        var length = _currentAnimationLength;
        var isFast = attackTime > 0 && attackTime <= length;
        animator.Set("AttackSpeed", isFast ? length / attackTime : attackTime > length && attackTime - length < ShortWait ? attackTime / length : 1);
        return isFast ? 0 : Math.Max(attackTime - length, 0);
    }

    /// <summary>Plays the idle motion while the running action goes on.</summary>
    void SetDefaultAction()
    {
        if (character.comAI.aiChart?.GetDefaultState() is { } state && actionChart!.GetActionData(state.actionName) is { } action)
            animator.Play(action.GetAnimation(), FADE_TIME / 2);
    }

    IEnumerator<Wait> C_SetFreeze(float duration)
    {
        SetStop(true);
        yield return Wait.Seconds(duration);
        SetStop(false);
    }
}
