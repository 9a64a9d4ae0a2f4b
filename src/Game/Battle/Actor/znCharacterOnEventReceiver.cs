namespace Wardens.Game;

/// <summary>Passes events of the AI, the actions and the character's record on to the parts of the actor.</summary>
public sealed class znCharacterOnEventReceiver : BaseComponent
{
    /// <summary>The actions that the actor plays; none when its chart is missing.</summary>
    public znActionChartRuntime? actionChart => character.comAction.actionChart;

    /// <summary>A moment of the running motion has come.</summary>
    public void OnAnimationEvent(znAnimationEventType type, int index) => actionChart?.ProcessEvent(type, index);

    /// <summary>The order matters: the AI chooses how to die before all others fall silent.</summary>
    public void OnDead()
    {
        character.comAI.Dead();
        character.comAction.Dead();
        character.Dead(true);
        character.comMove.Dead();
        character.comSkill.Dead();
        if (character.comActor is { } role) role.Dead();
    }

    public void OnChangeDefaultAI() => character.comAI.ChangeAIForce(znAIChangeType.Default);

    public void OnAIStateProcessType(znAIChangeType type) => character.comAI.ChangeAI(type);

    /// <param name="force">Also while the actor has no control of itself.</param>
    public void OnChangeAI(string aiState, bool force)
    {
        if (force) character.comAI.ChangeAIForce(znAIChangeType.Clear, aiState);
        else character.comAI.ChangeAI(znAIChangeType.Clear, aiState);
    }

    public void OnExcuteAIOrder(string aiOrder) => znAIOrderExecutor.Order(character, aiOrder);

    public void OnChangeAction(string actionName) => character.comAction.ChangeAction(actionName);

    public void OnAITerminal() => character.AddState(znCharacterState.DisableControl, true);

    public void OnRunSkill(int index) => character.comSkill.RunSkill(index);

    public void OnEndRunStartSkill() => character.cbEndStartSkill?.Invoke();

    public void OnRemoveBuffList(List<znBuffEffect> buffs)
    {
        if (character.comActor is { } role) role.OnRemoveBuffList(buffs);
    }
}
