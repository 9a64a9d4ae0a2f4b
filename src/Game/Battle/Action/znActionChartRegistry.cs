namespace Wardens.Game;

/// <summary>All action charts, and the moments of the motions at which something happens.</summary>
public sealed class znActionChartRegistry : znSingleton<znActionChartRegistry>
{
    /// <summary>By the key that a chart names.</summary>
    public Dictionary<string, znAnimationEventData> aniEventList { get; } = [];

    public void Init()
    {
    }

    public void Reset() => Init();

    public znActionChartData? GetActionChartData(string chartName) => null;
}
