namespace Wardens.Engine;

/// <summary>What an <see cref="App"/> needs to know of its surroundings.</summary>
public sealed record AppSetup
{
    /// <summary>The folder with all that is shown and played.</summary>
    public string? Content { get; init; }

    /// <summary>The player's folder for preferences, files and caches.</summary>
    public required string Data { get; init; }

    /// <summary>The date at the start.</summary>
    public DateTimeOffset Start { get; init; } = TimeProvider.System.GetUtcNow();

    public TimeZoneInfo? Zone { get; init; }
}

/// <summary>The running game, one per process. It holds all parts of the engine and runs them frame by frame.</summary>
public sealed class App : IDisposable
{
    static App? _current;
    readonly Lazy<SoundLibrary?> _sounds;
    string? _nextScene;
    bool _ended;

    public App(AppSetup setup)
    {
        _current?.Dispose();
        _current = this;
        Clock = new Clock();
        Time = new GameTime(Clock, setup.Start, setup.Zone);
        Jobs = new Jobs(Clock);
        Updates = new Updates(Clock);
        Navigation = new Navigation(Clock, Deliveries);
        SynchronizationContext.SetSynchronizationContext(Deliveries);
        Files = new Files(setup.Data);
        Preferences = new Preferences(Files);
        Assets = new Assets(Deliveries, setup.Content);
        Readers.Add(Assets);
        // Read when first needed: all recipes together take as long as the first picture.
        var sounds = setup.Content is { } content && Directory.Exists(Path.Combine(content, "sound")) ? Path.Combine(content, "sound") : null;
        _sounds = new Lazy<SoundLibrary?>(() => sounds is null ? null : new SoundLibrary(sounds, Files.PathOf("cache/sounds")));
        Pointers = new Pointers(this);
        Renderer = new Renderer();
    }

    public static App Current => _current ?? throw new InvalidOperationException("no app runs");

    public Clock Clock { get; }

    /// <summary>Date and timers that follow <see cref="Clock"/>, for services.</summary>
    public GameTime Time { get; }

    public Scene Scene { get; } = new();

    public Deliveries Deliveries { get; } = new();

    public Colliders Colliders { get; } = new();

    public Navigation Navigation { get; }

    public Assets Assets { get; }

    /// <summary>The player's folder.</summary>
    public Files Files { get; }

    public Preferences Preferences { get; }

    /// <summary>All sounds of the content, or none without content.</summary>
    public SoundLibrary? Sounds => _sounds.Value;

    public Screen Screen { get; } = new();

    public Input Input { get; } = new();

    public Pointers Pointers { get; }

    public Renderer Renderer { get; }

    internal Layout Layout { get; } = new();

    internal Jobs Jobs { get; }

    internal Updates Updates { get; }

    /// <summary>True once the game was asked to end; the frame that runs is its last.</summary>
    public bool IsEnding { get; private set; }

    /// <summary>Whether the window may be closed at once; else the player is asked something first.</summary>
    public Func<bool> MayClose { get; set; } = static () => true;

    /// <summary>The window was minimised (true) or came back (false).</summary>
    public event Action<bool>? Paused;

    /// <summary>Raised when the game ends. The process ends only after all listeners have finished.</summary>
    public event Action? Quitting;

    /// <summary>Replaces the scene at the end of the frame; of two requests the last counts.</summary>
    public void LoadScene(string name) => _nextScene = name;

    public void Quit() => IsEnding = true;

    public void Pause(bool paused)
    {
        Tell(Paused, listener => listener(paused));
        if (paused) Preferences.Save();
    }

    /// <summary>One frame of a test: it begins when all local work on other threads has come back.</summary>
    public void Step(double seconds = 1 / 60d)
    {
        Deliveries.Settle();
        Frame(seconds);
    }

    /// <summary>Steps until a condition holds; throws if that takes longer than the limit, in seconds of game time.</summary>
    public void Run(Func<bool> until, double limit = 10)
    {
        for (var end = Clock.RealNow + limit; !until();)
        {
            if (_ended || Clock.RealNow >= end) throw new TimeoutException(_ended ? "the game has ended before" : $"not reached within {limit} s of game time");
            Step();
        }
    }

    /// <summary>Runs and draws one frame, this many real seconds after the last.</summary>
    public void Frame(double seconds)
    {
        if (_ended) return;
        Clock.Advance(seconds);
        Frame(isDrawn: true);
    }

    /// <summary>Advances the game by the real seconds since the window's last picture, in frames of equal length, of which only the last is drawn.
    /// A machine that cannot keep up slows the game down.</summary>
    /// <returns>False when no frame was due: the picture stays.</returns>
    public bool Advance(double seconds)
    {
        // The first call always runs one frame, so that the first picture comes at once.
        var (frames, lost) = Clock.Frame == 0 ? (1, 0) : Clock.SplitIntoFrames(seconds);
        for (var left = frames; left > 0 && !_ended; left--, lost = 0)
        {
            Clock.AdvanceOne(lost, heard: left == frames ? frames : 0);
            Frame(isDrawn: left == 1);
        }
        return frames > 0;
    }

    void Frame(bool isDrawn)
    {
        // The first scene replaces no other, so it need not wait for the end of a frame.
        if (Clock.Frame == 1) ChangeScene();
        Deliveries.Deliver();
        Time.Fire();
        // Input comes first, since the player gave it while looking at the previous picture.
        Pointers.Run();
        if (isDrawn) Renderer.TryEndHold(Clock);
        Updates.Start();
        Updates.Update();
        Jobs.Step();
        Updates.Animate();
        Navigation.Step();
        Updates.LateUpdate();
        Layout.Run();
        if (isDrawn && Renderer.IsVisible) Renderer.Draw(this);
        ChangeScene();
        if (IsEnding) End();
    }

    void ChangeScene()
    {
        if (_nextScene is not { } name) return;
        _nextScene = null;
        Scene.Clear();
        Navigation.Clear();
        Assets.UnloadUnused();
        Preferences.Save();
        // Collects the old scene's garbage now, while nothing moves that could stutter.
        if (Renderer.IsVisible) GC.Collect();
        // Texture pages take time to make, and the first picture must not wait for them.
        if (Clock.Frame > 1) Renderer.Painter.MakeRoom();
        Scene.Name = name;
        if (Assets.LoadNow<Node>(name) is { } scene) scene.Clone();
    }

    void End()
    {
        if (_ended) return;
        _ended = true;
        Tell(Quitting, listener => listener());
        Preferences.Save();
    }

    /// <summary>Reaches every listener even if another one fails, because some of them save the game.</summary>
    static void Tell<T>(T? listeners, Action<T> call) where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try { call(listener); }
            catch (Exception fault) { Log.Error(fault.ToString()); }
        }
    }

    /// <summary>Destroys all that lives, persistent nodes included.</summary>
    public void Dispose()
    {
        if (_current != this) return;
        End();
        Scene.Clear(all: true);
        _current = null;
    }
}
