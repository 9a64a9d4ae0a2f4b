using System.Runtime.InteropServices;

namespace Wardens.Engine;

/// <summary>The few things of the desktop that MonoGame does not pass on: minimising, clipboard, unfinished input of an input method, and taps shorter than a frame.</summary>
internal static partial class Sdl
{
    const uint Minimized = 0x40;
    const int TextEditing = 0x302, Motion = 0x400, ButtonDown = 0x401, ButtonUp = 0x402, WheelTurned = 0x403, LeftButton = 1;

    static readonly EventFilter Watch = OnEvent;
    static App? _app;

    static Sdl() => NativeLibrary.SetDllImportResolver(typeof(Sdl).Assembly, static (name, assembly, path) =>
    {
        if (name != "SDL2") return 0;
        foreach (var file in (ReadOnlySpan<string>)["libSDL2-2.0.so.0", "SDL2.dll", "libSDL2.dylib"])
            if (NativeLibrary.TryLoad(file, assembly, path, out var library)) return library;
        return 0;
    });

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    delegate int EventFilter(nint data, nint e);

    public static bool IsMinimized(nint window) => (SDL_GetWindowFlags(window) & Minimized) != 0;

    public static string Clipboard
    {
        get
        {
            var text = SDL_GetClipboardText();
            var copy = Marshal.PtrToStringUTF8(text) ?? "";
            SDL_free(text);
            return copy;
        }
        set => SDL_SetClipboardText(value);
    }

    /// <summary>Lets an app hear of all that the pointer does, and of the text that an input method still works on.</summary>
    public static void Listen(App app)
    {
        _app = app;
        // Whoever comes back from another window with a click means the button below it.
        SDL_SetHint("SDL_MOUSE_FOCUS_CLICKTHROUGH", "1");
        SDL_AddEventWatch(Watch, 0);
    }

    /// <summary>An input method shows its choices beside this part of the window.</summary>
    public static void PlaceComposition(int x, int y, int width, int height)
    {
        Span<int> rectangle = [x, y, width, height];
        SDL_SetTextInputRect(rectangle);
    }

    static int OnEvent(nint data, nint e)
    {
        if (_app is not { Input: var input } app) return 1;
        // Each event begins with type, time and window.
        switch (Marshal.ReadInt32(e))
        {
            case TextEditing:
                input.Compose(Marshal.PtrToStringUTF8(e + 12) ?? "");
                break;
            case Motion:
                Move();
                break;
            case ButtonDown when Marshal.ReadByte(e, 16) == LeftButton:
                Move();
                input.Press();
                break;
            case ButtonUp when Marshal.ReadByte(e, 16) == LeftButton:
                Move();
                input.Release();
                break;
            case WheelTurned:
                input.Scroll(Marshal.ReadInt32(e, 20));
                break;
        }
        return 1;

        void Move() => input.Move(app.Screen.ToUnits(new(Marshal.ReadInt32(e, 20), Marshal.ReadInt32(e, 24))));
    }

    [LibraryImport("SDL2")]
    private static partial uint SDL_GetWindowFlags(nint window);

    [LibraryImport("SDL2")]
    private static partial nint SDL_GetClipboardText();

    [LibraryImport("SDL2", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SDL_SetClipboardText(string text);

    [LibraryImport("SDL2")]
    private static partial void SDL_free(nint memory);

    [LibraryImport("SDL2", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SDL_SetHint(string name, string value);

    [LibraryImport("SDL2")]
    private static partial void SDL_AddEventWatch(EventFilter filter, nint data);

    [LibraryImport("SDL2")]
    private static partial void SDL_SetTextInputRect(Span<int> rectangle);
}
