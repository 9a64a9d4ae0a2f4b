namespace Wardens.Engine;

/// <summary>Where a rectangle hangs in its parent, as layouts write it.</summary>
/// <remarks>
/// Words name the sides, numbers lead away from them: "top left 24 16", "center", "bottom 0 24", "right 24" (half way up).
/// "fill" takes the whole parent, with margins of one, two or four numbers; "wide top 24 16" and "tall left 24 16" take one direction.
/// </remarks>
internal static class Spot
{
    public const string Expected = "sides (left, center, right, top, middle, bottom, fill, wide, tall) and then numbers";

    public static bool Apply(Rect rect, string text, Vector2? size)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var sides = words.TakeWhile(word => char.IsLetter(word[0])).ToArray();
        var numbers = Values.Numbers(string.Join(' ', words.Skip(sides.Length)));
        if (numbers.Length != words.Length - sides.Length) return false;
        if (sides is ["fill"]) return Fill(rect, numbers);

        // 0, 0.5 or 1 of the parent; null where the rectangle takes all of it.
        float? x = 0.5f, y = 0.5f;
        foreach (var side in sides)
        {
            switch (side)
            {
                case "left": x = 0; break;
                case "right": x = 1; break;
                case "top": y = 1; break;
                case "bottom": y = 0; break;
                case "wide": x = null; break;
                case "tall": y = null; break;
                case "center" or "middle": break;
                default: return false;
            }
        }
        if (numbers.Length is not (0 or 1 or 2)) return false;
        // One number alone leads away from the one side that was named.
        var alone = numbers.Length == 1;
        var away = numbers.Length == 2 ? new Vector2(numbers[0], numbers[1]) : alone ? x is 0 or 1 ? new Vector2(numbers[0], 0) : new Vector2(0, numbers[0]) : Vector2.Zero;
        var extent = size ?? rect.Size;
        var (minX, maxX, fromX, toX) = Along(x, away.X, extent.X);
        var (minY, maxY, fromY, toY) = Along(y, away.Y, extent.Y);
        (rect.AnchorMin, rect.AnchorMax) = (new Vector2(minX, minY), new Vector2(maxX, maxY));
        (rect.OffsetMin, rect.OffsetMax) = (new Vector2(fromX, fromY), new Vector2(toX, toY));
        return true;
    }

    static (float Min, float Max, float From, float To) Along(float? anchor, float away, float extent) => anchor switch
    {
        null => (0, 1, away, -away),
        0 => (0, 0, away, away + extent),
        1 => (1, 1, -away - extent, -away),
        _ => (0.5f, 0.5f, away - extent / 2, away + extent / 2),
    };

    static bool Fill(Rect rect, float[] numbers)
    {
        if (Margins(numbers) is not { } margin) return false;
        (rect.AnchorMin, rect.AnchorMax) = (Vector2.Zero, Vector2.One);
        (rect.OffsetMin, rect.OffsetMax) = (new Vector2(margin.Left, margin.Bottom), new Vector2(-margin.Right, -margin.Top));
        return true;
    }

    static Borders? Margins(float[] numbers) => numbers switch
    {
        [] => default(Borders),
        [var all] => new Borders(all, all, all, all),
        [var x, var y] => new Borders(x, y, x, y),
        [var left, var top, var right, var bottom] => new Borders(left, top, right, bottom),
        _ => null,
    };
}
