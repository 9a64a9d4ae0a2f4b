namespace Wardens.Game;

/// <summary>Draws by weight.</summary>
static class Draw
{
    const int Steps = 1 << 24;

    /// <summary>A number from 0 to the total; both can be drawn.</summary>
    public static float NumberUpTo(float total) => total * (DataHost.Now.Random.Next(Steps + 1) / (float)Steps);

    /// <summary>Draws an item by its weight and returns its index; -1 when the list is empty, or rounding leaves none.</summary>
    public static int PickIndex<T>(IReadOnlyList<T> items, Func<T, float> weight)
    {
        var drawn = NumberUpTo(items.Sum(weight));
        for (var i = 0; i < items.Count; i++)
        {
            if (drawn <= weight(items[i])) return i;
            drawn -= weight(items[i]);
        }
        return -1;
    }

    /// <summary>Draws from items that carry running totals of their weights, and returns the index; -1 when no total reaches the draw.</summary>
    public static int PickIndexByTotals<T>(List<(T Item, float Rate)> items, float total)
    {
        var drawn = NumberUpTo(total);
        return items.FindIndex(item => item.Rate >= drawn);
    }
}
