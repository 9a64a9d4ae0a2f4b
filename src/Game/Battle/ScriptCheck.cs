/*
 * Compares the names and times that the fight's scripts, the tables, the assets and the code use
 * for one another, and gives a line of text for what does not match. Run fills the registries,
 * collects the known sounds and AI states, and hands rows and charts to the Of… methods. Those are
 * iterators, so they do nothing until Run's final list draws on them, and by then the shared
 * registry instances must be filled. Small helpers tell whether a name exists or which events a
 * motion has.
 */
namespace Wardens.Game;

/// <summary>Checks what the scripts of the fight and the tables ask of one another. What is wrong within a script is named when it is read.</summary>
public static class ScriptCheck
{
    /// <summary>Figures taller than this reach into the interface of a wide window when the camera is closer than usual.</summary>
    const float Tall = 420, UsualView = 6;

    /// <summary>
    /// Names of the clip marks that count as a visible blow; OfMotions ignores marks with other
    /// names.
    /// </summary>
    static readonly string[] Strikes = ["hit", "release", "effect"];

    /// <summary>Reads the scripts and gives all that does not fit. The tables have been read.</summary>
    public static List<string> Run()
    {
        // These loads come first because the set of states below is built at once from the AI
        // charts, and the checks look names up in the other registries.
        znFindTargetTable.Instance.Init();
        znProjectileManager.Instance.Init();
        znEffectManager.Instance.Init();
        znAIDataRegistry.Instance.Init();
        znActionChartRegistry.Instance.Init();
        var sounds = znXmlDocument.LoadAll("SoundList", "Sound").Select(sound => sound.Get("Name")).ToHashSet();
        var states = znAIDataRegistry.Instance.Charts.SelectMany(StatesOf).ToHashSet();
        // A name that ends in an underscore is treated as a beginning: AIS_Skill_ passes when any
        // state starts with it. Other names need a state spelled exactly the same, in whichever
        // chart.
        var named = CodeNames.In(typeof(ScriptCheck).Assembly).Where(name => name.StartsWith("AIS_", StringComparison.Ordinal)
            && !states.Any(state => name.EndsWith('_') ? state.StartsWith(name, StringComparison.Ordinal) : state == name)).Select(name => $"The code asks for the state {name}");
        var characters = All<znDataInfoCharacter>();
        // Characters can share an action chart, so repeats are dropped. A character whose chart is
        // missing falls out here and is named by OfCharacter instead.
        var charts = characters.Select(row => znActionChartRegistry.Instance.GetActionChartData(row.actionChart)).OfType<znActionChartData>().Distinct();
        // The last Distinct matters because some lines name only a model or a search: two
        // characters with the same model would both report the same missing skin.
        return [.. characters.SelectMany(OfCharacter).Concat(All<znDataInfoSkill>().SelectMany(OfSkill)).Concat(All<znDataInfoBuff>().SelectMany(row => OfBuff(row, states)))
            .Concat(All<znDataInfoBuffCondition>().Where(row => !IsSound(row)).Select(row => $"BuffCondition {row._key}: {row.type} has no \"{row.param1}\" \"{row.param2}\""))
            .Concat(All<znDataInfoSector>().SelectMany(OfSector)).Concat(charts.SelectMany(chart => OfChart(chart, sounds, states)))
            .Concat(znAIDataRegistry.Instance.Charts.SelectMany(OfChart))
            .Concat(znAIDataRegistry.Instance.Orders.SelectMany(order => OfOrder(order, states))).Concat(named).Distinct()];
    }

    /// <summary>An actor sent to a state that his chart lacks falls back to his default state, and may stand there for ever.</summary>
    static IEnumerable<string> OfChart(znAIChartData chart)
    {
        // Only this chart's own states count here, not those of all charts, since a state that
        // exists elsewhere does not help an actor who runs this chart.
        var states = StatesOf(chart).ToHashSet();
        // A state without data contributes no Executes, so the message is reached only where data
        // exists, and its null-forgiving operator relies on that.
        foreach (var state in chart.States)
            foreach (var execute in state.data?.Executes ?? [])
                if (!IsThere(execute, states)) yield return $"{state.data!.place}: {chart.name} has no {execute.value}, to which {state.name} leads";
    }

