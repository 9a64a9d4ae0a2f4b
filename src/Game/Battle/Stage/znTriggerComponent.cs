namespace Wardens.Game;

/// <summary>Lets something happen on a battle ground, once, when all conditions hold.
/// These sit on the spawn points below it, which are inactive and so cannot check anything.</summary>
public sealed class znTriggerComponent : Component
{
    const float CheckTime = 0.3f;

    IReadOnlyList<znTriggerCondition> condition = [];
    IReadOnlyList<znTriggerExecute> execute = [];

    protected override void Started()
    {
        (condition, execute) = (Node.GetAll<znTriggerCondition>(), Node.GetAll<znTriggerExecute>());
        if (condition.Count > 0 && execute.Count > 0) Run(C_Checking());
    }

    IEnumerator<Wait> C_Checking()
    {
        while (!IsMet()) yield return Wait.Seconds(CheckTime);
        foreach (var action in execute) action.Run();
        Node.Active = false;
    }

    /// <summary>Asks every condition each time, because some answer true only once.</summary>
    bool IsMet()
    {
        var isMet = true;
        foreach (var part in condition) isMet &= part.Run();
        return isMet;
    }
}

/// <summary>Something that must hold before a trigger fires; this one always does.</summary>
public class znTriggerCondition : Component
{
    /// <summary>It answers true only the first time that it holds.</summary>
    public bool once { get; set; } = true;

    /// <summary>Learns who has appeared at its place.</summary>
    public virtual void SetData(znCharacter actor)
    {
    }

    public virtual bool Run() => true;
}

/// <summary>Holds when the foe that appeared here has fallen.</summary>
public sealed class znTriggerCondition_TargetDead : znTriggerCondition
{
    znCharacterInfo? target;
    bool isOk;

    // His record stays when he himself has gone.
    public override void SetData(znCharacter actor) => target = actor.info;

    public override bool Run()
    {
        if (target is not { isDead: true } || once && isOk) return false;
        return isOk = true;
    }
}

/// <summary>What a trigger does.</summary>
public abstract class znTriggerExecute : Component
{
    /// <summary>Learns who has appeared at its place.</summary>
    public virtual void SetData(znCharacter actor)
    {
    }

    public abstract void Run();
}

/// <summary>Lets the foe that appeared here wait, and act when the trigger fires.</summary>
public sealed class znTriggerExecute_AIState : znTriggerExecute
{
    znCharacter? _target;

    public string startState { get; set; } = "AIS_Wait";
    public string runState { get; set; } = "AIS_Idle";

    public override void SetData(znCharacter actor)
    {
        _target = actor;
        SetState(startState);
    }

    public override void Run() => SetState(runState);

    /// <summary>Sets the AI state, if necessary once the actor is ready for it.</summary>
    void SetState(string state)
    {
        if (_target is not { } actor || !actor || state.Length == 0) return;
        if (actor.isLoaded) actor.comAI.ChangeAIForce(znAIChangeType.Clear, state);
        else znCoroutineRunner.SetCoroutine(() => !actor || actor.isLoaded, () =>
        {
            if (actor) actor.comAI.ChangeAIForce(znAIChangeType.Clear, state);
        });
    }
}

/// <summary>Casts a skill for the captain.</summary>
public sealed class znTriggerExecute_Skill : znTriggerExecute
{
    public int skillKey { get; set; }
    public int level { get; set; } = 1;

    public override void Run()
    {
        if (Player.pcInfo.actor is not { } captain || !captain) return;
        if (znSkillInfo.Create(skillKey, level) is { } info && znSkill.Create(captain, znSkillSlot.Create(info, 0, false)) is { } skill)
            skill.Process(new() { pos = captain.position });
        else Log.Error("TriggerExecute_Skill Create 비정상!");
    }
}
