namespace Wardens.Game;

/// <summary>How an AI changes: back to its default state without a target, or to a state of that name.</summary>
public enum znAIChangeType { None, Default, Clear }

/// <summary>What an order prepares.</summary>
public enum znAIOrderType { SetTarget, RandomMove, ChangeChart, MemberFormation, ResetPosition, FindData, RandomSpeech, MoveDistance, TargetPosition }

/// <summary>The states between which an actor changes.</summary>
public sealed class znAIChartData
{
    public string name { get; init; } = "";
}

/// <summary>What an actor checks and does in a state.</summary>
public sealed class znAIStateData
{
    public string name { get; init; } = "";
}

/// <summary>What one actor can tell others to do.</summary>
public sealed class znAIOrderData
{
    public string name { get; init; } = "";
}