    /// <summary>Any actor may receive an order, so the state it leads to must exist in at least one chart.</summary>
    static IEnumerable<string> OfOrder(znAIOrderData order, HashSet<string> states)
    {
        if (order.executeData is { } execute && !IsThere(execute, states)) yield return $"Order {order.name}: there is no {execute.value}";
        // The param is looked up as a search only for these two order types; for others it is not
        // examined.
        if (order.orderType is znAIOrderType.FindData or znAIOrderType.TargetPosition && znFindTargetTable.Instance.GetData(order.param) is null)
            yield return $"Order {order.name}: there is no search {order.param}";
    }

    /// <summary>
    /// The checks do not exclude one another, so one row can give up to four lines. The states are
    /// those of all charts together, as a row does not say whose chart its target will have.
    /// </summary>
    static IEnumerable<string> OfBuff(znDataInfoBuff row, HashSet<string> states)
    {
        if (!znBuffEffect.Kinds.ContainsKey(row.type)) yield return $"Buff {row._key}: nothing does what {row.type} says";
        // A key of 0 or less means no condition. Past that, only a row that is found and has a
        // type other than None is compared with the kinds that the code can make.
        if (row.conditionKey > 0 && Find<znDataInfoBuffCondition>(row.conditionKey) is { type: not znE_BUFF_CONDITION_TYPE.None and var type }
            && !znBuffCondition.Kinds.ContainsKey(type))
            yield return $"BuffCondition {row.conditionKey}: nothing does what {type} says";
        if (row.effect.Length > 0 && !HasEffect(row.effect)) yield return $"Buff {row._key}: there is no effect {row.effect}";
        if (row is { type: znE_BUFF_TYPE.CC, param2: { Length: > 0 } state } && !states.Contains(state)) yield return $"Buff {row._key}: there is no state {state}";
    }

    /// <summary>True when the names in a condition exist. A misspelled one would match no character, or all of them.</summary>
    static bool IsSound(znDataInfoBuffCondition row) => row.type switch
    {
        znE_BUFF_CONDITION_TYPE.DamageCount or znE_BUFF_CONDITION_TYPE.ApplyBuff or znE_BUFF_CONDITION_TYPE.DamageTargetBuffApply =>
            Cells.IsNameOrEmpty<znConditionApplyTarget>(row.param1),
        znE_BUFF_CONDITION_TYPE.DamageBuffCount => int.TryParse(row.param1, out _)
            || Cells.IsNameOrEmpty<znE_BUFF_APPLY_TYPE>(row.param1) || Cells.IsNameOrEmpty<znE_BUFF_TYPE>(row.param1),
        znE_BUFF_CONDITION_TYPE.DamageCharacterCount => Cells.IsNameOrEmpty<znTeamType>(row.param1)
            && (Cells.IsNameOrEmpty<znClassType>(row.param2) || Cells.IsNameOrEmpty<znCharacterType>(row.param2)),
        znE_BUFF_CONDITION_TYPE.DamageCharacterType =>
            Cells.IsNameOrEmpty<znConditionApplyTarget>(row.param1) && (Cells.IsNameOrEmpty<znTribeType>(row.param2) || Cells.IsNameOrEmpty<znCharacterType>(row.param2)),
        znE_BUFF_CONDITION_TYPE.Cancel => Cells.IsNameOrEmpty<znCharacterState>(row.param2),
        _ => true,
    };

    /// <summary>
    /// The caller decides how strict a state check is: OfChart passes the states of one chart,
    /// OfOrder those of all charts. Pop for a state and Data for a chart are accepted without a
    /// lookup, and so are execute types not listed here.
    /// </summary>
    static bool IsThere(znAIExeuteData execute, HashSet<string> states) => execute.type switch
    {
        znAIExecuteType.AIState => execute.value is "" or "Pop" || states.Contains(execute.value),
        znAIExecuteType.AIChart => execute.value == "Data" || znAIDataRegistry.Instance.Charts.Any(chart => chart.name == execute.value),
        znAIExecuteType.AIOrder => znAIDataRegistry.Instance.Orders.Any(order => order.name == execute.value),
        _ => true,
    };

    /// <summary>The names by which the states of a chart are reached.</summary>
    static IEnumerable<string> StatesOf(znAIChartData chart) => chart.States.SelectMany(state => (string[])[state.name, state.data?.overrideState ?? ""]);

