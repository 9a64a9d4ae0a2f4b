/*
 * Carries a shot along an arc to a point fixed at launch: CannonInit solves the curve once, then
 * Update places the shot from its total flight time, so frame lengths add no drift.
 */
namespace Wardens.Game;

/// <summary>Flies in an arc, as thrown actors and loot do too.</summary>
public sealed class znCannonProjectile : znProjectile
{
    float speed_x, speed_y, gravity, destTime, accTime;
    Vector3 startPos;

    /// <summary>How fast it goes across and up, what pulls it down, and when it lands.</summary>
    /// <param name="angle">In degrees.</param>
    public static void CannonInit(float startHeight, float endHeight, float speed, float distance, float angle,
        out float speed_x, out float speed_y, out float gravity, out float destTime)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
        (speed_x, speed_y) = (speed * cos, speed * sin);
        destTime = distance / speed_x;
        // Solves end = start + speed_y * t - gravity * t * t / 2; speed 10, distance 10, 45
        // degrees and equal heights give t of about 1.41 and gravity 10.
        gravity = (endHeight - startHeight - destTime * speed_y) / (destTime * destTime * -0.5f);
    }

    public static Vector3 CannonUpdate(float time, Vector3 start, Vector3 direction, float speed_x, float speed_y, float gravity) =>
        start + direction * (speed_x * time) + new Vector3(0, speed_y * time - 0.5f * gravity * time * time, 0);

    public override bool Update()
    {
        // At distance 0 gravity is NaN, so this leaves before using it.
        if (isStartCollision || distance < 1e-5f) return false;
        accTime += Delta;
        if (accTime >= destTime)
        {
            // The last frame may overshoot, and OnEnd strikes around Position.
            Position = toPosition;
            return false;
        }
        var next = CannonUpdate(accTime, startPos, direction, speed_x, speed_y, gravity);
        Turn(next - Position);
        Position = next;
        return true;
    }

    protected override Vector3 AimAt(znCharacter target) => target.position;

    protected override void Init__()
    {
        startPos = Position;
        // Heights are 0 because direction already carries any difference in height.
        CannonInit(0, 0, data.speed, distance, data.angle, out speed_x, out speed_y, out gravity, out destTime);
    }
}
