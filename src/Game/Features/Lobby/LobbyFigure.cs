namespace Wardens.Game;

/// <summary>Somebody of the watch on a free evening: walks about the camp, stands, sits by the fire and has something to say.</summary>
public sealed class LobbyFigure : Component, ISpeaker
{
    /// <summary>How fast it walks, and how fast it sits down, in units of the place a second.</summary>
    const float Pace = 70, Climb = 120;

    /// <summary>So far from a seat the ground may end.</summary>
    const float Reach = 90;

    /// <summary>How high above its feet somebody sits, in units of the figure.</summary>
    const float SeatHeight = 30;

    /// <summary>Who stands so near to a speaker turns to him.</summary>
    const float Earshot = 260;

    const float ShortestStay = 10, LongestStay = 70, Patience = 1, SpeechTime = 3, Fade = 0.15f;

    Figure _figure = null!;
    Animator _animator = null!;
    Agent _agent = null!;
    LobbyCamp _camp = null!;
    Func<bool> _hasArrived = null!;
    float _scale;
    double _waits, _speaksUntil;

    public znCharacterInfo info { get; private set; } = null!;

    /// <summary>Where it stays, or where it is going.</summary>
    public Node? Spot { get; private set; }

    /// <summary>It has arrived and stays for a while.</summary>
    public bool IsSettled { get; private set; }

    public bool isDead => false;

    public Vector3 HeadPosition => Vector3.Transform(new Vector3(0, _figure.Bounds.Max.Y, 0), Node.World);

    bool IsSeat => Spot is { Name: "sit" };

    /// <summary>Puts on what the character wears now.</summary>
    public void Dress() => znGameUtil.SetCharacterSkin(info, _figure);

    /// <summary>Says one of its lines.</summary>
    public void Speak()
    {
        if (znGameTipTable.Instance.GetData(info.key) is not { Length: > 0 } text) return;
        znSpeechBubbleManager.Instance.SetData(this, text, znSpeechBubbleType.Normal, isGameText: false, SpeechTime);
        _camp.Turn(this);
        if (!IsSettled || IsSeat) return;
        _animator.Play("talk", Fade);
        _speaksUntil = App.Current.Clock.Now + SpeechTime;
    }

    /// <summary>Turns to whoever speaks.</summary>
    internal void Listen(LobbyFigure speaker)
    {
        var way = speaker.Node.Position.X - Node.Position.X;
        if (IsSettled && !IsSeat && Math.Abs(way) < Earshot) Face(way);
    }

    internal void Begin(LobbyCamp camp, znCharacterInfo character, Node? spot)
    {
        (_camp, info, Spot, _scale) = (camp, character, spot, Node.Parent!.World.M22);
        _figure.Data = App.Current.Assets.Now<FigureData>(character.data.model);
        Dress();
        var collider = Node.Get<Collider>()!;
        (collider.Offset, collider.Size) = (_figure.Bounds.Center, _figure.Bounds.Size);
        _agent.Speed = Pace * _scale;
        if (spot is not null) Node.Position = PlaceAt(spot);
        Run(Live());
    }

    protected override void Created()
    {
        (_figure, _animator, _agent) = (Node.Get<Figure>()!, Node.Get<Animator>()!, Node.Get<Agent>()!);
        _hasArrived = HasArrived;
    }

    protected override void LateUpdate()
    {
        if (!IsSettled) Face(_agent.Velocity.X);
        if (_speaksUntil > 0 && App.Current.Clock.Now >= _speaksUntil)
        {
            _speaksUntil = 0;
            if (IsSettled && !IsSeat) _animator.Play("idle", Fade);
        }
        var depth = Place.Depth(Node.Position.Y);
        if (Node.DrawOrder != depth) Node.DrawOrder = depth;
    }

    /// <summary>Turns right for a positive direction, left for a negative one.</summary>
    void Face(float direction)
    {
        if (direction != 0 && direction < 0 != Node.Scale.X < 0) Node.Scale = Node.Scale with { X = -Node.Scale.X };
    }

    Vector3 PlaceAt(Node spot) => spot.Position - new Vector3(0, spot.Name == "sit" ? SeatHeight * Node.Scale.Y : 0, 0);

    IEnumerator<Wait> Live()
    {
        var ground = Node.Position;
        while (true)
        {
            IsSettled = true;
            _agent.Enabled = !IsSeat;
            if (Spot is not null) Face(Spot.Scale.X);
            _animator.Play(IsSeat ? "sit" : "idle", Fade);
            yield return Wait.Seconds(float.Lerp(ShortestStay, LongestStay, DataHost.Now.Random.NextSingle()));

            if (_camp.FreeSpot(any: true) is not { } next) continue;
            IsSettled = false;
            // Taken before the first step, or another one would choose it in the meantime.
            var sat = IsSeat;
            Spot = next;
            while (sat && !Shift(ground)) yield return Wait.NextFrame;
            _agent.Enabled = true;
            App.Current.Navigation.Nearest(next.WorldPosition, Reach * _scale, out var goal, _agent.Radius * Node.Scale.Y * _scale);
            (_agent.Destination, _agent.Avoids) = (goal, true);
            _animator.Play("walk", Fade);
            _waits = App.Current.Clock.Now;
            yield return Wait.Until(_hasArrived);

            ground = Node.Position;
            if (IsSeat && Vector3.Distance(ground, next.Position) > Reach) Spot = null;
            while (IsSeat && !Shift(PlaceAt(next))) yield return Wait.NextFrame;
        }
    }

    /// <summary>It is there. Who is held up goes through the others from then on: they would all end in one heap.</summary>
    bool HasArrived()
    {
        var now = App.Current.Clock.Now;
        if (_agent.Velocity != Vector3.Zero) _waits = now;
        if (now > _waits + Patience)
        {
            if (!_agent.Avoids) return true;
            (_agent.Avoids, _waits) = (false, now);
        }
        return Vector3.Distance(_agent.Destination, Node.WorldPosition) < _scale;
    }

    /// <summary>Moves onto a seat, or down from it, where no way leads; true when it is there.</summary>
    bool Shift(Vector3 place)
    {
        _agent.Enabled = false;
        var way = place - Node.Position;
        var step = Climb * App.Current.Clock.Delta;
        Node.Position = way.Length() <= step ? place : Node.Position + Vector3.Normalize(way) * step;
        return Node.Position == place;
    }
}
