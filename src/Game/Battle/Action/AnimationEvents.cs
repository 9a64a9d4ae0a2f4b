/*
 * Implements the simpler kinds of motion events, from freezing and pushing an actor to playing
 * sounds. znAIEventLoader.Load constructs one from its XML node, and the fields read their
 * attributes right then, before Load calls node.CheckAttrs. Later Process runs Process__ and then
 * the contained events. Most kinds act on Subject, which is the target or the acting character
 * depending on param.isTargetEvent. Nothing about a running action is kept in the fields, so one
 * instance can serve many runs.
 */
namespace Wardens.Game;

/// <summary>Stops an actor for a moment.</summary>
public sealed class znAIEventFreeze(znXmlNode node) : znAIEventLoader
{
    readonly float _time = node.Get("Time", 0f);

    protected override void Process__(znCharacter owner, znAnimationEventParam param)
    {
        // Subject gives null when the event concerns a target and param has none.
        if (Subject(owner, param) is { } subject && subject) subject.comAction.SetFreeze(_time);
    }
}

/// <summary>Pushes an actor away, or pulls him near if the distance is below 0.</summary>
public sealed class znAIEventPush(znXmlNode node) : znAIEventLoader
{
    readonly float _time = node.Get("Time", 0f), _distance = node.Get("Distance", 0f);
    readonly bool _allDirection = node.Get("AllDirection", false), _moveRotation = node.Get("MoveRotation", true);

    /// <summary>
    /// The push is reckoned from the attacker's position, not from param.position as a throw is.
    /// </summary>
    public static void ProcessPush(znCharacter attacker, znCharacter? target, float time, float distance, bool moveRotation, bool allDirection)
    {
        if (target && znGameUtil.IsPushingTarget(target.info)) target.comMove.Pushing(attacker.position, time, distance, moveRotation, allDirection);
    }

    protected override void Process__(znCharacter owner, znAnimationEventParam param) =>
        ProcessPush(owner, Subject(owner, param), _time, _distance, _moveRotation, _allDirection);
}

/// <summary>Throws an actor through the air.</summary>
public sealed class znThrowEventProcess(znXmlNode node) : znAIEventLoader
{
    readonly float _time = node.Get("Time", 0f), _distance = node.Get("Distance", 0f), _angle = node.Get("Angle", 0f);
    readonly int _bound = node.Get("Bound", 0);

    protected override void Process__(znCharacter owner, znAnimationEventParam param)
    {
        // The pattern comes first because it rules out null before subject.info is read.
        if (Subject(owner, param) is { isDead: false } subject && znGameUtil.IsPushingTarget(subject.info))
            subject.comMove.Throw(param.position, _time, _distance, _angle, _bound);
    }
}

/// <summary>Shakes the picture; only the player's side can.</summary>
public sealed class znAIEventCameraShake(znXmlNode node) : znAIEventLoader
{
    readonly float _power = node.Get("Power", 0f), _time = node.Get("Time", 0f);

    protected override void Process__(znCharacter owner, znAnimationEventParam param)
    {
        // The acting character's team decides, not the subject's: an enemy's blow against an ally
        // shakes nothing.
        if (owner.info.data.teamType == znTeamType.Ally && znGameCamera.gameCamera) znGameCamera.gameCamera.SetCameraShake(_power, _time);
    }
}

/// <summary>Makes an actor flinch.</summary>
public sealed class znAIEventReaction(znXmlNode node) : znAIEventLoader
{
    public string name { get; } = node.Get("Name");

    protected override void Process__(znCharacter owner, znAnimationEventParam param)
    {
        // Without a Name attribute the event does nothing.
        if (name.Length > 0 && Subject(owner, param) is { isDead: false } subject && znGameUtil.IsReactionObject(subject.info.data)) subject.comAI.ChangeAIReaction(name);
    }
}

/// <summary>Plays clips on an actor.</summary>
public sealed class znAIEventTimeline(znXmlNode node) : znAIEventLoader
{
    public string name { get; } = node.Get("Name");

    protected override void Process__(znCharacter owner, znAnimationEventParam param)
    {
        if (Subject(owner, param) is { isDead: false } subject) znAddressables.LoadPrefab(name, subject.Node);
    }
}

/// <summary>Plays random sounds from a list, some with a delay, if the acting character is in view.</summary>
public sealed class znAIEventPlay(znXmlNode node) : znAIEventLoader
{
    /// <summary>
    /// One number is a fixed delay in seconds, and two are the bounds of a random one: 0.1 and 0.3
    /// with a draw of 0.5 give 0.2. Further numbers are ignored.
    /// </summary>
    readonly float[] _delay = Values.Numbers(node.Get("Delay", "0"));
    /// <summary>
    /// The chance to play: 0.3 passes about three times in ten. At 0 or below no dice are thrown
    /// and the sounds play, as they do at the default of 1.
    /// </summary>
    readonly float _playRate = node.Get("Random", 1f);
    readonly int _count = node.Get("Count", 1);

    public string[] sounds { get; } = node.Get("Name").Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    protected override void Process__(znCharacter owner, znAnimationEventParam param)
    {
        var dice = DataHost.Now.CosmeticRandom;
        // This single roll covers all repetitions, whereas delay and sound are drawn anew for
        // each.
        if (znBattleSceneBase.isUnseen || !owner.isShow || sounds.Length == 0 || _playRate > 0 && _playRate < dice.NextSingle() || !BattleCrowd.IsHeard(owner)) return;
        for (var i = 0; i < _count; i++)
        {
            var delay = _delay is [var from, var to, ..] ? from + dice.NextSingle() * (to - from) : _delay[0];
            if (delay > 0) znCoroutineRunner.SetCoroutine(delay, Play);
            else Play();
        }
    }

    /// <summary>
    /// Draws the sound when it is due, not when it is scheduled. The list can't be empty here,
    /// since Process__ returns early if it is.
    /// </summary>
    void Play() => znSoundManager.Instance.Play(sounds[DataHost.Now.CosmeticRandom.Next(sounds.Length)]);
}
