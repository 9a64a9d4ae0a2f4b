namespace Wardens.Engine;

/// <summary>A named object of the scene: a place in the tree, a place in the world, and the components that give it life.</summary>
public sealed class Node : Entity
{
    static readonly Node[] None = [];

    internal readonly List<Node> ChildList = [];
    internal readonly List<Component> Components = [];
    Node[]? _children;
    bool _active = true;
    bool _ending;
    Vector3 _position, _scale = Vector3.One;
    Quaternion _rotation = Quaternion.Identity;
    Matrix4x4 _world;

    /// <summary><see cref="DrawOffset"/> of this one and all above it.</summary>
    Vector2 _totalDrawOffset;
    bool _moved = true;

    /// <summary>Makes a live node, below a parent or at the top of the scene.</summary>
    public Node(string name, Node? parent = null) : this(name, awake: parent is null || parent.Awake)
    {
        Attach(parent);
        RefreshActive();
    }

    Node(string name, bool awake)
    {
        Name = name;
        Awake = awake;
    }

    public string Name { get; set; }

    /// <summary>Groups nodes for queries, such as "everything that can be picked"; an empty one takes the parent's.</summary>
    public string Layer { get; set; } = "";

    /// <summary>False in a template: no hook has run, yet the tree can be searched and read.</summary>
    internal bool Awake { get; set; }

