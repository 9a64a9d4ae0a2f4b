namespace Wardens.Game;

/// <summary>Actors that a search has found. Searches are frequent and nested, so lists are lent: <c>using var found = TargetList.New();</c></summary>
public sealed class TargetList : List<znCharacter>, IDisposable
{
    public static TargetList New() => SharedPool<TargetList>.New();

    public void Dispose()
    {
        Clear();
        SharedPool<TargetList>.Return(this);
    }
}
