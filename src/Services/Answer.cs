namespace Wardens.Services;

/// <summary>What a service answers to one request: a value, or why there is none.</summary>
public readonly record struct Answer<T>(T? Value, string? Error = null)
{
    public bool Failed => Error is not null;
}
