namespace Wardens.Game;

/// <summary>The shapes of fields on the ground.</summary>
public enum znIndicatorType { Rect, Circle, Arc, Count }

/// <summary>A field on the ground that fills until a blow lands there.</summary>
public class znIndicator : Component
{
    public znIndicatorType type { get; protected set; }

    /// <summary>Whose search it shows.</summary>
    public znFindTargetData? findData { get; internal set; }

    /// <param name="angle">Of a slice, in degrees.</param>
    public virtual void SetData(Vector2 size, Vector2 offset, float angle)
    {
    }

    /// <summary>Begins to fill.</summary>
    public void SetTime(float seconds)
    {
    }

    /// <summary>Lies there for somebody who faces that way.</summary>
    public virtual void UpdateInfo(Vector3 position, Vector3 facing)
    {
    }
}

/// <summary>Lends out the fields on the ground.</summary>
public sealed class znIndicatorPool : znSingleton<znIndicatorPool>
{
    public void Init(Camera camera)
    {
    }

    public znIndicator? New(znFindTargetData findData, string name) => null;

    public void Remove(znIndicator indicator)
    {
    }

    public void Clear()
    {
    }
}
