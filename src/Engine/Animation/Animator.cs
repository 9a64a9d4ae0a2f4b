namespace Wardens.Engine;

/// <summary>Hears the marks that an animator on the same node reaches.</summary>
public interface IMarkListener
{
    void OnMark(string name, string value);
}

/// <summary>Animates the figure on its node or, if it has clips of its own, the nodes below that those clips name.</summary>
public sealed class Animator : Component
{
    readonly ClipPlayer _player = new(ClipSet.Empty);
    Figure? _figure;
    NodePose? _nodes;
    bool? _realTime;
    bool _inInterface;

    public Animator()
    {
        _player.Completed += state => Completed?.Invoke(state);
        _player.Marked += Tell;
    }

    /// <summary>At the end of every pass, with the name of the state.</summary>
    public event Action<string>? Completed;

    /// <summary>Clips for the nodes below; without them the figure on its node moves as its data says.</summary>
    public ClipSet? Clips { get; set; }

    /// <summary>The state that starts each time the node becomes active; empty starts none.</summary>
    public string First { get; set; } = "";

    /// <summary>The current state; during a fade the old one until the fade has ended.</summary>
    public string State => _player.State;

    /// <summary>Seconds that a pass of the state lasts at normal speed.</summary>
    public float Length => _player.Length;

    public bool Loops => _player.Loops;

    /// <summary>Passes of the state: grows past 1 while it loops.</summary>
    [NotCopied]
    public float Progress
    {
        get => _player.Progress;
        set
        {
            _player.Progress = value;
            Show();
        }
    }

    public float Speed
    {
        get => _player.Speed;
        set => _player.Speed = value;
    }

    /// <summary>Runs on real time, so that it keeps moving while scaled time stands still. On by default in the interface.</summary>
    public bool RealTime
    {
        get => _realTime ?? _inInterface;
        set => _realTime = value;
    }

    /// <summary>Starts a state from its beginning, even if it is already running. A missing state rests for half a second.</summary>
    /// <param name="fade">Seconds until only the new state is seen.</param>
    public void Play(string state, float fade = 0)
    {
        if (IsDestroyed) return;
        FindClips();
        _player.Play(state, fade);
        Show();
    }

    /// <summary>Plays a state when the present pass ends, after those that already wait.</summary>
    public void Queue(string state)
    {
        if (IsDestroyed) return;
        FindClips();
        _player.Queue(state);
    }

    /// <summary>Sets a number by which some states multiply their speed, such as "AttackSpeed".</summary>
    public void Set(string parameter, float value) => _player.Set(parameter, value);

    protected override void Activated()
    {
        _inInterface = UiRoot.Contains(Node);
        if (First != "") Play(First);
    }

    protected override void Deactivated() => _player.Interrupt();

    internal override void Animate()
    {
        FindClips();
        var clock = App.Current.Clock;
        _player.Advance(RealTime ? clock.SmoothDelta : clock.Delta);
        if (ActiveInTree) Show();
    }

    /// <summary>Marks are reached all the time, so passing them on allocates nothing.</summary>
    void Tell(string name, string value)
    {
        for (var i = 0; i < Node.Components.Count; i++)
            if (Node.Components[i] is IMarkListener receiver) receiver.OnMark(name, value);
    }

    /// <summary>Looks up the clips again, since the figure's data may have arrived late or changed.</summary>
    void FindClips()
    {
        if (Clips is null && _figure == null) _figure = Node.Get<Figure>();
        _player.Clips = Clips ?? (_figure != null ? _figure.Data?.Clips : null) ?? ClipSet.Empty;
    }

    void Show()
    {
        if (_player.Clip.Name == "") return;
        if (Clips is null)
        {
            if (_figure != null) _figure.Show(_player);
            return;
        }
        if (_nodes?.Clips != Clips) _nodes = new NodePose(Node, Clips);
        _nodes.Show(_player);
    }
}
