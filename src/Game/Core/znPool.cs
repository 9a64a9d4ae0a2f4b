namespace Wardens.Game;

/// <summary>Uses plain objects again instead of making new ones.</summary>
public sealed class znPool<T> where T : new()
{
    readonly Stack<T> _enableList = [];

    /// <summary>The items in use, in the order in which they were handed out.</summary>
    public List<T> usingList { get; } = [];

    public T New()
    {
        var item = _enableList.TryPop(out var free) ? free : new T();
        usingList.Add(item);
        return item;
    }

    /// <summary>Takes an item back; one that is not handed out is ignored.</summary>
    public void Remove(T item)
    {
        if (usingList.Remove(item)) _enableList.Push(item);
    }

    public void RemoveAll()
    {
        for (var i = usingList.Count - 1; i >= 0; i--) _enableList.Push(usingList[i]);
        usingList.Clear();
    }

    /// <summary>Forgets all items.</summary>
    public void Clear()
    {
        usingList.Clear();
        _enableList.Clear();
    }
}
