[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Wardens.Engine.Tests;

/// <summary>A test with an app of its own, without a window, and with all that was written to the log.</summary>
public abstract class EngineTest : IDisposable
{
    protected readonly List<string> Errors = [];
    protected readonly string Folder = Directory.CreateTempSubdirectory("wardens-").FullName;
    protected readonly App App;

    protected EngineTest(string? content = null)
    {
        Log.Forget();
        Log.Written += Listen;
        App = new App(new AppSetup { Content = content, Data = Folder, Start = new DateTimeOffset(2030, 1, 1, 20, 0, 0, TimeSpan.Zero), Zone = TimeZoneInfo.Utc });
    }

    public virtual void Dispose()
    {
        App.Dispose();
        Log.Written -= Listen;
        Directory.Delete(Folder, recursive: true);
        GC.SuppressFinalize(this);
    }

    void Listen(LogLine line)
    {
        if (line.Level != LogLevel.Info) Errors.Add(line.Text);
    }

    protected void Steps(int count, double seconds = 1 / 60d)
    {
        for (var i = 0; i < count; i++) App.Step(seconds);
    }

    /// <summary>Another program holds a file until the test has once failed to open it.</summary>
    protected static void HoldForAMoment(string file)
    {
        var (other, reader) = (new FileStream(file, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None), Environment.CurrentManagedThreadId);
        AppDomain.CurrentDomain.FirstChanceException += LetGo;

        void LetGo(object? sender, System.Runtime.ExceptionServices.FirstChanceExceptionEventArgs fault)
        {
            if (Environment.CurrentManagedThreadId != reader) return;
            AppDomain.CurrentDomain.FirstChanceException -= LetGo;
            other.Dispose();
        }
    }
}

/// <summary>Records its hooks with the frame in which they ran, and runs the test's own code in them.</summary>
public sealed class Probe : Component
{
    public static readonly List<string> Calls = [];

    public Action? OnCreated, OnStarted, OnUpdate, OnDeactivated, OnDestroyed;
    public int Order;

    /// <summary>Stands for a reference that a layout or a clone must carry over.</summary>
    public Node? Target;

    public event Action? Happened;

    public void Raise() => Happened?.Invoke();

    protected override int UpdateOrder => Order;

    protected override void Created() => Say("created", OnCreated);

    protected override void Activated() => Say("activated", null);

    protected override void Started() => Say("started", OnStarted);

    protected override void Update() => Say("update", OnUpdate);

    protected override void LateUpdate() => Say("late", null);

    protected override void Deactivated() => Say("deactivated", OnDeactivated);

    protected override void Destroyed() => Say("destroyed", OnDestroyed);

    void Say(string hook, Action? then)
    {
        Calls.Add($"{Node.Name} {hook} {App.Current.Clock.Frame}");
        then?.Invoke();
    }
}
