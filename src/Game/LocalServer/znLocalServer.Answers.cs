namespace Wardens.Game;

public sealed partial class znLocalServer
{
    /// <summary>Hears each answer and the class that it belongs to, before the player state does.</summary>
    public event Action<Type, znwResponse?>? Answered;

    /// <summary>Answers a request. The documents' records can be handed over as they are: the answer is copied on its way.</summary>
    znResultCode Answer<T>(T? answer) where T : znwResponse
    {
        var copy = answer is null ? null : znDeepCopy.Copy(answer);
        Answered?.Invoke(typeof(T).DeclaringType!, copy);
        Answers<T>.Response(copy);
        return znResultCode.Success;
    }

    /// <summary>Refuses a request before anything has changed. The reason is for the log: screens check before they ask.</summary>
    static znResultCode Refuse(string reason, znResultCode code = znResultCode.FailedParameter)
    {
        Log.Error(reason);
        return code;
    }
}
