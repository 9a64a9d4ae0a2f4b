using Microsoft.Xna.Framework.Input;

namespace Wardens.Game;

/// <summary>Fits the game to the shape of its window, and hides the interface for a picture when Z, X and C go down together.</summary>
public sealed class znResolution : Component
{
    /// <summary>Width over height of what all screens and fields are made for.</summary>
    public static float ratio => Screen.Reference.X / Screen.Reference.Y;

    /// <summary>Width over height of the window.</summary>
    public static float deviceRatio => App.Current.Screen.PixelSize.X / App.Current.Screen.PixelSize.Y;

    protected override void Activated() => App.Current.Screen.Changed += SetResolution;

    protected override void Deactivated() => App.Current.Screen.Changed -= SetResolution;

    protected override void Update()
    {
        var input = App.Current.Input;
        if (input.WasKeyPressed(Keys.Z) && input.WasKeyPressed(Keys.X) && input.WasKeyPressed(Keys.C)) Node.Scale = Node.Scale == Vector3.Zero ? Vector3.One : Vector3.Zero;
    }

    static void SetResolution() => znGameCamera.Refit();
}