    /// <summary>Its own switch; it is active in the tree when all above it are switched on as well.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (IsDestroyed || _active == value) return;
            _active = value;
            RefreshActive();
        }
    }

    public bool ActiveInTree { get; private set; }

    public Node? Parent { get; private set; }

    public NodeList Children => new(_children ??= ChildList.Count == 0 ? None : ChildList.ToArray());

    /// <summary>Its place among its siblings, which is the order of drawing.</summary>
    public int Index
    {
        get => Siblings.IndexOf(this);
        set
        {
            if (IsDestroyed) return;
            var siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Parent?.Forget();
        }
    }

    /// <summary>Order of drawing in the world: a node with a higher number covers one with a lower number. Null takes the parent's.</summary>
    public int? DrawOrder { get; set; }

    public Vector3 Position
    {
        get => _position;
        set
        {
            if (_position == value) return;
            Rect?.Follow(new Vector2(value.X - _position.X, value.Y - _position.Y));
            _position = value;
            Moved();
        }
    }

    public Vector3 Scale
    {
        get => _scale;
        set
        {
            if (_scale == value) return;
            _scale = value;
            Moved();
        }
    }

    public Quaternion Rotation
    {
        get => _rotation;
        set
        {
            if (_rotation == value) return;
            _rotation = value;
            Moved();
        }
    }

    /// <summary>The turn in the plane, in degrees, counter-clockwise.</summary>
    public float Angle
    {
        get => float.RadiansToDegrees(MathF.Atan2(2 * (_rotation.W * _rotation.Z + _rotation.X * _rotation.Y),
            1 - 2 * (_rotation.Y * _rotation.Y + _rotation.Z * _rotation.Z)));
        set => Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(value));
    }

    /// <summary>How far from its position it is drawn, with all below it, in units of the world. Queries still find it at its position.</summary>
    public Vector2 DrawOffset
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Moved();
        }
    }

    /// <summary>Where it is drawn; <see cref="WorldPosition"/> tells where it is.</summary>
    public Vector3 SeenPosition => World.Translation + _totalDrawOffset.AsVector3();

    public Vector3 WorldPosition
    {
        get => World.Translation;
        set => Position = Parent is { } parent ? Vector3.Transform(value, parent.Inverse) : value;
    }

    /// <summary>From its own space to the world's.</summary>
    public Matrix4x4 World
    {
        get
        {
            if (!_moved) return _world;
            _world = Matrix4x4.CreateScale(_scale) * Matrix4x4.CreateFromQuaternion(_rotation);
            _world.Translation = _position;
            _totalDrawOffset = DrawOffset;
            if (Parent is { } parent)
            {
                _world *= parent.World;
                _totalDrawOffset += parent._totalDrawOffset;
            }
            _moved = false;
            return _world;
        }
    }

    /// <summary><see cref="World"/> as the screen sees it: without depth, and where it is drawn.</summary>
    public Matrix3x2 Flat
    {
        get
        {
            var flat = Ground;
            return flat with { M31 = flat.M31 + _totalDrawOffset.X, M32 = flat.M32 + _totalDrawOffset.Y };
        }
    }

    /// <summary><see cref="World"/> without depth, where it truly is.</summary>
    internal Matrix3x2 Ground
    {
        get
        {
            var world = World;
            return new Matrix3x2(world.M11, world.M12, world.M21, world.M22, world.M41, world.M42);
        }
    }

    /// <summary>Its rectangle, if it belongs to the interface.</summary>
    public Rect? Rect { get; private set; }

    /// <summary>Its name and those above it, for messages.</summary>
    public string Path => Parent is { } parent ? parent.Path + "/" + Name : Name;

    internal Matrix4x4 Inverse => Matrix4x4.Invert(World, out var inverse) ? inverse : Matrix4x4.Identity;

    /// <summary>True while it or a node above is being destroyed, when it can no longer be moved.</summary>
    bool Ending => _ending || IsDestroyed || Parent is { Ending: true };

    List<Node> Siblings => Parent?.ChildList ?? (Awake ? App.Current.Scene.RootList : [this]);

    /// <summary>Makes a node of a template: no hook runs on it before it is cloned.</summary>
    internal static Node CreateAsleep(string name, Node? parent = null)
    {
        var node = new Node(name, awake: false);
        if (parent is not null) node.Attach(parent);
        return node;
    }

    /// <summary>Moves it below another node, or to the top of the scene. It keeps its place in the world, or else its position, rotation and scale in the parent.</summary>
    public void MoveTo(Node? parent, bool keepPlace)
    {
        if (Ending || parent is { Ending: true } || ReferenceEquals(parent, Parent)) return;
        for (var above = parent; above is not null; above = above.Parent)
            if (ReferenceEquals(above, this)) throw new ArgumentException($"{Path} cannot move below itself");
        if (Awake != (parent?.Awake ?? true)) throw new ArgumentException($"{Path} is a template: clone it");
        var (world, shift) = (World, _totalDrawOffset);
        Detach();
        Attach(parent);
        Rect?.Refresh();
        if (keepPlace)
        {
            Matrix4x4.Decompose(parent is null ? world : world * parent.Inverse, out var scale, out var rotation, out var position);
            (Scale, Rotation, Position, DrawOffset) = (scale, rotation, position, shift - (parent?._totalDrawOffset ?? default));
        }
        Moved();
        RefreshActive();
    }

    /// <summary>Moves it to the top level, where it outlives scenes.</summary>
    public void Persist()
    {
        if (IsDestroyed) return;
        MoveTo(null, keepPlace: true);
        IsPersistent = true;
    }

    internal bool IsPersistent { get; private set; }

    /// <summary>Makes a live copy of a template or of a living tree; without a parent it stands at the top of the scene.</summary>
    public Node Clone(Node? parent = null)
    {
        var copy = new Copier().Copy(this);
        copy.Awake = parent?.Awake ?? true;
        copy.Attach(parent);
        copy.Rect?.Refresh();
        if (copy.Awake) Lifecycle.Wake(copy);
        return copy;
    }

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Type type) => Add((Component)Activator.CreateInstance(type)!);

    internal Component Add(Component component)
    {
        component.Node = this;
        if (component is Rect rect)
        {
            Rect = rect;
            rect.Refresh();
        }
        if (IsDestroyed)
        {
            component.IsDestroyed = true;
            return component;
        }
        Components.Add(component);
        if (!Awake) return component;
        Lifecycle.Create(component);
        Lifecycle.Activate(component);
        return component;
    }

    /// <summary>Takes over position, rotation, scale and rectangle of another node.</summary>
    internal void CopyTransform(Node other)
    {
        (_position, _rotation, _scale) = (other._position, other._rotation, other._scale);
        if (Rect is not null && other.Rect is not null) Rect.Take(other.Rect);
    }

    internal void Remove(Component component) => Components.Remove(component);

    /// <summary>Its first component that is a <typeparamref name="T"/>, or null.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in Components)
            if (component is T found && !component.IsDestroyed) return found;
        return null;
    }

    /// <summary>Its first component that is a <typeparamref name="T"/>, made when it has none.</summary>
    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>All that are a <typeparamref name="T"/> on it and below, on inactive nodes too.</summary>
    public IReadOnlyList<T> GetAll<T>() where T : class
    {
        var found = new List<T>();
        Gather(found);
        return found;
    }

    void Gather<T>(List<T> found) where T : class
    {
        foreach (var component in Components)
            if (component is T match) found.Add(match);
        foreach (var child in ChildList) child.Gather(found);
    }

    /// <summary>The first of that exact name, itself included, depth first, inactive ones too. "Buy/Price" is the Price below the first Buy.</summary>
    public Node? Find(string name)
    {
        if (IsDestroyed) return null;
        if (name.Contains('/')) return name.Split('/').Aggregate((Node?)this, (node, step) => node?.Find(step));
        if (Name == name) return this;
        foreach (var child in ChildList)
            if (child.Find(name) is { } found) return found;
        return null;
    }

    internal Node? FindActive(string name)
    {
        if (!ActiveInTree) return null;
        if (Name == name) return this;
        foreach (var child in ChildList)
            if (child.FindActive(name) is { } found) return found;
        return null;
    }

    /// <summary>Calls each component of this node that is a <typeparamref name="T"/>.</summary>
    public void Send<T>(Action<T> call) where T : class
    {
        for (var i = 0; i < Components.Count; i++)
            if (Components[i] is T receiver) call(receiver);
    }

    internal override void DestroyNow()
    {
        if (_ending) return;
        _active = false;
        RefreshActive();
        _ending = true;
        // A hook may have switched it on again.
        RefreshActive();
        if (Awake) Lifecycle.End(this);
        Detach();
        MarkGone();
    }

    /// <summary>Brings <see cref="ActiveInTree"/> of this subtree in line with the switches, and tells the components.</summary>
    internal void RefreshActive()
    {
        var now = Awake && !_ending && _active && (Parent?.ActiveInTree ?? true);
        if (now == ActiveInTree) return;
        SetActiveInTree(now);
        if (now) Lifecycle.Activate(this);
        else Lifecycle.Deactivate(this);
    }

    void SetActiveInTree(bool active)
    {
        ActiveInTree = active;
        foreach (var child in ChildList)
            if (child._active && child.Awake && child.ActiveInTree != active) child.SetActiveInTree(active);
    }

    void MarkGone()
    {
        IsDestroyed = true;
        foreach (var child in ChildList) child.MarkGone();
    }

    internal void Attach(Node? parent)
    {
        Parent = parent;
        Siblings.Add(this);
        parent?.Forget();
    }

    void Detach()
    {
        Siblings.Remove(this);
        Parent?.Forget();
        Parent = null;
        IsPersistent = false;
    }

    void Forget() => _children = null;

    void Moved()
    {
        if (_moved) return;
        _moved = true;
        foreach (var child in ChildList) child.Moved();
    }

    public override string ToString() => Path;
}
