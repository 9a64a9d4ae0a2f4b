namespace Wardens.Game;

/// <summary>Decides where each fighter is drawn: beside his place, where his face is free. His real position does not change, and no rule uses it.</summary>
/// <remarks>Lengths are units of the field. `./wardens bench faces` tells what a change of them does.</remarks>
sealed class SeenPlaces : Component
{
    /// <summary>Greatest distance between an actor's place and where he is drawn.</summary>
    const float MaxDrawOffset = 1.5f;

    /// <summary>A foe who is further away than this from our whole line does not make room.</summary>
    const float Near = 4.5f;

    /// <summary>The room that two people need side by side, for each unit of width.</summary>
    const float Across = 1.35f;

    /// <summary>The room that they need one behind the other, when both are equally tall.</summary>
    const float Deep = 1.25f;

    /// <summary>How much is added to that for each unit by which the one in front is taller, and taken off where he is shorter.</summary>
    const float DeepForTaller = 0.5f;

    /// <summary>It is never less or more than these.</summary>
    const float LeastDeep = 0.9f, MostDeep = 1.7f;

    /// <summary>An actor who is this many times as tall as his neighbour is drawn behind him.</summary>
    const float Giant = 1.5f;

    /// <summary>Where the ground ends for feet.</summary>
    const float Back = -1.05f, Front = -3.75f;

    /// <summary>Least distance of captain and wardens from the edge of the picture, so that it does not cut them off when they lean back or swing a blade.</summary>
    const float Edge = 1.8f;

    /// <summary>The front row, where players look for their captain, and how strongly he is pulled there.</summary>
    const float FirstRow = -2.9f, ToFirstRow = 0.2f;

    /// <summary>How readily an actor gives way: 1 for a foe who walks, times each of these that holds for him. The captain is one of ours as well.</summary>
    const float Standing = 0.25f, Ours = 0.3f, Captain = 0.5f;

    /// <summary>An actor who walks is drawn ever nearer to his own place when his way is free: this share of the distance is left after each frame.</summary>
    const float Kept = 0.92f;

    /// <summary>How fast an actor slides to where he is to be drawn, in units a second. While he walks, it goes unnoticed.</summary>
    const float WalkSpeed = 3, StandSpeed = 0.8f;

    /// <summary>A standing actor begins to slide only when he is further from there than this, and has arrived when he is this near.</summary>
    const float SetsOffAt = 0.3f, ArrivedAt = 0.02f;

    /// <summary>Fighters slow down once they would be there in fewer seconds than this.</summary>
    const float StopTime = 0.03f;

    const int Rounds = 4;

    /// <summary>Foes who are further away than Near are drawn up to this far beside their places, so that their ranks look less straight.</summary>
    static readonly Vector2 Scatter = new(0.45f, 0.25f);

    readonly Dictionary<znCharacter, Spot> _spots = [];
    readonly List<Spot> _crowd = [];

    /// <summary>Before bars, numbers and effects ask where an actor is seen.</summary>
    protected override int UpdateOrder => -50;

    protected override void LateUpdate()
    {
        var seconds = App.Current.Clock.Delta;
        if (seconds <= 0) return;
        Gather(seconds);
        foreach (var spot in _crowd) spot.Begin();
        for (var round = 0; round < Rounds; round++)
            for (var i = 0; i < _crowd.Count; i++)
                for (var j = i + 1; j < _crowd.Count; j++) Part(_crowd[i], _crowd[j]);
        foreach (var spot in _crowd) spot.Choose();
        foreach (var spot in _spots.Values) spot.Go(seconds);
    }

    /// <summary>Finds out who lives and is seen, and who of them stands in the throng. The dead stay where they were drawn.</summary>
    void Gather(float seconds)
    {
        _crowd.Clear();
        var (left, right) = (float.MaxValue, float.MinValue);
        foreach (var actor in znCharacterManager.Instance.characterList)
        {
            if (!actor || actor.isDead || !actor.isShow || actor.info.data.noTargeting) continue;
            if (!_spots.TryGetValue(actor, out var spot)) _spots[actor] = spot = new(actor);
            spot.Look(seconds);
            if (BattleCrowd.IsOurs(actor)) (left, right) = (Math.Min(left, spot.TruePlace.X), Math.Max(right, spot.TruePlace.X));
        }
        foreach (var (actor, spot) in _spots)
            if (!actor || actor.isDead || !actor.isShow) _spots.Remove(actor);
            else if (!spot.IsFoe || spot.TruePlace.X > left - Near && spot.TruePlace.X < right + Near) _crowd.Add(spot);
            else spot.Stray();
    }

