namespace Wardens.Game;

/// <summary>Actors that a search has found. Searches are frequent and nested, so lists are lent: <c>using var found = TargetList.New();</c></summary>
public sealed class TargetList : List<znCharacter>, IDisposable
{
    static readonly Stack<TargetList> Free = [];

    public static TargetList New() => Free.TryPop(out var list) ? list : new();

    public void Dispose()
    {
        Clear();
        Free.Push(this);
    }
}
