using System.Diagnostics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Wardens.Desktop.Tests;

/// <summary>A screen of its own for one test, with the real program on it.</summary>
sealed partial class VirtualScreen : IDisposable
{
    /// <summary>How long a busy machine may take for what an idle one does in a moment.</summary>
    public static readonly TimeSpan Patience = TimeSpan.FromMinutes(3);

    static readonly string Pictures = Path.Combine(AppContext.BaseDirectory, "pictures");

    readonly Process _server;
    readonly string _name;
    readonly nint _display;
    readonly List<Process> _games = [];

    public VirtualScreen(int width = 1280, int height = 720)
    {
        (Width, Height) = (width, height);
        _server = Process.Start(new ProcessStartInfo("Xvfb", $"-displayfd 1 -screen 0 {Width}x{Height}x24 -nolisten tcp")
        {
            RedirectStandardOutput = true, RedirectStandardError = true,
        })!;
        _name = ":" + _server.StandardOutput.ReadLine();
        _display = XOpenDisplay(_name);
    }

    public int Width { get; }

    public int Height { get; }

    /// <summary>Starts the program with words from its command line, for a player who has never played.</summary>
    public Process Start(string folder, params string[] words)
    {
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "wardens.dll"), .. words]);
        start.Environment["DISPLAY"] = _name;
        start.Environment["XDG_DATA_HOME"] = folder;
        start.Environment["SDL_AUDIODRIVER"] = "dummy";
        _games.Add(Process.Start(start)!);
        return _games[^1];
    }

    /// <summary>What the screen shows, from the top left, in red, green and blue.</summary>
    public byte[] Read() => Read(0, 0, Width, Height);

    byte[] Read(int x, int y, int width, int height)
    {
        var image = XGetImage(_display, XDefaultRootWindow(_display), x, y, (uint)width, (uint)height, uint.MaxValue, 2);
        // Its first members are width, height, offset and format, then the pixels: blue, green, red and one unused.
        var pixels = new byte[width * height * 4];
        Marshal.Copy(Marshal.ReadIntPtr(image, 16), pixels, 0, pixels.Length);
        XDestroyImage(image);
        var colors = new byte[width * height * 3];
        for (var i = 0; i < width * height; i++)
            for (var part = 0; part < 3; part++) colors[i * 3 + part] = pixels[i * 4 + 2 - part];
        return colors;
    }

    /// <summary>Waits until a spot has a colour, as a player waits for a button, and taps there.</summary>
    public void Press(int x, int y, int color)
    {
        Wait(x, y, color);
        Hold(x, y);
        Release();
    }

    /// <summary>Waits until the arrow of a lesson stands above a spot, or below it, and taps there.</summary>
    /// <param name="arrow">The height at which the arrow shows.</param>
    public void Follow(int x, int y, int arrow)
    {
        Wait(x, arrow, 0xFFD592);
        Hold(x, y);
        Release();
    }

    /// <summary>The same where chance decides in which place of a row the arrow shows.</summary>
    public void FollowAlong(int from, int to, int y, int arrow)
    {
        for (var since = Stopwatch.StartNew(); since.Elapsed < Patience; Thread.Sleep(20))
        {
            var row = Read(from, arrow, to - from, 1);
            for (var x = 0; x < to - from; x++)
            {
                if (!Is(row.AsSpan(x * 3, 3), 0xFFD592)) continue;
                Hold(from + x, y);
                Release();
                return;
            }
        }
        Save("missed");
        throw new TimeoutException($"no arrow shows at the height of {arrow}: see {Pictures}/missed.png");
    }

    /// <summary>Picks up what is at one spot, and sets it down at another.</summary>
    public void Drag(int x, int y, int toX, int toY)
    {
        Hold(x, y);
        Move((x + toX) / 2, (y + toY) / 2);
        Move(toX, toY);
        Release();
    }

    /// <summary>Waits until a spot has a colour.</summary>
    public void Wait(int x, int y, int color)
    {
        byte[] spot = [];
        for (var since = Stopwatch.StartNew(); since.Elapsed < Patience; Thread.Sleep(20))
        {
            spot = Read(x, y, 1, 1);
            if (Is(spot, color)) return;
        }
        Save("missed");
        throw new TimeoutException($"({x}, {y}) is #{Convert.ToHexString(spot)} and not #{color:X6}: see {Pictures}/missed.png");
    }

    static bool Is(ReadOnlySpan<byte> spot, int color) =>
        Math.Abs(spot[0] - (color >> 16)) < 10 && Math.Abs(spot[1] - (color >> 8 & 255)) < 10 && Math.Abs(spot[2] - (color & 255)) < 10;

    public void Type(string text)
    {
        foreach (var letter in text) Strike(letter);
    }

    /// <summary>Presses a key by its number in X: that of its letter, or one of those above.</summary>
    public void Strike(int symbol)
    {
        var key = XKeysymToKeycode(_display, (nuint)symbol);
        XTestFakeKeyEvent(_display, key, true, 0);
        XTestFakeKeyEvent(_display, key, false, 0);
        Pause();
    }

    /// <summary>Keeps what the screen shows, for whoever wants to see how the test went.</summary>
    public void Save(string name)
    {
        Directory.CreateDirectory(Pictures);
        var colors = Read();
        using var bitmap = new SKBitmap(Width, Height);
        for (var i = 0; i < Width * Height; i++) bitmap.SetPixel(i % Width, i / Width, new SKColor(colors[i * 3], colors[i * 3 + 1], colors[i * 3 + 2]));
        using var file = File.Create(Path.Combine(Pictures, name + ".png"));
        bitmap.Encode(file, SKEncodedImageFormat.Png, 100);
    }

    void Hold(int x, int y)
    {
        Move(x, y);
        XTestFakeButtonEvent(_display, 1, true, 0);
        Pause();
    }

    void Release()
    {
        XTestFakeButtonEvent(_display, 1, false, 0);
        Pause();
    }

    void Move(int x, int y)
    {
        XTestFakeMotionEvent(_display, -1, x, y, 0);
        Pause();
    }

    /// <summary>Long enough for the game to draw a frame in between.</summary>
    void Pause()
    {
        XFlush(_display);
        Thread.Sleep(120);
    }

    public void Dispose()
    {
        foreach (var game in _games.Where(game => !game.HasExited)) game.Kill(entireProcessTree: true);
        XCloseDisplay(_display);
        _server.Kill();
        _server.WaitForExit();
    }

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XOpenDisplay(string name);

    [LibraryImport("libX11.so.6")]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial nint XGetImage(nint display, nint drawable, int x, int y, uint width, uint height, nuint planes, int format);

    [LibraryImport("libX11.so.6")]
    private static partial int XDestroyImage(nint image);

    [LibraryImport("libX11.so.6")]
    private static partial int XCloseDisplay(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XFlush(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial byte XKeysymToKeycode(nint display, nuint symbol);

    [LibraryImport("libXtst.so.6")]
    private static partial int XTestFakeMotionEvent(nint display, int screen, int x, int y, nuint delay);

    [LibraryImport("libXtst.so.6")]
    private static partial int XTestFakeButtonEvent(nint display, uint button, [MarshalAs(UnmanagedType.Bool)] bool down, nuint delay);

    [LibraryImport("libXtst.so.6")]
    private static partial int XTestFakeKeyEvent(nint display, uint key, [MarshalAs(UnmanagedType.Bool)] bool down, nuint delay);
}
