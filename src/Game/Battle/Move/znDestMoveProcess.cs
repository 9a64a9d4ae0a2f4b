namespace Wardens.Game;

/// <summary>Walks to a target, and after it when it moves.</summary>
public sealed class znDestMoveProcess : znMoveProcess
{
    const float Lane = 0.9f;

    float searchTime;

    protected override void Init()
    {
        searchTime = 0;
        owner.agent.Destination = moveInfo.target is { } target ? Beside(target) : owner.position;
        FaceAhead(immediatly: true);
    }

    protected override void Update__()
    {
        if (moveInfo.target is not { } target)
        {
            Done();
            return;
        }
        FaceAhead();
        SlipThrough();
        searchTime += App.Current.Clock.Delta;
        if (searchTime <= 1) return;
        var agent = owner.agent;
        agent.Speed = moveInfo.speed;
        if (Vector3.DistanceSquared(target.position, agent.Destination) > 1)
        {
            searchTime %= 1;
            agent.Destination = Beside(target);
        }
        else if (Vector3.DistanceSquared(agent.Destination, owner.position) <= 0.5f) Done();
    }

    /// <summary>A place at the target, as much on the actor's own line as possible, so that those who fight one foe do not overlap.</summary>
    Vector3 Beside(znCharacter target) => target.position with { Y = target.position.Y + Math.Clamp(owner.position.Y - target.position.Y, -Lane, Lane) };
}
