namespace Wardens.Services;

/// <summary>Tells the time by which days, seasons and rewards change.</summary>
public interface IServerClock
{
    /// <summary>How far the server's time is ahead of UTC.</summary>
    TimeSpan Offset { get; }

    /// <summary>The server's time when it was started for the first time, as far as a clock could be trusted.</summary>
    DateTime FirstStart { get; }

    /// <summary>Answers ticks since the year 1, or -1 and an error.</summary>
    void Ask(Action<Answer<long>> done);
}

/// <summary>Follows the program's clock, with the UTC offset of the first start: the day always changes at midnight where the player lives, even while he travels.</summary>
public sealed class LocalServerClock : LocalService, IServerClock
{
    /// <summary>No game began before this date: a clock that shows an earlier one is wrong.</summary>
    static readonly DateTime FirstEvening = new(2026, 12, 1);

    static readonly TimeSpan Week = TimeSpan.FromDays(7);

    public LocalServerClock(DatabaseFile file, ServiceContext context) : base(context)
    {
        var offset = new SavedValue<long?>(file, "clock", null);
        if (offset.Value is null) offset.Set(context.Time.GetLocalNow().Offset.Ticks);
        Offset = new(offset.Value!.Value);
        var (first, latest) = (new SavedValue<long?>(file, "first start", null), new SavedValue<long>(file, "latest start", Now.Ticks));
        if (first.Value is not { } known || IsWrong(new(known), new(latest.Value))) first.Set(Now.Ticks);
        latest.Set(Math.Max(latest.Value, Now.Ticks));
        FirstStart = new(first.Value!.Value);
    }

    public TimeSpan Offset { get; }

    public DateTime FirstStart { get; }

    public DateTime Now => Context.Time.GetUtcNow().DateTime + Offset;

    public void Ask(Action<Answer<long>> done)
    {
        if (Accepts(done, -1)) Answer(done, new(Now.Ticks));
    }

    /// <summary>Whether the first start was noted by a wrong clock: before the first evening, or more than a week ahead of now. If the game was also started on a later
    /// day than the first, that clock was right, and today's is wrong.</summary>
    bool IsWrong(DateTime first, DateTime latest) => Now >= FirstEvening
        && (first < FirstEvening ? latest < FirstEvening : first > Now + Week && latest.Date <= first.Date);
}
