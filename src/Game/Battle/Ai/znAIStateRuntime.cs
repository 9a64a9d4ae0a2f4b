namespace Wardens.Game;

/// <summary>The result of checking the branches of a state.</summary>
public enum znAIBranchResult { None, Change, AutoSkillCheck }

/// <summary>A state at work in one actor, which may enter it again and again.</summary>
/// <param name="actionName">What the actor does meanwhile; without an action the state ends as soon as it begins.</param>
public sealed class znAIStateRuntime(znCharacter owner, znAIStateData data, string actionName)
{
    /// <summary>The branches that may be taken only once and have been.</summary>
    readonly HashSet<znAIBranchData> _onceBranchData = [];

    float _accTimeCondition;
    bool _isDone;

    public string stateName => data.overrideState.Length > 0 ? data.overrideState : data.name;

    public string actionName { get; } = actionName;

    /// <summary>The file and line in which it is defined.</summary>
    public string place => data.place;

    /// <summary>The values that were given to the state when the actor entered it.</summary>
    public znMetaBag aiValue { get; } = new();

    /// <summary>Seconds since the state began.</summary>
    public float accTime { get; private set; }

    public znAIExeuteData? GetEndExecuteData() => data.end?.aiExecute;

    public void Clear() => aiValue.Clear();

    public void Reset()
    {
        _onceBranchData.Clear();
        _isDone = false;
        accTime = 0;
        // So that the branches are checked in the first frame.
        _accTimeCondition = data.update?.updateTime ?? 0;
    }

    public void Start()
    {
        Reset();
        owner.AddState(znCharacterState.DisableControl, actionName.Length > 0 && data.attr.IsAttr(znActionAttribute.DisableControl));
        owner.AddState(znCharacterState.CantFindEnemy, data.attr.IsAttr(znActionAttribute.CantFindTarget));
        if (UpdateAICondition(data.start) == znAIBranchResult.Change) return;
        if (actionName.Length > 0) owner.comEventReceiver.OnChangeAction(actionName);
        else ProcessAIStateEnd();
    }

    /// <summary>Checks the branches at intervals, but not while the actor is frozen.</summary>
    public znAIBranchResult Update(float seconds)
    {
        if (_isDone) return znAIBranchResult.None;
        accTime += seconds;
        if (data.update is not { updateTime: > 0 } update || owner.isDead || owner.IsState(znCharacterState.Freezing)) return znAIBranchResult.None;
        _accTimeCondition += seconds;
        if (_accTimeCondition < update.updateTime) return znAIBranchResult.None;
        _accTimeCondition %= update.updateTime;
        return UpdateAICondition(update);
    }

    public void End()
    {
        _isDone = true;
        ProcessAIStateEnd();
    }

    void ProcessAIStateEnd()
    {
        if (owner.isDead) owner.RemoveProcessByDead();
        if (UpdateAICondition(data.end) != znAIBranchResult.Change) RunAIExecute(data.end?.aiExecute);
    }

    /// <summary>Takes the first branch whose conditions hold.</summary>
    znAIBranchResult UpdateAICondition(znAIStateProcessData? phase)
    {
        if (phase is null) return znAIBranchResult.None;
        foreach (var branch in phase.branches)
        {
            if (branch.isOnce && _onceBranchData.Contains(branch) || !branch.Check(owner)) continue;
            if (branch.executeList is [{ type: znAIExecuteType.AutoSkill }, ..]) return znAIBranchResult.AutoSkillCheck;
            RunAIExecute(branch);
            // Added only now, because the branch may have led back to this state, which then clears the list.
            if (branch.isOnce && phase == data.update) _onceBranchData.Add(branch);
            return znAIBranchResult.Change;
        }
        return znAIBranchResult.None;
    }

    void RunAIExecute(znAIBranchData branch)
    {
        var executes = branch.executeList;
        if (executes.Count == 0) owner.comEventReceiver.OnChangeDefaultAI();
        else if (branch.isRandom) RunAIExecute(executes[DataHost.Now.Random.Next(executes.Count)]);
        else
            foreach (var execute in executes) RunAIExecute(execute);
    }

    void RunAIExecute(znAIExeuteData? execute)
    {
        if (data.attr.IsAttr(znActionAttribute.DisableControl)) owner.AddState(znCharacterState.DisableControl, false);
        if (data.attr.IsAttr(znActionAttribute.CantFindTarget)) owner.AddState(znCharacterState.CantFindEnemy, false);
        var receiver = owner.comEventReceiver;
        switch (execute)
        {
            case null:
                receiver.OnAIStateProcessType(znAIChangeType.Default);
                break;
            case { processType: not znAIChangeType.None }:
                receiver.OnAIStateProcessType(execute.processType);
                break;
            case { type: znAIExecuteType.AIState, value.Length: > 0 }:
                receiver.OnChangeAI(execute.value, owner.IsState(znCharacterState.CC));
                break;
            case { type: znAIExecuteType.AIChart }:
                owner.comAI.ChangeAIChart(execute.value);
                break;
            case { type: znAIExecuteType.AIOrder }:
                receiver.OnExcuteAIOrder(execute.value);
                break;
            case { type: znAIExecuteType.Skill }:
                receiver.OnRunSkill(execute.skill);
                break;
        }
    }
}
