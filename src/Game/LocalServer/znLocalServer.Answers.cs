namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Answers that wait to be delivered, each with the function that delivers it.</summary>
    readonly Queue<(Action<znLocalServer, object?> Tell, object? Answer)> _answers = [];
    bool _isHandling, _isPurseDue;

    /// <summary>Raised for each answer, with the request class that it belongs to, before the player state changes.</summary>
    public event Action<Type, znwResponse?>? Answered;

    /// <summary>Runs a rule, and delivers its answers only when it has finished, so that screens always find complete documents.
    /// Requests do this by themselves; anything else that changes documents, such as a reply of the contents server, has to call it.</summary>
    public T Handle<T>(Func<T> rule) => Handle(static (_, rule) => rule(), rule);

    /// <summary>The same for a rule that is kept for reuse and takes the request as an argument.</summary>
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
            if (!outer) Deliver();
        }
    }

    /// <summary>Answers a request as soon as the rule around it has ended.
    /// Records of documents can be handed over as they are, because the answer is copied now. An answer without any records needs no copy.</summary>
    znResultCode Answer<T>(T? answer) where T : znwResponse =>
        Enqueue(static (server, answer) => server.Deliver((T?)answer), answer is null || znDeepCopy.IsFlat(answer) ? answer : znDeepCopy.Copy(answer));

    /// <summary>Answers with a record that is made only when its turn comes.</summary>
    znResultCode Promise<T>(Func<T> answer) where T : znwResponse => Enqueue(static (server, answer) => server.Deliver(((Func<T>)answer!)()), answer);

    znResultCode Enqueue(Action<znLocalServer, object?> tell, object? answer)
    {
        _answers.Enqueue((tell, answer));
        if (!_isHandling) Deliver();
        return znResultCode.Success;
    }

    void Deliver<T>(T? answer) where T : znwResponse
    {
        Answered?.Invoke(typeof(T).DeclaringType!, answer);
        AnswerHandler<T>.Response(answer);
    }

    /// <summary>Delivers the answers in their order. Requests made meanwhile are answered after those that already wait.
    /// The player sees the answers in this frame, so the documents are saved with it: nothing that he has seen can be undone by ending the game.</summary>
    void Deliver()
    {
        _dbUpdater.SaveThisFrame();
        while (_answers.TryDequeue(out var next))
            try
            {
                next.Tell(this, next.Answer);
            }
            catch (Exception fault)
            {
                // The documents have changed, so the other answers must still be delivered.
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
