using System.Diagnostics;
using System.Globalization;
using Microsoft.Xna.Framework;

namespace Wardens.Bench;

/// <summary>From the start of the process to the first picture, against a window of the bare library that shows nothing.</summary>
public static class StartBench
{
    const int Starts = 5;

    /// <summary>The median milliseconds of both, after a first start that fills the caches.</summary>
    public static (double Game, double Empty) Run()
    {
        var here = Path.GetDirectoryName(typeof(StartBench).Assembly.Location)!;
        var game = Path.Combine(here, "../../../publish/Desktop/release/wardens.dll");
        double[] games = new double[Starts], windows = new double[Starts];
        Start(game, "play --measure");
        for (var i = 0; i < Starts; i++)
        {
            games[i] = Start(game, "play --measure");
            windows[i] = Start(typeof(StartBench).Assembly.Location, "empty-window");
        }
        return (games.Order().ElementAt(Starts / 2), windows.Order().ElementAt(Starts / 2));
    }

    /// <summary>Opens a window that draws nothing and says how long that took.</summary>
    public static int EmptyWindow()
    {
        using var window = new Empty();
        window.Run();
        return 0;
    }

    static double Start(string program, string arguments)
    {
        using var process = Process.Start(new ProcessStartInfo("dotnet", $"\"{program}\" {arguments}") { RedirectStandardOutput = true, RedirectStandardError = true })!;
        var output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return double.Parse(output.Trim().Split('\n')[^1], CultureInfo.InvariantCulture);
    }

    sealed class Empty : Microsoft.Xna.Framework.Game
    {
        public Empty() => _ = new GraphicsDeviceManager(this) { PreferredBackBufferWidth = 1280, PreferredBackBufferHeight = 720 };

        protected override void Draw(GameTime time)
        {
            GraphicsDevice.Clear(Microsoft.Xna.Framework.Color.Black);
            Console.WriteLine((DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds.ToString("0", CultureInfo.InvariantCulture));
            Exit();
        }
    }
}
