namespace Wardens.Game;

/// <summary>An action chart at work in one actor.</summary>
public sealed class znActionChartRuntime(znCharacter owner, znActionChartData data)
{
    readonly znAnimationEventParam _param = new();

    public znActionData? prevAction { get; private set; }

    public znActionData? currentAction { get; private set; }

    /// <summary>All that can happen in any of its actions.</summary>
    public IEnumerable<znAIEventLoader> Parts => data.Actions.SelectMany(action => action.animationEvents.Values).SelectMany(part => part.All);

    /// <summary>Its own action of that name, else one that its chart includes.</summary>
    public znActionData? GetActionData(string name) => data.GetActionData(name);

    /// <summary>Begins an action; false, with a line in the log, when the chart has none of that name.</summary>
    public bool ChangeAction(string actionName)
    {
        if (GetActionData(actionName) is not { } action)
        {
            Log.ErrorOnce($"{owner.Node.Name} 해당액션이 없음 - {actionName}");
            return false;
        }
        (prevAction, currentAction) = (currentAction, action);
        return true;
    }

    /// <summary>Runs the event that the running action has for this type and index.</summary>
    public void ProcessEvent(znAnimationEventType type, int index)
    {
        if (currentAction is not { } action) return;
        if (!action.animationEvents.TryGetValue((type, index), out var process))
        {
            Log.ErrorOnce($"Action [{action.name}] AnimationEvent 데이터가 없음 [{type}{index}]");
            return;
        }
        (_param.target, _param.position, _param.isTargetEvent) = (owner.comAI.captureTarget, owner.position, false);
        process.Process(owner, _param);
    }
}
