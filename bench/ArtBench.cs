using System.Diagnostics;
using Wardens.Engine;
using Wardens.Game;

namespace Wardens.Bench;

/// <summary>What the art costs in a window of 1920 × 1080: the lobby, then a battle.</summary>
public static class ArtBench
{
    /// <summary>Seconds until all of it is drawn on a machine that has never shown it, and the megabytes of its textures.</summary>
    public static (double Seconds, double Megabytes) Run() => BenchGame.Play(app =>
    {
        app.Screen.Resize(1920, 1080);
        var offscreen = new Offscreen();
        var start = Stopwatch.GetTimestamp();
        var size = Shown();
        Showcase.Fight(znDataInfoManager.otherData.battleStageKey, BattleBench.Lamp);
        size += Shown();
        return (Stopwatch.GetElapsedTime(start).TotalSeconds, size / 1048576d);

        // Each picture has a painter of its own, with its own textures.
        long Shown()
        {
            using var picture = offscreen.Picture(app, 1);
            return app.Renderer.Painter.TextureSize;
        }
    });
}
