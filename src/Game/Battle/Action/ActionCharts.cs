namespace Wardens.Game;

/// <summary>What one kind of actor can do.</summary>
public sealed class znActionChartData
{
    public string name { get; init; } = "";

    public Dictionary<string, znActionData> actionList { get; } = [];
}

/// <summary>One action: its motions, how the actor moves meanwhile, and what happens.</summary>
public sealed class znActionData
{
    public string name { get; init; } = "";

    public znMoveData? moveData { get; set; }

    /// <summary>True when it has any of these.</summary>
    public bool IsAttribute(znActionAttribute attr) => false;

    /// <summary>Whom its blow finds.</summary>
    public znFindTargetData? GetFindData() => null;

    public znProjectileData? GetProjectileData() => null;
}

/// <summary>When something happens in the motions of one kind of actor.</summary>
public sealed class znAnimationEventData
{
    public string key { get; init; } = "";
}
