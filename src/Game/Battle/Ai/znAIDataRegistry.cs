/*
 * Holds the AI charts, states and orders in three dictionaries that Init fills from named XML
 * lists. Init has to run before a lookup can find anything, and running it again replaces the
 * earlier records. The three getters share Find, so a missing name is logged and comes back as
 * null; znAIComponent.Init and znAIOrderExecutor.Order then stop without changing anything.
 */
namespace Wardens.Game;

/// <summary>The AI of all characters: charts, their states, and the orders that they give one another.</summary>
public sealed class znAIDataRegistry : znSingleton<znAIDataRegistry>
{
    const string AI_CHART_LIST = "AIChartList", AI_STATE_LIST = "AIStateList", AI_ORDER_LIST = "AIOrderList";

    readonly Dictionary<string, znAIChartData> _aiChartData = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, znAIStateData> _aiStateData = new(StringComparer.OrdinalIgnoreCase);
    readonly Dictionary<string, znAIOrderData> _aiOrderData = new(StringComparer.OrdinalIgnoreCase);

    public IEnumerable<znAIChartData> Charts => _aiChartData.Values;

    public IEnumerable<znAIOrderData> Orders => _aiOrderData.Values;

    public void Init()
    {
        _aiChartData.Clear();
        _aiStateData.Clear();
        _aiOrderData.Clear();
        znXmlDocument.LoadNamed(AI_CHART_LIST, "AIChart", node => new(node), _aiChartData);
        znXmlDocument.LoadNamed(AI_STATE_LIST, "AIState", node => new(node), _aiStateData);
        znXmlDocument.LoadNamed(AI_ORDER_LIST, "AIOrder", znAIOrderData.Load, _aiOrderData);
        // Linking waits until the lists are loaded, because both Link calls are handed whole
        // dictionaries to look in, wherever in the lists a record stands.
        foreach (var chart in _aiChartData.Values)
        {
            chart.Link("AIChart", _aiChartData);
            foreach (var state in chart.stateDataList) state.Link(_aiStateData);
        }
    }

    public znAIChartData? GetAIChartData(string name) => Find(_aiChartData, name, "Not Exist AIChart ");

    public znAIStateData? GetAIStateData(string name) => Find(_aiStateData, name, "Not Exist AIState - ");

    public znAIOrderData? GetAIOrderData(string name) => Find(_aiOrderData, name, "Not Exist Order - ");

    static T? Find<T>(Dictionary<string, T> records, string name, string fault) where T : class
    {
        // The dictionaries ignore case, so "ais_dead" finds a record named "AIS_Dead".
        if (records.TryGetValue(name, out var record)) return record;
        Log.ErrorOnce(fault + name);
        return null;
    }
}
