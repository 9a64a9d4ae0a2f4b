namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>What waits to be told, and who tells it.</summary>
    readonly Queue<(Action<znLocalServer, object?> Tell, object? Answer)> _answers = [];
    bool _isHandling, _isPurseDue;

    /// <summary>Hears each answer and the class that it belongs to, before the player state does.</summary>
    public event Action<Type, znwResponse?>? Answered;

    /// <summary>Lets a rule finish before anybody hears of it: whatever a screen does then finds whole documents. Requests come this way by
    /// themselves; what changes documents otherwise, such as a reply of the contents server, goes through here too.</summary>
    public T Handle<T>(Func<T> rule) => Handle(static (_, rule) => rule(), rule);

    /// <summary>The same for a rule that is kept and takes what was asked.</summary>
    internal T Handle<TAsked, T>(Func<znLocalServer, TAsked, T> rule, TAsked asked)
    {
        var outer = _isHandling;
        _isHandling = true;
        try
        {
            return rule(this, asked);
        }
        finally
        {
            _isHandling = outer;
            if (!outer) Tell();
        }
    }

    /// <summary>Answers a request, as soon as the rule around it has ended. The documents' records can be handed over as they are: the answer is a
    /// copy of what they hold now. One of a few numbers has nothing of theirs.</summary>
    znResultCode Answer<T>(T? answer) where T : znwResponse =>
        Enqueue(static (server, answer) => server.Tell((T?)answer), answer is null || znDeepCopy.IsFlat(answer) ? answer : znDeepCopy.Copy(answer));

    /// <summary>Answers with what a record of its own holds when its turn comes.</summary>
    znResultCode Promise<T>(Func<T> answer) where T : znwResponse => Enqueue(static (server, answer) => server.Tell(((Func<T>)answer!)()), answer);

    znResultCode Enqueue(Action<znLocalServer, object?> tell, object? answer)
    {
        _answers.Enqueue((tell, answer));
        if (!_isHandling) Tell();
        return znResultCode.Success;
    }

    void Tell<T>(T? answer) where T : znwResponse
    {
        Answered?.Invoke(typeof(T).DeclaringType!, answer);
        Answers<T>.Response(answer);
    }

    /// <summary>Hands out the answers in their order. What one of them asks in turn is answered after those that wait already.
    /// The player sees them in this frame, so the documents are saved with it: nothing that he has seen can be undone by ending the game.</summary>
    void Tell()
    {
        _dbUpdater.Hurry();
        while (_answers.TryDequeue(out var next))
            try
            {
                next.Tell(this, next.Answer);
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
