namespace Wardens.Game;

static class ListExtensions
{
    /// <summary>Replaces the items of a list but keeps the list itself, because others hold a reference to it.</summary>
    public static void ReplaceWith<T>(this List<T> list, IEnumerable<T> items)
    {
        list.Clear();
        list.AddRange(items);
    }
}
