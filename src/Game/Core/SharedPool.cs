namespace Wardens.Game;

/// <summary>A pool for objects that are needed often but briefly. Each type lends out its own, as in <c>using var found = TargetList.New();</c>.</summary>
static class SharedPool<T> where T : class, new()
{
    static readonly Stack<T> Free = [];

    public static T New() => Free.TryPop(out var item) ? item : new();

    /// <summary>Takes back an object that is no longer in use. The caller has reset it.</summary>
    public static void Return(T item) => Free.Push(item);
}
