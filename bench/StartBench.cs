using System.Diagnostics;
using System.Globalization;
using Microsoft.Xna.Framework;

namespace Wardens.Bench;

/// <summary>From the start of the process to the first picture, against a window of the bare library that shows nothing.</summary>
public static class StartBench
{
    const int Starts = 5;

    /// <summary>A screen is looked through as long as a player takes for it, so less often.</summary>
    const int Looks = 3;

    static readonly DirectoryInfo Folder = Directory.CreateTempSubdirectory("wardens-");

    // They take their time: the player sees each of them to its end.
    static readonly Lazy<string[]> Fights = new(() => [.. Enumerable.Range(0, 3).Select(_ => Start(Game, $"frames --lamp {BattleBench.Lamp}", print: true))]);

    static string Game => Path.Combine(Path.GetDirectoryName(typeof(StartBench).Assembly.Location)!, "../../../publish/Desktop/release/wardens.dll");

    /// <summary>The median milliseconds of both, after a first start that fills the caches.</summary>
    public static (double Game, double Empty) Run()
    {
        double[] games = new double[Starts], windows = new double[Starts];
        Start(Game, "play --until picture");
        for (var i = 0; i < Starts; i++)
        {
            games[i] = Number(Start(Game, "play --until picture"));
            windows[i] = Number(Start(typeof(StartBench).Assembly.Location, "empty-window"));
        }
        return (Times.Median(games), Times.Median(windows));
    }

    /// <summary>The median seconds until a player who was here before stands in the lobby; the way there is printed.</summary>
    public static double ToLobby()
    {
        Start(Game, "play --until lobby");
        return Times.Median([.. Enumerable.Range(0, Starts).Select(_ => Number(Start(Game, "play --until lobby", print: true)))]) / 1000;
    }

    /// <summary>The megabytes of the whole process, pictures included, once the title and the lobby have been shown.</summary>
    public static double Memory()
    {
        Start(Game, "play --until lobby");
        return Number(Start(Game, "play --until lobby"), 2);
    }

    /// <summary>The milliseconds of the heaviest frame while a screen opens for the first time; the median of some starts.</summary>
    public static double Open(string screen) => Times.Median([.. Enumerable.Range(0, Looks).Select(_ => Number(Start(Game, $"frames {screen}")))]);

    /// <summary>The seconds from setting out to the first battle after a start until it begins; the median of some starts.</summary>
    public static double SetOut() => Times.Median([.. Fights.Value.Select(fight => Number(fight, 0))]) / 1000;

    /// <summary>The milliseconds of the heaviest frame of these battles and of what is shown after them, won or lost.</summary>
    public static double Fight() => Times.Median([.. Fights.Value.Select(fight => new[] { 2, 4, 6 }.Max(word => Number(fight, word)))]);

    /// <summary>Opens a window that draws nothing and says how long that took.</summary>
    public static int EmptyWindow()
    {
        using var window = new Empty();
        window.Run();
        return 0;
    }

    static double Number(string step, int word = 0) => double.Parse(step.Split(' ')[word], CultureInfo.InvariantCulture);

    /// <summary>Runs a program to its end, and answers with the last step that it tells of.</summary>
    static string Start(string program, string arguments, bool print = false)
    {
        var start = new ProcessStartInfo("dotnet", $"\"{program}\" {arguments}") { RedirectStandardOutput = true, RedirectStandardError = true };
        start.Environment["XDG_DATA_HOME"] = Folder.FullName;
        using var process = Process.Start(start)!;
        // Steps are written as "1234 lobby 300": milliseconds, what was seen, megabytes.
        var steps = process.StandardOutput.ReadToEnd().Split('\n').Where(line => line.Length > 0 && char.IsDigit(line[0])).ToArray();
        process.WaitForExit();
        if (print) Console.WriteLine("  " + string.Join(", ", steps));
        return steps[^1];
    }

    sealed class Empty : Microsoft.Xna.Framework.Game
    {
        public Empty() => _ = new GraphicsDeviceManager(this) { PreferredBackBufferWidth = 1280, PreferredBackBufferHeight = 720 };

        protected override void Draw(GameTime time)
        {
            GraphicsDevice.Clear(Microsoft.Xna.Framework.Color.Black);
            Console.WriteLine($"{(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalMilliseconds:0} window");
            Exit();
        }
    }
}
