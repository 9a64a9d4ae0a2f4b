using System.Diagnostics;
using System.Globalization;

namespace Wardens.Services.Tests;

/// <summary>Another game on the same file, which may be killed or run out of disk: this program, started again.</summary>
static class Child
{
    /// <summary>Writes 1, 2, 3 … until a write fails, and prints each number that was confirmed.</summary>
    static int Main(string[] args)
    {
        var main = new MainThread();
        var opened = DatabaseFile.Open(args[0], new Dictionary<string, string>(), new ServiceContext(main, TimeProvider.System, Console.Error.WriteLine));
        using var file = opened.Value ?? throw new IOException(opened.Error);
        var game = file.At("game");
        string? error = null;
        for (var i = 1; error is null; i++)
        {
            var number = i.ToString(CultureInfo.InvariantCulture);
            game.SetAll([(["child", number], $"\"{new string('x', 2000)}\""), (["last"], number)], answer =>
            {
                if (answer.Failed) error ??= answer.Error;
                else Console.Out.WriteLine(number);
            });
            if (i % 10 == 0) main.Deliver();
        }
        game.Get(["last"], answer => Console.Out.WriteLine($"{answer.Value} is left: {error}"));
        main.Deliver();
        return 0;
    }

    /// <param name="path">The database.</param>
    /// <param name="room">How many kilobytes a file may have.</param>
    public static Process Start(string path, int? room = null)
    {
        var command = $"exec dotnet '{typeof(Child).Assembly.Location}' '{path}'";
        // The runtime itself maps large files unless told not to.
        if (room is not null) command = $"trap '' XFSZ; ulimit -f {room}; export DOTNET_EnableWriteXorExecute=0; {command}";
        return Process.Start(new ProcessStartInfo("bash", ["-c", command]) { RedirectStandardOutput = true })!;
    }
}
