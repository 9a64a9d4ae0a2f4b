/*
 * Carries a thrown actor along an arc by setting his position each frame. Init works out the arc
 * from moveInfo and Update__ plays it by accTime; at its end Bounce shrinks moveInfo and runs Init
 * again, or Land ends the movement.
 */
namespace Wardens.Game;

/// <summary>Flies in an arc after a throw, and bounces ever lower.</summary>
public sealed class znBoundMoveProcess : znMoveProcess
{
    float accTime, destTime, speed_x, speed_y, gravity, distance;
    Vector3 fromPosition, direction;

    protected override void Init()
    {
        // The flight sets the position itself, without the agent that walks.
        owner.EnableAgent(false, 0);
        (fromPosition, accTime) = (owner.position, 0);
        if (App.Current.Navigation.HitsWall(fromPosition, moveInfo.toPosition, out var wall)) moveInfo = moveInfo with { toPosition = wall.Point };
        var way = moveInfo.toPosition - fromPosition;
        distance = way.Length();
        if (distance < 1e-5f)
        {
            // With destTime 0 the next Update__ lands at once, whatever bounces are left, and
            // nothing is divided by zero.
            destTime = 0;
            return;
        }
        direction = way / distance;
        znCannonProjectile.CannonInit(0, 0, moveInfo.speed, distance, moveInfo.angle, out speed_x, out speed_y, out gravity, out destTime);
    }

    protected override void Update__()
    {
        if (accTime >= destTime)
        {
            if (moveInfo.bound < 1 || destTime <= 0) Land();
            else Bounce();
            return;
        }
        accTime += App.Current.Clock.Delta;
        owner.position = znCannonProjectile.CannonUpdate(Math.Min(accTime, destTime), fromPosition, direction, speed_x, speed_y, gravity);
    }

    void Bounce()
    {
        // A throw over 5 at angle 60 bounces over 1 at 30, then 0.2 at 15, unless a wall cuts it
        // shorter.
        distance *= 0.2f;
        moveInfo = moveInfo with { angle = moveInfo.angle * 0.5f, toPosition = owner.position + direction * distance, bound = moveInfo.bound - 1 };
        Init();
    }

    void Land()
    {
        // Clearing comes first, so that it cannot wipe out a movement begun during ThrowEnd.
        owner.comMove.Clear();
        owner.comAI.ThrowEnd();
    }
}
