namespace Wardens.Game;

public sealed partial class znCharacter
{
    /// <summary>Number of frames after which it turns to the side that most of them asked for.</summary>
    const int RotationVotes = 5;

    /// <summary>In units of the field.</summary>
    const float HeadWidth = 1.2f;

    /// <summary>Height at the top of the picture that the lamp's name and the boss's health take up.</summary>
    public const float TopMargin = 124;

    int frameCount, rotateValue;

    public Agent agent { get; private set; } = null!;

    /// <summary>Only for things that others must walk around.</summary>
    public Obstacle? obstacle { get; private set; }

    public znAnimationEventColliderInfo animationEventColliderInfo { get; } = new();

    public float height { get; private set; }
    public float radius { get; private set; }

    /// <summary>From its feet to its middle.</summary>
    public float centerDistace => height / 2;

    public Vector3 position
    {
        get => Node.WorldPosition;
        set => Node.WorldPosition = value;
    }

    public Vector3 center => position + new Vector3(0, centerDistace, 0);

    /// <summary>Where it is drawn, which in a crowd is beside its place. For bars and effects, never for rules.</summary>
    public Vector3 seenPosition => Node.SeenPosition;

    public Vector3 seenCenter => seenPosition + new Vector3(0, centerDistace, 0);

    public Vector3 offsetHeight => new(0, height, 0);

    /// <summary>How far it stood from the middle of the last search that met it.</summary>
    public float toDistsq { get; set; }

    public Vector3 CenterPosition => center;

    /// <summary>Where its bar and its words hang. What it holds in its hands may reach higher.</summary>
    public Vector3 HeadPosition => seenPosition + new Vector3(0, figure.Top * Math.Abs(Node.Scale.X), 0);

    public float Height => height;

    public float TopInset => TopMargin;

    /// <summary>Height of the highest head among captain and wardens nearby, so that the name of a skill covers no face.</summary>
    public float GetHeadHeightWithin(float reach)
    {
        var highest = HeadPosition.Y;
        foreach (var (leader, _) in znBattleScene.battle?.deckInfo ?? [])
            if (leader && !leader.isDead && Math.Abs(leader.seenPosition.X - seenPosition.X) < reach + HeadWidth / 2) highest = Math.Max(highest, leader.HeadPosition.Y);
        return highest;
    }

    /// <summary>It never leaves its place again, and others walk around it.</summary>
    public void DisableMove()
    {
        comMove.Enabled = false;
        (agent.Stopped, agent.Speed, agent.Radius, agent.Priority) = (true, 0, 0, 0);
        obstacle = Node.GetOrAdd<Obstacle>();
        (obstacle.Offset, obstacle.Size) = (new(0, radius / 2), new(radius * 2, radius));
        AddState(znCharacterState.StaticObject, true);
    }

    public void EnableAgent(bool enable, float speed)
    {
        (agent.Stopped, agent.Speed) = (!enable, enable ? speed : 0);
        if (info.data.characterType == znCharacterType.Player) SetAgentObjstacleAvoidance(enable);
    }

    public void SetAgentObjstacleAvoidance(bool enable) => agent.Avoids = enable;

    /// <summary>Turns right or left: at once, or only after several frames have asked for it.</summary>
    public void RotationToTarget(Vector3 direction, bool immediatly)
    {
        if (!IsState(znCharacterState.Rotation) || isDead && !immediatly) return;
        if (immediatly) (frameCount, rotateValue) = (0, 0);
        rotateValue += MathF.Sign(direction.X);
        if (!immediatly && ++frameCount < RotationVotes) return;
        if (rotateValue != 0) Face(rotateValue > 0);
        (frameCount, rotateValue) = (0, 0);
    }

    /// <summary>Right or left.</summary>
    public Vector3 GetForward() => isRight ? Vector3.UnitX : -Vector3.UnitX;

    /// <summary>The middle of the box in which its blow hits, around a place.</summary>
    public Vector3 GetAniEventColllierPos(Vector3 pos)
    {
        var offset = animationEventColliderInfo.offset;
        znGameUtil.GetApplyRotationPos(ref offset, GetForward());
        return pos + offset + animationEventColliderInfo.toTargetOffset;
    }

    /// <summary>The node that moves with a bone of the figure; none when it has no such bone.</summary>
    public Node? GetBone(string boneName) => figure.Bone(boneName);

    /// <summary>How far a search reaches from here.</summary>
    public float GetDataDistance(znFindTargetData data) => Reach(data, data.dataDistance, data.distance);

    /// <summary>How far away a target may be for a search that is centred on him.</summary>
    public float GetDataDistanceSearch(znFindTargetData data) => Reach(data, data.dataDistanceSearch, data.distanceSearch);

    /// <summary>The reach that the source names, or the given number when it names none.</summary>
    public float GetDataDistance(znDistanceType source, float distance) => source switch
    {
        znDistanceType.Attack => info.data.charStat!.attackDistance,
        znDistanceType.Search => GetSearchDistance(),
        znDistanceType.Projectile => comAction.actionChart?.currentAction?.GetProjectileData()?.radius ?? distance,
        _ => distance,
    };

    /// <summary>How far it sees.</summary>
    public float GetSearchDistance()
    {
        if (Player.battleInfo.IsEmpty()) return 100;
        return info.data.teamType == znTeamType.Ally && cbSearchDist is { } ask ? ask(this) : info.data.charStat!.searchDistance;
    }

    bool isRight = true;

    /// <summary>Turns it at once, also one that cannot turn by itself.</summary>
    internal void Face(bool right)
    {
        if (isRight == right) return;
        isRight = right;
        Node.Rotation = right ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI);
    }

    float Reach(znFindTargetData data, znDistanceType source, float distance) => data.type == znFindType.Self ? 0 : GetDataDistance(source, distance);

    /// <summary>Measures it, and lets it stand on the ground.</summary>
    void InitComponent()
    {
        var scale = Math.Abs(Node.Scale.X);
        (height, radius) = (agent.Height * scale, agent.Radius * scale);
        (agent.Enabled, agent.Acceleration, agent.StoppingDistance) = (true, 1000, 0);
        SetAgentObjstacleAvoidance(IsState(znCharacterState.Rotation));
        EnableAgent(false, 0);
    }
}
