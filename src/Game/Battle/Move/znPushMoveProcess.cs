namespace Wardens.Game;

/// <summary>Goes to a place, or slides there after a push, for as long as the way should take.</summary>
public sealed class znPushMoveProcess : znMoveProcess
{
    /// <summary>Seconds between two clouds of dust from an actor who slides after a push.</summary>
    const float DustAfter = 0.1f;

    float accTime, destTime, _dustIn;
    bool done;

    protected override void Init()
    {
        owner.agent.Destination = moveInfo.toPosition;
        (accTime, _dustIn, done) = (0, 0, false);
        // Without any speed the movement ends at once.
        destTime = moveInfo.speed > 0 ? Vector3.Distance(owner.position, moveInfo.toPosition) / moveInfo.speed * 1.5f : 0;
    }

    protected override void Update__()
    {
        if (done) return;
        accTime += App.Current.Clock.Delta;
        if (moveInfo.type == znMoveType.ToPosition) FaceAhead();
        else if (moveInfo.moveRotation) owner.RotationToTarget(-owner.agent.Velocity, false);
        if (moveInfo.type == znMoveType.Pushing && (_dustIn -= App.Current.Clock.Delta) <= 0)
        {
            _dustIn = DustAfter;
            owner.RaiseDust();
        }
        if (accTime < destTime) return;
        done = true;
        if (!owner.isDead) Done();
    }
}