    /// <summary>What a battle could not begin without.</summary>
    static IEnumerable<string> OfSector(znDataInfoSector row)
    {
        if (!App.Current.Assets.Has(row.mapPrefab)) yield return $"Sector {row._key}: there is no place {row.mapPrefab}";
        if (!App.Current.Assets.Has(row.spawnPrefab)) yield return $"Sector {row._key}: there is no layout {row.spawnPrefab}";
        // The figure is loaded only when the camera is closer than UsualView. With a CameraSize of
        // 5, a figure whose top is at 430 is reported and one at exactly 420 is not; with a
        // CameraSize of 6 the height is never read.
        foreach (var foe in row.groupList.SelectMany(group => group.dataList).Select(spawn => Find<znDataInfoCharacter>(spawn.characterKey)).OfType<znDataInfoCharacter>())
            if (!App.Current.Assets.Has(foe.model)) yield return $"Sector {row._key}: {foe._key} has no figure {foe.model}";
            else if (row.cameraSize < UsualView && App.Current.Assets.LoadNow<FigureData>(foe.model) is { Bounds.Max.Y: > Tall })
                yield return $"Sector {row._key}: {foe.model} is too tall for a CameraSize of {row.cameraSize}";
    }

    static IEnumerable<string> OfCharacter(znDataInfoCharacter row)
    {
        var ai = znAIDataRegistry.Instance.GetAIChartData(row.aiChart);
        var chart = znActionChartRegistry.Instance.GetActionChartData(row.actionChart);
        // Everything further down needs both charts, so the method ends here. If both are missing
        // only the AI chart is named, and the action chart shows up in a later run.
        if (ai is null || chart is null)
        {
            yield return $"Character {row._key}: there is no chart {(ai is null ? row.aiChart : row.actionChart)}";
            yield break;
        }
        // A key without a skill row gives null, which fails the length test and drops out. The
        // list is kept because the choice of needed states searches it again.
        var casts = row.skillKeyList.Select(key => Find<znDataInfoSkill>(key)?.aiState).Where(state => state?.Length > 0).ToList();
        foreach (var state in casts)
            if (ai.States.All(known => known.name != state)) yield return $"Character {row._key}: {row.aiChart} has no state {state} for a skill";
        // If no figure is loaded, the skin and motion tests compare null with false and report
        // nothing, so silence about a model does not prove that it exists.
        var figure = App.Current.Assets.LoadNow<FigureData>(row.model);
        var skins = (row.costumeGroup?.costumeList ?? []).Where(costume => costume.model != "default").Select(costume => costume.model)
            .Concat(All<znDataInfoSpecialWeapon>().Where(weapon => weapon.ownerKey == row._key).Select(weapon => weapon.skinName));
        foreach (var skin in skins)
            if (figure?.HasSkin(skin) == false) yield return $"{row.model} has no skin {skin}";
        var clips = figure?.Clips;
        // A chart has states for more skills than any one character has, so only those of his own skills need an action.
        var needed = ai.States.Where(state => state.actionName.Length > 0
            && (casts.Contains(state.name) || !state.name.StartsWith("AIS_Skill_", StringComparison.Ordinal)));
        // Find stops at the first motion that the clips lack, so an action with two missing
        // motions names the second only once the first is there.
        foreach (var state in needed)
            if (chart.GetActionData(state.actionName) is not { } action)
                yield return $"Character {row._key}: {row.actionChart} has no action {state.actionName}, which {row.aiChart} needs";
            else if (action.animationInfo.Find(motion => clips?.Has(motion) == false) is { } missing)
                yield return $"{row.model} has no motion {missing}, which {action.name} of {row.actionChart} plays";
        if (clips is null) yield break;
        // Unlike the loop above, this takes its actions from the whole chart, whether or not this
        // character needs them. It runs per character because the clips belong to the model while
        // the event times belong to the chart.
        foreach (var fault in chart.Actions.Where(action => action.IsAttribute(znActionAttribute.Attack | znActionAttribute.Skill))
            .SelectMany(action => OfMotions(row.model, clips, chart, action)))
            yield return fault;
    }

