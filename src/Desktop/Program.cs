using System.Runtime.InteropServices;
using Wardens.Desktop;

// Players need only warnings and errors; the rest is for tests.
Log.MinPrintedLevel = LogLevel.Warning;
try
{
    return args switch
    {
        // A double click on the program passes no arguments.
        [] or ["play"] => Play.Run(),
        ["play", "--admin"] => Play.Run(isForMakers: true),
        ["play", "--until", var step] => Play.Run(until: step),
        ["shot", var name, var file, .. var options] => Shot.Run(name, file, options),
        ["frames", "--lamp", var lamp] => Frames.Fight(WrongArgument.Read<int>(lamp, "--lamp")),
        ["frames", _, ..] => Frames.Run(args[1..]),
        ["check"] => Check.Run(),
        ["gallery"] => Play.Run("Gallery"),
        ["gallery", var name, .. var options] => Play.Look(name, options),
        _ => Refuse($"'{string.Join(' ', args)}' is not how a command goes; ./wardens alone shows them all"),
    };
}
catch (WrongArgument fault)
{
    return Refuse(fault.Message);
}
catch (InvalidDataException fault)
{
    // The settings are broken, and it says where.
    return Fail(fault.Message);
}
catch (NoScreen)
{
    // The player may have set this variable for another kind of desktop, and the window library then tries no other.
    var told = Environment.GetEnvironmentVariable("SDL_VIDEODRIVER") is { Length: > 0 } kind ? $", and without SDL_VIDEODRIVER={kind}" : "";
    return Fail($"no desktop answers on which the game could be seen. Start it from one, as whoever is signed in there{told}");
}
catch (Microsoft.Xna.Framework.Graphics.NoSuitableGraphicsDeviceException)
{
    return Fail("the screen offers no OpenGL that could draw the game. Install the driver of the graphics card; where it has just been renewed, start the machine anew");
}
catch (Exception fault)
{
    // Caught, so that the game is closed properly on the way here, which saves it.
    return Fail(fault.ToString());
}

static int Fail(string why)
{
    Log.Error(why);
    // After a double click on Windows there is no console to read the log in.
    if (OperatingSystem.IsWindows() && GetConsoleWindow() == 0) MessageBox(0, why, "Wardens", 0x10);
    return 1;

    [DllImport("kernel32")]
    static extern nint GetConsoleWindow();

    [DllImport("user32", EntryPoint = "MessageBoxW", CharSet = CharSet.Unicode)]
    static extern int MessageBox(nint owner, string text, string title, uint kind);
}

static int Refuse(string why)
{
    Console.Error.WriteLine($"wardens: {why}");
    return 2;
}
