using System.Runtime.InteropServices;

namespace Wardens.Engine;

static partial class Sdl
{
    const uint Maximized = 0x80, FullScreen = 0x1001;

    // How the window was before it filled the screen.
    static bool _wasMaximized;
    static (int X, int Y) _corner;
    static (int X, int Y, int Width, int Height) _display;

    /// <summary>Draws at the full resolution of the display. Otherwise Windows stretches a smaller picture if the player has enlarged everything.</summary>
    public static void DrawSharp()
    {
        if (OperatingSystem.IsWindows()) SDL_SetHint("SDL_WINDOWS_DPI_AWARENESS", "permonitorv2");
    }

    /// <summary>Whether there is a desktop. Without one, the library draws offscreen.</summary>
    public static bool HasScreen => Marshal.PtrToStringUTF8(SDL_GetCurrentVideoDriver()) is not (null or "offscreen");

    /// <summary>Fills the screen, or brings the window back as it was.</summary>
    public static void ToggleFullScreen(nint window)
    {
        var flags = SDL_GetWindowFlags(window);
        if ((flags & FullScreen) != FullScreen)
        {
            _wasMaximized = (flags & Maximized) != 0;
            SDL_GetWindowPosition(window, out var x, out var y);
            _ = SDL_GetWindowBordersSize(window, out var top, out var left, 0, 0);
            _corner = (x - left, y - top);
            SDL_SetWindowFullscreen(window, FullScreen);
            _display = RoomFor(window, withBars: true);
            return;
        }
        // If the display is gone or smaller by now, the window would lie out of sight.
        var isLost = RoomFor(window, withBars: true) != _display;
        if (isLost)
        {
            var room = RoomFor(window);
            _corner = (room.X, room.Y);
        }
        // Otherwise, on Linux, the frame comes back where the content of the window was, lower by the title bar each time.
        var isPlaced = !_wasMaximized && (isLost || OperatingSystem.IsLinux());
        if (isPlaced) PlaceFrame(window);
        SDL_SetWindowFullscreen(window, 0);
        // Some desktops forget that the window was maximised.
        if (_wasMaximized) Maximize(window);
        // Others have just put the content of the window where its frame was.
        if (isPlaced) PlaceFrame(window);
    }

    /// <summary>Puts the frame of the window back where it was.</summary>
    static void PlaceFrame(nint window)
    {
        // The library subtracts the frame that it knows of from this position, and a full screen has none.
        _ = SDL_GetWindowBordersSize(window, out var top, out var left, 0, 0);
        SDL_SetWindowPosition(window, _corner.X + left, _corner.Y + top);
    }

    /// <summary>The area that the bars of the desktop leave free, on the display where the window is.</summary>
    /// <param name="withBars">All of the display instead.</param>
    public static (int X, int Y, int Width, int Height) RoomFor(nint window, bool withBars = false)
    {
        Span<int> room = stackalloc int[4];
        var display = SDL_GetWindowDisplayIndex(window);
        _ = withBars ? SDL_GetDisplayBounds(display, room) : SDL_GetDisplayUsableBounds(display, room);
        return (room[0], room[1], room[2], room[3]);
    }

    /// <summary>Takes all the room between the bars of the desktop.</summary>
    public static void Maximize(nint window) => SDL_MaximizeWindow(window);

    /// <summary>Keeps the desktop from switching off and locking the screen when there is no input for a while.</summary>
    public static void KeepScreenOn(bool on)
    {
        if (on) SDL_DisableScreenSaver();
        else SDL_EnableScreenSaver();
    }

    [LibraryImport("SDL2")]
    private static partial nint SDL_GetCurrentVideoDriver();

    [LibraryImport("SDL2")]
    private static partial int SDL_SetWindowFullscreen(nint window, uint flags);

    [LibraryImport("SDL2")]
    private static partial void SDL_GetWindowPosition(nint window, out int x, out int y);

    [LibraryImport("SDL2")]
    private static partial void SDL_SetWindowPosition(nint window, int x, int y);

    [LibraryImport("SDL2")]
    private static partial int SDL_GetWindowBordersSize(nint window, out int top, out int left, nint bottom, nint right);

    [LibraryImport("SDL2")]
    private static partial int SDL_GetWindowDisplayIndex(nint window);

    [LibraryImport("SDL2")]
    private static partial int SDL_GetDisplayBounds(int display, Span<int> room);

    [LibraryImport("SDL2")]
    private static partial int SDL_GetDisplayUsableBounds(int display, Span<int> room);

    [LibraryImport("SDL2")]
    private static partial void SDL_MaximizeWindow(nint window);

    [LibraryImport("SDL2")]
    private static partial void SDL_DisableScreenSaver();

    [LibraryImport("SDL2")]
    private static partial void SDL_EnableScreenSaver();
}