    /// <summary>Compares when a blow lands with when it is seen to land.</summary>
    static IEnumerable<string> OfMotions(string model, ClipSet clips, znActionChartData chart, znActionData action)
    {
        // Motions that the model lacks are skipped, since their clip is indexed next.
        foreach (var motion in action.animationInfo.Where(clips.Has))
        {
            var seen = clips[motion].Marks.Where(mark => Strikes.Contains(mark.Name)).Select(mark => mark.Time);
            var done = Moments(chart, motion).Where(element => element.type == znAnimationEventType.Attack).Select(element => element.time);
            // Number, order and values must all agree, with no tolerance. Marks at 0.2 and 0.5
            // against a single Attack event at 0.2 are reported; a motion with neither marks nor
            // Attack events passes.
            if (!seen.SequenceEqual(done))
                yield return $"{model}: {motion} strikes at [{string.Join(' ', seen)}], {chart.animationEventKey} of Events.xml at [{string.Join(' ', done)}]";
        }
    }

    static IEnumerable<string> OfChart(znActionChartData chart, HashSet<string> sounds, HashSet<string> states)
    {
        foreach (var action in chart.Actions)
        {
            // Type and index together form the key: a moment of Attack with index 1 is not served
            // by an entry for Attack with index 0.
            foreach (var element in action.animationInfo.SelectMany(motion => Moments(chart, motion)))
                if (!action.animationEvents.ContainsKey((element.type, element.index)))
                    yield return $"{chart.name}: {action.name} has nothing for {element.type}{element.index}, which {chart.animationEventKey} of Events.xml calls";
            // The chain gives at most one line per process, and for a process with several unknown
            // sounds only the first is named.
            foreach (var process in action.animationEvents.Values.SelectMany(process => process.All))
                if (process is znAttackEventProcess { projectileKey: { Length: > 0 } shot } && znProjectileManager.Instance.GetData(shot) is null)
                    yield return $"{chart.name}: there is no projectile {shot}";
                else if (process is znEffectEventProcess { name: var played } && !HasEffect(played)) yield return $"{chart.name}: there is no effect {played}";
                else if (process is znAIEventReaction { name: { Length: > 0 } flinch } && !states.Contains(flinch)) yield return $"{chart.name}: there is no state {flinch}";
                else if (process is znAIEventTimeline { name: var clip } && !App.Current.Assets.Has(clip)) yield return $"{chart.name}: there is no layout {clip}";
                else if (process is znAIEventPlay { sounds: var names } && Array.Find(names, name => !sounds.Contains(name)) is { } silent)
                    yield return $"{chart.name}: there is no sound {silent}";
        }
    }

    static IEnumerable<string> OfSkill(znDataInfoSkill row)
    {
        // Null stands both for a skill that names no search and for one whose search is unknown,
        // so the next line tests the name's length again.
        var search = row.findTarget.Length > 0 ? znFindTargetTable.Instance.GetData(row.findTarget) : null;
        if (search is null && row.findTarget.Length > 0) yield return $"Skill {row._key}: there is no search {row.findTarget}";
        if (search is { indicatorKey: { Length: > 0 } field } && !App.Current.Assets.Has(field)) yield return $"{search.name}: there is no layout {field}";
        if (row.effect.Length > 0 && !HasEffect(row.effect)) yield return $"Skill {row._key}: there is no effect {row.effect}";
        // znSkill.CreateAutoState returns early when this lookup fails, and automatic battle would
        // then have no autoState for the skill.
        if (row.autoState.Length > 0 && znAIDataRegistry.Instance.GetAIStateData(row.autoState) is null) yield return $"Skill {row._key}: there is no state {row.autoState}";
    }

    /// <summary>True when a name leads to something that can be played.</summary>
    static bool HasEffect(string name) => znEffectManager.Instance.GetData(name) is { effectPrefab: var address } && App.Current.Assets.Has(address);

    /// <summary>
    /// A chart without an event key, an unknown key and a motion without entries all give an empty
    /// list, so callers need no null check.
    /// </summary>
    static List<znAnimationEventElement> Moments(znActionChartData chart, string motion) =>
        chart.animationEventKey is { } key ? znActionChartRegistry.Instance.aniEventList.GetValueOrDefault(key)?.dataList.GetValueOrDefault(motion) ?? [] : [];
}
