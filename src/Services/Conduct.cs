namespace Wardens.Services;

/// <summary>How a local service treats its callers: tests make it refuse, stay silent or answer late.</summary>
public sealed class Conduct
{
    /// <summary>Every request fails with this text, and nothing is done.</summary>
    public string? Refusal { get; set; }

    /// <summary>Requests are lost: nothing is done, no answer comes.</summary>
    public bool Silent { get; set; }

    /// <summary>How much later each answer comes; what was asked is done at once.</summary>
    public TimeSpan Delay { get; set; }
}

/// <summary>Base of the local services: one answer to each request, on the main thread and after the call.</summary>
public abstract class LocalService(ServiceContext context)
{
    public Conduct Conduct { get; } = new();

    protected ServiceContext Context => context;

    /// <summary>Whether to carry the request out. If not, it has already been refused or dropped.</summary>
    protected bool Accepts<T>(Action<Answer<T>>? done, T? refused = default)
    {
        if (Conduct.Silent) return false;
        if (Conduct.Refusal is not { } refusal) return true;
        Answer(done, new Answer<T>(refused, refusal));
        return false;
    }

    protected void Answer<T>(Action<Answer<T>>? done, Answer<T> answer)
    {
        if (done is null) return;
        if (Conduct.Delay > TimeSpan.Zero) context.Post(() => context.PostAfter(Conduct.Delay, () => done(answer)));
        else context.Post(() => done(answer));
    }
}
