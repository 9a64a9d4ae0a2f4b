namespace Wardens.Game;

/// <summary>Notes what players do, for those who want to make the game better. It is off unless a file for it is set; then nothing leaves the machine either.</summary>
public sealed partial class znAnalyticsManager : znSingleton<znAnalyticsManager>
{
    readonly Dictionary<string, object?> _common = [];
    readonly EventSink _sink;

    public znAnalyticsManager() => _sink = new(_common);

    EventSink? Sink => _sink.IfOn;

    public void EventDataSetRegister() => Sink?.Track("te_register").Trace(1, ("register", "TRUE"));

    public void EventDataSetLogin() => Sink?.Track("te_login", ("is_first_login", true));

    /// <param name="accountID">Whose account is gone.</param>
    public void EventDataGameDeletion(string accountID) => Sink?.Track("te_deletion").Trace(4, ("UserId", accountID));
}
