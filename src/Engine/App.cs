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

/// <summary>The running game: one a process, with all rooms of the engine and the frame that turns them.</summary>
public sealed class App : IDisposable
{
    static App? _current;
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
        SynchronizationContext.SetSynchronizationContext(Deliveries);
    }

    public static App Current => _current ?? throw new InvalidOperationException("no app runs");

    public Clock Clock { get; }

    /// <summary>Date and timers that follow <see cref="Clock"/>, for services.</summary>
    public GameTime Time { get; }

    public Scene Scene { get; } = new();

    public Deliveries Deliveries { get; } = new();

    public Colliders Colliders { get; } = new();

    internal Jobs Jobs { get; }

    internal Updates Updates { get; }

    /// <summary>True once the game was asked to end; the frame that runs is its last.</summary>
    public bool Ending { get; private set; }

    /// <summary>The window was minimised (true) or came back (false).</summary>
    public event Action<bool>? Paused;

    /// <summary>The process ends when all who hear this have finished.</summary>
    public event Action? Quitting;

    /// <summary>Replaces the scene at the end of the frame; of two requests the last counts.</summary>
    public void LoadScene(string name) => _nextScene = name;

    public void Quit() => Ending = true;

    public void Pause(bool paused) => Paused?.Invoke(paused);

    /// <summary>One frame of a test: it begins when all local work on other threads has come back.</summary>
    public void Step(double seconds = 1 / 60d)
    {
        Deliveries.Settle();
        Frame(seconds);
    }

    /// <summary>Steps until something is true; that it does not become true in time is a failure.</summary>
    public void Run(Func<bool> until, double limit = 10)
    {
        for (var end = Clock.RealNow + limit; !until();)
        {
            if (Clock.RealNow >= end) throw new TimeoutException($"not reached within {limit} s of game time");
            Step();
        }
    }

    /// <summary>One frame, after that many real seconds.</summary>
    public void Frame(double seconds)
    {
        if (_ended) return;
        Clock.Advance(seconds);
        Deliveries.Deliver();
        Time.Fire();
        Updates.Start();
        Updates.Update();
        Jobs.Step();
        Updates.Animate();
        Updates.LateUpdate();
        ChangeScene();
        if (Ending) End();
    }

    void ChangeScene()
    {
        if (_nextScene is not { } name) return;
        _nextScene = null;
        Scene.Clear();
        Scene.Name = name;
    }

    void End()
    {
        if (_ended) return;
        _ended = true;
        Quitting?.Invoke();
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
