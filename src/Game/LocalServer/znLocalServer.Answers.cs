namespace Wardens.Game;

public sealed partial class znLocalServer
{
    readonly Queue<Action> _answers = [];
    bool _isHandling, _isPurseDue;

    /// <summary>Hears each answer and the class that it belongs to, before the player state does.</summary>
    public event Action<Type, znwResponse?>? Answered;

    /// <summary>Lets a rule finish before anybody hears of it: whatever a screen does then finds whole documents. Requests come this way by
    /// themselves; what changes documents otherwise, such as a reply of the contents server, goes through here too.</summary>
    public T Handle<T>(Func<T> rule)
    {
        var outer = _isHandling;
        _isHandling = true;
        try
        {
            return rule();
        }
        finally
        {
            _isHandling = outer;
            if (!outer) Tell();
        }
    }

    /// <summary>Answers a request, as soon as the rule around it has ended. The documents' records can be handed over as they are: the answer is a
    /// copy of what they hold now.</summary>
    znResultCode Answer<T>(T? answer) where T : znwResponse
    {
        var copy = answer is null ? null : znDeepCopy.Copy(answer);
        return Promise(() => copy);
    }

    /// <summary>Answers with what a record of its own holds when its turn comes.</summary>
    znResultCode Promise<T>(Func<T?> answer) where T : znwResponse
    {
        _answers.Enqueue(() =>
        {
            var told = answer();
            Answered?.Invoke(typeof(T).DeclaringType!, told);
            Answers<T>.Response(told);
        });
        if (!_isHandling) Tell();
        return znResultCode.Success;
    }

    /// <summary>Hands out the answers in their order. What one of them asks in turn is answered after those that wait already.
    /// The player sees them in this frame, so the documents are saved with it: nothing that he has seen can be undone by ending the game.</summary>
    void Tell()
    {
        _dbUpdater.Hurry();
        while (_answers.TryDequeue(out var tell))
            try
            {
                tell();
            }
            catch (Exception fault)
            {
                // The documents have changed: the others still have to hear of it.
                Log.Error($"An answer failed: {fault}");
            }
    }

    /// <summary>Refuses a request before anything has changed. The reason is for the log: screens check before they ask.</summary>
    static znResultCode Refuse(string reason, znResultCode code = znResultCode.FailedParameter)
    {
        Log.Error(reason);
        return code;
    }
}
