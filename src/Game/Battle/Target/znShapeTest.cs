namespace Wardens.Game;

/// <summary>A circle on the ground, as the tilted ground shows it.</summary>
public sealed class znShapeTest
{
    float dist_x, dist_y;

    /// <summary>Sets half its width and half its height. The height is never the larger one.</summary>
    public void SetInfo(float xDist, float yDist) => (dist_x, dist_y) = (xDist, yDist);

    /// <summary>True on its edge too.</summary>
    public bool IsIn(Vector3 center, Vector3 point)
    {
        var focus = new Vector3(MathF.Sqrt(Math.Max(dist_x * dist_x - dist_y * dist_y, 0)), 0, 0);
        return Vector3.Distance(center - focus, point) + Vector3.Distance(center + focus, point) <= 2 * dist_x;
    }
}
