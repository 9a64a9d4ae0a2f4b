namespace Wardens.Game;

/// <summary>How an AI leaves its state: Default returns to the default state without a target, Clear keeps the target and can lead on to a named state.</summary>
public enum znAIChangeType { None, Default, Clear }

public enum znAIExecuteType { None, AIState, AIChart, AIOrder, Skill, AutoSkill }

public enum znAIOrderType { SetTarget, RandomMove, ChangeChart, MemberFormation, ResetPosition, FindData, RandomSpeech, MoveDistance, TargetPosition }

/// <summary>Who hears an order.</summary>
public enum znAIOrderRange { Self, Ally, Enemy, SpawnGroup, DeckMember, Leaders, System }

/// <summary>The states that an actor can be in.</summary>
public sealed class znAIChartData : znChartData<znAIChartData>
{
    public znAIChartData(znXmlNode node)
    {
        name = node.Get("Name");
        node.CheckAttrs();
        foreach (var child in node.GetChilds())
            if (child.name == "Include") AddInclude(child);
            else if (child.name == "State") stateDataList.Add(new(child));
            else child.ErrorPrint($"잘못된 Node [{child.name}]");
    }

    public List<znAIChartStateData> stateDataList { get; } = [];

    /// <summary>The states of the charts that it includes, the innermost first.</summary>
    public List<znAIChartStateData> includeData { get; } = [];

    /// <summary>All states, those of the chart itself last.</summary>
    public IEnumerable<znAIChartStateData> States => includeData.Concat(stateDataList);

    protected override void Include(znAIChartData chart) => includeData.AddRange(chart.States);
}

/// <summary>A state in a chart, and what is done meanwhile.</summary>
public sealed class znAIChartStateData
{
    readonly znXmlNode _node;

    public znAIChartStateData(znXmlNode node)
    {
        _node = node;
        name = node.Get("Name");
        actionName = node.Get("ActionName");
        isDefalt = node.Get("IsDefault", false);
        node.CheckAttrs();
    }

    public string name { get; }

    /// <summary>Empty for a state that ends as soon as it begins.</summary>
    public string actionName { get; }

    /// <summary>The state of an actor with nothing else to do.</summary>
    public bool isDefalt { get; }

    /// <summary>What happens in the state; none when there is no such state.</summary>
    public znAIStateData? data { get; private set; }

    public void Link(IReadOnlyDictionary<string, znAIStateData> states)
    {
        if (states.TryGetValue(name, out var state)) data = state;
        else _node.ErrorPrint($"Not Exist AIState - {name}");
    }
}

/// <summary>What an actor checks and does in a state: at its start, at intervals, and at its end.</summary>
public sealed class znAIStateData
{
    public znAIStateData(znXmlNode node)
    {
        (name, place) = (node.Get("Name"), node.place);
        overrideState = node.Get("Override");
        attr = node.GetFlags<znActionAttribute>("Attribute");
        node.CheckAttrs();
        foreach (var child in node.GetChilds())
            switch (child.name)
            {
                case "Start":
                    start = new(child);
                    break;
                case "Update":
                    update = new(child);
                    break;
                case "End":
                    end = new(child);
                    break;
                case "Terminal":
                    break;
                default:
                    child.ErrorPrint($"잘못된 Node [{child.name}]");
                    break;
            }
    }

    public string name { get; }

    /// <summary>The file and line in which it is defined.</summary>
    public string place { get; }

    /// <summary>The state of the chart that this one takes the place of; empty for none.</summary>
    public string overrideState { get; }

    public znAttrFlags<znActionAttribute> attr { get; }
    public znAIStateProcessData? start { get; }
    public znAIStateProcessData? update { get; private set; }
    public znAIStateProcessData? end { get; }

    /// <summary>All that can come of it.</summary>
    public IEnumerable<znAIExeuteData> Executes =>
        from phase in (znAIStateProcessData?[])[start, update, end]
        where phase is not null
        from execute in phase.branches.SelectMany(branch => branch.executeList).Append(phase.aiExecute)
        where execute is not null
        select execute;

    /// <summary>The same for one skill: where a condition asks for the reach of the skill, it looks for the targets of the skill.</summary>
    public znAIStateData ForSkill(znFindTargetData findData)
    {
        var copy = (znAIStateData)MemberwiseClone();
        copy.update = update?.ForSkill(findData);
        return copy;
    }
}

/// <summary>A phase of a state: branches, of which the first whose conditions hold is taken.</summary>
public sealed class znAIStateProcessData
{
    public znAIStateProcessData(znXmlNode node)
    {
        updateTime = node.Get("UpdateTime", 0f);
        node.CheckAttrs();
        foreach (var child in node.GetChilds())
            if (child.name == "BranchData") branches.Add(new(child));
            else if (child.name == "ExecuteData" && node.name == "End") aiExecute = znAIExeuteData.Load(child);
            else child.ErrorPrint($"잘못된 Node [{child.name}]");
        if (node.name == "End" && aiExecute is null) node.ErrorPrint("AIExeuteData 없음");
        if (node.name != "Update" || branches.Count == 0 || updateTime > 0) return;
        node.ErrorPrint("BranchData가 있으면 UpdateTime은 time > 0여야 한다");
        branches.Clear();
    }

    public List<znAIBranchData> branches { get; private set; } = [];

    /// <summary>Seconds between two looks at the branches.</summary>
    public float updateTime { get; }

    /// <summary>What ends the state when no branch was taken.</summary>
    public znAIExeuteData? aiExecute { get; }

