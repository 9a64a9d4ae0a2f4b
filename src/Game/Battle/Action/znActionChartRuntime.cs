namespace Wardens.Game;

/// <summary>An action chart at work in one actor.</summary>
public sealed class znActionChartRuntime
{
    public znActionData? prevAction { get; private set; }

    public znActionData? currentAction { get; private set; }

    public znActionData? GetActionData(string name) => null;

    /// <summary>Lets happen what the running action has for such a moment.</summary>
    public void ProcessEvent(znAnimationEventType type, int index)
    {
    }
}
