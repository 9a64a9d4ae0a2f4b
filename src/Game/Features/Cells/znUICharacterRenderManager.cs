namespace Wardens.Game;

/// <summary>A kind of view, with its pool.</summary>
public sealed class znUICharacterRenderPool
{
    /// <summary>The layout that its views are made of.</summary>
    public string prefab = "";

    public znObjectPool<znUICharacterRender> pool { get; } = new();

    /// <summary>Whether its cameras adjust to each character; other kinds are laid out for one figure.</summary>
    public bool isDefault { get; init; }
}

/// <summary>Lends live pictures of characters to screens, which give them back when they are done. Views outlive scenes and are used again.</summary>
public sealed class znUICharacterRenderManager : znSingleton<znUICharacterRenderManager>
{
    const string DEFAULT_POOL = "Default", VIEWER_LIST = "CharacterViewList";

    /// <summary>How far apart views stand, so that no camera sees the character of another.</summary>
    const float Distance = 6000;

    readonly Dictionary<string, znUICharacterRenderPool> _poolList = [];
    readonly Queue<int> _posQueue = [];
    int _posCount;
    Node? _goRootCharacterView;

    /// <summary>Holds all views, far from every world.</summary>
    public Node goRootCharacterView
    {
        get
        {
            if (_goRootCharacterView) return _goRootCharacterView;
            _goRootCharacterView = new Node("RootCharacterView") { Position = new Vector3(Distance, -60000, 0) };
            _goRootCharacterView.Persist();
            return _goRootCharacterView;
        }
    }

    /// <summary>Reads the kinds of views. Known kinds keep their pool and the views lent from it.</summary>
    public void Init()
    {
        foreach (var node in znXmlDocument.LoadAll(VIEWER_LIST, "View"))
        {
            var name = node.Get("Name");
            if (!_poolList.TryGetValue(name, out var view)) _poolList[name] = view = new() { isDefault = name == DEFAULT_POOL };
            node.GetAttr("Prefab", ref view.prefab);
            node.CheckAttrs();
        }
    }

    /// <summary>The views for a model: a kind of its own, or the common one.</summary>
    public znUICharacterRenderPool? GetPool(string key)
    {
        if (_poolList.GetValueOrDefault(key) is not { } view && !_poolList.TryGetValue(DEFAULT_POOL, out view))
        {
            Log.Error($"Not Found Pool {key}");
            return null;
        }
        if (!view.pool.isInit) view.pool.Init(goRootCharacterView, view.prefab);
        return view;
    }

    /// <summary>Shows one of the player's characters in an image.</summary>
    public znUICharacterRender? New(int key, Image viewer) => Player.GetCharacterInfo(key) is { } info ? Add(info, viewer) : null;

    /// <summary>Shows any character at a level.</summary>
    public znUICharacterRender? Create(int key, int level, Image viewer, Action<Figure>? onReady = null) =>
        Add(znGameUtil.CreateCharacterInfo(key, level, 0), viewer, onReady);

    /// <summary>Shows a character. The figure stands there at once or a few frames later.</summary>
    public znUICharacterRender? Add(znCharacterInfo info, Image viewer, Action<Figure>? onReady = null)
    {
        if (GetPool(info.data.model) is not { } view || view.pool.New() is not { } render) return null;
        var index = GetPosIndex();
        render.Node.Position = new Vector3(index * Distance, 0, 0);
        render.SpawnCharacter(index, viewer, info, view.isDefault, onReady);
        return render;
    }

    /// <summary>Takes a view back, also one whose figure still loads.</summary>
    public void Remove(ref znUICharacterRender? render)
    {
        if (render && render.info is { } info && GetPool(info.data.model) is { } view)
        {
            ReturnPosIndex(render.posIdx);
            render.Clear();
            view.pool.Remove(render);
        }
        render = null;
    }

    /// <summary>Takes all views back.</summary>
    public void RemoveAll()
    {
        foreach (var view in _poolList.Values)
        {
            view.pool.usingList.ForEach(render => render.Clear());
            view.pool.RemoveAll();
        }
        _posQueue.Clear();
        _posCount = 0;
    }

    /// <summary>The place that has been free for longest, or the next one.</summary>
    int GetPosIndex() => _posQueue.TryDequeue(out var index) ? index : ++_posCount;

    void ReturnPosIndex(int index) => _posQueue.Enqueue(index);
}
