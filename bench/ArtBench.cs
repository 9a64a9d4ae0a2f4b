using System.Diagnostics;
using Wardens.Engine;
using Wardens.Game;

namespace Wardens.Bench;

/// <summary>What the art costs in a window of 1920 × 1080: the lobby, then a battle ground with a crowd on it.</summary>
public static class ArtBench
{
    /// <summary>Seconds until all of it is drawn on a machine that has never shown it, and the megabytes of its textures.</summary>
    public static (double Seconds, double Megabytes) Run()
    {
        LayoutReader.Know(typeof(GameHost).Assembly);
        var data = Directory.CreateTempSubdirectory("wardens-");
        using var app = new App(new AppSetup { Content = "content", Data = data.FullName });
        app.Screen.Resize(1920, 1080);
        var offscreen = new Offscreen();
        var size = 0L;
        var start = Stopwatch.GetTimestamp();
        foreach (var scene in (ReadOnlySpan<string>)["LobbyCamp", "Parade"])
        {
            var shown = app.Assets.Now<Node>(scene)!.Clone();
            if (scene == "LobbyCamp")
            {
                new Node("Camera", shown).Add<Camera>();
                new Node("Place", shown).Add<Place>().Address = "Lobby";
            }
            using var picture = offscreen.Picture(app, 1);
            // Each picture has a painter of its own, with its own textures.
            size += app.Renderer.Painter.TextureSize;
            shown.Destroy();
        }
        var seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        data.Delete(recursive: true);
        return (seconds, size / 1048576d);
    }
}
