using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Input;

namespace Wardens.Engine;

/// <summary>What MonoGame does not pass on, or not completely: minimising, the clipboard, and all input in its original order.</summary>
internal static partial class Sdl
{
    const uint Hidden = 0x8, Minimized = 0x40;
    const int WindowChanged = 0x200, FocusGained = 12, FocusLost = 13;
    const int KeyDown = 0x300, KeyUp = 0x301, TextEditing = 0x302, TextInput = 0x303, LongTextEditing = 0x305;
    const int Motion = 0x400, ButtonDown = 0x401, ButtonUp = 0x402, WheelTurned = 0x403, LeftButton = 1;

    static readonly EventFilter Watch = OnEvent;
    static App? _app;

    static Sdl() => NativeLibrary.SetDllImportResolver(typeof(Sdl).Assembly, static (name, assembly, path) =>
    {
        if (name != "SDL2") return 0;
        foreach (var file in (ReadOnlySpan<string>)["libSDL2-2.0.so.0", "SDL2.dll", "libSDL2-2.0.0.dylib"])
            if (NativeLibrary.TryLoad(file, assembly, path, out var library)) return library;
        return 0;
    });

    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    delegate int EventFilter(nint data, nint e);

    /// <summary>On some desktops a minimised window that was maximised before counts as hidden instead.</summary>
    public static bool IsMinimized(nint window) => (SDL_GetWindowFlags(window) & (Minimized | Hidden)) != 0;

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

    /// <summary>Lets an app hear of pointer, keys and text.</summary>
    public static void Listen(App app)
    {
        _app = app;
        // A click that brings the player back from another window also presses the button below it.
        SDL_SetHint("SDL_MOUSE_FOCUS_CLICKTHROUGH", "1");
        // Otherwise an unfinished text of more than ten Chinese letters comes in pieces, without the place of the caret.
        SDL_SetHint("SDL_IME_SUPPORT_EXTENDED_TEXT", "1");
        // Otherwise Windows does not show the letters that the player can choose from.
        SDL_SetHint("SDL_IME_SHOW_UI", "1");
        SDL_AddEventWatch(Watch, 0);
        // A game that starts behind another window never hears that it lost the focus.
        if (SDL_GetKeyboardFocus() == 0) _ = SDL_GL_SetSwapInterval(0);
    }

    /// <summary>Makes the input method drop its unfinished text. Keys go through it only while a text field takes them.</summary>
    public static void TakeText(bool takes)
    {
        // After a single call, some input methods drop only the last syllable and pass on the rest to the next field.
        SDL_StopTextInput();
        SDL_StopTextInput();
        if (takes) SDL_StartTextInput();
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
            // Windows lets only a window with the focus switch its input method off.
            case WindowChanged when Marshal.ReadByte(e, 12) == FocusGained:
                TakeText(input.Caret is not null);
                input.ReturnToWindow();
                _ = SDL_GL_SetSwapInterval(1);
                break;
            case WindowChanged when Marshal.ReadByte(e, 12) == FocusLost:
                input.LeaveWindow();
                // Some desktops take only one picture a second from a covered window. The game does not wait for that.
                _ = SDL_GL_SetSwapInterval(0);
                break;
            // Repeats while the key is held, as text fields need it.
            case KeyDown:
                input.PressKey(KeyOf(Marshal.ReadInt32(e, 20)));
                break;
            case KeyUp:
                input.ReleaseKey(KeyOf(Marshal.ReadInt32(e, 20)));
                break;
            case TextInput:
                input.Type(Marshal.PtrToStringUTF8(e + 12) ?? "");
                break;
            case TextEditing:
                Compose(e + 12, 44);
                break;
            case LongTextEditing:
                var text = Marshal.ReadIntPtr(e, 16);
                Compose(text, 24);
                // The reader has to free this text, and there is no other reader.
                SDL_free(text);
                Marshal.WriteIntPtr(e, 16, 0);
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

        // The caret stands behind the letters that the input method marks; the event has their start and length.
        void Compose(nint text, int mark) => input.Compose(Marshal.PtrToStringUTF8(text) ?? "", Marshal.ReadInt32(e, mark) + Math.Max(0, Marshal.ReadInt32(e, mark + 4)));

        void Move() => input.Move(app.Screen.ToUnits(new(Marshal.ReadInt32(e, 20), Marshal.ReadInt32(e, 24))));
    }

    /// <summary>The key for a code: that of the letter on it or, from 0x40000000 on, that of its place on the keyboard. The game ignores all others.</summary>
    static Keys KeyOf(int code) => code switch
    {
        8 or 9 or 13 or 27 or 32 or >= '0' and <= '9' => (Keys)code,
        >= 'a' and <= 'z' => Keys.A + (code - 'a'),
        127 => Keys.Delete,
        >= 0x4000003A and <= 0x40000045 => Keys.F1 + (code - 0x4000003A),
        0x4000004A => Keys.Home,
        0x4000004D => Keys.End,
        0x4000004F => Keys.Right,
        0x40000050 => Keys.Left,
        0x40000051 => Keys.Down,
        0x40000052 => Keys.Up,
        0x40000058 => Keys.Enter,
        0x400000E0 => Keys.LeftControl,
        0x400000E1 => Keys.LeftShift,
        0x400000E4 => Keys.RightControl,
        0x400000E5 => Keys.RightShift,
        _ => Keys.None,
    };

    [LibraryImport("SDL2")]
    private static partial uint SDL_GetWindowFlags(nint window);

    [LibraryImport("SDL2")]
    private static partial nint SDL_GetKeyboardFocus();

    [LibraryImport("SDL2")]
    private static partial int SDL_GL_SetSwapInterval(int interval);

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
    private static partial void SDL_StartTextInput();

    [LibraryImport("SDL2")]
    private static partial void SDL_StopTextInput();

    [LibraryImport("SDL2")]
    private static partial void SDL_SetTextInputRect(Span<int> rectangle);
}
