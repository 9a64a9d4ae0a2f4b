using System.Diagnostics;
using System.Runtime.InteropServices;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Audio;
using Microsoft.Xna.Framework.Graphics;
using Microsoft.Xna.Framework.Input;

namespace Wardens.Engine;

/// <summary>There is no desktop on which a window could open.</summary>
public sealed class NoScreen : Exception;

/// <summary>The native window: runs and draws the app's frames, and passes on pointer and keys.</summary>
public sealed class GameWindow : Microsoft.Xna.Framework.Game
{
    /// <summary>How many times a second a minimised window checks whether it has been restored.</summary>
    const int PausedRate = 10;

    /// <summary>Twice the height that a title bar may need: some desktops also move the window down by it.</summary>
    const int TitleBarSpace = 60;

    readonly App _app;
    readonly PosixSignalRegistration[] _signals;
    FrameTimer _timer = null!;
    long _due;
    bool _paused, _isDrawn;
    volatile PosixSignal _dismissal;
    Box? _caret;

    // The window library reads this setting before it opens a window.
    static GameWindow() => Sdl.DrawSharp();

    public GameWindow(App app, string title)
    {
        _app = app;
        if (!Sdl.HasScreen) throw new NoScreen();
        // Two thirds of the display, but no more than a weak machine can draw with ease, and never larger than the display.
        var display = GraphicsAdapter.DefaultAdapter.CurrentDisplayMode;
        var size = Screen.Reference * Math.Clamp(Math.Min(display.Width / 1920f, display.Height / 1080f), 1, 1.5f);
        _ = new GraphicsDeviceManager(this)
        {
            PreferredBackBufferWidth = Math.Min((int)size.X, display.Width),
            PreferredBackBufferHeight = Math.Min((int)size.Y, display.Height),
            GraphicsProfile = GraphicsProfile.HiDef,
            HardwareModeSwitch = false,
        };
        // MonoGame's own timing keeps the processor busy while it waits, and is uneven while another window has the focus.
        IsFixedTimeStep = false;
        InactiveSleepTime = TimeSpan.Zero;
        IsMouseVisible = true;
        Window.Title = title;
        Window.AllowUserResizing = true;
        // On release, because a key that is held down repeats its press.
        Window.KeyUp += (_, e) =>
        {
            if (e.Key == Keys.F11) Sdl.ToggleFullScreen(Window.Handle);
        };
        _signals = [.. new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP }.Select(signal => PosixSignalRegistration.Create(signal, Dismiss))];
    }

    /// <summary>The first frame is on the screen, and work that it did not need can begin.</summary>
    public event Action? Opened;

    /// <summary>The first frame has been drawn in which no picture was missing.</summary>
    public event Action? Shown;

    protected override void Initialize()
    {
        base.Initialize();
        _app.Renderer.Use(GraphicsDevice, _app.Files.PathOf("cache/textures"));
        _app.Input.SystemClipboard = (() => Sdl.Clipboard, text => Sdl.Clipboard = text);
        // On a small display the bars of the desktop would cover an edge of the window.
        var (room, size) = (Sdl.RoomFor(Window.Handle), Window.ClientBounds);
        if (room.Width <= size.Width || room.Height < size.Height + TitleBarSpace) Sdl.Maximize(Window.Handle);
        // The window opened at a smaller size, and the driver notices the new one only between two pictures. Without this the first would not fill it.
        GraphicsDevice.Present();
        Sdl.Listen(_app);
        _timer = new FrameTimer(TimeProvider.System);
    }

    protected override void Update(Microsoft.Xna.Framework.GameTime time)
    {
        var minimized = Sdl.IsMinimized(Window.Handle);
        // Before the first frame is on the screen there is nothing to pause.
        if (minimized != _paused && Opened is null)
        {
            _app.Pause(_paused = minimized);
            SoundEffect.MasterVolume = minimized ? 0 : 1;
            Sdl.KeepScreenOn(!minimized);
        }
        if (_dismissal != 0) Exit();
    }

    protected override void Draw(Microsoft.Xna.Framework.GameTime time)
    {
        _isDrawn = false;
        if (_paused) return;
        var seconds = _timer.Lap();
        _app.Screen.Resize(GraphicsDevice.PresentationParameters.BackBufferWidth, GraphicsDevice.PresentationParameters.BackBufferHeight);
        var batches = _app.Renderer.Painter.Batches;
        if (_app.Clock.Frame > 0 && Opened is { } opened)
        {
            Opened = null;
            opened();
        }
        _isDrawn = _app.Advance(seconds);
        PlaceComposition();
        if (Shown is { } shown && _app.Renderer.IsWhole && _app.Renderer.Painter.Batches > batches)
        {
            Shown = null;
            shown();
        }
        if (_app.IsEnding) Exit();
    }

    protected override void EndDraw()
    {
        if (_isDrawn && !_app.Renderer.IsHeld) base.EndDraw();
        SleepUntilDue();
    }

    /// <summary>Sleeps until the next picture is due.</summary>
    void SleepUntilDue()
    {
        // No more pictures than frames: the others would show nothing new, and make the motion uneven.
        var step = Stopwatch.Frequency / (_paused ? PausedRate : Math.Min(_app.Clock.TargetRate, Clock.Rate));
        var now = Stopwatch.GetTimestamp();
        // A late picture does not delay the next one, but no more than one step is made up for.
        _due = Math.Max(_due + step, now - step);
        if (_due > now) Thread.Sleep((int)((_due - now) * 1000 / Stopwatch.Frequency));
    }

    protected override void OnExiting(object sender, ExitingEventArgs args)
    {
        // While it is minimised the question would not be seen.
        if (args.Cancel = !_app.IsEnding && _dismissal == 0 && !_paused && !_app.MayClose()) return;
        _app.Quit();
        FinishDrawing();
        _app.Dispose();
        base.OnExiting(sender, args);
    }

    protected override void Dispose(bool disposing)
    {
        foreach (var signal in _signals) signal.Dispose();
        base.Dispose(disposing);
    }

    /// <summary>Reads back a pixel, which waits until everything sent has been drawn. With software rendering, closing a window that is still being drawn
    /// sometimes hangs for ever.</summary>
    void FinishDrawing() => GraphicsDevice.GetBackBufferData(new Microsoft.Xna.Framework.Rectangle(0, 0, 1, 1), new Microsoft.Xna.Framework.Color[1], 0, 1);

    /// <summary>Called when the desktop or a terminal ends the game: it closes as its window does, so that all is saved. Only a second Ctrl+C ends it at once,
    /// because a session that ends may send several signals.</summary>
    void Dismiss(PosixSignalContext signal)
    {
        signal.Cancel = (_dismissal, signal.Signal) is not (PosixSignal.SIGINT, PosixSignal.SIGINT);
        _dismissal = signal.Signal;
    }

    void PlaceComposition()
    {
        var (before, now) = (_caret, _caret = _app.Input.Caret);
        if (_app.Input.MustDropComposition || before is null != now is null)
        {
            Sdl.TakeText(now is not null);
            // Some input methods also forget the caret's place, so it is sent again.
            before = null;
        }
        _app.Input.MustDropComposition = false;
        if (now is not { } caret || now == before) return;
        var corner = _app.Screen.ToPixels(new(caret.Min.X, caret.Max.Y));
        Sdl.PlaceComposition((int)corner.X, (int)corner.Y, 1, (int)(caret.Size.Y * _app.Screen.Scale));
    }
}
