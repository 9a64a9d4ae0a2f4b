namespace Wardens.Game;

/// <summary>A character of the watch in the camp: strolls about, stands, sits by the fire and says something now and then. When foes attack, his AI takes over
/// until they are beaten.</summary>
public sealed class LobbyGuest : Component, ISpeaker
{
    /// <summary>How fast he sits down, in units a second.</summary>
    const float SeatSpeed = 2;

    /// <summary>How far from a place to look for ground, and how close to it counts as arrived.</summary>
    const float GroundSearchRadius = 1.5f, ArrivalDistance = 0.6f;

    /// <summary>How high above his feet a guest sits.</summary>
    const float SeatHeight = 0.37f;

    /// <summary>Distance within which others turn to a speaker.</summary>
    const float Earshot = 4.3f;

    const float ShortestStay = 10, LongestStay = 70, SpeechTime = 3, Breath = 0.3f, Fade = 0.15f;

    LobbyCamp _camp = null!;
    Func<bool> _hasLeft = null!, _isFree = null!;
    IEnumerable<Wait>? _stay;
    Vector3 _ground;
    bool _hasWalked;
    double _staysUntil, _speaksUntil;

    public znCharacter character { get; private set; } = null!;

    /// <summary>Where he stays, or where he is going.</summary>
    public Node? Spot { get; private set; }

    /// <summary>He has arrived and stays for a while.</summary>
    public bool IsSettled { get; private set; }

    public Vector3 HeadPosition => character.HeadPosition;

    public bool isDead => character.isDead;

    bool IsSeat => Spot is { Name: "sit" };

    /// <summary>The motion of standing. Figures whose "idle" is a fighting stance have another one among friends.</summary>
    string StandingMotion => character.figure.Data?.Clips.Has("rest") == true ? "rest" : "idle";

    /// <summary>True when there is no foe to fight.</summary>
    bool IsFree => character.comAI.getCurrentState() == "AIS_Idle";

    public float GetHeadHeightWithin(float reach) => _camp.GetHeadHeightAround(this, reach);

    /// <summary>Width at the left that the quest and the offers take up.</summary>
    public float LeftInset => 340;

    /// <summary>Whether his speech bubble would be hidden by the buttons at the left, or hide them.</summary>
    internal bool IsBehindMenu => znGameCamera.camera is { } camera && camera.ToScreen(HeadPosition).X < LeftInset;

    /// <summary>Says one of his lines, and another one than the last time.</summary>
    public void Speak()
    {
        if (znGameTipTable.Instance.GetRandomTip(character.info.key) is not { Length: > 0 } text) return;
        znSpeechBubbleManager.Instance.SetData(this, text, znSpeechBubbleType.Normal, isGameText: false, SpeechTime);
        _camp.Turn(this);
        if (!IsSettled || IsSeat) return;
        character.animator.Play("talk", Fade);
        _speaksUntil = App.Current.Clock.Now + SpeechTime;
    }

    /// <summary>Turns to the speaker.</summary>
    internal void Listen(LobbyGuest speaker)
    {
        var way = speaker.character.position - character.position;
        if (IsSettled && !IsSeat && Math.Abs(way.X) < Earshot) character.RotationToTarget(way, true);
    }

    internal void Begin(LobbyCamp camp, Node? spot)
    {
        (_camp, Spot) = (camp, spot);
        character = Node.Get<znCharacter>()!;
        if (spot is not null) character.position = GroundOf(spot);
        Run(C_Evening());
    }

    protected override void Created() => (_hasLeft, _isFree) = (() => !IsFree || App.Current.Clock.Now >= _staysUntil, () => IsFree);

    protected override void Update()
    {
        if (_speaksUntil == 0 || App.Current.Clock.Now < _speaksUntil) return;
        _speaksUntil = 0;
        if (IsSettled && !IsSeat) character.animator.Play(StandingMotion, Fade);
    }

    /// <summary>The ground closest to a place.</summary>
    static Vector3 GroundOf(Node spot) => App.Current.Navigation.TryFindNearest(spot.WorldPosition, GroundSearchRadius, out var ground) ? ground : spot.WorldPosition;

    IEnumerator<Wait> C_Evening()
    {
        while (true)
        {
            if (IsFree && Spot is { } spot && Vector3.Distance(character.position, GroundOf(spot)) < ArrivalDistance) yield return Wait.For(_stay ??= C_Stay());
            yield return Wait.Until(_isFree);
            // Taken before the first step, or another one would choose it in the meantime.
            if (Spot is null || _staysUntil <= App.Current.Clock.Now) Spot = _camp.FreeSpot(any: true) ?? Spot;
            if (Spot is null) yield return Wait.Seconds(1);
            else
            {
                _hasWalked = true;
                znAIOrderExecutor.SetPos(character, GroundOf(Spot));
                character.comAI.ChangeAI(znAIChangeType.Clear, "AIS_Stroll");
                yield return Wait.NextFrame;
                yield return Wait.Until(_isFree);
            }
        }
    }

    /// <summary>Stands there, or sits, until he has had enough or there is a foe to fight.</summary>
    IEnumerable<Wait> C_Stay()
    {
        var spot = Spot!;
        _ground = character.position;
        // He stops before he sits down. Characters who were here from the start sit at once.
        yield return _hasWalked ? Wait.Seconds(Breath) : Wait.NextFrame;
        if (IsSeat)
        {
            character.agent.Enabled = false;
            var seat = spot.WorldPosition - new Vector3(0, SeatHeight, 0);
            if (!_hasWalked) character.position = seat;
            while (IsFree && !MoveStraightTo(seat)) yield return Wait.NextFrame;
            character.animator.Play("sit", _hasWalked ? Fade : 0);
        }
        else character.animator.Play(StandingMotion, Fade);
        character.RotationToTarget(new(spot.Scale.X, 0, 0), true);
        IsSettled = true;
        _staysUntil = App.Current.Clock.Now + float.Lerp(ShortestStay, LongestStay, DataHost.Now.CosmeticRandom.NextSingle());
        yield return Wait.Until(_hasLeft);
        IsSettled = false;
        if (!IsSeat) yield break;
        while (!MoveStraightTo(_ground)) yield return Wait.NextFrame;
        character.agent.Enabled = true;
    }

    /// <summary>Moves him towards a seat, or down from it, without the navigation. True when he is there.</summary>
    bool MoveStraightTo(Vector3 place)
    {
        var way = place - character.position;
        var step = SeatSpeed * App.Current.Clock.Delta;
        character.position = way.Length() <= step ? place : character.position + Vector3.Normalize(way) * step;
        return character.position == place;
    }
}
