namespace Wardens.Game;

/// <summary>All charts, states and orders of the AI scripts, by name.</summary>
public sealed class znAIDataRegistry : znSingleton<znAIDataRegistry>
{
    public void Init()
    {
    }

    public void Reset() => Init();

    public znAIChartData? GetAIChartData(string name) => null;

    public znAIStateData? GetAIStateData(string name) => null;

    public znAIOrderData? GetAIOrderData(string name) => null;
}