    public znAIStateProcessData ForSkill(znFindTargetData findData)
    {
        var copy = (znAIStateProcessData)MemberwiseClone();
        copy.branches = branches.ConvertAll(branch => branch.ForSkill(findData));
        return copy;
    }
}

/// <summary>What is done when some conditions hold.</summary>
public sealed class znAIBranchData
{
    public znAIBranchData(znXmlNode node)
    {
        isRandom = node.Get("Random", false);
        isOnce = node.Get("Once", false);
        node.CheckAttrs();
        foreach (var child in node.GetChilds())
            switch (child.name)
            {
                case "ConditionData":
                    if (znAIConditionData.Load(child) is { } condition) conditionList.Add(condition);
                    break;
                case "ExecuteData":
                    if (znAIExeuteData.Load(child) is { } execute) executeList.Add(execute);
                    break;
                case "Break":
                    break;
                default:
                    child.ErrorPrint($"잘못된 Node [{child.name}]");
                    break;
            }
        if (executeList.Count == 0) node.ErrorPrint("AIExeuteData 없음!");
        for (var i = 0; i < conditionList.Count; i++)
            if (conditionList[i].op == znAIConditionOp.None != (i == 0)) node.ErrorPrint("AiCondition OP가 비정상! 첫번째는 [OP=None]");
    }

    /// <summary>Does one of its things by chance, not all.</summary>
    public bool isRandom { get; }

    /// <summary>Is taken once while the state lasts.</summary>
    public bool isOnce { get; }

    public List<znAIConditionData> conditionList { get; private set; } = [];
    public List<znAIExeuteData> executeList { get; } = [];

    public znAIBranchData ForSkill(znFindTargetData findData)
    {
        var copy = (znAIBranchData)MemberwiseClone();
        copy.conditionList = conditionList.ConvertAll(condition => condition.ForSkill(findData));
        return copy;
    }

    /// <summary>Evaluates the conditions from left to right until the answer is certain. One without an operator ignores those before it.</summary>
    public bool Check(znCharacter owner)
    {
        var holds = conditionList.Count == 0;
        foreach (var condition in conditionList)
        {
            if (IsCertain(condition.op, holds)) break;
            holds = condition.Run(owner);
            if (IsCertain(condition.op, holds)) break;
        }
        return holds;
    }

    static bool IsCertain(znAIConditionOp op, bool holds) => op == (holds ? znAIConditionOp.Or : znAIConditionOp.And);
}

/// <summary>Something that an AI does: it goes to another state or chart, gives an order or uses a skill.</summary>
public sealed class znAIExeuteData
{
    public znAIChangeType processType { get; private set; }
    public znAIExecuteType type { get; private set; }

    /// <summary>The name of the state, chart or order.</summary>
    public string value { get; private set; } = "";

    /// <summary>The number of the skill.</summary>
    public int skill { get; private set; }

    public string param { get; private set; } = "";

    /// <summary>None, with a line in the log, when the element says nothing that can be done.</summary>
    public static znAIExeuteData? Load(znXmlNode node)
    {
        var data = new znAIExeuteData { param = node.Get("Param") };
        data.Take(node.Get("ExecuteAI"), znAIExecuteType.AIState);
        data.Take(node.Get("ExecuteAIChart"), znAIExecuteType.AIChart);
        data.Take(node.Get("ExecuteOrder"), znAIExecuteType.AIOrder);
        data.Take(node.Get("ExecuteSkill"), znAIExecuteType.Skill);
        data.Take(node.Get("ExecuteAutoSkill"), znAIExecuteType.AutoSkill);
        node.CheckAttrs();
        if (data.type == znAIExecuteType.AIState && Enum.TryParse<znAIChangeType>(data.value, out var change))
        {
            (data.processType, data.value) = (change, "");
            if (change != znAIChangeType.Default) node.ErrorPrint("ExecuteAI의 예약어는 (Default, Pop)이외에 사용할 수 없음");
        }
        if (data.type == znAIExecuteType.Skill)
        {
            if (!int.TryParse(data.value, out var skill))
            {
                node.ErrorPrint("ExecuteSkill 비정상");
                return null;
            }
            data.skill = skill;
        }
        if (data.type != znAIExecuteType.None) return data;
        node.ErrorPrint("AIExeuteData가 없음!");
        return null;
    }

    void Take(string text, znAIExecuteType kind)
    {
        if (text.Length > 0) (type, value) = (kind, text);
    }
}

/// <summary>A command that one gives to many.</summary>
public sealed class znAIOrderData
{
    public string name { get; private init; } = "";
    public znAIOrderType orderType { get; private init; }
    public znAIOrderRange orderRange { get; private init; }
    public string param { get; private init; } = "";

    /// <summary>What each receiver then does.</summary>
    public znAIExeuteData? executeData { get; private set; }

    /// <summary>None, with a line in the log, for an order to give an order.</summary>
    public static znAIOrderData? Load(znXmlNode node)
    {
        var order = new znAIOrderData
        {
            name = node.Get("Name"), orderType = node.Get("OrderType", znAIOrderType.SetTarget),
            orderRange = node.Get("OrderRange", znAIOrderRange.Self), param = node.Get("Param"),
        };
        node.CheckAttrs();
        foreach (var child in node.GetChilds())
            if (child.name == "ExecuteData") order.executeData = znAIExeuteData.Load(child);
            else child.ErrorPrint($"잘못된 Node [{child.name}]");
        if (order.executeData?.type != znAIExecuteType.AIOrder) return order;
        node.ErrorPrint("Order의 ExcuteData가 Order일 수 없음!");
        return null;
    }
}
