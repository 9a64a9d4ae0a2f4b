namespace Wardens.Game;

/// <summary>The shapes of fields on the ground.</summary>
public enum znIndicatorType { Rect, Circle, Arc, Count }

/// <summary>A field on the ground that fills until a blow lands there, and lies a moment longer.</summary>
public class znIndicator : Component
{
    /// <summary>Behind all who stand on the ground.</summary>
    internal const int Layer = 4975;

    /// <summary>Seconds in which it appears, and for which it stays after the blow.</summary>
    const float FadeInSeconds = 0.15f, StaySeconds = 1;

    /// <summary>The ground is seen at a slant: a circle is a third as high as it is wide.</summary>
    static readonly Quaternion Slant = Quaternion.CreateFromAxisAngle(Vector3.UnitX, MathF.Acos(0.35f));

    /// <summary>The ground that all places share. Fields are cut off at its edges, so that none climbs a wall or runs under the buttons.</summary>
    static readonly Box Ground = new(new(-1000, -4.5f), new(1000, -0.55f));

    /// <summary>How far from the lower edge of the ground a field begins to fade. No fighter stands there.</summary>
    const float FadeHeight = 0.6f;

    [Child] Image Base;
    [Child] Image Progress;

    Vector3 offset;
    float accTime, fireTime;

    public virtual znIndicatorType type => znIndicatorType.Rect;

    /// <summary>Its layout, and whose search it shows.</summary>
    public string poolName { get; internal set; } = "";
    public znFindTargetData? findData { get; internal set; }

    protected Vector2 size { get; private set; }

    protected Image progress => Progress;

    /// <param name="angle">Of a slice, in degrees.</param>
    public virtual void SetData(Vector2 size, Vector2 offset, float angle)
    {
        (this.size, this.offset) = (size, new(offset, 0));
        Base.Node.Rect!.Size = Progress.Node.Rect!.Size = size;
        Node.DrawOrder = Layer;
    }

    /// <summary>Begins to fill.</summary>
    public void SetTime(float seconds)
    {
        (accTime, fireTime) = (0, seconds);
        Show();
    }

    /// <summary>Places it for an attacker who stands there and faces that way.</summary>
    public void UpdateInfo(Vector3 position, Vector3 facing)
    {
        var ahead = offset;
        znGameUtil.GetApplyRotationPos(ref ahead, facing);
        (Node.WorldPosition, Node.Rotation) = (position + ahead, Slant * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, Turn(facing.X < 0)));
    }

    protected override void Created() => (Base.Clip, Progress.Clip, Base.ClipFoot, Progress.ClipFoot) = (Ground, Ground, FadeHeight, FadeHeight);

    /// <summary>Shows how much of the time has gone, from 0 to 1.</summary>
    protected virtual void UpateTime(float value) => Progress.Amount = value;

    /// <summary>How far it is turned on the ground, in radians.</summary>
    protected virtual float Turn(bool isLeft) => isLeft ? MathF.PI : 0;

    protected override void Update()
    {
        accTime += App.Current.Clock.Delta;
        if (accTime < fireTime + StaySeconds) Show();
        else znIndicatorPool.Instance.Remove(this);
    }

    void Show()
    {
        Node.Get<Veil>()!.Opacity = Math.Min(accTime / FadeInSeconds, 1);
        UpateTime(fireTime > 0 ? Math.Min(accTime / fireTime, 1) : 1);
    }
}

/// <summary>A strip that fills along its length.</summary>
public sealed class znIndicator_Rect : znIndicator;

/// <summary>A circle that grows from its middle; its size is given from there.</summary>
public class znIndicator_Circle : znIndicator
{
    public override znIndicatorType type => znIndicatorType.Circle;

    public override void SetData(Vector2 size, Vector2 offset, float angle) => base.SetData(size * 2, offset, angle);

    protected override void UpateTime(float value) => progress.Node.Rect!.Size = size * value;
}

/// <summary>A slice of a circle, with its middle in the direction that the attacker faces.</summary>
public sealed class znIndicator_Arc : znIndicator_Circle
{
    float angle;

    public override znIndicatorType type => znIndicatorType.Arc;

    public override void SetData(Vector2 size, Vector2 offset, float angle)
    {
        base.SetData(size, offset, angle);
        (this.angle, progress.Amount) = (angle, angle / 360);
    }

    // It is filled clockwise, from above.
    protected override float Turn(bool isLeft) => base.Turn(isLeft) + (angle / 2 - 90) * MathF.PI / 180;
}
