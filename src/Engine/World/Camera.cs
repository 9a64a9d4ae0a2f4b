namespace Wardens.Engine;

/// <summary>Looks at the world from its node's place, straight on.</summary>
public sealed class Camera : Component
{
    /// <summary>Half the height of what it sees, in units of the world.</summary>
    public float Size { get; set; } = 360;

    /// <summary>Draws into this picture instead of the window.</summary>
    [NotCopied]
    public RenderTexture? Target { get; set; }

    /// <summary>Lower ones draw first.</summary>
    public int Order { get; set; }

    Vector2 View => Target is null ? App.Current.Screen.Size : new Vector2(Target.Width, Target.Height);

    float Zoom => View.Y / 2 / Math.Max(Size, 1e-3f);

    /// <summary>Transform from the world to the units of the interface.</summary>
    internal Matrix3x2 ToView
    {
        get
        {
            var eye = Node.WorldPosition;
            return Matrix3x2.CreateTranslation(-eye.X, -eye.Y) * Matrix3x2.CreateScale(Zoom) * Matrix3x2.CreateTranslation(View / 2);
        }
    }

    public Vector2 ToScreen(Vector3 world) => Vector2.Transform(new Vector2(world.X, world.Y), ToView);

    public Vector3 ToWorld(Vector2 screen)
    {
        var eye = Node.WorldPosition;
        return new Vector3((screen - View / 2) / Zoom + new Vector2(eye.X, eye.Y), 0);
    }

    /// <summary>A place in the world, from 0 to 1 across what the camera sees.</summary>
    public Vector2 ToViewport(Vector3 world) => ToScreen(world) / View;

    protected override void Activated() => App.Current.Renderer.Cameras.Add(this);

    protected override void Deactivated() => App.Current.Renderer.Cameras.Remove(this);
}
