namespace Wardens.Game;

/// <summary>Lets its node trail a place as if a spring pulled it there.</summary>
public sealed class znSpringMove : Component
{
    const float Step = 1 / 60f, Near = 0.01f;

    Vector3 _velocity;

    public Vector3 targetPos { get; private set; }

    /// <summary>The distance at which the spring pulls no more.</summary>
    public float restLength { get; set; }

    /// <summary>How hard it pulls.</summary>
    public float k { get; set; } = 0.6f;

    public float mass { get; set; } = 24;

    /// <summary>How much of its speed is left after each step.</summary>
    public float damping { get; set; } = 0.6f;

    /// <summary>The greatest distance it may fall behind; 0 for no limit.</summary>
    public float maxLength { get; set; } = 5;

    public void SetTargetPos(Vector3 position) => targetPos = position;

    protected override void Created() => targetPos = Node.WorldPosition;

    protected override void Update()
    {
        for (var steps = Math.Max(1, (int)(App.Current.Clock.Delta / Step + 1e-3f)); steps > 0; steps--) Pull();
    }

    void Pull()
    {
        var away = Node.WorldPosition - targetPos;
        if (Math.Abs(away.X) < Near && Math.Abs(away.Y) < Near && Math.Abs(away.Z) < Near) return;
        var length = away.Length();
        var direction = away / length;
        if (maxLength > 0 && length > maxLength)
        {
            Node.WorldPosition = targetPos + direction * maxLength;
            return;
        }
        _velocity = (_velocity - direction * (k * (length - restLength) / mass)) * damping;
        Node.WorldPosition += _velocity;
    }
}

/// <summary>Keeps a text of the interface over something in the world.</summary>
public sealed class znFloatingText : Component
{
    Vector3 _offset;

    public Node? owner { get; private set; }

    public void SetData(Node followed, Vector3 offset) => (owner, _offset) = (followed, offset);

    public void SetValue(string value) => Node.Get<Text>()?.Value = value;

    protected override void LateUpdate()
    {
        if (owner && znGameCamera.camera) Node.WorldPosition = new Vector3(znGameCamera.camera.ToScreen(owner.WorldPosition + _offset), 0);
    }
}
