/*
 * Divides a square page into rows stacked from Y 0, each with a list of gaps ordered by X. Take
 * picks or opens a row and cuts the place from the left of a gap; Free gives it back and joins
 * neighbouring gaps, then neighbouring unused rows. The heights of the rows add up to the page,
 * and a row in use keeps its Y and height, so Free can find it by Y.
 */
namespace Wardens.Engine;

/// <summary>Places rectangles on a square page, in rows of similar height, and takes them back.</summary>
sealed class Shelves
{
    readonly int _size;
    readonly List<Row> _rows;

    public Shelves(int size)
    {
        _size = size;
        _rows = [new Row(0, _size, _size)];
    }

    sealed class Row(int y, int height, int width)
    {
        public readonly int Y = y;
        public int Height = height;
        public readonly List<(int X, int Width)> Gaps = [(0, width)];

        public bool Unused(int size) => Gaps is [var one] && one.Width == size;
    }

    public (int X, int Y)? Take(int width, int height)
    {
        if (width > _size || height > _size) return null;
        // Heights are rounded up, so that many pictures can share a row.
        var step = height <= 32 ? 4 : height <= 128 ? 16 : 64;
        // Height 30 gives 32, 33 gives 48 and 130 gives 192.
        var wanted = Math.Min(_size, (height + step - 1) / step * step);
        Row? best = null;
        foreach (var row in _rows)
            if (row.Height >= wanted && row.Height <= wanted * 3 / 2 && !row.Unused(_size) && (best is null || row.Height < best.Height) && Fits(row, width))
                best = row;
        // A used row up to half as high again would do, but a new row of the exact height is
        // preferred while an unused one can be split for it.
        if (best is null || best.Height > wanted) best = Open(wanted) ?? best;
        // Without room for the rounded height, a row that holds the bare height will do, even an
        // unused or much taller one.
        best ??= _rows.Find(row => row.Height >= height && Fits(row, width));
        if (best is null) return null;
        var at = best.Gaps.FindIndex(gap => gap.Width >= width);
        var (x, free) = best.Gaps[at];
        if (free == width) best.Gaps.RemoveAt(at);
        else best.Gaps[at] = (x + width, free - width);
        return (x, best.Y);
    }

    /// <summary>
    /// Needs x and y as Take returned them, and the same width.
    /// </summary>
    public void Free(int x, int y, int width)
    {
        var row = _rows.Find(r => r.Y == y)!;
        var at = row.Gaps.FindIndex(gap => gap.X > x);
        if (at < 0) at = row.Gaps.Count;
        row.Gaps.Insert(at, (x, width));
        // The right side comes first, as joining to the left removes the entry at this index. With
        // gaps (0, 10) and (30, 70), freeing (10, 20) gives (10, 90), then (0, 100).
        Join(row.Gaps, at);
        Join(row.Gaps, at - 1);
        if (!row.Unused(_size)) return;
        var index = _rows.IndexOf(row);
        Merge(index);
        Merge(index - 1);
    }

    static bool Fits(Row row, int width)
    {
        foreach (var gap in row.Gaps)
            if (gap.Width >= width) return true;
        return false;
    }

    Row? Open(int height)
    {
        for (var i = 0; i < _rows.Count; i++)
        {
            var row = _rows[i];
            if (row.Height < height || !row.Unused(_size)) continue;
            // The remainder follows directly, which keeps the rows ordered by Y for Merge. It is
            // worked out before the height shrinks.
            if (row.Height > height) _rows.Insert(i + 1, new Row(row.Y + height, row.Height - height, _size));
            row.Height = height;
            return row;
        }
        return null;
    }

    static void Join(List<(int X, int Width)> gaps, int at)
    {
        if (at < 0 || at + 1 >= gaps.Count || gaps[at].X + gaps[at].Width != gaps[at + 1].X) return;
        gaps[at] = (gaps[at].X, gaps[at].Width + gaps[at + 1].Width);
        gaps.RemoveAt(at + 1);
    }

    void Merge(int at)
    {
        if (at < 0 || at + 1 >= _rows.Count || !_rows[at].Unused(_size) || !_rows[at + 1].Unused(_size)) return;
        _rows[at].Height += _rows[at + 1].Height;
        _rows.RemoveAt(at + 1);
    }
}
