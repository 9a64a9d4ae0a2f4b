namespace Wardens.Game;

/// <summary>Goes to a place, or slides there after a push, for as long as the way should take.</summary>
public sealed class znPushMoveProcess : znMoveProcess
{
    float accTime, destTime;
    bool done;

    protected override void Init()
    {
        owner.agent.Destination = moveInfo.toPosition;
        (accTime, done) = (0, false);
        // Who cannot walk has gone as far as he will.
        destTime = moveInfo.speed > 0 ? Vector3.Distance(owner.position, moveInfo.toPosition) / moveInfo.speed * 1.5f : 0;
    }

    protected override void Update__()
    {
        if (done) return;
        accTime += App.Current.Clock.Delta;
        if (moveInfo.type == znMoveType.ToPosition) FaceAhead();
        else if (moveInfo.moveRotation) owner.RotationToTarget(-owner.agent.Velocity, false);
        if (accTime < destTime) return;
        done = true;
        if (!owner.isDead) Done();
    }
}
