namespace Wardens.Game;

/// <summary>Writes events together with what is known of the player.</summary>
sealed class EventSink
{
    /// <summary>What accompanies every event; a later login replaces it.</summary>
    public Dictionary<string, object?> Common { get; } = [];

    static IEventLog Log => GameHost.Services.Analytics;

    public EventSink Track(string name, params (string Key, object? Value)[] values)
    {
        var all = new Dictionary<string, object?>(Common);
        foreach (var (key, value) in values) all[key] = value;
        Log.Write(name, all);
        return this;
    }

    /// <summary>An event that is reported as a milestone with the same values.</summary>
    public void Milestone(string name, int eventKey, params (string Key, object? Value)[] values) => Track(name, values).Trace(eventKey, values);

    /// <summary>Records facts about the player. The first parameter says whether the last value, the first one or the sum is kept.</summary>
    public void SetUser(string how, params (string Key, object? Value)[] values) => Log.Write(how, EventValues.Map(values));

    /// <summary>Reports a milestone as well; its number is that of <see cref="znAttributionTracker"/>.</summary>
    public void Trace(int eventKey, params (string Key, object? Value)[] values) =>
        znAttributionTracker.Instance.Trace(eventKey, values.ToDictionary(value => value.Key, value => FormattableString.Invariant($"{value.Value}")));
}
