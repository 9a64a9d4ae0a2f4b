using System.Runtime.InteropServices;

namespace Wardens.Engine;

static partial class Sdl
{
    const uint Maximized = 0x80, FullScreen = 0x1001;

    static bool _wasMaximized;

    /// <summary>Fills the screen, or brings the window back as it was.</summary>
    public static void ToggleFullScreen(nint window)
    {
        var flags = SDL_GetWindowFlags(window);
        var isFull = (flags & FullScreen) == FullScreen;
        SDL_SetWindowFullscreen(window, isFull ? 0 : FullScreen);
        // Some desktops forget it.
        if (!isFull) _wasMaximized = (flags & Maximized) != 0;
        else if (_wasMaximized) Maximize(window);
    }

    /// <summary>The width and height that the bars of the desktop leave on the display where the window is.</summary>
    public static (int Width, int Height) RoomFor(nint window)
    {
        Span<int> room = stackalloc int[4];
        _ = SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window), room);
        return (room[2], room[3]);
    }

    /// <summary>Takes all the room between the bars of the desktop.</summary>
    public static void Maximize(nint window) => SDL_MaximizeWindow(window);

    /// <summary>Else the desktop lets it sleep, and locks it, when nobody has touched anything for a while.</summary>
    public static void KeepScreenOn(bool on)
    {
        if (on) SDL_DisableScreenSaver();
        else SDL_EnableScreenSaver();
    }

    [LibraryImport("SDL2")]
    private static partial int SDL_SetWindowFullscreen(nint window, uint flags);

    [LibraryImport("SDL2")]
    private static partial int SDL_GetWindowDisplayIndex(nint window);

    [LibraryImport("SDL2")]
    private static partial int SDL_GetDisplayUsableBounds(int display, Span<int> room);

    [LibraryImport("SDL2")]
    private static partial void SDL_MaximizeWindow(nint window);

    [LibraryImport("SDL2")]
    private static partial void SDL_DisableScreenSaver();

    [LibraryImport("SDL2")]
    private static partial void SDL_EnableScreenSaver();
}
