using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace Wardens.Engine;

/// <summary>A graphics device without a visible window, for taking pictures and measurements.</summary>
public sealed class Offscreen
{
    // It lives as long as the process: closing the window library has been seen to hang.
    readonly Microsoft.Xna.Framework.Game _window = new();

    public Offscreen()
    {
        _ = new GraphicsDeviceManager(_window) { GraphicsProfile = GraphicsProfile.HiDef };
        _window.RunOneFrame();
    }

    public GraphicsDevice Device => _window.GraphicsDevice;

    /// <summary>Waits until all that was sent has been drawn, as a window does between two frames.</summary>
    public void Present()
    {
        Device.SetRenderTarget(null);
        Device.Present();
    }

    /// <summary>Runs an app for some seconds and returns a picture of it.</summary>
    public RenderTexture Picture(App app, double seconds)
    {
        app.Renderer.Use(Device, app.Files.PathOf("cache/textures"));
        var size = app.Screen.PixelSize;
        var picture = app.Renderer.Target = new RenderTexture(Device, (int)size.X, (int)size.Y);
        var end = app.Clock.RealNow + seconds;
        if (seconds > 0) app.Run(() => app.Clock.RealNow >= end, seconds + 1);
        // What is drawn for the first time asks for its textures, and they come with the next frame. A screen that just opened shows once it has them all.
        for (var i = 0; i < 3 || i < 10 && app.Renderer.IsHeld; i++) app.Step(0);
        return picture;
    }
}
