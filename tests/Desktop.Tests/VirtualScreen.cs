using System.Diagnostics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Wardens.Desktop.Tests;

/// <summary>A screen of its own for one test, with the real program on it. Places are asked of the layouts by their names, such as "UIPolicy/BtnStart", and colours
/// of the theme.</summary>
sealed partial class VirtualScreen : IDisposable
{
    /// <summary>The longest wait for a step that takes an idle machine only a moment.</summary>
    public static readonly TimeSpan Patience = TimeSpan.FromMinutes(3);

    static readonly string Pictures = Path.Combine(AppContext.BaseDirectory, "pictures");

    /// <summary>The arrow of a lesson, and how far its middle is from the button at which it points, or above the middle of a place where something is to go.</summary>
    const string Arrow = "#FFD592";
    const int FromButton = 22, AbovePlace = 78;

    readonly Layouts _layouts;
    readonly Process _server;
    readonly string _name;
    readonly nint _display;
    readonly List<Process> _games = [];
    (int X, int Y)? _tapped;
    bool _hasTappedAgain;

    public VirtualScreen(Layouts layouts, int width = 1280, int height = 720)
    {
        (_layouts, Width, Height) = (layouts, width, height);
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
        // On another kind of desktop, the environment may already have told the window library.
        start.Environment["SDL_VIDEODRIVER"] = "x11";
        start.Environment["XDG_DATA_HOME"] = folder;
        // Sound goes into the file named by these settings, or nowhere without them.
        start.Environment["ALSOFT_DRIVERS"] = "wave";
        start.Environment["ALSOFT_CONF"] = Path.Combine(folder, "sound.conf");
        _games.Add(Process.Start(start)!);
        return _games[^1];
    }

    /// <summary>Asks a game to end, as a desktop does that shuts down.</summary>
    public static void AskToEnd(Process game) => Assert.Equal(0, Kill(game.Id, signal: 15));

    /// <summary>The pixels of the screen from the top left, in red, green and blue.</summary>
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

    /// <summary>The pixels of a part of the screen.</summary>
    public byte[] Read(string name)
    {
        var place = Find(name);
        return Read(place.Left, place.Top, place.Right - place.Left, place.Bottom - place.Top);
    }

    /// <summary>Waits until something has its colour, as a player waits for a button, and taps there.</summary>
    public void Press(string name, string color) => Tap(Await(name, color, EdgeOf(Find(name))));

    /// <summary>Waits until something has its colour.</summary>
    public void Wait(string name, string color) => Await(name, color, EdgeOf(Find(name)));

    /// <summary>Waits until the arrow of a lesson points at something, from above or below, and taps there.</summary>
    public void Follow(string name)
    {
        var place = Find(name);
        Await(name, Arrow, (place.X, place.Top - FromButton), (place.X, place.Bottom + FromButton));
        Tap((place.X, place.Y));
    }

    /// <summary>The same for a row, in which the arrow points at a random place.</summary>
    public void FollowAlong(string name)
    {
        var place = Find(name);
        var arrow = Await(name, Arrow, [.. Enumerable.Range(place.Left, place.Right - place.Left).Select(x => (x, place.Top - FromButton))]);
        Tap((arrow.X, place.Y));
    }

    /// <summary>Drags from one place to another, and lets go as soon as the arrow points there.</summary>
    public void Drag(string name, string toName)
    {
        var (from, to) = (Find(name), Find(toName));
        Await(toName, Arrow, (to.X, to.Y - AbovePlace));
        Hold((from.X, from.Y));
        Move(((from.X + to.X) / 2, (from.Y + to.Y) / 2));
        Move((to.X, to.Y));
        Release();
    }

    Place Find(string name) => _layouts.Find(name, Width, Height);

    /// <summary>A spot that words and pictures leave free.</summary>
    static (int X, int Y) EdgeOf(Place place) => (place.Left + 8, place.Y);

    /// <summary>Waits until one of some spots has a colour, and tells which.</summary>
    (int X, int Y) Await(string name, string color, params (int X, int Y)[] spots)
    {
        var wanted = Theme.ColorOf(color);
        // Above the highest button there is no screen.
        spots = [.. spots.Where(spot => spot.Y >= 0 && spot.Y < Height)];
        var (left, top) = (spots.Min(spot => spot.X), spots.Min(spot => spot.Y));
        var (width, height) = (spots.Max(spot => spot.X) - left + 1, spots.Max(spot => spot.Y) - top + 1);
        for (var since = Stopwatch.StartNew(); since.Elapsed < Patience; Thread.Sleep(20))
        {
            var colors = Read(left, top, width, height);
            foreach (var spot in spots)
                if (Is(colors.AsSpan(((spot.Y - top) * width + spot.X - left) * 3, 3), wanted))
                {
                    _tapped = null;
                    return spot;
                }
            // The game takes no press before a picture has stood for a frame, which on a busy machine can be after the tap. One in a test is made again;
            // a game that loses more of them has a fault.
            if (_tapped is not { } lost || _hasTappedAgain || since.Elapsed < Patience / 3) continue;
            _hasTappedAgain = true;
            Tap(lost);
        }
        Save("missed");
        throw new TimeoutException($"'{name}' does not show {color} at {spots[0]}: see {Pictures}/missed.png");
    }

    static bool Is(ReadOnlySpan<byte> spot, Color color) => Math.Abs(spot[0] - color.R) < 6 && Math.Abs(spot[1] - color.G) < 6 && Math.Abs(spot[2] - color.B) < 6;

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

    /// <summary>Keeps a picture of the screen, to see how the test went.</summary>
    public void Save(string name)
    {
        Directory.CreateDirectory(Pictures);
        var colors = Read();
        using var bitmap = new SKBitmap(Width, Height);
        for (var i = 0; i < Width * Height; i++) bitmap.SetPixel(i % Width, i / Width, new SKColor(colors[i * 3], colors[i * 3 + 1], colors[i * 3 + 2]));
        using var file = File.Create(Path.Combine(Pictures, name + ".png"));
        bitmap.Encode(file, SKEncodedImageFormat.Png, 100);
    }

    void Tap((int X, int Y) spot)
    {
        Hold(spot);
        Release();
        _tapped = spot;
    }

    void Hold((int X, int Y) spot)
    {
        Move(spot);
        XTestFakeButtonEvent(_display, 1, true, 0);
        Pause();
    }

    void Release()
    {
        XTestFakeButtonEvent(_display, 1, false, 0);
        Pause();
    }

    void Move((int X, int Y) spot)
    {
        XTestFakeMotionEvent(_display, -1, spot.X, spot.Y, 0);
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

    [LibraryImport("libc", EntryPoint = "kill")]
    private static partial int Kill(int process, int signal);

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
