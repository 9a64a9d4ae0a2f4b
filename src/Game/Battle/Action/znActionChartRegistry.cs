namespace Wardens.Game;

/// <summary>All action charts, and the moments of the motions at which something happens.</summary>
public sealed class znActionChartRegistry : znSingleton<znActionChartRegistry>
{
    const string ACTION_CHART_LIST = "ActionChartList", ANI_EVENTS = "Events";

    readonly Dictionary<string, znActionChartData> actionChartList = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>By the key that a chart names.</summary>
    public Dictionary<string, znAnimationEventData> aniEventList { get; } = [];

    /// <summary>Events of motions that several kinds of actor share.</summary>
    public Dictionary<string, List<znAnimationEventElement>> commonAniEvents { get; } = [];

    public void Init()
    {
        actionChartList.Clear();
        aniEventList.Clear();
        commonAniEvents.Clear();
        znXmlDocument.LoadNamed(ACTION_CHART_LIST, "ActionChart", node => new(node), actionChartList);
        foreach (var chart in actionChartList.Values) chart.Link("ActionChart", actionChartList);
        if (znXmlDocument.LoadAsset(ANI_EVENTS) is not { } root) return;
        foreach (var common in root.GetChilds("CommonEvents").SelectMany(group => group.GetChilds()))
            if (!commonAniEvents.TryAdd(common.name, Moments(common))) common.ErrorPrint($"{common.name} is there already");
        foreach (var kind in root.GetChilds("CharacterEvents").SelectMany(group => group.GetChilds())) LoadAniEvents(kind);
    }

    /// <summary>Finds a chart by its name, in upper or lower case; none, with a line in the log, when there is no such chart.</summary>
    public znActionChartData? GetActionChartData(string chartName)
    {
        if (actionChartList.TryGetValue(chartName, out var chart)) return chart;
        Log.ErrorOnce($"Not Exist action Chart - {chartName}");
        return null;
    }

    void LoadAniEvents(znXmlNode kind)
    {
        var data = new znAnimationEventData { key = kind.name };
        if (!aniEventList.TryAdd(data.key, data)) kind.ErrorPrint($"{data.key} is there already");
        foreach (var motion in kind.GetChilds())
        {
            var common = motion.Get("EventKey");
            if (common.Length == 0) data.dataList[motion.name] = Moments(motion);
            else if (commonAniEvents.TryGetValue(common, out var shared)) data.dataList[motion.name] = shared;
            else motion.ErrorPrint($"[{data.key}] not Exist AnimationEvent Key {common}");
        }
    }

    static List<znAnimationEventElement> Moments(znXmlNode node) => [.. node.GetChilds().Select(znAnimationEventElement.Load)];
}
