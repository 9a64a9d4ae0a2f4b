namespace Wardens.Game;

/// <summary>One of the watch in the yard: he strolls about, sits down by the fire, and chats with whoever is near.</summary>
public sealed class LobbyPuppet : Component, ISpeaker
{
    // In units of the field.
    const float Size = 4.4f, Girth = 0.7f, Pace = 1.7f, Near = 0.25f, Step = 1.5f;
    const float DrawnSize = 256;

    static readonly string[] Pastimes = ["idle", "idle", "talk"];

    Agent _agent = null!;
    Animator _animator = null!;
    Figure _figure = null!;
    Rect _bound = null!;
    Place _place = null!;
    Node? _spot;
    bool _walks;
    double _until;

    public int key { get; private set; }

    /// <summary>A warden, who answers when he is tapped.</summary>
    public bool isWarden { get; private set; }

    public bool isDead => false;

    public Vector3 HeadPosition => Node.WorldPosition + new Vector3(0, _figure.Bounds.Max.Y, 0);

    static float Dice => DataHost.Random.NextSingle();

    static double Now => App.Current.Clock.Now;

    /// <param name="bound">Where he may go.</param>
    /// <param name="place">Its seats are his.</param>
    public void SetData(znCharacterInfo info, Rect bound, Place place)
    {
        (key, isWarden, _bound, _place) = (info.key, info.data.characterType == znCharacterType.WardenLeader, bound, place);
        _figure = Node.Add<Figure>();
        (_figure.Data, _figure.Zoom, _figure.Shadow) = (App.Current.Assets.Now<FigureData>(info.data.model), Size / DrawnSize, new Color(20, 22, 43, 90));
        znGameUtil.SetCharacterSkin(info, _figure);
        _animator = Node.Add<Animator>();
        _agent = Node.Add<Agent>();
        (_agent.Radius, _agent.Speed, _agent.Height) = (Girth, Pace, Size);
        Node.WorldPosition = Somewhere();
        Rest();
    }

    /// <summary>Whether a point of the world lies on him.</summary>
    public bool Covers(Vector3 point)
    {
        var at = (point - Node.WorldPosition).AsVector2();
        return _figure.Bounds.Contains(at with { X = at.X * Node.Scale.X });
    }

    protected override void Update()
    {
        // Who sits on a log is seen before it.
        Node.DrawOrder = Place.Depth(Node.WorldPosition.Y) + (_animator.State == "sit" ? 5 : 0);
        if (_walks) Go();
        else if (Now >= _until) Next();
    }

    void Next()
    {
        _spot = Dice < 0.4f ? FreeSpot() : null;
        _agent.Destination = _spot ? _spot.WorldPosition : Somewhere();
        _agent.Stopped = false;
        _walks = true;
        // Who is held up gives it up.
        _until = Now + 12;
        _animator.Play("walk", 0.15f);
    }

    void Go()
    {
        if (Math.Abs(_agent.Velocity.X) > 0.1f) Face(_agent.Velocity.X < 0);
        var left = Vector3.Distance(Node.WorldPosition, _agent.Destination);
        // A seat lies on a log, where nobody can walk.
        var isThere = left < Near || _spot && left < Step && _agent.Velocity == Vector3.Zero;
        if (!isThere && Now < _until) return;
        _agent.Stopped = true;
        _walks = false;
        if (_spot && isThere) Take(_spot);
        else Rest();
    }

    void Take(Node spot)
    {
        Face(spot.Scale.X < 0);
        _animator.Play(spot.Name == "sit" ? "sit" : Pastime, 0.2f);
        _until = Now + 8 + Dice * 12;
        var from = Node.WorldPosition;
        Run(Tween.Run(0.2f, Ease.OutQuad, part => Node.WorldPosition = Vector3.Lerp(from, spot.WorldPosition, part)));
    }

    void Rest()
    {
        _animator.Play(Pastime, 0.2f);
        _until = Now + 2 + Dice * 5;
    }

    static string Pastime => Pastimes[DataHost.Random.Next(Pastimes.Length)];

    void Face(bool left) => Node.Scale = new Vector3(left ? -1 : 1, 1, 1);

    /// <summary>A seat or a good place to stand that nobody has taken.</summary>
    Node? FreeSpot()
    {
        var others = Node.Parent!.Children;
        var from = DataHost.Random.Next(_place.Node.Children.Count);
        for (var i = 0; i < _place.Node.Children.Count; i++)
        {
            var spot = _place.Node.Children[(from + i) % _place.Node.Children.Count];
            if (spot.Name is not ("sit" or "stand")) continue;
            var isFree = true;
            foreach (var other in others)
                if (other.Get<LobbyPuppet>() is { } puppet && puppet._spot == spot) isFree = false;
            if (isFree) return spot;
        }
        return null;
    }

    /// <summary>Some place where he does not hide anybody, if there is one.</summary>
    Vector3 Somewhere()
    {
        var (best, room) = (Node.WorldPosition, -1f);
        for (var tries = 0; tries < 5; tries++)
        {
            var wish = _bound.Node.WorldPosition + new Vector3((Dice - 0.5f) * _bound.Size.X, (Dice - 0.5f) * _bound.Size.Y, 0);
            if (!App.Current.Navigation.Nearest(wish, 3, out var free, Girth)) continue;
            var nearest = float.MaxValue;
            foreach (var other in Node.Parent!.Children)
                if (other != Node && other.Get<LobbyPuppet>() is { } puppet) nearest = Math.Min(nearest, Math.Abs(puppet._agent.Destination.X - free.X));
            if (nearest > room) (best, room) = (free, nearest);
        }
        return best;
    }
}