    /// <summary>Pushes two apart who stand too near to one another, each by his share.</summary>
    static void Part(Spot one, Spot other)
    {
        var gives = one.Gives + other.Gives;
        if (gives == 0) return;
        var (before, behind) = one.Place.Y < other.Place.Y ? (one, other) : (other, one);
        var room = new Vector2(Across * (one.Width + other.Width) / 2, Math.Clamp(Deep + (before.Height - behind.Height) * DeepForTaller, LeastDeep, MostDeep));
        var apart = (one.Place - other.Place) / room;
        var length = apart.Length();
        if (length >= 1) return;
        var way = length > 0.001f ? apart / length : Vector2.UnitX;
        // Two enemies each stay on their side, so that a player still sees who fights against whom.
        if (one.IsFoe != other.IsFoe && one.TruePlace.X != other.TruePlace.X) way.X = MathF.CopySign(way.X, one.TruePlace.X - other.TruePlace.X);
        if (one.Height > other.Height * Giant) way.Y = Math.Abs(way.Y);
        else if (other.Height > one.Height * Giant) way.Y = -Math.Abs(way.Y);
        var push = way * room * ((1 - length) / gives);
        one.Place += push * one.Gives;
        other.Place -= push * other.Gives;
    }

    /// <summary>Where an actor stands, and where he is to be drawn.</summary>
    sealed class Spot(znCharacter actor)
    {
        readonly bool _isFixed = actor.info.data.IsBossCharacter() || actor.IsState(znCharacterState.StaticObject);
        readonly float _readiness = actor.info.data.characterType == znCharacterType.Player ? Ours * Captain : BattleCrowd.IsOurs(actor) ? Ours : 1;

        /// <summary>The way from where he stands to where he is to be drawn.</summary>
        Vector2 _wanted;
        bool _walks, _goes, _isThere;

        public bool IsFoe { get; } = actor.info.data.teamType == znTeamType.Enemy;

        public float Width { get; } = Math.Clamp(actor.figure.Bounds.Size.X / 1.5f, 0.8f, 2.2f);

        public float Height => actor.height;

        /// <summary>Where he stands by the rules.</summary>
        public Vector2 TruePlace { get; private set; }

        /// <summary>Where he would be drawn, while that is being settled.</summary>
        public Vector2 Place { get; set; }

        /// <summary>How readily he gives way.</summary>
        public float Gives { get; private set; }

        public void Look(float seconds)
        {
            var truth = actor.position.AsVector2();
            _walks = Vector2.Distance(truth, TruePlace) > 0.1f * seconds;
            TruePlace = truth;
        }

        /// <summary>Bosses, buildings and a steered captain do not give way; others make room for them.</summary>
        public void Begin()
        {
            var isFirm = _isFixed || actor.IsState(znCharacterState.ControlMove);
            (Gives, Place) = isFirm ? (0, TruePlace) : (_readiness * (_walks ? 1 : Standing), TruePlace + (_walks ? _wanted * Kept : _goes ? _wanted : actor.Node.DrawOffset));
            if (!isFirm && actor.info.data.characterType == znCharacterType.Player) Place += new Vector2(0, (FirstRow - Place.Y) * ToFirstRow);
        }

        /// <summary>Ours who shoot from beyond the edge of the picture are drawn within it, wherever the camera goes.</summary>
        public void Choose()
        {
            if (!IsFoe && Gives > 0 && znGameCamera.gameCamera is { Sight: var (left, right) }) Place = Place with { X = Math.Clamp(Place.X, left + Edge, right - Edge) };
            var way = Place - TruePlace;
            var place = TruePlace + way * Math.Min(1, MaxDrawOffset / Math.Max(way.Length(), MaxDrawOffset));
            _wanted = new Vector2(place.X, Math.Clamp(place.Y, Math.Min(Front, TruePlace.Y), Math.Max(Back, TruePlace.Y))) - TruePlace;
        }

        /// <summary>Stands a little out of line, always in the same way.</summary>
        public void Stray()
        {
            var uid = actor.info.uid;
            _wanted = _isFixed ? default : new Vector2((float)(uid * 0.618034 % 1), (float)(uid * 0.414214 % 1)) * 2 * Scatter - Scatter;
        }

        /// <summary>Slides towards where he is to be drawn. An actor who has just appeared is there at once.</summary>
        public void Go(float seconds)
        {
            var node = actor.Node;
            var way = _wanted - node.DrawOffset;
            var left = way.Length();
            if (!_isThere) (node.DrawOffset, _isThere) = (_wanted, true);
            else if (left > 0 && (_walks || _goes || left > SetsOffAt))
            {
                _goes = !_walks && left > ArrivedAt;
                node.DrawOffset += way * Math.Min(1, Math.Min(_walks ? WalkSpeed : StandSpeed, left / StopTime) * seconds / left);
            }
        }
    }
}
