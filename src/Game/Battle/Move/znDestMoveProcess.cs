namespace Wardens.Game;

/// <summary>Walks to a target, and after it when it moves.</summary>
public sealed class znDestMoveProcess : znMoveProcess
{
    float searchTime;

    protected override void Init()
    {
        searchTime = 0;
        owner.agent.Destination = moveInfo.target is { } target ? target.position : owner.position;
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
            agent.Destination = target.position;
        }
        else if (Vector3.DistanceSquared(agent.Destination, owner.position) <= 0.5f) Done();
    }
}
