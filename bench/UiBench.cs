using System.Diagnostics;
using Wardens.Engine;

namespace Wardens.Bench;

/// <summary>A screen full of controls without any input, with eight figures behind it and the pointer resting on it.</summary>
public static class UiBench
{
    static readonly string[] Kinds = ["Row", "ItemCell", "Slider", "Tab", "TextField", "IconButton", "Bar", "Goods"];

    /// <summary>The milliseconds that a frame takes for logic, hit test and layout, and the bytes that it allocates, which must be none.</summary>
    public static (double Milliseconds, double Bytes) Run(int controls = 400, int frames = 600) => BenchGame.Alone(app =>
    {
        var root = new Node("root");
        root.Add<UiRoot>();
        for (var i = 0; i < controls; i++)
        {
            var control = app.Assets.LoadNow<Node>(Kinds[i % Kinds.Length])!.Clone(root);
            control.WorldPosition = new Vector3(i % 20 * 64, i / 20 * 36, 0);
        }
        for (var i = 0; i < 8; i++)
        {
            var figure = new Node("figure") { Position = new Vector3(i * 150, 100, 0) };
            figure.Add<Figure>().Data = app.Assets.LoadNow<FigureData>("hero-rowan");
            figure.Add<Animator>().Play("idle");
        }
        app.Input.Move(new Vector2(1, 1));
        Turn(frames);
        var (bytes, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
        Turn(frames);
        return (Stopwatch.GetElapsedTime(start).TotalMilliseconds / frames, (GC.GetAllocatedBytesForCurrentThread() - bytes) / (double)frames);

        void Turn(int times)
        {
            for (var i = 0; i < times; i++) app.Frame(1 / 60d);
        }
    });
}
