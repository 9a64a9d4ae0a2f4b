namespace Wardens.Game;

/// <summary>Lends out the fields on the ground.</summary>
public sealed class znIndicatorPool : znSingleton<znIndicatorPool>
{
    readonly Dictionary<string, znObjectPool<znIndicator>> poolList = [];

    Node root => field ? field : field = new Node("IndicatorRoot");

    /// <summary>Lends a field with this layout to show a search.</summary>
    public znIndicator? New(znFindTargetData findData, string name)
    {
        if (Pool(name).New() is not { } indicator) return null;
        (indicator.poolName, indicator.findData) = (name, findData);
        return indicator;
    }

    /// <summary>Creates some in advance.</summary>
    public void Ready(int count, string name) => Pool(name).Ready(count);

    public void Remove(znIndicator indicator)
    {
        indicator.findData?.ClearIndicator();
        if (poolList.TryGetValue(indicator.poolName, out var pool)) pool.Remove(indicator);
        // The battle is over, and has taken the pool along.
        else indicator.Node.Destroy();
    }

    public void Clear() => poolList.Clear();

    znObjectPool<znIndicator> Pool(string name)
    {
        if (!poolList.TryGetValue(name, out var pool)) poolList[name] = pool = new();
        if (!pool.isInit) pool.Init(root, name);
        return pool;
    }
}
