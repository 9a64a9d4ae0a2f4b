namespace Wardens.Game;

/// <summary>Plays the actions of an actor: motion, movement, and what happens at its moments.</summary>
public sealed class znActionComponent : BaseComponent
{
    /// <summary>None when there is no chart of that name.</summary>
    public znActionChartRuntime? actionChart { get; private set; }

    public string actionName => actionChart?.currentAction?.name ?? "";

    /// <summary>The key of the moments of its motions.</summary>
    public string? animationEventKey { get; private set; }

    /// <summary>The motion stands still for good; a freeze is none.</summary>
    public bool isStop => false;

    public void Init(string actionChartName)
    {
    }

    public void ChangeAction(string actionName)
    {
    }

    public bool IsCurrentActionAttribute(znActionAttribute attr) => actionChart?.currentAction?.IsAttribute(attr) == true;

    public bool isAttackAction() => IsCurrentActionAttribute(znActionAttribute.Attack | znActionAttribute.Skill);

    /// <summary>Stands still for some seconds.</summary>
    public void SetFreeze(float duration)
    {
    }

    public void SetStop(bool isStop)
    {
    }

    public void Dead()
    {
    }

    /// <summary>Lets something happen at a moment of a motion, for this actor alone.</summary>
    public void AddAnimationEvent(string stateName, znAnimationEventType type, int index, float time)
    {
    }

    /// <summary>When the running motion strikes; 0 when it does not.</summary>
    public float GetAttackTime() => 0;
}
