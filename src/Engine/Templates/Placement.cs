namespace Wardens.Engine;

/// <summary>Where a rectangle hangs in its parent, as layouts write it.</summary>
/// <remarks>
/// Words name the sides, numbers lead away from them: "top left 24 16", "center", "bottom 0 24", "right 24" (half way up).
/// "fill" takes the whole parent, with margins of one, two or four numbers; "wide top 24 16" and "tall left 24 16" take one direction.
/// </remarks>
/// <param name="X">0, 0.5 or 1 of the parent; null where the rectangle takes all of it.</param>
/// <param name="Away">The distances from the sides.</param>
internal readonly record struct Placement(float? X, float? Y, Borders Away)
{
    public const string Expected = "sides (left, center, right, top, bottom, fill, wide, tall) and then numbers";

    public static readonly Placement Fill = new(null, null, default);

    public static readonly Placement Center = new(0.5f, 0.5f, default);

    public static Placement? Read(string text)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var sides = words.TakeWhile(word => char.IsLetter(word[0])).ToArray();
        var numbers = Values.Numbers(string.Join(' ', words.Skip(sides.Length)));
        if (numbers.Length != words.Length - sides.Length) return null;
        if (sides is ["fill"]) return Margins(numbers) is { } margins ? new Placement(null, null, margins) : null;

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
                case "center": break;
                default: return null;
            }
        }
        // One number alone leads away from the one side that was named.
        return numbers switch
        {
            [] => new Placement(x, y, default),
            [var alone] => new Placement(x, y, x is 0 or 1 || x is null && y is 0.5f ? new Borders(alone, 0, alone, 0) : new Borders(0, alone, 0, alone)),
            [var across, var up] => new Placement(x, y, new Borders(across, up, across, up)),
            _ => null,
        };
    }

    /// <summary>Puts a rectangle there. One that fits its content grows away from its side.</summary>
    /// <param name="share">The part of the parent that it takes in each direction, in addition to its size in units.</param>
    public void Apply(Rect rect, Vector2 size, Vector2 share, Fit? fit)
    {
        rect.Pivot = new Vector2(fit is { Width: true } ? X ?? 0.5f : rect.Pivot.X, fit is { Height: true } ? Y ?? 0.5f : rect.Pivot.Y);
        var (minX, maxX, fromX, toX) = Along(X, Away.Left, Away.Right, size.X, share.X);
        var (minY, maxY, fromY, toY) = Along(Y, Away.Bottom, Away.Top, size.Y, share.Y);
        (rect.AnchorMin, rect.AnchorMax) = (new Vector2(minX, minY), new Vector2(maxX, maxY));
        (rect.OffsetMin, rect.OffsetMax) = (new Vector2(fromX, fromY), new Vector2(toX, toY));
    }

    static (float Min, float Max, float From, float To) Along(float? anchor, float low, float high, float extent, float share)
    {
        if (anchor is not { } side) return (0, 1, low, -high);
        var min = side * (1 - share);
        var from = (side == 1 ? -high : low) - extent * side;
        return (min, min + share, from, from + extent);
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
