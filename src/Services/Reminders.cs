namespace Wardens.Services;

/// <summary>A note for the player at a time of the server's clock.</summary>
public sealed record Reminder(DateTime Time, string Title, string Text);

/// <summary>Calls players back while the game is out of sight.</summary>
public interface IReminders
{
    /// <summary>Puts these in place of all earlier ones; an empty list clears.</summary>
    void Replace(IReadOnlyList<Reminder> reminders);
}

/// <summary>Keeps the list, and shows each when its time comes, if the program can show notes.</summary>
public sealed class LocalReminders(LocalServerClock clock, TimeProvider time, Action<Reminder>? show = null) : IReminders
{
    // Timers cannot wait much longer. A player who is away for weeks is called back by earlier reminders.
    static readonly TimeSpan Longest = TimeSpan.FromDays(45);

    readonly List<ITimer> _timers = [];

    public IReadOnlyList<Reminder> Waiting { get; private set; } = [];

    public void Replace(IReadOnlyList<Reminder> reminders)
    {
        foreach (var timer in _timers) timer.Dispose();
        _timers.Clear();
        Waiting = [.. reminders];
        if (show is null) return;
        foreach (var reminder in reminders)
            if (reminder.Time - clock.Now is var wait && wait > TimeSpan.Zero && wait < Longest)
                _timers.Add(time.CreateTimer(_ => show(reminder), null, wait, Timeout.InfiniteTimeSpan));
    }
}
