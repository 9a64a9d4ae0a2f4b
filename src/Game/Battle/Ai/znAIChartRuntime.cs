namespace Wardens.Game;

/// <summary>A chart at work in one actor.</summary>
public sealed class znAIChartRuntime
{
    public string name { get; } = "";

    public znAIStateRuntime? currentState { get; private set; }

    public string GetCurrentState() => currentState?.stateName ?? "";

    public znAIStateRuntime? GetDefaultState() => null;
}

/// <summary>A state at work in one actor.</summary>
public sealed class znAIStateRuntime
{
    public string stateName { get; } = "";

    public string? actionName { get; }

    /// <summary>What was handed to this entry into the state.</summary>
    public znMetaBag aiValue { get; } = new();

    /// <summary>Seconds since the state began.</summary>
    public float accTime { get; private set; }
}
