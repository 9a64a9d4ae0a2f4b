using System.Text.Json;

namespace Wardens.Game;

/// <summary>What one kind of actor can do.</summary>
public sealed class znActionChartData : znChartData<znActionChartData>
{
    public znActionChartData(znXmlNode node)
    {
        name = node.Get("Name");
        node.CheckAttrs();
        foreach (var child in node.GetChilds())
            if (child.name == "Include") AddInclude(child);
            else if (child.name == "AnimationEventKey") animationEventKey = child.Get("Name");
            else if (child.name != "Action") child.ErrorPrint($"잘못된 Node [{child.name}]");
            else if (new znActionData(child) is var action && !actionList.TryAdd(action.name, action)) child.ErrorPrint($"{action.name} is there already");
    }

    /// <summary>Key of its set in Events.xml, which tells when something happens in its motions; none when nothing does.</summary>
    public string? animationEventKey { get; }

    public Dictionary<string, znActionData> actionList { get; } = [];

    /// <summary>The actions of the charts that it includes; of two with one name, that of the first.</summary>
    public Dictionary<string, znActionData> includeData { get; } = [];

    /// <summary>Its own action of that name, else one that it includes.</summary>
    public znActionData? GetActionData(string name) => actionList.GetValueOrDefault(name) ?? includeData.GetValueOrDefault(name);

    /// <summary>All actions, its own first.</summary>
    public IEnumerable<znActionData> Actions => actionList.Values.Concat(includeData.Values);

    protected override void Include(znActionChartData chart)
    {
        foreach (var action in chart.Actions) includeData.TryAdd(action.name, action);
    }
}

/// <summary>One action: its motions, how the actor moves meanwhile, and what happens.</summary>
public sealed class znActionData
{
    readonly znAttrFlags<znActionAttribute> attr;

    public znActionData(znXmlNode node)
    {
        name = node.Get("Name");
        attr = node.GetFlags<znActionAttribute>("Attribute");
        node.CheckAttrs();
        foreach (var child in node.GetChilds())
            switch (child.name)
            {
                case "Animation":
                    animationInfo.Add(child.Get("Name"));
                    break;
                case "AnimationEvent":
                    if (znAIEventLoader.Load(child) is { } process && !animationEvents.TryAdd((process.type, process.index), process))
                        child.ErrorPrint($"{process.type}{process.index} is there already");
                    break;
                case "Move" when IsAttribute(znActionAttribute.Move):
                    moveData = new() { moveType = child.Get("Type", znMoveType.ToTarget), speed = child.Get("Speed", 0f), isDataSpeed = child.Get("Speed").Length == 0 };
                    break;
                case "Move":
                    node.ErrorPrint("Action Attributes에 \"Move\"가 없는데 Move Node 존재 [Move]");
                    break;
                default:
                    child.ErrorPrint($"잘못된 Node [{child.name}]");
                    break;
            }
    }

    public string name { get; }
    public znMoveData? moveData { get; }

    /// <summary>The motions, of which one is played by chance.</summary>
    public List<string> animationInfo { get; } = [];

    public Dictionary<(znAnimationEventType Type, int Index), znAIEventLoader> animationEvents { get; } = [];

    /// <summary>True when it has any of these.</summary>
    public bool IsAttribute(znActionAttribute value) => attr.IsAttr(value);

    public string GetAnimation() => animationInfo.Count switch
    {
        0 => "",
        1 => animationInfo[0],
        _ => animationInfo[DataHost.Now.Random.Next(animationInfo.Count)],
    };

    /// <summary>The search for the targets of its blow.</summary>
    public znFindTargetData? GetFindData()
    {
        foreach (var process in animationEvents.Values)
            if (process is znAttackEventProcess { findData: { type: not znFindType.Position } attacked }) return attacked;
            else if (process is znIndicatorEventProcess { isSet: true, findData: { } shown }) return shown;
        return null;
    }

    public znProjectileData? GetProjectileData()
    {
        foreach (var process in animationEvents.Values)
            if (process is znAttackEventProcess { projectileKey: { Length: > 0 } key }) return znProjectileManager.Instance.GetData(key);
        return null;
    }
}

/// <summary>When something happens in the motions of one kind of actor.</summary>
public sealed class znAnimationEventData
{
    public string key { get; init; } = "";

    /// <summary>What happens in each motion. Several may share one list.</summary>
    public Dictionary<string, List<znAnimationEventElement>> dataList { get; } = [];
}

/// <summary>A moment of a motion, and which event of the running action happens then.</summary>
public sealed class znAnimationEventElement
{
    /// <summary>Seconds from the beginning of the motion.</summary>
    public float time { get; init; }

    public znAnimationEventType type { get; init; }
    public int index { get; init; }

    /// <summary>Reads what is written as JSON: { "time": 0.3, "eventType": "Attack", "index": 1 }.</summary>
    public static znAnimationEventElement Load(znXmlNode node)
    {
        try
        {
            var (time, kind, index) = JsonSerializer.Deserialize<Written>(node.Get("Value"), znJsonAssetLoader.Options)!;
            if (!Enum.TryParse<znAnimationEventType>(kind, out var type)) node.ErrorPrint($"Animation Event 비정상 {kind}");
            return new() { time = time, type = type, index = index };
        }
        catch (JsonException fault)
        {
            node.ErrorPrint(fault.Message);
            return new();
        }
    }

    sealed record Written(float time, string eventType, int index);
}
