namespace Wardens.Game;

/// <summary>Checks what the scripts of the fight and the tables ask of one another. What is wrong within a script is named when it is read.</summary>
public static class ScriptCheck
{
    static readonly string[] Strikes = ["hit", "release", "effect"];

    /// <summary>All faults. Tables and scripts have been read.</summary>
    public static IEnumerable<string> Run() => All<znDataInfoCharacter>().SelectMany(OfCharacter).Concat(All<znDataInfoSkill>().SelectMany(OfSkill)).Distinct();

    static IEnumerable<string> OfCharacter(znDataInfoCharacter row)
    {
        var ai = znAIDataRegistry.Instance.GetAIChartData(row.aiChart);
        var actions = znActionChartRegistry.Instance.GetActionChartData(row.actionChart);
        if (ai is null || actions is null)
        {
            yield return $"Character {row._key}: there is no chart {(ai is null ? row.aiChart : row.actionChart)}";
            yield break;
        }
        foreach (var state in ai.includeData.Concat(ai.stateDataList))
            if (state.actionName.Length > 0 && actions.GetActionData(state.actionName) is null && !state.actionName.StartsWith("Skill_", StringComparison.Ordinal))
                yield return $"Character {row._key}: {row.actionChart} has no action {state.actionName}, which {row.aiChart} needs";
        foreach (var skill in row.skillKeyList.Select(key => Find<znDataInfoSkill>(key)))
            if (skill is { aiState.Length: > 0 } && ai.includeData.Concat(ai.stateDataList).FirstOrDefault(state => state.name == skill.aiState) is var cast && (cast is null || actions.GetActionData(cast.actionName) is null))
                yield return $"Character {row._key}: {row.aiChart} or {row.actionChart} lacks {skill.aiState} for the skill {skill._key}";
        if (App.Current.Assets.Now<FigureData>(row.model) is not { Clips: var clips }) yield break;
        foreach (var fault in actions.actionList.Values.Concat(actions.includeData.Values).SelectMany(action => OfMotions(row.model, clips, actions, action))) yield return fault;
    }

    /// <summary>Compares when a blow lands with when it is seen to land.</summary>
    static IEnumerable<string> OfMotions(string model, ClipSet clips, znActionChartData chart, znActionData action)
    {
        var moments = chart.animationEventKey is { } key ? znActionChartRegistry.Instance.aniEventList.GetValueOrDefault(key)?.dataList : null;
        foreach (var motion in action.animationInfo.Where(clips.Has))
        {
            var events = moments?.GetValueOrDefault(motion) ?? [];
            foreach (var element in events)
                if (!action.animationEvents.ContainsKey((element.type, element.index)))
                    yield return $"{chart.name}: {action.name} has nothing for {element.type}{element.index}, which {chart.animationEventKey} calls in {motion}";
            if (!action.IsAttribute(znActionAttribute.Attack | znActionAttribute.Skill)) continue;
            var seen = clips[motion].Marks.Where(mark => Strikes.Contains(mark.Name)).Select(mark => mark.Time);
            var done = events.Where(element => element.type == znAnimationEventType.Attack).Select(element => element.time);
            if (!seen.SequenceEqual(done)) yield return $"{model}: {motion} strikes at [{string.Join(' ', seen)}], {chart.animationEventKey} of Events.xml at [{string.Join(' ', done)}]";
        }
    }

    static IEnumerable<string> OfSkill(znDataInfoSkill row)
    {
        if (row.findTarget.Length > 0 && znFindTargetTable.Instance.GetData(row.findTarget) is null) yield return $"Skill {row._key}: there is no search {row.findTarget}";
        if (row.autoState.Length > 0 && znAIDataRegistry.Instance.GetAIStateData(row.autoState) is null) yield return $"Skill {row._key}: there is no state {row.autoState}";
    }
}
