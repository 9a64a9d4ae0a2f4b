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
        else if (_wasMaximized) SDL_MaximizeWindow(window);
    }

    [LibraryImport("SDL2")]
    private static partial int SDL_SetWindowFullscreen(nint window, uint flags);

    [LibraryImport("SDL2")]
    private static partial void SDL_MaximizeWindow(nint window);
}
