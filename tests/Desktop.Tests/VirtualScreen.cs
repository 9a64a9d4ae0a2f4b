using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Wardens.Desktop.Tests;

/// <summary>A screen of its own for one test, with the real program on it.</summary>
sealed partial class VirtualScreen : IDisposable
{
    const int Width = 1280, Height = 720;

    readonly Process _server;
    readonly string _name;
    readonly nint _display;
    Process? _game;

    public VirtualScreen()
    {
        _server = Process.Start(new ProcessStartInfo("Xvfb", $"-displayfd 1 -screen 0 {Width}x{Height}x24 -nolisten tcp") { RedirectStandardOutput = true, RedirectStandardError = true })!;
        _name = ":" + _server.StandardOutput.ReadLine();
        _display = XOpenDisplay(_name);
    }

    /// <summary>Starts the program with words from its command line, for a player who has never played.</summary>
    public Process Start(string folder, params string[] words)
    {
        var start = new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "wardens.dll"), .. words]);
        start.Environment["DISPLAY"] = _name;
        start.Environment["XDG_DATA_HOME"] = folder;
        start.Environment["SDL_AUDIODRIVER"] = "dummy";
        return _game = Process.Start(start)!;
    }

    /// <summary>What the screen shows, from the top left, in red, green and blue.</summary>
    public byte[] Read()
    {
        var image = XGetImage(_display, XDefaultRootWindow(_display), 0, 0, Width, Height, uint.MaxValue, 2);
        // Its first members are width, height, offset and format, then the pixels: blue, green, red and one unused.
        var pixels = Marshal.ReadIntPtr(image, 16);
        var colors = new byte[Width * Height * 3];
        for (var i = 0; i < Width * Height; i++)
            for (var part = 0; part < 3; part++) colors[i * 3 + part] = Marshal.ReadByte(pixels, i * 4 + 2 - part);
        XDestroyImage(image);
        return colors;
    }

    public void Dispose()
    {
        if (_game is { HasExited: false }) _game.Kill(entireProcessTree: true);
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
}
