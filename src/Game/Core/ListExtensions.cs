namespace Wardens.Game;

static class ListExtensions
{
    /// <summary>Fills a list anew that others hold on to.</summary>
    public static void ReplaceWith<T>(this List<T> list, IEnumerable<T> items)
    {
        list.Clear();
        list.AddRange(items);
    }
}
