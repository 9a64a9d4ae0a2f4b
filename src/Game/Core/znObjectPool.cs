namespace Wardens.Game;

/// <summary>Hands out copies of a template below one node, and uses them again.</summary>
public sealed class znObjectPool<T> where T : Component, new()
{
    readonly List<T> _itemPool = [];
    readonly Stack<T> _enableList = [];

    /// <summary>Node names in the order of handing out, numbered from 0. They are built only once, because a fight hands out copies all the time.</summary>
    readonly List<string> _names = [];
    Node? _original, _parent;

    /// <summary>False before the first <c>Init</c>, and again once its parent or template was destroyed with their scene.</summary>
    public bool isInit => _original && _parent;

    /// <summary>The copies in use, in the order in which they were handed out.</summary>
    public List<T> usingList { get; } = [];

    /// <summary>How many copies were made.</summary>
    public int size => _itemPool.Count;

    public string name => _original ? _original.Name : "";

    /// <summary>Copies a layout.</summary>
    public void Init(Node parent, string templateAddress) => Init(App.Current.Assets.LoadNow<Node>(templateAddress), parent);

    /// <summary>Copies a node of the scene, which is hidden and only serves as a template from now on.</summary>
    public void Init(Node template)
    {
        template.Active = false;
        Init(template, template.Parent);
    }

    public T? New()
    {
        if (!isInit)
        {
            Log.Error("Not Initialize Pool!");
            return null;
        }
        T? item = null;
        while (!item && _enableList.TryPop(out var free)) item = free;
        if (!item) _itemPool.Add(item = Make());
        NameUpTo(usingList.Count);
        item.Node.Name = _names[usingList.Count];
        usingList.Add(item);
        item.Node.Active = true;
        return item;
    }

    /// <summary>Makes copies in advance until there are this many, so that none has to be made during play.</summary>
    public void Ready(int count)
    {
        while (isInit && _itemPool.Count < count)
        {
            var item = Make();
            item.Node.Active = false;
            _itemPool.Add(item);
            _enableList.Push(item);
        }
        if (isInit) NameUpTo(count - 1);
    }

    public void Remove(T item)
    {
        if (!usingList.Remove(item))
        {
            Log.Error($"Pool Remove Error!! {item.Node.Name}");
            return;
        }
        _enableList.Push(item);
        item.Node.Active = false;
    }

    public void RemoveAll()
    {
        while (usingList.Count > 0) Remove(usingList[^1]);
    }

    /// <summary>Destroys all copies; new ones are made on demand.</summary>
    public void Clear()
    {
        foreach (var item in _itemPool) item.Node.Destroy();
        _itemPool.Clear();
        _enableList.Clear();
        usingList.Clear();
    }

    void Init(Node? template, Node? parent)
    {
        Clear();
        _names.Clear();
        (_original, _parent) = (template, parent);
    }

    void NameUpTo(int number)
    {
        while (_names.Count <= number) _names.Add($"{name}{_names.Count}");
    }

    T Make()
    {
        // Room for the new copy, so that these lists never grow while copies come and go.
        usingList.EnsureCapacity(_itemPool.Count + 1);
        _enableList.EnsureCapacity(_itemPool.Count + 1);
        var node = _original!.Clone(_parent);
        return node.GetOrAdd<T>();
    }
}
