using System.Diagnostics;
using System.Globalization;
using Microsoft.Xna.Framework;

namespace Wardens.Bench;

/// <summary>From the start of the process to the first picture, against a window of the bare library that shows nothing.</summary>
public static class StartBench
{
    const int Starts = 5;

    static readonly DirectoryInfo Folder = Directory.CreateTempSubdirectory("wardens-");

    // Run once and only when needed: the battles are fought to their end, which takes a while.
    static readonly Lazy<string[]> Fights = new(() => [.. Enumerable.Range(0, 3).Select(_ => Start(Game, $"frames --lamp {BattleBench.Lamp}", print: true, keepsMemory: true))]);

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

    /// <summary>
    /// The milliseconds of the heaviest frame while screens open for the first time, one after the other in the same game. A start that is heavy by chance is
    /// outvoted: of three the median counts, and the third is only needed where the first two disagree about the bound.
    /// </summary>
    public static double Open(double bound, params string[] screens)
    {
        var looks = new List<double>();
        while (looks.Count < 2 || looks.Count < 3 && looks[0] > bound != looks[1] > bound)
            looks.Add(Start(Game, $"frames {string.Join(" , ", screens)}", print: true, keepsMemory: true).Split(' ').Max(figure => double.Parse(figure, CultureInfo.InvariantCulture)));
        return looks.Count == 3 ? Times.Median(looks) : looks.Max();
    }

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
    /// <param name="keepsMemory">Keeps freed memory in the process. Without a graphics card its buffers lie there, and the system would take them back and clear them in
    /// each frame until the game has run for a while.</param>
    static string Start(string program, string arguments, bool print = false, bool keepsMemory = false)
    {
        var start = new ProcessStartInfo("dotnet", $"\"{program}\" {arguments}") { RedirectStandardOutput = true };
        start.Environment["XDG_DATA_HOME"] = Folder.FullName;
        if (keepsMemory)
            foreach (var setting in (string[])["MMAP_THRESHOLD", "TRIM_THRESHOLD", "TOP_PAD"]) start.Environment[$"MALLOC_{setting}_"] = $"{32 << 20}";
        using var process = Process.Start(start)!;
        // Steps are written as "1234 lobby 300": milliseconds, what was seen, megabytes.
        var steps = process.StandardOutput.ReadToEnd().Split('\n').Where(line => line.Length > 0 && char.IsDigit(line[0])).ToArray();
        process.WaitForExit();
        if (print) Console.WriteLine("  " + string.Join(", ", steps));
        return steps.LastOrDefault() ?? throw new InvalidOperationException($"'{arguments}' could not be measured: see above");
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
