namespace Wardens.Game;

/// <summary>Things that are needed for a moment, again and again. Each kind lends its own, as in <c>using var found = TargetList.New();</c>, and leaves nothing behind.</summary>
static class Spare<T> where T : class, new()
{
    static readonly Stack<T> Free = [];

    public static T New() => Free.TryPop(out var item) ? item : new();

    /// <summary>Takes back what nobody holds any more, as good as new.</summary>
    public static void Return(T item) => Free.Push(item);
}
