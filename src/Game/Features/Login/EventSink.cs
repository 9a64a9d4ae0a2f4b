namespace Wardens.Game;

/// <summary>Writes events for those who study how the game is played, and for those who ask where players come from.</summary>
/// <param name="common">What accompanies every event of the first kind.</param>
sealed class EventSink(IReadOnlyDictionary<string, object?> common)
{
    static IEventLog Log => GameHost.Services.Analytics;

    /// <summary>Nothing while nobody wants to know, so that a call costs nothing then.</summary>
    public EventSink? IfOn => Log.On ? this : null;

    public EventSink Track(string name, params (string Key, object? Value)[] values)
    {
        var all = new Dictionary<string, object?>(common);
        foreach (var (key, value) in values) all[key] = value;
        Log.Write(name, all);
        return this;
    }

    /// <summary>Reports a milestone; its number is that of the table.</summary>
    public void Trace(int eventKey, params (string Key, object? Value)[] values) =>
        znAttributionTracker.Instance.Trace(eventKey, values.ToDictionary(value => value.Key, value => $"{value.Value}"));
}
