namespace Wardens.Game;

/// <summary>A chart of a script, which may include others.</summary>
public abstract class znChartData<T> where T : znChartData<T>
{
    readonly List<znXmlNode> _includes = [];
    bool _isLinked, _isOpen;

    public string name { get; protected init; } = "";

    protected void AddInclude(znXmlNode node) => _includes.Add(node);

    /// <summary>Adds the included charts in order, up to the first that is missing. One that includes this chart in turn is left out.</summary>
    /// <param name="kind">The name of this kind of chart in scripts.</param>
    public void Link(string kind, IReadOnlyDictionary<string, T> charts)
    {
        if (_isLinked) return;
        _isLinked = _isOpen = true;
        foreach (var node in _includes)
        {
            if (!charts.TryGetValue(node.Get(kind), out var chart))
            {
                node.ErrorPrint($"Include {kind} [{node.Get(kind)}]가 없음");
                break;
            }
            if (chart._isOpen) node.ErrorPrint($"{node.Get(kind)} includes itself");
            else
            {
                chart.Link(kind, charts);
                Include(chart);
            }
        }
        _isOpen = false;
    }

    protected abstract void Include(T chart);
}
